#pragma once

#include "ui/application/layout/VisualAsset.h"

// The place of a machine's bonus game on its main stage: the clip "_bonusGameHolder", which a stage may lack.
class BonusGameComponentHolder : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override { return _holder; }
    PROPERTY Ref<RaraClip> bonusContainer() { return _holder; }
    // Only tells the art, by the client property "_visible".
    PROPERTY void setVisible(bool visible);
    void destroy() override {}

private:
    Ref<RaraClip> _holder;
};
