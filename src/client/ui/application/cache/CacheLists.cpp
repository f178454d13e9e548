/*
 * Converts between JSON lists on disk and maps that are keyed by cache path. Both readers go
 * through readEach(), which hands them one object at a time and lets errors through. The readers
 * catch these, log them and return an empty map, so a damaged list doesn't stop the caller.
 */
#include "ui/application/cache/CacheLists.h"

#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "rpc/serialization/JSONDecoder.h"
#include "rpc/serialization/JSONEncoder.h"
#include "ui/application/cache/FileCacheEntry.h"

static constinit Log logger(CacheLruHelper::record);

// Calls the function for each object of the list in a file. Does nothing if the file doesn't exist.
template <class F> static void readEach(const Ref<File>& file, const char* what, F&& take)
{
    logger.info("Reading {0} file: {1}", what, file->nativePath());
    // A missing file isn't an error: the caller's map just stays empty, as on a first start.
    if (!file->exists()) {
        logger.info("{0} file does not exist, assuming new file", what);
        return;
    }
    JSONDecoder decoder;
    decoder.decode(file->readText());
    auto list = decoder.getValue().to<Ref<JSONArray>>();
    for (int i = 0; i < list->getLength(); ++i)
        take(*list->itemAt(i).to<Ref<JSONObject>>());
}

Ref<Map<Text, double>> CacheLruHelper::readLRU(Ref<File> file)
{
    auto times = make<Map<Text, double>>();
    try {
        readEach(file, "LRU",
            [&](JSONObject& object) { times->set(object.getString("path"), object.getNumber("lastUsed")); });
        return times;
    } catch (const std::exception& error) {
        logger.error("Error Reading LRU file, returning empty LRU {0}", Error::from(error).stackText());
        // A new map is returned because `times` may already hold the objects that came before the
        // faulty one. The result is the whole list or nothing.
        return make<Map<Text, double>>();
    }
}

void CacheLruHelper::flushLRU(Ref<File> file, Ref<List<Ref<FileCacheEntry>>> entries, bool async)
{
    auto list = make<DefaultJSONArray>();
    for (auto entry : entries) {
        auto object = make<JSONObject>();
        object->putString("path", entry->cachePath);
        // Times are written as whole milliseconds: 1600000000000.7 becomes 1600000000000.
        object->putNumber("lastUsed", std::trunc(entry->lastReadTime));
        object->putNumber("uncompress", std::trunc(entry->lastReadTime));
        list->addItem(object);
    }
    JSONEncoder encoder;
    encoder.encode(list);
    // The text is complete before either kind of write begins, so later changes to the entries
    // don't alter what is saved.
    if (async)
        file->writeLater(make<Bytes>(encoder.getString().view()));
    else
        file->writeText(encoder.getString());
}

Ref<Map<Text, Ref<CrcRecord>>> CacheCrcHelper::readCRC(Ref<File> file)
{
    auto records = make<Map<Text, Ref<CrcRecord>>>();
    try {
        readEach(file, "CRC", [&](JSONObject& object) {
            records->set(object.getString("path"),
                make<CrcRecord>(object.getString("crc"), object.getString("uncompressedCRC")));
        });
        return records;
    } catch (const std::exception& error) {
        logger.error("Error Reading CRC file, returning empty CRC {0}", Error::from(error).stackText());
        // As in readLRU(), records that were read before the error are dropped.
        return make<Map<Text, Ref<CrcRecord>>>();
    }
}
