#pragma once

#include "data/slot/SpinResult.h"

// A spin for which the player has paid, together with the free respins that follow it.
class SpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double totalBet = 0, winSoFar = 0;
    // 1 for the first spin, which the player has paid for.
    RECEIVED int spinCount = 0;
    RECEIVED Ref<SpinResult> spinResult;
    RECEIVED bool respinRequired = false;

    PROPERTY bool finished() const { return !respinRequired; }
    // Depends on the win of all these spins together.
    Ref<WinScale> getWinScale() const;
};
