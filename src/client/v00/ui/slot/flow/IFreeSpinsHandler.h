#pragma once

#include "runtime/Runtime.h"

// The flow of free spins, as the room's manager drives it.
class IFreeSpinsHandler : public Interface {
    INTERFACE()
    // Ends what the last free spin still shows.
    virtual void clearCurrentResultFlow() = 0;
    // The next one waits for the signal.
    virtual void beforeSpinStarting(Ref<Signal<>> completeSignal) = 0;
    virtual void onSpinStarted() = 0;
    // The reels have stopped; also after the regular spin that has won them.
    virtual void onSpinEnded() = 0;
    // The player has entered the room in the middle of them.
    virtual void restoreState() = 0;
    // A spin was asked for, and none is left.
    virtual void completeFreeSpins() = 0;
    // Ends all that is under way, also the introduction and the end, because the player leaves the room.
    virtual void stop() = 0;
};
