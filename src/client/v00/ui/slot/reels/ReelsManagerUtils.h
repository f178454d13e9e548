#pragma once

#include "data/slot/SymbolLocation.h"

class SpinResult;
class SymbolId;

// Finds symbols in a result, for a machine that decides what its reels do as they stop. Cells come reel by reel, each
// from the top. Without a result, and outside its grid, nothing is found.
class ReelsManagerUtils : public Object {
    CLASS()
public:
    static Ref<SymbolLocations> findSymbolOnReel(Ref<SpinResult> result, int reelNumber, Ref<SymbolId> symbolId);
    static bool isSymbolOnReel(Ref<SpinResult> result, int reelNumber, Ref<SymbolId> symbolId);
    static bool isSymbolAt(Ref<SpinResult> result, int reelNumber, int line, Ref<SymbolId> symbolId);
    static Ref<SymbolLocations> findSymbolsLeftToReel(
        Ref<SpinResult> result, Ref<SymbolId> symbolId, int reelNumber, bool inclusive);

    // ---- By the beginning of a symbol's name ----
    static Ref<SymbolLocations> findSymbolStartsWithOnReel(Ref<SpinResult> result, int reelNumber, Text prefix);
    static bool hasSymbolStartsWithOnReel(Ref<SpinResult> result, int reelNumber, Text prefix);
    static bool hasSymbolStartsWithOnReels(Ref<SpinResult> result, Text prefix);

    // ---- In the result that the reels stop on; -1 is no reel ----
    static bool hasSymbolOnReels(Ref<SymbolId> symbolId) { return findLastReelWithSymbol(symbolId) != -1; }
    static int findLastReelWithSymbol(Ref<SymbolId> symbolId);
    static int findLastReelWithSymbolOnLine(Ref<SymbolId> symbolId, int line);
    static int findLastReelStartsWith(Text prefix);
    static Ref<SymbolLocations> getSymbolLocationsForReel(int reelNumber);
};

class SpinResultUtils : public Object {
    CLASS()
public:
    static Ref<SymbolLocations> findSymbolLocationsForSymbolId(Ref<SpinResult> result, Ref<SymbolId> symbolId);
};
