// A cash race in all slot rooms: five players collect stars from one symbol, until one of them has enough or the time
// is up.

#include "sample/server/handlers/Friends.h"
#include "sample/server/slots/Deal.h"

namespace sample {

// Runs the race from a small record on the player: id, symbol, start, end and the player's own
// stars. The scene creates it with id 0, the first room login starts race 1, and spins add stars.
// The rivals' stars aren't stored but computed from the time, so each answer builds the current
// standings anew. When a race has ended, ackGame pays the prize and starts the next one under the
// next id.
constexpr int kRaceId = 17, kRacers = 5, kTargetStars = 30;
constexpr double kRaceTime = 3 * kMinute, kRacePool = 200'000, kTimeUntilLiked = 4 * kSecond;
constexpr double kRaceShares[] = {0.5, 0.3, 0.2};

static bool hasRace(Game& game) { return game.player.contains("cashRace"); }
static Json& race(Game& game) { return game.player["cashRace"]; }
static double playerId(Game& game) { return game.player["user"]["id"]; }

static void beginGame(Game& game, int id)
{
    race(game).update({{"gameId", id}, {"startTime", game.now()}, {"endTime", game.now() + kRaceTime}, {"stars", 0}});
}

// True once the time is up, and also after a spin has moved endTime forward because the player
// reached the target.
static bool hasEnded(Game& game) { return game.now() >= race(game)["endTime"]; }

// Returns each racer's stars, beginning with the player's. The others are fast at different times, so they overtake
// each other.
static std::array<int, kRacers> starsOf(Game& game)
{
    // The elapsed share of the full race time, from 0 to 1. It stops at endTime, so the rivals
    // stand still after an early finish. It needs a race that has begun, since beginGame sets both
    // times.
    double run = (std::min(game.now(), double(race(game)["endTime"])) - double(race(game)["startTime"])) / kRaceTime;
    std::array<int, kRacers> stars{race(game)["stars"]};
    // The rivals finish a full race with 11, 16, 21 and 26 stars, so only the player can reach the
    // target of 30. The growing exponent makes the later ones start slowly: at half time, the
    // first has 7 stars and the last only 6.
    for (int racer = 1; racer < kRacers; ++racer)
        stars[size_t(racer)] = int((6 + 5 * racer) * std::pow(run, 0.2 + 0.45 * racer));
    return stars;
}

// Counts the racers with more stars, so equal racers share a rank: 10, 10 and 7 stars give the
// ranks 1, 1 and 3.
static int rankOf(const std::array<int, kRacers>& stars, int racer)
{
    return 1 + int(std::ranges::count_if(stars, [&](int other) { return other > stars[size_t(racer)]; }));
}

// Stays 0 while the race runs, and for a racer without stars. Ranks 1 to 3 get 100,000, 60,000 and
// 40,000 coins. The rank is checked before it is used as an index.
static double prizeOf(Game& game, int racer)
{
    auto stars = starsOf(game);
    size_t rank = size_t(rankOf(stars, racer));
    return hasEnded(game) && stars[size_t(racer)] > 0 && rank <= std::size(kRaceShares)
        ? kRaceShares[rank - 1] * kRacePool
        : 0;
}

static Json definitionOf(Game& game)
{
    Json prizes, rooms;
    for (double share : kRaceShares)
        prizes.push_back(wire("3hGL", {{"rank", prizes.size() + 1}, {"prizePoolFactor", share}}));
    // One more entry, for rank 4, which has no share of the pool.
    prizes.push_back(wire("3hGL", {{"rank", prizes.size() + 1}}));
    for (auto& machine : game.machines())
        rooms.push_back(machine.roomId);
    return wire("r2pZ",
        {{"gameDefinitionId", kRaceId}, {"programName", "stars"}, {"roomIds", rooms}, {"prizes", prizes},
            {"roomPakUrl", "gpu/core/events/race.starpak"}, {"endPopupPakUrl", "gpu/core/events/race-end.starpak"},
            {"roomFeatureBarLocation", "TOP_LEFT"}, {"roomPakLazyLoading", race(game).value("isLazy", false)}});
}

static Json gameOf(Game& game, const Json& starsOfSpin = Json())
{
    auto stars = starsOf(game);
    Json groups;
    for (int racer = 0; racer < kRacers; ++racer) {
        // Racer 0 is the player; the others are the persons with the offsets 1 to 4. Each racer
        // forms a group alone, and only the player's group carries the stars of the spin.
        Json person = racer ? personOf(game, kFirstPerson + racer) : game.player["user"];
        Json player = wire("TflU",
            {{"userId", person["id"]}, {"firstName", person["firstName"]}, {"score", stars[size_t(racer)]},
                {"prize", prizeOf(game, racer)}});
        groups.push_back(wire("USZ0",
            {{"index", racer}, {"rank", rankOf(stars, racer)}, {"players", Json::array({player})},
                {"missionData",
                    wire("QyG8", {{"score", stars[size_t(racer)]}, {"appUserStars", racer ? Json() : starsOfSpin}})}}));
    }
    Json mission = wire("H0PI",
        {{"programName", "stars"}, {"missionTypeString", "Stars"}, {"targetScore", kTargetStars},
            {"symbolName", race(game)["symbol"]}});
    return wire("kyiC",
        {{"timestamp", game.now()}, {"gameDefinitionId", kRaceId}, {"gameId", race(game)["gameId"]}, {"groups", groups},
            {"mission", mission}, {"gameStatus", hasEnded(game) ? "Ended" : "Running"}, {"prizePool", kRacePool},
            {"startTime", race(game)["startTime"]}, {"endTime", race(game)["endTime"]}});
}

SHARE("login", "cashRace")
{
    if (!hasRace(game))
        return;
    // The id is tested first, because a race with id 0 has no endTime yet. An ended race is
    // reported at each login until it is acknowledged.
    Json ended = race(game)["gameId"] > 0 && hasEnded(game) ? Json::array({gameOf(game)}) : Json::array();
    answer["appLoginCashRace"] =
        wire("Dal8", {{"definitions", Json::array({definitionOf(game)})}, {"endedGames", ended}});
}

SHARE("roomLogin", "cashRace")
{
    if (!hasRace(game))
        return;
    auto& symbols = game.machineOfRoom(request.at("roomId")).symbols;
    // Searches from the back for the last symbol that pays and is neither wild nor scatter. Every
    // machine needs such a symbol, since the result is used without a check.
    auto last = std::find_if(symbols.rbegin(), symbols.rend(),
        [](auto& symbol) { return !symbol.pays.empty() && !symbol.isWild && !symbol.isScatter; });
    // Each room sets its own symbol, while the stars and the time of a running race carry over.
    race(game)["symbol"] = last->name;
    if (race(game)["gameId"] == 0)
        beginGame(game, 1);
    answer["cashRaces"].push_back(
        wire("lQX9", {{"cashRaceDefinition", definitionOf(game)}, {"gameData", gameOf(game)}}));
}

SHARE("spin", "cashRace")
{
    if (!hasRace(game) || !request.contains("cashRaceDataRequest"))
        return;
    Json won = Json::array();
    const Json& state = answer["roomState"];
    bool counts = !hasEnded(game) && !isInContest(game);
    // During free spins, the reels of the free spin count instead of those of the main game.
    bool isFree = state.contains("/freeSpinsData/spinData"_json_pointer);
    const Json& reels = (isFree ? state["freeSpinsData"] : state)["spinData"]["spinResult"]["resultReels"];
    for (size_t reel = 0; counts && reel < reels.size(); ++reel)
        for (size_t row = 0; row < reels[reel].size(); ++row)
            if (reels[reel][row] == race(game)["symbol"])
                won.push_back(wire("qQXL", {{"stars", 1}, {"reel", reel}, {"row", row}}));
    race(game)["stars"] = size_t(race(game)["stars"]) + won.size();
    // Reaching the target ends the race at once, so the answer below already says "Ended". Without
    // the test of counts, each later spin would move the end again.
    if (counts && race(game)["stars"] >= kTargetStars)
        race(game)["endTime"] = game.now();
    answer["cashRace"] = wire("uCAL", {{"gameDatas", Json::array({gameOf(game, won)})}});
}

CALL("cashRaceFacade.pollData") { return wire("LN3o", {{"gameDatas", Json::array({gameOf(game)})}}); }

CALL("cashRaceFacade._devHook_toggleRank")
{
    game.mustBeTester();
    // 29 stars beat the rivals' maximum of 26 but stay below the target, so the race goes on.
    race(game)["stars"] = rankOf(starsOf(game), 0) == 1 ? 0 : kTargetStars - 1;
    return game.call("cashRaceFacade.pollData", request);
}

// Pays the prize for a race that has ended, only once, and starts the next race.
PAYING_CALL("cashRaceFacade.ackGame")
{
    int id = request.at("gameId");
    double win = 0;
    // For another id, such as one that was already acknowledged, nothing is paid and the answer
    // only brings the current race.
    if (id == race(game)["gameId"]) {
        if (!hasEnded(game))
            throw Refusal{"This race has not ended."};
        // The prize has to be computed before beginGame, which resets the stars and the times.
        game.pay(win = prizeOf(game, 0));
        race(game)["won"] = {{"gameId", win > 0 ? id : 0}, {"time", game.now()}};
        beginGame(game, id + 1);
    }
    return wire(
        "cRKy", {{"gameId", id}, {"gameDefinitionId", kRaceId}, {"winAmount", win}, {"nextGameData", gameOf(game)}});
}

CALL("cashRaceFacade.sendLike") { return nullptr; }
CALL("cashRaceFacade.likePlayerWin") { return nullptr; }

// One rival likes each win of the player after a few seconds.
CALL("cashRaceFacade.getGameWinnersLikes")
{
    Json won = race(game).value("won", Json::object()), list = Json::array();
    for (int id : request.at("gameIds")) {
        Json likes = Json::array();
        // Only the latest race is remembered, and with id 0 if it brought no prize. Other races
        // get an empty list.
        if (id == won.value("gameId", 0) && game.now() >= double(won["time"]) + kTimeUntilLiked)
            likes.push_back(wire("fuAE", {{"sourceUserId", kFirstPerson + 1}, {"targetUserId", playerId(game)}}));
        list.push_back(wire("8UK3", {{"gameId", id}, {"likes", likes}}));
    }
    return wire("G6ch", {{"winnerLikesList", list}});
}

SCENE("cash-race", "A race of three minutes begins in the first slot room that the player enters")
{
    // Id 0 marks a race that hasn't begun; the times and the stars follow at the first room login.
    game.player["cashRace"] = {{"gameId", 0}, {"symbol", nullptr}};
}

} // namespace sample
