#pragma once

#include "platform/display/Bitmap.h"

// Pixels as the GPU takes them: colours multiplied by alpha, or compressed. Those that were decoded from a file are let
// go of when the GPU has them, for the file brings them again.
class GpuPixels {
public:
    explicit GpuPixels(PixelValues values) : _size(values.size()), _values(std::move(values)) {}
    GpuPixels(PixelValues values, std::vector<uint8_t> file)
        : _size(values.size()), _values(std::move(values)), _file(std::move(file))
    {
    }

    const PixelValues& values();
    size_t size() const { return _size; }
    void letGo();
    // Not of compressed ones.
    uint8_t alphaAt(int x, int y, int width);

private:
    size_t _size;
    PixelValues _values;
    std::vector<uint8_t> _file;
    // Of all pixels, once one was asked for.
    std::vector<uint8_t> _alphas;
};

template <> inline constexpr bool holdsNothing<GpuPixels> = true;
