// The two logins, and the settings that the client gets from the server.

#include "sample/server/Game.h"

namespace sample {

SHARE("newPlayer", "0 settings")
{
    answer["testPlayer"] = false;
    answer["systemParams"] = {{"client.internalParams", "{}"}, {"client.rpc.attemptTimeouts.default", "5000,10000"},
        {"client.rpc.attemptTimeouts.spin", "3000,5000,10000"}, {"client.rpc.reconnectingMessageTime.default", "5000"},
        {"client.rpc.reconnectingMessageTime.spin", "3000"}, {"client.restart.minimum_deactivation_minutes", "30"},
        {"likes.grace.period", "60000"}, {"client.facebookLikeConfig.pageId", "1000"},
        {"client.facebookLikeConfig.pageName", "orvanta.example"}};
    // These fields replace those of the login's answer. Scenes and journeys set them.
    answer["login"] = Json::object();
}

CALL("mobileLobbyFacade.bootLogin")
{
    return game.share(
        "bootLogin", wire("uOKa", {{"isTrackedUser", false}, {"testPlayer", game.player["testPlayer"]}}), request);
}

PAYING_CALL("mobileLobbyFacade.loginToApplication")
{
    Json login = game.share("login", wire("71"), request);
    // The player's own fields go in after all shares have run. update() works on top-level fields
    // only, so a scene that puts "newShop" here replaces the whole shop and doesn't merge into it.
    login.update(game.player["login"]);
    return login;
}

// The "0" sorts before letters and "~", so this share runs before those of the shop and the
// mini-games. They append to lists that are created here.
SHARE("login", "0 settings")
{
    answer["now"] = game.now();
    answer["loginCorrelationId"] = "sample";

    // This is a copy, so the added "testPlayer" doesn't get into the stored settings. dump() turns
    // the boolean into the text "true" or "false", because the other values are text too.
    Json parameters = game.player["systemParams"];
    parameters["testPlayer"] = game.player["testPlayer"].dump();
    for (auto& [key, value] : parameters.items())
        answer["systemParams"].push_back(wire("150", {{"key", key}, {"value", value}}));

    Json english = wire("RmZV", {{"name", "English"}, {"countries", {"GB", "US"}}, {"synonyms", {"en"}}});
    // Json::array() keeps this a list: braces around a single object can be taken as a copy of
    // that object.
    answer["localizationData"] = wire("NTnE", {{"supportedLanguages", Json::array({english})}});

    Json files = Json::array();
    for (auto& [path, crc] : game.assets())
        files.push_back({{"path", path}, {"crc", crc}});
    answer["applicationDeployment"] = wire("Mq2R",
        {{"id", "sample"}, {"name", "Sample art"},
            {"assetsVersionsUrl", game.publish("asset-versions.json", {{"files", files}})}});
    // The shares of "staticData" fill in the rooms before the file is published. The login itself
    // only carries what publish() returns.
    answer["appLoginStaticDataUrl"] =
        game.publish("lobby-rooms.json", game.share("staticData", {{"rooms", Json::array()}}));

    answer["newShop"] = wire("336", {{"productOffers", Json::array()}});
    for (auto* list : {"dynamicAssets", "scriptPaks", "featureBars"})
        answer[list] = Json::array();
}

SCENE("tester", "A test player, who has the testers' tools") { game.player["testPlayer"] = true; }

} // namespace sample
