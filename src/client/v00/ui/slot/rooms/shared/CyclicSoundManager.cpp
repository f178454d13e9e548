/*
 * Plays music and reel sounds for a machine with three reels, and stops both when the last reel
 * stops or a win sound begins. The music comes back when the check of the result ends, or after
 * the win sound through a waiting call. Event handlers ask a script's hook first. Starting and
 * stopping the music both go through background(), so music that a script puts in its place is
 * handled the same way.
 */
#include "v00/ui/slot/rooms/shared/CyclicSoundManager.h"

#include "common/sound/SoundDefinition.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"
#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void CyclicSoundManager::onRoomFullyInitialized()
{
    // Has to happen before the first spin in the main game, which uses the object without checking
    // it.
    if (!notifyAspect(machine.hook("onRoomFullyInitialized")))
        cyclicSpinSound = make<CyclicSoundWithLinkages>("SlotReelsSpin");
}

void CyclicSoundManager::onRoomBecameVisible()
{
    if (!notifyAspect(machine.hook("onRoomBecameVisible")) && duringMainGame())
        playSounds(10);
}

void CyclicSoundManager::onSpinStarted()
{
    if (notifyAspect(machine.hook("onSpinStarted")) || !duringMainGame())
        return;
    playSounds();
    cyclicSpinSound->playNextSound(true);
}

void CyclicSoundManager::onReelStopping(int reelNumber)
{
    // Counted from zero, this is the third reel. The music stops with it, not just the sound of
    // the reels.
    if (!notifyAspect(machine.hook("onReelStopping"), reelNumber) && reelNumber == 2)
        stopSounds();
}

void CyclicSoundManager::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (notifyAspect(machine.hook("onWinSoundPlaybackStarting"), sound) || !duringMainGame())
        return;
    // Unlike AlternatingSoundManager, this makes way for a win of any size.
    stopSounds();
    callAfter(sound, 1, 1000, {this, &CyclicSoundManager::winSoundCompleted});
}

void CyclicSoundManager::winSoundCompleted()
{
    // The machine may have left the main game while the win sound was playing.
    if (!notifyAspect(machine.hook("winSoundCompleted")) && duringMainGame())
        playSounds(5);
}

void CyclicSoundManager::onSpinResultCheckEnded()
{
    if (!notifyAspect(machine.hook("onSpinResultCheckEnded")) && duringMainGame())
        playSounds();
}

void CyclicSoundManager::onBackFromFeature()
{
    if (!notifyAspect(machine.hook("onBackFromFeature")) && duringMainGame())
        playSounds();
}

void CyclicSoundManager::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (notifyAspect(machine.hook("onGameSoundChangeRequest"), request))
        return;
    if (!isPause(request)) {
        if (SlotView::currentView() == SlotView::FreeSpins)
            SlotSoundPlayer::instance()->playSoundInfinitely("FreeSpinsBackground");
        // No check is needed here, because playSounds() does nothing outside the main game.
        return playSounds(10);
    }
    stopSounds();
    SlotSoundPlayer::instance()->stopAllSounds();
    // Without this, winSoundCompleted() could bring the music back during the pause.
    dropWaitingCall();
}

Ref<SoundDefinition> CyclicSoundManager::background()
{
    if (auto replaced = notifyAspect<Ref<SoundDefinition>>(machine.hook("background")))
        return *replaced;
    return sound("GameBackground");
}

void CyclicSoundManager::playSounds(double duration)
{
    if (notifyAspect(machine.hook("playSounds"), duration) || !duringMainGame())
        return;
    if (auto music = background())
        music->ensurePlayingInfinitely(duration);
}

void CyclicSoundManager::stopSounds()
{
    if (notifyAspect(machine.hook("stopSounds")))
        return;
    if (auto music = background())
        music->stop(0.1);
    silenceReels();
}

void CyclicSoundManager::silenceReels()
{
    // There is nothing to stop before the room is fully initialized, or if a script has replaced
    // that step.
    if (cyclicSpinSound)
        cyclicSpinSound->stopCurrentSound(0.3);
}
