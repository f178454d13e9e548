#!/usr/bin/env python3
"""names.py STAMP TREE...: fails if two files define a global class with the same name. Without an error message, the
linker would use the inline functions of one class for both.

Also fails if a class is implemented in a file where nobody would look for it. The functions of a class in Family.h
belong in Family.cpp beside it, in a Family.Topic.cpp if that file becomes too long, or in a .cpp file with the name of
the class. They must be defined under the full name of the class, not under an alias, so that a search finds them."""

import pathlib
import re
import sys

DEFINITION = re.compile(r"^(?:template <[^\n]*?> )?(?:struct|class|enum class|enum) (\w+)(?: final)?\s*(?::(?!:)[^;{]*)?\{", re.M)
# Namespaces and raw strings, whose contents are ignored.
ELSEWHERE = re.compile(r'^namespace\b[^\n]*\{$.*?^\} // namespace|R"(\w*)\(.*?\)\1"', re.M | re.S)
# The definition of a function outside of its class, and of another name for a class.
MEMBER = re.compile(r"^(?=\w)(?:[^(=;\n]*[ *&>])?(\w+)(?:::\w+)*::~?\w+\(", re.M)
ALIAS = re.compile(r"^using (\w+) = (\w+);", re.M)

stamp, *trees = sys.argv[1:]
files = sorted(file for tree in trees for file in pathlib.Path(tree).rglob("*") if file.suffix in (".h", ".cpp"))
texts = {path: ELSEWHERE.sub("", path.read_text()) for path in files}
seen, errors = {}, []
for path, text in texts.items():
    for name in DEFINITION.findall(text):
        if seen.setdefault(name, path) != path:
            errors.append(f"{path}: error: {name} is also defined in {seen[name]}; rename one, or use namespace {{}}")
for path, text in texts.items():
    aliases = dict(ALIAS.findall(text))
    defined = set(MEMBER.findall(text))
    for name in sorted(defined & set(aliases)):
        errors.append(f"{path}: error: {name}:: defines functions of {aliases[name]}; write {aliases[name]}:: instead")
    for name in sorted(defined & set(seen)):
        home, here = seen[name], path.name.partition(".")[0]
        if home.parent != path.parent or here not in (home.stem, name):
            errors.append(f"{path}: error: {name} is declared in {home}, so implement it in {home.with_suffix('.cpp')}")
if errors:
    sys.exit("\n".join(errors))
pathlib.Path(stamp).touch()
