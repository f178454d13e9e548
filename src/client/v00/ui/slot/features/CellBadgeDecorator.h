#pragma once

#include "v00/ui/slot/reels/reelView/AbstractReelSymbolDecorator.h"

class SpinResult;
class SpinResultFeature;

// The base class for decorators that add a badge to the symbols of a feature when they appear on the reels.
class CellBadgeDecorator : public AbstractReelSymbolDecorator {
    CLASS()
public:
    CellBadgeDecorator();

    void decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip) override;
    void destroy() override;

protected:
    // Returns the feature whose symbols get a badge, or null if the result doesn't have it.
    virtual Ref<SpinResultFeature> findFeature(Ref<SpinResult> result) = 0;
    // Adds a badge to the symbol. `index` is the position of the symbol's cell in the feature's list.
    virtual void addBadge(Ref<ReelSymbol> reelSymbol, Ref<SpinResultFeature> feature, int index) = 0;

private:
    void onSpinResultArrived();

    Ref<SpinResultFeature> _feature;
    int lineCount;
};
