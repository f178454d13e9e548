/*
 * Keeps an editable list of steps and does the bookkeeping for a run, while subclasses decide when
 * each step starts. The append and prepend methods wrap functions, clips, tweens and pauses in
 * task objects and put them in `tasks`. beginRun() copies that list into `_runTasks` and records
 * the weights, startTask() starts a step by its index, and finishTask() moves its weight from the
 * running to the completed part of the progress. endRun() and endRunTelling() let go of the run's
 * objects but leave `tasks` in place for another run.
 */
#include "common/tasks/AbstractTaskAggregator.h"

#include "common/tasks/AsyncTaskTask.h"
#include "common/tasks/ClipEventTask.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/EventBasedMethodTask.h"
#include "common/tasks/ExecutionContext.h"
#include "common/tasks/FrameDelayTask.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/PlayablePlayTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TweenTask.h"
#include "common/utils/AspectHooks.h"
#include "starpak/ui/RaraClip.h"

AbstractTaskAggregator::AbstractTaskAggregator(Text name, Ref<Signal<>> completeSignal)
    : AbstractTask(std::move(completeSignal)), _name(std::move(name))
{
}

void AbstractTaskAggregator::checkNotRunning() const
{
    if (isRunning())
        throw Error("Tasks are running");
}

Ref<ITaskAggregator> AbstractTaskAggregator::appendTask(Ref<ITask> task, int relativeWeight)
{
    checkNotRunning();
    // If a listener returns a group here, the caller gets that one to chain on, and this method
    // neither sets the weight nor adds the task.
    if (auto replaced = notifyAspect<"Tasks.appendTask", Ref<ITaskAggregator>>(this, task))
        return *replaced;
    // The default of -1 fails this test, so the task keeps the weight it already has.
    if (relativeWeight > 0)
        task->setRelativeWeight(relativeWeight);
    tasks->push(task);
    return this;
}

void AbstractTaskAggregator::prependTask(Ref<ITask> task)
{
    checkNotRunning();
    // Each call inserts at the front, so prepending A and then B gives B, A.
    tasks->insert(0, task);
}

void AbstractTaskAggregator::appendTasks(Value collection)
{
    checkNotRunning();
    // These tasks go straight into the list: the hook of appendTask() isn't notified, and their
    // weights stay as they are.
    for (Value task : valuesIn(collection))
        tasks->push(task.to<Ref<ITask>>());
}

Ref<ITaskAggregator> AbstractTaskAggregator::appendMethod(AnyFunction function, Rest arguments)
{
    return appendTask(make<MethodTask>(nullptr, function, arguments, false));
}

void AbstractTaskAggregator::prependMethod(AnyFunction function, Rest arguments)
{
    prependTask(make<MethodTask>(nullptr, function, arguments, false));
}

void AbstractTaskAggregator::appendAsyncMethod(AnyFunction function, Rest arguments)
{
    appendTask(make<MethodTask>(nullptr, function, arguments, true));
}

void AbstractTaskAggregator::prependAsyncMethod(AnyFunction function, Rest arguments)
{
    prependTask(make<MethodTask>(nullptr, function, arguments, true));
}

Ref<ITaskAggregator> AbstractTaskAggregator::appendDelay(int milliseconds)
{
    // Returns the group even when nothing is added, so that a chain of calls can go on.
    return milliseconds > 0 ? appendTask(make<NoOpTask>(milliseconds)) : this;
}

void AbstractTaskAggregator::prependDelay(int milliseconds)
{
    if (milliseconds > 0)
        prependTask(make<NoOpTask>(milliseconds));
}

void AbstractTaskAggregator::appendFrameDelay(int milliseconds) { appendTask(make<FrameDelayTask>(milliseconds)); }

void AbstractTaskAggregator::prependFrameDelay(int milliseconds) { prependTask(make<FrameDelayTask>(milliseconds)); }

void AbstractTaskAggregator::appendParallel(Ref<ITask> task1, Ref<ITask> task2, Ref<ITask> task3, Ref<ITask> task4,
    Ref<ITask> task5, Ref<ITask> task6, Ref<ITask> task7, Ref<ITask> task8)
{
    // The race counts as a single step of this group. If all the arguments are null, an empty race
    // is still added.
    auto race = make<TaskRace>();
    for (auto& task : {task1, task2, task3, task4, task5, task6, task7, task8})
        if (task)
            race->appendTask(task);
    appendTask(race);
}

