/*
 * Reads single values out of spin result features and filters lists of them, without any state of
 * its own.
 */
#include "v00/ui/slot/reels/painters/SpinResultFeatureUtils.h"

#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"

int SpinResultFeatureUtils::getBetLineNumber(Ref<SpinResultFeature> feature)
{
    auto onLine = as<BetLineNumberFeature>(feature);
    return onLine ? onLine->getBetLineNumber() : -1;
}

// The numbers keep the order of the features, with -1 for each feature that isn't on a bet line.
// Null gives an empty list.
Ref<List<int>> SpinResultFeatureUtils::getBetLineNumbers(Ref<Features> features)
{
    auto numbers = make<List<int>>();
    if (features)
        for (auto feature : features)
            numbers->push(getBetLineNumber(feature));
    return numbers;
}

Ref<SpinResultFeatureUtils::Features> SpinResultFeatureUtils::getLTRFeatures(Ref<Features> features, bool leftToRight)
{
    // Erasing from a copy leaves the caller's list as it was.
    auto found = features->copy();
    std::erase_if(found->items(), [&](auto& feature) { return feature->isLeftToRightWin() != leftToRight; });
    return found;
}

Ref<SymbolLocations> SpinResultFeatureUtils::getAllCollapsedSymbols(Ref<SpinResult> spinResult)
{
    // A cell can belong to several collapsing features, so it is added only if no equal one is
    // listed yet.
    auto cells = make<SymbolLocations>();
    for (auto feature : spinResult->getSpinResultFeatures())
        if (is<ISymbolCollapser>(feature))
            for (auto cell : feature->getSymbolLocations())
                if (!cell->isAmong(cells))
                    cells->push(cell);
    return cells;
}
