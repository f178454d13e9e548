// The player's links to the social network and to the phone's account, and what the client reports about the device.

#include "sample/server/handlers/Economy.h"

namespace sample {

constexpr double kConnectBonus = 100000;
constexpr auto kSocialId = "47110815";

static Json connectBonus()
{
    return Json::array({wire("5Rbj", {{"id", 1}, {"programName", "Coins"}, {"amount", kConnectBonus}})});
}

// Returns whether the player has ever linked an account. Only the first link pays a bonus.
static bool wasLinked(const Game& game) { return game.player.value("isLinked", false); }

SHARE("login", "connect bonus")
{
    if (!wasLinked(game))
        answer["economy"]["facebookConnectBonuses"] = connectBonus();
}

// Links an account, and answers with a complete login. If the account already has a game, the player continues that
// game.
static Json link(Game& game, const Json& request)
{
    bool paysBonus = !wasLinked(game) && !game.player.contains("otherGame");
    game.player["isLinked"] = true;
    if (game.player.contains("otherGame")) {
        game.player["user"].update(game.player["otherGame"]);
        game.player.erase("otherGame");
        game.player["inbox"] = Json::array();
    }
    if (paysBonus)
        game.pay(kConnectBonus);
    Json login = game.call("mobileLobbyFacade.loginToApplication", request);
    if (paysBonus)
        login["fbConnectReceivedBonuses"] = connectBonus();
    return login;
}

static void demand(const Json& request, const char* key)
{
    if (!request.contains(key) || !request[key].is_string() || request[key] == "")
        throw Refusal{std::string("The request has no ") + key + "."};
}

PAYING_CALL("mobileLobbyFacade.connectDeviceToFacebookUser")
{
    demand(request, "authToken");
    game.player["user"]["fbUserId"] = kSocialId;
    return link(game, request);
}

PAYING_CALL("mobileLobbyFacade.connectDeviceToAppleUser")
{
    demand(request, "appleUserId");
    return link(game, request);
}

PAYING_CALL("mobileLobbyFacade.connectDeviceByFacebookId")
{
    bool isFound = request.at("object").at("facebookId") == kSocialId;
    return wire("uFrg",
        {{"keys", {"found", "response"}},
            {"values", {wire("1bMD", {{"value", isFound}}), isFound ? link(game, request) : wire("522M")}}});
}

CALL("mobileLobbyFacade.updateFacebookProperties") { return nullptr; }

SCENE("another-game", "The player's account in the social network, 47110815, has a richer game already")
{
    game.player["otherGame"] = {{"id", 2002}, {"firstName", "Kim"}, {"balance", 7'500'000}};
}

SCENE("connect", "After the login, the player is invited to connect with the social network")
{
    game.player["systemParams"]["client.facebookConfig.lobbyDisplayInterval"] = "24";
}

// ---- The device ----

CALL("mobilePushRegistrationFacade.registerDeviceForPush")
{
    game.player["login"]["pushToken"] = request.at("pushToken");
    return nullptr;
}

CALL("userFacade.updateAdvertisingId")
{
    game.player["login"]["advertisingId"] = request.at("object").at("advertisingId");
    return nullptr;
}

// Pays the coins that an advert has promised to the player, if any.
PAYING_CALL("appsFlyerFacade.processAppsFlyerConversationData")
{
    if (!game.player.contains("promisedCoins"))
        return nullptr;
    game.pay(game.player["promisedCoins"]);
    game.player.erase("promisedCoins");
    return wire("uSfP", {{"balance", game.balance()}});
}

} // namespace sample
