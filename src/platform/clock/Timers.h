#pragma once

#include "platform/Service.h"

// Calls that wait for their time. They run between two frames, each in a turn of its own, and never inside
// the call that arms them.
class Timers : public Service<Timers>, private CallbackHolder {
    CLASS()
public:
    // Answers an id of at least 1. The wait is at least a millisecond.
    unsigned setTimeout(Function<void()> callback, double milliseconds);
    // Again and again; ticks that were missed are not made up.
    unsigned setInterval(Function<void()> callback, double milliseconds);
    // Ends either kind. An id that is 0, unknown or over is passed over.
    void clear(unsigned id);

    // Runs what is due; the loop calls it.
    void run();
    // Until the next one is due; infinite when none waits.
    double millisecondsToNext() const;

private:
    struct Timer {
        unsigned id;
        Function<void()> callback;
        double due;
        // NaN for a one-shot timer.
        double every;
    };
    UNLISTED void dropCallbacksOf(const EndingOwners& owners) override;
    unsigned add(Function<void()> callback, double milliseconds, bool again);

    std::vector<Timer> _timers;
    // Of the whole process: an id that was kept from an earlier clock ends no timer of this one.
    static inline unsigned _lastId = 0;
};
