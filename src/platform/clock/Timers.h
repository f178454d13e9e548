#pragma once

#include "platform/Service.h"

// Calls functions after some time. They are called between two frames, and never inside the call that starts the timer.
// If one fails, the others are still called.
class Timers : public Service<Timers>, private CallbackHolder {
    CLASS()
public:
    // Calls the function once, after this time, but not before one millisecond has passed. Returns an id for clear(),
    // which is at least 1.
    unsigned setTimeout(Function<void()> callback, double milliseconds);
    // Calls the function again and again, each time after this many milliseconds. Calls that were missed because the
    // program was busy aren't made up for. Returns an id for clear().
    unsigned setInterval(Function<void()> callback, double milliseconds);
    // Stops a timer of either kind. Does nothing if the id is 0 or unknown, or if the timer has ended.
    void clear(unsigned id);

    // Calls all functions whose time has come. The program's main loop calls this.
    void run();
    // Returns the time until the next timer is due, or infinity if there is none.
    double millisecondsToNext() const;

private:
    struct Timer {
        unsigned id;
        Function<void()> callback;
        double due;
        // The time between two calls, in milliseconds; NaN for a timer that calls its function only once.
        double every;
    };
    UNLISTED void dropCallbacksOf(const EndingOwners& owners) override;
    unsigned add(Function<void()> callback, double milliseconds, bool again);

    std::vector<Timer> _timers;
    // The id of the latest timer. All Timers objects share it, because an id from an earlier one must not stop a timer
    // of this one.
    static inline unsigned _lastId = 0;
};
