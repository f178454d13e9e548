// The player: profile, balance, XP levels, VIP levels and currencies.

#include "sample/server/handlers/Buddies.h"
#include "sample/server/handlers/Economy.h"

namespace sample {

// Keeps the player's score, level, VIP points and balances in game.player, and answers the
// client's calls about them. Points enter through addScore, which pays a bonus for each completed
// level and hands points to addVipScore, which pays a welcome bonus for each VIP level it reaches.
// The tables built by levels and vipLevels go to the client and also feed the server's own sums,
// so a changed formula alters both. Bought, video and welcome coins pass through raisedByLevels,
// which applies the factors and the rounding.
constexpr int kLevelsAtLogin = 60, kLastLevel = 2000;
constexpr double kVipScoreOfLevel = 10, kCoinsForDollar = 100000;
// A purchase gives the VIP points of the highest of these prices that is below its own price. The first two are for
// free offers and for the cheapest purchases.
constexpr double kPriceSteps[] = {0, 0.5, 0.99, 1.99, 4.99, 9.99, 19.99, 49.99, 99.99};

// The total score at which a level ends, not the score gained within it. The division is between
// integers, so the last factor jumps every ten levels: level 9 ends at 20250, level 10 at 250 *
// 100 * 2 = 50000.
double scoreToComplete(int level) { return 250. * level * level * (1 + level / 10); }
double levelBonus(int level) { return 5000. + 2500. * level; }

void addScore(Game& game, double score)
{
    Json& user = game.player["user"];
    user["score"] = double(user["score"]) + score;
    // Reads the level anew in each round, since one large score can complete several levels. The
    // score isn't reduced, because the thresholds are totals.
    for (int level; (level = user["level"]) < kLastLevel && user["score"] >= scoreToComplete(level);) {
        game.pay(levelBonus(level));
        user["level"] = level + 1;
        addVipScore(game, kVipScoreOfLevel);
    }
}

// Places the score between the ends of the previous level and this one, without paying a bonus.
// Level 12 with a part of 0.9999 lies between 60500 and 72000 and gives 71998, two points short of
// completion.
void setLevel(Game& game, int level, double part)
{
    game.player["user"]["level"] = level;
    game.player["user"]["score"] = std::floor(std::lerp(scoreToComplete(level - 1), scoreToComplete(level), part));
}

void becomeBeginner(Game& game)
{
    game.player["user"].update({{"lifetimeSpins", 0}, {"balance", 50000}});
    game.player["wins"] = {{"total", 0}, {"biggest", 0}};
}

Json userOf(const Game& game, const char* typeId) { return wire(typeId, game.player["user"]); }

// Relies on betList being in ascending order, since the last bet within the limit wins. At level
// 12 the limit is 1000 + 300 * 144 = 44200. If no bet fits, the result is 0.
static double highestBet(int level)
{
    double limit = 1000 + 300. * level * level, highest = 0;
    for (double bet : betList())
        if (bet <= limit)
            highest = bet;
    return highest;
}

static Json levels(int first, int last)
{
    Json list = Json::array();
    // Cuts the range to the existing levels, so a range that lies wholly outside gives an empty
    // list.
    for (int level = std::max(first, 1); level <= std::min(last, kLastLevel); ++level)
        list.push_back(wire("344",
            {{"levelNumber", level}, {"scoreNeededToComplete", scoreToComplete(level)},
                {"bonusPayout", levelBonus(level)}, {"periodicBonusAmount", 10000 + 1000 * level},
                {"maxTotalBet", highestBet(level)}, {"vipScoreAddition", kVipScoreOfLevel},
                {"dailyBonusMultiplier", 1 + level / 10}, {"purchasedCoinsFactor", 1 + level / 20},
                {"videoAdCoinsFactor", 1}, {"leaderboardScoreFactor", 1}, {"contestMultiplier", 1}}));
    return list;
}

static Json vipLevels()
{
    const std::pair<const char*, double> all[] = {
        {"Bronze", 0}, {"Silver", 500}, {"Gold", 4000}, {"Platinum", 30000}, {"Diamond", 200000}, {"Royal", 1000000}};
    Json list = Json::array();
    for (auto& [name, score] : all) {
        // The number follows from the position and the factor from the number: Bronze gets 1 and
        // 1, Royal gets 6 and 3.5.
        int number = int(list.size()) + 1;
        double factor = 1 + (number - 1) * 0.5;
        list.push_back(wire("153",
            {{"id", number}, {"displayName", name}, {"shortName", name}, {"levelNumber", number},
                {"minimalVipScore", score}, {"programName", name}, {"propertyName", name},
                {"dailyGiftCoinsAmount", 5000 * factor}, {"dailyBonusFactor", factor}, {"periodicBonusFactor", factor},
                {"coinsPromotionFactor", factor}, {"coinsScratchCardPromotionFactor", factor},
                {"vipScoreAdditionFactor", 1}, {"friendGiftFactor", factor}, {"purchaseCoinsFactor", factor},
                {"videoAdCoinsFactor", factor}, {"welcomeBonus", number - 1}}));
    }
    return list;
}

// The minimal scores ascend, so the last match is the highest level reached.
static Json vipLevelNow(Game& game)
{
    Json reached;
    for (Json& level : vipLevels())
        if (level["minimalVipScore"] <= vipScoreNow(game))
            reached = level;
    return reached;
}

static double raisedByLevels(Game& game, double coins, const Json& vipLevel, bool isBought = true)
{
    int number = game.player["user"]["level"];
    Json level = levels(number, number)[0];
    // The chapter's factor replaces the factors of the level and the VIP level; they aren't
    // combined.
    if (playsWithBuddies(game))
        coins *= coinsFactorOfChapter(teamOf(game)["level"]);
    else if (isBought)
        coins *= double(vipLevel["purchaseCoinsFactor"]) * double(level["purchasedCoinsFactor"]);
    else
        coins *= double(vipLevel["videoAdCoinsFactor"]) * double(level["videoAdCoinsFactor"]);
    // The client rounds up in the same way.
    double step = std::pow(10, std::max(2., std::floor(std::log10(coins * 0.05))));
    // Turns 123456 coins into 124000: five percent of them is 6172.8, so the step is 1000. The
    // step is at least 100, and 0 coins stay 0.
    return std::ceil(coins / step) * step;
}

double boughtCoins(Game& game, double coins) { return raisedByLevels(game, coins, vipLevelNow(game)); }
double videoCoins(Game& game, double coins) { return raisedByLevels(game, coins, vipLevelNow(game), false); }
double raisedByVip(Game& game, double coins, const char* factor) { return coins * double(vipLevelNow(game)[factor]); }

static double vipScoreOfStep(double price) { return std::ceil(price) * 20; }

double vipScoreOfPrice(double price)
{
    double step = kPriceSteps[0];
    for (double each : kPriceSteps)
        if (each < price)
            step = each;
    return vipScoreOfStep(step);
}

void addVipScore(Game& game, double score)
{
    Json& user = game.player["user"];
    double before = user["vipScore"];
    user["vipScore"] = before + score;
    for (Json& level : vipLevels())
        if (level["minimalVipScore"] > before && level["minimalVipScore"] <= before + score)
            game.pay(raisedByLevels(game, double(level["welcomeBonus"]) * kCoinsForDollar, level));
}

SHARE("newPlayer", "0 user")
{
    answer["user"] = {{"id", 1001}, {"firstName", "Robin"}, {"lastName", "Sample"}, {"country", "GB"},
        {"balance", 250000}, {"level", 12}, {"score", scoreToComplete(11) + 2000}, {"vipScore", 120},
        {"lifetimeSpins", 120}, {"email", "robin@example.com"}};
    // The balance of each currency, by its name. Coins are in user.balance instead.
    answer["currencies"] = {{"Gems", 0}, {"Energy", 0}};
    answer["inbox"] = Json::array();
    answer["purchases"] = Json::array();
}

SHARE("login", "1 user")
{
    answer["user"] = userOf(game, "392");
    Json prices = Json::array();
    for (double price : kPriceSteps)
        prices.push_back(wire("335", {{"price", price}, {"vipScoreAddition", vipScoreOfStep(price)}}));
    answer["economy"] = wire("52",
        {{"levelValues", levels(1, int(game.player["user"]["level"]) + kLevelsAtLogin)}, {"firstLoginTotalBet", 1000},
            {"purchasePrices", prices}, {"coinsForDollar", kCoinsForDollar}});
    answer["levelUpBonusMultiplier"] = 1;
    answer["unlockRoomHint"] = wire("237", {{"displayTimeInMs", 4000}, {"timeAfterLevelUpInSecs", 60}});
    answer["appLoginVipLevel"] = wire("152", {{"levels", vipLevels()}, {"vipEnabled", true}});

    Json& currencies = answer["currencies"];
    // The position gives the id, so this order must match the names in
    // currencyFacade.deductFromBalance. The two kinds of coins have no entry in the player's
    // currencies and fall back to the coin balance.
    for (std::string name : {"Coins", "CoinsFromDollars", "Gems", "Energy"})
        currencies.push_back(wire("sQSs",
            {{"id", currencies.size() + 1}, {"name", name}, {"programName", name}, {"dollarValue", 0.01},
                {"balance", game.player["currencies"].value(name, game.balance())},
                {"maxQuantity", name == "Energy" ? 50 : 0}}));
}

CALL("userFacade.getUserBalance") { return wire("388", {{"balance", game.balance()}}); }

CALL("userFacade.getUserXpLevels")
{
    return wire("wPvv", {{"levelValues", levels(request.at("minLevel"), request.at("maxLevel"))}});
}

CALL("userFacade.exitRoom") { return nullptr; }

SCENE("out-of-coins", "The balance is too low for the smallest bet") { game.player["user"]["balance"] = 50; }

SCENE("level-up", "The next spin completes a level") { setLevel(game, 12, 0.9999); }

PAYING_CALL("currencyFacade.deductFromBalance")
{
    const Json& asked = request.at("object");
    const char* names[] = {"Coins", "CoinsFromDollars", "Gems", "Energy"};
    int id = asked.at("currencyId");
    if (id < 1 || id > int(std::size(names)))
        throw Refusal{"There is no such currency."};
    // Ids 1 and 2 both draw on the coin balance. Id 3 is names[2], Gems.
    Json& balance = id <= 2 ? game.player["user"]["balance"] : game.player["currencies"][names[id - 1]];
    // A negative amount would raise the balance, so it is refused. An amount equal to the balance
    // passes and leaves 0.
    if (asked.at("amount") < 0 || asked["amount"] > balance)
        throw Refusal{"The balance is too low."};
    balance = double(balance) - double(asked["amount"]);
    return nullptr;
}

SCENE("high-roller", "Level 250, and trillions of coins")
{
    setLevel(game, 250);
    // Writing the VIP score directly skips the welcome bonuses that addVipScore would pay. 250000
    // points lie in Diamond, which starts at 200000.
    game.player["user"].update({{"balance", 4'321'987'654'321}, {"vipScore", 250000}});
}

} // namespace sample
