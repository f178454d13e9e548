#pragma once

#include "runtime/Runtime.h"

// A small set that keeps its members in the order in which they came. Each operation looks through them one
// by one: a large set is a HashSet2.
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
    // Answers whether it was absent.
    bool addIfAbsent(Value key);
    void addAll(Ref<HashSet> xset);
    // Not a null text, nor one of white space only.
    void addIfNotBlank(Text string);
    void remove(Value key) { _items->remove(key); }

    // The members themselves, not a copy.
    PROPERTY Ref<Array> items() const { return _items; }
    PROPERTY int length() const { return _items->size(); }
    Ref<List<Text>> toStringVector() const;
    // Null when there is none.
    Value randomValue() const;

    // For what must not outlive a run of the application; gives the set itself.
    Ref<HashSet> clearOnApplicationRestart();

private:
    Ref<Array> _items = make<Array>();
};
