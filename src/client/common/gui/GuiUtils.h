#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class RaraClip;

// Small helpers for the display tree.
class GuiUtils : public Object {
    CLASS()
public:
    // On the screen: with the scales of all that it stands in.
    static double getRealScaleX(Ref<DisplayObject> displayObject);
    static double getRealScaleY(Ref<DisplayObject> displayObject);
    // The object that manages the clip.
    static Value getViewManager(Ref<RaraClip> clip);
};
