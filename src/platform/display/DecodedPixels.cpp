/*
 * Turns the bytes of a PNG or JPEG into pixels of four bytes each. decodePixels() tells the
 * formats apart by their first bytes and passes them to the decoder for that format. Both decoders
 * read the header first, let setSize() check the size and allocate the values, and then write the
 * pixels straight into them. Errors of the C libraries end as a std::runtime_error, for JPEG after
 * a longjmp out of the library. Multiplying by alpha is a separate step, which the decoders don't
 * call.
 */
#include "platform/display/DecodedPixels.h"

#include "platform/display/Bitmap.h"
#include "platform/display/PlainPng.h"

#include <csetjmp>
#include <stdexcept>

#include <jpeglib.h>

#include <jerror.h>
#include <png.h>

void multiplyByAlpha(PixelValues& pixels)
{
    static_assert(std::endian::native == std::endian::little, "a pixel as a number has its alpha on top");
    // Most pictures are mostly opaque, so check 16 pixels at a time and skip them if they are.
    constexpr size_t kStretch = 16 * 4;
    constexpr uint32_t kOpaque = 0xff000000, kTwoColors = 0xff00ff;
    std::array<uint32_t, 16> stretch{};
    for (size_t begin = 0; begin < pixels.size(); begin += kStretch) {
        size_t size = std::min(kStretch, pixels.size() - begin);
        // The last stretch can be shorter. The rest of the array then still holds older pixels or
        // zeros, which at worst cause needless work, because only `size` bytes are copied back.
        std::memcpy(stretch.data(), &pixels[begin], size);
        uint32_t common = kOpaque;
        for (uint32_t pixel : stretch)
            common &= pixel;
        if (common == kOpaque)
            continue;
        for (uint32_t& pixel : stretch) {
            // Multiply two channels at once. The shifts and sums divide by 255 with correct rounding.
            uint32_t alpha = pixel >> 24;
            uint32_t redAndBlue = (pixel & kTwoColors) * alpha + 0x800080;
            // Alpha takes the place of a second colour here. The 255 in the upper half makes it
            // come out of the division unchanged. Nothing carries from one half into the other,
            // since 255 * 255 + 128 + 254 is below 65536.
            uint32_t green = ((pixel >> 8 & 0xff) | 0xff0000) * alpha + 0x800080;
            // With alpha 128, a red of 200 becomes 25728, then 25828 by the sum, and 100 by the
            // shift.
            redAndBlue = (redAndBlue + (redAndBlue >> 8 & kTwoColors)) >> 8 & kTwoColors;
            green = (green + (green >> 8 & kTwoColors)) & ~kTwoColors;
            pixel = redAndBlue | green;
        }
        std::memcpy(&pixels[begin], stretch.data(), size);
    }
}

static DecodedPixels decodePng(std::span<const uint8_t> bytes, double mostPixels)
{
    DecodedPixels pixels;
    if (PlainPng plain(bytes); plain.canRead()) {
        pixels.setSize(plain.width(), plain.height(), mostPixels, plain.bytesMore());
        // If this fails, libpng decodes the picture from the start and replaces what was written
        // so far.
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
            // libpng releases its memory itself when a read fails or is finished. An exception
            // between the two calls leaves that to this code.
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
        // Ignore warnings about unusual data, but fail when data is missing.
        errors.emit_message = [](j_common_ptr common, int level) {
            int code = common->err->msg_code;
            if (level < 0 && (code == JWRN_JPEG_EOF || code == JWRN_HIT_MARKER))
                fail(common);
        };
        // A small file can ask for a hundred thousand passes over a large picture, so limit them.
        progress.progress_monitor = [](j_common_ptr common) {
            if (reinterpret_cast<j_decompress_ptr>(common)->input_scan_number > 200)
                fail(common);
        };
    }
    // This also works if the decoder was never created: `picture` starts as zeros, so libjpeg
    // finds nothing to release.
    ~JpegReader() { jpeg_destroy_decompress(&picture); }

    [[noreturn]] static void fail(j_common_ptr common)
    {
        auto* self = static_cast<JpegReader*>(common->client_data);
        common->err->format_message(common, self->message);
        std::longjmp(self->failed, 1);
    }

    // Both functions return false on failure. They leave by longjmp, so no local variable may need a destructor.
    bool readHeader(std::span<const uint8_t> bytes)
    {
        if (setjmp(failed))
            return false;
        jpeg_create_decompress(&picture);
        // This has to come after jpeg_create_decompress(), which clears the structure except for
        // the error handler and client_data.
        picture.progress = &progress;
        jpeg_mem_src(&picture, bytes.data(), bytes.size());
        jpeg_read_header(&picture, true);
        return true;
    }
    bool readPixels(uint8_t* target)
    {
        // The jump target from readHeader() became invalid when that function returned, so it must
        // be set again here.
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
        // The most common program that writes such files stores these colours inverted.
        int inverted = picture.saw_Adobe_marker ? 0 : 255;
        // Turns ink into light, where 255 means no ink, and darkens it by the black. With the
        // marker, a colour of 200 and a black of 128 give 200 * 128 / 255 = 100. Without it, 55
        // and 127 give the same.
        for (unsigned x = 0; x < picture.output_width; ++x, row += 4) {
            int black = std::abs(inverted - row[3]);
            for (int i = 0; i < 3; ++i)
                row[i] = uint8_t(std::abs(inverted - row[i]) * black / 255);
            row[3] = 255;
        }
    }
};

static DecodedPixels decodeJpeg(std::span<const uint8_t> bytes, double mostPixels)
{
    auto reader = std::make_unique<JpegReader>();
    DecodedPixels pixels;
    if (reader->readHeader(bytes)) {
        // If the picture is too large, this throws, and the reader's destructor releases the
        // decoder.
        pixels.setSize(reader->picture.image_width, reader->picture.image_height, mostPixels);
        if (reader->readPixels(pixels.values.data()))
            return pixels;
    }
    throw std::runtime_error(std::string("damaged JPEG: ") + reader->message);
}

DecodedPixels decodePixels(std::span<const uint8_t> bytes, double mostPixels)
{
    if (bytes.size() >= 8 && png_sig_cmp(bytes.data(), 0, 8) == 0)
        return decodePng(bytes, mostPixels);
    if (bytes.size() >= 3 && bytes[0] == 0xff && bytes[1] == 0xd8 && bytes[2] == 0xff)
        return decodeJpeg(bytes, mostPixels);
    throw std::runtime_error("neither PNG nor JPEG");
}
