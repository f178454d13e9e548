#pragma once

#include "ui/application/layout/VisualAsset.h"

// The clip "_bonusGameHolder" on the main stage, in which a machine's bonus game is displayed. The stage may not have
// it.
class BonusGameComponentHolder : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override { return _holder; }
    PROPERTY Ref<RaraClip> bonusContainer() { return _holder; }
    // Shows or hides the clip by setting its property "_visible", to which the art responds.
    PROPERTY void setVisible(bool visible);
    void destroy() override {}

private:
    Ref<RaraClip> _holder;
};
