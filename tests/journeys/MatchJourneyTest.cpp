/*
 * Plays paid matches against an opponent through the user interface, while a sample server keeps
 * the player's data as JSON that the tests both read and change. A typical test starts a scene,
 * enters a machine, calls search() and waitForMatch(), spins, and then compares what the screen
 * shows with the server's records. Changing a record, such as the deadline of the last match,
 * steers what happens next without a long wait. Most of the cases are about what lies around a
 * match: refusals, lost or late answers, popups closed early, and the state of the machine, which
 * has to come back afterwards.
 */
#include "GameSignals.h"
#include "MatchSignals.h"
#include "common/gui/VisibilityHelper.h"
#include "common/sound/GameSoundMixer.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ScriptingUtils.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"
#include "data/matches/MatchInvitation.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "data/slot/matches/MatchBooster.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "gameBase/popups/PopupDimmer.h"
#include "pm/FriendMatchInvitationPm.h"
#include "pm/LobbyPm.h"
#include "pm/MatchInvitationPm.h"
#include "pm/NewTotalBetManager.h"
#include "rpc/serialization/JSONObject.h"
#include "sample/server/handlers/Friends.h"
#include "sample/server/slots/Machine.h"
#include "services/push/PushNotificationMessage.h"
#include "starpak/ui/RaraClip.h"
#include "tests/journeys/DesktopJourney.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/features/match/MatchBoosterFeatureTask.h"
#include "v00/ui/slot/matches/IContestSlotRoomHelper.h"
#include "v00/ui/slot/matches/MatchPlayersView.h"
#include "v00/ui/slot/matches/MatchSuggestionPm.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/rooms/vevizoze3da/Vevizoze3DAMachine.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

using sample::Json;
using View = ApplicationGameView;

// Gives the full name under which the server counts requests and can be told to disturb them:
// call("inviteMatch") is "orvixMatchFacade.inviteMatch".
static std::string call(const char* method) { return std::string("orvixMatchFacade.") + method; }

// Both accessors return references into the data of the sample server, so an assignment through
// them changes the match itself and not a copy.
struct MatchJourney : DesktopJourney {
    Json& matches() { return game.player["matches"]; }
    // Needs at least one match in the list. It looks the match up at every call, so once a rematch
    // has been added, it gives the rematch and no longer the match before.
    Json& lastMatch() { return matches()["played"].back(); }

    // Searches for an opponent on this machine, or on the one of the open room.
    void search(const std::string& machine = "")
    {
        waitUntil("no popup", [] { return !BaseMessagePopup::hasOpenModalWindow(); });
        // A button left over from an earlier popup could be found in place of the new one, so it
        // has to be gone before the popup is opened.
        waitUntilGone("inviteRandomPlayerButton");
        // An id of -1 names no machine. The popup is also opened this way from the lobby, in the
        // test of the refusals.
        double roomId = machine.empty() ? -1 : game.machine(machine).roomId;
        turn([&] {
            MatchInvitationPm::instance->openMatchInvitationPopup(
                nullptr, make<MatchInvitationInfo>(roomId, -1, false, false));
        });
        wait(800);
        tap("inviteRandomPlayerButton");
    }
    bool maySpin()
    {
        // The button must be within reach on the screen and also enabled by the game. The screen
        // is asked first, so the stage is not touched while there is no spin button to tap.
        return canTap("_spinButton") && SlotRoomManager::instance->slotMainStage()->spinButton()->enabled();
    }
    // Lets contests replace this symbol on the reels. By default, they only replace symbols that the sample machines
    // don't have.
    void replaceInContests(Ref<SymbolId> symbol, Ref<SymbolId> others)
    {
        // The symbol is listed twice: as one that gives way to a booster, and as one that Branded1
        // or the others replace. The booster goes to reel 2, the same reel that stripsHold() looks
        // at, so the two numbers have to stay equal.
        auto configuration = make<ContestReelStripeReplaceConfiguration>();
        configuration->boosterReplacedSymbols = SymbolId::toVector({symbol});
        configuration->boosterReelNumber = 2;
        configuration->replacedSymbols = SymbolId::toVector({symbol});
        configuration->replacingSymbols = SymbolId::toVector({SymbolId::Branded1, others});
        // The hook hands over this configuration in place of the one that the manager would make.
        // It has to be subscribed before a match begins, as both callers do.
        ScriptingUtils::subscribe("SlotRoomManagerBase.createMatchReelStripeReplaceConfiguration",
            {clock, [configuration](Value point) { point.as<AspectJoinPoint>()->setReplacedData(configuration); }});
    }
    void waitForMatch()
    {
        // An active contest is not enough, since a popup can still cover the spin button. A test
        // that spins right after this call relies on both conditions.
        waitUntil("the match", [&] { return ContestHelper::isContestActive() && maySpin(); });
        waitUntil(
            "the top bar to show the balance without the fee", [&] { return shownBalance() == game.balance(); }, 5000);
    }
    void waitForScore()
    {
        // The label is compared with the server's record, so the wait lasts until the client has
        // caught up. After a spin that adds nothing the two are equal from the start, and then
        // only maySpin() makes it wait for the end of the spin.
        waitUntil("the score", [&] {
            return maySpin() && sees("player0/scoreLabel") && numberOf("player0/scoreLabel") == lastMatch()["score"];
        });
    }
    static bool roomHasSound() { return GameSoundMixer::instance()->currentState() == GameSoundsState::Play; }
    // Looks only for the status label of an invitation. Other popups don't hold it up, whereas
    // search() waits until no modal window is open.
    void waitForNoPopup() { waitUntilGone("invitationStatusLabel"); }
    void makeMatchesShort()
    {
        // A match gets two spins, the rival wins 10 once, and no rematch follows. update()
        // replaces just the keys it is given, so the lists of matches and invitations stay. A test
        // that wants a rematch has to set asksForRematch after this call.
        matches().update({{"spins", 2}, {"rivalWins", {10}}, {"asksForRematch", false}});
        game.player["boosters"]["match"] = 0;
    }
    void spinToTheResult()
    {
        // The first spin comes before the check, because the server reports the end of the time in
        // its answer to a spin. With two spins left, the loop runs twice; with a deadline that has
        // just passed, it runs once.
        do
            spin("loss");
        while (lastMatch()["left"] > 0 && lastMatch()["deadline"] > game.now());
        // The server marks the match as paid before the player has seen the result, so the pause
        // gives the popup time to appear.
        waitUntil("the result", [&] { return lastMatch()["isPaid"] == true; });
        wait(3500);
    }
    static bool stripsHold(const Ref<SymbolId>& symbol)
    {
        // Reads the strips from the view of the reels, through its reflected property, and not
        // those that getReelStripes() returns. Tests use it to see whether the booster has come
        // and gone.
        auto reels = SlotRoomManager::instance->slotReelsManager()->getSlotReelView();
        return reels.object()
            ->getReflectedProperty("reelStripeCollection")
            .as<ReelStripeCollection>()
            ->containsSymbol(2, symbol);
    }
};

