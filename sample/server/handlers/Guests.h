#pragma once

#include "sample/server/Game.h"

namespace sample {

// These functions return players at a table, with the fields that the seats of all tables have in common.

// Returns the player with the present balance and level.
Json playerAtSeat(const Game& game, int seat);
// Returns a random guest who isn't sitting at the table yet, and who can afford `highestBet` many times.
Json newGuest(Game& game, const Json& seated, int seat, double highestBet);
// Called between two games. Sometimes removes a guest from `seated`; guests who can't afford the highest bet always
// leave. Returns the free seats that new guests take, which are numbers below `seats`.
std::vector<int> letGuestsComeAndGo(Game& game, Json& seated, int seats, double highestBet);

} // namespace sample
