/*
 * Reads the dictionary when the package is opened, but unpacks a font file only when a text first
 * needs it.
 */
#include "VectorFonts/FontsPackage.h"

#include "platform/data/StandardJson.h"
#include "platform/zip/Zip.h"

FontsPackage::FontsPackage(Ref<Bytes> archive) : _archive(std::move(archive))
{
    for (Value record : StandardJson::parse(Zip::unpack(_archive, "dictionary.json")->text()).to<Ref<Array>>())
        _records->push(record.to<Ref<Record>>());
}

const Fonts::Font& FontsPackage::registerFont(const Text& fqdn)
{
    Text file;
    // The search doesn't stop at a match, so the last record with this name decides.
    for (Ref<Record> record : _records)
        if (record->get("fqdn").toText().trim() == fqdn)
            file = record->get("file").to<Text>();
    if (file.isNull())
        throw Error("The fonts package has no file for " + fqdn);
    auto known = _registered.find(file);
    if (known == _registered.end())
        known = _registered.emplace(file, Fonts::add(Zip::unpack(_archive, file)).front()).first;
    // The reference stays valid when more fonts are added, since an unordered_map doesn't move its
    // elements.
    return known->second;
}
