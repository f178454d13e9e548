#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"

#include "common/sound/SoundDefinition.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/rooms/shared/CyclicSoundManager.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void AlternatingSoundManager::onRoomBecameVisible()
{
    if (!notifyAspect(hook("onRoomBecameVisible"), this) && duringMainGame())
        playBackground(1);
}

void AlternatingSoundManager::onSpinStarted()
{
    if (notifyAspect(hook("onSpinStarted"), this))
        return;
    dropWaitingCall();
    if (!duringMainGame())
        return;
    playReelSpin();
    playBackground(0.4);
}

void AlternatingSoundManager::onReelStopping(int reelNumber)
{
    if (!notifyAspect(hook("onReelStopping"), this, reelNumber) && reelNumber == 4)
        silenceReels();
}

void AlternatingSoundManager::onAllSlotReelsStopped()
{
    if (!notifyAspect(hook("onAllSlotReelsStopped"), this))
        silenceReels();
}

void AlternatingSoundManager::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (!notifyAspect(hook("onWinSoundPlaybackStarting"), this) && duringMainGame())
        makeWayForWin(sound);
}

void AlternatingSoundManager::makeWayForWin(Ref<SoundDefinition> winSound)
{
    if (winOrder() < WinScale::Big->order())
        return;
    stopSounds();
    // The flow has ended before a long win sound does, so nothing else brings the music back before the next spin.
    callAfter(winSound, 1, 0, {this, &AlternatingSoundManager::restoreMainGameBackground});
}

void AlternatingSoundManager::onSpinResultCheckEnded()
{
    if (!notifyAspect(hook("onSpinResultCheckEnded"), this) && duringMainGame())
        playBackground(0.4);
}

void AlternatingSoundManager::onBackFromFeature()
{
    if (!notifyAspect(hook("onBackFromFeature"), this))
        playBackground(0.4);
}

void AlternatingSoundManager::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (notifyAspect(hook("onGameSoundChangeRequest"), this, request))
        return;
    if (!isPause(request)) {
        SlotSoundPlayer::instance()->playSoundInfinitely(duringFreeSpins() ? "FreeSpinsBackground" : "GameBackground");
        return;
    }
    dropWaitingCall();
    SlotSoundPlayer::instance()->stopAllSounds();
}

void AlternatingSoundManager::playBackground(double fade)
{
    if (auto music = sound("GameBackground"))
        music->playOrContinueInfinitelyFromLastStoppedPosition(fade);
}

void AlternatingSoundManager::restoreMainGameBackground()
{
    if (notifyAspect(hook("restoreMainGameBackground"), this))
        return;
    dropWaitingCall();
    // The win may have led into free spins meanwhile.
    if (duringMainGame())
        playBackground(0.4);
}

void AlternatingSoundManager::playReelSpin()
{
    if (notifyAspect(hook("playReelSpin"), this))
        return;
    slotReelsSpinIndex = 1 - slotReelsSpinIndex;
    SlotSoundPlayer::instance()->playSoundInfinitely(Text("SlotReelsSpin") + slotReelsSpinIndex, true);
}

void AlternatingSoundManager::stopSounds(double duration)
{
    if (notifyAspect(hook("stopSounds"), this))
        return;
    stopReelSpin(duration);
    stopBackgroundSound(duration);
}

void AlternatingSoundManager::stopReelSpin(double duration)
{
    if (!notifyAspect(hook("stopReelSpin"), this, duration))
        SlotSoundPlayer::instance()->stopSound(Text("SlotReelsSpin") + slotReelsSpinIndex, duration);
}

void AlternatingSoundManager::stopBackgroundSound(double duration)
{
    if (!notifyAspect(hook("stopBackgroundSound"), this, duration))
        SlotSoundPlayer::instance()->stopSound("GameBackground", duration);
}
