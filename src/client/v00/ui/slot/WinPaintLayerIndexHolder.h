#pragma once

#include "ui/application/layout/VisualAsset.h"

class Container;

// The child of the main clip that marks the depth at which wins are painted.
class WinPaintLayerIndexHolder : public Object, public virtual VisualAsset {
    CLASS()
public:
    // That of the open room; made when it is first asked for.
    PROPERTY static Ref<WinPaintLayerIndexHolder> sharedInstance();
    // -1 when the art has no marker.
    static int getLayerIndex_() { return sharedInstance()->getLayerIndex(); }
    int getLayerIndex() const;

    void processClip(Ref<RaraClip> mainClip) override;
    PROPERTY Ref<RaraClip> component() override { return _component; }
    PROPERTY Ref<Container> holder() const;
    void destroy() override;

private:
    static inline Ref<WinPaintLayerIndexHolder> _sharedInstance;
    Ref<RaraClip> _component;
};
