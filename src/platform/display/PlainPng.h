#pragma once

#include "platform/display/Bitmap.h"

// The usual PNG: red, green, blue and alpha of 8 bits each, whose colours mean what the screen's do. Read in a third of
// the time that libpng takes, which is for all others and says what is wrong with a damaged one.
class PlainPng {
public:
    explicit PlainPng(std::span<const uint8_t> file);

    bool isOne() const { return !_packed.empty(); }
    uint32_t width() const { return _width; }
    uint32_t height() const { return _height; }
    // Beside the pixels, while they are read.
    size_t bytesMore() const { return _height; }
    // Into values that have the size of the pixels. False when it is damaged.
    bool read(PixelValues& values) const;

private:
    uint32_t _width = 0, _height = 0;
    std::vector<uint8_t> _packed;
};
