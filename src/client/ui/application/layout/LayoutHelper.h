#pragma once

#include "platform/display/DisplayObject.h"

class LayoutableAsset : public Interface {
    INTERFACE()
    // Its rectangle in its parent measures the asset. Its origin is the upper left corner.
    PROPERTY virtual Ref<DisplayObject> bounds() = 0;
};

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

// Finds out whether the panels of a bar get into each other's way.
class LayoutHelper : public Object {
    CLASS()
public:
    // On the virtual stage.
    static Rectangle getComponentGlobalBounds(Ref<LayoutableAsset> asset);
    // Also when the left one stands right of the other.
    static bool doLeftRightAssetsOverride(Ref<LayoutableAsset> leftAsset, Ref<LayoutableAsset> rightAsset);
    // Those that touch count; how high they stand does not.
    static bool doRectOverrideHorizontally(Rectangle rect1, Rectangle rect2);
};
