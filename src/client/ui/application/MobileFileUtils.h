#pragma once

#include "common/utils/HashMap.h"

class File;
class FileStream;

namespace pugi {
class xml_document;
}

// Reads and writes whole files at once.
class MobileFileUtils : public Object {
    CLASS()
public:
    static void writeText(Ref<File> file, Text text);
    static Text readString(Ref<File> file);
    // Returns the file's content, or null if the file can't be read.
    static Ref<Bytes> readBytes(Ref<File> file);
    UNLISTED static std::unique_ptr<pugi::xml_document> readXML(Ref<File> file);
    static void closeSafely(Ref<FileStream> stream);

    // Reads lines such as "name = value". Lines that begin with "#" are comments. If a line ends with "\", the value
    // continues in the next line.
    static Ref<Record> readProperties(Ref<File> file);
    static Ref<HashMap> readPropertiesAsHashMap(Ref<File> file);

    // Return the lines of a text file, or null if the file doesn't exist.
    static Ref<List<Text>> readFileNameLines(Text fileName);
    static Ref<List<Text>> readFileLines(Ref<File> file);
    // Returns the line with this number, counted from 0, or the fallback if there is no such line.
    static Text readFileLine(Text fileName, int lineNo = 0, Text fallback = "");
};
