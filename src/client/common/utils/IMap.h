#pragma once

#include "runtime/Runtime.h"

// A map that keeps its keys in the order in which they were added.
class IMap : public Interface {
    INTERFACE()
    virtual void clear() = 0;
    // Returns a new map with the contents of the given one.
    virtual Ref<IMap> clone(Ref<IMap> map) = 0;
    virtual bool containsKey(Value key) = 0;
    virtual bool containsValue(Value value) = 0;
    // Returns the value that belongs to this key. Returns the default if the key is missing, but not if its value is
    // null.
    virtual Value getValue(Value key, Value defaultValue = nullptr) = 0;
    virtual bool isEmpty() = 0;
    virtual void put(Value key, Value value) = 0;
    virtual void putAll(Ref<IMap> map) = 0;
    virtual Value remove(Value key, Value defaultValue = nullptr) = 0;
    // Returns the values in a new list, in the order in which their keys were added. keys() returns the keys in the
    // same order.
    virtual Ref<Array> values() = 0;
    virtual Ref<Array> keys() = 0;
    virtual int length() = 0;
    // Returns the map's own data, not a copy.
    virtual Ref<Dictionary> mapDictionary() = 0;
};
