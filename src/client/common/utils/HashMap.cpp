/*
 * Adds counters and lists to a plain dictionary, mostly through getValue() and put(). Functions
 * that need a list get it from arrayFor(), which creates it if necessary; removing from a list and
 * asking for its length leave a missing key missing.
 */
#include "common/utils/HashMap.h"

#include "common/ApplicationRestartSignal.h"

HashMap::HashMap(Ref<IMap> map)
{
    if (map)
        putAll(map);
}

Ref<HashMap> HashMap::fromDictionary(Ref<MapBase> dictionary)
{
    auto map = make<HashMap>();
    for (Value key : dictionary->keyValues())
        map->put(key, dictionary->valueOf(key));
    return map;
}

void HashMap::putAll(Ref<IMap> map)
{
    for (Value key : map->keys())
        put(key, map->getValue(key));
}

Value HashMap::remove(Value key, Value defaultValue)
{
    // The value has to be read first, since it is gone from the map after the next line.
    Value value = _map->get(key, defaultValue);
    _map->remove(key);
    return value;
}

Ref<HashMap> HashMap::clearOnApplicationRestart()
{
    ApplicationRestartSignal::signal()->add(this, &HashMap::clear);
    return this;
}

int HashMap::increment(Value keyForInt, int amount)
{
    // The addition is done in double, which holds the sum of any two ints exactly, so it can't
    // overflow before toInt32() makes an int of it.
    int sum = toInt32(double(getValue(keyForInt).toInt()) + amount);
    put(keyForInt, sum);
    return sum;
}

bool HashMap::putIfAbsent(Text key, Value value)
{
    // Tests the key and not its value, so a key that holds null counts as present.
    if (containsKey(key))
        return false;
    put(key, value);
    return true;
}

Ref<Array> HashMap::arrayFor(const Value& key)
{
    auto array = getValue(key).as<Array>();
    // A value that isn't an Array counts as no list and is replaced by a new one.
    if (!array)
        put(key, array = make<Array>());
    return array;
}

void HashMap::putInArray(Value key, Value value) { arrayFor(key)->push(value); }

void HashMap::removeFromArray(Value key, Value value)
{
    // A list that becomes empty stays under its key, so getArrayLength() then returns 0 and not
    // -1.
    if (auto array = getValue(key).as<Array>())
        array->remove(value);
}

int HashMap::getArrayLength(Value key)
{
    auto array = getValue(key).as<Array>();
    return array ? array->size() : -1;
}

Ref<Array> HashMap::getValuesIntoArray(Value key, Ref<Array> valuesArray)
{
    // For a missing key this also puts an empty list into the map, so the key exists afterwards.
    valuesArray->append(*arrayFor(key));
    return valuesArray;
}
