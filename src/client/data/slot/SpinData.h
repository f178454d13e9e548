#pragma once

#include "data/slot/SpinResult.h"

// A spin for which the player has paid, together with the free respins that follow it.
class SpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double totalBet = 0, winSoFar = 0;
    // The number of the spin: 1 for the one that the player has paid for, and more for respins.
    RECEIVED int spinCount = 0;
    RECEIVED Ref<SpinResult> spinResult;
    RECEIVED bool respinRequired = false;

    PROPERTY bool finished() const { return !respinRequired; }
    // Returns the size of the win, which decides how it is celebrated. The wins of the paid spin and its respins are
    // added up.
    Ref<WinScale> getWinScale() const;
};
