#pragma once

#include "runtime/Runtime.h"

class File;
class FileCacheEntry;

// The file that tells when each file of the cache was last used:
//
//     [{"uncompress":1600000000000,"lastUsed":1600000000000,"path":"gpu/core/lobby.starpak"}]
class CacheLruHelper : public Object {
    CLASS()
public:
    // Times by path. What can't be read tells of none, so that nothing is taken for old.
    static Ref<Map<Text, double>> readLRU(Ref<File> file);
    static void flushLRU(Ref<File> file, Ref<List<Ref<FileCacheEntry>>> entries, bool async);
};

class CrcRecord : public Object {
    CLASS()
public:
    CrcRecord(Text crc, Text uncompressedCRC) : crc(std::move(crc)), uncompressedCRC(std::move(uncompressedCRC)) {}

    const Text crc;
    const Text uncompressedCRC;
};

// The versions of the files that are installed with the application: [{"path":"a.starpak","crc":"133790525"}]
class CacheCrcHelper : public Object {
    CLASS()
public:
    static Ref<Map<Text, Ref<CrcRecord>>> readCRC(Ref<File> file);
};
