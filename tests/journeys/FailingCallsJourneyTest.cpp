// Lets calls of clubs, the inbox, matches and events fail, one at a time. The player must always be able to continue,
// and each prize must be paid once.

#include "tests/journeys/Journey.h"

#include "common/utils/ListSearch.h"
#include "data/lobby/InboxMessage.h"
#include "pm/InboxPm.h"
#include "pm/MatchInvitationPm.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/playersactivity/LoadPlayerActivitesTask.h"
#include "pm/playersactivity/PlayersActivityPm.h"
#include "ui/inbox/PlayerInboxPopup.h"

using sample::Json;

// Each journey drives the game as a player would while the test server spoils chosen calls by
// name. The helpers arm one failure, run the action that sends the call, and hold the test until
// the server has counted the request. The journeys then check that the screens can still be used
// and that balances or lists hold what they should. The scene passed to start() and the edits to
// game.player decide what the player finds, so they come before the steps that rely on them.
struct FailingCallsJourney : Journey {
    FailingCallsJourney() { allowError(""); }

    // The cause is passed as a function because the count must be read and the failure armed
    // before the call goes out. The final second leaves the game time to react before the caller
    // goes on.
    void fail(const std::string& call, const std::function<void()>& cause, const char* how = "error")
    {
        int asked = server.timesAsked(call);
        server.behave({{"what", call}, {"how", how}});
        cause();
        waitUntil(call, [&] { return server.timesAsked(call) > asked; });
        wait(1000);
    }
    // The call fails, and the player closes the error and taps the button again. This time the first answer is lost.
    void tapTwice(const std::string& button, const std::string& call)
    {
        fail(call, [&] { tap(button); });
        tap("'OK");
        wait(600);
        // Counted anew after the failed attempt. If it is 1 here, the wait below ends at 3: the
        // request whose answer is lost and the one that follows it. The button is tapped just once
        // for both, so the game has to repeat the call by itself.
        int asked = server.timesAsked(call);
        server.behave({{"what", call}, {"how", "lost"}});
        tap(button);
        waitUntil("the next attempt", [&] { return server.timesAsked(call) > asked + 1; });
        waitUntilAtRest();
    }
};

TEST_F(FailingCallsJourney, InAClub)
{
    start("clubs");
    waitForLobby();
    fail("clubFacade.getClubs", [&] { tap("controlPanelButton_CLUB"); });
    closePopups();
    tap("controlPanelButton_CLUB");
    tapTwice("club1/joinButton", "clubFacade.joinClub");
    tap("forumTab");
    tapTwice("message1/giveButton", "clubFacade.giveForumGift");
    tapTwice("askButton", "clubFacade.postForumMessage");
    // The cause is empty because this call is sent without the player doing anything.
    fail("dataPollingFacade.pollData", [] {});
    double balance = game.balance();
    tapTwice("message2/claimButton", "clubFacade.claimForumGift");
    EXPECT_GT(shownBalance(), balance);
    closePopups();

    enter("VezirUV");
    game.player["clubs"]["spins"] = 2;
    spin("loss");
    waitFor("clubSign/alert");
    tap("clubSign/button");
    // Read again after the spin, so that the spin's effect on the balance doesn't count in the
    // comparison below.
    balance = game.balance();
    tapTwice("level0/claimButton", "clubFacade.claimLevelPrize");
    EXPECT_GT(shownBalance(), balance);
    tap("okButton");
    tap("clubsTab");
    tapTwice("leaveButton", "clubFacade.leaveClub");
    tapTwice("createButton", "clubFacade.getLogos");
    tap("input");
    type("The Testers");
    tapTwice("pages/okButton", "clubFacade.createClub");
    waitForText("clubNameLabel", "The Testers");
    closePopups();
}

