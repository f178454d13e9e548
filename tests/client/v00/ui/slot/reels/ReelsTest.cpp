/*
 * Spins reels on a manual clock and checks which symbols they show, in which order they stop and
 * what they tell their listeners. The fixture makes a small art package, defines the symbols and
 * sets the speeds. A test then calls build(), starts a spin, sends a result with stopOn() and
 * waits with finish() or waitUntil(), which advance the clock frame by frame. Listeners write into
 * one shared log, told, that must be emptied between spins. The last tests check single symbols,
 * the frame around the reels and the sorting of cells without a spin.
 */
#include "tests/client/Launched.h"
#include "tests/client/starpak/SamplePackage.h"
#include "tests/client/v00/ui/slot/reels/ReelChecks.h"

#include "common/geom/Dimension.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/tweens/EasingMethod.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/ScriptingUtils.h"
#include "common/utils/SortOrder.h"
#include "common/utils/SymbolLocationsUtils.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeature.h"
#include "data/slot/SymbolLocation.h"
#include "data/slot/spinproperties/SpinProperties.h"
#include "platform/display/Stage.h"
#include "platform/loop/Loop.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"
#include "tools/starpak/PackageDescription.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/reels/ReelSpin3D.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelsFrameView.h"
#include "v00/ui/slot/reels/StopReelsContext.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/AbstractReelSymbolDecorator.h"
#include "v00/ui/slot/reels/reelView/GridSlotReelView.h"
#include "v00/ui/slot/reels/reelView/ReelSymbolDecorator.h"
#include "v00/ui/slot/reels/reelView/ReelsGroup.h"
#include "v00/ui/slot/reels/reelView/SlotReelView_MechanicalSlot.h"
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"

#include <fstream>

namespace {

// The tests depend on numbers in this art. Bounce has 1 + 5 + 3 + 3 = 12 frames and swings from 50
// down to 65, up to 44 and back to 50. In Cells, symbol1 gives the distance of the reels and
// symbol3 that of the lines. The stop animation of Symbol tells that it is complete in its sixth
// frame.
constexpr const char* kArt = R"(
rectangle cell width=150 height=120
clip Nothing
    frame
clip Symbol as=Symbol
    frame #Bitmap
        place cell
    frame #Blur
    frame #StopWhenAnticipationPossible
    frames 4
    frame
        Stop
        DispatchEvent event=complete
    frame #Anticipation
    frames 4
clip Wide as=Wide
    property name=aboveAll value=true
    frame #Bitmap
        place cell
clip Bounce as=Slot_BounceStop
    frame
        place Nothing name=tweenObject y=50
    frames 5
        change tweenObject y=50..65
    frames 3
        change tweenObject y=65..44
    frames 3
        change tweenObject y=44..50
clip Curve as=Curve
    frame
        place Nothing name=symbol y=10 x=1
    frame
        change symbol y=5 x=2
    frame
        change symbol y=20 x=3
clip Cells
    frame
        place cell name=symbol0
        place cell name=symbol1 x=160.6
        place cell name=symbol3 y=130
clip Frame as=Frame
    frame
        place cell name=back
        place Cells name=reelsPlaceholder x=30 y=40
        place cell name=dimmer
        place cell name=bezel
clip Drum
    frame
        place cell name=symbolSize
        place Curve name=spin3D
clip Drums
    frame
        place Drum name=reelData0
        place Nothing name=reelData1 x=160.6
clip CurvedFrame as=CurvedFrame
    frame
        place Drums name=reelsPlaceholder x=30 y=40
clip OldLines
    property name=payLineColor value=3
    frame
clip OldFrame as=OldFrame
    frame
        place Cells name=reelsPlaceholder
        place OldLines name=paylines
)";

template <class T> Ref<List<T>> listOf(std::vector<T> items) { return make<List<T>>(std::move(items)); }

// Looks the names up among the registered symbols, so it can be used only after SetUp has put
// them.
Ref<SymbolList> symbolsOf(const Text& names)
{
    auto symbols = make<SymbolList>();
    for (auto& name : names.split(" "))
        symbols->push(SymbolId::getByName(name));
    return symbols;
}

// Creates a result with these symbols, in the format of shownOn().
Ref<SpinResult> resultOf(const Text& grid)
{
    // The names stay plain text and are not checked, so a grid can have too few cells or a name
    // like "none", which the test of wrong sizes needs.
    auto result = make<SpinResult>();
    result->resultReels = make<List<Ref<List<Text>>>>();
    for (auto& column : grid.split(" | "))
        result->resultReels->push(listOf(column.split(" ")));
    return result;
}

