/*
 * Mixes the machine's sounds by fading and muting loops as the spin goes on. Events come from the
 * base class and from the signals of the side reels and the respin notices. Most methods pass
 * through begins(), which asks the hook and drops the waiting call that would bring the music back
 * after a win. The sound of a respin is kept apart from the loops: guaranteedWinRespin holds it,
 * and two flags carry it over the start of the respin.
 */
#include "v00/ui/slot/rooms/crazy/SoundManagerCrazy.h"

#include "common/sound/GameSoundMixer.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "data/lobby/RoomState.h"
#include "data/slot/WinScale.h"
#include "v00/ui/slot/rooms/crazy/CrazyMachine.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static Ref<CrazyRoom> crazy() { return CrazyRoom::instance(); }

bool SoundManagerCrazy::begins(const char* operation)
{
    // If a listener stops the operation, the waiting call stays in place.
    if (notifyAspect(machine.hook(operation)))
        return false;
    dropWaitingCall();
    return true;
}

// One that the machine lacks is silent.
Ref<SoundDefinition> SoundManagerCrazy::loop(const char* getter, const char* role)
{
    auto replaced = notifyAspect<Ref<SoundDefinition>>(machine.hook(getter));
    auto found = replaced ? *replaced : sound(role);
    // Callers use the result without a check, so a missing sound, even one a listener gave as
    // null, becomes an empty definition.
    return found ? found : make<SoundDefinition>(role);
}

bool SoundManagerCrazy::duringFreeSpins()
{
    if (auto replaced = notifyAspect<bool>(machine.hook("duringFreeSpins")))
        return *replaced;
    // The room's state may not exist yet; that counts as the main game.
    return MachineRoom::state() && MachineRoom::state()->isFreeSpinsActiveAndHasMoreSpins();
}

void SoundManagerCrazy::onRoomFullyInitialized()
{
    if (notifyAspect(machine.hook("onRoomFullyInitialized")))
        return;
    using Self = SoundManagerCrazy;
    // Needs the side reels' manager, which CrazyRoom::init() creates.
    crazy()->sideReelsManager->allSideReelsStopped->add(this, &Self::onSideReelsStopped);
    crazy()->sideReelsManager->bothSideReelsSpinStarted->add(this, &Self::onBothSideReelsSpinStarted);
    CrazyBeforeGuaranteedRespinStartsTask::GUARANTEED_RESPIN_STARTS_SIGNAL()->add(
        this, &Self::onGuaranteedRespinStarts);
    CrazyBeforeCatSecondChanceStartsTask::CAT_SECOND_CHANCE_STARTS_SIGNAL()->add(this, &Self::onCatSecondChanceStarts);
}

void SoundManagerCrazy::onRoomBecameVisible()
{
    if (begins("onRoomBecameVisible") && !duringFreeSpins())
        playAllSounds();
}

void SoundManagerCrazy::onBackFromFeature()
{
    // The hook's name differs from the method's, and listeners must use the hook's.
    if (notifyAspect(machine.hook("onRegularSpinModeRestored")))
        return;
    stopRespinSound();
    playAllSounds();
}

void SoundManagerCrazy::playAllSounds()
{
    if (notifyAspect(machine.hook("playAllSounds")))
        return;
    ambient()->playInfinitely();
    // These loops start silent, so that a spin only has to fade them in.
    for (auto& silent : {reelSpin(), sideReelSpin()}) {
        silent->playInfinitely();
        silent->mute(0);
    }
}

// A respin's notice has set both flags. Its start clears _respinBegins and keeps the sound; in the
// main game it also clears _duringRespin and returns, so neither music nor reels cover that sound.
// The next ordinary spin finds both false, stops what is left of it and fades the loops in.
void SoundManagerCrazy::onSpinStarted()
{
    if (!begins("onSpinStarted"))
        return;
    // Whoever spins on at once has not come to the win's sound, and a small win in free spins has none.
    if (!std::exchange(_respinBegins, false))
        stopRespinSound();
    if (duringFreeSpins())
        return freeSpinsAmbient()->fadeIn(0.1);
    if (std::exchange(_duringRespin, false))
        return;
    ambient()->fadeIn(0.1);
    reelSpin()->fadeIn(0.3);
}

