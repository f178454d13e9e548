#pragma once

#include "runtime/Runtime.h"

class File;

// A file of the cache.
class FileCacheEntry : public Object {
    CLASS()
public:
    FileCacheEntry(Ref<File> file, Text cachePath, Text crc, Text uncompressedCRC);

    Ref<File> file;
    // What it is known by: its URL without protocol and query.
    const Text cachePath;
    // Its version, nearly always the CRC-32 of the file as it was downloaded.
    const Text crc;
    // That of the content, if the file was compressed; else null.
    Text uncompressedCRC;
    // In milliseconds since 1970.
    double lastReadTime;

    // Whether it was installed with the application.
    bool isBundledFile() const;
};
