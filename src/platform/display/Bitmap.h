#pragma once

#include "runtime/Runtime.h"

class GpuPixels;

// Not cleared before it is written, and in huge pages where the system has them: for a large picture either takes as
// long as to decode it.
struct PixelMemory {
    static void* take(size_t bytes);
    static void give(void* memory, size_t bytes);
};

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

// Pixels in memory: red, green, blue, alpha, not multiplied.
class Bitmap : public Object {
    CLASS()
public:
    Bitmap(int width = 0, int height = 0);
    // From PNG or JPEG. An Error says what is wrong with the bytes, or that there are more pixels than allowed.
    static Ref<Bitmap> decode(Ref<Bytes> bytes, double mostPixels = 64e6);
    // Beside the program: tells the bitmap, or null and what is wrong, on a later turn.
    static void decodeLater(Ref<Bytes> bytes, Function<void(Ref<Bitmap>, Text)> done, double mostPixels = 64e6);
    // The same for one that only becomes a texture: it has its pixels in `forGpu` alone.
    static void decodeForGpuLater(Ref<Bytes> bytes, Function<void(Ref<Bitmap>, Text)> done);

    PROPERTY int width() const { return _width; }
    PROPERTY int height() const { return _height; }
    UNLISTED void setPixels(int width, int height, PixelValues values);
    // Leaves an empty one.
    void dispose();
    UNLISTED PixelValues multipliedByAlpha() const;
    Ref<Bytes> toPng() const;

private:
    int _width, _height;

public:
    UNLISTED PixelValues pixels;
    // Shared with the textures.
    UNLISTED std::shared_ptr<GpuPixels> forGpu;
};
