#pragma once

#include "runtime/Runtime.h"

// Four by four pixels, as GPUs take them compressed: eight bytes of colour (ETC1 or ETC2), and eight of alpha (EAC).
struct EtcBlock {
    // Row by row: red, green, blue, alpha.
    using Pixel = std::array<uint8_t, 4>;
    std::array<Pixel, 16> pixels;

    void decodeColors(const uint8_t* in);
    void decodeAlpha(const uint8_t* in);

    using Encoded = std::array<uint8_t, 8>;
    // What ETC2 knows beyond ETC1 looks better, but only ETC2 can read it.
    Encoded encodeColors(bool isEtc2) const;
    Encoded encodeAlpha() const;
};
