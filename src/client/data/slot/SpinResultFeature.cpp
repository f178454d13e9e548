/*
 * Finds the positions that belong to one feature, by index or by reel, and cleans them up after
 * reading. The searches use each cell without a null test, so they rely on fromJSONObject having
 * removed the missing ones. An absent position is an error in location, but null or -1 in the
 * searches by reel.
 */
#include "data/slot/SpinResultFeature.h"

#include "common/utils/ListSearch.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"

Ref<SymbolLocation> SpinResultFeature::location() const
{
    if (symbolLocations->isEmpty())
        throw Error("Symbol Location list is empty");
    return symbolLocations->first();
}

Ref<SymbolLocation> SpinResultFeature::getSymbolLocationAtReel(int reel) const
{
    // If the feature has several positions on this reel, the one that comes first in the list
    // wins.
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
    // The base class fills `symbolLocations`, so it must run before the list is filtered.
    auto feature = PropertyObject::fromJSONObject(jsonObject);
    // Removes missing positions, because they would cause errors when the win is shown.
    symbolLocations = make<SymbolLocations>(presentIn(symbolLocations));
    return feature;
}
