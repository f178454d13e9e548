#pragma once

#include "runtime/Runtime.h"

// Pixels in memory: red, green, blue, alpha, not multiplied.
class Bitmap : public Object {
    CLASS()
public:
    Bitmap(int width = 0, int height = 0);
    // From PNG or JPEG. An Error says what is wrong with the bytes, or that there are more pixels than allowed.
    static Ref<Bitmap> decode(Ref<Bytes> bytes, double mostPixels = 64e6);
    // Beside the program: tells the bitmap, or null and what is wrong, on a later turn.
    static void decodeLater(Ref<Bytes> bytes, Function<void(Ref<Bitmap>, Text)> done, double mostPixels = 64e6);

    PROPERTY int width() const { return _width; }
    PROPERTY int height() const { return _height; }
    UNLISTED void setPixels(int width, int height, std::vector<uint8_t> values);
    // Leaves an empty one.
    void dispose();
    Ref<Bytes> toPng() const;

private:
    int _width, _height;

public:
    UNLISTED std::vector<uint8_t> pixels;
};
