#pragma once

#include "runtime/Geometry.h"
#include "starpak/definition/IRaraPakMediaDefinition.h"

class PakConstantPool;
class RaraPakVersion;

// Reads the bytes of a package. If they are damaged, it throws an error that names the record.
class RaraPakInputStream : public Object {
    CLASS()
public:
    // Creates a stream that starts at the first byte. The bytes are not copied.
    explicit RaraPakInputStream(Ref<Bytes> byteArray) : _bytes(std::move(byteArray)) {}

    int readByte() { return int8_t(*take(1)); }
    int readShort();
    int readInt();
    double readDouble();
    bool readBoolean() { return *take(1) != 0; }
    // Reads a text, which begins with its length. The functions below read bytes and lists, which begin with their
    // length, too.
    Text readString();
    Ref<Bytes> readByteArray();
    Ref<List<int>> readIntegerArray();
    Ref<List<double>> readNumberArray();
    Ref<List<Text>> readStringArray();
    // Reads a text that may be missing. A flag comes first. If it isn't set, there is no text, and the result is null.
    // The functions below read other values in the same way.
    Text readOptionalString() { return readBoolean() ? readString() : Text(); }
    int readOptionalInt(int defaultValue) { return readBoolean() ? readInt() : defaultValue; }
    double readOptionalDouble(double defaultValue) { return readBoolean() ? readDouble() : defaultValue; }
    Ref<List<Text>> readOptionalStringArray() { return readBoolean() ? readStringArray() : nullptr; }

    Matrix readMatrix();
    UNLISTED std::optional<Matrix> readOptionalMatrix();
    // Reads a length in pixels, which is stored in twentieths of a pixel.
    double readTwips() { return readInt() / 20.0; }
    Rectangle readRectangle();
    UNLISTED std::optional<Rectangle> readOptionalRectangle();
    // Reads a value of any type. The type is stored before the value.
    Value readTypedObject();
    // Reads a text, which is stored in the constant pool if the package has one.
    Text readConstantString();
    Text readConstantOptionalString() { return readBoolean() ? readConstantString() : Text(); }

    // Reads one record. If its kind is unknown, the record is skipped, and the result is null. With `async`, a clip is
    // only read up to its timeline, and the caller must read the rest. With `useSingleton`, the next record of the same
    // kind may be read into the same object.
    Ref<IRaraPakSerializationObject> readStreamer(bool async = false, bool useSingleton = false);
    Ref<IRaraPakSerializationObject> readOptionalStreamer() { return readBoolean() ? readStreamer() : nullptr; }
    // Reads a list of records. Those of unknown kinds are left out.
    Ref<List<Ref<IRaraPakSerializationObject>>> readStreamers();
    // Reads one record of the type T, and throws an error if the package contains another type. readRecords() reads a
    // list of such records.
    template <class T> Ref<T> readRecord(bool async = false) { return checked<T>(readStreamer(async)); }
    template <class T> Ref<List<Ref<T>>> readRecords();

    // Skips the bytes of a record that haven't been read.
    void finalizeStreamRead(int bytesAvailableOnStart, int tagLength);

    // Reads the number of items in a list. Throws an error if the rest of the package is too short for them, before any
    // memory is reserved.
    int readCount(int leastBytesEach);
    // Adds to the number of objects in the frames of all clips. Throws an error if there are too many, because a small
    // damaged file could otherwise use up the memory.
    UNLISTED void countLayers(int layers);

    PROPERTY Ref<RaraPakVersion> version() const { return _version; }
    // Sets the version of the package's format. Must be called once, before any record is read.
    PROPERTY void setVersion(Ref<RaraPakVersion> version);
    PROPERTY bool supportsTagLength() const { return _major >= 5; }
    UNLISTED int major() const { return _major; }
    PROPERTY int bytesAvailable() const;
    PROPERTY int position() const { return int(_position); }
    PROPERTY Ref<PakConstantPool> constantPool() const { return _constantPool; }
    PROPERTY void setConstantPool(Ref<PakConstantPool> pool) { _constantPool = std::move(pool); }
    // The definitions that have been read so far. If two have the same id, the later one is kept.
    PROPERTY Ref<Map<int, Ref<IRaraPakMediaDefinition>>> definitionsById() const { return _definitionsById; }

private:
    // How deep records may be nested. Real packages have only a few dozen levels, and each level needs some space on
    // the stack.
    static constexpr int MOST_NESTING = 200;

    struct Nesting {
        explicit Nesting(RaraPakInputStream& stream);
        ~Nesting() { --depth; }
        int& depth;
    };

    const uint8_t* take(int count)
    {
        auto& data = _bytes->data;
        if (count < 0 || _position > data.size() || size_t(count) > data.size() - _position) [[unlikely]]
            raiseEnd(count);
        const uint8_t* at = data.data() + _position;
        _position += size_t(count);
        return at;
    }
    [[noreturn]] void raiseEnd(int count) const;
    [[noreturn]] static void raiseKind(Ref<IRaraPakSerializationObject> record, const Class& wanted);
    template <class T> static Ref<T> checked(Ref<IRaraPakSerializationObject> record)
    {
        auto found = as<T>(record);
        if (record && !found)
            raiseKind(record, T::record());
        return found;
    }
    Error failure(int tagId, RaraPakTagId* row, const std::exception& cause) const;

    Ref<Bytes> _bytes;
    size_t _position = 0;
    Ref<RaraPakVersion> _version;
    int _major = 0;
    Ref<PakConstantPool> _constantPool;
    Ref<Map<int, Ref<IRaraPakMediaDefinition>>> _definitionsById = make<Map<int, Ref<IRaraPakMediaDefinition>>>();
    int _depth = 0;
    int _layers = 0;
};

template <class T> Ref<List<Ref<T>>> RaraPakInputStream::readRecords()
{
    int count = readCount(4);
    auto records = make<List<Ref<T>>>();
    records->items().reserve(size_t(count));
    for (int i = 0; i < count; ++i)
        if (auto record = readRecord<T>())
            records->push(std::move(record));
    return records;
}
