/*
 * Checks how pictures are read from PNG, JPEG and CTEX bytes, and written as PNG and CTEX. The
 * tests build their files in memory, partly with libpng and libjpeg directly, so that the decoder
 * also meets files that its own encoder didn't write. PNG pixels have to come back exactly, while
 * JPEG and the encoded CTEX pictures get a tolerance. Damaged files are good ones that were cut or
 * had a byte changed, and `errorOf` turns the resulting error into a text to search. Decoding in
 * the background reports to a `Decoded`, which the test waits for.
 */
#include "platform/display/Bitmap.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Ctex.h"
#include "platform/display/TextureAtlas.h"
#include "tests/Test.h"
#include "tests/platform/Await.h"

#include <cstdio>

#include <jpeglib.h>
#include <png.h>

// Creates a picture that changes from transparent red at the left to opaque blue at the right, and gets darker
// downwards.
static Ref<Bitmap> samplePicture(int width, int height)
{
    auto bitmap = make<Bitmap>(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            uint8_t* pixel = &bitmap->pixels[size_t(y * width + x) * 4];
            // The last column gets exactly 255, which needs a width of at least 2, as 1 would
            // divide by zero. With a width of 31, column 15 gets 15 * 255 / 30 = 127.
            int across = x * 255 / (width - 1);
            pixel[0] = uint8_t(255 - across);
            pixel[1] = uint8_t(255 - y * 255 / height);
            pixel[2] = uint8_t(across);
            // Color and alpha are independent: the first column is full red with an alpha of 0. A
            // reader that multiplied the colors by alpha would lose that red and fail the exact
            // comparisons.
            pixel[3] = uint8_t(across);
        }
    return bitmap;
}

// Compresses a picture of a single color as a progressive JPEG. RGB uses the first three values of
// `color`, CMYK all four.
static Ref<Bytes> jpeg(int width, int height, std::array<uint8_t, 4> color, J_COLOR_SPACE space)
{
    jpeg_compress_struct out{};
    jpeg_error_mgr errors{};
    // The error handler has to be in place before the compressor is created, since creating it can
    // already report errors.
    out.err = jpeg_std_error(&errors);
    jpeg_create_compress(&out);
    unsigned char* data = nullptr;
    unsigned long size = 0;
    // libjpeg allocates the buffer itself and may replace it as it grows. `data` and `size` are
    // therefore read after jpeg_finish_compress, and the caller frees the buffer.
    jpeg_mem_dest(&out, &data, &size);
    out.image_width = JDIMENSION(width);
    out.image_height = JDIMENSION(height);
    out.in_color_space = space;
    out.input_components = space == JCS_CMYK ? 4 : 3;
    // The defaults depend on the input color space, so that is set before. They also reset the
    // scans, so the progressive mode is chosen afterwards.
    jpeg_set_defaults(&out);
    jpeg_simple_progression(&out);
    jpeg_start_compress(&out, true);
    std::vector<uint8_t> row;
    for (int x = 0; x < width; ++x)
        row.insert(row.end(), color.begin(), color.begin() + out.input_components);
    // The same row is passed for each line of the picture, which makes it a plain area.
    JSAMPROW rows = row.data();
    while (out.next_scanline < out.image_height)
        jpeg_write_scanlines(&out, &rows, 1);
    jpeg_finish_compress(&out);
    jpeg_destroy_compress(&out);
    auto bytes = make<Bytes>(std::vector<uint8_t>(data, data + size));
    std::free(data);
    return bytes;
}

