#pragma once

#include "rpc/serialization/JSONArray.h"
#include "rpc/serialization/LinkedListDictionary.h"

class JSONDecoderObjectPool;
class OrvixRPCObject;

// A JSON object, as it is used in requests, responses and the large data files. The newest key comes first.
//
// The getters convert the value to their type. They return the default if the key is missing. If the key exists but its
// value is null, they return null, 0 or false. Asking for an object or an array raises a TypeError if the value is
// something else.
class JSONObject final : public LinkedListDictionary {
    CLASS()
public:
    static Ref<JSONObject> fromString(const Text& jsonString, Ref<JSONDecoderObjectPool> pool = nullptr);
    Text asString() const;

    void putAny(const Text& key, Value value) { putValue(key, std::move(value)); }
    void putBoolean(const Text& key, bool value) { putValue(key, value); }
    void putInt(const Text& key, int value) { putValue(key, value); }
    void putNumber(const Text& key, double value) { putValue(key, value); }
    void putString(const Text& key, const Text& value) { putValue(key, value); }
    void putObject(const Text& key, Ref<JSONObject> value) { putValue(key, value); }
    void putArray(const Text& key, Ref<JSONArray> value) { putValue(key, value); }

    Value getAny(const Text& key, Value defaultValue = nullptr) const { return getValue(key, defaultValue); }
    bool getBoolean(const Text& key, bool defaultValue = false) const { return get(key, defaultValue); }
    int getInt(const Text& key, int defaultValue = 0) const { return get(key, defaultValue); }
    double getNumber(const Text& key, double defaultValue = 0) const { return get(key, defaultValue); }
    // Returns the number that belongs to this key, or NaN if the key is missing or its value is null.
    double getNumberOrNaN(const Text& key) const { return isNull(key) ? NaN : getNumber(key); }
    Text getString(const Text& key, const Text& defaultValue = nullptr) const { return get(key, defaultValue); }
    Ref<JSONObject> getObject(const Text& key, Ref<JSONObject> defaultValue = nullptr) const
    {
        return get(key, defaultValue);
    }
    Ref<JSONArray> getArray(const Text& key, Ref<JSONArray> defaultValue = nullptr) const
    {
        return get(key, defaultValue);
    }
    Ref<Record> getNativeDynamicObject(const Text& key, Ref<Record> defaultValue = nullptr) const;
    bool isNull(const Text& key) const { return getValue(key).isNull(); }

    // Returns the constant that the value names, or null if the enumeration has no such constant.
    template <class T> Ref<T> getConstant(const Text& key, Ref<T> defaultValue = nullptr) const
    {
        return getEnum(key, T::record().object(), defaultValue).template to<Ref<T>>();
    }
    // Returns the constant that the value names, for an enumeration that is only known at run time, such as one of a
    // script.
    Value getEnum(const Text& key, Ref<Object> enumClass, Value defaultValue = nullptr) const;

    // These functions return the array or object that belongs to this key as a list or map. They return null if the key
    // is missing or its value is null.
    Ref<List<Text>> getStringArray(const Text& key) const { return listOf<Text>(key); }
    Ref<List<int>> getIntArray(const Text& key) const { return listOf<int>(key); }
    Ref<List<double>> getNumberArray(const Text& key) const { return listOf<double>(key); }
    Ref<Map<Text, Text>> getStringDictionary(const Text& jsonKey) const { return mapOf<Text>(jsonKey); }
    Ref<Map<Text, double>> getNumberDictionary(const Text& jsonKey) const { return mapOf<double>(jsonKey); }

    // These functions read wire objects by their type ids (see OrvixRPCObjectRepository.h). They return null if the key
    // is missing or its value is null. An object whose type isn't registered is also null, and is left out of a list.
    Ref<OrvixRPCObject> fromRPCType(const Text& key) const;
    Ref<ListBase> fromRPCArray(const Text& key, Ref<ListBase> vector) const;

    bool missing(const Text& key) const { return !containsKey(key); }
    void clear() { removeAll(); }
    Ref<Record> toNativeDynamicObject() const;
    PROPERTY Ref<LinkedListDictionary> map() { return this; }

private:
    template <class T> T get(const Text& key, const T& defaultValue) const
    {
        auto* value = find(key);
        return value ? value->to<T>() : defaultValue;
    }
    template <class T> Ref<List<T>> listOf(const Text& key) const
    {
        auto array = getArray(key);
        if (!array)
            return nullptr;
        auto list = make<List<T>>();
        for (int i = 0; i < array->getLength(); ++i)
            list->push(array->itemAt(i).to<T>());
        return list;
    }
    template <class T> Ref<Map<Text, T>> mapOf(const Text& key) const
    {
        auto object = getObject(key);
        if (!object)
            return nullptr;
        auto map = make<Map<Text, T>>();
        for (auto* node = object->head(); node; node = node->next)
            map->set(node->key, node->value.to<T>());
        return map;
    }
};

// Converts between JSON and plain objects and lists.
class JSONObjectToNativeConverter : public Object {
    CLASS()
public:
    static Ref<Record> toDynamicObject(Ref<JSONObject> jsonObject);
    static Value toPlainNativeValue(Value object);
    static Ref<Array> toArray(Ref<JSONArray> jsonArray);
    // Converts a plain object to JSON. The elements of an Array in it aren't converted.
    static Ref<JSONObject> toJSON(Ref<Record> dynamicObject);
};

// Reads special structures from JSON.
class JSONUtils : public Object {
    CLASS()
public:
    // Reads an array of arrays of texts, such as the symbols on the reels.
    static Ref<List<Ref<List<Text>>>> parseVectorOfStringVectors(Ref<JSONArray> jsonReels);
};
