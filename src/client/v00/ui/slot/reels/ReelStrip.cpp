/*
 * Gives access to the symbols of a reel in two ways. ReelStrip treats its list as endless by
 * wrapping line numbers, while ResultStrip is used up from its last symbol to its first as the
 * reel stops.
 */
#include "v00/ui/slot/reels/ReelStrip.h"

#include "common/utils/CollectionUtils.h"
#include "data/slot/SymbolId.h"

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
    // Checks the length on each call, because the shared list can change after construction and %
    // needs a divisor other than 0.
    int length = lengthOfStrip(_symbols);
    int rest = lineNumber % length;
    // % keeps the sign of the line number: with 5 symbols, -1 leaves -1 and becomes 4, while 7
    // gives 2.
    return rest < 0 ? rest + length : rest;
}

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
