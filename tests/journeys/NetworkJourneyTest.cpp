// The networks of phones: slow, gone for a moment, or changed without a word.

#include "tests/journeys/JourneyDevice.h"

#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationSplashScreen.h"

static auto& line = JourneyHttp::line;
constexpr auto kSpin = "roomFacade.performSpin";

TEST_F(Journey, ASlowLineTakesItsTimeButThrowsLittleAway)
{
    allowError("Download"), allowError("RPC TIMEOUT");
    line.bytesPerSecond = 40'000;
    start();
    auto isInLobby = [] {
        return ApplicationGameView::currentView() == ApplicationGameView::Lobby && !ApplicationSplashScreen::instance;
    };
    waitUntil("the lobby", isInLobby, 10 * kPatience);
    EXPECT_LT(logged("Download Retry"), clock->uptime() / 10'000) << "one in ten seconds at most";
}

TEST_F(Journey, AMomentWithoutNetworkKeepsNobodyOutOfARoom)
{
    expectError("no network"), allowError("Download Retry");
    start();
    waitForLobby();
    int files = server.timesAsked(".starpak");
    askForRoom("VezirUV");
    waitUntil("the first file", [&] { return server.timesAsked(".starpak") > files; });
    line.isDown = true;
    wait(250);
    line.isDown = false;
    waitForRoom();
}

TEST_F(Journey, ASpinIsAnsweredThoughTheConnectionsAreDead)
{
    allowError("RPC TIMEOUT");
    start();
    enter("VezirUV");
    line.isDead = true;
    spin();
    EXPECT_EQ(server.timesAsked(kSpin), 1);

    line.isDead = true;
    lookAway(60'000);
    int timeouts = logged("RPC TIMEOUT");
    spin();
    EXPECT_EQ(logged("RPC TIMEOUT"), timeouts);
}

TEST_F(Journey, TheQuestionWhetherToTryAgainGoesWhenTheAnswerComes)
{
    allowError("RPC"), allowError("no network"), allowError("Download");
    start();
    enter("VezirUV");
    server.behave({{"what", kSpin}, {"how", "late"}, {"ms", 20'000}});
    beginSpin();
    wait(1000);
    line.isDown = true;
    waitFor("retryButton");
    picture("connection lost");
    line.isDown = false;
    waitUntilGone("retryButton");
    waitUntilAtRest();
    spin();
}
