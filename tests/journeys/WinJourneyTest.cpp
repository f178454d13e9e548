/*
 * Plays whole spins against the test server and compares what the player sees, such as reels, win
 * label, big win titles and balance, with what the server answered. A typical test sits down at a
 * machine, prepares the next results, spins, and waits until the game is at rest before it reads
 * the screen. The helpers share two records that listeners of the tests fill: the titles seen and
 * the number of times the reels stopped. The random player needs the second one to notice
 * progress, so its listener has to be added before the play starts.
 */
#include "tests/journeys/SpinJourney.h"

#include "GameSignals.h"
#include "data/slot/SpinRequest.h"
#include "data/slot/SpinResponse.h"
#include "sample/server/slots/Machine.h"
#include "services/slot/SlotRoomCommand.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "services/slot/messages/TournamentClosedRPCError.h"
#include "starpak/ui/RaraClip.h"
#include "tests/client/v00/ui/slot/reels/ReelChecks.h"
#include "ui/application/ErrorPopup.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"

namespace {

struct WinJourney : SpinJourney {
    // Returns an empty text while there is no title, so it can be called in each frame and in the
    // conditions of waits.
    std::string bigWinTitle()
    {
        auto title = as<RaraClip>(find("bigWin/title"));
        return title ? title->currentHashFrameLabel().str() : "";
    }

    void expectTheServersGrid()
    {
        // During free spins the server's result is read from freeSpinsData. Both places hold a
        // spinData of the same shape.
        auto& holder = room()->currentRoomState()->isFreeSpinEnabledAndHasResult() ? state()["freeSpinsData"] : state();
        sample::Json shown = sample::Json::array();
        for (auto reel : room()->getVisibleReels()) {
            shown.push_back(sample::Json::array());
            for (auto name : reel)
                shown.back().push_back(name.str());
        }
        EXPECT_EQ(shown, holder["spinData"]["spinResult"]["resultReels"]);
    }

    // Taps like an impatient player, at any moment.
    void playWildly(int spins)
    {
        static const char* const kWishes[] = {"win", "win", "loss", "Low", "Medium", "Big"};
        for (int seen = stops, goal = stops + spins, waited = 0; stops < goal && !HasFailure();) {
            // Chooses a result only at the start or right after a stop, and keeps results that are
            // still queued, such as those a test prepared before the call.
            if (waited == 0 && game.player["prepared"].empty()) {
                // 0 and 1 ask for free spins, as a prepared result or, where the machine has none,
                // as a gift. 2 to 5 give respins, and 6 to 39 pick a wish: 39 % 6 is 3, so "Low".
                // From 40 on nothing is prepared.
                int luck = game.random(100);
                if (luck < 2 && game.machine(machine).hasFreeSpins())
                    prepare({"freeSpins"});
                else if (luck < 6)
                    game.player[luck < 2 ? "giftOfFreeSpins" : "giftOfRespins"] = 2;
                else if (luck < 40)
                    prepare({kWishes[luck % 6]});
            }
            int pause = game.random(4) ? game.random(400) : game.random(2500);
            wait(pause);
            touchSomething();
            // std::exchange returns the old count, so the comparison holds if no reels stopped in
            // this turn. The added 1 keeps waited above 0 even after a pause of 0, otherwise
            // another result could be chosen for the same spin.
            waited = std::exchange(seen, stops) == stops ? waited + pause + 1 : 0;
            // A failure here leaves only this function, not the test, so the caller goes on
            // without the cleanup below.
            ASSERT_LT(waited, kPatience) << "the game is stuck\n" << screen();
        }
        prepare({});
        game.player["giftOfFreeSpins"] = game.player["giftOfRespins"] = 0;
        turn([] { SlotMachinePm::instance->stopAutoSpin(); });
        // Popups are closed on each check, because one may open at any time. canSpin alone isn't
        // enough, since a respin may still be due. The limit is longer because a row of free spins
        // may have to play out first.
        waitUntil(
            "the controls",
            [&] { return touchPopup(), isInMainGame() && canSpin() && state()["spinData"]["respinRequired"] == false; },
            10 * kPatience);
        waitUntilAtRest();
    }

    bool touchPopup()
    {
        for (auto* name : {"startButton", "closeButton", "collectButton"})
            if (auto place = placeToTap(name))
                return tapAt(*place), true;
        return false;
    }

