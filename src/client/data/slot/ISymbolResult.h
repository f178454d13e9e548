#pragma once

#include "runtime/Runtime.h"

class SymbolId;

// A grid of symbols for the reels to stop on.
class ISymbolResult : public Interface {
    INTERFACE()
    // Top line first.
    virtual Ref<List<Ref<SymbolId>>> getReelSymbols(int reel) = 0;
    virtual Ref<SymbolId> getSymbolId(int reel, int line) = 0;
    virtual int getLineCount() = 0;
};
