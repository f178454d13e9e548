#include "common/tasks/TaskExecutionInfo.h"

#include "common/tasks/ExecutionContext.h"
#include "common/utils/AspectHooks.h"

void TaskExecutionInfo::runTask(Ref<ExecutionContext> context, Ref<ITasExecutionInfoCallback> caller)
{
    _status = ExecutionStatus::Running;
    _caller = caller;
    _task->setRetryId(context->retryId());
    _task->getCompleteSignal()->addOnce({this, &TaskExecutionInfo::onComplete});
    _task->getErrorSignal()->addOnce({this, &TaskExecutionInfo::onError});
    _task->getProgressSignal()->add({this, &TaskExecutionInfo::onProgress});
    if (wantsToStart(context))
        _task->execute(context);
    else
        onComplete();
}

bool TaskExecutionInfo::wantsToStart(const Ref<ExecutionContext>& context)
{
    if (notifyAspect<"TaskExecutionInfo.wantsToStart">(_task))
        return replacedResult<bool>();
    return _task->wantsToStart(context);
}

void TaskExecutionInfo::onComplete()
{
    if (!_caller)
        return;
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

void TaskExecutionInfo::clearSignals()
{
    if (!std::exchange(_caller, nullptr))
        return;
    // A destroyed task has dropped its signals.
    if (auto signal = _task->getCompleteSignal()) {
        signal->remove({this, &TaskExecutionInfo::onComplete});
        _task->getErrorSignal()->remove({this, &TaskExecutionInfo::onError});
        _task->getProgressSignal()->remove({this, &TaskExecutionInfo::onProgress});
    }
}

void TaskExecutionInfo::cancelTask()
{
    clearSignals();
    _task->cancel();
}

double TaskExecutionInfo::getProgressOrCompleted() const
{
    if (isCompleted())
        return 1;
    return _status == ExecutionStatus::Running ? _task->getProgress() : 0;
}

void TaskExecutionInfo::destroy()
{
    clearSignals();
    _task = nullptr;
    _status = nullptr;
}
