#pragma once

#include "data/slot/SpinResultFeature.h"

// What the booster wheel of a contest stops on. Only its kinds come from the server.
class MatchBoosterPrize : public BaseOrvixRPCObject {
    CLASS()
public:
    // Names it to the wheel's art.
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
    // The score that comes with the spin has it already.
    RECEIVED int scoreAddition = 0;

    Text getDisplayText() const override;
};

// Its first cell is that of the booster symbol.
class MatchBoosterSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    // Null for a kind that this version does not know.
    RECEIVED Ref<MatchBoosterPrize> prize;
};

// ---- Cells that collapse ----

class CollapsingSymbolsSpinResultFeature : public SpinResultFeature, public virtual ISymbolCollapser {
    CLASS()
public:
    // Where the collapse starts; it is not among the cells.
    RECEIVED Ref<SymbolLocation> source;
};

class SymbolBlockerClearSpinResultFeature : public SpinResultFeature, public virtual ISymbolCollapser {
    CLASS()
};
