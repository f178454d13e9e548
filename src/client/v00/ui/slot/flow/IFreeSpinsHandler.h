#pragma once

#include "runtime/Runtime.h"

// Runs the free spins. The room manager calls these functions.
class IFreeSpinsHandler : public Interface {
    INTERFACE()
    // Ends the display of the last free spin's result.
    virtual void clearCurrentResultFlow() = 0;
    // Called before each free spin, which starts when `completeSignal` is dispatched.
    virtual void beforeSpinStarting(Ref<Signal<>> completeSignal) = 0;
    virtual void onSpinStarted() = 0;
    // Called when the reels of a free spin have stopped, and after the regular spin that has won the free spins.
    virtual void onSpinEnded() = 0;
    // Called when the player enters the room in the middle of free spins.
    virtual void restoreState() = 0;
    // Called when a spin is requested but no free spin is left.
    virtual void completeFreeSpins() = 0;
    // Cancels everything that is running, including the introduction and the end, because the player leaves the room.
    virtual void stop() = 0;
};
