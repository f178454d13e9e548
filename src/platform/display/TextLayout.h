#pragma once

#include "platform/display/FontFace.h"
#include "platform/display/TextField.h"

// The lines and glyphs of a text, in the coordinates of its field. Positions in the text count the characters as Text
// does.
class TextLayout {
public:
    TextLayout(const Text& text, const TextFormat& format, const TextOptions& options, double width, double height);

    struct Glyph {
        FontFace* face;
        uint32_t id;
        // The position of the first character that the glyph shows.
        int position;
        bool rightToLeft;
        // The position and the width of the glyph in the field's coordinates; y is measured upwards from the base line.
        // Until the lines have been broken, these are fractions of the font size, and x is measured from the beginning
        // of the word.
        double x, y, advance;
    };
    struct Line {
        // The positions in the text where the line begins and ends, without the line break.
        int begin, end;
        size_t firstGlyph, endGlyph;
        double x, top, width;
    };
    // The lines of the text. There is always at least one.
    const std::vector<Line>& lines() const { return _lines; }
    const std::vector<Glyph>& glyphs() const { return _glyphs; }
    // The font size. It is smaller than that of the format if the text had to be made smaller.
    double size() const { return _size; }
    double lineHeight() const { return (_face.ascent + _face.descent) * _size; }
    double baseLine(const Line& line) const { return line.top + _face.ascent * _size; }
    // The area of all lines.
    Rectangle bounds() const;

    const Line& lineOf(int position) const;
    double xOf(int position) const;
    int positionAt(Point point) const;
    // These functions return the next possible place for a caret after or before the position. At the ends of the text,
    // they return the position itself.
    int after(int position) const;
    int before(int position) const;

private:
    class Shaper;
    // A part of the text that stays together when lines are broken, with the blanks behind it.
    struct Word {
        int begin, end;
        size_t firstGlyph, endGlyph;
        double width, blank;
        bool endsParagraph;
    };

    // Returns true if the text fits into the box without breaking a word.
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
