#pragma once

#include "runtime/Runtime.h"

// Stores small values on the device. Each write is on the disk before the function returns, and a damaged file never
// destroys earlier values. Values keep their type: number, text, boolean, list or record. They are copied when they are
// read or written, so changing them elsewhere has no effect here.
class LocalStore : public Object {
    CLASS()
public:
    // Returns the store with this name and path, which all callers share. Its file is only read when a value is needed.
    static Ref<LocalStore> open(Text name, Text path = "/");

    Value get(Text key);
    // Stores the value under this key. Null removes the key.
    void set(Text key, Value value);
    bool has(Text key);
    void remove(Text key);
    // Removes all values, also from the disk.
    void clear();
    Ref<List<Text>> keys();
    // Releases the values in memory. The file is read again when a value is next needed.
    void close() { _values = nullptr; }

private:
    explicit LocalStore(Text file) : _file(std::move(file)) {}
    void load();
    void save();

    Text _file;
    Ref<Record> _values;
    // Counts the writes. Even and odd ones use different files, so that the file of the previous write is always
    // complete.
    int _version = 0;
    // False if the last write has failed.
    bool _isSaved = true;
};
