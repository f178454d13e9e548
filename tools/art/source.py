"""Reads the sources of the art and executes the lines that begin with %. sample/art/README.md describes the
language."""

import colorsys
import functools
import hashlib
import json
import math
import random
import re
from pathlib import Path
from xml.sax.saxutils import escape


class ArtError(Exception):
    pass


class Line:
    """A line, and the more indented lines below it. `origin` contains the file and number of the line itself, and then
    those of the lines that have called its template or included its file."""

    def __init__(self, text, origin, children=None):
        self.text, self.origin, self.children = text, origin, children or []

    @property
    def file(self):
        return self.origin[0][0]

    def fail(self, what):
        first, *callers = (f"{file}:{number}" for file, number in self.origin)
        raise ArtError(f"{first}: {what}" + "".join(f"\n    from {caller}" for caller in callers))


def flatten(lines, depth=0):
    for line in lines:
        yield "    " * depth + line.text, line
        yield from flatten(line.children, depth + 1)


def render(lines):
    return "".join(text + "\n" for text, _ in flatten(lines))


def digest(*parts):
    hashed = hashlib.sha256()
    for part in parts:
        hashed.update(hashlib.sha256(part if isinstance(part, bytes) else str(part).encode()).digest())
    return hashed.hexdigest()[:32]


@functools.cache
def file_digest(path):
    return digest(Path(path).read_bytes()) if Path(path).is_file() else None


@functools.cache
def parse(path):
    root = Line("", ())
    open_lines = [(-1, root)]
    for number, text in enumerate(path.read_text().splitlines(), 1):
        if not text.strip() or text.lstrip().startswith("//"):
            continue
        indent = len(text) - len(text.lstrip())
        while open_lines[-1][0] >= indent:
            open_lines.pop()
        line = Line(text.strip(), ((path, number),))
        open_lines[-1][1].children.append(line)
        open_lines.append((indent, line))
    return root.children


# ---- What expressions can use ----


class Row(dict):
    """A JSON object whose values can be read as row.key."""

    def __getattr__(self, key):
        if key not in self:
            raise AttributeError(f"the row has no {key}")
        return self[key]


def channels(colour):
    return [int(colour[at : at + 2], 16) / 255 for at in (1, 3, 5)]


def colour_of(parts):
    return "#" + "".join(f"{round(255 * min(max(part, 0), 1)):02x}" for part in parts)


def mix(a, b, part=0.5):
    return colour_of(x + (y - x) * part for x, y in zip(channels(a), channels(b)))


def dark(colour, part=0.4):
    """Makes a colour darker and also more saturated, because it would look dirty otherwise."""
    return mix(colour_of(channel ** (1 + 1.4 * part) for channel in channels(colour)), "#14041e", part * 0.9)


def turn(colour, degrees):
    hue, lightness, saturation = colorsys.rgb_to_hls(*channels(colour))
    return colour_of(colorsys.hls_to_rgb((hue + degrees / 360) % 1, lightness, saturation))


def scatter(count, seed=1):
    """Returns triples of random numbers from 0 to 1. They are the same at every build."""
    chance = random.Random(seed)
    return [(chance.random(), chance.random(), chance.random()) for _ in range(count)]


FUNCTIONS = {
    "sin": lambda degrees: math.sin(math.radians(degrees)),
    "cos": lambda degrees: math.cos(math.radians(degrees)),
    "angle": lambda x, y: math.degrees(math.atan2(y, x)),
    "row": Row,
    "sqrt": math.sqrt,
    "ceil": math.ceil,
    "floor": math.floor,
    "mix": mix,
    "light": lambda colour, part=0.4: mix(colour, "#ffffff", part),
    "dark": dark,
    "turn": turn,
    "scatter": scatter,
    "steps": lambda count: [(step + 1) / count for step in range(count)],
    "ease": lambda t: t * t * (3 - 2 * t),
    "overshoot": lambda t: 1 + 2.7 * (t - 1) ** 3 + 1.7 * (t - 1) ** 2,
    "xml": lambda text: escape(str(text)),
    "json": lambda value: json.dumps(value, separators=(",", ":")),
}

