/*
 * Shares the frames among long jobs. Adding a job puts it in the queue of its priority and starts
 * listening to frames; each frame then runs one slice, and the listening ends once the queues are
 * empty.
 */
#include "com/kelvark/GreenThreadManager.h"

#include "platform/loop/Loop.h"

Ref<GreenThreadManager> GreenThreadManager::instance()
{
    static auto& manager = *new Ref(make<GreenThreadManager>());
    return manager;
}

List<Ref<IGreenThread>>& GreenThreadManager::queue(const Ref<GreenThreadPriority>& priority)
{
    return *_queues[size_t(priority->ordinal())];
}

void GreenThreadManager::run()
{
    // A lower queue gets its turn only when those above it are empty.
    for (auto priority : {GreenThreadPriority::Maximum, GreenThreadPriority::High, GreenThreadPriority::Normal})
        if (auto& threads = queue(priority); !threads.isEmpty()) {
            threads.first()->run();
            break;
        }
    followFrames();
}

void GreenThreadManager::addThread(Ref<IGreenThread> runnable)
{
    if (!runnable->priority())
        throw Error("Null priority");
    auto& threads = queue(runnable->priority());
    if (!threads.contains(runnable))
        threads.push(runnable);
    followFrames();
}

// Looks only in the queue of the job's present priority, so a waiting job's priority must be
// changed through changeThreadPriority(). If this empties the queues, the next run() stops the
// listening.
void GreenThreadManager::removeTask(Ref<IGreenThread> runnable) { queue(runnable->priority()).remove(runnable); }

void GreenThreadManager::changeThreadPriority(Text id, Ref<GreenThreadPriority> priority)
{
    for (auto& threads : _queues)
        for (auto thread : threads)
            if (thread->id() == id) {
                // Removing changes the list being looped over, so the function must return without
                // continuing the loop.
                threads->remove(thread);
                thread->setPriority(priority);
                addThread(thread);
                return;
            }
}

void GreenThreadManager::followFrames()
{
    bool busy = std::any_of(_queues.begin(), _queues.end(), [](auto& threads) { return !threads->isEmpty(); });
    if (busy == _followsFrames || !Loop::isThere())
        return;
    _followsFrames = busy;
    if (busy)
        Loop::the().add(Loop::Frame, {this, &GreenThreadManager::run});
    else
        Loop::the().remove(Loop::Frame, {this, &GreenThreadManager::run});
}
