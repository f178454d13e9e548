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
    // Calls the function repeatedly. Calls that were missed aren't made up for.
    unsigned setInterval(Function<void()> callback, double milliseconds);
    // Stops a timer of either kind. Does nothing if the id is 0 or unknown, or if the timer has ended.
    void clear(unsigned id);

    // Calls all functions that are due. The loop uses this.
    void run();
    // Returns the time until the next timer is due, or infinity if there is none.
    double millisecondsToNext() const;

private:
    struct Timer {
        unsigned id;
        Function<void()> callback;
        double due;
        // The time between two calls; NaN if there is only one call.
        double every;
    };
    UNLISTED void dropCallbacksOf(const EndingOwners& owners) override;
    unsigned add(Function<void()> callback, double milliseconds, bool again);

    std::vector<Timer> _timers;
    // Shared by all objects of this class: an id from an earlier one must not stop a timer of this one.
    static inline unsigned _lastId = 0;
};
