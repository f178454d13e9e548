/*
 * Converts blocks of 4 x 4 pixels to and from ETC1 or ETC2 colours and EAC alpha. Colours and
 * alpha are separate codes of 8 bytes that fill different channels, so they can be decoded in
 * either order. The encoders try several candidates and keep the one with the smallest squared
 * error. For colours, that error is measured by running decodeColors() on the candidate, so a
 * change to the decoder also affects what is chosen. The decoder knows the T and H modes, but the
 * encoder never produces them.
 */
#include "platform/display/EtcBlock.h"

static uint8_t toByte(int value) { return uint8_t(std::clamp(value, 0, 255)); }

// Each half of a block selects a row. The low bit of a pixel's name selects the number in it, and
// the high bit makes it negative.
static constexpr int kTones[8][2] = {{2, 8}, {5, 17}, {9, 29}, {13, 42}, {18, 60}, {24, 80}, {33, 106}, {47, 183}};
static constexpr int kDistances[8] = {3, 6, 11, 16, 23, 32, 41, 64};
// In each row, entry 3 is the lowest step and entry 7 the highest. encodeAlpha() relies on this
// order.
static constexpr int kAlphaSteps[16][8] = {{-3, -6, -9, -15, 2, 5, 8, 14}, {-3, -7, -10, -13, 2, 6, 9, 12},
    {-2, -5, -8, -13, 1, 4, 7, 12}, {-2, -4, -6, -13, 1, 3, 5, 12}, {-3, -6, -8, -12, 2, 5, 7, 11},
    {-3, -7, -9, -11, 2, 6, 8, 10}, {-4, -7, -8, -11, 3, 6, 7, 10}, {-3, -5, -8, -11, 2, 4, 7, 10},
    {-2, -6, -8, -10, 1, 5, 7, 9}, {-2, -5, -8, -10, 1, 4, 7, 9}, {-2, -4, -8, -10, 1, 3, 7, 9},
    {-2, -5, -7, -10, 1, 4, 6, 9}, {-3, -4, -7, -10, 2, 3, 6, 9}, {-1, -2, -3, -10, 0, 1, 2, 9},
    {-4, -6, -8, -9, 3, 5, 7, 8}, {-3, -5, -7, -9, 2, 4, 6, 8}};

// Returns the index of a pixel from its number in the block. Colours and alpha are both stored column by column.
static size_t pixelAt(int number) { return size_t(number % 4 * 4 + number / 4); }

// Decodes a block that stores, for each pixel, which of four colours it has.
static void decodeNamed(const uint8_t* in, const int (&colors)[4][3], EtcBlock& block)
{
    for (int i = 0; i < 16; ++i) {
        // The high bits are in bytes 4 and 5, the low bits in 6 and 7, and the first eight pixels
        // use the later byte of each pair. Pixel 9 has bit 1 of bytes 4 and 6, and belongs at
        // index 6, which is x 2, y 1.
        int high = in[5 - i / 8] >> i % 8 & 1;
        int low = in[7 - i / 8] >> i % 8 & 1;
        for (size_t channel = 0; channel < 3; ++channel)
            block.pixels[pixelAt(i)][channel] = toByte(colors[high * 2 + low][channel]);
    }
}

// Decodes the T mode of ETC2: two different colours, one of them with three tones.
static void decodeT(const uint8_t* in, EtcBlock& block)
{
    // Red is split in two, because the bits between and above its parts make the sum of red
    // invalid, which marks this mode. Multiplying by 17 spreads 0 to 15 over 0 to 255.
    const int a[3] = {((in[0] >> 1 & 12) | (in[0] & 3)) * 17, (in[1] >> 4) * 17, (in[1] & 15) * 17};
    const int b[3] = {(in[2] >> 4) * 17, (in[2] & 15) * 17, (in[3] >> 4) * 17};
    // Bit 1 is left out of the index, since it is the flag for relative colours that led here.
    int distance = kDistances[(in[3] >> 1 & 6) | (in[3] & 1)];
    int colors[4][3];
    for (size_t i = 0; i < 3; ++i) {
        colors[0][i] = a[i];
        colors[1][i] = b[i] + distance;
        colors[2][i] = b[i];
        colors[3][i] = b[i] - distance;
    }
    decodeNamed(in, colors, block);
}

