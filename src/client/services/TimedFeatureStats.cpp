/*
 * Sums up the times between logStart and logEnded. Only one start time is kept, so measurements
 * can't overlap.
 */
#include "services/TimedFeatureStats.h"

#include "com/kelvark/CoreUtils.h"
#include "services/ClientActivity.h"

void TimedFeatureStats::logStart() { startTime = CoreUtils::getTimer2(); }

void TimedFeatureStats::logEnded()
{
    double time = CoreUtils::getTimer2() - startTime;
    minTime = std::min(minTime, time);
    maxTime = std::max(maxTime, time);
    sum += time;
    ++count;
}

void TimedFeatureStats::reset()
{
    // Starts at the largest int, so that the first shorter time becomes the minimum.
    minTime = INT32_MAX;
    maxTime = sum = count = 0;
}

Ref<ClientActivity> TimedFeatureStats::createClientActivity() const
{
    auto activity = make<ClientActivity>(name);
    for (double number : {sum, avg(), double(count), maxTime, minTime})
        activity->logNumber(number);
    return activity;
}
