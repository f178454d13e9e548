/*
 * Plays the music and the spinning sound of the main game, and makes them give way to wins, pauses
 * and free spins. The handlers offer their event to a script hook first and do their own work only
 * if the hook hasn't taken it over. The hook is asked before the check for the main game, so
 * scripts also hear of events during free spins. A win stops the music, which then comes back
 * through a timer kept in _restartTimeouts or through fadeBackgroundIn().
 */
#include "v00/ui/slot/rooms/kites/SoundManagerKites.h"

#include "common/sound/GameSoundMixer.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/TimeoutHelper.h"
#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void SoundManagerKites::onRoomFullyInitialized()
{
    if (!notifyAspect(machine.hook("onRoomFullyInitialized")))
        spinSound = make<CyclicSoundWithLinkages>("SlotReelsSpin");
}

void SoundManagerKites::onRoomBecameVisible()
{
    if (!notifyAspect(machine.hook("onRoomBecameVisible")) && duringMainGame())
        playBackgroundSound();
}

void SoundManagerKites::onSpinStarted()
{
    if (!notifyAspect(machine.hook("onSpinStarted")) && duringMainGame())
        spinSound->playNextSound();
}

void SoundManagerKites::onReelStopping(int reelNumber)
{
    // Reel 4 ends the sound during free spins too, whereas onAllSlotReelsStopped() acts only in
    // the main game.
    if (!notifyAspect(machine.hook("onReelStopping"), reelNumber) && reelNumber == 4)
        stopSpinSound();
}

void SoundManagerKites::onAllSlotReelsStopped()
{
    if (!notifyAspect(machine.hook("onAllSlotReelsStopped")) && duringMainGame())
        spinSound->stopCurrentSound();
}

void SoundManagerKites::onWinDisplayStarting()
{
    if (!notifyAspect(machine.hook("onWinDisplayStarting")))
        stopBackgroundSounds();
}

void SoundManagerKites::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (notifyAspect(machine.hook("onWinSoundPlaybackStarting"), sound))
        return;
    stopBackgroundSounds();
    // Drops the timers that are no longer pending, or the list would grow with each win.
    std::erase_if(_restartTimeouts, [](unsigned id) { return !TimeoutHelper::TimeoutHelpers()->containsKey(id); });
    // The music returns shortly before the win's sound ends: after 9 for a length of 10.
    // playBackgroundSound() checks for the main game when the timer fires, so the music stays
    // silent if free spins have begun by then.
    _restartTimeouts.push_back(
        TimeoutHelper::invokeLaterInRoom2({this, &SoundManagerKites::playBackgroundSound}, 0.9 * lengthOf(sound)));
}

void SoundManagerKites::onSpinResultCheckEnded()
{
    if (!notifyAspect(machine.hook("onSpinResultCheckEnded")) && duringMainGame())
        fadeBackgroundIn();
}

void SoundManagerKites::onBackFromFeature()
{
    if (notifyAspect(machine.hook("onBackFromFeature")) || !duringMainGame())
        return;
    SlotSoundPlayer::instance()->stopSound("FreeSpinsEndPopup", 0.3);
    fadeBackgroundIn();
}

void SoundManagerKites::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (notifyAspect(machine.hook("onGameSoundChangeRequest"), request))
        return;
    if (isPause(request)) {
        // A timer left from a win would start the music again during the pause.
        for (unsigned id : std::exchange(_restartTimeouts, {}))
            TimeoutHelper::clearTimeoutById(id);
        stopBackgroundSounds();
        SlotSoundPlayer::instance()->stopAllSounds();
    } else if (duringFreeSpins()) {
        SlotSoundPlayer::instance()->playSoundInfinitely("FreeSpinsBackground");
    } else {
        playBackgroundSound();
    }
}

void SoundManagerKites::playBackgroundSound()
{
    if (!notifyAspect(machine.hook("playBackgroundSound")) && duringMainGame() && backgroundSound())
        backgroundSound()->playInfinitely();
}

// Asks no hook and doesn't check for the main game, so callers must do both first.
void SoundManagerKites::fadeBackgroundIn()
{
    if (auto music = backgroundSound())
        music->tweenOrPlay(1, true);
}

void SoundManagerKites::winSoundCompleted()
{
    if (!notifyAspect(machine.hook("winSoundCompleted")) && duringMainGame())
        fadeBackgroundIn();
}

// Leaves the timers in _restartTimeouts running, because the music's return after a win depends on
// them.
void SoundManagerKites::stopBackgroundSounds()
{
    if (notifyAspect(machine.hook("stopBackgroundSounds")))
        return;
    SlotSoundPlayer::instance()->stopSound("GameBackground", 0.3);
    stopSpinSound();
}

void SoundManagerKites::stopSpinSound()
{
    if (!notifyAspect(machine.hook("stopSpinSound")) && spinSound)
        spinSound->stopCurrentSound();
}
