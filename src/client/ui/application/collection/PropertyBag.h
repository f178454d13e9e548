#pragma once

#include "common/utils/HashMap.h"

class File;

// Reads and writes the file of a PropertyBag.
class IHasMapReaderWriter : public Interface {
    INTERFACE()
    // Reads the entries from the file. If ignoreFileMissing is true, a file that can't be read counts as empty.
    virtual Ref<HashMap> read(Ref<File> file, bool ignoreFileMissing) = 0;
    virtual void save(Ref<File> file, Ref<HashMap> map) = 0;
};

// Stores the values of a PropertyBag in its file, as one JSON object. Malformed JSON is always an error.
class JsonHasMapReaderWriter : public Object, public virtual IHasMapReaderWriter {
    CLASS()
public:
    Ref<HashMap> read(Ref<File> file, bool ignoreFileMissing) override;
    void save(Ref<File> file, Ref<HashMap> map) override;
};

// Named values that are stored in a file. The file is read when the bag is created, and written after each change.
class PropertyBag : public Object {
    CLASS()
public:
    // Reads and writes the files of all bags that are created from now on.
    static inline Ref<IHasMapReaderWriter> DefaultHasMapReaderWriter;

    explicit PropertyBag(Ref<File> file, bool ignoreFileMissing = true, bool saveOnUpdate = true);
    void read() { _map = readerWriter->read(file, ignoreFileMissing); }
    void save() { readerWriter->save(file, _map); }

    // Returns the value with this name, or the default value if the name is missing. A value of null is returned as
    // null, 0 or false.
    Value getValue(Text key, Value defaultValue = nullptr) { return _map->getValue(key, defaultValue); }
    int getInt(Text key, int defaultValue = 0) { return get(key, defaultValue); }
    // Returns the value as a bool. Every text except the empty one counts as true, even "false".
    bool getBoolean(Text key, bool defaultValue = false) { return get(key, defaultValue); }
    Text getString(Text key, Text defaultValue = nullptr) { return get(key, defaultValue); }
    double getNumber(Text key, double defaultValue = 0) { return get(key, defaultValue); }
    // Returns the values of key0, key1 and so on, up to the first that is missing.
    Ref<Array> getValues(Text key);
    void put(Text key, Value value);
    Ref<Record> toObject();

    Ref<File> file;
    bool ignoreFileMissing;
    bool saveOnUpdate;
    Ref<IHasMapReaderWriter> readerWriter;

private:
    template <class T> T get(const Text& key, const T& defaultValue)
    {
        return _map->containsKey(key) ? _map->getValue(key).to<T>() : defaultValue;
    }

    Ref<HashMap> _map;
};
