#pragma once

#include "platform/display/Bitmap.h"

// A compressed picture that the GPU can use as it is. This is its file format, in which numbers begin with the highest
// byte:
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
// A block has 8 bytes of colour. With alpha, there are 8 bytes of EAC alpha before them, for ETC1 too. For the GPU,
// both flavours are therefore RGB8_ETC2 or RGBA8_ETC2_EAC. Colours are multiplied by alpha.
class Ctex {
public:
    enum class Flavour : uint8_t { Etc1, Etc2 };

    Flavour flavour = Flavour::Etc2;
    bool hasAlpha = false;
    int width = 0;
    int height = 0;
    // The compressed pixels. They are a part of the bytes that were read, not a copy.
    std::span<const uint8_t> blocks;

    // Reads a compressed picture. Throws an Error unless the bytes are a complete file.
    static Ctex read(const Bytes& bytes);
    // Decompresses the picture. Used if the GPU can't show the compressed one.
    Ref<Bitmap> decode() const;
    static Ref<Bytes> encode(const Bitmap& picture, Flavour flavour = Flavour::Etc2);
};
