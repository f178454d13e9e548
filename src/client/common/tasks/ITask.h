#pragma once

#include "common/gui/Destroyable.h"

class ExecutionContext;
class RetryResponse;
class RetryType;
class TaskExecutionInfo;

// A unit of asynchronous work. It tells its outcome on its signals, perhaps before execute() returns.
class ITask : public virtual Destroyable {
    INTERFACE()
    virtual Ref<Signal<>> getCompleteSignal() = 0;
    // With the failure text.
    virtual Ref<Signal<Text>> getErrorSignal() = 0;
    // With the task, when its progress changes.
    virtual Ref<Signal<Ref<ITask>>> getProgressSignal() = 0;
    // From 0 to 1.
    virtual double getProgress() = 0;

    // Its share in the progress of a group, at least 1.
    virtual int relativeWeight() = 0;
    virtual void setRelativeWeight(int weight) = 0;

    // Asked just before it would start; a task that does not want to counts as completed.
    virtual bool wantsToStart(Ref<ExecutionContext> context = nullptr) = 0;
    virtual void execute(Ref<ExecutionContext> context = nullptr) = 0;
    // After it no signal is owed.
    virtual void cancel() = 0;

    virtual Text description() = 0;
    // Free for whoever holds the task.
    virtual Ref<Dictionary> properties() = 0;

    // The retry session that its server calls and downloads join; 0 means none.
    virtual int retryId() = 0;
    virtual void setRetryId(int id) = 0;
    virtual int registerRetry(Ref<RetryType> type, Text name, Function<void(Ref<RetryResponse>)> callback) = 0;

    // The group that runs the task hears its signals, until it stops listening. Several groups can.
    virtual void reportTo(Ref<TaskExecutionInfo> execution) = 0;
    virtual void stopReportingTo(const Ref<TaskExecutionInfo>& execution) = 0;
};
