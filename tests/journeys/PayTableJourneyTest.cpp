/*
 * Compares the pay table on the screen with the sample server's machine, with the current bet and
 * with what a spin pays, and then follows the popups of free spins. The fixture opens the table,
 * turns its pages and reads the highlighted cells, and it needs a player who is already in a room.
 * The server's machine is the measure for symbols, payouts and lines, while SlotMachinePm supplies
 * the client's bet. Some tests bypass the buttons: they dispatch signals, replace answers through
 * hooks, or put data directly into the client's room state.
 */
#include "tests/journeys/Journey.h"

#include "GameSignals.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ScriptingUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "sample/server/slots/Machine.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerPanel.h"
#include "v00/ui/slot/freespins/FreeSpinsRetriggerTask.h"
#include "v00/ui/slot/paytable/PayTableView.h"
#include "v00/ui/slot/paytable/PayTableViewMixedSymbolsHelper.h"

namespace {

struct PayTableJourney : Journey {
    void open()
    {
        tap("_payTableButton");
        waitFor("page0");
        wait(500);
    }
    void turnPage()
    {
        // Taps the centre of the last face that is found. With x = 100 and a width of 50, that is
        // x = 125.
        Rectangle last = boundsOf(findAll("face").back());
        tapAt({last.x + last.width / 2, last.y + last.height / 2});
    }
    // Returns the row of the highlighted cell on each reel.
    std::vector<int> lineShown(const std::string& clip, const sample::Machine& machine)
    {
        // The reels are the outer loop, so the rows come in the order of the reels: highlighted
        // cells 0_1, 1_0 and 2_1 give {1, 0, 1}. The result doesn't name the reels, so it only
        // matches a line of the machine if each reel has exactly one highlighted cell.
        std::vector<int> rows;
        for (int reel = 0; reel < machine.reels; ++reel)
            for (int row = 0; row < machine.rows; ++row)
                if (as<RaraClip>(find(clip + "/cell_" + std::to_string(reel) + "_" + std::to_string(row)))
                        ->currentHashFrameLabel()
                    == "#On")
                    rows.push_back(row);
        return rows;
    }
};

} // namespace

TEST_F(PayTableJourney, PayoutsAreRoundedAndShortened)
{
    start();
    waitForLobby();
    // The first entry fixes the types of the tuple, so the others can be plain braces. The cases
    // cover the edges: 0.025 * 100 = 2.5 is rounded up to 3, 750 stays as it is, 1000 is the first
    // to be shortened, and 1'234'567 keeps three decimals.
    for (auto [factor, bet, text] : {std::tuple{0.0125, 2000., "25"}, {0.5, 2500, "1.25K"}, {0, 100, "0"},
             {0.025, 100, "3"}, {7.5, 100, "750"}, {10, 100, "1K"}, {1, 1'234'567, "1.235M"}})
        EXPECT_EQ(PayTableView::payoutText(factor, bet), text);
}

TEST_F(PayTableJourney, ThePayTableShowsEverySymbolAndLine)
{
    for (auto [key, on] :
        {std::pair{"VezirUV", kPhone}, {"Fish", kDesktop}, {"Fish", kTablet}, {"ZivavAVavaDuvire", kDesktop}}) {
        device = on;
        start();
        enter(key);
        // The bet is changed before the table opens, so the payouts must follow the current bet
        // and not the one with which the room began.
        tap("betUpButton");
        open();
        auto& machine = game.machine(key);
        double bet = SlotMachinePm::instance->totalBet();
        std::set<std::string> symbols;
        std::vector<std::vector<int>> lines;
        int pages = 0;
        // The first page is visible at the beginning, so the condition is checked after turning.
        // The loop ends when the first page comes back, or after 12 pages if it never does.
        do {
            picture(std::string("the pay table of ") + key + " on the " + on.name + " " + std::to_string(++pages));
            for (int place = 0; auto& symbol : machine.symbols) {
                std::string view = "symbol_" + symbol.name;
                if (sees(view + "/imageHolder")) {
                    symbols.insert(symbol.name);
                    for (auto [count, pay] : symbol.pays)
                        EXPECT_EQ(PayTableView::payoutText(machine.payFactor(place, count), bet),
                            textOf(view + "/payFactor" + std::to_string(count) + "AppearancesLabel").c_str());
                }
                // The place is the symbol's index in the machine, which payFactor() needs. It must
                // also advance for symbols that aren't on this page.
                ++place;
            }
            // The names of the views start with line0 on each page, but the printed numbers
            // continue. If the pages before showed 10 lines, line0 must now say 11.
            for (int i = 0; sees("line" + std::to_string(i)); ++i) {
                lines.push_back(lineShown("line" + std::to_string(i), machine));
                EXPECT_EQ(numberOf("line" + std::to_string(i)), lines.size());
            }
            turnPage();
        } while (!sees("page0") && pages < 12);

        // This compares the order, too, so a line that is missing, shown twice or in the wrong
        // place fails.
        EXPECT_EQ(lines, machine.lines);
        for (auto& symbol : machine.symbols)
            EXPECT_EQ(symbols.contains(symbol.name), !symbol.isBlank) << symbol.name;
        tap("smartCloseButton");
        waitUntilGone("smartCloseButton");
    }
}

