#pragma once

#include "common/gui/Destroyable.h"

class ReelSymbol;
class ResultStrip;

// Where a symbol on a moving reel came from.
class ReelViewConstants : public Object {
    CLASS()
public:
    static constexpr int MODEL = 0;
    static constexpr int RESULT = 1;
};

// Is handed each symbol that comes onto a moving reel, and may add to it.
class IReelSymbolDecorator : public virtual Destroyable {
    INTERFACE()
    // The result strip is null while the reel spins freely.
    virtual void decorate(Ref<ReelSymbol> reelSymbol, int symbolSource, Ref<ResultStrip> resultStrip) = 0;
    // By which it is removed again.
    virtual Text id() = 0;
};
