#pragma once

#include "runtime/Runtime.h"

// Features that run beside a machine's own game, and may have something to show after a spin.
class GameMetaFeature : public Enum {
    CLASS()
public:
    static Constant<GameMetaFeature> FireJackpot, LingoJackpot, Challenge, RaraJackpot, CashRace, PlayerJourney;
};
