#pragma once

#include "rpc/serialization/JSONObject.h"

// Objects and arrays made in advance, for answers of tens of thousands of them. What was read into a pool is empty
// after the next reset, and handed out again: whoever reads takes the values out before.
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

// Reads one JSON value from a text, into new objects or those of a pool. Raises an error that says what was wrong,
// and where.
class JSONDecoder : public Object {
    CLASS()
public:
    // Not strict: the number NaN and a comma before or after all others are allowed, and what follows is ignored.
    void decode(const Text& jsonString, bool strict = true, Ref<JSONDecoderObjectPool> objectPool = nullptr);
    const Value& getValue() const { return _value; }

private:
    Value _value = nullptr;
};
