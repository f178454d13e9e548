#pragma once

#include "sample/server/Game.h"

namespace sample {

// Who sits at a table, in the keys that the seats of all tables have.

// The player, as of now.
Json playerAtSeat(const Game& game, int seat);
// Somebody who is not among the seated yet, and can afford many bets of that size.
Json newGuest(Game& game, const Json& seated, int seat, double highestBet);
// Between two games: now and then a guest leaves, or one comes to a free seat, from 0 up to the count. Answers the
// seats that are to be taken; one who can't afford the highest bet always leaves.
std::vector<int> letGuestsComeAndGo(Game& game, Json& seated, int seats, double highestBet);

} // namespace sample
