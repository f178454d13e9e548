#pragma once

#include "runtime/Runtime.h"

// Reads and writes zip archives in memory. Throws an Error that says what is wrong with an archive.
struct Zip {
    static Ref<List<Text>> names(Ref<Bytes> archive);
    // Returns the content of one entry, or of the first file if there is no name. More than `mostBytes` is an error,
    // because a small archive could otherwise fill the device's memory.
    static Ref<Bytes> unpack(Ref<Bytes> archive, Text name = nullptr, size_t mostBytes = 512 << 20);
    static Ref<Bytes> pack(Ref<Map<Text, Ref<Bytes>>> files);

    static constexpr int kMostEntries = 10000;
};

// Returns the checksum by which the program identifies files. Text::of() converts it to the form that is used in lists
// and file names.
uint32_t crc32Of(const Ref<Bytes>& bytes);
