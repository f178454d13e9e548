// Tests how a win is presented on a machine that has no presentation of its own.

#include "tests/journeys/SpinJourney.h"

#include "Brand.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "data/slot/FreeSpinsData.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "runtime/Context.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/vibration/VibrationService.h"
#include "tests/client/starpak/SamplePackage.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/flow/FreeSpinsHandlerDefault.h"
#include "v00/ui/slot/flow/GameMetaFeature.h"
#include "v00/ui/slot/flow/RegularSpinHandlerDefault.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/reels/painters/HighlightWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/ShowcaseWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/ToggleWinFeaturePainter.h"
#include "v00/ui/slot/reels/painters/WinDisplayHelper.h"
#include "v00/ui/slot/reels/painters/paintHandlers/AbstractPayoutShoggleAnimationFactoryTask.h"
#include "v00/ui/slot/reels/painters/paintHandlers/PayoutShoggleTask.h"
#include "v00/ui/slot/win/SlotVibrationHelper.h"
#include "v00/ui/slot/win/WinningResultDisplayManager.h"

namespace {

// Runs a flow handler by itself on a room that has already come to rest. stopOn() gets a result
// from a normal spin, attaches listeners to the room's signals and places the handler in a context
// made from the room's context. A test then calls onSpinEnded() or plays a sequence, and compares
// the words in `heard` with the expected order.
struct WinFlowJourney : SpinJourney {
    // Makes a spin with this result, and waits until nothing moves any more.
    void stopOn(const std::string& wish)
    {
        sitDownAt("Fish");
        spin(wish);
        waitUntilAtRest();
        // The room has presented this result itself. Its animations are stopped before the
        // listeners are added, so that `heard` contains nothing of that presentation.
        turn([] { room()->stopWinAnimations(); });
        auto signals = room()->signals();
        signals->spinResultCheckStarted()->add(clock, [this] { heard += "check "; });
        signals->cancellableTasksStarting()->add(clock, [this](bool isWin) { heard += isWin ? "win " : "loss "; });
        signals->winDisplayStarting()->add(clock, [this] { heard += "show "; });
        signals->symbolShowcaseStarted()->add(
            clock, [this](Ref<SymbolId> symbol) { heard += symbol->symbolName.str() + " "; });
        signals->winDisplayStopped()->add(
            clock, [this](Ref<WinDisplayStopReason> why) { heard += why->name().str() + " "; });
        // This is the only word without a space after it. So a run that came to its end is
        // recognised by ends_with("end"), while an interrupted one ends with a space.
        signals->spinResultCheckEnded()->add(clock, [this] { heard += "end"; });

        // The handler can only be used once its context is built. The room's context is passed in,
        // so the handler works with the objects of the room where the player sits.
        context = make<Context>(room()->context());
        context->add(flow);
        context->build();
    }
    void TearDown() override
    {
        turn([this] {
            // The handler is destroyed before its context, and both before the base class ends the
            // game. The context is null in tests that only sit down and never call stopOn().
            flow->destroy();
            if (context)
                context->destroy();
        });
        SpinJourney::TearDown();
    }
    void runFlow()
    {
        // Without this, the "end" of an earlier run would satisfy the wait below at once.
        heard.clear();
        turn([this] { flow->onSpinEnded(); });
        waitUntil("the end of the presentation", [this] { return heard.ends_with("end"); });
    }

    static Ref<ISlotReelsManager> reels() { return room()->slotReelsManager(); }
    static Ref<SpinResult> result() { return room()->currentRoomState()->getCurrentSpinResult(); }
    // The painters put their cells into one container, which is the first child of the layer. So
    // this may only be called while something is painted.
    static Ref<Container> painted() { return as<Container>(reels()->getWinPaintLayer()->getChildAt(0)); }
    // Checks the three traces that a presentation can leave behind: painted cells, the dimmer, and
    // symbols that were hidden below their painted copies.
    static void expectPlainReels()
    {
        EXPECT_EQ(reels()->getWinPaintLayer()->numChildren(), 0);
        EXPECT_FALSE(reels()->reelsFrameView()->getDimmer()->visible());
        for (auto symbol : reels()->getReelSymbols())
            EXPECT_TRUE(symbol->visible());
    }

