/*
 * Runs single-step tasks and checks when they signal completion or an error. Reel is at once the
 * target of their calls, the source of their events and the keeper of the log that the checks
 * read. executed() connects the reel to a task's signals and starts it, and written() hands out
 * the log and empties it, so an expectation covers what happened since the last reading. Time
 * passes when a test advances the manual clock.
 */
#include "common/ApplicationExecution.h"
#include "common/gui/IPlayable.h"
#include "common/tasks/AsyncTaskTask.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/EventBasedMethodTask.h"
#include "common/tasks/FrameDelayTask.h"
#include "common/tasks/LogMessageTask.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/PlayablePlayTask.h"
#include "common/tasks/SignalBasedTask.h"
#include "common/tasks/TweenTask.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Container.h"
#include "platform/tween/Tween.h"
#include "tests/Test.h"
#include "tests/platform/log/LineKeeper.h"

class Reel : public Container, public virtual IPlayable {
    CLASS()
public:
    void destroy() override {}
    void play() override {}
    void stop() override { log += "stop "; }
    void gotoAndStop(Value) override {}
    void gotoAndPlay(Value label, Value) override { log += label.toText().str() + " "; }
    int totalFrames() override { return 1; }
    Ref<DisplayObject> displayObject() override { return this; }
    Value displayObjectAny() override { return Ref(this); }
    Ref<Signal<>> animationComplete() override { return completed; }
    bool hasLabel(Text) override { return true; }

    // Dispatches "stopped" before it returns, so a task that waits for this event has to listen
    // before it makes the call.
    void spin(Value a, Value b, Value c, Value d)
    {
        for (auto& value : {a, b, c, d})
            log += value.toText().str();
        log += " ";
        dispatchEventWith("stopped");
    }
    // Receives the signal ahead of the task's own arguments and keeps it, so that the test decides
    // when the call is over.
    void spinLater(Ref<Signal<>> end, Text name)
    {
        log += name.str() + " ";
        ending = end;
    }
    void hear() { log += "complete "; }
    void hearError(Text text) { log += text.str() + " "; }

    Ref<Signal<>> completed = make<Signal<>>(), ending;
    std::string log;
};

struct LeafTasks : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    Ref<Reel> reel = make<Reel>();

    // Listens before it starts the task, because many tasks complete inside execute() and a later
    // listener would miss that.
    template <class T> Ref<T> executed(Ref<T> task)
    {
        task->getCompleteSignal()->add(reel, &Reel::hear);
        task->getErrorSignal()->add(reel, &Reel::hearError);
        task->execute();
        return task;
    }
    std::string written() { return std::exchange(reel->log, ""); }
};

TEST_F(LeafTasks, CallFunctions)
{
    executed(MethodTask::create({reel, &Reel::spin}, arrayOf(1, 2, 3, 4)));
    EXPECT_EQ(written(), "1234 complete ");
    // Eleven arguments raise an Error, and neither "stop" nor "complete" is logged: the next
    // reading holds nothing but "three ".
    EXPECT_THROW(executed(MethodTask::create({reel, &Reel::stop}, arrayOf(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11))), Error);
    auto later = executed(MethodTask::createAsync({reel, &Reel::spinLater}, arrayOf("three")));
    EXPECT_EQ(written(), "three ");
    reel->ending->dispatch();
    EXPECT_EQ(written(), "complete ");
    EXPECT_EQ(later->description(), "[class MethodTask]: running method:       ;  passing-signal-param=true");
}

TEST_F(LeafTasks, WaitForAnEventOrASignal)
{
    executed(make<EventBasedMethodTask>(reel, "stopped", AnyFunction(reel, &Reel::spin), arrayOf(1, 2, 3, 4)));
    // spin() has already dispatched "stopped" itself. This second event must not lead to a second
    // "complete".
    reel->dispatchEventWith("stopped");
    EXPECT_EQ(written(), "1234 complete ") << "the event came during the call";
    // With no event to wait for, the task is complete as soon as the method has returned.
    executed(make<EventBasedMethodTask>(reel, nullptr, AnyFunction(reel, &Reel::stop)));
    EXPECT_EQ(written(), "stop complete ");
    auto cancelled = executed(make<EventBasedMethodTask>(reel, "stopped", AnyFunction(reel, &Reel::stop)));
    cancelled->cancel();
    reel->dispatchEventWith("stopped");
    EXPECT_EQ(written(), "stop ");

    auto clicked = make<Signal<Text>>();
    // Comes before a task listens, and a signal doesn't keep it for later listeners.
    clicked->dispatch("before");
    executed(make<SignalBasedTask>(clicked));
    auto other = executed(make<SignalBasedTask>(clicked));
    other->cancel();
    // Of the two tasks one is cancelled, and the other completes with the first dispatch and
    // ignores the second, which leaves a single "complete".
    for (int i = 0; i < 2; ++i)
        clicked->dispatch("now");
    EXPECT_EQ(written(), "complete ");
}

