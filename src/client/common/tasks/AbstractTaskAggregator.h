#pragma once

#include "common/tasks/AbstractTask.h"
#include "common/tasks/ITaskAggregator.h"
#include "common/tasks/TaskExecutionInfo.h"

class IPlayable;
class Playing;

// What sequences and races have in common: the steps, and how far they have come. Steps are written one a line,
// and only while the group is not running:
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
    // The function gets a signal as its first argument, and ends the step by dispatching it.
    void appendAsyncMethod(AnyFunction function, Rest arguments = {});
    void prependAsyncMethod(AnyFunction function, Rest arguments = {});

    // Nothing for a time of 0 or less.
    Ref<ITaskAggregator> appendDelay(int milliseconds) override;
    void prependDelay(int milliseconds) override;
    // The time in rendered frames.
    void appendFrameDelay(int milliseconds);
    void prependFrameDelay(int milliseconds);

    // Side by side; null ones are left out.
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
    // Goes on when the tween is that far; nothing for null.
    void appendTween(Ref<Playing> tween, double completeAtProgress = 1);

    // Ends with an event of that type.
    void appendEventBasedMethodTask(
        Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Rest arguments = {}) override;
    void prependEventBasedMethodTask(
        Ref<EventDispatcher> dispatcher, Text eventType, AnyFunction function, Rest arguments = {}) override;

    // The function gives the task to run, when its turn comes.
    void appendAsyncTask(AnyFunction creator, Ref<Array> arguments = nullptr);
    void prependAsyncTask(AnyFunction creator, Ref<Array> arguments = nullptr);
    // The same, announced to scripts under "Tasks.futureTask_" and the name.
    void appendFutureTask(Text name, AnyFunction creator);

    // A place that a later task can take; else nothing happens there.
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

    // That of the present run, also while its end is told.
    PROPERTY Ref<ExecutionContext> executionContext() const { return _executionContext; }
    PROPERTY void setExecutionContext(Ref<ExecutionContext> context);
    // Logs each step.
    PROPERTY bool verbose() const { return _verbose; }
    PROPERTY void setVerbose(bool verbose) { _verbose = verbose; }
    PROPERTY const Text& name() const { return _name; }
    PROPERTY void setName(Text name) { _name = std::move(name); }
    PROPERTY const Value& extraData() const { return _extraData; }
    PROPERTY void setExtraData(Value data) { _extraData = std::move(data); }

    // The tasks in it belong to whoever made them.
    void destroy() override;

protected:
    // Takes the tasks as they are now for a run.
    void beginRun(Ref<ExecutionContext> context);
    // Answers whether the task has completed already.
    bool startTask(int index, Ref<ITasExecutionInfoCallback> caller);
    void finishTask(Ref<TaskExecutionInfo> execution);
    void reportProgress();
    // Hears no task any more.
    void endRun();
    // The same, and tells of the end. Its listeners still find the context, which then is let go of: it holds the
    // group.
    void endRunTelling(const std::function<void()>& tell);

    Ref<List<Ref<ITask>>> tasks = make<List<Ref<ITask>>>();
    // Those of the present run, or the last one.
    Ref<List<Ref<ITask>>> _runTasks;
    std::vector<Ref<TaskExecutionInfo>> _running;

private:
    void checkNotRunning() const;
    void runFutureTask(Ref<Signal<>> completeSignal, Text name, AnyFunction creator);

    Ref<ExecutionContext> _executionContext;
    // Of the task that was started last.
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
