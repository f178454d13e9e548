/*
 * Decodes the fields whose stored form needs a check or a loop, and writes the results through the
 * references that the field descriptors hold.
 */
#include "starpak/definition/RecordFields.h"

#include "starpak/definition/text/LocalizedStrings.h"
#include "starpak/utils/RaraPakUtils.h"

void RecordReader::operator()(const char*, fields::Thousandths field)
{
    // -1 is tested before the division, which would turn it into -0.001. A stored 250 gives 0.25.
    int thousandths = _stream.readOptionalInt(-1);
    field.value = thousandths == -1 ? -1 : thousandths / 1000.0;
}

void RecordReader::operator()(const char*, fields::BlendMode field)
{
    int code = _stream.readOptionalInt(-1);
    field.value = code == -1 ? Text() : RaraPakUtils::toGpuBlendMode(code);
}

void RecordReader::operator()(const char*, fields::Word field)
{
    // With three words, 3 and -1 both select index 0, so the list must not be empty.
    int code = _stream.readInt();
    field.value = field.words.begin()[code >= 0 && size_t(code) < field.words.size() ? code : 0];
}

void RecordReader::operator()(const char*, fields::Translations field)
{
    for (int keys = _stream.readCount(8); keys > 0; --keys) {
        Text stringId = _stream.readString();
        for (int languages = _stream.readCount(8); languages > 0; --languages) {
            // Read in its own statement, because C++ does not fix the order in which arguments are
            // evaluated.
            Text language = _stream.readString();
            field.value.addEntry(language, stringId, _stream.readString());
        }
    }
}
