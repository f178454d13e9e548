#pragma once

#include "v00/ui/slot/reels/ReelStrip.h"

class IReelView;
class ISymbolBitmapRepository;
class ISymbolResult;
class ReelSymbolDefinition;

// Finds symbols to add above and below those that a reel shows, without splitting a symbol that covers several cells.
class SymbolBridgeUtils : public Object {
    CLASS()
public:
    static constexpr int SAFETY_COUNT = 512;

    // Returns a random symbol of the strip that can be next to any other symbol. If the strip has none, returns any
    // symbol.
    static Ref<ReelSymbolDefinition> findNonConflictingSymbol(
        Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository);
    // Returns true if the room has art for the blank between two symbols.
    static bool hasBlanks();
    // Returns a symbol that fits next to `symbol`. On reels with blanks, a symbol gets a blank as its neighbour, and a
    // blank gets a symbol.
    static Ref<SymbolId> findNeighbour(
        Ref<SymbolId> symbol, Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository);

    // Adds one symbol above and one below the symbols of a reel. If a symbol there covers several cells and is cut off,
    // adds its missing cells instead. Returns the number of symbols added above.
    static int padSymbolsAboveAndBelow(
        Ref<SymbolList> column, Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository);
    // If `symbol` is one cell of a symbol that covers several cells, return its other cells above or below this one,
    // from top to bottom.
    static Ref<SymbolList> cellsAbove(Ref<SymbolId> symbol);
    static Ref<SymbolList> cellsBelow(Ref<SymbolId> symbol);

    // Returns the symbols of the result on that reel. If the result has another number of lines, logs a warning and
    // cuts or fills the column. A symbol without art is reported as an error and replaced.
    static Ref<SymbolList> columnOf(Ref<ISymbolResult> result, int reelNumber, int lineCount, Ref<SymbolList> strip,
        Ref<ISymbolBitmapRepository> repository);

    // Returns for each reel the missing upper cells of its top symbol, if that covers several cells and is only partly
    // on the reel.
    UNLISTED static Ref<List<Ref<SymbolList>>> completionsOf(const Ref<List<Ref<IReelView>>>& reels);

    // Returns the length of the longest column.
    UNLISTED static int longestOf(const Ref<List<Ref<SymbolList>>>& columns);
};
