#pragma once

#include "runtime/Runtime.h"

// A movement on the screen: the common part of tweens, which change values over time, and timelines, which play several
// tweens. It starts by itself, in the frame after it was created.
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

    // Dispatched when the movement starts, before its start values are read from the object.
    Ref<Signal<>> started = make<Signal<>>();
    Ref<Signal<>> updated = make<Signal<>>();
    Ref<Signal<>> completed = make<Signal<>>();

    // Moves all running tweens and timelines by one frame of this length. The program's main loop calls this.
    static void advance(double seconds);
    // completeAll() is called before the game restarts. All running tweens and timelines jump to their end; if one
    // fails, the others still do so. killAll() stops them where they are. Nothing runs afterwards.
    static void completeAll();
    static void killAll();
    // Ends all running tweens of this object. If `complete` is true, they jump to their end, otherwise they stop where
    // they are.
    static void killTweensOf(Ref<Object> target, bool complete = false);

protected:
    Playing();

    // The length of all repetitions together, without the delay.
    virtual double length() const = 0;
    virtual void begin() {}
    // Sets the moved properties to their values at this time, which is between 0 and length().
    virtual void show(double time) = 0;
    virtual void tick(double seconds) { moveTo(_time + seconds); }
    void moveTo(double time);

    // killParts() ends the parts of a timeline. endTweensOf() ends only what moves the target.
    virtual void killParts() {}
    virtual void endTweensOf(const Ref<Object>& target, bool complete) = 0;

    // Returns true if this moves one of the owners, or if all listeners to its signals are callbacks of theirs. It ends
    // together with them.
    UNLISTED virtual bool belongsTo(const EndingOwners& owners) const;

    void setDelay(double seconds);
    double _delay = 0;
    // How much of the movement has been played, in seconds. Negative while the movement waits for its delay.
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
    // How much of the current frame had already passed when the movement was started, in seconds.
    double _late = 0;
};
