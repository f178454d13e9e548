#pragma once

#include "runtime/Runtime.h"

class Bitmap;
class Texture;

// Textures that the program creates itself, for example from the pictures of players. They count as GPU memory.
class TextureManager : public Object {
    CLASS()
public:
    static Ref<Texture> fromBitmapData(Ref<Bitmap> bitmapData, bool generateMipMaps, double scaleDown = 1);
    // Frees the texture as soon as the GPU may be used. Throws an error if this class didn't create it.
    static void disposeTexture(Ref<Texture> texture);
    // Returns the textures that haven't been disposed of, in the order in which they were created.
    PROPERTY static Ref<List<Ref<Texture>>> textures();
};
