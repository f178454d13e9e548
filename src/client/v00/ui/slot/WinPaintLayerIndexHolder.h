#pragma once

#include "ui/application/layout/VisualAsset.h"

class Container;

// Finds the child of the main clip that marks the depth at which wins are painted.
class WinPaintLayerIndexHolder : public Object, public virtual VisualAsset {
    CLASS()
public:
    // The instance for the open room, created by the first call.
    PROPERTY static Ref<WinPaintLayerIndexHolder> sharedInstance();
    // Returns the position of the clip that marks the depth at which wins are painted, among the children of its
    // parent. Returns -1 if the main clip has no such child.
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
