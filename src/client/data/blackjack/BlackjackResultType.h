#pragma once

#include "runtime/Runtime.h"

// How a hand ended; at baccarat, a bet.
class BlackjackResultType : public Enum {
    CLASS()
public:
    static Constant<BlackjackResultType> Win, Lose, Tie, Busted;
};