// Decodes the H mode of ETC2: two different colours with two tones each.
static void decodeH(const uint8_t* in, EtcBlock& block)
{
    // The bits skipped here are those that keep the sum of red valid and make that of green
    // invalid.
    const int a[3] = {
        in[0] >> 3 & 15, (in[0] << 1 & 14) | (in[1] >> 4 & 1), (in[1] & 8) | (in[1] << 1 & 6) | in[2] >> 7};
    const int b[3] = {in[2] >> 3 & 15, (in[2] << 1 & 14) | in[3] >> 7, in[3] >> 3 & 15};
    // Only two bits of the distance are stored. The third is given by the order of the two
    // colours, where equal ones count as first larger. With bit 2 of byte 3 set, bit 0 clear and
    // the first colour larger, the index is 5 and the distance 32.
    bool isFirstLarger = (a[0] << 8 | a[1] << 4 | a[2]) >= (b[0] << 8 | b[1] << 4 | b[2]);
    int distance = kDistances[(in[3] & 4) | (in[3] << 1 & 2) | int(isFirstLarger)];
    int colors[4][3];
    for (size_t i = 0; i < 3; ++i) {
        colors[0][i] = a[i] * 17 + distance;
        colors[1][i] = a[i] * 17 - distance;
        colors[2][i] = b[i] * 17 + distance;
        colors[3][i] = b[i] * 17 - distance;
    }
    decodeNamed(in, colors, block);
}

// Decodes the planar mode of ETC2: a gradient between the colours of three corners.
static void decodePlane(const uint8_t* in, EtcBlock& block)
{
    // Repeating the highest bits at the lower end makes the largest value exactly 255: 63 becomes
    // 252 | 3.
    auto of6 = [](int value) { return value << 2 | value >> 4; };
    auto of7 = [](int value) { return value << 1 | value >> 6; };
    const int origin[3] = {of6(in[0] >> 1 & 63), of7((in[0] << 6 & 64) | (in[1] >> 1 & 63)),
        of6((in[1] << 5 & 32) | (in[2] & 24) | (in[2] << 1 & 6) | in[3] >> 7)};
    const int right[3] = {of6((in[3] >> 1 & 62) | (in[3] & 1)), of7(in[4] >> 1), of6((in[4] << 5 & 32) | in[5] >> 3)};
    const int down[3] = {of6((in[5] << 3 & 56) | in[6] >> 5), of7((in[6] << 2 & 124) | in[7] >> 6), of6(in[7] & 63)};
    // The colours `right` and `down` belong to x = 4 and y = 4, just outside the block. From 0 at
    // the origin to 255 at the right, the pixel at x = 3 gets (3 * 255 + 2) >> 2 = 191. Steep
    // gradients can leave the range of a byte, so the result is clamped.
    for (int y = 0; y < 4; ++y)
        for (int x = 0; x < 4; ++x)
            for (size_t i = 0; i < 3; ++i)
                block.pixels[size_t(y * 4 + x)][i] =
                    toByte((x * (right[i] - origin[i]) + y * (down[i] - origin[i]) + 4 * origin[i] + 2) >> 2);
}

