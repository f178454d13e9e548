#pragma once

#include "runtime/Runtime.h"

class Bitmap;
class Texture;

// The textures that the program makes itself, of players' pictures for example. They count as GPU memory.
class TextureManager : public Object {
    CLASS()
public:
    static Ref<Texture> fromBitmapData(Ref<Bitmap> bitmapData, bool generateMipMaps, double scaleDown = 1);
    // Frees it as soon as the GPU may be used. One that is not from here is an error.
    static void disposeTexture(Ref<Texture> texture);
    // In the order in which they were made.
    PROPERTY static Ref<List<Ref<Texture>>> textures();
};
