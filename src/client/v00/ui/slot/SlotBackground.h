/*
 * Declares a visual asset that holds one clip from processClip() until destroy(), and returns null
 * for it outside that time.
 */
#pragma once

#include "ui/application/layout/VisualAsset.h"

class Container;

// The picture behind the machine. It ignores touches.
class SlotBackground : public Object, public virtual VisualAsset {
    CLASS()
public:
    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY Ref<Container> holder() const;
    void destroy() override { _component = nullptr; }

private:
    Ref<RaraClip> _component;
};
