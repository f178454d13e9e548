/*
 * Stamps a new log request with the clock's current time.
 */
#include "data/dynamiccontent/ApplicationAssetActivityLogRequest.h"

#include "GameClock.h"

ApplicationAssetActivityLogRequest::ApplicationAssetActivityLogRequest() : activityTime(GameClock::availableNow()) {}
