// Leaderboards, which count all usual spins. A slot leaderboard adds up the wins. A bet leaderboard does this
// separately for each bet level. Both have rounds with a pause between them. A prize is paid when the client
// acknowledges the result.

#include "sample/server/handlers/Rivals.h"
#include "sample/server/slots/Machine.h"

namespace sample {

namespace {

// First rank, last rank and fraction of the pool. Counted once for each rank, the fractions add up
// to the whole pool: .3 + .2 + .1 + 4 × .05 + 10 × .02 = 1.
const std::vector<PrizeShare> kShares = {{1, 1, .3}, {2, 2, .2}, {3, 3, .1}, {4, 7, .05}, {8, 17, .02}};
constexpr int kRivals = 39;
constexpr double kPause = 30 * kSecond;

// One of the two leaderboards. Its data in game.player are: "since", when the first round began; "seconds", the length
// of a round; "scores" by round and bet level; and "acked", the rounds whose results were acknowledged.
struct Board {
    // These fields are fixed settings. What changes lives in game.player, which is why even
    // count() and acknowledge() can be const. `minBets` must be in ascending order, since count()
    // searches it, and its indexes are the bet levels.
    const char *key, *name;
    int definitionId;
    std::vector<const char*> machines;
    std::vector<double> minBets;

    Json& state(Game& game) const { return game.player["leaderboards"][key]; }
    // A board is off until begin() has stored "since". The methods that work with times or scores
    // need a board that is on.
    bool isOn(Game& game) const { return state(game).contains("since"); }
    Json roomIds(Game& game) const
    {
        Json ids = Json::array();
        for (auto* machine : machines)
            ids.push_back(game.machine(machine).roomId);
        return ids;
    }
    bool runsIn(Game& game, const Json& roomId) const
    {
        return isOn(game) && std::ranges::count(roomIds(game), roomId) > 0;
    }