    // Exists from the start, so that TearDown() can destroy it in every test. The test with
    // scripts puts another handler in its place before any context contains it.
    Ref<RegularSpinHandlerDefault> flow = make<RegularSpinHandlerDefault>();
    Ref<Context> context;
    std::string heard;
};

// Counts how often a payout is to be shown, and answers with a task that does nothing, so that a
// round through the payouts takes no time of its own.
struct InstantPayouts : AbstractPayoutShoggleAnimationFactoryTask {
    Ref<ITask> createAnimationTask(Ref<PayoutShoggleTask>, int) override { return ++shown, make<NoOpTask>(); }
    int shown = 0;
};

// Takes the place of the device and keeps each pattern in the order of the calls.
struct Vibrator : MuteVibrationService {
    void vibrate(Ref<List<int>> pattern) override { felt.push_back(pattern->items()); }
    std::vector<std::vector<int>> felt;
};

struct WinClips : Object, virtual IHighlighterFactory {
    Object* object() const override { return Object::object(); }
    Ref<RaraClip> createHighlighter(Ref<ReelSymbolDefinition> definition) override
    {
        return definition->createClip("#Win", true);
    }
};

// Gives the order of the cells by their index in the payout, from back to front. Index 1 comes
// last, which is why the test below looks for the amount at getSymbolLocation(1).
struct TwoBackReelsPainter : ToggleWinFeaturePainter {
    using ToggleWinFeaturePainter::ToggleWinFeaturePainter;
    Ref<List<int>> createZOrder() override { return make<List<int>>(std::vector{2, 0, 1}); }
};

} // namespace

TEST_F(WinFlowJourney, TheBestLineOfEachSymbolIsShownFirst)
{
    stopOn(kThreeLines);
    turn([this] { flow->onSpinEnded(); });
    pictures("the shared show of a win", 16, 300);
    waitUntil("the end of the presentation", [this] { return heard.ends_with("end"); });
    // Each symbol is heard once, and the sequence reports its completion before the check of the
    // result ends.
    EXPECT_EQ(heard, "check win show H1 L2 L1 SequenceCompleted end");
    expectPlainReels();
    EXPECT_TRUE(canSpin());

    heard.clear();
    turn([this] { flow->onSpinEnded(); });
    wait(300);
    // After 300 ms the first symbol is still on show. Clearing must cancel the sequence, and the
    // long wait after it would reveal a step that goes on regardless: L2, L1 or "end" would appear
    // in `heard`.
    turn([this] { flow->clearPreviousSpin(); });
    wait(5000);
    EXPECT_EQ(heard, "check win show H1 SequenceCanceled ");
    expectPlainReels();
}

// Lets one step after another throw. Each time the flow must still signal its end, as runFlow()
// waits for it, and leave the room idle with plain reels.
TEST_F(WinFlowJourney, TheControlsReturnWhicheverStepFails)
{
    stopOn(kThreeLines);
    expectError("out of order");
    Text failing;
    int failures = 0;
    for (Text step : {"RegularSpinHandlerBase.beforeFlowStart", "RegularSpinHandlerBase.isWinSpin",
             "RegularSpinHandlerBase.tickupSlotViewsWithWinAmount", "ReelSymbolDefinition.getWinToggleBitmap",
             "RegularSpinHandler.beforeExecutingCancellableTasks"}) {
        SCOPED_TRACE(step.str());
        failures = 0;
        // The step is captured by value, because the loop variable changes while the hook may
        // still be called in later rounds. Comparing it with `failing` makes sure that only the
        // step under test throws.
        onHook(step, [&, step](auto) {
            if (step == failing)
                throw Error(Text("out of order ") + ++failures);
        });
        failing = step;
        runFlow();
        failing = nullptr;
        // Proves that the hook was reached. Otherwise a step that was renamed or is no longer
        // called would pass without testing anything.
        EXPECT_GT(failures, 0);
        EXPECT_TRUE(canSpin());
        EXPECT_EQ(room()->gameState()->name(), "Idle");
        expectPlainReels();
    }
}

TEST_F(WinFlowJourney, AFeatureThatCannotBeShownDoesNotBlockTheOthers)
{
    sitDownAt("Fish");
    expectError("GameMetaFeature");
    int shown = 0;
    // Element 2 of the hook's data is the list of features before the step, but the task sequence
    // after it. The null entry can't become a task, yet the other five must.
    onHook("SpinHandlerBase.addGameFeaturesTasks",
        [](auto point) { point->data().template as<Array>()[2].template as<ListBase>()->setValueAt(1, nullptr); });
    onHook("SpinHandlerBase.addGameFeaturesTasks.after",
        [&](auto point) { shown = point->data().template as<Array>()[2].template as<TaskSequence>()->numTasks(); });
    spin("loss");
    waitUntilAtRest();
    EXPECT_EQ(shown, 5);
}

