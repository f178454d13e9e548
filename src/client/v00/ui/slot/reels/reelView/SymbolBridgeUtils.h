#pragma once

#include "v00/ui/slot/reels/ReelStrip.h"

class IReelView;
class ISymbolBitmapRepository;
class ISymbolResult;
class ReelSymbolDefinition;

// Finds the symbols that stand around those that count, without cutting one that covers several cells.
class SymbolBridgeUtils : public Object {
    CLASS()
public:
    static constexpr int SAFETY_COUNT = 512;

    // A plain symbol of the strip, by chance. Of a strip without one, any.
    static Ref<ReelSymbolDefinition> findNonConflictingSymbol(
        Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository);
    // Whether the room has art for the blank between two symbols.
    static bool hasBlanks();
    // A plain one too, but on reels with blanks a blank next to a symbol, and a symbol next to a blank.
    static Ref<SymbolId> findNeighbour(
        Ref<SymbolId> symbol, Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository);

    // Adds a line at each end, or what a cut symbol lacks there. Answers how many symbols were put above.
    static int padSymbolsAboveAndBelow(
        Ref<SymbolList> column, Ref<SymbolList> strip, Ref<ISymbolBitmapRepository> repository);
    // The cells of the same symbol above and below one, the top one first.
    static Ref<SymbolList> cellsAbove(Ref<SymbolId> symbol);
    static Ref<SymbolList> cellsBelow(Ref<SymbolId> symbol);

    // What the result shows on that reel. A grid of another size is logged, and cut or filled to fit. A symbol
    // without art is reported as an error, and a filler stands for it.
    static Ref<SymbolList> columnOf(Ref<ISymbolResult> result, int reelNumber, int lineCount, Ref<SymbolList> strip,
        Ref<ISymbolBitmapRepository> repository);

    // Returns, for each reel, the symbols that complete the one at its top.
    UNLISTED static Ref<List<Ref<SymbolList>>> completionsOf(const Ref<List<Ref<IReelView>>>& reels);

    // Returns the length of the longest column.
    UNLISTED static int longestOf(const Ref<List<Ref<SymbolList>>>& columns);
};
