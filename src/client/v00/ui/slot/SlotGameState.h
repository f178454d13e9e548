#pragma once

#include "runtime/Enum.h"

// The phase of a spin. In `Spinning`, the game waits for the server's result. In `SpinningResultArrived`, the reels are
// stopping, and the spin button means "stop".
class SlotGameState : public Enum {
    CLASS()
public:
    static Constant<SlotGameState> Idle, Spinning, DisplayingWin, SpinningResultArrived;

    // Returns whether a new spin can start. This includes the time while a win is displayed, because a new spin ends
    // that display.
    bool isReadyToSpin() const { return this == Idle.ref().get() || this == DisplayingWin.ref().get(); }
};

// Whether the player may stop the reels of the current spin early.
class QuickStopStatus : public Enum {
    CLASS()
public:
    static Constant<QuickStopStatus> Allowed, NotAllowed, Pending;
};

// Why the display of a win has ended.
class WinDisplayStopReason : public Enum {
    CLASS()
public:
    static Constant<WinDisplayStopReason> SequenceCompleted, SequenceCanceled;
};

// The ids of the bonus features from which the player returns to a machine's main game.
class GeneralBonusFeatureIds : public Object {
    CLASS()
public:
    static constexpr const char* MINI_GAME = "BonusFeature_MiniGame";
    static constexpr const char* FREE_SPINS = "BonusFeature_FreeSpins";
};
