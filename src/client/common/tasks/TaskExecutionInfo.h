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
    // A task that does not want to start counts as completed. The weight is its share in the progress of the run.
    void runTask(Ref<ITask> task, int weight, Ref<ExecutionContext> context, Ref<ITasExecutionInfoCallback> caller);
    void clearSignals();

    PROPERTY const Ref<ITask>& task() const { return _task; }
    PROPERTY const Ref<ExecutionStatus>& status() const { return _status; }
    bool isCompleted() const { return _status == ExecutionStatus::Completed; }
    int weight() const { return _weight; }

    // For AbstractTask::reportTo().
    UNLISTED void listenTo(Ref<Signal<>> completed);
    UNLISTED void listenTo(Ref<Signal<Text>> failed);
    UNLISTED void listenTo(Ref<Signal<Ref<ITask>>> progressed);

private:
    bool wantsToStart(const Ref<ExecutionContext>& context);
    void onComplete();
    void onError(Text failureText);
    void onProgress();

    Ref<ITask> _task;
    int _weight = 1;
    Ref<ExecutionStatus> _status = ExecutionStatus::NoRunning;
    // Only while it listens: a group that has ended holds itself no longer.
    Ref<ITasExecutionInfoCallback> _caller;
    Ref<Signal<>> _completed;
    Ref<Signal<Text>> _failed;
    Ref<Signal<Ref<ITask>>> _progressed;
};
