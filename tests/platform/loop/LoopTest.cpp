/*
 * Checks the order of a frame's phases, the frame rate and the timers by moving a manual clock, so
 * that the tests in Frames don't depend on real time. A probe writes one letter per call into a
 * string, and heard() returns and empties it, which makes order and number of calls comparable as
 * text. Uncaught errors go into the same string in brackets. The last two tests use the system
 * clock, for waking a sleeping loop and for random numbers.
 */
#include "platform/loop/Loop.h"
#include "platform/clock/Timers.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/clock/system/SystemClock.h"
#include "tests/Test.h"

#include <thread>

class LoopProbe : public Object {
    CLASS()
public:
    void events() { log += "E"; }
    void frame() { log += "F"; }
    void timer() { log += "T"; }
    void tweens() { log += "W"; }
    void drawing() { log += "D"; }
    void frameEnd() { log += ". "; }
    void fail() { throw Error("no"); }
    void report(Error error) { log += "(" + error.message().str() + ")"; }
    // Arms itself again with no delay, so there is always a next timer waiting.
    void rearm()
    {
        timer();
        Timers::the().setTimeout({this, &LoopProbe::rearm}, 0);
    }
    void clearOther() { Timers::the().clear(other); }
    void stop() { Loop::the().quit(7); }

    std::string log;
    unsigned other = 0;
};

struct Frames : testing::Test {
    // Declared before loop and timers because members are initialised in this order: the clock
    // must be installed when they are fetched.
    Ref<ManualClock> clock = ManualClock::install();
    Ref<LoopProbe> probe = make<LoopProbe>();
    Loop& loop = Loop::the();
    Timers& timers = Timers::the();

    // Returns what the probe has logged since the last call.
    std::string heard() { return std::exchange(probe->log, ""); }
    void SetUp() override { uncaughtErrors()->add(probe, &LoopProbe::report); }
    void TearDown() override { uncaughtErrors()->removeAll(); }
};

TEST_F(Frames, EachRunsItsPhasesInOrder)
{
    // The phases are added in reverse, so the expected order can't come from the order of adding.
    // At 50 frames per second a frame takes 20 ms: the timer falls into the first of the two
    // frames and runs between Events and Frame.
    loop.add(Loop::FrameEnd, {probe, &LoopProbe::frameEnd});
    loop.add(Loop::Drawing, {probe, &LoopProbe::drawing});
    loop.add(Loop::Tweens, {probe, &LoopProbe::tweens});
    loop.add(Loop::Frame, {probe, &LoopProbe::frame});
    loop.add(Loop::Events, {probe, &LoopProbe::events});
    timers.setTimeout({probe, &LoopProbe::timer}, 20);
    loop.setFrameRate(50);
    clock->advance(40);
    EXPECT_EQ(heard(), "ETFWD. EFWD. ");
}

TEST_F(Frames, AnErrorStopsNeitherTheOthersNorTheLoop)
{
    loop.add(Loop::Frame, {probe, &LoopProbe::fail});
    loop.add(Loop::Frame, {probe, &LoopProbe::frame});
    timers.setTimeout({probe, &LoopProbe::fail}, 1);
    timers.setTimeout({probe, &LoopProbe::timer}, 1);
    loop.later({probe, &LoopProbe::fail});
    loop.later({probe, &LoopProbe::events});
    clock->advanceFrames(2);
    // The first frame runs the later() calls, then the timers, then the Frame listeners. The
    // second has just the Frame listeners left, and the failing one is called again, so an error
    // doesn't remove it.
    EXPECT_EQ(heard(), "(no)E(no)T(no)F(no)F");
}

TEST_F(Frames, FollowTheFrameRate)
{
    struct {
        double rate;
        double milliseconds;
        int frames;
    } cases[] = {{60, 1000, 60}, {48, 1000, 48}, {4, 1000, 4}, {60, 100, 6}, {0, 1000, 0}};
    for (auto& [rate, milliseconds, frames] : cases) {
        int before = loop.frameNumber();
        loop.setFrameRate(rate);
        clock->advance(milliseconds);
        EXPECT_EQ(loop.frameNumber() - before, frames) << rate;
    }
    // At rate 0 no frame ran for 1000 ms. At 60 one is therefore overdue, and advancing by 0 must
    // run it at the present time.
    loop.setFrameRate(60);
    clock->advance(0);
    EXPECT_EQ(loop.frameStart(), clock->milliseconds()) << "a new rate counts from the last frame";
}

