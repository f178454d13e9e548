/*
 * Turns laid-out text into one bitmap, with blurred and shifted copies of the letters behind it as
 * effects. TextPicture::draw first collects the coverage of the letters, then derives a copy for
 * each effect, and at last paints the copies and the letters into a bitmap that covers them all.
 * Coverage and colour stay apart until that final step, so one set of letters serves all effects.
 * Rectangles are in whole pixels from the field's corner, and their right and bottom edges are
 * exclusive.
 */
#include "platform/display/TextPicture.h"

// Every GPU supports textures with sides of this length.
static constexpr int kMostPixels = 4096;

// The coverage of each pixel within a rectangle.
struct Levels {
    int left, top, right, bottom;
    std::vector<uint8_t> values;

    int width() const { return right - left; }
    int height() const { return bottom - top; }
    void fill() { values.assign(size_t(width()) * size_t(height()), 0); }
    uint8_t at(int x, int y) const
    {
        bool isInside = x >= left && x < right && y >= top && y < bottom;
        return isInside ? values[size_t(y - top) * size_t(width()) + size_t(x - left)] : 0;
    }
};

template <class F> static void eachPicture(const TextLayout& layout, double scale, F&& found)
{
    for (auto& line : layout.lines()) {
        double baseLine = std::round(layout.baseLine(line) * scale);
        for (size_t i = line.firstGlyph; i < line.endGlyph; ++i) {
            auto& glyph = layout.glyphs()[i];
            // Place letters at quarters of a pixel, so that the gaps between them look even.
            int quarters = toInt32(std::floor(glyph.x * scale * 4 + 0.5));
            // The lower two bits choose the quarter, the rest the whole pixel: 10.6 pixels become
            // 42 quarters, so the picture for quarter 2 goes to pixel 10. Rounding down keeps this
            // right for negative places: -0.3 becomes -1, which is quarter 3 of pixel -1.
            auto& picture = glyph.face->picture(glyph.id, layout.size() * scale, quarters & 3);
            if (!picture.levels.empty())
                found(picture, (quarters >> 2) + picture.left, toInt32(baseLine - glyph.y * scale) - picture.top);
        }
    }
}

static Levels drawLetters(const TextLayout& layout, double scale)
{
    Levels all{INT_MAX, INT_MAX, INT_MIN, INT_MIN, {}};
    eachPicture(layout, scale, [&](const FontFace::Picture& picture, int x, int y) {
        all.left = std::min(all.left, x);
        all.top = std::min(all.top, y);
        all.right = std::max(all.right, x + picture.width);
        all.bottom = std::max(all.bottom, y + picture.height);
    });
    // The box starts inside out, so without a visible glyph, left is still INT_MAX and right
    // INT_MIN.
    if (all.left >= all.right)
        return {};

    // Add an empty border, so that the edges of letters stay smooth when the picture is rotated.
    --all.left, --all.top, ++all.right, ++all.bottom;
    // A larger text is cut off at the right and the bottom; the limits on columns and rows below
    // skip what lies outside.
    all.right = std::min(all.right, all.left + kMostPixels);
    all.bottom = std::min(all.bottom, all.top + kMostPixels);
    all.fill();
    eachPicture(layout, scale, [&](const FontFace::Picture& picture, int x, int y) {
        int from = std::max(0, all.left - x);
        int to = std::min(picture.width, all.right - x);
        for (int row = std::max(0, all.top - y); row < std::min(picture.height, all.bottom - y); ++row) {
            const uint8_t* source = &picture.levels[size_t(row) * size_t(picture.width)];
            uint8_t* target = &all.values[size_t(y + row - all.top) * size_t(all.width())];
            // Where letters overlap, use the stronger level, so that neither dims the other.
            for (int column = from; column < to; ++column)
                target[x + column - all.left] = std::max(target[x + column - all.left], source[column]);
        }
    });
    return all;
}

// Blurs each line of pixels: every pixel becomes the average of those within `radius`. `step` is the distance from one
// pixel of a line to the next.
static void blurLines(std::vector<uint8_t>& values, int lines, int lineStep, int length, int step, int radius)
{
    // A copy is needed because the results overwrite pixels that later averages still read.
    std::vector<uint8_t> line(static_cast<size_t>(length));
    int window = 2 * radius + 1;
    for (int l = 0; l < lines; ++l) {
        uint8_t* first = &values[size_t(l) * size_t(lineStep)];
        for (int i = 0; i < length; ++i)
            line[size_t(i)] = first[size_t(i) * size_t(step)];
        int sum = 0;
        for (int i = 0; i < std::min(radius, length); ++i)
            sum += line[size_t(i)];
        for (int i = 0; i < length; ++i) {
            sum += i + radius < length ? line[size_t(i + radius)] : 0;
            sum -= i - radius > 0 ? line[size_t(i - radius - 1)] : 0;
            first[size_t(i) * size_t(step)] = uint8_t(sum / window);
        }
    }
}

