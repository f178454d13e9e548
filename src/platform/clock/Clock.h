#pragma once

#include "platform/Service.h"

// The device's clock, and random numbers.
class Clock : public Service<Clock> {
    CLASS()
public:
    // Milliseconds since the process was started. This value never goes back.
    virtual double uptime() = 0;
    // Returns uptime() as a whole number. It overflows after some weeks, so compare times by their difference.
    int milliseconds() { return toInt32(uptime()); }
    // The current time in milliseconds since 1970, in UTC.
    virtual double now() = 0;
    // Returns a random number that is at least 0 and below 1.
    virtual double random() = 0;
    // Returns how many minutes the device's local time is ahead of UTC at this moment. The result is negative if it is
    // behind.
    virtual int minutesAheadOfUtc(double epochMilliseconds) = 0;
};
