#pragma once

#include "sample/server/Game.h"

namespace sample {

// The other players: any id from this one on is somebody, and always the same.
constexpr int kFirstPerson = 8001;

// As a BasicUser.
Json personOf(Game& game, int id);
// The address of a picture.
std::string portraitOf(Game& game, int id);

} // namespace sample
