#pragma once

#include "v00/ui/slot/reels/reelView/AbstractReelSymbolDecorator.h"

// Puts the stars of the jackpot on symbols.
// Not built yet: the stars.
class StarsJackpotReelSymbolDecorator : public AbstractReelSymbolDecorator {
    CLASS()
public:
    PROPERTY Text id() override { return "StarsJackpotReelSymbolDecorator"; }
};
