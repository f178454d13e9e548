#pragma once

#include "starpak/definition/RecordLayouts.h"

// The bytes of a package while it is written, and the pools of texts and records to which its records can refer.
class PackageOutput {
public:
    explicit PackageOutput(const RaraPakVersion& version) : _major(version.x), _version(version.numericValue) {}

    int major() const { return _major; }
    double version() const { return _version; }

    void byte(int value) { bytes.push_back(uint8_t(value)); }
    void flag(bool value) { byte(value); }
    void int16(int value);
    void int32(int value);
    void real(double value);
    void twips(double pixels) { int32(toInt32(std::round(pixels * 20))); }
    void text(const Text& text);
    void data(const std::vector<uint8_t>& data);
    void matrix(const Matrix& matrix);
    void rectangle(const Rectangle& rectangle);
    void value(const Value& value);

    // Writes the kind, the length and the fields of a record. If the record is in the pool, only writes its index
    // there.
    void record(const Ref<IRaraPakSerializationObject>& record);
    // Returns the index of a text in the pool, and adds it if necessary. Records refer to texts in this way from
    // version 12 on.
    int poolText(const Text& text);

    std::vector<uint8_t> bytes;
    std::vector<Text> texts;
    std::vector<Ref<IRaraPakSerializationObject>> pool;

private:
    void fieldsOf(const Ref<IRaraPakSerializationObject>& record);

    int _major;
    double _version;
};

// Writes the fields of a record. RecordLayouts::of() calls this object once for each field.
class RecordWriter {
public:
    explicit RecordWriter(PackageOutput& out) : _out(out) {}

    bool since(int x, int y = 0, int z = 0) const { return _out.version() >= RaraPakVersion::toNumeric(x, y, z); }

    void operator()(const char*, bool value) { _out.flag(value); }
    void operator()(const char*, int value) { _out.int32(value); }
    void operator()(const char*, double value) { _out.real(value); }
    void operator()(const char*, const Text& value) { _out.text(value.isNull() ? "" : value); }
    void operator()(const char*, const Value& value) { _out.value(value); }
    void operator()(const char*, const Matrix& value) { _out.matrix(value); }
    void operator()(const char*, const Rectangle& value) { _out.rectangle(value); }
    void operator()(const char*, const Ref<Bytes>& value) { _out.data(value ? value->data : std::vector<uint8_t>()); }
    void operator()(const char*, const Ref<Array>& value) { _out.value(value); }
    template <class T> void operator()(const char* name, const std::optional<T>& value)
    {
        _out.flag(value.has_value());
        if (value)
            (*this)(name, *value);
    }
    template <class T> void operator()(const char* name, const Ref<List<T>>& items)
    {
        _out.int32(items ? items->size() : 0);
        if (items)
            for (T item : items)
                (*this)(name, item);
    }
    template <class T> void operator()(const char*, const Ref<T>& value)
    {
        if constexpr (std::derived_from<T, Enum>)
            _out.int32(value ? value->ordinal() : -1);
        else
            _out.record(value);
    }
    template <class T> void operator()(const char* name, fields::Optional<T> field)
    {
        _out.flag(!(field.value == field.otherwise));
        if (!(field.value == field.otherwise))
            (*this)(name, field.value);
    }
    void operator()(const char*, fields::Twips field) { _out.twips(field.value); }
    void operator()(const char*, fields::WholeTwips field) { _out.twips(field.value); }
    void operator()(const char*, fields::Thousandths field);
    void operator()(const char*, fields::BlendMode field);
    void operator()(const char*, fields::Word field);
    void operator()(const char*, fields::Translations field);
    void operator()(const char*, fields::PoolText field);
    void operator()(const char* name, fields::OptionalPoolText field)
    {
        _out.flag(!field.value.isNull());
        if (!field.value.isNull())
            (*this)(name, fields::PoolText{field.value});
    }
    template <class E>
        requires std::is_enum_v<E>
    void operator()(const char*, E value)
    {
        _out.byte(int(value));
    }
    template <class E> void operator()(const char*, fields::ByteCode<E> field)
    {
        _out.byte(field.value ? field.value->ordinal() : -1);
    }

private:
    PackageOutput& _out;
};

// A clip that can be written. It has a timeline, from which the client creates the frames.
class ClipRecord : public RaraClipDefinition {
public:
    Ref<List<Ref<OrvixGetterFunction>>> getters;
    std::vector<Ref<IRaraPakSerializationObject>> timeline;

    void visitReferences(ReferenceVisitor& visitor) override
    {
        RaraClipDefinition::visitReferences(visitor);
        visitor.visitAll(getters, timeline);
    }
};
