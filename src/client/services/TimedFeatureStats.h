#pragma once

#include "platform/clock/Clock.h"

// How long one piece of work takes, over many times. In milliseconds.
class TimedFeatureStats : public Object {
    CLASS()
public:
    explicit TimedFeatureStats(Text name) : name(std::move(name)) {}

    void logStart() { startTime = Clock::the().uptime(); }
    void logEnded()
    {
        double time = Clock::the().uptime() - startTime;
        minTime = std::min(minTime, time);
        maxTime = std::max(maxTime, time);
        sum += time;
        ++count;
    }

    const Text name;
    double startTime = 0;
    double minTime = 2147483647, maxTime = 0, sum = 0;
    int count = 0;
};
