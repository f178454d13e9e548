#pragma once

#include "runtime/Runtime.h"

// A map that keeps its keys in the order in which they were first put.
class IMap : public Interface {
    INTERFACE()
    virtual void clear() = 0;
    // A new map with what the given one holds.
    virtual Ref<IMap> clone(Ref<IMap> map) = 0;
    virtual bool containsKey(Value key) = 0;
    virtual bool containsValue(Value value) = 0;
    // A stored null is found; the default is for a missing key.
    virtual Value getValue(Value key, Value defaultValue = nullptr) = 0;
    virtual bool isEmpty() = 0;
    virtual void put(Value key, Value value) = 0;
    virtual void putAll(Ref<IMap> map) = 0;
    virtual Value remove(Value key, Value defaultValue = nullptr) = 0;
    // New lists, in the order of the keys.
    virtual Ref<Array> values() = 0;
    virtual Ref<Array> keys() = 0;
    virtual int length() = 0;
    // The table itself.
    virtual Ref<Dictionary> mapDictionary() = 0;
};
