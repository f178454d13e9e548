#pragma once

#include "platform/display/Texture.h"

// A letter of a bitmap font.
class OrvixTextFieldChar : public Object {
    CLASS()
public:
    OrvixTextFieldChar(int code, Ref<Texture> texture, double scale, double width, double height, double offsetXBefore,
        double offsetXAfter)
        : code(code), texture(texture), scale(scale), width(width), height(height), offsetXBefore(offsetXBefore),
          offsetXAfter(offsetXAfter)
    {
    }

    const int code;
    const Ref<Texture> texture;
    const double scale, width, height;
    // Room beside it that is not in the picture.
    const double offsetXBefore, offsetXAfter;
};
