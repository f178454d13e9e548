// Slot tournaments: for a fee, the player competes with rivals in a fixed number of spins. The prize is paid when the
// client acknowledges the result.

#include "sample/server/handlers/Rivals.h"
#include "sample/server/slots/Machine.h"

namespace sample {

namespace {

// An offer is the fixed description of a tournament, and a Run is one participation of the player
// in it. Joining adds an entry to "runs" in game.player, spins update its score and spins left,
// and acknowledging it pays the prize. Whether a tournament has ended is not stored but computed
// from the clock whenever it is needed.
struct Offer {
    int id;
    const char *type, *programName, *machine;
    int players;
    // `fee` and `pool` are coins. `minutes` is the longest duration, and for a "Scheduled"
    // tournament also the distance between two ends.
    double fee, pool, minutes;
    // Ranges of ranks with the part of the pool for each rank in them. They must be in ascending
    // order and not empty, because definitionOf() takes the last paid rank from the last one.
    std::vector<PrizeShare> shares;
};

// The parts of an offer add up to the whole pool. For the second one, that is .3 + .2 + .1 + 4 *
// .05 + 10 * .02 = 1.
const Offer kOffers[] = {{1, "SitAndGo", "CoralCup", "Fish", 10, 5000, 50000, 5, {{1, 1, .5}, {2, 2, .3}, {3, 3, .2}}},
    {2, "Scheduled", "ScheduledFreeVIP", "VezirUV", 60, 0, 200000, 30,
        {{1, 1, .3}, {2, 2, .2}, {3, 3, .1}, {4, 7, .05}, {8, 17, .02}}},
    {3, "Scheduled", "OrchardCup", "Deduv", 30, 0, 60000, 60, {{1, 1, .5}, {2, 2, .3}, {3, 3, .2}}}};

// This tournament always runs, so that the tournament page is never empty. In some scenes, the other tournaments
// replace it.
constexpr int kUsualOffer = 3;

// Returns a reference into kOffers and not a copy. openRunOf() relies on this when it compares
// offers by address.
const Offer& offerOf(int id)
{
    for (auto& offer : kOffers)
        if (offer.id == id)
            return offer;
    throw Refusal{"There is no such tournament."};
}

// A tournament that the player has joined. `kept` is its entry in game.player.
struct Run {
    Game& game;
    // This refers to an element of the "runs" array. Adding another run can move the elements, so
    // a Run from before a join() must not be used after it.
    Json& kept;
    // Found through `kept`, so it has to be declared after it.
    const Offer& offer = offerOf(kept["definitionId"]);

    // `type` is a plain pointer. The std::string makes this a comparison of the text and not of
    // addresses.
    bool hasSeats() const { return offer.type == std::string("SitAndGo"); }
    bool isCompleted() const { return kept.contains("completedTime"); }
    // In a "SitAndGo" tournament, rivals take 5 seconds per spin, so 25 spins last 125 seconds. In
    // the others, they play until the expiry.
    double rivalsDoneTime() const
    {
        return hasSeats() ? double(kept["start"]) + 5 * kSecond * double(kept["spins"]) : double(kept["expiry"]);
    }
    // A "SitAndGo" tournament ends when all players have used their spins.
    double closedTime() const
    {
        if (!hasSeats() || !isCompleted())
            return kept["expiry"];
        // The later of the rivals' finish and 5 seconds after the player's, but not after the
        // expiry. With 25 spins and 5 minutes, a player who is done after 60 seconds waits until
        // 125, and one who is done after 200 until 205.
        return std::min(
            std::max(rivalsDoneTime(), double(kept["completedTime"]) + 5 * kSecond), double(kept["expiry"]));
    }
    bool hasEnded() const { return game.now() >= closedTime(); }
    // How far the rivals have got, where 1 means that they are done. It is fixed at 1 after the
    // end.
    double part() const { return hasEnded() ? 1 : partPassed(game, kept["start"], rivalsDoneTime()); }

    // Rivals are not stored. Their results are computed again for each call from the values passed
    // here, and the player takes the remaining place.
    std::vector<Entrant> ranking() const
    {
        return rankAmongRivals(game, kept["score"], offer.players - 1, 150 * double(kept["spins"]), part(), kept["id"]);
    }
    double prize(int rank) const { return prizeOf(offer.shares, rank, offer.pool); }

