#pragma once

#include "v00/ui/slot/reels/ReelStrip.h"

// A named set of strips, one for each reel. Only clone() copies the strips; everything else shares them.
class ReelStripeCollection : public Object {
    CLASS()
public:
    static constexpr const char* MainGame = "MainGame";
    static constexpr const char* FreeSpins = "FreeSpins";

    ReelStripeCollection(Ref<List<Ref<SymbolList>>> strips, Text name);

    Ref<SymbolList> getStrip(int reelNumber) const;
    int getReelCount() const { return strips->size(); }
    Ref<SymbolId> getSymbolAtLine(int reelNumber, int lineNumber) const;
    bool containsSymbol(int reelNumber, Ref<SymbolId> symbolId) const;
    // Returns the length of the longest strip, or -1 if a strip is missing.
    int findMaxStripeLength() const;

    int getRandomLineNumber(int reelNumber) const;
    Ref<SymbolId> getRandomSymbolId(int reelNumber) const;

    Ref<ReelStripeCollection> clone() const;
    // Writes the strips to the debug log, in the form of calls of the function `functionName`.
    void printToCode(Text functionName) const;

    const Ref<List<Ref<SymbolList>>> strips;
    const Text name;
};
