#pragma once

#include "runtime/Runtime.h"

// Runs the free spins. The room manager calls these functions.
class IFreeSpinsHandler : public Interface {
    INTERFACE()
    // Ends the display of the last free spin's result.
    virtual void clearCurrentResultFlow() = 0;
    // Lets the machine prepare the next free spin, which starts when `completeSignal` is dispatched.
    virtual void beforeSpinStarting(Ref<Signal<>> completeSignal) = 0;
    virtual void onSpinStarted() = 0;
    // Displays the result of a free spin whose reels have stopped. After the regular spin that has won the free spins,
    // plays their introduction instead.
    virtual void onSpinEnded() = 0;
    // Continues the free spins of a player who enters the room in the middle of them.
    virtual void restoreState() = 0;
    // Ends the free spins. Called when a spin is requested but no free spin is left.
    virtual void completeFreeSpins() = 0;
    // Cancels everything that is running, including the introduction and the end, because the player leaves the room.
    virtual void stop() = 0;
};
