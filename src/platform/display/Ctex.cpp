/*
 * Converts bitmaps to compressed pictures with a header of 16 bytes, and back. `read` checks the
 * header and the size, so that `decode` can walk through the blocks without counting bytes. Each
 * block covers 4 x 4 pixels, in rows from the top left, and has 8 bytes of alpha, if the picture
 * has any, before 8 bytes of colours. Colours are multiplied by alpha in the blocks but not in a
 * Bitmap, so both directions convert them.
 */
#include "platform/display/Ctex.h"

#include "platform/display/EtcBlock.h"

static constexpr size_t kHeaderSize = 16;
static constexpr int kMostPixels = 1 << 14; // Longest side.

// Rounds up, as 5 pixels need 2 blocks.
static size_t blocksAlong(int pixels) { return size_t(pixels + 3) / 4; }

Ctex Ctex::read(const Bytes& bytes)
{
    const auto& data = bytes.data;
    auto fail = [&](const Text& why) {
        throw Error("the compressed picture (" + Text::of(bytes.size()) + " bytes) can't be read: " + why);
    };
    auto number = [&](size_t at) {
        // The first byte is multiplied as double, since shifted by 24 it would give a negative int
        // from 128 on.
        return double(data[at]) * 0x1000000 + double(data[at + 1] << 16 | data[at + 2] << 8 | data[at + 3]);
    };
    if (data.size() < kHeaderSize || bytes.view().substr(0, 4) != "CTEX")
        fail("it has no valid header");
    if (data[4] != 1 || data[5] > 1 || data[6] > 1)
        fail("version " + Text::of(data[4]) + ", flavour " + int(data[5]) + ", alpha " + int(data[6]) + " is unknown");
    double width = number(8), height = number(12);
    if (width < 1 || height < 1 || width > kMostPixels || height > kMostPixels)
        fail("it can't have " + Text::of(width) + " x " + height + " pixels");

    // `blocks` refers to the bytes that were passed, so these must outlive the picture and stay
    // unchanged.
    Ctex picture{Flavour(data[5]), data[6] == 1, toInt32(width), toInt32(height), std::span(data).subspan(kHeaderSize)};
    // For example, 5 x 4 pixels with alpha need 2 x 1 blocks of 16 bytes, which makes 32.
    size_t needed = blocksAlong(picture.width) * blocksAlong(picture.height) * (picture.hasAlpha ? 16 : 8);
    if (picture.blocks.size() != needed)
        fail(Text::of(double(picture.blocks.size())) + " bytes of pixels instead of " + double(needed));
    return picture;
}

Ref<Bitmap> Ctex::decode() const
{
    auto bitmap = make<Bitmap>(width, height);
    const uint8_t* in = blocks.data();
    EtcBlock block;
    for (int top = 0; top < height; top += 4)
        for (int left = 0; left < width; left += 4) {
            if (hasAlpha) {
                block.decodeAlpha(in);
                in += 8;
            }
            block.decodeColors(in);
            in += 8;
            for (int y = top; y < std::min(top + 4, height); ++y)
                for (int x = left; x < std::min(left + 4, width); ++x) {
                    const auto& pixel = block.pixels[size_t((y - top) * 4 + x - left)];
                    uint8_t* out = &bitmap->pixels[(size_t(y) * size_t(width) + size_t(x)) * 4];
                    // Divide by alpha and round: 64 with alpha 128 gives (16320 + 64) / 128 = 128.
                    // Compression is lossy and may leave a colour above its alpha, hence the limit
                    // of 255. With alpha 0, the colours stay 0.
                    int alpha = out[3] = hasAlpha ? pixel[3] : 255;
                    for (size_t i = 0; i < 3 && alpha > 0; ++i)
                        out[i] = uint8_t(std::min((pixel[i] * 255 + alpha / 2) / alpha, 255));
                }
        }
    return bitmap;
}

Ref<Bytes> Ctex::encode(const Bitmap& picture, Flavour flavour)
{
    int width = picture.width(), height = picture.height();
    if (width < 1 || height < 1 || width > kMostPixels || height > kMostPixels)
        throw Error("a compressed picture can't have " + Text::of(width) + " x " + height + " pixels");
    bool hasAlpha = false;
    // One pixel that isn't opaque is enough to give every block its alpha, which doubles their
    // size.
    for (size_t i = 3; i < picture.pixels.size(); i += 4)
        hasAlpha |= picture.pixels[i] != 255;

    auto bytes = make<Bytes>(std::string_view("CTEX"));
    auto& data = bytes->data;
    data.insert(data.end(), {1, uint8_t(flavour), uint8_t(hasAlpha), 0});
    // The upper two bytes are 0, as no side exceeds 16384: 300 is written as 0, 0, 1, 44.
    for (int number : {width, height})
        data.insert(data.end(), {0, 0, uint8_t(number >> 8), uint8_t(number)});

    EtcBlock block;
    for (int top = 0; top < height; top += 4)
        for (int left = 0; left < width; left += 4) {
            for (int i = 0; i < 16; ++i) {
                // Blocks at the edge of the picture repeat its last pixels.
                int x = std::min(left + i % 4, width - 1), y = std::min(top + i / 4, height - 1);
                const uint8_t* in = &picture.pixels[(size_t(y) * size_t(width) + size_t(x)) * 4];
                // Adding 127 rounds to the nearest value: 200 with alpha 128 gives 25727 / 255 =
                // 100.
                for (size_t channel = 0; channel < 3; ++channel)
                    block.pixels[size_t(i)][channel] = uint8_t((in[channel] * in[3] + 127) / 255);
                block.pixels[size_t(i)][3] = in[3];
            }
            if (hasAlpha) {
                auto alpha = block.encodeAlpha();
                data.insert(data.end(), alpha.begin(), alpha.end());
            }
            auto colors = block.encodeColors(flavour == Flavour::Etc2);
            data.insert(data.end(), colors.begin(), colors.end());
        }
    return bytes;
}
