/*
 * Plays whole visits to slot machines with scripted results and checks how free spins are won,
 * started, extended, interrupted, paid out and left. A test sits down at a machine, queues the
 * results of later spins with prepare(), then steps to a certain spin with playUntilSpin() or runs
 * on to the main game with playToTheEnd(). Both helpers tap the start button while they wait. The
 * JSON under "freeSpinsData" is the shared reference: expectations compare the screen with it, and
 * some tests overwrite it to create a situation, which they do before the spin that should meet
 * it.
 */
#include "tests/journeys/SpinJourney.h"

#include "common/sound/SoundDefinition.h"
#include "common/tasks/TaskSequence.h"
#include "ui/application/ErrorPopup.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

namespace {

struct FreeSpinsJourney : SpinJourney {
    // Returns a reference, so tests can change the state as well as read it. For example,
    // free()["spinsRemaining"] = 1 leaves a single free spin to be played.
    sample::Json& free() { return state()["freeSpinsData"]; }
    static Text strips() { return room()->slotReelsManager()->getSlotReelView()->currentReelStripeName(); }
    static Ref<SoundDefinition> music() { return SlotSoundPlayer::instance()->getSound("FreeSpinsBackground"); }

    // Does nothing if the name has no place to tap at the moment. That makes it usable inside the
    // conditions of waitUntil(), which are evaluated again and again while the button comes and
    // goes.
    void tapIfThere(const std::string& name)
    {
        if (auto place = placeToTap(name))
            tapAt(*place);
    }
    // The number includes the spin that won the free spins: after one paid spin, playUntilSpin(2)
    // waits for the first free spin. The count is compared for equality, so a number that has
    // already been passed is never reached. Where a test has spun before, it adds its earlier
    // count.
    void playUntilSpin(int number)
    {
        waitUntil("a free spin", [&] { return tapIfThere("startButton"), spinsAsked() == number; });
    }

    // Plays the remaining free spins, until their total win is shown.
    void playToTheEnd()
    {
        // One wait covers all the remaining spins with their wins, hence the tenfold patience. An
        // empty state alone is not enough, because the label must be on the screen before its
        // number can be read below.
        waitUntil(
            "the total win of the free spins",
            [&] {
                tapIfThere("startButton");
                return free()["spinsRemaining"] == 0 && sees("board/winAmountLabel");
            },
            10 * kPatience);
        // The label counts up, so the popup is only closed once the number has reached the total
        // in the state.
        waitUntil(
            "the end of the count", [&] { return numberOf("board/winAmountLabel") == double(free()["winSoFar"]); },
            4000);
        // A second label would mean that the end of the free spins was presented twice.
        EXPECT_EQ(findAll("board/winAmountLabel").size(), 1);
        tapIfThere("board/closeButton");
        pictures("the end of free spins in " + machine, 12, 300);
        waitUntil("the main game", [&] { return isInMainGame() && canSpin(); });
        // Being able to spin does not mean that everything has settled, so the music is only
        // checked after this.
        waitUntilAtRest();
        EXPECT_FALSE(music()->isPlaying());
    }
};

// Buffalo uses the shared popups and transitions. Fish has its own.
struct FreeSpinsOn : FreeSpinsJourney, testing::WithParamInterface<const char*> {};

} // namespace

// The key is also the last part of the test's name, as in
// Journey/FreeSpinsOn.FreeSpinsContinueAfterThePlayerWasAway/Fish. It must therefore be unique and
// consist of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(
    Journey, FreeSpinsOn, testing::Values("Buffalo", "Fish"), [](auto& machine) { return machine.param; });

