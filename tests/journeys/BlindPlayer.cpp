/*
 * Takes the place of two libpng functions and looks up the real ones at the dynamic linker. The
 * constructor sets a flag that both share. The first function reads the header and may shrink the
 * size, so the caller allocates little memory. The second then fills that memory without decoding.
 */
#include "tests/journeys/BlindPlayer.h"

#include <dlfcn.h>
#include <png.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>

static bool seesNothing = false;

BlindPlayer::BlindPlayer() { seesNothing = !std::getenv("TEST_PICTURES"); }
BlindPlayer::~BlindPlayer() { seesNothing = false; }

// These functions replace those of the PNG library. Shrinking an atlas is safe, because its XML has the sizes of its
// parts.

extern "C" int png_image_begin_read_from_memory(png_imagep image, png_const_voidp memory, size_t size)
{
    static auto* begin = reinterpret_cast<decltype(&png_image_begin_read_from_memory)>(
        dlsym(RTLD_NEXT, "png_image_begin_read_from_memory"));
    constexpr png_uint_32 kLeastOfAtlas = 256, kShrunk = 16;
    int isRead = begin(image, memory, size);
    if (isRead && seesNothing && std::min(image->width, image->height) >= kLeastOfAtlas)
        image->width = image->height = kShrunk;
    return isRead;
}

extern "C" int png_image_finish_read(
    png_imagep image, png_const_colorp ground, void* pixels, png_int_32 stride, void* colours)
{
    static auto* finish = reinterpret_cast<decltype(&png_image_finish_read)>(dlsym(RTLD_NEXT, "png_image_finish_read"));
    if (!seesNothing)
        return finish(image, ground, pixels, stride, colours);
    std::memset(pixels, 255, PNG_IMAGE_SIZE(*image));
    // The real function would release what the first one allocated for reading, so this branch has
    // to do it.
    png_image_free(image);
    return 1;
}
