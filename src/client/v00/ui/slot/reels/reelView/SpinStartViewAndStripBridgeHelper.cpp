/*
 * Builds a column of fillers above each starting reel and picks the line of the strips at which
 * the reels go on. init() first completes cut-off symbols, then fills all columns to one length,
 * and last searches for a line whose symbols fit above every column. The getters have useful
 * values only after init(). Subclasses change the choice through symbolAbove() and
 * areValidNeighbours().
 */
#include "v00/ui/slot/reels/reelView/SpinStartViewAndStripBridgeHelper.h"

#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/IReelView.h"
#include "v00/ui/slot/reels/reelView/ReelsGroup.h"
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"
#include "v00/ui/slot/reels/reelView/ViewAndResultBridgeHelper.h"

static constinit Log logger(DefaultSpinStartViewAndStripBridgeHelper::record);

// How many random lines are tried before the whole strip is searched.
static constexpr int kDraws = 1000;

DefaultSpinStartViewAndStripBridgeHelper::DefaultSpinStartViewAndStripBridgeHelper(
    Ref<ReelsGroup> group, Ref<ReelStripeCollection> strips, Ref<ISymbolBitmapRepository> repository)
    : _group(std::move(group)), _strips(std::move(strips)), _repository(std::move(repository))
{
}

void DefaultSpinStartViewAndStripBridgeHelper::init()
{
    _fillers = SymbolBridgeUtils::completionsOf(_group->getAllReels());
    // One more than the longest, to connect the symbols with the strips.
    int length = SymbolBridgeUtils::longestOf(_fillers) + 1;
    // Fills upwards, each new symbol chosen for the one below it. If the completions have 0 and 2
    // cells, length is 3: the first reel gets three new symbols, the second gets one above its two
    // cells.
    for (int i = 0; i < _group->length(); ++i) {
        auto reel = _group->getReel(i);
        for (auto column = _fillers[i]; column->size() < length;) {
            auto lower = column->isEmpty() ? reel->topSymbol()->symbolId : column->first();
            column->insert(0, symbolAbove(lower, reel->reelNumber()));
        }
    }
    // Must come after the loop, because the search compares the strips with the first symbol of
    // each finished column.
    _topSymbolNewLineNumber = findTopLine();
}

Ref<SymbolId> DefaultSpinStartViewAndStripBridgeHelper::symbolAbove(Ref<SymbolId>, int reelNumber)
{
    return SymbolBridgeUtils::findNonConflictingSymbol(_strips->getStrip(reelNumber), _repository)->symbolId;
}

int DefaultSpinStartViewAndStripBridgeHelper::findTopLine()
{
    int leading = _group->ownerGroupNumber();
    // Lines count from 1 here, since fitsBelowStrips() reads the cell at line - 1.
    auto anyLine = [&] { return std::max(_strips->getRandomLineNumber(leading), 1); };
    for (int draw = 0; draw < kDraws; ++draw)
        if (int line = anyLine(); fitsBelowStrips(line))
            return line;
    for (int line = 1; line <= _strips->getStrip(leading)->size(); ++line)
        if (fitsBelowStrips(line))
            return line;
    logger.warn("No line of the strips {0} fits above what reel {1} shows", _strips->name, leading);
    return anyLine();
}

bool DefaultSpinStartViewAndStripBridgeHelper::fitsBelowStrips(int line)
{
    for (int i = 0; i < _group->length(); ++i) {
        auto strip = _strips->getStrip(_group->getReel(i)->reelNumber());
        if (!areValidNeighbours(strip[(line - 1) % strip->size()], _fillers[i]->first()))
            return false;
    }
    return true;
}

bool DefaultSpinStartViewAndStripBridgeHelper::areValidNeighbours(Ref<SymbolId> upper, Ref<SymbolId> lower)
{
    if (_repository->getSymbolDefinitionById(upper)->aboveAll && _repository->getSymbolDefinitionById(lower)->aboveAll)
        return false;
    // The strip must end a symbol where the column begins one, or a symbol of several cells would
    // be split.
    return upper->isLastLineCell() && lower->isFirstLineCell();
}
