// Cash back: while it is active, a share of each bet is saved. At the end, it is sent to the player's inbox.

#include "sample/server/handlers/MiniGames.h"

namespace sample {

// Keeps one record per player with the end of the offer, the end of the activation and the coins
// saved so far. Each due stake adds to the prize while the activation runs, and spins report the
// current state. payOut moves the prize to the inbox, either when the client calls or at the first
// login after the end.
constexpr double kShareOfBets = 0.1;

static Json definition(const Json& kept)
{
    return wire("DbDb",
        {{"id", 1}, {"enabled", true}, {"viewPakUrl", "gpu/core/content/cash-back.starpak"}, {"startTime", 0},
            {"endTime", kept["endTime"]}, {"featureBarLocation", "TOP_LEFT"}, {"priority", 5}});
}

static Json activations(Game& game)
{
    const Json& kept = game.player["cashBack"];
    // Expired at the exact end time too, just as the "stake" part stops adding then. An expiration
    // time of 0 means that nothing is active.
    if (kept["expirationTime"] <= game.now())
        return Json::array();
    return Json::array({wire("Rv4p",
        {{"cashBackDefinition", definition(kept)}, {"expirationTime", kept["expirationTime"]},
            {"currentPrize", kept["prize"]}})});
}

static Json payOut(Game& game)
{
    if (!game.player.contains("cashBack"))
        throw Refusal{"There is no cash back."};
    Json& kept = game.player["cashBack"];
    if (kept["prize"] > 0)
        game.player["inbox"].push_back(wire("1600001",
            {{"id", std::floor(game.now())}, {"dateSent", game.now()}, {"messageText", "Your cash back"},
                {"coins", kept["prize"]}}));
    // Resetting the prize lets both calls and the login use payOut: whichever comes second sends
    // no message.
    kept.update({{"prize", 0}, {"expirationTime", 0}});
    return nullptr;
}

SHARE("login", "cash back")
{
    if (!game.player.contains("cashBack"))
        return;
    const Json& kept = game.player["cashBack"];
    // The cash back ended while the player was away.
    if (kept["prize"] > 0 && kept["expirationTime"] <= game.now())
        payOut(game);
    answer["appLoginCashBack"] = wire(
        "EO4I", {{"cashBackDefinitions", Json::array({definition(kept)})}, {"activeCashBacks", activations(game)}});
}

// Free spins, respins and spins of contests cost nothing, so they add nothing.
SHARE("stake", "cash back")
{
    if (!answer["isDue"] || !game.player.contains("cashBack"))
        return;
    // Each bet is rounded down by itself. Three bets of 255 save 25 each, so 75 and not 76.
    if (Json& kept = game.player["cashBack"]; kept["expirationTime"] > game.now())
        kept["prize"] = double(kept["prize"]) + std::floor(double(answer["bet"]) * kShareOfBets);
}

SHARE("spin", "cash back")
{
    if (game.player.contains("cashBack"))
        answer["cashBacks"] = activations(game);
}

CALL("cashBackFacade.onCashBackActivationEnded") { return payOut(game); }
CALL("cashBackFacade.endCashBackActivationNow") { return payOut(game); }

MINI_GAME("CashBack")
{
    double end = game.now() + 30 * kMinute;
    game.player["cashBack"] = {{"endTime", end}, {"expirationTime", end}, {"prize", 0}};
    // The first entry exists because the activation has just been set to end in 30 minutes.
    return wire("eH2r", {{"activeCashBack", activations(game)[0]}});
}

SCENE("cash-back-offer", "Cash back can be bought for five minutes")
{
    game.player["cashBack"] = {{"endTime", game.now() + 5 * kMinute}, {"expirationTime", 0}, {"prize", 0}};
}

SCENE("cash-back", "Cash back is activated for two minutes")
{
    // Creates the record with its endTime, which the update below leaves alone.
    game.enterScene("cash-back-offer");
    game.player["cashBack"].update({{"expirationTime", game.now() + 2 * kMinute}, {"prize", 12500}});
}

} // namespace sample
