"""Printers for gdb, for the types that all code uses. CONTRIBUTING.md explains how to use them."""

import sys

import gdb
import gdb.printing

# gdb doesn't load the printers for the standard library by itself, because the client contains this library.
sys.path.append("/usr/share/gcc/python")
from libstdcxx.v6 import register_libstdcxx_printers


def text_of(text):
    body = text["_body"]
    if not body:
        return "null"
    chars = (body + 1).cast(gdb.lookup_type("char").pointer())
    return '"' + chars.string("utf-8", "replace", int(body["size"])) + '"'


def object_at(pointer):
    if not pointer:
        return "null"
    try:
        # Use the object's own class instead of the base class or interface of the pointer.
        pointer = pointer.cast(pointer.dynamic_type)
    except gdb.error:
        pass
    kind = pointer.type.target()
    if str(kind).startswith(("List<", "Map<")):
        return pointer.dereference()
    if any(field.name == "Enum" for field in kind.fields()):
        return f"{kind} {text_of(pointer['_name'])}"
    return f"{kind} at {int(pointer):#x}"


def elements(vector):
    return [element for _, element in gdb.default_visualizer(vector).children()]


class TextPrinter:
    def __init__(self, value):
        self.value = value

    def to_string(self):
        return text_of(self.value)


class RefPrinter:
    def __init__(self, value):
        self.value = value

    def to_string(self):
        return object_at(self.value["_target"])


class ValuePrinter:
    def __init__(self, value):
        self.value = value

    def to_string(self):
        kind = str(self.value["_kind"]).split("::")[-1]
        if kind == "Boolean":
            return "true" if self.value["_integer"] else "false"
        if kind in ("Integer", "Real"):
            return str(self.value["_" + kind.lower()])
        if kind == "Text":
            return text_of(self.value["_text"])
        if kind == "Object":
            return object_at(self.value["_object"])
        return kind.lower()


class ListPrinter:
    def __init__(self, value):
        self.value = value

    def to_string(self):
        return f"{self.value.type.strip_typedefs().unqualified()} of {len(elements(self.value['_items']))}"

    def children(self):
        for position, element in enumerate(elements(self.value["_items"])):
            yield f"[{position}]", element

    def display_hint(self):
        return "array"


class MapPrinter:
    def __init__(self, value):
        self.entries = [slot["entry"] for slot in elements(value["_entries"]) if slot["there"]]
        self.type = value.type.strip_typedefs().unqualified()

    def to_string(self):
        return f"{self.type} of {len(self.entries)}"

    def children(self):
        for position, entry in enumerate(self.entries):
            yield f"key {position}", entry["key"]
            yield f"value {position}", entry["value"]

    def display_hint(self):
        return "map"


printers = gdb.printing.RegexpCollectionPrettyPrinter("runtime")
printers.add_printer("Text", "^Text$", TextPrinter)
printers.add_printer("Ref", "^Ref<.*>$", RefPrinter)
printers.add_printer("Value", "^Value$", ValuePrinter)
printers.add_printer("List", "^List<.*>$", ListPrinter)
printers.add_printer("Map", "^Map<.*>$", MapPrinter)
gdb.printing.register_pretty_printer(None, printers, replace=True)
register_libstdcxx_printers(None)
gdb.execute("set print pretty on")
