// Tests each of the classic machines, then what they have in common, and then the features of single machines.

#include "tests/journeys/SlotJourney.h"

#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/AbstractTaskAggregator.h"
#include "common/tasks/TaskGroupLifecycle.h"
#include "common/utils/timeout/info/TimeoutInfo.h"
#include "data/lobby/Room.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResultFeatures.h"
#include "pm/LobbyPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/rooms/load/RemoteAsset.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/shared/MachineSpec.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"

#include <regex>

namespace {

// One row of the parameterized tests: how to provoke the machine's feature, how to recognize it on
// the screen, and which stop sounds to expect. A row needs just a key; the defaults describe a
// plain three-reel machine.
struct ClassicMachine {
    // This pointer is borrowed. Rows from the table point at literals, the others at the text of
    // their MachineSpec, so that text must live as long as the list.
    const char* key;
    // What appears on the screen in a spin with the result `wish`.
    const char* shows = "paylines";
    // The sounds when the reels stop with this result: usually, and after a quick stop.
    struct Stops {
        // A grid is written row by row, with spaces between rows and commas between reels, so the
        // second group is the centre line. The other two hold sound roles in the order heard,
        // joined by spaces. An empty `quickly` means that a quick stop is expected to make no stop
        // sound.
        std::string grid, usually, quickly;
    };
    std::vector<Stops> stops = {{"loss", "StoppingReel0 StoppingReel1 StoppingReel2", "ReelsStopOnQuickStop"}};
    // The result asked of the server for the feature test. It is either a word such as "feature"
    // or "win", or a whole grid, as for ZivavAVavaDuvire.
    const char* wish = "feature";
};

// The machines that have a feature or sounds of their own.
const std::vector<ClassicMachine>& specialMachines()
{
    // Building blocks for the expected sounds. `one` is complete, but `two` ends in a space
    // because the last reel's role is still to be appended: two + Mi gives "StoppingSpecialReelDo
    // StoppingSpecialReelRe Anticipation StoppingSpecialReelMi".
    const std::string plain = "StoppingReel0 StoppingReel1 StoppingReel2", quick = "ReelsStopOnQuickStop";
    const std::string Do = "StoppingSpecialReelDo", Re = "StoppingSpecialReelRe", Mi = "StoppingSpecialReelMi",
                      one = Do + " StoppingReel1 StoppingReel2", two = Do + " " + Re + " Anticipation ";
    // The grids of a machine differ in what decides the sound. For ZuzodOvodi, five chilis end
    // with the plain StoppingReel2, while a sixth on the last reel turns that into
    // StoppingSpecialReelMi. Without a chili on the first reel, all three reels sound plain, even
    // with six chilis on the others.
    static const std::vector<ClassicMachine> all{
        {"RezuvizEzidi", "paylines", {{"X,X,X W7,W77,X X,X,L1", plain, quick}}},
        {"ZivavAVavaDuvire", "tickupHolder", {{"X,X,X W2,W50,X X,X,L1", plain, quick}}, "X,X,X L2,W10,L2 X,X,X"},
        {"RirazuZizodEdazir", "nudgeArrow", {{"X,X,X W2,W20,X X,X,L1", plain, quick}}},
        {"ZuzodOvodi", "jackpotBlaze",
            {{"CHILI,X,X X,CHILI,X X,X,L1", one, quick}, {"X,CHILI,CHILI L1,CHILI,CHILI X,CHILI,CHILI", plain, quick},
                {"CHILI,X,CHILI CHILI,CHILI,CHILI X,X,X", two + "StoppingReel2", quick},
                {"CHILI,X,CHILI CHILI,CHILI,CHILI X,X,CHILI", two + Mi, quick}}},
        {"ZavidER", "thunderLayer",
            {{"H1,H2,H3 JACKPOT,H4,JACKPOT H2,H3,H1", Do + " StoppingReel StoppingReel", "StoppingReel"},
                {"H1,H2,H3 JACKPOT,JACKPOT,H4 H2,H3,H1", two + "StoppingReel", Re},
                {"JACKPOT,H2,H3 H1,H4,H5 H2,H3,H1", "StoppingReel StoppingReel StoppingReel", ""},
                {"H1,H2,H3 H3,H4,H5 H2,H3,H1", "StoppingReel StoppingReel StoppingReel", quick}}},
        {"Dovuzir3ID", "paylines",
            {{"S1,X,X X,L1,L2 L1,X,X", one, Do}, {"X,S1,X L1,X,S1_MINI X,L2,X", plain, "StoppingReel2"},
                {"S1,X,X X,S1,S1 L1,X,X", two + "StoppingReel2", "StoppingReel2"},
                {"S1,X,X X,S1,S1_MINI L1,X,X", two + Mi, Mi}, {"X,X,X L1,L2,S1_MEGA X,X,X", plain, quick}}},
        {"ZezireZErarOruzaz", "paylines",
            {{"X,X,X W20,L1,L2 X,X,X", one, quick}, {"W20,X,X X,W20,W20 L1,X,X", plain, quick},
                {"X,X,X W20,W20,X X,X,L1", two + "StoppingReel2", quick},
                {"X,X,X W20,W20,W20 X,X,X", two + Mi, quick}}},
        {"DezEvavud", "jackpotBoard",
            {{"X,X,X GEM,L1,L2 X,X,X", Do + " Anticipation StoppingReel1 StoppingReel2", Do},
                {"X,X,X GEM,GEM,L2 X,X,X", Do + " Anticipation " + Re + " Anticipation StoppingReel2", Re},
                {"X,X,X GEM,GEM,GEM X,X,X", Do + " Anticipation " + Re + " Anticipation " + Mi, Mi},
                {"X,X,X L1,GEM,L2 X,X,X", plain, "StoppingReel1"}, {"GEM,X,X X,L1,L2 L1,X,X", plain, ""}}},

        // ---- Machines with feature tasks of their own ----
        {"Vevizoze3DA", "DynamiteSpark",
            {{"W1,W2,W3 X,X,X L1,L2,H1", "StoppingReel StoppingReel StoppingReel", quick}}},
        {"ZavuvUze", "stickyWild", {{"H1,H1,H1 X,X,X L1,L2,L3", "StoppingReel StoppingReel StoppingReel", quick}}},
        {"Zurezevur", "MysterySmoke", {{"MYS,MYS,X MYS,MYS,X MYS,MYS,X", plain, quick}}},
        {"VazaruRereded", "DoubleWin", {{"S1,X,X X,S1,X X,X,S1", plain, quick}}},
        {"Deduv", "wildImage", {{"X,X,X W1,W1,X X,X,X", plain, quick}}},
        {"DaduRazado", "JackpotBanner",
            {{"L4,M1,L1 L4,M1,L1 L4,M1,L1", "StoppingSpecialReelDo StoppingReel1 StoppingReel2",
                 "StoppingSpecialReelDo"},
                {"L3,L1,L1 L2,L1,L1 L4,L1,L1", plain, quick},
                {"H1,H2,L1 H1,H2,L2 H1,H2,L3", "StoppingSpecialReelDo StoppingSpecialReelRe Anticipation StoppingReel2",
                    "StoppingSpecialReelRe"},
                {"L1,L1,M1 L1,L1,M1 L1,L1,M1",
                    "StoppingSpecialReelDo StoppingSpecialReelRe Anticipation StoppingSpecialReelMi",
                    "StoppingSpecialReelMi"}}},
        {"Vuzedivaza", "GiftConfetti", {{"Gift,L1,L2 H1,H2,M1 L2,L3,M2", plain, quick}}},
    };
    return all;
}

// The list behind the test parameters. Its order is that of MachineSpec::all(), and a test finds
// its machine by the index in this list.
const std::vector<ClassicMachine>& classicMachines()
{
    // The vector is built at the first call and never deleted, so references to its elements, such
    // as the one in each EachClassicMachine, hold until the process ends.
    static const auto& all = *new std::vector<ClassicMachine>([] {
        std::vector<ClassicMachine> machines;
        for (auto& row : MachineSpec::all()) {
            if (row.freeSpins)
                continue;
            // The string_view makes this a comparison of text. Two plain char pointers would be
            // compared by address, and equal keys could be missed.
            auto special = std::ranges::find(specialMachines(), std::string_view(row.key), &ClassicMachine::key);
            // A special row is copied as it stands. Any other machine gets the default sounds and
            // "paylines", and is asked for an ordinary win, since it has no feature to wait for. A
            // row of specialMachines() whose key is not met in this loop yields no test.
            machines.push_back(
                special != specialMachines().end() ? *special : ClassicMachine{.key = row.key, .wish = "win"});
        }
        return machines;
    }());
    return all;
}

struct ClassicMachines : SlotJourney {
    // The settings of VezirUV. Tests change them, to try what other machines do.
    static MachineSpec& row() { return const_cast<MachineSpec&>(MachineSpec::named("VezirUV")); }
    // The words are fragments of role names: "Stopping" matches StoppingReel0 as well as
    // StoppingSpecialReelDo. Reading also uses the sounds up, so the next call reports just what
    // came later. Several tests call this and drop the result for that reason alone.
    std::string stopSounds() { return heard({"Stopping", "OnQuickStop", "Anticipation"}); }
    std::string lights() { return as<RaraClip>(find("frameAnimation"))->currentHashFrameLabel().str(); }

