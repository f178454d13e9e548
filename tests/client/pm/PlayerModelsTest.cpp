/*
 * Logs a player in and checks how the models follow the server, and what they send, store and
 * report. A test changes `answer` before logIn(), then moves the models with spin responses,
 * signals, replies or the clock, and compares their state, the requests and the cookie store.
 * Player collects the balances that were shown, and Bets the changes of the bet. Unless a test
 * says otherwise, the expected numbers start from 450 points, which is halfway through level 5, a
 * highest bet of 1000 and VIP level 1.
 */
#include "tests/client/pm/ModelFixture.h"

#include "common/gui/StageHelper.h"
#include "common/utils/ScriptingUtils.h"
#include "data/adverts/RewardedVideo.h"
#include "data/app/ABTestResult.h"
#include "data/dynamiccontent/PurchaseSession.h"
#include "data/shop/PurchasePrice.h"
#include "data/slot/SpinResponse.h"
#include "pm/ClientActivityPm.h"
#include "pm/MobileVersionHelper.h"
#include "pm/PlayerLoggingPm.h"
#include "pm/shop/PaymentAttempt.h"
#include "pm/shop/ShopPm.h"
#include "pm/vip/VipScoreUpdateTask.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/TimedFeatureStats.h"
#include "services/shop/EmulatorPaymentsService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/lobby/LobbyType.h"

namespace {
struct Player : Models {
    std::vector<double> shown;

    // The listener is tied to the UserPm of this start. After begin() there is another UserPm,
    // whose balances don't arrive in `shown`.
    void SetUp() override
    {
        Models::SetUp();
        user->userBalanceUpdatedSignal->add(user, [this](double balance) { shown.push_back(balance); });
    }
    // Score, balance and VIP score are always sent together, so a spin without a given VIP score
    // reports it as 0.
    void spinEndsWith(double score, double balance, double vipScore = 0)
    {
        Json after = wire("386", {{"score", score}, {"balance", balance}, {"vipScore", vipScore}});
        context->send(read<SpinResponse>(wire("315", {{"roomState", wire("95", {{"user", after}})}})));
    }
};

struct Bets : Models {
    std::vector<double> told;

    void logInAndListen()
    {
        logIn();
        bets->betChanged()->add(bets, [this](double bet) { told.push_back(bet); });
    }
    void enter(Json roomLogin, double roomId = 1)
    {
        roomLogin["roomState"] = wire("95", {{"roomId", roomId}});
        GameSignals::instance->loadingRoom->dispatch(read<RoomLoginResponse>(wire("130", roomLogin)));
    }
    double kept() { return store()->read("LastTotalBet").toNumber(); }
};

using Vip = Player;
using Money = Player;
using Reports = Models;
} // namespace

// ---- The player ----

TEST_F(Player, ModelsAreNotifiedOfTheLoginInTheirOrder)
{
    std::string order;
    auto note = [&](const char* what) { order += std::string(what) + " "; };
    auto signals = GameSignals::instance;
    // The shop is null until the login has reached ShopPm, so it tells whether a signal came
    // before or after that step. The user must be announced before it, the VIP level after it.
    user->userIdChangedSignal->add(user, [&] { note(ShopPm::instance->shop ? "late" : "user"); });
    signals->vipLevelChanged->add(user, [&] { note(ShopPm::instance->shop ? "vip" : "early"); });
    signals->applicationLoginResponseArrived->add(user, [&] { note(lobby->initialized() ? "late" : "application"); });
    ScriptingUtils::registerAspect("LobbyPm.onApplicationLoginResponseMessage", {user, [&] { note("lobby"); }});
    logIn();
    EXPECT_EQ(order, "user vip application lobby ");
    EXPECT_EQ(user->levelNumber(), 5);
    EXPECT_EQ(user->userXpPreviousLevel()->levelNumber, 4);
    EXPECT_EQ(user->currentLevelPercentageComplete(), 50);
    EXPECT_EQ(shown, std::vector{5000.});
    EXPECT_EQ(store()->read("USER_ID"), Value(7.));
    EXPECT_EQ(bets->totalBet(), 200);
}

