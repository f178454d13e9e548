#include "platform/display/PlainPng.h"

#include <libdeflate.h>

#include <bit>

static uint32_t numberAt(const uint8_t* bytes)
{
    return uint32_t(bytes[0]) << 24 | uint32_t(bytes[1]) << 16 | uint32_t(bytes[2]) << 8 | bytes[3];
}

PlainPng::PlainPng(std::span<const uint8_t> file)
{
    constexpr uint8_t kMark[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'};
    // 8 bits per channel, RGBA, and the standard compression, filters and row order.
    constexpr uint8_t kPlain[] = {8, 6, 0, 0, 0};
    // These chunks don't change any pixel.
    constexpr std::string_view kHarmless[] = {"sRGB", "bKGD", "pHYs", "tEXt", "tIME"};
    if (file.size() < sizeof kMark || !std::equal(std::begin(kMark), std::end(kMark), file.begin()))
        return;

    std::vector<uint8_t> packed;
    for (file = file.subspan(sizeof kMark); file.size() >= 12;) {
        size_t size = numberAt(file.data());
        if (size > file.size() - 12)
            return;
        std::string_view name(reinterpret_cast<const char*>(&file[4]), 4);
        const uint8_t* part = &file[8];
        if (!packed.empty() && name != "IDAT")
            break;
        if (libdeflate_crc32(0, &file[4], size + 4) != numberAt(part + size))
            return;
        if (name == "IDAT") {
            packed.reserve(file.size());
            packed.insert(packed.end(), part, part + size);
        } else if (name == "IHDR" && size == 13 && std::equal(std::begin(kPlain), std::end(kPlain), part + 8)) {
            _width = numberAt(part);
            _height = numberAt(part + 4);
        } else if (std::ranges::find(kHarmless, name) == std::end(kHarmless)) {
            return;
        }
        file = file.subspan(size + 12);
    }
    if (_width > 0 && _height > 0)
        _packed = std::move(packed);
}

using PixelBytes = std::array<uint8_t, 4>;

// Undoes a filter: each byte of the row is stored as the difference from a guess, which is made from the pixels to the
// left, above, and above to the left.
template <class Guess> static void addGuesses(
    uint8_t* row, const uint8_t* from, const uint8_t* above, size_t size, Guess guess)
{
    PixelBytes left{}, corner{};
    for (size_t i = 0; i < size; i += 4)
        for (size_t k = 0; k < 4; ++k) {
            uint8_t up = above[i + k];
            row[i + k] = left[k] = uint8_t(from[i + k] + guess(left[k], up, corner[k]));
            corner[k] = up;
        }
}

static int nearest(int left, int up, int corner)
{
    int toLeft = std::abs(up - corner), toUp = std::abs(left - corner), toCorner = std::abs(left + up - 2 * corner);
    if (toLeft <= toUp && toLeft <= toCorner)
        return left;
    return toUp <= toCorner ? up : corner;
}

// `from` may overlap with `row` if it starts after `row`.
static bool readRow(uint8_t* row, int filter, const uint8_t* from, const uint8_t* above, size_t size)
{
    switch (filter) {
    case 0: std::memmove(row, from, size); return true;
    case 1: addGuesses(row, from, above, size, [](int left, int, int) { return left; }); return true;
    case 2: addGuesses(row, from, above, size, [](int, int up, int) { return up; }); return true;
    case 3: addGuesses(row, from, above, size, [](int left, int up, int) { return (left + up) / 2; }); return true;
    case 4: addGuesses(row, from, above, size, nearest); return true;
    default: return false;
    }
}

bool PlainPng::read(PixelValues& values) const
{
    size_t row = size_t(_width) * 4, size = row * _height;
    // Unpack in place. Each packed row starts with a byte that names its filter, so the rows move up as they are read.
    values.resize(size + bytesMore());
    std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> unpacker(
        libdeflate_alloc_decompressor(), libdeflate_free_decompressor);
    bool isGood = unpacker
        && libdeflate_zlib_decompress(
               unpacker.get(), _packed.data(), _packed.size(), values.data(), values.size(), nullptr)
            == LIBDEFLATE_SUCCESS;
    const std::vector<uint8_t> nothing(isGood ? row : 0);
    const uint8_t* above = nothing.data();
    for (size_t y = 0; isGood && y < _height; ++y) {
        uint8_t *target = &values[y * row], *from = target + y;
        isGood = readRow(target, from[0], from + 1, above, row);
        above = target;
    }
    values.resize(size);
    return isGood;
}
