#pragma once

#include "platform/display/Bitmap.h"

// A compressed picture that the GPU takes as it is. Its file, numbers with the highest byte first:
//
//     "CTEX"
//     byte    version, 1
//     byte    flavour of the colours: 0 ETC1, 1 ETC2
//     byte    1 when it has alpha, else 0
//     byte    0
//     uint32  width in pixels
//     uint32  height in pixels
//     blocks  of 4 x 4 pixels, row by row; those at the right and lower edge are filled up
//
// A block is 8 bytes of colour; with alpha, 8 bytes of EAC alpha stand before them, for ETC1 too. So both flavours
// are for the GPU either RGB8_ETC2 or RGBA8_ETC2_EAC. Colours are multiplied with alpha.
class Ctex {
public:
    enum class Flavour : uint8_t { Etc1, Etc2 };

    Flavour flavour = Flavour::Etc2;
    bool hasAlpha = false;
    int width = 0;
    int height = 0;
    // In the bytes that were read.
    std::span<const uint8_t> blocks;

    // Raises an Error for anything but a whole container.
    static Ctex read(const Bytes& bytes);
    // Where the GPU can't.
    Ref<Bitmap> decode() const;
    static Ref<Bytes> encode(const Bitmap& picture, Flavour flavour = Flavour::Etc2);
};
