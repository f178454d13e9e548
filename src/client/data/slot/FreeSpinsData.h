#pragma once

#include "data/slot/SpinData.h"

// How the player's free spins stand. Machines whose free spins have more to them extend it.
class FreeSpinsData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double winSoFar = 0;
    RECEIVED int spinsRemaining = 0, totalSpinsPlayed = 0;
    // Null while they are won, but none has been played.
    RECEIVED Ref<SpinData> spinData;

    bool isFirstActivation() const { return !spinData; }
    // Else it is a respin, which counts for nothing.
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