TEST_F(MatchJourney, ATileOfTheLobbyOffersAMatchInItsRoomForItsFee)
{
    start("match");
    waitForLobby();
    double balance = game.balance();
    tap("tournamentsButton");
    waitFor("tournamentsLobbyPanel/room_Fish/topPrizeLabel");
    // The winner gets 1.8 times the fee: two fees of 5000 make 10,000, and 9000 of them are the
    // prize. The same ratio returns in the other tests, as 10 and 18 bets or as 10,000 and 18,000.
    EXPECT_EQ(numberOf("tournamentsLobbyPanel/room_Fish/topPrizeLabel"), 9000);
    tap("tournamentsLobbyPanel/room_Fish");
    waitFor("inviteRandomPlayerButton");
    EXPECT_EQ(numberOf("betAmountLabel"), 5000);
    EXPECT_EQ(numberOf("winAmountLabel"), 9000);
    tap("inviteRandomPlayerButton");
    waitForMatch();
    EXPECT_EQ(lastMatch()["roomId"], game.machine("Fish").roomId);
    EXPECT_EQ(game.balance(), balance - 5000);

    // Neither player is the leader while both have the same score.
    auto views = SlotRoomManager::instance->slotMainStage()->matchPlayersView();
    auto match = SlotRoomMatchPm::instance->matchData();
    // The player has 99, 100 and 101 points against the opponent's 100. The indicator therefore
    // belongs to the second view, then to neither, then to the first.
    for (int lead : {-1, 0, 1}) {
        match->getAppUser()->score = 100 + lead;
        match->getOpponent()->score = 100;
        for (auto& view : {views->player0(), views->player1()})
            view->updateInitialData(match);
        turn([&] { views->player0()->updateLeaderIndicator(false); });
        EXPECT_EQ(views->player0()->leaderIndicator()->isHidden(), lead <= 0) << lead;
        EXPECT_EQ(views->player1()->leaderIndicator()->isHidden(), lead >= 0) << lead;
    }
}

TEST_F(MatchJourney, ASuggestedPlayerWithoutAPictureDoesNotGetSomebodyElses)
{
    start("match");
    const int secondSuggested = sample::kFirstPerson + 21;
    game.player["faceless"] = secondSuggested;
    enter("Fish");
    // The label of the clip tells its state: "#Replace" when a picture has been put in, "#Init"
    // when there is none.
    auto label = [&] { return as<RaraClip>(find("suggestButton/profileImage"))->currentLabel(); };
    waitFor("suggestButton");
    // The first player's picture has to arrive before the suggestion changes. If the clip had
    // never left "#Init", the last check would pass without testing anything.
    waitUntil("the picture of the first player", [&] { return label() == "#Replace"; });
    waitForText("suggestButton/playerNameLabel", sample::personOf(game, secondSuggested)["firstName"]);
    wait(500);
    picture("match: a suggestion without a picture");
    EXPECT_EQ(label(), "#Init");
}