TEST_F(PayTableJourney, ThePagesCanBeTurnedAfterTurningThePhone)
{
    start();
    enter("Fish");
    open();
    tap("nextPageButton");
    // The first turn makes the phone upright and the second turns it back. The page must survive
    // both.
    for (auto* how : {"upright", "back"}) {
        turnDevice();
        wait(1000);
        auto screen = picture(std::string("the pay table on a phone that was turned ") + how);
        EXPECT_TRUE(sees("page1"));
        // The bounds are read again after each turn, because the arrows must move to the edges of
        // the new width. One pixel of rounding is allowed.
        Rectangle left = boundsOf(find("previousPageButton")), right = boundsOf(find("nextPageButton"));
        EXPECT_NEAR(left.x, 0, 1) << how;
        EXPECT_NEAR(right.x + right.width, screen->width(), 1) << how;
        // Going back and forth tries both arrows and ends on page1, which the next round expects.
        tap("previousPageButton");
        tap("nextPageButton");
    }
}

TEST_F(PayTableJourney, ALastLineHasItsOwnPage)
{
    start();
    enter("Fish");
    auto lines = SlotMachinePm::instance->defaultBetLines();
    lines->items().resize(11);
    open();
    tap("previousPageButton");
    EXPECT_EQ(numberOf("line0"), 11);
    EXPECT_FALSE(sees("line1"));
    tap("smartCloseButton");
    waitUntilGone("smartCloseButton");

    auto pageWithoutLines = [](Value point) {
        point.as<AspectJoinPoint>()->setReplacedData("com.orvanta.fish.PayTable");
    };
    // The hooks replace the answers of the pay table's code: the first names another class for the
    // page with lines, and the second says that its linkage is fine. The table must then still
    // turn to its last page, although that page has no line0.
    ScriptingUtils::subscribe("PayTableView.getPaylinesPageFqdn", {clock, pageWithoutLines});
    auto isFine = [](Value point) { point.as<AspectJoinPoint>()->setReplacedData(false); };
    ScriptingUtils::subscribe("PayTableView.isInvalidLinkage", {clock, isFine});
    open();
    tap("previousPageButton");
    EXPECT_FALSE(sees("page0") || sees("line0"));
}

TEST_F(PayTableJourney, AMixedSymbolHasThePayoutsOfItsEntry)
{
    start();
    enter("VezirUV");
    open();
    std::string high = textOf("symbol_H1/payFactor3AppearancesLabel");
    tap("nextPageButton");
    // Without this difference, the comparison at the end would succeed even if the helper did
    // nothing.
    ASSERT_NE(textOf("symbol_L1/payFactor3AppearancesLabel"), high);
    auto view = find("symbol_L1");
    // The view of L1 is renamed to play the part of a mixed symbol. The list of names starts with
    // one that the machine doesn't know, so the payouts have to come from the second entry.
    view->setName("symbol_m_H1");
    auto names = make<List<Text>>(std::vector<Text>{"Unknown", "H1"});
    make<PayTableViewMixedSymbolsHelper>(names, view->parent())->init();
    EXPECT_EQ(textOf("symbol_m_H1/payFactor3AppearancesLabel"), high);
}

TEST_F(PayTableJourney, TheReelsPayWhatThePayTableSays)
{
    start();
    enter("VezirUV");
    open();
    tap("nextPageButton");
    double promised = numberOf("symbol_L1/payFactor3AppearancesLabel");
    // std::stod() stops at the letter, so "1.25K" gives 1.25 and then 1250.
    if (textOf("symbol_L1/payFactor3AppearancesLabel").ends_with("K"))
        promised = 1000 * std::stod(textOf("symbol_L1/payFactor3AppearancesLabel"));
    press("Escape");
    waitUntilGone("smartCloseButton");

    // This is read before the spin, which changes the balance. With 10'000 coins, a bet of 100 and
    // a promise of 250, the player must end with 10'150.
    double left = game.balance() - SlotMachinePm::instance->totalBet();
    spin("X,X,X\nL1,L1,L1\nX,X,X");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), left + promised);
}

