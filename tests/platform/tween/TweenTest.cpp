/*
 * Drives tweens and timelines frame by frame and checks the values they set, the listeners they
 * call and how they end. The fixture installs a manual clock and sets ten frames per second, so a
 * test decides when the next 0.1 seconds pass. Listeners on a shared ear write a letter per event
 * (s for started, u for updated, c for completed) and put uncaught errors in parentheses, so one
 * string holds both the number and the order of calls. Reading that string empties it, which lets
 * a test check one stage after another.
 */
#include "platform/tween/Tween.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/loop/Loop.h"
#include "platform/tween/Timeline.h"
#include "tests/Test.h"

class Thing : public Object {
    CLASS()
public:
    PROPERTY double x() const { return _x; }
    PROPERTY virtual void setX(double x) { _x = x; }
    // Reading fails while writing works, so a tween of this property gets an error when it asks
    // for the start value.
    PROPERTY double broken() const { throw Error("unreadable"); }
    PROPERTY void setBroken(double) {}
    double alpha = 1;
    bool visible = true;

protected:
    double _x = 0;
};

// A subclass that overrides a setter, as many clips do.
class SnappingThing : public Thing {
    CLASS()
public:
    PROPERTY void setX(double x) override { _x = std::round(x / 10) * 10; }
};

class TweenEar : public Object {
    CLASS()
public:
    void start() { log += "s"; }
    void update() { log += "u"; }
    void complete() { log += "c"; }
    void second() { log += "2"; }
    void fail() { throw Error("no"); }
    void report(Error error) { log += "(" + error.message().str() + ")"; }
    void showThing() { thing->alpha = 0; }
    void kill() { tween->kill(); }
    void again() { tween = Tween::to(thing, 1, {{"x", 0}}); }

    std::string log;
    Ref<Thing> thing;
    Ref<Playing> tween;
};

struct Tweens : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    Ref<Thing> thing = make<Thing>();
    Ref<TweenEar> ear = make<TweenEar>();

    void SetUp() override
    {
        // Each frame takes 0.1 seconds.
        Loop::the().setFrameRate(10);
        uncaughtErrors()->add(ear, &TweenEar::report);
        ear->thing = thing;
    }
    void TearDown() override
    {
        uncaughtErrors()->removeAll();
        // A tween can refer to the ear through its signals while the ear refers to the tween; this
        // cuts that circle.
        ear->tween = nullptr;
    }
    template <class T> Ref<T> heard(Ref<T> playing)
    {
        playing->started->add(ear, &TweenEar::start);
        playing->updated->add(ear, &TweenEar::update);
        playing->completed->add(ear, &TweenEar::complete);
        return playing;
    }
    std::string log() { return std::exchange(ear->log, ""); }
};

