#pragma once

#include "runtime/Runtime.h"

// A set of any size: it finds a member at once.
class HashSet2 : public Object {
    CLASS()
public:
    static Ref<HashSet2> values(Rest items);

    void add(Value item) { _items->set(item, true); }
    void addAll(Ref<HashSet2> aSet) { addItems(aSet->items()); }
    // The values of any list or map.
    void addItems(Value items);
    bool contains(Value item) const { return _items->has(item); }
    bool missing(Value item) const { return !contains(item); }
    void remove(Value key) { _items->remove(key); }
    void clear() { _items->clear(); }
    PROPERTY int length() const { return _items->size(); }
    bool isEmpty() const { return _items->isEmpty(); }

    // A new list.
    PROPERTY Ref<Array> items() const { return _items->keys(); }
    // Appends the members, and gives back the given list.
    Ref<ListBase> toVector(Ref<ListBase> vector) const;
    Text toString() const override;

    // For what must not outlive a run of the application; gives the set itself.
    Ref<HashSet2> clearOnApplicationRestart();

private:
    Ref<Map<Value, bool>> _items = make<Map<Value, bool>>();
};
