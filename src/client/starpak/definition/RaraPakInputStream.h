#pragma once

#include "runtime/Geometry.h"
#include "starpak/definition/IRaraPakMediaDefinition.h"

class PakConstantPool;
class RaraPakVersion;

// Reads the bytes of a package, whatever they are: what can't be right raises an error that names the record.
class RaraPakInputStream : public Object {
    CLASS()
public:
    // Reads from the first byte on. The bytes stay the caller's.
    explicit RaraPakInputStream(Ref<Bytes> byteArray) : _bytes(std::move(byteArray)) {}

    int readByte() { return int8_t(*take(1)); }
    int readShort();
    int readInt();
    double readDouble();
    bool readBoolean() { return *take(1) != 0; }
    // By the number of its bytes, then those.
    Text readString();
    Ref<Bytes> readByteArray();
    Ref<List<int>> readIntegerArray();
    Ref<List<double>> readNumberArray();
    Ref<List<Text>> readStringArray();
    // Null, or what is given, when the flag before the value is not set.
    Text readOptionalString() { return readBoolean() ? readString() : Text(); }
    int readOptionalInt(int defaultValue) { return readBoolean() ? readInt() : defaultValue; }
    double readOptionalDouble(double defaultValue) { return readBoolean() ? readDouble() : defaultValue; }
    Ref<List<Text>> readOptionalStringArray() { return readBoolean() ? readStringArray() : nullptr; }

    Matrix readMatrix();
    UNLISTED std::optional<Matrix> readOptionalMatrix();
    // In the file lengths are twentieths of a pixel.
    double readTwips() { return readInt() / 20.0; }
    Rectangle readRectangle();
    UNLISTED std::optional<Rectangle> readOptionalRectangle();
    // A value of any kind, with its kind before it.
    Value readTypedObject();
    // From the pool where the package has one.
    Text readConstantString();
    Text readConstantOptionalString() { return readBoolean() ? readConstantString() : Text(); }

    // One record; null when its kind is unknown, and then it is passed over. With `async` a clip is read up to its
    // timeline, which the caller goes on with. With `useSingleton` the record is one that the next of its kind
    // replaces.
    Ref<IRaraPakSerializationObject> readStreamer(bool async = false, bool useSingleton = false);
    Ref<IRaraPakSerializationObject> readOptionalStreamer() { return readBoolean() ? readStreamer() : nullptr; }
    // A counted list of them, without those of unknown kind.
    Ref<List<Ref<IRaraPakSerializationObject>>> readStreamers();
    // Any record can stand anywhere in a file. These take one kind only; others raise an error.
    template <class T> Ref<T> readRecord(bool async = false) { return checked<T>(readStreamer(async)); }
    template <class T> Ref<List<Ref<T>>> readRecords();

    // Passes over what a record's reader has left unread.
    void finalizeStreamRead(int bytesAvailableOnStart, int tagLength);

    // A count of things that take at least so many bytes each. One that can't be true is an error, so that nothing is
    // made for it.
    int readCount(int leastBytesEach);
    // Counts the objects that frames show. A few bytes could ask for far more of them than there is memory.
    UNLISTED void countLayers(int layers);

    PROPERTY Ref<RaraPakVersion> version() const { return _version; }
    // Set once, before any record.
    PROPERTY void setVersion(Ref<RaraPakVersion> version);
    PROPERTY bool supportsTagLength() const { return _major >= 5; }
    UNLISTED int major() const { return _major; }
    PROPERTY int bytesAvailable() const;
    PROPERTY int position() const { return int(_position); }
    PROPERTY Ref<PakConstantPool> constantPool() const { return _constantPool; }
    PROPERTY void setConstantPool(Ref<PakConstantPool> pool) { _constantPool = std::move(pool); }
    // What was read so far. A later definition replaces an earlier one of the same id.
    PROPERTY Ref<Map<int, Ref<IRaraPakMediaDefinition>>> definitionsById() const { return _definitionsById; }

private:
    // Real content nests a few dozen deep; each level takes some room on the stack.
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