TEST_F(Tweens, FollowTheTime)
{
    using Make = Ref<Tween> (*)(Ref<Thing>);
    // The eased case fits the curve 1 - (1 - t)²: a quarter of the time gives 1 - 0.5625, so x is
    // 43.75. The delayed one starts at 0.15 seconds, so the frame at 0.2 finds 0.05 of its 0.2
    // seconds gone, which is 25. The repeated one keeps reporting updates during its pause. Frames
    // listed beyond the end check that the value stays and no further update is heard.
    struct {
        const char* what;
        Make make;
        std::vector<double> frames;
        const char* told;
    } cases[] = {
        {"linear", [](Ref<Thing> t) { return Tween::to(t, 0.4, {{"x", 100}}, {Easing::linear}); },
            {25, 50, 75, 100, 100}, "suuuuc"},
        {"eased", [](Ref<Thing> t) { return Tween::to(t, 0.4, {{"x", 100}}); }, {43.75, 75, 93.75, 100}, "suuuuc"},
        {"at once", [](Ref<Thing> t) { return Tween::to(t, 0, {{"x", 100}}); }, {100, 100}, "suc"},
        {"no time at all", [](Ref<Thing> t) { return Tween::to(t, NaN, {{"x", 100}}); }, {100, 100}, "suc"},
        {"delayed", [](Ref<Thing> t) { return Tween::to(t, 0.2, {{"x", 100}}, {Easing::linear})->delay(0.15); },
            {0, 25, 75, 100}, "suuuc"},
        {"again and again, after pauses",
            [](Ref<Thing> t) { return Tween::to(t, 0.2, {{"x", 100}}, {Easing::linear})->repeat(1, false, 0.2); },
            {50, 100, 100, 0, 50, 100}, "suuuuuuc"},
        {"there and back",
            [](Ref<Thing> t) { return Tween::to(t, 0.2, {{"x", 100}}, {Easing::linear})->repeat(2, true); },
            {50, 100, 50, 0, 50, 100, 100}, "suuuuuuc"},
        {"in frames", [](Ref<Thing> t) { return Tween::to(t, 4, {{"x", 100}}, {Easing::linear}, true); },
            {25, 50, 75, 100}, "suuuuc"},
        {"through a place", [](Ref<Thing> t) { return Tween::to(t, 0.4, {{"x", 0, {100}}}, {Easing::linear}); },
            {62.5, 100, 62.5, 0}, "suuuuc"},
        {"longer than planned",
            [](Ref<Thing> t) { return Tween::to(t, 0.2, {{"x", 100}}, {Easing::linear})->setTotalDuration(0.4); },
            {25, 50, 75, 100}, "suuuuc"},
    };
    for (auto& [what, make, frames, told] : cases) {
        // The cases share one thing, and a tween starts from the value it finds there.
        thing->setX(0);
        auto tween = heard(make(thing));
        EXPECT_EQ(tween->totalProgress(), 0) << what;
        for (size_t i = 0; i < frames.size(); ++i) {
            clock->advanceFrames();
            EXPECT_NEAR(thing->x(), frames[i], 1e-6) << what << ", frame " << i + 1;
        }
        EXPECT_EQ(log(), told) << what;
        EXPECT_EQ(tween->totalProgress(), 1) << what;
        EXPECT_FALSE(tween->isRunning()) << what;
    }
}

TEST_F(Tweens, EveryCurveLeadsFromStartToGoal)
{
    // The values at a quarter and at three quarters of the time tell the curves apart. An easeOut
    // is its easeIn turned round, so for Sine 1 - 0.6173 = 0.3827, and the two values of an
    // easeInOut add up to 1 apart from rounding.
    struct {
        const char* name;
        double quarter;
        double threeQuarters;
    } cases[] = {
        {"Linear.easeNone", 0.25, 0.75},
        {"Sine.easeIn", 0.0761, 0.6173},
        {"Sine.easeOut", 0.3827, 0.9239},
        {"Sine.easeInOut", 0.1464, 0.8536},
        {"Quart.easeIn", 0.0039, 0.3164},
        {"Quart.easeOut", 0.6836, 0.9961},
        {"Quart.easeInOut", 0.0313, 0.9688},
        {"Back.easeIn", -0.0641, 0.1826},
        {"Back.easeOut", 0.8174, 1.0641},
        {"Back.easeInOut", -0.0997, 1.0997},
        {"Bounce.easeIn", 0.0273, 0.5273},
        {"Bounce.easeOut", 0.4727, 0.9727},
        {"Bounce.easeInOut", 0.1172, 0.8828},
        {"Elastic.easeIn", -0.0055, 0.0884},
        {"Elastic.easeOut", 0.9116, 1.0055},
        {"Elastic.easeInOut", 0.0120, 0.9880},
    };
    for (auto& [name, quarter, threeQuarters] : cases) {
        auto* curve = Easing::named(name);
        ASSERT_TRUE(curve) << name;
        // NaN for the two shape parameters makes a curve use its own defaults.
        EXPECT_NEAR(curve(0, NaN, NaN), 0, 0.001) << name;
        EXPECT_NEAR(curve(0.25, NaN, NaN), quarter, 0.0001) << name;
        EXPECT_NEAR(curve(0.75, NaN, NaN), threeQuarters, 0.0001) << name;
        EXPECT_NEAR(curve(1, NaN, NaN), 1, 0.001) << name;
    }
    EXPECT_NEAR(Easing::backIn(0.5, 0, NaN), 0.125, 1e-9) << "an overshoot of 0 has no effect";
    EXPECT_GT(Easing::elasticOut(0.1, 2, 0.3), 1.5) << "a greater amplitude swings further";
    EXPECT_EQ(Easing::named("back.easeOut"), nullptr);
}

