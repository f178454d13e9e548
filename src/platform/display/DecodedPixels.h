#pragma once

#include "platform/display/Bitmap.h"

// The pixels of a picture. Pictures are also decoded on other threads, so this must not contain counted references.
struct DecodedPixels {
    int width = 0, height = 0;
    PixelValues values;

    void setSize(double newWidth, double newHeight, double mostPixels, size_t bytesMore = 0)
    {
        if (newWidth < 1 || newHeight < 1 || newWidth * newHeight > mostPixels)
            throw std::runtime_error(numberToText(newWidth) + " x " + numberToText(newHeight)
                + " pixels, where at most " + numberToText(mostPixels) + " are allowed");
        width = toInt32(newWidth);
        height = toInt32(newHeight);
        size_t size = size_t(width) * size_t(height) * 4;
        values.reserve(size + bytesMore);
        values.resize(size);
    }
};

// Decodes a PNG or a JPEG. Raises a std::runtime_error if it is damaged or larger than allowed.
DecodedPixels decodePixels(std::span<const uint8_t> bytes, double mostPixels);

// Multiplies the colours of all pixels by their alpha.
void multiplyByAlpha(PixelValues& pixels);
