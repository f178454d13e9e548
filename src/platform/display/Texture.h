#pragma once

#include "platform/display/Bitmap.h"
#include "platform/display/Gpu.h"

// An image on the GPU, or a part of one. A texture that was disposed of can still be used, but shows nothing.
class Texture : public Object {
    CLASS()
public:
    // These functions create a texture from a picture, or one that is filled with a colour. `scale` is the number of
    // pixels per unit of the texture's width and height.
    static Ref<Texture> fromBitmap(Ref<Bitmap> bitmap, double scale = 1);
    static Ref<Texture> fromColor(int color, double alpha = 1, int width = 1, int height = 1);
    // Creates a texture from a compressed picture (see Ctex.h). If the GPU can't use it, it is decoded first.
    static Ref<Texture> fromCompressed(Ref<Bytes> data);
    // These functions upload the picture over several frames. `done` is called when it is on the GPU, or with null and
    // an error message if the GPU doesn't take it.
    static void fromBitmapLater(Ref<Bitmap> bitmap, double scale, Function<void(Ref<Texture>, Text)> done);
    static void fromCompressedLater(Ref<Bytes> data, Function<void(Ref<Texture>, Text)> done);
    // These functions do the same with an image that already has the form that the GPU needs.
    UNLISTED static Ref<Texture> fromImage(Ref<GpuImage> image, double scale = 1);
    UNLISTED static void fromImageLater(Ref<GpuImage> image, double scale, Function<void(Ref<Texture>, Text)> done);
    // Returns a part of another texture. The rectangle is in units of that texture.
    static Ref<Texture> region(Ref<Texture> whole, Rectangle part);

    PROPERTY double width() const { return _width; }
    PROPERTY double height() const { return _height; }
    PROPERTY bool isDisposed() const { return !_image || _image->isDisposed(); }
    // Frees the memory of the whole image, so that other textures which use it show nothing either.
    void dispose();
    // Makes this texture show the same as the other one from now on.
    void replaceBy(Ref<Texture> other);

private:
    friend class Painter;
    void show(Ref<GpuImage> image, Rectangle part, double scale);

    Ref<GpuImage> _image;
    double _scale = 1;
    double _width = 0, _height = 0;
    // The part of the image that is shown, in pixels.
    Rectangle _part;
    // The corners of the visible part, as fractions of the image's width and height: left, top, right and bottom.
    std::array<float, 4> _corners{};
    ImageEdges _edges{};
    bool _isWhole = true;
};