TEST_F(Frames, TimersComeWhenTheyAreDue)
{
    struct {
        const char* what;
        void (*arm)(Timers&, Ref<LoopProbe>);
        const char* at[4];
    } cases[] = {
        {"once", [](Timers& timers, Ref<LoopProbe> probe) { timers.setTimeout({probe, &LoopProbe::timer}, 15); },
            {"", "T", "", ""}},
        {"in the order of their time",
            [](Timers& timers, Ref<LoopProbe> probe) {
                timers.setTimeout({probe, &LoopProbe::frame}, 16);
                timers.setTimeout({probe, &LoopProbe::timer}, 15);
            },
            {"", "TF", "", ""}},
        {"again", [](Timers& timers, Ref<LoopProbe> probe) { timers.setInterval({probe, &LoopProbe::timer}, 15); },
            {"", "T", "T", "T"}},
        {"cleared",
            [](Timers& timers, Ref<LoopProbe> probe) {
                // Ids that belong to no timer must be ignored.
                timers.clear(0);
                timers.clear(4711);
                timers.clear(timers.setTimeout({probe, &LoopProbe::timer}, 15));
            },
            {"", "", "", ""}},
        {"cleared by another at the same moment",
            [](Timers& timers, Ref<LoopProbe> probe) {
                // Both timers are due at 15 ms. The first clears the second, which must then stay
                // silent although its time has come.
                timers.setTimeout({probe, &LoopProbe::clearOther}, 15);
                probe->other = timers.setTimeout({probe, &LoopProbe::timer}, 15);
            },
            {"", "", "", ""}},
    };
    for (auto& [what, arm, at] : cases) {
        clock = ManualClock::install();
        arm(Timers::the(), probe);
        EXPECT_EQ(heard(), "") << what;
        // The clock stops at 12, 24, 36 and 48 ms. An interval of 15 is due at 15, 30 and 45, thus
        // once in each step but the first.
        for (auto* expected : at) {
            clock->advance(12);
            EXPECT_EQ(heard(), expected) << what << " at " << clock->milliseconds();
        }
    }
}

TEST_F(Frames, AnOldTimerIdStopsNoNewTimer)
{
    unsigned old = timers.setTimeout({probe, &LoopProbe::timer}, 15);
    // If ids started over with the new clock, the old id could match the new timer, and clear()
    // would stop it.
    clock = ManualClock::install();
    Timers::the().setTimeout({probe, &LoopProbe::timer}, 15);
    Timers::the().clear(old);
    clock->advance(20);
    EXPECT_EQ(heard(), "T");
}

TEST_F(Frames, ALateIntervalSkipsTheMissedCalls)
{
    timers.setInterval({probe, &LoopProbe::timer}, 10);
    // The next frame is now 100 seconds away, so no frame interferes with the timers.
    loop.setFrameRate(0.01);
    clock->advance(10);
    EXPECT_EQ(heard(), "T");
    // The clock jumps from 10 to 45 ms. The calls due at 20, 30 and 40 become a single one, and
    // the second run() finds nothing due.
    clock->stall(35);
    timers.run();
    timers.run();
    EXPECT_EQ(heard(), "T");
    clock->advance(10);
    EXPECT_EQ(heard(), "T");
}

TEST_F(Frames, ATimerThatRestartsItselfDoesNotBlockFrames)
{
    probe->rearm();
    loop.add(Loop::FrameEnd, {probe, &LoopProbe::frameEnd});
    loop.setFrameRate(500);
    clock->advance(4);
    // The first T is the direct call to rearm(). Then each frame of 2 ms has two, as if a delay of
    // 0 counted as 1 ms; with no minimum, the first frame would never end.
    EXPECT_EQ(heard(), "TTT. TT. ");
}

TEST(RunningLoop, SleepsUntilAnotherThreadWakesIt)
{
    ManualClock::install();
    Clock::install(make<SystemClock>());
    auto& loop = Loop::the();
    // After the frame of step() the next one is 100 seconds off, so run() can return early only
    // because the other thread wakes it. The frame number stays 1.
    loop.setFrameRate(0.01);
    loop.step();
    std::thread other([&] { loop.laterFromThread([] { Loop::the().quit(7); }); });
    loop.run();
    other.join();
    EXPECT_EQ(loop.exitCode(), 7);
    EXPECT_EQ(loop.frameNumber(), 1) << "it waited for no frame";
}

TEST(SystemClock, ReturnsUnpredictableRandomNumbers)
{
    auto clock = make<SystemClock>();
    // Drawing once before the fork means that any state set up by the first call is already there
    // for the child to inherit.
    clock->random();
    // A copy of the process knows the state of the random numbers, but must not get the same ones.
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    // The child sends its number through the pipe and leaves by _exit, so it neither goes on with
    // the tests nor runs the exit handlers copied from the parent.
    if (fork() == 0) {
        double own = clock->random();
        _exit(write(pipe[1], &own, sizeof own) == sizeof own ? 0 : 1);
    }
    double copied = 0;
    ASSERT_EQ(read(pipe[0], &copied, sizeof copied), ssize_t(sizeof copied));
    EXPECT_NE(copied, clock->random());
    EXPECT_TRUE(copied >= 0 && copied < 1);
}

#include "tests/platform/loop/LoopTest.classes.h"
