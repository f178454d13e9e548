// Tests each of the events that run beside the games, from its start to its end.

#include "tests/journeys/DesktopJourney.h"

#include "GameSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/ScriptingUtils.h"
#include "data/cashRace/CashRaceData.h"
#include "data/cashback/CashBackData.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/lobby/RoomState.h"
#include "data/piggyBanks/PiggyBank.h"
#include "data/slot/SpinResult.h"
#include "data/stickerAlbum/StickerAlbum.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/display/TextField.h"
#include "pm/CashBackPm.h"
#include "pm/HappyHourPm.h"
#include "pm/LotteryPm.h"
#include "pm/PiggyBankPm.h"
#include "pm/TimeProgressiveJackpotPm.h"
#include "pm/cashRace/CashRacePm.h"
#include "pm/cashRace/SlotRoomCashRacePm.h"
#include "rpc/serialization/JSONObject.h"
#include "services/push/PushNotificationMessage.h"
#include "ui/cashRace/CashRaceGameEndPopup.h"
#include "ui/polling/DataPollingService.h"
#include "ui/puzzleSale/PuzzleSaleViewManager.h"
#include "ui/stickerAlbum/StickerAlbumView.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/bonusGames/BonusGameComponentHolder.h"
#include "v00/ui/slot/bonusGames/BonusGameHandler.h"
#include "v00/ui/slot/controls/SlotSpinButton.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"

using sample::Json, sample::kHour, sample::kMinute, sample::kSecond, sample::wire;

namespace sample {
// Removes all fields, except for the types, from the records at this depth. Also adds a null to each list of records.
static void hollow(Json& part, int depth)
{
    // Only records use up depth; a list passes it on unchanged. With depth 1, {"$": "a", "list":
    // [{"$": "b", "x": 1}]} keeps its own fields, but its list becomes [{"$": "b"}, null]. A
    // record without a type at depth 0 is kept, and below it the depth is negative, so no record
    // there is emptied.
    if (part.is_object() && depth == 0 && part.contains("$"))
        part = Json{{"$", part["$"]}};
    else if (part.is_structured())
        for (auto& inner : part)
            hollow(inner, depth - part.is_object());
    // The null is added after the loop, so it is never visited itself. Whether a list holds
    // records is decided by its first element; lists of plain values stay as they are.
    if (part.is_array() && !part.empty() && part[0].is_object())
        part.push_back(nullptr);
}

// Changes the server's answers of this kind, after all features have added their data.
static void spoil(Game& game, Json& answer, const char* kind)
{
    // update() replaces each named field as a whole instead of merging into it. A test that spoils
    // only the login leaves the other kinds with the empty default, which changes nothing.
    if (game.player.contains("spoiled"))
        answer.update(game.player["spoiled"].value(kind, Json::object()));
    // The same keys serve for all kinds of answers, so the check with contains() matters:
    // answer[key] would otherwise add a null field that the answer never had.
    if (game.player.contains("hollow"))
        for (std::string key : game.player["hollow"]["keys"])
            if (answer.contains(key))
                hollow(answer[key], game.player["hollow"]["depth"]);
}
SHARE("login", "~~spoiled events") { spoil(game, answer, "login"); }
SHARE("roomLogin", "~~spoiled events") { spoil(game, answer, "roomLogin"); }
SHARE("spin", "~~spoiled events") { spoil(game, answer, "spin"); }
SHARE("polls", "~~spoiled events") { spoil(game, answer, "polls"); }
} // namespace sample

// Base of the tests of events. Its helpers change the time, the server's answers or its records,
// and the client has to find out by itself. Errors that a test provokes must be counted in
// _errorsClosed, or the next closeError() takes an old one for the new one.
struct EventsJourney : DesktopJourney {
    // Moves the time instead of waiting for it. Several callers pass a due date minus now minus
    // some seconds: with 20 seconds subtracted, the new session starts 20 seconds before the event
    // and the test can watch it happen.
    void comeBackAfter(double milliseconds)
    {
        startAgain();
        clock->epoch += milliseconds;
    }
    // Must be called before the step that makes the call. With the default only the next call
    // fails, so a second attempt succeeds.
    void fail(const std::string& call, int times = 1)
    {
        allowError("told to fail");
        server.behave({{"what", call}, {"how", "error"}, {"times", times}});
    }
    void look(const std::string& name)
    {
        wait(600);
        picture(name);
    }
    // Closes the popup that reports a failed call.
    void closeError()
    {
        // The log keeps its old errors, so only a count above the number already closed means a
        // new one. After one closed error the next call waits for the second entry.
        waitUntil("the error", [&] { return logged("#GeneralError") > _errorsClosed; });
        _errorsClosed = logged("#GeneralError");
        wait(1000);
        press("AC Back");
        wait(600);
    }
    void buy(const std::string& offer)
    {
        tap(offer + "/buyButton");
        tap("claimButton");
    }
    // A reference into the server's records, so that an assignment changes what the server answers
    // next.
    Json& lottery() { return game.player["lottery"]["games"]; }

    // Has to equal the number of logged errors between the steps of a test. failEach() relies on
    // that to notice an error popup that nobody expected.
    int _errorsClosed = 0;
};

// ---- The happy hour ----

TEST_F(EventsJourney, AHappyHourContinuesAfterARestartAndIsRepeated)
{
    start("happy-hour");
    waitUntil("the offer", [&] { return canTap("offer1/buyButton"); });
    wait(kSecond);
    look("the happy hour");
    buy("offer1");
    waitForLobby();
    waitFor("happyHourPopupButton");
    look("the happy hour's panel");
    double left = HappyHourPm::instance->getTimeLeftForHappyHourInMs();

    // Returns 25 seconds before the happy hour ends. The time that the restart takes counts too,
    // so less than that is left below.
    comeBackAfter(left - 25 * kSecond);
    waitFor("'Triple coins");
    EXPECT_LT(HappyHourPm::instance->getTimeLeftForHappyHourInMs(), 25 * kSecond);
    waitForLobby();
    turnDevice();
    tap("happyHourPopupButton");
    waitFor("'Triple coins");
    waitUntilGone("'Triple coins", 25 * kSecond);
    EXPECT_FALSE(sees("happyHourPopupButton"));
    auto art = HappyHourPm::instance->happyHourAsset();
    // The art is kept for a while after the panel has gone and must be released within the next
    // ten seconds.
    EXPECT_TRUE(art->isPakMediaLoaded());
    wait(10 * kSecond);
    EXPECT_FALSE(art->isPakMediaLoaded());

    comeBackAfter(29 * kMinute);
    waitForLobby();
    EXPECT_TRUE(HappyHourPm::instance->isActive());
    EXPECT_FALSE(sees("happyHourPopupButton"));

    // The top bar has a place for the button.
    comeBackAfter(kMinute);
    // The assignment replaces the whole record, so nothing of the earlier hour remains in it. A
    // duration of 25 seconds is short enough to wait for the end.
    game.player["happyHour"] = {{"durationInSecs", 25}, {"renewalInMinutes", 30}};
    clock->epoch += 3 * kMinute;
    waitForLobby();
    waitFor("happyHourPanelHolder/happyHourPopupButton");
    waitUntilGone("happyHourPopupButton", 25 * kSecond);
}

// ---- The lottery ----

