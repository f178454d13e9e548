#pragma once

#include "v00/ui/slot/flow/FreeSpinsHandlerBase.h"

// What the free spins of most machines have in common. The sequence for a win is left to each.
class FreeSpinsHandlerDefault : public FreeSpinsHandlerBase {
    CLASS(scriptable)
protected:
    // One of the symbols that have won them plays in the middle of the reels.
    void playFreeSpinsWinAnimationOnReels(Ref<Signal<>> completeSignal) override;
    Ref<TaskSequence> createNoWinTaskSequence() override;
    PROPERTY double winTickupDuration() override;
    virtual Ref<WinScale> computeWinScaleForTickupDuration();

    // For machines that toggle their payouts.
    virtual bool animateSymbolsInToggle() { return true; }
    PROPERTY virtual bool useDimmerInToggle() { return true; }
    PROPERTY virtual int toggleDisplayDuration() { return 500; }
};
