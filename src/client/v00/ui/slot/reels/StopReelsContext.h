#pragma once

#include "runtime/Runtime.h"

class SpinResult;

// The parameters of a request to stop the reels.
class StopReelsContext : public Object {
    CLASS()
public:
    StopReelsContext(Ref<SpinResult> spinResult, Ref<List<int>> stopDelayMillis = nullptr,
        bool shouldLockedGroupStopNextWithDelay = false)
        : spinResult(std::move(spinResult)), stopDelayMillis(std::move(stopDelayMillis)),
          shouldLockedGroupStopNextWithDelay(shouldLockedGroupStopNextWithDelay)
    {
    }

    // Returns the delay of a reel from a list that the server has sent. If the entry is missing, logs a warning and
    // returns 0.
    static int delayOf(Ref<List<int>> delays, int reelNumber);

    const Ref<SpinResult> spinResult;
    // For each reel, the delay before it begins to stop. If the list contains -1, all reels stop at once.
    const Ref<List<int>> stopDelayMillis;
    const bool shouldLockedGroupStopNextWithDelay;
};
