/*
 * Decodes the big-endian bytes of a package into numbers, texts, lists, matrices and whole
 * records. The reads build on take(), which checks that enough bytes are left and then moves the
 * position, so callers must read values in exactly the order in which they are stored.
 * readStreamer() ties the rest together: it reads the id of a record, gets an object for it from
 * RaraPakTagId and lets this object read its own fields from the same stream, which can lead back
 * to readStreamer() for inner records. The version decides how the head of a record is stored, and
 * the constant pool, the definitions by id and the nesting depth are shared by all levels.
 */
#include "starpak/definition/RaraPakInputStream.h"

#include "common/utils/ErrorUtils.h"
#include "starpak/definition/OrvixVariableType.h"
#include "starpak/definition/PakConstantPool.h"
#include "starpak/definition/RaraPakTagId.h"
#include "starpak/definition/RaraPakVersion.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"

// The cast to int16_t keeps the sign: the bytes FF FE give -2, not 65534. Ids that are read this
// way therefore end at 32767.
int RaraPakInputStream::readShort()
{
    const uint8_t* at = take(2);
    return int16_t(at[0] << 8 | at[1]);
}

int RaraPakInputStream::readInt()
{
    const uint8_t* at = take(4);
    // Each byte becomes unsigned before the shift, because a first byte of 0x80 or more would not
    // fit into a signed int when shifted by 24.
    return int(uint32_t(at[0]) << 24 | uint32_t(at[1]) << 16 | uint32_t(at[2]) << 8 | at[3]);
}

double RaraPakInputStream::readDouble()
{
    const uint8_t* at = take(8);
    uint64_t bits = 0;
    for (int i = 0; i < 8; ++i)
        bits = bits << 8 | at[i];
    return std::bit_cast<double>(bits);
}

Text RaraPakInputStream::readString()
{
    // A negative size needs no check here, since take() throws before the text is built.
    int size = readInt();
    return std::string_view(reinterpret_cast<const char*>(take(size)), size_t(size));
}

Ref<Bytes> RaraPakInputStream::readByteArray()
{
    int size = readInt();
    const uint8_t* from = take(size);
    return make<Bytes>(std::vector<uint8_t>(from, from + size));
}

int RaraPakInputStream::readCount(int leastBytesEach)
{
    int count = readInt();
    // Dividing the rest avoids the overflow that count * leastBytesEach could have. With 10 bytes
    // left and 4 bytes per item, 2 items pass and 3 are refused. leastBytesEach must not be 0.
    if (count < 0 || count > bytesAvailable() / leastBytesEach)
        throw RangeError(
            Text("A list of ") + count + " items can't fit into the remaining " + bytesAvailable() + " bytes");
    return count;
}

void RaraPakInputStream::countLayers(int layers)
{
    // In real packages, the frames contain fewer objects than the file has bytes.
    if (size_t(_layers) + size_t(layers) > _bytes->data.size() + 1'000'000)
        throw RangeError("The clips show too many objects in too many frames");
    _layers += layers;
}

// Reads a list with this number of items by calling `read` for each.
template <class T, class Read> static Ref<List<T>> listOf(int count, Read read)
{
    auto list = make<List<T>>();
    list->items().reserve(size_t(count));
    for (int i = 0; i < count; ++i)
        list->push(read());
    return list;
}

Ref<List<int>> RaraPakInputStream::readIntegerArray()
{
    return listOf<int>(readCount(4), [this] { return readInt(); });
}

Ref<List<double>> RaraPakInputStream::readNumberArray()
{
    return listOf<double>(readCount(8), [this] { return readDouble(); });
}

Ref<List<Text>> RaraPakInputStream::readStringArray()
{
    // Even an empty text takes 4 bytes, for its length.
    return listOf<Text>(readCount(4), [this] { return readString(); });
}

Matrix RaraPakInputStream::readMatrix()
{
    Matrix matrix;
    if (readBoolean()) {
        // The factors are stored as fixed-point numbers with 16 binary places, so 98304 means 1.5.
        // Without the flag, a and d keep the values that a new Matrix has.
        matrix.a = readInt() / 65536.0;
        matrix.d = readInt() / 65536.0;
    }
    if (readBoolean()) {
        matrix.b = readInt() / 65536.0;
        matrix.c = readInt() / 65536.0;
    }
    matrix.tx = readTwips();
    matrix.ty = readTwips();
    return matrix;
}

std::optional<Matrix> RaraPakInputStream::readOptionalMatrix()
{
    return readBoolean() ? std::optional(readMatrix()) : std::nullopt;
}

Rectangle RaraPakInputStream::readRectangle()
{
    // Variables in one declaration are initialized from left to right, which keeps the reads in
    // the order of the file.
    double x = readTwips(), y = readTwips(), width = readTwips(), height = readTwips();
    return {x, y, width, height};
}

std::optional<Rectangle> RaraPakInputStream::readOptionalRectangle()
{
    return readBoolean() ? std::optional(readRectangle()) : std::nullopt;
}