// A test with reels, but without a room. T0 to T2 are the cells of one tall symbol, and W covers a part of its
// neighbours.
struct Reels : Launched {
    void SetUp() override
    {
        Launched::SetUp();
        Platform::current = Platform::WINDOWS;
        GameProperties::putProperty(GameProperties::PLATFORM, Platform::current);
        StageHelper::initD(make<Dimension>(1920, 1080));
        StageHelper::init(stage, make<Stage>());
        // The clips play only because the stage gets its frames from the loop that the clock
        // drives.
        Loop::the().add(Loop::Frame, {stage.get(), &Stage::enterFrame});
        loadArt();

        repository->init();
        SymbolId::putDefaults();
        // The rows make T0 the first and T2 the last cell of the matrix "T". flawOf() relies on
        // this to see whether a tall symbol is cut.
        for (int row = 0; row < 3; ++row)
            SymbolId::put(make<SymbolId>(Text("T") + row))->setMatrixData("T", 0, row);
        // The blank symbol X is left out here. Tests that put it on a strip define it themselves.
        for (auto symbol : symbolsOf("H1 H2 L1 L2 L3 T0 T1 T2 W"))
            define(symbol);

        properties->spinStartDuration = 0.3;
        properties->spinStartEase = EasingMethod::BackEaseIn;
        properties->spinMaxSpeed = 40;
        // Blur begins at half of the full speed, so a reel shows sharp symbols first and blurred
        // ones later in the same spin.
        properties->spinBlurAtSpeed = 20;
        properties->spinBlurY = 10;
        // Without delays all reels start in the same frame. Tests about the order of the start
        // replace this list.
        properties->delaysAfterReelStart = listOf<int>({0, 0, 0});
        stopChanger->name = "Stop_Default";
        stopChanger->duration = 0.2;
        stopChanger->easeMethod = EasingMethod::BackEaseOut;
        properties->spinSpeedChangers = listOf<Ref<SpinSpeedChanger>>({stopChanger});
    }

    static void loadArt()
    {
        // The process id keeps test programs that run at the same time out of each other's folder.
        // The package is read completely before the folder is removed.
        auto folder = std::filesystem::temp_directory_path() / ("reels" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        std::ofstream(folder / "package.txt") << kArt;
        auto pak = readWhole(describePackage(folder));
        std::filesystem::remove_all(folder);
        pak->setMediaState(RaraPakMediaState::InRAM);
        RaraPakLibrary::init();
        RaraPakLibrary::registerLibrary(pak);
    }

    // The wild symbol gets the clip with aboveAll, which makes it a symbol that is not plain.
    Ref<ReelSymbolDefinition> define(const Ref<SymbolId>& symbol)
    {
        return repository->putSymbolDefinition(
            make<ReelSymbolDefinition>(symbol, symbol == SymbolId::Wild ? "Wide" : "Symbol"));
    }

    Ref<ReelStripeCollection> stripsOf(const Text& strip)
    {
        // Each reel gets a list of its own, so a test can empty the strip of one reel and leave
        // the others as they are.
        auto strips = make<List<Ref<SymbolList>>>();
        while (strips->size() < layout->reelCount)
            strips->push(symbolsOf(strip));
        return make<ReelStripeCollection>(strips, "MainGame");
    }

    // Makes a view ready to spin and points reels at it. The view needs its layout before it gets
    // strips, and strips before it can draw. The listeners are added after the first drawing and
    // log the number of each reel that stops, then "all". Calling it again adds another view, and
    // told is not cleared.
    void build(const Ref<ISlotReelView>& view, const Text& strip = "H1 H2 L1 L2 L3")
    {
        view->init(layout, properties, true);
        stage->addChild(view->component());
        view->handleMask();
        view->changeStrips(stripsOf(strip));
        view->drawSymbolsForFirstTime();
        view->reelStopping()->add(self, [this](int reel) { told += std::to_string(reel) + " "; });
        view->allReelsStopped()->add(self, [this] { told += "all "; });
        reels = as<SlotReelView>(view);
    }

    // The delays are in milliseconds, one for each reel. One below zero stops all reels at once.
    void stopOn(const Text& grid, std::vector<int> delays = {0, 0, 0})
    {
        reels->stopReels(make<StopReelsContext>(resultOf(grid), listOf(std::move(delays))));
    }

    // Waits until the test returns true. Returns the number of frames that it took.
    template <class Test> int waitUntil(Test test)
    {
        // The test runs before the first frame, so the result is 0 if it is true already. After
        // 1000 frames without success an Error ends the test instead of an endless loop.
        int frames = 0;
        for (; !test(); clock->advanceFrames())
            if (++frames > 1000)
                throw Error("It never happens; told so far: " + Text(told));
        return frames;
    }
    int waitFor(const char* word)
    {
        // The whole log is searched, so a word left over from an earlier spin would end the wait
        // at once.
        return waitUntil([&] { return told.find(word) != told.npos; });
    }
    // Waits until all reels have stopped. Returns what has been logged since the last call.
    std::string finish()
    {
        waitFor("all");
        // The extra frames give a late or repeated event time to reach the log, where the
        // comparison will show it.
        clock->advanceFrames(30);
        return std::exchange(told, "");
    }
    Text statuses()
    {
        Text all = "";
        for (int reel = 0; reel < layout->reelCount; ++reel)
            all += reels->getReel(reel)->status()->name() + " ";
        return all;
    }
    static Text labelOf(const Ref<ReelSymbol>& symbol)
    {
        // Works only while the content of the symbol is a clip, as it is for the art above.
        return as<RaraClip>(symbol->content())->currentHashFrameLabel();
    }

    // The first column, three times H1, occurs nowhere on the default strip, so a reel cannot show
    // this grid by chance.
    static constexpr const char* kGrid = "H1 H1 H1 | L1 L2 L3 | H2 L1 H1";
    Ref<Stage> stage = make<Stage>();
    Ref<SymbolBitmapRepository> repository = make<SymbolBitmapRepository>();
    Ref<SlotReelViewLayoutDefinition> layout = make<SlotReelViewLayoutDefinition>(Point(), 3, 3, 10, 8, 150, 120);
    Ref<SpinProperties> properties = make<SpinProperties>();
    Ref<SpinSpeedChanger> stopChanger = make<SpinSpeedChanger>();
    Ref<SlotReelView> reels;
    Ref<Object> self = make<Container>();
    std::string told;
};

} // namespace

