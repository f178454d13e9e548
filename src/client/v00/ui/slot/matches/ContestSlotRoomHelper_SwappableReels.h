#pragma once

#include "v00/ui/slot/matches/DefaultContestSlotRoomHelper.h"

class ISwappableReelStripesManager;

// Replaces the reel strips during a contest, for machines on which each reel shows a strip of either set A or set B.
// Both sets are replaced, because each spin combines them again.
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
