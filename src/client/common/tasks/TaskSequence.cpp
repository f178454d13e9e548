/*
 * Runs tasks one after the other. runTasks() loops for as long as tasks end inside their own
 * start; a task that ends later enters the loop again from its callback. _isStartingTask tells
 * these two cases apart, so that only one of them moves on. _stopped keeps both from going on
 * after a failure or cancellation. With _skipsFailures, a failed task is cancelled and left out,
 * and the next one starts.
 */
#include "common/tasks/TaskSequence.h"

#include "common/tasks/ExecutionContext.h"
#include "common/tasks/LogMessageTask.h"
#include "common/tasks/TaskGroupLifecycle.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ErrorUtils.h"
#include "platform/log/Log.h"

static constinit Log logger(TaskSequence::record);

TaskSequence::TaskSequence(Text name, Ref<Signal<>> completeSignal, bool verbose)
    : AbstractTaskAggregator(name.isNull() ? TaskNames::next() : name, completeSignal)
{
    setVerbose(verbose);
}

void TaskSequence::appendLogMessage(Text message, Text category)
{
    // Without a category, the message appears under the one of this class.
    appendTask(make<LogMessageTask>(message, category.isNull() ? logger.category() : category));
}

void TaskSequence::executeImpl(Ref<ExecutionContext> context)
{
    if (isRunning())
        throw Error("Can't call 'execute' while running");
    context->setSource(Ref(this));
    // A hook for this name can replace the run, which then ends here before listeners hear of a
    // start.
    if (!name().isNull() && notifyAspect(hookFor<"TaskSequence.Starting_">(name()), this))
        return;
    TaskGroupLifecycle::taskGroupStarting()->dispatch(this);
    beginRun(context);
    // An earlier run that failed or was cancelled leaves this set, and the new one would then halt
    // after its first task.
    _stopped = false;
    runTasks();
}

// Runs tasks that complete at once in a loop, so that the stack doesn't grow with their number.
void TaskSequence::runTasks()
{
    do {
        // The index is raised before use, so a run begins from -1. With 3 tasks it takes the
        // values 0, 1 and 2, and the sequence completes at 3; without tasks it completes at once.
        if (++currentTaskIndex == _runTasks->size()) {
            complete();
            return;
        }
    } while (startCurrentTask());
}

bool TaskSequence::startCurrentTask()
{
    if (verbose())
        log(" is executing task " + progressText() + " : " + current()->description());
    _isStartingTask = true;
    try {
        bool completed = startTask(currentTaskIndex, this);
        _isStartingTask = false;
        // Go on at once if the task has completed, or if it failed, was left out and nothing runs
        // any more. Even then, a listener may have stopped the sequence in the meantime.
        return (completed || (_skipsFailures && _running.empty())) && !_stopped;
    } catch (const std::exception& exception) {
        if (_skipsFailures) {
            reportUncaught(exception);
            // Clean up while _isStartingTask is still set, so that a report raised by the
            // cancelled task doesn't start the next one; the loop does that.
            if (!_running.empty())
                leaveOut(_running.back());
            _isStartingTask = false;
            return !_stopped;
        }
        _isStartingTask = false;
        Error error = Error::from(exception);
        Text text = "Task Failed:\n" + error.message() + "\n" + error.stackText();
        logger.error("{0}", text);
        // _stopped is already set if the task reported its failure before it threw the error,
        // which would otherwise be dispatched twice.
        if (!_stopped) {
            try {
                fail(text);
            } catch (const std::exception&) {
                // Ignore this error, because the first one is thrown on.
            }
        }
        throw;
    }
}

void TaskSequence::onSingleTaskProgress(Ref<TaskExecutionInfo>) { reportProgress(); }

void TaskSequence::onSingleTaskComplete(Ref<TaskExecutionInfo> execution)
{
    finishTask(execution);
    // During a start, the loop in runTasks() moves on instead. Calling it here as well would skip
    // a task and nest the calls.
    if (!_isStartingTask && !_stopped)
        runTasks();
}

void TaskSequence::onSingleTaskError(Ref<TaskExecutionInfo> execution, Text failureText)
{
    if (!_skipsFailures) {
        fail(failureText);
        return;
    }
    logger.error("TaskSequence '{0}' continues without its task {1}: {2}", name(), progressText(), failureText);
    leaveOut(execution);
    if (!_isStartingTask && !_stopped)
        runTasks();
}

void TaskSequence::leaveOut(Ref<TaskExecutionInfo> execution)
{
    auto task = execution->task();
    // Finish first, so that the task no longer counts as running while it is cancelled.
    finishTask(execution);
    turn([&] { task->cancel(); });
}

void TaskSequence::fail(Text failureText)
{
    // Set this before telling listeners: if the task failed during its start, the loop checks it
    // to decide whether to go on.
    _stopped = true;
    endRunTelling([&] { dispatchError(failureText); });
}

void TaskSequence::complete()
{
    if (verbose())
        log(" has completed executing all its tasks");
    // Reset before listeners are told, so that one that executes the sequence again finds it at
    // its beginning.
    currentTaskIndex = -1;
    endRunTelling([this] { tellOfCompletion(); });
}

void TaskSequence::tellOfCompletion()
{
    TaskGroupLifecycle::taskGroupCompleting()->dispatch(this);
    try {
        dispatchComplete();
    } catch (const std::exception& exception) {
        Error error = Error::from(exception);
        ErrorUtils::logError(
            &logger, "TaskSequence '" + name() + "' caught exception while dispatching its complete signal", &error);
        throw;
    }
}

void TaskSequence::stop()
{
    _stopped = true;
    endRun();
}

void TaskSequence::cancel()
{
    if (!isRunning())
        return;
    if (verbose())
        log(" is being canceled during task " + progressText() + ": " + current()->description());
    // Keep the task, because stop() ends the run that current() refers to. Stopping comes first so
    // that a report from the cancelled task doesn't start the next one.
    auto task = current();
    stop();
    TaskGroupLifecycle::taskGroupCanceling()->dispatch(this);
    task->cancel();
}

void TaskSequence::destroy()
{
    AbstractTaskAggregator::destroy();
    currentTaskIndex = -1;
}

Text TaskSequence::description() { return toString() + ": running " + numTasks() + " tasks"; }

void TaskSequence::log(Text text) const
{
    if (logger.isDebugEnabled())
        logger.debug("TaskSequence '{0}'{1}", name(), text);
}

// The index counts from 0, the text from 1: index 2 of 5 tasks gives "3/5".
Text TaskSequence::progressText() const { return Text::of(currentTaskIndex + 1) + "/" + _runTasks->size(); }
