#!/usr/bin/env python3
"""names.py STAMP TREE...: fails when two files define a global class of the same name. The linker would take the
inline functions of one for both, without a word."""

import pathlib
import re
import sys

DEFINITION = re.compile(r"^(?:template <[^\n]*?> )?(?:struct|class|enum class|enum) (\w+)(?: final)?\s*(?::(?!:)[^;{]*)?\{", re.M)
# Namespaces, and raw texts.
ELSEWHERE = re.compile(r'^namespace\b[^\n]*\{$.*?^\} // namespace|R"(\w*)\(.*?\)\1"', re.M | re.S)

stamp, *trees = sys.argv[1:]
seen, clashes = {}, []
for path in sorted(file for tree in trees for file in pathlib.Path(tree).rglob("*") if file.suffix in (".h", ".cpp")):
    for name in DEFINITION.findall(ELSEWHERE.sub("", path.read_text())):
        if seen.setdefault(name, path) != path:
            clashes.append(f"{path}: error: {name} is also defined in {seen[name]}; rename one, or use namespace {{}}")
if clashes:
    sys.exit("\n".join(clashes))
pathlib.Path(stamp).touch()
