/*
 * Checks how a queue with a limited number of running tasks picks the next one and frees a place
 * again. Tasks from say() write their word and are over at once, while a NoOpTask with a delay
 * holds a place until the clock or the test ends it. The order of the words in the log is
 * therefore the order in which the queue started its tasks.
 */
#include "common/tasks/TaskExecutionQueue.h"
#include "common/ApplicationExecution.h"
#include "common/ApplicationRestartSignal.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/NoOpTask.h"
#include "platform/clock/manual/ManualClock.h"
#include "tests/Test.h"
#include "tests/platform/log/LineKeeper.h"

struct TaskQueues : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    Ref<LineKeeper> keeper = make<LineKeeper>();
    std::string log;

    void SetUp() override { LogSetup::replace(LogLevel::Info, {keeper}); }
    // Log setup, restart signal and execution id outlive a test, so they are put back for the next
    // one.
    void TearDown() override
    {
        LogSetup::replace(LogLevel::Off, {});
        ApplicationRestartSignal::signal()->dispatch();
        ApplicationExecution::id = 0;
    }
    // The word is copied into the function, which may run long after this call has returned.
    Ref<ITask> say(Text word)
    {
        return MethodTask::create({keeper, [this, word] { log += word.str() + " "; }});
    }
    std::string written() { return std::exchange(log, ""); }
};

TEST_F(TaskQueues, StartByPriorityThenAsTheyCame)
{
    auto queue = make<TaskExecutionQueue>("messages", 1);
    auto first = make<NoOpTask>(100);
    queue->enqueueTask(first);
    queue->enqueueTask(say("A"));
    queue->enqueueTask(say("B"), 5);
    queue->enqueueTask(say("C"), 5);
    queue->enqueueTask(say("D"), 1);
    // The running task isn't counted, just the four that wait for it.
    EXPECT_EQ(queue->queueLength(), 4);
    EXPECT_EQ(written(), "");
    clock->advance(100);
    // B and C share priority 5 and keep their order, D follows with 1, and A comes last with the
    // default.
    EXPECT_EQ(written(), "B C D A ");
    queue->enqueueTask(say("E"));
    EXPECT_EQ(written(), "E ") << "there was room";
    EXPECT_EQ(queue->runningLength(), 0);
}

TEST_F(TaskQueues, ContinueHoweverATaskEnds)
{
    auto queue = make<TaskExecutionQueue>("uploads", 2)->verboseEnabled(true);
    // The clock isn't advanced in this test, so these two end by nothing but a dispatched error.
    auto failing = make<NoOpTask>(1e6), running = make<NoOpTask>(1e6);
    queue->enqueueTask(failing);
    queue->enqueueTask(running);
    queue->enqueueTask(MethodTask::create({keeper, [] { throw Error("no picture"); }}));
    queue->enqueueTask(say("next"));
    // Looks at the last report, written when "next" came in: two tasks were running and two were
    // waiting.
    EXPECT_EQ(keeper->lines.substr(keeper->lines.rfind("uploads")),
        "uploads - Waiting for running tasks to complete, Running_Count=2 and Queue_Length=2\n");
    failing->dispatchError("no network");
    // A task that is over already must not free a second place, or the running count below would
    // be 0.
    failing->dispatchError("again");
    EXPECT_EQ(written(), "next ");
    EXPECT_NE(
        keeper->lines.find("Error executing Task, logging and moving to next task no picture"), std::string::npos);
    EXPECT_EQ(queue->runningLength(), 1);

    queue->setMaxConcurrent(1);
    for (const char* word : {"x", "y"})
        queue->enqueueTask(say(word));
    EXPECT_EQ(queue->removeQueuedTasks()->size(), 2);
    EXPECT_EQ(queue->runningLength(), 1);
    queue->enqueueTask(say("never"));
    queue->destroy();
    // Frees the last place, but a destroyed queue has nothing left to start.
    running->dispatchError();
    EXPECT_EQ(written(), "");
}

TEST_F(TaskQueues, AreFreeAfterARestart)
{
    auto queue = make<TaskExecutionQueue>("messages", 1);
    queue->enqueueTask(make<NoOpTask>(100));
    queue->enqueueTask(say("old"));
    ApplicationRestartSignal::signal()->dispatch();
    ++ApplicationExecution::id;
    // The delay of the old run no longer reports its end. Had the queue not let go of it at the
    // restart, its one place would stay taken for good.
    clock->advance(1000);
    EXPECT_EQ(queue->queueLength() + queue->runningLength(), 0);
    queue->enqueueTask(say("new"));
    EXPECT_EQ(written(), "new ");
}

TEST_F(TaskQueues, DoNotOverflowTheStack)
{
    auto queue = make<TaskExecutionQueue>("files", 1);
    int ran = 0;
    queue->enqueueTask(make<NoOpTask>(100));
    // These tasks complete inside their own start. If each end started the next task by a nested
    // call, the stack would grow with the length of the queue.
    for (int i = 0; i < 10'000; ++i)
        queue->enqueueTask(MethodTask::create({keeper, [&] { ++ran; }}));
    clock->advance(100);
    EXPECT_EQ(ran, 10'000);
}