TEST_P(FreeSpinsOn, FreeSpinsStartAreExtendedAndEndWithTheirTotal)
{
    sitDownAt(GetParam());
    beginSpin("freeSpins");
    pictures(machine + " free spins are won", 24, 350);
    int won = free()["spinsRemaining"];
    // Read after the winning spin has been asked for and before the first free spin. Free spins
    // cost nothing, so at the end the balance must be exactly this plus their total win.
    double balance = game.balance();
    prepare({"win", "loss", "freeSpins", "Big"});
    waitFor("startButton");
    // Nobody taps during these five seconds, and the count of requests must stay at 1: the free
    // spins wait for the player.
    wait(5000);
    EXPECT_EQ(spinsAsked(), 1);
    EXPECT_EQ(numberOf("freeSpinsLabel"), won);
    tap("startButton");

    pictures(machine + " the first free spins", 24, 400);
    EXPECT_EQ(strips(), "FreeSpins");
    EXPECT_TRUE(music()->isPlaying());
    // The fourth request is the third free spin, for which "freeSpins" was prepared above. It adds
    // new spins to those that are left.
    waitUntil("the third free spin", [&] { return spinsAsked() == 4; });
    pictures(machine + " free spins are won again", 32, 500);
    // Spins left plus spins played stays the same from spin to spin and only grows when more are
    // won: 7 left and 3 played make 10. The label ends with this sum, so the check does not depend
    // on how many have been played.
    int all = int(free()["spinsRemaining"]) + int(free()["totalSpinsPlayed"]);
    EXPECT_GT(all, won);
    EXPECT_TRUE(textOf("spinsLeftLabel").ends_with(std::to_string(all))) << textOf("spinsLeftLabel");

    playToTheEnd();
    EXPECT_EQ(spinsAsked(), 1 + int(free()["totalSpinsPlayed"]));
    EXPECT_EQ(game.balance(), balance + double(free()["winSoFar"]));
    waitUntil("the count of the last win", [&] { return numberOf(kWinLabel) == state()["spinData"]["winSoFar"]; });
    EXPECT_EQ(strips(), "MainGame");
    spin("loss");
}

TEST_P(FreeSpinsOn, FreeSpinsContinueAfterThePlayerWasAway)
{
    sitDownAt(GetParam());
    beginSpin("freeSpins");
    prepare({"Medium", "Big", "freeSpins", "win", "loss", "win"});
    // Leaves and returns up to 14 times, but stops when one free spin or none is left, so that
    // playToTheEnd() usually still has something to play. The first round takes place whatever the
    // count is.
    for (int visit = 0; visit < 14 && (visit == 0 || free()["spinsRemaining"] > 1); ++visit) {
        SCOPED_TRACE(visit);
        // Spreads the moments of leaving over the presentation: 700 ms for visit 0, 1630 for visit
        // 1, 7210 for visit 7. Then the remainder wraps around, and visit 8 waits 700 + 440 =
        // 1140.
        wait(700 + visit * 930 % 7000);
        // In the first seven rounds the start button is left alone, so the player leaves without
        // having tapped it. Later rounds tap it once if it is there.
        if (visit > 6)
            tapIfThere("startButton");
        // Rounds 2, 5, 8 and 11 begin a new session instead of going back to the lobby by
        // keyboard.
        if (visit % 3 == 2)
            startAgain();
        else
            press("Backspace", kAlt);
        waitForLobby();
        EXPECT_FALSE(sees("startButton"));
        enter(machine);
        ASSERT_TRUE(room()->currentRoomState()->isFreeSpinsEnabled());
    }
    playToTheEnd();
}

TEST_F(FreeSpinsJourney, ContinuedFreeSpinsKeepTheirBetAndRestoreThePlayersBet)
{
    sitDownAt("Fish");
    double theirs = SlotMachinePm::instance->totalBet();
    spin("freeSpins");
    playUntilSpin(3);
    // Two free spins have been asked for by now. The bet is changed at another machine, because
    // the running free spins keep their own bet.
    enter("VezirUV");
    tap("betUpButton");
    std::string own = textOf("totalBetLabel");
    enter("Fish");
    pictures("free spins are found again", 8, 300);
    EXPECT_EQ(SlotMachinePm::instance->totalBet(), theirs);
    playToTheEnd();
    // The bet was raised at VezirUV, so the player's own bet must be the higher one again when the
    // free spins are over.
    EXPECT_GT(SlotMachinePm::instance->totalBet(), theirs);
    EXPECT_EQ(textOf("totalBetLabel"), own);
}

