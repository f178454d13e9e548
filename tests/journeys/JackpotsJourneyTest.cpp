/*
 * Plays the jackpots of the slot rooms and the lobby: fire jackpots, the jackpot of stars, lingo,
 * and one that grows with the clock. A test puts the next rewards, stars or letters into
 * game.player, spins, and follows the presentation until the next spin is possible. Most prizes
 * exist twice, in the server's balance and in the client's, and the checks are about when the
 * client adds them and that it does so once. Presentations are also interrupted by keys, by
 * leaving the room or by stale answers. Changes to game.player have to be made before the spin or
 * the visit that should see them.
 */
#include "tests/journeys/SlotJourney.h"

#include "GameSignals.h"
#include "sample/server/handlers/Economy.h"

#include "sample/server/handlers/MiniGames.h"

#include "common/gui/GuiUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/promotion/RewardPayloads.h"
#include "data/slot/SpinResponse.h"
#include "data/slot/SymbolId.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/NewTotalBetManager.h"
#include "pm/ProgressiveJackpotsPm.h"
#include "pm/RaraJackpotTrackingPm.h"
#include "pm/RaraJackpotsPm.h"
#include "pm/SlotRoomLingoJackpotPm.h"
#include "pm/TimeProgressiveJackpotPm.h"
#include "pm/UserPm.h"
#include "rpc/serialization/JSONObject.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/featurebar/FeatureBarViewManager.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/polling/DataPollingRequest.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardWinTask.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotViewManager.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotWinTask.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/starjackpot/RaraJackpotDataView.h"
#include "v00/ui/slot/starjackpot/RaraJackpotParts.h"
#include "v00/ui/slot/starjackpot/SlotRoomRaraJackpotPm.h"

#include "v00/ui/slot/features/firejackpot/DefaultFireJackpotZedHelper.h"

using sample::Json;

