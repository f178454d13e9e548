/*
 * Puts indicator clips on reel symbols from two sources. For the result of a spin, the base class
 * works with findFeature and addBadge, which name the symbols that were won. For other symbols,
 * decorate draws a random ghost by weight. Both ways end in addIndicator, and its clips are later
 * picked up by LingoJackpotTask.
 */
#include "ui/lingoJackpot/LingoJackpotReelSymbolDecorator.h"

#include "common/utils/ClipUtils.h"
#include "common/utils/ListSearch.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "pm/SlotRoomLingoJackpotPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lingoJackpot/LingoJackpotClips.h"
#include "v00/ui/slot/reels/ReelSymbol.h"

using Model = SlotRoomLingoJackpotPm;

LingoJackpotReelSymbolDecorator::LingoJackpotReelSymbolDecorator(
    Ref<LingoJackpotData> jackpotData, bool hasRandomGhosts)
    : _jackpotData(jackpotData)
{
    if (!jackpotData || !hasRandomGhosts)
        return;
    // Symbols without a positive weight never become ghosts. If none is left, the list stays null
    // and decorate shows no ghosts.
    auto weighed = allIn(jackpotData->symbols, [](auto& symbol) { return symbol.weight() > 0; });
    if (weighed->isEmpty())
        return;
    _ghosts = make<WeightList>(weighed);
    // The entry with a null value stands for "no ghost". With symbol weights 3 and 1 and a
    // noSymbolWeight of 6, a ghost appears in 4 of 10 draws on average.
    if (jackpotData->noSymbolWeight > 0)
        _ghosts->addItem(make<WeightListValue>(nullptr, jackpotData->noSymbolWeight));
}

Text LingoJackpotReelSymbolDecorator::id()
{
    return Text("LingoJackpotReelSymbolDecorator_") + (_jackpotData ? _jackpotData->id : 0);
}

void LingoJackpotReelSymbolDecorator::decorate(
    Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip)
{
    if (symbolSource == ReelViewConstants::RESULT)
        return CellBadgeDecorator::decorate(reelSymbol, symbolSource, resultStrip);
    // When the result is already being shown, a ghost could stop at the edge of the window.
    if (!_ghosts || resultStrip || !Model::instance->getJackpotData(_jackpotData->id))
        return;
    // A draw of the null entry fails this cast, and the reel symbol stays plain.
    if (auto ghost = as<LingoJackpotSymbol>(_ghosts->randomValue()))
        addIndicator(reelSymbol, ghost->name);
}

Ref<SpinResultFeature> LingoJackpotReelSymbolDecorator::findFeature(Ref<SpinResult> result)
{
    return _jackpotData ? LingoJackpotSpinResultFeature::searchSpindResult(result, _jackpotData->id) : nullptr;
}

void LingoJackpotReelSymbolDecorator::addBadge(Ref<ReelSymbol> reelSymbol, Ref<SpinResultFeature> feature, int index)
{
    // There can be fewer names than badges. A badge without a name is left out.
    if (auto names = as<LingoJackpotSpinResultFeature>(feature)->symbolNames; names && index < names->size())
        addIndicator(reelSymbol, names[index]);
}

void LingoJackpotReelSymbolDecorator::addIndicator(Ref<ReelSymbol> reelSymbol, Text symbolName)
{
    auto indicator = createLingoJackpotClip(_jackpotData, "ReelSymbolIndicator");
    if (!indicator || !indicator->gotoAndStopIfExists("#" + symbolName))
        return;
    // LingoJackpotTask finds the indicator by this name. The jackpot's id in it keeps the
    // indicators of several jackpots on one reel symbol apart.
    indicator->setName(indicatorNameOf(_jackpotData->id));
    reelSymbol->addChild(indicator);
}
