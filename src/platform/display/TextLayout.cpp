#include "platform/display/TextLayout.h"

#include <hb.h>

TextLayout::TextLayout(
    const Text& text, const TextFormat& format, const TextOptions& options, double width, double height)
    : _face(FontFace::named(format.font)), _size(format.size > 0 ? std::min(format.size, 2000.0) : 0)
{
    shape(text.utf16(), options.wordWrap);
    if (!breakLines(_size, width, height, options.wordWrap) && options.autoScale)
        fit(width, height, options.wordWrap);
    align(format, width, height);
}

static bool isBlank(char32_t c) { return c == ' ' || c == 0x200b || c == 0x3000; }

// Returns whether a line may break after the character. Chinese and Japanese have no blanks between words.
static bool endsWord(char32_t c, bool isFirst)
{
    return isBlank(c) || (c == '-' && !isFirst) || (c >= 0x3001 && c <= 0x9fff);
}

static bool isRightToLeft(hb_script_t script) { return hb_script_get_horizontal_direction(script) == HB_DIRECTION_RTL; }

// Returns whether the character is an accent or another mark that belongs to the character before it.
static bool isMark(hb_unicode_general_category_t category)
{
    return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK
        || category == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK
        || category == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK;
}

// Returns whether the character is never drawn itself, such as joiners and variation selectors.
static bool isInvisible(char32_t c, hb_unicode_general_category_t category)
{
    return category == HB_UNICODE_GENERAL_CATEGORY_FORMAT || (c >= 0xfe00 && c <= 0xfe0f);
}

void TextLayout::shape(std::u16string text, bool breaksLines)
{
    auto* unicode = hb_unicode_funcs_get_default();
    int length = int(text.size());
    // The current run: consecutive characters with the same font and script.
    FontFace* face = nullptr;
    hb_script_t script = HB_SCRIPT_COMMON;
    int runBegin = 0;
    // The last character that isn't a mark.
    char32_t base = 0;
    int baseAt = 0;
    _words.push_back({0, 0, 0, 0, 0, 0, false});

    auto endRun = [&](int end) {
        if (end > runBegin)
            addRun(text, runBegin, end, *face, script);
        runBegin = end;
        face = nullptr;
        script = HB_SCRIPT_COMMON;
    };
    auto endWord = [&](int end, int next, bool endsParagraph) {
        endRun(end);
        _words.back().end = end;
        _words.back().endsParagraph = endsParagraph;
        _words.push_back({next, next, _glyphs.size(), _glyphs.size(), 0, 0, false});
        runBegin = next;
    };

    for (int at = 0; at < length;) {
        char16_t unit = text[size_t(at)];
        if (unit == '\n' || unit == '\r') {
            int next = at + (unit == '\r' && at + 1 < length && text[size_t(at) + 1] == '\n' ? 2 : 1);
            endWord(at, next, true);
            at = next;
            continue;
        }
        if (unit < ' ')
            text[size_t(at)] = unit = ' ';
        bool isPair = (unit & 0xfc00) == 0xd800 && at + 1 < length && (text[size_t(at) + 1] & 0xfc00) == 0xdc00;
        char32_t c = isPair ? 0x10000 + ((unit & 0x3ffu) << 10) + (text[size_t(at) + 1] & 0x3ffu) : unit;
        auto category = hb_unicode_general_category(unicode, c);
        int next = at + (isPair ? 2 : 1);

        if (face && isInvisible(c, category)) {
            at = next;
            continue;
        }
        if (face && isMark(category)) {
            // If the font has no combined character, the letter and its mark must at least come from the same font.
            hb_codepoint_t composed;
            bool isThere = face->has(c) || (hb_unicode_compose(unicode, base, c, &composed) && face->has(composed));
            FontFace& other = FontFace::with(c, *face);
            if (!isThere && other.has(c) && other.has(base)) {
                auto kept = script;
                endRun(baseAt);
                face = &other;
                script = kept;
            }
            at = next;
            continue;
        }

        auto itsScript = hb_unicode_script(unicode, c);
        // Digits run from left to right even in Arabic or Hebrew text.
        if (category == HB_UNICODE_GENERAL_CATEGORY_DECIMAL_NUMBER)
            itsScript = HB_SCRIPT_LATIN;
        bool belongsToAny = itsScript == HB_SCRIPT_COMMON || itsScript == HB_SCRIPT_INHERITED;
        FontFace* itsFace = face && isBlank(c) && face->has(c) ? face : &FontFace::with(c, _face);
        if (face && (itsFace != face || (!belongsToAny && script != HB_SCRIPT_COMMON && script != itsScript)))
            endRun(at);
        face = itsFace;
        if (!belongsToAny)
            script = itsScript;
        base = c;
        baseAt = at;
        at = next;
        if (breaksLines && endsWord(c, baseAt == _words.back().begin) && !isRightToLeft(script))
            endWord(at, at, false);
    }
    endRun(length);
    _words.back().end = length;
    _words.back().endsParagraph = true;
}