namespace {

constexpr const char* kWinLabel = "winAmountPanel/winAmountLabel";
// The id of the main fire jackpot. It is also part of the names of its symbols, and the second
// jackpot has the next id.
constexpr int kFire = 901;

struct Jackpots : SlotJourney {
    // Enters a machine after start(). In between, the test can still change the player.
    void goTo(const std::string& key)
    {
        enter(key);
        closePopups();
        listen();
    }
    static double bet() { return NewTotalBetManager::instance->totalBet(); }
    // The bet moves one step per turn. The wanted value must be one of the machine's steps, or the
    // loop swings around it until the 20 steps are used up and the check fails.
    void setBet(double wanted)
    {
        for (int steps = 0; bet() != wanted && steps < 20; ++steps)
            turn([&] {
                bet() < wanted ? SlotMachinePm::instance->changeBetUp() : SlotMachinePm::instance->changeBetDown();
            });
        ASSERT_EQ(bet(), wanted);
    }
    // Waits for the next spin. The win must have been paid once by then, without asking the server for the balance.
    void expectPaidOnce()
    {
        // Counted before waiting, to compare with the count at the end.
        int asked = server.timesAsked("userFacade.getUserBalance");
        waitUntil("the next spin", [&] { return canTap("_spinButton"); });
        waitUntilAtRest(20'000);
        // Equality finds a missing payment as well as a double one: a prize of 2000 that is added
        // twice would leave the client 2000 ahead of the server.
        EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());
        // If the client had fetched the balance, the numbers would agree even after a mistake in
        // its own sums.
        EXPECT_EQ(server.timesAsked("userFacade.getUserBalance"), asked);
    }
    void leaveAtOnce()
    {
        // Leaves without touching the screen, so it also works in the middle of a presentation.
        turn([] { BackToLobbyHelper::goBackWithDefaultTask(); });
        waitForLobby();
    }
};

struct FireJackpots : Jackpots {
    Json& fire() { return game.player["fireJackpots"]; }
    // An empty key stays outside the machine, for tests that look at the lobby first or prepare
    // more.
    void begin(const std::string& key = "Fish", Json changes = Json::object())
    {
        start("fire-jackpots");
        // Balance, level and jackpot settings are fixed after the start and before the machine is
        // entered.
        fire().update({{"lucky", false}, {"changes", changes}});
        game.player["user"]["balance"] = 5'000'000;
        setLevel(game, 20, 0);
        if (!key.empty())
            goTo(key);
    }
    // Queues one list of rewards for one spin and starts it without waiting for the stop. With the
    // default, the reels win nothing, so the win on display comes from the reward alone.
    void win(std::vector<std::string> rewards, const std::string& wish = "loss")
    {
        fire()["next"].push_back(rewards);
        beginSpin(wish);
    }
    double amountOf(const std::string& reward) { return numberOf("indication_" + reward + "/jackpotAmountLabel"); }
    // A jackpot is worth its seed times the bet, plus what it has gathered. At a bet of 200, a
    // seed of 200 gives 40,000. Nothing gathered counts as 0.
    double worth(const char* reward, double seed) { return bet() * seed + fire()["gathered"].value(reward, 0.); }
    // Returns the symbols on the dollar ball.
    std::string ball()
    {
        // Lists the visible symbols reel by reel without their prefix: BALL_BIG gives "BIG ", so
        // three of them give "BIG BIG BIG ".
        std::string names;
        for (auto* reel : {"0", "1", "2"})
            for (auto* name : {"BALL_SMALL", "BALL_BIG", "BALL_NOTHING"})
                if (sees(std::string("dollarBall_0/reel_") + reel + "/" + name))
                    names += std::string(name).substr(5) + " ";
        return names;
    }
    static Ref<FireJackpotViewManager> views() { return room()->slotMainStage()->fireJackpotViewManager(); }
    // Changes the settings on the view's component, so the view must already exist when this is
    // called.
    static void configure(Text key, Value value)
    {
        auto settings = views()->findJackpotViewById(kFire)->component()->getClientProperty("json_properties");
        settings.toObject()->setReflectedProperty(key, value);
    }
};

TEST_F(FireJackpots, FireJackpotsDependOnTheBetAndGrowWithEachSpin)
{
    begin("");
    waitForLobby();
    wait(4500);
    picture("a fire jackpot in the lobby");
    EXPECT_EQ(numberOf("progressiveJackpotLabel"), worth("GRAND", 200));
    // goTo() would close the announcement at once, so the steps are done one by one here.
    enter("Fish");
    waitFor("closeButton2");
    wait(600);
    picture("the fire jackpots are announced");
    closePopups();
    listen();

    // 100 is below the 200 that the MAJOR jackpot asks for, so its sign must be visible.
    setBet(100);
    wait(1500);
    EXPECT_EQ(numberOf("indication_MAJOR/minBetToQualifyLabel"), 200);
    picture("fire jackpots at a low bet");
    heard({});
    setBet(200);
    EXPECT_EQ(heard({"Indication"}), "IndicationQualified");
    EXPECT_FALSE(sees("minBetToQualifyHolder"));
    // Ten times the bet of 200; the big ball below pays eight times the bet.
    EXPECT_EQ(amountOf("MINI"), 2000);
    tap("payTableButton");
    wait(400);
    picture("the pay table of the dollar ball");
    EXPECT_EQ(numberOf("reward_BALL_BIG"), 1600);
    tap("payTable/closeButton");

    // The first round is a plain spin, the second one is followed by a respin. Two losses are
    // prepared, so that the respin has a result too.
    for (int respins = 0; respins < 2; ++respins) {
        game.player["giftOfRespins"] = respins;
        game.player["prepared"] = {"loss", "loss"};
        spin();
        waitUntilAtRest();
        wait(3000);
        // The labels are compared with the server's amounts. If the client also counted the respin
        // where the server doesn't, they would differ.
        EXPECT_EQ(amountOf("GRAND"), worth("GRAND", 200));
        EXPECT_EQ(amountOf("MAJOR"), worth("MAJOR", 50));
        EXPECT_EQ(amountOf("POT"), worth("POT", 30));
        // Three equal symbols mean a win of the ball, and must not show up without one.
        EXPECT_THAT(ball(), testing::Not(testing::MatchesRegex("(SMALL ){3}|(BIG ){3}|(NOTHING ){3}")));
    }
    // 40,000 is the seed at this bet, so 48,400 have been gathered by now.
    EXPECT_EQ(worth("GRAND", 200), 48'200 + 40'000 + 200);
    EXPECT_EQ(ApplicationFireJackpotPm::instance->getJackpotById(kFire)->highestJackpotWinSoFar, 6'450);

    // An answer that contains several results is delivered several times, but must only count once.
    auto again = make<SpinResponse>();
    // A new answer with the data of the last spin. The amount below must not grow again.
    again->fireJackpotSpinData = SlotRoomFireJackpotPm::instance->fireJackpotSpinData();
    turn([&] { SlotRoomFireJackpotPm::instance->onSpinResponse(again); });
    EXPECT_EQ(ProgressiveJackpotsPm::instance->getJackpot("FireJackpot.FIRE.GRAND")->prizeAmount, worth("GRAND", 200));

    // The dollar ball must also stop if the server refuses the spin.
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "error"}});
    allowError("");
    tap("_spinButton");
    waitFor("'OK");
    wait(1500);
    // Each name ends with a space, so three spaces mean that three symbols are shown again.
    EXPECT_EQ(std::ranges::count(ball(), ' '), 3);

    tap("'OK");
    waitForLobby();
    EXPECT_FALSE(sees("indication_POT"));
    // The factory belongs to the room and must be gone in the lobby.
    EXPECT_FALSE(FireJackpotRewardTaskFactory::instance);
}

TEST_F(FireJackpots, FireJackpotsDoNotGrowWithRespinsWhoseReelsStartLate)
{
    begin("ZavuvUze");
    game.player["prepared"] = {"X,X,X\nW2,L1,X\nX,X,X", "loss"};
    spin();
    waitUntilAtRest();
    wait(3000);
    // Proves that a respin took place. Without it, the check below would say nothing.
    EXPECT_GT(server.timesAsked("roomFacade.performSpin"), 1);
    EXPECT_EQ(amountOf("GRAND"), worth("GRAND", 200));
}

