#pragma once

#include "platform/display/Bitmap.h"
#include "platform/display/TextLayout.h"

// A set text as pixels.
struct TextPicture {
    // Null when there is nothing to see.
    Ref<Bitmap> bitmap;
    // Where its upper left corner lies, in pixels from the field's.
    int left = 0, top = 0;

    // `scale` is pixels for each unit of the field.
    static TextPicture draw(
        const TextLayout& layout, double scale, int color, const Ref<List<Ref<TextEffect>>>& effects = nullptr);
};
