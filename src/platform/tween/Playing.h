#pragma once

#include "runtime/Runtime.h"

// What a single tween and a timeline have in common. They run as soon as they are made, from the next frame on.
class Playing : public Object {
    CLASS()
public:
    void play();
    void pause();
    // Ends it where it is; nobody is told.
    void kill();
    // Jumps to the end in one step and tells so.
    void complete();
    // From 0 to 1 over all repeats.
    double totalProgress() const;
    bool isRunning() const { return _state == Running || _state == Ending; }

    // Told before the values that it starts from are read.
    Ref<Signal<>> started = make<Signal<>>();
    Ref<Signal<>> updated = make<Signal<>>();
    Ref<Signal<>> completed = make<Signal<>>();

    // Moves all that run by one frame of so many seconds; the loop calls it.
    static void advance(double seconds);
    // Before a restart: each jumps to its end, and an error of one does not stop the others. None runs afterwards.
    static void completeAll();
    static void killAll();
    // Ends all running tweens of one target, at their goals or where they are.
    static void killTweensOf(Ref<Object> target, bool complete = false);

protected:
    Playing();

    // Over all repeats, without the delay.
    virtual double length() const = 0;
    virtual void begin() {}
    // Shows a moment between 0 and the length.
    virtual void show(double time) = 0;
    virtual void tick(double seconds) { moveTo(_time + seconds); }
    void moveTo(double time);

    // What it is made of ends too, or only what moves that target.
    virtual void killParts() {}
    virtual void endTweensOf(const Ref<Object>& target, bool complete) = 0;

    // Whether it moves one of them, or nobody but they listens to it.
    UNLISTED virtual bool belongsTo(const EndingOwners& owners) const;

    void setDelay(double seconds);
    double _delay = 0;
    // Negative while the delay lasts.
    double _time = 0;

private:
    friend class Timeline;
    class Ender;
    enum State { Running, Paused, Ending, Over };

    void beginOnce();
    void arrive();
    void list();
    static std::vector<Ref<Playing>> running();

    State _state = Running;
    bool _begun = false;
    bool _listed = false;
    bool _inTimeline = false;
    // Seconds of the present frame that were over when it was set going.
    double _late = 0;
};
