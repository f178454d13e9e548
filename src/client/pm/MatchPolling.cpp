/*
 * Picks the polling rate from the age of a time window whose start the caller keeps between calls.
 */
#include "pm/MatchPolling.h"

#include "com/kelvark/CoreUtils.h"
#include "ui/polling/DataPollingService.h"

Ref<DataPollingSchedulerId> scheduleForMatches(int& windowStart, int windowLength)
{
    if (windowStart != -1 && CoreUtils::getTimer2() - windowStart < windowLength)
        return DataPollingSchedulerId::Scheduler_3_Seconds;
    windowStart = -1;
    return DataPollingSchedulerId::Scheduler_60_Seconds;
}
