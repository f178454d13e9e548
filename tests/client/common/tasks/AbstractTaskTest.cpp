/*
 * Checks what AbstractTask promises to those who wait for it: progress, then one end, even when
 * scripts halt or fail at its hooks. Step is a task that ends within execute(), so a test can read
 * the whole course from its log right after the call. The fixture makes the task a listener of its
 * own signals. Hooks and the execution id are global and are put back after use.
 */
#include "common/tasks/AbstractTask.h"

#include "common/ApplicationExecution.h"
#include "common/tasks/ExecutionContext.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskExecutionQueue.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "platform/events/Event.h"
#include "tests/Test.h"

// Reports 0.5 twice and then ends, with an error if a failure text is set and with success
// otherwise.
class Step : public AbstractTask {
    CLASS()
public:
    void executeImpl(Ref<ExecutionContext> context) override
    {
        received = context;
        report(0.5);
        report(0.5);
        if (failure.isNull())
            dispatchComplete();
        else
            dispatchError(failure);
    }
    void report(double progress) { dispatchProgress(progress); }
    void cancel() override { cancelled = true; }

    void hearComplete() { log += "complete "; }
    void hearError(Text text) { log += text.str() + " "; }
    void hearProgress(Ref<ITask> task) { log += numberToText(task->getProgress()) + " "; }
    void halt(Ref<AspectJoinPoint> point) { point->setHaltExecution(true); }

    Ref<ExecutionContext> received;
    Text failure;
    bool cancelled = false;
    std::string log;
};

struct Tasks : testing::Test {
    Ref<Step> task = make<Step>();

    void SetUp() override
    {
        task->getCompleteSignal()->add(task, &Step::hearComplete);
        task->getErrorSignal()->add(task, &Step::hearError);
        task->getProgressSignal()->add(task, &Step::hearProgress);
    }
    void TearDown() override
    {
        // Hooks go first, so that none of them runs while the task is destroyed.
        aspects::restart();
        task->destroy();
    }
};

TEST_F(Tasks, TellTheirProgressAndThenTheirEnd)
{
    task->execute();
    // The repeated 0.5 is not told again. Completion sets the progress to 1 without a progress
    // signal of its own.
    EXPECT_EQ(task->log, "0.5 complete ");
    EXPECT_EQ(task->getProgress(), 1);
    EXPECT_FALSE(task->received->parent());

    task->log = "";
    task->failure = "no network";
    auto other = make<Step>();
    other->getErrorSignal()->add(task, &Step::hearError);
    // The first run writes "0.5", the task's own error and the one forwarded through the other
    // task. The second adds just the task's own: its progress is still 0.5 and the forwarding is
    // used up. That makes three errors in all.
    task->forwardErrorTo(other);
    task->execute();
    task->execute();
    EXPECT_EQ(task->log, "0.5 no network no network no network ") << "only the first error is passed on";
}

TEST_F(Tasks, CanBeStoppedAtTheirHooks)
{
    // With a new execution id, a task counts as outdated until it has really run. A run halted
    // beforehand raises the execution count but leaves the task outdated.
    ApplicationExecution::id = 1;
    int count = AbstractTask::executionCount;
    auto before = aspects::signalOf("Task.execute.before", true);
    before->add(task, &Step::halt);
    task->execute();
    EXPECT_FALSE(task->received);
    EXPECT_TRUE(ApplicationExecution::isTaskOutdated(task));
    EXPECT_EQ(AbstractTask::executionCount, count + 1);
    before->removeAll();

    // The task runs this time, but its completion is halted: no signal is sent and the progress
    // stays at 0.5.
    aspects::signalOf("AbstractTask.dispatchComplete.before", true)->add(task, &Step::halt);
    task->execute();
    EXPECT_EQ(task->log, "0.5 ");
    EXPECT_EQ(task->getProgress(), 0.5);
    EXPECT_FALSE(ApplicationExecution::isTaskOutdated(task));

    aspects::signalOf("AbstractTask.wantsToStart", true)->add(task, &Step::halt);
    EXPECT_FALSE(task->wantsToStart());
    ApplicationExecution::id = 0;
}

TEST_F(Tasks, EndEvenIfScriptsFailAtTheirHooks)
{
    for (const char* hook : {"Task.execute.before", "Task.execute.after", "AbstractTask.wantsToStart",
             "AbstractTask.dispatchComplete.before", "AbstractTask.dispatchComplete.after",
             "TaskExecutionInfo.wantsToStart", "Tasks.appendTask", "TaskExecutionQueue.runNextIfPossible", "ours"})
        aspects::signalOf(hook, true)->add([] { throw Error("a script's"); });
    // The sequence runs three times: directly, through a queue with one place, and with the script
    // "ours". Each run has to complete although every hook on its way throws.
    int completed = 0;
    auto sequence = make<TaskSequence>();
    sequence->getCompleteSignal()->add(sequence, [&] { ++completed; });
    sequence->appendTask(task);
    sequence->appendTask(make<NoOpTask>());
    sequence->execute();
    make<TaskExecutionQueue>("queue", 1)->enqueueTask(sequence);
    sequence->executeWithScript("ours");
    EXPECT_EQ(completed, 3);
    aspects::restart();
}

TEST_F(Tasks, KeepTheirWeightAndIgnoreAnUnknownLength)
{
    EXPECT_EQ(task->weight(3), task);
    // A weight of 0 is refused and the earlier 3 stays.
    EXPECT_THROW(task->setRelativeWeight(0), Error);
    EXPECT_EQ(task->relativeWeight(), 3);
    // 50 of 200 gives 0.25. The next event has a total of 0, which would mean a division by zero,
    // so it is ignored.
    task->dispatchProgressByEvent(make<ProgressEvent>(50, 200));
    task->dispatchProgressByEvent(make<ProgressEvent>(50, 0));
    EXPECT_EQ(task->getProgress(), 0.25);
    // Destroying cancels the task and drops its signals. A second call must be harmless, and
    // TearDown makes yet another.
    task->destroy();
    EXPECT_TRUE(task->cancelled);
    EXPECT_FALSE(task->getCompleteSignal());
    task->destroy();
}

#include "tests/client/common/tasks/AbstractTaskTest.classes.h"
