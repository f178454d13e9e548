#pragma once

#include "runtime/Runtime.h"

class File;

// A file of the cache.
class FileCacheEntry : public Object {
    CLASS()
public:
    FileCacheEntry(Ref<File> file, Text cachePath, Text crc, Text uncompressedCRC);

    Ref<File> file;
    // The file's URL without protocol and query. The cache finds the file by this path.
    const Text cachePath;
    // The version of the file, which is nearly always the CRC-32 of the file as it was downloaded.
    const Text crc;
    // The CRC-32 of the unpacked content, or null if the file wasn't compressed.
    Text uncompressedCRC;
    // When the file was last used, in milliseconds since 1970.
    double lastReadTime;

    // Returns whether the file was installed with the application.
    bool isBundledFile() const;
};
