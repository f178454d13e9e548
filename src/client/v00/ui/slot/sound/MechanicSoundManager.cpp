/*
 * Connects the events of a machine's room to the sound of its spinning reels. A spin starts the
 * next variant of that sound, and a stopping reel, an anticipation, a win sound or a pause ends it
 * through stopSounds(). The reactions first call a hook of the machine through notifyAspect(), and
 * a true result means that the hook has replaced the built-in reaction. The spin sound exists only
 * after onRoomFullyInitialized() has made it.
 */
#include "v00/ui/slot/sound/MechanicSoundManager.h"

#include "common/sound/SoundDefinition.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/sound/CyclicSoundWithLinkages.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

static constexpr int kLastReel = 2;

void MechanicSoundManager::onRoomFullyInitialized()
{
    if (notifyAspect(machine.hook("onRoomFullyInitialized")))
        return;
    cyclicSpinSound = make<CyclicSoundWithLinkages>(SlotSoundRole::SlotReelsSpin);
}

void MechanicSoundManager::onSpinStarted()
{
    // cyclicSpinSound is still null if a hook took over onRoomFullyInitialized(), so the spin then
    // stays silent.
    if (!notifyAspect(machine.hook("onSpinStarted")) && cyclicSpinSound)
        cyclicSpinSound->playNextSound(machine->spinSound.loops);
}

void MechanicSoundManager::onReelStopping(int reelNumber)
{
    if (!notifyAspect(machine.hook("onReelStopping"), reelNumber) && reelNumber == kLastReel)
        stopSounds();
}

void MechanicSoundManager::onAnticipationStarted()
{
    if (!notifyAspect(machine.hook("onAnticipationStarted")))
        stopSounds();
}

void MechanicSoundManager::onWinSoundPlaybackStarting(Ref<SoundDefinition> sound)
{
    // The machine's setting is tested first, so the hook isn't even called on machines whose spin
    // sound may overlap the win sound.
    if (machine->spinSound.endsWithWinSound && !notifyAspect(machine.hook("onWinSoundPlaybackStarting"), sound))
        stopSounds();
}

void MechanicSoundManager::onStopMainGameBackgroundSoundRequest()
{
    if (!notifyAspect(machine.hook("onStopMainGameBackgroundSoundRequest")))
        stopSounds();
}

void MechanicSoundManager::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    if (notifyAspect(machine.hook("onGameSoundChangeRequest"), request))
        return;
    if (!isPause(request))
        return resumeMusic();
    // stopAllSounds() alone would leave cyclicSpinSound with a record of a variant that no longer
    // plays, so that record is cleared first.
    stopSounds();
    SlotSoundPlayer::instance()->stopAllSounds();
}

void MechanicSoundManager::resumeMusic()
{
    // The spin sound isn't resumed here. It returns with the next spin.
    if (SlotView::currentView() == SlotView::FreeSpins)
        SlotSoundPlayer::instance()->playSoundInfinitely(SlotSoundRole::FreeSpinsBackground);
}

void MechanicSoundManager::stopSounds()
{
    if (!notifyAspect(machine.hook("stopSounds")) && cyclicSpinSound)
        cyclicSpinSound->stopCurrentSound(machine->spinSound.fadeOutSeconds);
}

static const MachineSpec& sharedSoundRow()
{
    // The row is made on the first call and never deleted, so the returned reference stays valid
    // until the program ends.
    static const auto& row = *new MachineSpec{
        .key = "", .spinSound = {.fadeOutSeconds = 0.1}, .hooks = {{"SoundManager.init"}, {"SoundManager.destroy"}}};
    return row;
}

SoundManager_GenericMechanicNoFreeSpins::SoundManager_GenericMechanicNoFreeSpins()
    : MechanicSoundManager(sharedSoundRow())
{
}