TEST_F(Reels, AReelSpeedsUpBlursAndBouncesOntoTheResult)
{
    build(make<SlotReelView>());
    auto reel = reels->getReel(0);
    // The first drawing puts the top symbol at 0. After a spin it rests at 8, below the top
    // padding.
    EXPECT_EQ(reel->getReelSymbol(0)->y(), 0);
    reel->statusChanged()->add(self, [&] { told += reel->status()->name().str() + " "; });
    reel->resultBecameVisible()->add(self, [&] { told += "visible "; });
    reel->bounceStopStarted()->add(self, [&] { told += "bounce "; });
    reel->stopped()->add(self, [&] { told += "stopped "; });

    reels->startSpinAnimation();
    clock->advanceFrames(5);
    EXPECT_EQ(labelOf(reel->getReelSymbol(1)), "#Bitmap");
    clock->advanceFrames(30);
    EXPECT_EQ(labelOf(reel->getReelSymbol(1)), "#Blur");

    // The second before reel 1 keeps the events of reels 1 and 2 behind the whole bounce of reel
    // 0, so the order in the log is fixed.
    stopOn(kGrid, {0, 1000, 0});
    waitFor("bounce");
    double lowest = 0;
    int frames = waitUntil([&] {
        lowest = std::max(lowest, reel->getReelSymbol(0)->y());
        return reel->status() == ReelSpinningStatus::Stopped;
    });
    // The bounce lasts as long as its clip, 12 frames. The clip goes 65 - 50 = 15 pixels below its
    // start, which is added to the resting place at 8.
    EXPECT_EQ(frames, 12);
    EXPECT_NEAR(lowest, 8 + 15, 0.1);
    EXPECT_EQ(
        finish(), "ReadyToSpin SpinStarted Spinning StopRequested visible Stopping 0 bounce Stopped stopped 1 2 all ");
    EXPECT_EQ(shownOn(reels), kGrid);
    EXPECT_EQ(labelOf(reel->getReelSymbol(1)), "#Bitmap");
    EXPECT_NEAR(reel->getReelSymbol(0)->y(), 8, 0.01);
    // One spare symbol waits above the visible ones, a step of 128 higher: 8 - 128 = -120.
    EXPECT_NEAR(reel->topSymbol()->y(), -120, 0.01);
}

TEST_F(Reels, ReelsReadTheirStripsUpwards)
{
    // Notes what reel 1 gets: the names of symbols from its strip, and the lines of those that
    // come from the result. The line is one more than the last popped index, because the result is
    // taken from the bottom line upwards.
    struct Noting : AbstractReelSymbolDecorator {
        void decorate(Ref<ReelSymbol> symbol, int source, Ref<ResultStrip> result) override
        {
            if (symbol->reelNumber == 1 && source == ReelViewConstants::MODEL)
                passed += symbol->symbolId->symbolName.str() + " ";
            else if (symbol->reelNumber == 1)
                lines += std::to_string(result->lastPoppedResultIndex() + 1) + " ";
        }
        std::string passed, lines;
    };
    build(make<SlotReelView>());
    auto decorator = make<Noting>();
    reels->addReelSymbolDecorator(decorator);
    // This name belongs to no decorator here, so Noting must go on getting symbols.
    reels->removeReelSymbolDecorator("another");
    reels->startSpinAnimation();
    clock->advanceFrames(60);
    stopOn(kGrid);
    finish();
    EXPECT_NE(decorator->passed.find("H1 L3 L2 L1 H2 H1 "), std::string::npos) << decorator->passed;
    EXPECT_EQ(decorator->lines, "2 1 0 -1 ");

    reels->removeReelSymbolDecorator("");
    reels->startSpinAnimation();
    stopOn(kGrid);
    finish();
    // The log has not grown in the second spin, so the decorator is really gone.
    EXPECT_EQ(decorator->lines, "2 1 0 -1 ");
}

