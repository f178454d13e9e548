#include "data/slot/SpinResultFeatures.h"

#include "common/utils/ListSearch.h"
#include "data/app/SystemParam.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"

// ---- PropertyObject ----

Ref<Property> PropertyObject::findProperty(const Text& key) const
{
    return firstIn(properties, [&](const Property& property) { return property.key == key; });
}

bool PropertyObject::hasProperty(Text key) const { return bool(findProperty(key)); }

Text PropertyObject::getProperty(Text key, Text defaultValue) const
{
    auto property = findProperty(key);
    return property ? property->value : defaultValue;
}

int PropertyObject::getPropertyInt(Text key, int defaultValue) const
{
    Text value = getProperty(key);
    double number = value.isNull() ? defaultValue : leadingInteger(value.view());
    if (std::isnan(number))
        throw Error("Illegal int value for property '" + key + "' - " + value);
    return toInt32(number);
}

double PropertyObject::getPropertyNumber(Text key, int defaultValue) const
{
    Text value = getProperty(key);
    double number = value.isNull() ? defaultValue : leadingNumber(value.view());
    if (std::isnan(number))
        throw Error("Illegal Number value for property '" + key + "' - " + value);
    return number;
}

// ---- SpinResultFeature ----

Ref<SymbolLocation> SpinResultFeature::location() const
{
    if (symbolLocations->isEmpty())
        throw Error("Symbol Location list is empty");
    return symbolLocations->first();
}

Ref<SymbolLocation> SpinResultFeature::getSymbolLocationAtReel(int reel) const
{
    for (auto& cell : symbolLocations->items())
        if (cell->reel == reel)
            return cell;
    return nullptr;
}

int SpinResultFeature::getLineNumberAtReel(int reel) const
{
    auto cell = getSymbolLocationAtReel(reel);
    return cell ? cell->line : -1;
}

bool SpinResultFeature::hasSymbolTypeAt(Ref<SpinResult> result, int reelNumber, Ref<SymbolType> symbolType) const
{
    return result->getSymbolIdAtLocation(getSymbolLocation(reelNumber))->type == symbolType;
}

Ref<List<Ref<SpinResultFeature>>> SpinResultFeature::asList(Ref<SpinResultFeature> feature)
{
    return make<List<Ref<SpinResultFeature>>>(std::vector{feature});
}

Ref<OrvixRPCObject> SpinResultFeature::fromJSONObject(Ref<JSONObject> jsonObject)
{
    auto feature = PropertyObject::fromJSONObject(jsonObject);
    // Every show of a win goes through them, and would be lost to a hole.
    symbolLocations = make<SymbolLocations>(presentIn(symbolLocations));
    return feature;
}

// ---- The kinds ----

Ref<SymbolId> PayoutSpinResultFeature::getPayingSymbol() const { return SymbolId::getByName(payingSymbol); }

Ref<OrvixRPCObject> PayoutSpinResultFeature::fromJSONObject(Ref<JSONObject> jsonObject)
{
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
    for (auto values : freeSpinsSymbolDoubleValues)
        if (location->equals(values->symbolLocation))
            return values;
    return nullptr;
}

Ref<SymbolId> SwappableSymbolSpinResultFeature::getSymbolIdOfSwappableSymbolId(Text swappableSymbolName) const
{
    return SymbolId::getByName(swappableSymbols->get(swappableSymbolName));
}

Ref<OrvixRPCObject> StickyWildSpinResultFeature::fromJSONObject(Ref<JSONObject> jsonObject)
{
    auto feature = SpinResultFeature::fromJSONObject(jsonObject);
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
    auto found = cells->copy();
    std::erase_if(found->items(), [reel](auto& cell) { return cell->reel != reel; });
    return found;
}

Ref<SymbolLocations> StickyWildSpinResultFeature::getAllStickyWilds() const
{
    auto all = oldStickWilds->copy();
    all->append(*newStickWilds);
    return all;
}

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
