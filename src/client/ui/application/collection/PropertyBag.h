#pragma once

#include "common/utils/HashMap.h"

class File;

// How the entries of a PropertyBag stand in its file.
class IHasMapReaderWriter : public Interface {
    INTERFACE()
    // Asked to, it takes a file that can't be read for an empty one.
    virtual Ref<HashMap> read(Ref<File> file, bool ignoreFileMissing) = 0;
    virtual void save(Ref<File> file, Ref<HashMap> map) = 0;
};

// As the members of one JSON object. Malformed text is always an error.
class JsonHasMapReaderWriter : public Object, public virtual IHasMapReaderWriter {
    CLASS()
public:
    Ref<HashMap> read(Ref<File> file, bool ignoreFileMissing) override;
    void save(Ref<File> file, Ref<HashMap> map) override;
};

// Values by name that live in a file: read when the bag is made, and written whole at each change.
class PropertyBag : public Object {
    CLASS()
public:
    // Taken by each new bag.
    static inline Ref<IHasMapReaderWriter> DefaultHasMapReaderWriter;

    explicit PropertyBag(Ref<File> file, bool ignoreFileMissing = true, bool saveOnUpdate = true);
    void read() { _map = readerWriter->read(file, ignoreFileMissing); }
    void save() { readerWriter->save(file, _map); }

    // The default is for a name that isn't there. One that holds null reads as null, 0 or false.
    Value getValue(Text key, Value defaultValue = nullptr) { return _map->getValue(key, defaultValue); }
    int getInt(Text key, int defaultValue = 0) { return get(key, defaultValue); }
    // Every text but the empty one is true, "false" too.
    bool getBoolean(Text key, bool defaultValue = false) { return get(key, defaultValue); }
    Text getString(Text key, Text defaultValue = nullptr) { return get(key, defaultValue); }
    double getNumber(Text key, double defaultValue = 0) { return get(key, defaultValue); }
    // Of key0, key1 and so on, up to the first that isn't there.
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
