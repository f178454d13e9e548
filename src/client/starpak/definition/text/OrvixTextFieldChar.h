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
    // Additional space beside the letter that isn't part of its texture.
    const double offsetXBefore, offsetXAfter;
};
