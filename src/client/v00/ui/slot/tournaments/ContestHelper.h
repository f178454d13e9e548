#pragma once

#include "runtime/Runtime.h"

// Whether a match, a tournament or an ace tournament is played in the room. Its spins cost nothing, and its bet is
// fixed.
class ContestHelper : public Object {
    CLASS()
public:
    static constexpr double TOTAL_BET_IN_MATCH = 100;

    // False outside a slot room.
    static bool isContestActive();
    // Not built yet: the spins that a contest has left. -1 without one.
    PROPERTY static int spinRemaining() { return -1; }
    // Shows the player's standing anew.
    static void updateAppUserData();
};