    void touchSomething()
    {
        if (touchPopup())
            return;
        // 0 to 3 press Space, 4 starts three auto spins, 5 taps the fast play button, 6 to 13 the
        // reels, and 14 to 39 the spin button. If auto spins can't start now, 4 falls through to
        // the reels.
        int choice = game.random(40);
        if (choice < 4)
            press("Space");
        else if (choice == 4 && canSpin() && isInMainGame())
            turn([] {
                SlotMachinePm::instance->setAutoSpinsLeft(3);
                room()->signals()->spinRequest()->dispatch();
            });
        else if (auto place = placeToTap(choice == 5 ? "_fastPlayButton"
                         : choice < 14               ? "_reelsFrameView"
                                                     : "_spinButton"))
            tapAt(*place);
    }

    std::vector<std::string> titles;
    // Counted by a listener of allSlotReelsStopped. Without one, playWildly sees no progress and
    // fails after kPatience.
    int stops = 0;
};

struct WinsOn : WinJourney, testing::WithParamInterface<const char*> {};
// A suite of its own, so that it can run on more machines than WinsOn.
struct RestlessPlayerAt : WinsOn {};

} // namespace

// The last argument puts the machine into the test's name, so its name may only have letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(
    Journey, WinsOn, testing::Values("VezirUV", "Fish"), [](auto& machine) { return machine.param; });
INSTANTIATE_TEST_SUITE_P(Journey, RestlessPlayerAt, testing::Values("VezirUV", "Fish", "Kites", "Crazy"),
    [](auto& machine) { return machine.param; });

TEST_P(WinsOn, AWinOfEverySizeIsShownCountedUpAndPaid)
{
    sitDownAt(GetParam());
    std::vector<std::string> deserved;
    // A title stays for many frames, so it is recorded only when it differs from the last one.
    // This leaves the sequence of titles.
    room()->slotMainStage()->mainRaraClip()->addEventListener(
        "enterFrame", {clock, [&] {
                           if (auto title = bigWinTitle(); !title.empty() && (titles.empty() || titles.back() != title))
                               titles.push_back(title);
                       }});
    for (std::string scale : {"loss", "Low", "Medium", "MediumPlus", "Big", "Mega", "Super", "Epic"}) {
        SCOPED_TRACE(scale);
        // From Big on, a win runs through the titles of the smaller big wins first, so deserved
        // grows and isn't cleared: Super expects #Big, #Mega and #Super.
        if (scale == "Big" || !deserved.empty())
            deserved.push_back("#" + scale);
        titles.clear();
        spin(scale);
        expectTheServersGrid();
        // More titles take longer, so the pictures are spread further: 300 apart without a title,
        // 700 for Big, 1000 for Epic.
        pictures(machine + " " + scale, 16, deserved.empty() ? 300 : 600 + 100. * double(deserved.size()));
        waitUntilGone("bigWin");
        waitUntilAtRest();
        EXPECT_EQ(titles, deserved);
        EXPECT_TRUE(canSpin());
        if (scale != "loss")
            EXPECT_EQ(numberOf(kWinLabel), lastWin());
    }
}

TEST_F(WinJourney, EachTapSkipsAPartOfTheWinAndTheThirdOneSpins)
{
    sitDownAt("Fish");
    spin("Super");
    wait(550);
    tap("_spinButton");
    wait(1000);
    // After the first tap the amount is still being counted. The second tap jumps to the full win,
    // and neither of them asks for a spin.
    EXPECT_LT(numberOf("bigWin/winAmountLabel"), lastWin() / 2);

    tap("_spinButton");
    wait(700);
    EXPECT_EQ(numberOf("bigWin/winAmountLabel"), lastWin());
    EXPECT_EQ(numberOf(kWinLabel), lastWin());
    EXPECT_EQ(bigWinTitle(), "#Super");
    picture("a big win that was hurried");
    EXPECT_EQ(spinsAsked(), 1);

    prepare({"loss"});
    tap("_spinButton");
    wait(300);
    EXPECT_EQ(spinsAsked(), 2);
    EXPECT_FALSE(sees("bigWin"));
}

TEST_F(WinJourney, ABigWinFitsEveryDevice)
{
    for (auto& each : kDevices) {
        device = each;
        sitDownAt(each.width == kTablet.width ? "VezirUV" : "Fish");
        spin("Epic");
        waitUntil("the title of the epic win", [&] { return bigWinTitle() == "#Epic"; });
        wait(900);
        auto panel = boundsOf(find("bigWin/panel"));
        picture(std::string("an epic win on a ") + each.name);
        // The smaller of the left and top edges stands for both, so the three checks together keep
        // the whole panel on the screen.
        EXPECT_GE(std::min(panel.x, panel.y), 0) << each.name;
        EXPECT_LE(panel.right(), each.width) << each.name;
        EXPECT_LE(panel.bottom(), each.height) << each.name;
    }
}

