#pragma once

#include "common/gui/Destroyable.h"

class ReelSymbol;
class ResultStrip;

// Says where a new symbol on a moving reel comes from: from the reel's strip (MODEL), or from the result of the spin
// (RESULT).
class ReelViewConstants : public Object {
    CLASS()
public:
    static constexpr int MODEL = 0;
    static constexpr int RESULT = 1;
};

// Receives each symbol that is added to a moving reel, and can modify it.
class IReelSymbolDecorator : public virtual Destroyable {
    INTERFACE()
    // Modifies the symbol. `symbolSource` is one of ReelViewConstants. `resultStrip` is null until the reel begins to
    // stop.
    virtual void decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip) = 0;
    // The decorator's id, with which it can be removed from the reels.
    virtual Text id() = 0;
};
