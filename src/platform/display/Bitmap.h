#pragma once

#include "runtime/Runtime.h"

class GpuPixels;

// Allocates the memory for the pixels of a picture. To save time, the memory isn't cleared, and a large picture gets
// huge memory pages if the system has them. Otherwise, this would take as long as decoding the picture.
struct PixelMemory {
    static void* take(size_t bytes);
    static void give(void* memory, size_t bytes);
};

// Lets a std::vector get its memory from PixelMemory.
template <class T> struct PixelAllocator {
    using value_type = T;
    PixelAllocator() = default;
    template <class U> PixelAllocator(const PixelAllocator<U>&) {}
    bool operator==(const PixelAllocator&) const = default;

    T* allocate(size_t count) { return static_cast<T*>(PixelMemory::take(count * sizeof(T))); }
    void deallocate(T* memory, size_t count) { PixelMemory::give(memory, count * sizeof(T)); }
    template <class U> void construct(U* place) { ::new (static_cast<void*>(place)) U; }
    template <class U, class... From> void construct(U* place, From&&... from)
    {
        ::new (static_cast<void*>(place)) U(std::forward<From>(from)...);
    }
};
using PixelValues = std::vector<uint8_t, PixelAllocator<uint8_t>>;

// A picture in memory. Its pixels are red, green, blue and alpha; the colours aren't multiplied by alpha.
class Bitmap : public Object {
    CLASS()
public:
    Bitmap(int width = 0, int height = 0);
    // Decodes a PNG or JPEG. Throws an Error if it is damaged, or has more pixels than allowed.
    static Ref<Bitmap> decode(Ref<Bytes> bytes, double mostPixels = 64e6);
    // Decodes the picture on another thread. `done` is called later, never before this function returns: with the
    // bitmap, or with null and an error message.
    static void decodeLater(Ref<Bytes> bytes, Function<void(Ref<Bitmap>, Text)> done, double mostPixels = 64e6);
    // Decodes a picture that is only used as a texture, on another thread. The bitmap has its pixels only in `forGpu`.
    static void decodeForGpuLater(Ref<Bytes> bytes, Function<void(Ref<Bitmap>, Text)> done);

    PROPERTY int width() const { return _width; }
    PROPERTY int height() const { return _height; }
    UNLISTED void setPixels(int width, int height, PixelValues values);
    // Releases the pixels. The bitmap is empty afterwards.
    void dispose();
    UNLISTED PixelValues multipliedByAlpha() const;
    Ref<Bytes> toPng() const;

private:
    int _width, _height;

public:
    UNLISTED PixelValues pixels;
    // The pixels of a bitmap that is only used as a texture, otherwise null. Shared with the textures that are created
    // from this bitmap.
    UNLISTED std::shared_ptr<GpuPixels> forGpu;
};