TEST_F(EventsJourney, ALotteryCountsDownIsDrawnPaidOnceAndGoesOn)
{
    start("lottery");
    waitForLobby();
    waitForText("genericLabel_tickets", "7");
    look("the lottery's countdown");
    tap("infoPopupButton");
    waitFor("ticket4");
    look("the lottery");
    tap("mine/nextButton");
    // The first page shows ticket4 and the second ends with ticket1, so the seven tickets are
    // split into five and two.
    waitUntil("the second page", [&] { return sees("ticket1") && !sees("ticket2"); });
    tap("getTicketsButton");
    buy("offer0");
    waitFor("'5 new tickets");
    look("new tickets");
    tap("collectButton");
    waitForText("genericLabel_mine", "Your tickets: 12");

    comeBackAfter(double(lottery()[0]["raffleDate"]) - game.now() - 20 * kSecond);
    enter("VezirUV");
    waitFor("dataPanel_Soon");
    turnDevice();
    waitFor("dataPanel_Soon");
    waitFor("'DRAWING");
    // One failed poll for the result must not stop the drawing, so the balls are awaited after it.
    fail("lotteryFacade.pollGameData");
    waitFor("ball2/numberLabel");
    picture("the raffle");
    press("Escape");
    double before = game.balance();
    allowError("RPC TIMEOUT");
    // The claim reaches the server but its answer is lost, so the client must claim again. The
    // exact sum checked below holds only if the win is added once.
    server.behave({{"what", "lotteryFacade.claimLotteryGame"}, {"how", "lost"}});
    waitFor("won/winLabel");
    look("the raffle is won");
    double win = numberOf("won/winLabel");
    tap("collectButton");
    waitForText("genericLabel_tickets", "0");
    waitUntilAtRest();
    EXPECT_GT(win, 0);
    EXPECT_EQ(shownBalance(), before + win);

    // The player has no tickets for the next raffle, and no other raffle follows.
    lottery()[1]["raffleDate"] = game.now() + 8 * kSecond;
    game.player["lottery"]["goesOn"] = false;
    waitFor("'NO TICKETS");
    // A second search shows that the client keeps asking after it found no raffle, which is how
    // the button returns below without a restart.
    waitUntil("the search", [&] { return server.timesAsked("lotteryFacade.pollRunningGames") >= 2; });
    EXPECT_FALSE(sees("infoPopupButton"));
    game.player["lottery"]["goesOn"] = true;
    waitFor("infoPopupButton");
}

TEST_F(EventsJourney, ARaffleWhoseResultArrivesAfterTheWindowWasTurnedIsShownAtTheNextLogin)
{
    start("lottery");
    waitForLobby();
    comeBackAfter(double(lottery()[0]["raffleDate"]) - game.now() - 10 * kSecond);
    waitForLobby();
    waitFor("'DRAWING");
    // The answer needs four seconds and the window turns after two, so the result arrives after
    // the turn. The ten seconds that follow cover both late answers, even one after the other.
    server.behave({{"what", "lotteryFacade.pollGameData"}, {"how", "late"}, {"ms", 4000}, {"times", 2}});
    wait(2 * kSecond);
    turnDevice();
    wait(10 * kSecond);
    // The late result opens no popup here. It is still unclaimed and so comes back at the login
    // below.
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());

    startAgain();
    waitFor("won/winLabel");
}

TEST_F(EventsJourney, MissedRafflesAreShownAtTheLoginUntilTheyAreClaimed)
{
    start("lottery-drawn");
    fail("lotteryFacade.claimLotteryGame");
    tap("skipButton");
    tap("collectButton");
    waitFor("'Your tickets: 3");
    waitUntil(
        "the popup of the second raffle", [&] { return logged("GameCompletedPopup") > 0 && canTap("collectButton"); });
    look("a raffle to read of");
    waitForLobby();
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked("lotteryFacade.claimLotteryGame"), 3);
    // The raffle whose claim failed has no mark of a claim, so the server offers it again at the
    // next login, where its coins are paid.
    EXPECT_FALSE(lottery()[0].contains("claimed"));

    double before = game.balance();
    startAgain();
    tap("skipButton");
    waitForLobby();
    waitUntilAtRest();
    EXPECT_GT(shownBalance(), before);

    start("keno");
    tap("skipButton");
    waitForLobby();
    waitUntilAtRest();
    EXPECT_GT(shownBalance(), 250'000);
}

TEST_F(EventsJourney, ClosingTheResultOfARaffleClaimsItsWin)
{
    start("lottery-drawn");
    // Keep the raffle whose result is shown without an animation.
    lottery() = Json::array({lottery()[1]});
    double before = game.balance();
    waitFor("won/winLabel");
    wait(600);
    // Escape takes the place of collectButton, which leads to the claim in the other tests. The
    // win must arrive either way.
    press("Escape");
    waitForLobby();
    waitUntilAtRest();
    EXPECT_GT(game.balance(), before);
    EXPECT_EQ(shownBalance(), game.balance());
}

// ---- The cash race ----

