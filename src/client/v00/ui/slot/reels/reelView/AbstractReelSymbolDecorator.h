#pragma once

#include "v00/ui/slot/reels/reelView/ReelSymbolDecorator.h"

// The base class for the decorators of machines and scripts, which modify the symbols on a moving reel. It does nothing
// itself.
class AbstractReelSymbolDecorator : public Object, public virtual IReelSymbolDecorator {
    CLASS(scriptable)
public:
    void decorate(Ref<ReelSymbol>, int, Ref<ResultStrip>) override {}
    PROPERTY Text id() override { return ""; }
    void destroy() override {}
};
