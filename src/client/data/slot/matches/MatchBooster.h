#pragma once

#include "data/slot/SpinResultFeature.h"

// A prize on the booster wheel of a match or tournament. The server only sends objects of the derived classes.
class MatchBoosterPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    // The name of the prize in the wheel's artwork.
    RECEIVED Text id;

    virtual Text getDisplayText() const;
};

class ExtraSpinsMatchBoosterPrize : public MatchBoosterPrize {
    CLASS()
public:
    RECEIVED int extraSpins = 0;

    Text getDisplayText() const override { return "+" + Text::of(extraSpins) + " SPINS"; }
};

class ScoreAdditionMatchBoosterPrize : public MatchBoosterPrize {
    CLASS()
public:
    // The points that the player wins. The score in the same response already includes them.
    RECEIVED int scoreAddition = 0;

    Text getDisplayText() const override;
};

// A booster that the player has won with a spin. The first of its positions is that of the booster symbol.
class MatchBoosterSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    // The prize that the booster has won. Null if this version of the application doesn't know the kind of prize.
    RECEIVED Ref<MatchBoosterPrize> prize;
};

// ---- Features whose symbols disappear ----

class CollapsingSymbolsSpinResultFeature : public SpinResultFeature, public virtual ISymbolCollapser {
    CLASS()
public:
    // The symbol that makes the others disappear. It is not in the list of positions.
    RECEIVED Ref<SymbolLocation> source;
};

class SymbolBlockerClearSpinResultFeature : public SpinResultFeature, public virtual ISymbolCollapser {
    CLASS()
};
