/*
 * Drives the animated counters with a manual clock and checks both pictures and final values.
 * Ticker digits, prize wheels and a sale countdown are filmed frame by frame. The coin tests
 * follow a win from its source clip to the balance view. There the balance exists twice: the model
 * changes immediately, and the visual value follows when the coins arrive or cannot fly. A balance
 * view is found by name, and only while its clip is on the stage.
 */
#include "tests/client/common/gui/WidgetFixture.h"

#include "common/gui/CountdownTimer.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/prizewheel/PrizeWheelSpinner.h"
#include "common/gui/ticker/TickerTextField.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/gui/tomahawk/CoinsLauncherUserBalanceView.h"
#include "common/gui/tomahawk/TopBarCoinsLauncherTask.h"
#include "ui/GameTimer.h"

// Tests the widgets that count, spin or fly, and takes pictures of them.
struct Counters : WidgetTest {
    // Takes the picture before moving the clock, so the first one shows the start and the clock
    // ends one step after the last. Pictures are named a, b, c and so on, which allows for 26 in
    // one call.
    void film(int milliseconds, int count)
    {
        for (int i = 0; i < count; ++i) {
            picture(std::string(1, char('a' + i)));
            clock->advance(milliseconds);
        }
    }
};

TEST_F(Counters, DigitsRoll)
{
    auto ticker = make<TickerTextField>(show("Ticker", 300, 120));
    ticker->setValue(998);
    ticker->tickup(1001, 5);
    // Nine steps of 50 ms make 450 ms, by which time the roll from 998 to 1001 has to be finished.
    film(50, 9);
    EXPECT_EQ(ticker->value(), 1001);
}

TEST_F(Counters, TheWheelShowsTheWinningSlice)
{
    auto clip = show("PrizeWheel", 0, 0);
    auto configuration =
        PrizeWheelSpinConfiguration::fromDynamicObject(clip->getClientProperty("json_spinConfiguration").as<MapBase>());
    auto disc = make<PrizeWheelSpinner>(clip->fishRaraClip("wheel"), 8, configuration, PrizeWheelStyle::Pizza);
    auto strip = make<PrizeWheelSpinner>(clip->fishRaraClip("strip"), 6, configuration, PrizeWheelStyle::Reel);
    // Both styles get the same start, configuration and winning slice, so one run of the clock
    // tests the round wheel and the strip together.
    for (auto spinner : {disc, strip}) {
        spinner->setSlice(0);
        spinner->startSpin();
        spinner->stopSpin(2);
    }
    // The spinners get 9 * 500 = 4500 ms to come to rest before the colors are read.
    film(500, 9);
    // The name z keeps clear of the names a to i that the film has just used.
    auto seen = picture("z");
    // The color of the winning slice, next to its number.
    EXPECT_EQ(pixelAt(seen, 125, 75), 0xf2a51d);
    EXPECT_EQ(pixelAt(seen, 290, 150), 0xf2a51d);
}

TEST_F(Counters, TheSaleEnds)
{
    // Makes the game create a timer that runs on this test's clock. The reset at the end keeps
    // that timer from the next test.
    GameTimer::record().setStatic("_instance", nullptr);
    auto sale = show("SaleEnds", 80, 60);
    CountdownTimer::installOnRaraClip(sale, GameClock::instance->nowTime() + 61000);
    // Two steps of 2000 ms leave 61 - 4 = 57 seconds. Another 58 seconds then passes the end by
    // one second.
    film(2000, 2);
    EXPECT_EQ(textOf(sale, "endTimeLabel"), "00:57");
    clock->advance(58000);
    // A step of 0 takes one picture and leaves the clock alone.
    film(0, 1);
    EXPECT_EQ(textOf(sale, "endTimeLabel"), "Sale is over");
    GameTimer::record().setStatic("_instance", nullptr);
}

// ---- Coins ----

struct FlyingCoins : Counters {
    void SetUp() override
    {
        WidgetTest::SetUp();
        // The balance is created but not put on the stage, because some tests need it hidden.
        // Tests that want coins to fly add it themselves.
        balance = RaraPakLibrary::createRaraClip("com.orvanta.widgets.Balance");
        balance->setX(150);
        balance->setY(10);
        make<CoinsLauncherUserBalanceView>(balance, "balance");
        winnings = show("Winnings", 40, 150);
    }
    // Coins fly on the layer above popups, so its child count is the number of coins in flight.
    int coinsOnScreen() { return StageHelper::getLayerChildren(StageLayer::AbovePopup)->size(); }

    Ref<RaraClip> balance, winnings;
};

TEST_F(FlyingCoins, BringAWinToTheBalance)
{
    StageHelper::addChild(balance, StageLayer::Default);
    EXPECT_EQ(textOf(balance, "userBalanceLabel"), "1,000");
    bool completed = false;
    auto task = TickupHelper::createCoinsTickupTask(5000, winnings);
    task->getCompleteSignal()->add(clock, [&] { completed = true; });
    // The task completes within 400 ms, when the model already holds 1000 + 5000 = 6000. The label
    // of the balance is read much later, after the coins have landed.
    task->execute();
    clock->advance(400);
    EXPECT_TRUE(completed) << "it does not wait for the coins";
    EXPECT_EQ(UserPm::instance->userBalanceModel(), 6000);
    // Twelve steps of 150 ms add 1800 ms, enough for the last coin to leave the screen.
    film(150, 12);
    EXPECT_EQ(textOf(winnings, "tickupLabel"), "5,000");
    EXPECT_EQ(coinsOnScreen(), 0);
    clock->advance(1000);
    EXPECT_EQ(textOf(balance, "userBalanceLabel"), "6,000");
    EXPECT_EQ(UserPm::instance->userBalanceVisual(), 6000);
}