TEST_F(MatchJourney, AMatchIsPlayedWithItsBoostersToThePrizeAndARematch)
{
    start("match");
    enter("Fish");
    replaceInContests(SymbolId::FreeSpins, SymbolId::getByName("L1"));
    double bet = NewTotalBetManager::instance->totalBet(), balance = game.balance();
    // Kept for the comparison after the match, when the machine must have these strips back in
    // place of those with the replaced symbols.
    auto strips = SlotRoomManager::instance->getReelStripes("MainGame");
    waitFor("suggestButton");
    wait(500);
    picture("match: a suggestion");
    tap("suggestButton");
    waitFor("'WAITING FOR DIEGO");
    EXPECT_FALSE(sees("matchesWon"));
    wait(1000);
    EXPECT_FALSE(roomHasSound());
    bool isPopupGone = false;
    // The listener looks at the screen at the moment of the signal, because the signal must not
    // come while the popup can still be seen. It is added before the tap, so that it can't miss
    // the signal.
    MatchSignals::instance->popupHidden->addOnce(clock, [&] { isPopupGone = !sees("invitationStatusLabel"); });
    tap("closeButton");
    waitForNoPopup();
    EXPECT_TRUE(isPopupGone);
    EXPECT_TRUE(roomHasSound());
    tap("playButton");
    // One step up and one step down lead back to the fee at which the popup opened, so the labels
    // below must show 10 and 18 bets again.
    tap("betControlPanel/betUpButton");
    tap("betControlPanel/betDownButton");
    picture("match: the invitation");
    EXPECT_EQ(numberOf("betAmountLabel"), 10 * bet);
    EXPECT_EQ(numberOf("winAmountLabel"), 18 * bet);
    tap("inviteRandomPlayerButton");
    waitFor("'OPPONENT FOUND");
    wait(500);
    picture("match: an opponent");
    waitForMatch();
    wait(1500);
    picture("match: it begins");
    auto isDuringMatch = SlotRoomManager::instance.object()->getReflectedProperty("isDuringMatch");
    EXPECT_EQ(isDuringMatch.to<Ref<Callable>>()->call({}), Value(true)) << "scripts ask the room's manager";
    EXPECT_EQ(shownBalance(), balance - 10 * bet);
    EXPECT_TRUE(stripsHold(SymbolId::MatchBooster));
    // Branded1 was offered as a replacement too, but must not turn up on this machine. The free
    // spins symbols therefore have to give way to L1.
    for (auto strip : SlotRoomManager::instance->getReelStripes("MainGame")->strips)
        EXPECT_FALSE(strip->contains(SymbolId::FreeSpins) || strip->contains(SymbolId::Branded1));
    EXPECT_FALSE(sees("playButton"));

    spin("win");
    waitForScore();
    spin("loss");
    // The win and this loss have used two spins, which leaves 3. The booster then adds two, so the
    // label rises to 5, and the loop further down needs five spins to end the match.
    EXPECT_EQ(textOf("player0/spinsLeftLabel"), "3");
    pictures("match: the booster", 12, 550);
    waitForText("player0/spinsLeftLabel", "5");
    waitForScore();

    // If the presentation is cancelled, the reels show their symbol again.
    auto result = SlotRoomManager::instance->currentRoomState()->getCurrentSpinResult();
    auto cell = result->feature<MatchBoosterSpinResultFeature>()->getFirstSymbolLocation();
    auto symbol = SlotRoomManager::instance->slotReelsManager()->getReelSymbol(cell);
    // Runs the presentation of the booster a second time, on the result that is already there, and
    // cancels it after 200 ms. At that moment the wheel has taken the place of the symbol in the
    // booster's cell.
    auto show = make<MatchBoosterFeatureTask>(result);
    turn([&] { show->execute(); });
    wait(200);
    EXPECT_FALSE(symbol->visible());
    turn([&] { show->cancel(); });
    wait(2000);
    EXPECT_TRUE(symbol->visible());
    EXPECT_FALSE(sees("wheel"));

    for (int i = 0; i < 5; ++i) {
        spin("loss");
        if (i == 2)
            picture("match: half way");
    }

    waitFor("'wants a rematch");
    wait(3500);
    picture("match: won");
    EXPECT_EQ(numberOf("player0/scoreLabel"), lastMatch()["score"]);
    EXPECT_EQ(textOf("matchesWonByPlayer0"), "1");
    // The fee took 10 bets and the prize brought 18, which leaves 8 more than before the match.
    EXPECT_EQ(shownBalance(), balance + 8 * bet) << "the spins neither cost nor pay";
    EXPECT_EQ(SlotRoomManager::instance->getReelStripes("MainGame"), strips);
    EXPECT_FALSE(stripsHold(SymbolId::MatchBooster));

    waitFor("'ACCEPT REMATCH");
    EXPECT_FALSE(roomHasSound());
    tap("rematchButton");
    waitFor("'WAITING FOR");
    EXPECT_FALSE(roomHasSound()) << "one popup leads to the next";
    waitForMatch();
    EXPECT_TRUE(roomHasSound());
    EXPECT_EQ(matches()["played"].size(), 2u);
    // The two requests come from the suggestion that was closed and from the search for a random
    // player. The rematch adds no third one.
    EXPECT_EQ(server.timesAsked(call("inviteMatch")), 2) << "the opponent's own invitation was taken";

    // The answer to a spin says that the time of the match is up.
    wait(1000);
    resize(1280, 960);
    wait(1000);
    picture("match: on a tablet");
    // Kept until the end of the test. Without the panel of the match, the reels must then be more
    // than 20 wider than here.
    double width = boundsOf(find("_reelsFrameView")).width;
    EXPECT_LT(boundsOf(find("player0/scoreLabel")).right(), boundsOf(find("_reelsFrameView")).x);
    // This win puts the player ahead, so that the defeat can only come from the deadline and not
    // from the score.
    spin("win");
    lastMatch()["deadline"] = game.now();
    spin("loss");
    waitUntil("the end of the lost match", [&] { return lastMatch()["isPaid"] == true; });
    wait(3500);
    picture("match: lost");
    EXPECT_GT(numberOf("player0/scoreLabel"), numberOf("player1/scoreLabel"));
    EXPECT_FALSE(sees("player0/crown")) << "the player ran out of time";
    EXPECT_TRUE(sees("player1/crown"));
    EXPECT_EQ(textOf("matchesWonByPlayer1"), "1");
    tap("closeButton");
    waitFor("inviteRandomPlayerButton");
    wait(1000);
    // The invitation popup lay below the result. With the result closed, the dimmer must be as
    // dark as for a single popup.
    EXPECT_NEAR(find("__$___PopupDimmer___$__")->alpha(), PopupDimmer::kUsualAlpha, 0.01) << "the result has gone";
    tap("closeButton");
    waitForNoPopup();
    // Read again because the second match has changed it. The next spin has to cost exactly one
    // bet, unlike the spins of a match.
    balance = game.balance();
    spin("loss");
    EXPECT_EQ(game.balance(), balance - bet);
    waitUntilAtRest();
    EXPECT_GT(boundsOf(find("_reelsFrameView")).width, width + 20)
        << "the reels use the space of the match's panel again";
}

