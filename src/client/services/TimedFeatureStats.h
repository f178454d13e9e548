#pragma once

#include "runtime/Runtime.h"

class ClientActivity;

// How long one piece of work takes, over many times. In milliseconds.
class TimedFeatureStats : public Object {
    CLASS()
public:
    explicit TimedFeatureStats(Text name) : name(std::move(name)) { reset(); }

    void logStart();
    void logEnded();
    void reset();

    // -1 before the first time.
    PROPERTY double avg() const { return count == 0 ? -1 : sum / count; }
    Ref<ClientActivity> createClientActivity() const;

    const Text name;
    int startTime = 0;
    double minTime, maxTime, sum;
    int count;
};
