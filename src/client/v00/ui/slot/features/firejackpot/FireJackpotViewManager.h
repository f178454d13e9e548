#pragma once

#include "ui/application/layout/VisualAsset.h"

class FireJackpotView;

// The views of the room's fire jackpots.
// Not built yet: the views.
class FireJackpotViewManager : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip>) override {}
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override {}
    // Null when there is none.
    Ref<FireJackpotView> findJackpotViewById(double) { return nullptr; }
};
