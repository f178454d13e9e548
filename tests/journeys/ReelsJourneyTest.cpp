/*
 * Plays whole spins on slot machines and checks that the reels stop on the grid the server dealt,
 * in the right order of events, even when tasks, listeners, decorators or settings fail. The small
 * types at the top take the place of parts of a machine: its reels manager, its tasks, its reel
 * view or a symbol decorator. The fixture adds hooks that replace the results of named methods and
 * collects what happened in strings, so one comparison covers both the events and their order. A
 * test usually sits down at a machine, installs its hooks, begins a spin, waits for a reel or the
 * stop, and then compares shownOn(reels()) with dealt().
 */
#include "tests/journeys/SlotJourney.h"

#include "common/gui/GuiUtils.h"
#include "common/tasks/NoOpTask.h"
#include "data/slot/BetLine.h"
#include "data/slot/SwappableData.h"
#include "data/slot/SymbolLocation.h"
#include "data/slot/spinproperties/SpinProperties.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/PaylinesView.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelStripeCollectionUtils.h"
#include "v00/ui/slot/reels/StopReelsContext.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"
#include "v00/ui/slot/reels/reelView/AbstractReelSymbolDecorator.h"
#include "v00/ui/slot/reels/reelView/AbstractSlotReelView.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"

namespace {

// The reels of a machine that has tasks before and after its spins.
struct ReelsWithTasks : MechanicReelsManager {
    using MechanicReelsManager::MechanicReelsManager;
    // Static because the machine creates the manager itself and the test holds no instance to
    // configure. They are looked up on each call, so a test can swap them between spins, but they
    // must be set before the first spin: calling an empty std::function throws.
    static inline std::function<Ref<ITask>()> beforeStart, beforeStop, afterStop;

    Ref<ITask> createBeforeStartSlotSpinTask() override { return beforeStart(); }
    Ref<ITask> createPreStopTask() override { return beforeStop(); }
    Ref<ITask> createPostStopTask() override { return afterStop(); }
};

// Fails while it runs, by reporting an error instead of throwing one.
struct FailingTask : AbstractTask {
    void executeImpl(Ref<ExecutionContext>) override { dispatchError("no art"); }
};

// Fails earlier than FailingTask: it throws when asked whether it wants to start, so it never gets
// to run.
struct UndecidedTask : AbstractTask {
    bool wantsToStart(Ref<ExecutionContext>) override { throw Error("no mind"); }
};

// Reels as a script may implement them. They let the symbols drop into place.
struct DroppingReels : AbstractSlotReelView {
    Ref<DisplayObject> component() override { return view; }
    Ref<Signal<int>> reelStopping() override { return stopping; }
    Ref<Signal<>> allReelsStopped() override { return stopped; }
    Ref<Signal<>> stripChanged() override { return changed; }
    void startSpinAnimation() override { told += "start "; }
    void beforeStoppingReels(Ref<SpinResult>) override { told += "before "; }
    void stopReels(Ref<StopReelsContext> context) override
    {
        // Records whether the context carried stop delays. The signal is dispatched within this
        // same call, so listeners hear that all reels have stopped before stopReels returns.
        told += context->stopDelayMillis ? "delays" : "stop";
        stopped->dispatch();
    }

