#pragma once

#include "platform/display/Bitmap.h"

// Lays pictures side by side into large ones.
class AtlasPacker {
public:
    void add(std::string textureName, Ref<Bitmap> picture) { _pictures.push_back({std::move(textureName), picture}); }

    struct Sheet {
        Ref<Bitmap> bitmap;
        // What is where in it, as TextureAtlas reads it.
        std::string xml;
    };
    std::vector<Sheet> pack();

private:
    // What every GPU of a phone can hold.
    static constexpr int MOST_SIZE = 2048;

    struct Picture {
        std::string name;
        Ref<Bitmap> bitmap;
        int x = 0, y = 0;
    };
    static Sheet draw(const std::vector<Picture>& pictures, int width, int height);

    std::vector<Picture> _pictures;
};
