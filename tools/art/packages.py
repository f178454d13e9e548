"""Converts the source of a package to a description for the package maker, and makes the package."""

import math
import re
import shutil
import subprocess
import tempfile
from pathlib import Path

from cache import cached
from drawings import Picture
from fonts import font_named
from source import ArtError, Expander, Line, digest, file_digest, flatten, option, render, words_of, written
from tunes import Sound

# The options that say where an object is, not what it is.
PLACE = ("name", "x", "y", "scale", "scaleX", "scaleY", "rotation", "alpha", "blend", "masks", "depth")
# The options of lines that define a picture.
PICTURE = ("as", "atlas", "characters", "box", "spacing", "align", "valign", "coin", "coinX", "coinY", "multiline")
SELF = "<self>"
LANGUAGES = ("English", "German", "French", "Spanish", "Russian", "Japanese")


class Copied:
    def __init__(self, path):
        self.key, self.file = file_digest(str(path)), lambda: path


def take(named, keys):
    return {key: named.pop(key) for key in keys if key in named}


def options(named):
    return "".join(" " + option(*pair) for pair in named.items())


class Package(Expander):
    def __init__(self, root):
        super().__init__(root)
        self.scope["face"] = lambda name: font_named(root, name)
        self.scope["translated"] = self.translated
        self.lines = []
        # The translated texts by their keys. Each value has a text for each language.
        self.texts = {}
        # The files by their names in the description. Each value is a Picture, a Sound or a Copied.
        self.files = {}
        self.defined = set()
        self.pictures = {}
        self.run_file(root / "kit/kit.txt", self.scope, self.lines)

    def define(self, kind, lines):
        """Adds a definition before the one that is being written, unless the same one exists. Returns its name."""
        name = f"{kind}-{digest(render(lines))[:8]}"
        if name not in self.defined:
            self.defined.add(name)
            for _, line in flatten(lines):
                line.text = line.text.replace(SELF, name)
            self.lines.extend(lines)
        return name

    def translated(self, text, translations, wrap):
        """Adds a text to the package in all languages and returns its key, or "none" if there is no translation."""
        if text not in translations:
            return "none"
        texts = ["\\n".join(wrap(each)) for each in (text, *translations[text])]
        key = "text-" + digest(*texts)[:8]
        self.texts[key] = texts
        return key

    def do_define(self, rest, line, scope, _out):
        scope[rest] = self.define(rest, self.children_of(line, {**scope, "self": SELF}))

    def do_part(self, rest, definition, _scope, _out):
        kind, _, head = rest.partition(" ")

        def call(text, line, scope, out):
            plain, named = self.arguments(text, scope, line)
            is_placed = out is not self.lines
            if not (plain or is_placed):
                line.fail(f"%{kind} needs a name outside of a clip")
            place = take(named, PLACE if is_placed else ())
            exported = options(take(named, ["as"]))
            inner = self.enter(head, plain[1:], named, line, scope)
            inner["self"] = (SELF if is_placed else plain[0]) + exported
            lines = []
            self.run(definition.children, inner, lines, line.origin)
            if is_placed:
                place.update(zip(["name"], filter(None, plain[:1])))
                lines = [Line(f"place {self.define(kind, lines)}{options(place)}", line.origin)]
            out.extend(lines)

        self.templates[kind] = call

    # ---- Lines that name files ----

    def plain(self, line, scope, out):
        filled = self.fill(line.text.replace("...{{", "{{"), scope, line)
        words = [word for name, word in words_of(filled) if not name]
        kind = words[0] if words else ""
        children = self.children_of(line, scope)
        if kind == "place" and words[1:] and words[1].endswith(".svg"):
            text = self.place_drawing(line, scope)
        elif kind == "drawing":
            (_, name, file), named = self.words(line, scope, "drawing NAME FILE")
            exported = options(take(named, ["as"]))
            out.append(self.drawing_clip(name + exported, file, named, line))
            return
        elif kind in ("picture", "shape", "letters") and words[2:]:
            (_, name, file), named = self.words(line, scope, kind + " NAME FILE")
            own = options(take(named, PICTURE))
            text = f"{kind} {name} {self.file(file, named, line)}{own}"
        elif kind == "script" and words[1:]:
            text = "script " + self.file(words[1], {}, line)
        elif source := next((word for name, word in words_of(filled) if name in ("bytes", "xml")), None):
            named = self.arguments(line.text, scope, line)[1]
            own = take(named, ["as", "start", "volume", "name", "bytes", "xml"] if source.endswith(".tune") else list(named))
            own.update({key: self.file(own[key], named, line) for key in ("bytes", "xml") if key in own})
            text = " ".join(words) + options(own)
        else:
            text = filled
        out.append(Line(text, line.origin, children))

    def words(self, line, scope, form):
        plain, named = self.arguments(line.text, scope, line)
        if len(plain) != len(form.split()):
            line.fail(f"this must read: {form}, then options")
        return plain, named

    def file(self, name, named, line):
        """Adds a file to the package, and returns its name in the description."""
        path = self.find(name, line)
        known = (path, repr(named))
        if known not in self.pictures:
            if path.suffix == ".svg":
                made, suffix = Picture(self, path, named, line), ".png"
            elif path.suffix == ".tune":
                made, suffix = Sound(self, path, named, line), ".mp3"
            elif named:
                line.fail(f"{name} has no parameter {next(iter(named))}")
            else:
                made, suffix = Copied(path), path.suffix
            self.pictures[known] = f"{path.stem}-{made.key[:8]}{suffix}"
            self.files[self.pictures[known]] = made
        return self.pictures[known]

    def place_picture(self, file, named, place, line):
        """Returns the line that places a picture, with the origin of its drawing at x, y."""
        atlas = options(take(named, ["atlas"]))
        name = self.file(file, named, line)
        picture = self.files[name]
        scale = place.pop("scale", 1)
        across, down = place.get("scaleX", scale), place.get("scaleY", scale)
        corner = complex(picture.left * across, picture.top * down)
        corner *= math.e ** complex(0, math.radians(place.get("rotation", 0)))
        place.update(x=place.get("x", 0) + corner.real, y=place.get("y", 0) + corner.imag)
        place.update(scaleX=across * picture.scale, scaleY=down * picture.scale)
        kind = "shape" if "masks" in place else "picture"
        defined = self.define(Path(file).stem, [Line(f"{kind} {SELF} {name}{atlas}", line.origin)])
        return f"place {defined}{options(place)}"

    def drawing_clip(self, head, file, named, line):
        placed = Line(self.place_picture(file, named, {}, line), line.origin)
        return Line("clip " + head, line.origin, [Line("frame", line.origin, [placed])])

    def place_drawing(self, line, scope):
        (_, file), named = self.words(line, scope, "place FILE")
        place = take(named, PLACE)
        if "name" not in place:
            return self.place_picture(file, named, place, line)
        # An object with a name can be changed later. So it becomes a clip, which turns and grows around the origin.
        return f"place {self.define(Path(file).stem, [self.drawing_clip(SELF, file, named, line)])}{options(place)}"

    # ---- Making the package ----

    def write_texts(self):
        """Adds the translated texts to the package's list of strings. There can be only one such list."""
        strings = next((line for line in self.lines if line.text.startswith("strings ")), None)
        if not strings:
            strings = Line("strings texts", ())
            self.lines.append(strings)
        for key, texts in self.texts.items():
            strings.children.append(Line(key + options(dict(zip(LANGUAGES, texts))), ()))

    def make(self, name, maker, maker_digest):
        if self.texts:
            self.write_texts()
        if not any(line.text.startswith("package ") for line in self.lines):
            self.lines.insert(0, Line(f"package name={name} publishId=sample", ()))
        text = render(self.lines)
        key = digest(text, maker_digest, *(file.key for file in self.files.values()))
        return cached(key + ".starpak", lambda path: self.run_maker(maker, text, path))

    def run_maker(self, maker, text, path):
        with tempfile.TemporaryDirectory() as folder:
            Path(folder, "package.txt").write_text(text)
            for name, file in self.files.items():
                shutil.copyfile(file.file(), Path(folder, name))
            done = subprocess.run([maker, folder, path], capture_output=True, text=True)
        if done.returncode == 0:
            return
        error = done.stderr.strip().replace(folder + "/", "")
        if found := re.match(r"package\.txt:(\d+): (.*)", error, re.S):
            list(flatten(self.lines))[int(found[1]) - 1][1].fail(found[2])
        for name, file in self.files.items():
            error = error.replace(name, str(file.file()))
        raise ArtError(error or f"the package maker ended with {done.returncode}")


class PackageList(Package):
    """A packages.txt. Each %package line in it defines a package, whose source is the lines below it."""

    def __init__(self, root, path):
        self.packages, self.definitions = {}, []
        super().__init__(root)
        self.definitions.clear()
        self.run_file(path, self.scope, stray := [])
        if stray:
            stray[0].fail("this line must be below a %package")

    def do_template(self, rest, line, scope, out):
        self.definitions.append(line)
        super().do_template(rest, line, scope, out)

    def do_part(self, rest, line, scope, out):
        self.definitions.append(line)
        super().do_part(rest, line, scope, out)

    def do_package(self, rest, line, scope, _out):
        name = written(self.value(rest, scope, line))
        self.packages[name] = (line, dict(scope))
