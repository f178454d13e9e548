#pragma once

#include "data/slot/SpinData.h"

// The state of the player's free spins. Slot machines with special free spins derive from this class.
class FreeSpinsData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double winSoFar = 0;
    RECEIVED int spinsRemaining = 0, totalSpinsPlayed = 0;
    // The latest free spin. Null if the player has won free spins but not played any yet.
    RECEIVED Ref<SpinData> spinData;

    bool isFirstActivation() const { return !spinData; }
    // Whether the next spin counts as a new free spin, and not as a respin.
    bool isNextSpinNewSpin() const { return !spinData || !spinData->respinRequired; }
    bool isFinished() const { return isNextSpinNewSpin() && spinsRemaining == 0; }
    bool shouldDeductSpinsRemaining() const { return isNextSpinNewSpin(); }
    PROPERTY double totalWinAmount() const { return winSoFar; }
};

class WinMultiplierFreeSpinsData : public FreeSpinsData {
    CLASS()
public:
    RECEIVED int winMultiplier = 0;
};
