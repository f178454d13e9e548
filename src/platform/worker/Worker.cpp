/*
 * Runs jobs one after another on a single background thread, which starts with the first job, and
 * hands each completion to the loop. A job takes only its work and an id to the thread, while its
 * `done` callback stays behind in `waiting` under that id. Both threads reach the queue through
 * `lock`. After end(), the next Worker::run() starts a new thread.
 */
#include "platform/worker/Worker.h"

#include "platform/loop/Loop.h"

#include <condition_variable>
#include <deque>
#include <thread>

struct Job {
    unsigned id;
    std::function<void()> work;
};

struct WorkerThread {
    std::mutex lock;
    std::condition_variable changed;
    std::deque<Job> jobs;
    bool ending = false;
    void (*whenIdle)() = nullptr;
    // Only the main thread may use these, because they can hold objects.
    std::unordered_map<unsigned, Function<void()>> waiting;
    unsigned lastId = 0;
    std::thread thread;

    void begin()
    {
        if (!thread.joinable())
            thread = std::thread([this] { run(); });
    }

    void run()
    {
        std::unique_lock held(lock);
        for (;;) {
            auto hasNews = [this] { return ending || !jobs.empty(); };
            // wait_for() returns false if a second passes without news. The callback is taken out
            // first, so that it runs only once, and runs unlocked, so that jobs can be queued
            // meanwhile.
            if (whenIdle && !changed.wait_for(held, std::chrono::seconds(1), hasNews)) {
                auto callback = std::exchange(whenIdle, nullptr);
                held.unlock();
                callback();
                held.lock();
            }
            changed.wait(held, hasNews);
            // Without a job, the news was `ending`, so the thread ends only with an empty queue.
            if (jobs.empty())
                return;
            Job job = std::move(jobs.front());
            jobs.pop_front();
            held.unlock();
            job.work();
            job.work = nullptr;
            // extract() removes the entry before the call, so `done` may itself call Worker::run()
            // and change `waiting`.
            Loop::the().laterFromThread([this, id = job.id] { waiting.extract(id).mapped()(); });
            held.lock();
        }
    }
    // Finishes all requested work first, so that no file is lost.
    void end()
    {
        if (!thread.joinable())
            return;
        {
            std::lock_guard held(lock);
            ending = true;
        }
        changed.notify_one();
        thread.join();
        ending = false;
    }
};

static WorkerThread& worker()
{
    // Never deleted, because destroying a std::thread that is still joinable would terminate the
    // program.
    static auto& thread = *new WorkerThread;
    static const int atEnd = std::atexit([] { worker().end(); });
    (void)atEnd;
    return thread;
}

void Worker::run(std::function<void()> work, Function<void()> done)
{
    auto& thread = worker();
    unsigned id = ++thread.lastId;
    thread.waiting[id] = std::move(done);
    {
        std::lock_guard held(thread.lock);
        thread.jobs.push_back({id, std::move(work)});
    }
    thread.changed.notify_one();
    thread.begin();
}

void Worker::whenIdle(void (*callback)())
{
    std::lock_guard held(worker().lock);
    worker().whenIdle = callback;
}

void Worker::finish() { worker().end(); }

void Worker::endProcess(int exitCode)
{
    finish();
    // _Exit() doesn't promise to write out buffered output.
    std::fflush(nullptr);
    std::_Exit(exitCode);
}
