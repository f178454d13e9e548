/*
 * Finds the replacement symbols of a named set by linear search, and treats a list that wasn't
 * received like an unknown name.
 */
#include "data/slot/SwappableData.h"

Ref<ReelStripeSwappableSymbolData> RoomStateSwappableSymbolData::getReelStripeSwappableSymbolDataForName(
    Text currentReelStripeName) const
{
    if (reelStripeSwappableSymbolData)
        for (auto entry : reelStripeSwappableSymbolData)
            if (entry->reelStripeName == currentReelStripeName)
                return entry;
    return nullptr;
}
