#pragma once

#include "runtime/Runtime.h"

class SymbolId;

// The symbols at which the reels shall stop.
class ISymbolResult : public Interface {
    INTERFACE()
    // Returns the visible symbols of a reel, starting with the one at the top.
    virtual Ref<List<Ref<SymbolId>>> getReelSymbols(int reel) = 0;
    virtual Ref<SymbolId> getSymbolId(int reel, int line) = 0;
    virtual int getLineCount() = 0;
};