void EtcBlock::decodeColors(const uint8_t* in)
{
    // The block has two halves. Each has one base colour with four tones.
    int halves[2][3];
    bool isSecondRelative = in[3] & 2;
    for (size_t i = 0; i < 3; ++i) {
        if (!isSecondRelative) {
            halves[0][i] = (in[i] >> 4) * 17;
            halves[1][i] = (in[i] & 15) * 17;
            continue;
        }
        int first = in[i] >> 3;
        // The lower three bits are a signed difference from -4 to 3: 5 means 5 - 8 = -3.
        int second = first + (in[i] & 7) - (in[i] & 4) * 2;
        // ETC2 marks its additional modes by sums that aren't valid in ETC1.
        if (second < 0 || second > 31) {
            // The first channel with an invalid sum decides: red means T, green H and blue planar.
            // Halves that were already filled in are not used then.
            i == 0 ? decodeT(in, *this) : i == 1 ? decodeH(in, *this) : decodePlane(in, *this);
            return;
        }
        halves[0][i] = first << 3 | first >> 2;
        halves[1][i] = second << 3 | second >> 2;
    }
    bool isUpperAndLower = in[3] & 1;
    for (int i = 0; i < 16; ++i) {
        // Pixels are numbered column by column, so i / 8 separates left from right, and i % 4 / 2
        // upper from lower.
        size_t half = size_t(isUpperAndLower ? i % 4 / 2 : i / 8);
        int tone = kTones[half ? in[3] >> 2 & 7 : in[3] >> 5][in[7 - i / 8] >> i % 8 & 1];
        if (in[5 - i / 8] >> i % 8 & 1)
            tone = -tone;
        for (size_t channel = 0; channel < 3; ++channel)
            pixels[pixelAt(i)][channel] = toByte(halves[half][channel] + tone);
    }
}

void EtcBlock::decodeAlpha(const uint8_t* in)
{
    // The last six bytes hold 3 bits for each pixel, with the first pixel in the highest bits.
    uint64_t names = 0;
    for (int i = 2; i < 8; ++i)
        names = names << 8 | in[i];
    // Byte 0 is the base, and byte 1 has the factor above the number of the row. With base 100,
    // factor 2 and row 0, the name 7 gives 100 + 14 * 2 = 128. A factor of 0 gives every pixel the
    // base.
    for (int i = 0; i < 16; ++i)
        pixels[pixelAt(i)][3] = toByte(in[0] + kAlphaSteps[in[1] & 15][names >> (45 - 3 * i) & 7] * (in[1] >> 4));
}

static int errorOf(const EtcBlock& wanted, const EtcBlock& got)
{
    // Alpha is left out, as it has a code of its own. The largest sum, 48 * 255 * 255, fits into
    // an int.
    int sum = 0;
    for (size_t p = 0; p < 16; ++p)
        for (size_t i = 0; i < 3; ++i)
            sum += (wanted.pixels[p][i] - got.pixels[p][i]) * (wanted.pixels[p][i] - got.pixels[p][i]);
    return sum;
}

// Chooses the tones that fit one half of the block best with this base colour, and stores the tone of each pixel.
static void chooseTones(const EtcBlock& wanted, const int (&base)[3], bool isUpperAndLower, int half, uint8_t* out)
{
    int least = INT_MAX;
    uint32_t names = 0;
    int table = 0;
    for (int t = 0; t < 8; ++t) {
        int sum = 0;
        uint32_t tried = 0;
        for (int i = 0; i < 16; ++i) {
            if ((isUpperAndLower ? i % 4 / 2 : i / 8) != half)
                continue;
            int leastHere = INT_MAX;
            uint32_t name = 0;
            for (uint32_t n = 0; n < 4; ++n) {
                int tone = n & 2 ? -kTones[t][n & 1] : kTones[t][n & 1];
                int error = 0;
                for (size_t channel = 0; channel < 3; ++channel) {
                    int difference = toByte(base[channel] + tone) - wanted.pixels[pixelAt(i)][channel];
                    error += difference * difference;
                }
                if (error < leastHere) {
                    leastHere = error;
                    name = n;
                }
            }
            sum += leastHere;
            // Read from the highest byte, this number has the layout that the decoder expects in
            // bytes 4 to 7. The high bit of pixel 9 is bit 25 here, and so bit 1 of byte 4.
            tried |= (name >> 1) << (16 + i) | (name & 1) << i;
        }
        if (sum < least) {
            least = sum;
            names = tried;
            table = t;
        }
    }
    // Both halves share these bytes, so the bits are added to what is there. The caller must start
    // with zeros.
    out[3] |= uint8_t(table << (half ? 2 : 5));
    for (int i = 0; i < 4; ++i)
        out[4 + i] |= uint8_t(names >> (24 - 8 * i));
}

