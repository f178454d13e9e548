// Tests the prize wheel, scratch cards, gift boxes and simple rewards.

#include "tests/journeys/MiniGameJourney.h"

#include "ApplicationRestartHelper.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/TemplateLabelHelper.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/minigame/ProductOfferMiniGames.h"
#include "data/minigame/TimeProgressiveJackpot.h"
#include "pm/CashBackPm.h"
#include "pm/InboxPm.h"
#include "pm/RewardClubPm.h"
#include "pm/TimeProgressiveJackpotPm.h"
#include "pm/XpPromotionPm.h"
#include "pm/shop/ShopCouponPm.h"
#include "pm/vip/VipLevelPm.h"
#include "services/shop/PaymentType.h"
#include "starpak/ui/DynamicTextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/hiddenobjects/HiddenObjectsManager.h"
#include "ui/hiddenobjects/HiddenObjectsObjectOnScreenTask.h"
#include "ui/minigame/AbstractMiniGameTask.h"
#include "ui/minigame/MiniGamePopup.h"

using sample::Json;

// Plays mini-games through their on-screen buttons and compares labels, art and balances with a
// result that was fixed beforehand. A round usually calls award(), taps and waits for named
// controls, and finishes with playToTheEnd() and expectSettled() before the next one begins. Where
// the wishes given to award() aren't enough, a test edits the record from sample::awardMiniGame()
// and passes it to play(), so the edits must come first. symbolIn() and sliceUnderPointer() read
// results back from the art, not from the record, which makes them independent of what the server
// sent.
struct GamesOfChance : MiniGameJourney {
    void begin(const std::string& scene = "")
    {
        start(scene);
        waitForLobby();
    }
    // The symbol is read from the current frame label without its first character. It is returned
    // as Json so that it can be compared directly with an entry of the record's symbolsOrder.
    Json symbolIn(int cell)
    {
        return as<RaraClip>(find("symbol" + std::to_string(cell) + "/symbolArt"))->currentLabel().substring(1).str();
    }
    // The slices move with the wheel, so the winning one is found by position: the slice whose art
    // has the smallest y is at the top. The result is an index from 0 to 7, and it is meaningful
    // only when the wheel rests.
    int sliceUnderPointer()
    {
        int topmost = 0;
        auto heightOf = [&](int slice) { return boundsOf(find("prize" + std::to_string(slice) + "/prizeArt")).y; };
        for (int slice = 1; slice < 8; ++slice)
            if (heightOf(slice) < heightOf(topmost))
                topmost = slice;
        return topmost;
    }
};

