#include "platform/display/TextLayout.h"

#include <hb.h>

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

// Divides a text into words, and each word into runs: consecutive characters with the same font and script. HarfBuzz
// finds the glyphs of each run.
class TextLayout::Shaper {
public:
    Shaper(TextLayout& layout, std::u16string text, bool breaksLines)
        : _layout(layout), _text(std::move(text)), _breaksLines(breaksLines)
    {
    }
    void shape();

private:
    char32_t readCharacter();
    void addMark(char32_t mark);
    void addLetter(char32_t letter, int at, hb_unicode_general_category_t category);
    void beginWord();
    void endWord(int end, bool endsParagraph);
    void endRun(int end);
    void addGlyphs(int end);

    TextLayout& _layout;
    std::u16string _text;
    const bool _breaksLines;
    hb_unicode_funcs_t* const _unicode = hb_unicode_funcs_get_default();
    // Receives each run, one after the other.
    const std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> _buffer{hb_buffer_create(), hb_buffer_destroy};
    // The position of the next character to read.
    int _next = 0;
    // The current run. Its font is null until the run has a character.
    int _runBegin = 0;
    FontFace* _face = nullptr;
    hb_script_t _script = HB_SCRIPT_COMMON;
    // The last character that isn't a mark, and its position.
    char32_t _letter = 0;
    int _letterAt = 0;
};

void TextLayout::Shaper::shape()
{
    beginWord();
    while (_next < int(_text.size())) {
        int at = _next;
        char32_t c = readCharacter();
        if (c == '\n') {
            endWord(at, true);
            beginWord();
            continue;
        }
        auto category = hb_unicode_general_category(_unicode, c);
        if (_face && isInvisible(c, category))
            continue;
        if (_face && isMark(category))
            addMark(c);
        else
            addLetter(c, at, category);
    }
    endWord(_next, true);
}

// Returns the next character. Each line break is returned as '\n', and other control characters become blanks.
char32_t TextLayout::Shaper::readCharacter()
{
    char16_t& unit = _text[size_t(_next++)];
    char16_t following = _text[size_t(_next)];
    if (unit == '\r' && following == '\n')
        ++_next;
    if (unit == '\r' || unit == '\n')
        return '\n';
    if (unit < ' ')
        unit = ' ';
    if ((unit & 0xfc00) != 0xd800 || (following & 0xfc00) != 0xdc00)
        return unit;
    ++_next;
    return 0x10000 + ((unit & 0x3ffu) << 10) + (following & 0x3ffu);
}

void TextLayout::Shaper::addMark(char32_t mark)
{
    hb_codepoint_t composed;
    if (_face->has(mark) || (hb_unicode_compose(_unicode, _letter, mark, &composed) && _face->has(composed)))
        return;
    // The letter and its mark must at least come from the same font.
    FontFace& other = FontFace::with(mark, *_face);
    if (!other.has(mark) || !other.has(_letter))
        return;
    auto script = _script;
    endRun(_letterAt);
    _face = &other;
    _script = script;
}

void TextLayout::Shaper::addLetter(char32_t letter, int at, hb_unicode_general_category_t category)
{
    FontFace& face = _face && isBlank(letter) && _face->has(letter) ? *_face : FontFace::with(letter, _layout._face);
    // Digits run from left to right even in Arabic or Hebrew text.
    auto script =
        category == HB_UNICODE_GENERAL_CATEGORY_DECIMAL_NUMBER ? HB_SCRIPT_LATIN : hb_unicode_script(_unicode, letter);
    // Blanks and most punctuation can be part of any run.
    bool fitsAnyScript = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED;
    bool hasOtherScript = !fitsAnyScript && _script != HB_SCRIPT_COMMON && _script != script;
    if (_face && (&face != _face || hasOtherScript))
        endRun(at);
    _face = &face;
    if (!fitsAnyScript)
        _script = script;
    _letter = letter;
    _letterAt = at;

    if (_breaksLines && endsWord(letter, at == _layout._words.back().begin) && !isRightToLeft(_script)) {
        endWord(_next, false);
        beginWord();
    }
}

void TextLayout::Shaper::beginWord()
{
    size_t glyph = _layout._glyphs.size();
    _layout._words.push_back({_next, _next, glyph, glyph, 0, 0, false});
    _runBegin = _next;
}

void TextLayout::Shaper::endWord(int end, bool endsParagraph)
{
    endRun(end);
    _layout._words.back().end = end;
    _layout._words.back().endsParagraph = endsParagraph;
}

void TextLayout::Shaper::endRun(int end)
{
    if (end > _runBegin)
        addGlyphs(end);
    _runBegin = end;
    _face = nullptr;
    _script = HB_SCRIPT_COMMON;
}

// Adds the glyphs of the current run, which ends at `end`, to the current word.
void TextLayout::Shaper::addGlyphs(int end)
{
    auto* buffer = _buffer.get();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf16(buffer, reinterpret_cast<const uint16_t*>(_text.data()), int(_text.size()), unsigned(_runBegin),
        end - _runBegin);
    bool rightToLeft = isRightToLeft(_script);
    hb_buffer_set_script(buffer, _script);
    hb_buffer_set_direction(buffer, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    // Without ligatures, a caret has a place between any two letters.
    static const hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, 0, unsigned(-1)};
    hb_shape(_face->shaper(), buffer, &noLigatures, 1);

    unsigned count = 0;
    const auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const auto* places = hb_buffer_get_glyph_positions(buffer, &count);
    Word& word = _layout._words.back();
    double unit = 1.0 / _face->unitsPerSize;
    for (unsigned i = 0; i < count; ++i) {
        int position = int(infos[i].cluster);
        double advance = places[i].x_advance * unit;
        _layout._glyphs.push_back({_face, infos[i].codepoint, position, rightToLeft,
            word.width + places[i].x_offset * unit, places[i].y_offset * unit, advance});
        word.width += advance;
        word.blank = isBlank(_text[size_t(position)]) ? word.blank + advance : 0;
    }
    word.endGlyph = _layout._glyphs.size();
}

TextLayout::TextLayout(
    const Text& text, const TextFormat& format, const TextOptions& options, double width, double height)
    : _face(FontFace::named(format.font)), _size(format.size > 0 ? std::min(format.size, 2000.0) : 0)
{
    Shaper(*this, text.utf16(), options.wordWrap).shape();
    if (!breakLines(_size, width, height, options.wordWrap) && options.autoScale)
        fit(width, height, options.wordWrap);
    align(format, width, height);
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
