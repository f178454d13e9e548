/*
 * Turns plain values into wire objects and back. toDynamicDTO picks the wrapper, and lists and
 * maps pass their contents through it again, so nested values are wrapped too. A list wraps its
 * elements when it is created, but a map only when it is written, so later changes to the map
 * still reach the JSON.
 */
#include "rpc/dynamicObjects/DynamicValues.h"

#include "common/utils/HashMap.h"
#include "common/utils/HashSet.h"
#include "rpc/serialization/JSONNesting.h"

Ref<DynamicNull> DynamicNull::getInstance()
{
    static const auto& instance = *new Ref(make<DynamicNull>());
    return instance;
}

DynamicList::DynamicList(Value iterable)
{
    if (iterable.isNull())
        return;
    _elements = make<List<Ref<OrvixRPCObject>>>();
    for (auto value : valuesIn(iterable))
        _elements->push(DynamicDtoUtils::toDynamicDTO(value));
}

Ref<Array> DynamicList::list()
{
    if (_list)
        return _list;
    // Unwrapped on the first call and then kept, so later callers share the same array. A list
    // created from null gives an empty array here, not null.
    _list = make<Array>();
    if (_elements)
        for (auto element : _elements)
            _list->push(ValueHolderUtils::getValue(element));
    return _list;
}

Ref<JSONObject> DynamicMap::toJSONObject()
{
    auto keys = make<List<Text>>();
    auto values = make<List<Ref<OrvixRPCObject>>>();
    for (auto [key, value] : _map->mapDictionary()) {
        keys->push(key.toText());
        values->push(DynamicDtoUtils::toDynamicDTO(value));
    }
    auto json = BaseOrvixRPCObject::toJSONObject();
    json->putArray("keys", asJSONArray(keys));
    json->putArray("values", asJSONArray(values));
    return json;
}

Ref<OrvixRPCObject> DynamicMap::fromJSONObject(Ref<JSONObject> jsonObject)
{
    auto keys = jsonObject->getStringArray("keys");
    auto values = as<Array>(jsonObject->fromRPCArray("values", make<Array>()));
    // A new map, so that reading doesn't change a map passed to the constructor. Keys and values
    // are paired by index.
    _map = make<HashMap>();
    for (int i = 0; i < keys->size(); ++i)
        _map->put((*keys)[i], ValueHolderUtils::getValue((*values)[i]));
    return this;
}

Ref<GenericData> GenericData::add(Text key, Value value)
{
    if (!data)
        data = make<Record>();
    data->set(key, value);
    return this;
}

Ref<JSONObject> GenericData::toJSONObject()
{
    auto json = BaseOrvixRPCObject::toJSONObject();
    // Without members, an empty object is written in place of null.
    if (!data)
        json->putObject("object", make<JSONObject>());
    return json;
}

Ref<OrvixRPCObject> DynamicDtoUtils::toDynamicDTO(Value o)
{
    JSONNesting nesting;
    if (o.isNull())
        return DynamicNull::getInstance();
    if (o.isText())
        return make<DynamicString>(o.toText());
    // Whole numbers that fit an int become integers even if they were calculated as reals: 3.0
    // gives DynamicInteger 3. But 2.5, 3e9 and NaN differ from any int, so they become
    // DynamicNumber.
    if (o.isNumber() && o.toNumber() == o.toInt())
        return make<DynamicInteger>(o.toInt());
    if (o.isNumber())
        return make<DynamicNumber>(o.toNumber());
    if (o.kind() == Value::Kind::Boolean)
        return make<DynamicBoolean>(o.toBoolean());
    if (auto object = o.as<BaseOrvixRPCObject>())
        return object;
    if (auto dictionary = o.as<Dictionary>())
        return make<DynamicMap>(HashMap::fromDictionary(dictionary));
    if (auto map = o.as<HashMap>())
        return make<DynamicMap>(map);
    if (o.as<ListBase>())
        return make<DynamicList>(o);
    if (auto set = o.as<HashSet>())
        return make<DynamicList>(set->items());
    throw Error("Unknown object type " + o.toObject()->classOf().qualifiedName());
}