void TextLayout::addRun(const std::u16string& text, int begin, int end, FontFace& face, uint32_t script)
{
    auto* buffer = hb_buffer_create();
    hb_buffer_add_utf16(
        buffer, reinterpret_cast<const uint16_t*>(text.data()), int(text.size()), unsigned(begin), end - begin);
    bool rightToLeft = isRightToLeft(hb_script_t(script));
    hb_buffer_set_script(buffer, hb_script_t(script));
    hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    // Without ligatures, a caret has a place between any two letters.
    static const hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, 0, unsigned(-1)};
    hb_shape(face.shaper(), buffer, &noLigatures, 1);

    unsigned count = 0;
    const auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const auto* places = hb_buffer_get_glyph_positions(buffer, &count);
    Word& word = _words.back();
    double unit = 1.0 / face.unitsPerSize;
    for (unsigned i = 0; i < count; ++i) {
        int position = int(infos[i].cluster);
        double advance = places[i].x_advance * unit;
        _glyphs.push_back({&face, infos[i].codepoint, position, rightToLeft, word.width + places[i].x_offset * unit,
            places[i].y_offset * unit, advance});
        word.width += advance;
        word.blank = isBlank(text[size_t(position)]) ? word.blank + advance : 0;
    }
    word.endGlyph = _glyphs.size();
    hb_buffer_destroy(buffer);
}

bool TextLayout::breakLines(double size, double width, double height, bool wrap)
{
    _size = size;
    _lines.clear();
    _penOfGlyph.resize(_glyphs.size());
    bool cut = false;
    double widest = 0;
    double pen = 0; // The end of everything placed in the line so far, including blanks.
    Line line{};
    auto endLine = [&](int next, size_t nextGlyph) {
        widest = std::max(widest, line.width);
        _lines.push_back(line);
        line = {next, next, nextGlyph, nextGlyph, 0, 0, 0};
        pen = 0;
    };

    for (size_t at = 0; at < _words.size(); ++at) {
        const Word& word = _words[at];
        double letters = (word.width - word.blank) * size;
        if (wrap && letters > 0 && pen > 0 && pen + letters > width)
            endLine(word.begin, word.firstGlyph);

        // A word that doesn't fit into any line is cut between two letters. Each line gets at least one letter.
        bool isTooLong = wrap && letters > width;
        double start = 0;
        for (size_t i = word.firstGlyph; i < word.endGlyph; ++i) {
            const Glyph& glyph = _glyphs[i];
            if (isTooLong && i > line.firstGlyph && (glyph.x + glyph.advance - start) * size > width
                && glyph.position > _glyphs[i - 1].position) {
                cut = true;
                line.end = glyph.position;
                line.endGlyph = i;
                line.width = pen + (glyph.x - start) * size;
                endLine(glyph.position, i);
                start = glyph.x;
            }
            _penOfGlyph[i] = pen + (glyph.x - start) * size;
        }

        line.end = word.end;
        line.endGlyph = word.endGlyph;
        if (letters > 0)
            line.width = pen + letters - start * size;
        pen += (word.width - start) * size;
        if (word.endsParagraph && at + 1 < _words.size())
            endLine(_words[at + 1].begin, _words[at + 1].firstGlyph);
    }
    endLine(0, 0);
    return !cut && widest <= width && double(_lines.size()) * lineHeight() <= height;
}

