#include "ui/application/MobileFileUtils.h"

#include "ui/application/FileStreamWithLineReader.h"

#include <pugixml.hpp>

void MobileFileUtils::writeText(Ref<File> file, Text text) { file->writeText(text); }
Text MobileFileUtils::readString(Ref<File> file) { return file->readText(); }

Ref<Bytes> MobileFileUtils::readBytes(Ref<File> file)
{
    try {
        return file->read();
    } catch (const std::exception&) {
        return nullptr;
    }
}

std::unique_ptr<pugi::xml_document> MobileFileUtils::readXML(Ref<File> file)
{
    Text text = readString(file);
    auto document = std::make_unique<pugi::xml_document>();
    auto result = document->load_buffer(text.chars(), text.view().size());
    if (!result)
        throw Error(
            file->nativePath() + " is not valid XML: " + result.description() + " at byte " + double(result.offset));
    return document;
}

void MobileFileUtils::closeSafely(Ref<FileStream> stream)
{
    if (stream)
        stream->close();
}

Ref<Record> MobileFileUtils::readProperties(Ref<File> file)
{
    auto values = make<Record>();
    auto lines = readString(file).split("\n");
    for (size_t i = 0; i < lines.size(); ++i) {
        Text line = lines[i].trim();
        if (line.isEmpty() || line.startsWith("#"))
            continue;
        int end = line.indexOf("=");
        Text name = end < 0 ? line : line.substring(0, end).trim();
        Text value = end < 0 ? Text("") : line.substring(end + 1).trim();
        while (value.endsWith("\\")) {
            value = value.substring(0, value.length() - 1);
            if (++i == lines.size())
                break;
            value += "\n" + lines[i].trim();
        }
        values->set(name, value);
    }
    return values;
}

Ref<HashMap> MobileFileUtils::readPropertiesAsHashMap(Ref<File> file)
{
    return HashMap::fromDynamicObject(readProperties(file));
}

Ref<List<Text>> MobileFileUtils::readFileNameLines(Text fileName) { return readFileLines(make<File>(fileName)); }

Ref<List<Text>> MobileFileUtils::readFileLines(Ref<File> file)
{
    if (!file->exists())
        return nullptr;
    auto lines = make<List<Text>>();
    auto stream = make<FileStreamWithLineReader>(file);
    while (stream->bytesAvailable() > 0)
        lines->push(stream->readLine("iso-8859-1"));
    stream->close();
    return lines;
}

Text MobileFileUtils::readFileLine(Text fileName, int lineNo, Text fallback)
{
    auto lines = readFileNameLines(fileName);
    return lines && lineNo >= 0 && lineNo < lines->size() ? lines[lineNo] : fallback;
}