void SoundManagerCrazy::onGuaranteedRespinStarts()
{
    if (!begins("onGuaranteedRespinStarts"))
        return;
    // Mutes the loops first, so that the respin's sound is heard alone.
    stopAllSounds();
    guaranteedWinRespin = SlotSoundPlayer::instance()->playSoundInfinitely("Sound_GuaranteedWinRespin");
    _duringRespin = _respinBegins = true;
}

void SoundManagerCrazy::onCatSecondChanceStarts()
{
    if (!begins("onCatSecondChanceStarts"))
        return;
    stopAllSounds();
    // Plays once, unlike the guaranteed respin's loop, but shares its field, so stopRespinSound()
    // ends either.
    guaranteedWinRespin = SlotSoundPlayer::instance()->playSound("Sound_SecondChance");
    _duringRespin = _respinBegins = true;
}

void SoundManagerCrazy::onBothSideReelsSpinStarted()
{
    if (begins("onBothSideReelsSpinStarted") && !duringFreeSpins())
        sideReelSpin()->fadeIn(0.2);
}

void SoundManagerCrazy::onSideReelsStopped()
{
    // Muted, not stopped: the loop must still run for the next fade-in.
    if (begins("onSideReelsStopped"))
        sideReelSpin()->mute(0);
}

void SoundManagerCrazy::onReelStopping(int reelNumber)
{
    // Reel 2 is the last of the three; the sound lasts until then.
    if (begins("onReelStopping") && !duringFreeSpins() && reelNumber == 2)
        stopReelSpinSound();
}

void SoundManagerCrazy::onAnticipationStarted()
{
    if (begins("onAnticipationStarted") && !duringFreeSpins())
        stopReelSpinSound();
}

void SoundManagerCrazy::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    if (!begins("onWinSoundPlaybackStarting"))
        return;
    // Wins from Medium up silence the music too; smaller ones only the reels.
    if (winOrder() >= WinScale::Medium->order())
        stopAllSounds();
    else
        stopReelSpinSound();
    stopRespinSound();
    // Must come last: the stop methods above go through begins(), which would drop this call
    // again.
    callAfter(sound, 1, 1000, {this, &SoundManagerCrazy::winSoundCompleted});
}

void SoundManagerCrazy::stopRespinSound()
{
    // Clearing the field makes a second call harmless.
    if (auto respin = std::exchange(guaranteedWinRespin, nullptr))
        respin->stop(0.1);
}

void SoundManagerCrazy::silenceReels()
{
    stopReelSpinSound();
    stopRespinSound();
}

void SoundManagerCrazy::winSoundCompleted()
{
    if (!begins("winSoundCompleted"))
        return;
    // Brings back only the music of the current mode; the reels wait for the next spin.
    if (duringFreeSpins())
        freeSpinsAmbient()->fadeIn(1);
    else
        ambient()->fadeIn(3);
}

void SoundManagerCrazy::onStopMainGameBackgroundSoundRequest()
{
    if (begins("onStopMainGameBackgroundSoundRequest") && !duringFreeSpins())
        stopAllSounds();
}

void SoundManagerCrazy::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (!begins("onGameSoundChangeRequest"))
        return;
    if (isPause(request)) {
        stopReelSpinSound();
        // This really stops the loops, so the branches below must start them again, not just fade
        // them in.
        SlotSoundPlayer::instance()->stopAllSounds();
    } else if (duringFreeSpins()) {
        freeSpinsAmbient()->playInfinitely();
    } else {
        playAllSounds();
    }
}

// Leaves the side reels' loop and the respin's sound alone; those have their own methods.
void SoundManagerCrazy::stopAllSounds()
{
    if (!begins("stopAllSounds"))
        return;
    stopAmbientSound();
    stopFreeSpinsAmbientSound();
    stopReelSpinSound();
}

void SoundManagerCrazy::stopAmbientSound()
{
    if (begins("stopAmbientSound"))
        ambient()->mute(0.1);
}

void SoundManagerCrazy::stopFreeSpinsAmbientSound()
{
    if (begins("stopFreeSpinsAmbientSound"))
        freeSpinsAmbient()->mute(0.1);
}

void SoundManagerCrazy::stopReelSpinSound()
{
    // begins() stands first, so the waiting call is dropped even in free spins, where the reels'
    // loop isn't touched.
    if (begins("stopReelSpinSound") && !duringFreeSpins())
        reelSpin()->mute(0.1);
}
