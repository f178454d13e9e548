/*
 * Converts JSON objects to and from text, plain records and lists, and reads enumeration constants
 * and wire objects out of them. toDynamicObject(), toPlainNativeValue() and toArray() call each
 * other to copy a whole JSON tree. The opposite direction starts at toJSON() and alternates
 * between toJSONObject() and toJSONValue() for nested maps. Wire objects are left to
 * OrvixRPCObjectRepository.
 */
#include "rpc/serialization/JSONObject.h"

#include "common/utils/HashMap.h"
#include "rpc/serialization/JSONDecoder.h"
#include "rpc/serialization/JSONEncoder.h"
#include "rpc/serialization/JSONNesting.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"

Ref<JSONObject> JSONObject::fromString(const Text& jsonString, Ref<JSONDecoderObjectPool> pool)
{
    auto decoder = make<JSONDecoder>();
    decoder->decode(jsonString, true, pool);
    // With a pool, the result is one of the pool's own objects, and the pool's next reset()
    // empties it.
    return decoder->getValue().to<Ref<JSONObject>>();
}

Text JSONObject::asString() const
{
    auto encoder = make<JSONEncoder>();
    encoder->encode(Ref(const_cast<JSONObject*>(this)));
    return encoder->getString();
}

Ref<Record> JSONObject::getNativeDynamicObject(const Text& key, Ref<Record> defaultValue) const
{
    return containsKey(key) ? JSONObjectToNativeConverter::toDynamicObject(getObject(key)) : defaultValue;
}

Value JSONObject::getEnum(const Text& key, Ref<Object> enumClass, Value defaultValue) const
{
    auto* stored = find(key);
    if (!stored)
        return defaultValue;
    Text name = stored->to<Text>();
    if (auto compiled = as<Class>(enumClass)) {
        for (auto constant : compiled->constants())
            if (auto* candidate = static_cast<Enum*>(constant()); candidate->name() == name)
                return Ref(candidate);
        // A name that matches no constant may still be that of a static member. If it isn't, the
        // result is null and not the default, because the key does exist.
        auto* member = name.isNull() ? nullptr : compiled->find(name);
        return member && member->isStatic ? compiled->getStatic(name) : nullptr;
    }
    // Other classes must offer getStaticField by reflection. Without it the name can't be looked
    // up, and the default is returned although the key exists.
    if (!enumClass || !enumClass->hasReflectedProperty("getStaticField"))
        return defaultValue;
    try {
        const Value field = name;
        return enumClass->getReflectedProperty("getStaticField").to<Ref<Callable>>()->call({&field, 1});
    } catch (const Error&) {
        return nullptr;
    }
}

Ref<OrvixRPCObject> JSONObject::fromRPCType(const Text& key) const
{
    auto json = getObject(key);
    auto object = json ? OrvixRPCObjectRepository::fromJSONObject(json) : nullptr;
    // Null can also mean that a listener has stopped the reading, so a caller can't tell these
    // cases apart.
    return object == OrvixRPCObjectRepository::UNKNOWN_RPC_OBJECT() ? nullptr : object;
}

Ref<ListBase> JSONObject::fromRPCArray(const Text& key, Ref<ListBase> vector) const
{
    // The objects are added behind those that the vector already contains. If there is no array,
    // the result is null and the vector stays unchanged.
    auto array = getArray(key);
    return array ? OrvixRPCObjectRepository::fromJSONArray(vector, array) : nullptr;
}

Ref<Record> JSONObject::toNativeDynamicObject() const
{
    return JSONObjectToNativeConverter::toDynamicObject(const_cast<JSONObject*>(this));
}

Ref<Record> JSONObjectToNativeConverter::toDynamicObject(Ref<JSONObject> jsonObject)
{
    if (!jsonObject)
        return nullptr;
    auto record = make<Record>();
    for (auto* node = jsonObject->head(); node; node = node->next)
        record->set(node->key, toPlainNativeValue(node->value));
    return record;
}

Value JSONObjectToNativeConverter::toPlainNativeValue(Value object)
{
    if (auto json = object.as<JSONObject>())
        return toDynamicObject(json);
    if (auto array = object.as<JSONArray>())
        return toArray(array);
    return object;
}

Ref<Array> JSONObjectToNativeConverter::toArray(Ref<JSONArray> jsonArray)
{
    if (!jsonArray)
        return nullptr;
    auto array = make<Array>();
    for (int i = 0; i < jsonArray->getLength(); ++i)
        array->push(toPlainNativeValue(jsonArray->itemAt(i)));
    return array;
}

static Value toJSONValue(const Value& value);

static Ref<JSONObject> toJSONObject(const MapBase& map)
{
    // Counts the maps that are being converted at this moment. A map that contains itself would
    // otherwise recurse until the stack is full.
    JSONNesting nesting;
    auto json = make<JSONObject>();
    for (auto key : map.keyValues())
        json->putAny(key.toText(), toJSONValue(map.valueOf(key)));
    return json;
}

static Value toJSONValue(const Value& value)
{
    if (!value.isObject())
        return value;
    // An Array is also a ListBase, so it must be tested first. Other lists are copied into an
    // Array, because that is what DefaultJSONArray is made from here.
    if (auto array = value.as<Array>())
        return make<DefaultJSONArray>(array);
    if (auto list = value.as<ListBase>()) {
        auto elements = make<Array>();
        for (int i = 0; i < list->size(); ++i)
            elements->push(list->valueAt(i));
        return make<DefaultJSONArray>(elements);
    }
    if (auto map = value.as<HashMap>())
        return toJSONObject(*map->mapDictionary());
    return toJSONObject(*value.to<Ref<MapBase>>());
}

Ref<JSONObject> JSONObjectToNativeConverter::toJSON(Ref<Record> dynamicObject)
{
    // Null becomes an empty JSON object, whereas toDynamicObject() returns null for null.
    return dynamicObject ? toJSONObject(*dynamicObject) : make<JSONObject>();
}

Ref<List<Ref<List<Text>>>> JSONUtils::parseVectorOfStringVectors(Ref<JSONArray> jsonReels)
{
    auto reels = make<List<Ref<List<Text>>>>();
    // The rows may differ in length: [["A","B"],["C"]] gives a list of two names and a list of
    // one.
    for (int i = 0; i < jsonReels->getLength(); ++i) {
        auto row = jsonReels->itemAt(i).to<Ref<JSONArray>>();
        auto names = make<List<Text>>();
        for (int j = 0; j < row->getLength(); ++j)
            names->push(row->itemAt(j).to<Text>());
        reels->push(names);
    }
    return reels;
}
