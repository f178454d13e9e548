#pragma once

#include "platform/display/DisplayObject.h"

// A hit test that ignores the transparent areas of an object. It can be used as a RaraClip::hitTestCallback.
class AlphaHitTestHelper : public Object {
    CLASS()
public:
    explicit AlphaHitTestHelper(Ref<DisplayObject> displayObject) : _displayObject(displayObject) {}

    PROPERTY Ref<DisplayObject> displayObject() const { return _displayObject; }
    // Returns the object if it draws something at this point of its own coordinates, and null otherwise.
    Ref<DisplayObject> hitTest(Point localPoint) const;

private:
    Ref<DisplayObject> _displayObject;
};
