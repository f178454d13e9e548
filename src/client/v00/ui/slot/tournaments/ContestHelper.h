#pragma once

#include "runtime/Runtime.h"

// Tells whether a match, a tournament or an ace tournament is being played in the room. In a contest, spins cost
// nothing and the bet is fixed.
class ContestHelper : public Object {
    CLASS()
public:
    static constexpr double TOTAL_BET_IN_MATCH = 100;

    // Returns whether a contest is being played. Always false while no slot room is open.
    static bool isContestActive();
    // The spins that the player has left in a match or tournament. -1 if there is none, or if the data hasn't arrived
    // yet.
    PROPERTY static int spinRemaining();
    // Updates the player's displayed score in the contest.
    static void updateAppUserData();
};
