// Fire jackpots: those of single machines, defined in machines.json, and the two that run in all slot rooms.

#include "sample/server/handlers/MiniGames.h"
#include "sample/server/slots/Jackpots.h"

namespace sample {

static std::string package(const std::string& name) { return "gpu/core/jackpots/" + name + ".starpak"; }

// Several wins of one spin, also from both spin handlers below, gather in the same record. Its
// fields come into being on first access, and the three common fields override equal ones in
// `more`.
static void addWin(
    Json& answer, const char* typeId, int jackpotId, const std::string& reward, double win, Json more = Json::object())
{
    more.update({{"fireJackpotId", jackpotId}, {"programName", reward}, {"winAmount", win}});
    answer["fireJackpotSpinData"]["$"] = "427";
    answer["fireJackpotSpinData"]["winningRewards"].push_back(wire(typeId, more));
}

// ---- The fire jackpot of a machine ----

void awardFireReward(const Game& game, Deal& deal, const std::string& reward, const std::vector<Cell>& cells)
{
    // Outside contests the reward is only noted in the deal's memory, because the deal may still
    // be rejected. The spin handler below looks for it under the same key in the room's memory and
    // pays it.
    if (!isInContest(game)) {
        deal.memory["fireReward"] = reward;
        return;
    }
    double factor = deal.machine.row.at("fireJackpot").at("rewards").at(reward);
    // The first cell names the paying symbol, so `cells` must not be empty.
    int symbol = deal.grid[size_t(cells[0].reel)][size_t(cells[0].line)];
    // The deal's multiplier is left out on purpose of the sum: the reward still counts when a
    // feature has set that multiplier to 0 to cancel the line wins.
    deal.payouts.push_back({-1, symbol, cells, deal.totalBet * factor});
}

SHARE("roomLogin", "fire jackpot")
{
    if (!answer.contains("reelStripes"))
        return;
    auto& machine = game.machineOfRoom(request.at("roomId"));
    if (!machine.row.contains("fireJackpot"))
        return;
    const Json& own = machine.row["fireJackpot"];
    Json jackpot =
        wire("432", {{"id", machine.roomId}, {"programName", own["programName"]}, {"rewards", Json::array()}});
    // The id is the reward's position, read from the length of the list before it is added: 0, 1,
    // 2 and so on.
    for (auto& [name, factor] : own["rewards"].items())
        jackpot["rewards"].push_back(
            wire("435", {{"id", jackpot["rewards"].size()}, {"programName", name}, {"betFactor", factor}}));
    if (own.contains("art"))
        jackpot["roomPakUrl"] = package(own["art"]);
    // The list is shared with the jackpots of all slot rooms, so this adds to it and doesn't
    // replace it.
    answer["fireJackpots"].push_back(jackpot);
}

SHARE("spin", "fire jackpot")
{
    // In a contest the reward is already one of the deal's payouts, and paying here would count it
    // twice.
    if (isInContest(game))
        return;
    auto& machine = game.machineOfRoom(request.at("roomId"));
    Json& memory = game.player["rooms"][machine.key]["memory"];
    if (!memory.contains("fireReward"))
        return;
    // The name is copied before the entry is erased. Erasing it makes sure that the next spin
    // doesn't pay the same reward again.
    std::string reward = memory["fireReward"];
    memory.erase("fireReward");
    SpinAnswer spin(game, answer);
    double factor = machine.row.at("fireJackpot").at("rewards").at(reward), win = spin.totalBet() * factor;
    spin.payBeside(win);
    addWin(answer, "429", machine.roomId, reward, win, {{"betFactor", factor}});
}

// ---- The jackpots in all slot rooms: FIRE above the reels, and EMBER in a feature bar, whose art is loaded later ----

constexpr int kFire = 901, kEmber = 902;

struct FireReward {
    // These values are indexes into the two kTypeIds tables, in jackpotOf() and award(). A new or
    // moved kind must change both tables in the same way.
    enum Kind { BetFactor, OfPlayer, OfBets, MiniGame, NoWin };

    int jackpotId;
    const char* name;
    Kind kind;
    // Multiples of the total bet: what the reward pays or starts with, and how much it grows with each spin.
    double factor, addition;
    // With a smaller total bet, the reward neither grows nor comes by chance. Rewards listed in
    // "next" ignore this limit.
    double minBet;
    // The number of jackpot symbols that the reels show when this reward is won.
    int symbols;
    // The chance per spin, drawn separately for each reward, so one spin may win several.
    double likelihood;

