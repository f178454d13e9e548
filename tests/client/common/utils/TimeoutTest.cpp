/*
 * Checks the ways to call a function later: by milliseconds, by frames within a room and bound to
 * an object on the stage. A manual clock drives both time and frames, so a test decides exactly
 * when a call falls due. Each call leaves its arguments as text in the Caller, and the tests read
 * and empty that text between steps. Pending calls live in static lists, which clearing or the
 * restart signal empties.
 */
#include "common/ApplicationRestartSignal.h"
#include "common/utils/TimeoutHelper.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Stage.h"
#include "platform/loop/Loop.h"
#include "tests/Test.h"

class Caller : public Object {
    CLASS()
public:
    void call(Value a, Value b, Value c) { calls += (a.toText() + b.toText() + c.toText()).str() + " "; }
    void fail() { throw Error("the reel is gone"); }
    void hearError(Error error) { calls += error.message().str(); }
    std::string calls;
};

struct Timeouts : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    Ref<Caller> caller = make<Caller>();
    AnyFunction call{caller, &Caller::call};

    // The frame counts expected below are computed for this rate; a test may change it, so it is
    // set anew each time.
    void SetUp() override { Loop::the().setFrameRate(48); }
    void TearDown() override
    {
        // Both kinds of pending calls must go, or they would run in a later test.
        TimeoutInfo::clearTimeouts();
        ApplicationRestartSignal::signal()->dispatch();
    }
    // Empties the text as well, so each expectation sees what was added since the last one.
    std::string calls() { return std::exchange(caller->calls, ""); }
};

TEST_F(Timeouts, CallAfterTheirTimeUnlessClearedOrRestarted)
{
    TimeoutHelper::invokeLater(call, 500, {1, 2, 3});
    // This call is cleared at once and must never show up. The id 0 in the next line belongs to no
    // call and leaves the first one pending.
    TimeoutHelper::clearTimeoutById(TimeoutHelper::invokeLater(call, 500, {4, 5, 6}));
    TimeoutHelper::clearTimeoutById(0);
    clock->advance(499);
    EXPECT_EQ(calls(), "");
    clock->advance(1);
    EXPECT_EQ(calls(), "123 ");
    EXPECT_EQ(TimeoutHelper::TimeoutHelpers()->length(), 0);

    TimeoutHelper::invokeLaterInRoom2(call, 5000, {1, 2});
    // Accepts at most two arguments and refuses a third when it is called, not when the time has
    // come.
    EXPECT_THROW(TimeoutHelper::invokeLaterInRoom2(call, 5000, {1, 2, 3}), Error);
    clock->advance(1000);
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_TRUE(TimeoutHelper::TimeoutHelpers()->isEmpty());
    clock->advance(10000);
    EXPECT_EQ(calls(), "");
}

TEST_F(Timeouts, InARoomCountFrames)
{
    // Frames are delay × rate / 1000, cut off: 100 ms at 48 give 4.8 and thus 4. A delay other
    // than 0 takes at least one frame, even a negative one. With a rate of 2, both delays end
    // after a single frame.
    struct {
        int frameRate, delay, frames;
    } cases[] = {{48, 0, 0}, {48, 100, 4}, {48, 10, 1}, {48, -5, 1}, {48, 1000, 48}, {2, 0, 1}, {2, 5000, 1}};
    for (auto [frameRate, delay, frames] : cases) {
        Loop::the().setFrameRate(frameRate);
        invokeLaterInRoom(call, delay, {1, 2, 3});
        // With 0 frames the function has already run inside invokeLaterInRoom, so there is no
        // earlier moment to check.
        if (frames > 0) {
            clock->advanceFrames(frames - 1);
            EXPECT_EQ(calls(), "") << frameRate << " " << delay;
            clock->advanceFrames();
        }
        EXPECT_EQ(calls(), "123 ") << frameRate << " " << delay;
    }
}

TEST_F(Timeouts, OfARoomEndWithItOrWithTheirHolder)
{
    auto held = invokeLaterInRoom(call, 100, {1, 2, 3});
    // Clearing returns null, to be stored in the variable that held the timeout. Clearing null
    // again is allowed.
    held = clearTimeoutInRoom(held);
    EXPECT_EQ(clearTimeoutInRoom(held), nullptr);
    invokeLaterInRoom({caller, &Caller::fail}, 50);
    for (int i = 0; i < 3; ++i)
        InvokeLaterInRoom2::invokeLaterInRoom2(call, 100, {i, i, i});
    EXPECT_THROW(InvokeLaterInRoom2::invokeLaterInRoom2(call, 100, {1, 2, 3, 4}), Error);
    // An error in one call doesn't affect the others.
    uncaughtErrors()->addOnce(caller, &Caller::hearError);
    // At 48 frames a second, 50 ms become 2 frames, or about 42 ms, and 100 ms become 4 frames, or
    // about 83 ms. After 60 ms the failing call has run and the other three still wait.
    clock->advance(60);
    EXPECT_EQ(calls(), "the reel is gone");
    EXPECT_EQ(TimeoutInfo::timeouts()->size(), 3);
    TimeoutInfo::clearTimeouts();
    EXPECT_TRUE(TimeoutInfo::timeouts()->isEmpty());
    clock->advance(1000);
    EXPECT_EQ(calls(), "");
}

TEST_F(Timeouts, OnStageAskWhenTheyAreDue)
{
    auto stage = make<Stage>();
    auto banner = make<Container>(), gone = make<Container>();
    stage->addChild(banner);
    stage->addChild(gone);
    // A delay of 0 calls at once and returns 0. The container in the next line is on no stage, so
    // its function isn't called, which is why "123 " appears once.
    EXPECT_EQ(setTimeoutIfOnStage(banner, call, 0, {1, 2, 3}), 0u);
    EXPECT_EQ(setTimeoutIfOnStage(make<Container>(), call, 0, {1, 2, 3}), 0u);
    EXPECT_EQ(calls(), "123 ");
    setTimeoutIfOnStage(banner, call, 100, {4, 5, 6});
    setTimeoutIfOnStage(gone, call, 100, {7, 8, 9});
    // The stage is looked at when the call falls due: this object was there when the timeout was
    // set, but its call is dropped.
    gone->removeFromParent();
    clock->advance(200);
    EXPECT_EQ(calls(), "456 ");
}

TEST_F(Timeouts, ThatCountFramesAreForgottenAtARestart)
{
    make<TimeoutInfo>("late", 500, call, arrayOf(1, 2, 3))->goTimeout();
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_TRUE(TimeoutInfo::timeouts()->isEmpty());
    // 60 steps of 25 ms make 1500 ms, well past the delay of 500.
    for (int frame = 0; frame < 60; ++frame)
        clock->advance(25);
    EXPECT_EQ(calls(), "");
}

#include "tests/client/common/utils/TimeoutTest.classes.h"
