#pragma once

#include "common/utils/HashMap.h"

// Calls a function once after some time. A restart of the application cancels all calls that are still waiting. Use
// invokeLaterInRoom() for a call that has to follow the animation of a room.
//
//     _timeoutId = TimeoutHelper::invokeLater({this, &Lobby::poll}, 5000);
class TimeoutHelper : public Object, private CallbackHolder {
    CLASS()
public:
    // Calls the function once after the delay, which is in milliseconds. Returns an id for clearTimeoutById().
    static unsigned invokeLater(AnyFunction closure, double delayMs, Rest arguments = {});
    // Cancels the call with this id. Does nothing if the id is 0 or unknown, or if the function was already called.
    static void clearTimeoutById(unsigned timeoutId);

    // Does the same as invokeLater(), for scripts. Accepts at most two arguments.
    static unsigned invokeLaterInRoom2(AnyFunction closure, double delayMs, Rest arguments = {});
    // Stops the timer of the call with this id, but keeps the call in the list of waiting calls until the next restart.
    static void clearTimeout2(unsigned timeoutId);

    TimeoutHelper(AnyFunction callback, double delayMs, Ref<Array> args);
    unsigned start();

    PROPERTY const AnyFunction& callback() const { return _callback; }
    PROPERTY double delay() const { return _delayMs; }
    PROPERTY Ref<Array> args() const { return _args; }
    PROPERTY unsigned timeoutId() const { return _timeoutId; }

    // All calls that still wait for their time, by id.
    PROPERTY static Ref<HashMap> TimeoutHelpers();

private:
    static void clearAll();
    void onDue();
    UNLISTED void dropCallbacksOf(const EndingOwners& owners) override;

    AnyFunction _callback;
    double _delayMs;
    Ref<Array> _args;
    unsigned _timeoutId = 0;
};
