"""SVG drawings with parameters, and the pictures that are made from them."""

import os
import re

import svg
from cache import cached
from fonts import font_named, fonts_digest
from source import Document, Line, digest, flatten, render


class Drawing(Document):
    prelude = "kit/drawing.txt"

    def __init__(self, root, read):
        super().__init__(root, read)
        self.scope["face"] = lambda name: font_named(root, name)

    def do_draw(self, rest, line, scope, out):
        """Inserts another drawing, with its origin at x, y."""
        plain, named = self.arguments(rest, scope, line)
        if len(plain) != 1:
            line.fail("%draw takes one file, then options")
        name = plain[0]
        x, y, scale, rotation, alpha = (
            named.pop(key, default) for key, default in dict(x=0, y=0, scale=1, rotation=0, alpha=1).items()
        )
        text = render(Drawing(self.root, self.read).expand(self.find(name, line), named, line))
        inside = text[ROOT_TAG.search(text).end() : text.rindex("</svg>")]
        # The inserted drawing could have the same ids as this one, so its ids are renamed.
        inside = re.sub(r'(\bid="|url\(#|href="#)', rf"\1d{digest(inside)[:6]}-", inside)
        group = f'<g transform="translate({x} {y}) rotate({rotation}) scale({scale})" opacity="{alpha}">'
        out.extend(Line(part, line.origin) for part in [group, *inside.splitlines(), "</g>"])


ROOT_TAG = re.compile(r"<svg\b[^>]*>")


class Picture:
    """A drawing as a picture with pixels. `left` and `top` are the position of its corner, relative to the origin of
    the drawing. `scale` is the size of a pixel in the drawing's units."""

    def __init__(self, expander, path, named, line):
        self.root, self.line = expander.root, line
        named = dict(named)
        self.zoom = named.pop("zoom", 1)
        self.lines = Drawing(expander.root, expander.read).expand(path, named, line)
        self.text = render(self.lines)
        self.key = digest(self.text, self.zoom, fonts_digest(self.root))
        tag = ROOT_TAG.search(self.text)
        attributes = dict(re.findall(r'(\w+)="([^"]*)"', tag[0] if tag else ""))
        if "width" not in attributes:
            line.fail(f"{path.name} has no <svg> with a width")
        if max(float(attributes["width"]), float(attributes.get("height", 0))) * self.zoom > 2048:
            line.fail(f"{path.name} has more than 2048 pixels a side")
        box = attributes.get("viewBox", f"0 0 {attributes['width']} 0")
        left, top, width, _ = map(float, box.replace(",", " ").split())
        self.left, self.top = left * self.zoom, top * self.zoom
        self.scale = width / float(attributes["width"])

    def file(self):
        return cached(self.key + ".png", self.draw)

    def draw(self, path):
        os.environ["FONTCONFIG_FILE"] = str(self.root / "fonts.conf")
        try:
            svg.draw(self.text, self.zoom, path)
        except ValueError as error:
            lines = [line for _, line in flatten(self.lines)]
            number = re.search(r"line (\d+)", str(error))
            (lines[min(int(number[1]), len(lines)) - 1] if number else self.line).fail(error)
