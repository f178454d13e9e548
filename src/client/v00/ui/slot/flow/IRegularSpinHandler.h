#pragma once

#include "runtime/Runtime.h"

// Runs the spins of the main game. The room manager calls these functions.
class IRegularSpinHandler : public Interface {
    INTERFACE()
    // Called when the next spin is requested. Ends the display of the last result.
    virtual void clearPreviousSpin() = 0;
    // Starts to display the result. Called when the reels have stopped.
    virtual void onSpinEnded() = 0;
    // Displays the current result until the next spin.
    virtual void checkSpinResult() = 0;
    // Called when the player returns from a feature. Displays the result that has led to the feature again. `featureId`
    // is one of GeneralBonusFeatureIds.
    virtual void onBackFromBonusFeature(Text featureId) = 0;
    // Called when the player enters the room.
    virtual void restoreState() = 0;
    // Updates the message area and the displayed balance. Called after the bet is placed, before the reels start.
    virtual void onSpinStarted() = 0;
    virtual void stopSpinResultSequence() = 0;
};