TEST_F(MatchJourney, SymbolsHaveNoStarsOfACashRaceDuringAMatch)
{
    start("match");
    game.enterScene("cash-race");
    game.player["boosters"]["prepared"] = Json::array();
    enter("Fish");
    auto spinStar = [&] {
        // Asked anew for each spin, in case the race has changed its symbol. The symbol lands on
        // the first reel of the first row and on the second reel of the second row.
        std::string star = game.player["cashRace"]["symbol"];
        spin(star + ",H1,H2,H3,H1\nH2," + star + ",H3,H1,H2\nH3,H2,H1,H2,H3");
        return sees("CashRace17");
    };
    // Shows that the stars do appear outside a match. Without this, their absence during the match
    // would prove nothing.
    EXPECT_TRUE(spinStar());
    search();
    waitForMatch();
    EXPECT_FALSE(spinStar());
}

TEST_F(MatchJourney, APaidMatchStartsAndEndsEvenIfScriptsFail)
{
    start("match");
    enter("Fish");
    expectError("out of order");
    // Scripts on these hooks throw whenever they are reached, from the start of the match to its
    // end. The player has paid, so the match must still run to its result, and the machine must
    // accept an ordinary spin afterwards.
    for (Text hook : {"SlotRoomManagerBase.createContestSlotRoomHelper", "ResizableSlotAssetsManager.onRoomLayoutEnded",
             "SlotMessageArea.setText", "SlotRoomManagerBase.onMatchCompleted"})
        ScriptingUtils::subscribe(hook, {clock, [] { throw Error("out of order"); }});
    search();
    waitForMatch();
    lastMatch()["deadline"] = game.now();
    spin("win");
    waitUntil("the result", [&] { return lastMatch()["isPaid"] == true; });
    wait(3500);
    closePopups();
    spin("loss");
    waitUntilAtRest();
}

