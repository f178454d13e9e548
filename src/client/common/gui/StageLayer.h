#pragma once

#include "runtime/Runtime.h"

class Container;
class VirtualStage;

// What stands above what on the screen. Each layer begins at a marker on the virtual stage and ends at the marker
// of the next one; StageHelper::addChild() puts objects there.
class StageLayer : public Enum {
    CLASS()
public:
    // From the bottom up.
    static Constant<StageLayer> Default, PopupsUnderTopBar, TopBar, PopupsUnderBottomBar, BottomBar, NotchMask, Popup,
        AbovePopup, Notification, GlassPane, AboveAll;

    PROPERTY int priority() const;
    // Its marker, the same one after every restart.
    PROPERTY Ref<Container> sprite();

    // Puts the markers there.
    static void init(Ref<VirtualStage> virtualStage);
    // From the bottom up; null before init().
    static Ref<List<Ref<StageLayer>>> getAllLayers() { return _layers; }
    // Null for the topmost.
    static Ref<StageLayer> getLayerAbove(Ref<StageLayer> layer);
    // Null for any other name.
    static Ref<StageLayer> valueOf(Text name);
    // Empties the layers; the markers stay.
    static void removeAll();

private:
    Ref<Container> _sprite;
    static inline Ref<List<Ref<StageLayer>>> _layers;
};
