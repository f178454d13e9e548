/*
 * Joins the symbols on the reels to their strips when a spin starts, and to the result when it
 * ends. For the start, init() stacks fillers on each reel and then looks for a strip line that
 * fits above all of them. For the stop, createViewAndResultBridge() builds one column per reel: a
 * symbol above the result, the result, the rest of a symbol cut off below, padding, and last the
 * missing cells of the reel's top symbol. Both take their symbols from SymbolBridgeUtils, and both
 * make the columns of all reels equally long.
 */
#include "common/utils/CollectionUtils.h"
#include "data/slot/ISymbolResult.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/IReelView.h"
#include "v00/ui/slot/reels/reelView/ReelsGroup.h"
#include "v00/ui/slot/reels/reelView/SpinStartViewAndStripBridgeHelper.h"
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"
#include "v00/ui/slot/reels/reelView/ViewAndResultBridgeHelper.h"

static constinit Log logger(SymbolBridgeUtils::record);

using Columns = List<Ref<SymbolList>>;

// How often chance is asked before a strip is searched.
static constexpr int kDraws = 1000;

// Returns 0 if there are no columns or all are empty, so init() then adds a single filler to each
// reel.
static int longestOf(const Ref<Columns>& columns)
{
    int longest = 0;
    for (auto column : columns)
        longest = std::max(longest, column->size());
    return longest;
}

// For each reel, what the symbol at its top still lacks.
static Ref<Columns> completionsOf(const Ref<List<Ref<IReelView>>>& reels)
{
    // A reel whose top symbol is whole gets an empty column, so that the indexes still match those
    // of the reels.
    auto columns = make<Columns>();
    for (auto reel : reels)
        columns->push(SymbolBridgeUtils::cellsAbove(reel->topSymbol()->symbolId));
    return columns;
}

// ---- SymbolBridgeUtils ----

Ref<ReelSymbolDefinition> SymbolBridgeUtils::findNonConflictingSymbol(
    Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository)
{
    auto artAt = [&](int line) { return repository->getSymbolDefinitionById(strip[line]); };
    for (int draw = 0; draw < kDraws; ++draw)
        if (auto art = artAt(CollectionUtils::randomIndex(strip->size())); art->isVisuallyPlainSymbol())
            return art;
    // Reached if no draw hit a plain symbol, which can happen when they are rare on the strip. It
    // takes the first one from the top.
    for (int line = 0; line < strip->size(); ++line)
        if (auto art = artAt(line); art->isVisuallyPlainSymbol())
            return art;
    logger.warn("Can't find non-conflicting symbol");
    // The last resort can be a symbol that is not plain, so callers can't rely on that quality.
    return artAt(CollectionUtils::randomIndex(strip->size()));
}

bool SymbolBridgeUtils::hasBlanks()
{
    auto repository = SymbolBitmapRepository::getInstance();
    // Without a repository the answer is false, and findNeighbour() then picks plain symbols
    // without regard to blanks.
    return repository && repository->containsSymbolDefinitionById(SymbolId::Empty);
}

Ref<SymbolId> SymbolBridgeUtils::findNeighbour(
    Ref<SymbolId> symbol, Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository)
{
    if (!hasBlanks())
        return findNonConflictingSymbol(strip, repository)->symbolId;
    if (symbol == SymbolId::Empty)
        for (int draw = 0; draw < SAFETY_COUNT; ++draw)
            if (auto filler = findNonConflictingSymbol(strip, repository)->symbolId; filler != SymbolId::Empty)
                return filler;
    // Serves two cases: a symbol gets its blank, and a blank for which no other symbol was drawn
    // gets a blank as well.
    return SymbolId::Empty;
}

int SymbolBridgeUtils::padSymbolsAboveAndBelow(
    Ref<SymbolList> column, Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository)
{
    auto above = cellsAbove(column->first()), below = cellsBelow(column->last());
    if (above->isEmpty())
        above->push(findNeighbour(column->first(), strip, repository));
    if (below->isEmpty())
        below->push(findNeighbour(column->last(), strip, repository));
    for (int i = 0; i < above->size(); ++i)
        column->insert(i, above[i]);
    column->append(*below);
    // The count is also the index at which the first of the former symbols now stands.
    return above->size();
}

