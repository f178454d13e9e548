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
    // Of a match or a tournament; -1 without one, and while the player's standing is not known.
    PROPERTY static int spinRemaining();
    // Shows the player's standing anew.
    static void updateAppUserData();
};
