#pragma once

#include "v00/ui/slot/flow/FreeSpinsHandlerBase.h"

// The free spins of most machines. Each machine implements its own sequence for a win.
class FreeSpinsHandlerDefault : public FreeSpinsHandlerBase {
    CLASS(scriptable)
protected:
    // Plays the animation of a symbol that has won the free spins, in the middle of the reels.
    void playFreeSpinsWinAnimationOnReels(Ref<Signal<>> completeSignal) override;
    Ref<TaskSequence> createNoWinTaskSequence() override;
    PROPERTY double winTickupDuration() override;
    virtual Ref<WinScale> computeWinScaleForTickupDuration();

    // Settings for machines that show their payouts one after the other. The duration is in milliseconds.
    virtual bool animateSymbolsInToggle() { return true; }
    PROPERTY virtual bool useDimmerInToggle() { return true; }
    PROPERTY virtual int toggleDisplayDuration() { return 500; }
};
