/*
 * Decodes pictures into bitmaps, on the calling thread or on a worker, and turns bitmaps into PNG.
 * The pixel vectors get their memory from `PixelMemory`, which on Linux maps large pieces directly
 * and offers freed ones to `SparePixelMemory`. That accepts them only between `begin`, which is
 * called for each decoding on a worker, and `giveBack`, which runs when the worker is idle.
 * Several threads may allocate and free pixels, so a lock protects the spare pieces. A picture
 * decoded for the GPU leaves `pixels` empty and has its values in `forGpu`.
 */
#include "platform/display/Bitmap.h"

#include "platform/display/DecodedPixels.h"
#include "platform/display/GpuPixels.h"
#include "platform/worker/Worker.h"

#include <mutex>
#include <png.h>
#include <stdexcept>
#include <sys/mman.h>

#ifdef __linux__

constexpr size_t kHugePage = 2 << 20;
// Rounds up to a multiple of 2 MiB: 3 MiB become 4 MiB, and 4 MiB stay.
static size_t wholePages(size_t bytes) { return (bytes + kHugePage - 1) / kHugePage * kHugePage; }

// Reuses the memory of pictures that the GPU has received for the next pictures that are loaded. New memory must be
// cleared by the system, which takes as long as decoding a picture. The spare memory is freed once the worker has been
// idle for a while.
struct SparePixelMemory {
    static constexpr size_t kMost = 32 << 20;

    void begin()
    {
        std::lock_guard held(_lock);
        _isLoading = true;
    }
    void* take(size_t size)
    {
        std::lock_guard held(_lock);
        // Take the smallest piece that is large enough. What is left over is cut from its end, and
        // all sizes are multiples of a huge page, so the piece stays aligned.
        auto found = _pieces.lower_bound(size);
        if (found == _pieces.end())
            return nullptr;
        auto [whole, piece] = *found;
        _pieces.erase(found);
        _size -= whole;
        if (whole > size)
            munmap(piece + size, whole - size);
        return piece;
    }
    // If this returns false, the memory still belongs to the caller, who must unmap it.
    bool keep(void* piece, size_t size)
    {
        std::lock_guard held(_lock);
        if (!_isLoading || _size + size > kMost)
            return false;
        _pieces.emplace(size, static_cast<uint8_t*>(piece));
        _size += size;
        return true;
    }
    void giveBack()
    {
        std::lock_guard held(_lock);
        _isLoading = false;
        for (auto [size, piece] : std::exchange(_pieces, {}))
            munmap(piece, size);
        _size = 0;
    }

private:
    std::mutex _lock;
    std::multimap<size_t, uint8_t*> _pieces;
    size_t _size = 0;
    bool _isLoading = false;
};

static SparePixelMemory& spareMemory()
{
    // The object is never destroyed, because pixels that are freed while the program exits still
    // need it.
    static auto& spare = *new SparePixelMemory;
    return spare;
}

#endif