Value RaraPakInputStream::readTypedObject()
{
    // Arrays and maps call this method again for their items, so values count toward the same
    // depth limit as records.
    Nesting nesting(*this);
    int code = readInt();
    auto type = OrvixVariableType::fromCode(code);
    if (type == OrvixVariableType::Null)
        return nullptr;
    if (type == OrvixVariableType::String1)
        return readString();
    if (type == OrvixVariableType::Integer)
        return readInt();
    if (type == OrvixVariableType::Number)
        return readDouble();
    if (type == OrvixVariableType::Boolean)
        return readBoolean();
    if (type == OrvixVariableType::Array)
        return listOf<Value>(readCount(4), [this] { return readTypedObject(); });
    if (type == OrvixVariableType::Map) {
        auto map = make<Dictionary>();
        // An entry takes at least 8 bytes, because its key and its value each begin with a type
        // code of 4 bytes.
        for (int i = 0, count = readCount(8); i < count; ++i) {
            // The key needs its own statement. As two arguments of one call, the value could be
            // read before the key.
            Value key = readTypedObject();
            map->set(key, readTypedObject());
        }
        return map;
    }
    throw Error(Text("Unknown typed value of: ") + code);
}

Text RaraPakInputStream::readConstantString()
{
    return _constantPool ? _constantPool->getStringById(readShort()) : readString();
}

Ref<IRaraPakSerializationObject> RaraPakInputStream::readStreamer(bool async, bool useSingleton)
{
    // Both are declared outside the try block so that the error can name the record. An id of -1
    // in the message means that not even the id could be read.
    int tagId = -1;
    Ref<RaraPakTagId> row;
    try {
        Nesting nesting(*this);
        tagId = _major >= 12 ? readShort() : readInt();
        // A reference consists of its id and a short index, without a length, so it must be
        // handled before the length is read.
        if (tagId == RaraPakTagId::POOL_REFERENCE) {
            if (!_constantPool)
                throw Error("There is no pool of records in this package");
            return _constantPool->getObjectById(readShort());
        }
        int length = supportsTagLength() ? readInt() : 0;
        // Taken after the head of the record, because the length covers only what follows it.
        int start = bytesAvailable();
        row = RaraPakTagId::fromCode(tagId);
        Ref<IRaraPakSerializationObject> record;
        if (row) {
            if (useSingleton)
                record = row->singleton();
            if (!record)
                record = row->newReader();
            // This path returns without finalizeStreamRead(), so the stream then stands at the
            // timeline. The start and the length are kept with the clip for whoever reads the
            // rest.
            if (async && row == RaraPakTagId::Tag_RaraClipDefinition) {
                auto clip = as<RaraClipDefinition>(record);
                clip->asyncReadData = make<RaraClipDefinitionAsyncReadData>(start, length);
                clip->readPart1(this);
                _definitionsById->set(clip->definitionId(), clip);
                return clip;
            }
            record->readFromStream(this);
            // Inner definitions are registered before the one that contains them, because they are
            // read during its readFromStream().
            if (row->isMediaDefinition()) {
                auto definition = as<IRaraPakMediaDefinition>(record);
                _definitionsById->set(definition->definitionId(), definition);
            }
        }
        // For an unknown kind nothing has been read since the start, so this skips the whole
        // length.
        finalizeStreamRead(start, length);
        return record;
    } catch (const std::exception& cause) {
        throw failure(tagId, row.get(), cause);
    }
}

Error RaraPakInputStream::failure(int tagId, RaraPakTagId* row, const std::exception& cause) const
{
    // Each level adds its text to those of the inner levels. Only the first levels do so, because a malicious file
    // could otherwise create a huge message.
    Error error = Error::from(cause);
    // An error without a cause still gets its text at a greater depth, so that the innermost
    // record is named.
    if (_depth > 20 && error.cause())
        return error;
    return ErrorUtils::createNestedError(
        Text("Could not read Definition Tag of id:") + tagId + " (name='" + (row ? row->name() : Text()) + "')", error);
}

Ref<List<Ref<IRaraPakSerializationObject>>> RaraPakInputStream::readStreamers()
{
    return readRecords<IRaraPakSerializationObject>();
}

void RaraPakInputStream::finalizeStreamRead(int bytesAvailableOnStart, int tagLength)
{
    // With 100 bytes at the start, 70 now and a length of 40, 30 bytes have been read and 10 are
    // skipped. A length of 0, as in formats without lengths, skips nothing. The 64-bit math can't
    // overflow, even with a damaged length.
    int64_t rest = int64_t(tagLength) - (int64_t(bytesAvailableOnStart) - bytesAvailable());
    if (rest > bytesAvailable())
        throw RangeError(
            Text("The record ends ") + double(rest - bytesAvailable()) + " bytes after the end of the package");
    if (rest > 0)
        take(int(rest));
}

void RaraPakInputStream::setVersion(Ref<RaraPakVersion> version)
{
    _version = version;
    _major = version->x;
}

int RaraPakInputStream::bytesAvailable() const
{
    // The owner can have cleared the bytes in the meantime.
    size_t size = _bytes->data.size();
    // The sizes are compared first, because the unsigned difference would wrap to a huge number if
    // the position lies past the end.
    return int(std::min(size > _position ? size - _position : 0, size_t(INT32_MAX)));
}

void RaraPakInputStream::raiseEnd(int count) const
{
    throw RangeError(Text("Byte ") + double(_position) + ": can't read " + count + " bytes, because only "
        + bytesAvailable() + " are left");
}

// Only called with a record, never with null: checked() lets the null of a skipped record pass.
void RaraPakInputStream::raiseKind(Ref<IRaraPakSerializationObject> record, const Class& wanted)
{
    throw TypeError("Found a record '" + record->getPakTagId()->name() + "' instead of a " + wanted.simpleName());
}

RaraPakInputStream::Nesting::Nesting(RaraPakInputStream& stream) : depth(stream._depth)
{
    // The check must come before the increment. If a constructor throws, its destructor doesn't
    // run, and the depth would stay too high.
    if (depth >= MOST_NESTING)
        throw RangeError("Records or values are nested too deep");
    ++depth;
}
