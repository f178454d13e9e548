#pragma once

#include "common/tasks/ITask.h"

class TaskExecutionQueue;

// One task of a queue, from its coming to its end.
class QueueItem : public Object {
    CLASS()
public:
    QueueItem(int priority, Ref<ITask> task, Ref<TaskExecutionQueue> queue)
        : priority(priority), task(std::move(task)), queue(std::move(queue))
    {
    }

    void listen();
    // The first of the task's signals, or an error, ends it.
    void finish();

    int priority;
    Ref<ITask> task;
    Ref<TaskExecutionQueue> queue;
};

// Runs tasks that come at any time, a limited number at once: higher priorities first, equal ones as they came.
// The end of a task, good or bad, makes room for the next. A restart of the application leaves the queue empty.
class TaskExecutionQueue : public Object, public virtual Destroyable {
    CLASS()
public:
    // The name is for the log.
    TaskExecutionQueue(Text name, int throttle);

    void enqueueTask(Ref<ITask> task, int priority = 0);
    // A task that was destroyed tells no end: this frees its place.
    void removeTask(Ref<ITask> task);
    // Takes out those that still wait, in their order.
    Ref<List<Ref<ITask>>> removeQueuedTasks();

    PROPERTY int queueLength();
    PROPERTY int runningLength();
    // The waiting task at that place; 0 is the next to start.
    Ref<ITask> geQueuedTask(int index);

    PROPERTY bool verbose() const { return _verbose; }
    PROPERTY void setVerbose(bool verbose) { _verbose = verbose; }
    Ref<TaskExecutionQueue> verboseEnabled(bool verbose);
    // A new number counts from the next task that comes or ends.
    PROPERTY int maxConcurrent() const { return _maxConcurrent; }
    PROPERTY void setMaxConcurrent(int count) { _maxConcurrent = count; }
    PROPERTY const Text& name() const { return _name; }

    // The tasks go on, unheard.
    void destroy() override;

private:
    friend QueueItem;

    void runNextIfPossible();
    void start(Ref<QueueItem> item);
    void finish(Ref<QueueItem> item);
    void forgetEndedRun();
    void log(const char* what) const;

    std::vector<Ref<QueueItem>> _queue, _running;
    int _maxConcurrent;
    Text _name;
    bool _verbose = false;
    bool _destroyed = false;
    // The one inside its execute().
    Ref<QueueItem> _starting;
    int _applicationExecutionId;
};
