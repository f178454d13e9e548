#pragma once

#include "runtime/Class.h"

// A buffer of bytes. All who refer to it share its content, so clearing it affects all of them.
class Bytes : public Object {
    CLASS()
public:
    Bytes() = default;
    UNLISTED explicit Bytes(std::vector<uint8_t> data) : data(std::move(data)) {}
    UNLISTED explicit Bytes(std::string_view text) : data(text.begin(), text.end()) {}

    PROPERTY_AS(length) int size() const { return int(data.size()); }
    // Releases the bytes and their memory.
    void clear() { std::vector<uint8_t>().swap(data); }
    // Returns all bytes as a UTF-8 text.
    Text text() const { return view(); }
    UNLISTED std::string_view view() const { return {reinterpret_cast<const char*>(data.data()), data.size()}; }

    std::vector<uint8_t> data;
};
