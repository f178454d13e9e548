#pragma once

#include "v00/ui/slot/matches/DefaultContestSlotRoomHelper.h"

class ISwappableReelStripesManager;

// The helper for machines on which each reel shows a strip of either set A or set B. It replaces both sets in the room,
// because each spin combines them again.
class ContestSlotRoomHelper_SwappableReels : public DefaultContestSlotRoomHelper {
    CLASS()
public:
    ContestSlotRoomHelper_SwappableReels(
        Ref<ContestReelStripeReplaceConfiguration> configuration, Ref<ISwappableReelStripesManager> stripesManager)
        : DefaultContestSlotRoomHelper(configuration), _stripesManager(stripesManager)
    {
    }

protected:
    void createContestReelStripes() override;
    Ref<ReelStripeCollection> stripesToShow() override;

private:
    const Ref<ISwappableReelStripesManager> _stripesManager;
};
