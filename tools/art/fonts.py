"""Measures texts in the fonts of the art."""

import functools
import re
import struct

from source import digest, file_digest


@functools.cache
def font_files(root):
    folders = re.findall(r'<dir prefix="relative">(.*?)</dir>', (root / "fonts.conf").read_text())
    return [font for folder in folders for font in sorted((root / folder).glob("*.ttf"))]


@functools.cache
def fonts_digest(root):
    return digest(*(file_digest(str(font)) for font in font_files(root)))


class Font:
    """All lengths are for the font size 1."""

    def __init__(self, path):
        self.data = path.read_bytes()
        entries = [self.read("4s4xI", 12 + 16 * i) for i in range(self.read("H", 4)[0])]
        self.tables = {tag.decode(): at for tag, at in entries}
        (self.units,) = self.read("H", self.tables["head"] + 18)
        self.ascent, descent, gap = (value / self.units for value in self.read("3h", self.tables["hhea"] + 4))
        self.line = self.ascent - descent + gap
        self.capitals = self.read("h", self.tables["OS/2"] + 88)[0] / self.units

    def read(self, layout, at):
        return struct.unpack_from(">" + layout, self.data, at)

    def glyph(self, code):
        cmap = self.tables["cmap"]
        starts = [cmap + self.read("I", cmap + 8 + 8 * i)[0] for i in range(self.read("H", cmap + 2)[0])]
        table = next(at for at in starts if self.read("H", at) == (4,))
        (step,) = self.read("H", table + 6)
        for at in range(table + 14, table + 14 + step, 2):
            last, first, delta, offset = (self.read("H", at + i * step + 2 * bool(i))[0] for i in range(4))
            if first <= code <= last:
                index = self.read("H", at + 3 * step + 2 + offset + 2 * (code - first))[0] if offset else code
                return (index + delta) & 0xFFFF
        return 0

    @functools.cache
    def advance(self, character):
        index = min(self.glyph(ord(character)), self.read("H", self.tables["hhea"] + 34)[0] - 1)
        return self.read("H", self.tables["hmtx"] + 4 * index)[0] / self.units

    def width(self, text):
        return sum(map(self.advance, str(text)))

    def wrap(self, text, width):
        """Breaks a text into lines. A backslash and an n in the text mean that the line must end there."""
        lines = []
        for paragraph in str(text).split("\\n"):
            rows = self.fill(paragraph, width)
            if self.width(rows[-1]) < 0.4 * max(map(self.width, rows)):
                rows = self.balanced(paragraph, rows)
            lines += rows
        return lines

    def balanced(self, paragraph, rows):
        """Returns the same number of lines, but with similar lengths, so that the last one isn't much shorter."""
        while True:
            closer = self.fill(paragraph, max(map(self.width, rows)) - 1e-6)
            if len(closer) > len(rows) or closer == rows:
                return rows
            rows = closer

    def fill(self, paragraph, width):
        first, *words = paragraph.split(" ")
        lines = [first]
        for word in words:
            if self.width(f"{lines[-1]} {word}") <= width:
                lines[-1] += " " + word
            else:
                lines.append(word)
        return lines


@functools.cache
def font_named(root, name):
    for path in font_files(root):
        if path.stem.replace("-", "") == name.replace(" ", ""):
            return Font(path)
    raise ValueError(f"there is no font {name}")
