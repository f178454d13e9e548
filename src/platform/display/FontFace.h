#pragma once

#include "platform/display/Fonts.h"

struct FT_FaceRec_;
struct hb_font_t;

// A font of a font file. Lengths are fractions of the font size. Registered fonts are never removed.
class FontFace {
public:
    // Reads the font with this number from a font file. The bytes of the file must never be freed. Throws an Error if
    // the file has no such font.
    FontFace(std::span<const uint8_t> file, int number);
    FontFace(const FontFace&) = delete;

    // Returns the font with this name, or the standard font if there is none.
    static FontFace& named(const Text& name);
    // Returns `wanted` if it has the character, or else another font that has it: one of the program's, or one that is
    // installed on the device. If there is none, returns a font that shows a plain box for the character.
    static FontFace& with(char32_t character, FontFace& wanted);

    Text family, style, type;
    int fontsInFile = 0;
    double ascent = 0, descent = 0;

    bool has(char32_t character) const;
    // The same font for HarfBuzz, the library that places the glyphs of a text. It measures lengths in units, of which
    // `unitsPerSize` make up the font size.
    hb_font_t* shaper() const { return _shaper; }
    int unitsPerSize = 1000;

    // The picture of a glyph in grey levels. `left` and `top` are the distance from the glyph's origin to the upper
    // left pixel; `top` is measured upwards.
    struct Picture {
        int left = 0, top = 0, width = 0, height = 0;
        std::vector<uint8_t> levels;
    };
    // Returns the glyph at a size in pixels, moved to the right by 0 to 3 quarters of a pixel. The result is valid
    // until the next call.
    const Picture& picture(uint32_t glyph, double size, int quarters);

private:
    FT_FaceRec_* _face = nullptr;
    hb_font_t* _shaper = nullptr;
    std::unordered_map<uint64_t, Picture> _pictures;
    size_t _memory = 0;
};
