/*
 * Encodes records as the bytes of a package. record() writes the kind and, depending on the
 * version, a length, and then fieldsOf() lets a layout call RecordWriter once for each field.
 * RecordWriter passes the values on to the basic methods of PackageOutput, and nested records go
 * back to record(). All output is appended to the same vector, so the order of the calls is the
 * order in the file.
 */
#include "tools/starpak/RecordWriter.h"

#include "starpak/definition/OrvixVariableType.h"
#include "starpak/definition/RaraPakTagId.h"
#include "starpak/definition/starscript/ScriptLayouts.h"
#include "starpak/utils/RaraPakUtils.h"
#include "tools/starpak/RecordKinds.h"

void PackageOutput::int16(int value)
{
    // The high byte comes first, and byte() keeps only the low 8 bits: 258 is written as 1, 2.
    byte(value >> 8);
    byte(value);
}

void PackageOutput::int32(int value)
{
    int16(value >> 16);
    int16(value);
}

void PackageOutput::real(double value)
{
    // The bits of the double are written unchanged, with the upper half first.
    auto bits = std::bit_cast<uint64_t>(value);
    int32(int(bits >> 32));
    int32(int(bits));
}

void PackageOutput::text(const Text& text)
{
    // The length counts bytes, not characters, as the reader has to know how many bytes follow.
    int32(int(text.view().size()));
    bytes.insert(bytes.end(), text.view().begin(), text.view().end());
}

void PackageOutput::data(const std::vector<uint8_t>& data)
{
    int32(int(data.size()));
    bytes.insert(bytes.end(), data.begin(), data.end());
}

void PackageOutput::matrix(const Matrix& matrix)
{
    // Both factors of a pair are written as soon as one differs from its default, in units of
    // 1/65536: 1.5 becomes 98304. An identity matrix takes 10 bytes, two flags and two int32 for
    // the position.
    auto pair = [this](double x, double y, double without) {
        bool there = x != without || y != without;
        flag(there);
        for (double factor : {x, y})
            if (there)
                int32(toInt32(std::round(factor * 65536)));
    };
    pair(matrix.a, matrix.d, 1);
    pair(matrix.b, matrix.c, 0);
    twips(matrix.tx);
    twips(matrix.ty);
}

void PackageOutput::rectangle(const Rectangle& rectangle)
{
    for (double length : {rectangle.x, rectangle.y, rectangle.width, rectangle.height})
        twips(length);
}

void PackageOutput::value(const Value& value)
{
    // The ordinal goes into the file, so the order of the constants in OrvixVariableType is part
    // of the format.
    auto kind = [this](const Constant<OrvixVariableType>& type) { int32(type->ordinal()); };
    if (value.isNull()) {
        kind(OrvixVariableType::Null);
    } else if (value.isText()) {
        kind(OrvixVariableType::String1);
        text(value.toText());
    } else if (value.kind() == Value::Kind::Integer) {
        kind(OrvixVariableType::Integer);
        int32(value.toInt());
    } else if (value.kind() == Value::Kind::Real) {
        kind(OrvixVariableType::Number);
        real(value.toNumber());
    } else if (value.kind() == Value::Kind::Boolean) {
        kind(OrvixVariableType::Boolean);
        flag(value.toBoolean());
    } else if (auto list = value.as<ListBase>()) {
        kind(OrvixVariableType::Array);
        int32(list->size());
        for (int i = 0; i < list->size(); ++i)
            this->value(list->valueAt(i));
    } else if (auto map = value.as<MapBase>()) {
        kind(OrvixVariableType::Map);
        int32(map->size());
        // Keys are written as complete values with their own kind, so they need not be texts.
        for (Value key : map->keyValues()) {
            this->value(key);
            this->value(map->valueOf(key));
        }
    } else {
        throw Error("A package can't hold " + value.toText());
    }
}