// Writes a PNG with one of the filters of that format, which store the differences between neighbouring pixels.
static Ref<Bytes> filteredPng(const Ref<Bitmap>& picture, int filter, int interlacing)
{
    auto bytes = make<Bytes>();
    png_struct* png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_info* info = png_create_info_struct(png);
    // libpng takes a plain function pointer, so the lambda can't capture the target and finds it
    // through the io pointer instead.
    auto write = [](png_struct* from, uint8_t* data, size_t size) {
        auto& to = static_cast<Bytes*>(png_get_io_ptr(from))->data;
        to.insert(to.end(), data, data + size);
    };
    png_set_write_fn(png, bytes.get(), write, nullptr);
    png_set_IHDR(png, info, uint32_t(picture->width()), uint32_t(picture->height()), 8, PNG_COLOR_TYPE_RGBA,
        interlacing, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_set_filter(png, PNG_FILTER_TYPE_BASE, filter);
    // libpng gets pointers into the picture, not copies, so `rows` and `picture` must last until
    // png_write_png is done.
    std::vector<uint8_t*> rows;
    for (int y = 0; y < picture->height(); ++y)
        rows.push_back(&picture->pixels[size_t(y * picture->width()) * 4]);
    png_set_rows(png, info, rows.data());
    png_write_png(png, info, PNG_TRANSFORM_IDENTITY, nullptr);
    png_destroy_write_struct(&png, &info);
    return bytes;
}

static Ref<Bytes> cut(const Ref<Bytes>& bytes, double part)
{
    // The size is rounded down, and the result is a new object, so the original stays whole for
    // further cases.
    return make<Bytes>(bytes->view().substr(0, size_t(bytes->size() * part)));
}

// Returns the message of the `Error` that `work` throws, or an empty text if it throws nothing.
// Exceptions of other types pass through and fail the test.
static std::string errorOf(const std::function<void()>& work)
{
    try {
        work();
    } catch (const Error& error) {
        return error.message().str();
    }
    return "";
}

TEST(Bitmaps, KeepTheirPixelsInAPng)
{
    auto bitmap = samplePicture(31, 17);
    auto read = Bitmap::decode(bitmap->toPng());
    EXPECT_EQ(read->width(), 31);
    EXPECT_EQ(read->pixels, bitmap->pixels);
}

TEST(Bitmaps, AreReadFromEveryKindOfPng)
{
    auto bitmap = samplePicture(150, 90);
    // Makes neighbouring pixels differ irregularly, so that the filters have more to store than an
    // even gradient. As 7 and 4 share no divisor, the steps reach all channels: bytes 0, 7, 14 and
    // 21 belong to red, alpha, blue and green.
    for (size_t i = 0; i < bitmap->pixels.size(); i += 7)
        bitmap->pixels[i] ^= uint8_t(i * i);
    for (int filter : {PNG_FILTER_NONE, PNG_FILTER_SUB, PNG_FILTER_UP, PNG_FILTER_AVG, PNG_FILTER_PAETH})
        for (int interlacing : {PNG_INTERLACE_NONE, PNG_INTERLACE_ADAM7})
            EXPECT_EQ(Bitmap::decode(filteredPng(bitmap, filter, interlacing))->pixels, bitmap->pixels)
                << filter << ", " << interlacing;
}

TEST(Bitmaps, ComeFromPhotographs)
{
    // The second photo is made for printing: its colors are cyan, magenta, yellow and black, and stored inverted.
    for (auto& photo : {jpeg(20, 10, {250, 100, 30}, JCS_RGB), jpeg(20, 10, {250, 100, 30, 255}, JCS_CMYK)}) {
        auto read = Bitmap::decode(photo);
        ASSERT_EQ(read->width(), 20);
        // The last pixel shows that decoding got to the end of the picture.
        const uint8_t* last = &read->pixels[read->pixels.size() - 4];
        // One list fits both photos: in inverted CMYK, a black of 255 means no black ink, so the
        // other three values are already red, green and blue. The alpha of 255 isn't in the files,
        // as JPEG has none.
        for (auto [channel, value] : {std::pair{0, 250}, {1, 100}, {2, 30}, {3, 255}})
            EXPECT_NEAR(last[channel], value, 3) << channel;
    }
}

TEST(Bitmaps, ReportWhatIsWrongWithADamagedFile)
{
    auto png = samplePicture(100, 100)->toPng();
    auto photo = jpeg(100, 100, {1, 2, 3}, JCS_RGB);
    auto huge = make<Bytes>(png->data);
    // The width starts at byte 16, after 8 bytes of signature, 4 of length and 4 of chunk type,
    // with its highest byte first. 100 thus becomes 0x40000064, which is 1,073,741,924.
    huge->data[16] = 0x40; // Change the width that the file claims.
    auto wrong = make<Bytes>(png->data);
    wrong->data[size_t(wrong->size()) / 2] ^= 0x55;
    // A part of 0.0002 is shorter than the 8 bytes of a PNG signature as long as the file has less
    // than 40,000 bytes, so it can't be recognized as a PNG. The longer cuts keep the signature
    // and fail later.
    struct {
        Ref<Bytes> bytes;
        const char* error;
    } cases[] = {
        {make<Bytes>(), "neither PNG nor JPEG"},
        {make<Bytes>(std::string_view("<html>Not found</html>")), "neither PNG nor JPEG"},
        {cut(png, 0.0002), "neither PNG nor JPEG"},
        {cut(png, 0.1), "damaged PNG"},
        {cut(png, 0.7), "damaged PNG"},
        {wrong, "damaged PNG"},
        {huge, "PNG"},
        {cut(photo, 0.1), "damaged JPEG"},
        {cut(photo, 0.9), "damaged JPEG"},
    };
    for (auto& [bytes, error] : cases)
        EXPECT_NE(errorOf([&bytes = bytes] { Bitmap::decode(bytes); }).find(error), std::string::npos)
            << error << ", not " << errorOf([&bytes = bytes] { Bitmap::decode(bytes); });
    // The limit is one below the 10,000 pixels of these pictures, and it holds for both formats.
    for (auto& bytes : {png, photo})
        EXPECT_NE(errorOf([&] { Bitmap::decode(bytes, 9999); }).find("100 x 100 pixels, where at most 9999"),
            std::string::npos);
}

// Receives the result of decodeLater. A width of -1 means that it was called without a bitmap,
// while 0 means that it wasn't called yet.
class Decoded : public Object {
public:
    void take(Ref<Bitmap> bitmap, Text error)
    {
        width = bitmap ? bitmap->width() : -1;
        this->error = error;
        // The test waits for this count, so the other fields are set before it.
        ++times;
    }
    int width = 0, times = 0;
    Text error;
};

TEST(Bitmaps, AreDecodedInTheBackgroundEvenIfTheirBytesAreCleared)
{
    auto clock = ManualClock::install();
    auto good = make<Decoded>(), bad = make<Decoded>();
    auto png = samplePicture(300, 200)->toPng();
    auto half = cut(png, 0.5);
    Bitmap::decodeLater(png, {good, &Decoded::take});
    Bitmap::decodeLater(half, {bad, &Decoded::take});
    // Clearing the bytes right after the calls proves that decodeLater doesn't depend on their
    // content any more once it has returned.
    png->clear();
    half->clear();
    // The callback must not run inside of decodeLater. It comes while the test waits.
    EXPECT_EQ(good->times, 0);
    ASSERT_TRUE(waitUntil([&] { return good->times && bad->times; }));
    EXPECT_EQ(good->width, 300);
    EXPECT_TRUE(good->error.isNull());
    EXPECT_EQ(bad->width, -1);
    EXPECT_TRUE(bad->error.contains("damaged PNG")) << bad->error.view();
}

// Puts a 16-byte header before ready-made blocks. Width and height take four bytes each, highest
// first, of which just the last is filled, so neither may exceed 255.
static Ref<Bytes> compressed(bool hasAlpha, int width, int height, std::span<const uint8_t> blocks)
{
    auto bytes = make<Bytes>(
        std::vector<uint8_t>{'C', 'T', 'E', 'X', 1, 1, hasAlpha, 0, 0, 0, 0, uint8_t(width), 0, 0, 0, uint8_t(height)});
    bytes->data.insert(bytes->data.end(), blocks.begin(), blocks.end());
    return bytes;
}

TEST(CompressedPictures, LookAsAGpuShowsThem)
{
    // A block has eight bytes for the alpha values, and eight for the colors. `pixels` are on the diagonal from the
    // upper left corner to the lower right one, as 0xRRGGBBAA.
    struct {
        const char* kind;
        std::array<uint8_t, 16> block;
        std::array<uint32_t, 4> pixels;
    } cases[] = {
        {"two halves", {0xf0, 0x70, 0x09, 0x7e, 0xa4, 0xb9, 0x53, 0x01, 0x03, 0xc4, 0xd9, 0x59, 0x29, 0x6c, 0x55, 0xc5},
            {0x1de9fadb, 0x09d5e6ff, 0x00002ffe, 0x5465bac6}},
        {"halves, the second relative",
            {0xe3, 0x9f, 0xbd, 0x9a, 0x66, 0x96, 0x9c, 0x8c, 0x2d, 0x81, 0x27, 0x96, 0x22, 0x80, 0x58, 0xd2},
            {0x3b9633ff, 0x007400ff, 0x65c05df5, 0x28a430f5}},
        {"one colour and three tones",
            {0xe8, 0x24, 0xa8, 0xb4, 0x80, 0x83, 0x5e, 0x17, 0x0c, 0x4f, 0xda, 0x7a, 0x68, 0xae, 0x96, 0x00},
            {0x4444fff2, 0xf4c18ee2, 0x4444ffe2, 0xf4c18efe}},
        {"two colours in two tones",
            {0xf7, 0x07, 0x7d, 0xa1, 0xac, 0x49, 0xa0, 0x8c, 0x89, 0x05, 0xca, 0xde, 0x6b, 0x43, 0x41, 0x94},
            {0xb06cd2f7, 0xb06cd2f7, 0xb06cd2f7, 0x28394af7}},
        {"plane", {0xf7, 0xc5, 0x00, 0x38, 0xad, 0x8a, 0x0a, 0x12, 0xc9, 0x5f, 0x06, 0x23, 0xf3, 0xe6, 0x66, 0x4f},
            {0x92df92d3, 0x7bbead8b, 0x9d8e7fff, 0x866c9a8b}},
    };
    for (auto& [kind, block, pixels] : cases) {
        // Without alpha, a block has just the eight bytes for colors, so the first eight of the
        // case are left out.
        auto colors = Ctex::read(*compressed(false, 4, 4, std::span(block).subspan(8))).decode();
        auto alpha = Ctex::read(*compressed(true, 4, 4, block)).decode();
        for (size_t i = 0; i < 4; ++i) {
            // In rows of four, these are the pixels (0,0), (2,1), (1,2) and (3,3) as column and
            // row. A decoder that swapped rows and columns would exchange the second and the
            // third.
            size_t at = std::array{0, 6, 9, 15}[i] * 4;
            const uint8_t* color = &colors->pixels[at];
            EXPECT_EQ(uint32_t(color[0] << 24 | color[1] << 16 | color[2] << 8 | alpha->pixels[at + 3]), pixels[i])
                << kind << ", pixel " << i;
        }
    }
}

TEST(CompressedPictures, StayCloseToTheOriginal)
{
    for (auto [flavour, most] : {std::pair{Ctex::Flavour::Etc1, 5.0}, {Ctex::Flavour::Etc2, 2.5}}) {
        auto original = samplePicture(62, 37);
        auto bytes = Ctex::encode(*original, flavour);
        // The sides are rounded up to whole blocks of 4 pixels: 62 x 37 pixels need 16 x 10 blocks
        // of 16 bytes, and with the header that makes 2576 bytes.
        EXPECT_EQ(bytes->size(), 16 + 16 * 10 * 16);
        Ctex picture = Ctex::read(*bytes);
        EXPECT_EQ(picture.flavour, flavour);
        auto read = picture.decode();
        ASSERT_EQ(read->pixels.size(), original->pixels.size());
        double difference = 0;
        for (size_t i = 0; i < read->pixels.size(); ++i) {
            // `i | 3` is the alpha byte of the same pixel, such as 7 for byte 5. Color errors
            // count as much as the pixel is visible: a difference of 10 at an alpha of 51 adds 2.
            // Errors of alpha itself count in full.
            double weight = i % 4 == 3 ? 1 : original->pixels[i | 3] / 255.0;
            difference += std::abs(read->pixels[i] - original->pixels[i]) * weight;
        }
        EXPECT_LT(difference / double(read->pixels.size()), most);
    }
}

TEST(CompressedPictures, AreRejectedIfTheyAreIncomplete)
{
    auto good = Ctex::encode(*samplePicture(8, 8));
    // Works on a copy, so that each case differs from the good file in one byte.
    auto changed = [&](size_t at, uint8_t value) {
        auto bytes = make<Bytes>(good->data);
        bytes->data[at] = value;
        return bytes;
    };
    EXPECT_EQ(errorOf([&] { Ctex::read(*good); }), "");
    // Byte 8 is the highest of the width and byte 11 the lowest. The last three cases therefore
    // claim a gigantic width, a width of 0, and 200 pixels with the blocks for just 8.
    for (auto& bytes : {make<Bytes>(), cut(good, 0.1), cut(good, 0.9), changed(0, 'X'), changed(4, 2), changed(5, 2),
             changed(8, 255), changed(11, 0), changed(11, 200)})
        EXPECT_NE(errorOf([&] { Ctex::read(*bytes); }), "");
}

TEST(Atlases, KnowTheirPartsByName)
{
    // The part `Other` is skipped, and the name is unescaped from a&amp;b to a&b.
    auto atlas = make<TextureAtlas>(Texture::fromBitmap(make<Bitmap>(64, 64)),
        "<?xml version=\"1.0\"?><TextureAtlas><SubTexture name=\"image-12\" x=\"0\" y=\"0\" width=\"64\" "
        "height=\"32\"/>"
        "<Other/><SubTexture name=\"a&amp;b\" x=\"8\" y=\"40\" width=\"10\" height=\"5\"/></TextureAtlas>");
    EXPECT_EQ(atlas->getNames()->items(), (std::vector<Text>{"image-12", "a&b"}));
    EXPECT_EQ(atlas->getTexture("image-12")->height(), 32);
    EXPECT_EQ(atlas->getTexture("a&b")->width(), 10);
    EXPECT_EQ(atlas->getTexture("image-13"), nullptr);
    atlas->dispose();
    // A part can still be looked up after the atlas was disposed, but reports that it is disposed
    // too.
    EXPECT_TRUE(atlas->getTexture("a&b")->isDisposed());
    EXPECT_NE(errorOf([] { make<TextureAtlas>(nullptr, "<TextureAtlas><SubTexture"); }), "");
}
