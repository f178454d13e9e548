#pragma once

#include "common/tasks/ITask.h"

class TaskExecutionQueue;

// A task in a TaskExecutionQueue, while it waits or runs.
class QueueItem : public Object {
    CLASS()
public:
    QueueItem(int priority, Ref<ITask> task, Ref<TaskExecutionQueue> queue)
        : priority(priority), task(std::move(task)), queue(std::move(queue))
    {
    }

    void listen();
    // Tells the queue that the task has ended. Called at the task's first complete or error signal, or if execute()
    // throws an error.
    void finish();

    int priority;
    Ref<ITask> task;
    Ref<TaskExecutionQueue> queue;
};

// Runs tasks that can be added at any time, but only a limited number at once. Tasks with a higher priority start
// first, those with equal priority in the order in which they were added. When a task completes or fails, the next one
// starts. A restart of the application empties the queue.
class TaskExecutionQueue : public Object, public virtual Destroyable {
    CLASS()
public:
    // Creates an empty queue. `name` is used in the log, and `throttle` is the number of tasks that can run at once.
    TaskExecutionQueue(Text name, int throttle);

    void enqueueTask(Ref<ITask> task, int priority = 0);
    // Removes a waiting or running task. Call this for a task that was destroyed: it would block its place in the
    // queue, because it never reports its end.
    void removeTask(Ref<ITask> task);
    // Removes the tasks that are still waiting, and returns them in their order.
    Ref<List<Ref<ITask>>> removeQueuedTasks();

    PROPERTY int queueLength();
    PROPERTY int runningLength();
    // Returns a waiting task. Index 0 is the next one to start.
    Ref<ITask> geQueuedTask(int index);

    PROPERTY bool verbose() const { return _verbose; }
    PROPERTY void setVerbose(bool verbose) { _verbose = verbose; }
    Ref<TaskExecutionQueue> verboseEnabled(bool verbose);
    // The number of tasks that can run at once. A new value takes effect when the next task is added or ends.
    PROPERTY int maxConcurrent() const { return _maxConcurrent; }
    PROPERTY void setMaxConcurrent(int count) { _maxConcurrent = count; }
    PROPERTY const Text& name() const { return _name; }

    // Removes all tasks from the queue. Those that are running continue, but the queue ignores them.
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
    // The task whose execute() is being called.
    Ref<QueueItem> _starting;
    int _applicationExecutionId;
};
