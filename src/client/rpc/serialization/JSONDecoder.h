#pragma once

#include "rpc/serialization/JSONObject.h"

// Creates JSON objects and arrays in advance, because a response can contain tens of thousands of them. reset() empties
// those that were used, so that they can be used again. Their values must be taken out before.
class JSONDecoderObjectPool : public Object {
    CLASS()
public:
    explicit JSONDecoderObjectPool(int initial);
    PROPERTY static Ref<JSONDecoderObjectPool> sharedInstance();

    Ref<JSONObject> newJSONObject() { return _objects.take(_initial); }
    Ref<JSONArray> newJSONArray() { return _arrays.take(_initial); }
    void reset();
    bool isReset() const { return _objects.used == 0 && _arrays.used == 0; }

private:
    template <class T> struct Table {
        std::vector<Ref<T>> items;
        size_t used = 0;

        void grow(int initial);
        const Ref<T>& take(int initial)
        {
            if (used == items.size())
                grow(initial);
            return items[used++];
        }
        void reset();
        void visitReferences(ReferenceVisitor& visitor) { visitor.visit(items); }
    };

    int _initial;
    Table<JSONObject> _objects;
    Table<LinkedListJSONArray> _arrays;
};

// Reads a JSON value from a text, into new objects or into those of a pool. Throws an error that says what is wrong,
// and where.
class JSONDecoder : public Object {
    CLASS()
public:
    // If `strict` is false, small mistakes are accepted, such as the number NaN or a comma after the last element, and
    // text after the value is ignored.
    void decode(const Text& jsonString, bool strict = true, Ref<JSONDecoderObjectPool> objectPool = nullptr);
    const Value& getValue() const { return _value; }

private:
    Value _value = nullptr;
};