TEST_F(FlyingCoins, FlyAsTheScreenWantsThem)
{
    StageHelper::addChild(balance, StageLayer::Default);
    auto button = winnings->getRaraClip("coinsSource");
    // One coin per frame for three frames makes three coins, hence the indexes 0 to 2 with a total
    // of 3. The initial delay of 0 lets them all arrive within 1500 ms.
    auto overrides = make<Record>(std::initializer_list<Record::Entry>{
        {"emitter.objectsPerFrame", 1}, {"emitter.frames", 3}, {"launcher.initialDelay", 0}});
    // Overrides are read from the clip that the coins start from, so they must be set before the
    // task is created.
    button->putClientProperty("json_coinsLauncher_OverrideMap", overrides);
    auto task = CoinsLauncherHelper::createDefaultTopBarCoinsLauncher(button);
    std::string arrived;
    task->launcher()->coinArrivedToTarget()->add(clock, [&](Ref<RaraClip>, int index, int total) {
        arrived += std::to_string(index) + "/" + std::to_string(total) + " ";
    });
    task->execute();
    clock->advance(1500);
    EXPECT_EQ(arrived, "0/3 1/3 2/3 ");
}

TEST_F(FlyingCoins, AreCountedEvenIfTheyCannotBeShown)
{
    StageHelper::addChild(balance, StageLayer::Default);
    auto button = winnings->getRaraClip("coinsSource");
    double coins = 1000;
    // Zero frames give no coins at all, and the second setting names a coin clip that does not
    // exist. In both cases completion must come at once and the visual balance must still follow.
    for (auto& [setting, value] :
        {std::pair<Text, Value>{"emitter.frames", 0}, {"emitter.coin", "com.orvanta.Nothing"}}) {
        button->putClientProperty("json_coinsLauncher_OverrideMap",
            Ref(make<Record>(std::initializer_list<Record::Entry>{{setting, value}})));
        UserPm::instance->addToUserBalance(500, false);
        bool completed = false;
        CoinsLauncherHelper::moveCoinsToTopBar(button, {clock, [&] { completed = true; }});
        EXPECT_TRUE(completed) << setting.view();
        clock->advance(3000);
        // The balance carries over between the rounds, so the expected value grows from 1500 to
        // 2000.
        EXPECT_EQ(UserPm::instance->userBalanceVisual(), coins += 500) << setting.view();
    }
}

TEST_F(FlyingCoins, DisappearWhenTheyAreCancelled)
{
    StageHelper::addChild(balance, StageLayer::Default);
    // The times catch the coins at different stages of their way. Cancelling must remove them
    // immediately, launch no later ones during the next 2000 ms, and never report completion.
    for (int time : {50, 400, 700, 1000}) {
        auto task = CoinsLauncherHelper::createDefaultTopBarCoinsLauncher(winnings);
        bool completed = false;
        task->getCompleteSignal()->add(clock, [&] { completed = true; });
        task->execute();
        clock->advance(time);
        EXPECT_GT(coinsOnScreen(), 0) << time;
        task->cancel();
        EXPECT_EQ(coinsOnScreen(), 0) << time;
        clock->advance(2000);
        EXPECT_EQ(coinsOnScreen(), 0) << time;
        EXPECT_FALSE(completed);
    }
    // No task is kept here, so only the restart signal can stop these coins.
    CoinsLauncherHelper::moveCoinsToTopBar(winnings);
    clock->advance(50);
    ApplicationRestartSignal::signal()->dispatch();
    clock->advance(100);
    EXPECT_EQ(coinsOnScreen(), 0) << "after a restart";
}

TEST_F(FlyingCoins, UpdateAHiddenBalanceAtOnce)
{
    bool completed = false;
    UserPm::instance->addToUserBalance(5000, false);
    // The balance is not on the stage, so there is no target to fly to. Completion is reported
    // inside the call, and the visual balance jumps to 6000.
    CoinsLauncherHelper::moveCoinsToTopBar(winnings, {clock, [&] { completed = true; }});
    EXPECT_TRUE(completed);
    EXPECT_EQ(UserPm::instance->userBalanceVisual(), 6000);

    // The next screen may be added before the last one is removed. Then coins must fly to the balance of the next
    // screen.
    StageHelper::addChild(balance, StageLayer::Default);
    completed = false;
    CoinsLauncherHelper::moveCoinsToTopBar(nullptr, {clock, [&] { completed = true; }});
    EXPECT_TRUE(completed) << "without a place to come from";
    auto next = RaraPakLibrary::createRaraClip("com.orvanta.widgets.Balance");
    auto view = make<CoinsLauncherUserBalanceView>(next, "balance");
    StageHelper::addChild(next, StageLayer::Default);
    // Removing the old balance must not clear the entry under the shared name, which belongs to
    // the newer view by now. Once that one leaves as well, the lookup gives null.
    balance->removeFromParent();
    EXPECT_EQ(CoinsLauncherUserBalanceView::getTarget("balance"), view);
    next->removeFromParent();
    EXPECT_EQ(CoinsLauncherUserBalanceView::getTarget("balance"), nullptr);
}
