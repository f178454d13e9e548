#include "v00/ui/slot/reels/ReelStrip.h"

#include "common/utils/CollectionUtils.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"

static constinit Log logger(ReelStripeCollection::record);

static int lengthOfStrip(const Ref<SymbolList>& symbols)
{
    if (!symbols || symbols->isEmpty())
        throw Error("A reel needs a strip of at least one symbol");
    return symbols->size();
}

ReelStrip::ReelStrip(Ref<SymbolList> symbols) : _symbols(std::move(symbols)) { lengthOfStrip(_symbols); }

Ref<SymbolId> ReelStrip::getSymbolAt(int lineNumber) { return _symbols[lineNumber]; }

int ReelStrip::wrapIndex(int lineNumber)
{
    int length = lengthOfStrip(_symbols);
    int rest = lineNumber % length;
    return rest < 0 ? rest + length : rest;
}

// ---- ResultStrip ----

ResultStrip::ResultStrip(Ref<SymbolList> symbols, int resultTopIndex, int resultBottomIndex)
    : symbols(symbols), resultTopIndex(resultTopIndex), resultBottomIndex(resultBottomIndex),
      _index(symbols->size() - 1)
{
}

Ref<SymbolId> ResultStrip::pop() { return symbols[_index--]; }

Ref<SymbolId> ResultStrip::getSymbolAt(int index) const { return symbols[index]; }

Ref<List<Ref<ResultStrip>>> ResultStrip::asVector()
{
    return make<List<Ref<ResultStrip>>>(std::vector<Ref<ResultStrip>>{this});
}

Text ResultStrip::toString() const
{
    return "ResultStrip[" + CollectionUtils::join(symbols) + "; top " + resultTopIndex + ", bottom " + resultBottomIndex
        + ", next " + _index + "]";
}

// ---- ReelStripeCollection ----

ReelStripeCollection::ReelStripeCollection(Ref<List<Ref<SymbolList>>> strips, Text name)
    : strips(std::move(strips)), name(std::move(name))
{
}

Ref<SymbolList> ReelStripeCollection::getStrip(int reelNumber) const
{
    if (reelNumber < 0 || reelNumber >= strips->size())
        throw RangeError("The strips " + name + " have none for reel " + reelNumber);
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
    for (auto strip : strips)
        copies->push(strip->copy());
    return make<ReelStripeCollection>(copies, name);
}

void ReelStripeCollection::printToCode(Text functionName) const
{
    for (int line = 0; line < findMaxStripeLength(); ++line) {
        auto row = make<SymbolList>();
        for (auto strip : strips) {
            if (line >= strip->size())
                return;
            row->push(strip[line]);
        }
        logger.debug("{0}({1});", functionName, CollectionUtils::join(row));
    }
}
