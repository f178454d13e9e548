#pragma once

#include "v00/ui/slot/reels/reelView/AbstractReelSymbolDecorator.h"

class SpinResult;
class SpinResultFeature;

// The base of decorators that put a badge on the symbols at the cells of a feature, as the reels bring them in.
class CellBadgeDecorator : public AbstractReelSymbolDecorator {
    CLASS()
public:
    CellBadgeDecorator();

    void decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip) override;
    void destroy() override;

protected:
    // Null when the result has none.
    virtual Ref<SpinResultFeature> findFeature(Ref<SpinResult> result) = 0;
    // For the feature's cell of that index.
    virtual void addBadge(Ref<ReelSymbol> reelSymbol, Ref<SpinResultFeature> feature, int index) = 0;

private:
    void onSpinResultArrived();

    Ref<SpinResultFeature> _feature;
    int lineCount;
};
