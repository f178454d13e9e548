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
    appendTask(make<LogMessageTask>(message, category.isNull() ? logger.category() : category));
}

void TaskSequence::executeImpl(Ref<ExecutionContext> context)
{
    if (isRunning())
        throw Error("Can't call 'execute' while running");
    context->setSource(Ref(this));
    if (!name().isNull() && aspects::notifyNamed("TaskSequence.Starting_" + name(), Ref(this)))
        return;
    TaskGroupLifecycle::taskGroupStarting()->dispatch(this);
    beginRun(context);
    _stopped = false;
    runTasks();
}

// One loop for all tasks that complete inside their own start: the stack does not grow with them.
void TaskSequence::runTasks()
{
    do {
        if (isRunning())
            current()->clearSignals();
        if (++currentTaskIndex == _taskExecutions->size()) {
            complete();
            return;
        }
        startCurrentTask();
    } while (!_stopped && current()->isCompleted());
}

void TaskSequence::startCurrentTask()
{
    if (verbose())
        log(" is executing task " + progressText() + " : " + current()->task()->description());
    _isStartingTask = true;
    try {
        startTask(current(), this);
    } catch (const std::exception& exception) {
        _isStartingTask = false;
        Error error = Error::from(exception);
        Text text = "Task Failed:\n" + error.message() + "\n" + error.stackText();
        logger.error(text);
        if (!_stopped) {
            try {
                onSingleTaskError(current(), text);
            } catch (const std::exception&) {
                // The first error is the one to tell of.
            }
        }
        throw;
    }
    _isStartingTask = false;
}

void TaskSequence::onSingleTaskProgress(Ref<TaskExecutionInfo> execution) { reportProgress(execution); }

void TaskSequence::onSingleTaskComplete(Ref<TaskExecutionInfo> execution)
{
    reportProgress(execution);
    if (!_isStartingTask && !_stopped)
        runTasks();
}

void TaskSequence::onSingleTaskError(Ref<TaskExecutionInfo> execution, Text failureText)
{
    execution->clearSignals();
    stop();
    dispatchError(failureText);
}

void TaskSequence::complete()
{
    if (verbose())
        log(" has completed executing all its tasks");
    currentTaskIndex = -1;
    endRun();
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
        log(" is being canceled during task " + progressText() + ": " + current()->task()->description());
    stop();
    TaskGroupLifecycle::taskGroupCanceling()->dispatch(this);
    current()->cancelTask();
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
        logger.debug("TaskSequence '" + name() + "'" + text);
}

Text TaskSequence::progressText() const { return Text::of(currentTaskIndex + 1) + "/" + _taskExecutions->size(); }
