#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class SymbolId;

// The strips of one mode of a machine, such as "MainGame" or "FreeSpins": for each reel the names of its symbols from
// top to bottom, round and round.
class ReelStripes : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
    RECEIVED Ref<List<Text>> reel0, reel1, reel2, reel3, reel4, reel5, reel6, reel7, reel8, reel9;

    // Null for a reel without a strip; an error outside 0 to 9.
    Ref<List<Text>> getReelSymbols(int reelNumber) const;
    void setReelSymbols(int reelNumber, Ref<List<Text>> symbols);
    // Up to the first reel without symbols.
    int getReelCount() const;
    // Without the empty names.
    Ref<List<Ref<List<Ref<SymbolId>>>>> toSymbolReels() const;

    bool supports(int reelNumber, Ref<SymbolId> symbolId) const;
    // Any of them.
    bool supportsSymbols(int reelNumber, Ref<List<Ref<SymbolId>>> symbolIds) const;
    // 9 and 0 when no reel has it.
    int firstReelWithSymbol(Ref<SymbolId> symbolId, int startIndex = 0) const;
    int lastReelWithSymbol(Ref<SymbolId> symbolId) const;
    int reelsWithSymbolCount(int startReel, Ref<SymbolId> symbolId) const;
};