using Encoded = EtcBlock::Encoded;

static Encoded encodeHalves(const EtcBlock& wanted, bool isUpperAndLower, bool isSecondRelative)
{
    int sums[2][3] = {};
    for (int i = 0; i < 16; ++i)
        for (size_t channel = 0; channel < 3; ++channel)
            sums[isUpperAndLower ? i % 4 / 2 : i / 8][channel] += wanted.pixels[pixelAt(i)][channel];

    Encoded out{};
    int bases[2][3];
    for (size_t i = 0; i < 3; ++i) {
        int most = isSecondRelative ? 31 : 15;
        // A sum covers 8 pixels, so 2040 is its largest value, and adding half of that rounds.
        // Eight pixels of 200 give (1600 * 31 + 1020) / 2040 = 24, which is decoded as 198.
        int first = (sums[0][i] * most + 1020) / 2040;
        int second = (sums[1][i] * most + 1020) / 2040;
        if (isSecondRelative) {
            // The difference has only three bits. A first value of 10 and a second of 20 are
            // stored as 10 and 13. The second only moves towards the first, so it stays within 0
            // to 31 and can't mark an ETC2 mode by accident.
            second = std::clamp(second, first - 4, first + 3);
            out[i] = uint8_t(first << 3 | ((second - first) & 7));
            bases[0][i] = first << 3 | first >> 2;
            bases[1][i] = second << 3 | second >> 2;
        } else {
            out[i] = uint8_t(first << 4 | second);
            bases[0][i] = first * 17;
            bases[1][i] = second * 17;
        }
    }
    out[3] = uint8_t(int(isSecondRelative) << 1 | int(isUpperAndLower));
    chooseTones(wanted, bases[0], isUpperAndLower, 0, out.data());
    chooseTones(wanted, bases[1], isUpperAndLower, 1, out.data());
    return out;
}

static Encoded encodePlane(const EtcBlock& wanted)
{
    // Find the gradient that is closest to all pixels.
    int origin[3], right[3], down[3];
    for (size_t i = 0; i < 3; ++i) {
        double mean = 0, slopeX = 0, slopeY = 0;
        for (int p = 0; p < 16; ++p) {
            double value = wanted.pixels[size_t(p)][i];
            mean += value / 16;
            // This is the slope of the line with the least squared error. The 20 is the sum of the
            // squared distances from the middle, 1.5, over all 16 pixels.
            slopeX += value * (p % 4 - 1.5) / 20;
            slopeY += value * (p / 4 - 1.5) / 20;
        }
        double most = i == 1 ? 127 : 63;
        auto cut = [most](double value) { return toInt32(std::clamp(value, 0.0, 255.0) * most / 255 + 0.5); };
        // Goes from the middle of the block back to the pixel at 0, 0. The other two corners are 4
        // pixels away from it, as in decodePlane().
        double corner = mean - 1.5 * (slopeX + slopeY);
        origin[i] = cut(corner);
        right[i] = cut(corner + 4 * slopeX);
        down[i] = cut(corner + 4 * slopeY);
    }
    // Places the bits where decodePlane() reads them. The 2 in byte 3 is the flag for relative
    // colours, without which the decoder wouldn't check the sums at all.
    Encoded out{uint8_t(origin[0] << 1 | origin[1] >> 6), uint8_t((origin[1] & 63) << 1 | origin[2] >> 5),
        uint8_t((origin[2] & 24) | (origin[2] >> 1 & 3)),
        uint8_t((origin[2] & 1) << 7 | (right[0] & 62) << 1 | 2 | (right[0] & 1)),
        uint8_t(right[1] << 1 | right[2] >> 5), uint8_t((right[2] & 31) << 3 | down[0] >> 3),
        uint8_t((down[0] & 7) << 5 | down[1] >> 2), uint8_t((down[1] & 3) << 6 | down[2])};
    // Mark the planar mode: the sums of red and green must be valid, and the sum of blue must not.
    for (size_t i = 0; i < 2; ++i)
        out[i] |= uint8_t((out[i] & 4) << 5);
    // The unused bits push the sum of blue out of range on the side that is in reach. If the two
    // stored parts are 3 and 2, the sum becomes 31 + 2 = 33. If they are 1 and 1, it becomes 1 + 1
    // - 4 = -2.
    out[2] |= (out[2] >> 3 & 3) + (out[2] & 3) >= 4 ? 0xe0 : 0x04;
    return out;
}

