#pragma once

#include "platform/display/Bitmap.h"
#include "platform/display/Gpu.h"

// An image on the GPU, or a part of one. Once disposed, or lost, it is still safe to show: it draws nothing.
class Texture : public Object {
    CLASS()
public:
    // `scale` is pixels for each unit of the picture's size.
    static Ref<Texture> fromBitmap(Ref<Bitmap> bitmap, double scale = 1);
    static Ref<Texture> fromColor(int color, double alpha = 1, int width = 1, int height = 1);
    // From a CTEX container (ETC1 or ETC2); decoded here where the GPU can't.
    static Ref<Texture> fromCompressed(Ref<Bytes> data);
    // Brought to the GPU a part a frame; tells when it is there.
    static void fromBitmapLater(Ref<Bitmap> bitmap, double scale, Function<void(Ref<Texture>)> done);
    static void fromCompressedLater(Ref<Bytes> data, Function<void(Ref<Texture>)> done);
    // From pixels as the GPU takes them, at once or a part a frame.
    UNLISTED static Ref<Texture> fromImage(Ref<GpuImage> image, double scale = 1);
    UNLISTED static void fromImageLater(Ref<GpuImage> image, double scale, Function<void(Ref<Texture>)> done);
    // A part of another one, in its units.
    static Ref<Texture> region(Ref<Texture> whole, Rectangle part);

    PROPERTY double width() const { return _width; }
    PROPERTY double height() const { return _height; }
    PROPERTY bool isDisposed() const { return !_image || _image->isDisposed(); }
    // Frees the memory of the whole, also for its parts.
    void dispose();
    // Shows what the other one does, wherever this one is in use.
    void replaceBy(Ref<Texture> other);

private:
    friend class Painter;
    void show(Ref<GpuImage> image, Rectangle part, double scale);

    Ref<GpuImage> _image;
    double _scale = 1;
    double _width = 0, _height = 0;
    // In pixels of the image.
    Rectangle _part;
    // From 0 to 1.
    std::array<float, 4> _corners{};
    ImageEdges _edges{};
    bool _isWhole = true;
};
