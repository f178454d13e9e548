/*
 * Gives access by number to the ten separate reel fields. Reads and writes by number go through
 * stripOf, which checks the range, and the counts and searches build on getReelSymbols.
 */
#include "data/slot/ReelStripes.h"

#include "data/slot/SymbolId.h"

using Strip = Ref<List<Text>> ReelStripes::*;
// The position in this table is the reel number, so the order must not change.
static constexpr Strip kStrips[] = {&ReelStripes::reel0, &ReelStripes::reel1, &ReelStripes::reel2, &ReelStripes::reel3,
    &ReelStripes::reel4, &ReelStripes::reel5, &ReelStripes::reel6, &ReelStripes::reel7, &ReelStripes::reel8,
    &ReelStripes::reel9};

static constexpr int kLastReel = int(std::size(kStrips)) - 1;

static Strip stripOf(int reelNumber)
{
    if (reelNumber < 0 || reelNumber > kLastReel)
        throw Error(Text("Unknown reel number: ") + reelNumber);
    return kStrips[reelNumber];
}

Ref<List<Text>> ReelStripes::getReelSymbols(int reelNumber) const { return this->*stripOf(reelNumber); }
void ReelStripes::setReelSymbols(int reelNumber, Ref<List<Text>> symbols) { this->*stripOf(reelNumber) = symbols; }

int ReelStripes::getReelCount() const
{
    int count = 0;
    // The range check comes first because getReelSymbols(10) would throw. With symbols on reels 0
    // to 4 and none on reel 5, the count is 5, even if reel 6 has symbols.
    while (count <= kLastReel && getReelSymbols(count) && !getReelSymbols(count)->isEmpty())
        ++count;
    return count;
}

Ref<List<Ref<List<Ref<SymbolId>>>>> ReelStripes::toSymbolReels() const
{
    auto reels = make<List<Ref<List<Ref<SymbolId>>>>>();
    for (int reel = 0, count = getReelCount(); reel < count; ++reel) {
        auto strip = make<List<Ref<SymbolId>>>();
        // Skipped names make the strip shorter, so later symbols move up and their positions can
        // differ from those in the name list.
        for (auto symbolName : getReelSymbols(reel))
            if (auto symbol = SymbolId::getByName(symbolName); symbol != SymbolId::NO_SYMBOL)
                strip->push(symbol);
        reels->push(strip);
    }
    return reels;
}

bool ReelStripes::supports(int reelNumber, Ref<SymbolId> symbolId) const
{
    auto strip = getReelSymbols(reelNumber);
    // A reel without a list supports no symbol.
    return strip && strip->contains(symbolId->symbolName);
}

bool ReelStripes::supportsSymbols(int reelNumber, Ref<List<Ref<SymbolId>>> symbolIds) const
{
    return std::ranges::any_of(symbolIds->items(), [&](auto& symbol) { return supports(reelNumber, symbol); });
}

int ReelStripes::firstReelWithSymbol(Ref<SymbolId> symbolId, int startIndex) const
{
    // The last reel needs no test, because its number is returned in either case. A result of 9
    // therefore doesn't prove that the symbol is there.
    for (int reel = startIndex; reel < kLastReel; ++reel)
        if (supports(reel, symbolId))
            return reel;
    return kLastReel;
}

int ReelStripes::lastReelWithSymbol(Ref<SymbolId> symbolId) const
{
    int reel = kLastReel;
    // Reel 0 is likewise returned untested.
    while (reel > 0 && !supports(reel, symbolId))
        --reel;
    return reel;
}

int ReelStripes::reelsWithSymbolCount(int startReel, Ref<SymbolId> symbolId) const
{
    int count = 0;
    // Gaps don't end the count: a symbol on reels 1, 2 and 4 gives 2 from reel 2.
    for (int reel = startReel; reel <= kLastReel; ++reel)
        count += supports(reel, symbolId);
    return count;
}
