#pragma once

#include "platform/display/Bitmap.h"
#include "platform/display/TextLayout.h"

// A text that was drawn into a bitmap.
struct TextPicture {
    // The picture of the text; null if there is nothing to show.
    Ref<Bitmap> bitmap;
    // The position of the bitmap's upper left corner, in pixels from that of the field.
    int left = 0, top = 0;

    // Draws the text. `scale` is the number of pixels per unit of the field.
    static TextPicture draw(
        const TextLayout& layout, double scale, int color, const Ref<List<Ref<TextEffect>>>& effects = nullptr);
};