TEST_F(GamesOfChance, APrizeCountsOnceIfAMachineSpinsInTheBackground)
{
    start();
    waitForLobby();
    enter("VezirUV");
    // "_spinButton" belongs to the machine in the room and "spinButton" to the wheel. The hold
    // comes before the award, so the machine is already busy when the wheel appears.
    hold("_spinButton", 1000);
    award("PrizeWheel", {{"spins", 1}, {"slices", {5}}, {"bet", 20'000}});
    waitFor("spinButton");
    wait(8000);
    tap("spinButton");
    tap("collectButton");
    double highest = 0;
    // One reading could miss a short jump of the balance, so the largest of 20 readings over about
    // five seconds is kept. A shown balance below the real one leaves the maximum at 0.
    for (int i = 0; i < 20; ++i, wait(250))
        highest = std::max(highest, shownBalance() - game.balance());
    // The difference may contain the bet of the current spin, but not the prize.
    EXPECT_LT(highest, 10'000);
    tap("_spinButton");
}

TEST_F(GamesOfChance, TheWheelShowsTheServersResults)
{
    begin();
    double before = game.balance();
    // Slice 3 gives two more spins, so one initial spin is enough for three results. The counter
    // goes from 1 to 0, gains 2, and shows 1 after the second spin.
    award("PrizeWheel", {{"spins", 1}, {"slices", {3, 5, 1}}, {"multiplier", 3}, {"bet", 200}});
    waitForText("spinsLeftLabel", "1");
    tap("spinButton");
    // The counter must drop with the tap itself, before the result is known.
    EXPECT_EQ(textOf("spinsLeftLabel"), "0");
    waitFor("extraSpinsMessage");
    wait(500);
    picture("the wheel gives two spins");
    EXPECT_EQ(sliceUnderPointer(), 3);
    EXPECT_FALSE(canTap("skipButton"));
    tap("spinButton");
    waitForText("winSoFarLabel", "10,000");
    EXPECT_EQ(sliceUnderPointer(), 5);
    EXPECT_EQ(textOf("spinsLeftLabel"), "1");
    picture("the wheel");
    tap("spinButton");
    // Slices 5 and 1 bring 10,000 + 1,000 = 11,000. The label must show this sum first and then
    // the multiplied win, 3 x 11,000 = 33,000, so the order of the two waits matters.
    waitForText("winAmountLabel", "11,000");
    waitForText("winAmountLabel", "33,000");
    wait(300);
    picture("the wheel's win");
    // The win is already shown here but not yet collected, so the balance must not have moved.
    // This has to be checked before playToTheEnd().
    EXPECT_EQ(shownBalance(), before);
    playToTheEnd();
    expectSettled();

    award("PrizeWheel", {{"spins", 3}, {"slices", {1, 1, 1}}, {"multiplier", 1}, {"bet", 200}});
    // Slice 1 is worth 1,000 at this bet, so the sum grows by that much with each spin. The third
    // spin ends the wheel and is left to playToTheEnd().
    for (auto* winSoFar : {"1,000", "2,000"}) {
        tap("spinButton");
        waitForText("winSoFarLabel", winSoFar);
    }
    tap("spinButton");
    playToTheEnd();
    expectSettled();

    // The player skips the wheel, first before a spin and then during one. One result is shown, and all of them are
    // paid.
    for (bool spins : {false, true}) {
        award("PrizeWheel", {{"spins", 2}, {"slices", {2, 4}}, {"multiplier", 1}});
        if (spins)
            tap("spinButton");
        tap("skipButton");
        // Slice 2 is the first of the two results, and 35,000 is the win of both. The outcome must
        // be the same whether or not a spin was under way.
        EXPECT_EQ(sliceUnderPointer(), 2);
        waitForText("winAmountLabel", "35,000");
        playToTheEnd();
        expectSettled();
    }

    // One of the spins wins a mini-game. The following spins must still show their own prizes.
    Json early = sample::awardMiniGame(game, "PrizeWheel", {{"prize", "InboxDelivery"}});
    // Prize ids are one higher than slice indices: the ids 2, 8 and 6 are the slices 1, 7 and 5
    // expected below. The fourth spin is left to playToTheEnd().
    early.update({{"initialSpins", 4}, {"winningPrizeIds", {2, 8, 6, 2}}});
    play(early);
    for (int slice : {1, 7, 5}) {
        tap("spinButton");
        // The button can be tapped again only after the previous result is done. Reading the slice
        // earlier could catch the wheel while it turns.
        waitUntil("the result", [&] { return canTap("spinButton"); });
        EXPECT_EQ(sliceUnderPointer(), slice);
    }
    playToTheEnd({"collectButton", "spinButton"});
    expectSettled();

    // The record contains fewer results than spins.
    expectError("no prize for its spin 1");
    Json record = sample::awardMiniGame(game, "PrizeWheel", {{"spins", 1}, {"slices", {1}}});
    // Three spins now share a single result. Spins are counted from 0, so spin 0 has its prize and
    // spin 1 is the first without one, as the expected message says.
    record["initialSpins"] = 3;
    play(record);
    playToTheEnd({"collectButton", "spinButton"});
    expectSettled();
}

TEST_F(GamesOfChance, AScratchCardShowsTheServersSymbols)
{
    begin();
    // On this card symbolsOrder follows the order of scratching, not the position of the cells.
    // Cell 8 is scratched first and gets entry 0, cell 4 gets entry 1, and the stroke below gives
    // entries 2 to 4 to the cells 0 to 2.
    Json record = award("ScratcherFirstMatch"), order = record["symbolsOrder"];
    tap("symbol8/cover");
    tap("symbol4/cover");
    EXPECT_EQ(symbolIn(8), order[0]);
    EXPECT_EQ(symbolIn(4), order[1]);
    // Scratch the upper row with a single stroke.
    wait(500);
    // The stroke is as long as the distance from cell 0 to cell 2 and has no vertical part, so it
    // also crosses cell 1.
    drag("symbol0/cover", {boundsOf(find("symbol2")).x - boundsOf(find("symbol0")).x, 0}, 300);
    picture("a card is scratched");
    for (size_t cell : {0, 1, 2})
        EXPECT_EQ(symbolIn(int(cell)), order[2 + cell]);
    // The card ends as soon as the third winning symbol is visible.
    for (int opened = 5; auto* cell : {"symbol3/cover", "symbol5/cover", "symbol6/cover"}) {
        // Five cells are open before this loop. Each pass counts the winning symbols among the
        // entries shown so far, before its own cell is tapped. If the third one is entry 5, cell 3
        // can still be tapped and reveals it, and the cells 5 and 6 must then be locked.
        bool isWon = std::count(order.begin(), order.begin() + opened++, record["winningSymbol"]) == 3;
        EXPECT_EQ(canTap(cell), !isWon) << cell;
        if (!isWon)
            tap(cell);
    }
    wait(2300);
    picture("three of a kind");
    // The test never scratches cell 7. It must show the last entry once the card has uncovered the
    // rest.
    EXPECT_EQ(symbolIn(7), order[8]);
    waitFor("endPanel");
    wait(1500);
    picture("a card's win");
    EXPECT_EQ(numberOf("winAmountLabel"), record["winAmount"]);
    playToTheEnd();
    expectSettled();

    order = award("ScratcherScratchAll")["symbolsOrder"];
    tap("symbol5/cover");
    wait(600);
    picture("a card with a button for all");
    tap("scratchAllButton");
    // Unlike on the card above, the entries here belong to fixed cells: cell 5 was scratched first
    // and still shows entry 5, not entry 0.
    for (size_t cell = 0; cell < 9; ++cell)
        EXPECT_EQ(symbolIn(int(cell)), order[cell]);
    playToTheEnd();
    expectSettled();

    // The art of this card shows no flying coins.
    award("ScratcherScratchAll");
    waitFor("scratchAllButton");
    // The property has to be set while the card is still open, before playToTheEnd() reaches the
    // win. The popup opened last is the card's.
    turn([] {
        as<MiniGamePopup>(BaseMessagePopup::getOpenedModalWindows()->last())
            ->miniGameTask()
            ->mainView()
            ->putClientProperty("coinsLauncher", false);
    });
    playToTheEnd({"endPanel/collectButton", "scratchAllButton"});
    expectSettled();
    // Without flying coins the shown balance must still arrive at the real one.
    EXPECT_EQ(shownBalance(), game.balance());

    // This card doesn't contain enough winning symbols.
    record = sample::awardMiniGame(game, "ScratcherFirstMatch");
    record["matchCountToWin"] = 4;
    play(record);
    // No win locks the card early, so all nine cells can be tapped, and the card has to end after
    // the last of them.
    for (int cell = 0; cell < 9; ++cell)
        tap("symbol" + std::to_string(cell) + "/cover");
    playToTheEnd();
    expectSettled();
}

TEST_F(GamesOfChance, GiftBoxesContainTheServersPrizesInTheirOrder)
{
    begin();
    auto pick = [&](int box) { tap("box" + std::to_string(box) + "/button"); };
    // Prizes are handed out in the order of opening, whichever box is chosen: box 6 gets the first
    // entry, box 1 the second and box 3 the third. The remaining five entries are left for the
    // five closed boxes.
    award("PickAndWin",
        {{"initialPicks", 2},
            {"picks", Json::parse(R"([["Win", 5], ["PlusPick", 1], ["MultiplierUp", 2], ["Terminator", 3], ["Win", 1],
                ["Win", 1], ["MiniGame", 1], ["Win", 1]])")}});
    pick(6);
    EXPECT_EQ(textOf("picksLeftLabel"), "1");
    waitForText("winLabel", "5,000");
    pick(1);
    // The pick is used up at once, and the extra one from the box is added only afterwards. The
    // label therefore shows 0 before it returns to 1.
    EXPECT_EQ(textOf("picksLeftLabel"), "0");
    waitForText("picksLeftLabel", "1");
    pick(3);
    wait(400);
    picture("a gift box is opened");
    // The multiplier starts at 1 and rises by 2 to X3, which turns the base win of 5,000 into
    // 15,000.
    waitForText("multiplierLabel", "X3");
    wait(2400);
    picture("what the other boxes held");
    waitForText("totalWinLabel", "15,000");
    picture("the gift boxes' win");
    EXPECT_EQ(textOf("baseWinLabel"), "5,000");
    playToTheEnd({"claimButton"});
    expectSettled();

    // One of the boxes contains another game. Its win is added, and the player can open the next box.
    award("PickAndWin", {{"prize", "TimeProgressiveJackpot"}});
    pick(0);
    pick(1);
    // This button belongs to the inner game. The changed win label then shows that the boxes are
    // back and the next pick can be made.
    tap("collectButton");
    waitForText("winLabel", "750,000");
    pick(2);
    playToTheEnd({"claimButton"});
    expectSettled();

    // This game has no win in coins, so nothing is added.
    award("PickAndWin", {{"prize", "InboxDelivery"}});
    pick(0);
    pick(1);
    tap("collectButton");
    // The win label doesn't change in this case, so the only sign that the boxes are back is that
    // the next one can be tapped.
    waitUntil("the next box", [&] { return canTap("box2/button"); });
    EXPECT_EQ(textOf("winLabel"), "0");
    pick(2);
    playToTheEnd({"claimButton"});
    expectSettled();

    // There are more picks than prizes. The boxes for which the server sends no prize can't be opened.
    allowError("no code listens to the button button");
    // Nine picks exceed both the two prizes and the eight boxes. The game has to end after the
    // second prize although picks remain, because no further box reacts.
    award("PickAndWin", {{"initialPicks", 9}, {"picks", Json::parse(R"([["Win", 5], ["Win", 1]])")}});
    pick(1);
    pick(0);
    playToTheEnd({"claimButton"});
    expectSettled();
}

TEST_F(GamesOfChance, ABonusThatOpensOnlyInARoomCountsOnce)
{
    start("bonus-card");
    waitForLobby();
    // The room's place is read while the lobby is uncovered. With answers delayed by 200 ms, the
    // tap on the room follows the claim before its answer arrives, so the bonus comes up on the
    // way into the room.
    Point room = *placeToTap("room_VezirUV");
    server.behave({{"what", "*"}, {"how", "late"}, {"ms", 200}});
    tap("claimButton");
    tapAt(room);
    waitForRoom();
    tap("scratchAllButton");
    tap("endPanel/collectButton");
    waitUntilAtRest();
}

TEST_F(GamesOfChance, AGameCanBeGivenBoughtOrClaimed)
{
    start("prize-boxes");
    game.enterScene("shop-benefits");
    game.enterScene("bonus-card");
    tap("_playIntroductionButton");
    waitFor("collectButton");
    wait(1200);
    picture("the light has chosen");
    // Both numbers must be read before the win is collected: the label disappears with the popup,
    // and the balance doesn't contain the win yet.
    double expected = shownBalance() + numberOf("winAmountLabel");
    tap("collectButton");
    waitForLobby();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), expected);

    tap("claimButton");
    tap("scratchAllButton");
    tap("endPanel/collectButton");
    waitForLobby();
    waitUntilAtRest();

    tap("shopButton");
    tap("tab1Button");
    tap("tab2_offer0/benefit0/button");
    wait(300);
    picture("an offer with benefits");
    EXPECT_EQ(textOf("benefit0/activeTimeLabel"), "1.5H");
    EXPECT_EQ(textOf("tooltipLabel"), "1.5 HOURS");
    auto benefit = as<RaraClip>(find("tab2_offer0/benefit0"));
    // 5000 minutes are about 3.47 days and are cut to whole days. 4319 minutes are one short of
    // three days, so they stay in hours, and 4319 / 60 is shown without rounding.
    for (auto [minutes, brief, full] : {std::tuple{5000, "3D", "3 DAYS"}, {60, "1H", "1 HOUR"}, {1, "1M", "1 MINUTES"},
             {4319, "71.98333333333333H", "71.98333333333333 HOURS"}}) {
        turn([&] { VipBoostMiniGame::updateFields(benefit, minutes); });
        EXPECT_EQ(textOf("benefit0/activeTimeLabel"), brief);
        EXPECT_EQ(textOf("tooltipLabel"), full);
    }
    turn([&] {
        // The template must be replaced before the number is filled in. Both placeholders receive
        // the same number, formatted with a thousands separator.
        ContainerUtils::updateSmartTextField(benefit, "tooltipLabel", "{} + {}");
        TemplateLabelHelper::updateSmartTextField(benefit, "tooltipLabel", 1200);
    });
    EXPECT_EQ(textOf("tooltipLabel"), "1,200 + 1,200");

    // Test the labels of the other kinds of benefits.
    auto definition = as<DynamicTextField>(benefit->fish("tooltipLabel"))->definition();
    // 30 days at one dollar a day, matching activeDays and dailyDollars in the record below.
    Text month = NumberFormatUtils::formatNumber(30 * UserPm::instance->getCoinsForDollars(1));
    // Each row holds a record, the name of the label that it fills, the label's authored text and
    // the expected result. 90 minutes become 1.5 hours and 2880 minutes become 2 days. The last
    // row expects its text to stay as it is.
    const std::tuple<Json, Text, Text, Text> kLabels[] = {
        {sample::wire("300017", {{"activeMinutes", 90}, {"bonusIntervalInMins", 15}}), "label_9",
            "{ts}, {TL}, {interval}", "1.5H, 1.5 HOURS, 15"},
        {sample::wire("zSKZ", {{"durationInMins", 2880}}), "durationInDaysLabel", "{x} days", "2 days"},
        {sample::wire("300010", {{"ticketAmount", 12}}), "ticketAmountLabel", "{} TICKETS", "12 TICKETS"},
        {sample::wire("300015", {{"activeDays", 30}, {"dailyDollars", 1}}), "totalCoinsLabel", "{}", month},
        {sample::wire("300015", {{"rewardClubId", 7}}), "daysLeftLabel", "no member", "no member"}};
    for (auto& [record, name, authored, shown] : kLabels)
        turn([&] {
            auto clip = GuiUtils::empty();
            // A label takes its authored text from the definition when it is made. The definition
            // is shared with the offer's own tooltip, so the text is exchanged only for this
            // moment and then put back.
            Text own = std::exchange(definition->initialText, authored);
            auto label = make<DynamicTextField>(definition, benefit->pak());
            definition->initialText = own;
            label->setName(name);
            clip->addChild(label);
            as<MiniGame>(OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(record.dump())))
                ->decorate(clip, PaymentType::Purchase);
            EXPECT_EQ(label->text(), shown);
        });

    tap("tab2_offer0/buyButton");
    waitFor("benefitsHolder");
    wait(2500);
    picture("a purchase with benefits");
    // The purchase brings several games in a row, so any of these buttons may come next until the
    // wheel shows its win.
    playUntil("the wheel's win", {"spinButton", "collectButton", "claimButton"}, [&] { return sees("winArt"); });
    EXPECT_TRUE(XpPromotionPm::instance->xpPromotion());
    tap("collectButton");
    closePopups();
    waitUntilAtRest();
}

TEST_F(GamesOfChance, RewardsReachTheirModels)
{
    begin();
    auto collect = [&](const char* kind, Json wishes = Json::object()) {
        award(kind, wishes);
        playToTheEnd();
    };
    for (auto* kind : {"VipBoost", "RewardClub", "ShopCoupon", "CashBack"})
        collect(kind);
    EXPECT_TRUE(VipLevelPm::instance->hasVipBoost());
    EXPECT_TRUE(RewardClubPm::instance->isActive(1));
    EXPECT_EQ(ShopCouponPm::instance->coinsFactor(), 2);
    EXPECT_TRUE(CashBackPm::instance->getActiveCashBackData(1));

    // The amount doesn't fit into 32 bits, and is lower than the one that is shown.
    Json record = sample::awardMiniGame(game, "CurrencyAward", {{"amount", 3e9}});
    record["awardedAmount"] = 4e9;
    play(record);
    waitForText("winAmountLabel", "4,000,000,000");
    playToTheEnd();
    // The label shows the record's 4,000,000,000, but the balance must follow what the game really
    // paid.
    EXPECT_EQ(UserPm::instance->userBalanceModel(), game.balance());

    collect("InboxDelivery", {{"featureViewType", "NoArt"}});
    // The two checks, 0.9 and 1.1 seconds after the end, enclose the moment when notifications are
    // switched on again. Longer waits here would no longer test the delay.
    wait(900);
    EXPECT_FALSE(InboxPm::instance->newMessagesNotificationEnabled());
    wait(200);
    EXPECT_TRUE(InboxPm::instance->newMessagesNotificationEnabled());
    EXPECT_EQ(InboxPm::instance->messageCount(), game.player["inbox"].size());

    award("PrizeQuestMoves", {{"quantity", 4}});
    waitForText("quantityLabel", "4");
    tap("openQuestButton");
    waitForText("movesLabel", "Moves left: 4");
    tap("closeButton");

    auto jackpot = make<TimeProgressiveJackpot>();
    // Ten seconds at 0.001 dollars each add 0.01 to the seed of 100, which gives 100.01 dollars,
    // converted into coins. A frame counts as 0.02 seconds.
    jackpot->startTime = game.now() - 10'000;
    jackpot->seed = 100;
    jackpot->incrementPerSecond = 0.001;
    double dollar = UserPm::instance->getCoinsForDollars(1, nullptr, false);
    EXPECT_NEAR(jackpot->computeCurrentValue(), 100.01 * dollar, 0.001 * dollar);
    EXPECT_NEAR(jackpot->computeIncrementPerFrame(), 0.001 * 0.02 * dollar, 1e-6);

    // After the win, the jackpot starts again, and its listeners are notified.
    double lastWin = 0;
    // The listener has to be registered before the award, or it would miss the win.
    TimeProgressiveJackpotPm::instance->registerPolling(
        "clock", {jackpot, [seen = &lastWin](Ref<TimeProgressiveJackpot> now) { *seen = now->lastWinAmount; }});
    award("TimeProgressiveJackpot", {{"amount", 600'000}});
    waitFor("collectButton");
    wait(2500);
    Rectangle button = boundsOf(find("collectButton"));
    tapAt({button.x + button.width / 2, button.y + button.height / 2});
    // The listener's value is read only after the mini-game has ended.
    waitUntil("the end of the mini-game", [&] { return endings > 0; }, 3000);
    EXPECT_EQ(lastWin, 600'000);
    EXPECT_EQ(TimeProgressiveJackpotPm::instance->getJackpotByProgramName("clock")->lastWinAmount, 600'000);

    award("FreeSpins", {{"quantity", 1500}});
    // A quantity of spins is shown without a thousands separator, unlike the coin amounts.
    waitForText("freeSpinsQuantityLabel", "1500");
    tap("playButton");
    waitForRoom();
    EXPECT_EQ(endings, 1);
    checksBalance = false;
}

TEST_F(GamesOfChance, AFeatureHasOneEntryInItsBarUntilItExpires)
{
    begin();
    award("FeatureBar", {{"opens", true}});
    tap("claimButton");
    waitFor("offer0");
    // Opening the feature from the claim button doesn't end the mini-game yet. It ends when the
    // feature's popup is closed.
    EXPECT_EQ(endings, 0);
    playToTheEnd({"closeButton"});
    // 0.1 minutes are 6 seconds, so the entry must be gone within the 7 seconds allowed below.
    // Without art there is nothing to tap, hence the empty list of buttons.
    award("FeatureBar", {{"featureViewType", "NoArt"}, {"minutes", 0.1}});
    playToTheEnd({});
    // The same kind of feature was awarded twice, but the bar must not show a second entry.
    EXPECT_EQ(findAll("openPopupButton").size(), 1);
    picture("a feature's entry");
    tap("openPopupButton");
    tap("closeButton");
    waitUntilGone("openPopupButton", 7000);

    allowError("");
    // This feature's popup has no package, and neither has its entry in the bar.
    Json record = sample::awardMiniGame(game, "FeatureBar", {{"opens", true}});
    record["dynamicAsset"].erase("url");
    play(record);
    playToTheEnd({"claimButton"});
    award("FeatureBar", {{"opens", true}, {"entryPakUrl", "gpu/core/minigames/missing.starpak"}});
    playToTheEnd({"claimButton"});
    closePopups();
    expectSettled();
}

TEST_F(GamesOfChance, HiddenObjectsPayForATapAndDoNotBlockEachOther)
{
    constexpr const char* kClaim = "hiddenObjectsFacade.claimObjectMessage";
    begin();
    allowError("");
    double before = game.balance();
    award("HiddenObjects", {{"pakUrl", "gpu/core/minigames/missing.starpak"}});
    closePopups();
    // All four objects are awarded at once and have to appear one after the other. touch() checks
    // that only one is on the screen.
    for (int i = 0; i < 4; ++i)
        award("HiddenObjects");
    auto touch = [&] {
        waitFor("hidden");
        wait(600);
        EXPECT_EQ(findAll("hidden").size(), 1);
        // The reference is kept because the next object has the same name. Searching by name again
        // could find that one and never see this one disappear.
        auto thing = find("hidden");
        tap("hidden/button");
        waitUntil("the object to disappear", [&] { return !thing->stage(); });
    };
    // The player misses the first object. The server refuses the second one. The answer to the third one arrives after
    // its animation, and the answer to the fourth one before that.
    waitFor("hidden");
    wait(1000);
    picture("a hidden object");
    for (auto* how : {"upright", "back"}) {
        turnDevice();
        wait(300);
        auto screen = picture(std::string("a hidden object: ") + how);
        // The object is measured anew after each turn, and its centre must lie within the screen's
        // new width and height.
        Rectangle hidden = boundsOf(find("hidden"));
        Rectangle stage{0, 0, double(screen->width()), double(screen->height())};
        EXPECT_TRUE(stage.contains({hidden.x + hidden.width / 2, hidden.y + hidden.height / 2})) << how;
    }
    wait(5500);
    // The first object has left without a tap by now, and a missed object must not send a claim.
    EXPECT_EQ(server.timesAsked(kClaim), 0);
    // The server's behaviour must be set before touch(), because the tap inside it sends the
    // claim.
    server.behave({{"what", kClaim}, {"how", "error"}});
    touch();
    tap("closeButton");
    server.behave({{"what", kClaim}, {"how", "late"}, {"ms", 3000}});
    touch();
    touch();
    waitUntilAtRest();
    // Only the third and fourth objects pay, 5,000 each. The one in the room below adds another
    // 5,000.
    EXPECT_EQ(shownBalance(), before + 10'000);

    enter("Fish");
    award("HiddenObjects");
    touch();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 15'000);

    // The marker is removed when the scenery is shown for the first time. Its position must still be known when the
    // scenery is shown again.
    auto scenery = GuiUtils::empty(), marker = GuiUtils::empty();
    marker->setName("hiddenObjectsMarker");
    GuiUtils::addChildAtLocation(scenery, marker, {30, 40});
    for (int time = 0; time < 2; ++time) {
        auto container = make<HiddenObjectsContainer>(scenery);
        container->init();
        EXPECT_EQ(container->markerPoint, (Point{30, 40}));
        EXPECT_FALSE(marker->parent());
    }

    award("HiddenObjects");
    waitFor("hidden");
    // A weak reference doesn't keep the view manager alive, so it shows after the restart whether
    // anything else still does. The assertion makes sure that it was alive before, since an empty
    // reference would pass the last check as well.
    Weak<Object> reveal(GuiUtils::getViewManager(as<RaraClip>(find("hidden")->parent())).as<Object>());
    ASSERT_TRUE(reveal.get());
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitForLobby();
    EXPECT_FALSE(sees("hidden"));
    livingObjects();
    EXPECT_FALSE(reveal.get());
}

TEST_F(GamesOfChance, AGameInAGameInAGameFitsAnUprightPhone)
{
    // The device has to be chosen before start(), so that the first layout is already upright.
    device = kUprightPhone;
    start("game-in-game");
    tap("spinButton");
    wait(1000);
    expectFull("sheet", "the wheel");
    waitFor("scratchAllButton");
    wait(1000);
    expectFull("sheet", "the scratch card");
    tap("scratchAllButton");
    tap("endPanel/collectButton");
    tap("box2/button");
    wait(500);
    expectFull("boxesPanel", "the gift boxes");
    // Box 2 is missing from the list because it was opened above. The loop ends when no popup is
    // left.
    playUntil("the lobby",
        {"endPanel/claimButton", "box0/button", "box1/button", "box3/button", "box4/button", "box5/button",
            "box6/button", "box7/button"},
        [] { return !BaseMessagePopup::hasOpenModalWindow(); });
    waitUntilAtRest();
    EXPECT_GT(shownBalance(), 250'000);
}
