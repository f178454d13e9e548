#pragma once

#include "common/utils/HashMap.h"

class File;
class FileStream;

namespace pugi {
class xml_document;
}

// Whole files, read and written at once.
class MobileFileUtils : public Object {
    CLASS()
public:
    static void writeText(Ref<File> file, Text text);
    static Text readString(Ref<File> file);
    // Null when it can't be read.
    static Ref<Bytes> readBytes(Ref<File> file);
    UNLISTED static std::unique_ptr<pugi::xml_document> readXML(Ref<File> file);
    static void closeSafely(Ref<FileStream> stream);

    // Lines "name = value"; those that begin with "#" are comments, and a "\" at the end goes on in the next line.
    static Ref<Record> readProperties(Ref<File> file);
    static Ref<HashMap> readPropertiesAsHashMap(Ref<File> file);

    // Null when there is no such file.
    static Ref<List<Text>> readFileNameLines(Text fileName);
    static Ref<List<Text>> readFileLines(Ref<File> file);
    // One of them, from 0; the fallback when it isn't there.
    static Text readFileLine(Text fileName, int lineNo = 0, Text fallback = "");
};
