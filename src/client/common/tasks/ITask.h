#pragma once

#include "common/gui/Destroyable.h"

class ExecutionContext;
class RetryResponse;
class RetryType;
class TaskExecutionInfo;

// A piece of work that takes some time. It reports its end by dispatching a signal, perhaps before execute() returns.
class ITask : public virtual Destroyable {
    INTERFACE()
    virtual Ref<Signal<>> getCompleteSignal() = 0;
    // Dispatched when the task fails. Carries a text that describes the failure.
    virtual Ref<Signal<Text>> getErrorSignal() = 0;
    // Dispatched when the progress changes.
    virtual Ref<Signal<Ref<ITask>>> getProgressSignal() = 0;
    // Returns how much of the work is done, from 0 to 1.
    virtual double getProgress() = 0;

    // How much this task counts in the progress of its group. At least 1.
    virtual int relativeWeight() = 0;
    virtual void setRelativeWeight(int weight) = 0;

    // Called just before the task is started. If this returns false, the task isn't started and counts as completed.
    virtual bool wantsToStart(Ref<ExecutionContext> context = nullptr) = 0;
    virtual void execute(Ref<ExecutionContext> context = nullptr) = 0;
    // Stops the task. After this, it doesn't have to dispatch any signal.
    virtual void cancel() = 0;

    virtual Text description() = 0;
    // Any data that the owner wants to keep with this task. The task itself doesn't use it.
    virtual Ref<Dictionary> properties() = 0;

    // The id of the retry session that the task's server calls and downloads join, so that they are repeated together
    // after a failure; 0 means none.
    virtual int retryId() = 0;
    virtual void setRetryId(int id) = 0;
    virtual int registerRetry(Ref<RetryType> type, Text name, Function<void(Ref<RetryResponse>)> callback) = 0;

    // Lets a group that runs the task listen to its signals, until stopReportingTo() is called. Several groups can do
    // so.
    virtual void reportTo(Ref<TaskExecutionInfo> execution) = 0;
    virtual void stopReportingTo(const Ref<TaskExecutionInfo>& execution) = 0;
};
