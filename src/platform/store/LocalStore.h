#pragma once

#include "runtime/Runtime.h"

// Small facts that outlive the process. Each write is on the disk before it returns, and a torn file never
// costs the earlier values. A value reads back in its own kind: number, text, boolean, list or record. What is
// read or written is a copy: changing it changes nothing here.
class LocalStore : public Object {
    CLASS()
public:
    // The store of that name and path; nothing is read before it is first asked for something. All who open it
    // share it.
    static Ref<LocalStore> open(Text name, Text path = "/");

    Value get(Text key);
    // Null removes the key.
    void set(Text key, Value value);
    bool has(Text key);
    void remove(Text key);
    // Here and on the disk.
    void clear();
    Ref<List<Text>> keys();
    // Read anew when it is next asked for something.
    void close() { _values = nullptr; }

private:
    explicit LocalStore(Text file) : _file(std::move(file)) {}
    void load();
    void save();

    Text _file;
    Ref<Record> _values;
    // How often it was saved. Even and odd ones stand in two files: the last but one is always whole.
    int _version = 0;
    // False after a write that failed.
    bool _isSaved = true;
};
