/*
 * Searches a spin result for symbols by exact name or by the beginning of the name, and returns
 * locations, a yes or no, or the last reel with a match. Each search ends up in cellsOf, which
 * scans a range of reels with a test on the symbol's name. The other answers are derived from its
 * list, so they depend on its order: reel by reel, then line by line. Functions without a result
 * parameter read the room's current result through SlotMachinePm::instance.
 */
#include "v00/ui/slot/reels/ReelsManagerUtils.h"

#include "data/lobby/RoomState.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "v00/ui/slot/SlotMachinePm.h"

// An upper bound for `to` that leaves the result's own reel count to end the scan.
static constexpr int kAnyReel = 0x7fffffff;

static Ref<SpinResult> currentResult() { return SlotMachinePm::instance->roomState()->getCurrentSpinResult(); }

// Returns the locations on the reels `from` to `to` whose symbols pass the test.
template <class Test> static Ref<SymbolLocations> cellsOf(const Ref<SpinResult>& result, int from, int to, Test test)
{
    auto cells = make<SymbolLocations>();
    // The range is cut to the reels that exist: reel -1 gives the range 0 to -1, which is empty.
    // The result is tested before its reel count is read, so a null result yields an empty list,
    // not null.
    for (int reel = std::max(from, 0); result && reel <= to && reel < result->getReelCount(); ++reel)
        for (int line = 0; line < result->resultReels[reel]->size(); ++line)
            if (test(result->getSymbolAt(reel, line)))
                cells->push(make<SymbolLocation>(reel, line));
    return cells;
}

static auto isNameOf(const Ref<SymbolId>& symbolId)
{
    return [wanted = symbolId->symbolName](const Text& name) { return name == wanted; };
}

static auto beginsWith(const Text& prefix)
{
    // A null name is treated as an empty one, so it fails the test for a non-empty prefix.
    return [prefix](const Text& name) { return name.orEmpty().starts_with(prefix.view()); };
}

// Correct only for cells sorted by reel, where the last cell has the highest reel number.
static int lastReelOf(const Ref<SymbolLocations>& cells) { return cells->isEmpty() ? -1 : cells->last()->reel; }

Ref<SymbolLocations> ReelsManagerUtils::findSymbolOnReel(Ref<SpinResult> result, int reelNumber, Ref<SymbolId> symbolId)
{
    return cellsOf(result, reelNumber, reelNumber, isNameOf(symbolId));
}

bool ReelsManagerUtils::isSymbolOnReel(Ref<SpinResult> result, int reelNumber, Ref<SymbolId> symbolId)
{
    return !findSymbolOnReel(result, reelNumber, symbolId)->isEmpty();
}

bool ReelsManagerUtils::isSymbolAt(Ref<SpinResult> result, int reelNumber, int line, Ref<SymbolId> symbolId)
{
    return make<SymbolLocation>(reelNumber, line)->isAmong(findSymbolOnReel(result, reelNumber, symbolId));
}

Ref<SymbolLocations> ReelsManagerUtils::findSymbolsLeftToReel(
    Ref<SpinResult> result, Ref<SymbolId> symbolId, int reelNumber, bool inclusive)
{
    // For reel 2, this scans reels 0 to 2 if inclusive, otherwise 0 and 1. For reel 0 without
    // inclusive, the range is empty.
    return cellsOf(result, 0, inclusive ? reelNumber : reelNumber - 1, isNameOf(symbolId));
}

Ref<SymbolLocations> ReelsManagerUtils::findSymbolStartsWithOnReel(Ref<SpinResult> result, int reelNumber, Text prefix)
{
    return cellsOf(result, reelNumber, reelNumber, beginsWith(prefix));
}

bool ReelsManagerUtils::hasSymbolStartsWithOnReel(Ref<SpinResult> result, int reelNumber, Text prefix)
{
    return !findSymbolStartsWithOnReel(result, reelNumber, prefix)->isEmpty();
}

bool ReelsManagerUtils::hasSymbolStartsWithOnReels(Ref<SpinResult> result, Text prefix)
{
    return !cellsOf(result, 0, kAnyReel, beginsWith(prefix))->isEmpty();
}

int ReelsManagerUtils::findLastReelWithSymbol(Ref<SymbolId> symbolId)
{
    return lastReelOf(SpinResultUtils::findSymbolLocationsForSymbolId(currentResult(), symbolId));
}

int ReelsManagerUtils::findLastReelWithSymbolOnLine(Ref<SymbolId> symbolId, int line)
{
    auto cells = SpinResultUtils::findSymbolLocationsForSymbolId(currentResult(), symbolId);
    std::erase_if(cells->items(), [&](auto& cell) { return cell->line != line; });
    return lastReelOf(cells);
}

int ReelsManagerUtils::findLastReelStartsWith(Text prefix)
{
    return lastReelOf(cellsOf(currentResult(), 0, kAnyReel, beginsWith(prefix)));
}

Ref<SymbolLocations> ReelsManagerUtils::getSymbolLocationsForReel(int reelNumber)
{
    return cellsOf(currentResult(), reelNumber, reelNumber, [](auto&&) { return true; });
}

Ref<SymbolLocations> SpinResultUtils::findSymbolLocationsForSymbolId(Ref<SpinResult> result, Ref<SymbolId> symbolId)
{
    return cellsOf(result, 0, kAnyReel, isNameOf(symbolId));
}
