// The nine machines that have free spins of their own.

#include "tests/journeys/Journey.h"

#include "common/sound/GameSoundMixer.h"
#include "common/sound/SoundDefinition.h"
#include "common/utils/AspectHooks.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "sample/server/handlers/Economy.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

#include <gmock/gmock.h>

using sample::Json;
using testing::ElementsAre;

struct FreeSpinsMachineJourney : Journey {
    void enterRich(const std::string& key, const std::string& scene = "")
    {
        start(scene);
        sample::setLevel(game, 40);
        enter(key);
        closePopups();
    }
    void expectTheServersGrid()
    {
        auto result = SlotMachinePm::instance->roomState()->getCurrentSpinResult();
        auto reels = SlotRoomManager::instance->slotReelsManager();
        for (int reel = 0; reel < reels->getReelCount(); ++reel)
            for (int line = 0; line < reels->getLineCount(); ++line)
                EXPECT_EQ(reels->getReelSymbolRL(reel, line)->symbolId->symbolName, result->getSymbolAt(reel, line));
    }
    // Until the main game is back, with a touch on whatever asks for one.
    void playFreeSpins(const std::string& key)
    {
        waitUntil("the free spins", [] { return SlotView::currentView() == SlotView::FreeSpins; });
        pictures(key + " into free spins", 8, 500);
        bool wasPictured = false;
        waitUntil(
            "the main game",
            [&] {
                for (auto* button : {"startButton", "closeButton"})
                    if (auto place = placeToTap(button))
                        tapAt(*place);
                if (game.player["rooms"][key]["state"]["freeSpinsData"]["totalSpinsPlayed"] == 3
                    && !std::exchange(wasPictured, true))
                    picture(key + " in free spins");
                return SlotView::currentView() == SlotView::Main;
            },
            10 * kPatience);
    }
    static bool plays(const char* role) { return SlotSoundPlayer::instance()->getSound(role)->isPlaying(); }
    // The stop sounds of a spin on that grid; "-" for a silent reel.
    std::vector<std::string> stopSounds(const std::string& grid, bool quickly = false)
    {
        std::vector<std::string> heard;
        auto listener = make<Record>();
        aspects::signalOf("SoundDefinition.soundChannelCreated", true)
            ->add({listener, [&heard](Value point) {
                       auto role =
                           std::string(point.as<AspectJoinPoint>()->data().as<SoundDefinition>()->role.orEmpty());
                       if (role.find("Stop") != role.npos && role != "QuickStopClick")
                           heard.push_back(role);
                   }});
        beginSpin(grid);
        if (quickly) {
            wait(350);
            tap("_spinButton");
        }
        waitUntilAtRest();
        endCallbacks(listener.get());
        return heard;
    }
};

struct EachFreeSpinsMachineJourney : FreeSpinsMachineJourney, testing::WithParamInterface<const char*> {};

