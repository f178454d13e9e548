#pragma once

#include "sample/server/Game.h"

namespace sample {

// Decides a mini-game of one kind, pays what it wins, and answers its record without the keys that all kinds have. The
// `request` holds the wishes of whoever awards it:
//
//     MINI_GAME("DoubleXp") { return wire("416", {{"expiryDate", game.now() + request.value("minutes", 30) *
//     kMinute}}); }
#define MINI_GAME(kind) SAMPLE_JOINS(Json, Calls, std::string("miniGame ") + kind, "part of a call", __LINE__)

// The record of a new game of that kind, for any answer. It is paid at once, and the client adds the prize when it
// plays the game: a balance in the same answer must be the one from before. It is a popup from the kind's package,
// unless the wishes have keys of all kinds ("featureViewType", "pakUrl", "onStageViewId" ...) that say otherwise.
Json awardMiniGame(Game& game, const std::string& kind, const Json& wishes = Json::object());
// The same as a session: it is decided and paid when the client claims it, which it can do once.
Json prizedSession(Game& game, const std::string& kind, const Json& wishes = Json::object());
// For the "promotionData" of a login: the client plays the game before the lobby opens.
Json promotionWith(const Json& miniGame);
// For scenes: the next login greets the player with it.
void greetWithMiniGame(Game& game, const std::string& kind, const Json& wishes = Json::object());

// "PrizeWheel" has "gpu/core/minigames/prize-wheel.starpak".
std::string miniGamePackage(const std::string& kind);

} // namespace sample
