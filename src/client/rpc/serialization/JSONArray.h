#pragma once

#include "runtime/Runtime.h"

// Goes through the elements of a list.
class Iterator : public Interface {
    INTERFACE()
    virtual bool hasNext() = 0;
    virtual Value next() = 0;
};

// Goes through the elements that the list had when the iterator was created.
class ArrayIterator : public Object, public virtual Iterator {
    CLASS()
public:
    explicit ArrayIterator(Ref<Array> array) : _array(std::move(array)), _length(_array->size()) {}

    bool hasNext() override { return _index < _length; }
    Value next() override { return _array->valueAt(_index++); }

private:
    Ref<Array> _array;
    int _length;
    int _index = 0;
};

// A JSON array. Its elements are nulls, booleans, numbers, texts, JSONObjects and JSONArrays.
class JSONArray : public Object {
    CLASS()
public:
    virtual int getLength() const = 0;
    // Returns the element at this index, or undefined if the index is outside the array.
    virtual Value itemAt(int index) const = 0;
    virtual void addItem(Value item) = 0;
    virtual void clear() = 0;
    virtual Ref<Iterator> iterator() = 0;
};

// A JSON array that uses the given list itself, not a copy.
class DefaultJSONArray final : public JSONArray {
    CLASS()
public:
    explicit DefaultJSONArray(Ref<Array> array = nullptr) : _array(array ? std::move(array) : make<Array>()) {}

    int getLength() const override { return _array->size(); }
    Value itemAt(int index) const override { return _array->valueAt(index); }
    void addItem(Value item) override { _array->push(std::move(item)); }
    void clear() override { _array->clear(); }
    Ref<Iterator> iterator() override { return make<ArrayIterator>(_array); }

private:
    Ref<Array> _array;
};

// A JSON array that a JSONDecoderObjectPool creates in advance and uses repeatedly.
class LinkedListJSONArray final : public JSONArray {
    CLASS()
public:
    int getLength() const override { return int(_items.size()); }
    Value itemAt(int index) const override
    {
        return index >= 0 && index < getLength() ? _items[size_t(index)] : Value();
    }
    void addItem(Value item) override { _items.push_back(std::move(item)); }
    void clear() override { _items.clear(); }
    Ref<Iterator> iterator() override { return make<ArrayIterator>(make<Array>(_items)); }

private:
    std::vector<Value> _items;
};
