/*
 * Reads time and random numbers from the operating system, and counts uptime from the moment this
 * object is made.
 */
#pragma once

#include "platform/clock/Clock.h"

#include <chrono>

// The real clock of the device.
class SystemClock final : public Clock {
    CLASS()
public:
    double uptime() override;
    double now() override;
    double random() override;
    int minutesAheadOfUtc(double epochMilliseconds) override;

private:
    static double sinceBoot();

    double _began = sinceBoot();
};