    // A partial version leaves out most players of a large tournament. Its ranks still come from
    // the full ranking.
    Json data(bool isPartial) const
    {
        Json players = Json::array();
        int spins = kept["spins"];
        for (auto& each : isPartial ? leadersAndAround(ranking(), 5, 1) : ranking()) {
            // The player's spins are counted, while those of the rivals follow from the time.
            // Halfway through 25 spins, a rival has played 12 and has 13 left.
            int played = each.isPlayer ? int(kept["played"]) : int(spins * part());
            Json row = namesOf(game, each);
            row.update({{"id", each.id}, {"rank", each.rank}, {"score", each.score}, {"totalSpinsPlayed", played},
                {"spinsLeft", each.isPlayer ? int(kept["spinsLeft"]) : spins - played}, {"winAmount", prize(each.rank)},
                {"fullTournamentWinAmount", prize(each.rank)}});
            players.push_back(wire("382", row));
        }
        // "closedTime" is 0 until the tournament has ended, because a "SitAndGo" tournament can
        // still close before its expiry.
        return wire("376",
            {{"id", kept["id"]}, {"roomId", game.machine(offer.machine).roomId}, {"definitionId", offer.id},
                {"tournamentType", offer.type}, {"players", players}, {"playersCount", offer.players},
                {"expiryTime", kept["expiry"]}, {"closedTime", hasEnded() ? closedTime() : 0}, {"ended", hasEnded()},
                {"acked", kept["acked"]}});
    }
};

Json& stateOf(Game& game) { return game.player["tournaments"]; }

std::vector<Run> runsOf(Game& game)
{
    std::vector<Run> runs;
    for (auto& kept : stateOf(game)["runs"])
        runs.push_back({game, kept});
    return runs;
}

// The Run is returned as a copy, but it still refers to the entry in game.player, so changes
// through `kept` are stored.
Run runOf(Game& game, double id)
{
    for (auto& run : runsOf(game))
        if (run.kept["id"] == id)
            return run;
    throw Refusal{"The player is not in that tournament."};
}

// A completed "SitAndGo" run is no longer open, so the player can join a new one at once. A
// completed "Scheduled" run stays open until its end, which prevents a second entry in the same
// period.
std::optional<Run> openRunOf(Game& game, const Offer& offer)
{
    for (auto& run : runsOf(game))
        if (&run.offer == &offer && !run.hasEnded() && !(run.hasSeats() && run.isCompleted()))
            return run;
    return {};
}

double scheduledEnd(Game& game, const Offer& offer)
{
    double length = offer.minutes * kMinute, since = stateOf(game)["since"];
    // Periods follow each other without a gap from "since". With 30 minutes per period, 70 minutes
    // after "since" gives floor(2.33) + 1 = 3, so the end is at 90. Exactly at 60, the result is
    // also 90 and not the present.
    return since + length * (std::floor((game.now() - since) / length) + 1);
}

// Adds the entry without charging the fee or checking whether the player may join. That is up to
// the caller.
Run join(Game& game, const Offer& offer, double start)
{
    Json& runs = stateOf(game)["runs"];
    int spins = stateOf(game)["spins"];
    // The ids start at 501 and follow the number of runs. They stay unique because ended runs are
    // kept, which the history needs as well.
    runs.push_back({{"id", 501 + runs.size()}, {"definitionId", offer.id}, {"start", start}, {"spins", spins},
        {"spinsLeft", spins}, {"played", 0}, {"score", 0}, {"acked", false},
        {"expiry", start + offer.minutes * kMinute}});
    return {game, runs.back()};
}

Json definitionOf(Game& game, const Offer& offer)
{
    Json prizes = Json::array();
    for (int rank = 1; rank <= offer.shares.back().maxRank; ++rank)
        prizes.push_back(wire("383", {{"rank", rank}, {"winAmount", prizeOf(offer.shares, rank, offer.pool)}}));
    // All rivals are already there, so exactly one seat is free for the player.
    Json definition = wire("379",
        {{"id", offer.id}, {"tournamentType", offer.type}, {"programName", offer.programName},
            {"roomId", game.machine(offer.machine).roomId}, {"prizePool", offer.pool},
            {"topPrize", prizes[0]["winAmount"]}, {"entryFee", offer.fee}, {"currentPlayers", offer.players - 1},
            {"maxPlayers", offer.players}, {"totalSpins", stateOf(game)["spins"]},
            {"maxDurationInSecs", offer.minutes * 60}, {"prizes", prizes},
            {"levelDefinitions", {wire("381", {{"minLevel", 1}, {"multiplier", 1}})}},
            {"tournamentExpiryTime", scheduledEnd(game, offer)}});
    // If the player is already in this tournament, the times of that run replace the general ones.
    if (auto run = openRunOf(game, offer))
        definition.update({{"tournamentId", run->kept["id"]}, {"tournamentStartTime", run->kept["start"]},
            {"tournamentExpiryTime", run->kept["expiry"]}, {"completedTournament", run->isCompleted()}});
    return definition;
}

// Returns the ids of the tournaments that the lobby shows.
std::vector<int> offered(Game& game) { return stateOf(game)["offered"] ? std::vector{1, 2} : std::vector{kUsualOffer}; }

// A result is reported again and again until the player acknowledges it.
Json endedOf(Game& game)
{
    Json ended = Json::array();
    for (auto& run : runsOf(game))
        if (run.hasEnded() && !run.kept["acked"])
            ended.push_back(run.data(true));
    return ended;
}

// Callers take -1 as "no tournament". It also covers requests that aren't objects.
double tournamentIdIn(const Json& request) { return request.is_object() ? request.value("tournamentId", -1.) : -1; }

} // namespace

// If "isFull" is set, nobody can join.
SHARE("newPlayer", "tournaments")
{
    answer["tournaments"] = {
        {"offered", false}, {"isFull", false}, {"spins", 25}, {"since", game.now()}, {"runs", Json::array()}};
}

// The delay of the hint is 10 seconds if the special tournaments are offered, and -1 otherwise.
SHARE("login", "tournaments")
{
    Json definitions = Json::array();
    for (int id : offered(game))
        definitions.push_back(definitionOf(game, offerOf(id)));
    answer["appLoginTournamentData"] = wire("369",
        {{"tournamentDefinitions", definitions}, {"endedTournaments", endedOf(game)},
            {"hintDisplayDelayInSecs", stateOf(game)["offered"] ? 10 : -1}, {"hintMinDisplayIntervalInMins", 30}});
}

SHARE("tournamentEntries", "tournaments")
{
    for (int id : offered(game))
        answer.push_back(wire("9v38", {{"tournamentDefinitionId", id}, {"minimumXpLevelNumber", 1}}));
}

// ---- Playing ----

// Players who have already joined the tournament return to it without paying again.
PAYING_CALL("orvixTournamentFacade.joinTournament")
{
    auto& offer = offerOf(request.at("tournamentDefinitionId"));
    Json joined = wire("375", {{"tournamentDefinitionId", offer.id}, {"joinStatus", "Success"}});
    if (!openRunOf(game, offer)) {
        // Checked before anything is charged or stored, so a rejection costs nothing. If both
        // reasons apply, the full tournament is the one reported.
        if (stateOf(game)["isFull"] || game.balance() < offer.fee) {
            joined["joinStatus"] = stateOf(game)["isFull"] ? "RejectedOther" : "RejectedNotEnoughMoney";
            return joined;
        }
        game.charge(offer.fee);
        // join() sets the expiry to a full duration from now. A "Scheduled" tournament ends for
        // everybody at the same time instead, so someone who joins late has less time.
        if (Run run = join(game, offer, game.now()); !run.hasSeats())
            run.kept["expiry"] = scheduledEnd(game, offer);
    }
    // Found again, so that the rest works the same for a new run and for one that the player
    // returns to.
    Run run = *openRunOf(game, offer);
    joined.update(
        {{"balance", game.balance()}, {"score", game.player["user"]["score"]}, {"tournamentId", run.kept["id"]},
            {"expiryTime", run.kept["expiry"]}, {"completedTournament", run.isCompleted()}});
    return joined;
}

SHARE("contestOf", "tournaments")
{
    if (tournamentIdIn(request) <= 0)
        return;
    Run run = runOf(game, tournamentIdIn(request));
    // Only spins are refused. Other requests can still refer to a tournament that is over.
    if (answer["isSpin"] && (run.hasEnded() || run.isCompleted()))
        throw Refusal{"The tournament is over.", "###TOURNAMENT_CLOSED_ERROR###"};
    // The text looks like "tournament 501". The share "contestSpin" below takes it apart again, so
    // the two must match.
    answer["contest"] = "tournament " + run.kept["id"].dump();
}

// Books the result of a spin. It does nothing for contests of other kinds.
SHARE("contestSpin", "tournaments")
{
    std::string contest = answer["contest"];
    if (!contest.starts_with("tournament "))
        return;
    Json& kept = runOf(game, std::stod(contest.substr(contest.find(' ')))).kept;
    kept["score"] = double(kept["score"]) + double(answer["win"]);
    // Respins add to the score but don't use up a spin. Extra spins won do count: with 10 left, a
    // spin that wins 2 more leaves 11.
    if (!answer["isRespin"]) {
        kept["played"] = int(kept["played"]) + 1;
        kept["spinsLeft"] = int(kept["spinsLeft"]) - 1 + answer.value("extraSpins", 0);
    }
    // If the last spin leads to respins, the run is completed only by the last of them. Otherwise
    // their wins would come after the end.
    if (kept["spinsLeft"] == 0 && !answer["respinFollows"])
        kept["completedTime"] = game.now();
}

SHARE("spin", "tournaments")
{
    if (tournamentIdIn(request) > 0)
        answer["tournamentData"] = runOf(game, tournamentIdIn(request)).data(true);
}

CALL("orvixTournamentFacade.getTournamentData")
{
    return wire(
        "378", {{"tournamentData", runOf(game, request.at("tournamentId")).data(request.at("partialVersion"))}});
}

POLL("377") { return game.call("orvixTournamentFacade.getTournamentData", request); }

// ---- Results ----

CALL("orvixTournamentFacade.getEndedTournaments") { return wire("373", {{"tournaments", endedOf(game)}}); }

POLL("372") { return game.call("orvixTournamentFacade.getEndedTournaments", request); }

PAYING_CALL("orvixTournamentFacade.acknowledgeEndedTournament")
{
    Run run = runOf(game, request.at("tournamentId"));
    if (!run.hasEnded())
        throw Refusal{"The tournament has not ended."};
    // std::exchange returns the old value and sets the new one in one step, so the prize is paid
    // once. Repeated calls just get the balance.
    if (!std::exchange(run.kept["acked"], true))
        game.pay(run.prize(playerIn(run.ranking()).rank));
    return wire("371", {{"tournamentId", run.kept["id"]}, {"userBalance", game.balance()}});
}

CALL("orvixTournamentFacade.getTournamentsHistory")
{
    Json records = Json::array();
    for (auto& run : runsOf(game)) {
        int rank = playerIn(run.ranking()).rank;
        // Inserting at the front puts the newest tournament first. For a run that has not ended,
        // rank and prize are those of the moment.
        records.insert(records.begin(),
            wire("380",
                {{"tournamentId", run.kept["id"]}, {"roomId", game.machine(run.offer.machine).roomId},
                    {"templateProgramName", run.offer.programName}, {"startTime", run.kept["start"]},
                    {"expiryTime", run.closedTime()}, {"rank", rank}, {"winAmount", run.prize(rank)},
                    {"tournamentEnded", run.hasEnded()}, {"userCompletedTournament", run.isCompleted()}}));
    }
    return wire("384", {{"historyRecords", records}});
}

SCENE("tournaments", "Two tournaments are offered: a cup for ten players, and a free one for everybody")
{
    // This must be set before the share is called, since the entries depend on which tournaments
    // are offered.
    stateOf(game)["offered"] = true;
    for (auto& entry : game.share("tournamentEntries", Json::array()))
        game.player["lobby"]["lists"]["Tournaments"][0].push_back(entry);
}

SCENE("tournament-results", "Two tournaments have ended while the player was away: one won, one lost")
{
    game.enterScene("tournaments");
    // Both runs start so long ago that they have expired: the free one lasts 30 minutes, the cup
    // 5. No fee is charged, because only the call for joining does that.
    join(game, kOffers[1], game.now() - 3 * kHour).kept["score"] = 300;
    join(game, kOffers[0], game.now() - 2 * kDay).kept["score"] = 9000;
}

} // namespace sample
