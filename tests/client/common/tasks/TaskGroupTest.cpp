/*
 * Checks groups that run their steps one after another or side by side, and how ends, errors,
 * cancelling and progress pass between a group and its steps. A Load writes its name when it
 * starts and the name with a minus when it is cancelled, and watched() writes the group's signals
 * into the same string. One expected text thus fixes the order of events across steps and group.
 * The steps a, b and c end when a test tells them to, or fail in their start if a flag says so.
 */
#include "common/tasks/ExecutionContext.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskGroupLifecycle.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ScriptingUtils.h"
#include "platform/clock/manual/ManualClock.h"
#include "tests/Test.h"
#include "tests/platform/log/LineKeeper.h"

// A task that ends when the test says so.
class Load : public AbstractTask {
    CLASS()
public:
    // The log may be left out only for a step that is neither started nor cancelled, since both
    // write through the pointer unchecked.
    explicit Load(std::string* log = nullptr, Text name = "") : log(log), name(std::move(name)) {}

    // Writes the name before it throws or fails, so that a start that went wrong can be seen in
    // the log too.
    void executeImpl(Ref<ExecutionContext> context) override
    {
        *log += name.str() + " ";
        received = context;
        if (throws)
            throw Error("no memory");
        if (failsAtOnce)
            fail("lost");
    }
    void finish() { dispatchComplete(); }
    void progress(double progress) { dispatchProgress(progress); }
    void fail(Text text) { dispatchError(text); }
    // Doesn't look at whether the step is running, so the log also shows cancels of steps that are
    // over or were not started.
    void cancel() override
    {
        *log += "-" + name.str() + " ";
        if (failsToCancel)
            throw Error("its clip is gone");
    }
    bool wantsToStart(Ref<ExecutionContext>) override { return wanted; }
    Text description() override { return "load " + name; }

    std::string* log;
    Text name;
    Ref<ExecutionContext> received;
    bool wanted = true, failsAtOnce = false, failsToCancel = false, throws = false;
};

struct TaskGroups : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    std::string log;
    Ref<Load> a = make<Load>(&log, "a"), b = make<Load>(&log, "b"), c = make<Load>(&log, "c");
    // Object_ may be declared after its use here, because the initializers of members are compiled
    // when the whole class is known.
    Ref<Object> owner = make<Object_>();
    struct Object_ : Object {};

    template <class T> Ref<T> watched(Ref<T> group)
    {
        group->getCompleteSignal()->add(owner, [this] { log += "complete "; });
        group->getErrorSignal()->add(owner, [this](Text text) { log += text.str() + "! "; });
        // Progress is cut to five characters, not rounded: two thirds is written as 0.666.
        group->getProgressSignal()->add(
            owner, [this](Ref<ITask> task) { log += numberToText(task->getProgress()).substr(0, 5) + " "; });
        return group;
    }
    Ref<TaskSequence> sequence()
    {
        auto group = watched(make<TaskSequence>());
        group->appendTasks(arrayOf(a, b, c));
        return group;
    }
    // The default is the largest int, which amounts to no limit.
    Ref<TaskRace> race(int throttle = 0x7fffffff)
    {
        auto group = watched(make<TaskRace>(nullptr, throttle));
        group->appendTasks(arrayOf(a, b, c));
        return group;
    }
    std::string written() { return std::exchange(log, ""); }
    void TearDown() override
    {
        ScriptingUtils::restart();
        LogSetup::replace(LogLevel::Off, {});
    }
};

