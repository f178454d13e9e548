#pragma once

#include "platform/display/Bitmap.h"

// Combines pictures into a few large ones, called texture atlases.
class AtlasPacker {
public:
    void add(std::string textureName, Ref<Bitmap> picture) { _pictures.push_back({std::move(textureName), picture}); }

    struct Sheet {
        Ref<Bitmap> bitmap;
        // The names and positions of the pictures, in the format that TextureAtlas reads.
        std::string xml;
    };
    std::vector<Sheet> pack();

private:
    // The GPU of every phone supports pictures of this size.
    static constexpr int MOST_SIZE = 2048;

    struct Picture {
        std::string name;
        Ref<Bitmap> bitmap;
        int x = 0, y = 0;
    };
    static Sheet draw(const std::vector<Picture>& pictures, int width, int height);

    std::vector<Picture> _pictures;
};
