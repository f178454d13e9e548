// Kills the game at random moments while it is played.

#include "tests/journeys/Journey.h"

#include "gameBase/GameGlobalVolume.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Machine.h"
#include "ui/application/ApplicationGameView.h"

#include <csignal>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using sample::Json;
namespace fs = std::filesystem;
using View = ApplicationGameView;

struct KilledJourney : Journey {
    // The server's data are saved after each change, because the server must survive when the game is killed.
    KilledJourney()
    {
        server.changed = [this] {
            std::ofstream(kept.string() + ".new") << game.player;
            fs::rename(kept.string() + ".new", kept);
        };
    }
    ~KilledJourney() override { fs::remove_all(kept.parent_path()); }

    // Starts the game in a new process, so that nothing from earlier runs is in its memory.
    pid_t run(const std::function<void()>& play)
    {
        if (Json player = Json::parse(sample::readFile(kept), nullptr, false); player.is_object())
            game.resume(player);
        pid_t process = fork();
        if (process != 0)
            return process;
        try {
            startAgain();
            play();
        } catch (const testing::AssertionException&) {
        }
        _exit(HasFailure());
    }
    static int endOf(pid_t process)
    {
        int status = 0;
        waitpid(process, &status, 0);
        return status;
    }
    // Kills the process after it has used this much processor time. That makes the test independent of other work on
    // the computer. Returns the exit status.
    static int killAfter(pid_t process, double milliseconds)
    {
        clockid_t clock;
        timespec done{};
        int status = 0;
        clock_getcpuclockid(process, &clock);
        while (
            clock_gettime(clock, &done) == 0 && double(done.tv_sec) * 1e3 + double(done.tv_nsec) / 1e6 < milliseconds) {
            if (waitpid(process, &status, WNOHANG) != 0)
                return status;
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        kill(process, SIGKILL);
        return endOf(process);
    }

    void setUp()
    {
        waitForLobby();
        tap("settingsButton");
        tap("volumeToggleButton");
        tap("languagePopupButton");
        tap("languageButton_1");
        press("Escape");
        waitUntilGone("languageButtons");
        game.player["device"] = device();
        // All machines are open at this level.
        setLevel(game, 30);
        server.changed();
    }
    // Returns true if no popup is open. Otherwise, closes the popups and returns false.
    bool isWayFree()
    {
        if (!BaseMessagePopup::hasOpenModalWindow())
            return true;
        closePopups();
        return false;
    }
    void tapUntil(const std::string& button, const std::function<bool()>& isDone)
    {
        auto touch = [&] {
            if (auto place = isWayFree() ? placeToTap(button) : std::nullopt)
                tapAt(*place);
            wait(700);
            return isDone();
        };
        waitUntil(button + " to do its work", touch, kPatience / 10);
    }
    int spinsAsked()
    {
        return server.timesAsked("roomFacade.performSpin") + server.timesAsked("roomFacade.performFullSpin");
    }
    void playOn(size_t first)
    {
        for (size_t next = first;; ++next) {
            waitForLobby();
            tap("shopButton");
            tap("tab1_offer0/buyButton");
            tap("claimButton");
            // A popup about a new VIP level may follow a moment later.
            closePopups();
            enter(game.machines()[next % game.machines().size()].key);
            // These results contain no bonus game, which this test couldn't play.
            game.player["prepared"] = Json::array({"win", "loss", "win"});
            for (int spins = 0; spins < 3; ++spins)
                tapUntil("_spinButton", [this, before = spinsAsked()] { return spinsAsked() > before; });
            tapUntil("backToLobbyButton", [] { return View::currentView() != View::Room; });
        }
    }
    void seeThatAllIsThere()
    {
        waitForLobby();
        waitUntil("the server's balance", [this] { return isWayFree() && shownBalance() == game.balance(); });
        waitUntilAtRest();
        EXPECT_EQ(device(), game.player["device"]);
        EXPECT_EQ(textOf("shopButton"), "KAUFEN");
        EXPECT_EQ(GameGlobalVolume::globalSoundVolume(), 0);
        EXPECT_EQ(shownBalance(), game.balance());
    }
    Json device() { return sent("mobileLobbyFacade.loginToApplication").back()["deviceUuid"]; }

    const fs::path kept = fs::path(folder.string() + "-server") / "player.json";
};

TEST_F(KilledJourney, TheGameComesBackWithItsAccountSettingsAndCoins)
{
    fs::create_directories(kept.parent_path());
    ASSERT_EQ(endOf(run([&] { setUp(); })), 0);
    std::mt19937 chance(std::random_device{}());
    for (int kills = runLength(3); kills > 0 && !HasFailure(); --kills) {
        const int longest = 5000;
        double moment = chance() % longest;
        pid_t player = run([&, first = chance()] {
            seeThatAllIsThere();
            playOn(first);
        });
        EXPECT_EQ(killAfter(player, moment), SIGKILL) << "it ended by itself, before " << moment << " ms";
    }
    EXPECT_EQ(endOf(run([&] { seeThatAllIsThere(); })), 0);
}
