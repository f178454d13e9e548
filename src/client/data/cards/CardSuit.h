#pragma once

#include "runtime/Runtime.h"

// The suits at blackjack and baccarat. Video poker has its own names for them.
class CardSuit : public Enum {
    CLASS()
public:
    static Constant<CardSuit> Spade, Club, Heart, Diamond;
};