    Ref<Container> view = make<Container>();
    Ref<Signal<int>> stopping = make<Signal<int>>();
    Ref<Signal<>> stopped = make<Signal<>>(), changed = make<Signal<>>();
    // The calls in the order they came. Only the words for stopReels lack a trailing space, as
    // they are expected last.
    std::string told;
};

struct FailingDecorator : AbstractReelSymbolDecorator {
    void decorate(Ref<ReelSymbol>, int, Ref<ResultStrip>) override { throw Error("out of order"); }
};

struct ReelsJourney : SlotJourney {
    // Makes the spins exciting: from reel 1 on, the reels slow down as if the player could still win something.
    void tease()
    {
        // Reel 0 stops plainly, while reels 1 and 2 are the exciting ones.
        answer("ReelsManagerBase.isSpinHasAnticipation", true);
        answer("ReelsManagerBase.firstAnticipationReel", 1);
        answer("ReelsManagerBase.lastAnticipationReel", 2);
        on("ReelsManagerVezirUV.computeActions", [](Ref<AspectJoinPoint> point) {
            int reel = point->data().as<Array>()[1].toInt();
            auto actions = make<ReelStoppingActions>(reel);
            actions->stopAnimationSymbolLocations = make<SymbolLocation>(reel, 1)->asVector();
            actions->anticipationHighlightSymbolLocations = actions->stopAnimationSymbolLocations;
            point->setReplacedData(actions);
        });
        // The second argument is one less than the number of the framed reel, so arguments 0 and 1
        // are recorded as "12".
        on("ReelsManagerBase.addAnticipationFrameOnScreen",
            [this](Ref<AspectJoinPoint> point) { framed += std::to_string(point->data().as<Array>()[1].toInt() + 1); });
    }
    // Works only where the reels are ReelViews. It gives the speed at the moment of the call, so
    // the reel has to be in the phase under test.
    static double speedOf(int reel) { return as<ReelView>(reels()->getReel(reel))->spinSpeed; }
    static Ref<SpinProperties> properties() { return SlotMachinePm::instance->defaultSpinProperties(); }

    // The numbers of the reels that have been framed.
    std::string framed;
    std::string told;
};

} // namespace

TEST_F(ReelsJourney, TheReelsStartBlurAndStopWithABounce)
{
    sitDown("VezirUV");
    // The word is captured by value because the listener outlives this call of note.
    auto note = [&](const Ref<Signal<>>& signal, const char* word) {
        signal->add(self, [this, word] { told += word; });
    };
    note(reelsManager()->clearingPreviousWinAnimations(), "clearing ");
    note(reelsManager()->spinStarted(), "started ");
    note(reelsManager()->slotSpinTaskStarting(), "starting ");
    note(reelsManager()->allSlotReelsStopped(), "stopped");
    reelsManager()->reelStopping()->add(self, [&](int reel) { told += std::to_string(reel) + " "; });

    beginSpin("loss");
    // Taken after beginSpin returns, so the measured time can only be shorter than the real one
    // and the check below isn't passed by the time spent on starting.
    double began = clock->uptime();
    pictures("the start", 12, 50);
    waitForReel(0);
    EXPECT_GT(clock->uptime() - began, properties()->minimalSpinTime);
    pictures("the stop", 24, 50);
    waitForStop();
    EXPECT_EQ(told, "clearing started starting 0 1 2 stopped");
}

TEST_F(ReelsJourney, TheReelsAlwaysShowTheServersGridWithoutGaps)
{
    // Default-constructed, so it yields the same sequence in each run and a failing spin can be
    // repeated.
    std::mt19937 chance;
    for (auto* key : {"VezirUV", "Fish"}) {
        sitDown(key);
        game.pay(1e9);
        for (int spin = 0; spin < runLength(40) / 2; ++spin) {
            SlotMachinePm::instance->setFastPlay(chance() % 3 == 0);
            closePopups();
            beginSpin(spin % 2 ? "loss" : "Low");
            // A frame from 0 to 149. If the reels stop by themselves before it, this spin has no
            // quick stop.
            int frame = 0, quickStopAt = int(chance() % 150);
            // The grid is checked before asking whether the reels have stopped, so the last frame
            // is covered too. HasFailure ends the loop at the first flaw, which would otherwise be
            // reported again on each following frame.
            framesUntil([&] {
                if (frame++ == quickStopAt)
                    turn([] { room()->signals()->reelsClickableLayerClicked()->dispatch(); });
                EXPECT_EQ(flawOf(reels(), reelsManager()->definition()), "") << key << ", spin " << spin;
                return reels()->areAllReelsStopped() || HasFailure();
            });
            ASSERT_FALSE(HasFailure());
            ASSERT_EQ(shownOn(reels()), dealt()) << key << ", spin " << spin;
            waitForStop();
        }
        waitUntilAtRest();
    }
}

