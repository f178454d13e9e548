#pragma once

#include "runtime/Runtime.h"

// Compresses and decompresses a block of 4 x 4 pixels. The compressed form, which GPUs can show, has 8 bytes for the
// colours (ETC1 or ETC2) and 8 bytes for alpha (EAC).
struct EtcBlock {
    // The pixels are ordered by rows. Each has red, green, blue and alpha.
    using Pixel = std::array<uint8_t, 4>;
    std::array<Pixel, 16> pixels;

    void decodeColors(const uint8_t* in);
    void decodeAlpha(const uint8_t* in);

    using Encoded = std::array<uint8_t, 8>;
    // Compresses the colours, as ETC2 or as ETC1. ETC2 gives better pictures, but can't be read as ETC1.
    Encoded encodeColors(bool isEtc2) const;
    Encoded encodeAlpha() const;
};
