#pragma once

#include "common/gui/Destroyable.h"

class SymbolId;

// Gives the main game the strips of a contest, and its own back.
class IContestSlotRoomHelper : public virtual Destroyable {
    INTERFACE()
    // Without drawing, the symbols in view stay until the next spin.
    virtual void init(bool shouldDrawContestReels) = 0;
    virtual void restoreUiReels() = 0;
};

// Which symbols a contest takes from the strips, and what comes in their place.
class ContestReelStripeReplaceConfiguration : public Object {
    CLASS()
public:
    Ref<List<Ref<SymbolId>>> replacedSymbols, replacingSymbols;
    // On one reel, counted from 0, these become the booster.
    Ref<List<Ref<SymbolId>>> boosterReplacedSymbols;
    int boosterReelNumber = 0;

    bool isBoosterSymbol(int reelNumber, Ref<SymbolId> symbolId) const;
    bool isReplaced(Ref<SymbolId> symbolId) const;
    // By chance; null when there are none.
    Ref<SymbolId> chooseReplacement() const;
};
