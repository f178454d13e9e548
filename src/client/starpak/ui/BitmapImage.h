#pragma once

#include "platform/display/Image.h"

class RaraPak;

// Shows a bitmap that a package exports.
class BitmapImage : public Image {
    CLASS()
public:
    BitmapImage(Ref<RaraPak> pak, int bitmapId);
};
