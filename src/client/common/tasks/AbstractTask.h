#pragma once

#include "common/tasks/ITask.h"

class ProgressEvent;

// The base of all tasks. A subclass does its work in executeImpl(), and ends it by calling dispatchComplete() or
// dispatchError().
class AbstractTask : public Object, public virtual ITask {
    CLASS(scriptable)
public:
    // `completeSignal` is the signal to dispatch when the task completes. If it is null, the task creates one.
    explicit AbstractTask(Ref<Signal<>> completeSignal = nullptr);
    ~AbstractTask() override;

    Ref<Signal<>> getCompleteSignal() override { return _completeSignal; }
    virtual void setCompleteSignal(Ref<Signal<>> signal) { _completeSignal = std::move(signal); }
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    virtual void dispatchComplete();
    virtual void executeImpl(Ref<ExecutionContext> context);

public:
    void execute(Ref<ExecutionContext> context = nullptr) final;
    // Notifies the hook `aspectName`, to which scripts can listen, with the task and the arguments. Then executes the
    // task, unless a listener stops it.
    void executeWithScript(Text aspectName, Rest arguments = {});

    int registerRetry(Ref<RetryType> type, Text name, Function<void(Ref<RetryResponse>)> callback) override;
    virtual void dispatchError(Text failureText = "");

protected:
    virtual void dispatchProgressInternal(double progress);
    virtual void dispatchProgress(double progress);

public:
    virtual void dispatchProgressByEvent(Ref<ProgressEvent> event);

    void cancel() override {}
    Text description() override { return ""; }
    Ref<Signal<Text>> getErrorSignal() override;
    Ref<Signal<Ref<ITask>>> getProgressSignal() override;
    double getProgress() override { return _progress; }
    virtual void clearSignals();
    void reportTo(Ref<TaskExecutionInfo> execution) final;
    void stopReportingTo(const Ref<TaskExecutionInfo>& execution) final;

    PROPERTY int retryId() override { return _retryId; }
    PROPERTY void setRetryId(int id) override { _retryId = id; }
    PROPERTY int relativeWeight() override { return _relativeWeight; }
    PROPERTY void setRelativeWeight(int weight) final;
    virtual Ref<ITask> weight(int weight);

    // Passes the progress of this task on to another one. forwardErrorTo() does the same with its error.
    virtual void forwardProgressTo(Ref<AbstractTask> target);
    virtual void forwardErrorTo(Ref<AbstractTask> target);

    PROPERTY Ref<Dictionary> properties() override;
    void destroy() override;

    // The number of this task. All tasks are numbered in the order in which they are created.
    PROPERTY int taskId() const { return _taskId; }
    // The run of the application in which the task was last executed. See ApplicationExecution.
    PROPERTY int applicationExecutionId() const { return _applicationExecutionId; }

    static inline int executionCount = 0;

private:
    static inline int RunningId = 0;

    // Lets the group that runs this task listen to a signal that the task has just created. Returns the signal.
    template <class S> Ref<S> heard(Ref<S> signal) const;

    Ref<Signal<>> _completeSignal;
    Ref<Signal<Text>> _errorSignal;
    Ref<Signal<Ref<ITask>>> _progressSignal;
    int _relativeWeight = 1;
    double _progress = 0;
    Ref<Dictionary> _properties;
    int _taskId;
    int _retryId = 0;
    int _applicationExecutionId = 0;
    // Lets the group that runs this task listen to the signals that the task creates later. Null if the group already
    // listens to all signals.
    Ref<TaskExecutionInfo> _execution;
};
