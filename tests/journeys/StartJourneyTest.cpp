/*
 * Starts the game on several devices, with several brands and in the midst of trouble, and checks
 * that the player gets to the lobby or is at least offered help. The tests set how the server
 * answers, let the game run for a while, and then look at the screen, the log, the textures or the
 * stage. Restarts are requested inside turn(), and errors that a test provokes are announced
 * beforehand with allowError or expectError.
 */
#include "tests/journeys/Journey.h"

#include "ApplicationRestartHelper.h"
#include "common/tasks/TaskGroupLifecycle.h"
#include "platform/display/Window.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/images/TextureAtlasDefinition.h"

TEST_F(Journey, ThePlayerReachesTheLobbyOnEveryDevice)
{
    for (auto& each : kDevices) {
        device = each;
        // The log keeps the lines of earlier passes, so only a count above the old one proves that
        // this start got to the lobby.
        int before = logged("Init Lobby - Completed");
        start();
        waitUntil("the lobby", [&] { return logged("Init Lobby - Completed") > before; });
        wait(2000);
        picture(std::string("after the start on a ") + each.name);
        // In the descriptions of the art, the end of a line is written as \n. It must not be visible.
        EXPECT_EQ(screen().find("\\n"), std::string::npos) << screen();
    }
}

TEST_F(Journey, PlayersCanAskForHelpIfTheStartTakesLong)
{
    allowError("RPC");
    checksBalance = false;
    for (auto [screen, brand] :
        {std::pair{kPhone, "orvanta"}, {kUprightPhone, "corvalle"}, {kUprightPhone, "mirtaz"}}) {
        SCOPED_TRACE(brand);
        device = screen;
        launchValues["brand"] = brand;
        start();
        server.behave({{"what", "mobileLobbyFacade.bootLogin"}, {"how", "never"}, {"times", 1000}});
        wait(45'000);
        picture(std::string("a slow start of ") + brand);
        EXPECT_TRUE(sees("supportButton"));
        EXPECT_TRUE(sees("debugButton"));
    }
}

TEST_F(Journey, TheLobbyReleasesTheTexturesOfTheStart)
{
    start();
    waitForLobby();
    wait(3000);
    double ofPackages = 0;
    for (auto package : RaraPakLibrary::allPaks())
        for (auto atlas : package->texturesAtlasDefinitions())
            ofPackages += atlas->computeAtlasSize();
    // Room for what belongs to no package. Textures left over from the start would push the total
    // above the packages' atlases plus this.
    constexpr double textsAndFaces = 1e6;
    EXPECT_LT(Window::the().gpuMemory(), ofPackages + textsAndFaces);
}

TEST_F(Journey, ARestartClearsTheStageEvenIfItsFirstStepFails)
{
    start();
    server.behave({{"what", "mobileLobbyFacade.loginToApplication"}, {"how", "never"}});
    waitUntil("the login", [&] { return server.timesAsked("mobileLobbyFacade.loginToApplication") > 0; });
    expectError("a task is stuck");
    allowError("Could not send message client_error");
    // Throws when the restart cancels the running tasks, and only the first time. The login
    // without an answer makes sure that the start is still under way then.
    TaskGroupLifecycle::taskGroupCanceling()->addOnce(clock, [] { throw Error("a task is stuck"); });
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    waitForLobby();
    EXPECT_EQ(Window::the().stage()->numChildren(), 1) << "the virtual stage";
}

TEST_F(Journey, TheSplashScreenAppearsThoughTheGameRestartsTwiceWithinAMoment)
{
    // At one of these times, the game is uploading the pictures of the first splash screen.
    for (int milliseconds = 60; milliseconds <= 150; milliseconds += 10) {
        start();
        wait(milliseconds);
        for (int i = 0; i < 2; ++i) {
            turn([] { ApplicationRestartHelper::requestRestart("test"); });
            wait(5);
        }
        waitFor("progressBar", 1000);
    }
}

TEST_F(Journey, TheStartLeadsToTheLobbyOnceTheServerIsBack)
{
    const std::string script = "modules/entry.starpak";
    std::vector<std::string> call{"error", "rubbish", "never", "status"},
        file{"rubbish", "never", "status", "cut", "wrong"};
    struct {
        std::string what;
        std::vector<std::string> ways;
        // How the request for the server's time fails. The game can do without it, and shows no error.
        std::string timeFails;
    } steps[] = {
        {"mobileLobbyFacade.bootLogin", call, "rubbish"},
        {"mobileLobbyFacade.loginToApplication", call, "never"},
        {"lobby-rooms.json", file, "status"},
        {"asset-versions.json", file, "late"},
        {script, file, "error"},
        {"application/commons.starpak", file, "error"},
    };
    allowError("");
    for (auto& step : steps) {
        SCOPED_TRACE(step.what);
        auto behave = [&](const std::string& how) {
            server.behave({{"what", step.what}, {"how", how}, {"times", 1000}});
        };
        // Removes the files kept from the previous step, which might otherwise not be requested
        // again.
        uninstall();
        start();
        game.player["modules"]["application"] = {"entry"};
        server.behave({{"what", "/get-server-time"}, {"how", step.timeFails}});
        behave(step.ways[0]);
        // Each pass begins with the failure that was set before it. A call goes through error,
        // rubbish, never and status, which takes four taps, and only after the fourth does the
        // server stay well.
        for (size_t i = 0; i < step.ways.size(); ++i) {
            SCOPED_TRACE(step.ways[i]);
            waitFor("closeButton", 3 * kPatience);
            behave("well");
            if (i + 1 < step.ways.size())
                behave(step.ways[i + 1]);
            tap("closeButton");
            // Without this, the next pass could take the old button for the sign of the next
            // failure.
            waitUntilGone("closeButton");
        }
        waitForLobby();
    }
}
