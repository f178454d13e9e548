#pragma once

#include "v00/ui/slot/flow/RegularSpinHandlerBase.h"

// For a machine without a show of its own: the best line of each symbol, then every payout.
class RegularSpinHandlerDefault : public RegularSpinHandlerBase {
    CLASS(scriptable)
protected:
    Ref<TaskSequence> createWinTaskSequence() override;
    Ref<TaskSequence> createNoWinTaskSequence() override;
    // For each payout, in milliseconds.
    PROPERTY virtual int toggleDelay() { return 500; }
};
