#pragma once

#include "runtime/Enum.h"

// Where a slot room is in its spin. While Spinning, the server has not answered; then the reels are stopping, and the
// spin button means "stop".
class SlotGameState : public Enum {
    CLASS()
public:
    static Constant<SlotGameState> Idle, Spinning, DisplayingWin, SpinningResultArrived;

    // A new spin cuts the show of a win short.
    bool isReadyToSpin() const { return this == Idle.ref().get() || this == DisplayingWin.ref().get(); }
};

// Whether the player may stop the reels of this spin early.
class QuickStopStatus : public Enum {
    CLASS()
public:
    static Constant<QuickStopStatus> Allowed, NotAllowed, Pending;
};

class WinDisplayStopReason : public Enum {
    CLASS()
public:
    static Constant<WinDisplayStopReason> SequenceCompleted, SequenceCanceled;
};

// What a room comes back from.
class GeneralBonusFeatureIds : public Object {
    CLASS()
public:
    static constexpr const char* MINI_GAME = "BonusFeature_MiniGame";
    static constexpr const char* FREE_SPINS = "BonusFeature_FreeSpins";
};
