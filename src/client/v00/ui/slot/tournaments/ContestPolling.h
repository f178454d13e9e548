#pragma once

class IPollingDataRequestProvider;
class Log;

// How many milliseconds the standings from a spin are fresh. During this time, no poll is needed.
inline constexpr int kFreshMs = 5000;

// Returns the milliseconds since `time`, a value of CoreUtils::getTimer2().
int millisSince(int time);

// Returns true if the last spin is too long ago for its standings to be fresh.
bool isPollDue(int lastSpinResponseTime, Log& log, const char* what, double id);

// Logs that the standings could not be fetched. The next poll tries again.
void logFailedRequest(Log& log, const char* what);

// Starts to request new data for the model from the server every 6 seconds.
void startPolling(Ref<IPollingDataRequestProvider> model, bool atOnce = false);

// Stops requesting new data for the model.
void stopPolling(Ref<IPollingDataRequestProvider> model, Log& log, const char* what);
