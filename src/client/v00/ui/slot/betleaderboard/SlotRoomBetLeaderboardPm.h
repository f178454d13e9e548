#pragma once

#include "runtime/Runtime.h"

class BetLeaderboardRequest;

// The leaderboards that the room's bets count for.
// Not built yet: all; none is ever active.
class SlotRoomBetLeaderboardPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomBetLeaderboardPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    // Null while none is active.
    Ref<BetLeaderboardRequest> getBetLeaderboardRequest() { return nullptr; }
    void visuallyUpdateAfterSpin() {}
};
