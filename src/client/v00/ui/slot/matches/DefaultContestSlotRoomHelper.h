#pragma once

#include "v00/ui/slot/matches/IContestSlotRoomHelper.h"

// Swaps the symbols of bonus features for those of a contest.
// Not built yet: the swap; the strips stay as they are.
class DefaultContestSlotRoomHelper : public Object, public virtual IContestSlotRoomHelper {
    CLASS()
public:
    explicit DefaultContestSlotRoomHelper(Ref<ContestReelStripeReplaceConfiguration>) {}
    void init(bool) override {}
    void restoreUiReels() override {}
    void destroy() override {}
};