TEST_F(FreeSpinsJourney, FreeSpinsHaveTheBetOfTheSpinThatWonThem)
{
    device = kDesktop;
    sitDownAt("Buffalo");
    std::string theirs = textOf("totalBetLabel");
    beginSpin("freeSpins");
    // Changes the bet while the winning spin is still running. The free spins must use the bet
    // with which that spin was sent, and the new bet must return after them.
    press("Up");
    std::string own = textOf("totalBetLabel");
    // If the key had no effect, both bets would be equal and the comparisons below would prove
    // nothing.
    ASSERT_NE(own, theirs);
    playUntilSpin(2);
    EXPECT_EQ(textOf("freeSpinsTotalBetLabel"), theirs);
    playToTheEnd();
    EXPECT_EQ(textOf("totalBetLabel"), own);
}

TEST_F(FreeSpinsJourney, TheBetCannotBeChangedWhileFreeSpinsAreAnnounced)
{
    device = kDesktop;
    sitDownAt("Buffalo");
    std::string own = textOf("totalBetLabel");
    auto tryToChangeIt = [&] {
        for (auto* button : {"betUpButton", "betDownButton", "maxBetButton"})
            EXPECT_EQ(as<RaraClip>(find(button))->currentHashFrameLabel(), "#Disabled") << button;
        // Repeats the attempts, so that a control which only works for a moment is caught too. A
        // change would show in the comparison of the label at the end of the test.
        for (int frames = 0; frames < 20; ++frames) {
            for (auto* button : {"betUpButton", "betDownButton", "maxBetButton"})
                tapIfThere(button);
            press("Up");
        }
    };
    beginSpin("freeSpins");
    waitUntil("the announcement", [] { return SlotView::currentView() == SlotView::FreeSpins; });
    tryToChangeIt();
    press("Backspace", kAlt);
    waitForLobby();
    enter(machine);
    ASSERT_FALSE(room()->gameState()->isReadyToSpin());
    tryToChangeIt();
    playToTheEnd();
    EXPECT_EQ(textOf("totalBetLabel"), own);
    EXPECT_TRUE(canTap("maxBetButton"));
}

TEST_P(FreeSpinsOn, FreeSpinsThatWereUsedUpOnAnotherDeviceEndWithOnePaidSpin)
{
    sitDownAt(GetParam());
    spin("freeSpins");
    prepare({"loss"});
    playUntilSpin(2);
    // The client still expects more free spins, while the state has none left. The next request,
    // the third, is therefore played as a paid spin with the result "Medium".
    free()["spinsRemaining"] = 0;
    prepare({"Medium"});
    playUntilSpin(3);
    waitUntil(
        "the main game", [&] { return tapIfThere("board/closeButton"), isInMainGame() && canSpin(); }, 10 * kPatience);
    waitUntil("the win of the paid spin", [&] { return numberOf(kWinLabel) == lastWin(); });
    waitUntilAtRest();
    // The three requests are the winning spin, one free spin and the paid one. The client must not
    // ask for another.
    EXPECT_EQ(spinsAsked(), 3);
    EXPECT_EQ(shownBalance(), game.balance());
    EXPECT_TRUE(canTap("betUpButton"));
}

