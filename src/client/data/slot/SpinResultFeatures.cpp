/*
 * Reads the features that need more than the default handling and answers lookups on their
 * contents. Several fromJSONObject overrides reset a number before the base class reads the data,
 * while the one for sticky wilds filters its lists afterwards. The sticky wild lookups combine or
 * filter two lists of positions and return new lists.
 */
#include "data/slot/SpinResultFeatures.h"

#include "common/utils/ListSearch.h"
#include "data/slot/SymbolId.h"

Ref<SymbolId> PayoutSpinResultFeature::getPayingSymbol() const { return SymbolId::getByName(payingSymbol); }

Ref<OrvixRPCObject> PayoutSpinResultFeature::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // The reset must come before the base call, which would otherwise have its received value
    // overwritten. A missing field then leaves 0, while an object created in code keeps -1.
    winAmount = 0;
    return SpinResultFeature::fromJSONObject(jsonObject);
}

Ref<OrvixRPCObject> WinMultiplierSpinResultFeature::fromJSONObject(Ref<JSONObject> jsonObject)
{
    multiplier = 0;
    return SpinResultFeature::fromJSONObject(jsonObject);
}

Ref<OrvixRPCObject> FreeSpinsSpinResultFeature::fromJSONObject(Ref<JSONObject> jsonObject)
{
    betLineNumber = 0;
    return SpinResultFeature::fromJSONObject(jsonObject);
}

Ref<OrvixRPCObject> BonusGameSpinResultFeature::fromJSONObject(Ref<JSONObject> jsonObject)
{
    betLineNumber = 0;
    return SpinResultFeature::fromJSONObject(jsonObject);
}

Ref<FreeSpinsSymbolDoubleValue> FreeSpinsSymbolDoubleValueSpinResultFeature::getFreeSpinsSymbolDoubleValueForLocation(
    Ref<SymbolLocation> location) const
{
    // Matches by position with equals, and the first entry for a position wins.
    for (auto values : freeSpinsSymbolDoubleValues)
        if (location->equals(values->symbolLocation))
            return values;
    return nullptr;
}

Ref<SymbolId> SwappableSymbolSpinResultFeature::getSymbolIdOfSwappableSymbolId(Text swappableSymbolName) const
{
    // The mapped name must be registered as a symbol, because getByName throws for an unknown one.
    return SymbolId::getByName(swappableSymbols->get(swappableSymbolName));
}

Ref<OrvixRPCObject> StickyWildSpinResultFeature::fromJSONObject(Ref<JSONObject> jsonObject)
{
    auto feature = SpinResultFeature::fromJSONObject(jsonObject);
    // Both lists are filtered after the base call has filled them. reelsOf and onReel read `reel`
    // from each cell, so a missing one would break them.
    oldStickWilds = make<SymbolLocations>(presentIn(oldStickWilds));
    newStickWilds = make<SymbolLocations>(presentIn(newStickWilds));
    return feature;
}

static Ref<List<int>> reelsOf(const Ref<SymbolLocations>& cells)
{
    auto reels = make<List<int>>();
    for (auto cell : cells)
        reels->push(cell->reel);
    return reels;
}

static Ref<SymbolLocations> onReel(const Ref<SymbolLocations>& cells, int reel)
{
    // Erases from a copy, so the feature keeps its full list. Without a match the result is empty,
    // not null.
    auto found = cells->copy();
    std::erase_if(found->items(), [reel](auto& cell) { return cell->reel != reel; });
    return found;
}

Ref<SymbolLocations> StickyWildSpinResultFeature::getAllStickyWilds() const
{
    // The copy keeps `oldStickWilds` unchanged. Old positions come first, and a position in both
    // lists appears twice.
    auto all = oldStickWilds->copy();
    all->append(*newStickWilds);
    return all;
}

// New wilds at two lines of reel 1 and one line of reel 3 give 1, 1, 3.
Ref<List<int>> StickyWildSpinResultFeature::getNewStickReels() const { return reelsOf(newStickWilds); }
Ref<List<int>> StickyWildSpinResultFeature::getAllStickReels() const { return reelsOf(getAllStickyWilds()); }

Ref<SymbolLocations> StickyWildSpinResultFeature::getNewStickWildsOnReel(int reelNumber) const
{
    return onReel(newStickWilds, reelNumber);
}

Ref<SymbolLocations> StickyWildSpinResultFeature::getOldStickWildsOnReel(int reelNumber) const
{
    return onReel(oldStickWilds, reelNumber);
}
