#pragma once

#include "runtime/Runtime.h"

// Features that aren't part of a machine's own game, such as jackpots and challenges, but may have something to show
// after a spin.
class GameMetaFeature : public Enum {
    CLASS()
public:
    static Constant<GameMetaFeature> FireJackpot, LingoJackpot, Challenge, RaraJackpot, CashRace, PlayerJourney;
};
