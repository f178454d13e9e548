#pragma once

#include "sample/server/Game.h"

namespace sample {

// Each id from this one on belongs to another player, who always has the same name and picture.
constexpr int kFirstPerson = 8001;

// Returns the player with this id as a BasicUser record.
Json personOf(Game& game, int id);
// Returns the address of the player's picture.
std::string portraitOf(Game& game, int id);

} // namespace sample
