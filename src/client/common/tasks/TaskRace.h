#pragma once

#include "common/tasks/AbstractTaskAggregator.h"

class NoOpTask;

// Runs its tasks at the same time, and completes when all of them have completed. If one fails, the others are
// cancelled and the race fails.
class TaskRace : public AbstractTaskAggregator, public virtual ITasExecutionInfoCallback {
    CLASS()
public:
    // `throttle` is the highest number of tasks that run at the same time.
    explicit TaskRace(Text name = nullptr, int throttle = 0x7fffffff);

    PROPERTY int throttle() const { return _throttle; }
    PROPERTY void setThrottle(int throttle) { _throttle = throttle; }
    // How long the race waits after its last task before it completes, in milliseconds.
    PROPERTY int preCompleteDelay() const { return _preCompleteDelay; }
    PROPERTY void setPreCompleteDelay(int milliseconds) { _preCompleteDelay = milliseconds; }
    // Dispatched right before the complete signal.
    Ref<Signal<>> getPreCompleteSignal() const { return _preCompleteSignal; }

    // A race that has completed still counts as running until it is cancelled.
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