TEST_F(Reels, ReelsStopOnTheServersGridWithoutGaps)
{
    // One setup of the reels with the strip that its results are cut from. change() adjusts the
    // shared properties before the view is built.
    struct Machine {
        const char* what;
        const char* strip = "H1 H2 L1 L2 L3 L1 L2";
        std::function<void()> change = [] {};
        int lines = 3;
        bool hasBlanks = false;
    } machines[] = {
        {"a plain one"},
        {"strips of one symbol", "H1"},
        {"tall symbols", "T0 T1 T2 L1 T0 T1 T2 T0 T1 T2 H1"},
        {"symbols that overlap", "W W H1 W"},
        {"no plain symbol at all", "W"},
        {"one line", "H1 L1 L2", [] {}, 1},
        {"six lines", "T0 T1 T2 L1 H1", [] {}, 6},
        {"short lists of delays", "H1 L1 L2", [&] { properties->delaysAfterReelStart = listOf<int>({120}); }},
        {"no list of delays", "H1 L1 L2", [&] { properties->delaysAfterReelStart = nullptr; }},
        {"faster than a symbol a frame", "H1 L1 L2", [&] { properties->spinMaxSpeed = 500; }},
        {"a long pull upwards", "H1 L1 L2", [&] { properties->spinStartDuration = 1.5; }},
        {"a wild swing at the stop", "H1 L1 L2", [&] { stopChanger->easeParams = listOf<double>({14}); }},
        {"no way to stop", "H1 L1 L2", [&] { properties->spinSpeedChangers = nullptr; }},
        {"no speed", "H1 L1 L2", [&] { properties->spinMaxSpeed = 0; }},
        {"blanks", "H1 X L1 X L2 X", [&] { define(SymbolId::Empty); }, 3, true},
    };
    // By default the 15 machines share 300 spins: 300 / 15 + 1 = 21 for each. The added one keeps
    // the loop from being empty when LONG_RUN is small.
    int spins = (std::getenv("LONG_RUN") ? std::stoi(std::getenv("LONG_RUN")) : 300) / int(std::size(machines)) + 1;
    auto any = CollectionUtils::randomIndex;
    LogSetup::replace(LogLevel::Off, {});

    for (auto& machine : machines) {
        SCOPED_TRACE(machine.what);
        layout->lineCount = machine.lines;
        // Only the number of lines is set anew for each machine. What change() does stays for the
        // machines after it: the one with blanks still has no speed, no speed changers and no list
        // of delays.
        machine.change();
        build(machine.hasBlanks ? Ref<SlotReelView>(make<SlotReelView_MechanicalSlot>()) : make<SlotReelView>(),
            machine.strip);
        auto strip = make<ReelStrip>(symbolsOf(machine.strip));
        for (int spin = 0; spin < spins; ++spin) {
            auto columns = make<List<Text>>();
            while (columns->size() < 3) {
                auto column = make<SymbolList>();
                // A column is a piece of the strip from a random place, wrapped at its end: on H1
                // L1 L2 a start at 2 gives L2 H1 L1. Tall symbols may thus be cut by the edge of
                // the grid, but never within it.
                for (int line = any(strip->length()); column->size() < machine.lines; ++line)
                    column->push(strip->getSymbolAt(strip->wrapIndex(line)));
                columns->push(CollectionUtils::join(column, " "));
            }
            Text grid = CollectionUtils::join(columns, " | ");

            // The result comes in one of the first 50 frames, perhaps before the reels have got up
            // to speed. The second request follows up to 59 frames later, or in the same frame,
            // and may find reels that have stopped already.
            int resultAt = any(50), quickStopAt = resultAt + any(60), frame = 0;
            turn([&] { reels->startSpinAnimation(); });
            waitUntil([&] {
                // Each fifth spin gives only one delay for three reels.
                if (frame == resultAt)
                    turn([&] { stopOn(grid, spin % 5 ? std::vector{any(200), 150, 150} : std::vector{100}); });
                // The middle delay is 0 or -1, so both kinds of early stop are tried.
                if (frame++ == quickStopAt)
                    turn([&] { stopOn(grid, {0, -any(2), 0}); });
                EXPECT_EQ(flawOf(reels, layout), "") << "in frame " << frame << " of spin " << spin;
                // A flaw ends the wait too, so the test fails with the first bad frame and not
                // with a message for each later one.
                return told.ends_with("all ") || HasFailure();
            });
            // Reels may stop in any order, because some have more symbols to show before they can stop.
            ASSERT_TRUE(std::ranges::is_permutation(std::exchange(told, ""), std::string("0 1 2 all ")));
            ASSERT_EQ(shownOn(reels), grid.str());
            ASSERT_FALSE(HasFailure());
        }
        // The old view must go before the next machine changes the layout and the properties that
        // both share.
        reels->destroy();
    }
}

TEST_F(Reels, SymbolsAreFreedWhenTheyLeaveTheReels)
{
    build(make<SlotReelView>());
    auto livingAfter = [&](int spins) {
        while (spins-- > 0) {
            turn([&] { reels->startSpinAnimation(); });
            clock->advanceFrames(60);
            turn([&] { stopOn(kGrid); });
            finish();
        }
        return Lives::count();
    };
    // The first spins fill whatever is kept for later use. The 20 spins after them put 20 * 9 =
    // 180 symbols of results on the reels, so a leak of these would go far beyond the 30 objects
    // allowed.
    int few = livingAfter(3);
    EXPECT_NEAR(livingAfter(20), few, 30);
}

