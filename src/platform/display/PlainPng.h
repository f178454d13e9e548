#pragma once

#include "platform/display/Bitmap.h"

// Reads the usual kind of PNG: 8 bits each for red, green, blue and alpha, in the colours of the screen. This takes a
// third of the time that libpng needs. libpng reads all other PNGs, and reports what is wrong with a damaged one.
class PlainPng {
public:
    explicit PlainPng(std::span<const uint8_t> file);

    bool canRead() const { return !_packed.empty(); }
    uint32_t width() const { return _width; }
    uint32_t height() const { return _height; }
    // How many bytes are needed in addition to the pixels while they are being read.
    size_t bytesMore() const { return _height; }
    // Decodes the picture into `values`. Returns false if the file is damaged.
    bool read(PixelValues& values) const;

private:
    uint32_t _width = 0, _height = 0;
    std::vector<uint8_t> _packed;
};
