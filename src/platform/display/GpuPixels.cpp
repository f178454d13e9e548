/*
 * Decodes the pixels of a file again when they are needed after a release, and keeps a smaller
 * copy of the alpha for single lookups.
 */
#include "platform/display/GpuPixels.h"

#include "platform/display/Bitmap.h"
#include "platform/display/DecodedPixels.h"

const PixelValues& GpuPixels::values()
{
    if (_values.empty() && !_file.empty()) {
        _values = decodePixels(_file, double(_size)).values;
        multiplyByAlpha(_values);
    }
    return _values;
}

uint8_t GpuPixels::alphaAt(int x, int y, int width)
{
    size_t pixel = size_t(y) * size_t(width) + size_t(x);
    if (!_values.empty())
        return _values[pixel * 4 + 3];
    if (_alphas.empty()) {
        _alphas.resize(_size / 4);
        for (size_t i = 0; i < _alphas.size(); ++i)
            _alphas[i] = values()[i * 4 + 3];
        release();
    }
    return _alphas[pixel];
}

void GpuPixels::release()
{
    // Unlike clear(), swapping with an empty vector also frees the memory.
    if (!_file.empty())
        PixelValues().swap(_values);
}
