/*
 * Keeps named values in memory and mirrors them to a JSON file through a replaceable reader and
 * writer. The constructor loads the map, which the getters then use without a check, and put()
 * rewrites the whole file unless saveOnUpdate is off.
 */
#include "ui/application/collection/PropertyBag.h"

#include "platform/data/StandardJson.h"
#include "platform/files/File.h"
#include "ui/application/MobileFileUtils.h"

static Ref<Record> recordOf(const Ref<HashMap>& map)
{
    auto record = make<Record>();
    for (auto [key, value] : map->mapDictionary())
        record->set(key.toText(), value);
    return record;
}

Ref<HashMap> JsonHasMapReaderWriter::read(Ref<File> file, bool ignoreFileMissing)
{
    Text text;
    try {
        text = MobileFileUtils::readString(file);
    } catch (const Error&) {
        if (!ignoreFileMissing)
            throw;
        return make<HashMap>();
    }
    // Parsing stays outside the try block, so ignoreFileMissing can't hide malformed JSON.
    auto record = StandardJson::parse(text).as<Record>();
    if (!record)
        throw Error(file->nativePath() + " doesn't contain a JSON object");
    return HashMap::fromDynamicObject(record);
}

void JsonHasMapReaderWriter::save(Ref<File> file, Ref<HashMap> map)
{
    MobileFileUtils::writeText(file, StandardJson::write(recordOf(map)));
}

PropertyBag::PropertyBag(Ref<File> file, bool ignoreFileMissing, bool saveOnUpdate)
    : file(file), ignoreFileMissing(ignoreFileMissing), saveOnUpdate(saveOnUpdate),
      readerWriter(DefaultHasMapReaderWriter)
{
    // Uses readerWriter at once, so DefaultHasMapReaderWriter must be set before the first bag is
    // created.
    read();
}

Ref<Array> PropertyBag::getValues(Text key)
{
    auto values = make<Array>();
    // The size of the result is also the next index. With key0, key1 and key3 stored, the loop
    // stops at key2 and returns two values.
    while (_map->containsKey(key + values->size()))
        values->push(_map->getValue(key + values->size()));
    return values;
}

void PropertyBag::put(Text key, Value value)
{
    _map->put(key, value);
    if (saveOnUpdate)
        save();
}

Ref<Record> PropertyBag::toObject() { return recordOf(_map); }