    double length(Game& game) const { return double(state(game)["seconds"]) * kSecond; }
    // Returns the current round or, during a pause, the next one.
    int round(Game& game) const
    {
        // Adding the pause to the time passed moves the change of rounds to the end of a round.
        // With 300 seconds and a pause of 30, second 299 gives 329 / 330, which is round 0, and
        // second 300 gives 330 / 330, which is round 1, though that round only starts at second
        // 330. The maximum keeps a start in the future at round 0.
        return std::max(int((game.now() - double(state(game)["since"]) + kPause) / (length(game) + kPause)), 0);
    }
    double start(Game& game, int round) const { return double(state(game)["since"]) + round * (length(game) + kPause); }
    double end(Game& game, int round) const { return start(game, round) + length(game); }
    double part(Game& game, int round) const { return partPassed(game, start(game, round), end(game, round)); }
    // The definition and the round share one number: round 3 of definition 2 is 200003. roundOf()
    // reverses this for ids of the same board, as long as a board has fewer than 100,000 rounds.
    int idOf(int round) const { return definitionId * 100'000 + round; }
    int roundOf(const Json& id) const { return int(id) - idOf(0); }

    double score(Game& game, int round, size_t level) const
    {
        // Rounds and levels are keys of JSON objects, hence the strings. A round or level without
        // an entry has the score 0.
        Json scores = state(game)["scores"].value(std::to_string(round), Json::object());
        return scores.value(std::to_string(level), 0.);
    }
    void count(Game& game, double bet, double win) const
    {
        int now = round(game);
        // Finds the last level whose minimum isn't above the bet. With {100, 1000, 10000}, a bet
        // of 1000 gives 2 - 1 = 1 and a bet of 999 gives 0. A bet of 50 would give -1, so the
        // maximum puts it in the lowest level.
        size_t level = size_t(std::max(int(std::ranges::upper_bound(minBets, bet) - minBets.begin()) - 1, 0));
        // In a pause round() already names the next round, which hasn't started, so spins made
        // then count for neither round. A spin that wins nothing still stores its score, which
        // makes the round appear in endedRounds().
        if (game.now() >= start(game, now))
            state(game)["scores"][std::to_string(now)][std::to_string(level)] = score(game, now, level) + win;
    }

    double pool(Game& game, int round, size_t level) const
    {
        // The pool grows with the time, not with the bets, in steps of 10 times the minimum bet.
        // For a minimum of 1000 it begins at 1,000,000 and is 1,500,000 when half of the round has
        // passed.
        return minBets[level] * (1000 + 10 * std::floor(100 * part(game, round)));
    }
    std::vector<Entrant> ranking(Game& game, int round, size_t level) const
    {
        // The last argument depends only on the board, the round and the level, so later calls for
        // the same round pass the same number. For round 3 of the bet leaderboard at index 2 it is
        // 3 + 2 + 2 = 7.
        return rankAmongRivals(game, score(game, round, level), kRivals, 150 * minBets[level], part(game, round),
            idOf(round) % 1000 + int(level) + definitionId);
    }
    double prize(Game& game, int round, size_t level, const Entrant& entrant) const
    {
        // Someone without a score wins nothing, whatever the rank. This also makes it harmless to
        // ask for the prize of a level that the player never used.
        return entrant.score > 0 ? prizeOf(kShares, entrant.rank, pool(game, round, level)) : 0;
    }

    // Returns the rounds that have ended, if the player has scored in them.
    std::vector<int> endedRounds(Game& game, bool alsoAcked) const
    {
        std::vector<int> rounds;
        if (!isOn(game))
            return rounds;
        // Goes through the stored scores rather than through all past rounds, so rounds without a
        // spin by the player don't show up. Acknowledged rounds keep their scores, which lets the
        // history list them.
        for (auto& [name, scores] : state(game)["scores"].items())
            if (game.now() >= end(game, std::stoi(name)) && (alsoAcked || !state(game)["acked"].contains(name)))
                rounds.push_back(std::stoi(name));
        return rounds;
    }
    void acknowledge(Game& game, int round) const
    {
        // Pays only for a round that has ended, has an entry for the player and wasn't
        // acknowledged before. A repeated or unknown id therefore changes nothing.
        if (std::ranges::count(endedRounds(game, false), round) == 0)
            return;
        // This mark is what takes the round off the list of unacknowledged ones, so that the next
        // call returns above. One acknowledgement then pays the prizes of all bet levels together.
        state(game)["acked"][std::to_string(round)] = true;
        for (size_t level = 0; level < minBets.size(); ++level)
            game.pay(prize(game, round, level, playerIn(ranking(game, round, level))));
    }

    Json rows(Game& game, int round, size_t level, const std::vector<Entrant>& entrants, const char* typeId) const
    {
        Json rows = Json::array();
        for (auto& each : entrants) {
            Json row = namesOf(game, each);
            row.update({{"userId", each.id}, {"playerName", row["fullName"]}, {"rank", each.rank},
                {"score", each.score}, {"winAmount", prize(game, round, level, each)}});
            rows.push_back(wire(typeId, row));
        }
        return rows;
    }
    Json leaders(Game& game, int round, size_t level, const char* typeId) const
    {
        auto all = ranking(game, round, level);
        // Takes the front of the ranking, so the ranking must hold at least three entrants. It has
        // room for them as long as kRivals isn't lowered too far.
        return rows(game, round, level, {all.begin(), all.begin() + 3}, typeId);
    }
    Json prizes(Game& game, int round, size_t level, const char* typeId, const char* amountKey) const
    {
        Json prizes = Json::array();
        // Gives one row per range of ranks. The amount for the first rank of the range stands for
        // the whole range, and scores play no part here.
        for (auto& each : kShares)
            prizes.push_back(wire(typeId,
                {{"minRank", each.minRank}, {"maxRank", each.maxRank},
                    {amountKey, prizeOf(kShares, each.minRank, pool(game, round, level))}}));
        return prizes;
    }
};

// With a single minimum bet there is only level 0, which also takes bets below 1000. The 1000
// still sets the size of the pool and of the rivals' scores.
const Board kSlots{"slot", "Ocean Masters", 1, {"Fish", "Kites"}, {1000}};
const Board kBets{"bet", "HighRollers", 2, {"Buffalo", "Kites"}, {100, 1000, 10000}};

std::string packageOf(const std::string& name) { return "gpu/core/application/" + name + ".starpak"; }

// Serves running, ended and coming rounds alike, since the times and "ended" follow from the
// round's number. "closedTime" stays 0 until the end has passed.
Json slotData(Game& game, int round)
{
    auto& board = kSlots;
    bool hasEnded = game.now() >= board.end(game, round);
    return wire("216",
        {{"id", board.idOf(round)}, {"definitionId", board.definitionId}, {"playerCount", kRivals + 1},
            {"appUserList", board.rows(game, round, 0, leadersAndAround(board.ranking(game, round, 0), 0, 4), "222")},
            {"top3List", board.leaders(game, round, 0, "222")}, {"startTime", board.start(game, round)},
            {"expiryTime", board.end(game, round)}, {"closedTime", hasEnded ? board.end(game, round) : 0},
            {"ended", hasEnded}, {"prizePool", board.pool(game, round, 0)},
            {"prizes", board.prizes(game, round, 0, "229", "winAmount")},
            {"roomPakUrl", packageOf("orvix-leaderboard")},
            {"infoPopupPakUrl", packageOf("orvix-leaderboard-data-popup")},
            {"endPopupPakUrl", packageOf("orvix-leaderboard-ended-popup")}});
}

Json slotDefinitions(Game& game)
{
    Json definitions = Json::array();
    if (kSlots.isOn(game))
        definitions.push_back(wire("219",
            {{"id", kSlots.definitionId}, {"name", kSlots.name}, {"roomIds", kSlots.roomIds(game)},
                {"lastKnownPrizePool", kSlots.pool(game, kSlots.round(game), 0)}}));
    return definitions;
}

Json endedSlotRounds(Game& game)
{
    Json ended = Json::array();
    for (int round : kSlots.endedRounds(game, false))
        ended.push_back(slotData(game, round));
    return ended;
}

Json betData(Game& game, int round)
{
    auto& board = kBets;
    Json levels = Json::array();
    for (size_t level = 0; level < board.minBets.size(); ++level)
        levels.push_back(wire("3DPg",
            {{"betLevelId", level + 1}, {"minBet", board.minBets[level]},
                {"maxBet", level + 1 < board.minBets.size() ? board.minBets[level + 1] - 1 : 1e12},
                {"prizePool", board.pool(game, round, level)}, {"playersCount", kRivals + 1},
                {"appUserList",
                    board.rows(
                        game, round, level, leadersAndAround(board.ranking(game, round, level), 5, 1), "AFgd")}}));
    return wire("JavF",
        {{"leaderboardId", board.idOf(round)}, {"definitionId", board.definitionId}, {"time", game.now()},
            {"startTime", board.start(game, round)}, {"endTime", board.end(game, round)}, {"betLevels", levels}});
}

Json betLogin(Game& game, int round)
{
    return wire("DayH",
        {{"leaderboard", betData(game, round)}, {"roomPakUrl", packageOf("bet-leaderboard")},
            {"infoPopupPakUrl", packageOf("bet-leaderboard-info-popup")},
            {"endPopupPakUrl", packageOf("bet-leaderboard-ended-popup")}});
}

Json betDefinitions(Game& game)
{
    Json levels = Json::array();
    for (size_t level = 0; level < kBets.minBets.size(); ++level)
        levels.push_back(wire("WULI",
            {{"id", level + 1}, {"minBet", kBets.minBets[level]},
                {"lastKnownPrizePool", kBets.pool(game, kBets.round(game), level)}}));
    return Json::array({wire("8U03",
        {{"id", kBets.definitionId}, {"programName", kBets.name}, {"roomIds", kBets.roomIds(game)},
            {"betLevels", levels}})});
}

Json endedBetRounds(Game& game)
{
    Json ended = Json::array();
    for (int round : kBets.endedRounds(game, false))
        ended.push_back(betLogin(game, round));
    return ended;
}

Json askedBetRounds(Game& game, const Json& request)
{
    Json rounds = Json::array();
    for (auto& id : request.at("leaderboardIds"))
        rounds.push_back(betData(game, kBets.roundOf(id)));
    // Besides the rounds asked for by id, a request can ask for the present round by definition.
    // There is only one bet definition, so it matters whether the list is empty, not what is in
    // it.
    if (!request.at("definitionIds").empty())
        rounds.push_back(betData(game, kBets.round(game)));
    return rounds;
}

// Returns the win of the spin in this answer, including its respins.
double winIn(const Json& answer)
{
    // In free spins the result sits one level deeper, inside "freeSpinsData". A state that still
    // requires a respin counts as 0, because its "winSoFar" isn't final yet.
    auto winOf = [](const Json& state) {
        bool isFree = state.contains("freeSpinsData") && state["freeSpinsData"].contains("spinData");
        const Json& spin = (isFree ? state["freeSpinsData"] : state)["spinData"];
        return spin["respinRequired"] ? 0. : double(spin["winSoFar"]);
    };
    // When there are several states, only the last is read. Adding up the others would count the
    // running total more than once.
    return winOf(answer.contains("roomStates") ? answer["roomStates"].back() : answer["roomState"]);
}

void begin(Game& game, const Board& board, double since)
{
    // Replaces all data of the board, so earlier scores and acknowledgements are gone. A `since`
    // in the past makes rounds that have already ended.
    board.state(game) = {{"since", since}, {"seconds", 300}, {"scores", Json::object()}, {"acked", Json::object()}};
}

} // namespace

// Empty objects have no "since", so both boards are off for a new player.
SHARE("newPlayer", "leaderboards") { answer["leaderboards"] = {{"slot", Json::object()}, {"bet", Json::object()}}; }

SHARE("login", "leaderboards")
{
    if (kSlots.isOn(game))
        answer["appLoginSlotLeaderboardData"] = wire(
            "211", {{"leaderboardDefinitions", slotDefinitions(game)}, {"endedLeaderboards", endedSlotRounds(game)}});
    if (kBets.isOn(game))
        answer["appLoginBetLeaderboard"] =
            wire("iSQL", {{"definitions", betDefinitions(game)}, {"endedLeaderboards", endedBetRounds(game)}});
}

SHARE("roomLogin", "leaderboards")
{
    if (kSlots.runsIn(game, request.at("roomId")))
        answer["slotLeaderboardData"] = slotData(game, kSlots.round(game));
    if (kBets.runsIn(game, request.at("roomId")))
        answer["betLeaderboards"].push_back(betLogin(game, kBets.round(game)));
}

SHARE("spin", "leaderboards")
{
    // Spins in a contest don't count here, and their answers get no leaderboard data from this
    // share.
    if (game.player["contest"] != "")
        return;
    for (auto* board : {&kSlots, &kBets})
        if (board->runsIn(game, request.at("roomId")))
            board->count(game, answer["roomState"]["spinData"]["totalBet"], winIn(answer));
    // Comes after count(), so the data that the client receives include this spin. Bet
    // leaderboards are larger and are sent only if the request asks for them.
    if (kSlots.runsIn(game, request.at("roomId")))
        answer["slotLeaderboardData"] = slotData(game, kSlots.round(game));
    if (Json asked = request.value("betLeaderboardRequest", Json()); !asked.is_null())
        answer["betLeaderboards"] = askedBetRounds(game, asked);
}

// ---- The slot leaderboard ----

CALL("slotLeaderboardFacade.getLeaderboardData")
{
    if (!kSlots.runsIn(game, request.at("roomId")))
        return wire("218");
    return wire("218", {{"leaderboardData", slotData(game, kSlots.round(game))}});
}

POLL("217") { return game.call("slotLeaderboardFacade.getLeaderboardData", request); }
POLL("227") { return wire("228", {{"leaderboardDefinitions", slotDefinitions(game)}}); }
POLL("214") { return wire("215", {{"leaderboards", endedSlotRounds(game)}}); }

PAYING_CALL("slotLeaderboardFacade.acknowledgeEndedLeaderboard")
{
    kSlots.acknowledge(game, kSlots.roundOf(request.at("leaderboardId")));
    // The balance is read after the prize has been paid. For a round that was already
    // acknowledged, the same answer goes out without another payment.
    return wire("213", {{"leaderboardId", request.at("leaderboardId")}, {"userBalance", game.balance()}});
}

CALL("slotLeaderboardFacade.getLeaderboardsHistory")
{
    Json records = Json::array();
    for (int round : kSlots.endedRounds(game, true)) {
        Entrant player = playerIn(kSlots.ranking(game, round, 0));
        // Inserting at the front reverses the order in which endedRounds() returns the rounds.
        records.insert(records.begin(),
            wire("221",
                {{"tournamentId", kSlots.idOf(round)}, {"name", kSlots.name}, {"roomIds", kSlots.roomIds(game)},
                    {"expiryTime", kSlots.end(game, round)}, {"rank", player.rank},
                    {"winAmount", kSlots.prize(game, round, 0, player)}}));
    }
    return wire("225", {{"historyRecords", records}});
}

// ---- The bet leaderboard ----

POLL("TFDu") { return wire("raci", {{"betLeaderboards", askedBetRounds(game, request)}}); }
POLL("UtUZ") { return wire("hQER", {{"definitions", betDefinitions(game)}}); }
POLL("DPY2") { return wire("6Yzd", {{"endedBetLeaderboards", endedBetRounds(game)}}); }

CALL("betLeaderboardFacade.getMoreData")
{
    int round = kBets.roundOf(request.at("leaderboardId"));
    // The client counts levels from 1. An id of 0 wraps around to a huge unsigned number, so the
    // one comparison below refuses it as well as ids that are too high.
    size_t level = size_t(request.at("betLevelId")) - 1;
    if (level >= kBets.minBets.size())
        throw Refusal{"There is no such bet level."};
    return wire("YUTg",
        {{"leaderboardId", request.at("leaderboardId")}, {"betLevelId", level + 1},
            {"prizePool", kBets.pool(game, round, level)}, {"top3UsersList", kBets.leaders(game, round, level, "AFgd")},
            {"prizes", kBets.prizes(game, round, level, "YUTh", "prize")}});
}

PAYING_CALL("betLeaderboardFacade.ackLeaderboard")
{
    kBets.acknowledge(game, kBets.roundOf(request.at("betLeaderboardId")));
    return wire("3IXd");
}

SCENE("leaderboards", "Coral Cove has a slot leaderboard, Thunder Plains a bet leaderboard, and Sky Festival both")
{
    // Round 0 has been running for one of its five minutes, so spins count at once.
    begin(game, kSlots, game.now() - kMinute);
    begin(game, kBets, game.now() - kMinute);
}

SCENE("leaderboard-results", "A slot leaderboard and a bet leaderboard have ended while the player was away")
{
    // An hour is 3600 seconds and a round with its pause takes 330, so rounds 0 to 10 have ended.
    // (3600 + 30) / 330 gives round 11, which starts at second 3630, half a minute after the scene
    // begins.
    begin(game, kSlots, game.now() - kHour);
    begin(game, kBets, game.now() - kHour);
    // The outer keys are rounds and the inner ones are levels. The slot leaderboard thus has two
    // results to acknowledge, and the bet leaderboard has one, with scores in two of its three
    // levels.
    kSlots.state(game)["scores"] = {{"0", {{"0", 148000}}}, {"1", {{"0", 200}}}};
    kBets.state(game)["scores"] = {{"0", {{"0", 12000}, {"1", 900000}}}};
}

} // namespace sample