// The handler remembers during a spin which features were dealt with. There are six: the five
// named below and a last one. The calls add 2, 1 and 0 tasks, and the call without a list adds
// what remains.
TEST_F(WinFlowJourney, AScriptCanDivideTheFeaturesBetweenSequences)
{
    stopOn("loss");
    int added = 0;
    bool postpones = false, replaces = false;
    onHook("SpinHandlerBase.addGameFeaturesTasks", [&](auto point) {
        // The flags are reset as they are read, so each affects just the next call. Shortening the
        // list to one entry postpones CashRace, whereas halting the step counts PlayerJourney as
        // done by the script.
        if (std::exchange(postpones, false))
            point->data().template as<Array>()[2].template as<ListBase>()->resize(1);
        point->setHaltExecution(std::exchange(replaces, false));
    });
    onHook("SpinHandlerBase.addGameFeaturesTasks.after",
        [&](auto point) { added += point->data().template as<Array>()[2].template as<TaskSequence>()->numTasks(); });
    auto add = [&](Value features) {
        added = 0;
        // Calls the method by its name through the class, as a script would, so that the hooks run
        // and count the tasks in `added`.
        flow->classOf()
            .member("addGameFeaturesTasks")
            .call(flow.get(), std::array{Value(make<TaskSequence>()), features});
        return added;
    };
    using Feature = GameMetaFeature;
    // The calls must be made after the new result has arrived and before the game presents it,
    // since the features are shared out anew for each spin.
    room()->signals()->spinResultArrived()->addOnce(clock, [&] {
        EXPECT_EQ(add(listOf<Feature>(arrayOf(Feature::FireJackpot, Feature::LingoJackpot))), 2);
        postpones = true;
        EXPECT_EQ(add(listOf<Feature>(arrayOf(Feature::RaraJackpot, Feature::CashRace))), 1);
        replaces = true;
        EXPECT_EQ(add(listOf<Feature>(arrayOf(Feature::PlayerJourney))), 0);
        EXPECT_EQ(add(nullptr), 2) << "the last one, and the one that was postponed";
    });
    added = 0;
    spin("loss");
    waitUntilAtRest();
    // The 2 is left from the last call of add(). If the game's own presentation added a feature
    // again, the hook would raise the sum.
    EXPECT_EQ(added, 2) << "the game itself must not show them again";
}

// The payout has no cells, so its painter fails. The function added after it must still run, and
// the sequence must complete, all within the same turn: nothing is waited for before `heard` is
// compared.
TEST_F(WinFlowJourney, AFailingPresentationEndsAndRemovesItsDimmer)
{
    stopOn("loss");
    expectError("Did not find any matching reel");
    turn([this] {
        auto display = flow->createWinDisplayHelper();
        display->installAnimatedPainter(make<PayoutSpinResultFeature>(), true);
        display->addCompleteFunction({clock, [this] { heard += "on "; }});
        flow->winDisplayManager->play(display->getSequence());
    });
    EXPECT_EQ(heard, "show on SequenceCompleted ");
    expectPlainReels();
}

TEST_F(WinFlowJourney, AWinIsCountedUpWithoutADurationInTheArt)
{
    sitDownAt("Fish");
    expectError("Unknown tickup duration for Win Scale : Medium");
    // An empty record takes the place of the configuration, so no duration can be found in it and
    // the handler has to fall back on its own.
    onHook("GenericWinConfiguration.getConfigurationByWinScale",
        [](auto point) { point->setReplacedData(make<Record>()); });
    spin("Medium");
    wait(1000);
    // After one second the label should show about half of the win, with a tolerance of a tenth.
    // For a win of 1000 it must be between 400 and 600, so counting takes about two seconds.
    EXPECT_NEAR(numberOf(kWinLabel), lastWin() / 2, lastWin() / 10);
    waitUntilAtRest();
    EXPECT_EQ(numberOf(kWinLabel), lastWin());
}

TEST_F(WinFlowJourney, AShowcaseAnimatesItsCellsWithTheMiddleOneOnTop)
{
    stopOn(kThreeLines);
    auto painter = make<ShowcaseWinFeaturePainter>(reels(), result(), result()->getPayoutSpinResultFeatures()->first());
    turn([&] { painter->execute(); });
    wait(700);
    std::vector<std::pair<int, int>> reelsAndSizes;
    // Turns each cell into its reel and its size in percent. Dividing by the x of reel 1 gives the
    // index of the reel, and a scale of 1.6 becomes 160. The order is that of the children, where
    // the last one is on top.
    for (auto& cell : painted()->children())
        reelsAndSizes.emplace_back(
            toInt32(cell->x() / reels()->definition()->getReelX(1)), std::lround(cell->scaleX() * 100));
    EXPECT_EQ(reelsAndSizes, (decltype(reelsAndSizes){{0, 120}, {4, 120}, {1, 120}, {3, 120}, {2, 160}}));
    // The painter was executed without a sequence, so the test has to cancel it to get the layer
    // emptied.
    turn([&] { painter->cancel(); });
    expectPlainReels();
}

