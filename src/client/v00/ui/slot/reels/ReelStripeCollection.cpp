/*
 * Looks up symbols by reel and line in a set of strips. The lookups for a single reel go through
 * getStrip(), which checks the reel number, and the random ones first draw a line and then use the
 * normal lookup. The methods that visit all strips read the list directly.
 */
#include "v00/ui/slot/reels/ReelStripeCollection.h"

#include "common/utils/CollectionUtils.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"

static constinit Log logger(ReelStripeCollection::record);

ReelStripeCollection::ReelStripeCollection(Ref<List<Ref<SymbolList>>> strips, Text name)
    : strips(std::move(strips)), name(std::move(name))
{
}

Ref<SymbolList> ReelStripeCollection::getStrip(int reelNumber) const
{
    // Only the reel number is checked here. Line numbers are passed on to the strip as they are
    // and aren't wrapped.
    if (reelNumber < 0 || reelNumber >= strips->size())
        throw RangeError("The strips " + name + " have no symbols for reel " + reelNumber);
    return strips[reelNumber];
}

Ref<SymbolId> ReelStripeCollection::getSymbolAtLine(int reelNumber, int lineNumber) const
{
    return getStrip(reelNumber)[lineNumber];
}

bool ReelStripeCollection::containsSymbol(int reelNumber, Ref<SymbolId> symbolId) const
{
    return getStrip(reelNumber)->contains(symbolId);
}

int ReelStripeCollection::findMaxStripeLength() const
{
    if (!strips)
        return -1;
    int longest = 0;
    for (auto strip : strips) {
        if (!strip)
            return -1;
        longest = std::max(longest, strip->size());
    }
    return longest;
}

int ReelStripeCollection::getRandomLineNumber(int reelNumber) const
{
    return CollectionUtils::randomIndex(getStrip(reelNumber)->size());
}

Ref<SymbolId> ReelStripeCollection::getRandomSymbolId(int reelNumber) const
{
    return getSymbolAtLine(reelNumber, getRandomLineNumber(reelNumber));
}

Ref<ReelStripeCollection> ReelStripeCollection::clone() const
{
    auto copies = make<List<Ref<SymbolList>>>();
    // Each strip gets a list of its own, so a feature can change the clone's strips in place
    // without affecting this collection.
    for (auto strip : strips)
        copies->push(strip->copy());
    return make<ReelStripeCollection>(copies, name);
}

void ReelStripeCollection::printToCode(Text functionName) const
{
    for (int line = 0; line < findMaxStripeLength(); ++line) {
        auto row = make<SymbolList>();
        for (auto strip : strips) {
            // Ends the output at the first line that a strip lacks: strips of 30, 32 and 30
            // symbols give 30 rows. If a strip is null, the length of -1 prevents even the first
            // row.
            if (line >= strip->size())
                return;
            row->push(strip[line]);
        }
        logger.debug("{0}({1});", functionName, CollectionUtils::join(row));
    }
}