Ref<SymbolList> SymbolBridgeUtils::cellsAbove(Ref<SymbolId> symbol)
{
    auto cells = make<SymbolList>();
    // Ends at the first cell, or earlier if there is no cell above.
    while (!symbol->isFirstLineCell() && (symbol = symbol->getCellAbove()))
        cells->insert(0, symbol);
    return cells;
}

Ref<SymbolList> SymbolBridgeUtils::cellsBelow(Ref<SymbolId> symbol)
{
    auto cells = make<SymbolList>();
    while (!symbol->isLastLineCell() && (symbol = symbol->getCellBelow()))
        cells->push(symbol);
    return cells;
}

Ref<SymbolList> SymbolBridgeUtils::columnOf(Ref<ISymbolResult> result, int reelNumber, int lineCount,
    Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository)
{
    auto column = make<SymbolList>();
    auto filler = [&] { return findNonConflictingSymbol(strip, repository)->symbolId; };
    bool isWhole = bool(result);
    while (column->size() < lineCount)
        try {
            // The size of the column is the line to read next. Without a result, each line gets a
            // plain symbol from the strip.
            column->push(result ? result->getSymbolId(reelNumber, column->size()) : filler());
        } catch (const Error& error) {
            logger.warn(
                "The result has no symbol for line {0} of reel {1}: {2}", column->size(), reelNumber, error.message());
            column->push(filler());
            isWhole = false;
        }
    // Only surplus lines are reported here, as each missing line has already logged its own
    // warning.
    if (isWhole && result->getLineCount() > lineCount)
        logger.warn("The result has {0} lines, the reels show {1}", result->getLineCount(), lineCount);
    // The reel could never stop on a symbol without art.
    for (auto& symbol : column->items()) {
        Ref<ReelSymbolDefinition> art;
        // The check covers fillers as well as symbols of the result, and replaces cell by cell.
        turn([&] { art = repository->getSymbolDefinitionById(symbol); });
        if (!art)
            symbol = filler();
    }
    return column;
}

// ---- From what the reels show to their strips ----

DefaultSpinStartViewAndStripBridgeHelper::DefaultSpinStartViewAndStripBridgeHelper(
    Ref<ReelsGroup> group, Ref<ReelStripeCollection> strips, Ref<ISymbolBitmapRepository> repository)
    : _group(std::move(group)), _strips(std::move(strips)), _repository(std::move(repository))
{
}

void DefaultSpinStartViewAndStripBridgeHelper::init()
{
    _fillers = completionsOf(_group->getAllReels());
    // One more than the longest, to glue them to the strips.
    int length = longestOf(_fillers) + 1;
    for (int i = 0; i < _group->length(); ++i) {
        auto reel = _group->getReel(i);
        for (auto column = _fillers[i]; column->size() < length;) {
            // An empty column starts from the symbol on the reel itself, a filled one from its own
            // topmost cell.
            auto lower = column->isEmpty() ? reel->topSymbol()->symbolId : column->first();
            column->insert(0, symbolAbove(lower, reel->reelNumber()));
        }
    }
    _topSymbolNewLineNumber = findTopLine();
}

Ref<SymbolId> DefaultSpinStartViewAndStripBridgeHelper::symbolAbove(Ref<SymbolId>, int reelNumber)
{
    return SymbolBridgeUtils::findNonConflictingSymbol(_strips->getStrip(reelNumber), _repository)->symbolId;
}

