// The ace tournament: a race against the clock, in which players score with their wins and by catching flying objects.
// The prize is paid when the client acknowledges the result.

#include "sample/server/handlers/MiniGames.h"
#include "sample/server/handlers/Rivals.h"
#include "sample/server/slots/Machine.h"

namespace sample {

namespace {

// Keeps a single tournament for the player, as the run in stateOf. Joining takes the bet or a free
// entry and fixes the start and the end. The rivals, the ranking and the prize pool aren't stored
// but worked out from those times whenever a request needs them. Spins and claimed objects only
// add to two scores in the run. A run is settled once it is closed, by the acknowledgement or by
// the next attempt to join, and "acked" keeps the prize from being paid twice.
constexpr int kDefinitionId = 7, kPlayers = 8;
constexpr const char* kMachine = "Vuzedivaza";
constexpr double kJoinBets[] = {1000, 5000, 25000};
// Spins and launches stop at the end of the run, but it closes only after kCounting more, so
// objects caught in the last moments can still be claimed.
constexpr double kCounting = 4 * kSecond, kBetweenFlights = 10 * kSecond;
const std::vector<PrizeShare> kShares = {{1, 1, .5}, {2, 2, .3}, {3, 3, .2}};
const std::vector<std::pair<std::string, double>> kFlying = {{"Balloon", 100}, {"Rocket", 250}, {"Gem", 500}};

// Returns the state of this feature. Its "run" is the last tournament that the player has joined.
Json& stateOf(Game& game) { return game.player["aceTournament"]; }

Json packages()
{
    auto of = [](const std::string& name) { return "gpu/core/ace-tournament/" + name + ".starpak"; };
    return {{"joinPopupPakUrl", of("join")}, {"endPopupPakUrl", of("end")}, {"roomPakUrl", of("room")}};
}

// Only the lowest bet, 1000, can be played with a free entry.
bool hasFreeEntry(Game& game, double joinBet) { return joinBet == kJoinBets[0] && stateOf(game)["freeEntries"] > 0; }

Json definitionOf(Game& game)
{
    Json definition = wire("jD1e", packages());
    definition.update({{"id", kDefinitionId}, {"durationInSecs", stateOf(game)["seconds"]}, {"maxPlayers", kPlayers},
        {"waitIntervalInSecs", stateOf(game)["waitSeconds"]}, {"roomId", game.machine(kMachine).roomId}});
    // These prizes are those of a full tournament: a bet of 5000 with 8 players makes a pool of
    // 40000.
    for (double bet : kJoinBets)
        definition["betLevels"].push_back(wire("Kf5H",
            {{"joinBet", bet}, {"prizePool", bet * kPlayers}, {"firstPlacePrize", prizeOf(kShares, 1, bet * kPlayers)},
                {"hasFreeEntry", hasFreeEntry(game, bet)}}));
    for (auto& [name, score] : kFlying)
        definition["flyingObjects"].push_back(
            wire("6zY5", {{"programName", name}, {"assetName", name}, {"score", score}}));
    return definition;
}

bool isClosed(Game& game, const Json& run) { return game.now() >= double(run["end"]) + kCounting; }

// Before the start, the rivals join one after the other.
std::vector<Entrant> rankingOf(Game& game, const Json& run)
{
    // With a wait of 12 seconds, this window runs from 4 seconds before the player joined to 9
    // seconds after. Since it opens before the joining, some of it has already passed in the first
    // answer.
    double arrived = partPassed(game, double(run["joined"]) - 4 * kSecond, double(run["start"]) - 3 * kSecond);
    // There is at least one rival. When "arrived" reaches 1 there are 1 + 6 = 7, which makes
    // kPlayers together with the player.
    int rivals = 1 + int((kPlayers - 2) * arrived);
    return rankAmongRivals(game, double(run["spinsScore"]) + double(run["caughtScore"]), rivals,
        (double(run["end"]) - double(run["start"])) / 15, partPassed(game, run["start"], run["end"]), run["id"]);
}

// Returns the names of the objects that begin to fly. Each object is returned only once.
Json launch(Game& game, Json& run)
{
    Json names = Json::array();
    // The run's "nextFlight" is first set to its start, so the first request after the start
    // launches objects at once.
    if (game.now() < double(run["start"]) || game.now() >= double(run["end"]) || game.now() < double(run["nextFlight"]))
        return names;
    // Counted from now, not from the planned time, so flights missed between two requests aren't
    // made up for.
    run["nextFlight"] = game.now() + kBetweenFlights;
    for (int i = 0; i < 2; ++i) {
        auto& name = kFlying[size_t(game.random(int(kFlying.size())))].first;
        names.push_back(name);
        // Both picks can be the same object, so the run keeps a count for each name. takeClaims
        // counts it down again.
        run["flying"][name] = run["flying"].value(name, 0) + 1;
    }
    return names;
}

// Builds the client's view of the run. This isn't a pure read: it calls launch, which changes the
// run, so the names of new objects must reach the client with this very answer.
Json dataOf(Game& game, Json& run)
{
    auto ranking = rankingOf(game, run);
    // The pool shown grows while rivals are still joining, whereas settle pays from the pool of
    // all kPlayers.
    double pool = double(run["joinBet"]) * double(ranking.size());
    Json data = wire("ClX8", packages());
    for (auto& each : ranking) {
        // Only the player's score is known in two parts. A rival's whole score is shown as won by
        // spins.
        double caught = each.isPlayer ? double(run["caughtScore"]) : 0;
        Json row = namesOf(game, each);
        row.update({{"userId", each.id}, {"rank", each.rank}, {"spinsScore", each.score - caught},
            {"flyingObjectsScore", caught}, {"winAmount", each.score > 0 ? prizeOf(kShares, each.rank, pool) : 0}});
        data["players"].push_back(wire("ogdt", row));
    }
    data.update({{"tournamentId", run["id"]}, {"definitionId", kDefinitionId}, {"prizePool", pool},
        {"startTime", run["start"]}, {"endTime", run["end"]}, {"closed", isClosed(game, run)}, {"time", game.now()},
        {"playersCount", ranking.size()}, {"joinBet", run["joinBet"]}, {"newFlyingObjects", launch(game, run)}});
    return data;
}

// The reference points into the player's state, so changes to it are kept. An id of an earlier
// tournament is refused, because only the last run exists.
Json& runOf(Game& game, const Json& id)
{
    Json& run = stateOf(game)["run"];
    if (run.is_null() || run["id"] != id)
        throw Refusal{"The player is not in that tournament."};
    return run;
}

// Adds the objects that the player has caught to the score. Only objects that were launched count.
Json takeClaims(Game& game, const Json& request)
{
    Json& run = runOf(game, request.at("aceTournamentId"));
    for (auto& [name, score] : kFlying)
        for (auto& claimed : request.at("claimedFlyingObjectProgramNames"))
            if (claimed == name && run["flying"].value(name, 0) > 0 && !isClosed(game, run)) {
                // Each claim uses up one launched object. If one Gem is flying and the client
                // claims two, the score grows by 500, not 1000.
                run["flying"][name] = int(run["flying"][name]) - 1;
                run["caughtScore"] = double(run["caughtScore"]) + score;
            }
    // Built after the claims are counted, so the ranking already includes them.
    return dataOf(game, run);
}

// Returns the part of a spin's request that belongs to the tournament, or null for a spin outside the tournament.
Json aceRequestIn(const Json& spin)
{
    for (auto& extra : spin.value("requestExtraDatas", Json::array()))
        if (extra.is_object() && extra["$"] == "rJxm")
            return extra;
    return nullptr;
}

// The default of -1 never equals kDefinitionId, so a login without this field isn't for the
// tournament.
bool isAskedFor(const Json& roomLogin) { return roomLogin.value("aceTournamentDefinitionId", -1.) == kDefinitionId; }

void settle(Game& game, Json& run)
{
    // The order matters: the exchange sets "acked" and returns its old value, so it must come
    // last. If it ran before the check for closing, an early acknowledgement would use up the
    // prize without paying it.
    if (run.is_null() || !isClosed(game, run) || std::exchange(run["acked"], true))
        return;
    // A player without any score gets nothing, whatever the rank.
    if (Entrant player = playerIn(rankingOf(game, run)); player.score > 0)
        game.pay(prizeOf(kShares, player.rank, double(run["joinBet"]) * kPlayers));
}

// A run that is over but not yet settled still counts, so its result can be shown after a new
// login.
bool isInOne(Game& game) { return !stateOf(game)["run"].is_null() && !stateOf(game)["run"]["acked"]; }

} // namespace

// If "isFull" is set, nobody can join.
SHARE("newPlayer", "ace tournament")
{
    // The first tournament gets the id 901, because joining raises "lastId" before using it.
    answer["aceTournament"] = {{"offered", false}, {"isFull", false}, {"seconds", 90}, {"waitSeconds", 12},
        {"freeEntries", 1}, {"lastId", 900}, {"run", nullptr}};
}

SHARE("login", "ace tournament")
{
    if (stateOf(game)["offered"])
        answer["appLoginAceTournament"] = wire("MJAZ", {{"definitions", Json::array({definitionOf(game)})}});
}

SHARE("roomLogin", "ace tournament")
{
    if (!isAskedFor(request))
        return;
    Json watched = wire("ClX8", packages());
    watched.update({{"definitionId", kDefinitionId}, {"watchMode", true}, {"time", game.now()}});
    // Without an unsettled run the client gets data in watch mode, which has no players or scores.
    answer["aceTournamentLoginData"] = wire("HugX",
        {{"definition", definitionOf(game)},
            {"tournamentData", isInOne(game) ? dataOf(game, stateOf(game)["run"]) : watched}});
}

PAYING_CALL("aceTournamentFacade.joinTournament")
{
    Json& state = stateOf(game);
    double bet = request.at("joinBet");
    bool isFree = request.at("freeEntry");
    if (std::ranges::count(kJoinBets, bet) == 0)
        throw Refusal{"This tournament doesn't accept this bet."};
    // If the acknowledgement of the last tournament was lost, its prize hasn't been paid yet.
    settle(game, state["run"]);

    // The first condition that holds decides. An unsettled run comes first, so a repeated request
    // is answered with the running tournament and isn't charged again.
    const char* status = isInOne(game)       ? "AlreadyJoined"
        : state["isFull"]                    ? "RejectedHasNoAvailableTournaments"
        : isFree && !hasFreeEntry(game, bet) ? "RejectedHasNoFreeEntry"
        : !isFree && game.balance() < bet    ? "RejectedInsufficientFunds"
                                             : "Joined";
    // The comparison needs a std::string, because comparing two const char* would compare
    // addresses.
    if (status == std::string("Joined")) {
        if (isFree)
            state["freeEntries"] = int(state["freeEntries"]) - 1;
        else
            game.charge(bet);
        double start = game.now() + double(state["waitSeconds"]) * kSecond;
        state["lastId"] = int(state["lastId"]) + 1;
        // Replaces the previous run, which is settled by now, or else the status would be
        // "AlreadyJoined".
        state["run"] = {{"id", state["lastId"]}, {"joinBet", bet}, {"joined", game.now()}, {"start", start},
            {"end", start + double(state["seconds"]) * kSecond}, {"nextFlight", start}, {"flying", Json::object()},
            {"spinsScore", 0}, {"caughtScore", 0}, {"acked", false}};
    }
    // Built after the payment, so the balance and "hasFreeEntry" show what is left.
    return wire("LxWh",
        {{"definitionId", kDefinitionId}, {"joinStatus", status}, {"hasFreeEntry", hasFreeEntry(game, bet)},
            {"newBalance", game.balance()}, {"tournamentData", isInOne(game) ? dataOf(game, state["run"]) : Json()}});
}

SHARE("contestOf", "ace tournament")
{
    Json asked = aceRequestIn(request);
    if (!asked.is_null()) {
        Json& run = runOf(game, asked.at("aceTournamentId"));
        // Here the end itself counts, not the closing: a spin after the end is refused even while
        // claims are still taken.
        if (game.now() < double(run["start"]) || game.now() >= double(run["end"]))
            throw Refusal{"The tournament is not being played.", "###TOURNAMENT_CLOSED_ERROR###"};
    }
    if (!asked.is_null() || isAskedFor(request))
        answer["contest"] = "ace";
}

SHARE("contestSpin", "ace tournament")
{
    // Adds the win only if the spin's contest was named "ace", as the handler above does.
    if (Json& run = stateOf(game)["run"]; answer["contest"] == "ace")
        run["spinsScore"] = double(run["spinsScore"]) + double(answer["win"]);
}

SHARE("spin", "ace tournament")
{
    // A spin can carry claims too. The extra data has the same fields as the separate call and the
    // poll, so takeClaims serves all three.
    if (Json asked = aceRequestIn(request); !asked.is_null())
        answer["aceTournament"] = takeClaims(game, asked);
}

CALL("aceTournamentFacade.collectFlyingObjectsAndGetTournamentData") { return takeClaims(game, request); }

POLL("rJxm") { return takeClaims(game, request); }

PAYING_CALL("aceTournamentFacade.ackTournament")
{
    // Before the run has closed, settle changes nothing, and the run stays open for a later
    // acknowledgement.
    settle(game, runOf(game, request.at("object").at("tournamentId")));
    return nullptr;
}

SCENE("ace-tournament", "An ace tournament is offered, with one free entry")
{
    stateOf(game)["offered"] = true;
    game.player["lobby"]["lists"]["Tournaments"][0].push_back(
        wire("9v38", {{"aceTournamentDefinitionId", kDefinitionId}, {"minimumXpLevelNumber", 1}}));
}

MINI_GAME("AceTournament")
{
    return wire(
        "x9pD", {{"aceTournamentDefinitionId", kDefinitionId}, {"openTournament", request.value("opens", true)}});
}

SCENE("ace-invitation", "The player is invited to the ace tournament right after the login")
{
    // The other scene must come first, because it sets "offered", without which the login wouldn't
    // contain the definition.
    game.enterScene("ace-tournament");
    greetWithMiniGame(game, "AceTournament");
}

} // namespace sample