EtcBlock::Encoded EtcBlock::encodeColors(bool isEtc2) const
{
    Encoded best{};
    int least = INT_MAX;
    auto consider = [&](const Encoded& tried) {
        EtcBlock got;
        got.decodeColors(tried.data());
        if (int error = errorOf(*this, got); error < least) {
            least = error;
            best = tried;
        }
    };
    // The two bits of `kind` cover both ways to divide the block and both ways to store the base
    // colours. These four are all valid in ETC1.
    for (int kind = 0; kind < 4; ++kind)
        consider(encodeHalves(*this, kind & 1, kind & 2));
    if (isEtc2)
        consider(encodePlane(*this));
    return best;
}

EtcBlock::Encoded EtcBlock::encodeAlpha() const
{
    int lowest = 255, highest = 0;
    for (auto& pixel : pixels) {
        lowest = std::min<int>(lowest, pixel[3]);
        highest = std::max<int>(highest, pixel[3]);
    }
    // The other bytes are zero, and so is the factor. A block with a single alpha value is
    // therefore stored exactly.
    Encoded best{uint8_t(lowest)};
    if (lowest == highest)
        return best;

    int least = INT_MAX;
    for (int table = 0; table < 16; ++table) {
        const int(&steps)[8] = kAlphaSteps[table];
        int range = steps[7] - steps[3];
        // Tries the factors just below and above the one that would span the range of alpha. For 0
        // to 255 and row 0, whose steps span 29, these are 8 and 9. The factor has to fit into
        // four bits, and 0 would make the block flat.
        for (int factor = (highest - lowest) / range; factor <= (highest - lowest) / range + 1; ++factor) {
            if (factor < 1 || factor > 15)
                continue;
            // Centres the steps on the range. With factor 9 in the same example, the base is (255
            // + 9) / 2 = 132, and the outer steps reach -3 and 258, which are clamped to 0 and
            // 255.
            int base = std::clamp((lowest + highest - (steps[3] + steps[7]) * factor) / 2, 0, 255);
            int sum = 0;
            uint64_t names = 0;
            for (int i = 0; i < 16; ++i) {
                int leastHere = INT_MAX;
                uint64_t name = 0;
                for (uint64_t n = 0; n < 8; ++n) {
                    int difference = toByte(base + steps[n] * factor) - pixels[pixelAt(i)][3];
                    if (difference * difference < leastHere) {
                        leastHere = difference * difference;
                        name = n;
                    }
                }
                sum += leastHere;
                // Shifting moves the first pixel up to the highest of the 48 bits, where
                // decodeAlpha() looks for it.
                names = names << 3 | name;
            }
            if (sum < least) {
                least = sum;
                best = {uint8_t(base), uint8_t(factor << 4 | table)};
                for (int i = 0; i < 6; ++i)
                    best[size_t(2 + i)] = uint8_t(names >> (40 - 8 * i));
            }
        }
    }
    return best;
}
