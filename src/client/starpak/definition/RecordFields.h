#pragma once

#include "starpak/definition/RaraPakInputStream.h"
#include "starpak/definition/RaraPakVersion.h"

class LocalizedStrings;

// Describes fields that are not stored in the usual way for their type. RecordLayouts.h uses these types.
namespace fields {

// A value that may be missing. The package stores a flag, and then the value if the flag is set.
template <class T> struct Optional {
    T& value;
    T otherwise;
};
template <class T> Optional<T> optional(T& value, std::type_identity_t<T> otherwise = T())
{
    return {value, otherwise};
}

// A length in pixels that is stored in twentieths of a pixel.
struct Twips {
    double& value;
};
struct WholeTwips {
    int& value;
};
// A number from 0 to 1 that is stored in thousandths. -1 means that there is no value.
struct Thousandths {
    double& value;
};
// The code of a blend mode. Null means that there is no value.
struct BlendMode {
    Text& value;
};
// A text that is one of the given words, stored as its index. If the index is unknown, the first word is used.
struct Word {
    Text& value;
    std::initializer_list<const char*> words;
};
// An enumeration that is stored in one byte.
template <class E> struct ByteCode {
    Ref<E>& value;
};
template <class E> ByteCode<E> byteCode(Ref<E>& value) { return {value}; }

// A text that the package stores only once, in its constant pool. Packages without a pool store it in the record.
struct PoolText {
    Text& value;
};
// A text in the package's constant pool that may be missing. A missing text is null.
struct OptionalPoolText {
    Text& value;
};
// Translations, stored by string id and then by language.
struct Translations {
    LocalizedStrings& value;
};

} // namespace fields

// Reads the fields of a record from a package.
class RecordReader {
public:
    explicit RecordReader(RaraPakInputStream& stream) : _stream(stream), _version(stream.version()->numericValue) {}

    // Returns whether the package's format has at least this version.
    bool since(int x, int y = 0, int z = 0) const { return _version >= RaraPakVersion::toNumeric(x, y, z); }

    template <class T> void operator()(const char*, T& value) { value = read<T>(); }
    template <class T> void operator()(const char*, fields::Optional<T> field)
    {
        field.value = _stream.readBoolean() ? read<T>() : field.otherwise;
    }
    void operator()(const char*, fields::Twips field) { field.value = _stream.readTwips(); }
    void operator()(const char*, fields::WholeTwips field) { field.value = _stream.readInt() / 20; }
    void operator()(const char*, fields::Thousandths field);
    void operator()(const char*, fields::BlendMode field);
    void operator()(const char*, fields::Word field);
    void operator()(const char*, fields::Translations field);
    void operator()(const char*, fields::PoolText field) { field.value = _stream.readConstantString(); }
    void operator()(const char*, fields::OptionalPoolText field) { field.value = _stream.readConstantOptionalString(); }
    template <class E> void operator()(const char*, fields::ByteCode<E> field)
    {
        field.value = E::fromCode(_stream.readByte());
    }

private:
    template <class T> struct IsList : std::false_type {};
    template <class T> struct IsList<Ref<List<T>>> : std::true_type {};
    template <class T> struct Pointed;
    template <class T> struct Pointed<Ref<T>> {
        using Type = T;
    };
    template <class T> struct Pointed<Ref<List<Ref<T>>>> {
        using Type = T;
    };

    template <class T> T read()
    {
        if constexpr (std::is_enum_v<T>) {
            int code = _stream.readByte();
            if (code < 0 || code > int(T::Last))
                throw RangeError(Text("Unknown value ") + code + " for an enumeration");
            return T(code);
        } else if constexpr (std::is_same_v<T, bool>)
            return _stream.readBoolean();
        else if constexpr (std::is_same_v<T, int>)
            return _stream.readInt();
        else if constexpr (std::is_same_v<T, double>)
            return _stream.readDouble();
        else if constexpr (std::is_same_v<T, Text>)
            return _stream.readString();
        else if constexpr (std::is_same_v<T, Value>)
            return _stream.readTypedObject();
        else if constexpr (std::is_same_v<T, Matrix>)
            return _stream.readMatrix();
        else if constexpr (std::is_same_v<T, Rectangle>)
            return _stream.readRectangle();
        else if constexpr (std::is_same_v<T, std::optional<Matrix>>)
            return _stream.readOptionalMatrix();
        else if constexpr (std::is_same_v<T, std::optional<Rectangle>>)
            return _stream.readOptionalRectangle();
        else if constexpr (std::is_same_v<T, Ref<Bytes>>)
            return _stream.readByteArray();
        else if constexpr (std::is_same_v<T, Ref<List<int>>>)
            return _stream.readIntegerArray();
        else if constexpr (std::is_same_v<T, Ref<List<Text>>>)
            return _stream.readStringArray();
        else if constexpr (std::is_same_v<T, Ref<Array>>)
            return _stream.readTypedObject().template to<Ref<Array>>();
        else if constexpr (IsList<T>::value)
            return _stream.readRecords<typename Pointed<T>::Type>();
        else if constexpr (requires { Pointed<T>::Type::fromCode(0)->ordinal(); })
            return Pointed<T>::Type::fromCode(_stream.readInt());
        else
            return _stream.readRecord<typename Pointed<T>::Type>();
    }

    RaraPakInputStream& _stream;
    double _version;
};
