#pragma once

#include "runtime/Runtime.h"

// Runs the spins of the main game. The room manager calls these functions.
class IRegularSpinHandler : public Interface {
    INTERFACE()
    // Ends the display of the last result. Called when the next spin is requested.
    virtual void clearPreviousSpin() = 0;
    // Starts to display the result. Called when the reels have stopped.
    virtual void onSpinEnded() = 0;
    // Displays the current result until the next spin.
    virtual void checkSpinResult() = 0;
    // Displays the last result again when the player returns from the bonus feature that it has started. `featureId` is
    // one of GeneralBonusFeatureIds.
    virtual void onBackFromBonusFeature(Text featureId) = 0;
    // Shows again what a machine keeps on its reels from one spin to the next, such as wilds. Called when the player
    // enters the room.
    virtual void restoreState() = 0;
    // Updates the message area and the displayed balance. Called after the bet is placed, before the reels start.
    virtual void onSpinStarted() = 0;
    virtual void stopSpinResultSequence() = 0;
};
