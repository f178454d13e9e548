#pragma once

#include "data/slot/SymbolLocation.h"

class SpinResult;
class SymbolId;

// Finds symbols in the result of a spin, for machines that decide what happens when a reel stops. Locations are sorted
// by reel, then from top to bottom. The functions find nothing if the result is null or the reel doesn't exist.
class ReelsManagerUtils : public Object {
    CLASS()
public:
    static Ref<SymbolLocations> findSymbolOnReel(Ref<SpinResult> result, int reelNumber, Ref<SymbolId> symbolId);
    static bool isSymbolOnReel(Ref<SpinResult> result, int reelNumber, Ref<SymbolId> symbolId);
    static bool isSymbolAt(Ref<SpinResult> result, int reelNumber, int line, Ref<SymbolId> symbolId);
    static Ref<SymbolLocations> findSymbolsLeftToReel(
        Ref<SpinResult> result, Ref<SymbolId> symbolId, int reelNumber, bool inclusive);

    // ---- Search by the beginning of a symbol's name ----
    static Ref<SymbolLocations> findSymbolStartsWithOnReel(Ref<SpinResult> result, int reelNumber, Text prefix);
    static bool hasSymbolStartsWithOnReel(Ref<SpinResult> result, int reelNumber, Text prefix);
    static bool hasSymbolStartsWithOnReels(Ref<SpinResult> result, Text prefix);

    // ---- Search in the current result. Functions that return a reel return -1 if there is none ----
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
