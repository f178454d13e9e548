#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class SymbolId;

// The symbols on all reels for one mode of a slot machine, such as "MainGame" or "FreeSpins". Each list contains the
// names from top to bottom, and the reel starts again at its end.
class ReelStripes : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Ref<List<Text>> reel0, reel1, reel2, reel3, reel4, reel5, reel6, reel7, reel8, reel9;

    // Returns the symbols of this reel, or null if it has none. Throws an error if the number is not between 0 and 9.
    Ref<List<Text>> getReelSymbols(int reelNumber) const;
    void setReelSymbols(int reelNumber, Ref<List<Text>> symbols);
    // Counts the reels before the first one without symbols.
    int getReelCount() const;
    // Returns the symbols of all reels. Leaves out empty names.
    Ref<List<Ref<List<Ref<SymbolId>>>>> toSymbolReels() const;

    bool supports(int reelNumber, Ref<SymbolId> symbolId) const;
    // Whether the reel contains any of these symbols.
    bool supportsSymbols(int reelNumber, Ref<List<Ref<SymbolId>>> symbolIds) const;
    // These functions return the number of the first or last reel that contains the symbol. If no reel contains it,
    // they return 9 and 0.
    int firstReelWithSymbol(Ref<SymbolId> symbolId, int startIndex = 0) const;
    int lastReelWithSymbol(Ref<SymbolId> symbolId) const;
    int reelsWithSymbolCount(int startReel, Ref<SymbolId> symbolId) const;
};