void TextLayout::fit(double width, double height, bool wrap)
{
    double fitting = 0;
    double tooLarge = _size;
    if (!wrap) {
        Rectangle whole = bounds();
        double scale = whole.width > width ? width / whole.width : 1;
        fitting = _size * (whole.height * scale > height ? height / whole.height : scale);
    } else {
        // Search until the size is known to about a twentieth of a pixel.
        for (int i = 0; i < 14 && tooLarge - fitting > 0.05; ++i) {
            double middle = (fitting + tooLarge) / 2;
            (breakLines(middle, width, height, wrap) ? fitting : tooLarge) = middle;
        }
    }
    breakLines(std::clamp(fitting, 0.0, _size), width, height, wrap);
}

void TextLayout::align(const TextFormat& format, double width, double height)
{
    auto offset = [](const Text& alignment, const char* middle, const char* end, double room) {
        return alignment == middle ? room / 2 : alignment == end ? room : 0;
    };
    double top = offset(format.vertical, "center", "bottom", height - double(_lines.size()) * lineHeight());
    for (auto& line : _lines) {
        line.x = offset(format.horizontal, "center", "right", width - line.width);
        line.top = top;
        top += lineHeight();
        for (size_t i = line.firstGlyph; i < line.endGlyph; ++i) {
            Glyph& glyph = _glyphs[i];
            glyph.x = line.x + _penOfGlyph[i];
            glyph.y *= _size;
            glyph.advance *= _size;
        }
    }
}

Rectangle TextLayout::bounds() const
{
    double left = _lines[0].x;
    double right = left;
    for (auto& line : _lines) {
        left = std::min(left, line.x);
        right = std::max(right, line.x + line.width);
    }
    return {left, _lines[0].top, right - left, double(_lines.size()) * lineHeight()};
}

const TextLayout::Line& TextLayout::lineOf(int position) const
{
    size_t at = 0;
    while (at + 1 < _lines.size() && _lines[at + 1].begin <= position)
        ++at;
    return _lines[at];
}

double TextLayout::xOf(int position) const
{
    const Line& line = lineOf(position);
    double x = line.x;
    int nearest = -1;
    for (size_t i = line.firstGlyph; i < line.endGlyph; ++i) {
        const Glyph& glyph = _glyphs[i];
        if (glyph.position == position)
            return glyph.rightToLeft ? glyph.x + glyph.advance : glyph.x;
        if (glyph.position < position && glyph.position >= nearest) {
            nearest = glyph.position;
            x = glyph.rightToLeft ? glyph.x : glyph.x + glyph.advance;
        }
    }
    return x;
}

int TextLayout::positionAt(Point point) const
{
    size_t at = 0;
    while (at + 1 < _lines.size() && _lines[at + 1].top <= point.y)
        ++at;
    const Line& line = _lines[at];
    // A caret after the blank that ends a wrapped line would appear in the next line, so stay before the blank.
    bool isBroken = at + 1 < _lines.size() && _lines[at + 1].begin == line.end;
    int end = isBroken ? before(line.end) : line.end;
    for (size_t i = line.firstGlyph; i < line.endGlyph; ++i) {
        const Glyph& glyph = _glyphs[i];
        if (point.x >= glyph.x + glyph.advance && i + 1 < line.endGlyph)
            continue;
        bool isLeftHalf = point.x < glyph.x + glyph.advance / 2;
        return isLeftHalf != glyph.rightToLeft ? glyph.position : std::min(after(glyph.position), end);
    }
    return end;
}

int TextLayout::after(int position) const
{
    int next = _lines.back().end;
    if (position >= next)
        return position;
    for (auto& glyph : _glyphs)
        if (glyph.position > position)
            next = std::min(next, glyph.position);
    for (auto& line : _lines)
        if (line.end > position)
            next = std::min(next, line.end);
        else if (line.begin > position)
            next = std::min(next, line.begin);
    return next;
}

int TextLayout::before(int position) const
{
    int previous = 0;
    for (auto& glyph : _glyphs)
        if (glyph.position < position)
            previous = std::max(previous, glyph.position);
    for (auto& line : _lines)
        if (line.end < position)
            previous = std::max(previous, line.end);
    return previous;
}