TEST_F(PayTableJourney, ThePayTableOpensOnceAndClosesWithTheRoom)
{
    device.system = "Linux";
    start();
    // The package arrives 1.5 s late, so all three requests below come while it is still loading.
    // They must open a single pay table.
    server.behave({{"what", "paytable.starpak"}, {"how", "late"}, {"ms", 1500}, {"times", 2}});
    enter("VezirUV");
    for (int i = 0; i < 3; ++i, wait(100))
        turn([] { GameSignals::instance->showPayTableRequest->dispatch(); });
    waitFor("page0");
    // This is longer than the delay, so a second pay table would have had time to appear.
    wait(2000);
    EXPECT_EQ(findAll("smartCloseButton").size(), 1u);
    tap("previousPageButton");
    EXPECT_TRUE(sees("line0"));

    press("AC Back");
    waitUntilGone("smartCloseButton");
    // The key must close the pay table but not the room. The next line also needs the room's
    // manager.
    ASSERT_TRUE(SlotRoomManager::instance);
    EXPECT_FALSE(RaraPakLibrary::getLibrary(SlotRoomManager::instance->getPakWithPath("paytable"))->isInGpu());

    device = kDesktop;
    start();
    enter("VezirUV");
    for (auto* key : {"Up", "Space"}) {
        open();
        press(key);
        waitUntilGone("smartCloseButton", 1000);
    }
    // The space key has closed the pay table above, and must not have started a spin as well.
    EXPECT_EQ(server.timesAsked("roomFacade.performSpin"), 0);
    // The player leaves right after asking for the pay table, which must not appear in the lobby.
    turn([] { GameSignals::instance->showPayTableRequest->dispatch(); });
    turn([] { BackToLobbyHelper::goBackWithDefaultTask(); });
    waitForLobby();
    EXPECT_FALSE(sees("smartCloseButton"));
}

// ---- The popups of free spins ----

TEST_F(Journey, FreeSpinsWaitForTheirStartAreCountedAndEndWithTheirTotal)
{
    for (auto on : {kPhone, kDesktop}) {
        // The platform is compared as a std::string, because comparing two C strings would compare
        // their addresses.
        bool byKey = on.platform == std::string("WINDOWS");
        device = on;
        start("free-spins");
        enter("Buffalo");
        spin();
        // Reads the server's state anew at each call, so the same key gives other values as the
        // free spins go on.
        auto free = [&](const char* key) {
            return int(game.player["rooms"]["Buffalo"]["state"]["freeSpinsData"][key]);
        };
        int won = free("spinsRemaining");
        waitFor("startButton");
        // The count must still be 0 after this time, because free spins wait for the player's
        // start.
        wait(5000);
        picture(std::string("free spins are won on the ") + on.name);
        EXPECT_EQ(textOf("spinsLeftLabel"), "0/" + std::to_string(won));
        byKey ? press("Space") : tap("startButton");

        waitForText("spinsLeftLabel", "2/" + std::to_string(won));
        picture(std::string("free spins on the ") + on.name);
        waitFor("'COLLECT", 3 * kPatience);
        // More spins were played than were won at first, so some were won again on the way, and
        // the label must count them, too.
        int all = free("totalSpinsPlayed");
        EXPECT_GT(all, won);
        EXPECT_EQ(textOf("spinsLeftLabel"), std::to_string(all) + "/" + std::to_string(all));
        // The space key closes the popup at once, without waiting until the win has been counted up.
        if (!byKey) {
            EXPECT_LT(numberOf("board/winAmountLabel"), free("winSoFar"));
            wait(2200);
            EXPECT_EQ(numberOf("board/winAmountLabel"), free("winSoFar"));
            picture("the end of free spins");
        }
        wait(500);
        byKey ? press("Space") : tap("closeButton");
        waitFor("maxBetButton");
        waitUntilAtRest();
    }
}

TEST_F(Journey, FreeSpinsThatAreWonAgainAreShownOverTheReels)
{
    start();
    enter("Fish");
    auto again = make<FreeSpinsExtraSpinsSpinResultFeature>();
    again->addition = 5;
    // The variable and the room state share one object, so the number set below also reaches the
    // client's state.
    auto data = SlotMachinePm::instance->roomState()->freeSpinsData = make<FreeSpinsData>();
    data->spinsRemaining = 5;
    auto stage = SlotRoomManager::instance->slotMainStage();
    stage->gotoFreeSpinsContinue(nullptr);
    static int completed = 0;
    auto result = make<SpinResult>();
    auto run = [&](Ref<IFreeSpinsRetriggerPanel> panel) {
        auto task = make<FreeSpinsRetriggerTask>(result, SlotRoomManager::instance->slotReelsManager(), panel);
        task->getCompleteSignal()->add([] { ++completed; });
        task->execute();
        return task;
    };

    // The first run has no extra spins in its result, and the second has them but only the
    // abstract panel. Both must complete at once, since nothing waits before the count is checked.
    run(make<FreeSpinsRetriggerPanel>());
    result->spinResultFeatures->push(again);
    run(make<AbstractFreeSpinsRetriggerPanel>());
    EXPECT_EQ(completed, 2);

    run(make<FreeSpinsRetriggerPanel>());
    waitForText("spinsLeftLabel", "0/5");
    EXPECT_EQ(textOf("spinsLabel"), "+5");
    picture("more free spins");
    waitUntilGone("spinsLabel");
    wait(100);
    EXPECT_EQ(completed, 3);

    auto cut = run(make<FreeSpinsRetriggerPanel>());
    waitFor("spinsLabel");
    // A cancelled task must remove its panel immediately and never report completion, so the count
    // stays at 3 even after 5 s.
    cut->cancel();
    EXPECT_FALSE(sees("spinsLabel"));
    wait(5000);
    EXPECT_EQ(completed, 3);
}