EXPRESSION = re.compile(r"\{\{(?!\{)(.*?)\}\}")
WORD = re.compile(r'(?:([A-Za-z]\w*)=)?("(?:\{\{.*?\}\}|\\.|[^"\\])*"|(?:\{\{.*?\}\}|\S)+)')
NUMBER = re.compile(r"-?(\d+\.?\d*|\.\d+)")
REQUIRED = object()


def written(value):
    if isinstance(value, bool):
        return "true" if value else "false"
    if isinstance(value, float):
        return f"{value:.4f}".rstrip("0").rstrip(".")
    return str(value)


def option(name, value):
    """Returns an option in the form that package descriptions have. Texts with blanks, // or line breaks need
    quotes."""
    text = written(value)
    return f'{name}="{text}"' if not text or re.search(r"\s|//|\\", text) else f"{name}={text}"


@functools.cache
def words_of(text):
    """Splits a line into its words, up to a comment. Returns each as (name, word), or as (None, word) if it has no
    name."""
    words = []
    for match in WORD.finditer(text):
        if match[0].startswith("//"):
            break
        words.append((match[1], match[2]))
    return words


@functools.cache
def compiled(code, mode="eval"):
    return compile(code.strip(), "<art>", mode)


class Expander:
    """Executes the % lines that all kinds of sources have. The subclass for a kind can add others, as methods with the
    name do_WORD."""

    def __init__(self, root, read=None):
        self.root = root
        # The files on which the result depends, with their digests. The digest is None if the file must not exist.
        self.read = {} if read is None else read
        self.templates = {}
        self.scope = {**FUNCTIONS, "table": self.table, "exists": self.exists}

    def find(self, name, line):
        """Returns the path of a file. Searches beside the file of the line, beside those of its callers, and in the
        root folder of the art."""
        for folder in [*(file.parent for file, _ in line.origin), self.root]:
            if self.note(path := (folder / name).resolve()):
                return path
        line.fail(f"there is no file {name}, neither here nor in {self.root}")

    def note(self, path):
        self.read[str(path)] = file_digest(str(path))
        return self.read[str(path)]

    def exists(self, name):
        return bool(self.note((self.root / name).resolve()))

    def table(self, name):
        self.note(path := (self.root / name).resolve())
        return json.loads(path.read_text(), object_hook=Row)

    def run_file(self, path, scope, out, callers=()):
        self.note(path)
        self.run(parse(path), scope, out, callers)

    def run(self, lines, scope, out, callers):
        taken = None
        for source in lines:
            line = Line(source.text, source.origin + callers, source.children)
            if not line.text.startswith("%"):
                taken = None
                self.plain(line, scope, out)
                continue
            word, _, rest = line.text[1:].partition(" ")
            if word in ("if", "elif", "else"):
                if word != "if" and taken is None:
                    line.fail(f"%{word} without %if")
                if word == "if" or not taken:
                    taken = word == "else" or bool(self.evaluate(rest, scope, line))
                    if taken:
                        self.run(line.children, scope, out, callers)
                continue
            taken = None
            if word in self.templates:
                self.templates[word](rest, line, scope, out)
            elif hasattr(self, "do_" + word):
                getattr(self, "do_" + word)(rest, line, scope, out)
            else:
                line.fail(f"there is no template {word}; there are: " + ", ".join(sorted(self.templates)))

    def plain(self, line, scope, out):
        out.append(Line(self.fill(line.text, scope, line), line.origin, self.children_of(line, scope)))

    def children_of(self, line, scope):
        children = []
        self.run(line.children, scope, children, line.origin[1:])
        return children

    # ---- Expressions and arguments ----

    def evaluate(self, code, scope, line, mode="eval"):
        try:
            return eval(compiled(code, mode), scope)
        except KeyError as error:
            line.fail(f"{code.strip()}: there is no {error}")
        except Exception as error:
            line.fail(f"{code.strip()}: {error}")

    def fill(self, text, scope, line):
        return EXPRESSION.sub(lambda match: written(self.evaluate(match[1], scope, line)), text)

    def value(self, word, scope, line):
        if word.startswith('"'):
            return self.fill(word[1:-1], scope, line)
        if (match := EXPRESSION.match(word)) and match.end() == len(word):
            return self.evaluate(match[1], scope, line)
        word = self.fill(word, scope, line)
        if NUMBER.fullmatch(word):
            return float(word) if "." in word else int(word)
        return {"true": True, "false": False}.get(word, word)

    def arguments(self, text, scope, line):
        """Returns the values without names, and those with names. `...{{words}}` adds all values in the text
        `words`."""
        plain, named = [], {}
        for name, word in words_of(text):
            if name:
                named[name] = self.value(word, scope, line)
            elif word.startswith("..."):
                more, options = self.arguments(self.fill(word[3:], scope, line), scope, line)
                plain += more
                named.update(options)
            else:
                plain.append(self.value(word, scope, line))
        return plain, named

    def bind(self, head, plain, named, scope, line):
        """Assigns the arguments of a call to the parameters, which `head` lists, for example as `name width=200
        ...`."""
        parameters = [(name, word) if name else (word, REQUIRED) for name, word in words_of(head)]
        takes_rest = ("...", REQUIRED) in parameters
        parameters = dict(parameters[:-1] if takes_rest else parameters)
        if len(plain) > len(parameters):
            line.fail("too many words; it takes: " + head)
        named = {**dict(zip(parameters, plain)), **named}
        palette = scope.get("palette", {})
        for name, default in parameters.items():
            if name not in named and default is REQUIRED:
                line.fail(f"{name} is missing; it takes: {head}")
            value = named.pop(name) if name in named else self.value(default, scope, line)
            is_colour = name.endswith(("colour", "plate")) and isinstance(value, str)
            scope[name] = palette.get(value, value) if is_colour else value
        if named and not takes_rest:
            line.fail(f"there is no parameter {next(iter(named))}; it takes: {head}")
        scope["rest"] = " ".join(option(*pair) for pair in named.items())

    # ---- The % lines ----

    def do_let(self, rest, line, scope, out):
        self.evaluate(" ".join([rest, *(text for text, _ in flatten(line.children))]), scope, line, "exec")

    def do_for(self, rest, line, scope, out):
        names, _, items = rest.partition(" in ")
        for scope["_item"] in self.evaluate(f"list({items})", scope, line):
            self.evaluate(f"{names} = _item", scope, line, "exec")
            self.run(line.children, scope, out, line.origin[1:])

    def do_include(self, rest, line, scope, out):
        plain, named = self.arguments(rest, scope, line)
        if len(plain) != 1:
            line.fail("%include takes one file")
        path = self.find(plain[0], line)
        if any(path == file for file, _ in line.origin):
            line.fail(f"{plain[0]} includes itself")
        scope.update(named)
        self.run_file(path, scope, out, line.origin)

    def do_template(self, rest, definition, _scope, _out):
        name, _, head = rest.partition(" ")

        def call(text, line, scope, out):
            inner = self.enter(head, *self.arguments(text, scope, line), line, scope)
            self.run(definition.children, inner, out, line.origin)

        self.templates[name] = call

    def enter(self, head, plain, named, line, scope):
        if len(line.origin) > 50:
            Line("", line.origin[:3]).fail("templates call each other without end")
        inner = {**scope, "_call": (line, scope)}
        self.bind(head, plain, named, inner, line)
        return inner

    def do_body(self, rest, line, scope, out):
        if "_call" not in scope:
            line.fail("%body can only be used in a template")
        call, outer = scope["_call"]
        outer = {**outer, **self.arguments(rest, scope, line)[1]}
        self.run(call.children, outer, out, call.origin[1:])


class Document(Expander):
    """A drawing or a tune. Its file can begin with a line %parameters."""

    prelude = None

    def expand(self, path, named, caller):
        self.named, self.caller = dict(named), caller
        out = []
        self.run_file(self.root / self.prelude, self.scope, [])
        self.run_file(path, self.scope, out, caller.origin)
        if self.named:
            caller.fail(f"{path.name} has no parameter {next(iter(self.named))}")
        return out

    def do_parameters(self, rest, _line, scope, _out):
        self.bind(rest, [], self.named, scope, self.caller)
        self.named = {}
