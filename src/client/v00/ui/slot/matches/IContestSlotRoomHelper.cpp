/*
 * Decides, from a contest's settings, whether a symbol on a strip is replaced and which symbol
 * takes its place; a null list counts as empty.
 */
#include "v00/ui/slot/matches/IContestSlotRoomHelper.h"

#include "common/utils/CollectionUtils.h"
#include "data/slot/SymbolId.h"

bool ContestReelStripeReplaceConfiguration::isBoosterSymbol(int reelNumber, Ref<SymbolId> symbolId) const
{
    // With boosterReelNumber 2, a listed symbol on reel 1 gives false.
    return reelNumber == boosterReelNumber && boosterReplacedSymbols && boosterReplacedSymbols->contains(symbolId);
}

bool ContestReelStripeReplaceConfiguration::isReplaced(Ref<SymbolId> symbolId) const
{
    return replacedSymbols && replacedSymbols->contains(symbolId);
}

Ref<SymbolId> ContestReelStripeReplaceConfiguration::chooseReplacement() const
{
    return replacingSymbols ? CollectionUtils::randomValue(replacingSymbols).as<SymbolId>() : nullptr;
}
