#pragma once

#include "runtime/Runtime.h"

class Container;
class VirtualStage;

// The layers of the virtual stage, which determine what covers what. Each layer begins at a marker among the children
// of the virtual stage, and ends at the marker of the next layer. StageHelper::addChild() adds objects to a layer.
class StageLayer : public Enum {
    CLASS()
public:
    // The layers, ordered from bottom to top.
    static Constant<StageLayer> Default, PopupsUnderTopBar, TopBar, PopupsUnderBottomBar, BottomBar, NotchMask, Popup,
        AbovePopup, Notification, GlassPane, AboveAll;

    PROPERTY int priority() const;
    // The marker at which this layer begins. It is kept through restarts.
    PROPERTY Ref<Container> sprite();

    // Adds the markers at which the layers begin to the virtual stage.
    static void init(Ref<VirtualStage> virtualStage);
    // Returns the layers, ordered from bottom to top, or null before init().
    static Ref<List<Ref<StageLayer>>> getAllLayers() { return _layers; }
    // Returns the layer directly above this one, or null for the topmost layer.
    static Ref<StageLayer> getLayerAbove(Ref<StageLayer> layer);
    // Returns the layer with this name, or null if there is none.
    static Ref<StageLayer> valueOf(Text name);
    // Removes everything from all layers. Their markers stay on the virtual stage.
    static void removeAll();

private:
    Ref<Container> _sprite;
    static inline Ref<List<Ref<StageLayer>>> _layers;
};
