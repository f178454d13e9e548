#pragma once

#include "common/utils/IMap.h"

// The usual map for values of any kind, with functions for keys that hold lists or counters. When a value is replaced,
// its key keeps its place in the order.
//
//     for (auto [key, value] : map->mapDictionary()) ...
class HashMap : public Object, public virtual IMap {
    CLASS()
public:
    explicit HashMap(Ref<IMap> map = nullptr);
    static Ref<HashMap> fromDictionary(Ref<MapBase> dictionary);
    static Ref<HashMap> fromDynamicObject(Ref<MapBase> object) { return fromDictionary(object); }

    void clear() override { _map->clear(); }
    Ref<IMap> clone(Ref<IMap> map) override { return make<HashMap>(map); }
    bool containsKey(Value key) override { return _map->has(key); }
    bool missingKey(Value key) { return !_map->has(key); }
    bool containsValue(Value value) override { return _map->values()->contains(value); }
    Value getValue(Value key, Value defaultValue = nullptr) override { return _map->get(key, defaultValue); }
    bool isEmpty() override { return _map->isEmpty(); }
    void put(Value key, Value value) override { _map->set(key, value); }
    void putAll(Ref<IMap> map) override;
    Value remove(Value key, Value defaultValue = nullptr) override;

    PROPERTY Ref<Array> values() override { return _map->values(); }
    PROPERTY Ref<Array> keys() override { return _map->keys(); }
    PROPERTY int length() override { return _map->size(); }
    PROPERTY int keyCount() { return _map->size(); }
    PROPERTY Ref<Dictionary> mapDictionary() override { return _map; }

    // Empties the map at every restart of the application. Returns the map itself.
    Ref<HashMap> clearOnApplicationRestart();

    // Adds the amount to the number under this key, which is 0 at first, and returns the sum.
    int increment(Value keyForInt, int amount = 1);
    // Adds the value if the key doesn't exist yet. Otherwise returns false and changes nothing.
    bool putIfAbsent(Text key, Value value);

    // A key can hold a list of values. putInArray() creates the list if necessary. getArrayLength() returns -1 if there
    // is no list.
    void putInArray(Value key, Value value);
    void removeFromArray(Value key, Value value);
    Ref<Array> getArray(Value key) { return getValue(key).to<Ref<Array>>(); }
    int getArrayLength(Value key);
    // Appends the values in the list under this key to `valuesArray`, and returns `valuesArray`.
    Ref<Array> getValuesIntoArray(Value key, Ref<Array> valuesArray);

private:
    Ref<Array> arrayFor(const Value& key);

    Ref<Dictionary> _map = make<Dictionary>();
};
