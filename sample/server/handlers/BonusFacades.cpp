// Free coins in the lobby: periodic, daily and scheduled bonuses, fleets of ships, reward clubs, promotion codes, and a
// reward for entering an e-mail address.

#include "sample/server/handlers/Economy.h"
#include "sample/server/handlers/MiniGames.h"
#include "sample/server/handlers/Scheduled.h"

namespace sample {

// Each kind of bonus keeps its state in the player's data under "bonuses", and the calls here read
// and change that state in place. Bonuses that wait for a time go through claim, which refuses an
// early request, moves the due time and pays. A call builds its answer after that, so that the
// client sees the new due time. The share of the login at the end reports the same state, and
// scenes put the player's data into a given condition beforehand.
constexpr double kBonusPeriod = 3 * kHour, kGiftCoins = 7500, kEmailCoins = 25000;
constexpr double kDailyCoins[] = {10000, 15000, 20000, 30000, 40000, 60000, 100000};
constexpr auto kDailyPak = "gpu/core/lobby/daily-bonus.starpak";

SHARE("newPlayer", "bonuses")
{
    // Each value that ends in "Due" is the earliest time at which the bonus can be claimed.
    answer["bonuses"] = {{"periodicDue", 0}, {"dailyDue", game.now() + kDay}, {"dailyDays", 0}, {"giftDue", 0},
        {"ships", Json::array()}, {"clubs", Json::array()}, {"promotion", ""}};
}

// Returns a reference, so that an assignment through it changes the player. Reading a missing key
// with [] would insert null, which is why the optional wheelDue is tested with contains first.
static Json& bonuses(Game& game) { return game.player["bonuses"]; }

// Pays a bonus that is due. The next one is due after `period`.
static void claim(Game& game, Json& due, double period, double coins)
{
    // The test comes before any change, so a refused claim leaves the due time and the balance
    // alone. A claim at exactly the due time is accepted.
    if (game.now() < due)
        throw Refusal{"The bonus is not due yet."};
    // The new period counts from the claim, not from the old due time. A player who comes ten
    // hours late gets one bonus, not several.
    due = game.now() + period;
    game.pay(coins);
}

// ---- The periodic bonus, every few hours ----

static Json periodicBonus(Game& game)
{
    return wire("164",
        {{"earliestTimeToClaim", bonuses(game)["periodicDue"]},
            {"pakUrl", "gpu/core/lobby/periodic-bonus-claim.starpak"}});
}

PAYING_CALL("bonusFacade.performClaim")
{
    double coins = raisedByVip(game, 10000 + 1000 * int(game.player["user"]["level"]), "periodicBonusFactor");
    std::string kind = bonuses(game).value("periodicGame", "");
    // With a mini game as the prize, no coins are paid here, but the period still starts. The
    // claim must come before awardMiniGame, or a refused request would already have been awarded a
    // game.
    claim(game, bonuses(game)["periodicDue"], kBonusPeriod, kind.empty() ? coins : 0);
    Json prize =
        kind.empty() ? wire("156", {{"amount", coins}}) : wire("159", {{"miniGameData", awardMiniGame(game, kind)}});
    return wire("161", {{"periodicBonus", periodicBonus(game)}, {"newUserBalance", game.balance()}, {"gift", prize}});
}

SCENE("bonus-card", "The lobby's bonus is a scratch card") { bonuses(game)["periodicGame"] = "ScratcherScratchAll"; }

SCENE("bonus-soon", "The lobby's bonus is due in a minute") { bonuses(game)["periodicDue"] = game.now() + kMinute; }

// ---- The daily bonus ----

PAYING_CALL("dailyBonusFacade.claim")
{
    Json& state = bonuses(game);
    // A claim makes the next bonus due 20 hours later, and 36 hours of grace follow. The streak
    // therefore breaks 56 hours after the last claim.
    bool hasMissedADay = game.now() > double(state["dailyDue"]) + 1.5 * kDay;
    // dailyDays counts the claimed days and is the index of the next prize. After the seventh day
    // it is 7, and 7 % 7 starts again at 10000 coins.
    int today = hasMissedADay ? 0 : int(state["dailyDays"]) % int(std::size(kDailyCoins));
    double total = raisedByVip(game, kDailyCoins[today], "dailyBonusFactor");
    // Throws if it is too early, so dailyDays must not be advanced above this line. With 20 hours
    // instead of 24, the player can come a little earlier on the next day.
    claim(game, state["dailyDue"], 20 * kHour, total);
    state["dailyDays"] = today + 1;

    Json days = Json::array();
    for (double coins : kDailyCoins)
        days.push_back(wire("178", {{"dayNumber", days.size() + 1}, {"amount", coins}}));
    return wire("438", {{"pakUrl", kDailyPak}, {"days", days}, {"dayNumber", today + 1}, {"totalAmount", total}});
}

SCENE("daily-bonus", "The player gets the daily bonus for the third day in a row")
{
    bonuses(game).update({{"dailyDue", game.now()}, {"dailyDays", 2}});
}

// ---- The first scheduled bonus: coins ----

static Json gift(Game& game, const char* typeId)
{
    return wire(
        typeId, {{"definitionId", 1}, {"programName", "gift"}, {"earliestTimeToClaim", bonuses(game)["giftDue"]}});
}

// ---- The second scheduled bonus: a prize wheel ----

static Json wheel(Game& game, const char* typeId)
{
    // Callers make sure that wheelDue exists. Otherwise [] would insert it as null, and the player
    // would seem to have a wheel from then on.
    return wire(
        typeId, {{"definitionId", 2}, {"programName", "wheel"}, {"earliestTimeToClaim", bonuses(game)["wheelDue"]}});
}

SHARE("login", "wheel")
{
    if (!bonuses(game).contains("wheelDue"))
        return;
    answer["scheduledBonuses"].push_back(wheel(game, "qYDP"));
    addSign(answer, 3950, "events/wheel-sign", "Lobby");
}

SCENE("fortune-wheel", "A wheel can be turned once an hour") { bonuses(game)["wheelDue"] = 0; }

PAYING_CALL("scheduledBonusFacade.claimBonus")
{
    if (request.at("object").at("bonusDefinitionId") == 2 && bonuses(game).contains("wheelDue")) {
        claim(game, bonuses(game)["wheelDue"], kHour, 0);
        Json claimed = wheel(game, "tPFT");
        claimed["miniGameData"] = awardMiniGame(game, "PrizeWheel");
        return claimed;
    }
    claim(game, bonuses(game)["giftDue"], kHour, kGiftCoins);
    Json claimed = gift(game, "tPFT");
    claimed["bonusAmount"] = kGiftCoins;
    return claimed;
}

CALL("scheduledBonusFacade._devHook_resetClaimTime")
{
    game.mustBeTester();
    bonuses(game)["giftDue"] = 0;
    return gift(game, "qYDP");
}

// ---- A fleet of ships, each of which has a bonus ----

constexpr int kBestShip = 5;
static double prizeOf(int level) { return 4000. * level; }
// The level is the one that is bought: going from 2 to 3 costs 45000 coins.
static double priceOf(int level) { return 15000. * level; }

static Json shipLevel(int level)
{
    return wire("e7WS",
        {{"levelNumber", level}, {"prize", prizeOf(level)}, {"upgradePrice", priceOf(level)},
            {"chargeDuration", 2 * kHour}});
}

static Json shipOf(const Json& ship)
{
    int level = ship["level"];
    // The name doubles as the id that findShip looks for, so two ships must not share one. At the
    // highest level, nextLevel is null.
    return wire("B06c",
        {{"id", ship["name"]}, {"fleetId", "harbour"}, {"name", ship["name"]}, {"earliestTimeToClaim", ship["due"]},
            {"currentLevel", shipLevel(level)}, {"nextLevel", level < kBestShip ? shipLevel(level + 1) : Json()}});
}

static Json& findShip(Game& game, const Json& request)
{
    for (Json& ship : bonuses(game)["ships"])
        if (ship["name"] == request.at("object").at("shipId"))
            return ship;
    throw Refusal{"There is no such ship."};
}

PAYING_CALL("bonusFleetFacade.claimShip")
{
    Json& ship = findShip(game, request);
    // These two hours must agree with chargeDuration in shipLevel, which tells the client how long
    // a ship takes.
    claim(game, ship["due"], 2 * kHour, prizeOf(ship["level"]));
    return shipOf(ship);
}

PAYING_CALL("bonusFleetFacade.upgradeShip")
{
    Json& ship = findShip(game, request);
    int level = int(ship["level"]) + 1;
    // Refuses before the charge, so that no coins are taken for a level that doesn't exist.
    if (level > kBestShip)
        throw Refusal{"This ship has the highest level already."};
    game.charge(priceOf(level));
    ship["level"] = level;
    return shipOf(ship);
}

CALL("bonusFleetFacade.popupClosed")
{
    bonuses(game)["secondsAtFleet"] = request.at("object").at("duration");
    return nullptr;
}

SCENE("fleet", "The player has three ships, which the scene lobby-festival shows")
{
    bonuses(game)["ships"] = {{{"name", "Gull"}, {"level", 2}, {"due", 0}},
        {{"name", "Marlin"}, {"level", 1}, {"due", game.now() + 40 * kMinute}},
        {{"name", "Orca"}, {"level", kBestShip}, {"due", 0}}};
}

// ---- Reward clubs, promotion codes and e-mail addresses ----

PAYING_CALL("rewardClubFacade.claimCoins")
{
    // The exchange empties the club as it pays, so a second claim brings 0 coins. An unknown id
    // pays nothing and isn't refused.
    for (Json& club : bonuses(game)["clubs"])
        if (club["id"] == request.at("rewardClubId"))
            game.pay(std::exchange(club["coins"], 0));
    return nullptr;
}

SCENE("reward-club", "Coins wait in a reward club")
{
    bonuses(game)["clubs"].push_back(wire("300011", {{"id", 1}, {"coins", 30000}, {"daysLeft", 12}}));
}

SCENE("promotion-expired", "The game was started with a code that is too old")
{
    bonuses(game)["promotion"] = "FailExpired";
}

PAYING_CALL("userFacade.updateEmail")
{
    Json& email = game.player["user"]["email"];
    // Must be worked out before the next line overwrites the old address. Null means that no
    // address was entered yet, so a later change pays 0.
    double coins = email.is_null() ? kEmailCoins : 0;
    email = request.at("email");
    game.pay(coins);
    return wire("42", {{"object", {{"updateEmailBonusCoins", coins}}}});
}

SCENE("no-email", "The game asks for an e-mail address")
{
    game.player["user"]["email"] = nullptr;
    game.player["systemParams"]["popups.email.capture.enabled"] = "true";
}

SCENE("new-version", "There is a newer version in the store")
{
    for (auto* key : {"androidLatestVersion", "iosLatestVersion", "windowsLatestVersion"})
        game.player["login"][key] = "2000.0.0";
}

SCENE("login-popups", "All popups that can appear after the login")
{
    for (auto* scene : {"new-version", "daily-bonus", "reward-club", "promotion-expired", "no-email", "lobby-news"})
        game.enterScene(scene);
}

SHARE("login", "bonuses")
{
    const Json& state = bonuses(game);
    answer["userPeriodicBonus"] = periodicBonus(game);
    answer["scheduledBonuses"].push_back(gift(game, "qYDP"));
    answer["appLoginRewardClub"] = wire("300012", {{"rewardClubDatas", state["clubs"]}});
    if (game.now() >= state["dailyDue"])
        answer["dailyBonus"] = wire("179", {{"pakUrl", kDailyPak}});
    if (state["promotion"] != "")
        answer["promotionData"] = wire("284", {{"promotionCode", "SUMMER"}, {"status", state["promotion"]}});

    Json ships = Json::array();
    for (auto& ship : state["ships"])
        ships.push_back(shipOf(ship));
    if (!ships.empty())
        answer["bonusFleets"].push_back(
            wire("SAFm", {{"id", "harbour"}, {"programName", "harbour"}, {"ships", ships}}));
}

} // namespace sample
