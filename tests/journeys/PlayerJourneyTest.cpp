/*
 * Checks that the client and the sample server agree about what the player owns, and that a
 * challenge can be followed from its announcement to its prize. The tests write the wanted state
 * directly into the server's game.player, let the player act in the client, and compare the two
 * sides or read the labels. Where packages fail to load, the server is told so before the step
 * that needs them.
 */
#include "tests/journeys/Journey.h"

#include "data/challenge/ChallengeData.h"
#include "data/user/Economy.h"
#include "pm/UserPm.h"
#include "pm/challenge/ChallengePm.h"
#include "pm/currencies/CurrencyPm.h"
#include "sample/server/handlers/Economy.h"

namespace {
using PlayerJourney = Journey;
}

TEST_F(PlayerJourney, HighBetsAndALevelUpKeepTheServersBalance)
{
    start("high-roller");
    auto& kept = game.player["user"];
    // The score is one point short of completing level 250, so even the first spin, which loses,
    // must lead to level 251.
    kept["score"] = sample::scoreToComplete(250) - 1;
    enter("VezirUV");
    for (auto* wish : {"loss", "win", "loss"}) {
        spin(wish);
        waitUntilAtRest();
        auto user = UserPm::instance;
        EXPECT_EQ(user->userBalanceModel(), game.balance());
        EXPECT_EQ(user->userScore(), game.player["user"]["score"]);
        EXPECT_EQ(user->userXpLevel()->levelNumber, 251);
    }
    // The balance has to be far beyond the range of 32-bit integers, or the comparisons above
    // would not try large numbers.
    EXPECT_GT(game.balance(), 4e12);
}

TEST_F(PlayerJourney, DeductedCoinsAreReportedToTheServer)
{
    start();
    game.player["currencies"]["Gems"] = 50;
    waitForLobby();
    turn([] { CurrencyPm::instance->deductFromBalance(20, "Gems"); });
    // The client deducts first and reports later: 50 - 20 = 30.
    waitUntil("the server to take the gems", [&] { return game.player["currencies"]["Gems"] == 30; });
}

TEST_F(PlayerJourney, AChallengeIsAnnouncedFollowedAndPaid)
{
    start("challenge");
    waitFor("'Reach all goals");
    wait(600);
    picture("a challenge");
    EXPECT_EQ(textOf("goal1/descriptionLabel"), "Spin 3 more times");
    tap("okButton");
    waitForLobby();
    waitForText("openButton/progressLabel", "0 / 2");
    picture("a challenge in the lobby");

    enter("VezirUV");
    spin("loss");
    waitForText("openButton/progressLabel", "1 / 2");
    picture("a challenge in a room");
    spin("loss");
    waitFor("'Keep going");
    tap("okButton");
    waitForText("openButton/progressLabel", "0 / 3");
    // The label must show the same progress after the screen has changed its shape.
    turnDevice();
    waitForText("openButton/progressLabel", "0 / 3");

    // Moves the server's count ahead, so that the next spin reaches the last goal without playing
    // all the others.
    game.player["challenge"]["spins"] = 9;
    spin("loss");
    waitFor("'You have won");
    wait(600);
    picture("a challenge is won");
    tap("okButton");
    waitUntilGone("openButton/progressLabel");
    waitUntilAtRest();
}

TEST_F(PlayerJourney, AChallengeWithMoreGoalsThanRowsShowsTheActiveOne)
{
    start("challenge");
    game.player["challenge"]["spins"] = 9;
    waitForLobby();
    auto goals = ChallengePm::instance->getChallengeById(1)->cycles->first()->goals;
    // Repeats the first goal, which moves the active one back by a place. The panel must still
    // show it in its third row, goal2.
    goals->insert(0, goals->first());
    tap("openButton");
    waitFor("goal2/'Finish with 5 spins");
}

TEST_F(PlayerJourney, AGoalsPrizeIsPaidThoughItsPopupCannotBeShown)
{
    start("challenge");
    allowError("");
    server.behave({{"what", "challenge-popups.starpak"}, {"how", "status"}, {"status", 404}, {"chance", 1}});
    game.player["challenge"].update({{"spins", 1}, {"goalPrize", "InstantPayout"}});
    waitForLobby();
    enter("VezirUV");
    double before = shownBalance();
    spin("loss");
    // The condition also acts: it closes the message about the failed package whenever its cancel
    // button can be tapped, until the prize's game appears.
    waitUntil("the prize", [&] {
        if (auto place = placeToTap("cancelButton"))
            tapAt(*place);
        return canTap("_playIntroductionButton");
    });
    tap("_playIntroductionButton");
    tap("collectButton");
    waitUntilAtRest();
    EXPECT_GT(shownBalance(), before);
}

TEST_F(PlayerJourney, AChallengesSignThatCannotBeLoadedDoesNotKeepThePlayerFromTheLobby)
{
    for (auto* how : {"status", "stall"}) {
        start("challenge");
        allowError("");
        server.behave({{"what", "challenge-lobby.starpak"}, {"how", how}, {"status", 500}, {"chance", 1}});
        enter("VezirUV");
        closePopups();
        // The clock counts milliseconds, so leaving the room may take less than 30 s, whether the
        // server answers with an error or stalls.
        double before = clock->uptime();
        leave();
        EXPECT_LT(clock->uptime() - before, 30'000) << how;
        picture("the lobby without a challenge's sign");
        // Once the server works again, the sign must appear in the lobby without a new start.
        server.behave({{"what", "challenge-lobby.starpak"}, {"how", "well"}});
        waitFor("openButton/progressLabel");
        uninstall();
    }
}
