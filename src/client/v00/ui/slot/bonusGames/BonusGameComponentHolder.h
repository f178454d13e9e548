#pragma once

#include "ui/application/layout/VisualAsset.h"

// The place of a machine's bonus game on its main stage.
// Not built yet: finding and showing it.
class BonusGameComponentHolder : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip>) override {}
    PROPERTY Ref<RaraClip> component() override { return nullptr; }
    void destroy() override {}
    PROPERTY void setVisible(bool) {}
};
