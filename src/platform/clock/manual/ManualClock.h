#pragma once

#include "platform/clock/Clock.h"

#include <random>

// A clock for tests. Its time only passes when a test says so, and timers, frames and tweens follow it:
//
//     auto clock = ManualClock::install();
//     clock->advance(250);
class ManualClock final : public Clock {
    CLASS()
public:
    // Replaces the program's clock with a new manual one, which begins at 0, and also replaces its timers and its main
    // loop. Tweens that are still running are stopped.
    static Ref<ManualClock> install();

    // Runs the timers and frames that become due, in their order. Each of them sees the time at which it is due.
    void advance(double milliseconds);
    void advanceFrames(int count = 1);
    // Lets time pass without running anything, as if the program were busy.
    void stall(double milliseconds) { _uptime += milliseconds; }

    // The time that now() returns at the start, in milliseconds since 1970.
    double epoch = 1'600'000'000'000;
    int minutesAhead = 0;
    // random() returns these numbers first. Further ones are random, but the same in each run.
    std::vector<double> randoms;

    double uptime() override { return _uptime; }
    double now() override { return std::floor(epoch + _uptime); }
    double random() override;
    int minutesAheadOfUtc(double) override { return minutesAhead; }

private:
    double _uptime = 0;
    std::mt19937_64 _chance;
};
