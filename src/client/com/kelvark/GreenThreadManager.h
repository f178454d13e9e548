#pragma once

#include "runtime/Runtime.h"

// The priority of a job in the GreenThreadManager.
class GreenThreadPriority : public Enum {
    CLASS()
public:
    static Constant<GreenThreadPriority> Normal, High, Maximum;

    // Jobs with a higher value run first.
    PROPERTY int ordering() const { return ordinal(); }
};

// A long job that is done in small slices, so that the screen keeps moving meanwhile.
class IGreenThread : public Interface {
    INTERFACE()
    virtual Text id() = 0;
    // Does one slice of the job. After the last slice, the job must remove itself from the GreenThreadManager.
    virtual void run() = 0;
    virtual Ref<GreenThreadPriority> priority() = 0;
    virtual void setPriority(Ref<GreenThreadPriority> priority) = 0;
};

// Runs long jobs: in each frame, one slice of the first job with the highest priority.
class GreenThreadManager : public Object {
    CLASS()
public:
    PROPERTY static Ref<GreenThreadManager> instance();

    // Runs one slice of the first job with the highest priority. Called in every frame as long as there are jobs.
    void run();
    void addThread(Ref<IGreenThread> runnable);
    void removeTask(Ref<IGreenThread> runnable);
    // Changes the priority of the first job with this id, and moves it to the end of its new queue.
    void changeThreadPriority(Text id, Ref<GreenThreadPriority> priority);

private:
    List<Ref<IGreenThread>>& queue(const Ref<GreenThreadPriority>& priority);
    void followFrames();

    // The jobs that aren't done yet, in one queue for each priority.
    std::array<Ref<List<Ref<IGreenThread>>>, 3> _queues{
        make<List<Ref<IGreenThread>>>(), make<List<Ref<IGreenThread>>>(), make<List<Ref<IGreenThread>>>()};
    bool _followsFrames = false;
};
