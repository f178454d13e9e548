#pragma once

#include "common/utils/IMap.h"

// The map of the whole program for values of any kind, with helpers for keys that hold lists and counters.
// Replacing a value keeps the place of its key.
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

    // For what must not outlive a run of the application; gives the map itself.
    Ref<HashMap> clearOnApplicationRestart();

    // Counts up from 0 and gives the sum.
    int increment(Value keyForInt, int amount = 1);
    // Answers whether the key was absent.
    bool putIfAbsent(Text key, Value value);

    // A key can hold a list. Putting makes it where there is none; -1 is the length of none.
    void putInArray(Value key, Value value);
    void removeFromArray(Value key, Value value);
    Ref<Array> getArray(Value key) { return getValue(key).to<Ref<Array>>(); }
    int getArrayLength(Value key);
    // Appends what the key holds, and gives back the given list.
    Ref<Array> getValuesIntoArray(Value key, Ref<Array> valuesArray);

private:
    Ref<Array> arrayFor(const Value& key);

    Ref<Dictionary> _map = make<Dictionary>();
};
