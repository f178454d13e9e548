#pragma once

#include "platform/display/Fonts.h"

struct FT_FaceRec_;
struct hb_font_t;

// One font of a file. Lengths are parts of the font's size. Once registered, a font is there for good.
class FontFace {
public:
    // The file must stay. Raises an Error when there is no font of that number in it.
    FontFace(std::span<const uint8_t> file, int number);
    FontFace(const FontFace&) = delete;

    // The one of that name, else the standard font.
    static FontFace& named(const Text& name);
    // For a character that `wanted` may not have: another font that does, of the program's or else of the device's,
    // or one with a plain box for it.
    static FontFace& with(char32_t character, FontFace& wanted);

    Text family, style, type;
    int fontsInFile = 0;
    double ascent = 0, descent = 0;

    bool has(char32_t character) const;
    // Its lengths are in `unitsPerSize`.
    hb_font_t* shaper() const { return _shaper; }
    int unitsPerSize = 1000;

    // A glyph in grey levels. `left` and `top` lead from the origin to its upper left pixel, upwards.
    struct Picture {
        int left = 0, top = 0, width = 0, height = 0;
        std::vector<uint8_t> levels;
    };
    // Drawn at a size in pixels, moved to the right by quarters of a pixel. Valid until the next one is drawn.
    const Picture& picture(uint32_t glyph, double size, int quarters);

private:
    FT_FaceRec_* _face = nullptr;
    hb_font_t* _shaper = nullptr;
    std::unordered_map<uint64_t, Picture> _pictures;
    size_t _memory = 0;
};