TEST_F(EventsJourney, ACashRaceIsFollowedWonAndPaidOnceAlsoAfterARestart)
{
    start("cash-race");
    enter("Egypt");
    Json& race = game.player["cashRace"];
    std::string star = race["symbol"];
    // Three lines of five symbols. The star lies on the first, the second and the last reel, each
    // time in another row, so the spin collects three stars and the score below is 3.
    game.player["prepared"] = Json::array({star + ",H1,H2,H3,H1\nH2," + star + ",H3,H1,H2\nH3,H2,H1,H2," + star});
    spin();
    pictures("stars fly", 6, 120);
    waitForText("ownRankLabel", "1st");
    tap("featureBar_TOP_LEFT/button");
    look("the standings");
    EXPECT_EQ(textOf("row0/scoreLabel"), "3");
    tap("row1/likeButton");
    // The other players collect stars while this one rests.
    race["startTime"] = double(race["startTime"]) - kMinute;
    waitForText("ownRankLabel", "5th");
    wait(500);
    // The rows keep their names when the places change. row0 is the player's own, so it has to lie
    // below row1 after the fall to the fifth place.
    EXPECT_GT(boundsOf(find("row0")).y, boundsOf(find("row1")).y);
    EXPECT_EQ(server.timesAsked("cashRaceFacade.sendLike"), 1);
    // The symbol at reel 4, row 2 lies beside the standings. Tapping its centre by position lets
    // the tap reach whatever is on top there.
    Rectangle symbol = boundsOf(SlotRoomManager::instance->slotReelsManager()->getReelSymbolRL(4, 2));
    tapAt({symbol.x + symbol.width / 2, symbol.y + symbol.height / 2});
    EXPECT_FALSE(sees("row0")) << "a tap beside the standings closes them";
    EXPECT_TRUE(SlotRoomManager::instance->isMainGameStateIdle()) << "the tap starts no spin";

    // Neither a failed poll nor a failed acknowledgement may cost the player the prize.
    race["stars"] = 29;
    race["endTime"] = game.now() + 10 * kSecond;
    waitForText("ownRankLabel", "1st");
    fail("cashRaceFacade.pollData");
    waitFor("'You win 100,000");
    look("a race is won");
    double before = game.balance();
    fail("cashRaceFacade.ackGame");
    tap("okButton");
    closeError();
    // The popup is closed, yet the prize waits until an acknowledgement succeeds. The client makes
    // it again on its own, without another tap on okButton.
    EXPECT_EQ(game.balance(), before);
    spin("loss");
    waitFor("likeNews/nameLabel");
    waitUntilAtRest();
    // The prize is 100,000. The lower bound leaves 10,000 for the stake of the lost spin.
    EXPECT_GT(shownBalance(), before + 90'000);
    EXPECT_EQ(SlotRoomCashRacePm::instance->getGameDataByDefinition(17)->gameId, 2);

    game.player["cashRace"].update({{"stars", 23}, {"isLazy", true}});
    before = game.balance();
    comeBackAfter(5 * kMinute);
    waitFor("'You finished 2nd");
    enter("Egypt");
    waitFor("ownRankLabel");
    waitUntilAtRest();
    // No spin has been played since the balance was read, so the sum must be exact.
    EXPECT_EQ(shownBalance(), before + 60'000);
    leave();
    EXPECT_FALSE(sees("ownRankLabel"));

    // If the client acknowledges the game again, the server may repeat its answer. The prize must not be added again.
    server.behave({{"what", "cashRaceFacade.ackGame"}, {"how", "rubbish"},
        {"body", R"({"success":true,"data":{"$":"cRKy","gameId":2,"gameDefinitionId":17,"winAmount":60000}})"}});
    int asked = server.timesAsked("cashRaceFacade.ackGame");
    // Acknowledges game 2 a second time by hand. The call must reach the server, as the count
    // shows, while the balance stays.
    turn([] { CashRaceGameEndPopup::acknowledge(2); });
    waitUntilAtRest();
    EXPECT_EQ(server.timesAsked("cashRaceFacade.ackGame"), asked + 1);
    EXPECT_EQ(shownBalance(), before + 60'000);
}

TEST_F(EventsJourney, ACashRaceIsUpdatedAfterAFailedOrLatePoll)
{
    start("cash-race");
    enter("Egypt");
    spin("loss");
    waitFor("ownRankLabel");
    waitUntilAtRest();
    tap("featureBar_TOP_LEFT/button");
    waitFor("row0");
    game.player["prepared"] = Json::array({"loss"});
    // An automatic spin starts without a tap.
    turn([] { SlotRoomManager::instance->signals()->spinRequest()->dispatch(); });
    EXPECT_FALSE(sees("row0")) << "the standings would cover the reels during the next spin";
    waitUntilAtRest();
    fail("cashRaceFacade.pollData");
    int asked = server.timesAsked("cashRaceFacade.pollData");
    // At least three polls after the failure was ordered: the failing one and two more, so polling
    // goes on.
    waitUntil("more polls", [&] { return server.timesAsked("cashRaceFacade.pollData") > asked + 2; }, 15'000);
    game.player["cashRace"]["stars"] = 29;
    waitForText("ownRankLabel", "1st", 10'000);

    // Another answer overtakes that of the poll, as after a double-up. Then the client must ask again.
    server.behave({{"what", "cashRaceFacade.pollData"}, {"how", "answerHeld"}});
    asked = server.timesAsked("cashRaceFacade.pollData");
    // The held poll has to be on its way before onSpinAnswered() is called, or there would be
    // nothing to overtake. It counts as asked + 1, so the last wait needs a second one.
    waitUntil("a poll", [&] { return server.timesAsked("cashRaceFacade.pollData") > asked; });
    DataPollingService::instance->onSpinAnswered();
    server.behave({{"what", "cashRaceFacade.pollData"}, {"how", "well"}});
    waitUntil("the next poll", [&] { return server.timesAsked("cashRaceFacade.pollData") > asked + 1; }, 15'000);
}

// ---- Events in which the player collects things ----

TEST_F(EventsJourney, APiggyBankFillsOverARestartAndIsBroken)
{
    start("piggy-bank");
    enter("VezirUV");
    waitForText("piggySign/valueLabel", "50,000");
    spin("loss");
    double saved = game.player["piggyBank"]["value"];
    EXPECT_GT(saved, 50'000);
    EXPECT_EQ(numberOf("piggySign/valueLabel"), saved);

    // One coin below the 500,000 that a full bank pays, so the next spin fills it.
    game.player["piggyBank"]["value"] = 499'999;
    startAgain();
    enter("VezirUV");
    EXPECT_EQ(numberOf("piggySign/valueLabel"), 499'999);
    spin("loss");
    waitFor("piggySign/full");
    look("a full piggy bank");
    tap("piggySign/button");
    waitFor("offer0");
    look("the piggy bank");
    double before = game.balance();
    buy("offer0");
    closePopups();
    waitUntilAtRest();
    EXPECT_GE(shownBalance(), before + 500'000);
    EXPECT_EQ(numberOf("piggySign/valueLabel"), 50'000);
    EXPECT_FALSE(sees("piggySign/full"));
}

TEST_F(EventsJourney, PacksFillTheStickerAlbumAndMovesThePrizeQuest)
{
    start("sticker-album");
    game.enterScene("prize-quest");
    Json& album = game.player["album"];
    album["owned"] = std::vector<int>(18, 1);
    // Sixteen of eighteen stickers are 88.9 percent, and the sign cuts that to 88%.
    album["owned"][2] = album["owned"][9] = 0;
    // The picks of two packs of three. The first brings sticker 2 as its second pick, which gets
    // the mark on pick1; the second brings sticker 9 and completes the album.
    album["prepared"] = {0, 2, 0, 9, 9, 5};
    waitForLobby();
    waitForText("albumSign/progressLabel", "88%");
    look("signs in the lobby");
    tap("albumSign/button");
    waitFor("sticker2/missing");
    look("the album");
    // The failed call must use up none of the prepared picks: the second attempt still gets the
    // first pack.
    fail("stickerAlbumFacade.openPack");
    tap("openPackButton");
    closeError();
    tap("openPackButton");
    waitFor("pick1/newMark");
    look("a pack is opened");
    auto button = as<RaraClip>(find("openPackButton"));
    EXPECT_FALSE(SmartButton::getSmartButton(button)->enabled()) << "the next pack would replace this one";
    // The button is disabled, but scripts can still open packs.
    Ref<StickerAlbumView> view;
    for (Ref<Container> clip = button->parent(); clip && !view; clip = clip->parent())
        view = GuiUtils::getViewManager(as<RaraClip>(clip)).as<StickerAlbumView>();
    auto next = make<StickerPackOpenResponse>();
    next->picks = make<List<Ref<StickerPick>>>(std::initializer_list{make<StickerPick>()});
    int ended = 0;
    // Showing the second pack ends the first, so one callback has run before continueButton ends
    // the second. Each pack must end exactly once.
    for (int pack = 0; pack < 2; ++pack)
        turn([&] { StickerAlbumView::showOpenResponse(view, next, {clock, [&] { ++ended; }}); });
    EXPECT_EQ(ended, 1);
    tap("continueButton");
    EXPECT_EQ(ended, 2);
    EXPECT_FALSE(sees("sticker2/missing"));
    tap("nextButton");
    EXPECT_EQ(textOf("page/nameLabel"), "Sky");
    tap("openPackButton");
    tap("continueButton");
    waitFor("'every sticker");
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(textOf("albumSign/packsLabel"), "4");

    tap("questSign/button");
    fail("prizeQuestFacade.play");
    tap("playButton");
    closeError();
    tap("playButton");
    // Remembers where the token was at the last check before the move ended. The function returns
    // before it measures once the label has changed, so token isn't overwritten with the final
    // place.
    Rectangle token;
    waitUntil("the end of the move", [&] {
        if (textOf("board/movesLabel") == "Moves left: 2")
            return true;
        token = boundsOf(find("token"));
        return false;
    });
    EXPECT_NEAR(boundsOf(find("token")).x, token.x, 20) << "the token must not jump after its last step";
    EXPECT_NEAR(boundsOf(find("token")).y, token.y, 20);
    look("the quest");
    turnDevice();
    wait(300);
    look("the quest upright");
    auto expectTokenInPlace = [&] {
        // The server already knows the square at which the move ends, so the picture is compared
        // with its record, not with an earlier position.
        auto square = find("square" + std::to_string(int(game.player["quest"]["square"])));
        Rectangle token = boundsOf(find("token"));
        EXPECT_TRUE(boundsOf(square).contains({token.x + token.width / 2, token.y + token.height / 2}));
    };
    expectTokenInPlace();
    // Close the popup in the middle of a move.
    tap("playButton");
    // 300 ms after the tap the move is still running. The server has counted it, so one move is
    // left and the token stands on its new square when the popup opens again.
    wait(300);
    tap("closeButton");
    waitUntilAtRest();
    EXPECT_EQ(textOf("questSign/movesLabel"), "1");
    tap("questSign/button");
    wait(500);
    look("the quest opened upright");
    expectTokenInPlace();
}

// ---- Clubs ----

TEST_F(EventsJourney, AGiftOfTheClubStaysClaimedEvenIfAnEarlierPollIsAnsweredLater)
{
    start("clubs");
    waitForLobby();
    tap("controlPanelButton_CLUB");
    tap("club1/joinButton");
    tap("forumTab");
    tap("askButton");
    waitFor("message2/claimButton");
    // One of the next two polls asks for the club.
    int polls = server.timesAsked("dataPollingFacade.pollData");
    server.behave({{"what", "dataPollingFacade.pollData"}, {"how", "late"}, {"ms", 4000}, {"times", 2}});
    // Both polls must be under way before the gift is claimed; only then can their answers carry
    // the older state of the club.
    waitUntil("the polls", [&] { return server.timesAsked("dataPollingFacade.pollData") == polls + 2; });
    tap("message2/claimButton");
    // Fifty glances of 100 ms last five seconds, longer than the four by which the polls are late.
    // The first eleven are not judged, because the button needs a moment to vanish.
    for (int glances = 0; glances < 50; ++glances, wait(100))
        if (glances > 10)
            ASSERT_FALSE(sees("message2/claimButton"));
}

TEST_F(EventsJourney, ThePlayerJoinsAClubTakesPartAndFoundsAnother)
{
    start("clubs");
    waitForLobby();
    tap("controlPanelButton_CLUB");
    waitUntil("the ranking of the clubs", [&] { return canTap("pages/nextButton"); });
    look("the clubs");
    EXPECT_FALSE(canTap("club0/joinButton"));
    fail("clubFacade.joinClub");
    tap("club1/joinButton");
    closeError();
    tap("club1/joinButton");
    waitForText("clubNameLabel", "Lucky Sevens");
    tap("forumTab");
    tap("message1/giveButton");
    waitUntilGone("message1/giveButton");
    tap("askButton");
    waitFor("message2/claimButton");
    look("the forum");
    tap("input");
    type("Hello everybody, this is quite a long message, which needs two lines to stay readable on a phone");
    tap("sendButton");
    waitFor("'Hello everybody");
    look("a long message");
    EXPECT_GT(as<TextField>(find("message3/textLabel"))->textBounds().height, 50);
    tap("message2/claimButton");
    waitUntilGone("message2/claimButton");
    tap("closeButton");
    wait(1000);
    // Splitting at this mark gives one part more than it occurs in the calls so far. Only two such
    // counts are compared, so the extra part doesn't matter.
    auto forumPolls = [&] { return Text(server.asked().dump()).split("kF5Z").size(); };
    size_t polls = forumPolls();

    enter("VezirUV");
    // One spin short of a goal: the third spin reaches level 1 and brings the news.
    game.player["clubs"]["spins"] = 2;
    spin("loss");
    waitFor("clubSign/alert");
    waitFor("'Your club's level 1");
    look("news of the club");
    // The forum was closed before the room was entered, so it must not be polled there.
    EXPECT_EQ(forumPolls(), polls);
    tap("clubSign/button");
    waitFor("level0/claimButton");
    look("the goals");
    tap("level0/claimButton");
    tap("okButton");
    tap("clubsTab");
    tap("leaveButton");
    tap("createButton");
    tap("logoButton");
    tap("input");
    type("The Testers");
    look("a new club");
    tap("okButton");
    waitForText("clubNameLabel", "The Testers");
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(textOf("clubSign/rankLabel"), "#8");
}

// ---- In a slot room ----

TEST_F(EventsJourney, TheServerShowsHintsInARoom)
{
    start("player-journey");
    game.enterScene("unlock-room-hint");
    enter("VezirUV");
    waitFor("'Spin to reach new levels");
    look("a hint");
    waitUntilGone("'Spin to reach new levels");
    waitFor("'Level 4 opens");
    look("the next room");
    waitUntilGone("unlockHint");
    spin("loss");
    waitFor("'Two more spins");
    look("a gift in sight");
    for (auto* name : {"_matchesMenuPanel/playButton", "_spinButton"})
        EXPECT_TRUE(boundsOf(find("journeyGift")).intersected(boundsOf(find(name))).isEmpty()) << name;
    turnDevice();
    waitFor("journeyGift");

    leave();
    EXPECT_FALSE(sees("journeyGift"));
    enter("VezirUV");
    waitFor("journeyGift");
    // Twelve seconds are time enough for a hint to appear, but those of the first visit must not
    // come again.
    wait(12 * kSecond);
    EXPECT_FALSE(sees("unlockHint"));
    // These are the two spins that the hint promised; the gift must open after them.
    spin("loss");
    spin("loss");
    waitUntil("the gift", [] { return BaseMessagePopup::hasOpenModalWindow(); });
    closePopups();
    waitUntilGone("journeyGift");
    waitUntilAtRest();
}

TEST_F(EventsJourney, TheGiftCoversNoButtonOfADesktopsRoom)
{
    start("player-journey");
    enter("VezirUV");
    // doubleUpButton is awaited after a win, and it is one of the buttons that the gift could
    // cover.
    spin("win");
    waitFor("journeyGift");
    waitFor("doubleUpButton");
    // A normal, a narrower, a very wide and an upright window. The gift has to find a free place
    // in each, without leaving the room in between.
    for (auto [width, height] : {std::pair{1280, 720}, {1024, 768}, {2100, 900}, {800, 1000}}) {
        resize(width, height);
        wait(500);
        look("a gift in a window of " + std::to_string(width) + " x " + std::to_string(height));
        for (auto* name : {"doubleUpButton", "_matchesMenuPanel/playButton", "tournamentsButton", "_spinButton"})
            EXPECT_TRUE(boundsOf(find("journeyGift")).intersected(boundsOf(find(name))).isEmpty())
                << name << " in a window of " << width << " x " << height;
    }
    resize(1280, 720);
    leave();
    EXPECT_FALSE(sees("journeyGift"));
    enter("VezirUV");
    waitFor("journeyGift");
}

TEST_F(EventsJourney, AnIndicatorWithoutArtDoesNotHoldUpTheSpin)
{
    start("player-journey");
    enter("VezirUV");
    allowError("");
    server.behave({{"what", "journey-gift.starpak"}, {"how", "status"}, {"status", 404}, {"times", 100}});
    spin("loss");
    closePopups();
    waitFor("'Two more spins");
    spin("loss");
    EXPECT_FALSE(sees("journeyGift"));
}

TEST_F(EventsJourney, APuzzleIsBoughtPieceByPiece)
{
    start("puzzle-sale");
    enter("VezirUV");
    waitForText("piecesLabel", "1 / 3");
    // The listener holds its own share of the count, so a signal sent after the test's end finds
    // it still alive.
    auto completions = std::make_shared<int>();
    PuzzleSaleViewManager::instance->puzzleCompletedSignal()->add(clock, [completions] { ++*completions; });
    // From 1 of 3 pieces, offer1 leads to 2 and offer2 to 3. The count is still 0 when the second
    // round begins.
    for (auto* offer : {"offer1", "offer2"}) {
        tap("featureBar_TOP_RIGHT/button");
        waitFor("piece0");
        look("the puzzle");
        EXPECT_EQ(*completions, 0);
        buy(offer);
        closePopups();
    }
    waitUntilAtRest();
    EXPECT_EQ(*completions, 1);
    EXPECT_FALSE(sees("piecesLabel"));
}

TEST_F(EventsJourney, APuzzlePieceIsSoldOnceEvenIfThePlayerLeavesTheRoom)
{
    start("puzzle-sale");
    enter("VezirUV");
    // The answer takes 4.5 seconds, long enough to close the popup and leave the room while the
    // purchase is pending.
    server.behave({{"what", "mobileShopFacade.doPurchase"}, {"how", "late"}, {"ms", 4500}});
    tap("featureBar_TOP_RIGHT/button");
    tap("offer1/buyButton");
    waitUntil("the purchase", [&] { return server.timesAsked("mobileShopFacade.doPurchase") == 1; });
    closePopups();
    leave();
    tap("claimButton");
    closePopups();
    enter("VezirUV");
    waitForText("piecesLabel", "2 / 3");
    tap("featureBar_TOP_RIGHT/button");
    waitFor("piece1");
    EXPECT_FALSE(sees("offer1/buyButton"));
}

TEST_F(EventsJourney, LuckyBoxesContinueAfterARestartAndLeadBackToTheReels)
{
    start("lucky-box");
    // The first two decks still hold prizes. On the third, box0 is empty, which ends the game.
    game.player["luckyBox"]["emptyFromLevel"] = 3;
    enter("NYC2");
    beginSpin();
    waitFor("okButton");
    look("lucky boxes begin");
    // The control panel lies above the game. It must not take this touch.
    auto start = boundsOf(find("okButton"));
    // tapAt() takes a position, so the touch goes to whatever lies on top there.
    tapAt({start.x + start.width / 2, start.y + start.height / 2});
    fail("luckyBoxFacade.chooseBox");
    tap("box1");
    waitFor("'Please try again");
    tap("box1");
    waitFor("box1/prizeLabel");
    look("a lucky box");

    // The restart comes after the first box, so the game must resume at the second deck rather
    // than begin again.
    startAgain();
    enter("NYC2");
    waitFor("'DECK 2");
    tap("box4");
    waitFor("'DECK 3");
    tap("box0");
    waitFor("'Empty");
    waitFor("okButton");
    look("lucky boxes end");
    tap("okButton");
    // This runs at each check, not only at the end: as long as the reels aren't back, the spin
    // button must stay disabled.
    waitUntil("the reels", [] {
        bool isBack = SlotView::currentView() == SlotView::Main;
        EXPECT_TRUE(isBack || !SlotRoomManager::instance->slotMainStage()->spinButton()->enabled());
        return isBack;
    });
    waitUntilAtRest();
    spin("loss");
}

TEST_F(EventsJourney, ABonusGameStartsWithoutItsTriggerAndEndsIfItFails)
{
    // The first round takes the features out of the spin's result, the second takes away the
    // holder in which the game would be shown.
    for (bool fails : {false, true}) {
        start("lucky-box");
        enter("NYC2");
        // fails is captured by value, since the subscription can outlive this round of the loop.
        auto spoil = [fails](Value) {
            auto handler =
                SlotRoomManager::instance.object()->getReflectedProperty("bonusGameHandler").as<BonusGameHandler>();
            if (fails)
                handler->bonusGameHolder->setReflectedProperty("_holder", nullptr);
            else
                SlotMachinePm::instance->roomState()->getCurrentSpinResult()->spinResultFeatures->clear();
        };
        ScriptingUtils::subscribe("SlotRoomManagerBase.handleResultOnBonusGame", {clock, spoil});
        beginSpin();
        if (!fails) {
            tap("okButton");
            waitFor("box1");
            continue;
        }
        expectError("The lucky boxes need a game");
        // The view changes to the bonus game although it can't be shown, and must return to the
        // reels by itself, with no tap from the test.
        waitUntil("the game", [] { return SlotView::currentView() == SlotView::BonusGame; });
        waitUntil("the reels", [] { return SlotView::currentView() == SlotView::Main; });
        wait(3000);
        EXPECT_TRUE(canTap("_spinButton"));
        leave();
    }
}

// ---- In the lobby ----

TEST_F(EventsJourney, TheWheelIsTurnedOnceAnHour)
{
    start("fortune-wheel");
    waitForLobby();
    waitFor("wheelSign/ready");
    tap("wheelSign/button");
    waitFor("claimButton");
    look("the wheel");
    tap("claimButton");
    // How many taps the wheel needs isn't fixed, so each check taps whichever of the two buttons
    // can be reached. The wait ends only when the shown balance agrees with the server's too.
    waitUntil("the wheel's end", [&] {
        for (auto* button : {"spinButton", "collectButton"})
            if (auto place = placeToTap(button))
                tapAt(*place);
        return canTap("closeButton") && sees("bonus/timeLeftLabel") && shownBalance() == game.balance();
    });
    closePopups();
    EXPECT_FALSE(sees("wheelSign/ready"));

    // Fifteen seconds before the wheel is due the sign still counts down, and then it must change
    // to ready without a restart.
    comeBackAfter(double(game.player["bonuses"]["wheelDue"]) - game.now() - 15 * kSecond);
    waitForLobby();
    waitFor("wheelSign/endTimeLabel");
    waitFor("wheelSign/ready");
}

TEST_F(EventsJourney, APromotionCodePaysOnlyWhenTheServerHasGrantedIt)
{
    // Stands in for the platform's notification by dispatching the game's signal directly, inside
    // turn().
    auto push = [] {
        turn([] {
            GameSignals::instance->pushNotificationMessageReceived->dispatch(
                make<PushNotificationMessage>("Promotion", JSONObject::fromString(R"({"code": "WELCOME"})")));
        });
    };
    start();
    double before = game.balance();
    fail("promotionFacade2.claimPromotion");
    // The notification arrives between the login and the lobby.
    waitUntil("the login", [&] { return logged("Promotion is=") > 0; });
    push();
    closeError();
    waitForLobby();
    // The failed claim pays nothing, and the code stays usable: the same notification is sent
    // again below.
    EXPECT_EQ(shownBalance(), before);

    push();
    waitUntil("the prize", [] { return BaseMessagePopup::hasOpenModalWindow(); });
    closePopups();
    waitUntilAtRest();
    EXPECT_EQ(shownBalance(), before + 30'000);
}

// ---- Across a restart ----

TEST_F(EventsJourney, BonusesCashBackAndAChallengeGoOnAfterARestart)
{
    start("lobby-festival");
    for (auto* scene : {"cash-back", "challenge"})
        game.enterScene(scene);
    waitForLobby();
    tap("hourlyGift/claimButton");
    tap("lobbyControlPanel/claimButton");
    waitUntilAtRest();
    look("a challenge's sign beside the tiles");
    Rectangle sign = boundsOf(find("openButton/progressLabel"));
    // Tiles that can't be tapped, such as those scrolled out of view, are left out. The others
    // must begin to the right of the sign.
    for (auto& tile : findAll("symbolHolder"))
        if (placeToTap(tile))
            EXPECT_GT(boundsOf(tile).x, sign.x + sign.width);
    for (int times = 0; times < 2; ++times) {
        tap("openButton");
        waitFor("'Reach all goals");
        closePopups();
    }
    enter("VezirUV");
    spin("loss");
    double prize = game.player["cashBack"]["prize"];

    comeBackAfter(double(game.player["cashBack"]["expirationTime"]) - game.now() - 20 * kSecond);
    waitForLobby();
    // Only the first four characters count, so 00:50 to 00:59 all match and the time that the test
    // itself needs does no harm.
    EXPECT_EQ(textOf("hourlyGift/timeLeftLabel").substr(0, 4), "00:5");
    EXPECT_EQ(textOf("lobbyControlPanel/timeLeftLabel").substr(0, 4), "02:5");
    EXPECT_EQ(textOf("openButton/progressLabel"), "1 / 2");
    tap("activatedButton");
    waitUntil("the cashback that was collected so far", [&] { return numberOf("activatedPanel/prizeLabel") == prize; });
    waitFor("deactivatedButton");
    EXPECT_EQ(server.timesAsked("cashBackFacade.onCashBackActivationEnded"), 1);

    comeBackAfter(double(game.player["bonuses"]["periodicDue"]) - game.now() - 10 * kSecond);
    waitForLobby();
    EXPECT_FALSE(sees("openButton") || sees("deactivatedButton") || sees("lobbyControlPanel/claimButton"));
    double before = game.balance();
    tap("hourlyGift/claimButton");
    tap("lobbyControlPanel/claimButton");
    waitUntilAtRest();
    EXPECT_GT(shownBalance(), before + 7500);
}

TEST_F(EventsJourney, TheButtonOfAnExpiredChallengeDisappears)
{
    start("challenge");
    game.player["challenge"]["endTime"] = game.now() + 30 * kSecond;
    waitForLobby();
    // Without its labels no countdown is shown, so the button must disappear because of the end of
    // the challenge itself.
    for (auto& label : findAll("endTimeLabel"))
        label->removeFromParent();
    EXPECT_TRUE(canTap("openButton"));
    waitUntilGone("openButton", 31'000);
}

// ---- Calls that fail ----

struct FailingEventsJourney : EventsJourney {
    // One call to be tested. act must work twice, also when the first attempt has left a popup or
    // a form open. outcome may be null if success shows nothing to wait for. isTold is false if
    // the player sees no error popup for this failure.
    struct Step {
        const char* call;
        // `act` makes the call. It is used for both attempts. `outcome` is visible when the call has succeeded.
        std::function<void()> act;
        const char* outcome = nullptr;
        bool isTold = true;
    };
    std::function<void()> tapping(std::string name)
    {
        return [this, name] { tap(name); };
    }
    // Lets each call fail once, which must cost nothing, and then makes it again.
    void failEach(const std::vector<Step>& steps)
    {
        // In each step the call fails, the balance must not move, and the same act is made again
        // and succeeds. The steps share one session, so each starts from where the one before it
        // ended.
        for (auto& step : steps) {
            SCOPED_TRACE(step.call);
            int asked = server.timesAsked(step.call);
            double balance = game.balance();
            fail(step.call);
            step.act();
            waitUntil("the call", [&] { return server.timesAsked(step.call) > asked; });
            step.isTold ? closeError() : wait(1000);
            // For a step that isn't told, this is the check that no popup came up.
            EXPECT_EQ(logged("#GeneralError"), _errorsClosed);
            EXPECT_EQ(shownBalance(), balance);
            step.act();
            waitUntil("the second call", [&] { return server.timesAsked(step.call) > asked + 1; });
            if (step.outcome)
                waitFor(step.outcome);
            wait(1500);
            // Closes a message that would cover the next step. If there is an input, okButton
            // belongs to a form: after clubFacade.getLogos a tap would found the club before its
            // own step.
            if (canTap("okButton") && !sees("input"))
                tap("okButton");
            waitUntil("the balance", [&] { return shownBalance() == game.balance(); });
        }
    }
    std::function<void()> opening(std::string button)
    {
        return [this, button] { closePopups(), tap(button); };
    }
};

TEST_F(FailingEventsJourney, EveryCallOfTheClubsCanBeMadeAgain)
{
    start("clubs");
    // Three spins reach the first goal, so level0 can be claimed without playing.
    game.player["clubs"]["spins"] = 3;
    waitForLobby();
    // Changes the tab only if the button isn't visible yet, since the second attempt begins in the
    // right tab.
    auto inTab = [&](std::string tab, std::string button) {
        return [=, this] {
            if (!sees(button))
                tap(tab);
            tap(button);
        };
    };
    // The name typed at the first attempt is still there at the second, and typing again would
    // append to it.
    auto create = [&] {
        if (!sees("'The Testers"))
            tap("input"), type("The Testers");
        tap("okButton");
    };
    // The order matters: a club has to be joined before its prizes, gifts and messages can be
    // used, and left before another can be founded.
    failEach({{"clubFacade.getClubs", opening("controlPanelButton_CLUB"), "club1/joinButton"},
        {"clubFacade.joinClub", tapping("club1/joinButton"), "clubNameLabel"},
        {"clubFacade.claimLevelPrize", tapping("level0/claimButton"), "level0/claimed"},
        {"clubFacade.giveForumGift", inTab("forumTab", "message1/giveButton")},
        {"clubFacade.postForumMessage", tapping("askButton"), "message2/claimButton"},
        {"clubFacade.claimForumGift", tapping("message2/claimButton")},
        {"clubFacade.leaveClub", inTab("clubsTab", "leaveButton"), "createButton"},
        {"clubFacade.getLogos", tapping("createButton"), "logoButton"},
        {"clubFacade.createClub", create, "clubNameLabel"}});
}

TEST_F(FailingEventsJourney, EveryCallOfTheOtherEventsCanBeMadeAgain)
{
    start("lottery");
    for (auto* scene : {"piggy-bank", "cash-back", "cash-race", "fortune-wheel"})
        game.enterScene(scene);
    waitForLobby();
    auto doing = [](std::function<void()> action) { return [action] { turn(action); }; };
    auto showLottery = [&] { closePopups(), turn([] { LotteryPm::instance->showMainPopup(); }); };
    auto claimGift = [&] { closePopups(), tap("lobbyControlPanel/claimButton"); };
    auto endCashBack = [] {
        CashBackPm::instance->onCashBackActivationEnded(CashBackPm::instance->definitions()->first()->id);
    };
    auto endCashBackNow = [] {
        CashBackPm::instance->endActivationNow(CashBackPm::instance->definitions()->first()->id);
    };
    auto askForJackpot = [] { TimeProgressiveJackpotPm::instance->requestJackpotData("clock"); };
    auto refreshBank = [] { PiggyBankPm::instance->refreshPiggyBank(PiggyBankPm::instance->piggyBanks->first()->id); };
    // After the failure the wheel's popup may still be open; then wheelSign isn't tapped again.
    auto turnWheel = [&] {
        if (!sees("bonus/claimButton"))
            tap("wheelSign/button");
        tap("bonus/claimButton");
    };
    // The two steps with false fail silently: the piggy bank's refresh and the request for the
    // jackpot.
    failEach({{"lotteryFacade.getTickets", showLottery, "ticket4"}, {"bonusFacade.performClaim", claimGift},
        {"lotteryFacade.pollRunningGames", doing([] { LotteryPm::instance->pollRunningGames(nullptr); })},
        {"piggyBankFacade.refreshPiggyBank", doing(refreshBank), "piggySign/valueLabel", false},
        {"cashRaceFacade.sendLike", doing([] { CashRacePm::instance->sendLike(1, 2); })},
        {"cashRaceFacade.likePlayerWin", doing([] { CashRacePm::instance->likePlayerWin(1, 2); })},
        {"cashBackFacade.onCashBackActivationEnded", doing(endCashBack)},
        {"cashBackFacade.endCashBackActivationNow", doing(endCashBackNow)},
        {"timeProgressiveJackpotFacade.requestJackpotData", doing(askForJackpot), nullptr, false}});

    fail("scheduledBonusFacade.claimBonus");
    // The claim is tested by hand here: once it succeeds, the wheel has to be turned to its end
    // before the popup is closed.
    turnWheel();
    wait(1000);
    EXPECT_EQ(shownBalance(), game.balance());
    turnWheel();
    waitUntil("the wheel's end", [&] {
        for (auto* button : {"spinButton", "collectButton"})
            if (auto place = placeToTap(button))
                tapAt(*place);
        return canTap("closeButton") && sees("bonus/timeLeftLabel") && shownBalance() == game.balance();
    });
    closePopups();

    enter("Egypt");
    auto followLikes = [] {
        auto room = SlotRoomCashRacePm::instance;
        room->pollGameForLikes(room->getGameDataByDefinition(17));
    };
    failEach({{"cashRaceFacade.getGameWinnersLikes", doing(followLikes)}});

    // If the server refuses a purchase, the piggy bank isn't broken.
    double saved = numberOf("piggySign/valueLabel"), balance = game.balance();
    allowError("");
    fail("mobileShopFacade.doPurchase");
    tap("piggySign/button");
    tap("offer0/buyButton");
    waitUntil("the purchase", [&] { return server.timesAsked("mobileShopFacade.doPurchase") > 0; });
    wait(1500);
    look("a purchase has failed");
    EXPECT_EQ(shownBalance(), balance);
    EXPECT_EQ(numberOf("piggySign/valueLabel"), saved);
    closePopups();
    spin("loss");
}

TEST_F(FailingEventsJourney, TheCoinsOfRafflesComeThoughAllAnswersAreLost)
{
    allowError("RPC");
    start("lottery-drawn");
    double before = game.balance();
    // With a chance of 1 every answer to the claim is lost, so the coins can only come by another
    // way than that answer.
    server.behave({{"what", "lotteryFacade.claimLotteryGame"}, {"how", "lost"}, {"chance", 1}});
    tap("skipButton");
    tap("collectButton");
    waitForLobby();
    waitUntil("the coins", [&] { return game.balance() > before && shownBalance() == game.balance(); });
}

TEST_F(FailingEventsJourney, PaymentsWhoseAnswersWereLostAreAddedLater)
{
    start("sticker-album");
    game.enterScene("prize-quest");
    game.player["album"]["owned"] = std::vector<int>(18, 1);
    // Only sticker 2 is missing and it is the first prepared pick, so one pack completes the album
    // and pays.
    game.player["album"]["owned"][2] = 0;
    game.player["album"]["prepared"] = {2, 0, 0};
    waitForLobby();
    allowError("");
    for (auto [call, sign, button] : {std::tuple{"stickerAlbumFacade.openPack", "albumSign/button", "openPackButton"},
             {"prizeQuestFacade.play", "questSign/button", "playButton"}}) {
        SCOPED_TRACE(call);
        double before = game.balance();
        server.behave({{"what", call}, {"how", "lost"}, {"chance", 1}});
        tap(sign);
        tap(button);
        closeError();
        closePopups();
        // The server has already paid although the client saw an error. The client has to learn of
        // the new balance later.
        EXPECT_GT(game.balance(), before);
        waitUntil("the balance", [&] { return shownBalance() == game.balance(); });
    }
}

// ---- Missing or empty data ----

struct SpoiledEventsJourney : EventsJourney {
    // A list with one record that has nothing but its type.
    static Json one(const char* typeId) { return Json::array({wire(typeId)}); }

    // The fields of the login, each with an empty record, and a clip that the feature usually shows.
    const std::vector<std::tuple<const char*, Json, const char*>> features = {
        {"lotteryData", wire("1502", {{"games", one("1503")}}), "infoPopupButton"},
        {"stickerAlbums", one("9y1H"), "albumSign"}, {"prizeQuests", one("Xykf"), "questSign"},
        {"piggyBanks", one("CbcN"), "piggySign/valueLabel"},
        {"appLoginCashBack", wire("EO4I", {{"cashBackDefinitions", one("DbDb")}, {"activeCashBacks", one("Rv4p")}}),
            "activatedButton"},
        {"appLoginChallenge", wire("165", {{"challengeDatas", one("168")}}), "openButton"},
        {"scheduledBonuses", one("qYDP"), "wheelSign"},
        {"appLoginCashRace", wire("Dal8", {{"definitions", one("r2pZ")}, {"endedGames", one("kyiC")}}), nullptr},
        {"appLoginClubData", wire("pGv5", {{"clubGroups", one("Owby")}}), nullptr},
        {"puzzleSale", wire("BIFR"), nullptr}, {"userPeriodicBonus", wire("164"), nullptr},
        {"promotionData", wire("284", {{"status", "Strange"}}), nullptr}};

    void startWith(const Json& spoiled)
    {
        start("lottery");
        for (auto* scene : {"sticker-album", "prize-quest", "piggy-bank", "cash-back", "challenge", "fortune-wheel",
                 "cash-race", "clubs", "puzzle-sale", "happy-hour"})
            game.enterScene(scene);
        // Set after all scenes, so that the spoiled fields replace complete data while the other
        // events keep theirs.
        game.player["spoiled"] = spoiled;
        // The text comes from the status in promotionData, which is no known constant.
        allowError("Illegal constant argument for Strange");
        waitForLobby();
    }
};

TEST_F(SpoiledEventsJourney, AnEmptyRecordInTheLoginOnlyDisablesItsFeature)
{
    for (auto& [key, empty, ownSign] : features) {
        SCOPED_TRACE(key);
        startWith({{"login", {{key, empty}}}});
        // Seven of the twelve features have a sign; the others are skipped here because their
        // pointer is null.
        for (auto& [other, _, sign] : features)
            if (sign && other != key)
                waitFor(sign, 3000);
        EXPECT_TRUE(sees("happyHourPopupButton"));
    }
    look("all events at once");
}

TEST_F(SpoiledEventsJourney, TheGameCanBePlayedWithoutDataOfAnyEvent)
{
    Json absent, empty;
    for (auto& [key, record, sign] : features) {
        absent[key] = nullptr;
        empty[key] = record;
    }
    Json activities = {wire("vMQD"), wire("obFm"), wire("ocwK"), wire("aMyY"), wire("1a5u")};
    Json race = wire("lQX9", {{"cashRaceDefinition", wire("r2pZ")}, {"gameData", wire("kyiC")}});
    // The first round removes the data, the second sends records of the right types without
    // content, also in the answers to the room's login and to the spins.
    for (const Json& spoiled : {Json{{"login", absent}, {"spin", {{"cashRace", nullptr}, {"piggyBanks", nullptr}}}},
             Json{{"login", empty},
                 {"roomLogin", {{"cashRaces", {race, wire("lQX9")}}, {"playerJourneyActivities", activities}}},
                 {"spin",
                     {{"cashRace", wire("uCAL", {{"gameDatas", one("kyiC")}})}, {"piggyBanks", one("bFgd")},
                         {"clubsGameData", wire("0btF", {{"clubNotifications", one("6fbG")}})},
                         {"playerJourneyActivities", activities}}}}}) {
        startWith(spoiled);
        enter("VezirUV");
        spin("loss");
        spin("loss");
        closePopups();
        waitUntilAtRest();
        leave();
    }
}

TEST_F(SpoiledEventsJourney, NullsInListsAreIgnoredAndAnUnreadableLoginIsRepeated)
{
    // Each list only contains a null and a record of an unknown type.
    allowError("No OrvixRPCObject Registered for 'unknown'");
    // A list is replaced as a whole, a record is searched field by field, and a plain value is
    // kept. A record with a list of games thus keeps its type, while the list becomes a null and
    // an unknown record. part is a copy, so features keeps its records.
    std::function<Json(Json)> spoil = [&](Json part) {
        if (part.is_array())
            return Json::array({nullptr, wire("unknown")});
        if (part.is_object())
            for (auto& inner : part)
                inner = spoil(inner);
        return part;
    };
    Json login;
    for (auto& [key, record, sign] : features)
        login[key] = spoil(record);
    Json odd = spoil(Json::array());
    login["bonusFleets"] = login["timeProgressiveJackpots"] = odd;
    startWith({{"login", login},
        {"roomLogin",
            {{"cashRaces", odd}, {"playerJourneyActivities", odd}, {"challengeDataList", odd}, {"lingoJackpots", odd}}},
        {"spin",
            {{"cashRace", wire("uCAL", {{"gameDatas", odd}})}, {"piggyBanks", odd}, {"cashBacks", odd},
                {"challengeDataList", odd}, {"playerJourneyActivities", odd}}}});
    enter("VezirUV");
    spin("loss");
    closePopups();
    leave();

    // The login contains a lottery ticket in the place of a bonus.
    allowError("");
    startAgain();
    // Replaces the spoiled data of the first half, so this field is the only bad one in the login.
    game.player["spoiled"] = {{"login", {{"scheduledBonuses", one("1509")}}}};
    waitFor("'TRY AGAIN");
    EXPECT_GT(logged("is not of the type Ref<ScheduledBonus>"), 0);
    // Must happen before the popup is closed, since closing it repeats the login, which would fail
    // again with the same data.
    game.player.erase("spoiled");
    tap("closeButton");
    waitForLobby();
    waitFor("wheelSign");
}

// The parameter is the depth for hollow(): 0 empties the named records themselves, 1 and 2 the
// records one and two levels within.
struct HollowEventsJourney : EventsJourney, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(AtEachDepth, HollowEventsJourney, testing::Values(0, 1, 2));

TEST_P(HollowEventsJourney, EmptyRecordsOfContestsJackpotsAndPollsLeaveTheGamePlayable)
{
    start("tournaments");
    for (auto* scene : {"leaderboards", "ace-tournament", "all-jackpots", "clock-jackpot", "match", "fleet", "clubs",
             "cash-back", "challenge", "cash-race", "piggy-bank"})
        game.enterScene(scene);
    game.player["hollow"] = {{"depth", GetParam()},
        {"keys",
            {"appLoginMatchData", "appLoginTournamentData", "appLoginSlotLeaderboardData", "appLoginBetLeaderboard",
                "appLoginRaraJackpotData", "appLoginLingoJackpot", "appLoginFireJackpot", "appLoginAceTournament",
                "timeProgressiveJackpots", "bonusFleets", "appLoginRewardClub", "appLoginCashBack", "appLoginChallenge",
                "appLoginCashRace", "fireJackpots", "fireJackpotSpinData", "matchSuggestion", "slotLeaderboardData",
                "betLeaderboards", "raraJackpotData", "lingoJackpots", "cashBacks", "cashRaces", "cashRace",
                "challengeDataList", "piggyBanks", "responses"}}};
    allowError("The room goes without its");
    waitForLobby();
    // Wait until the slowest polls have been answered.
    wait(125 * kSecond);
    closePopups();
    enter("Kites");
    wait(2 * kSecond);
    closePopups();
    for (int spins = 0; spins < 2; ++spins) {
        spin("loss");
        // Leaves time for polls between the spins, so that their hollow answers meet a room in
        // use.
        wait(7 * kSecond);
        closePopups();
    }
    leave();
    waitForLobby();
}

TEST_F(SpoiledEventsJourney, AnEmptyAnswerToAPollChangesNothing)
{
    startWith(Json::object());
    enter("VezirUV");
    closePopups();
    allowError("");
    // The body reports success, so the client sees an answer without content and not a failed
    // call.
    auto answerWith = [&](const char* call, const Json& data) {
        server.behave({{"what", call}, {"how", "rubbish"}, {"body", Json{{"success", true}, {"data", data}}.dump()}});
    };
    for (const Json& data : {Json(), wire("LN3o")}) {
        answerWith("cashRaceFacade.pollData", data);
        answerWith("lotteryFacade.pollGameData", data.is_null() ? data : wire("1503"));
        // Leaves time for polls to receive the empty answer. Afterwards the signs of the events
        // must still be there.
        wait(12 * kSecond);
        EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow());
        look("all events in a room");
        EXPECT_TRUE(sees("ownRankLabel"));
        EXPECT_TRUE(sees("timeLeftHMS"));
        spin("loss");
        closePopups();
    }
}
