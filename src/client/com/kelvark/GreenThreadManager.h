#pragma once

#include "runtime/Runtime.h"

class GreenThreadPriority : public Enum {
    CLASS()
public:
    static Constant<GreenThreadPriority> Normal, High, Maximum;

    // A higher one runs first.
    PROPERTY int ordering() const { return ordinal(); }
};

// A long job that is done a slice at a time, so that the screen never stands still for it.
class IGreenThread : public Interface {
    INTERFACE()
    virtual Text id() = 0;
    // Does one slice. With the last one it takes itself out of the manager.
    virtual void run() = 0;
    virtual Ref<GreenThreadPriority> priority() = 0;
    virtual void setPriority(Ref<GreenThreadPriority> priority) = 0;
};

// Gives one slice a frame to the first job of the highest priority that has any.
class GreenThreadManager : public Object {
    CLASS()
public:
    PROPERTY static Ref<GreenThreadManager> instance();

    // Called in every frame as long as there are jobs.
    void run();
    void addThread(Ref<IGreenThread> runnable);
    void removeTask(Ref<IGreenThread> runnable);
    // Of the first job with that id, which goes to the end of its new queue.
    void changeThreadPriority(Text id, Ref<GreenThreadPriority> priority);

private:
    List<Ref<IGreenThread>>& queue(const Ref<GreenThreadPriority>& priority);
    void followFrames();

    // By priority.
    std::array<Ref<List<Ref<IGreenThread>>>, 3> _queues{
        make<List<Ref<IGreenThread>>>(), make<List<Ref<IGreenThread>>>(), make<List<Ref<IGreenThread>>>()};
    bool _followsFrames = false;
};
