#pragma once

#include "runtime/Runtime.h"

// Small facts that outlive the process. Each write is on the disk before it returns, and a torn file never
// costs the earlier values. A value reads back in its own kind: number, text, boolean, list or record.
class LocalStore : public Object {
    CLASS()
public:
    // The store of that name; nothing is read before it is first asked for something.
    static Ref<LocalStore> open(Text name);

    Value get(Text key);
    void set(Text key, Value value);
    bool has(Text key);
    void remove(Text key);
    void clear();
    Ref<List<Text>> keys();

private:
    explicit LocalStore(Text name) : _name(std::move(name)) {}
    void load();
    void save();

    Text _name;
    Ref<Record> _values;
};