TEST_F(MatchJourney, APaidMatchStartsEvenIfItsPopupIsClosed)
{
    start("match");
    enter("Fish");
    allowError("");
    // A file that the match needs comes 15 seconds late. This leaves a gap between the payment and
    // the start, in which the popup can be closed.
    server.behave({{"what", "orvix-matches-during-match.starpak"}, {"how", "late"}, {"ms", 15'000}});
    double before = game.balance();
    search();
    // The popup must not be closed before the payment, because that would cancel the invitation
    // and there would be no match to wait for.
    waitUntil("the fee to be paid", [&] { return game.balance() < before; });
    wait(3000);
    EXPECT_FALSE(sees("'STARTING MATCH"));
    turn([] { GameSignals::instance->hidePopupsRequest->dispatch(); });
    waitForMatch();
}

TEST_F(MatchJourney, OpponentsAreSuggestedOneAfterAnotherWithPauses)
{
    start("match");
    enter("Fish");
    auto model = MatchSuggestionPm::instance;
    auto first = model->currentSuggestedPlayer();
    waitUntil("another suggested player", [&] { return model->currentSuggestedPlayer() != first; }, 6000);
    // The second player is followed by a pause of 10 seconds and the first one by a pause of 60.
    // The waits are 6 + 9 = 15 and 6 + 59 = 65 seconds, so they end one second before the change
    // is due.
    for (auto [seconds, isFirstNext] : {std::pair{10, true}, {60, false}}) {
        // Each player is suggested for six seconds.
        wait(6000 + (seconds - 1) * 1000);
        // The change must not have come early. In the second round this also means that the model
        // keeps its player during the pause.
        EXPECT_NE(model->currentSuggestedPlayer() == first, isFirstNext) << seconds;
        waitUntil(
            "the next suggested player", [&] { return (model->currentSuggestedPlayer() == first) == isFirstNext; },
            3500);
    }
}

TEST_F(MatchJourney, ThePlayerCanContinueAfterEveryKindOfRefusal)
{
    start("match-statuses");
    waitForLobby();
    double balance = game.balance();

    // The same call leads to a different refusal each time, because the scene has prepared one for
    // each invitation. The order of the searches therefore matters.
    search();
    waitFor("'OPPONENT CAN'T PLAY RIGHT NOW");
    waitForNoPopup();

    // The status of the first invitation is unknown, so the client asks again after a pause. The second invitation is
    // being cancelled, and the client completes that.
    search();
    wait(1500);
    // One request belongs to the search before and one to this search. The client's repetition
    // after the pause makes it three.
    EXPECT_EQ(server.timesAsked(call("inviteMatch")), 2);
    EXPECT_TRUE(canTap("closeButton"));
    waitForNoPopup();
    EXPECT_EQ(server.timesAsked(call("inviteMatch")), 3);
    EXPECT_EQ(server.timesAsked(call("cancelOrRejectMatchInvitation")), 1);

    // This invitation is pending at first, and then cancelled.
    search();
    waitForNoPopup();
    EXPECT_EQ(server.timesAsked(call("watchMatchInvitation")), 1);

    search();
    waitFor("buyButton");
    closePopups();

    search();
    wait(1000);
    picture("match: one is running");
    tap("continueActiveMatchButton");
    waitForRoom();
    leave();

    // The player closes the popup before the server has sent the id of the invitation.
    server.behave({{"what", call("inviteMatch")}, {"how", "late"}, {"ms", 1500}});
    search();
    tap("closeButton");
    // The pause outlasts the delay of 1.5 seconds. The client can't cancel an invitation without
    // its id, so it has to do so when the late answer arrives.
    wait(3000);
    EXPECT_EQ(matches()["invitations"].back()["status"], "CancelledByUser");

    allowError("");
    for (auto* how : {"error", "rubbish"}) {
        server.behave({{"what", call("inviteMatch")}, {"how", how}});
        search();
        wait(1000);
        closePopups();
        waitForNoPopup();
    }
    // No invitation that was refused, cancelled or broken off by an error may have cost a fee.
    EXPECT_EQ(game.balance(), balance);

    // The player closes the popup while the approval is on its way. The fee has been paid, so the match is played.
    search();
    wait(2500);
    server.behave({{"what", call("watchMatchInvitation")}, {"how", "lost"}});
    // The answer about the approval is lost, so the screen can't tell when the match has started.
    // The server's record can, and the popup is closed only then.
    waitUntil("the server to start the match", [&] { return !matches()["played"].empty(); });
    tap("closeButton");
    waitForMatch();
    EXPECT_EQ(matches()["played"].size(), 1u);
}

TEST_F(MatchJourney, FriendsInvitationsComeOneAfterTheOther)
{
    start("match-invitations");
    allowError("");
    server.behave({{"what", call("getOpenMatchInvitations")}, {"how", "error"}});
    // The first request for the invitations has failed, and is repeated.
    waitFor("acceptButton", 80'000);
    wait(600);
    picture("match: a friend asks");
    EXPECT_EQ(textOf("playerNameLabel"), "INGRID");
    // Several invitations are waiting, but they must be shown one at a time and not on top of each
    // other.
    EXPECT_EQ(findAll("acceptButton").size(), 1u);
    tap("rejectButton");
    waitFor("'TOM");
    // The invitations are shown from the end of the list: this one has index 2, and the next one
    // has index 1.
    EXPECT_EQ(matches()["invitations"][2]["status"], "Rejected");

    // This invitation expires before the player accepts it.
    matches()["invitations"][1]["since"] = game.now() - sample::kHour;
    wait(600);
    tap("acceptButton");
    waitFor("'TOM CAN'T PLAY RIGHT NOW");
    picture("match: too late");
    waitFor("'MAYA");
    wait(600);
    tap("acceptButton");
    waitForMatch();
    EXPECT_EQ(SlotRoomManager::instance->roomUniqueName(), "Fish");
    EXPECT_EQ(textOf("player1/playerNameLabel"), "MAYA");
    picture("match: on a desktop");
    leave();

    // This invitation comes with a push message. It is rejected when the player searches for another opponent.
    matches()["invitations"][2].update({{"id", 77}, {"status", "Pending"}, {"since", game.now()}});
    turn([] {
        auto content = make<JSONObject>();
        // The message carries the id alone, which has to be the one given to the changed record
        // above.
        content->putAny("matchInvitationId", 77);
        GameSignals::instance->pushNotificationMessageReceived->dispatch(
            make<PushNotificationMessage>("MatchInvitation", content));
    });
    waitFor("acceptButton", 3000);
    search();
    waitUntilGone("acceptButton", 2000);
    EXPECT_EQ(matches()["invitations"][2]["status"], "Rejected");
    tap("closeButton");
    waitForNoPopup();

    turn([] { MatchInvitationPm::instance->openRandomMatchInvitationPopup(); });
    tap("inviteFriendsButton");
    wait(1500);
    picture("match: which friend");
    tap("inviteButton");
    waitFor("'WAITING FOR");
    wait(1000);
    press("Escape");
    waitForNoPopup();
    EXPECT_EQ(server.timesAsked(call("unwatchMatchInvitation")), 1);
    waitUntilAtRest();
}

TEST_F(MatchJourney, MatchesThatEndedMeanwhileAreShownAndPaidOnce)
{
    start("matches-ended");
    double balance = game.balance();
    expectError("RPC TIMEOUT");
    // The server's answer to an acknowledgement gets lost. The client must neither show that
    // result again nor add its prize twice.
    server.behave({{"what", call("acknowledgeMatchEnded")}, {"how", "lost"}});
    for (auto* outcome : {"playerWon", "tie", "playerLost"}) {
        waitFor(outcome);
        wait(600);
        // Each term counts as 0 or 1, so the sum shows that exactly one of the three results is
        // visible.
        EXPECT_EQ(sees("playerWon") + sees("tie") + sees("playerLost"), 1);
        if (sees("playerWon")) {
            EXPECT_EQ(textOf("playerWon/winAmount"), "18,000");
            picture("match: won meanwhile");
        }
        tap("closeButton");
        waitUntilGone(outcome);
    }
    wait(6000);
    waitUntilAtRest();
    // The victory pays 18,000, the tie gives back the fee of 10,000, and the defeat adds nothing.
    EXPECT_EQ(shownBalance(), balance + 18'000 + 10'000);
    EXPECT_FALSE(sees("playerName"));
}

TEST_F(MatchJourney, LatePollsRestoreNothingAndTheResultIsShownInTheLobby)
{
    device = kUprightPhone;
    start("match-running");
    // The wheel has no field for this booster, which leads to the error expected below. The match
    // has to go on regardless.
    game.player["boosters"] = {{"prepared", {"NotOnTheWheel"}}};
    // At this pace the rival is still playing when the player has finished; a pace of 100 later
    // ends the wait. The parentheses make twelve wins of 10, so 120 points, where braces would
    // make the two wins 12 and 10.
    lastMatch().update({{"roomId", game.machine("ZivavAVavaDuvire").roomId}, {"rivalPace", 20'000},
        {"rivalWins", std::vector(12, 10)}});
    enter("ZivavAVavaDuvire");
    waitForMatch();
    wait(1000);
    picture("match: upright");
    EXPECT_EQ(textOf("player0/scoreLabel"), "420");
    // Scripts can set the match of the room, too.
    auto model = SlotRoomMatchPm::instance;
    turn([&] { model->callReflected("setMatchData", std::array{Value(model->matchData())}); });
    EXPECT_TRUE(model->isMatchActiveAndYetCompleted());

    expectError("wheel does not end");
    spin("loss");
    waitForText("player0/scoreLabel", "670");
    wait(4000);

    // The answer to this poll arrives after the last spin.
    int polls = server.timesAsked("dataPollingFacade.pollData");
    server.behave({{"what", "dataPollingFacade.pollData"}, {"how", "late"}, {"ms", 4500}});
    waitUntil("a poll", [&] { return server.timesAsked("dataPollingFacade.pollData") > polls; });
    spin("loss");
    wait(3000);
    EXPECT_EQ(textOf("player0/spinsLeftLabel"), "1");
    allowError("");
    server.behave({{"what", call("getMatchData")}, {"how", "error"}, {"times", 2}});
    spin("loss");
    waitFor("'STILL PLAYING");
    // Only two of these requests fail, so a count above three means that the client went on asking
    // in spite of the errors.
    waitUntil("more polls", [&] { return server.timesAsked(call("getMatchData")) > 3; }, 6000);
    picture("match: the opponent still plays");
    press("AC Back");
    waitUntilGone("'STILL PLAYING");
    double balance = game.balance();
    leave();
    lastMatch()["rivalPace"] = 100;
    waitFor("playerWon");
    wait(1500);
    tap("closeButton");
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), balance + 18'000);
}

TEST_F(MatchJourney, TheScoresAreAboveTheSignOfAnUprightMachine)
{
    device = {"upright tablet", 768, 1024, 120, "ANDROID"};
    for (bool areEventsOn : {false, true}) {
        start("match-running");
        lastMatch()["roomId"] = game.machine("ZivavAVavaDuvire").roomId;
        if (areEventsOn)
            for (auto* scene : {"cash-back", "challenge", "piggy-bank", "prize-quest", "lingo-jackpot"})
                game.enterScene(scene);
        enter("ZivavAVavaDuvire");
        waitForMatch();
        wait(1000);
        picture(areEventsOn ? "match: upright with events" : "match: upright tablet");
        // The y axis points down, so a smaller value means that the scores end above the sign.
        EXPECT_LT(boundsOf(find("player0/scoreLabel")).bottom(), boundsOf(find("ledPanelHolder")).y);
        if (areEventsOn)
            EXPECT_GT(boundsOf(find("symbol_L")).height, 25) << "the letters of the jackpot are readable";
    }
}

TEST_F(MatchJourney, TheScoresUseTheFreeSpaceAboveTheMachineInAnUprightWindow)
{
    device = {"upright window", 800, 1000, 96, "WINDOWS"};
    start("match-running");
    for (auto* scene : {"cash-back", "challenge"})
        game.enterScene(scene);
    enter("Fish");
    waitForMatch();
    wait(1000);
    picture("match: upright window");
    // Measures from the top of the first player to the bottom of the second. A small distance
    // would mean that the free space was not used.
    EXPECT_GT(boundsOf(find("player1")).bottom() - boundsOf(find("player0")).y, 220);
    EXPECT_LT(boundsOf(find("player1/scoreLabel")).bottom(), boundsOf(find("mainTitle")).y);
}

TEST_F(MatchJourney, AMatchContinuesIfTheMachineHasNoArtForABooster)
{
    device = kUprightPhone;
    start("match-running");
    game.player["boosters"] = {{"prepared", {"Score250"}}};
    lastMatch()["roomId"] = game.machine("RirazuZizodEdazir").roomId;
    // The room is looked up in the lobby's model, which has to be there first. Its orientation
    // must be set before the room is entered.
    waitForLobby();
    LobbyPm::instance->getRoomByUniqueName("RirazuZizodEdazir")->mobileDeviceOrientation = StageOrientation::Portrait;
    enter("RirazuZizodEdazir");
    waitForMatch();
    spin("loss");
    waitForScore();
    leave();
    enter("RirazuZizodEdazir");
    waitForMatch();
}

// ---- The machine after a match ----

TEST_F(MatchJourney, FreeSpinsWaitUntilAMatchOnTheirMachineIsOver)
{
    for (std::string from : {"the lobby", "another room", "the free spins", "the spin that wins them"}) {
        SCOPED_TRACE(from);
        start(from == "the spin that wins them" ? "free-spins" : "free-spins-begun");
        makeMatchesShort();
        auto left = [&]() -> int { return game.player["rooms"]["Fish"]["state"]["freeSpinsData"]["spinsRemaining"]; };
        if (from == "the lobby")
            waitForLobby();
        else
            enter(from == "another room" ? "VezirUV" : "Fish");
        // The comparison is evaluated first, and its result goes both to the shared variable and
        // to isVip. After the match, the client must log in to the room with the same flag.
        bool isVip = SharedSlotRoomVars::instance()->vipRoom = from == "the free spins";
        if (from == "the spin that wins them")
            beginSpin();
        search("Fish");
        waitUntil("an opponent", [&] { return !matches()["played"].empty(); });
        // Read only when the opponent has been found. In the last case the spin is still running
        // at the search, and it must have brought its free spins by now.
        int waiting = left();
        EXPECT_GT(waiting, 0);
        waitForMatch();
        // The free spins must not have started by themselves and used up spins of the match.
        EXPECT_EQ(lastMatch()["played"], 0);
        spinToTheResult();
        EXPECT_EQ(left(), waiting);

        double balance = game.balance();
        closePopups();
        waitUntil("the free spins", [] { return SlotView::currentView() == SlotView::FreeSpins; });
        picture("match: the free spins after it, from " + from);
        EXPECT_EQ(sent("roomFacade.loginToRoom").back()["vipRoom"], isVip);
        // The condition also acts: it taps the start button whenever there is one, since the free
        // spins don't begin without it.
        auto isOver = [&] {
            if (auto start = placeToTap("startButton"))
                tapAt(*start);
            return left() == 0;
        };
        waitUntil("the end of the free spins", isOver, 10 * kPatience);
        EXPECT_GE(game.balance(), balance) << "the free spins cost nothing";
    }
}

TEST_F(MatchJourney, ABonusGameWaitsUntilAMatchOnItsMachineIsOver)
{
    start("lucky-box");
    makeMatchesShort();
    enter("NYC2");
    beginSpin();
    tap("okButton");
    tap("box1");
    waitFor("'DECK 2");
    search();
    waitForMatch();
    spinToTheResult();
    closePopups();
    // The bonus game continues at the second deck, where the match interrupted it, and not at its
    // beginning.
    waitFor("'DECK 2");
}

// The server refuses a paid spin while a bonus game is waiting, and a refused spin fails the journey.
TEST_F(MatchJourney, TheNextSpinWaitsForTheBonusGameHoweverThePlayerComesBack)
{
    // Presses the space bar for about 12 seconds, like an impatient player. If one press started a
    // spin too early, the server would refuse it.
    auto hurry = [&] {
        for (int presses = 0; presses < 60; ++presses, wait(200))
            press("Space");
    };
    for (std::string way : {"the reels", "a restart", "the lobby", "another room", "a tournament",
             "a match in the room", "a match from the lobby", "a match during the spin", "a match that is given up"}) {
        SCOPED_TRACE(way);
        start("tournaments");
        makeMatchesShort();
        enter("Harvale");
        closePopups();
        beginSpin("feature");
        // A queue of a hundred losses, so that a spin set off by the presses can't win another
        // bonus game.
        game.player["prepared"] = Json(100, "loss");
        // In these two cases the journey goes on while the reels are still turning. In the others,
        // the bonus game has to be open first.
        if (way != "the reels" && way != "a match during the spin")
            waitFor("dealButton");

        if (way == "a restart") {
            startAgain();
        } else if (way == "another room") {
            enter("VezirUV");
            hurry();
        } else if (way == "a tournament") {
            leave();
            tap("tournamentsButton");
            tap("tournamentsLobbyPanel/room_Fish");
            tap("playButton");
            waitForRoom();
            hurry();
        } else if (way == "the lobby" || way == "a match from the lobby") {
            leave();
        }
        if (way.starts_with("a match")) {
            search("Harvale");
            waitForMatch();
            if (way == "a match that is given up")
                matches()["played"].back()["isSeated"] = false;
            else
                spinToTheResult();
            closePopups();
        }
        // A match that was played to its end leaves the player at its machine. After the other
        // ways, and after a match that was given up, the machine has to be entered again.
        if (!way.starts_with("a match ") || way == "a match that is given up")
            enter("Harvale");
        hurry();
        EXPECT_TRUE(sees("dealButton"));
        waitUntil("the main game", [&] {
            // Each try taps the buttons that it finds, until the bonus game has been played to its
            // end and the main game is back.
            for (auto* button : {"dealButton", "collectButton"})
                if (auto place = placeToTap(button))
                    tapAt(*place);
            return SlotView::currentView() == SlotView::Main;
        });
    }
}

TEST_F(MatchJourney, AutomaticSpinsDontCountAsThoseOfAMatch)
{
    start();
    makeMatchesShort();
    enter("Fish");
    turn([] {
        // Automatic spins are running when the search begins. They must stop for the match, or
        // they would use up its two spins.
        SlotMachinePm::instance->setAutoSpinsLeft(100);
        SlotRoomManager::instance->signals()->spinRequest()->dispatch();
    });
    search();
    waitForMatch();
    wait(5000);
    EXPECT_EQ(lastMatch()["played"], 0);
    spinToTheResult();
    closePopups();
    // Counted after the match, to show that the rest of the hundred automatic spins doesn't resume
    // by itself.
    int spins = server.timesAsked("roomFacade.performSpin");
    wait(5000);
    EXPECT_EQ(server.timesAsked("roomFacade.performSpin"), spins);
}

TEST_F(MatchJourney, TheWinIsShownAgainIfThePlayerReturnsBeforeARespin)
{
    start("match-running");
    enter("Fish");
    waitForMatch();
    // The first entry is for the spin that wins, the second for the respin that follows it.
    game.player["prepared"] = {"Medium", "loss"};
    game.player["giftOfRespins"] = 1;
    beginSpin();
    auto state = [] { return SlotRoomManager::instance->gameState(); };
    // The player leaves at this very moment: the client knows the win, but the respin has not
    // begun.
    waitUntil("the answer to the spin", [&] { return state() == SlotGameState::SpinningResultArrived; });
    double win = SlotRoomManager::instance->currentRoomState()->spinData->winSoFar;
    // With a win of zero, the comparison at the end would prove nothing, so the test stops here.
    ASSERT_GT(win, 0);
    press("Backspace", kAlt);
    waitForLobby();
    requestRoom("Fish");
    waitForRoom();
    waitUntil("the respin", [&] { return !state()->isReadyToSpin(); });
    picture("match: back before a respin");
    EXPECT_EQ(numberOf("winAmountPanel/winAmountLabel"), win);
}

TEST_F(MatchJourney, ThePlayerCanEnterTheRoomAgainAfterAMatch)
{
    for (std::string end : {"its last spin", "its time", "the Escape key", "a rematch", "a login that fails"}) {
        SCOPED_TRACE(end);
        start("match-running");
        game.enterScene("rara-jackpot");
        makeMatchesShort();
        // Has to follow makeMatchesShort(), which turns rematches off.
        matches()["asksForRematch"] = end == "a rematch";
        lastMatch().update({{"rivalPace", 100}, {"rivalWins", std::vector(12, 0)}});
        enter("Fish");
        waitForMatch();
        // The label is hidden during a match. Its return further down shows that the ordinary room
        // is back.
        EXPECT_FALSE(sees("player_you/scoreLabel"));
        if (end == "its time")
            lastMatch()["deadline"] = game.now();
        spinToTheResult();
        if (end == "the Escape key")
            press("Escape");
        // Set only now, after the result, so that the failure hits the login that follows the
        // match and not the first one.
        if (end == "a login that fails") {
            expectError("The sample server was told to fail");
            server.behave({{"what", "roomFacade.loginToRoom"}, {"how", "error"}});
        }
        if (end == "a rematch") {
            waitFor("'ACCEPT REMATCH");
            tap("rematchButton");
            waitForMatch();
            EXPECT_EQ(matches()["played"].size(), 2u);
            spinToTheResult();
        }
        closePopups();
        if (end == "a login that fails") {
            waitForLobby();
            enter("Fish");
        }
        waitFor("player_you/scoreLabel");
        waitForRoom();
        double balance = game.balance();
        spin("loss");
        EXPECT_EQ(game.balance(), balance - NewTotalBetManager::instance->totalBet());
        waitUntilAtRest();
    }
}

TEST_F(MatchJourney, AMachineKeepsItsCollectedItemsDuringAMatch)
{
    start("match");
    makeMatchesShort();
    enter("Vevizoze3DA");
    spin("X,X,X W2,L1,X X,X,X");
    wait(3000);
    auto sticks = [] { return as<Vevizoze3DARoom>(MechanicRoom::instance)->dynamiteView->collected(); };
    EXPECT_EQ(sticks(), 2);
    auto shown = SlotRoomManager::instance->getVisibleReels()->toString();
    search();
    waitForMatch();
    spin("X,X,X L1,L1,W1 X,X,X");
    waitForScore();
    // The match starts with no sticks of its own, so W1 makes it 1. If the two from before had
    // been kept, there would be 3.
    EXPECT_EQ(sticks(), 1);
    spinToTheResult();
    closePopups();
    EXPECT_EQ(sticks(), 2);
    EXPECT_EQ(SlotRoomManager::instance->getVisibleReels()->toString(), shown);
    spin("X,X,X L1,L1,W1 X,X,X");
    wait(3000);
    // The two sticks from before the match and the new one. The stick collected during the match
    // doesn't count.
    EXPECT_EQ(sticks(), 3);
}

TEST_F(MatchJourney, DerbysRacersReturnToTheirPlacesAfterAMatch)
{
    start("match");
    makeMatchesShort();
    enter("Derby");
    auto places = [] {
        std::vector<double> runners;
        for (Text lane : {"laneR1", "laneR2", "laneR3"})
            runners.push_back(MachineRoom::stageClip("derbyRace")->fishRaraClip(lane)->fishRaraClip("runner")->x());
        return runners;
    };
    // Two R1 against one R2 put the first runner ahead of the second, which gives the player
    // places that differ from each other.
    spin("R1,R1,L1,L2,L3,L4 R2,L1,L2,L3,L4,L5 L5,L4,L3,L2,L1,M1");
    wait(3000);
    auto own = places();
    EXPECT_GT(own[0], own[1]);
    search();
    waitForMatch();
    spin("loss");
    wait(3000);
    EXPECT_NE(places(), own);
    spinToTheResult();
    // Checked while the popup with the result is still open, so the runners must be back before it
    // is closed.
    EXPECT_EQ(places(), own);
}

// Tests every 14th machine, or all of them if LONG_RUN is set.
TEST_F(MatchJourney, MachinesOfEachKindPlayAMatchWithABooster)
{
    start("match-running");
    // A copy, not a reference: it is the template from which each machine gets a fresh match.
    Json running = lastMatch();
    waitForLobby();
    replaceInContests(SymbolId::High1, SymbolId::High1);
    lastMatch()["isPaid"] = true;
    int step = runLength(0) > 0 ? 1 : 14, place = 0;
    for (auto& machine : game.machines()) {
        // The place is only counted for machines that allow matches, because the first condition
        // skips the others. Places 0, 14, 28 and so on are played.
        if (!machine.row.value("matches", true) || place++ % step != 0)
            continue;
        SCOPED_TRACE(machine.key);
        lastMatch() = running;
        // The place has already moved on, so the ids are 501, 515, 529 and so on. A new id sets
        // each match apart from the one on the machine before.
        lastMatch().update({{"id", 500 + place}, {"roomId", machine.roomId}, {"left", 2},
            {"deadline", game.now() + sample::kHour}, {"start", game.now()}});
        game.player["boosters"] = {{"prepared", {"Score250"}}};
        enter(machine.key);
        waitForMatch();
        EXPECT_TRUE(stripsHold(SymbolId::MatchBooster));
        spin("loss");
        waitForScore();
        spin("loss");
        waitFor("'STILL PLAYING");
        wait(500);
        press("Escape");
        lastMatch()["isPaid"] = true;
        // The room must be seen to close first. Otherwise waitForRoom() could return at once,
        // still in the room of the match.
        waitUntil("the room to be entered again", [] { return View::currentView() != View::Room; });
        waitForRoom();
        EXPECT_FALSE(stripsHold(SymbolId::MatchBooster));
        spin("loss");
        waitUntilAtRest();
    }
}
