/*
 * Checks that an image's pixels have the size its format demands, and lets go of them once, either
 * in dispose() or when the object is destroyed.
 */
#include "platform/display/Gpu.h"

#include "platform/display/Ctex.h"
#include "platform/display/GpuPixels.h"
#include "platform/display/Painter.h"
#include "platform/display/Texture.h"

GpuImage::GpuImage(int width, int height, Format format, std::shared_ptr<GpuPixels> pixels)
    : width(width), height(height), format(format), _pixels(std::move(pixels))
{
    // Compressed images consist of whole blocks, so sizes are rounded up: 5 x 4 pixels take 2
    // blocks, 16 bytes as Etc2 or 32 as Etc2Alpha.
    size_t blocks = size_t((width + 3) / 4) * size_t((height + 3) / 4);
    size_t needed =
        format == Format::Rgba ? size_t(width) * size_t(height) * 4 : blocks * (format == Format::Etc2Alpha ? 16 : 8);
    if (width < 1 || height < 1 || _pixels->size() != needed)
        throw Error("an image of " + Text::of(width) + " x " + height + " pixels needs " + double(needed)
            + " bytes, not " + double(_pixels->size()));
}

GpuImage::~GpuImage() { dispose(); }

void GpuImage::dispose()
{
    if (std::exchange(_disposed, true))
        return;
    if (handle && Gpu::isThere())
        Gpu::the().free(*this);
    _pixels = nullptr;
    Painter::askForFrame();
}
