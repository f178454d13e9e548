/*
 * Gives contest models their common polling steps: scheduling and unscheduling with the polling
 * service, and a check that holds a request back until the last spin's answer is more than 5000 ms
 * old.
 */
#include "v00/ui/slot/tournaments/ContestPolling.h"

#include "com/kelvark/CoreUtils.h"
#include "platform/log/Log.h"
#include "ui/polling/DataPollingService.h"

// The subtraction is done in double because the difference of two ints can overflow int.
int millisSince(int time) { return toInt32(double(CoreUtils::getTimer2()) - time); }

void startPolling(Ref<IPollingDataRequestProvider> model, bool atOnce)
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_6_Seconds, model, atOnce);
}

void stopPolling(Ref<IPollingDataRequestProvider> model, Log& log, const char* what)
{
    log.debug("Removing {0} Summary Scheduling", what);
    // The service may be null, for example during teardown. There is no schedule to remove then.
    if (auto polling = DataPollingService::instance)
        polling->removeDataPollingScheduler(DataPollingSchedulerId::Scheduler_6_Seconds, model);
}

bool isPollDue(int lastSpinResponseTime, Log& log, const char* what, double id)
{
    int elapsed = millisSince(lastSpinResponseTime);
    if (elapsed > kFreshMs) {
        log.debug("Creating Data Polling Request for {0} {1}", what, id);
        return true;
    }
    log.debug(
        "Skipping creation of Data Polling Request for {0} {1} - Time Passed Since Last Spin Response is only {2}",
        what, id, elapsed);
    return false;
}

void logFailedRequest(Log& log, const char* what)
{
    log.error(
        "The {0} Summary request ended with an RPC error - we'll just sleep a while before making a new request", what);
}