TEST_F(Tweens, ReadTheStartValuesAfterTheirDelay)
{
    auto tween = Tween::to(thing, 0.2, {{"alpha", 1}}, {Easing::linear})->autoVisible();
    // The listener sets alpha to 0 as the tween starts. The start value is read after that, so
    // half of the way from 0 to 1 is 0.5; read any earlier, it would be 1 and nothing would
    // change.
    tween->started->add(ear, &TweenEar::showThing);
    clock->advanceFrames();
    EXPECT_EQ(thing->alpha, 0.5);
    EXPECT_TRUE(thing->visible);
    // The first tween still has one frame to go and ends at 1. The 0 of the later tween has to
    // win, and an alpha of 0 also hides the thing.
    Tween::to(thing, 0.1, {{"alpha", 0}})->autoVisible();
    clock->advanceFrames(2);
    EXPECT_EQ(thing->alpha, 0);
    EXPECT_FALSE(thing->visible);
}

TEST_F(Tweens, MoveAnythingThroughItsSetters)
{
    auto snapping = make<SnappingThing>();
    auto record = make<Record>();
    record->set("volume", 1);
    // Half of 54 is 27, which the overriding setter snaps to 30. The record has no setter for its
    // entry, which is changed by name.
    Tween::to(snapping, 0.2, {{"x", 54}}, {Easing::linear});
    Tween::to(record, 0.2, {{"volume", 0}}, {Easing::linear});
    clock->advanceFrames();
    EXPECT_EQ(snapping->x(), 30);
    EXPECT_EQ(record->get("volume"), 0.5);
}

TEST_F(Tweens, ATweenThatIsCreatedDuringAFrameStartsInThatFrame)
{
    // The callback creates a tween inside each frame. That frame counts as its start, so it shows
    // no progress and x stays at 50.
    Loop::the().add(Loop::Frame, {ear, &TweenEar::again});
    thing->setX(50);
    clock->advanceFrames();
    EXPECT_EQ(thing->x(), 50);
    EXPECT_EQ(ear->tween->totalProgress(), 0);
    clock->stall(1000);
    Loop::the().remove(Loop::Frame, {ear, &TweenEar::again});
    auto tween = Tween::to(thing, 1, {{"x", 0}});
    Loop::the().runDue();
    EXPECT_EQ(tween->totalProgress(), 0) << "the time before the start of the tween doesn't count";
}

TEST_F(Tweens, CanBeStopped)
{
    auto tween = heard(Tween::to(thing, 0.4, {{"x", 100}}, {Easing::linear})->paused());
    clock->advanceFrames(3);
    EXPECT_EQ(log(), "");
    tween->play();
    // The second call must have no effect: one frame later x is 25, not 50.
    tween->play();
    clock->advanceFrames();
    tween->pause();
    clock->advanceFrames(3);
    EXPECT_EQ(thing->x(), 25);
    tween->play();
    clock->advanceFrames();
    // A killed tween can't be revived: neither play() nor complete() moves it from 50.
    tween->kill();
    tween->play();
    tween->complete();
    clock->advanceFrames(5);
    EXPECT_EQ(thing->x(), 50);
    EXPECT_EQ(tween->totalProgress(), 0.5);
    EXPECT_EQ(log(), "suu");

    ear->tween = heard(Tween::to(thing, 0.1, {{"x", 0}}));
    ear->tween->updated->add(ear, &TweenEar::kill);
    clock->advanceFrames(2);
    EXPECT_EQ(log(), "su") << "a tween that is stopped in its last update doesn't complete";
}

TEST_F(Tweens, EndWhenTheirTargetIsDestroyed)
{
    auto other = make<Thing>();
    heard(Tween::to(other, 1, {{"x", 100}}));
    heard(Tween::to(thing, 1, {{"x", 100}}));
    make<Timeline>()->append(Tween::to(thing, 1, {{"alpha", 0}}));
    // The flag takes the tweens to their goal before they end, and it reaches the one inside a
    // timeline too. That one has no listeners, so the log tells of the x tween alone.
    Tween::killTweensOf(thing, true);
    EXPECT_EQ(thing->x(), 100);
    EXPECT_EQ(thing->alpha, 0);
    EXPECT_EQ(log(), "suc");
    Tween::killTweensOf(other);
    clock->advanceFrames(20);
    EXPECT_EQ(other->x(), 0);
    EXPECT_EQ(log(), "");
}

