#pragma once

#include "platform/Service.h"

// The device's time and chance.
class Clock : public Service<Clock> {
    CLASS()
public:
    // Milliseconds since the process began; it never goes back.
    virtual double uptime() = 0;
    // The same as a whole number. It wraps: compare by difference.
    int milliseconds() { return toInt32(uptime()); }
    // Since 1970, in UTC; read anew each time.
    virtual double now() = 0;
    // At least 0 and below 1.
    virtual double random() = 0;
    // What local time is ahead of UTC at that moment.
    virtual int minutesAheadOfUtc(double epochMilliseconds) = 0;
};
