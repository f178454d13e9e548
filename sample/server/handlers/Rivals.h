#pragma once

#include "sample/server/Game.h"

namespace sample {

struct Entrant {
    double id;
    double score;
    bool isPlayer;
    int rank = 0;
};

// Returns the player and this number of rivals, sorted by their scores. The rivals' scores rise while the contest runs;
// `part` of its time has passed, from 0 to 1. They rise at different rates, so rivals overtake each other. The best
// rival ends near `best`. The same seed always gives the same rivals.
std::vector<Entrant> rankAmongRivals(Game& game, double playerScore, int rivals, double best, double part, int seed);
const Entrant& playerIn(const std::vector<Entrant>& ranking);
// Returns the first `leaders` of a ranking, the player, and up to `around` rivals before and after the player.
std::vector<Entrant> leadersAndAround(const std::vector<Entrant>& ranking, int leaders, int around);

// Returns the fields "firstName", "lastName", "fullName" and "profileImageUrl".
Json namesOf(Game& game, const Entrant& entrant);

// The share of a prize pool that each rank from minRank to maxRank gets.
struct PrizeShare {
    int minRank, maxRank;
    double share;
};
double prizeOf(const std::vector<PrizeShare>& shares, int rank, double pool);

// Returns how much of the time from `start` to `end` has passed, from 0 to 1.
double partPassed(const Game& game, double start, double end);

} // namespace sample
