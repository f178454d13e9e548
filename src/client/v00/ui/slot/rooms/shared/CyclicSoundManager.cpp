#include "v00/ui/slot/rooms/shared/CyclicSoundManager.h"

#include "common/sound/SoundDefinition.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"
#include "v00/ui/slot/rooms/shared/MachineSoundManager.h"
#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void CyclicSoundManager::onRoomFullyInitialized()
{
    if (!notifyAspect(hook("onRoomFullyInitialized"), this))
        cyclicSpinSound = make<CyclicSoundWithLinkages>("SlotReelsSpin");
}

void CyclicSoundManager::onRoomBecameVisible()
{
    if (!notifyAspect(hook("onRoomBecameVisible"), this) && duringMainGame())
        playSounds(10);
}

void CyclicSoundManager::onSpinStarted()
{
    if (notifyAspect(hook("onSpinStarted"), this) || !duringMainGame())
        return;
    playSounds();
    cyclicSpinSound->playNextSound(true);
}

void CyclicSoundManager::onReelStopping(int reelNumber)
{
    if (!notifyAspect(hook("onReelStopping"), this, reelNumber) && reelNumber == 2)
        stopSounds();
}

void CyclicSoundManager::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (notifyAspect(hook("onWinSoundPlaybackStarting"), this, sound) || !duringMainGame())
        return;
    stopSounds();
    callAfter(sound, 1, 1000, {this, &CyclicSoundManager::winSoundCompleted});
}

void CyclicSoundManager::winSoundCompleted()
{
    if (!notifyAspect(hook("winSoundCompleted"), this) && duringMainGame())
        playSounds(5);
}

void CyclicSoundManager::onSpinResultCheckEnded()
{
    if (!notifyAspect(hook("onSpinResultCheckEnded"), this) && duringMainGame())
        playSounds();
}

void CyclicSoundManager::onBackFromFeature()
{
    if (!notifyAspect(hook("onBackFromFeature"), this) && duringMainGame())
        playSounds();
}

void CyclicSoundManager::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (notifyAspect(hook("onGameSoundChangeRequest"), this, request))
        return;
    if (!isPause(request)) {
        if (SlotView::currentView() == SlotView::FreeSpins)
            SlotSoundPlayer::instance()->playSoundInfinitely("FreeSpinsBackground");
        return playSounds(10);
    }
    stopSounds();
    SlotSoundPlayer::instance()->stopAllSounds();
    dropWaitingCall();
}

Ref<SoundDefinition> CyclicSoundManager::background()
{
    if (auto replaced = notifyAspect<Ref<SoundDefinition>>(hook("background"), this))
        return *replaced;
    return sound("GameBackground");
}

void CyclicSoundManager::playSounds(double duration)
{
    if (notifyAspect(hook("playSounds"), this, duration) || !duringMainGame())
        return;
    if (auto music = background())
        music->ensurePlayingInfinitely(duration);
}

void CyclicSoundManager::stopSounds()
{
    if (notifyAspect(hook("stopSounds"), this))
        return;
    if (auto music = background())
        music->stop(0.1);
    silenceReels();
}

void CyclicSoundManager::silenceReels()
{
    if (cyclicSpinSound)
        cyclicSpinSound->stopCurrentSound(0.3);
}