// The bets, the balance and most scores here don't fit into 32 bits. All of them stay below 2^53,
// about 9e15, where doubles hold whole numbers exactly, so the test can compare without a
// tolerance.
TEST_F(Player, FollowsSpinsLevelsAndPurchasesFarBeyond32Bits)
{
    answer["user"]["balance"] = 9e12;
    for (auto& level : answer["economy"]["levelValues"])
        level.update({{"scoreNeededToComplete", int(level["levelNumber"]) * 4e9}, {"maxTotalBet", 3e9}});
    answer["appLoginVipLevel"]["levels"] = vipLevels({0, 5e9, 6e10});
    logIn();
    bets->changeToMaxBet();

    double balance = 9e12, score = 450;
    for (int spin = 1; spin <= 20; ++spin) {
        user->addToUserBalance(-bets->totalBet());
        EXPECT_EQ(shown.back(), balance -= 3e9);
        double win = spin % 3 ? 0 : 7e9 + 1;
        spinEndsWith(score += 3e9, balance + win, spin * 3e8);
        EXPECT_EQ(user->userBalanceVisual(), balance) << "the win is not seen before the reels have stopped";
        user->updateVisualBalanceFromModel();
        EXPECT_EQ(shown.back(), balance += win);
        EXPECT_EQ(user->levelNumber(), int(score / 4e9) + 1);
        // VIP level 2 starts at 5e9: spin 16 brings 4.8e9 and spin 17 brings 5.1e9. Nothing clears
        // the flag in this test, so it stays set.
        EXPECT_EQ(vip->levelUpNotificationNeeded, spin >= 17);
    }
    user->updateUserBalance(balance + 5e15);
    vip->updateScore(6e10);
    EXPECT_EQ(shown.back(), balance + 5e15);
    EXPECT_EQ(vip->getUserCurrentVipLevel()->levelNumber, 3);

    GameSignals::instance->destroyRoom->dispatch();
    EXPECT_EQ(bets->totalBet(), 3e9) << "the device keeps such a bet too";
}

TEST_F(Player, ShowsTheBalanceOnlyWhenAsked)
{
    logIn();
    shown.clear();
    user->updateVisualBalanceFromModel();
    EXPECT_EQ(user->addToUserBalance(500, false), 5500);
    // -1 leaves a value as it is: the score here, and the balance in the next call of
    // updateUserData(). The 600 stored silently here is what that call shows.
    EXPECT_FALSE(user->updateUserData(-1, 600, false, false));
    EXPECT_TRUE(shown.empty());
    EXPECT_TRUE(user->updateUserData(500, -1, true, false)) << "a new level";
    user->updateOnlyVisualBalance(600);
    EXPECT_EQ(shown, (std::vector{600., 600.}));

    user->updateUserBalanceFromServer();
    EXPECT_EQ(sent("getUserBalance"), wire("387"));
    reply("getUserBalance", wire("388", {{"balance", 42}}));
    EXPECT_EQ(shown.back(), 42);
}

// The balance is requested before the spin, but the answer comes after it. The 7000 of the spin is
// newer than the 5100, so the late answer must not replace it.
TEST_F(Player, ASlowAnswerDoesNotSetTheBalanceBack)
{
    logIn();
    user->updateUserBalanceFromServer();
    spinEndsWith(450, 7000);
    reply("getUserBalance", wire("388", {{"balance", 5100}}));
    EXPECT_EQ(user->userBalanceModel(), 7000);
    EXPECT_EQ(user->userBalanceVisual(), 5000) << "the reels still turn";
}