TEST_F(ReelsJourney, ExcitingReelsAreFramedOneByOne)
{
    sitDown("VezirUV");
    tease();
    beginSpin("X,X,X\nS1,S1,H1\nX,X,X");
    waitForReel(0);
    EXPECT_TRUE(sounds("Anticipation"));
    EXPECT_FALSE(reelsManager()->isAnticipationFrameActive());
    pictures("the tease", 12, 200);
    EXPECT_EQ(framed, "12");
    EXPECT_EQ(speedOf(2), properties()->getSpinSpeedChanger("Anticipation_Default")->targetSpeed);
    waitForStop();
    wait(600);
    // Two reels were framed, but the sound was started only once.
    EXPECT_EQ(heard({"Anticipation"}), "Anticipation");
    EXPECT_FALSE(sounds("Anticipation"));
    EXPECT_FALSE(sees("anticipationBackground"));

    beginSpin("X,X,X\nS1,S1,H1\nX,X,X");
    waitFor("anticipationBackground");
    tap("_spinButton");
    EXPECT_FALSE(sees("anticipationBackground"));
    waitForStop();
    // The first spin left "12". The second adds only "1", because the tap stopped the reels before
    // reel 2 could be framed.
    EXPECT_EQ(framed, "121");
}

TEST_F(ReelsJourney, MissingSettingsForExcitingReelsDoNotStopTheSpin)
{
    sitDown("VezirUV");
    tease();
    properties()->spinSpeedChangers->pop();
    // Reel 1 has no delay and reel 2 has a long one, so only reel 2 gets a frame. Without the
    // removed speed changer it keeps spinning at spinMaxSpeed.
    properties()->stopDelays->anticipation = make<List<int>>(std::vector{0, 0, 2000});
    beginSpin("loss");
    waitForReel(1);
    wait(1000);
    EXPECT_EQ(framed, "2");
    EXPECT_EQ(speedOf(2), properties()->spinMaxSpeed);
    waitForStop();

    // Now no reel has an entry, so looking up a delay by reel number finds nothing, and the spin
    // must still end.
    properties()->stopDelays->anticipation->clear();
    spin("loss");
    wait(600);
    EXPECT_EQ(shownOn(reels()), dealt());
    EXPECT_FALSE(sees("anticipationBackground"));
}

