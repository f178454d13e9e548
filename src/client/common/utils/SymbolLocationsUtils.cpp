/*
 * Searches, filters, sorts and shuffles lists of grid cells, and draws random cells. Both sorts
 * share one helper and differ only in which coordinate is the main key. Sorting and shuffling
 * change the given list, while filtering by reel works on a copy.
 */
#include "common/utils/SymbolLocationsUtils.h"

#include "common/utils/CollectionUtils.h"
#include "common/utils/SortOrder.h"
#include "data/slot/SymbolLocation.h"

static void sortBy(const Ref<SymbolLocations>& locations, int SymbolLocation::* first, const Ref<SortOrder>& firstOrder,
    int SymbolLocation::* second, const Ref<SortOrder>& secondOrder)
{
    if (!firstOrder || !secondOrder)
        return;
    auto signOf = [](const Ref<SortOrder>& order) { return order == SortOrder::ASCENDING ? 1. : -1.; };
    auto keyOf = [&](const SymbolLocation& cell) {
        // Descending order negates the coordinate: reels 0 and 2 become 0 and -2, so reel 2 comes
        // first. The second number decides only between cells with equal first numbers.
        return std::pair(signOf(firstOrder) * cell.*first, signOf(secondOrder) * cell.*second);
    };
    locations->sort([&](auto& a, auto& b) { return keyOf(*a) < keyOf(*b); });
}

int SymbolLocationsUtils::indexOf(Ref<SymbolLocations> locations, Ref<SymbolLocation> location)
{
    // Compares by content, so another object for the same cell is found too. Of duplicates, the
    // first index is returned.
    for (int i = 0; i < locations->size(); ++i)
        if (locations[i]->equals(location))
            return i;
    return -1;
}

bool SymbolLocationsUtils::contains(Ref<SymbolLocations> locations, Ref<SymbolLocation> location)
{
    return indexOf(locations, location) != -1;
}

Ref<SymbolLocations> SymbolLocationsUtils::getLocationsForReel(Ref<SymbolLocations> locations, int reelNumber)
{
    auto onReel = locations->copy();
    std::erase_if(onReel->items(), [&](auto& location) { return location->reel != reelNumber; });
    return onReel;
}

void SymbolLocationsUtils::sortByReel(
    Ref<SymbolLocations> locations, Ref<SortOrder> reelOrder, Ref<SortOrder> lineInReelOrder)
{
    sortBy(locations, &SymbolLocation::reel, reelOrder, &SymbolLocation::line, lineInReelOrder);
}

void SymbolLocationsUtils::sortByLine(
    Ref<SymbolLocations> locations, Ref<SortOrder> lineOrder, Ref<SortOrder> reelInLineOrder)
{
    sortBy(locations, &SymbolLocation::line, lineOrder, &SymbolLocation::reel, reelInLineOrder);
}

void SymbolLocationsUtils::shuffle(Ref<SymbolLocations> locations) { CollectionUtils::shuffleVector(locations); }

Ref<SymbolLocation> SymbolLocationsUtils::generatorRandomSymbolLocation(int reelCount, int lineCount)
{
    // Drawn in a statement of its own, because C++ doesn't fix the order in which arguments are
    // evaluated. The reel thus always takes the first random number.
    int reel = CollectionUtils::randomIndex(reelCount);
    return make<SymbolLocation>(reel, CollectionUtils::randomIndex(lineCount));
}
