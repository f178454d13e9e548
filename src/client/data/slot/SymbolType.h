/*
 * Lists the kinds of symbols, one of which each BuiltInSymbol points to.
 */
#pragma once

#include "runtime/Runtime.h"

class SymbolType : public Enum {
    CLASS()
public:
    static Constant<SymbolType> Low, Medium, High, Royal, Branded, Wild, Multiplier, BonusGame, Scatter, Swappable,
        Feature, Empty, NoSymbol, Challenge, Lingo, Buddy;
};