// Averaging three times gives a soft glow.
static Levels blurred(const Levels& letters, int radius)
{
    // Each pass spreads the letters by one radius, so three passes need this margin on every side.
    int reach = 3 * radius;
    Levels soft{letters.left - reach, letters.top - reach, letters.right + reach, letters.bottom + reach, {}};
    soft.fill();
    for (int y = letters.top; y < letters.bottom; ++y)
        std::copy_n(&letters.values[size_t(y - letters.top) * size_t(letters.width())], letters.width(),
            &soft.values[size_t(y - soft.top) * size_t(soft.width()) + size_t(reach)]);
    for (int pass = 0; pass < 3 && radius > 0; ++pass) {
        // First along the rows, then along the columns, where neighbours are a whole width apart
        // and the lines one pixel.
        blurLines(soft.values, soft.height(), soft.width(), soft.width(), 1, radius);
        blurLines(soft.values, soft.width(), 1, soft.height(), soft.width(), radius);
    }
    return soft;
}

// Draws a colour over the bitmap, with the levels as its coverage.
static void paint(Bitmap& bitmap, int left, int top, const Levels& levels, int color, double strength, double alpha)
{
    // A table saves the floating-point work for each pixel. Strength is applied and cut off at 255
    // before alpha: level 200 with strength 2 and alpha 0.5 gives 128, not 200.
    std::array<uint8_t, 256> coverage;
    for (int level = 0; level < 256; ++level)
        coverage[size_t(level)] =
            uint8_t(toInt32(std::clamp(level * strength, 0.0, 255.0) * std::clamp(alpha, 0.0, 1.0) + 0.5));
    const int channels[3] = {color >> 16 & 0xff, color >> 8 & 0xff, color & 0xff};

    int from = std::max(left, levels.left);
    int to = std::min(left + bitmap.width(), levels.right);
    for (int y = std::max(top, levels.top); y < std::min(top + bitmap.height(), levels.bottom); ++y) {
        const uint8_t* level =
            &levels.values[size_t(y - levels.top) * size_t(levels.width()) + size_t(from - levels.left)];
        uint8_t* pixel = &bitmap.pixels[(size_t(y - top) * size_t(bitmap.width()) + size_t(from - left)) * 4];
        for (int x = from; x < to; ++x, ++level, pixel += 4) {
            int above = coverage[*level];
            if (above == 0)
                continue;
            if (pixel[3] == 0) {
                for (int i = 0; i < 3; ++i)
                    pixel[i] = uint8_t(channels[i]);
                pixel[3] = uint8_t(above);
                continue;
            }
            // Like their sum, both are fractions of 255 * 255.
            int below = pixel[3] * (255 - above);
            // The colours aren't multiplied by alpha, so each is weighted by its share of the sum.
            // Coverage 128 over an opaque pixel gives 32640 + 32385 = 65025, which is alpha 255
            // again, and white over black becomes 128.
            int sum = above * 255 + below;
            for (int i = 0; i < 3; ++i)
                pixel[i] = uint8_t((channels[i] * above * 255 + pixel[i] * below + sum / 2) / sum);
            pixel[3] = uint8_t((sum + 127) / 255);
        }
    }
}

TextPicture TextPicture::draw(
    const TextLayout& layout, double scale, int color, const Ref<List<Ref<TextEffect>>>& effects)
{
    Levels letters = layout.size() * scale > 0.5 ? drawLetters(layout, scale) : Levels{};
    if (letters.values.empty())
        return {};

    struct Layer {
        Levels levels;
        Ref<TextEffect> effect;
    };
    std::vector<Layer> layers;
    Levels area{letters.left, letters.top, letters.right, letters.bottom, {}};
    for (int i = 0; effects && i < effects->size(); ++i) {
        Ref<TextEffect> effect = effects[i];
        // Blurring three times with a third of the radius reaches as far as the wanted blur.
        Levels levels = blurred(letters, std::clamp(toInt32(effect->blur * scale / 3 + 0.5), 0, 64));
        // Only the box is moved. Its width and height stay the same, so the values still fit. A
        // positive sine moves it downwards.
        int right = toInt32(std::round(std::cos(effect->angle) * effect->distance * scale));
        int down = toInt32(std::round(std::sin(effect->angle) * effect->distance * scale));
        levels.left += right, levels.right += right;
        levels.top += down, levels.bottom += down;
        area.left = std::min(area.left, levels.left);
        area.top = std::min(area.top, levels.top);
        area.right = std::max(area.right, levels.right);
        area.bottom = std::max(area.bottom, levels.bottom);
        layers.push_back({std::move(levels), effect});
    }

    TextPicture picture{
        make<Bitmap>(std::min(area.width(), kMostPixels), std::min(area.height(), kMostPixels)), area.left, area.top};
    for (auto& [levels, effect] : layers)
        paint(*picture.bitmap, area.left, area.top, levels, effect->color, effect->strength, effect->alpha);
    // The letters come last so that they cover the effects, which are painted in the order of the
    // list, later ones on top.
    paint(*picture.bitmap, area.left, area.top, letters, color, 1, 1);
    return picture;
}