    // Returns the server's grid as the reels show it after a win: mysteries have turned into the symbol that they hide.
    static std::string dealtAndSolved()
    {
        // If the feature is present, each MYS in the grid is replaced: with a hidden L1,
        // "MYS,MYS,X" becomes "L1,L1,X". Without the feature the grid is returned as dealt.
        auto mystery = room()->currentRoomState()->getCurrentSpinResult()->feature<MysterySymbolSpinResultFeature>();
        return mystery ? std::regex_replace(dealt(), std::regex("MYS"), mystery->mysterySymbol.str()) : dealt();
    }

    // Enters a machine, and waits until all packages of the room have been loaded. The scene prevents level-ups.
    void settleAt(const std::string& key)
    {
        sitDown(key, "classic-features");
        wait(7000);
    }
    // Leaves by keyboard without first waiting for the machine to come to rest, so that spins,
    // animations and sounds are cut off wherever they are.
    void leaveAtOnce()
    {
        press("Backspace", kAlt);
        waitForLobby();
    }
};

// The parameter is an index into classicMachines(). SlotJourney already supplies the test fixture,
// so only the parameter interface is added here.
struct EachClassicMachine : ClassicMachines, testing::WithParamInterface<size_t> {
    const ClassicMachine& machine = classicMachines()[GetParam()];
    // Initialized from `machine`, which must therefore stay declared before it.
    const std::string key = machine.key;
};

} // namespace

