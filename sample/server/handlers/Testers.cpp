// Calls that only test players may make.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/MiniGames.h"

namespace sample {

// Sets the balance to the given number of coins and doesn't add to it.
PAYING_CALL("userFacade.awardCoins")
{
    game.mustBeTester();
    game.player["user"]["balance"] = request.at("object").at("coins");
    return wire("42", {{"object", {{"userBalance", game.balance()}}}});
}

// The ids count from 1 in the order of `names`. Both 1 and 2 set the coin balance, while 3 and 4
// set "Gems" and "Energy" in the player's currencies. For id 2, the answer therefore names "Coins"
// as the currency.
PAYING_CALL("currencyFacade._devHook_updateBalance")
{
    game.mustBeTester();
    const Json& asked = request.at("object");
    const char* names[] = {"Coins", "CoinsFromDollars", "Gems", "Energy"};
    int id = asked.at("currencyId");
    // This must precede the lookup, because id - 1 is used as an index: 0 or 5 would lie outside
    // the array.
    if (id < 1 || id > int(std::size(names)))
        throw Refusal{"There is no such currency."};
    (id <= 2 ? game.player["user"]["balance"] : game.player["currencies"][names[id - 1]]) = asked.at("newBalance");
    return wire("sQSs", {{"id", id}, {"programName", names[id <= 2 ? 0 : id - 1]}, {"balance", asked["newBalance"]}});
}

// Answers with a fixed text and stores nothing.
CALL("userFacade.markFavoritePlayer")
{
    game.mustBeTester();
    return wire("Pmko", {{"value", "from now on"}});
}

// Sends the text back, so that a tester sees that it has arrived. A missing text counts as empty.
CALL("userFacade.requestDev")
{
    game.mustBeTester();
    return wire("42", {{"object", {{"text", "Heard: " + request.at("object").value("text", "")}}}});
}

CALL("roomFacade.deleteAllRoomStates")
{
    game.mustBeTester();
    game.player["rooms"] = Json::object();
    return nullptr;
}

CALL("userFacade.changeXpLevel")
{
    game.mustBeTester();
    // Higher levels are cut to 2000 instead of being refused. The answer is built afterwards, so
    // it has the score and balance that result from the change.
    setLevel(game, std::min(int(request.at("object").at("xpLevel")), 2000), 0);
    return wire("42", {{"object", {{"userScore", game.player["user"]["score"]}, {"userBalance", game.balance()}}}});
}

// Both reset calls end up here. The check comes first, so that a refused player keeps the current
// game.
static Json startAnew(Game& game)
{
    game.mustBeTester();
    game.begin("tester");
    return nullptr;
}

PAYING_CALL("userFacade.resetEntireGame") { return startAnew(game); }
PAYING_CALL("userFacade.resetAllMobileDevices") { return startAnew(game); }

CALL("userFacade.updateAlternateNow")
{
    game.mustBeTester();
    // The time stays among the player's login fields until turnOffAlternateNow erases it.
    game.player["login"]["alternateNow"] = request.at("object").at("time");
    return nullptr;
}

CALL("userFacade.turnOffAlternateNow")
{
    game.player["login"].erase("alternateNow");
    return nullptr;
}

// ---- Mini-games that can be tested. The id of a test is its place in this list ----

static const std::string kTests[] = {"PrizeWheel", "ScratcherScratchAll", "ScratcherFirstMatch", "PickAndWin", "Trivia",
    "FlyingPrizes", "Clicker", "BattleBonus", "InstantPayout", "CurrencyAward", "DoubleXp"};

// Each line has the form "4=Trivia". Mini-games that the server doesn't know are left out, but the
// others keep their ids, so the list can have gaps.
CALL("miniGameFacade.getMiniGameTests")
{
    game.mustBeTester();
    Json tests = Json::array();
    for (size_t id = 0; id < std::size(kTests); ++id)
        if (Game::knows("miniGame " + kTests[id]))
            tests.push_back(wire("Pmko", {{"value", std::to_string(id) + "=" + kTests[id]}}));
    return wire("yeHx", {{"value", tests}});
}

// The id is an index into kTests, as in the lines of getMiniGameTests. Changing the order of
// kTests changes what an id starts.
static Json playTest(Game& game, size_t id)
{
    game.mustBeTester();
    if (id >= std::size(kTests))
        throw Refusal{"There is no such test."};
    return awardMiniGame(game, kTests[id]);
}

// This call has no choice of test and starts the first one, "PrizeWheel".
CALL("miniGameFacade.playMiniGameTest") { return playTest(game, 0); }
CALL("miniGameFacade.playMiniGameTest2") { return playTest(game, request.at("object").at("id")); }

// ---- Logs, of which the server only stores the length ----

static std::string addressOfLog(const std::string& name) { return "https://logs.orvanta.example/" + name; }

// A log arrives in parts that share a name. Their lengths are added up in game.player, and the
// answer is the length so far, or an address after the last part. Parts of 1000, 1000 and 500
// characters give "1000", "2000" and then the address.
CALL("userFacade.sendLogs")
{
    game.mustBeTester();
    const Json& part = request.at("object");
    Json& upload = game.player["upload"];
    // Only one upload is remembered. A part with another name replaces it and starts counting from
    // zero.
    if (upload.is_null() || upload["name"] != part.at("name"))
        upload = {{"name", part["name"]}, {"length", 0}};
    upload["length"] = size_t(upload["length"]) + part.at("zip_part").get<std::string>().size();
    // The log counts as stored three seconds later. Until then, getContent answers with an empty
    // text, so the client has to ask again.
    if (part.at("last_part"))
        upload["storedAt"] = game.now() + 3 * kSecond;
    return wire("Pmko", {{"value", part["last_part"] ? addressOfLog("waiting") : upload["length"].dump()}});
}

CALL("cloudDocumentFacade.getContent")
{
    game.mustBeTester();
    Json upload = game.player.value("upload", Json::object());
    std::string name = request.at("object").at("name");
    // Without "storedAt", the default lies just after the present, so an upload whose last part is
    // missing counts as not there.
    bool isThere = upload.value("name", "") == name && upload.value("storedAt", game.now() + 1) <= game.now();
    return wire("Pmko", {{"value", isThere ? addressOfLog(name) : ""}});
}

CALL("clientLoggingFacade.markLogFile")
{
    game.mustBeTester();
    return wire("42", {{"object", {{"logFileUrl", addressOfLog(request.at("object").at("logFileId"))}}}});
}

// ---- Deployments ----

SHARE("bootLogin", "deployments")
{
    // Without deployments, the loop does nothing and the answer doesn't get the field. Only "Live"
    // is marked as a public release.
    for (std::string name : game.player.value("deployments", Json::array()))
        answer["applicationDeployments"].push_back(
            wire("Mq2R", {{"id", name}, {"name", name}, {"publicRelease", name == "Live"}}));
}

// Moves the chosen deployment to the front of the player's list and answers with the module
// library. A player without deployments is refused, since the search finds nothing in an empty or
// null list.
CALL("mobileLobbyFacade.updateApplicationDeployments")
{
    Json& offered = game.player["deployments"];
    auto chosen = std::find(offered.begin(), offered.end(), request.at("object").at("application"));
    if (chosen == offered.end())
        throw Refusal{"There is no such deployment."};
    // The two entries swap places and the rest stays. Choosing "Autumn art" from "Live", "Next
    // week", "Autumn art" gives "Autumn art", "Next week", "Live".
    std::iter_swap(offered.begin(), chosen);
    return game.call("scriptPakFacade.getModuleLibraryById", request);
}

// The web client gets the same behavior, including the refusal.
CALL("webLobbyFacade.updateApplicationDeployments")
{
    return game.call("mobileLobbyFacade.updateApplicationDeployments", request);
}

SCENE("deployments", "A test player chooses among deployments before the login, and is offered an asset patch")
{
    game.enterScene("tester");
    // Choosing a deployment returns the module library, which needs the name of a master module.
    // This scene sets it.
    game.enterScene("script-modules");
    game.player["deployments"] = {"Live", "Next week", "Autumn art"};
    game.player["login"]["patches"].push_back(
        wire("qx1X", {{"id", "p1"}, {"description", "Brighter fish"}, {"author", "Kim"}, {"dateUpdated", game.now()}}));
}

} // namespace sample