Ref<ITaskAggregator> AbstractTaskAggregator::appendClipPlay(
    Ref<RaraClip> clip, Text label, bool stopOnCancel, Text completeEventType)
{
    return appendTask(make<ClipPlayTask>(clip, label, stopOnCancel, completeEventType));
}

void AbstractTaskAggregator::prependClipPlay(Ref<RaraClip> clip, Text label, Text completeEventType)
{
    // There is no parameter for stopOnCancel here: cancelling this step stops the clip.
    prependTask(make<ClipPlayTask>(clip, label, true, completeEventType));
}

void AbstractTaskAggregator::appendClipPlayOnce(
    Ref<RaraClip> clip, Text label, bool stopOnCancel, Text completeEventType)
{
    appendTask(make<ClipPlayOnceTask>(clip, label, stopOnCancel, completeEventType));
}

void AbstractTaskAggregator::prependClipPlayOnce(
    Ref<RaraClip> clip, Text label, bool stopOnCancel, Text completeEventType)
{
    prependTask(make<ClipPlayOnceTask>(clip, label, stopOnCancel, completeEventType));
}

void AbstractTaskAggregator::appendClipStop(Ref<RaraClip> clip, Text label)
{
    appendTask(MethodTask::create({clip, &RaraClip::gotoAndStop}, arrayOf(label)));
}

void AbstractTaskAggregator::prependClipStop(Ref<RaraClip> clip, Text label)
{
    prependTask(MethodTask::create({clip, &RaraClip::gotoAndStop}, arrayOf(label)));
}

void AbstractTaskAggregator::appendPlayable(Ref<IPlayable> playable, Text label)
{
    appendTask(make<PlayablePlayTask>(playable, label));
}

void AbstractTaskAggregator::prependPlayable(Ref<IPlayable> playable, Text label)
{
    prependTask(make<PlayablePlayTask>(playable, label));
}

void AbstractTaskAggregator::appendTween(Ref<Playing> tween, double completeAtProgress)
{
    if (tween)
        appendTask(make<TweenTask>(tween, completeAtProgress));
}

void AbstractTaskAggregator::appendEventBasedMethodTask(
    Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Rest arguments)
{
    appendTask(make<EventBasedMethodTask>(dispatcher, eventType, function, arguments));
}

void AbstractTaskAggregator::prependEventBasedMethodTask(
    Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Rest arguments)
{
    prependTask(make<EventBasedMethodTask>(dispatcher, eventType, function, arguments));
}

void AbstractTaskAggregator::appendAsyncTask(AnyFunction creator, Ref<Array> arguments)
{
    appendTask(make<AsyncTaskTask>(creator, arguments));
}

void AbstractTaskAggregator::prependAsyncTask(AnyFunction creator, Ref<Array> arguments)
{
    prependTask(make<AsyncTaskTask>(creator, arguments));
}

void AbstractTaskAggregator::appendFutureTask(Text name, AnyFunction creator)
{
    Function<void(Ref<Signal<>>, Text, AnyFunction)> run(this, &AbstractTaskAggregator::runFutureTask);
    // `run` is bound to the group, so the owner of `creator` has to be passed on to it separately.
    run.endWith(creator.callbackOwner());
    appendAsyncMethod(run, {name, creator});
}

void AbstractTaskAggregator::runFutureTask(Ref<Signal<>> completeSignal, Text name, AnyFunction creator)
{
    if (notifyAspect(hookFor<"Tasks.futureTask_">(name), this, creator))
        return;
    auto task = creator().to<Ref<AbstractTask>>();
    // The task gets the signal of the surrounding async step, so the step ends when the task
    // completes. This must come before execute(), which may complete at once.
    task->setCompleteSignal(completeSignal);
    // The hook has the same name as above, but now also carries the created task.
    if (!notifyAspect(hookFor<"Tasks.futureTask_">(name), this, task, creator))
        task->execute();
}

void AbstractTaskAggregator::appendLabel(Text name)
{
    auto place = make<NoOpTask>();
    place->setName(name);
    appendTask(place);
}

