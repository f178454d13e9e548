#pragma once

class IPollingDataRequestProvider;
class Log;

// While the standings that came with a spin are younger than this, no poll is needed.
inline constexpr int kFreshMs = 5000;

// Returns how long ago a time of CoreUtils::getTimer2() was.
int millisSince(int time);

// Returns true if the last spin is too long ago for its standings to be fresh.
bool isPollDue(int lastSpinResponseTime, Log& log, const char* what, double id);

// Logs that the standings could not be fetched. The next poll tries again.
void logFailedRequest(Log& log, const char* what);

// Starts to poll for the model every 6 seconds.
void startPolling(Ref<IPollingDataRequestProvider> model, bool atOnce = false);

// Stops polling for the model.
void stopPolling(Ref<IPollingDataRequestProvider> model, Log& log, const char* what);