TEST_P(EachFreeSpinsMachineJourney, PlaysEveryKindOfSpin)
{
    std::string key = GetParam();
    enterRich(key, "machine-feature");
    EXPECT_TRUE(plays("GameBackground"));
    beginSpin();
    pictures(key + " shows its feature", 12, 300);
    waitUntilAtRest();
    picture(key);

    for (auto* wish : {"loss", "Low", "Medium", "MediumPlus", "Big", "Mega", "Super", "Epic"}) {
        spin(wish);
        expectTheServersGrid();
        waitUntilAtRest();
    }
    beginSpin("loss");
    wait(700);
    tap("_spinButton");
    waitUntilAtRest();
    expectTheServersGrid();

    beginSpin("freeSpins");
    game.player["prepared"] = {"win", "Big", "freeSpins", "feature"};
    playFreeSpins(key);
    waitUntilAtRest();
    spin("loss");

    wait(8000);
    EXPECT_TRUE(plays("GameBackground"));
    GameSoundMixer::instance()->requestPause(nullptr);
    wait(500);
    EXPECT_EQ(soundsPlaying(), 0);
    GameSoundMixer::instance()->requestIdle(nullptr);
    EXPECT_TRUE(plays("GameBackground"));

    auto music = SlotSoundPlayer::instance()->getSound("GameBackground");
    spin("MediumPlus");
    wait(300);
    leave();
    wait(15'000);
    EXPECT_FALSE(music->isPlaying());
}

INSTANTIATE_TEST_SUITE_P(, EachFreeSpinsMachineJourney,
    testing::Values(
        "Fish", "Buffalo", "Kites", "Derby", "Crazy", "Fire", "Gladiator", "Jungle3RM", "DiamondStrikeDeluxe"),
    [](auto& info) { return info.param; });

TEST_F(FreeSpinsMachineJourney, ScattersAreHeardRisingAndAQuickStopLetsOneReelSound)
{
    const char *two = "L1,B1,B1,L2,L3\nL2,L3,L4,L1,H1\nH1,H2,H3,L4,L2",
               *none = "L1,H3,H2,L2,L3\nL2,L3,L4,L1,H1\nH1,H2,H3,L4,L2";
    enterRich("Buffalo");
    EXPECT_THAT(stopSounds(two),
        ElementsAre("StoppingReel", "StoppingSpecialReelDo", "StoppingSpecialReelRe", "StoppingReel", "StoppingReel"));
    EXPECT_THAT(stopSounds(two, true), ElementsAre("StoppingSpecialReelRe"));
    EXPECT_THAT(stopSounds(none, true), ElementsAre("ReelsStopOnQuickStop"));

    enter("Kites");
    EXPECT_THAT(stopSounds("B1,H1,H2,L2,L3\nL2,L3,L4,L1,H1\nH1,H2,M1,L4,L2"),
        ElementsAre("StoppingSpecialReelDo", "StoppingReel1", "StoppingReel2", "StoppingReel", "StoppingReel4"));
    enter("DiamondStrikeDeluxe");
    EXPECT_THAT(stopSounds("B1,H1,H2,L2,B1\nL2,L3,M1,L1,H1\nH1,H2,M2,M3,L2", true), ElementsAre("StoppingReel4"));
    enter("Fish");
    // For the second package of sounds.
    wait(6000);
    EXPECT_THAT(stopSounds("L1,H3,H2,L2,B1\nL2,L3,L4,L1,H1\nH1,H2,H3,L4,L2").back(), "Sound_ExtraSpinsStopped");
}

TEST_F(FreeSpinsMachineJourney, ScriptsFindEachMachinesHooksUnderTheirOwnNames)
{
    enterRich("Buffalo");
    std::vector<std::string> heard;
    auto listener = make<Record>();
    for (auto* name : {"FreeSpinsHandlerPandaDeluxe.onSpinStarted", "FreeSpinsHandlerBuffalo.onSpinStarted",
             "FreeSpinsHandlerBuffalo.getPreIntroductionTasks", "ReelsManagerBuffalo.createPreStopTask",
             "ReelsManagerFish.createPreStopTask"})
        aspects::signalOf(name, true)->add({listener, [&heard, name] {
                                                if (std::ranges::count(heard, name) == 0)
                                                    heard.push_back(name);
                                            }});
    beginSpin("freeSpins");
    playFreeSpins("Buffalo");
    endCallbacks(listener.get());
    EXPECT_THAT(
        heard, ElementsAre("ReelsManagerBuffalo.createPreStopTask", "FreeSpinsHandlerPandaDeluxe.onSpinStarted"));
}

TEST_F(FreeSpinsMachineJourney, DerbysRacerRunsOnAfterThePlayerHasBeenAway)
{
    enterRich("Derby");
    beginSpin("freeSpins");
    waitFor("startButton");
    wait(600);
    picture("the winner of the Derby");
    tap("startButton");
    waitUntil("two free spins",
        [&] { return game.player["rooms"]["Derby"]["state"]["freeSpinsData"]["totalSpinsPlayed"] == 2; });
    startAgain();
    enter("Derby");
    playFreeSpins("Derby");
}

TEST_F(FreeSpinsMachineJourney, ARoomWhoseStateCannotBeUsedLeadsBackToTheLobby)
{
    expectError("a symbol that Fish lacks: Ghost");
    start();
    game.player["rooms"]["Fish"] = {{"memory", Json::object()},
        {"state",
            sample::wire("95",
                {{"spinData",
                    sample::wire("61",
                        {{"spinResult",
                            sample::wire(
                                "135", {{"resultReels", std::vector(5, std::vector<std::string>(3, "Ghost"))}})}})}})}};
    game.player["rooms"]["Fish"]["state"]["freeSpinsData"] =
        sample::wire("Vme0", {{"spinsRemaining", 3}, {"totalSpinsPlayed", 0}, {"winSoFar", 0}});
    askForRoom("Fish");
    tap("closeButton");
    waitForLobby();
}
