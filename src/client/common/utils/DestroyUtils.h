#pragma once

#include "common/gui/Destroyable.h"

class Container;

// Destroys objects of any kind. destroy() returns null, so that the same line can clear the field:
//
//     _reels = DestroyUtils::destroy(_reels);
class DestroyUtils : public Object {
    CLASS()
public:
    // Destroys the object and returns null. Does nothing for null, false, 0 and "". Outside production, throws an error
    // if it doesn't know how to destroy the object.
    static std::nullptr_t destroy(Value object);
    // Destroys each value of a list or map.
    static std::nullptr_t destroyAll(Value collection);
    // Destroys the object, and ignores all errors.
    static void destroySafely(Value object);
    // Destroys the object. In production, errors that it throws are ignored.
    static void destroyDestroyable(Ref<Destroyable> object);
    // Removes all children of the container, and the container from its parent. Doesn't destroy the children.
    static void removeAllAndFromParent(Ref<Container> container);
    static void destroyDictionaryValues(Ref<MapBase> dictionary);
};
