// What all mini-games have in common: their records, and the sessions of those that are won in other mini-games.

#include "sample/server/handlers/MiniGames.h"

namespace sample {

SHARE("newPlayer", "miniGames") { answer["miniGames"] = {{"count", 0}, {"sessions", Json::object()}}; }

static Json& miniGames(Game& game) { return game.player["miniGames"]; }
static int nextNumber(Game& game) { return miniGames(game)["count"] = int(miniGames(game)["count"]) + 1; }

std::string miniGamePackage(const std::string& kind)
{
    std::string name;
    for (char letter : kind) {
        if (std::isupper(letter) && !name.empty())
            name += '-';
        name += char(std::tolower(letter));
    }
    return "gpu/core/minigames/" + name + ".starpak";
}

Json awardMiniGame(Game& game, const std::string& kind, const Json& wishes)
{
    Json record = {{"id", nextNumber(game)}, {"miniGameType", kind}, {"featureViewType", "PakPopup"},
        {"pakUrl", miniGamePackage(kind)}, {"silentSurprise", true}};
    record.update(game.call("miniGame " + kind, wishes));
    for (auto* key : {"programName", "pakUrl", "benefitPakUrl", "silentSurprise", "featureViewType", "onStageViewId",
             "loadingMessageId", "postMiniGameDynamicAsset", "postMiniGameProductOffers"})
        if (wishes.contains(key))
            record[key] = wishes[key];
    return record;
}

Json prizedSession(Game& game, const std::string& kind, const Json& wishes)
{
    std::string id = "session-" + std::to_string(nextNumber(game));
    miniGames(game)["sessions"][id] = {{"kind", kind}, {"wishes", wishes}};
    return wire("pHfy", {{"sessionId", id}, {"pakUrl", wishes.value("pakUrl", miniGamePackage(kind))}});
}

PAYING_CALL("miniGameFacade.claimMiniGameSession")
{
    std::string id = request.at("sessionId");
    Json session = miniGames(game)["sessions"].value(id, Json());
    if (session.is_null())
        throw Refusal{"This prize has been claimed already."};
    miniGames(game)["sessions"].erase(id);
    return wire("8BUI", {{"miniGameData", awardMiniGame(game, session["kind"], session["wishes"])}, {"success", true}});
}

Json promotionWith(const Json& miniGame)
{
    return wire("284", {{"promotionCode", "PLAY"}, {"status", "GoodToClaim"}, {"miniGameData", miniGame}});
}

void greetWithMiniGame(Game& game, const std::string& kind, const Json& wishes)
{
    miniGames(game)["greeting"] = {{"kind", kind}, {"wishes", wishes}};
}

// The name begins with "~" so that this runs last: the answer must contain the player as before the mini-game, because
// the client adds the prize.
SHARE("login", "~miniGames")
{
    Json greeting = miniGames(game).value("greeting", Json());
    if (greeting.is_null())
        return;
    miniGames(game).erase("greeting");
    answer["promotionData"] = promotionWith(awardMiniGame(game, greeting["kind"], greeting["wishes"]));
}

// The mini-game of this promotion was already paid at the login.
PAYING_CALL("promotionFacade2.claimPromotion")
{
    return game.share("promotionClaim", wire("281", {{"userBalance", game.balance()}}), request);
}

} // namespace sample
