// Tests that no missing package locks the player out. A player visits the lobby, a machine and the shop while many
// events run. Before each package is downloaded for the first time, the process is copied. In the copy, this package
// can't be loaded.

#include "tests/journeys/JourneyDevice.h"

#include "gameBase/popups/BaseMessagePopup.h"
#include "platform/display/Gpu.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/application/ErrorPopup.h"

#include <iostream>
#include <regex>
#include <unistd.h>

using View = ApplicationGameView;

// The parameter is how the downloads fail, see SampleServer::behave().
struct MissingFilesJourney : Journey, testing::WithParamInterface<const char*> {
    // How long the player may wait for the next place or popup, in milliseconds.
    static constexpr double kLongestWait = 30'000;
    // If more popups than this appear on the way to a place, the player goes round in circles.
    static constexpr int kMostPopups = 50;

    MissingFilesJourney()
    {
        prepareForCopies();
        allowError("");
        JourneyHttp::requested = [this](auto& path) {
            if (path.ends_with(".starpak") && _missing.empty() && _tried.insert(path).second)
                goOnWithout(path);
        };
    }
    void goOnWithout(const std::string& package)
    {
        if (auto ending = copy()) {
            EXPECT_EQ(*ending, 0) << "without " << package;
            return;
        }
        alarm(60);
        _missing = package;
        _failuresBefore = failures();
        server.behave({{"what", package}, {"how", GetParam()}, {"chance", 1}});
    }

    // Returns whether the player can't go on without this package. Events, popups and pictures aren't needed.
    static bool isNeeded(const std::string& package)
    {
        static const std::regex decoration(".*(/(events|jackpots|content|news|buttons|symbols)/|"
                                           "/application/.*(popup|leaderboard)|daily-bonus|hint).*");
        return !package.empty() && !std::regex_match(package, decoration);
    }
    // Returns what to do if the player can't get on.
    std::string advice() const
    {
        if (_missing.empty())
            return "";
        if (isNeeded(_missing))
            return "\nThe player must be asked whether to try again.";
        return "\nLoad the package with DynamicAssetLoadTask, or make it optional with PakRemoteAsset::asOptional()."
               "\nIf the player can't go on without it, change isNeeded().";
    }
    // Closes popups and taps the button until the player has reached this place. Copies end here. If the missing
    // package is needed, they also succeed if the player is asked whether to try again.
    void reach(const std::string& place, const std::function<bool()>& isThere, const char* button)
    {
        bool hasAsked = false;
        int popups = 0;
        for (double waited = 0; !isThere() && !hasAsked; waited += 250, wait(250)) {
            hasAsked = isNeeded(_missing) && (ErrorPopup::isOpen() || canTap("retryButton"));
            // A popup whose package can't be loaded asks whether to try again, but the player can do without it.
            if (auto notNow = placeToTap("cancelButton"))
                tapAt(*notNow), waited = 0, ++popups;
            else if (tapWayOut())
                waited = 0, ++popups;
            else if (auto way = placeToTap(button))
                tapAt(*way);
            if (waited > kLongestWait || popups > kMostPopups) {
                ADD_FAILURE() << "stuck on the way to " << place << (_missing.empty() ? "" : " without ") << _missing
                              << advice() << "\nOn the screen: " << screen().substr(0, 3000);
                break;
            }
        }
        // The shop's package is already downloaded in the lobby.
        if (_missing.empty() || (_missing.ends_with("/shop.starpak") && place != "the shop"))
            return;
        std::cout << "MISSING: " << _missing << (hasAsked ? ": asked on the way to " : ": reached ") << place
                  << std::endl;
        std::fflush(nullptr);
        _exit(failures() > _failuresBefore);
    }

private:
    static int failures()
    {
        return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count();
    }

    std::set<std::string> _tried;
    // The package that can't be loaded. Empty in the original process.
    std::string _missing;
    int _failuresBefore = 0;
};