TEST_F(FreeSpinsJourney, ASpinOfAScriptAfterFreeSpinsDoesNotEndThemAgain)
{
    sitDownAt("Buffalo");
    spin("freeSpins");
    free()["spinsRemaining"] = 1;
    prepare({"loss"});
    playToTheEnd();
    // Replaces the regular handling of a spin: the hook halts it, then places the bet, starts the
    // reels and sends the request itself. What the regular handler does before a spin is thus
    // skipped.
    onHook("SlotRoomManagerBase.handleRegularSpinRequest", [](Ref<AspectJoinPoint> point) {
        point->setHaltExecution(true);
        SlotMachinePm::instance->placeBet();
        room()->slotReelsManager()->startSlotSpin();
        SlotMachinePm::instance->sendSpinRequest(true);
    });
    spin("loss");
    wait(5000);
    EXPECT_TRUE(isInMainGame() && canSpin());
}

TEST_F(FreeSpinsJourney, AWinBeforeALosingRespinIsShownWithTheRespin)
{
    for (auto* key : {"Buffalo", "Derby", "Gladiator"}) {
        SCOPED_TRACE(key);
        // The count of requests continues from machine to machine, so each round needs its own
        // starting point. Relative to it, 1 is the winning spin, 2 the first free spin and 3 its
        // respin.
        int spins = spinsAsked();
        sitDownAt(key);
        beginSpin("freeSpins");
        free()["spinsRemaining"] = 2;
        game.player["giftOfRespins"] = 1;
        prepare({"Medium", "loss", "loss"});
        playUntilSpin(spins + 2);
        double balance = shownBalance();
        // The free spin has won "Medium" and the respin has just begun. Shortly after, neither the
        // panel nor the balance may show the win; it has to appear later, together with the losing
        // respin.
        playUntilSpin(spins + 3);
        wait(300);
        EXPECT_FALSE(sees("winAmountPanel"));
        EXPECT_EQ(shownBalance(), balance);
        double win = free()["winSoFar"];
        ASSERT_GT(win, 0);
        waitUntil("the win", [&] { return sees("winAmountPanel") && numberOf(kWinLabel) == win; }, 6000);
        playToTheEnd();
    }
}

TEST_F(FreeSpinsJourney, AMachineWithoutFreeSpinsPlaysAGiftOfFreeSpins)
{
    sitDownAt("VezirUV");
    game.player["giftOfFreeSpins"] = 4;
    spin("loss");
    prepare({"Low", "Big", "loss", "Medium"});
    // The third request is the second free spin, for which "Big" was prepared.
    playUntilSpin(3);
    waitFor("bigWin");
    wait(1000);
    picture("a big win in a gift of free spins");
    // The music is muted for the big win but keeps its channel, whose volume can be read here and
    // after the tap.
    EXPECT_EQ(music()->soundChannel()->volume(), 0);

    // The tap ends the presentation of the big win early, but the music must come back.
    tap("_spinButton");
    wait(500);
    EXPECT_EQ(spinsAsked(), 4);
    EXPECT_EQ(music()->soundChannel()->volume(), music()->volume());

    // A request for a spin at the end of the free spins must not end them a second time.
    onHook("FreeSpinsHandler.delayBeforeEndingFreeSpins", [](auto) { room()->signals()->spinRequest()->dispatch(); });
    playToTheEnd();
    spin("loss");
}