TEST_F(Tweens, ARestartEndsAllOfThem)
{
    auto failing = Tween::to(thing, 1, {{"alpha", 0}});
    failing->completed->add(ear, &TweenEar::fail);
    // Repeats this many can't be played one by one; completing jumps to the end, so a single
    // update is heard. The last listener starts a new tween while completeAll() is at work, and
    // that one must end as well.
    heard(Tween::to(thing, 1, {{"x", 100}}))->repeat(INT_MAX, true)->completed->add(ear, &TweenEar::again);
    Tween::completeAll();
    EXPECT_EQ(thing->alpha, 0);
    EXPECT_EQ(log(), "(no)suc");
    EXPECT_FALSE(ear->tween->isRunning()) << "the end of a tween may have started another one";
}

TEST_F(Tweens, AnErrorStopsNothingElse)
{
    auto tween = Tween::to(thing, 0.1, {{"broken", 1}, {"x", 10}});
    tween->started->add(ear, &TweenEar::fail);
    tween->updated->add(ear, &TweenEar::fail);
    tween->completed->add(ear, &TweenEar::complete);
    heard(Tween::to(thing, 0.1, {{"alpha", 0}}));
    clock->advanceFrames();
    // The order is the failing started listener, the start value, the updated listener, then
    // completion; the other tween follows undisturbed.
    EXPECT_EQ(log(), "(no)(unreadable)(no)csuc");
    EXPECT_EQ(thing->x(), 10);
}

TEST_F(Tweens, ATimelinePlaysItsParts)
{
    auto a = make<Thing>(), b = make<Thing>(), c = make<Thing>();
    auto to100 = [](Ref<Thing> thing) { return Tween::to(thing, 0.4, {{"x", 100}}, {Easing::linear}); };
    // a and b run from 0 to 0.4 seconds. The offset of -0.2 starts c at 0.2, so it ends at 0.6,
    // and the gap extends the whole to 0.8. One frame is therefore 0.1 / 0.8 = 0.125 of the
    // progress, and after three frames c has run for 0.1 of 0.4 seconds, which is 25.
    auto timeline = heard(make<Timeline>()->appendAll({to100(a), to100(b)})->append(to100(c), -0.2)->appendGap(0.2));
    timeline->paused();
    clock->advanceFrames(3);
    EXPECT_EQ(a->x(), 0);
    timeline->play();
    double expected[][4] = {
        // The positions of a, b and c, and the progress.
        {25, 25, 0, 0.125},
        {50, 50, 0, 0.25},
        {75, 75, 25, 0.375},
        {100, 100, 50, 0.5},
        {100, 100, 75, 0.625},
        {100, 100, 100, 0.75},
        {100, 100, 100, 0.875},
        {100, 100, 100, 1},
    };
    for (auto& [xOfA, xOfB, xOfC, progress] : expected) {
        EXPECT_TRUE(timeline->isRunning());
        clock->advanceFrames();
        EXPECT_NEAR(a->x(), xOfA, 1e-6);
        EXPECT_NEAR(b->x(), xOfB, 1e-6);
        EXPECT_NEAR(c->x(), xOfC, 1e-6);
        EXPECT_NEAR(timeline->totalProgress(), progress, 1e-6);
    }
    EXPECT_EQ(log(), "suuuuuuuuc");
}

TEST_F(Tweens, ATimelineEndsWithItsParts)
{
    auto killed = make<Timeline>()->append(heard(Tween::to(thing, 0.4, {{"x", 100}}, {Easing::linear})));
    clock->advanceFrames();
    killed->kill();
    clock->advanceFrames(5);
    EXPECT_EQ(thing->x(), 25);
    EXPECT_EQ(log(), "su");

    auto jumped = make<Timeline>()->append(heard(Tween::to(thing, 0.4, {{"x", 100}})));
    jumped->completed->add(ear, &TweenEar::second);
    // The part finishes before the timeline reports its own end, hence the 2 after the c.
    jumped->complete();
    EXPECT_EQ(thing->x(), 100);
    EXPECT_EQ(log(), "suc2");
}

#include "tests/platform/tween/TweenTest.classes.h"
