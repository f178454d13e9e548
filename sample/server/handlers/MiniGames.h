#pragma once

#include "sample/server/Game.h"

namespace sample {

// Defines a kind of mini-game. The code decides its result, pays the prize, and returns the record for the client,
// without the fields that all mini-games have. `request` contains the wishes that were given to awardMiniGame(), for
// example the duration:
//
//     MINI_GAME("DoubleXp")
//     {
//         return wire("416", {{"expiryDate", game.now() + request.value("minutes", 30) * kMinute}});
//     }
#define MINI_GAME(kind) SAMPLE_JOINS(Json, Calls, std::string("miniGame ") + kind, "part of a call", __LINE__)

// Plays a mini-game of this kind and returns its record, which can be part of any answer. The prize is paid at once,
// but the client only adds it when it shows the game. So a balance in the same answer must be the one from before. By
// default, the mini-game is a popup. Wishes such as "featureViewType", "pakUrl" and "onStageViewId" change how it is
// shown.
Json awardMiniGame(Game& game, const std::string& kind, const Json& wishes = Json::object());
// Returns a session that the client can claim once. Only then, the mini-game is played and its prize is paid.
Json prizedSession(Game& game, const std::string& kind, const Json& wishes = Json::object());
// Returns a promotion for the "promotionData" of a login. The client plays its mini-game before the lobby opens.
Json promotionWith(const Json& miniGame);
// Scenes use this to let the player play a mini-game after the next login.
void greetWithMiniGame(Game& game, const std::string& kind, const Json& wishes = Json::object());

// Returns the path of the package with the art: for "PrizeWheel", this is "gpu/core/minigames/prize-wheel.starpak".
std::string miniGamePackage(const std::string& kind);

} // namespace sample