TEST_F(LeafTasks, WaitForATimeOrForFrames)
{
    executed(make<NoOpTask>());
    executed(make<FrameDelayTask>(0));
    EXPECT_EQ(written(), "complete complete ");
    auto pause = executed(make<NoOpTask>(1500));
    auto frames = executed(make<FrameDelayTask>(100));
    EXPECT_EQ(pause->description(), "[class NoOpTask]: delay=1500");
    EXPECT_EQ(frames->description(), "[class FrameDelayTask]: frames=6");
    // 200 ms are enough for the 6 frames but not for the 1500 ms of the pause, so one "complete"
    // is expected.
    clock->advance(200);
    EXPECT_EQ(written(), "complete ");
    pause->cancel();
    executed(make<FrameDelayTask>(100))->destroy();
    executed(make<FrameDelayTask>(100));
    // The last delay is neither cancelled nor destroyed. It is dropped because it was scheduled
    // under the previous id.
    ++ApplicationExecution::id;
    clock->advance(5000);
    EXPECT_EQ(written(), "") << "calls that were cancelled, or belong to the last run, are dropped";
}

TEST_F(LeafTasks, LogOnlyWhereDebuggingIsOn)
{
    auto keeper = make<LineKeeper>();
    LogSetup::replace(LogLevel::Debug, {keeper});
    executed(make<LogMessageTask>("entered", "Lobby"));
    // The level now hides the debug message "left", but its task must complete all the same, or a
    // sequence would hang on it.
    LogSetup::setLevel("Lobby", LogLevel::Info);
    executed(make<LogMessageTask>("left", "Lobby"));
    EXPECT_EQ(keeper->lines, "DEBUG Lobby: entered\n");
    EXPECT_EQ(written(), "complete complete ");
    // The log setup is shared by the whole process, so the keeper is taken out again for the tests
    // that follow.
    LogSetup::replace(LogLevel::Off, {});
}

TEST_F(LeafTasks, MakeATaskWhenItsTurnComes)
{
    Ref<NoOpTask> made;
    // Keeps the created task in a variable of the test, which can then make it fail from outside.
    auto create = [&](double delay) { return made = make<NoOpTask>(delay); };
    executed(make<AsyncTaskTask>(AnyFunction(reel, create), arrayOf(100)));
    clock->advance(100);
    EXPECT_EQ(written(), "complete ");
    executed(make<AsyncTaskTask>(AnyFunction(reel, create), arrayOf(100)));
    // An error of the created task is passed on as the error of the task that created it.
    made->dispatchError("gone");
    EXPECT_EQ(written(), "gone ");
}

TEST_F(LeafTasks, PlayAnimationsToTheirEnd)
{
    auto task = make<PlayablePlayTask>(reel, "#Win");
    // The function runs before completion is signalled, hence "stop" ahead of "complete".
    task->setAdditionalFunction({reel, &Reel::stop});
    executed(task);
    reel->completed->dispatch();
    // The task has stopped listening after the first end, so this one adds nothing to the log.
    reel->completed->dispatch();
    EXPECT_EQ(written(), "#Win stop complete ");
    executed(task)->cancel();
    reel->completed->dispatch();
    EXPECT_EQ(written(), "#Win stop ");
    executed(make<ClipPlayTask>(nullptr));
    EXPECT_EQ(written(), "complete ") << "without a clip there is nothing to wait for";
}

TEST_F(LeafTasks, ContinueWhenATweenHasReachedAProgress)
{
    struct {
        double completeAt;
        int milliseconds;
    } cases[] = {{1, 1000}, {0.5, 500}, {2, 1000}, {-1, 0}};
    // The time is checked from both sides: for 0.5 nothing may be heard after 470 ms, and
    // "complete" must be there after 530 ms. A progress of 2 counts as the end of the tween, and
    // -1 completes with the first step of the clock rather than inside execute().
    for (auto [completeAt, milliseconds] : cases) {
        reel->setX(0);
        auto task = make<TweenTask>(Tween::to(reel, 1, {{"x", 100}}), completeAt);
        clock->advance(2000);
        EXPECT_EQ(reel->x(), 0) << "it waits for its task";
        executed(task);
        clock->advance(std::max(milliseconds - 30, 0));
        EXPECT_EQ(written(), "") << completeAt;
        clock->advance(60);
        EXPECT_EQ(written(), "complete ") << completeAt;
        // Even in the shortest case 1060 ms have now passed, more than the one second that the
        // tween lasts.
        clock->advance(1000);
        EXPECT_EQ(reel->x(), 100) << "the tween plays on";
    }

    auto stage = make<Container>();
    stage->addChild(reel);
    // x goes from 100 back to 0 in one second. The cancel comes halfway, takes the reel off the
    // stage and stops the tween, so x stays above 0 although the clock runs on past the end.
    auto task = make<TweenTask>(Tween::to(reel, 1, {{"x", 0}}))->onCancelRemove(reel);
    executed(task);
    clock->advance(500);
    task->cancel();
    clock->advance(1000);
    EXPECT_FALSE(reel->parent());
    EXPECT_GT(reel->x(), 0);
    EXPECT_EQ(written(), "");
}

#include "tests/client/common/tasks/LeafTaskTest.classes.h"
