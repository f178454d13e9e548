/*
 * Opens a font with two libraries at once: FreeType looks up characters and draws glyphs, while
 * HarfBuzz gets the same bytes for placing them. Drawn glyphs are kept in a cache, which is
 * emptied as a whole when it has grown too large. The static functions choose a font from the
 * shared registry, and with() goes on to the fonts of the device when no registered font has the
 * character.
 */
#include "platform/display/FontFace.h"

#include "platform/display/FontRegistry.h"
#include "platform/display/Fonts.h"
#include "platform/display/SystemFonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_FONT_FORMATS_H
#include FT_OUTLINE_H

#include <hb.h>

// When the pictures of a font's letters take more memory than this, they are discarded.
static constexpr size_t kMostMemory = 4 << 20;

static FT_Library freeType()
{
    static const FT_Library library = [] {
        FT_Library made;
        if (FT_Init_FreeType(&made))
            throw Error("the font library can't be started");
        return made;
    }();
    return library;
}

static Error unusable(std::span<const uint8_t> file, int number, const char* why)
{
    return Error("font " + Text::of(number) + " in a file of " + double(file.size()) + " bytes can't be used: " + why);
}

FontFace::FontFace(std::span<const uint8_t> file, int number)
{
    if (FT_New_Memory_Face(freeType(), file.data(), FT_Long(file.size()), number, &_face))
        throw unusable(file, number, "it doesn't exist, or is damaged");
    if (!FT_IS_SCALABLE(_face) || !_face->family_name) {
        // The destructor doesn't run when a constructor throws, so the face must be freed here.
        FT_Done_Face(_face);
        throw unusable(file, number, "it has no outlines or no name");
    }

    family = _face->family_name;
    style = _face->style_name ? _face->style_name : "";
    type = FT_Get_Font_Format(_face);
    fontsInFile = int(_face->num_faces);
    unitsPerSize = _face->units_per_EM;
    ascent = double(_face->ascender) / unitsPerSize;
    descent = -double(_face->descender) / unitsPerSize;

    auto* blob = hb_blob_create(
        reinterpret_cast<const char*>(file.data()), unsigned(file.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    auto* face = hb_face_create(blob, unsigned(number));
    _shaper = hb_font_create(face);
    // The font holds a reference to the face, and the face to the blob, so both live on after
    // this.
    hb_face_destroy(face);
    hb_blob_destroy(blob);
}

bool FontFace::has(char32_t character) const { return FT_Get_Char_Index(_face, character) != 0; }

const FontFace::Picture& FontFace::picture(uint32_t glyph, double size, int quarters)
{
    // In 64ths of a pixel: 12.5 becomes 800. The upper limit of 2^20 keeps the size, shifted by 2,
    // below the glyph's bits in the key.
    int size64 = std::clamp(toInt32(size * 64 + 0.5), 1, 1 << 20);
    uint64_t key = uint64_t(glyph) << 32 | uint64_t(size64) << 2 | uint64_t(quarters & 3);
    auto found = _pictures.find(key);
    if (found != _pictures.end())
        return found->second;

    // Checked before the new entry is made, as clearing later would destroy the picture that is
    // returned.
    if (_memory > kMostMemory) {
        _pictures.clear();
        _memory = 0;
    }
    // The entry stays even if drawing fails, so such a glyph gives an empty picture and isn't
    // tried again until the cache is cleared.
    Picture& picture = _pictures[key];
    FT_Set_Char_Size(_face, size64, 0, 72, 72);
    // Light hinting only moves lines up or down to whole pixels, so it doesn't change the widths.
    if (!FT_Load_Glyph(_face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) {
        FT_GlyphSlot slot = _face->glyph;
        // Outlines are measured in 64ths of a pixel, so 3 quarters move it by 48.
        if (slot->format == FT_GLYPH_FORMAT_OUTLINE)
            FT_Outline_Translate(&slot->outline, (quarters & 3) * 16, 0);
        if (!FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) {
            const FT_Bitmap& drawn = slot->bitmap;
            picture = {slot->bitmap_left, slot->bitmap_top, int(drawn.width), int(drawn.rows), {}};
            for (unsigned row = 0; row < drawn.rows; ++row) {
                const uint8_t* line = drawn.buffer + ptrdiff_t(row) * drawn.pitch;
                picture.levels.insert(picture.levels.end(), line, line + drawn.width);
            }
        }
    }
    _memory += picture.levels.size() + 100;
    return picture;
}

FontFace& FontFace::named(const Text& name)
{
    auto& fonts = fontRegistry();
    auto found = fonts.byName.find(name);
    return found == fonts.byName.end() ? *fonts.faces.front() : *found->second;
}

FontFace& FontFace::with(char32_t character, FontFace& wanted)
{
    if (wanted.has(character))
        return wanted;
    auto& faces = fontRegistry().faces;
    for (auto& face : faces)
        if (face->has(character))
            return *face;
    // No font has line breaks and other control characters, so don't search for them.
    auto* installed = character >= 0xa0 ? SystemFonts::ofThisDevice().with(character) : nullptr;
    // The second registered font is the built-in one that shows a box.
    return installed ? *installed : *faces[1];
}
