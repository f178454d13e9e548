#pragma once

#include "platform/display/Image.h"

class AnimatedBitmapDefinition;

// Plays the bitmaps of its definition, one a frame.
class AnimatedBitmap2 : public Image {
    CLASS()
public:
    explicit AnimatedBitmap2(Ref<AnimatedBitmapDefinition> definition = nullptr);
};
