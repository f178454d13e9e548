#pragma once

#include "runtime/Runtime.h"

// The common part of tweens and timelines. They start by themselves, in the frame after they were created.
class Playing : public Object {
    CLASS()
public:
    void play();
    void pause();
    // Stops the movement where it is, without dispatching a signal.
    void kill();
    // Jumps to the end of the movement, and dispatches `completed`.
    void complete();
    // Returns how much of the movement has been played, including its repetitions, from 0 to 1.
    double totalProgress() const;
    bool isRunning() const { return _state == Running || _state == Ending; }

    // Dispatched before the values are read from which the movement starts.
    Ref<Signal<>> started = make<Signal<>>();
    Ref<Signal<>> updated = make<Signal<>>();
    Ref<Signal<>> completed = make<Signal<>>();

    // Moves everything that is running by one frame of this length. The loop calls this.
    static void advance(double seconds);
    // Called before a restart. Everything that is running jumps to its end; if one fails, the others still do so.
    // Nothing runs afterwards.
    static void completeAll();
    static void killAll();
    // Ends all running tweens of this object, at their goals if `complete` is true, otherwise where they are.
    static void killTweensOf(Ref<Object> target, bool complete = false);

protected:
    Playing();

    // The length of all repetitions together, without the delay.
    virtual double length() const = 0;
    virtual void begin() {}
    // Sets everything to its state at this time, which is between 0 and length().
    virtual void show(double time) = 0;
    virtual void tick(double seconds) { moveTo(_time + seconds); }
    void moveTo(double time);

    // killParts() ends everything that this consists of. endTweensOf() ends only what moves this object.
    virtual void killParts() {}
    virtual void endTweensOf(const Ref<Object>& target, bool complete) = 0;

    // Returns true if this moves one of these objects, or if nobody else listens to it.
    UNLISTED virtual bool belongsTo(const EndingOwners& owners) const;

    void setDelay(double seconds);
    double _delay = 0;
    // How much of the movement has been played. Negative during the delay.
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
    // How much of the current frame had passed when this was started, in seconds.
    double _late = 0;
};