TEST_F(Reels, AGridOfAWrongSizeIsCutOrFilled)
{
    // The strip holds only L1, so each L1 in the expected text is a cell that was filled. Reels
    // and lines beyond the third are dropped, and "none" is filled like a missing cell.
    for (auto [grid, shown] :
        {std::pair{"H1 H1 H1 H2 | H2 H2 H2 H1 | H1 H2 H1 H2 | H1 H1 H1 H1", "H1 H1 H1 | H2 H2 H2 | H1 H2 H1"},
            {"H1 H2 | H2 H1", "H1 H2 L1 | H2 H1 L1 | L1 L1 L1"},
            {"H1 H1 H1 | H2 | H1 H2", "H1 H1 H1 | H2 L1 L1 | H1 H2 L1"},
            {"H1 H1 H1 | H2 none H2 | H1 H2 H1", "H1 H1 H1 | H2 L1 H2 | H1 H2 H1"}}) {
        build(make<SlotReelView>(), "L1");
        reels->startSpinAnimation();
        stopOn(grid);
        EXPECT_EQ(finish(), "0 1 2 all ");
        EXPECT_EQ(shownOn(reels), shown);
        EXPECT_NE(logged().find("The result has"), std::string::npos);
    }
}

TEST_F(Reels, StripsCanBeReplacedDuringASpin)
{
    build(make<SlotReelView>(), "H1 H2 H1 H2 H1 H2 H1 H2 H1 H2 H1 H2 H1 H2 H1 H2 H1 H2 H1 H2");
    reels->startSpinAnimation();
    clock->advanceFrames(20);
    // The old strips have no L1 and the broken ones would bring L2, so the last check can tell
    // which strips are in use.
    reels->changeStrips(stripsOf("L1 L1"));
    auto broken = stripsOf("L2");
    broken->getStrip(2)->clear();
    // One empty strip makes the reels refuse the whole collection: reels 0 and 1 must not take
    // their L2 either. A null collection throws instead of being logged.
    reels->changeStrips(broken);
    EXPECT_NE(logged().find("have no symbols for reel 2"), std::string::npos);
    EXPECT_THROW(reels->changeStrips(nullptr), Error);
    clock->advanceFrames(40);
    EXPECT_EQ(shownOn(reels), "L1 L1 L1 | L1 L1 L1 | L1 L1 L1");
}

TEST_F(Reels, AResultThatBeginsInsideATallSymbolIsShownWithoutASpin)
{
    build(make<SlotReelView>());
    const char* grid = "T2 H1 T0 | T1 T2 L1 | L1 T0 T1";
    reels->setResult(resultOf(grid));
    EXPECT_EQ(shownOn(reels), grid);
    EXPECT_EQ(reels->getReelSymbol(0, 0)->y(), 0);
    // The visible part begins with T2, so T1 and T0 are added above it to make the tall symbol
    // whole, and T0 becomes the top symbol.
    EXPECT_EQ(reels->getReel(0)->topSymbol()->symbolId->symbolName, "T0");
    EXPECT_EQ(flawOf(reels, layout), "");
}

TEST_F(Reels, AtTheEdgesOfReelsWithBlanksSymbolsAndBlanksTakeTurns)
{
    define(SymbolId::Empty);
    // A column that ends in blanks gets symbols around it, and one that ends in symbols gets
    // blanks. One is added at each end, and the call returns 1 in both cases.
    for (auto [column, padded] : {std::pair{"X L1 X", "H1 X L1 X H1"}, {"L1 X L2", "X L1 X L2 X"}}) {
        auto symbols = symbolsOf(column);
        EXPECT_EQ(SymbolBridgeUtils::padSymbolsAboveAndBelow(symbols, symbolsOf("X H1"), repository), 1);
        EXPECT_EQ(CollectionUtils::join(symbols, " "), padded);
    }
}

TEST_F(Reels, MechanicalReelsAlternateSymbolsAndBlanks)
{
    define(SymbolId::Empty);
    build(make<SlotReelView_MechanicalSlot>(), "H1 X L1 X L2 X");
    // The result arrives after 20 to 39 frames, so that it meets the reels at many different
    // points between a symbol and a blank.
    for (int frames = 20; frames < 40; ++frames) {
        reels->startSpinAnimation();
        int frame = 0;
        waitUntil([&] {
            if (frame++ == frames)
                stopOn("X H1 X | L1 X L2 | X L1 X");
            // A column of three alternates if blanks are at both ends or in the middle, but not
            // both. "X H1 X" and "L1 X L2" pass. "X X X" fulfils both conditions and "H1 L1 L2"
            // neither, so they fail.
            for (auto& column : Text(shownOn(reels)).split(" | "))
                EXPECT_TRUE((column.startsWith("X ") && column.endsWith(" X")) != column.contains(" X "))
                    << column.view();
            return told.ends_with("all ") || HasFailure();
        });
        // Without this the next spin would find the old "all " and end its wait at once.
        told = "";
    }
}

