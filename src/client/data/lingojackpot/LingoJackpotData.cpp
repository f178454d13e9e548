/*
 * Looks up jackpots and their symbols, and decides whether a jackpot is complete. The lookups go
 * through lists that the server has filled and return the objects in them, so a change to a result
 * is seen by everyone who holds it.
 */
#include "data/lingojackpot/LingoJackpotData.h"

#include "common/utils/ListSearch.h"
#include "data/slot/SpinResult.h"

Ref<LingoJackpotSymbol> LingoJackpotData::getSymbol(Text symbolName) const
{
    return firstIn(symbols, [&](auto& symbol) { return symbol.name == symbolName; });
}

bool LingoJackpotData::isWin() const
{
    // Looks for a symbol that is still incomplete. With 3 of 3 and 2 of 5 matches, the second one
    // is found and the result is false.
    return !firstIn(symbols, [](auto& symbol) { return !symbol.isFullyMatched(); });
}

Ref<List<Ref<LingoJackpotData>>> LingoJackpotRoomLoginData::getJackpots(
    Ref<List<Ref<LingoJackpotRoomLoginData>>> loginData)
{
    auto jackpots = make<List<Ref<LingoJackpotData>>>();
    for (auto& entry : presentIn(loginData))
        if (entry->jackpotData)
            jackpots->push(entry->jackpotData);
    return jackpots;
}

Ref<LingoJackpotSpinResultFeature> LingoJackpotSpinResultFeature::searchSpindResult(
    Ref<SpinResult> spinResult, double jackpotId)
{
    // Narrows the spin's features to this type first, because only these have a jackpotId to
    // compare.
    return firstIn(listOf<LingoJackpotSpinResultFeature>(spinResult->getSpinResultFeatures()),
        [&](auto& feature) { return feature.jackpotId == jackpotId; });
}

Ref<List<Ref<LingoJackpotLobbyData>>> AppLoginLingoJackpot::getJackpotsForRoom(double roomId) const
{
    return allIn(_jackpots, [&](auto& jackpot) { return jackpot.roomIds && jackpot.roomIds->contains(roomId); });
}

Ref<LingoJackpotLobbyData> AppLoginLingoJackpot::getJackpotById(double id) const
{
    return firstIn(_jackpots, [&](auto& jackpot) { return jackpot.id == id; });
}

Ref<LingoJackpotLobbyData> AppLoginLingoJackpot::getJackpotByProgramName(Text programName) const
{
    return firstIn(_jackpots, [&](auto& jackpot) { return jackpot.programName == programName; });
}

void AppLoginLingoJackpot::updateWinSoFar(double jackpotId, double winSoFar)
{
    for (auto& jackpot : presentIn(_jackpots))
        if (jackpot->id == jackpotId)
            jackpot->winSoFar = winSoFar;
}