    bool grows() const { return kind == OfPlayer || kind == OfBets; }
};

// The order matters: the position in this table is the id that the client receives, and the login
// handler takes entry 1 for MAJOR.
constexpr FireReward kFireRewards[] = {
    {kFire, "GRAND", FireReward::OfPlayer, 200, 0.5, 0, 5, 0.001},
    {kFire, "MAJOR", FireReward::OfBets, 50, 0.25, 200, 4, 0.004},
    {kFire, "MINI", FireReward::BetFactor, 10, 0, 0, 3, 0.02},
    {kFire, "BONUS", FireReward::MiniGame, 15, 0, 0, 3, 0.01},
    {kFire, "BALL_SMALL", FireReward::BetFactor, 2, 0, 0, 0, 0.04},
    {kFire, "BALL_BIG", FireReward::BetFactor, 8, 0, 0, 0, 0.01},
    {kFire, "BALL_NOTHING", FireReward::NoWin, 0, 0, 0, 0, 0.03},
    {kEmber, "POT", FireReward::OfPlayer, 30, 0.2, 0, 0, 0.005},
};

// The jackpots run until "endTime". "next" contains lists of rewards, which the next spins win. When it is empty, spins
// can only win at random, if "lucky" is set. "gathered" contains the coins that spins have added to each reward.
// "miniGame" is the kind of mini-game that the reward BONUS gives. "changes" replace fields of FIRE at a room's login.
SHARE("newPlayer", "fire jackpots")
{
    answer["fireJackpots"] = {{"endTime", 0}, {"next", Json::array()}, {"lucky", true}, {"gathered", Json::object()},
        {"miniGame", "CurrencyAward"}, {"changes", Json::object()}};
}

// An "endTime" of 0, as new players have, means that the jackpots are not running.
static bool fireRuns(Game& game) { return game.player["fireJackpots"]["endTime"] > game.now(); }

static double gathered(Game& game, const FireReward& reward)
{
    // A missing entry counts as 0. That is the state before the first spin and after each win,
    // since award() erases the entry.
    return game.player["fireJackpots"]["gathered"].value(reward.name, 0.);
}

static const char* nameOf(int jackpotId) { return jackpotId == kFire ? "FIRE" : "EMBER"; }

// Returns the rewards of a jackpot that grow with each spin, or those of all jackpots if the id is 0.
static Json progressivesOf(Game& game, int jackpotId)
{
    Json values = Json::array();
    // "prizeAmount" holds only the gathered coins. The part that depends on the bet is sent as
    // "seed", a multiple of the total bet.
    for (auto& reward : kFireRewards)
        if (reward.grows() && (jackpotId == 0 || reward.jackpotId == jackpotId))
            values.push_back(wire("2ThX",
                {{"model",
                     reward.kind == FireReward::OfPlayer ? "FireJackpot.PlayerProgressiveJackpot"
                                                         : "FireJackpot.BetProgressiveJackpot"},
                    {"id", std::string("FireJackpot.") + nameOf(reward.jackpotId) + "." + reward.name},
                    {"rewardProgramName", reward.name}, {"prizeAmount", gathered(game, reward)},
                    {"seed", reward.factor}}));
    return values;
}

// `fields` brings what differs between the jackpots, such as their art. The common fields are
// written over it at the end.
static Json jackpotOf(Game& game, int id, Json fields)
{
    constexpr const char* kTypeIds[] = {"435", "436", "448", "437", "434"};
    for (auto& reward : kFireRewards) {
        if (reward.jackpotId != id)
            continue;
        // The id counts through the whole table, not per jackpot, so POT has id 7 although it is
        // the first reward of EMBER.
        Json sent = wire(kTypeIds[reward.kind],
            {{"id", &reward - kFireRewards}, {"programName", reward.name}, {"minBetToQualify", reward.minBet},
                {"symbolsOnScreen", reward.symbols}});
        if (reward.kind == FireReward::BetFactor)
            sent["betFactor"] = reward.factor;
        else if (reward.grows())
            sent.update({{"jackpotTotalBetSeedFactor", reward.factor},
                {"jackpotTotalBetAdditionFactor", reward.addition}, {"winSoFarOnRoomLogin", gathered(game, reward)}});
        fields["rewards"].push_back(sent);
    }
    fields.update({{"id", id}, {"programName", nameOf(id)}, {"endTime", game.player["fireJackpots"]["endTime"]},
        {"progressiveJackpots", progressivesOf(game, id)}});
    return wire("432", fields);
}

SHARE("login", "fire jackpots")
{
    if (!fireRuns(game))
        return;
    // The record advertises MAJOR, so its seed factor and gathered coins both come from entry 1 of
    // the table.
    Json fire = wire("442",
        {{"id", kFire}, {"fireJackpotProgramName", "FIRE"}, {"programName", "MAJOR"}, {"roomIds", slotRoomIds(game)},
            {"lobbyGeneralIndicatorPakUrl", package("fire-lobby")}, {"endTime", game.player["fireJackpots"]["endTime"]},
            {"highestJackpotTotalBetSeedFactor", kFireRewards[1].factor},
            {"highestJackpotWinSoFar", gathered(game, kFireRewards[1])},
            {"progressiveJackpots", progressivesOf(game, kFire)}});
    answer["appLoginFireJackpot"] = wire("441", {{"fireJackpots", Json::array({fire})}});
}

SHARE("roomLogin", "fire jackpots")
{
    if (!answer.contains("reelStripes") || !fireRuns(game))
        return;
    int reels = game.machineOfRoom(request.at("roomId")).reels;
    // The ratio grows with the square of the number of reels: 0.54 for three reels, 1.5 for five.
    Json fire = jackpotOf(game, kFire,
        {{"roomPakUrl", package("fire")}, {"roomLoginPopupPakUrl", package("fire-welcome")},
            {"zedSymbolRatio", 0.06 * reels * reels}, {"hasStackedZedSymbol", true}});
    // Applied last, so that "changes" can replace any field of FIRE, even its rewards or end time.
    // EMBER is not affected.
    fire.update(game.player["fireJackpots"]["changes"]);
    answer["fireJackpots"].push_back(fire);
    answer["fireJackpots"].push_back(jackpotOf(game, kEmber,
        {{"roomPakUrl", package("ember")}, {"roomPakLazyLoading", true}, {"winPopupPakUrl", package("ember-win")},
            {"roomFeatureBarLocation", "TOP_RIGHT"}, {"roomFeatureBarPriority", 5}}));
}

// Shows the jackpot symbols, pays the reward or hands it to a mini-game, and resets what it has
// gathered. The caller has already added this spin's share, which is therefore part of the win.
static void award(Game& game, const FireReward& reward, SpinAnswer& spin, Json& answer)
{
    constexpr const char* kTypeIds[] = {"429", "430", "447", "431", "428"};
    for (Cell cell : spin.takeFreeCells(reward.symbols))
        spin.putSymbol(cell, "ZED_" + std::to_string(reward.jackpotId) + "_");
    // With a total bet of 100 and 48,250 coins gathered, GRAND pays 100 * 200 + 48,250 = 68,250.
    // Additions can be fractions of a coin, so the sum is rounded down.
    double win = std::floor(spin.totalBet() * reward.factor + gathered(game, reward));
    // This must follow the computation of the win. The reward then falls back to its seed.
    game.player["fireJackpots"]["gathered"].erase(reward.name);
    Json more = Json::object();
    // The amount goes to the mini-game instead of being paid here, or the player would get it
    // twice.
    if (reward.kind == FireReward::MiniGame)
        more["miniGameData"] = awardMiniGame(game, game.player["fireJackpots"]["miniGame"], {{"amount", win}});
    else
        spin.payBeside(win);
    if (reward.kind == FireReward::BetFactor)
        more["betFactor"] = reward.factor;
    addWin(answer, kTypeIds[reward.kind], reward.jackpotId, reward.name, win, more);
}

SHARE("spin", "fire jackpots")
{
    if (!fireRuns(game))
        return;
    // The request lists the jackpots that the client shows in this room.
    Json asked = request.value("fireJackpotIds", Json());
    SpinAnswer spin(game, answer);
    // Such spins change nothing: no reward grows, and no entry of "next" is used up.
    if (!asked.is_array() || std::ranges::count(asked, Json(kFire)) == 0 || !spin.isNewSpin())
        return;
    Json& fire = game.player["fireJackpots"];
    // Null leaves the spin to chance, while an empty list taken from "next" means that it wins
    // nothing. The entry is copied because it is removed right after.
    Json ordered = fire["next"].empty() ? Json() : fire["next"][0];
    if (!ordered.is_null())
        fire["next"].erase(0);
    for (auto& reward : kFireRewards) {
        bool qualifies = spin.totalBet() >= reward.minBet;
        // Growth comes before the win, so a spin that wins GRAND with a bet of 100 also gets the
        // 50 coins that it has just added.
        if (qualifies && reward.grows())
            fire["gathered"][reward.name] = gathered(game, reward) + spin.totalBet() * reward.addition;
        // A listed reward comes regardless of "lucky" and of the bet: MAJOR is awarded even at a
        // total bet of 100, though it needs 200 to grow.
        if (ordered.is_null() ? qualifies && fire["lucky"] && game.happens(reward.likelihood)
                              : std::ranges::count(ordered, Json(reward.name)) > 0)
            award(game, reward, spin, answer);
    }
    // Sent even without a win, so that the client learns the new amounts. They are read after the
    // loop and thus show won rewards as reset.
    answer["fireJackpotSpinData"]["$"] = "427";
    answer["fireJackpotSpinData"]["progressiveJackpots"] = progressivesOf(game, 0);
}

SCENE("fire-jackpots", "Two fire jackpots run in all slot rooms")
{
    // The end time must lie in the future, or all handlers above would skip these jackpots.
    game.player["fireJackpots"]["endTime"] = game.now() + 5 * kHour;
    game.player["fireJackpots"]["gathered"] = {{"GRAND", 48'200}, {"MAJOR", 6'350}, {"POT", 1'480}};
}

SCENE("fire-jackpot-wins", "Every second spin wins a reward of a fire jackpot, until each kind has come")
{
    // Entering the other scene first makes the jackpots run. Otherwise the spin handler would
    // return before it looks at "next".
    game.enterScene("fire-jackpots");
    // Each reward follows an empty list, so spins 1, 3, 5 and so on win nothing and spin 2 wins
    // MINI. After 14 spins the list is used up, and chance decides again if "lucky" is set.
    for (auto* reward : {"MINI", "BALL_BIG", "MAJOR", "BONUS", "POT", "GRAND", "BALL_NOTHING"})
        for (Json won : {Json::array(), Json::array({reward})})
            game.player["fireJackpots"]["next"].push_back(won);
}

} // namespace sample
