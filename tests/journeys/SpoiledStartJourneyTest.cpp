// Tests starting the game while the server, the network or the disk has problems.

#include "tests/journeys/FullDisk.h"
#include "tests/journeys/Journey.h"

#include "GameSignals.h"

#include <fstream>

namespace fs = std::filesystem;

TEST_F(Journey, ABootLoginWithoutDataCanBeTriedAgain)
{
    // The envelope reports success in all three passes, so only the content of data can make the
    // login fail.
    for (auto* data : {"null", "{}", R"({"$":"Pmko","value":"coins"})"}) {
        start();
        server.behave({{"what", "mobileLobbyFacade.bootLogin"}, {"how", "rubbish"}, {"times", 1000},
            {"body", std::string(R"({"success":true,"data":)") + data + "}"}});
        allowError("");
        waitFor("'TRY AGAIN");
        server.behave({{"what", "mobileLobbyFacade.bootLogin"}, {"how", "well"}});
        tap("closeButton");
        waitForLobby();
    }
}

TEST_F(Journey, AFirstScreenThatCantBeBuiltCanBeTriedAgain)
{
    allowError("");
    start();
    waitUntil("the game's signals", [] { return bool(GameSignals::instance); });
    // The handler throws once and is then gone, so the second attempt gets past this point. The
    // signals exist only some time after the start, hence the wait before it.
    GameSignals::instance->allEagerAssetsLoaded->addOnce(clock, [] { throw Error("no paint left"); });
    waitFor("'TRY AGAIN");
    tap("closeButton");
    waitForLobby();
}

TEST_F(Journey, TheLobbyOpensWithoutTheButtonOfAFeature)
{
    allowError("");
    for (auto [scene, sign] : {std::pair{"piggy-bank", "piggy-button.starpak"},
             {"challenge", "challenge-lobby.starpak"}, {"fire-jackpots", "fire-lobby.starpak"}}) {
        SCOPED_TRACE(scene);
        start(scene);
        server.behave({{"what", sign}, {"how", "status"}, {"status", 404}, {"times", 1000}});
        waitForLobby();
        // Makes sure that the failing file was requested at all. Otherwise the lobby would open
        // for the wrong reason.
        EXPECT_GT(server.timesAsked(sign), 0);
    }
}

TEST_F(Journey, TheGameStartsIfItCantWriteALog)
{
    fs::create_directories(folder / "storage");
    // A file takes the name of the log folder, so no log can be created below it. It must be there
    // before the start.
    std::ofstream(folder / "storage/logs") << "no folder";
    start();
    waitForLobby();
}

TEST_F(Journey, AFullDiskIsReported)
{
    allowError("");
    {
        // The disk is full only within this block. The tap below comes after it, so the new
        // attempt finds room.
        FullDisk full(100'000);
        start();
        waitFor("'Free up some space");
    }
    wait(3000);
    picture("the disk is full");
    tap("closeButton");
    waitForLobby();

    // The package of the VIP popup is only downloaded when the popup opens.
    {
        FullDisk full(0);
        tap("vipLevelButton");
        wait(10'000);
    }
    waitFor("'Free up some space");
}

TEST_F(Journey, AGuestIsWarnedIfTheGameCantBeSaved)
{
    allowError("");
    FullDisk full(1);
    start();
    waitFor("'can't be saved");
}

TEST_F(Journey, AFolderInThePlaceOfACachedFileIsRemoved)
{
    start();
    waitForLobby();
    std::vector<fs::path> packages;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".starpak" && entry.is_regular_file())
            packages.push_back(entry.path());
    ASSERT_FALSE(packages.empty());
    startAgain();
    for (auto& path : packages) {
        // The file goes first, as no folder can be made over it. The inner folder keeps the outer
        // one from being empty, so a plain remove can't delete it.
        fs::remove(path);
        fs::create_directories(path / "in the way");
    }
    waitForLobby();
}

TEST_F(Journey, ASlowDownloadSucceedsAndAStuckOneCanBeTriedAgain)
{
    auto trickle = [&](int bytes) {
        server.behave({{"what", "application/commons.starpak"}, {"how", "trickle"}, {"bytes", bytes}, {"ms", 1000},
            {"times", 1000}});
    };
    allowError("");
    start();
    // With 2 bytes per 1000 ms the download counts as stuck. With 20'000 it is merely slow and
    // must be left to finish.
    trickle(2);
    waitFor("'TRY AGAIN");
    server.behave({{"what", "application/commons.starpak"}, {"how", "well"}});
    trickle(20'000);
    tap("'TRY AGAIN");
    waitForLobby();
}
