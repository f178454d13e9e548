/*
 * Plays the music and reel sounds in step with the events of a spin. The event handlers first
 * offer the event to a script's hook, and do their own work only if the hook doesn't take it over.
 * A spin starts one of two reel recordings and makes sure of the music; the stopping reels silence
 * the recording. A big win stops both sounds and leaves a waiting call that brings the music back,
 * which a new spin or a pause discards.
 */
#include "v00/ui/slot/rooms/shared/AlternatingSoundManager.h"

#include "common/sound/SoundDefinition.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/rooms/shared/CyclicSoundManager.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

void AlternatingSoundManager::onRoomBecameVisible()
{
    if (!notifyAspect(machine.hook("onRoomBecameVisible")) && duringMainGame())
        playBackground(1);
}

void AlternatingSoundManager::onSpinStarted()
{
    if (notifyAspect(machine.hook("onSpinStarted")))
        return;
    // Comes before the check for the main game, so that a call left by the last win is also
    // dropped when a free spin starts.
    dropWaitingCall();
    if (!duringMainGame())
        return;
    playReelSpin();
    playBackground(0.4);
}

void AlternatingSoundManager::onReelStopping(int reelNumber)
{
    // Reels count from zero, so this is the fifth. onAllSlotReelsStopped() silences them too,
    // which covers machines where this reel never stops.
    if (!notifyAspect(machine.hook("onReelStopping"), reelNumber) && reelNumber == 4)
        silenceReels();
}

void AlternatingSoundManager::onAllSlotReelsStopped()
{
    if (!notifyAspect(machine.hook("onAllSlotReelsStopped")))
        silenceReels();
}

void AlternatingSoundManager::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (!notifyAspect(machine.hook("onWinSoundPlaybackStarting")) && duringMainGame())
        makeWayForWin(sound);
}

void AlternatingSoundManager::makeWayForWin(Ref<SoundDefinition> winSound)
{
    // Wins below Big leave the music playing under their sound.
    if (winOrder() < WinScale::Big->order())
        return;
    stopSounds();
    // The flow has ended before a long win sound does, so nothing else brings the music back before the next spin.
    callAfter(winSound, 1, 0, {this, &AlternatingSoundManager::restoreMainGameBackground});
}

void AlternatingSoundManager::onSpinResultCheckEnded()
{
    if (!notifyAspect(machine.hook("onSpinResultCheckEnded")) && duringMainGame())
        playBackground(0.4);
}

void AlternatingSoundManager::onBackFromFeature()
{
    if (!notifyAspect(machine.hook("onBackFromFeature")))
        playBackground(0.4);
}

void AlternatingSoundManager::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (notifyAspect(machine.hook("onGameSoundChangeRequest"), request))
        return;
    if (!isPause(request)) {
        SlotSoundPlayer::instance()->playSoundInfinitely(duringFreeSpins() ? "FreeSpinsBackground" : "GameBackground");
        return;
    }
    // A waiting call would otherwise start the music again during the pause.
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
    if (notifyAspect(machine.hook("restoreMainGameBackground")))
        return;
    dropWaitingCall();
    // The win may have led into free spins meanwhile.
    if (duringMainGame())
        playBackground(0.4);
}

void AlternatingSoundManager::playReelSpin()
{
    if (notifyAspect(machine.hook("playReelSpin")))
        return;
    // Flips between 0 and 1. Stopping uses the same index, so the previous recording must have
    // been stopped by now: after the flip, stopReelSpin() reaches only the new one.
    slotReelsSpinIndex = 1 - slotReelsSpinIndex;
    SlotSoundPlayer::instance()->playSoundInfinitely(Text("SlotReelsSpin") + slotReelsSpinIndex, true);
}

void AlternatingSoundManager::stopSounds(double duration)
{
    if (notifyAspect(machine.hook("stopSounds")))
        return;
    // Both calls have hooks of their own, so a script can keep one sound going while the other
    // stops.
    stopReelSpin(duration);
    stopBackgroundSound(duration);
}

void AlternatingSoundManager::stopReelSpin(double duration)
{
    if (!notifyAspect(machine.hook("stopReelSpin"), duration))
        SlotSoundPlayer::instance()->stopSound(Text("SlotReelsSpin") + slotReelsSpinIndex, duration);
}

void AlternatingSoundManager::stopBackgroundSound(double duration)
{
    if (!notifyAspect(machine.hook("stopBackgroundSound"), duration))
        SlotSoundPlayer::instance()->stopSound("GameBackground", duration);
}
