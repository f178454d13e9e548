#pragma once

#include "platform/display/FontFace.h"
#include "platform/display/TextField.h"

// A text set in lines, in the coordinates of its field. Positions in it are those of Text.
class TextLayout {
public:
    TextLayout(const Text& text, const TextFormat& format, const TextOptions& options, double width, double height);

    struct Glyph {
        FontFace* face;
        uint32_t id;
        // Of the first of the characters that it stands for.
        int position;
        bool rightToLeft;
        // In the field's coordinates, y from the base line up. While lines are broken: in parts of the size, x from
        // where the word begins.
        double x, y, advance;
    };
    struct Line {
        // In the text, without the break that ends it.
        int begin, end;
        size_t firstGlyph, endGlyph;
        double x, top, width;
    };
    // At least one.
    const std::vector<Line>& lines() const { return _lines; }
    const std::vector<Glyph>& glyphs() const { return _glyphs; }
    // Smaller than the format's when the text had to shrink.
    double size() const { return _size; }
    double lineHeight() const { return (_face.ascent + _face.descent) * _size; }
    double baseLine(const Line& line) const { return line.top + _face.ascent * _size; }
    // Around the lines.
    Rectangle bounds() const;

    const Line& lineOf(int position) const;
    double xOf(int position) const;
    int positionAt(Point point) const;
    // The next place for a caret after or before a position; the position itself at the ends.
    int after(int position) const;
    int before(int position) const;

private:
    // What stays together when lines are broken, with the blanks behind it.
    struct Word {
        int begin, end;
        size_t firstGlyph, endGlyph;
        double width, blank;
        bool endsParagraph;
    };

    void shape(std::u16string text, bool breaksLines);
    void addRun(const std::u16string& text, int begin, int end, FontFace& face, uint32_t script);
    // Answers whether everything fits the box, with no word cut.
    bool breakLines(double size, double width, double height, bool wrap);
    void fit(double width, double height, bool wrap);
    void align(const TextFormat& format, double width, double height);

    FontFace& _face;
    double _size;
    std::vector<Glyph> _glyphs;
    std::vector<Word> _words;
    std::vector<Line> _lines;
    std::vector<double> _penOfGlyph;
};
