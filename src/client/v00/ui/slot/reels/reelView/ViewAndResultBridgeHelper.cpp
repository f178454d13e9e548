/*
 * Builds the column through which each stopping reel runs from its present symbols to the result.
 * The result part is made first and evened out at its lower end, then the missing cells of the
 * reel's top symbol are evened out at their upper end and appended. The virtual methods called on
 * the way let a subclass choose other symbols. _reels is set at the start of each call, and the
 * later steps depend on it.
 */
#include "v00/ui/slot/reels/reelView/ViewAndResultBridgeHelper.h"

#include "data/slot/ISymbolResult.h"
#include "data/slot/SymbolId.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/IReelView.h"
#include "v00/ui/slot/reels/reelView/SpinStartViewAndStripBridgeHelper.h"
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"

using Columns = List<Ref<SymbolList>>;

// How many lines a reel still moves while it slows down.
constexpr int kLinesOfSlowdown = 2;

DefaultViewAndResultBridgeHelper::DefaultViewAndResultBridgeHelper(Ref<ISymbolResult> spinResult,
    Ref<ISymbolBitmapRepository> repository, Ref<SlotReelViewLayoutDefinition> definition,
    Ref<ReelStripeCollection> strips)
    : _spinResult(std::move(spinResult)), _repository(std::move(repository)), _definition(std::move(definition)),
      _strips(std::move(strips))
{
}

Ref<List<Ref<ResultStrip>>> DefaultViewAndResultBridgeHelper::createViewAndResultBridge(Ref<List<Ref<IReelView>>> reels)
{
    _reels = reels;
    auto resultParts = createResultPart();
    auto viewParts = SymbolBridgeUtils::completionsOf(reels);
    // If the longest completion has 1 cell, the columns get 1 line, or 3 if a symbol reaches over
    // to a reel outside this list.
    evenOut(viewParts, FILL_FROM_ABOVE, sharesSymbolWithOthers() ? kLinesOfSlowdown : 0);

    auto strips = make<List<Ref<ResultStrip>>>();
    for (int i = 0; i < reels->size(); ++i) {
        resultParts[i]->append(*viewParts[i]);
        strips->push(make<ResultStrip>(resultParts[i], 1, _definition->lineCount));
    }
    return strips;
}

bool DefaultViewAndResultBridgeHelper::sharesSymbolWithOthers() const
{
    // Only the outer edges matter, since a symbol across an inner edge lies on reels of this list.
    // If a symbol covers reels 0 to 2 and the list starts with reel 1, its cell there isn't a
    // first-reel cell, so the answer is true. A single reel is tested on both sides, and an empty
    // list gives false.
    int last = _reels->size() - 1;
    for (int i = 0; i <= last; ++i)
        for (int line : {-1, 0}) {
            auto part = _reels[i]->getReelSymbol(line);
            if (part && ((i == 0 && !part->symbolId->isFirstReel()) || (i == last && !part->symbolId->isLastReel())))
                return true;
        }
    return false;
}

Ref<Columns> DefaultViewAndResultBridgeHelper::createResultPart()
{
    auto parts = make<Columns>();
    for (auto reel : _reels) {
        int number = reel->reelNumber();
        auto column = SymbolBridgeUtils::columnOf(
            _spinResult, number, _definition->lineCount, _strips->getStrip(number), _repository);
        // Comes after columnOf(), because it looks at the first result line to find what belongs
        // above.
        addRandomSymbolAbove(column, number);
        padResultFromBelow(column, number);
        parts->push(column);
    }
    evenOut(parts, FILL_FROM_BELOW);
    return parts;
}

void DefaultViewAndResultBridgeHelper::addRandomSymbolAbove(Ref<SymbolList> column, int reelNumber)
{
    column->insert(0, computeSymbolForOneLineAboveResult(column, reelNumber));
}

Ref<SymbolId> DefaultViewAndResultBridgeHelper::computeSymbolForOneLineAboveResult(
    Ref<SymbolList> column, int reelNumber)
{
    auto above = SymbolBridgeUtils::cellsAbove(column->first());
    return above->isEmpty() ? modestSymbol(reelNumber) : above->last();
}

void DefaultViewAndResultBridgeHelper::padResultFromBelow(Ref<SymbolList> column, int)
{
    column->append(*SymbolBridgeUtils::cellsBelow(column->last()));
}

Ref<SymbolId> DefaultViewAndResultBridgeHelper::modestSymbol(int reelNumber)
{
    return SymbolBridgeUtils::findNonConflictingSymbol(_strips->getStrip(reelNumber), _repository)->symbolId;
}

void DefaultViewAndResultBridgeHelper::evenOut(const Ref<Columns>& parts, int side, int more)
{
    // Since more is added to the longest length, even the longest column gets that many fillers:
    // lengths 1 and 0 with 2 more both become 3.
    int length = SymbolBridgeUtils::longestOf(parts) + more;
    for (int i = 0; i < parts->size(); ++i)
        for (auto part = parts[i]; part->size() < length;)
            part->insert(side == FILL_FROM_ABOVE ? 0 : part->size(), modestSymbol(_reels[i]->reelNumber()));
}
