/*
 * Passes five named strip sets of the room through replaceSet(), which skips those that are null,
 * and then shows the main game strips supplied by the stripes manager.
 */
#include "v00/ui/slot/matches/ContestSlotRoomHelper_SwappableReels.h"

#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"

void ContestSlotRoomHelper_SwappableReels::createContestReelStripes()
{
    for (auto* name : {"MainGame", "SetA", "SetB", "MainGameSetA", "MainGameSetB"})
        replaceSet(name, SlotRoomManager::instance->getReelStripes(name));
    showStripes();
}

Ref<ReelStripeCollection> ContestSlotRoomHelper_SwappableReels::stripesToShow()
{
    return _stripesManager->getMainGameRandomStripes();
}