TEST_F(FireJackpots, TheJackpotSymbolIsOnlyPlacedBetweenSmallSymbols)
{
    // Returns the class of the art behind a symbol. The same jackpot uses wide art in one machine
    // and square art in the other.
    auto linkageOf = [](Text name) { return SymbolBitmapRepository::getInstance()->getSymbolDefinition(name)->fqdn; };
    begin("VezirUV");
    EXPECT_EQ(linkageOf("ZED_901_"), "com.orvanta.slot.firejackpot.Zed_Wide");
    goTo("Fish");
    EXPECT_EQ(linkageOf("ZED_901_.D.3"), "com.orvanta.slot.firejackpot.Zed_Square");
    auto zed = SymbolId::getByName("ZED_901_");
    // The free spins have strips of their own, which need the symbol as well.
    for (auto* set : {"MainGame", "FreeSpins"})
        for (auto strip : room()->getReelStripes(set)->strips)
            EXPECT_TRUE(strip->contains(zed)) << set;

    // Reel 3 has no art for the symbol, so the symbol must not be on its strip.
    auto linkages = make<Record>();
    for (auto* reel : {"reel_0", "reel_1", "reel_2", "reel_4"})
        linkages->set(reel, "com.orvanta.slot.firejackpot.Zed_Wide");
    configure("reelLinkages", linkages);
    auto jackpot = SlotRoomFireJackpotPm::instance->getFireJackpotById(kFire);
    // The strips below are made for single symbols, not for stacks.
    jackpot->hasStackedZedSymbol = false;
    auto strips = make<List<Ref<SymbolList>>>();
    // One strip per reel, each pattern repeated 20 times. They contain no pairs, a single symbol,
    // a jackpot symbol already, too little art, and pairs.
    for (auto* pattern : {"H1 H2 H3 H4", "H1", "H1 H1 X ZED_901_", "H1 H2", "H1 H1 H2 H3 H3"}) {
        strips->push(make<SymbolList>());
        for (int times = 0; times < 20; ++times)
            for (auto& name : Text(pattern).split(" "))
                strips->last()->push(SymbolId::getByName(name));
    }
    turn([&] {
        auto helper = make<DefaultFireJackpotZedHelper>(jackpot);
        // The symbols must be in the repository before the strips are filled with them.
        helper->createSymbolsAndAddToRepository(5);
        helper->createNewReelStripeCollection(make<ReelStripeCollection>(strips, "Test"), 2.5);
    });
    std::vector<int> added;
    for (int reel = 0; reel < 5; ++reel)
        added.push_back(int(std::ranges::count(strips[reel]->items(), SymbolId::getByName(Text("ZED_901_") + reel))));
    // The first strip has 80 symbols and gets 8, the last one has 100 and gets 10. The second
    // consists of H1 alone, the third already had the symbol, and the fourth lacks the art, so
    // these get none.
    EXPECT_THAT(added, testing::ElementsAre(8, 0, 0, 0, 10));
    // In "H1 H1 H2 H3 H3" the new symbols must come right before H2. Anywhere inside a pair, they
    // would tear it apart.
    for (int line = 0; line < strips[4]->size(); ++line)
        if (strips[4][line]->symbolName == "ZED_901_4")
            EXPECT_THAT(strips[4][line + 1]->symbolName.str(), testing::AnyOf("H2", "ZED_901_4"));
}

TEST_F(FireJackpots, EachKindIsPresentedAndPaidOnce)
{
    begin();
    setBet(200);
    win({"MINI"});
    waitForStop();
    pictures("a multiple of the bet", 6, 250);
    expectPaidOnce();
    EXPECT_EQ(heard({"BetFactorWin"}), "BetFactorWin");
    EXPECT_EQ(numberOf(kWinLabel), 2000);

    win({"BALL_BIG"});
    // The number runs up, so the test waits for its final value of 8 * 200.
    waitUntil("the end of the count", [&] { return sees("winMessage") && numberOf("winMessage") == 1600; });
    picture("the dollar ball wins");
    EXPECT_EQ(ball(), "BIG BIG BIG ");
    expectPaidOnce();
    // A ball that wins nothing is also sent as a reward, and must settle on three equal symbols
    // without upsetting the balance.
    win({"BALL_NOTHING"});
    waitForStop();
    expectPaidOnce();
    EXPECT_EQ(ball(), "NOTHING NOTHING NOTHING ");

    // The last number is what the winning spin itself adds to the jackpot before it is paid.
    for (auto [reward, seed, addition] : {std::tuple{"GRAND", 200, 100}, {"MAJOR", 50, 50}}) {
        SCOPED_TRACE(reward);
        // Calculated before the spin, because the win empties what has been gathered.
        double prize = worth(reward, seed) + addition;
        win({reward}, "win");
        waitForStop();
        pictures(std::string("the jackpot ") + reward, 9, 400);
        waitUntil("the end of the count", [&] { return sees("rewardArt") && numberOf("winAmountLabel") == prize; });
        picture(std::string("the popup of ") + reward);
        // Until the player collects, the panel keeps showing the prize and the balance lacks
        // exactly this prize.
        EXPECT_EQ(amountOf(reward), prize);
        EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance() - prize);
        tap("collectButton");
        expectPaidOnce();
        wait(1200);
        // The jackpot starts again at its seed: 40,000 for GRAND and 10,000 for MAJOR.
        EXPECT_EQ(amountOf(reward), bet() * seed);
    }

    // If this reward is the whole big win, it is counted up a second time, starting at 0.
    configure("MINI_muteOnWinScale", arrayOf("Big"));
    // Makes the win of the spin equal to the reward of MINI, which is ten times 200. The listener
    // must be there before the spin and removes itself after one answer.
    GameSignals::instance->spinResponse->addOnce(
        self, [](Ref<SpinResponse> answer) { answer->roomState->getCurrentSpinResult()->winAmount = 2000; });
    win({"MINI"});
    waitForStop();
    expectPaidOnce();
    for (auto* mark : {"muteSoundByWinScale", "shouldResetTickupBeforeStarting"})
        EXPECT_EQ(room()->currentRoomState()->getCurrentSpinResult()->getLocalProperty(mark).toText(), "true");
    wait(8000);

    // This popup has no button, and closes by itself.
    win({"POT"});
    waitFor("'The pot is yours");
    wait(2200);
    picture("a popup with a package of its own");
    expectPaidOnce();

    // This reward pays through a popup of a mini-game instead of a presentation in the room.
    win({"BONUS"});
    waitUntil("the bonus game's popup", [] { return BaseMessagePopup::hasOpenModalWindow(); });
    EXPECT_EQ(heard({"MiniGameWin"}), "MiniGameWin");
    wait(1000);
    picture("a mini-game of the fire jackpot");
    closePopups();
    expectPaidOnce();
}

