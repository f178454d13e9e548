/*
 * Lets listeners replace the reels' view, their swapping and their anticipation, and falls back on
 * the behaviour of mechanical reels when none answers. Anticipation starts with a sound, a signal
 * and the cabinet's lights. Both its start and its clearing reach the lights through
 * MachineRoom::instance, so the room must exist before either runs.
 */
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"

#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/reels/reelView/SlotReelView_MechanicalSlot.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

Ref<ISlotReelView> MechanicReelsManager::createDefaultSlotReelView()
{
    // Reels that aren't mechanical take the base class's view without asking the hook.
    if (!machine->hasMechanicalReels)
        return MachineReelsManager::createDefaultSlotReelView();
    if (auto replaced = notifyAspect<Ref<ISlotReelView>>(machine.hook("createDefaultSlotReelView")))
        return *replaced;
    return make<SlotReelView_MechanicalSlot>();
}

bool MechanicReelsManager::hasSwappableReels()
{
    // When freeSpins is set, the base class decides and the hook below stays silent.
    if (machine->freeSpins)
        return MachineReelsManager::hasSwappableReels();
    return notifyAspect<bool>(machine.hook("hasSwappableReels")).value_or(true);
}

bool MechanicSpecialStopsReelsManager::isAnticipationFrameDisplayed(int reelNumber)
{
    return notifyAspect<bool>(machine.hook("isAnticipationFrameDisplayed"), reelNumber).value_or(false);
}

void MechanicSpecialStopsReelsManager::performExtraAnticipationHighlight(
    int reelNumber, Ref<ReelStoppingActions> actions)
{
    if (notifyAspect(machine.hook("performExtraAnticipationHighlight"), reelNumber, actions))
        return;
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::Anticipation);
    anticipationStarted()->dispatch();
    MachineRoom::instance->frameAnimationManager->playOnAnticipation(reelNumber);
    showOwnAnticipation();
}

void MechanicSpecialStopsReelsManager::clearAnticipationEffects()
{
    if (notifyAspect(machine.hook("clearAnticipationEffects")))
        return;
    // An answer from the hook skips this base clearing as well as the lights.
    MechanicReelsManager::clearAnticipationEffects();
    MachineRoom::instance->frameAnimationManager->stopAnticipation();
}
