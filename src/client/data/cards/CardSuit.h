#pragma once

#include "runtime/Runtime.h"

// Of blackjack and baccarat; video poker names its suits otherwise.
class CardSuit : public Enum {
    CLASS()
public:
    static Constant<CardSuit> Spade, Club, Heart, Diamond;
};
