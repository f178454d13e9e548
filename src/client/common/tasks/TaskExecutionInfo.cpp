/*
 * Stands between a group and one of its tasks. The task hands over its signals through listenTo(),
 * and each dispatch is passed on to the group together with this object. _caller also serves as
 * the switch: once clearSignals() has set it to null, late signals have no effect.
 */
#include "common/tasks/TaskExecutionInfo.h"

#include "common/tasks/ExecutionContext.h"
#include "common/utils/AspectHooks.h"

void TaskExecutionInfo::runTask(
    Ref<ITask> task, int weight, Ref<ExecutionContext> context, Ref<ITasExecutionInfoCallback> caller)
{
    _task = std::move(task);
    _weight = weight;
    _caller = std::move(caller);
    _status = ExecutionStatus::Running;
    _task->setRetryId(context->retryId());
    // Listen before the start, because a task may complete or fail inside execute(). The group can
    // therefore be called back before runTask() returns.
    _task->reportTo(this);
    if (wantsToStart(context))
        _task->execute(context);
    else
        onComplete();
}

bool TaskExecutionInfo::wantsToStart(const Ref<ExecutionContext>& context)
{
    // A hook may answer in place of the task, which is asked only if there is no such answer.
    if (auto replaced = notifyAspect<"TaskExecutionInfo.wantsToStart", bool>(_task))
        return *replaced;
    return _task->wantsToStart(context);
}

void TaskExecutionInfo::onComplete()
{
    if (!_caller)
        return;
    // Set the status first, so that isCompleted() is already true when the group is called.
    _status = ExecutionStatus::Completed;
    _caller->onSingleTaskComplete(this);
}

void TaskExecutionInfo::onError(Text failureText)
{
    if (_caller)
        _caller->onSingleTaskError(this, failureText);
}

void TaskExecutionInfo::onProgress()
{
    if (_caller)
        _caller->onSingleTaskProgress(this);
}

void TaskExecutionInfo::listenTo(Ref<Signal<>> completed)
{
    _completed = std::move(completed);
    _completed->addOnce(this, &TaskExecutionInfo::onComplete);
}

void TaskExecutionInfo::listenTo(Ref<Signal<Text>> failed)
{
    _failed = std::move(failed);
    _failed->addOnce(this, &TaskExecutionInfo::onError);
}

void TaskExecutionInfo::listenTo(Ref<Signal<Ref<ITask>>> progressed)
{
    _progressed = std::move(progressed);
    // Progress can be reported repeatedly, so this listener stays until clearSignals().
    _progressed->add(this, &TaskExecutionInfo::onProgress);
}

void TaskExecutionInfo::clearSignals()
{
    // The exchange silences the callbacks before the signals are detached, and makes a second call
    // return here.
    if (!std::exchange(_caller, nullptr))
        return;
    _task->stopReportingTo(this);
    if (auto signal = std::exchange(_completed, nullptr))
        signal->remove(this, &TaskExecutionInfo::onComplete);
    if (auto signal = std::exchange(_failed, nullptr))
        signal->remove(this, &TaskExecutionInfo::onError);
    if (auto signal = std::exchange(_progressed, nullptr))
        signal->remove(this, &TaskExecutionInfo::onProgress);
}