TEST_F(FreeSpinsJourney, FreeSpinsCanBeAGiftForAPlayerWhoHasNeverSpunThere)
{
    for (auto* key : {"VezirUV", "Buffalo"}) {
        SCOPED_TRACE(key);
        sitDownAt(key);
        double theirs = SlotMachinePm::instance->totalBet();
        press("Backspace", kAlt);
        waitForLobby();
        // Builds the state by hand: two free spins as a gift, and spin data that has a bet but no
        // result, since the player has made no spin here.
        state()["spinData"] = sample::wire("61", {{"totalBet", theirs}, {"winSoFar", 0}});
        free() = sample::wire("55", {{"spinsRemaining", 2}, {"totalSpinsPlayed", 0}, {"winSoFar", 0}});
        // Other servers don't send the regular spin, which only contains the bet of the free spins.
        ScriptingUtils::registerAspect(
            "OrvixRPCObject.Aspect." + Text(std::string(state()["$"])), [](Ref<AspectJoinPoint> point) {
                auto room = point->data().as<Record>()->get("orvixRPCObject").as<RoomState>();
                if (room->spinData && !room->spinData->spinResult)
                    room->spinData = nullptr;
            });
        prepare({"Medium", "loss"});
        int spins = spinsAsked();
        enter(key);
        // No paid spin comes before the gift, so the next request is already the first free spin.
        playUntilSpin(spins + 1);
        // The player's own bet changes meanwhile.
        enter("Fish");
        // At the highest bet the button for raising it cannot be tapped, so the bet is lowered
        // instead. The check at the end therefore only asks for a different bet, not a higher one.
        tap(canTap("betUpButton") ? "betUpButton" : "betDownButton");
        enter(key);
        EXPECT_EQ(SlotMachinePm::instance->totalBet(), theirs);
        playToTheEnd();
        EXPECT_NE(SlotMachinePm::instance->totalBet(), theirs);
        picture(machine + " after a gift of free spins");
        spin("loss");
    }
}

TEST_F(FreeSpinsJourney, ARefusedFreeSpinIsNotCounted)
{
    sitDownAt("Buffalo");
    spin("freeSpins");
    prepare({"loss", "loss"});
    playUntilSpin(2);
    allowError("The machine is closed");
    // Set after the second request, so the error hits the third one, the second free spin.
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "error"}, {"code", "CLOSED"},
        {"message", "The machine is closed"}});
    playUntilSpin(3);
    waitUntil("the error popup", [] { return ErrorPopup::isOpen(); });
    // The state does not count the refused spin, and the label must agree with it. With 1 played
    // and 9 left it has to read "1/10", not "2/10".
    int played = free()["totalSpinsPlayed"], left = free()["spinsRemaining"];
    EXPECT_EQ(textOf("spinsLeftLabel"), std::to_string(played) + "/" + std::to_string(played + left));
}

TEST_F(FreeSpinsJourney, NoFreeSpinIsPlayedIfThePlayerLeavesBeforeTheirStart)
{
    sitDownAt("VezirUV");
    game.player["giftOfFreeSpins"] = 2;
    spin("loss");
    waitFor("startButton");
    press("Backspace", kAlt);
    waitForLobby();
    EXPECT_EQ(spinsAsked(), 1);
    enter(machine);
    picture("the spin that has won free spins is shown again");
    EXPECT_EQ(textOf("messageLabel"), "Good luck!");
    playToTheEnd();
}

TEST_F(FreeSpinsJourney, LeavingWhileTheTotalIsClosedStopsEverything)
{
    // The three delays leave the room at different moments after the tap that closes the popup.
    for (double after : {20, 80, 200}) {
        SCOPED_TRACE(after);
        sitDownAt("VezirUV");
        game.player["giftOfFreeSpins"] = 1;
        spin("loss");
        prepare({"Medium"});
        waitUntil(
            "the total win of the free spins", [&] { return tapIfThere("startButton"), sees("board/winAmountLabel"); });
        wait(2500);
        tap("board/closeButton");
        wait(after);
        press("Backspace", kAlt);
        waitForLobby();
        waitUntilAtRest();
    }
}

