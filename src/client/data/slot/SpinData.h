#pragma once

#include "data/slot/SpinResult.h"

// A spin session, which is one paid spin and the respins that the server demands after it, up to its latest result.
class SpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double totalBet = 0, winSoFar = 0;
    // 1 for the paid spin.
    RECEIVED int spinCount = 0;
    RECEIVED Ref<SpinResult> spinResult;
    RECEIVED bool respinRequired = false;

    PROPERTY bool finished() const { return !respinRequired; }
    // Of the whole session.
    Ref<WinScale> getWinScale() const;
};
