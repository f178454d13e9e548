#include "tests/journeys/SlotJourney.h"

#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/utils/timeout/info/TimeoutInfo.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/load/RemoteAsset.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpec.h"

namespace {

struct ClassicMachines : SlotJourney {
    // The row of VezirUV, to try rules that other machines have.
    static MechanicSpec& row() { return const_cast<MechanicSpec&>(*MechanicSpec::find("VezirUV")); }
    std::string stopSounds() { return heard({"Stopping", "OnQuickStop", "Anticipation"}); }
    std::string lights() { return as<RaraClip>(find("frameAnimation"))->currentHashFrameLabel().str(); }
};

} // namespace

TEST_F(ClassicMachines, EachPlaysALossAQuickStopAndEverySizeOfWin)
{
    for (auto& machine : MechanicSpec::all()) {
        std::string key = machine.key;
        SCOPED_TRACE(key);
        sitDown(key);
        picture(key);
        spin("loss");
        EXPECT_EQ(shownOn(reels()), dealt());
        spinAndStopQuickly("loss");
        EXPECT_EQ(shownOn(reels()), dealt());
        for (std::string scale : {"Low", "Medium", "MediumPlus", "Big", "Mega", "Super", "Epic"}) {
            spin(scale);
            pictures(key + " " + scale, 12, 700);
            waitUntilAtRest();
            EXPECT_EQ(shownOn(reels()), dealt()) << scale;
            closePopups();
        }
        spin("loss");
        waitUntilAtRest();
    }
}

TEST_F(ClassicMachines, VezirUVHasASoundAndLightsForEachSizeOfWinButNoSoundForABigOne)
{
    sitDown("VezirUV");
    for (auto [scale, sound, lit] : {std::tuple{"Low", "WinLow", "#Idle"}, {"Medium", "WinMedium", "#MediumWin"},
             {"MediumPlus", "WinMediumPlus", "#MediumWin"}, {"Big", "", "#Idle"}, {"Mega", "WinMega", "#Idle"},
             {"Super", "WinSuper", "#Idle"}}) {
        spin(scale);
        wait(200);
        EXPECT_EQ(heard({"WinLow", "WinMedium", "WinBig", "WinMega", "WinSuper"}), sound);
        EXPECT_EQ(lights(), lit) << scale;
        waitUntilAtRest();
        closePopups();
    }
    // After a big win's own show.
    spin("Big");
    waitUntil("the lights of a big win", [&] { return lights() == "#BigWin"; });
    waitUntil("the lights to calm down", [&] { return lights() == "#Idle"; });
}

TEST_F(ClassicMachines, PayoutsTakeTurnsUntilTheNextSpinGivesTheSymbolsBack)
{
    sitDown("VezirUV");
    spin("L3,L3,X\nL2,L2,H1\nM1,X,M2");
    pictures("two payouts", 12, 400);
    EXPECT_EQ(room()->gameState(), SlotGameState::DisplayingWin);
    auto lifted = [] {
        return std::ranges::count_if(
            reelsManager()->getReelSymbols()->items(), [](auto& symbol) { return symbol->numChildren() == 0; });
    };
    EXPECT_EQ(lifted(), 2);
    beginSpin("loss");
    EXPECT_EQ(lifted(), 0);
    waitForStop();
}

TEST_F(ClassicMachines, EachReelIsHeardAndAfterAQuickStopOnlyOne)
{
    sitDown("VezirUV");
    spin("loss");
    EXPECT_EQ(stopSounds(), "StoppingReel0 StoppingReel1 StoppingReel2");
    spinAndStopQuickly("loss");
    EXPECT_EQ(stopSounds(), "ReelsStopOnQuickStop");

    beginSpin("loss");
    waitForReel(0);
    tap("_spinButton");
    waitForStop();
    EXPECT_EQ(stopSounds(), "StoppingReel0 ReelsStopOnQuickStop");

    // The sample's machine has no free-spins symbol.
    for (auto [onCentreLine, grid, sound] : {std::tuple{false, "S1,S1,X\nH1,H2,H3\nX,X,L1", "StoppingReel1"},
             {true, "X,X,S1\nS1,H2,H3\nX,X,L1", "StoppingReel0"}, {true, "S1,S1,X\nH1,H2,H3\nX,X,L1", ""}}) {
        row().quickStopKey = {"S1", onCentreLine};
        spinAndStopQuickly(grid);
        EXPECT_EQ(stopSounds(), sound);
    }
}

TEST_F(ClassicMachines, TheReelsWhirAnotherWayInEachSpinUntilTheLastStopsOrSoundsPause)
{
    sitDown("VezirUV");
    for (Text role : {"SlotReelsSpin0", "SlotReelsSpin1"}) {
        beginSpin("loss");
        waitForReel(1);
        EXPECT_TRUE(sounds(role));
        waitForStop();
        EXPECT_FALSE(sounds(role));
    }
    beginSpin("loss");
    turn([] { GameSoundMixer::instance()->requestPause(GameSoundMixerSource::DoubleUp); });
    wait(200);
    EXPECT_FALSE(sounds("SlotReelsSpin2"));
    turn([] { GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::DoubleUp); });
    waitForStop();
    EXPECT_EQ(heard({"SlotReelsSpin"}), "SlotReelsSpin0 SlotReelsSpin1 SlotReelsSpin2");
}

