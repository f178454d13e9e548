#include "platform/display/Bitmap.h"

#include "platform/display/GpuPixels.h"
#include "platform/display/PlainPng.h"
#include "platform/worker/Worker.h"

#include <csetjmp>
#include <cstdio>
#include <map>
#include <mutex>
#include <stdexcept>

#include <jpeglib.h>

#include <jerror.h>
#include <png.h>
#ifdef __linux__
#include <sys/mman.h>

constexpr size_t kHugePage = 2 << 20;
static size_t wholePages(size_t bytes) { return (bytes + kHugePage - 1) / kHugePage * kHugePage; }

// While pictures are loaded, the next ones take the memory of those that the GPU has: new memory is cleared by the
// system, which takes as long as to decode them. It is kept until the worker has had nothing to do for a while.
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
    static auto& spare = *new SparePixelMemory;
    return spare;
}
#endif

void* PixelMemory::take(size_t bytes)
{
#ifdef __linux__
    if (bytes >= kHugePage / 2) {
        size_t size = wholePages(bytes);
        if (void* spare = spareMemory().take(size))
            return spare;
        void* place = mmap(nullptr, size + kHugePage, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
        if (place == MAP_FAILED)
            throw std::bad_alloc();
        // They begin at their multiples, so the mapping is cut to that.
        auto* begin = static_cast<uint8_t*>(place);
        size_t before = (kHugePage - reinterpret_cast<uintptr_t>(begin) % kHugePage) % kHugePage;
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

static void multiplyByAlpha(PixelValues& pixels)
{
    static_assert(std::endian::native == std::endian::little, "a pixel as a number has its alpha on top");
    // Most pictures are opaque for the most part: that is looked for in 16 pixels at a time.
    constexpr size_t kStretch = 16 * 4;
    constexpr uint32_t kOpaque = 0xff000000, kTwoColors = 0xff00ff;
    std::array<uint32_t, 16> stretch{};
    for (size_t begin = 0; begin < pixels.size(); begin += kStretch) {
        size_t size = std::min(kStretch, pixels.size() - begin);
        std::memcpy(stretch.data(), &pixels[begin], size);
        uint32_t common = kOpaque;
        for (uint32_t pixel : stretch)
            common &= pixel;
        if (common == kOpaque)
            continue;
        for (uint32_t& pixel : stretch) {
            // Two colours at once, alpha as one that is multiplied by 255. The sum of shifts divides by 255.
            uint32_t alpha = pixel >> 24;
            uint32_t redAndBlue = (pixel & kTwoColors) * alpha + 0x800080;
            uint32_t green = ((pixel >> 8 & 0xff) | 0xff0000) * alpha + 0x800080;
            redAndBlue = (redAndBlue + (redAndBlue >> 8 & kTwoColors)) >> 8 & kTwoColors;
            green = (green + (green >> 8 & kTwoColors)) & ~kTwoColors;
            pixel = redAndBlue | green;
        }
        std::memcpy(&pixels[begin], stretch.data(), size);
    }
}

// Pictures are also decoded beside the program. What happens there touches no object of it.
struct Pixels {
    int width = 0, height = 0;
    PixelValues values;

    void setSize(double newWidth, double newHeight, double mostPixels, size_t bytesMore = 0)
    {
        if (newWidth < 1 || newHeight < 1 || newWidth * newHeight > mostPixels)
            throw std::runtime_error(numberToText(newWidth) + " x " + numberToText(newHeight)
                + " pixels, where at most " + numberToText(mostPixels) + " are allowed");
        width = toInt32(newWidth);
        height = toInt32(newHeight);
        size_t size = size_t(width) * size_t(height) * 4;
        values.reserve(size + bytesMore);
        values.resize(size);
    }
};

static Pixels decodePng(std::span<const uint8_t> bytes, double mostPixels)
{
    Pixels pixels;
    if (PlainPng plain(bytes); plain.isOne()) {
        pixels.setSize(plain.width(), plain.height(), mostPixels, plain.bytesMore());
        if (plain.read(pixels.values))
            return pixels;
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) {
        image.format = PNG_FORMAT_RGBA;
        try {
            pixels.setSize(image.width, image.height, mostPixels);
        } catch (...) {
            png_image_free(&image);
            throw;
        }
        if (png_image_finish_read(&image, nullptr, pixels.values.data(), 0, nullptr))
            return pixels;
    }
    throw std::runtime_error(std::string("damaged PNG: ") + image.message);
}

struct JpegReader {
    jpeg_decompress_struct picture{};
    jpeg_error_mgr errors{};
    jpeg_progress_mgr progress{};
    std::jmp_buf failed;
    char message[JMSG_LENGTH_MAX] = "";

    JpegReader()
    {
        picture.err = jpeg_std_error(&errors);
        picture.client_data = this;
        errors.error_exit = [](j_common_ptr common) { fail(common); };
        // What is only odd is passed over; what is missing is not.
        errors.emit_message = [](j_common_ptr common, int level) {
            int code = common->err->msg_code;
            if (level < 0 && (code == JWRN_JPEG_EOF || code == JWRN_HIT_MARKER))
                fail(common);
        };
        // A small file can ask for a hundred thousand passes over a large picture.
        progress.progress_monitor = [](j_common_ptr common) {
            if (reinterpret_cast<j_decompress_ptr>(common)->input_scan_number > 200)
                fail(common);
        };
    }
    ~JpegReader() { jpeg_destroy_decompress(&picture); }

    [[noreturn]] static void fail(j_common_ptr common)
    {
        auto* self = static_cast<JpegReader*>(common->client_data);
        common->err->format_message(common, self->message);
        std::longjmp(self->failed, 1);
    }

    // Both answer false when it fails; nothing in them may need a destructor.
    bool readHeader(std::span<const uint8_t> bytes)
    {
        if (setjmp(failed))
            return false;
        jpeg_create_decompress(&picture);
        picture.progress = &progress;
        jpeg_mem_src(&picture, bytes.data(), bytes.size());
        jpeg_read_header(&picture, true);
        return true;
    }
    bool readPixels(uint8_t* target)
    {
        if (setjmp(failed))
            return false;
        bool isForPrint = picture.num_components == 4;
        picture.out_color_space = isForPrint ? JCS_CMYK : JCS_EXT_RGBA;
        jpeg_start_decompress(&picture);
        while (picture.output_scanline < picture.output_height) {
            JSAMPROW row = target + size_t(picture.output_scanline) * picture.output_width * 4;
            jpeg_read_scanlines(&picture, &row, 1);
            if (isForPrint)
                toScreenColors(row);
        }
        jpeg_finish_decompress(&picture);
        return true;
    }
    void toScreenColors(uint8_t* row) const
    {
        // The usual maker of such files stores them inverted.
        int inverted = picture.saw_Adobe_marker ? 0 : 255;
        for (unsigned x = 0; x < picture.output_width; ++x, row += 4) {
            int black = std::abs(inverted - row[3]);
            for (int i = 0; i < 3; ++i)
                row[i] = uint8_t(std::abs(inverted - row[i]) * black / 255);
            row[3] = 255;
        }
    }
};

static Pixels decodeJpeg(std::span<const uint8_t> bytes, double mostPixels)
{
    auto reader = std::make_unique<JpegReader>();
    Pixels pixels;
    if (reader->readHeader(bytes)) {
        pixels.setSize(reader->picture.image_width, reader->picture.image_height, mostPixels);
        if (reader->readPixels(pixels.values.data()))
            return pixels;
    }
    throw std::runtime_error(std::string("damaged JPEG: ") + reader->message);
}

static Pixels decodePixels(std::span<const uint8_t> bytes, double mostPixels)
{
    if (bytes.size() >= 8 && png_sig_cmp(bytes.data(), 0, 8) == 0)
        return decodePng(bytes, mostPixels);
    if (bytes.size() >= 3 && bytes[0] == 0xff && bytes[1] == 0xd8 && bytes[2] == 0xff)
        return decodeJpeg(bytes, mostPixels);
    throw std::runtime_error("neither PNG nor JPEG");
}

static Ref<Bitmap> toBitmap(Pixels pixels)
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
    if (width < 0 || height < 0 || double(width) * height > 1 << 28)
        throw RangeError("no bitmap can have " + Text::of(width) + " x " + height + " pixels");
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
        // Its own: whoever holds the bytes may clear them meanwhile.
        std::vector<uint8_t> bytes;
        Pixels pixels;
        std::shared_ptr<GpuPixels> forGpu;
        std::string error;
    };
    auto work = std::make_shared<Work>(Work{bytes->data, {}, {}, {}});
    auto decode = [work, mostPixels, isForGpu] {
        try {
            work->pixels = decodePixels(work->bytes, mostPixels);
            if (isForGpu) {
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
        bitmap->forGpu = std::move(work->forGpu);
        done(bitmap, nullptr);
    };
#ifdef __linux__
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

const PixelValues& GpuPixels::values()
{
    if (_values.empty() && !_file.empty()) {
        _values = decodePixels(_file, double(_size)).values;
        multiplyByAlpha(_values);
    }
    return _values;
}

uint8_t GpuPixels::alphaAt(int x, int y, int width)
{
    size_t pixel = size_t(y) * size_t(width) + size_t(x);
    if (!_values.empty())
        return _values[pixel * 4 + 3];
    if (_alphas.empty()) {
        _alphas.resize(_size / 4);
        for (size_t i = 0; i < _alphas.size(); ++i)
            _alphas[i] = values()[i * 4 + 3];
        letGo();
    }
    return _alphas[pixel];
}

void GpuPixels::letGo()
{
    if (!_file.empty())
        PixelValues().swap(_values);
}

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
    if (forGpu)
        throw Error("a bitmap that was decoded for the GPU can't become a PNG");
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(_width);
    image.height = png_uint_32(_height);
    image.format = PNG_FORMAT_RGBA;
    // A fifth larger, but made and read in a third of the time.
    image.flags = PNG_IMAGE_FLAG_FAST;
    auto png = make<Bytes>();
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    png->data.resize(size);
    if (!png_image_write_to_memory(&image, png->data.data(), &size, 0, pixels.data(), 0, nullptr))
        throw Error("bitmap of " + Text::of(_width) + " x " + _height + " pixels can't become a PNG: " + image.message);
    png->data.resize(size);
    return png;
}
