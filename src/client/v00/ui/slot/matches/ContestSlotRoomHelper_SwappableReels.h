#pragma once

#include "v00/ui/slot/matches/DefaultContestSlotRoomHelper.h"

class ISwappableReelStripesManager;

// The strips of a contest on a machine whose reels each show a set A or a set B. Both are replaced in the room, as the
// reels mix them anew for each spin.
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