// The table ends with level 100. Score 7900 completes level 79, and on level 80 the first request
// is sent. 20000 points are beyond the table, but while that request is open there is no second
// one, and the player stays at the end of level 100.
TEST_F(Player, RequestsMoreLevelsNearTheEndOfTheTable)
{
    logIn();
    spinEndsWith(7899, 0);
    EXPECT_TRUE(callsOf("getUserXpLevels").empty()) << "level 79 of 100";
    spinEndsWith(7900, 0);
    spinEndsWith(20000, 0);
    ASSERT_EQ(callsOf("getUserXpLevels").size(), 1u);
    EXPECT_EQ(sent("getUserXpLevels"), wire("gQpi", {{"minLevel", 101}, {"maxLevel", 601}}));
    EXPECT_EQ(user->levelNumber(), 100);
    EXPECT_EQ(user->currentLevelPercentageComplete(), 100);

    clock->advance(130'000);
    // The first request stays without an answer. The count is taken after the wait, so it doesn't
    // matter how often the models asked again meanwhile, only that the next spin asks once more.
    size_t attempts = callsOf("getUserXpLevels").size();
    spinEndsWith(20001, 0);
    ASSERT_EQ(callsOf("getUserXpLevels").size(), attempts + 1);
    reply("getUserXpLevels", wire("wPvv", {{"levelValues", levels(101, 601)}}));
    spinEndsWith(20002, 0);
    EXPECT_EQ(user->levelNumber(), 201);
    EXPECT_EQ(user->economy()->levelValues->size(), 601);
}

TEST_F(Player, IsPaidForLevelsAndPricedBySteps)
{
    answer["levelUpBonusMultiplier"] = 2;
    answer["economy"]["levelValues"].erase(7);
    for (double price : {5, 10, 20})
        answer["economy"]["purchasePrices"].push_back(wire("335", {{"price", price}}));
    answer["economy"]["facebookConnectBonuses"].push_back(wire("5Rbj", {{"programName", "Coins"}, {"amount", 9}}));
    logIn();
    auto economy = user->economy();
    EXPECT_EQ(economy->computeBonusPayout(5, 5), 0);
    // Index 7 was level 8, so levels 6 and 7 remain: 6000 + 7000, times the multiplier 2, is
    // 26000.
    EXPECT_EQ(economy->computeBonusPayout(6, 12), 26000) << "the sum ends before level 8, which is missing";
    // The last level isn't included: levels 5 and 6 add 5 + 6 = 11, doubled to 22.
    EXPECT_EQ(economy->computeVipScoreBonus(5, 7), 22);
    // The result is the highest step strictly below the price, so exactly 10 still gives 5. If no
    // step is below it, as with 3, the first one is taken.
    for (auto [price, step] : {std::pair{10., 5.}, {10.01, 10.}, {3., 5.}, {25., 20.}})
        EXPECT_EQ(economy->findPurchasePrice(price)->price, step);
    EXPECT_EQ(economy->getFacebookConnectBonus("COINS"), 9);
    EXPECT_TRUE(std::isnan(economy->getFacebookConnectBonus("gems")));
    EXPECT_EQ(economy->findNextLevel(99)->levelNumber, 2);
    EXPECT_FALSE(economy->findPreviousLevel(99));

    // 8.23 dollars at 10000 coins each and the factor 1.5 of the level are 123450, rounded up to
    // whole thousands. After updateScore(1000) the player has VIP level 2, whose factor 2 turns
    // 150000 into 300000.
    EXPECT_EQ(user->getCoinsForDollars(8.23), 124000);
    EXPECT_EQ(user->getCoinsForDollars(1, nullptr, false), 15000);
    vip->updateScore(1000);
    EXPECT_EQ(user->getCoinsForDollars(10), 300000);
}

TEST_F(Player, AcceptsAnswersWithMissingFields)
{
    const Json whole = answer;
    // Each entry replaces whole top-level fields of a complete answer, so the rest stays intact
    // and a failure can be traced to the changed part.
    const Json changes[] = {
        {{"economy", nullptr}},
        {{"economy", wire("52")}},
        {{"economy", wire("52", {{"levelValues", Json::array()}})}},
        {{"economy", wire("52", {{"levelValues", Json::array({nullptr, wire("?")})}})}},
        {{"appLoginVipLevel", nullptr}},
        {{"appLoginVipLevel", wire("152", {{"levels", Json::array({nullptr})}})}},
        {{"defaultTotalBetList", nullptr}},
        {{"lobbyRooms", Json::array({nullptr, wire("94")})}, {"lobbyLists", Json::array({nullptr, wire("S5FV")})}},
        {{"personalLobby", wire("300000", {{"entries", Json::array({wire("300001", {{"category", "Odd"}})})}})}},
        {{"user", wire("392", {{"gender", "Other"}, {"firstName", nullptr}})}},
        {{"currencies", Json::array({nullptr})}, {"dynamicAssets", Json::array({nullptr})}},
    };
    for (auto& change : changes) {
        SCOPED_TRACE(change.dump());
        (answer = whole).update(change);
        begin();
        logIn();
        spinEndsWith(500, 100, 2000);
        context->send(read<SpinResponse>(wire("315")));
        EXPECT_TRUE(std::isfinite(user->currentLevelPercentageComplete() + user->getCoinsForDollars(1)));
        EXPECT_TRUE(user->canEnterMinLevelNumber(1));
        EXPECT_FALSE(user->getRoomOpenOnCurrentLevel() || lobby->getMostPromotedRoom());
        EXPECT_LE(vip->findLevelsToShow(4)->size(), 3);
        EXPECT_EQ(currencies->getCurrencyBalance("Pearls"), 0);
        bets->changeToMaxBet();
        bets->changeBetToFitUserBalance();
    }

    // A login without a user must fail instead of leaving half a player. The user is still null in
    // the second case, so an economy of the wrong kind is noticed first.
    answer["user"] = nullptr;
    EXPECT_THROW(logIn(), Error);
    answer["economy"] = 5;
    EXPECT_THROW(logIn(), TypeError);
}

TEST_F(Player, HasNamesAndIdsForListsOfFriends)
{
    auto some =
        read<BasicUser>(wire("386", {{"fbUserId", "0"}, {"firstName", "A"}, {"middleName", "  "}, {"lastName", "C"}}));
    EXPECT_FALSE(some->isFacebookUser());
    EXPECT_EQ(some->userIdOrFbIdOrInvitableId(), "0");
    EXPECT_EQ(some->fullName(), "A C");
    some->middleName = "B";
    EXPECT_EQ(some->fullName(), "A B C");

    auto invitable = make<BasicUser>();
    invitable->fbInvitableId = "x";
    EXPECT_EQ(invitable->userIdOrFbIdOrInvitableId(), "x");
    EXPECT_FALSE(invitable->isInstalledGame());
    EXPECT_THROW(Gender::from("Other"), Error);
}

// ---- The ladder of bets ----

TEST_F(Bets, AreRoundedDownToAnAllowedBet)
{
    logIn();
    // Level 5 limits the bets to 1000, so 3e9 is out of reach. 300 goes down to 200, 50 goes up to
    // the smallest bet, and NaN ends at the highest allowed one.
    for (auto [asked, bet] : {std::pair{300., 200.}, {500., 500.}, {50., 100.}, {5e9, 1000.}, {NaN, 1000.}}) {
        bets->setTotalBet(asked);
        EXPECT_EQ(bets->totalBet(), bet);
        EXPECT_EQ(kept(), bet);
    }
    EXPECT_FALSE(bets->changeBetUp()) << "level 5 allows 1000";
    user->updateUserData(150, -1, false, false);
    EXPECT_EQ(bets->getMaxTotalBet(), 200);
    // The 500 is above the current maximum of 200, so with -1 the limit of the level isn't
    // applied.
    EXPECT_EQ(bets->getTotalBetEqualOrGreater(201, -1), 500);
    bets->changeToMinBet();
    EXPECT_FALSE(bets->changeBetDown());
}

// A transient bet is neither held to the 1000 of the level nor stored. The second
// restoreTotalBet() finds nothing to restore and tells no listener.
TEST_F(Bets, OfFreeSpinsCanExceedTheLimit)
{
    logInAndListen();
    bets->setTransientTotalBet(3e9);
    EXPECT_EQ(bets->totalBet(), 3e9);
    EXPECT_EQ(kept(), 200);
    bets->restoreTotalBet();
    bets->restoreTotalBet();
    EXPECT_EQ(told, (std::vector{3e9, 200.}));
}

TEST_F(Bets, AreLoweredUntilTheBalanceCoversThem)
{
    store()->write("LastTotalBet", 1000);
    logInAndListen();
    user->updateUserBalance(50);
    bets->changeBetToFitUserBalance();
    // A balance of 50 doesn't even cover the bet of 100. The bet then returns to 1000, where it
    // began, but the device keeps the 100 that was reached on the way down.
    EXPECT_EQ(told, (std::vector{500., 200., 100., 1000.}));
    EXPECT_EQ(kept(), 100);
    user->updateUserBalance(250);
    bets->changeBetToFitUserBalance();
    EXPECT_EQ(bets->totalBet(), 200);
}

TEST_F(Bets, AreThoseOfTheRoom)
{
    answer["vipTotalBetList"] = {5000, 9000};
    answer["lobbyRooms"].push_back(wire("400002", {{"id", 2}, {"roomGroup", "VIP"}}));
    logIn();
    enter({{"totalBetList", Json::array()}});
    EXPECT_EQ(bets->totalBet(), 0);
    EXPECT_FALSE(bets->isBetPossible() || bets->changeBetUp());
    EXPECT_EQ(kept(), 200) << "a room without bets keeps the player's bet";

    enter({{"totalBetList", {150, 900, 2000}}, {"maxBetByLevel", true}}, 2);
    EXPECT_EQ(bets->totalBet(), 150);
    EXPECT_EQ(bets->getMaxTotalBet(), 900);
    // Without a list of its own, a room of the VIP group takes vipTotalBetList, whose 9000 isn't
    // cut to the 1000 of level 5. Room 1 takes the default list, and without maxBetByLevel even
    // its 3e9 is allowed.
    enter({{"maxBetByLevel", true}}, 2);
    EXPECT_EQ(bets->getMaxTotalBet(), 9000);
    enter({{"maxBetByLevel", false}});
    EXPECT_EQ(bets->getMaxTotalBet(), 3e9);
    GameSignals::instance->destroyRoom->dispatch();
    EXPECT_EQ(bets->getMaxTotalBet(), 1000);

    Brand::init(Brand::Mirtaz);
    // The bets of this brand come from the shared map and not from the room. A stored bet in coins
    // would be rounded down to 5, so the 1 shows that it was ignored.
    SharedMap::registerGet("Mirtaz.totalBetList", [] { return arrayOf(1, 2, 5); });
    enter({{"totalBetList", {150}}});
    EXPECT_EQ(bets->totalBet(), 1) << "a bet in coins isn't used as a bet in energy";
}

TEST_F(Bets, RiseWithTheBalanceOnceADay)
{
    answer["user"]["balance"] = 1e6;
    answer["totalBetDefinition"] = wire("368", {{"factorOfBalance", 0.001}});
    // Restarts after the given hours, notes the bet chosen by the login and puts it back to 200,
    // so that a later 1000 must come from a new rise.
    auto betAfter = [&](double hours) {
        clock->advance(hours * 3'600'000);
        begin();
        logIn();
        double bet = bets->totalBet();
        bets->setTotalBet(200);
        return bet;
    };
    // A balance of 1e6 with the factor 0.001 gives 1000. After 23 hours the last rise is less than
    // a day old; 2 more hours make it 25.
    EXPECT_EQ(betAfter(0), 200) << "a new device has no stored bet";
    EXPECT_EQ(betAfter(0), 1000);
    EXPECT_EQ(betAfter(23), 200);
    EXPECT_EQ(betAfter(2), 1000);

    // 1e6 * 0.0003 is 300, which is rounded down to the bet of 200. betAfter(0) is called for its
    // login, which brings the new definition to the models.
    answer["totalBetDefinition"] = wire("368", {{"factorOfBalance", 0.0003}, {"changeOnEveryRoomLogin", true}});
    betAfter(0);
    bets->setTotalBet(1000);
    enter({{"maxBetByLevel", true}});
    EXPECT_EQ(bets->totalBet(), 200) << "the bet can also be lowered when a room is entered";
}

// ---- VIP levels ----

TEST_F(Vip, LevelsAreNoticedUpAndDown)
{
    logIn();
    // Level 2 starts at exactly 1000 and level 3 at 5000. A drop counts as a new level too, and a
    // score below all minimums, such as -5, is still level 1.
    for (auto [score, level, isNew] : {std::tuple{999, 1, false}, {1000, 2, true}, {1000, 2, false}, {1100, 2, false},
             {100000, 3, true}, {-5, 1, true}}) {
        vip->levelUpNotificationNeeded = false;
        spinEndsWith(450, 0, score);
        EXPECT_EQ(vip->getUserCurrentVipLevel()->levelNumber, level) << score;
        EXPECT_EQ(vip->levelUpNotificationNeeded, isNew) << score;
    }
    spinEndsWith(450, 0, 0);
    EXPECT_TRUE(vip->levelUpNotificationNeeded) << "a new level is celebrated even if another spin comes first";
    // In doubles, (1.2 - 1) * 100 is slightly less than 20, and the fraction is cut off.
    EXPECT_EQ(
        read<VipLevel>(wire("153", {{"dailyBonusFactor", 1.2}}))->getPercentage(VipLevelAspect::DailyBonusCoins), 19);
}

TEST_F(Vip, TheScoreOfTheLatestCallCountsWheneverItIsShown)
{
    logIn();
    auto earlier = read<BasicUser>(wire("386", {{"vipScore", 10}}));
    auto later = read<BasicUser>(wire("386", {{"vipScore", 20}}));
    for (auto [shown, score] : {std::pair{earlier, 10}, {later, 20}, {earlier, 20}}) {
        vip->takeScoreOf(shown);
        EXPECT_EQ(user->user->vipScore, score);
    }
}

TEST_F(Vip, TablesShowTheLevelsAroundThePlayers)
{
    answer["appLoginVipLevel"]["levels"] = vipLevels({0, 1, 2, 3, 4, 5});
    logIn();
    // Here a score of s means level s + 1. The columns begin with the player's level, but move
    // back at the end of the table: on level 5 of 6, four columns show levels 3 to 6. With more
    // columns than levels, all 6 are shown.
    for (auto [score, columns, first, count] : {std::tuple{0, 4, 1, 4}, {1, 4, 2, 4}, {4, 4, 3, 4}, {5, 9, 1, 6}}) {
        vip->updateScore(score);
        EXPECT_EQ(vip->findLevelsToShow(columns)->first()->levelNumber, first);
        EXPECT_EQ(vip->findLevelsToShow(columns)->size(), count);
    }
}

TEST_F(Vip, ABoostKeepsTheScoreUntilTheServerEndsIt)
{
    logIn();
    // The boost brings the score to 5000, where level 3 starts. Until it ends, neither the 10 of
    // the spin nor a task with 20 may lower it.
    vip->activateVipBoost(make<VipBoost>(5000, 1));
    spinEndsWith(450, 0, 10);
    EXPECT_EQ(vip->getUserCurrentVipLevel()->levelNumber, 3);
    EXPECT_FALSE(make<VipScoreUpdateTask>(20)->wantsToStart());

    vip->queryVipStatus();
    reply("queryVipStatus",
        wire("uFrg",
            {{"keys", Json::array({"vipScore"})},
                {"values",
                    Json::array({wire(
                        OrvixRPCObjectRepository::getOrvixId(make<DynamicNumber>()).chars(), {{"value", 30}})})}}));
    EXPECT_FALSE(vip->hasVipBoost() || vip->levelUpNotificationNeeded);
    EXPECT_EQ(user->user->vipScore, 30);
    EXPECT_EQ(run(make<VipScoreUpdateTask>(40))->completed, 1) << "no new level, no popup";
    EXPECT_EQ(user->user->vipScore, 40);
}

TEST_F(Vip, OnlyTheFirstLoginShowsAGreeting)
{
    logIn();
    answer["appLoginVipLevel"].update({{"showUpgradeMessage", true}, {"vipEnabled", false}});
    logIn(false);
    EXPECT_FALSE(vip->shouldShowVipUpgradeMessage() || vip->isEnabled());
}

// ---- Currencies, the shop and videos ----

TEST_F(Money, EachCurrencyIsStoredInItsOwnModel)
{
    for (auto* name : {"Coins", "CoinsFromDollars", "Energy", "Pearls"})
        answer["currencies"].push_back(
            wire("sQSs", {{"id", answer["currencies"].size() + 1}, {"programName", name}, {"balance", 10}}));
    logIn();
    double energy = 3;
    SharedMap::registerGet("Mirtaz.energy", {user, [&] { return energy; }});
    SharedMap::registerSet("Mirtaz.energy", {user, [&](double value) { energy = value; }});
    SharedMap::registerInvoke(
        "Mirtaz.addToEnergy", {user, [&](Ref<Array> with) { energy += with->first().toNumber(); }});
    int told = 0;
    currencies->currencyUpdated->add(user, [&] { ++told; });

    // Both kinds of coins add to the user's 5000, Energy goes through the shared map to the
    // variable above, and Pearls has its own 10. An unknown name has the balance 0 and isn't
    // reported, hence 4 updates.
    for (auto [name, balance] :
        {std::pair{"Coins", 5005}, {"CoinsFromDollars", 5010}, {"Energy", 8}, {"Pearls", 15}, {"Odd", 0}}) {
        currencies->incrementBalanceByProgramName(name, 5);
        EXPECT_EQ(currencies->getCurrencyBalance(name), balance) << name;
    }
    EXPECT_EQ(told, 4);
    EXPECT_EQ(currencies->getCurrencyById(1)->thisBalance, 10);
    EXPECT_EQ(currencies->getCurrencyById(2)->convertAmount(2), 30000);

    for (auto [name, id] : {std::pair{"Coins", 1}, {"Energy", 3}, {"Pearls", 4}, {"Shells", 5}}) {
        currencies->update(read<Currency>(wire("sQSs", {{"id", id}, {"programName", name}, {"balance", 40}})));
        EXPECT_EQ(currencies->getCurrencyById(id)->balance(), 40) << name;
    }
    EXPECT_EQ(currencies->currencies()->size(), 5);
    EXPECT_EQ(shown.back(), 40);

    // Both failures come before anything is sent, so only the deduction of 2.7 reaches the server,
    // cut to 2.
    EXPECT_THROW(currencies->deductFromBalance(3e9, "Pearls"), RangeError);
    EXPECT_THROW(currencies->deductFromBalance(1, "Odd"), Error);
    currencies->deductFromBalance(2.7, "Pearls");
    EXPECT_EQ(callsOf("deductFromBalance").size(), 1u);
    EXPECT_EQ(sent("deductFromBalance")["object"], (Json{{"currencyId", 4}, {"amount", 2}}));
}

TEST_F(Money, ACouponIsValidUntilItExpiresOrUntilTheNextLogin)
{
    answer["appLoginShopCoupon"] = wire("bJar", {{"coinsFactor", 2}, {"expiryTime", clock->now() + 1000}});
    logIn();
    auto coupon = ShopCouponPm::instance;
    EXPECT_EQ(coupon->coinsFactor(), 2);
    // At the expiry time itself the coupon no longer counts, but expiryTime() still returns that
    // time until the next login.
    clock->advance(1000);
    EXPECT_EQ(coupon->coinsFactor(), 1);
    EXPECT_EQ(coupon->expiryTime(), clock->now());
    answer.erase("appLoginShopCoupon");
    logIn(false);
    EXPECT_EQ(coupon->expiryTime(), 0);
}

TEST_F(Money, PlayersCannotAskForTheStoreWhereNothingCosts)
{
    struct Store : EmulatorPaymentsService {
        void init(Ref<List<Text>> ids) override { asked = ids; }
        void purchaseProduct(Ref<PaymentAttempt>) override { ++sold; }
        Ref<List<Text>> asked;
        int sold = 0;
    };
    auto real = make<Store>(), free = make<Store>();
    PaymentsService::instance = real;
    EmulatorPaymentsService::instance = free;
    answer["newShop"] = wire("336",
        {{"productOffers",
            Json::array({wire("334",
                             {{"id", 1}, {"paymentType", "Purchase"}, {"currencyId", -1}, {"googlePlayProductId", "g"},
                                 {"appStoreProductId", "a"}}),
                nullptr})}});
    logIn();
    EXPECT_EQ(real->asked->items(), std::vector<Text>{"g"});

    auto attempt = make<PaymentAttempt>(ShopPm::instance->getProductOffer(1), make<PurchaseSession>());
    ShopPm::instance->performPurchase(attempt);
    EXPECT_EQ(free->sold, 1) << "the store can be asked in test environments";
    launch("production");
    // In production even an explicit request for the emulator is ignored, and the real store is
    // asked.
    attempt->purchaseSession->emulatorRequested = true;
    ShopPm::instance->performPurchase(attempt);
    EXPECT_EQ(real->sold, 1);
}

TEST_F(Money, VideosKeepToTheirLimitsAlsoAfterARestart)
{
    using Place = RewardedVideoPlacement;
    constexpr double kMinute = 60'000;
    answer["rewardedVideoDefinitions"] = {wire("keTP",
                                              {{"placement", "PeriodicBonus"}, {"maxDisplayFrequencyInMins", 30},
                                                  {"maxImpressionsPerTimePeriod", 3}, {"timePeriodInMins", 120}}),
        wire("keTP", {{"placement", "AllPlacements"}, {"maxImpressionsPerTimePeriod", 4}, {"timePeriodInMins", 600}})};
    logIn();
    double began = clock->now();
    auto nextAt = [&](Ref<Place> place) {
        return (RewardedVideoAppearancePm::instance->getVideosNextAvailabilityTime(place) - began) / kMinute;
    };
    // The videos are shown at minutes 0, 40 and 80. The first two block the next one for 30
    // minutes, until 30 and 70. The third is also the last of 3 within 120 minutes, so the next
    // must wait until the first drops out at minute 120, and not just until 110.
    for (double next : {30, 70, 120}) {
        EXPECT_TRUE(RewardedVideoAppearancePm::instance->isVideosAvailableNow(Place::PeriodicBonus));
        RewardedVideoAppearancePm::instance->onShowVideo(Place::PeriodicBonus);
        EXPECT_EQ(nextAt(Place::PeriodicBonus), next);
        clock->advance(40 * kMinute);
    }
    // This is the last of the 4 videos that all placements share in 600 minutes. Another placement
    // must therefore wait until minute 600, even after the restart.
    RewardedVideoAppearancePm::instance->onShowVideo(Place::Default);
    begin();
    logIn();
    EXPECT_EQ(nextAt(Place::ApplicationPopup), 600);

    // The first entry counts although the second can't be read: it was shown at minute 120, and 30
    // more make 150. This text replaces the four videos stored before.
    store()->write("RewardedVideoAppearances",
        Text(R"({"appearances": [{"placement": "PeriodicBonus", "time": )") + clock->now()
            + R"(}, {"placement": "Odd"}]})");
    begin();
    logIn();
    EXPECT_EQ(nextAt(Place::PeriodicBonus), 150);
    EXPECT_NE(logged().find("Failed to Read appearances from cookie"), std::string::npos);
}

// ---- Reports ----

TEST_F(Reports, EventsHaveAllTheirFieldsAndThePlayersId)
{
    RedshiftEventPm::instance->logEvent(make<RedshiftEvent>("early"));
    EXPECT_NE(logged().find("Could not send message early"), std::string::npos);
    logIn();
    auto event = make<RedshiftEvent>("many")->logNumber(1e12)->logNumber(NaN);
    for (int i = 1; i <= 11; ++i)
        event->logString(Text::of(i));
    RedshiftEventPm::instance->logEvent(event);
    Json json = sent("logEvent");
    // The size is checked first, because [] adds a missing name with a null value. The NaN arrives
    // as null, like `coins`, which this test leaves unset.
    EXPECT_EQ(json.size(), 25u);
    EXPECT_EQ(json["userId"], 7);
    EXPECT_EQ(json["number1"], 1e12);
    EXPECT_EQ(json["string10"], "10");
    EXPECT_TRUE(json["number2"].is_null() && json["coins"].is_null());
}

TEST_F(Reports, ActivitiesContainWhatWasLoggedAndAreSentOnce)
{
    LobbyType::current = LobbyType::VIP;
    ClientActivityPm::staticLogClientActivity(make<ClientActivity>("Rated")->logBoolean(true)->log(nullptr));
    EXPECT_EQ(sent("logClientActivity"),
        wire("170000",
            {{"activityType", "Rated"}, {"applicationRunningTime", clock->milliseconds()}, {"roomOrLobbyId", -3},
                {"boolean1", true}, {"string1", nullptr}}));
    PlayerLoggingPm::instance()->logEvent("came");
    EXPECT_EQ(sent("logPlayerEvent")["object"], (Json{{"message", "came"}, {"domain", nullptr}}));

    int shownErrors = 0;
    GameSignals::instance->rpcError->add(user, [&] { ++shownErrors; });
    // No answer comes for five minutes, yet the activity isn't sent again and no error is
    // signalled.
    clock->advance(300'000);
    EXPECT_EQ(callsOf("logClientActivity").size(), 1u);
    EXPECT_EQ(shownErrors, 0);

    auto stats = make<TimedFeatureStats>("work")->createClientActivity();
    EXPECT_EQ(stats->number2, -1);
    EXPECT_EQ(stats->number5, 2147483647);
    EXPECT_EQ(read<ABTestResult>(wire("50", {{"chosenGroup", "B"}}))->chosenGroup, ABTestGroup::B.ref());
    EXPECT_FALSE(read<ABTestResult>(wire("50", {{"chosenGroup", "C"}}))->chosenGroup);
}

TEST(Versions, CompareByTheirParts)
{
    // Each part takes three digits: 3.10.2 becomes 3 * 1000000 + 10 * 1000 + 2. A part that is
    // missing or not a number counts as 0, and spaces are ignored.
    for (auto [text, number] : {std::pair{"3.10.2", 3010002}, {"3.x.1", 3000001}, {" 4 . 1", 4001000}, {"", 0}})
        EXPECT_EQ(MobileVersionHelper::versionToNumberVersion(text), number) << text;
    EXPECT_TRUE(MobileVersionHelper::isVersionGreater("3.10.0", "3.9.9"));
}

using Content = Models;

TEST_F(Content, IsKeptByPriorityAndReplacedKindByKind)
{
    auto asset = [](int id, const char* type, double priority, bool fits = true) {
        return wire("406",
            {{"id", id}, {"programName", "asset" + std::to_string(id)}, {"assetType", type}, {"priority", priority},
                {"landscapeSupported", fits}, {"portraitSupported", fits}});
    };
    // The lists leave out content that doesn't support the orientation of the stage, so the test
    // sets one. Asset 4 supports neither orientation and is missing from them despite its priority
    // of 99.
    StageHelper::record().setStatic("_deviceOrientation", StageOrientation::Portrait.ref());
    auto content = DynamicAssetsPm::instance;
    auto ids = [&](Ref<DynamicAssetType> type = nullptr) {
        std::vector<double> all;
        for (auto each : content->getDynamicAssets(type))
            all.push_back(each->id);
        return all;
    };
    answer["dynamicAssets"] = {asset(1, "SalePopup", 1), asset(2, "SalePopup", 10), nullptr, asset(3, "ShopPopup", 5),
        asset(4, "SalePopup", 99, false)};
    logIn();
    EXPECT_EQ(ids(), (std::vector<double>{2, 3, 1}));
    EXPECT_EQ(content->getDynamicAsset(DynamicAssetType::SalePopup)->id, 2);
    EXPECT_EQ(content->getDynamicAssetByProgramName("asset4"), content->getDynamicAssetById(4));
    EXPECT_TRUE(content->getDynamicAssetById(4)) << "the content is known even if it doesn't fit the screen";
    EXPECT_FALSE(content->showDynamicAssetPopupIfExists(DynamicAssetType::HappyHour));
    EXPECT_EQ(ApplicationAssetActivityPm::instance->nextRunningNumber(), 1);

    // Both new assets are of the kind SalePopup, so they replace 1 and 2, while the ShopPopup 3
    // stays. The priorities 7, 5 and 2 then give the order 6, 3, 5.
    content->updateNewSegmented(make<List<Ref<DynamicAsset>>>(
        std::vector{read<DynamicAsset>(asset(5, "SalePopup", 2)), read<DynamicAsset>(asset(6, "SalePopup", 7))}));
    EXPECT_EQ(ids(), (std::vector<double>{6, 3, 5}));
    EXPECT_EQ(ids(DynamicAssetType::ShopPopup), (std::vector<double>{3}));

    // A login replaces content of all kinds, so nothing is left if the answer has no list. The
    // running number isn't reset by the login.
    answer.erase("dynamicAssets");
    logIn(false);
    EXPECT_TRUE(ids().empty());
    EXPECT_EQ(ApplicationAssetActivityPm::instance->nextRunningNumber(), 2);
}