TEST_F(FireJackpots, ARewardThatComesAsAMiniGameIsShownOnItsPanelIfTheRoomHasOne)
{
    begin();
    setBet(200);
    int endings = 0;
    // Creates the award on the server, then hands its record to the client as JSON, without a
    // spin. The counter is a local of the test, which outlives the task that holds its address.
    auto award = [&](const std::string& reward) {
        Json record = sample::awardMiniGame(game, "FireJackpotReward", {{"fireJackpotId", kFire}, {"reward", reward}});
        endings = 0;
        turn([&] {
            auto data = OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(record.dump()));
            auto task = MiniGameTaskFactory::createMiniGamePopupOrTask("Journey", as<MiniGameData>(data));
            task->getCompleteSignal()->add(self, [count = &endings] { ++*count; });
            task->execute();
        });
    };
    for (std::string reward : {"GRAND", "Major"}) {
        SCOPED_TRACE(reward);
        award(reward);
        waitUntil("the end of the count", [&] { return sees("rewardArt") && numberOf("winAmountLabel") == 180'000; });
        // Just the reward named like a panel may change that panel. For "Major", the amount of
        // GRAND must stay as it is.
        EXPECT_EQ(amountOf("GRAND") == 180'000, reward == "GRAND");
        tap("collectButton");
        waitUntil("the end of the reward", [&] { return endings == 1; });
        expectPaidOnce();
        wait(1200);
    }
    // The reward is also paid if the player leaves the room during its presentation.
    award("GRAND");
    // Leaves while the reward is still being presented.
    wait(600);
    leave();
    waitUntilAtRest();
    // The task must report its end exactly once, even though the room is gone.
    EXPECT_EQ(endings, 1);
}

TEST_F(FireJackpots, ARewardIsPaidOnceEvenIfItsPresentationIsInterrupted)
{
    begin("VezirUV");
    // Collects the names in the order in which the rewards are completed, so a repeated or missing
    // reward shows up in the text.
    std::string order;
    SlotRoomFireJackpotPm::instance->rewardWinTaskCompletedSignal()->add(
        self, [&](Ref<FireJackpotRewardData> won) { order += won->programName.str() + " "; });

    // The player closes the popups of three rewards with keys, with or without collecting them first.
    win({"GRAND", "MAJOR", "MINI"});
    waitFor("rewardArt");
    wait(500);
    // The first popup is closed without collecting, the second one is collected, and a key of the
    // phone's kind closes what follows. The payment must be the same in each case.
    press("Escape");
    waitUntilGone("rewardArt");
    tap("collectButton");
    press("AC Back");
    expectPaidOnce();
    EXPECT_EQ(std::exchange(order, ""), "GRAND MAJOR MINI ");

    // The same answer is handled again when free spins start and end, but the reward must only be shown once.
    game.player["giftOfFreeSpins"] = 1;
    win({"MINI"});
    // Queued after MINI, so it belongs to the free spin, while the line below fixes what the reels
    // show.
    fire()["next"].push_back({"BALL_SMALL"});
    game.player["prepared"].push_back("loss");
    tap("startButton");
    // "MINI " has five characters, so a longer text means that the second reward has been
    // completed.
    waitUntil("the free spin's reward", [&] { return order.size() > 5; });
    // Leaves time for a repetition to show up before the order is checked.
    wait(6000);
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(std::exchange(order, ""), "MINI BALL_SMALL ");

    // An excluded reward opens no popup, so nothing is collected here, but it must be paid and
    // reported all the same.
    configure("winPopExcludedRewards", arrayOf("GRAND"));
    win({"GRAND"});
    waitForStop();
    expectPaidOnce();
    EXPECT_EQ(order, "GRAND ");
    // Undone, because the test needs the popup of GRAND again below.
    configure("winPopExcludedRewards", arrayOf());

    // The presentation is cancelled while the reels are dimmed.
    auto won = make<PlayerProgressiveJackpotFireJackpotRewardData>();
    won->fireJackpotId = kFire, won->programName = "GRAND", won->winAmount = 500;
    // The server's balance is raised by hand, since this reward doesn't come from a spin.
    game.pay(500);
    auto show = make<FireJackpotRewardWinTask>(won);
    turn([&] { show->execute(); });
    wait(400);
    EXPECT_TRUE(sees("_reelsFrameView/dimmer"));
    // Cancelling must both remove the dimmer and pay the 500, or the balances below would differ.
    turn([&] { show->cancel(); });
    wait(400);
    EXPECT_FALSE(sees("_reelsFrameView/dimmer"));
    EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());

    // The player leaves the room, first while the popup is open, and then before the reels have stopped.
    win({"GRAND", "MAJOR"});
    waitFor("rewardArt");
    leaveAtOnce();
    waitUntilAtRest(10'000);
    goTo("VezirUV");
    win({"GRAND"});
    // Stops in the short time between the answer and the end of the reels, when the reward is
    // known but not yet shown.
    framesUntil([] { return room()->gameState() == SlotGameState::SpinningResultArrived; });
    leaveAtOnce();
    waitUntilAtRest(10'000);
}

TEST_F(FireJackpots, FireJackpotsPayWithoutTheirArt)
{
    allowError("");
    begin("Fish",
        {{"roomPakUrl", "gpu/core/jackpots/none.starpak"}, {"roomPakLazyLoading", true},
            {"roomFeatureBarLocation", "TOP_RIGHT"}});
    // The package doesn't exist, so there is no panel. A sign in the feature bar stands for it
    // until loading is given up.
    EXPECT_FALSE(sees("indication_GRAND"));
    auto sign = [] { return FeatureBarViewManager::instance()->findEntryViewByViewId(Text("FireJackpot") + kFire); };
    EXPECT_TRUE(sign());
    waitUntil("the loading sign to disappear", [&] { return !sign(); });
    // The failure of one jackpot must not stop the next one from getting its view.
    waitUntil("the second jackpot", [] { return bool(views()->findJackpotViewById(kFire + 1)->component()); });
    for (auto* reward : {"MINI", "GRAND"}) {
        win({reward});
        waitForStop();
        // The symbol is dealt even without the panel, and the reward is paid.
        EXPECT_THAT(dealt(), testing::HasSubstr("ZED_901_"));
        expectPaidOnce();
    }
}

TEST_F(FireJackpots, TheRoomPresentsARewardThatCameAsAMiniGameAndTheirTimeRunsOut)
{
    begin("DiamondStrikeDeluxe");
    auto data = make<FireJackpotRewardMiniGameData>();
    // Reuses one record for both attempts; each call replaces the reward in it.
    auto reward = [&](Ref<FireJackpotRewardData> won, Text name) {
        won->fireJackpotId = kFire, won->programName = name, won->winAmount = 77'000;
        data->rewardData = won;
        return FireJackpotRewardTaskFactory::instance->createTask(data);
    };
    // For this kind of reward the factory returns no task, so the room doesn't present it.
    EXPECT_FALSE(reward(make<BetProgressiveJackpotFireJackpotRewardData>(), "MAJOR"));
    auto task = reward(make<PlayerProgressiveJackpotFireJackpotRewardData>(), "GRAND");
    // Pays on the server first, so that the client's own payment brings both to the same balance.
    game.pay(77'000);
    turn([&] { task->execute(); });
    tap("collectButton");
    waitUntilAtRest();

    // This machine has jackpot symbols of its own. They stay on the reels, together with those of the fire jackpot.
    win({"MINI"});
    waitForStop();
    picture("two kinds of jackpot symbols");
    expectPaidOnce();

    leave();
    // Set between two visits, so that the jackpot ends while the player sits in the upright room.
    fire()["endTime"] = game.now() + 30'000;
    goTo("ZivavAVavaDuvire");
    waitFor("indication_POT");
    picture("fire jackpots in an upright room");
    waitUntilGone("indication_GRAND");
    // The machine must still work after its jackpots have disappeared.
    spin("loss");
}

TEST_F(FireJackpots, AMachineCanContainAButtonForAPromotion)
{
    begin("");
    waitForLobby();
    // Fetched before the visits, because the promotion is attached to it later on.
    auto lobbyData = ApplicationFireJackpotPm::instance->getJackpotById(kFire);
    // Both hooks must be in place before the machine is entered. This one adds a holder with the
    // jackpot's name, where the view is then expected instead of in its usual place.
    on("FireJackpotView.init", [](Ref<AspectJoinPoint>) {
        auto holder = GuiUtils::empty();
        holder->setName("fireJackpotViewHolder_FIRE");
        room()->slotMainStage()->mainRaraClip()->addChild(holder);
    });
    // Gives an existing button the name under which the view looks for its promotion button.
    on("FireJackpotView.initLoginPopupButton", [](Ref<AspectJoinPoint> point) {
        if (auto button = point->data().as<FireJackpotView>()->component()->fishRaraClip("loginPopupButton"))
            button->setName("openDynamicAssetPopupButton");
    });
    goTo("Fish");
    EXPECT_TRUE(sees("fireJackpotViewHolder_FIRE/indication_GRAND"));
    // Without a promotion, the button stays hidden.
    EXPECT_FALSE(sees("fireJackpotViewHolder_FIRE/openDynamicAssetPopupButton"));

    leave();
    // The promotion is set in the lobby, so the next visit builds its view with it.
    lobbyData->dynamicAsset = as<DynamicAsset>(OrvixRPCObjectRepository::fromJSONObject(
        JSONObject::fromString(sample::awardMiniGame(game, "Popup")["dynamicAsset"].dump())));
    goTo("Fish");
    tap("fireJackpotViewHolder_FIRE/openDynamicAssetPopupButton");
    waitUntil("the popup of the promotion", [] { return BaseMessagePopup::hasOpenModalWindow(); });
    closePopups();
}

TEST_F(Jackpots, TheChilisJackpotShowsWhatItPays)
{
    sitDown("ZuzodOvodi");
    EXPECT_EQ(numberOf("indication_MINOR/jackpotAmountLabel"), 15 * bet());
    // Seven chilis on the reels pay the MINOR jackpot, 15 times the bet.
    spin("CHILI,CHILI,CHILI CHILI,CHILI,CHILI X,X,CHILI");
    expectPaidOnce();
    wait(1000);
    picture("the jackpot of the chilis");
    EXPECT_EQ(numberOf(kWinLabel), 15 * bet());
}

// ---- The jackpot of stars ----

struct RaraJackpot : Jackpots {
    Json& rara() { return game.player["raraJackpot"]; }
    static Ref<RaraJackpotDataView> view() { return room()->slotMainStage()->raraJackpotDataView(); }
    // The states are labels such as "#Waiting" and "#Playing".
    void waitForState(const char* state)
    {
        waitUntil(state, [&] { return view()->currentViewState() == state; });
    }
    // Reads the number on the screen, not the one in the model, because the screen lags behind
    // until the stars have landed.
    double ownStars() { return numberOf("player_you/scoreLabel"); }
};

TEST_F(RaraJackpot, StarsFlyToTheBarAndOnlyThenCountForThePlayer)
{
    sitDown("Fish", "rara-jackpot");
    EXPECT_EQ(ownStars(), 41);
    // Kept for later, when it plays the part of an answer that is out of date.
    auto early = SlotRoomRaraJackpotPm::instance->getRaraJackpotData();
    double before = numberOf("scoreBar/scoreLabel");
    wait(12'000);
    // The bar fills without a spin of this player, through the stars of the others.
    EXPECT_GT(numberOf("scoreBar/scoreLabel"), before);
    EXPECT_GT(RaraJackpotsPm::instance->getRaraJackpotPrizePool(1), 1'100'000);
    picture("the jackpot of stars");

    beginSpin("loss");
    waitForReel(4);
    // The fifth reel has stopped, but the stars haven't flown yet, so the old number must still be
    // shown.
    EXPECT_EQ(ownStars(), 41);
    waitForStop();
    EXPECT_EQ(findAll("raraJackpotIndicator").size(), 3u);
    pictures("stars fly", 12, 120);
    // The spin has brought eight stars, 41 + 8 = 49.
    waitUntil("the flying stars to arrive", [&] { return ownStars() == 49; });
    Rectangle bar = boundsOf(find("starsTarget"));
    // The stars sit in other parents than the bar, so their origins are converted to the same
    // coordinates first.
    for (auto star : findAll("raraJackpotIndicator"))
        EXPECT_TRUE(bar.contains(star->localToGlobal({})));

    // A poll that was sent before the spin must not restore the older values.
    wait(4500);
    double shown = numberOf("scoreBar/scoreLabel");
    auto late = make<RaraJackpotDataResponse>();
    late->raraJackpotData = early;
    const double leader = numberOf("player_0/scoreLabel");
    auto poll = make<DataPollingResponse>();
    poll->responses->push(late);
    // One spin less than the client has made marks the poll as sent before the last spin.
    --poll->spinsAnswered;
    turn([&] {
        DataPollingService::instance->onScheduledPollingResponse(poll);
        // Makes the view take over the model's numbers now. If the poll had got through, the older
        // ones would appear.
        view()->onSendStarsToJackpotCompleted();
    });
    EXPECT_EQ(ownStars(), 49);
    EXPECT_EQ(numberOf("player_0/scoreLabel"), leader);
    // An answer that the last room has requested contains the jackpot of that room, and must be ignored.
    auto ofLastRoom = make<RaraJackpotDataResponse>();
    ofLastRoom->raraJackpotData = make<RaraJackpotData>();
    // The id of the request's room differs from that of the present room, which is how the answer
    // can be told apart.
    ofLastRoom->processOriginalRequest(make<RaraJackpotDataRequest>(room()->roomId() + 1, 7));
    turn([&] { SlotRoomRaraJackpotPm::instance->onRaraJackpotDataResponse(ofLastRoom); });
    EXPECT_EQ(SlotRoomRaraJackpotPm::instance->getRaraJackpotData()->id, early->id);
    wait(1000);
    EXPECT_GE(numberOf("scoreBar/scoreLabel"), shown);

    auto panel = as<RaraClip>(find("gameInfoPanel"));
    // The panel changes its content by itself, so each kind is waited for with plenty of time.
    for (auto* label : {"#Hint", "#Players"})
        waitUntil(label, [&] { return panel->currentLabel().startsWith(label); }, 130'000);

    tap("_RaraJackpotDataView/infoButton");
    wait(800);
    picture("how the jackpot of stars is played");
    tap("okButton");

    // The stars must not be visible in the lobby.
    rara()["next"].push_back({3, 3});
    spin("loss");
    wait(500);
    // Half a second after the stop, the stars are on their way when the room is left.
    leaveAtOnce();
    EXPECT_FALSE(sees("raraJackpotIndicator"));
}

TEST_F(RaraJackpot, ThePanelShowsTheRemainingStarsAndTheLeader)
{
    sitDown("VezirUV", "rara-jackpot");
    // The other players stop collecting, so that just the answers made below change the ranking.
    rara()["pace"] = 0;
    auto panel = as<RaraClip>(find("gameInfoPanel"));
    auto model = SlotRoomRaraJackpotPm::instance;
    // Builds an answer from the present jackpot, lets the caller change its players, delivers it
    // and waits for the hint.
    auto tell = [&](const char* hint, auto change) {
        wait(31'000);
        auto answer = make<RaraJackpotDataResponse>();
        auto held = model->getRaraJackpotData(), data = answer->raraJackpotData = make<RaraJackpotData>();
        // The list of players is copied, because change() may reorder it and the model's own list
        // must keep the old order for the comparison.
        data->id = held->id, data->targetScore = held->targetScore, data->players = held->players->copy();
        data->currentScore = 0.91 * held->targetScore;
        change(data->players->items());
        turn([&] { model->onRaraJackpotDataResponse(answer); });
        waitUntil(hint, [&] { return panel->currentLabel() == hint; }, 5000);
        wait(800);
        picture(std::string("the hint ") + (hint + 1));
        return data;
    };
    auto data = tell("#StarsLeftHint", [](auto&) {});
    EXPECT_THAT(numberOf("starsLabel") / data->targetScore,
        testing::AnyOf(testing::DoubleNear(0.5, 0.01), testing::DoubleNear(0.3, 0.01), testing::DoubleNear(0.1, 0.01)));
    // Swaps the first two players. The hint must name the one who leads now.
    data = tell("#FirstPlaceChangedHint", [](auto& players) { std::swap(players[0], players[1]); });
    EXPECT_THAT(textOf("gameInfoPanel/playerNameLabel"), testing::HasSubstr(data->players[0]->fullName.str()));
}

TEST_F(RaraJackpot, AFullJackpotIsSharedAndTheNextOneStarts)
{
    sitDown("VezirUV", "rara-jackpot-ends");
    // Nine stars are enough to fill this jackpot.
    rara()["next"] = {{9}};
    spin("loss");
    double before = game.balance();
    waitForState("#GameEnded");
    picture("the jackpot of stars is full");
    waitFor("prizeLabel");
    wait(600);
    picture("a share of the stars");
    // The share on the popup must be what the server has added to the balance.
    EXPECT_EQ(numberOf("prizeLabel"), game.balance() - before);
    // This answer was requested before the player acknowledged the jackpot. It must not show the jackpot again.
    auto late = make<EndedRaraJackpotsDataResponse>();
    late->jackpots->push(SlotRoomRaraJackpotPm::instance->getRaraJackpotData());
    turn([&] { RaraJackpotTrackingPm::instance->onEndedRaraJackpotsDataResponse(late); });
    tap("collectButton");
    waitForState("#Waiting");
    waitUntilAtRest();
    picture("before the next jackpot of stars");
    waitForState("#Playing");
    // The client has moved on to the next jackpot, where the player starts without stars.
    EXPECT_EQ(SlotRoomRaraJackpotPm::instance->requestRaraJackpotId(), 932);
    EXPECT_EQ(ownStars(), 0);

    // Other players fill the jackpot, while this player doesn't spin and falls behind.
    rara()["next"] = {{4}};
    spin("loss");
    waitUntil("the stars", [&] { return ownStars() == 4; });
    // The player has joined with four stars, and now the others fill the rest quickly. The pace is
    // set back to 0 afterwards, so that the following jackpot doesn't fill as well.
    rara()["pace"] = 200;
    waitFor("prizeLabel");
    rara()["pace"] = 0;
    wait(500);
    press("Escape");
    waitUntilAtRest();
    // A long wait, in which the result that was closed with a key must not come back.
    wait(70'000);
    EXPECT_FALSE(sees("prizeLabel"));
    // One acknowledgement for each of the two jackpots, so closing with the key has acknowledged
    // too.
    EXPECT_EQ(server.timesAsked("raraJackpotFacade.acknowledgeEndedJackpot"), 2);
}

TEST_F(RaraJackpot, EndedJackpotsAreShownAfterTheLoginAndNotPaidAgain)
{
    start("rara-jackpot-ended");
    // Two jackpots ended while the player was away. The results come one after the other, the
    // larger one first.
    for (double prize : {360'000, 120'000}) {
        waitUntil("a result", [&] { return sees("prizeLabel") && numberOf("prizeLabel") == prize; });
        tap("collectButton");
    }
    waitUntilAtRest();
    // Both must be acknowledged on the server, or the next login would show them again.
    EXPECT_TRUE(rara()["unseen"].empty());
}

// ---- Lingo ----

TEST_F(Jackpots, LingoIsWonAndStartsAgain)
{
    sitDown("Fish", "lingo-jackpot");
    EXPECT_TRUE(SharedMap::invoke("SlotRoomLingoJackpotPm.findViewByProgramName", arrayOf("LINGO")).as<RaraClip>());
    EXPECT_EQ(textOf("symbol_I/matchesLabel"), "1/2");
    spin("loss");
    EXPECT_EQ(findAll("lingoJackpotIndicator_921").size(), 2u);
    pictures("letters fly", 9, 130);
    waitForText("symbol_I/matchesLabel", "2/2");
    spin("win");
    waitForText("symbol_N/matchesLabel", "2/2");
    wait(1200);
    picture("the lingo jackpot");
    // The prize grows with the bet of the spins.
    double prize = 64'500 + bet();
    EXPECT_EQ(numberOf("winSoFarLabel"), prize);
    // The data from the login has to follow too, since the lobby uses it after the room is left.
    EXPECT_EQ(ApplicationPm::instance->applicationLoginResponse()->appLoginLingoJackpot->getJackpotById(921)->winSoFar,
        prize);

    // A respin follows the win, and must not pay it again.
    game.player["giftOfRespins"] = 1;
    beginSpin("loss");
    waitFor("collectButton");
    wait(2200);
    picture("lingo is won");
    tap("collectButton");
    // Gives the respin time to run before the payment is checked.
    wait(5000);
    expectPaidOnce();
    // After the win, the letters start again at none and the prize at 20,000.
    EXPECT_EQ(textOf("symbol_I/matchesLabel"), "0/2");
    EXPECT_EQ(numberOf("winSoFarLabel"), 20'000);

    // Wins twice more, once with a plain popup that a key closes and once with a mini-game.
    for (auto* miniGame : {"", "CurrencyAward"}) {
        SCOPED_TRACE(miniGame);
        // Nine of the ten letters are there and the next spin brings the second O, so each round
        // wins with a single spin.
        game.player["lingoJackpot"].update({{"letters", "LLIINNGGO"}, {"next", {"O"}}, {"miniGame", miniGame}});
        beginSpin("loss");
        waitUntil("the popup of the jackpot", [] { return BaseMessagePopup::hasOpenModalWindow(); });
        wait(1000);
        *miniGame ? closePopups() : press("Escape");
        expectPaidOnce();
    }

    game.player["lingoJackpot"].update({{"letters", "LLIINNGGO"}, {"next", {"O"}}, {"miniGame", ""}});
    spin("loss");
    // Leaves while the win is being presented. The room's lookup must then no longer find the
    // view.
    leaveAtOnce();
    waitUntilAtRest(10'000);
    EXPECT_TRUE(SharedMap::invoke("SlotRoomLingoJackpotPm.findViewByProgramName", arrayOf("LINGO")).isNull());
}

TEST_F(Jackpots, LingoDisappearsWhenItEnds)
{
    sitDown("VezirUV", "lingo-jackpot-ends");
    EXPECT_TRUE(sees("symbol_L"));
    // No spin is needed for the panel to go when the time is up.
    waitUntilGone("symbol_L");
    spin("loss");
    EXPECT_FALSE(SlotRoomLingoJackpotPm::instance->isActive());

    leave();
    // Brings the ended jackpot back for the next visit, this time in a feature bar.
    game.player["lingoJackpot"].update(
        {{"endTime", game.now() + sample::kHour}, {"changes", {{"roomFeatureBarLocation", "TOP_LEFT"}}}});
    goTo("VezirUV");
    EXPECT_TRUE(sees("featureBar_TOP_LEFT/symbol_L"));
    // A time in the past, which the client learns with the answer to the next spin.
    game.player["lingoJackpot"]["endTime"] = 0;
    spin("loss");
    waitUntilGone("symbol_L", 2000);
}

// ---- Other jackpots ----

TEST_F(Jackpots, TheJackpotOfTheClockGrowsAndIsPolledOnlyWhileItIsSeen)
{
    start("clock-jackpot");
    // A rate so small that the label may stand still between two looks. The loop therefore accepts
    // equal amounts, and growth is checked at the end.
    game.player["clockJackpot"]["incrementPerSecond"] = 0.0013;
    waitForLobby();
    double before = numberOf("clockJackpot/jackpotAmountLabel"), shown = before;
    // Looks 60 times, every 50 ms, so a jump back of a moment is noticed too.
    for (int i = 0; i < 60; ++i) {
        wait(50);
        EXPECT_GE(numberOf("clockJackpot/jackpotAmountLabel"), shown) << "it never jumps back";
        shown = numberOf("clockJackpot/jackpotAmountLabel");
    }
    picture("a jackpot grows with the clock");
    EXPECT_GT(shown, before);
    // Moving the start to the present resets what has grown, so the amount must fall below the
    // first one.
    game.player["clockJackpot"]["startTime"] = game.now();
    waitUntil("the jackpot to start again", [&] { return numberOf("clockJackpot/jackpotAmountLabel") < before; }, 8000);
    EXPECT_EQ(TimeProgressiveJackpotPm::instance->jackpots()->size(), 1);
    enter("Fish");
    // In a room, nobody sees the clock's jackpot, so no request is made for it.
    EXPECT_FALSE(TimeProgressiveJackpotPm::instance->createDataPollingRequest());
}

TEST_F(Jackpots, StarsAndFireJackpotsPauseDuringAMatch)
{
    start("match-running");
    // Adds the jackpots to the player who is already in a match.
    game.enterScene("all-jackpots");
    goTo("Fish");
    wait(2000);
    // Read before the spin. The jackpot is visible during a match, but must not grow.
    double grand = numberOf("indication_GRAND/jackpotAmountLabel");
    spin("loss");
    wait(2000);
    picture("jackpots in a match");
    EXPECT_EQ(numberOf("indication_GRAND/jackpotAmountLabel"), grand);
    EXPECT_FALSE(sees("scoreBar"));
}

TEST_F(Jackpots, TheStarJackpotCanBeReadInAnUprightMachine)
{
    device = kUprightPhone;
    start("rara-jackpot");
    goTo("ZivavAVavaDuvire");
    wait(1000);
    picture("a star jackpot in an upright machine");
    constexpr double millimetresPerInch = 25.4;
    // Converts pixels to millimetres, because legibility depends on the real size. At 254 pixels
    // per inch, 22 pixels would be 2.2 mm.
    EXPECT_GT(boundsOf(find("player_you")).height / device.pixelsPerInch * millimetresPerInch, 2.2);
    // The panel must not take its space from the reels, which keep more than 60 % of the width.
    EXPECT_GT(boundsOf(find("_reelsFrameView")).width, 0.6 * device.width);
}

TEST_F(Jackpots, AllJackpotsCanBeInOneRoom)
{
    start("all-jackpots");
    game.player["fireJackpots"].update({{"lucky", false}, {"next", {{"MINI"}}}});
    game.player["lingoJackpot"]["next"] = {"I", "", ""};
    game.enterScene("leaderboards");
    int living = 0;
    // Three visits show whether a room leaves objects behind. The first ones may create things
    // that are kept, so just the last two are compared.
    for (int visit = 0; visit < 3; ++visit) {
        goTo("Kites");
        spin("win");
        wait(4000);
        if (visit == 0)
            picture("all jackpots");
        leave();
        wait(3000);
        // Puts the new count into living and returns that of the visit before. At the third visit,
        // fewer than 100 more objects are tolerated.
        int before = std::exchange(living, livingObjects());
        if (visit == 2)
            EXPECT_LT(living, before + 100);
    }
}

} // namespace
