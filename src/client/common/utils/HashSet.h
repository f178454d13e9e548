#pragma once

#include "runtime/Runtime.h"

// A small set that keeps its values in the order in which they were added. It compares them one by one, so use HashSet2
// for large sets.
class HashSet : public Object {
    CLASS()
public:
    explicit HashSet(Ref<HashSet> xset = nullptr);

    void clear() { _items->clear(); }
    Ref<HashSet> clone() { return make<HashSet>(this); }
    bool contains(Value item) const { return _items->contains(item); }
    bool missing(Value item) const { return !contains(item); }
    bool isEmpty() const { return _items->isEmpty(); }
    void add(Value key) { addIfAbsent(key); }
    // Adds the value. Returns false if the set already contains it.
    bool addIfAbsent(Value key);
    void addAll(Ref<HashSet> xset);
    // Adds the text unless it is null or has only white space.
    void addIfNotBlank(Text string);
    void remove(Value key) { _items->remove(key); }

    // Returns the set's own list, not a copy.
    PROPERTY Ref<Array> items() const { return _items; }
    PROPERTY int length() const { return _items->size(); }
    Ref<List<Text>> toStringVector() const;
    // Returns a value that is chosen at random, or null if the set is empty.
    Value randomValue() const;

    // Empties the set at every restart of the application. Returns the set itself.
    Ref<HashSet> clearOnApplicationRestart();

private:
    Ref<Array> _items = make<Array>();
};
