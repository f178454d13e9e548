#pragma once

#include "runtime/Runtime.h"

// The result of a hand at blackjack, or of a bet at baccarat.
class BlackjackResultType : public Enum {
    CLASS()
public:
    static Constant<BlackjackResultType> Win, Lose, Tie, Busted;
};
