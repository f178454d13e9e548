#pragma once

#include "v00/ui/slot/features/CellBadgeDecorator.h"

// Puts a star, with the number that it counts, on each symbol that has won some for the jackpot.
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
    // From the lower right corner of the symbol.
    double indicatorDeltaX = 0, indicatorDeltaY = 0;
};