TEST_F(WinFlowJourney, AllCellsAreShownAndOneOfThemHasTheAmount)
{
    stopOn("loss");
    auto payout = make<PayoutSpinResultFeature>();
    payout->winAmount = 1234567;
    for (int reel : {0, 3, 4})
        payout->symbolLocations->push(make<SymbolLocation>(reel, 2));
    auto painter = make<TwoBackReelsPainter>(reels(), result(), false, false, 500, payout);
    turn([&] { painter->execute(); });
    // Three cells and the amount. This must hold before the child with index 3 is used below.
    ASSERT_EQ(painted()->numChildren(), 4);
    auto amount = painted()->getChildAt(3);
    EXPECT_TRUE(reels()->getSymbolBoundsAtLocation(payout->getSymbolLocation(1)).contains({amount->x(), amount->y()}));
    EXPECT_TRUE(sees("'1,234,567"));
    // Nothing cancels this painter. It has to remove its cells by itself when its time is over.
    wait(1500);
    expectPlainReels();
}

TEST_F(WinFlowJourney, EachWinningCellIsHighlightedOnce)
{
    // The rows are separated by line breaks. H1 fills the upper two rows of the first three reels,
    // which makes 2 * 3 = 6 cells, although more than two lines win and pass through them.
    stopOn("H1,H1,H1,L3,L5\nH1,H1,H1,L4,H5\nL1,L2,L3,L4,H4");
    ASSERT_GT(result()->getPayoutSpinResultFeatures()->size(), 2) << "some lines share cells";
    turn([this] {
        auto display = flow->createWinDisplayHelper();
        display->installHighlight(make<WinClips>());
        flow->winDisplayManager->play(display->getSequence());
    });
    EXPECT_EQ(painted()->numChildren(), 6);
    EXPECT_TRUE(reels()->reelsFrameView()->getDimmer()->visible());
    for (int reel = 0; reel < 5; ++reel)
        for (int line = 0; line < 3; ++line)
            EXPECT_EQ(reels()->getReelSymbolRL(reel, line)->visible(), reel > 2 || line > 1);
    waitUntil("the end of the presentation", [this] { return heard == "show SequenceCompleted "; });
    expectPlainReels();
}

TEST_F(WinFlowJourney, InMirtazThePlayerLearnsThatTheEnergyIsUsedUp)
{
    stopOn(kThreeLines);
    std::string lacking;
    onHook("InsufficientFundsHelper.showInsufficientFundsPopups", [&](auto point) {
        // The texts are joined, so a message that is shown twice would give "EnergyEnergy" and
        // fail. The round with enough energy comes first, while the string is still empty.
        lacking += point->data().template as<Array>()[1].toText().str();
        point->setReplacedData(nullptr);
    });
    auto usual = std::exchange(Brand::current, Brand::Mirtaz);
    // Static, because the registered function can outlive this test and must not refer to a local
    // variable.
    static bool hasEnergy;
    SharedMap::registerGet("Mirtaz.isBetPossibleByEnergy", [] { return hasEnergy; });
    for (bool has : {true, false}) {
        hasEnergy = has;
        runFlow();
        EXPECT_EQ(lacking, has ? "" : "Energy");
    }
    for (Text factory : {"createFireJackpotWinTask", "createChallengeWinTask"})
        EXPECT_TRUE(RaraUtils::getProperty(flow, factory).to<Ref<Callable>>()->call({}).as<NoOpTask>());
    // The brand is global and would affect later tests. So the checks above are EXPECTs, which
    // continue after a failure, and not ASSERTs, which would leave before this line.
    Brand::current = usual;
}

