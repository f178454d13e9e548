// Tests the networks of phones, which are slow, fail for a moment, or change without notice.

#include "tests/journeys/JourneyDevice.h"

#include "platform/loop/Loop.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationSplashScreen.h"

// This is a reference, so the tests change the settings of JourneyHttp itself and not those of a
// copy.
static auto& line = JourneyHttp::line;
constexpr auto kSpin = "roomFacade.performSpin";

TEST_F(Journey, ASlowConnectionWastesFewBytes)
{
    allowError("Download"), allowError("RPC TIMEOUT");
    line.bytesPerSecond = 40'000;
    start();
    // The current view alone isn't enough, because the splash screen may still cover the lobby.
    auto isInLobby = [] {
        return ApplicationGameView::currentView() == ApplicationGameView::Lobby && !ApplicationSplashScreen::instance;
    };
    waitUntil("the lobby", isInLobby, 10 * kPatience);
    // The uptime is in milliseconds, so the limit grows with the time that loading takes. After 60
    // s it is 60'000 / 10'000 = 6, and at most five retries may be in the log.
    EXPECT_LT(logged("Download Retry"), clock->uptime() / 10'000) << "one in ten seconds at most";
}

TEST_F(Journey, AShortNetworkFailureDoesNotKeepThePlayerOutOfARoom)
{
    expectError("no network"), allowError("Download Retry");
    start();
    waitForLobby();
    // The lobby may have loaded packages already, so only a rise above this count shows that the
    // room is loading and that the failure will hit it.
    int files = server.timesAsked(".starpak");
    requestRoom("VezirUV");
    waitUntil("the first file", [&] { return server.timesAsked(".starpak") > files; });
    line.isDown = true;
    wait(250);
    line.isDown = false;
    waitForRoom();
}

TEST_F(Journey, TheLobbyGetsItsPicturesWhenTheNetworkIsBack)
{
    allowError("no network"), allowError("RPC"), allowError("Download");
    start("piggy-bank");
    waitUntil("the lobby's own package", [&] { return server.timesAsked("room-loader.starpak") > 0; });
    line.isDown = true;
    wait(30'000);
    picture("without network");
    line.isDown = false;
    wait(10'000);
    picture("the network is back");
    EXPECT_TRUE(sees("room_VezirUV"));
    EXPECT_FALSE(sees("roomList/nameLabel"));
    EXPECT_TRUE(canTap("featureBar_TOP_RIGHT/button"));
}

TEST_F(Journey, ASpinIsAnsweredThoughTheConnectionsAreDead)
{
    allowError("RPC TIMEOUT"), allowError("Download");
    start();
    enter("VezirUV");
    line.isDead = true;
    spin();
    // The server must have been asked for one spin, although the first connection was dead.
    EXPECT_EQ(server.timesAsked(kSpin), 1);

    line.isDead = true;
    useAnotherApp(60'000);
    // The first spin may run into a timeout. After a minute in another app the connections are
    // dead again, but this time the spin must not add a timeout to this count.
    int timeouts = logged("RPC TIMEOUT");
    spin();
    EXPECT_EQ(logged("RPC TIMEOUT"), timeouts);
}

TEST_F(Journey, TheRetryPopupClosesWhenTheAnswerArrives)
{
    allowError("RPC"), allowError("no network"), allowError("Download");
    start();
    enter("VezirUV");
    // The answer takes 20 s, so it is still on its way when the line goes down a second after the
    // spin began.
    server.behave({{"what", kSpin}, {"how", "late"}, {"ms", 20'000}});
    beginSpin();
    wait(1000);
    line.isDown = true;
    waitFor("retryButton");
    picture("connection lost");
    line.isDown = false;
    // Nobody taps the button here. The popup has to go by itself, and the last spin shows that the
    // room can still be played.
    waitUntilGone("retryButton");
    waitUntilAtRest();
    spin();
}

// As on a train, the network often fails for a moment, and sometimes the connections die.
TEST_F(Journey, ThePlayerCanPlayOnAnUnreliableNetwork)
{
    allowError("");
    start();
    double changed = 0;
    Loop::the().add(Loop::Events, {clock, [&] {
                                       double now = clock->uptime();
                                       // The line is down for the first 700 ms of every 3700 ms.
                                       // At 7500 ms the remainder is 100, so it is down, and at
                                       // 8200 ms it is 800, so it is up.
                                       line.isDown = std::fmod(now, 3700) < 700;
                                       if (now - changed > 15'000)
                                           line.isDead = true, changed = now;
                                   }});
    // Each check of the condition first taps TRY AGAIN if it can be tapped, because a failed call
    // could otherwise block the wait until it times out.
    auto waitPatiently = [this](const std::string& what, const std::function<bool()>& condition) {
        waitUntil(what, [&] {
            if (canTap("'TRY AGAIN"))
                tap("'TRY AGAIN");
            return condition();
        });
    };
    auto isIn = [](Ref<ApplicationGameView> view) {
        return ApplicationGameView::currentView() == view && !ApplicationSplashScreen::instance;
    };
    for (std::string room : {"room_VezirUV", "room_Fish", "room_Buffalo"}) {
        waitPatiently("the lobby", [&] { return isIn(ApplicationGameView::Lobby); });
        closePopups();
        tap(room);
        waitPatiently("the room", [&] { return isIn(ApplicationGameView::Room); });
        for (int i = 0; i < 5; ++i) {
            waitPatiently("the next spin", [&] { return canTap("_spinButton") && !isSpinning(); });
            tap("_spinButton");
            wait(500);
        }
        waitPatiently("the reels to stop", [&] { return !isSpinning(); });
        // This leaves the room. The next round begins by waiting for the lobby.
        press("Backspace", kAlt);
    }
    // The callback may have left the line down, so the default values are restored.
    line = {};
}
