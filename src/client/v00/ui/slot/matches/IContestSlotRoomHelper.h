#pragma once

#include "common/gui/Destroyable.h"

class SymbolId;

// Replaces the main game's strips for a contest, and restores them afterwards.
class IContestSlotRoomHelper : public virtual Destroyable {
    INTERFACE()
    // Starts to use the contest's strips. If `shouldDrawContestReels` is false, the visible symbols stay until the next
    // spin.
    virtual void init(bool shouldDrawContestReels) = 0;
    virtual void restoreUiReels() = 0;
};

// Says which symbols a contest removes from the strips, and which symbols replace them.
class ContestReelStripeReplaceConfiguration : public Object {
    CLASS()
public:
    Ref<List<Ref<SymbolId>>> replacedSymbols, replacingSymbols;
    // The symbols that are replaced by the booster symbol, and the only reel on which this happens. Reels are counted
    // from 0.
    Ref<List<Ref<SymbolId>>> boosterReplacedSymbols;
    int boosterReelNumber = 0;

    bool isBoosterSymbol(int reelNumber, Ref<SymbolId> symbolId) const;
    bool isReplaced(Ref<SymbolId> symbolId) const;
    // Returns one of the replacing symbols at random, or null if there are none.
    Ref<SymbolId> chooseReplacement() const;
};