TEST_F(WinFlowJourney, ScriptsCanReplaceTheFlowAndUseItsSteps)
{
    sitDownAt("Buffalo");
    PackageWriter writer;
    writer.setVersion(14, 0, 0);
    // The imports use the full names from the class records, so the script follows if a class
    // moves. Regular logs its steps, and Free builds a win sequence of its own from the helper's
    // parts.
    writer.addScript("import " + RegularSpinHandlerDefault::record().name().str() + "; import "
            + FreeSpinsHandlerDefault::record().name().str() + R"(;
class Regular extends RegularSpinHandlerDefault {
    var log:Array = [];
    override function get toggleDelay() { log.push("delay"); return super.toggleDelay / 5; }
    override function performOnSpinStarted() { log.push("start"); }
    override function createWinTaskSequence() {
        var tasks = super.createWinTaskSequence();
        tasks.appendMethod(onShown);
        return tasks;
    }
    function onShown() { log.push(currentSpinResult.getPayoutSpinResultFeatures().length > 0); }
}
class Free extends FreeSpinsHandlerDefault {
    var wins:int = 0;
    override function get hasStartPopup() { return false; }
    override function createWinTaskSequence() {
        wins++;
        var display = createWinDisplayHelper();
        display.installMethod(updateSlotViewsWithWinAmount);
        display.installToggle(false, animateSymbolsInToggle(), toggleDisplayDuration);
        return display.getSequence();
    }
})",
        "flows.script");
    Ref<FreeSpinsHandlerDefault> free;
    turn([&] {
        // The library has to be registered first, as the classes are then created by name. Both
        // handlers share one context.
        RaraPakLibrary::registerLibrary(readWhole(writer, "flows.starpak"));
        flow = as<RegularSpinHandlerDefault>(RaraUtils::createInstance("Regular"));
        free = as<FreeSpinsHandlerDefault>(RaraUtils::createInstance("Free"));
        context = make<Context>(room()->context());
        context->add(flow);
        context->add(free);
        context->build();
    });
    // The room asks these hooks for its handlers, so from here on its own spins run through the
    // scripts.
    onHook("SlotRoomManagerBuffalo.regularSpinHandler", [&](auto point) { point->setReplacedData(flow); });
    onHook("SlotRoomManagerBuffalo.freeSpinsHandler", [&](auto point) { point->setReplacedData(free); });

    spin("Low");
    waitUntil("the presentation of the win",
        [&] { return RaraUtils::getProperty(flow, "log").toText() == "start,delay,true"; });

    beginSpin("freeSpins");
    prepare({"win"});
    // The board only appears after all free spins, so this needs more patience than a single spin.
    waitUntil("the total win of the free spins", [&] { return sees("board/winAmountLabel"); }, 10 * kPatience);
    EXPECT_GT(RaraUtils::getProperty(free, "wins").toInt(), 0);
    EXPECT_TRUE(room()->currentRoomState()->freeSpinsData->isFinished());
    tap("board/closeButton");
    waitUntil("the main game", [&] { return isInMainGame() && canSpin(); });
    waitUntilAtRest();
    // TearDown() destroys only `flow` and the context, so this handler is destroyed here.
    turn([&] { free->destroy(); });
}

TEST_F(WinFlowJourney, PayoutsWithoutADurationAreShownOncePerFrame)
{
    stopOn(kThreeLines);
    auto factory = make<InstantPayouts>();
    auto cycle = make<PayoutShoggleTask>(result(), true, factory);
    turn([&] { cycle->execute(); });
    // The first round through the three payouts happens within execute(). The next must wait for a
    // frame, because payouts that take no time would otherwise be repeated without end.
    EXPECT_EQ(factory->shown, 3);
    wait(1000);
    // One round at the start and one per frame. At 60 frames per second that is 3 * (1 + 60) =
    // 183, and the tolerance of 3 allows for one frame more or less.
    EXPECT_NEAR(factory->shown, 3 * (1 + StageHelper::getFramesForSeconds(1)), 3);
    turn([&] { cycle->cancel(); });
    factory->shown = 0;
    wait(100);
    EXPECT_EQ(factory->shown, 0);
}

TEST_F(WinFlowJourney, TheDeviceVibratesAsTheArtSays)
{
    sitDownAt("Fish");
    auto vibrator = make<Vibrator>();
    VibrationService::setInstance(vibrator);
    auto helper = SlotVibrationHelper::instance;
    helper->vibrate(VibrationEvent::FreeSpinsSymbolAnimation);
    helper->vibrate(VibrationEvent::BigWinMessageAreaRising);
    helper->destroy();
    helper->vibrate(VibrationEvent::BigWinMessageAreaRising);
    // Three calls give exactly one pattern. An event without a pattern in the art must not reach
    // the device, and neither may the call after destroy().
    EXPECT_EQ(vibrator->felt, (std::vector<std::vector<int>>{{0, 120}}));
}