TEST_F(ReelsJourney, ASpinEndsThoughTheMachinesTasksTakeLongOrFail)
{
    auto slow = [] { return make<NoOpTask>(1500); };
    auto failing = [] { return make<FailingTask>(); };
    auto undecided = [] { return make<UndecidedTask>(); };
    auto& machine = MachineSpec::named("VezirUV");
    // Has to come before sitDown, which creates the manager from the class registered under this
    // name.
    Class::ofRow<ReelsWithTasks>(machine.package(), "ReelsManagerVezirUV", machine);
    sitDown("VezirUV");
    expectError("no art");
    expectError("no mind");
    // The first element spells out the type and the braced ones convert to it, since each lambda
    // has a type of its own.
    for (auto task : {std::function<Ref<ITask>()>(slow), {failing}, {undecided}}) {
        ReelsWithTasks::beforeStart = ReelsWithTasks::beforeStop = ReelsWithTasks::afterStop = task;
        // The quick stops hit different stages of the spin, from its early tasks to a time when it
        // may be long over. A late one must do no harm either.
        for (int quickStopAfter : {500, 2000, 3500, 20'000}) {
            beginSpin("loss");
            wait(quickStopAfter);
            turn([] { reelsManager()->quickStopReels(); });
            waitForStop();
            EXPECT_EQ(shownOn(reels()), dealt());
            // A flag left set would carry over into the next spin.
            EXPECT_FALSE(reelsManager()->quickStopping());
        }
    }
}

TEST_F(ReelsJourney, ASpinEndsOnTheServersGridEvenIfListenersFail)
{
    sitDown("Fish");
    expectError("out of order");
    auto spinsToTheEnd = [&](const char* who) {
        SCOPED_TRACE(who);
        game.player["prepared"] = {"loss"};
        tap("_spinButton");
        // Without this check, a listener that kept the spin from starting could go unnoticed, as
        // the reels would be at rest anyway.
        EXPECT_TRUE(doReelsTurn());
        waitUntilAtRest();
        EXPECT_TRUE(reels()->areAllReelsStopped());
        EXPECT_EQ(shownOn(reels()), dealt());
    };
    auto manager = reelsManager();
    for (auto [who, signal] : std::vector<std::pair<const char*, Ref<SignalBase>>>{
             {"clearing", manager->clearingPreviousWinAnimations()}, {"started", manager->spinStarted()},
             {"starting", manager->slotSpinTaskStarting()}, {"status", reels()->getReel(2)->statusChanged()},
             {"stopping", manager->reelStopping()}, {"stopped", reels()->reelStopped()}}) {
        // One listener without parameters serves all these signals, though some pass a reel number
        // and others nothing. It is removed after its spin so that each signal is tested alone.
        auto listener = Function<void()>([] { throw Error("out of order"); }).toCallable();
        signal->add(listener);
        spinsToTheEnd(who);
        signal->remove(listener);
    }
    // Nothing takes back the decorator or the hooks below, so from here on the failures add up
    // from spin to spin.
    reels()->addReelSymbolDecorator(make<FailingDecorator>());
    spinsToTheEnd("decorator");
    on("ReelsManagerBase.isSpinHasAnticipation", [] { throw Error("out of order"); });
    spinsToTheEnd("delays");
    allowError("a result of the wrong type");
    for (const char* hook : {"ReelView.getSpeedChanger", "SlotRoomFireJackpotPm.getFireJackpotIds"}) {
        answer(hook, "a value of another type");
        spinsToTheEnd(hook);
    }
}

TEST_F(ReelsJourney, ASymbolWithoutArtIsReportedAndTheReelsStop)
{
    sitDown("Fish");
    expectError("Symbol without ReelSymbol definition: H10");
    // Scripts can change the result after the room has checked it.
    on("SlotRoomManagerBase.incSpinsPlayed",
        [] { room()->currentRoomState()->getCurrentSpinResult()->resultReels[1]->items()[0] = "H10"; });
    spin("loss");
    waitUntilAtRest();
    std::string shown = shownOn(reels()), sent = dealt();
    // Compares only the text from the second '|' on: of "a|b|c" that is "|c". With fewer than two
    // separators substr throws, so the comparison can't pass by accident.
    EXPECT_EQ(shown.substr(shown.find('|', shown.find('|') + 1)), sent.substr(sent.find('|', sent.find('|') + 1)));
}

TEST_F(ReelsJourney, TheReelsOfAScriptAreStoppedWithoutDelays)
{
    auto own = make<DroppingReels>();
    start();
    waitForLobby();
    // Must be in place before the room is entered, because that is when the reel view is created.
    // That is why the test takes the way through the lobby step by step.
    answer("ReelsManagerBase.createDefaultSlotReelView", own);
    enter("Buffalo");
    closePopups();
    game.player["prepared"] = {"win"};
    tap("_spinButton");
    waitUntilAtRest();
    EXPECT_EQ(own->told, "start before stop");
}

TEST_F(ReelsJourney, ARefusedSpinShowsTheLastResultAgain)
{
    sitDown("VezirUV");
    spin("loss");
    // Kept as a copy, because the refused spin has to bring back this grid and not a new one.
    std::string before = dealt();
    server.behave({{"what", "roomFacade.performSpin"}, {"how", "error"}});
    allowError("");
    beginSpin("loss");
    waitForStop();
    wait(200);
    EXPECT_TRUE(reels()->areAllReelsStopped());
    EXPECT_EQ(shownOn(reels()), before);
    EXPECT_FALSE(sounds("SlotReelsSpin1"));
    // The refusal must not leave the room stuck: the next request has to end on the server's grid.
    turn([] { room()->signals()->spinRequest()->dispatch(); });
    waitForStop();
    EXPECT_EQ(shownOn(reels()), dealt());
}

TEST_F(ReelsJourney, OnAPhoneATapOnTheReelsSpins)
{
    // The flag tells whether a tap on the middle of the reels is expected to start a spin.
    for (auto [on, isButton] : {std::pair{kPhone, true}, {kDesktop, false}}) {
        device = on;
        sitDown("VezirUV");
        Rectangle area = boundsOf(reelsManager()->getReelSymbolRL(1, 1));
        tapAt({area.x + area.width / 2, area.y + area.height / 2});
        EXPECT_EQ(doReelsTurn(), isButton);
        waitUntilAtRest();
        picture(on.name);
    }
}

TEST_F(ReelsJourney, SymbolsThatWereDrawnAboveTheReelsReturnToTheirPlaces)
{
    sitDown("VezirUV");
    auto layer = reelsManager()->getWinPaintLayer();
    for (auto [reel, line] : {std::pair{2, 0}, {0, 0}, {1, 1}, {0, 2}, {1, 1}})
        layer->getReelSymbolSprite(make<SymbolLocation>(reel, line))->addChild(make<Container>());
    layer->orderZHigherLineInFront();
    std::string order;
    for (auto& sprite : layer->children())
        order += as<WinPaintLayerSymbolSprite>(sprite)->location->toStringShort().str();
    EXPECT_EQ(order, "_reel_0_line_2__reel_0_line_0__reel_1_line_1__reel_2_line_0_");

    auto symbol = reelsManager()->getReelSymbolRL(1, 1);
    auto sprite = layer->getReelSymbolSprite(make<SymbolLocation>(1, 1));
    Point place = symbol->content()->localToGlobal({});
    // Moves the symbol's content into the layer without a visible jump, which the global position
    // before and after proves.
    sprite->addAttachedChild(symbol->content());
    EXPECT_NEAR(symbol->content()->localToGlobal({}).y, place.y, 0.01);
    reelsManager()->clearPreviousWinAnimations();
    EXPECT_FALSE(layer->parent());
    EXPECT_EQ(sprite->parent(), symbol);
    EXPECT_EQ(sprite->numChildren(), 1);
    EXPECT_EQ(reelsManager()->getReelSymbolRL(0, 0)->numChildren(), 1);
}

TEST_F(ReelsJourney, PaylinesRunThroughTheCentersOfTheCells)
{
    sitDown("VezirUV");
    auto lines = reelsManager()->reelsFrameView()->paylinesView();
    auto betLines = SlotMachinePm::instance->defaultBetLines();
    // The numbers start at 0, so the size itself is one past the last line and must yield nothing.
    EXPECT_FALSE(lines->getPaylineByBetLineNumber(betLines->size()));
    lines->setVisible(true);
    for (int number = 0; number < betLines->size(); ++number) {
        auto line = as<PaylineView>(lines->getPaylineByBetLineNumber(number));
        line->show(number + line->maxColorIndex());
        Ref<DisplayObject> partBefore;
        for (auto cell : betLines[number]->getSymbolLocations()) {
            // The parts for the cells start at child 1, so the part for reel 0 is the second
            // child.
            auto part = as<RaraClip>(line->getChildAt(cell->reel + 1));
            Rectangle bounds = reelsManager()->getSymbolBoundsAtLocation(cell);
            Point place = GuiUtils::convertPoint(part, reels());
            EXPECT_NEAR(place.x, bounds.x + bounds.width / 2, 0.01);
            EXPECT_NEAR(place.y, bounds.y + bounds.height / 2, 0.01);
            EXPECT_EQ(part->currentFrame(), number % line->maxColorIndex());
            // Remembers this part and returns the one before it, which is null for the first cell
            // of a line. The previous part has to span the height of this center and reach it
            // sideways, with one unit of tolerance.
            if (auto before = std::exchange(partBefore, part)) {
                Rectangle reached = before->getBounds(reels());
                EXPECT_TRUE(reached.y <= place.y && place.y <= reached.bottom() && place.x <= reached.right() + 1)
                    << "line " << number << " doesn't lead to the symbol on reel " << cell->reel;
            }
        }
    }
    picture("all lines");
}

TEST_F(ReelsJourney, TheRoomsStateDeterminesTheStripsAndPlaceholders)
{
    sitDown("VezirUV");
    auto state = room()->currentRoomState();
    auto setA = room()->getReelStripes("SetA"), setB = setA->clone();
    room()->setReelStripes("SetB", setB);
    // Each letter names the set that supplies the strip of the reel at its position, so reel 1
    // comes from SetB and the others from SetA.
    state->roomStateSwappableReelsData->reelsOrder = "ABA";
    auto mix = ReelStripeCollectionUtils::createReelStripeCollectionFromRoomState();
    EXPECT_EQ(mix->getStrip(0), setA->getStrip(0));
    EXPECT_EQ(mix->getStrip(1), setB->getStrip(1));
    // With the two sets given by name, the letter C takes its strip from the second one.
    EXPECT_EQ(ReelStripeCollectionUtils::generatedMixedReelByGivenOrder("SetA", "SetB", "AAC")->getStrip(2),
        setB->getStrip(2));
    EXPECT_EQ(ReelStripeCollectionUtils::generatedMixedReelStripe("SetA", "SetB")->name, "SwappableReels");

    auto ofSetB = make<ReelStripeSwappableSymbolData>();
    ofSetB->reelStripeName = "SetB";
    ofSetB->swappableSymbolDataList = make<List<Ref<SwappableSymbolData>>>();
    // X1 is given a look that doesn't exist and X3 a valid one. The error for X1 must not keep X3
    // from being dressed.
    for (auto [placeholder, look] : {std::pair{"X1", "Unheard"}, {"X3", "H2"}}) {
        ofSetB->swappableSymbolDataList->push(make<SwappableSymbolData>());
        ofSetB->swappableSymbolDataList->last()->swappableSymbolName = placeholder;
        ofSetB->swappableSymbolDataList->last()->visualSymbolName = look;
    }
    state->roomStateSwappableSymbolData = make<RoomStateSwappableSymbolData>();
    state->roomStateSwappableSymbolData->reelStripeSwappableSymbolData =
        make<List<Ref<ReelStripeSwappableSymbolData>>>(std::vector{ofSetB});
    expectError("Unknown SymbolId: Unheard");
    spin("loss");
    EXPECT_EQ(reels()->currentReelStripeName(), "SwappableReels_ABA");
    auto dressed = SymbolBitmapRepository::getInstance()->getSymbolDefinition("X3");
    EXPECT_EQ(dressed->representedSwappableSymbolId(), SymbolId::High2.ref());
    EXPECT_EQ(dressed->fqdn, "com.orvanta.veziruv.H2");

    // The state is fetched again, since the spin may have replaced the one taken above. Here C
    // stands for a set of its own, SetC, which the room lacks, yet the spin still has to end on
    // the server's grid.
    room()->currentRoomState()->roomStateSwappableReelsData->reelsOrder = "AAC";
    expectError("The room has no strips named SetC");
    spin("loss");
    EXPECT_EQ(shownOn(reels()), dealt());
}