TEST_P(MissingFilesJourney, ThePlayerGetsOnOrIsAskedToTryAgain)
{
    start("login-popups");
    for (auto* scene : {"all-jackpots", "leaderboards", "cash-race", "puzzle-sale", "challenge", "piggy-bank"})
        game.enterScene(scene);
    wait(100);
    Gpu::install(nullptr);
    auto canTapFreely = [&](const char* name) {
        return !BaseMessagePopup::hasOpenModalWindow() && !ApplicationSplashScreen::instance && canTap(name);
    };
    auto isInLobby = [&] { return View::currentView() == View::Lobby && canTapFreely("room_Kites"); };
    auto isInRoom = [&] { return !isSpinning() && canTapFreely("_spinButton"); };
    reach("the lobby", isInLobby, "");
    // Further packages are loaded after the player has arrived.
    wait(10'000);
    reach("the machine", isInRoom, "room_Kites");
    wait(10'000);
    spin("win");
    reach("the next spin", isInRoom, "");
    reach("the shop", [&] { return canTap("tab1_offer0"); }, "shopButton");
    reach("the machine again", isInRoom, "");
    reach("the lobby again", isInLobby, "backToLobbyButton");
}

TEST_F(Journey, TheOtherPopupsComeAndTheDailyBonusIsKeptIfItsPackageIsMissing)
{
    allowError("");
    start("login-popups");
    server.behave({{"what", "daily-bonus.starpak"}, {"how", "status"}, {"status", 404}, {"chance", 1}});
    auto closePopupsUntil = [&](const char* name) {
        waitUntil(name, [&] {
            bool isThere = sees(name);
            if (!isThere)
                tapWayOut();
            return isThere;
        });
    };
    closePopupsUntil("'New rooms just opened");
    EXPECT_EQ(server.timesAsked("dailyBonusFacade.claim"), 0);

    server.behave({{"what", "daily-bonus.starpak"}, {"how", "well"}});
    startAgain();
    closePopupsUntil("totalLabel");
    EXPECT_EQ(server.timesAsked("dailyBonusFacade.claim"), 1);
    closePopups();
}

TEST_F(Journey, APopupWhosePackageStallsOnlyHoldsUpTheStartForAFewSeconds)
{
    allowError("");
    const std::pair<const char*, const char*> greetings[] = {
        {"tutorial", "tutorial-welcome-popup"}, {"login-popups", "daily-bonus"}};
    for (auto [scene, package] : greetings) {
        SCOPED_TRACE(package);
        server.behave({{"what", std::string(package) + ".starpak"}, {"how", "stall"}, {"chance", 1}});
        start(scene);
        waitUntil("the player can close the popup", [&] { return tapWayOut(); }, 15'000);
        closePopups();
        waitFor(scene == std::string("tutorial") ? "containerDimmer" : "room_Kites", 5000);
    }
}

TEST_F(Journey, AMachineCanBePlayedWithoutThePackagesOfItsEvents)
{
    allowError("");
    start("all-jackpots");
    for (auto* scene : {"fire-jackpot-wins", "leaderboards", "cash-race", "puzzle-sale", "challenge"})
        game.enterScene(scene);
    for (auto* package :
        {"fire", "rara", "lingo", "race", "puzzle-sign", "challenge-room", "orvix-leaderboard", "bet-leaderboard"})
        server.behave({{"what", std::string(package) + ".starpak"}, {"how", "status"}, {"status", 404}, {"chance", 1}});
    enter("Kites");
    for (int spins = 0; spins < 8; ++spins) {
        closePopups();
        spin();
    }
    closePopups();
    waitUntilAtRest();
    leave();
}

TEST_F(Journey, AMiniGameThatGreetsThePlayerIsPaidIfItsPackageIsMissing)
{
    allowError("");
    start("pick-and-win");
    double before = game.balance();
    server.behave({{"what", "pick-and-win.starpak"}, {"how", "status"}, {"status", 404}, {"chance", 1}});
    waitForLobby();
    waitUntilAtRest();
    EXPECT_GT(server.timesAsked("pick-and-win.starpak"), 0);
    EXPECT_GT(game.balance(), before);
}

INSTANTIATE_TEST_SUITE_P(Ways, MissingFilesJourney, testing::Values("status", "stall"));
