// The jackpot that is won by collecting all letters of LINGO twice.

#include "sample/server/handlers/MiniGames.h"
#include "sample/server/slots/Jackpots.h"

namespace sample {

constexpr int kLingo = 921, kMatchesToComplete = 2;
// Half of the total bet of each new spin goes into the prize, which starts again at the seed after
// a win.
constexpr double kLingoSeed = 20'000, kLingoShareOfBet = 0.5;
constexpr std::string_view kLetters = "LINGO";

// The jackpot runs until "endTime". "letters" are those that the player has collected, and "next" contains the letters
// that the next spins bring. "miniGame" is the kind of mini-game that pays the prize, if any. "changes" replace fields
// of the jackpot's data for the client.
SHARE("newPlayer", "lingo jackpot")
{
    // An end time of 0 is always in the past, so no jackpot runs until a scene sets another.
    answer["lingoJackpot"] = {{"endTime", 0}, {"prize", kLingoSeed}, {"letters", ""}, {"next", Json::array()},
        {"miniGame", ""}, {"changes", Json::object()}};
}

static bool lingoRuns(Game& game) { return game.player["lingoJackpot"]["endTime"] > game.now(); }

// The collected letters are one string with repetitions: "LLINGG" has two matches for L and none
// for O.
static int matchesOf(const Json& lingo, char letter)
{
    return int(std::ranges::count(std::string(lingo["letters"]), letter));
}

static Json dataOf(const Json& lingo)
{
    Json data = wire("231",
        {{"id", kLingo}, {"programName", "LINGO"}, {"roomPakUrl", "gpu/core/jackpots/lingo.starpak"},
            {"totalBetFactor", kLingoShareOfBet}, {"endTime", lingo["endTime"]}, {"winSoFar", lingo["prize"]},
            {"newPrizeSeedAfterWin", kLingoSeed}, {"noSymbolWeight", 70}});
    for (char letter : kLetters)
        data["symbols"].push_back(wire("234",
            {{"name", std::string(1, letter)}, {"matchesSoFar", matchesOf(lingo, letter)},
                {"matchesToComplete", kMatchesToComplete}, {"weight", 1}}));
    // Comes last, so that the changes win over the fields set above.
    data.update(lingo["changes"]);
    return data;
}

SHARE("login", "lingo jackpot")
{
    if (!lingoRuns(game))
        return;
    const Json& lingo = game.player["lingoJackpot"];
    Json entry = wire("232",
        {{"id", kLingo}, {"programName", "LINGO"}, {"roomIds", slotRoomIds(game)}, {"endTime", lingo["endTime"]},
            {"winSoFar", lingo["prize"]}});
    answer["appLoginLingoJackpot"] = wire("230", {{"jackpots", Json::array({entry})}});
}

SHARE("roomLogin", "lingo jackpot")
{
    if (answer.contains("reelStripes") && lingoRuns(game))
        answer["lingoJackpots"].push_back(
            wire("451", {{"jackpotData", dataOf(game.player["lingoJackpot"])}, {"symbolSource", "RandomGhosts"}}));
}

static void collect(Game& game, Json& lingo, SpinAnswer& spin)
{
    std::string letters;
    // Planned letters come first, one entry for each new spin, and an entry may hold several
    // letters. Only when none are left does chance bring a single letter, in 3 of 10 spins.
    if (!lingo["next"].empty()) {
        letters = lingo["next"][0];
        lingo["next"].erase(0);
    } else if (game.happens(0.3)) {
        letters = kLetters[size_t(game.random(int(kLetters.size())))];
    }
    // The prize grows even if the spin brings no letter, and before a win is checked, so the
    // winning spin's bet is part of the prize.
    lingo["prize"] = std::floor(double(lingo["prize"]) + spin.totalBet() * kLingoShareOfBet);
    if (letters.empty())
        return;
    Json names = Json::array();
    for (char letter : letters) {
        names.push_back(std::string(1, letter));
        // A letter that is already complete is still shown on the reels, but not collected again.
        // So the string can't become longer than ten letters, and this length means that all are
        // complete.
        if (matchesOf(lingo, letter) < kMatchesToComplete)
            lingo["letters"] = std::string(lingo["letters"]) + letter;
    }
    spin.addFeature(wire("233",
        {{"jackpotId", kLingo}, {"symbolNames", names},
            {"symbolLocations", cellsOf(spin.takeFreeCells(int(letters.size())))}}));
}

SHARE("spin", "lingo jackpot")
{
    if (!lingoRuns(game))
        return;
    Json& lingo = game.player["lingoJackpot"];
    SpinAnswer spin(game, answer);
    // Respins and spins of a contest collect nothing, but their answer still contains the state of
    // the jackpot.
    if (spin.isNewSpin())
        collect(game, lingo, spin);
    // Must be built before the reset below, so that the client sees the full set of letters and
    // the prize that was won.
    Json data = dataOf(lingo);
    if (std::string(lingo["letters"]).size() == kLetters.size() * kMatchesToComplete) {
        // The prize is paid either here or through the mini-game, never both.
        if (lingo["miniGame"] == "")
            game.pay(lingo["prize"]);
        else
            data["miniGameData"] = awardMiniGame(game, lingo["miniGame"], {{"amount", lingo["prize"]}});
        lingo.update({{"prize", kLingoSeed}, {"letters", ""}});
    }
    answer["lingoJackpots"].push_back(data);
}

SCENE("lingo-jackpot", "A lingo jackpot runs in all slot rooms, and the third spin wins it")
{
    game.player["lingoJackpot"].update(
        {{"endTime", game.now() + 2 * kHour}, {"prize", 64'500}, {"letters", "LLINGG"}, {"next", {"IO", "N", "O"}}});
}

SCENE("lingo-jackpot-ends", "A lingo jackpot has one minute left")
{
    game.player["lingoJackpot"].update({{"endTime", game.now() + kMinute}, {"letters", "LIN"}});
}

} // namespace sample
