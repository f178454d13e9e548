#pragma once

#include "runtime/Class.h"

// A buffer of bytes, shared by all who hold it: clearing it shows everywhere.
class Bytes : public Object {
    CLASS()
public:
    Bytes() = default;
    UNLISTED explicit Bytes(std::vector<uint8_t> data) : data(std::move(data)) {}
    UNLISTED explicit Bytes(std::string_view text) : data(text.begin(), text.end()) {}

    PROPERTY_AS(length) int size() const { return int(data.size()); }
    // Drops the bytes and their memory.
    void clear() { std::vector<uint8_t>().swap(data); }
    // All of them as UTF-8.
    Text text() const { return view(); }
    UNLISTED std::string_view view() const { return {reinterpret_cast<const char*>(data.data()), data.size()}; }

    std::vector<uint8_t> data;
};
