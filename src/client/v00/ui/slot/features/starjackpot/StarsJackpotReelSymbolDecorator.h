#pragma once

#include "v00/ui/slot/features/CellBadgeDecorator.h"

// Adds a star to each symbol that has won stars for the jackpot, together with their number.
class StarsJackpotReelSymbolDecorator : public CellBadgeDecorator {
    CLASS()
public:
    static constexpr const char* ID = "StarsJackpotReelSymbolDecorator";
    static constexpr const char* INDICATOR_NAME = "raraJackpotIndicator";

    StarsJackpotReelSymbolDecorator();
    PROPERTY Text id() override { return ID; }

protected:
    Ref<SpinResultFeature> findFeature(Ref<SpinResult> result) override;
    void addBadge(Ref<ReelSymbol> reelSymbol, Ref<SpinResultFeature> feature, int index) override;

private:
    // The distance of the star from the lower right corner of the symbol.
    double indicatorDeltaX = 0, indicatorDeltaY = 0;
};
