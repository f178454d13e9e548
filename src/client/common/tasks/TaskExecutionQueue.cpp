/*
 * Keeps waiting items sorted in _queue and moves them to _running while fewer than _maxConcurrent
 * tasks run. Each item listens to its task and reports the end to finish(), which frees the place
 * and lets the next one start. Adding, finishing and counting call forgetEndedRun() first, so that
 * items from before a restart don't take up places.
 */
#include "common/tasks/TaskExecutionQueue.h"

#include "common/ApplicationExecution.h"
#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"

static constinit Log logger(TaskExecutionQueue::record);

void QueueItem::listen()
{
    task->getCompleteSignal()->addOnce(this, &QueueItem::finish);
    task->getErrorSignal()->addOnce(this, &QueueItem::finish);
}

void QueueItem::finish()
{
    // Remove both listeners whichever signal came, so that an item isn't finished twice. The
    // complete signal may be null here.
    if (auto signal = task->getCompleteSignal())
        signal->remove(this, &QueueItem::finish);
    task->getErrorSignal()->remove(this, &QueueItem::finish);
    queue->finish(this);
}

TaskExecutionQueue::TaskExecutionQueue(Text name, int throttle)
    : _maxConcurrent(throttle), _name(std::move(name)), _applicationExecutionId(ApplicationExecution::id)
{
}

void TaskExecutionQueue::enqueueTask(Ref<ITask> task, int priority)
{
    if (notifyAspect<"TaskExecutionQueue.enqueueTask">(named("queue", this, "task", task, "priority", priority)))
        return;
    forgetEndedRun();
    auto place = _queue.end();
    // Walk back from the end past lower priorities only, so that equal ones keep their order. If
    // 5, 3, 1 are waiting, a new 3 passes the 1 and stops behind the old 3: 5, 3, 3, 1.
    while (place != _queue.begin() && place[-1]->priority < priority)
        --place;
    _queue.insert(place, make<QueueItem>(priority, task, this));
    runNextIfPossible();
}

void TaskExecutionQueue::runNextIfPossible()
{
    for (;;) {
        if (notifyAspect<"TaskExecutionQueue.runNextIfPossible">(this) || _queue.empty())
            return;
        if (int(_running.size()) >= _maxConcurrent) {
            log("Waiting for running tasks to complete");
            return;
        }
        log("Running next task");
        auto item = _queue.front();
        _queue.erase(_queue.begin());
        // Count the item as running before its start. The task may end inside execute(), and
        // finish() would then remove nothing and the place would stay taken.
        _running.push_back(item);
        start(item);
    }
}

void TaskExecutionQueue::start(Ref<QueueItem> item)
{
    // Remember the outer item, because a task may add another one while it starts, which nests
    // these calls.
    auto outer = std::exchange(_starting, item);
    try {
        item->listen();
        item->task->execute();
    } catch (const std::exception& exception) {
        logger.error("Error executing Task, logging and moving to next task {0}", Error::from(exception).stackText());
        // An error counts as the end of the task, so its place is freed and the loop goes on.
        item->finish();
    }
    _starting = outer;
}

void TaskExecutionQueue::finish(Ref<QueueItem> item)
{
    // Tasks that were running at destroy() still report their end here.
    if (_destroyed)
        return;
    forgetEndedRun();
    std::erase(_running, item);
    // If the task ended during its own start, the loop there runs the next one. This way, the stack doesn't grow with
    // the queue.
    if (_starting != item)
        runNextIfPossible();
}

// Removes the tasks from before a restart of the application. They may wait for something that no longer exists, which
// would block the queue forever.
void TaskExecutionQueue::forgetEndedRun()
{
    // The exchange stores the current id while comparing, so the lists are cleared once per
    // restart. With 1 stored and 2 current, the first call clears them, and the next compares 2
    // with 2 and returns.
    if (std::exchange(_applicationExecutionId, ApplicationExecution::id) == ApplicationExecution::id)
        return;
    _queue.clear();
    _running.clear();
}

void TaskExecutionQueue::removeTask(Ref<ITask> task)
{
    auto isTask = [&](auto& item) { return item->task == task; };
    // A waiting item doesn't listen to its task yet and can just be dropped. A running one goes
    // through finish(), which gives its place to the next task.
    std::erase_if(_queue, isTask);
    auto at = std::find_if(_running.begin(), _running.end(), isTask);
    if (at != _running.end())
        finish(*at);
}

Ref<List<Ref<ITask>>> TaskExecutionQueue::removeQueuedTasks()
{
    if (auto replaced = notifyAspect<"TaskExecutionQueue.removeQueuedTasks", Ref<List<Ref<ITask>>>>(this))
        return *replaced;
    forgetEndedRun();
    auto removed = make<List<Ref<ITask>>>();
    for (auto& item : std::exchange(_queue, {}))
        removed->push(item->task);
    return removed;
}

int TaskExecutionQueue::queueLength()
{
    forgetEndedRun();
    return int(_queue.size());
}

int TaskExecutionQueue::runningLength()
{
    forgetEndedRun();
    return int(_running.size());
}

Ref<ITask> TaskExecutionQueue::geQueuedTask(int index)
{
    // queueLength() drops items from before a restart, so the index is checked against the list
    // that is read below.
    if (index < 0 || index >= queueLength())
        throw RangeError(Text("position ") + index + " is outside the queue " + _name);
    return _queue[size_t(index)]->task;
}

Ref<TaskExecutionQueue> TaskExecutionQueue::verboseEnabled(bool verbose)
{
    _verbose = verbose;
    return this;
}

void TaskExecutionQueue::destroy()
{
    _queue.clear();
    _running.clear();
    _name = nullptr;
    _destroyed = true;
}

void TaskExecutionQueue::log(const char* what) const
{
    if (_verbose)
        logger.info("{0} - {1}, Running_Count={2} and Queue_Length={3}", _name, what, _running.size(), _queue.size());
}
