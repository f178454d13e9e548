#pragma once

#include "platform/clock/Clock.h"

#include <random>

// Time that passes when it is told to, for tests. Timers, frames and tweens follow it:
//
//     auto clock = ManualClock::install();
//     clock->advance(250);
class ManualClock final : public Clock {
    CLASS()
public:
    // At 0, with timers and a loop of its own; tweens that still run are killed.
    static Ref<ManualClock> install();

    // Timers and frames come in their order when they are due; the program sees the time of each.
    void advance(double milliseconds);
    void advanceFrames(int count = 1);
    // Time passes, and the loop is busy with something else.
    void stall(double milliseconds) { _uptime += milliseconds; }

    // now() at the start.
    double epoch = 1'600'000'000'000;
    int minutesAhead = 0;
    // Given out first; further numbers are random, but the same in each run.
    std::vector<double> randoms;

    double uptime() override { return _uptime; }
    double now() override { return std::floor(epoch + _uptime); }
    double random() override;
    int minutesAheadOfUtc(double) override { return minutesAhead; }

private:
    double _uptime = 0;
    std::mt19937_64 _chance;
};
