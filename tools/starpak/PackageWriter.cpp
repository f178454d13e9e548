/*
 * Collects definitions and writes them as a package. add gives an id to those without one and
 * sorts them into the binary or the media section. write puts a head before these sections and,
 * from version 12 on, also the texts and the shared records. writeCompressed packs that result
 * into a zip behind a second head.
 */
#include "tools/starpak/PackageWriter.h"

#include "platform/zip/Zip.h"
#include "tools/starpak/ScriptCompiler.h"

int PackageWriter::add(Ref<MediaDefinition> definition)
{
    if (definition->definitionId() == 0)
        definition->setDefinitionId(++_lastId);
    // A definition that brings its own id raises the counter: after 40, the next one without an id
    // gets 41.
    _lastId = std::max(_lastId, definition->definitionId());
    (is<BinaryDataDefinition>(definition) ? _binary : _media).push_back(definition);
    return definition->definitionId();
}

int PackageWriter::addBytes(Ref<Bytes> bytes)
{
    auto definition = make<BinaryDataDefinition>();
    definition->setBytes(bytes);
    return add(definition);
}

void PackageWriter::addScript(const std::string& source, const std::string& file)
{
    for (auto& scriptClass : compileScript(source, file))
        add(scriptClass);
}

void PackageWriter::writeHead(PackageOutput& out, bool compressed) const
{
    for (int byte : {10, 5, 5, 5, 10, 12, 0, 5})
        out.byte(byte);
    for (int part : {_version->x, _version->y, _version->z})
        out.int32(part);
    // Version 4 has the information between the two sections instead, where write adds it.
    if (_version->x < 5)
        return;
    auto information = make<PakInformation>();
    information->name = name;
    information->publishId = publishId;
    information->compressed = compressed;
    information->targetCompression = compressed ? PakCompressionType::Zip : PakCompressionType::None;
    out.record(information);
}

static void writeSection(PackageOutput& out, const std::vector<Ref<IRaraPakSerializationObject>>& records)
{
    out.int32(int(records.size()));
    for (auto& record : records)
        out.record(record);
}

Ref<Bytes> PackageWriter::write() const
{
    // The sections determine the texts in the pool. So they are written first, although the pool comes before them in
    // the file.
    PackageOutput shared(*_version);
    writeSection(shared, _shared);
    PackageOutput sections(*_version);
    // The sections continue the list of texts that the shared records have begun, so one list in
    // the file serves both.
    sections.texts = shared.texts;
    sections.pool = _shared;
    writeSection(sections, _binary);
    // From version 5 on, writeHead has this information in the head.
    if (_version->x == 4) {
        auto information = make<PakInformation>();
        information->name = name;
        information->publishId = publishId;
        sections.record(information);
    }
    writeSection(sections, _media);

    PackageOutput out(*_version);
    writeHead(out, false);
    if (_version->x >= 12) {
        out.int32(int(sections.texts.size()));
        for (auto& text : sections.texts)
            out.text(text);
        out.bytes.insert(out.bytes.end(), shared.bytes.begin(), shared.bytes.end());
    }
    out.bytes.insert(out.bytes.end(), sections.bytes.begin(), sections.bytes.end());
    return make<Bytes>(std::move(out.bytes));
}

Ref<Bytes> PackageWriter::writeCompressed() const
{
    if (_version->x < 7)
        throw Error("Packages can be compressed from version 7 on");
    auto files = make<Map<Text, Ref<Bytes>>>();
    // The zip contains a complete package with its own head, which says that it isn't compressed.
    // Only the outer head says that it is.
    files->set("package", write());
    PackageOutput out(*_version);
    writeHead(out, true);
    out.data(Zip::pack(files)->data);
    return make<Bytes>(std::move(out.bytes));
}
