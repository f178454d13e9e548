#pragma once

#include "platform/Service.h"
#include "runtime/Bytes.h"
#include "runtime/Geometry.h"

// Pixels in memory: red, green, blue, alpha, not multiplied.
class Bitmap : public Object {
    CLASS()
public:
    Bitmap(int width = 0, int height = 0) : _width(width), _height(height), pixels(size_t(width) * size_t(height) * 4) {}
    // From PNG or JPEG. An Error says what is wrong with the bytes, or that there are more pixels than allowed.
    static Ref<Bitmap> decode(Ref<Bytes> bytes, double mostPixels = 64e6);
    // Beside the program: tells the bitmap, or null and what is wrong, on a later turn.
    static void decodeLater(Ref<Bytes> bytes, Function<void(Ref<Bitmap>, Text)> done, double mostPixels = 64e6);

    PROPERTY int width() const { return _width; }
    PROPERTY int height() const { return _height; }
    void dispose();
    Ref<Bytes> toPng() const;

private:
    int _width, _height;

public:
    UNLISTED std::vector<uint8_t> pixels;
};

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
    // A part of another one, in its units.
    static Ref<Texture> region(Ref<Texture> whole, Rectangle part);

    PROPERTY double width() const { return _width; }
    PROPERTY double height() const { return _height; }
    PROPERTY bool isDisposed() const;
    // Frees the memory of the whole, also for its parts.
    void dispose();

private:
    friend class Painter;
    Ref<Object> _onGpu;
    double _width = 0, _height = 0;
    Rectangle _part; // In the whole, from 0 to 1.
};

// Textures by name, from one texture and the XML that tells of its parts.
class TextureAtlas : public Object {
    CLASS()
public:
    TextureAtlas(Ref<Texture> texture = nullptr, Text xml = nullptr);
    Ref<Texture> getTexture(Text name) const;
    Ref<List<Text>> getNames() const;
    PROPERTY Ref<Texture> texture() const { return _texture; }
    void dispose();

private:
    Ref<Texture> _texture;
    Ref<Map<Text, Ref<Texture>>> _parts = make<Map<Text, Ref<Texture>>>();
};
