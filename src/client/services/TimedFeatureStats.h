#pragma once

#include "runtime/Runtime.h"

class ClientActivity;

// Measures how long something takes that is done many times. The times are in milliseconds.
class TimedFeatureStats : public Object {
    CLASS()
public:
    explicit TimedFeatureStats(Text name) : name(std::move(name)) { reset(); }

    void logStart();
    void logEnded();
    void reset();

    // The average time, or -1 if nothing has been measured.
    PROPERTY double avg() const { return count == 0 ? -1 : sum / count; }
    Ref<ClientActivity> createClientActivity() const;

    const Text name;
    int startTime = 0;
    double minTime, maxTime, sum;
    int count;
};
