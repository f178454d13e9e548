#pragma once

#include "runtime/Runtime.h"

// Zip archives in memory. An Error says what is wrong with one: no archive, a damaged entry, too much in it.
struct Zip {
    static Ref<List<Text>> names(Ref<Bytes> archive);
    // The content of one entry; of the first file when no name is given. More than `mostBytes` is an error: a few
    // packed ones could fill the device's memory.
    static Ref<Bytes> unpack(Ref<Bytes> archive, Text name = nullptr, size_t mostBytes = 512 << 20);
    static Ref<Bytes> pack(Ref<Map<Text, Ref<Bytes>>> files);

    static constexpr int kMostEntries = 10000;
};

// The checksum by which files are known. Text::of() gives the form in which it stands in lists and names.
uint32_t crc32Of(const Ref<Bytes>& bytes);
