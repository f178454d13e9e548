// A challenge with three goals, one after the other. Spins in all rooms count.

#include "sample/server/handlers/MiniGames.h"
#include "sample/server/slots/Jackpots.h"

namespace sample {

// Keeps a single count of spins and derives the progress of all goals from it. Each spin raises
// the count, pays the prize at the tenth and reports the goals; logins only report them. After the
// last spin or the end time, the challenge is no longer sent.
constexpr std::pair<const char*, int> kGoals[] = {
    {"Spin twice", 2}, {"Spin 3 more times", 3}, {"Finish with 5 spins", 5}};
// Must equal the sum of the targets above, 2 + 3 + 5.
constexpr int kSpinsInAll = 10;
constexpr double kPrize = 50000;

static bool hasChallenge(Game& game)
{
    return game.player.contains("challenge") && game.player["challenge"]["endTime"] > game.now()
        && game.player["challenge"]["spins"] < kSpinsInAll;
}

static Json challenges(Game& game, bool afterSpin = false)
{
    Json &kept = game.player["challenge"], goals = Json::array();
    int spins = kept["spins"];
    // Each goal takes its target off the count. After 4 spins, the goals show 2 of 2, 2 of 3 and 0
    // of 5; clamp hides the negative rest. After 5, only the second is completed now, as 5 - 2 =
    // 3.
    for (auto [description, target] : kGoals) {
        goals.push_back(wire("171",
            {{"id", goals.size() + 1}, {"goalType", "SpinCount"}, {"description", description}, {"target", target},
                {"progress", std::clamp(spins, 0, target)}, {"completedNow", afterSpin && spins == target}}));
        // Scenes can let each completed goal, and the whole challenge, award a mini-game.
        if (goals.back()["completedNow"] && kept.contains("goalPrize"))
            goals.back()["miniGameData"] = awardMiniGame(game, kept["goalPrize"]);
        spins -= target;
    }
    // The last goal completes the challenge, so the tenth spin awards goalPrize twice: for the
    // goal and for the whole.
    bool isWonNow = goals.back()["completedNow"] && kept.contains("goalPrize");
    std::string art = "gpu/core/content/challenge-";
    return Json::array({wire("168",
        {{"id", 1}, {"programName", "Spins"}, {"newVersion", true}, {"challengeType", "SystemWide"}, {"started", true},
            {"cycles", Json::array({wire("167", {{"goals", goals}})})}, {"endTime", kept["endTime"]}, {"prize", kPrize},
            {"winAmount", spins == 0 ? kPrize : 0},
            {"miniGameData", isWonNow ? awardMiniGame(game, kept["goalPrize"]) : Json()},
            {"lobbyPakUrl", art + "lobby.starpak"}, {"roomPakUrl", art + "room.starpak"},
            {"popupsPakUrl", art + "popups.starpak"}, {"showPopupOnAppLogin", true},
            {"roomFeatureBarLocation", "TOP_LEFT"}, {"lobbyFeatureBarLocation", "TOP_LEFT"}})});
}

SHARE("login", "challenge")
{
    if (hasChallenge(game))
        answer["appLoginChallenge"] = wire("165", {{"challengeDatas", challenges(game)}});
}

SHARE("roomLogin", "challenge")
{
    if (hasChallenge(game))
        answer["challengeDataList"] = challenges(game);
}

SHARE("spin", "challenge")
{
    if (!hasChallenge(game))
        return;
    Json& spins = game.player["challenge"]["spins"];
    spins = int(spins) + 1;
    // Happens once, because hasChallenge is false from the next spin on.
    if (spins == kSpinsInAll) {
        game.pay(kPrize);
        SpinAnswer(game, answer).addToBalance(kPrize);
    }
    answer["challengeDataList"] = challenges(game, true);
}

SCENE("challenge", "A challenge of ten spins runs for an hour")
{
    game.player["challenge"] = {{"spins", 0}, {"endTime", game.now() + 3'600'000}};
}

} // namespace sample
