#pragma once

#include "platform/display/DisplayObject.h"

// A part of a screen whose size can be measured.
class LayoutableAsset : public Interface {
    INTERFACE()
    // A display object with the position and size of the asset. Its origin must be its upper left corner.
    PROPERTY virtual Ref<DisplayObject> bounds() = 0;
};

// A LayoutableAsset whose position and size are those of the given display object.
class SimpleLayoutableAsset : public Object, public virtual LayoutableAsset {
    CLASS()
public:
    explicit SimpleLayoutableAsset(Ref<DisplayObject> displayObject) : _bounds(std::move(displayObject)) {}
    static Ref<LayoutableAsset> fromDisplayObject(Ref<DisplayObject> displayObject)
    {
        return make<SimpleLayoutableAsset>(displayObject);
    }

    PROPERTY Ref<DisplayObject> bounds() override { return _bounds; }

private:
    const Ref<DisplayObject> _bounds;
};

// Finds out whether the panels of a bar, such as the top bar, overlap.
class LayoutHelper : public Object {
    CLASS()
public:
    // Returns the asset's bounds in the coordinates of the virtual stage.
    static Rectangle getComponentGlobalBounds(Ref<LayoutableAsset> asset);
    // Returns true if the assets overlap horizontally, or if the left asset is to the right of the other one.
    static bool doLeftRightAssetsOverride(Ref<LayoutableAsset> leftAsset, Ref<LayoutableAsset> rightAsset);
    // Returns whether the rectangles overlap horizontally, or at least touch. Their vertical positions don't matter.
    static bool doRectOverrideHorizontally(Rectangle rect1, Rectangle rect2);
};
