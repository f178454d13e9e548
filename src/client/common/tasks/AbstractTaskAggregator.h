#pragma once

#include "common/tasks/AbstractTask.h"
#include "common/tasks/ITaskAggregator.h"
#include "common/tasks/TaskExecutionInfo.h"

class IPlayable;
class Playing;

// The common part of TaskSequence and TaskRace: a group of tasks, and how far they have come. Tasks can only be added
// while the group isn't running. Write one per line:
//
//     tasks->appendMethod({this, &Room::hideButtons});
//     tasks->appendClipPlay(curtain, "#Close");
//     tasks->appendParallel(loadSounds, loadReels);
class AbstractTaskAggregator : public AbstractTask, public virtual ITaskAggregator {
    CLASS()
public:
    explicit AbstractTaskAggregator(Text name = nullptr, Ref<Signal<>> completeSignal = nullptr);

    // ---- The steps ----
    Ref<ITaskAggregator> appendTask(Ref<ITask> task, int relativeWeight = -1) override;
    void prependTask(Ref<ITask> task) override;
    void appendTasks(Value collection);

    Ref<ITaskAggregator> appendMethod(AnyFunction function, Rest arguments = {}) override;
    void prependMethod(AnyFunction function, Rest arguments = {}) override;
    // Adds a step that calls the function. The function gets a signal as its first argument, and has to dispatch it to
    // end the step.
    void appendAsyncMethod(AnyFunction function, Rest arguments = {});
    void prependAsyncMethod(AnyFunction function, Rest arguments = {});

    // Adds a pause. Does nothing if the time is 0 or less.
    Ref<ITaskAggregator> appendDelay(int milliseconds) override;
    void prependDelay(int milliseconds) override;
    // Adds a pause of as many frames as are rendered in this time.
    void appendFrameDelay(int milliseconds);
    void prependFrameDelay(int milliseconds);

    // Adds a step that runs these tasks at the same time. Null is ignored.
    void appendParallel(Ref<ITask> task1, Ref<ITask> task2 = nullptr, Ref<ITask> task3 = nullptr,
        Ref<ITask> task4 = nullptr, Ref<ITask> task5 = nullptr, Ref<ITask> task6 = nullptr, Ref<ITask> task7 = nullptr,
        Ref<ITask> task8 = nullptr) override;

    Ref<ITaskAggregator> appendClipPlay(Ref<RaraClip> clip, Text label = nullptr, bool stopOnCancel = true,
        Text completeEventType = "complete") override;
    void prependClipPlay(Ref<RaraClip> clip, Text label = nullptr, Text completeEventType = "complete") override;
    void appendClipPlayOnce(
        Ref<RaraClip> clip, Text label = nullptr, bool stopOnCancel = true, Text completeEventType = "complete");
    void prependClipPlayOnce(
        Ref<RaraClip> clip, Text label = nullptr, bool stopOnCancel = true, Text completeEventType = "complete");
    void appendClipStop(Ref<RaraClip> clip, Text label);
    void prependClipStop(Ref<RaraClip> clip, Text label);
    void appendPlayable(Ref<IPlayable> playable, Text label);
    void prependPlayable(Ref<IPlayable> playable, Text label);
    // Adds a step that ends when the tween has reached this progress. Does nothing if the tween is null.
    void appendTween(Ref<Playing> tween, double completeAtProgress = 1);

    // Adds a step that calls the function, and ends at the dispatcher's next event of this type.
    void appendEventBasedMethodTask(
        Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Rest arguments = {}) override;
    void prependEventBasedMethodTask(
        Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Rest arguments = {}) override;

    // Adds a step whose task is only created when its turn comes: then the function is called, and returns the task to
    // run.
    void appendAsyncTask(AnyFunction creator, Ref<Array> arguments = nullptr);
    void prependAsyncTask(AnyFunction creator, Ref<Array> arguments = nullptr);
    // Like appendAsyncTask(), but scripts can listen to the hook "Tasks.futureTask_" + name and replace the task.
    void appendFutureTask(Text name, AnyFunction creator);

    // Marks a place in the group, which replaceLabelTask() can replace with a task. By itself, it does nothing.
    void appendLabel(Text name);
    int getLabelIndex(Text name) const;
    void replaceLabelTask(Text name, Ref<ITask> task);

    // ---- Editing, before the group is executed ----
    Ref<List<Ref<ITask>>> getTasks() const { return tasks; }
    Ref<ITask> getTaskAt(int index) const { return tasks[index]; }
    void insertTaskAt(int index, Ref<ITask> task) { tasks->insert(index, task); }
    void replaceTaskAt(int index, Ref<ITask> task) { tasks[index] = task; }
    void removeTaskAt(int index) { tasks->takeAt(index); }
    void removeAllTasks() { tasks->clear(); }
    bool isEmpty() const { return tasks->isEmpty(); }
    bool hasTasks() const { return !isEmpty(); }
    PROPERTY int numTasks() const { return tasks->size(); }
    PROPERTY int length() const { return tasks->size(); }

    virtual bool isRunning() const = 0;

    // The context with which the group is executed (see ExecutionContext). It is still set while listeners are notified
    // that the group has ended.
    PROPERTY Ref<ExecutionContext> executionContext() const { return _executionContext; }
    PROPERTY void setExecutionContext(Ref<ExecutionContext> context);
    // If true, every step is logged.
    PROPERTY bool verbose() const { return _verbose; }
    PROPERTY void setVerbose(bool verbose) { _verbose = verbose; }
    PROPERTY const Text& name() const { return _name; }
    PROPERTY void setName(Text name) { _name = std::move(name); }
    PROPERTY const Value& extraData() const { return _extraData; }
    PROPERTY void setExtraData(Value data) { _extraData = std::move(data); }

    // Cancels the group, but doesn't destroy its tasks.
    void destroy() override;

protected:
    // Begins a run with the tasks that the group has now.
    void beginRun(Ref<ExecutionContext> context);
    // Starts the task with this index. Returns true if it has already completed.
    bool startTask(int index, Ref<ITasExecutionInfoCallback> caller);
    void finishTask(Ref<TaskExecutionInfo> execution);
    void reportProgress();
    // Stops listening to the tasks that the group has started.
    void endRun();
    // Ends the run and calls `tell`, which notifies the listeners. They can still use the group's context, which is
    // released afterwards.
    void endRunTelling(const std::function<void()>& tell);

    Ref<List<Ref<ITask>>> tasks = make<List<Ref<ITask>>>();
    // The tasks of the current or last run.
    Ref<List<Ref<ITask>>> _runTasks;
    std::vector<Ref<TaskExecutionInfo>> _running;

private:
    void checkNotRunning() const;
    void runFutureTask(Ref<Signal<>> completeSignal, Text name, AnyFunction creator);

    Ref<ExecutionContext> _executionContext;
    // The objects that were created for the task that was started last. They are used again for the next task if nobody
    // has kept them.
    Ref<ExecutionContext> _lastContext;
    Ref<TaskExecutionInfo> _lastExecution;
    Text _name;
    bool _verbose = false;
    Value _extraData = nullptr;
    std::vector<int> _weights;
    int _runs = 0;
    double _totalWeight = 0;
    double _completedWeight = 0;
};
