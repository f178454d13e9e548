#pragma once

#include "runtime/Runtime.h"

class File;
class FileCacheEntry;

// Reads and writes the file that records when each file in the cache was last used:
//
//     [{"uncompress":1600000000000,"lastUsed":1600000000000,"path":"gpu/core/lobby.starpak"}]
class CacheLruHelper : public Object {
    CLASS()
public:
    // Returns when each file was last used, by its path in the cache. If the list can't be read, the result is empty,
    // so that no file counts as old.
    static Ref<Map<Text, double>> readLRU(Ref<File> file);
    static void flushLRU(Ref<File> file, Ref<List<Ref<FileCacheEntry>>> entries, bool async);
};

// The checksums of a file: as it was downloaded, and of its unpacked content.
class CrcRecord : public Object {
    CLASS()
public:
    CrcRecord(Text crc, Text uncompressedCRC) : crc(std::move(crc)), uncompressedCRC(std::move(uncompressedCRC)) {}

    const Text crc;
    const Text uncompressedCRC;
};

// Reads the checksums of the files that are installed with the application: [{"path":"a.starpak","crc":"133790525"}]
class CacheCrcHelper : public Object {
    CLASS()
public:
    static Ref<Map<Text, Ref<CrcRecord>>> readCRC(Ref<File> file);
};
