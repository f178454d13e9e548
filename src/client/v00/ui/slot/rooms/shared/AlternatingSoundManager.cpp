#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"

#include "common/sound/SoundDefinition.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/rooms/shared/CyclicSoundManager.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void AlternatingSoundManager::onRoomBecameVisible()
{
    if (!hook("onRoomBecameVisible", this) && duringMainGame())
        playBackground(1);
}

void AlternatingSoundManager::onSpinStarted()
{
    if (hook("onSpinStarted", this))
        return;
    dropWaitingCall();
    if (!duringMainGame())
        return;
    playReelSpin();
    playBackground(0.4);
}

void AlternatingSoundManager::onReelStopping(int reelNumber)
{
    if (!hook("onReelStopping", this, reelNumber) && reelNumber == 4)
        silenceReels();
}

void AlternatingSoundManager::onAllSlotReelsStopped()
{
    if (!hook("onAllSlotReelsStopped", this))
        silenceReels();
}

void AlternatingSoundManager::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (!hook("onWinSoundPlaybackStarting", this) && duringMainGame())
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
    if (!hook("onSpinResultCheckEnded", this) && duringMainGame())
        playBackground(0.4);
}

void AlternatingSoundManager::onBackFromFeature()
{
    if (!hook("onBackFromFeature", this))
        playBackground(0.4);
}

void AlternatingSoundManager::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (hook("onGameSoundChangeRequest", this, request))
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
    if (hook("restoreMainGameBackground", this))
        return;
    dropWaitingCall();
    // The win may have led into free spins meanwhile.
    if (duringMainGame())
        playBackground(0.4);
}

void AlternatingSoundManager::playReelSpin()
{
    if (hook("playReelSpin", this))
        return;
    slotReelsSpinIndex = 1 - slotReelsSpinIndex;
    SlotSoundPlayer::instance()->playSoundInfinitely(Text("SlotReelsSpin") + slotReelsSpinIndex, true);
}

void AlternatingSoundManager::stopSounds(double duration)
{
    if (hook("stopSounds", this))
        return;
    stopReelSpin(duration);
    stopBackgroundSound(duration);
}

void AlternatingSoundManager::stopReelSpin(double duration)
{
    if (!hook("stopReelSpin", this, duration))
        SlotSoundPlayer::instance()->stopSound(Text("SlotReelsSpin") + slotReelsSpinIndex, duration);
}

void AlternatingSoundManager::stopBackgroundSound(double duration)
{
    if (!hook("stopBackgroundSound", this, duration))
        SlotSoundPlayer::instance()->stopSound("GameBackground", duration);
}
