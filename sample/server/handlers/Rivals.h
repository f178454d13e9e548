#pragma once

#include "sample/server/Game.h"

namespace sample {

struct Entrant {
    double id;
    double score;
    bool isPlayer;
    int rank = 0;
};

// The player among so many rivals, the best first. Their scores rise with the part of the contest that has passed, from
// 0 to 1, each at a pace of its own, so that they overtake each other; the best ends near `best`. One seed is one
// field.
std::vector<Entrant> rankAmongRivals(Game& game, double playerScore, int rivals, double best, double part, int seed);
const Entrant& playerIn(const std::vector<Entrant>& ranking);
// The first so many, and the player with so many on each side.
std::vector<Entrant> leadersAndAround(const std::vector<Entrant>& ranking, int leaders, int around);

// "firstName", "lastName", "fullName" and "profileImageUrl".
Json namesOf(Game& game, const Entrant& entrant);

// What each rank of a range gets of a prize pool.
struct PrizeShare {
    int minRank, maxRank;
    double share;
};
double prizeOf(const std::vector<PrizeShare>& shares, int rank, double pool);

// How much of the time between the two has passed, from 0 to 1.
double partPassed(const Game& game, double start, double end);

} // namespace sample