int AbstractTaskAggregator::getLabelIndex(Text name) const
{
    // Finds the first match if a name is used twice. Pauses are NoOpTasks too, so the type alone
    // doesn't identify a label.
    for (int i = 0; i < tasks->size(); ++i)
        if (auto place = as<NoOpTask>(getTaskAt(i)); place && place->name() == name)
            return i;
    return -1;
}

void AbstractTaskAggregator::replaceLabelTask(Text name, Ref<ITask> task)
{
    // An unknown name is ignored. Replacing removes the label, so a second call with the same name
    // finds the next label of that name, or none.
    if (int index = getLabelIndex(name); index >= 0)
        replaceTaskAt(index, task);
}

void AbstractTaskAggregator::setExecutionContext(Ref<ExecutionContext> context)
{
    // Null becomes a new, empty context, so the steps of a run have a parent context.
    _executionContext = context ? context : make<ExecutionContext>();
}

void AbstractTaskAggregator::destroy()
{
    AbstractTask::destroy();
    endRun();
    // A new list is made instead of clearing the old one, so a list handed out by getTasks() keeps
    // its tasks.
    tasks = make<List<Ref<ITask>>>();
    _runTasks = nullptr;
}

void AbstractTaskAggregator::beginRun(Ref<ExecutionContext> context)
{
    // Lets endRunTelling() notice that a listener has started another run.
    ++_runs;
    setExecutionContext(context);
    // The run works on a copy, so later edits of `tasks` can't shift the indexes that startTask()
    // uses.
    _runTasks = tasks->copy();
    _weights.clear();
    _totalWeight = _completedWeight = 0;
    // The weights are read once, so the total still fits if a task changes its weight during the
    // run.
    for (auto& task : _runTasks->items()) {
        _weights.push_back(task->relativeWeight());
        _totalWeight += _weights.back();
    }
}

bool AbstractTaskAggregator::startTask(int index, Ref<ITasExecutionInfoCallback> caller)
{
    // Reuse these objects if nobody has kept them, because a group may have thousands of tasks.
    if (!_lastContext || _lastContext->holders() > 1)
        _lastContext = make<ExecutionContext>();
    if (!_lastExecution || _lastExecution->holders() > 1)
        _lastExecution = make<TaskExecutionInfo>();
    _lastContext->renew(_executionContext, retryId());
    // The local reference keeps the object alive for isCompleted() below, even if the task ends
    // the whole run and endRun() clears `_lastExecution`.
    auto execution = _lastExecution;
    // Must come before runTask(), because the task may complete inside it. Being in this list also
    // counts as a holder, so a task started in parallel gets an object of its own.
    _running.push_back(execution);
    execution->runTask(_runTasks[index], _weights[size_t(index)], _lastContext, std::move(caller));
    return execution->isCompleted();
}

void AbstractTaskAggregator::finishTask(Ref<TaskExecutionInfo> execution)
{
    execution->clearSignals();
    // Removed before its weight is added, or reportProgress() would count the task twice.
    std::erase(_running, execution);
    _completedWeight += execution->weight();
    reportProgress();
}

void AbstractTaskAggregator::reportProgress()
{
    // With weights 1 and 3, when the second task is completed and the first is half done, this
    // gives (3 + 0.5 * 1) / 4 = 0.875.
    double done = _completedWeight;
    for (auto& execution : _running)
        done += execution->task()->getProgress() * execution->weight();
    dispatchProgress(done / _totalWeight);
}

void AbstractTaskAggregator::endRun()
{
    // `_running` is emptied before the loop, so the list isn't changed while it is being walked.
    for (auto& execution : std::exchange(_running, {}))
        execution->clearSignals();
    _executionContext = nullptr;
    _lastContext = nullptr;
    _lastExecution = nullptr;
}

void AbstractTaskAggregator::endRunTelling(const std::function<void()>& tell)
{
    // endRun() drops the context, so it is saved here and put back for the listeners.
    auto context = _executionContext;
    endRun();
    _executionContext = context;
    // If this is 3 and a listener starts the group again, `_runs` becomes 4, and the context of
    // the new run must be kept.
    int run = _runs;
    tell();
    // A listener may have started the group again.
    if (run == _runs)
        _executionContext = nullptr;
}
