// The jackpot that all players in the slot rooms fill with stars. After it has ended, the next one begins.

#include "sample/server/handlers/Friends.h"
#include "sample/server/slots/Jackpots.h"

namespace sample {

// Each rival keeps one index in "rivals" and "gains", so the lists that the scenes set must have
// this length too.
constexpr int kRivals = 7;
// The pool grows with each star: a jackpot that ends on exactly 1000 stars is worth 500,000 + 1000
// * 1500 = 2,000,000.
constexpr double kTarget = 1000, kPoolSeed = 500'000, kPoolPerStar = 1500;
// The time from the last star to the payment of the prizes, and from there to the start of the next jackpot.
constexpr double kClosingTime = 4 * kSecond, kPause = 30 * kSecond;

// The value is null while no jackpot runs. Together, the rivals gain "pace" stars per second. "next" contains the stars
// of the next spins, each as a list with the value of each star symbol. "closed" contains the jackpots that have ended,
// and "unseen" the ids of those that the client hasn't acknowledged.
SHARE("newPlayer", "rara jackpot") { answer["raraJackpot"] = nullptr; }

// Merges into the existing value, so "pace", "next", "closed" and "unseen" carry over to the next
// jackpot. Ids count up from 931. An "endTime" of 0 means that the target hasn't been reached yet.
static void beginJackpot(Json& rara, double startTime)
{
    rara.update({{"id", rara.value("id", 930) + 1}, {"startTime", startTime}, {"movedTime", startTime}, {"endTime", 0},
        {"own", 0}, {"rivals", std::vector(kRivals, 0)}, {"gains", std::vector(kRivals, 0)}});
}

static double scoreOf(const Json& rara)
{
    double score = rara["own"];
    for (double stars : rara["rivals"])
        score += stars;
    return score;
}

// While "closeTime" is 0, the jackpot is open and every win is 0. Otherwise the pool is split by
// stars and rounded down: 180 of 1000 stars win 360,000 of 2,000,000.
static Json dataOf(Game& game, const Json& rara, double closeTime = 0)
{
    double score = scoreOf(rara), pool = kPoolSeed + score * kPoolPerStar;
    std::vector<Json> players;
    auto add = [&](const Json& person, const std::string& picture, double stars, double gain) {
        players.push_back(wire("364",
            {{"userId", person["id"]}, {"fullName", person.value("firstName", Json("You"))},
                {"profileImageUrl", picture}, {"score", stars}, {"scoreDelta", gain},
                {"winAmount", closeTime > 0 ? std::floor(pool * stars / score) : 0}}));
    };
    for (size_t rival = 0; rival < kRivals; ++rival) {
        int id = kFirstPerson + 20 + int(rival);
        add(personOf(game, id), portraitOf(game, id), rara["rivals"][rival], rara["gains"][rival]);
    }
    add(game.player["user"], "", rara["own"], 0);
    // The player was added last and the sort is stable, so a rival with equally many stars ranks
    // higher.
    std::ranges::stable_sort(players, std::greater(), [](const Json& player) { return double(player["score"]); });
    for (size_t place = 0; place < players.size(); ++place)
        players[place]["rank"] = place + 1;
    return wire("360",
        {{"id", rara["id"]}, {"levelDefinitionId", 1}, {"players", players}, {"playerCount", players.size()},
            {"startTime", rara["startTime"]}, {"prizePool", pool}, {"targetScore", kTarget}, {"currentScore", score},
            {"closeTime", closeTime}, {"roomPakUrl", "gpu/core/jackpots/rara.starpak"},
            {"infoPopupPakUrl", "gpu/core/jackpots/rara-popups.starpak"},
            {"endPopupPakUrl", "gpu/core/jackpots/rara-popups.starpak"}});
}

// Stores the final standings before beginJackpot() resets the stars, so that later requests for
// this id still get them. A player without a win is neither paid nor told.
static void closeJackpot(Game& game, Json& rara)
{
    Json closed = dataOf(game, rara, game.now());
    for (auto& player : closed["players"])
        if (player["userId"] == game.player["user"]["id"] && player["winAmount"] > 0) {
            game.pay(player["winAmount"]);
            rara["unseen"].push_back(closed["id"]);
        }
    rara["closed"].push_back(closed);
    // The start lies in the future, and so does "movedTime". Until then, moveRivals() computes no
    // positive number of stars and leaves the rivals alone.
    beginJackpot(rara, game.now() + kPause);
}

static void moveRivals(Game& game, Json& rara)
{
    // Time counts up until it is worth a whole star. At a pace of 1.5, half a second gives 0.75,
    // so nothing changes and "movedTime" stays. Setting it on each call would stall the rivals
    // when calls come quickly.
    int stars = int((game.now() - double(rara["movedTime"])) / kSecond * double(rara["pace"]));
    if (stars > 0)
        rara.update({{"movedTime", game.now()}, {"gains", std::vector(kRivals, 0)}});
    // The rivals stop exactly at the target. Only the player's own stars can exceed it.
    for (; stars > 0 && scoreOf(rara) < kTarget; --stars) {
        size_t rival = size_t(game.random(kRivals));
        for (auto* figure : {"rivals", "gains"})
            rara[figure][rival] = int(rara[figure][rival]) + 1;
    }
    // Also notices a target that the player's stars have reached. The time is set once, so further
    // calls don't prolong the closing time.
    if (rara["endTime"] == 0 && scoreOf(rara) >= kTarget)
        rara["endTime"] = game.now();
}

// Brings the jackpot up to date. If it ends, this pays the player.
static Json& broughtUpToDate(Game& game)
{
    Json& rara = game.player["raraJackpot"];
    moveRivals(game, rara);
    // Closing resets "endTime" to 0, so the same jackpot can't be paid twice.
    if (rara["endTime"] > 0 && game.now() >= double(rara["endTime"]) + kClosingTime)
        closeJackpot(game, rara);
    return rara;
}

// Returns the jackpot with this id if it has ended, otherwise the current one.
static Json dataFor(Game& game, const Json& id)
{
    // An id of 0 matches no ended jackpot, so callers pass it to get the current one.
    const Json& rara = game.player["raraJackpot"];
    auto closed = std::ranges::find(rara["closed"], id, [](const Json& jackpot) { return jackpot["id"]; });
    return closed != rara["closed"].end() ? *closed : dataOf(game, rara);
}

static bool raraRuns(Game& game) { return !game.player["raraJackpot"].is_null(); }

static Json unseenJackpots(Game& game)
{
    Json jackpots = Json::array();
    if (raraRuns(game))
        for (auto& id : game.player["raraJackpot"]["unseen"])
            jackpots.push_back(dataFor(game, id));
    return jackpots;
}

static Json raraDefinitions(Game& game)
{
    if (!raraRuns(game))
        return Json::array();
    return Json::array({wire("363",
        {{"id", 1}, {"programName", "STARS"}, {"roomIds", slotRoomIds(game)},
            {"lastKnownPrizePool", kPoolSeed + scoreOf(game.player["raraJackpot"]) * kPoolPerStar}})});
}

SHARE("login", "rara jackpot")
{
    if (raraRuns(game))
        answer["appLoginRaraJackpotData"] =
            wire("356", {{"jackpotDefinitions", raraDefinitions(game)}, {"endedJackpots", unseenJackpots(game)}});
}

SHARE("roomLogin", "rara jackpot")
{
    if (!answer.contains("reelStripes") || !raraRuns(game))
        return;
    // Moves the rivals without closing the jackpot, so entering a room never pays a prize.
    moveRivals(game, game.player["raraJackpot"]);
    answer["raraJackpotData"] = dataFor(game, 0);
}

static std::vector<int> drawStars(Game& game, Json& rara)
{
    std::vector<int> stars;
    if (!rara["next"].empty()) {
        stars = rara["next"][0].get<std::vector<int>>();
        rara["next"].erase(0);
        return stars;
    }
    // Each further star has a chance of 0.45, so 55% of these spins bring none and about 4% bring
    // four.
    while (stars.size() < 4 && game.happens(0.45))
        stars.push_back(1 + game.random(5));
    return stars;
}

SHARE("spin", "rara jackpot")
{
    if (!raraRuns(game))
        return;
    Json& rara = game.player["raraJackpot"];
    Json asked = request.value("raraJackpotId", Json(0));
    // Must come before the check of "endTime", so that a jackpot which the rivals have just filled
    // takes no more stars.
    moveRivals(game, rara);
    SpinAnswer spin(game, answer);
    if (spin.isNewSpin() && asked == rara["id"] && rara["startTime"] <= game.now() && rara["endTime"] == 0) {
        auto stars = drawStars(game, rara);
        auto cells = spin.takeFreeCells(int(stars.size()));
        // Drops the stars that found no free cell, because the feature pairs each value with a
        // cell.
        stars.resize(cells.size());
        for (int count : stars)
            rara["own"] = int(rara["own"]) + count;
        if (!stars.empty())
            spin.addFeature(wire("137", {{"symbolLocations", cellsOf(cells)}, {"raraValues", stars}}));
        // Notices at once if these stars have filled the jackpot, so the closing time starts with
        // this spin.
        moveRivals(game, rara);
    } else if (rara["endTime"] > 0) {
        // The client doesn't poll this jackpot while it spins, so a spin must end it, too.
        double before = game.balance();
        // This may pay a prize, which the balance in the spin's answer must include. Before the
        // closing time is over, the difference is 0.
        broughtUpToDate(game);
        spin.addToBalance(game.balance() - before);
    }
    answer["raraJackpotData"] = dataFor(game, asked);
}

POLL("361")
{
    if (!raraRuns(game))
        return wire("362");
    broughtUpToDate(game);
    return wire("362", {{"raraJackpotData", dataFor(game, request.at("raraJackpotId"))}});
}

POLL("358")
{
    // Comes first, so that a jackpot which closes now is already in the list.
    if (raraRuns(game))
        broughtUpToDate(game);
    return wire("359", {{"jackpots", unseenJackpots(game)}});
}

POLL("365") { return wire("366", {{"jackpotDefinitions", raraDefinitions(game)}}); }

CALL("raraJackpotFacade.acknowledgeEndedJackpot")
{
    if (!raraRuns(game))
        throw Refusal{"No jackpot of stars has ended."};
    // Removes only the id. The standings stay in "closed", where dataFor() still finds them.
    std::erase(game.player["raraJackpot"]["unseen"].get_ref<Json::array_t&>(), request.at("raraJackpotId"));
    return nullptr;
}

SCENE("rara-jackpot", "A jackpot of stars runs in all slot rooms")
{
    Json& rara = game.player["raraJackpot"] = {
        {"pace", 1.5}, {"next", {{2, 5, 1}}}, {"closed", Json::array()}, {"unseen", Json::array()}};
    beginJackpot(rara, game.now() - kHour);
    // Without the new "movedTime", the rivals would gain the stars of the past hour, 5400, at
    // once. The jackpot stands at 400 stars.
    rara.update({{"movedTime", game.now()}, {"own", 41}, {"rivals", {96, 74, 62, 47, 38, 29, 13}}});
}

SCENE("rara-jackpot-ends", "The stars of the next spin fill the jackpot")
{
    game.enterScene("rara-jackpot");
    // These are 994 stars. The prepared spin of the other scene adds 2 + 5 + 1, which makes 1002.
    // At a pace of 0, no rival can fill the jackpot first.
    game.player["raraJackpot"].update({{"pace", 0}, {"own", 150}, {"rivals", {240, 185, 152, 110, 80, 52, 25}}});
}

SCENE("rara-jackpot-ended", "Two jackpots of stars have ended while the player was away")
{
    game.enterScene("rara-jackpot");
    Json& rara = game.player["raraJackpot"];
    for (int own : {180, 60}) {
        // Closing resets the stars, so each round sets them again. The first rival makes up for
        // the player's stars, so both totals are 1000 and the prizes are 360,000 and 120,000.
        rara.update({{"own", own}, {"rivals", {396 - own, 185, 152, 110, 80, 52, 25}}});
        closeJackpot(game, rara);
    }
}

} // namespace sample