int PackageOutput::poolText(const Text& text)
{
    auto at = std::find(texts.begin(), texts.end(), text);
    if (at == texts.end())
        at = texts.insert(at, text);
    // References have 16 bits, and the highest index allowed is 32767.
    if (at - texts.begin() > INT16_MAX)
        throw Error("The package has too many different texts");
    return int(at - texts.begin());
}

void PackageOutput::record(const Ref<IRaraPakSerializationObject>& record)
{
    // Kinds take two bytes from version 12 on, and four before.
    auto kind = [this](int id) { _major >= 12 ? int16(id) : int32(id); };
    if (auto shared = std::find(pool.begin(), pool.end(), record); _major >= 12 && shared != pool.end()) {
        kind(RaraPakTagId::POOL_REFERENCE);
        return int16(int(shared - pool.begin()));
    }
    kind(record->getPakTagId()->id());
    if (_major < 5)
        return fieldsOf(record);
    // The length is known only after the fields are written, so four bytes are reserved and filled
    // in later. Their position is kept as an index, because the vector can move its contents while
    // it grows. A size of 300 becomes 0, 0, 1, 44, without counting these four bytes.
    size_t length = bytes.size();
    int32(0);
    fieldsOf(record);
    size_t size = bytes.size() - length - 4;
    for (int i = 0; i < 4; ++i)
        bytes[length + size_t(i)] = uint8_t(size >> (24 - 8 * i));
}

void PackageOutput::fieldsOf(const Ref<IRaraPakSerializationObject>& record)
{
    RecordWriter writer(*this);
    // Clips aren't in kRecordKinds, so they must be handled before withKind(), which would throw.
    // The timeline goes between the two halves of the layout.
    if (auto* clip = dynamic_cast<ClipRecord*>(record.object())) {
        RecordLayouts::beforeTimeline(writer, *clip, clip->getters);
        int32(int(clip->timeline.size()));
        for (auto& step : clip->timeline)
            this->record(step);
        RecordLayouts::afterTimeline(writer, *clip);
        return;
    }
    if (!withScriptNode(*record.object(), [&](auto& node) { ScriptLayouts::of(writer, node); }))
        withKind(record, [&](auto& known) { RecordLayouts::of(writer, known); });
}

void RecordWriter::operator()(const char*, fields::Thousandths field)
{
    // -1 stands for "not set" and is written as a flag only. Other values follow in thousandths:
    // 0.5 becomes 500.
    _out.flag(field.value != -1);
    if (field.value != -1)
        _out.int32(toInt32(std::round(field.value * 1000)));
}

void RecordWriter::operator()(const char*, fields::BlendMode field)
{
    _out.flag(!field.value.isNull());
    if (field.value.isNull())
        return;
    // The format holds a code, so the mode is looked up backwards: the first code that
    // toGpuBlendMode() turns into this mode is used.
    for (int code : {0, 3, 4, 8, 12, 13})
        if (RaraPakUtils::toGpuBlendMode(code) == field.value)
            return _out.int32(code);
    throw Error("There is no blend mode " + field.value);
}

void RecordWriter::operator()(const char*, fields::Word field)
{
    auto at = std::find(field.words.begin(), field.words.end(), field.value);
    if (at == field.words.end())
        throw Error("A package can't hold the word " + field.value);
    // The index is what gets stored, so the order of field.words must not change.
    _out.int32(int(at - field.words.begin()));
}

void RecordWriter::operator()(const char*, fields::Translations field)
{
    auto strings = field.value.strings();
    _out.int32(strings->size());
    for (auto [stringId, languages] : strings) {
        _out.text(stringId);
        _out.int32(languages->size());
        for (auto [language, translation] : languages) {
            _out.text(language);
            _out.text(translation);
        }
    }
}

void RecordWriter::operator()(const char*, fields::PoolText field)
{
    if (_out.major() >= 12)
        _out.int16(_out.poolText(field.value));
    else
        _out.text(field.value);
}