TEST_F(ClassicMachines, ASymbolThatLinesUpRaisesTheStopsAndKeepsTheLastReelWaiting)
{
    row().specialStopSymbol = "S1";
    row().sounds.clear();
    sitDown("VezirUV");
    struct {
        const char *centreLine, *sounds;
        bool teases;
    } spins[] = {
        {"S1,H1,S1", "StoppingSpecialReelDo StoppingReel1 StoppingReel2", false},
        {"H1,S1,S1", "StoppingReel0 StoppingReel1 StoppingReel2", false},
        {"S1,S1,H1", "StoppingSpecialReelDo StoppingSpecialReelRe Anticipation StoppingReel2", true},
        {"S1,S1,S1", "StoppingSpecialReelDo StoppingSpecialReelRe Anticipation StoppingSpecialReelMi", true},
    };
    auto gridOf = [](const char* centreLine) { return std::string("X,X,X\n") + centreLine + "\nX,X,X"; };
    spinAndStopQuickly(gridOf("S1,S1,H1"));
    EXPECT_EQ(stopSounds(), "ReelsStopOnQuickStop");
    for (auto [centreLine, roles, teases] : spins) {
        beginSpin(gridOf(centreLine));
        waitForReel(1);
        wait(600);
        EXPECT_EQ(lights() == "#Anticipation", teases) << centreLine;
        EXPECT_EQ(reels()->getReel(2)->status() == ReelSpinningStatus::Spinning, teases) << centreLine;
        waitForStop();
        EXPECT_NE(lights(), "#Anticipation");
        EXPECT_EQ(stopSounds(), roles);
    }
    waitUntilAtRest();
}

TEST_F(ClassicMachines, ScriptsFindItsClassesAndHooksByTheMachinesName)
{
    using Data = MechanicSpec::Hook::Data;
    row().hooks.push_back({MechanicSpec::Part::Reels, "computeActions", Data::RecordOfAll, "ReelsManagerOther"});
    start();
    waitForLobby();
    std::map<std::string, Value> data;
    for (auto* hook : {"SlotRoomContextVezirUV.createContextBeans", "SlotRoomManagerVezirUV.getRoomPakUrls.after",
             "ReelsManagerVezirUV.computeReelStoppingActions", "ReelsManagerOther.computeActions",
             "SoundManager_GenericMechanicNoFreeSpins.init", "SoundManager_GenericMechanicNoFreeSpins.onSpinStarted",
             "RegularSpinHandlerVezirUV.createWinTaskSequence", "RegularSpinHandlerVezirUV.findWinTickupDuration",
             "TaskSequence.Starting_RegularSpinHandlerVezirUV.createWinTaskSequence.tasks"})
        on(hook, [&data, hook](Ref<AspectJoinPoint> point) { data[hook] = point->data(); });
    answer("SlotRoomManagerVezirUV.getRoomPostLoadPakUrls", nullptr);
    enter("VezirUV");
    closePopups();
    spin("Low");
    wait(6000);

    EXPECT_EQ(data.size(), 7u);
    EXPECT_FALSE(data.contains("SoundManager_GenericMechanicNoFreeSpins.init"));
    EXPECT_FALSE(data.contains("RegularSpinHandlerVezirUV.createWinTaskSequence"));
    auto files = data["SlotRoomManagerVezirUV.getRoomPakUrls.after"].as<Array>()[1].as<RemoteAssets>();
    EXPECT_EQ(files[3]->url, "gpu/core/slot-skins/generic-win-mechanic.starpak");
    EXPECT_EQ(data["ReelsManagerVezirUV.computeReelStoppingActions"].toText(), "[class ReelsManagerVezirUV],2");
    EXPECT_EQ(data["ReelsManagerOther.computeActions"].as<Record>()->get("reelNumber"), Value(2));
    auto machineRoom = Class::named("com.orvanta.client.v00.ui.slot.rooms.veziruv.VezirUVRoom").getStatic("instance");
    EXPECT_EQ(machineRoom.toObject()->toString(), "[class VezirUVRoom]");
}

TEST_F(ClassicMachines, LeavingInTheMiddleOfAWinLeavesNothingBehind)
{
    start();
    waitForLobby();
    for (auto [wish, after] : {std::pair{"Mega", 1500}, {"Medium", 300}, {"Low", 2500}, {"Mega", 1500}}) {
        enter("VezirUV");
        closePopups();
        spin(wish);
        wait(after);
        auto ofRoom = SlotSoundPlayer::instance()->getSounds();
        leave();
        wait(10'000);
        EXPECT_FALSE(MechanicRoom::instance);
        EXPECT_TRUE(TimeoutInfo::timeouts()->isEmpty());
        EXPECT_TRUE(std::ranges::none_of(ofRoom->items(), [](auto& sound) { return sound->isPlaying(); }));
        ofRoom = nullptr;
        livingObjects();
        for (auto& [name, count] : Lives::census())
            for (auto* word : {"Mechanic", "VezirUV", "ReelView", "ReelSymbol"})
                EXPECT_EQ(name.find(word), name.npos) << count << " " << name << " after " << wish;
    }
}