TEST_F(FailingCallsJourney, InTheInbox)
{
    start("inbox");
    game.player["friends"]["asking"] = {8020};
    waitForLobby();
    // Show one message at a time, so that its buttons are visible, and the only ones.
    auto inbox = InboxPm::instance;
    // showOnly empties the live list, so the messages have to be picked from a copy.
    auto all = inbox->messages()->copy();
    auto showOnly = [&](const char* kind) {
        closePopups();
        inbox->messages()->clear();
        inbox->messages()->push(firstIn(all, [&](auto& each) { return each.classOf().simpleName() == kind; }));
        turn([] { make<PlayerInboxPopup>()->show(); });
        waitFor("tabsContainer");
    };
    for (auto* kind : {"CoinsInboxMessage", "CRMUserInboxMessage"}) {
        double balance = game.balance();
        showOnly(kind);
        tapTwice("claimButton", "inboxFacade.claimInboxMessage");
        EXPECT_GT(shownBalance(), balance) << kind;
    }
    showOnly("LuckyCardInboxMessage");
    tapTwice("claimButton", "inboxFacade.claimLuckyCardInboxMessage");
    waitFor("'Golden Key");

    showOnly("FriendRequestInboxMessage");
    tapTwice("approveButton", "userFacade.addOrApproveFriend");
    EXPECT_TRUE(PlayerFriendsPm::instance->isFriend(8020));

    showOnly("MiniGameInboxMessage");
    fail("inboxFacade.claimInboxMessage", [&] { tap("claimButton"); });
    tap("'OK");
    tap("claimButton");
    tap("collectButton");

    showOnly("RoomLoginInboxMessage");
    // Unlike the claims above, this one isn't repeated: the player must reach the room although
    // the claim failed.
    fail("inboxFacade.claimInboxMessage", [&] { tap("claimButton"); });
    closePopups();
    waitForRoom();
    waitUntilAtRest();

    // The list of active players has expired by now. It must still be used if the next one can't be loaded.
    wait(60'000);
    auto players = PlayersActivityPm::instance->getLoadPlayerActivitesTask(3);
    fail("playersActivityFacade.getPlayersActivity", [&] { turn([&] { players->execute(); }); });
    closePopups();
    // The load has just failed, so these players must come from the earlier list.
    EXPECT_GE(players->playerActivityList()->size(), 3);
}

TEST_F(FailingCallsJourney, BeforeAMatch)
{
    start("match-invitations");
    waitForLobby();
    // The pause is part of the cause, so the failure is already armed while the invitation
    // settles.
    fail("orvixMatchFacade.rejectMatchInvitation", [&] { wait(600), tap("rejectButton"); });
    closePopups();
    waitFor("'TOM");
    fail("orvixMatchFacade.watchMatchInvitation", [&] { wait(600), tap("acceptButton"); });
    tap("'OK");
    wait(600);
    fail("orvixMatchFacade.unwatchMatchInvitation", [&] { tap("closeButton"); });
    closePopups();

    waitFor("'MAYA");
    turn([] { MatchInvitationPm::instance->openRandomMatchInvitationPopup(); });
    // The failure is tied to the cancelling call, so it can be armed before the invitation is
    // sent.
    fail("orvixMatchFacade.cancelOrRejectMatchInvitation", [&] {
        tap("inviteRandomPlayerButton");
        wait(500);
        tap("closeButton");
    });
    closePopups();
    waitUntilAtRest();
}

TEST_F(FailingCallsJourney, AResultThatIsNotAcknowledgedIsPaidAfterTheNextLogin)
{
    // The first entry names std::pair so that the type of the others can be deduced. One scene is
    // listed twice because it leads to two different calls.
    for (auto [scene, call] : {std::pair{"matches-ended", "orvixMatchFacade.acknowledgeMatchEnded"},
             {"leaderboard-results", "slotLeaderboardFacade.acknowledgeEndedLeaderboard"},
             {"leaderboard-results", "betLeaderboardFacade.ackLeaderboard"},
             {"rara-jackpot-ended", "raraJackpotFacade.acknowledgeEndedJackpot"}}) {
        SCOPED_TRACE(call);
        auto seeAll = [&] {
            waitForLobby();
            // The comma makes each check come after a pause, which gives the next result time to
            // open. The loop ends once no result shows up.
            while (wait(1500), sees("playerName")) {
                closePopups();
                tap("closeButton");
            }
        };
        start(scene);
        seeAll();
        // The undisturbed run sets the expected balance. If it ends at 5000, the run with the
        // failure must also show 5000 after the new login: less means an unpaid prize, more means
        // one paid twice.
        double due = game.balance();

        start(scene);
        int asked = server.timesAsked(call);
        server.behave({{"what", call}, {"how", "error"}});
        seeAll();
        // Without this check, the balances could match simply because the call was never sent.
        EXPECT_GT(server.timesAsked(call), asked);
        startAgain();
        seeAll();
        waitUntilAtRest();
        EXPECT_EQ(shownBalance(), due);
    }
}

TEST_F(FailingCallsJourney, InTheLottery)
{
    start("lottery");
    waitForLobby();
    fail("lotteryFacade.getTickets", [&] { tap("infoPopupButton"); });
    tap("'OK");
    // The tickets must load on paging, without opening the popup again.
    tap("mine/nextButton");
    waitFor("ticket1");
    closePopups();

    // The raffle falls due eight seconds from now, while the test is running.
    game.player["lottery"]["games"][0]["raffleDate"] = game.now() + 8 * sample::kSecond;
    game.player["lottery"]["goesOn"] = false;
    tap("skipButton");
    fail("lotteryFacade.pollRunningGames", [&] { tap("collectButton"); });
    // Switched back only after the failed poll, so a later poll has to bring the lottery back.
    game.player["lottery"]["goesOn"] = true;
    waitFor("infoPopupButton");
    waitUntilAtRest();
}