void* PixelMemory::take(size_t bytes)
{
#ifdef __linux__
    // `give` must use the same limit and rounding, as it tells only from the size how the memory
    // was allocated.
    if (bytes >= kHugePage / 2) {
        size_t size = wholePages(bytes);
        if (void* spare = spareMemory().take(size))
            return spare;
        void* place = mmap(nullptr, size + kHugePage, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
        if (place == MAP_FAILED)
            throw std::bad_alloc();
        // Huge pages start at multiples of their size, so cut off what lies before and after them.
        auto* begin = static_cast<uint8_t*>(place);
        // If the mapping begins at 3 MiB, for example, 1 MiB is cut off before the aligned place
        // at 4 MiB, and the other 1 MiB of the extra page after the end.
        size_t before = (kHugePage - reinterpret_cast<uintptr_t>(begin) % kHugePage) % kHugePage;
        // munmap fails for a length of 0. The part after the end is never empty, since `before` is
        // less than a huge page.
        if (before)
            munmap(begin, before);
        munmap(begin + before + size, kHugePage - before);
        madvise(begin + before, size, MADV_HUGEPAGE);
        return begin + before;
    }
#endif
    return ::operator new(bytes);
}

void PixelMemory::give(void* memory, size_t bytes)
{
#ifdef __linux__
    if (bytes >= kHugePage / 2) {
        if (size_t size = wholePages(bytes); !spareMemory().keep(memory, size))
            munmap(memory, size);
        return;
    }
#endif
    ::operator delete(memory);
}

static Ref<Bitmap> toBitmap(DecodedPixels pixels)
{
    auto bitmap = make<Bitmap>();
    bitmap->setPixels(pixels.width, pixels.height, std::move(pixels.values));
    return bitmap;
}

static Text complaint(size_t size, const std::string& why)
{
    return "picture of " + Text::of(double(size)) + " bytes: " + Text(why);
}

Bitmap::Bitmap(int width, int height) : _width(width), _height(height)
{
    // Multiply as double, because the product of two ints may overflow. The limit of 2^28 pixels
    // amounts to 1 GiB.
    if (width < 0 || height < 0 || double(width) * height > 1 << 28)
        throw RangeError("a bitmap can't have " + Text::of(width) + " x " + height + " pixels");
    // The explicit 0 is needed: without it, PixelAllocator would leave the values uninitialized.
    pixels.resize(size_t(width) * size_t(height) * 4, 0);
}

Ref<Bitmap> Bitmap::decode(Ref<Bytes> bytes, double mostPixels)
{
    try {
        return toBitmap(decodePixels(bytes->data, mostPixels));
    } catch (const std::runtime_error& error) {
        throw Error(complaint(bytes->data.size(), error.what()));
    }
}

static void decodeBeside(Ref<Bytes> bytes, Function<void(Ref<Bitmap>, Text)> done, double mostPixels, bool isForGpu)
{
    struct Work {
        // This is a copy, because the owner of the original bytes may clear them meanwhile.
        std::vector<uint8_t> bytes;
        DecodedPixels pixels;
        std::shared_ptr<GpuPixels> forGpu;
        std::string error;
    };
    auto work = std::make_shared<Work>(Work{bytes->data, {}, {}, {}});
    auto decode = [work, mostPixels, isForGpu] {
        try {
            work->pixels = decodePixels(work->bytes, mostPixels);
            if (isForGpu) {
                // The bitmap keeps its width and height, but gets no values of its own.
                auto values = std::exchange(work->pixels.values, {});
                multiplyByAlpha(values);
                work->forGpu = std::make_shared<GpuPixels>(std::move(values), std::move(work->bytes));
            }
        } catch (const std::exception& error) {
            work->error = error.what();
        }
    };
    auto tell = [work, done] {
        if (!work->error.empty()) {
            done(nullptr, complaint(work->bytes.size(), work->error));
            return;
        }
        auto bitmap = toBitmap(std::move(work->pixels));
        // This must follow `toBitmap`, since `setPixels` clears `forGpu`.
        bitmap->forGpu = std::move(work->forGpu);
        done(bitmap, nullptr);
    };
#ifdef __linux__
    // Begin before the task runs, or `keep` would refuse the pieces that are freed meanwhile.
    spareMemory().begin();
    Worker::whenIdle([] { spareMemory().giveBack(); });
#endif
    Worker::run(decode, {bytes, tell});
}

void Bitmap::decodeLater(Ref<Bytes> bytes, Function<void(Ref<Bitmap>, Text)> done, double mostPixels)
{
    decodeBeside(bytes, done, mostPixels, false);
}

void Bitmap::decodeForGpuLater(Ref<Bytes> bytes, Function<void(Ref<Bitmap>, Text)> done)
{
    decodeBeside(bytes, done, 64e6, true);
}

PixelValues Bitmap::multipliedByAlpha() const
{
    auto values = pixels;
    multiplyByAlpha(values);
    return values;
}

// Drops `forGpu`, which would otherwise still hold the former picture. Unless the pixels are kept
// there, `values` must have 4 bytes for each pixel.
void Bitmap::setPixels(int width, int height, PixelValues values)
{
    _width = width;
    _height = height;
    pixels = std::move(values);
    forGpu = nullptr;
}

void Bitmap::dispose() { setPixels(0, 0, {}); }

Ref<Bytes> Bitmap::toPng() const
{
    // Such a bitmap has no `pixels`, while libpng would read 4 bytes for each pixel of its width
    // and height.
    if (forGpu)
        throw Error("a bitmap that was decoded for the GPU can't be saved as PNG");
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(_width);
    image.height = png_uint_32(_height);
    image.format = PNG_FORMAT_RGBA;
    // This makes the file a fifth larger, but writing and reading it takes a third of the time.
    image.flags = PNG_IMAGE_FLAG_FAST;
    auto png = make<Bytes>();
    // This is the most that the PNG can take. Writing sets `size` to the bytes really used, and
    // the rest is then cut off.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    png->data.resize(size);
    if (!png_image_write_to_memory(&image, png->data.data(), &size, 0, pixels.data(), 0, nullptr))
        throw Error(
            "a bitmap of " + Text::of(_width) + " x " + _height + " pixels can't be saved as PNG: " + image.message);
    png->data.resize(size);
    return png;
}
