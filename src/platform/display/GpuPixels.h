#pragma once

#include "platform/display/Bitmap.h"

// Pixels in the form that the GPU needs: with colours multiplied by alpha, or compressed. Pixels that were decoded from
// a file are released after they were uploaded, because they can be decoded again.
class GpuPixels {
public:
    explicit GpuPixels(PixelValues values) : _size(values.size()), _values(std::move(values)) {}
    GpuPixels(PixelValues values, std::vector<uint8_t> file)
        : _size(values.size()), _values(std::move(values)), _file(std::move(file))
    {
    }

    const PixelValues& values();
    size_t size() const { return _size; }
    // Releases the pixels if they can be decoded again.
    void release();
    // Returns the alpha of one pixel. Doesn't work for compressed pixels.
    uint8_t alphaAt(int x, int y, int width);

private:
    size_t _size;
    PixelValues _values;
    std::vector<uint8_t> _file;
    // The alpha of all pixels. Filled when alphaAt() is first called after the pixels were released.
    std::vector<uint8_t> _alphas;
};

template <> inline constexpr bool holdsNothing<GpuPixels> = true;