TEST_F(WinJourney, PayoutsAreShownInTurnUntilTheNextSpin)
{
    sitDownAt("Fish");
    std::string order;
    // Appends the second argument of playNextWin, the index of the line. With three lines, a
    // fourth entry means that the first one has come round again.
    onHook("PayoutShoggleTask.playNextWin.after",
        [&](auto point) { order += Value(point->data().template as<Array>()[1]).toText().str(); });
    spin(kThreeLines);
    waitUntil("the first line to be shown again", [&] { return order.size() == 4; });
    EXPECT_EQ(order, "0120");
    pictures("three lines in turn", 12, 250);

    // If a spin starts while a payout is shown, the symbols become visible on the reels again.
    beginSpin("loss");
    // Entries from before the new spin don't count. After a loss the text has to stay empty, which
    // also shows that the old turns have ended.
    order.clear();
    waitUntilAtRest();
    for (auto symbol : room()->slotReelsManager()->getReelSymbols())
        EXPECT_TRUE(symbol->visible());
    EXPECT_EQ(order, "");

    // One result for each of the three auto spins. With the two spins above, this makes five.
    prepare({kThreeLines, kThreeLines, "loss"});
    turn([] {
        SlotMachinePm::instance->setAutoSpinsLeft(3);
        room()->signals()->spinRequest()->dispatch();
    });
    waitUntilAtRest(30'000);
    EXPECT_EQ(spinsAsked(), 5);
    EXPECT_TRUE(canSpin());
}

TEST_F(WinJourney, TheReelsStopThoughAListenerOfTheAnswerFails)
{
    sitDownAt("VezirUV");
    expectError("out of order");
    GameSignals::instance->spinResponse->addOnce([] { throw Error("out of order"); });
    spin("win");
    expectTheServersGrid();
    waitUntilAtRest();
}

TEST_F(WinJourney, RespinsFollowByThemselvesCostNothingAndAddUp)
{
    sitDownAt("VezirUV");
    // Only one bet is taken off, because the two respins are free.
    double balance = game.balance() - SlotMachinePm::instance->totalBet();
    game.player["giftOfRespins"] = 2;
    spin("Big");
    // Has to be read now, because lastWin changes with the respins.
    double first = lastWin();
    prepare({"loss", "Medium"});
    waitUntilAtRest();
    EXPECT_EQ(spinsAsked(), 3);
    EXPECT_EQ(shownBalance(), balance + first + lastWin());
    EXPECT_EQ(numberOf(kWinLabel), first + lastWin());
}

TEST_F(WinJourney, ResultsThatCameTogetherAreShownWithoutFurtherCalls)
{
    start();
    waitForLobby();
    std::vector<Ref<Object>> told;
    // Drives the command directly from the lobby. The messages it dispatches are collected in
    // told.
    auto command = make<SlotRoomCommand>(true);
    command->dispatchMessage = {clock, [&](Ref<Object> message) { told.push_back(message); }};
    // Makes a spin. Returns the number of the published spin in its session.
    auto spinWith = [&](Ref<SpinRequestExtraData> addOn) {
        auto message =
            make<SlotMachineSpinRequestMessage>(1, game.machine("VezirUV").roomId, 100, -1, 0, 1, nullptr, nullptr);
        if (addOn)
            message->addRequestExtraData(addOn);
        told.clear();
        turn([&] { command->onSpinRequestMessage(message); });
        waitUntil("the answer", [&] { return !told.empty(); });
        auto response = as<SpinResponse>(told.front());
        return response ? response->roomState->spinData->spinCount : 0;
    };
    std::vector<int> addOnsSent;
    SpinRequest::RequestDecoration()->add(
        clock, [&](Ref<JSONObject> request) { addOnsSent.push_back(request->asString().contains("fastPlayMode")); });
    checksBalance = false;

    game.player["giftOfRespins"] = 2;
    // One call brings the spin and its two respins, so the next two spins are answered without
    // asking. The fourth asks again, and its count starts at 1.
    EXPECT_EQ(spinWith(nullptr), 1);
    EXPECT_EQ(spinWith(make<UpdateFastPlayRequest>(true)), 2);
    EXPECT_EQ(spinWith(nullptr), 3);
    EXPECT_EQ(server.timesAsked("roomFacade.performFullSpin"), 1);
    EXPECT_EQ(spinWith(nullptr), 1);

    allowError("TOURNAMENT_CLOSED");
    server.behave(
        {{"what", "roomFacade.performFullSpin"}, {"how", "error"}, {"code", TournamentClosedRPCError::ERROR_CODE}});
    spinWith(nullptr);
    EXPECT_EQ(as<TournamentClosedRPCError>(told.back())->source, "SPIN");
    EXPECT_FALSE(ErrorPopup::isOpen());
    // There is one entry for each call, not for each spin. The setting came with the second spin,
    // which needed no call, so it is kept and sent with the call of the fourth.
    EXPECT_EQ(addOnsSent, std::vector({0, 1, 0}));
}

TEST_F(WinJourney, AnAnswerWithoutAResultIsARefusal)
{
    sitDownAt("VezirUV");
    allowError("contains no result");
    onHook("OrvixRPC.handleSuccessfulServerResponse", [](auto point) {
        auto envelope = point->data().template as<Record>()->get("orvixRPCResponse").toObject();
        if (auto answer = envelope->getReflectedProperty("data").toObject();
            answer && answer->hasReflectedProperty("roomStates"))
            answer->setReflectedProperty("roomState", nullptr);
    });
    beginSpin("loss");
    waitUntil("the error popup", [] { return ErrorPopup::isOpen(); });
    // A refused spin must not leave the controls locked.
    EXPECT_TRUE(canSpin());
    checksBalance = false;
    closePopups();
    waitForLobby();
}

TEST_P(RestlessPlayerAt, EverySpinShowsTheServersGridWhateverThePlayerTaps)
{
    sitDownAt(GetParam());
    room()->slotReelsManager()->allSlotReelsStopped()->add(clock, [&] {
        expectTheServersGrid();
        ++stops;
    });
    room()->slotMainStage()->mainRaraClip()->addEventListener(
        "enterFrame", {clock, [] {
                           // Checks the reels in each frame of a spin. After a failure it stays
                           // quiet, otherwise the same flaw could be reported frame after frame.
                           auto reels = room()->slotReelsManager();
                           if (auto view = as<SlotReelView>(reels->getSlotReelView());
                               view && !room()->gameState()->isReadyToSpin() && !HasFailure())
                               EXPECT_EQ(flawOf(view, reels->definition()), "");
                       }});
    auto objectsAfter = [&](int spins) {
        // A loss and a long wait follow each run, so that a win still being shown doesn't add
        // objects to one of the counts.
        playWildly(spins);
        spin("loss");
        wait(10'000);
        // This also counts unused objects that refer to each other, because they are only deleted when the player
        // leaves the room.
        return Lives::census();
    };
    // Create everything that is only created once, before the objects are counted.
    if (game.machine(machine).hasFreeSpins()) {
        prepare({"Big", "freeSpins"});
    } else {
        prepare({"Big", "Epic"});
        game.player["giftOfFreeSpins"] = 2;
    }
    // The declarations are evaluated from left to right, so early is counted before the second
    // run. Objects that pile up with each spin show as growth between the two.
    auto early = objectsAfter(std::min(runLength(20), 100)), late = objectsAfter(runLength(60));
    RecordProperty("spins", stops);
    EXPECT_EQ(stops, spinsAsked());
    // The symbols and texts on the screen are random, so the numbers can differ a little.
    for (auto& [name, count] : late)
        EXPECT_LT(count, early[name] + 50) << name;
    EXPECT_TRUE(canTap("betUpButton") || canTap("betDownButton"));
}

TEST_F(WinJourney, ASkippedWinIsKeptWhenTheRespinLoses)
{
    sitDownAt("VezirUV");
    game.player["giftOfRespins"] = 1;
    beginSpin("Big");
    prepare({"loss"});
    // The condition also taps on each check, to hurry the win. It ends once the respin has been
    // asked for.
    waitUntil("the respin", [&] {
        if (canTap("_spinButton"))
            tap("_spinButton");
        return spinsAsked() == 2;
    });
    waitUntilAtRest();
    // The respin itself won nothing, so the label has to show the sum of the whole row.
    EXPECT_EQ(numberOf(kWinLabel), state()["spinData"]["winSoFar"]);
}
