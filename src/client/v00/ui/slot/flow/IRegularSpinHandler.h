#pragma once

#include "runtime/Runtime.h"

// The flow of the main game, as the room's manager drives it.
class IRegularSpinHandler : public Interface {
    INTERFACE()
    // The next spin was asked for: ends what the last one still shows.
    virtual void clearPreviousSpin() = 0;
    // The reels have stopped.
    virtual void onSpinEnded() = 0;
    // Shows the current result, up to the next spin.
    virtual void checkSpinResult() = 0;
    // Shows again the result that had led there. The id is one of GeneralBonusFeatureIds.
    virtual void onBackFromBonusFeature(Text featureId) = 0;
    // The player has entered the room.
    virtual void restoreState() = 0;
    // After the bet, before the reels start.
    virtual void onSpinStarted() = 0;
    virtual void stopSpinResultSequence() = 0;
};
