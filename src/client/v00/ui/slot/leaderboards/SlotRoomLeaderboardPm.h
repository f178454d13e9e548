#pragma once

#include "runtime/Runtime.h"

class SlotLeaderboardData;

// The room's leaderboard.
// Not built yet: all; none is ever active.
class SlotRoomLeaderboardPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<SlotRoomLeaderboardPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    void setActiveLeaderboard(Ref<SlotLeaderboardData>) {}
    void visuallyUpdateAppUserData() {}
};
