#pragma once

#include "runtime/Runtime.h"

// A set that finds its values quickly, even if it is large.
class HashSet2 : public Object {
    CLASS()
public:
    static Ref<HashSet2> values(Rest items);

    void add(Value item) { _items->set(item, true); }
    void addAll(Ref<HashSet2> aSet) { addItems(aSet->items()); }
    // Adds the values of any list or map.
    void addItems(Value items);
    bool contains(Value item) const { return _items->has(item); }
    bool missing(Value item) const { return !contains(item); }
    void remove(Value key) { _items->remove(key); }
    void clear() { _items->clear(); }
    PROPERTY int length() const { return _items->size(); }
    bool isEmpty() const { return _items->isEmpty(); }

    // Returns the values of the set in a new list.
    PROPERTY Ref<Array> items() const { return _items->keys(); }
    // Appends the values to the given list, and returns that list.
    Ref<ListBase> toVector(Ref<ListBase> vector) const;
    Text toString() const override;

    // Empties the set at every restart of the application. Returns the set itself.
    Ref<HashSet2> clearOnApplicationRestart();

private:
    Ref<Map<Value, bool>> _items = make<Map<Value, bool>>();
};
