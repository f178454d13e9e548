/*
 * Supplies the fillers and missing cells with which the bridge helpers join what a reel shows to
 * its strip or result. Methods here keep no state; they work on the columns, strips and repository
 * passed in, except that hasBlanks() asks the global repository. findNeighbour() builds on
 * findNonConflictingSymbol(), and padding and completion build on cellsAbove() and cellsBelow().
 */
#include "v00/ui/slot/reels/reelView/SymbolBridgeUtils.h"

#include "common/utils/CollectionUtils.h"
#include "data/slot/ISymbolResult.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "v00/data/slot/ReelSymbolDefinition.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"
#include "v00/ui/slot/reels/reelView/IReelView.h"
#include "v00/ui/slot/reels/reelView/ViewAndResultBridgeHelper.h"

static constinit Log logger(SymbolBridgeUtils::record);

// How many random lines are tried before the whole strip is searched.
static constexpr int kDraws = 1000;

int SymbolBridgeUtils::longestOf(const Ref<List<Ref<SymbolList>>>& columns)
{
    int longest = 0;
    for (auto column : columns)
        longest = std::max(longest, column->size());
    return longest;
}

Ref<List<Ref<SymbolList>>> SymbolBridgeUtils::completionsOf(const Ref<List<Ref<IReelView>>>& reels)
{
    auto columns = make<List<Ref<SymbolList>>>();
    for (auto reel : reels)
        columns->push(SymbolBridgeUtils::cellsAbove(reel->topSymbol()->symbolId));
    return columns;
}

Ref<ReelSymbolDefinition> SymbolBridgeUtils::findNonConflictingSymbol(
    Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository)
{
    auto artAt = [&](int line) { return repository->getSymbolDefinitionById(strip[line]); };
    // Draws lines, not kinds of symbols, so a symbol that takes up more of the strip comes up more
    // often. The search below finds a plain symbol that chance has missed.
    for (int draw = 0; draw < kDraws; ++draw)
        if (auto art = artAt(CollectionUtils::randomIndex(strip->size())); art->isVisuallyPlainSymbol())
            return art;
    for (int line = 0; line < strip->size(); ++line)
        if (auto art = artAt(line); art->isVisuallyPlainSymbol())
            return art;
    logger.warn("Can't find non-conflicting symbol");
    return artAt(CollectionUtils::randomIndex(strip->size()));
}

bool SymbolBridgeUtils::hasBlanks()
{
    auto repository = SymbolBitmapRepository::getInstance();
    return repository && repository->containsSymbolDefinitionById(SymbolId::Empty);
}

Ref<SymbolId> SymbolBridgeUtils::findNeighbour(
    Ref<SymbolId> symbol, Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository)
{
    if (!hasBlanks())
        return findNonConflictingSymbol(strip, repository)->symbolId;
    // A plain symbol may itself be the blank, so the draw is repeated. If all draws give blanks,
    // the method falls through and returns a blank even next to a blank.
    if (symbol == SymbolId::Empty)
        for (int draw = 0; draw < SAFETY_COUNT; ++draw)
            if (auto filler = findNonConflictingSymbol(strip, repository)->symbolId; filler != SymbolId::Empty)
                return filler;
    return SymbolId::Empty;
}

int SymbolBridgeUtils::padSymbolsAboveAndBelow(
    Ref<SymbolList> column, Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository)
{
    // Both ends are read before the column changes. Each side gets either the missing cells or one
    // neighbour, so at least one symbol is added there.
    auto above = cellsAbove(column->first()), below = cellsBelow(column->last());
    if (above->isEmpty())
        above->push(findNeighbour(column->first(), strip, repository));
    if (below->isEmpty())
        below->push(findNeighbour(column->last(), strip, repository));
    // Inserting at i keeps the order: a and b above c give a, c and then a, b, c.
    for (int i = 0; i < above->size(); ++i)
        column->insert(i, above[i]);
    column->append(*below);
    return above->size();
}

Ref<SymbolList> SymbolBridgeUtils::cellsAbove(Ref<SymbolId> symbol)
{
    auto cells = make<SymbolList>();
    // Walks upwards and inserts in front, so the result runs from top to bottom. For the lowest of
    // three cells it holds the top and the middle one; for a first cell it is empty.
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
    // False without a result, which also keeps the line count below from being read through null.
    bool isWhole = bool(result);
    while (column->size() < lineCount)
        try {
            column->push(result ? result->getSymbolId(reelNumber, column->size()) : filler());
        } catch (const Error& error) {
            logger.warn(
                "The result has no symbol for line {0} of reel {1}: {2}", column->size(), reelNumber, error.message());
            // The column must grow here too, because its size is the next line to read; otherwise
            // the loop would ask for the same line forever.
            column->push(filler());
            isWhole = false;
        }
    if (isWhole && result->getLineCount() > lineCount)
        logger.warn("The result has {0} lines, the reels show {1}", result->getLineCount(), lineCount);
    // The reel could never stop on a symbol without art.
    for (auto& symbol : column->items()) {
        // Stays null if the lookup sets nothing, and the cell is then replaced in the column
        // itself.
        Ref<ReelSymbolDefinition> art;
        turn([&] { art = repository->getSymbolDefinitionById(symbol); });
        if (!art)
            symbol = filler();
    }
    return column;
}
