/*
 * Puts pictures on the GPU and describes which part of them a texture shows. Bitmaps, compressed
 * data and plain colours first become a GpuImage, which is uploaded at once or in steps on the
 * loop, and then handed to Texture::show. That method derives the size and the coordinates from
 * the image, the part and the scale. Several textures can share one image, so disposing of it
 * affects them all.
 */
#include "platform/display/Texture.h"

#include "platform/display/Ctex.h"
#include "platform/display/GpuPixels.h"
#include "platform/display/Painter.h"
#include "platform/loop/Loop.h"

static Ref<GpuImage> imageOf(const Bitmap& bitmap)
{
    auto pixels = bitmap.forGpu;
    // Pixels that were prepared earlier are shared; otherwise a copy with the colours multiplied
    // by alpha is made.
    if (!pixels)
        pixels = std::make_shared<GpuPixels>(bitmap.multipliedByAlpha());
    return make<GpuImage>(bitmap.width(), bitmap.height(), GpuImage::Format::Rgba, pixels);
}

static Ref<GpuImage> imageOf(const Ref<Bytes>& compressed)
{
    Ctex picture = Ctex::read(*compressed);
    auto format = picture.hasAlpha ? GpuImage::Format::Etc2Alpha : GpuImage::Format::Etc2;
    if (Gpu::isThere() && !Gpu::the().takes(format))
        return imageOf(*picture.decode());
    return make<GpuImage>(picture.width, picture.height, format,
        std::make_shared<GpuPixels>(PixelValues(picture.blocks.begin(), picture.blocks.end())));
}

void Texture::show(Ref<GpuImage> image, Rectangle part, double scale)
{
    _image = std::move(image);
    _part = part;
    _scale = scale;
    // In an image 256 pixels wide, a part from 64 to 128 with scale 2 gets a width of 32, corners
    // at 0.25 and 0.5, and edges at 64.5 / 256 and 127.5 / 256, stored as 16-bit fractions.
    _width = part.width / scale;
    _height = part.height / scale;
    double across = 1. / _image->width, down = 1. / _image->height;
    _corners = {
        float(part.x * across), float(part.y * down), float(part.right() * across), float(part.bottom() * down)};
    // The outermost places that may be read: the centres of the pixels at the edge.
    auto edge = [](double place) { return uint16_t(toInt32(std::clamp(place, 0., 1.) * 65535)); };
    _edges = {edge((part.x + 0.5) * across), edge((part.y + 0.5) * down), edge((part.right() - 0.5) * across),
        edge((part.bottom() - 0.5) * down)};
    _isWhole = part == Rectangle{0, 0, double(_image->width), double(_image->height)};
    // In a part narrower than one pixel, the right edge would lie left of the left one; this keeps
    // the range in order.
    _edges[2] = std::max(_edges[0], _edges[2]);
    _edges[3] = std::max(_edges[1], _edges[3]);
}

Ref<Texture> Texture::fromImage(Ref<GpuImage> image, double scale)
{
    auto texture = make<Texture>();
    Rectangle whole{0, 0, double(image->width), double(image->height)};
    if (Gpu::isThere())
        Gpu::the().upload(*image);
    else
        image->pixels().release();
    texture->show(std::move(image), whole, scale);
    return texture;
}

Ref<Texture> Texture::fromBitmap(Ref<Bitmap> bitmap, double scale) { return fromImage(imageOf(*bitmap), scale); }
Ref<Texture> Texture::fromCompressed(Ref<Bytes> data) { return fromImage(imageOf(data)); }

Ref<Texture> Texture::fromColor(int color, double alpha, int width, int height)
{
    auto bitmap = make<Bitmap>(width, height);
    std::array<uint8_t, 4> pixel{uint8_t(color >> 16), uint8_t(color >> 8), uint8_t(color),
        uint8_t(toInt32(std::clamp(alpha, 0., 1.) * 255 + 0.5))};
    for (size_t i = 0; i < bitmap->pixels.size(); ++i)
        bitmap->pixels[i] = pixel[i % 4];
    return fromBitmap(bitmap);
}

// Uploads an image to the GPU in several frames, so that the program doesn't stop meanwhile.
struct Upload final : Object {
    using Done = Function<void(Ref<Texture>, Text)>;

    Upload(Ref<GpuImage> image, double scale, Done done) : image(std::move(image)), scale(scale), done(std::move(done))
    {
    }
    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(done); }

    // Puts itself back on the loop until the whole image is uploaded, then calls `done` once, with
    // either a texture or an error. That call is outside the try block, so that exceptions of
    // `done` aren't taken for a failed upload.
    void step()
    {
        // This takes a few milliseconds on a phone. A popup should appear within three frames.
        constexpr size_t bytesAFrame = 4 << 20;
        Ref<Texture> texture;
        Text error;
        try {
            if (Gpu::isThere() && !Gpu::the().upload(*image, bytesAFrame)) {
                Loop::the().later({this, &Upload::step});
                return;
            }
            texture = Texture::fromImage(image, scale);
        } catch (const std::exception& exception) {
            error = Error::from(exception).message();
        }
        done(texture, error);
    }

    Ref<GpuImage> image;
    double scale;
    Done done;
};

void Texture::fromImageLater(Ref<GpuImage> image, double scale, Function<void(Ref<Texture>, Text)> done)
{
    Loop::the().later({make<Upload>(std::move(image), scale, std::move(done)), &Upload::step});
}

void Texture::fromBitmapLater(Ref<Bitmap> bitmap, double scale, Function<void(Ref<Texture>, Text)> done)
{
    // The image is prepared within this call, so an exception from that reaches the caller and not
    // `done`.
    fromImageLater(imageOf(*bitmap), scale, std::move(done));
}

void Texture::fromCompressedLater(Ref<Bytes> data, Function<void(Ref<Texture>, Text)> done)
{
    fromImageLater(imageOf(data), 1, std::move(done));
}

Ref<Texture> Texture::region(Ref<Texture> whole, Rectangle part)
{
    auto texture = make<Texture>();
    double scale = whole->_scale;
    // Adding the other texture's origin allows regions of regions: with scale 2 and an origin of
    // 10 pixels, x = 5 becomes pixel 20.
    Rectangle pixels{
        part.x * scale + whole->_part.x, part.y * scale + whole->_part.y, part.width * scale, part.height * scale};
    texture->show(whole->_image, pixels, scale);
    return texture;
}

void Texture::dispose()
{
    if (_image)
        _image->dispose();
}

void Texture::replaceBy(Ref<Texture> other)
{
    // Regions made from this texture earlier hold the old image themselves and don't change. The
    // other texture must have an image, since show reads its size.
    show(other->_image, other->_part, other->_scale);
    Painter::forgetFrames();
}
