// What the top bar and the settings show: languages, VIP boosts, XP promotions and a sale.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/Scheduled.h"

namespace sample {

// Adds to the languages that the answer may already contain. In each row, the language code
// becomes a synonym and the last column the country.
SHARE("login", "languages")
{
    const char* others[][3] = {{"German", "de", "DE"}, {"French", "fr", "FR"}, {"Spanish", "es", "ES"},
        {"Russian", "ru", "RU"}, {"Japanese", "ja", "JP"}};
    for (auto [name, code, country] : others)
        answer["localizationData"]["supportedLanguages"].push_back(
            wire("RmZV", {{"name", name}, {"countries", {country}}, {"synonyms", {code}}}));
}

CALL("userFacade.updateUserLanguage")
{
    game.player["language"] = request.at("object").at("language");
    return nullptr;
}

// ---- Promotions and boosts for a limited time. game.player contains when they end ----

// Returns null if this promotion or boost isn't active.
static Json running(Game& game, const char* key, const char* typeId)
{
    // An ended promotion isn't removed, only ignored: it counts as over from the very moment of
    // its "expiryDate". While it is active, all its stored fields go to the client.
    Json kept = game.player.value(key, Json());
    return kept.is_object() && kept["expiryDate"] > game.now() ? wire(typeId, kept) : Json();
}

// The factor is 1 without a promotion, so callers can multiply by it in any case.
double xpFactor(Game& game)
{
    Json promotion = running(game, "xpPromotion", "189");
    return promotion.is_null() ? 1 : double(promotion["factor"]);
}

// A boost replaces the player's own VIP score and isn't added to it.
double vipScoreNow(Game& game)
{
    Json boost = running(game, "vipBoost", "CPtL");
    return boost.is_null() ? game.player["user"]["vipScore"] : boost["vipScore"];
}

SHARE("login", "boosts")
{
    answer["xpPromotion"] = running(game, "xpPromotion", "189");
    if (Json boost = running(game, "vipBoost", "CPtL"); !boost.is_null()) {
        answer["appLoginVipLevel"]["vipBoost"] = boost;
        // Only the answer gets the boosted score. The player's own score stays untouched in
        // game.player and applies again when the boost ends.
        answer["user"]["vipScore"] = boost["vipScore"];
    }
}

SHARE("roomLogin", "boosts") { answer["xpPromotion"] = running(game, "xpPromotion", "189"); }

// Keys and values are parallel lists with one entry each. The key tells the client whether the
// value is a boost or the plain score, so both must depend on the same condition.
CALL("userFacade.queryVipStatus")
{
    Json boost = running(game, "vipBoost", "CPtL");
    Json score = wire("arvp", {{"value", game.player["user"]["vipScore"]}});
    return wire("uFrg",
        {{"keys", Json::array({boost.is_null() ? "vipScore" : "vipBoost"})},
            {"values", Json::array({boost.is_null() ? score : boost})}});
}

SCENE("xp-promotion", "An XP promotion runs for two minutes")
{
    // Both the login and the room login report this promotion, and xpFactor() returns 2 until it
    // expires.
    game.player["xpPromotion"] = {{"factor", 2}, {"expiryDate", game.now() + 2 * kMinute}};
}

SCENE("vip-boost", "The player has the VIP level Platinum for two minutes")
{
    // Only the boost is stored here. The player's own "vipScore" is not changed, unlike in the
    // next scene.
    game.player["vipBoost"] = {{"vipScore", 72500}, {"expiryDate", game.now() + 2 * kMinute}};
}

SCENE("vip-level-up", "The next spin completes a level and a VIP level")
{
    game.enterScene("level-up");
    game.player["user"]["vipScore"] = 495;
}

// ---- The sale ----

SHARE("login", "top bar sale")
{
    // Without the scene below, the player has no such entry and the login stays without a sale.
    if (!game.player.contains("topBarSale"))
        return;
    // The stored times are merged into the content as additional fields.
    answer["dynamicAssets"].push_back(
        scheduled("407", 2801, "TopBarSale", "content/top-bar-sale", game.player["topBarSale"]));
}

SCENE("top-bar-sale", "In a room, a sale drops from the top bar after ten seconds")
{
    // Equal minimum and maximum times make the moment predictable: first after 10 seconds, then
    // every 30.
    game.player["topBarSale"] = {{"firstDisplayMinTimeInSecs", 10}, {"firstDisplayMaxTimeInSecs", 10},
        {"displayMinFrequencyInSecs", 30}, {"displayMaxFrequencyInSecs", 30}, {"displayDurationInSecs", 20}};
}

} // namespace sample
