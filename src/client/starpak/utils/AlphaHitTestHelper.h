#pragma once

#include "platform/display/DisplayObject.h"

// Finds an object only where it draws something. Fit for RaraClip::hitTestCallback.
class AlphaHitTestHelper : public Object {
    CLASS()
public:
    explicit AlphaHitTestHelper(Ref<DisplayObject> displayObject) : _displayObject(displayObject) {}

    PROPERTY Ref<DisplayObject> displayObject() const { return _displayObject; }
    // The object or null, for a point in its own coordinates.
    Ref<DisplayObject> hitTest(Point localPoint) const;

private:
    Ref<DisplayObject> _displayObject;
};