TEST_F(Reels, GroupsStartByTheirNumbersAndStopInTheirOrder)
{
    properties->delaysAfterReelStart = listOf<int>({100, 100, 100});
    build(make<SlotReelView>());
    // A group is made of reels, so a whole view is refused.
    EXPECT_THROW(make<ReelsGroup>(Rest{reels}), Error);
    // Reels 1 and 2 form the first group and reel 0 the second. The start ignores this order and
    // begins with reel 0, but the stop follows it.
    reels->setReelGroups(listOf<Ref<ReelsGroup>>(
        {make<ReelsGroup>(Rest{reels->getReel(1), reels->getReel(2)}), make<ReelsGroup>(Rest{reels->getReel(0)})}));
    reels->drawSymbolsForFirstTime();
    // The reels of a group share their place on the strip, so after the new drawing they show the
    // same symbol on the same line.
    EXPECT_EQ(reels->getReelSymbol(1, 0)->symbolId, reels->getReelSymbol(2, 0)->symbolId);

    reels->startSpinAnimation();
    clock->advanceFrames(5);
    EXPECT_EQ(statuses(), "SpinStarted ReadyToSpin ReadyToSpin ");
    // 100 ms are 6 frames, so the second group starts exactly now.
    clock->advanceFrames(1);
    EXPECT_EQ(statuses(), "SpinStarted SpinStarted SpinStarted ");
    clock->advanceFrames(30);
    stopOn(kGrid, {1000, 200, 5000});
    // The group waits for the delay of reel 1, and 200 ms are 12 frames. The 5000 ms of reel 2
    // have no effect, because it stops with its group.
    EXPECT_EQ(waitUntil([&] { return statuses().contains("StopRequested"); }), 12);
    EXPECT_EQ(statuses(), "Spinning StopRequested StopRequested ");
    EXPECT_EQ(finish(), "1 2 0 all ");
    EXPECT_EQ(shownOn(reels), kGrid);
}

TEST_F(Reels, ReelsOfAGroupStayAligned)
{
    build(make<SlotReelView>());
    reels->setReelGroups(listOf<Ref<ReelsGroup>>(
        {make<ReelsGroup>(Rest{reels->getReel(0), reels->getReel(1)}), make<ReelsGroup>(Rest{reels->getReel(2)})}));
    // Reel 0 begins inside a tall symbol and needs two cells more above the grid, while reel 1
    // begins with a plain symbol. The group must still keep both at the same height and the same
    // place on the strip.
    reels->setResult(resultOf("T2 H1 H2 | H1 H2 L1 | L1 L2 L3"));
    reels->startSpinAnimation();
    for (int frame = 0; frame < 60; ++frame, clock->advanceFrames()) {
        auto left = reels->getReel(0)->topSymbol(), right = reels->getReel(1)->topSymbol();
        ASSERT_EQ(std::pair(left->y(), left->stripIndex), std::pair(right->y(), right->stripIndex)) << frame;
        ASSERT_EQ(flawOf(reels, layout), "") << frame;
    }
}

TEST_F(Reels, ASecondRequestStopsTheReelsAtOnce)
{
    build(make<SlotReelView>());
    // A second request with ordinary delays stops the first reel at once and leaves the others
    // waiting. One delay below zero stops them all.
    for (auto [delays, after] : {std::pair{std::vector{900, 900, 900}, "StopRequested Spinning Spinning "},
             {std::vector{900, -1, 900}, "StopRequested StopRequested StopRequested "}}) {
        reels->startSpinAnimation();
        stopOn(kGrid, {5000, 5000, 5000});
        // Half a second is far less than the first delays of 5000 ms, so only the second request
        // can cause the change that is read right after it, before another frame.
        clock->advanceFrames(30);
        stopOn(kGrid, delays);
        EXPECT_EQ(statuses(), after);
        EXPECT_EQ(finish(), "0 1 2 all ");
    }
}

TEST_F(Reels, LockedReelsKeepTheirSymbolsAndTheSpinEndsEvenWhenAllAre)
{
    build(make<SlotReelView>(), "L3");
    // The spins build on each other: in the last one reel 1 is locked and still shows L1 L2 L3
    // from the spin before. The strip has only L3, so a locked reel that took the result would be
    // seen.
    struct {
        std::vector<int> locked;
        int delay;
        const char *told, *shown;
    } spins[] = {
        {{0, 1, 2}, 0, "all ", "L3 L3 L3 | L3 L3 L3 | L3 L3 L3"},
        {{0, 1, 2}, -1, "all ", "L3 L3 L3 | L3 L3 L3 | L3 L3 L3"},
        {{0, 2}, 100, "1 all ", "L3 L3 L3 | L1 L2 L3 | L3 L3 L3"},
        {{1, 2}, -1, "0 all ", "H1 H1 H1 | L1 L2 L3 | L3 L3 L3"},
    };
    for (auto& spin : spins) {
        // No groups were set, so each reel is a group with its own number, and the count serves as
        // true or false.
        for (auto group : reels->reelGroups())
            group->locked = std::ranges::count(spin.locked, group->ownerGroupNumber());
        reels->startSpinAnimation();
        clock->advanceFrames(30);
        stopOn(kGrid, {0, spin.delay, 0});
        // The repeated request must not make the spin end twice, not even when there is no reel
        // left to stop.
        stopOn(kGrid, {0, spin.delay, 0});
        EXPECT_EQ(finish(), spin.told);
        EXPECT_EQ(shownOn(reels), spin.shown);
    }
}

