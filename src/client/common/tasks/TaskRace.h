#pragma once

#include "common/tasks/AbstractTaskAggregator.h"

class NoOpTask;

// Runs its tasks side by side, and completes when all have. The first error cancels them all and fails the race.
class TaskRace : public AbstractTaskAggregator, public virtual ITasExecutionInfoCallback {
    CLASS()
public:
    // No more than `throttle` tasks run at once.
    explicit TaskRace(Text name = nullptr, int throttle = 0x7fffffff);

    PROPERTY int throttle() const { return _throttle; }
    PROPERTY void setThrottle(int throttle) { _throttle = throttle; }
    // Milliseconds between the end of the last task and that of the race.
    PROPERTY int preCompleteDelay() const { return _preCompleteDelay; }
    PROPERTY void setPreCompleteDelay(int milliseconds) { _preCompleteDelay = milliseconds; }
    // Right before the complete signal.
    Ref<Signal<>> getPreCompleteSignal() const { return _preCompleteSignal; }

    // A completed race stays running until it is cancelled.
    bool isRunning() const override { return _runTasks && !_runTasks->isEmpty(); }
    void cancel() override;
    Text description() override;
    void destroy() override;

    void onSingleTaskProgress(Ref<TaskExecutionInfo> execution) override;
    void onSingleTaskComplete(Ref<TaskExecutionInfo> execution) override;
    void onSingleTaskError(Ref<TaskExecutionInfo> execution, Text failureText) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void startTasks();
    bool allCompleted() const { return _startedCount == _runTasks->size() && _running.empty(); }
    void completeAfterDelay();
    void complete();
    void dispatchLogged(Function<void()> dispatch, const char* signalName);

    Ref<Signal<>> _preCompleteSignal = make<Signal<>>();
    int _throttle;
    int _preCompleteDelay = 0;
    int _startedCount = 0;
    bool _isStartingTask = false;
    Ref<NoOpTask> _delay;
};
