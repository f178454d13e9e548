#pragma once

#include "common/tasks/ExecutionStatus.h"
#include "common/tasks/ITask.h"

class TaskExecutionInfo;

// The group that a running task reports to.
class ITasExecutionInfoCallback : public Interface {
    INTERFACE()
    virtual void onSingleTaskProgress(Ref<TaskExecutionInfo> execution) = 0;
    virtual void onSingleTaskComplete(Ref<TaskExecutionInfo> execution) = 0;
    virtual void onSingleTaskError(Ref<TaskExecutionInfo> execution, Text failureText) = 0;
};

// One task in one run of its group: starts it and listens to it.
class TaskExecutionInfo : public Object {
    CLASS()
public:
    explicit TaskExecutionInfo(Ref<ITask> task) : weight(task->relativeWeight()), _task(std::move(task)) {}

    // In the progress of this run.
    const int weight;

    // A task that does not want to start counts as completed.
    void runTask(Ref<ExecutionContext> context, Ref<ITasExecutionInfoCallback> caller);
    void clearSignals();
    void cancelTask();
    void destroy();

    PROPERTY Ref<ITask> task() const { return _task; }
    PROPERTY Ref<ExecutionStatus> status() const { return _status; }
    bool isCompleted() const { return _status == ExecutionStatus::Completed; }
    double getProgressOrCompleted() const;

private:
    bool wantsToStart(const Ref<ExecutionContext>& context);
    void onComplete();
    void onError(Text failureText);
    void onProgress();

    Ref<ITask> _task;
    Ref<ExecutionStatus> _status = ExecutionStatus::NoRunning;
    // Only while it listens: a group that has ended holds itself no longer.
    Ref<ITasExecutionInfoCallback> _caller;
};
