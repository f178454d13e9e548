#pragma once

#include "runtime/Runtime.h"

class SpinResult;

// A request to stop the reels.
class StopReelsContext : public Object {
    CLASS()
public:
    StopReelsContext(Ref<SpinResult> spinResult, Ref<List<int>> stopDelayMillis = nullptr,
        bool shouldLockedGroupStopNextWithDelay = false)
        : spinResult(std::move(spinResult)), stopDelayMillis(std::move(stopDelayMillis)),
          shouldLockedGroupStopNextWithDelay(shouldLockedGroupStopNextWithDelay)
    {
    }

    // A reel's entry in a list of delays of the server. One that is missing is logged, and counts as 0.
    static int delayOf(Ref<List<int>> delays, int reelNumber);

    const Ref<SpinResult> spinResult;
    // By reel, the wait before it begins to stop. A -1 anywhere stops all at once.
    const Ref<List<int>> stopDelayMillis;
    const bool shouldLockedGroupStopNextWithDelay;
};
