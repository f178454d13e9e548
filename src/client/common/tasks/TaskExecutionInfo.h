#pragma once

#include "common/tasks/ExecutionStatus.h"
#include "common/tasks/ITask.h"

class TaskExecutionInfo;

// Is notified when a task of a group completes, fails or makes progress. Implemented by the groups.
class ITasExecutionInfoCallback : public Interface {
    INTERFACE()
    virtual void onSingleTaskProgress(Ref<TaskExecutionInfo> execution) = 0;
    virtual void onSingleTaskComplete(Ref<TaskExecutionInfo> execution) = 0;
    virtual void onSingleTaskError(Ref<TaskExecutionInfo> execution, Text failureText) = 0;
};

// A task during one run of its group. Starts the task and listens to its signals.
class TaskExecutionInfo : public Object {
    CLASS()
public:
    // Starts the task. If it doesn't want to start, it counts as completed. `weight` is how much it counts in the
    // progress of the group.
    void runTask(Ref<ITask> task, int weight, Ref<ExecutionContext> context, Ref<ITasExecutionInfoCallback> caller);
    void clearSignals();

    PROPERTY const Ref<ITask>& task() const { return _task; }
    PROPERTY const Ref<ExecutionStatus>& status() const { return _status; }
    bool isCompleted() const { return _status == ExecutionStatus::Completed; }
    int weight() const { return _weight; }

    // AbstractTask::reportTo() passes the task's signals to these functions: the one for its end, the one for a
    // failure, and the one for its progress. The group is notified when they are dispatched.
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
    // The group that runs the task. Null when this object doesn't listen any more, because a group and its tasks would
    // otherwise hold each other.
    Ref<ITasExecutionInfoCallback> _caller;
    Ref<Signal<>> _completed;
    Ref<Signal<Text>> _failed;
    Ref<Signal<Ref<ITask>>> _progressed;
};
