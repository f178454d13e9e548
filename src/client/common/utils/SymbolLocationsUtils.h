#pragma once

#include "runtime/Runtime.h"

class SortOrder;
class SymbolLocation;

// Functions for lists of cells in a slot machine's grid. Cells are equal if they have the same reel and line.
class SymbolLocationsUtils : public Object {
    CLASS()
public:
    static int indexOf(Ref<List<Ref<SymbolLocation>>> locations, Ref<SymbolLocation> location);
    static bool contains(Ref<List<Ref<SymbolLocation>>> locations, Ref<SymbolLocation> location);
    static Ref<List<Ref<SymbolLocation>>> getLocationsForReel(Ref<List<Ref<SymbolLocation>>> locations, int reelNumber);

    // Sorts the cells by reel, and those of the same reel by line. Changes the given list. Does nothing unless both
    // orders are given.
    static void sortByReel(
        Ref<List<Ref<SymbolLocation>>> locations, Ref<SortOrder> reelOrder, Ref<SortOrder> lineInReelOrder);
    static void sortByLine(
        Ref<List<Ref<SymbolLocation>>> locations, Ref<SortOrder> lineOrder, Ref<SortOrder> reelInLineOrder);
    static void shuffle(Ref<List<Ref<SymbolLocation>>> locations);

    static Ref<SymbolLocation> generatorRandomSymbolLocation(int reelCount, int lineCount);
};