int DefaultSpinStartViewAndStripBridgeHelper::findTopLine()
{
    int leading = _group->ownerGroupNumber();
    // At least 1, because line - 1 is used as an index into the strips.
    auto anyLine = [&] { return std::max(_strips->getRandomLineNumber(leading), 1); };
    for (int draw = 0; draw < kDraws; ++draw)
        if (int line = anyLine(); fitsBelowStrips(line))
            return line;
    // Covers each line of the leading strip once. Strips of other reels wrap around if they are
    // shorter.
    for (int line = 1; line <= _strips->getStrip(leading)->size(); ++line)
        if (fitsBelowStrips(line))
            return line;
    logger.warn("No line of the strips {0} fits above what reel {1} shows", _strips->name, leading);
    // The spin goes on with a line that didn't pass the test, so symbols may meet badly at the
    // seam.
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
    // Two symbols marked aboveAll are kept apart even if both are whole.
    if (_repository->getSymbolDefinitionById(upper)->aboveAll && _repository->getSymbolDefinitionById(lower)->aboveAll)
        return false;
    return upper->isLastLineCell() && lower->isFirstLineCell();
}

// ---- From what the reels show to the result ----

DefaultViewAndResultBridgeHelper::DefaultViewAndResultBridgeHelper(Ref<ISymbolResult> spinResult,
    Ref<ISymbolBitmapRepository> repository, Ref<SlotReelViewLayoutDefinition> definition,
    Ref<ReelStripeCollection> strips)
    : _spinResult(std::move(spinResult)), _repository(std::move(repository)), _definition(std::move(definition)),
      _strips(std::move(strips))
{
}

Ref<List<Ref<ResultStrip>>> DefaultViewAndResultBridgeHelper::createViewAndResultBridge(Ref<List<Ref<IReelView>>> reels)
{
    // Must be set first, because createResultPart() and evenOut() take the reel numbers from it.
    _reels = reels;
    auto resultParts = createResultPart();
    auto viewParts = completionsOf(reels);
    // Padding goes on top, so that the missing cells stay directly above the symbol they complete.
    evenOut(viewParts, FILL_FROM_ABOVE);

    auto strips = make<List<Ref<ResultStrip>>>();
    for (int i = 0; i < reels->size(); ++i) {
        resultParts[i]->append(*viewParts[i]);
        // The 1 matches the single symbol that addRandomSymbolAbove() puts before the result: with
        // a lineCount of 3, the result lines are at indexes 1 to 3.
        strips->push(make<ResultStrip>(resultParts[i], 1, _definition->lineCount));
    }
    return strips;
}

Ref<Columns> DefaultViewAndResultBridgeHelper::createResultPart()
{
    auto parts = make<Columns>();
    for (auto reel : _reels) {
        int number = reel->reelNumber();
        auto column = SymbolBridgeUtils::columnOf(
            _spinResult, number, _definition->lineCount, _strips->getStrip(number), _repository);
        addRandomSymbolAbove(column, number);
        padResultFromBelow(column, number);
        parts->push(column);
    }
    // Padding at the bottom leaves the result lines at the same indexes on each reel.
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
    // Takes the nearest missing cell, which is the last in the list. If the first result line
    // shows the lowest of three cells, this is the middle one.
    return above->isEmpty() ? modestSymbol(reelNumber) : above->last();
}

void DefaultViewAndResultBridgeHelper::padResultFromBelow(Ref<SymbolList> column, int)
{
    // Adds all the missing cells, not just one: a symbol of three cells that starts on the last
    // line gets two more.
    column->append(*SymbolBridgeUtils::cellsBelow(column->last()));
}

Ref<SymbolId> DefaultViewAndResultBridgeHelper::modestSymbol(int reelNumber)
{
    return SymbolBridgeUtils::findNonConflictingSymbol(_strips->getStrip(reelNumber), _repository)->symbolId;
}

void DefaultViewAndResultBridgeHelper::evenOut(const Ref<Columns>& parts, int side)
{
    // Columns of 4, 6 and 5 symbols get 2, 0 and 1 more. The index of a column must be that of its
    // reel in _reels, whose number selects the strip for the padding.
    int length = longestOf(parts);
    for (int i = 0; i < parts->size(); ++i)
        for (auto part = parts[i]; part->size() < length;)
            part->insert(side == FILL_FROM_ABOVE ? 0 : part->size(), modestSymbol(_reels[i]->reelNumber()));
}