TEST_F(Reels, AReelStopsOnceEvenIfAScriptDelaysIt)
{
    build(make<SlotReelView>());
    auto held = make<List<Ref<Array>>>();
    // The aspect keeps the arguments of each call and replaces the stop, so the reels go on
    // spinning until the test releases them.
    ScriptingUtils::registerAspect("SlotReelView.stopWithSpeedChangers", {self, [held](Ref<AspectJoinPoint> point) {
                                                                              held->push(point->data().as<Array>());
                                                                              point->setReplacedData(true);
                                                                          }});
    // Runs the kept calls, each with its function and its group. They are never removed from the
    // list, so each frame of the wait asks the same groups to stop again. The copy keeps the loop
    // valid if a call adds another one.
    auto release = [&] {
        for (auto call : held->copy())
            call[1].to<Function<void(Ref<ReelsGroup>)>>()(call[2].as<ReelsGroup>());
    };
    reels->startSpinAnimation();
    stopOn(kGrid);
    stopOn(kGrid);
    clock->advanceFrames(60);
    EXPECT_EQ(told, "");
    waitUntil([&] { return release(), told.ends_with("all "); });
    EXPECT_EQ(told, "0 1 2 all ");
    EXPECT_EQ(shownOn(reels), kGrid);
}

TEST_F(Reels, ReelsWithButtonsCanBeStoppedEarly)
{
    auto withButtons = make<SlotReelView_MechanicalSlot_StopReelButtons>();
    build(withButtons);
    reels->startSpinAnimation();
    // The button is pressed before there is a result. This request must not be remembered, or reel
    // 2 would stop early as well.
    withButtons->stopUpToReel(2);
    clock->advanceFrames(30);
    stopOn(kGrid, {3000, 3000, 3000});
    withButtons->stopUpToReel(1);
    // 90 frames are 1500 ms, half of the first delay, so reels 0 and 1 can have stopped only
    // through the button. Reel 2 still waits for its delay.
    clock->advanceFrames(90);
    EXPECT_EQ(statuses(), "Stopped Stopped Spinning ");
    EXPECT_EQ(finish(), "0 1 2 all ");
}

TEST_F(Reels, TheCellsOfAGridStopOneByOne)
{
    auto grid = make<GridSlotReelView>();
    build(grid, "L3");
    ScriptingUtils::registerAspect("GridSlotReelView.shouldSpinReel",
        {self, [](Ref<AspectJoinPoint> point) { point->setReplacedData(point->data().as<Array>()[1] != Value(7)); }});
    grid->reelLocationStopping()->add(
        self, [&](Ref<SymbolLocation> cell) { told += std::to_string(cell->line) + "@"; });
    // Each cell is a reel of its own: 2 * 160 = 320 and 1 * 128 = 128.
    EXPECT_EQ(GuiUtils::location(grid->getReelAt(2, 1)->component()), (Point{320, 128}));
    // The cells have to be stopped one by one with stopGridSymbol(), so a request for whole reels
    // is refused.
    EXPECT_THROW(grid->stopReels(nullptr), Error);

    grid->startSpinAnimation();
    for (int reel = 0; reel < 3; ++reel)
        for (int line : {2, 0, 1}) {
            clock->advanceFrames(10);
            grid->stopGridSymbol(reel, line, resultOf(kGrid));
        }
    EXPECT_EQ(finish(), "2@0 0@0 1@0 2@1 0@1 1@1 2@2 0@2 all ");
    EXPECT_EQ(shownOn(grid), "H1 H1 H1 | L1 L2 L3 | H2 L3 H1");
}

TEST_F(Reels, ASymbolIsHighlightedAfterItsStopAnimation)
{
    auto symbol = make<ReelSymbol>(repository->getSymbolDefinition("H1"), 0, 0, layout);
    stage->addChild(symbol);
    for (bool isCalledOff : {false, true}) {
        symbol->playStopWhenAnticipationPossible();
        // The highlight is asked for while the stop animation still plays, so it has to wait until
        // the clip tells that it is complete. If it is called off before that, the symbol stays on
        // its stop animation.
        symbol->gotoAnticipation();
        if (isCalledOff)
            symbol->stopAnticipation();
        clock->advanceFrames(2);
        EXPECT_EQ(labelOf(symbol), "#StopWhenAnticipationPossible");
        clock->advanceFrames(4);
        EXPECT_EQ(labelOf(symbol), isCalledOff ? "#StopWhenAnticipationPossible" : "#Anticipation");
        symbol->stopAnticipation();
        EXPECT_EQ(labelOf(symbol), isCalledOff ? "#StopWhenAnticipationPossible" : "#Bitmap");
        // A new content replaces the old one, so nothing piles up below it.
        EXPECT_EQ(symbol->numChildren(), 1);
    }
}

