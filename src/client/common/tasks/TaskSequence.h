#pragma once

#include "common/tasks/AbstractTaskAggregator.h"

// Runs its tasks one after another, and fails with the first one that does. Nearly every flow of the program is
// one. Scripts can stop a named one at the hook "TaskSequence.Starting_" and its name.
class TaskSequence : public AbstractTaskAggregator, public virtual ITasExecutionInfoCallback {
    CLASS()
public:
    explicit TaskSequence(Text name = nullptr, Ref<Signal<>> completeSignal = nullptr, bool verbose = false);

    // In the category of another logger, or its own.
    void appendLogMessage(Text message, Text category = nullptr);

    // For steps that the player waits for: one that fails is cancelled and left out, and the next one follows. What it
    // has thrown is reported as uncaught.
    PROPERTY bool skipsFailures() const { return _skipsFailures; }
    PROPERTY void setSkipsFailures(bool skips) { _skipsFailures = skips; }

    // A failed or cancelled sequence stays running: it can't be executed again.
    bool isRunning() const override { return currentTaskIndex != -1; }
    void cancel() override;
    Text description() override;
    void destroy() override;

    void onSingleTaskProgress(Ref<TaskExecutionInfo> execution) override;
    void onSingleTaskComplete(Ref<TaskExecutionInfo> execution) override;
    void onSingleTaskError(Ref<TaskExecutionInfo> execution, Text failureText) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void runTasks();
    // Answers whether the next one can follow at once.
    bool startCurrentTask();
    void complete();
    void tellOfCompletion();
    void fail(Text failureText);
    void stop();
    void leaveOut(Ref<TaskExecutionInfo> execution);
    Ref<ITask> current() const { return _runTasks[currentTaskIndex]; }
    void log(Text text) const;
    Text progressText() const;

    // Of the task that runs; -1 before and after a run.
    int currentTaskIndex = -1;
    bool _isStartingTask = false;
    bool _stopped = false;
    bool _skipsFailures = false;
};
