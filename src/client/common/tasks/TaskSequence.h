#pragma once

#include "common/tasks/AbstractTaskAggregator.h"

// Runs its tasks one after another. If one fails, the sequence fails. Nearly every flow of the program is a
// TaskSequence. If it has a name, scripts can stop it with the hook "TaskSequence.Starting_" + name.
class TaskSequence : public AbstractTaskAggregator, public virtual ITasExecutionInfoCallback {
    CLASS()
public:
    explicit TaskSequence(Text name = nullptr, Ref<Signal<>> completeSignal = nullptr, bool verbose = false);

    // Adds a step that writes the message to the log. If `category` is null, the message is logged in the category of
    // this class.
    void appendLogMessage(Text message, Text category = nullptr);

    // If true, a task that fails is cancelled and skipped, and the next one follows. Used for steps that the player
    // waits for. An error that the task throws is reported as uncaught.
    PROPERTY bool skipsFailures() const { return _skipsFailures; }
    PROPERTY void setSkipsFailures(bool skips) { _skipsFailures = skips; }

    // A sequence that has failed or was cancelled still counts as running, so it can't be executed again.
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
    // Starts the current task. Returns true if the next one can follow at once, because this one has already ended.
    bool startCurrentTask();
    void complete();
    void tellOfCompletion();
    void fail(Text failureText);
    void stop();
    void leaveOut(Ref<TaskExecutionInfo> execution);
    Ref<ITask> current() const { return _runTasks[currentTaskIndex]; }
    void log(Text text) const;
    Text progressText() const;

    // The index of the running task; -1 if the sequence isn't running.
    int currentTaskIndex = -1;
    bool _isStartingTask = false;
    bool _stopped = false;
    bool _skipsFailures = false;
};