TEST_F(Reels, OnlySymbolsThatKeepToTheirCellAreFillers)
{
    for (auto [name, isPlain] : {std::pair{"H1", true}, {"T1", false}, {"W", false}}) {
        // The copy belongs to another symbol, yet it stays as plain or not plain as its original.
        // T1 is part of a tall symbol and W covers its neighbours, so neither can serve as a
        // filler.
        auto copy = repository->getSymbolDefinition(name)->clone(SymbolId::Swappable1);
        EXPECT_EQ(copy->isVisuallyPlainSymbol(), isPlain) << name;
        EXPECT_EQ(copy->toString(), "X1");
    }
    EXPECT_THROW(repository->getSymbolDefinitionById(SymbolId::High9), Error);
}

TEST_F(Reels, ACurvedReelShapesItsSymbolsByHowFarDownTheyAre)
{
    auto symbol = make<ReelSymbol>(repository->getSymbolDefinition("H1"), 0, 0, layout);
    symbol->setSpin3D(make<ReelSpin3D>(GuiUtils::createClip("Curve"), 0));
    // The frames of Curve are not sorted by height: 10, 5, 20. At 5.9 the symbol gets the x of the
    // frame at 5, and at 20 that of the frame at 20.
    for (auto [y, x] : {std::pair{0., 0}, {5.9, 2}, {20., 3}, {10., 2}, {400., 2}}) {
        symbol->setY(y);
        EXPECT_EQ(symbol->x(), x) << y;
    }
}

TEST_F(Reels, TheArtDefinesTheSizeAndPlaceOfTheReels)
{
    auto frameOf = [&](const char* clip, int reelCount = 3) {
        return make<ReelsFrameView>(
            GuiUtils::createClip(clip), reelCount, 3, nullptr, make<SlotReelView>(), properties);
    };
    auto frame = frameOf("Frame");
    // The placeholder lies at 40 and the lines are 130 - 120 = 10 apart, so the reels begin this
    // padding higher, at 30.
    EXPECT_EQ(frame->definition()->location, (Point{30, 30}));
    EXPECT_EQ(frame->definition()->getSymbolBounds(2, 1), (Rectangle{320, 140, 150, 120}));
    // Three cells and two paddings are 470 wide and 380 high. Half of this, with the top padding
    // of 10, gives 235 and 200.
    EXPECT_EQ(frame->definition()->getMiddlePoint(), (Point{235, 200}));
    frame->slotReelView()->component()->setName("reels");
    // The reels take the place of the placeholder, and an overlay lies right above the reels and
    // another above the dimmer. The bezel must stay on top.
    EXPECT_EQ(
        CollectionUtils::join(CollectionUtils::mapToStringProperty(listOf(frame->view()->children()), "name"), " "),
        "back reels reelsOverlay dimmer dimmerOverlay bezel");

    auto dimmer = frame->getDimmer();
    EXPECT_FALSE(dimmer->visible());
    frame->installDimmer();
    frame->uninstallDimmer(0.5);
    clock->advance(250);
    // The dimmer is wanted again halfway through fading out. The end of the old fade must not hide
    // it afterwards.
    frame->installDimmer(0.5);
    clock->advance(1000);
    EXPECT_TRUE(dimmer->visible() && dimmer->alpha() == 1);

    auto curved = frameOf("CurvedFrame", 2)->definition();
    EXPECT_EQ(curved->location, (Point{30, 40}));
    EXPECT_EQ(curved->getSymbolBounds(1, 1), (Rectangle{160, 120, 150, 120}));
    EXPECT_TRUE(is<ReelSpin3D>(curved->spin3D[0]) && is<ReelSpin3DEmpty>(curved->spin3D[1]));

    // The first cell of the second line is named after the number of reels. Cells has symbol3 but
    // no symbol5, so it fits three reels and not five.
    EXPECT_THROW(frameOf("Frame", 5), Error);
    EXPECT_THROW(frameOf("Symbol"), Error);
    EXPECT_THROW(frameOf("OldFrame"), Error);
}

TEST_F(Reels, CellsAreSortedByReelOrByLine)
{
    auto cells = make<SymbolLocations>();
    for (auto [reel, line] : {std::pair{0, 0}, {0, 2}, {1, 1}, {0, 1}})
        cells->push(make<SymbolLocation>(reel, line));
    auto order = [&] {
        std::string text;
        for (auto cell : cells)
            text += std::to_string(cell->reel) + std::to_string(cell->line) + " ";
        return text;
    };
    // Without an order for the lines the list stays as it was, with 11 still before 01.
    SymbolLocationsUtils::sortByReel(cells, SortOrder::ASCENDING, nullptr);
    EXPECT_EQ(order(), "00 02 11 01 ");
    SymbolLocationsUtils::sortByReel(cells, SortOrder::ASCENDING, SortOrder::DESCENDING);
    EXPECT_EQ(order(), "02 01 00 11 ");
    // Lines come first here, and the second order sorts the reels within a line: 11 before 01.
    SymbolLocationsUtils::sortByLine(cells, SortOrder::ASCENDING, SortOrder::DESCENDING);
    EXPECT_EQ(order(), "00 11 01 02 ");
}
