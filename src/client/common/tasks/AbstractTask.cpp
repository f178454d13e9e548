/*
 * Runs the life cycle of a task: execute() calls executeImpl() of the subclass, and the outcome is
 * reported through the signals for completion, error and progress. Hooks surround these steps, and
 * a listener to a "before" hook can suppress the step. The error and progress signals are created
 * when first requested. reportTo() connects a group to them, either at once or, for a plain
 * MethodTask, through _execution when they come into being.
 */
#include "common/tasks/AbstractTask.h"

#include "common/ApplicationExecution.h"
#include "common/retry/RetryManager.h"
#include "common/tasks/ExecutionContext.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskExecutionInfo.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "platform/events/Event.h"

AbstractTask::AbstractTask(Ref<Signal<>> completeSignal)
    : _completeSignal(completeSignal ? completeSignal : make<Signal<>>()), _taskId(RunningId++)
{
}

AbstractTask::~AbstractTask() = default;

bool AbstractTask::wantsToStart(Ref<ExecutionContext>)
{
    // Without an answer from a listener, the task may start.
    return notifyAspect<"AbstractTask.wantsToStart", bool>(this).value_or(true);
}

void AbstractTask::dispatchComplete()
{
    if (notifyAspect<"AbstractTask.dispatchComplete.before">(this))
        return;
    // Set directly, so no progress signal is dispatched here, but listeners to the completion
    // already read a progress of 1.
    _progress = 1;
    // The signal is null after the task was destroyed.
    if (_completeSignal)
        _completeSignal->dispatch();
    notifyAspect<"AbstractTask.dispatchComplete.after">(this);
}

void AbstractTask::execute(Ref<ExecutionContext> context)
{
    // Counts the calls for all tasks together, including those that a hook stops in the next step.
    ++executionCount;
    if (notifyAspect<"Task.execute.before">(this))
        return;
    if (!context)
        context = make<ExecutionContext>();
    // Stored before the work starts, because executeImpl() may complete the task before it
    // returns, and listeners can then read the id.
    _applicationExecutionId = ApplicationExecution::id;
    executeImpl(context);
    notifyAspect<"Task.execute.after">(this);
}

void AbstractTask::executeWithScript(Text aspectName, Rest arguments)
{
    // Inserting the task into a copy keeps the caller's argument list unchanged.
    auto data = arguments->copy();
    data->insert(0, Ref(this));
    if (!notifyAspect(AspectHook(aspectName), data))
        execute();
}

void AbstractTask::executeImpl(Ref<ExecutionContext>)
{
    throw Error("You must override 'executeImpl' in (" + toString() + ")");
}

int AbstractTask::registerRetry(Ref<RetryType> type, Text name, Function<void(Ref<RetryResponse>)> callback)
{
    // An id of 0 means that there is no session yet. Later calls return the existing id and ignore
    // their own type, name and callback.
    if (_retryId == 0)
        _retryId = RetryManager::createRetrySession(type, name, callback);
    return _retryId;
}

void AbstractTask::dispatchError(Text failureText)
{
    if (notifyAspect<"AbstractTask.dispatchError.before">(named("task", this, "failureText", failureText)))
        return;
    getErrorSignal()->dispatch(failureText);
    notifyAspect<"AbstractTask.dispatchError.after">(named("task", this, "failureText", failureText));
}

void AbstractTask::dispatchProgressInternal(double progress)
{
    if (notifyAspect<"AbstractTask.dispatchProgressInternal.before">(named("task", this, "progress", progress)))
        return;
    dispatchProgress(progress);
    notifyAspect<"AbstractTask.dispatchProgressInternal.after">(named("task", this, "progress", progress));
}

void AbstractTask::dispatchProgress(double progress)
{
    // Progress starts at 0, so reporting 0 first dispatches nothing; 0.25 reported twice is
    // dispatched once.
    if (progress == _progress)
        return;
    // Has to precede the dispatch, because listeners such as the one in forwardProgressTo() read
    // getProgress().
    _progress = progress;
    getProgressSignal()->dispatch(Ref(this));
}

void AbstractTask::dispatchProgressByEvent(Ref<ProgressEvent> event)
{
    // If the total size is unknown, the quotient would be NaN, and so would the progress of all groups that contain
    // this task.
    if (event->bytesTotal > 0)
        dispatchProgress(event->bytesLoaded / event->bytesTotal);
}

template <class S> Ref<S> AbstractTask::heard(Ref<S> signal) const
{
    if (_execution)
        _execution->listenTo(signal);
    return signal;
}

void AbstractTask::reportTo(Ref<TaskExecutionInfo> execution)
{
    if (auto completed = getCompleteSignal())
        execution->listenTo(completed);
    // There can be thousands of MethodTasks, and most of them never use the other signals. So connect those only when
    // somebody asks for them.
    bool waitsForSignals = &classOf() == &MethodTask::record() && !_execution && !_errorSignal && !_progressSignal;
    // The class must be exactly MethodTask; a subclass is connected at once. So is a task that
    // already has one of the two signals or a waiting group, since _execution can hold just one.
    if (waitsForSignals) {
        _execution = std::move(execution);
        return;
    }
    // Creates the signal if necessary. If an earlier group is still waiting in _execution, heard()
    // connects that one during the creation, before this group is added.
    if (auto failed = getErrorSignal())
        execution->listenTo(failed);
    if (auto progressed = getProgressSignal())
        execution->listenTo(progressed);
}

// Ends only the wait for signals that are created later; existing signals aren't disconnected
// here. The comparison protects the registration of another group.
void AbstractTask::stopReportingTo(const Ref<TaskExecutionInfo>& execution)
{
    if (_execution == execution)
        _execution = nullptr;
}

Ref<Signal<Text>> AbstractTask::getErrorSignal()
{
    if (!_errorSignal)
        _errorSignal = heard(make<Signal<Text>>());
    return _errorSignal;
}

Ref<Signal<Ref<ITask>>> AbstractTask::getProgressSignal()
{
    if (!_progressSignal)
        _progressSignal = heard(make<Signal<Ref<ITask>>>());
    return _progressSignal;
}

void AbstractTask::clearSignals()
{
    getCompleteSignal()->removeAll();
    getErrorSignal()->removeAll();
    getProgressSignal()->removeAll();
    _execution = nullptr;
}

void AbstractTask::setRelativeWeight(int weight)
{
    if (weight < 1)
        throw Error("relativeWeight must be >= 1");
    _relativeWeight = weight;
}

Ref<ITask> AbstractTask::weight(int weight)
{
    setRelativeWeight(weight);
    return this;
}

void AbstractTask::forwardProgressTo(Ref<AbstractTask> target)
{
    getProgressSignal()->add(target, [this, to = target] { to->dispatchProgressInternal(getProgress()); });
}

// Forwards one error per call, because the listener is added with addOnce().
void AbstractTask::forwardErrorTo(Ref<AbstractTask> target)
{
    getErrorSignal()->addOnce(target, &AbstractTask::dispatchError);
}

Ref<Dictionary> AbstractTask::properties()
{
    if (!_properties)
        _properties = make<Dictionary>();
    return _properties;
}

void AbstractTask::destroy()
{
    // cancel() comes first so that an override still finds the signals in place.
    cancel();
    _completeSignal = DestroyUtils::destroy(_completeSignal);
    _errorSignal = DestroyUtils::destroy(_errorSignal);
    _progressSignal = DestroyUtils::destroy(_progressSignal);
    _execution = nullptr;
}