TEST_F(TaskGroups, ASequenceRunsItsStepsOneAfterAnother)
{
    auto group = sequence();
    group->setRetryId(7);
    // The weights are 1, 2 and 1, so half of a is 0.5 / 4 = 0.125. With a done it is 0.25, with b
    // skipped 3 / 4 = 0.75.
    b->setRelativeWeight(2);
    b->wanted = false;
    group->execute();
    a->progress(0.5);
    EXPECT_EQ(written(), "a 0.125 ");
    EXPECT_EQ(a->retryId(), 7);
    EXPECT_EQ(a->received->retryId(), 7);
    EXPECT_EQ(a->received->parent()->source(), Value(group));
    a->finish();
    EXPECT_EQ(written(), "0.25 0.75 c ") << "a step that does not want to start counts as completed";
    a->finish();
    EXPECT_EQ(written(), "") << "a step that is over is not heard any more";
    // While it runs, a sequence accepts neither new steps nor a second start.
    EXPECT_THROW(group->appendDelay(5), Error);
    EXPECT_THROW(group->execute(), Error);
    c->finish();
    EXPECT_EQ(written(), "1 complete ");
    group->execute();
    EXPECT_EQ(written(), "a ") << "it can run again";
}

TEST_F(TaskGroups, SynchronousStepsDoNotOverflowTheStack)
{
    auto group = watched(make<TaskSequence>());
    // If each step called the next one recursively, the stack would overflow.
    for (int i = 0; i < 20'000; ++i)
        group->appendTask(make<NoOpTask>());
    // Otherwise the log would get an entry for each of the 20,000 steps.
    group->getProgressSignal()->removeAll();
    group->execute();
    EXPECT_EQ(written(), "complete ");

    // With a throttle of 1 a race also runs its tasks one by one, so it needs the same protection
    // against nested calls.
    auto many = watched(make<TaskRace>(nullptr, 1));
    many->appendTasks(group->getTasks());
    many->getProgressSignal()->removeAll();
    many->execute();
    EXPECT_EQ(written(), "complete ");
    EXPECT_EQ(many->getProgress(), 1);
}

TEST_F(TaskGroups, ASequenceFailsWithItsStep)
{
    auto group = sequence();
    group->execute();
    a->finish();
    b->fail("lost");
    // The step has failed already, so its completion is ignored and c doesn't start.
    b->finish();
    EXPECT_EQ(written(), "a 0.333 b lost! ");
    EXPECT_TRUE(group->isRunning()) << "it can't be executed again";

    auto keeper = make<LineKeeper>();
    LogSetup::replace(LogLevel::Debug, {keeper});
    auto outer = watched(make<TaskSequence>());
    auto inner = make<TaskSequence>();
    // The failing step sits two levels deep, to show that its exception passes through both groups
    // but is reported once.
    inner->appendTask(a);
    outer->appendTask(inner);
    a->throws = true;
    EXPECT_THROW(outer->execute(), Error) << "the error also reaches the code that has started the task";
    EXPECT_TRUE(log.starts_with("a Task Failed:\nno memory\n")) << log;
    // The first "Task Failed" begins at index 2, after "a ". Searching from index 10 finds just a
    // second one.
    EXPECT_EQ(log.find("Task Failed", 10), std::string::npos) << "it fails once";
    EXPECT_TRUE(keeper->lines.starts_with("ERROR com.orvanta.client.common.tasks::TaskSequence: Task Failed:\n"));
}

TEST_F(TaskGroups, NothingMoreStartsInACancelledGroup)
{
    for (bool destroyed : {false, true}) {
        auto stopAtProgress = [&](Ref<AbstractTaskAggregator> group) {
            // Stops the group from inside its own progress signal, which is dispatched after a
            // step has ended and before the next one starts. The listener from watched() was added
            // earlier, so the progress is written before the cancel.
            group->getProgressSignal()->addOnce(owner, [=] { destroyed ? group->destroy() : group->cancel(); });
            group->execute();
            a->finish();
            group->destroy();
        };
        stopAtProgress(sequence());
        // After a cancel, the final destroy() cancels the current step a second time. A group that
        // was destroyed at once has nothing left to cancel.
        EXPECT_EQ(written(), destroyed ? "a 0.333 -a " : "a 0.333 -a -a ");
        stopAtProgress(race(2));
        // The end of a has freed a place, yet c doesn't start. It is cancelled with the others
        // although it never ran.
        EXPECT_EQ(written(), "a b 0.333 -a -b -c ");
    }
}

TEST_F(TaskGroups, ADestroyedStepNotifiesNobody)
{
    for (bool destroyed : {false, true}) {
        auto group = sequence();
        group->execute();
        // Both ways cut the step off from its group, but destroy() also cancels it, which shows as
        // "-a".
        destroyed ? a->destroy() : a->clearSignals();
        a->progress(0.5);
        a->fail("late");
        a->finish();
        EXPECT_EQ(written(), destroyed ? "a -a " : "a ");
    }
}

TEST_F(TaskGroups, ARaceKeepsToItsThrottle)
{
    auto group = race(2);
    group->execute();
    EXPECT_EQ(written(), "a b ");
    b->finish();
    a->progress(0.5);
    a->finish();
    c->finish();
    // The end of b gives 1 / 3 and lets c start. Half of a makes it 1.5 / 3 = 0.5, and the end of
    // a 2 / 3.
    EXPECT_EQ(written(), "0.333 c 0.5 0.666 1 complete ");
    EXPECT_THROW(group->appendDelay(5), Error) << "a completed race counts as running until it is cancelled";
    group->cancel();
    EXPECT_EQ(written(), "-a -b -c ");
    group->execute();
    EXPECT_EQ(written(), "a b ");
}

TEST_F(TaskGroups, ARaceCancelsAllWithTheFirstError)
{
    auto group = race();
    group->execute();
    b->fail("lost");
    c->fail("late");
    // The steps are cancelled before the error is passed on, so a listener finds nothing running.
    // The late error of c is not heard.
    EXPECT_EQ(written(), "a b c -a -b -c lost! ");

    b->failsAtOnce = true;
    group->execute();
    // c is missing among the starts: the race was over before its turn came, though it is
    // cancelled like the rest.
    EXPECT_EQ(written(), "a b -a -b -c lost! ") << "a step that fails in its start ends it as well";

    b->failsAtOnce = false;
    a->failsToCancel = true;
    group->execute();
    c->fail("lost");
    EXPECT_EQ(written(), "a b c -a -b -c lost! ") << "a step that can't be cancelled doesn't block the others";
}

TEST_F(TaskGroups, ARaceCanRunAgainAfterAnExceptionFromAStart)
{
    auto group = race();
    b->throws = true;
    EXPECT_THROW(group->execute(), Error);
    EXPECT_THAT(written(), testing::StartsWith("a b -a -b -c Task Failed"));
    // Unlike a sequence whose step has failed, the race is ready to be executed again.
    EXPECT_FALSE(group->isRunning());
    b->throws = false;
    group->execute();
    for (auto& task : {a, b, c})
        task->finish();
    EXPECT_EQ(written(), "a b c 0.333 0.666 1 complete ");
}

TEST_F(TaskGroups, ARaceCanWaitBeforeItCompletes)
{
    auto group = watched(make<TaskRace>());
    group->getPreCompleteSignal()->add(owner, [this] { log += "before "; });
    group->setPreCompleteDelay(3000);
    group->appendTask(a);
    for (bool cancelled : {false, true}) {
        group->execute();
        a->finish();
        clock->advance(2999);
        // Throws away what was logged up to here, so that the next check sees the last millisecond
        // alone.
        written();
        if (cancelled)
            group->cancel();
        clock->advance(1);
        EXPECT_EQ(written(), cancelled ? "-a " : "before complete ");
        // A completed race counts as running until it is cancelled, and the next pass couldn't
        // execute it.
        group->cancel();
        written();
    }
    auto empty = watched(make<TaskRace>());
    empty->execute();
    EXPECT_EQ(written(), "complete ");
    EXPECT_FALSE(empty->isRunning());
}

TEST_F(TaskGroups, ScriptsFindThemByTheirNames)
{
    for (const char* name : {"first", "second"})
        TaskNames::add(name);
    // The names are taken from the end: the group made first gets the name added last, and the
    // third finds none left.
    auto second = watched(make<TaskSequence>()), first = make<TaskSequence>(), unnamed = make<TaskSequence>();
    EXPECT_EQ(second->name(), "second");
    EXPECT_EQ(first->name(), "first");
    EXPECT_TRUE(unnamed->name().isNull());

    auto halt = [](Ref<AspectJoinPoint> point) { point->setHaltExecution(true); };
    // The group's own name is part of the event name, so a script can address one group. The
    // subscription is used up by the first execute(), and the second one goes through.
    ScriptingUtils::subscribeOnce("TaskSequence.Starting_second", halt);
    second->appendTask(a);
    second->execute();
    EXPECT_EQ(written(), "");
    EXPECT_FALSE(second->isRunning());
    second->execute();
    EXPECT_EQ(written(), "a ");

    ScriptingUtils::subscribeOnce("Tasks.appendTask", halt);
    // A halted append returns null and leaves the group as it was.
    EXPECT_FALSE(first->appendTask(b));
    EXPECT_TRUE(first->isEmpty());
    ScriptingUtils::subscribeOnce(
        "Tasks.futureTask_bonus", [](Ref<AspectJoinPoint> point) { EXPECT_EQ(point->data().as<Array>()->size(), 2); });
    first = watched(first);
    // The step is registered under a name, and the function supplies the task for it.
    first->appendFutureTask("bonus", {owner, [this] { return b; }});
    first->execute();
    b->finish();
    EXPECT_EQ(written(), "b 1 complete ");
}

TEST_F(TaskGroups, StepsCanBeWrittenAndEdited)
{
    auto group = make<TaskSequence>("spin", nullptr, true);
    EXPECT_EQ(group->appendDelay(0), group);
    EXPECT_EQ(group->appendDelay(-5), group);
    group->appendFrameDelay(0);
    group->appendLabel("bonus");
    group->appendParallel(a, nullptr, b);
    // The delays of 0 and -5 and the frame delay add one step between them, the label is the
    // second, and the race made by appendParallel() the third.
    EXPECT_EQ(group->numTasks(), 3);
    // The null among the parallel tasks has been left out.
    EXPECT_EQ(as<TaskRace>(group->getTaskAt(2))->getTasks()->toString(), "[class Load],[class Load]");
    EXPECT_EQ(group->getLabelIndex("jackpot"), -1);
    // There is no such label, so nothing is replaced and nothing added.
    group->replaceLabelTask("jackpot", c);
    group->replaceLabelTask("bonus", c);
    EXPECT_EQ(group->getTaskAt(1), c);
    group->prependMethod({owner, [this](Text text, int number) { log += (text + number).str() + " "; }}, {"x", 5});
    group->appendTask(c, 3);
    // A weight of 0 leaves the earlier weight of 3 in place.
    group->appendTask(c, 0);
    EXPECT_EQ(c->relativeWeight(), 3);

    auto keeper = make<LineKeeper>();
    LogSetup::replace(LogLevel::Debug, {keeper});
    group->execute();
    EXPECT_EQ(written(), "x5 c ");
    // There are six steps: the three from above, the method put in front and c appended twice. The
    // label that c replaced has moved from second to third place.
    EXPECT_NE(keeper->lines.find("TaskSequence 'spin' is executing task 3/6 : load c\n"), std::string::npos);
}

TEST_F(TaskGroups, ASequenceThatSkipsFailuresCancelsTheFailedTaskAndGoesOn)
{
    int uncaught = 0;
    uncaughtErrors()->add(owner, [&] { ++uncaught; });
    auto inner = make<TaskSequence>(), group = make<TaskSequence>();
    auto d = make<Load>(&log, "d"), e = make<Load>(&log, "e");
    a->throws = b->failsAtOnce = d->throws = true;
    inner->appendTasks(arrayOf(c, d));
    group->appendTasks(arrayOf(a, b, inner, e));
    group->setSkipsFailures(true);
    group->getCompleteSignal()->add(owner, [this] { log += "complete"; });

    group->execute();
    // The end of c starts d, which throws. That ends the inner sequence, and the outer one skips
    // it and goes on with e.
    turn([&] { c->finish(); });
    e->fail("late");
    EXPECT_EQ(log, "a -a b -b c d -d e -e complete");
    // The exceptions of a and d are reported as uncaught, while the errors that b and e dispatch
    // are not.
    EXPECT_EQ(uncaught, 2);
    // The listener refers to a local variable, so it has to be gone before the test returns.
    endCallbacks(owner.get());
}

TEST_F(TaskGroups, SeveralCanWaitForOneTask)
{
    Ref<Signal<>> done;
    auto step = make<MethodTask>(
        nullptr, AnyFunction{owner, [&](Ref<Signal<>> signal) { done = signal; }}, make<Array>(), true);
    for (Ref<AbstractTask> task : {Ref<AbstractTask>(a), Ref<AbstractTask>(step)})
        for (std::string way : {"complete ", "lost! "}) {
            std::vector<Ref<TaskSequence>> groups;
            std::string heard;
            for (int i = 0; i < 3; ++i) {
                auto group = groups.emplace_back(make<TaskSequence>());
                group->getCompleteSignal()->add(owner, [&] { heard += "complete "; });
                group->getErrorSignal()->add(owner, [&](Text text) { heard += text.str() + "! "; });
                group->appendTask(task);
                group->execute();
            }
            // Cancelling one group must leave the listeners of the other two in place, so the end
            // of the task is heard twice.
            groups[1]->cancel();
            way == "complete " ? task->getCompleteSignal()->dispatch() : task->dispatchError("lost");
            EXPECT_EQ(heard, way + way);
        }
}

TEST_F(TaskGroups, UseTheSignalsThatATaskReturns)
{
    // Hands out the error and progress signals of another task. A group that listened to the
    // deputy's own signals instead of asking the getters would hear nothing.
    struct Deputy : AbstractTask {
        Ref<AbstractTask> other;
        void executeImpl(Ref<ExecutionContext>) override {}
        Ref<Signal<Text>> getErrorSignal() override { return other->getErrorSignal(); }
        Ref<Signal<Ref<ITask>>> getProgressSignal() override { return other->getProgressSignal(); }
        double getProgress() override { return other->getProgress(); }
    };
    auto deputy = make<Deputy>();
    deputy->other = a;
    auto group = watched(make<TaskSequence>());
    group->appendTask(deputy);
    group->execute();
    a->progress(0.5);
    a->fail("lost");
    EXPECT_EQ(written(), "0.5 lost! ");
}

TEST_F(TaskGroups, HaveTheirContextWhileTheyReportTheirEnd)
{
    for (bool fails : {false, true})
        for (auto group : std::initializer_list<Ref<AbstractTaskAggregator>>{make<TaskSequence>(), make<TaskRace>()}) {
            Ref<ExecutionContext> context = make<ExecutionContext>(), found;
            Function<void()> look{owner, [&] { found = group->executionContext(); }};
            group->getCompleteSignal()->add(look);
            group->getErrorSignal()->add(owner, [&] { look(); });
            group->appendTask(a);
            group->execute(context);
            fails ? a->fail("lost") : a->finish();
            // Listeners can still read the context while the end is reported. It is released after
            // they have been called.
            EXPECT_EQ(found, context);
            EXPECT_FALSE(group->executionContext()) << "the context would keep the group in memory";
        }
}

TEST_F(TaskGroups, ARaceFailsWhenALaterTaskRaisesAtItsStart)
{
    b->throws = true;
    race(1)->execute();
    // The end of a frees the single place, so b starts inside finish(), and its exception comes
    // out there as well as in the group's error signal.
    EXPECT_THROW(a->finish(), Error);
    EXPECT_THAT(written(), testing::HasSubstr("Task Failed"));
}

#include "tests/client/common/tasks/TaskGroupTest.classes.h"