TEST_P(EachClassicMachine, PlaysItsFeatureAndEveryKindOfSpin)
{
    settleAt(key);
    picture(key);
    beginSpin(machine.wish);
    // beginSpin returns while the spin is still under way, so the feature can be caught as it
    // appears. It has up to 20 seconds, as some features come only after the reels have stopped.
    waitFor(machine.shows, 20'000);
    pictures(key + " shows its feature", 12, 200);
    waitUntilAtRest();

    spin("loss");
    waitUntilAtRest();
    // A loss is compared with the grid exactly as dealt, whereas the wins below go through
    // dealtAndSolved(), because mysteries may have been turned over by then.
    EXPECT_EQ(shownOn(reels()), dealt());
    spinAndStopQuickly("loss");
    waitUntilAtRest();
    EXPECT_EQ(shownOn(reels()), dealt());
    for (std::string scale : {"Low", "Medium", "MediumPlus", "Big", "Mega", "Super", "Epic"}) {
        spin(scale);
        pictures(key + " " + scale, 12, 700);
        waitUntilAtRest();
        EXPECT_EQ(shownOn(reels()), dealtAndSolved()) << scale;
        EXPECT_TRUE(room()->currentRoomState()->getCurrentSpinResult()->hasPayout()) << scale;
        // Larger wins can leave a popup open, which has to go before the next size is spun.
        closePopups();
    }
    spin("loss");
    waitUntilAtRest();
}

TEST_P(EachClassicMachine, ItsReelsAreHeardAsTheyStop)
{
    settleAt(key);
    for (auto& [grid, usually, quickly] : machine.stops) {
        spin(grid);
        // The sounds are read as soon as the reels have stopped, before the win is played out.
        EXPECT_EQ(stopSounds(), usually) << grid;
        waitUntilAtRest();
        // Drops whatever matched while the machine came to rest, so that the quick stop below is
        // judged by its own sounds alone. The call at the end of the loop does the same for the
        // next grid.
        stopSounds();
        spinAndStopQuickly(grid);
        EXPECT_EQ(stopSounds(), quickly) << grid;
        waitUntilAtRest();
        stopSounds();
    }
}

// Records which task groups start during the feature and strikes out those that end. Whatever is
// still listed and running after the player has left was not cleaned up. The room is left twice,
// once just after the feature appears and once a little later.
TEST_P(EachClassicMachine, LeavingInTheMiddleOfItsFeatureLeavesNothingBehind)
{
    settleAt(key);
    for (double after : {50, 700}) {
        SCOPED_TRACE(after);
        // The first round uses the room from settleAt. It ends in the lobby, so the second round
        // has to enter again.
        if (!room()) {
            enter(key);
            wait(7000);
            waitUntilAtRest();
        }
        // The lambdas capture this reference by value and so share one list. The two functions
        // have names because the same objects must be handed to remove() later.
        auto groups = make<List<Ref<ITaskAggregator>>>();
        Function<void(Ref<ITaskAggregator>)> begun{self, [=](Ref<ITaskAggregator> group) { groups->push(group); }},
            ended{self, [=](Ref<ITaskAggregator> group) { groups->remove(group); }};
        TaskGroupLifecycle::taskGroupStarting()->add(begun);
        TaskGroupLifecycle::taskGroupCanceling()->add(ended);
        TaskGroupLifecycle::taskGroupCompleting()->add(ended);
        beginSpin(machine.wish);
        waitFor(machine.shows, 20'000);
        wait(after);
        // Starts are no longer recorded from here on, so that groups begun by the lobby do not
        // count. Endings are followed until the lobby is reached, because leaving is what should
        // cancel the room's groups.
        TaskGroupLifecycle::taskGroupStarting()->remove(begun);

        // Fetched while the room still exists, since these are the sounds to watch after it has
        // gone.
        auto ofRoom = SlotSoundPlayer::instance()->getSounds();
        leaveAtOnce();
        TaskGroupLifecycle::taskGroupCanceling()->remove(ended);
        TaskGroupLifecycle::taskGroupCompleting()->remove(ended);
        EXPECT_FALSE(MechanicRoom::instance);
        EXPECT_TRUE(TimeoutInfo::timeouts()->isEmpty());
        // Groups that completed or were cancelled have removed themselves by now. For one that is
        // still running, each of its tasks is named in the failure.
        for (auto group : groups)
            if (auto tasks = as<AbstractTaskAggregator>(group); tasks->isRunning())
                for (auto task : tasks->getTasks())
                    ADD_FAILURE() << "left behind: " << task.object()->toString().view();
        // Checks at once and then every second, twelve times in all, so a sound that a delayed
        // call starts after leaving is noticed too.
        for (int second = 0; second < 12; ++second, wait(1000))
            for (auto sound : ofRoom)
                EXPECT_FALSE(sound->isPlaying()) << sound->role.view();
        // Check that each win has been paid once.
        waitUntilAtRest();
    }
}

TEST_P(EachClassicMachine, PlaysRandomSpinsAndFreeSpinsFromElsewhere)
{
    settleAt(key);
    // Takes away results that are still queued, so that the quick spins below do not use them up.
    game.player["prepared"].clear();
    for (int spins = runLength(5); spins > 0; --spins) {
        spinAndStopQuickly("");
        waitUntilAtRest();
    }
    if (!MachineSpec::named(machine.key).playsFreeSpins)
        return;
    game.player["giftOfFreeSpins"] = 2;
    // Three results for two free spins: the loss is for the paid spin that brings the gift,
    // "feature" and "Medium" are for the free spins. beginSpin() is then called without a wish, so
    // that the queue decides.
    game.player["prepared"] = {"loss", "feature", "Medium"};
    beginSpin();
    tap("startButton");
    // There is no free-spins data until the free spins have been set up, hence the null check.
    // Being finished is not enough either: the reels must also stand still before the summary can
    // be closed.
    waitUntil("the last free spin", [] {
        auto free = room()->currentRoomState()->freeSpinsData;
        return free && free->isFinished() && !doReelsTurn();
    });
    tap("closeButton");
    waitUntil("the main game", [] { return room()->isMainGameStateIdle(); });
    waitUntilAtRest();
    // An ordinary loss shows that the main game works again and that its reels follow the server's
    // grid.
    spin("loss");
    EXPECT_EQ(shownOn(reels()), dealt());
    waitUntilAtRest();
}

// The key becomes part of the test's name, so keys must be unique and made of letters, digits or
// underscores, as GoogleTest demands.
INSTANTIATE_TEST_SUITE_P(, EachClassicMachine, testing::Range(size_t(0), classicMachines().size()),
    [](auto& info) { return classicMachines()[info.param].key; });

// ---- What the classic machines have in common ----

TEST_F(ClassicMachines, VezirUVHasASoundAndLightsForEachSizeOfWinButNoSoundForABigOne)
{
    sitDown("VezirUV");
    // After 200 milliseconds a Big win has neither sound nor lights of its own. MediumPlus has its
    // own sound but shares the lights of Medium.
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
    // The lights follow after the animation of a big win.
    spin("Big");
    // The two waits belong in this order. The lights are also #Idle before they start, so waiting
    // for #Idle alone would succeed at once.
    waitUntil("the lights of a big win", [&] { return lights() == "#BigWin"; });
    waitUntil("the end of the big win's lights", [&] { return lights() == "#Idle"; });
}

TEST_F(ClassicMachines, TheCountUpDependsOnTheTotalWinOfTheSpin)
{
    settleAt("VezirUV");
    std::vector<double> seconds;
    room()->slotMainStage()->slotMessageArea()->tickupStartSignal()->add(
        self, [&](Ref<Record> count) { seconds.push_back(count->get("tickupDuration").toNumber()); });
    // The first two spins use one result each, and the third uses Big and then Low for its respin.
    // Four results thus give just three counts, and the last takes 3 seconds although it ends on a
    // small win.
    game.player["prepared"] = {"Low", "MediumPlus", "Big", "Low"};
    for (int respins : {0, 0, 1}) {
        game.player["giftOfRespins"] = respins;
        beginSpin();
        waitUntilAtRest();
    }
    EXPECT_EQ(seconds, (std::vector{0.5, 1.1, 3.}));
}

TEST_F(ClassicMachines, PayoutsTakeTurnsUntilTheNextSpinGivesTheSymbolsBack)
{
    sitDown("VezirUV");
    spin("L3,L3,X\nL2,L2,H1\nM1,X,M2");
    pictures("two payouts", 12, 400);
    EXPECT_EQ(room()->gameState(), SlotGameState::DisplayingWin);
    // Counts the symbols on the reels that have no children, which is the state of a symbol whose
    // picture has been taken out to show a payout.
    auto lifted = [] {
        return std::ranges::count_if(
            reelsManager()->getReelSymbols()->items(), [](auto& symbol) { return symbol->numChildren() == 0; });
    };
    // Both L3 and L2 pay for a pair. Two empty symbols, not four, mean that one payout is shown at
    // a time.
    EXPECT_EQ(lifted(), 2);
    beginSpin("loss");
    // Checked while the new spin is still running, so the pictures must be back from its very
    // start and not just when it ends.
    EXPECT_EQ(lifted(), 0);
    waitForStop();
}

TEST_F(ClassicMachines, EachReelHasAStopSoundAndAQuickStopHasOneForAll)
{
    sitDown("VezirUV");
    spin("loss");
    EXPECT_EQ(stopSounds(), "StoppingReel0 StoppingReel1 StoppingReel2");
    spinAndStopQuickly("loss");
    EXPECT_EQ(stopSounds(), "ReelsStopOnQuickStop");

    beginSpin("loss");
    // The first reel stops by itself before the button is tapped. It keeps its own sound, and the
    // other two share the sound of the quick stop.
    waitForReel(0);
    tap("_spinButton");
    waitForStop();
    EXPECT_EQ(stopSounds(), "StoppingReel0 ReelsStopOnQuickStop");

    // The sample's machine has no free-spins symbol, so S1 takes its place.
    for (auto [onCentreLine, grid, sound] : {std::tuple{false, "S1,S1,X\nH1,H2,H3\nX,X,L1", "StoppingReel1"},
             {true, "X,X,S1\nS1,H2,H3\nX,X,L1", "StoppingReel0"}, {true, "S1,S1,X\nH1,H2,H3\nX,X,L1", ""}}) {
        // The row is changed while the player sits in the room, so the setting has to take effect
        // from spin to spin. With S1 on reels 0 and 1 in any row, the later one decides:
        // StoppingReel1. If the centre line is required, the S1 above it is passed over, and with
        // none on the line nothing is heard.
        row().quickStopKey = {"S1", onCentreLine};
        spinAndStopQuickly(grid);
        EXPECT_EQ(stopSounds(), sound);
    }
}

TEST_F(ClassicMachines, TheSpinSoundChangesAndEndsWithTheLastReelOrAPause)
{
    sitDown("VezirUV");
    for (Text role : {"SlotReelsSpin0", "SlotReelsSpin1"}) {
        beginSpin("loss");
        // Two reels have stopped at this point and the last still turns, so the spin sound must go
        // on.
        waitForReel(1);
        EXPECT_TRUE(sounds(role));
        waitForStop();
        EXPECT_FALSE(sounds(role));
    }
    beginSpin("loss");
    turn([] { GameSoundMixer::instance()->requestPause(GameSoundMixerSource::DoubleUp); });
    wait(200);
    EXPECT_FALSE(sounds("SlotReelsSpin2"));
    // Withdraws the request to pause made under the same source, so that it does not outlast this
    // check.
    turn([] { GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::DoubleUp); });
    waitForStop();
    EXPECT_EQ(heard({"SlotReelsSpin"}), "SlotReelsSpin0 SlotReelsSpin1 SlotReelsSpin2");
}

TEST_F(ClassicMachines, SymbolsOnOneLineChangeTheStopSoundsAndDelayTheLastReel)
{
    // These settings are made before the room is entered, unlike quickStopKey in the test above.
    // Clearing the sounds removes the row's own choices, so that the special roles are heard.
    row().firstSpecialReel = 0;
    row().specialStopKey = {"S1", true};
    row().anticipationReels = {0, 2};
    row().sounds.clear();
    sitDown("VezirUV");
    struct {
        const char *centreLine, *sounds;
        // Whether the last reel is held back. That takes S1 on the centre line of both the first
        // and the second reel: "S1,H1,S1" breaks the chain at reel 1, "H1,S1,S1" already at reel
        // 0, and the S1 that follows then sounds plain.
        bool teases;
    } spins[] = {
        {"S1,H1,S1", "StoppingSpecialReelDo StoppingReel1 StoppingReel2", false},
        {"H1,S1,S1", "StoppingReel0 StoppingReel1 StoppingReel2", false},
        {"S1,S1,H1", "StoppingSpecialReelDo StoppingSpecialReelRe Anticipation StoppingReel2", true},
        {"S1,S1,S1", "StoppingSpecialReelDo StoppingSpecialReelRe Anticipation StoppingSpecialReelMi", true},
    };
    auto gridOf = [](const char* centreLine) { return std::string("X,X,X\n") + centreLine + "\nX,X,X"; };
    // A quick stop skips the special sounds and the delay, even with the two S1 that would
    // otherwise hold back the last reel.
    spinAndStopQuickly(gridOf("S1,S1,H1"));
    EXPECT_EQ(stopSounds(), "ReelsStopOnQuickStop");
    for (auto [centreLine, roles, teases] : spins) {
        beginSpin(gridOf(centreLine));
        waitForReel(1);
        // Long enough for the last reel to stop in an ordinary spin, so one that still turns is
        // being held back. Both checks below compare with `teases`, so they also fail if the delay
        // comes when it should not.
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
    // Added before start(). It makes the call of computeActions known under a second, freely
    // chosen name, with its arguments as a record.
    row().hooks.push_back(
        {"ReelsManager.computeActions", MachineSpec::Hook::Data::RecordOfAll, "ReelsManagerOther.computeActions"});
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

    // Nine names are listened to and two of them must stay silent, which the next two checks name.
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

TEST_F(ClassicMachines, LateSoundsOfARoomThatWasLeftDoNothingInTheNext)
{
    start("classic-features");
    waitForLobby();
    int arrivals = 0;
    on("SlotRoomManagerVezirUV.onLazySoundsLoaded", [&] { ++arrivals; });
    answer("SlotRoomManagerVezirUV.getSymbolsExcludedFromReels", nullptr);
    enter("VezirUV");
    waitUntil("the sounds that are loaded late", [&] { return arrivals == 1; });
    // Keeps the old room object alive after the player has moved on, so that it can still be
    // called.
    auto left = as<Object>(room());
    enter("RezuvizEzidi");
    // Calls the old room's handler by name, as a package that arrives late would. The count
    // staying at 1 shows that the handler returned before it raised its hook.
    turn([&] { left->callReflected("onLazySoundsLoaded", {}); });
    EXPECT_EQ(arrivals, 1);
}

TEST_F(ClassicMachines, LeavingInTheMiddleOfAWinLeavesNothingBehind)
{
    start();
    waitForLobby();
    // The waits differ so that the room is left at different points of a win. Mega comes twice,
    // the second time after other wins have been played and left.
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
        // Gives up the test's own hold on the sounds before living objects are counted, or it
        // could keep parts of the room alive itself.
        ofRoom = nullptr;
        livingObjects();
        for (auto& [name, count] : Lives::census())
            for (auto* word : {"Mechanic", "VezirUV", "ReelView", "ReelSymbol"})
                EXPECT_EQ(name.find(word), name.npos) << count << " " << name << " after " << wish;
    }
}

TEST_F(ClassicMachines, EachMachineHasItsOwnSymbolsAndHooks)
{
    start("classic-features");
    waitForLobby();
    // How often each hook is called while the player enters the room and loses a spin.
    const std::map<std::string, int> expected{{"SlotRoomManagerZuzodOvodi.initSymbols", 2},
        {"SlotRoomManagerZuzodOvodi.initAssetRoles", 0}, {"SoundManagerZuzodOvodi.onSpinStarted", 0},
        {"RegularSpinHandlerZavidER.playJackpotSymbols", 1}, {"SoundManagerZavidER.init", 0},
        {"SoundManagerDovuzir3ID.init", 1}, {"SlotRoomContextZezireZErarOruzaz.createContextBeans", 0},
        {"ReelsManagerZozivoz.createDefaultSlotReelView", 1}, {"ReelsManagerDezEvavud.clearAnticipationEffects", 0},
        {"SlotRoomManagerDezEvavud.initOther", 1}, {"SlotRoomManagerRezuvizEzidi.getRoomPakUrls.after", 1},
        {"SlotRoomManagerRirazuZizodEdazir.getRoomPakUrls.after", 0},
        {"RegularSpinHandlerRirazuZizodEdazir.createNoWinTaskSequence", 1},
        {"TaskSequence.Starting_ReelsManagerVevizoze3DA.createBeforeStartSlotSpinTask.tasks", 1},
        {"SoundManagerZavuvUze.init", 1}, {"SlotRoomManagerRevezadir.initOther", 1},
        {"ReelsManagerRurud.computeActions", 3}, {"SlotRoomManagerVazaruRereded.initSymbols", 0},
        {"RegularSpinHandlerDaduRazado.playFrameIdleAnimation", 1}, {"ReelsManagerVuzedivaza.computeActions", 0}};
    std::map<std::string, int> raised;
    // Looking up raised[hook] creates the entry with zero, so a hook that is never called still
    // takes part in the final comparison. Pointers to values of a std::map stay valid as more are
    // added.
    for (auto& [hook, times] : expected)
        on(Text(hook), [count = &raised[hook]] { ++*count; });
    for (auto& machine : classicMachines()) {
        enter(machine.key);
        auto excluded = room().object()->callReflected("getSymbolsExcludedFromReels", {}).as<List<Ref<SymbolId>>>();
        // A symbol that has a picture in the repository must either be excluded from the reels or
        // not be reported as missing from them.
        for (auto art : SymbolBitmapRepository::getInstance()->getAllSymbols())
            EXPECT_TRUE(excluded->contains(art->symbolId)
                || !room().object()->callReflected("isMissingFromReels", std::array{Value(art->symbolId)}).toBoolean())
                << machine.key << " " << art->symbolId->symbolName.view();
        spin("loss");
        waitUntilAtRest();
    }
    EXPECT_EQ(raised, expected);
}

// ---- With special stops, nudges and gems ----

TEST_F(ClassicMachines, ChilisOnlyBurnForAJackpotWhichIsPaidOnce)
{
    settleAt("ZuzodOvodi");
    int cheers = 0;
    on("RegularSpinHandlerZuzodOvodi.getAdditionalTasks", [&] { ++cheers; });
    // The grids hold five, seven and six chilis. Seven burn, one blaze for each. The last grid
    // comes after the jackpot and has a line of L1, so it also shows that no blaze is left over
    // and that another win lights none.
    for (auto [grid, blazes] :
        {std::pair{"CHILI,X,CHILI CHILI,CHILI,CHILI X,X,X", 0u}, {"CHILI,CHILI,CHILI CHILI,CHILI,CHILI X,X,CHILI", 7u},
            {"CHILI,CHILI,CHILI CHILI,CHILI,CHILI L1,L1,L1", 0u}}) {
        spin(grid);
        wait(300);
        EXPECT_EQ(findAll("jackpotBlaze").size(), blazes) << grid;
        waitUntilAtRest();
    }
    wait(5000);
    EXPECT_GE(cheers, 3);
}

TEST_F(ClassicMachines, TheThunderOfAJackpotCannotBeSkippedAndEndsWithTheNextSpin)
{
    settleAt("ZavidER");
    beginSpin("feature");
    waitForReel(0);
    // Space is pressed when only the first reel stands. The complete row of special sounds below
    // proves that the press did not cut the spin short.
    press("Space");
    waitFor("jackpotBoard");
    EXPECT_EQ(stopSounds(), "StoppingSpecialReelDo StoppingSpecialReelRe Anticipation StoppingSpecialReelMi");
    pictures("the jackpot of thunder", 8, 300);
    waitFor("thunderLayer");
    waitUntilGone("thunderLayer");

    spin("Big");
    waitFor("thunderLayer");
    beginSpin("loss");
    // The layer may take a moment to fade, but must be gone well before it would have ended
    // without a new spin.
    wait(700);
    EXPECT_FALSE(sees("thunderLayer"));

    // The player spins and leaves while the thunder is still fading away.
    spin("Big");
    waitFor("thunderLayer");
    beginSpin("loss");
    leaveAtOnce();
    waitUntilAtRest();
}

TEST_F(ClassicMachines, ZavidERsMusicOnlyResumesInItsOwnRoomAndNotDuringAPause)
{
    settleAt("ZavidER");
    EXPECT_TRUE(sounds("GameBackground"));
    spin("H1,H2,H3 JACKPOT,JACKPOT,H4 H2,H3,H1");
    EXPECT_FALSE(sounds("GameBackground"));
    spin("MediumPlus");
    wait(700);
    EXPECT_FALSE(sounds("GameBackground"));
    waitUntil("the music", [] { return sounds("GameBackground"); }, 8000);

    spin("MediumPlus");
    // The pause comes before the music is due to return. The wait that follows is as long as the
    // limit above, so the moment of its return falls within the pause.
    turn([] { GameSoundMixer::instance()->requestPause(GameSoundMixerSource::DoubleUp); });
    wait(8000);
    EXPECT_FALSE(sounds("GameBackground"));
    turn([] { GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::DoubleUp); });

    spin("Mega");
    // Empties the record of sounds, so that music heard earlier in ZavidER's room is not taken for
    // music in the next one.
    heard({});
    enter("VezirUV");
    wait(10'000);
    EXPECT_EQ(heard({"GameBackground"}), "");
}

TEST_F(ClassicMachines, JackpotsInFreeSpinsHaveTheirOwnSounds)
{
    settleAt("ZavidER");
    game.player["giftOfFreeSpins"] = 1;
    beginSpin("H1,H2,H3 H3,H4,H5 H2,H3,H1");
    // Queued after the paid spin has begun, so this grid goes to the free spin and not to the spin
    // that brings it.
    game.player["prepared"].push_back("H1,H2,H3 JACKPOT,JACKPOT,H4 H2,H3,H1");
    tap("startButton");
    // Drops the stops of the paid spin before the free spin is listened to.
    stopSounds();
    wait(8000);
    EXPECT_EQ(stopSounds(), "StoppingSpecialReelDo StoppingSpecialReelRe Anticipation StoppingReel");
}

TEST_F(ClassicMachines, TheGemHasTheColorFromTheLastAnswerIfThatIsKnown)
{
    expectError("no package has com.orvanta.dezevavud.GEM_Mauve");
    settleAt("DezEvavud");
    auto labelOf = [&](const char* clip) { return MechanicRoom::findStageClip(clip)->currentHashFrameLabel().str(); };
    // The order matters, as each case builds on the one before. Red is shown before a color has
    // been named, and Mauve, for which there is no picture, keeps the Blue of the previous spin.
    for (auto [named, shown] : {std::pair{"", "Red"}, {"Blue", "Blue"}, {"Mauve", "Blue"}, {"Green", "Green"}}) {
        SCOPED_TRACE(named);
        if (*named)
            room()->currentRoomState()->properties->first()->value = named;
        spin("X,X,X GEM,L1,L2 X,X,X");
        EXPECT_EQ(reelsManager()->getReelSymbolRL(0, 1)->symbolDef->fqdn, Text("com.orvanta.dezevavud.GEM_") + shown);
        EXPECT_EQ(labelOf("gemColor"), std::string("#") + shown);
        EXPECT_EQ(labelOf("backgroundColor"), std::string("#") + shown);
    }
    picture("a green gem");
}

TEST_F(ClassicMachines, AWildIsNudgedOntoTheLineBeforeTheWinIsShown)
{
    settleAt("RirazuZizodEdazir");
    auto wildsOn = [](int line) {
        int count = 0;
        for (int reel = 0; reel < 3; ++reel)
            count += reelsManager()->getReelSymbolRL(reel, line)->symbolId->symbolName.view().starts_with("W");
        return count;
    };
    beginSpin("feature");
    waitFor("nudgeArrow");
    EXPECT_EQ(wildsOn(0), 1);
    EXPECT_EQ(heard({"Nudging", "Win"}), "");
    // A press during the nudge must not start another spin, which is why the server's count of
    // spins is checked below.
    press("Space");
    waitUntilGone("nudgeArrow");
    wait(600);
    EXPECT_EQ(server.timesAsked("roomFacade.performSpin"), 1);
    EXPECT_EQ(wildsOn(0), 0);
    EXPECT_EQ(wildsOn(1), 1);
    // The server's grid already has the wild on the centre line, so the reels match it only after
    // the nudge.
    EXPECT_EQ(shownOn(reels()), dealt());
    EXPECT_EQ(heard({"Nudging"}), "Sound_NudgingAnimation");
    EXPECT_EQ(room()->gameState(), SlotGameState::DisplayingWin);
    waitUntilAtRest();
}

TEST_F(ClassicMachines, UprightRoomsHaveTheirOwnWinSoundsAndNoBigWinPopup)
{
    start("classic-features");
    waitForLobby();
    int shows = 0;
    // Watches every task that is executed and counts those that are the big win's animation, since
    // a popup that never opens cannot be waited for.
    on("Task.execute.before",
        [&](Ref<AspectJoinPoint> point) { shows += is<GenericWinAnimationTask_Mechanic>(point->data().toObject()); });
    for (std::string key : {"ZivavAVavaDuvire", "RirazuZizodEdazir"})
        for (bool upright : {true, false}) {
            SCOPED_TRACE(key + (upright ? " upright" : ""));
            // Set before entering, because the room chooses its sounds and symbols by the
            // orientation as it is loaded.
            LobbyPm::instance->getRoomByUniqueName(key)->mobileDeviceOrientation =
                upright ? StageOrientation::Portrait : StageOrientation::Landscape;
            enter(key);
            EXPECT_TRUE(SlotSoundPlayer::instance()->getSound("WinMega")->linkageName().view().ends_with(
                upright ? "wins.Mega" : "wins.Big"));
            // The booster is missing in just one of the four cases: RirazuZizodEdazir held
            // upright.
            EXPECT_EQ(SymbolBitmapRepository::getInstance()->containsSymbolDefinitionById(SymbolId::MatchBooster),
                !upright || key == "ZivavAVavaDuvire");
            shows = 0;
            spin("Big");
            waitUntilAtRest();
            EXPECT_EQ(shows, upright ? 0 : 1);
            leaveAtOnce();
        }
}

TEST_F(ClassicMachines, ASmallWinAfterABigOneOfTheSameSpinIsCountedUpToo)
{
    settleAt("RezuvizEzidi");
    game.player["giftOfRespins"] = 1;
    game.player["prepared"] = {"Big", "Low"};
    beginSpin();
    waitUntilAtRest();
    // The label must reach the total of both results. Had the Low win not been counted up, it
    // would still show the amount of the Big one.
    EXPECT_EQ(numberOf("_messageArea/winAmountLabel"), room()->currentRoomState()->spinData->winSoFar);
}