TEST_F(FreeSpinsJourney, FreeSpinsContinueAfterAFailingStep)
{
    sitDownAt("Buffalo");
    expectError("out of order");
    // Lets a step fail in many places of the free spins, from hooks and sounds to the drawing of
    // symbols. The sequence must still reach its end in playToTheEnd().
    for (Text step : {"FreeSpinsHandler.playTransitionSound", "FreeSpinsHandler.showStartFreeSpinsPopup",
             "FreeSpinsHandler.updateContestVisualData", "FreeSpinsHandler.beforePlayingEndTransition",
             "FreeSpinsStartPopup.popupCloseRequest", "SmartButton.clicked", "SlotSpinButton.changeGameMode",
             "SlotReelView.areAllReelsStopped", "ReelSymbolDefinition.createClip", "SoundDefinition.play.perform",
             "SoundDefinition.stop", "AbstractTask.dispatchComplete.before"})
        onHook(step, [](auto) { throw Error("out of order"); });
    // Here the failing method becomes part of the transition itself, so the error is thrown while
    // the sequence runs and not in the hook.
    for (Text transition : {"fs-intro", "fs-end"})
        onHook("TaskSequence.Starting_" + transition, [](Ref<AspectJoinPoint> point) {
            point->data().as<TaskSequence>()->appendMethod([] { throw Error("out of order"); });
        });
    room()->signals()->regularSpinModeRestored()->add(clock, [] { throw Error("out of order"); });
    spin("freeSpins");
    prepare({"win"});
    playToTheEnd();
}

TEST_F(FreeSpinsJourney, OneTapOnFishsStartButtonIsEnoughHoweverEarly)
{
    sitDownAt("Fish");
    bool isWaitedFor = false;
    onHook("FreeSpinsHandlerFish.waitForButtonClick", [&](auto) { isWaitedFor = true; });
    beginSpin("freeSpins");
    tap("startButton");
    // Makes sure that the tap really came before the handler began to wait for it. Otherwise the
    // early case would not be tested.
    ASSERT_FALSE(isWaitedFor);
    waitUntil("a free spin", [&] { return spinsAsked() == 2; });
    playToTheEnd();
}

TEST_P(FreeSpinsOn, TheEventButtonsReappearAfterTheFreeSpins)
{
    device = kDesktop;
    sitDownAt(GetParam());
    waitFor("_matchesMenuPanel");
    spin("freeSpins");
    free()["spinsRemaining"] = 1;
    prepare({"loss"});
    playUntilSpin(2);
    EXPECT_FALSE(sees("_matchesMenuPanel"));
    // Turns the device while the buttons are hidden for the last free spin, so they have to come
    // back in a layout that changed meanwhile.
    turnDevice();
    playToTheEnd();
    waitFor("_matchesMenuPanel", 2000);
}

TEST_F(FreeSpinsJourney, APrizeOfTheLastFreeSpinIsGivenOnce)
{
    sitDownAt("VezirUV");
    game.player["giftOfFreeSpins"] = 1;
    game.player["journeySpins"] = 1;
    spin("loss");
    prepare({"loss"});
    playUntilSpin(2);
    // The prize may open popups before the main game is back, so they are closed in each round of
    // the wait.
    waitUntil("the main game", [&] { return closePopups(), isInMainGame() && canSpin(); });
    EXPECT_EQ(logged("Playing PlayerJourney MiniGame"), 1);
    waitUntilAtRest();
}

TEST_F(FreeSpinsJourney, ASkippedWinIsCounted)
{
    // Fish counts a big win up before it celebrates it, the other machines afterwards.
    for (auto* key : {"Fish", "Fire", "Crazy", "VezirUV"}) {
        SCOPED_TRACE(key);
        sitDownAt(key);
        game.player["giftOfFreeSpins"] = 4;
        int before = spinsAsked();
        beginSpin("loss");
        prepare({"Big", "loss", "loss", "loss"});
        playUntilSpin(before + 2);
        // Taps the spin button until the next spin begins, which cuts the presentation of the big
        // win short. Its amount must nevertheless reach the win label and the balance.
        waitUntil("the next spin", [&] { return tapIfThere("_spinButton"), spinsAsked() == before + 3; });
        EXPECT_GT(free()["winSoFar"], 0);
        waitUntil("the end of the count", [&] { return numberOf(kWinLabel) == free()["winSoFar"]; }, 5000);
        waitUntil("the balance", [&] { return shownBalance() == game.balance(); }, 2000);
    }
}
