#pragma once

#include "v00/ui/slot/flow/RegularSpinHandlerBase.h"

// Displays the wins of machines that have no sequence of their own: first the best line of each symbol, then all
// payouts one after the other.
class RegularSpinHandlerDefault : public RegularSpinHandlerBase {
    CLASS(scriptable)
protected:
    Ref<TaskSequence> createWinTaskSequence() override;
    Ref<TaskSequence> createNoWinTaskSequence() override;
    // How long each payout is displayed, in milliseconds.
    PROPERTY virtual int toggleDelay() { return 500; }
};
