#include "common/tasks/TaskRace.h"

#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskGroupLifecycle.h"
#include "common/utils/ErrorUtils.h"
#include "platform/log/Log.h"

static constinit Log logger(TaskRace::record);

TaskRace::TaskRace(Text name, int throttle)
    : AbstractTaskAggregator(name.isNull() ? TaskNames::next() : name), _throttle(throttle)
{
}

void TaskRace::executeImpl(Ref<ExecutionContext> context)
{
    if (isRunning())
        throw Error("Can't call 'execute' while running");
    TaskGroupLifecycle::taskGroupStarting()->dispatch(this);
    if (verbose() && logger.isDebugEnabled())
        logger.debug("TaskRace '{0}' will execute {1} tasks", name(), numTasks());
    beginRun(context);
    _startedCount = 0;
    if (_runTasks->isEmpty())
        completeAfterDelay();
    else
        startTasks();
}

void TaskRace::startTasks()
{
    // A task that fails to start cancels the race, and a listener may cancel it as well.
    auto run = _runTasks;
    while (_runTasks == run && _startedCount < run->size() && int(_running.size()) < _throttle) {
        _isStartingTask = true;
        try {
            startTask(_startedCount++, this);
        } catch (const std::exception& exception) {
            _isStartingTask = false;
            // Cancel the race, which could otherwise neither end nor run again. The first error is thrown on.
            if (_runTasks == run && !allCompleted())
                turn([&] { onSingleTaskError(nullptr, "Task Failed:\n" + Error::from(exception).message()); });
            throw;
        }
        _isStartingTask = false;
    }
}

void TaskRace::onSingleTaskProgress(Ref<TaskExecutionInfo>) { reportProgress(); }

void TaskRace::onSingleTaskComplete(Ref<TaskExecutionInfo> execution)
{
    auto run = _runTasks;
    finishTask(execution);
    if (_runTasks != run)
        return;
    if (allCompleted())
        completeAfterDelay();
    else if (!_isStartingTask)
        startTasks();
}

void TaskRace::onSingleTaskError(Ref<TaskExecutionInfo>, Text failureText)
{
    auto context = executionContext();
    cancel();
    setExecutionContext(context);
    endRunTelling([&] { dispatchError(failureText); });
}

void TaskRace::completeAfterDelay()
{
    if (_preCompleteDelay <= 0) {
        complete();
        return;
    }
    _delay = make<NoOpTask>(_preCompleteDelay);
    _delay->getCompleteSignal()->addOnce(this, &TaskRace::complete);
    _delay->execute();
}

void TaskRace::complete()
{
    endRunTelling([this] {
        auto preComplete = _preCompleteSignal; // Keep the signal, because a listener may destroy the race.
        TaskGroupLifecycle::taskGroupCompleting()->dispatch(this);
        dispatchLogged({preComplete, &Signal<>::dispatch}, "PRE-COMPLETE");
        dispatchLogged({this, &TaskRace::dispatchComplete}, "complete");
    });
}

void TaskRace::dispatchLogged(Function<void()> dispatch, const char* signalName)
{
    try {
        dispatch();
    } catch (const std::exception& exception) {
        Error error = Error::from(exception);
        ErrorUtils::logError(&logger,
            "TaskRace '" + name() + "' caught exception while dispatching its " + signalName + " signal", &error);
        throw;
    }
}

void TaskRace::cancel()
{
    if (!_runTasks)
        return;
    // Clear this first, so that reports of the cancelled tasks are ignored.
    auto cancelled = std::exchange(_runTasks, nullptr);
    endRun();
    if (_delay)
        _delay->destroy();
    TaskGroupLifecycle::taskGroupCanceling()->dispatch(this);
    // Catch the errors of each task, so that one failure doesn't keep the others running.
    for (auto task : cancelled)
        turn([&] { task->cancel(); });
}

void TaskRace::destroy()
{
    AbstractTaskAggregator::destroy();
    if (_preCompleteSignal)
        _preCompleteSignal->removeAll();
    _preCompleteSignal = nullptr;
}

Text TaskRace::description() { return toString() + ": running: " + numTasks() + " tasks"; }
