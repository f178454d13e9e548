#pragma once

#include "common/gui/Destroyable.h"

class Container;

// Disposes of whatever the program holds. Every call gives null, so that it also clears the field:
//
//     _reels = DestroyUtils::destroy(_reels);
class DestroyUtils : public Object {
    CLASS()
public:
    // Nothing for null, false, 0 and "". Outside production, what nobody knows how to destroy is an error.
    static std::nullptr_t destroy(Value object);
    // Each value of a list or map.
    static std::nullptr_t destroyAll(Value collection);
    // Whatever goes wrong.
    static void destroySafely(Value object);
    // An error of the object itself passes only outside production.
    static void destroyDestroyable(Ref<Destroyable> object);
    // The children stay as they are.
    static void removeAllAndFromParent(Ref<Container> container);
    static void destroyDictionaryValues(Ref<MapBase> dictionary);
};
