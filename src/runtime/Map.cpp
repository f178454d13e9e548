/*
 * Collects the keys of a map or list in an array, in which valuesIn() then replaces each key by
 * its value.
 */
#include "runtime/Map.h"

Ref<Array> keysIn(const Value& collection)
{
    if (auto map = collection.as<MapBase>())
        return map->keyValues();
    auto keys = make<Array>();
    if (auto list = collection.as<ListBase>())
        for (int i = 0; i < list->size(); ++i)
            keys->push(i);
    return keys;
}

Ref<Array> valuesIn(const Value& collection)
{
    auto values = keysIn(collection);
    auto map = collection.as<MapBase>();
    auto list = collection.as<ListBase>();
    // For any other value both pointers are null, but there are no keys then, so neither is used.
    for (Value& item : values->items())
        item = map ? map->valueOf(item) : list->valueAt(item.toInt());
    return values;
}
