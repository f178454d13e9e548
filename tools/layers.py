#!/usr/bin/env python3
"""The layers of src/, as tools/layers.txt lists them.

layers.py STAMP SRC         checks that no file includes one of a higher layer, then touches STAMP
layers.py --engine SRC      prints the files of the engine, the lowest layer
"""

import pathlib
import re
import sys

LIST = pathlib.Path(__file__).with_name('layers.txt')


def read_layers():
    """The layers from the bottom to the top, and each entry with the layer that it belongs to."""
    layers, entries = [], {}
    for line in LIST.read_text().splitlines():
        if not line.strip() or line.startswith('#'):
            continue
        if not line[0].isspace():
            layers.append(line.strip())
        elif entries.setdefault(line.strip(), layers[-1]) != layers[-1]:
            sys.exit(f'tools/layers.txt: error: {line.strip()} is in two layers')
    return layers, entries


LAYERS, ENTRIES = read_layers()


def layer_of(path):
    """The layer of a file; its path is relative to src/."""
    folder, _, name = str(path).rpartition('/')
    # X.Topic.cpp belongs to X.h.
    entry = f'{folder}/{name.partition(".")[0]}'.lstrip('./')
    while entry not in ENTRIES:
        if not entry:
            sys.exit(f'src/{path}: error: no layer in tools/layers.txt has this file')
        entry = entry.rpartition('/')[0]
    return ENTRIES[entry]


def is_engine(path):
    return layer_of(path) == LAYERS[0]


def files(src):
    return sorted(str(file.relative_to(src)) for file in src.rglob('*') if file.suffix in ('.h', '.cpp'))


def upward_includes(src):
    known = {file: LAYERS.index(layer_of(file)) for file in files(src)}
    for file, layer in known.items():
        for number, line in enumerate((src / file).read_text().splitlines(), 1):
            if included := re.match(r'#include "(.*)"', line):
                target = next((t for t in (f'client/{included[1]}', included[1]) if t in known), None)
                if target and known[target] > layer:
                    yield f'src/{file}:{number}: error: the {LAYERS[layer]} must not include {included[1]}, ' \
                          f'which belongs to the {LAYERS[known[target]]} (tools/layers.txt)'


if __name__ == '__main__':
    source = pathlib.Path(sys.argv[-1])
    if sys.argv[1] == '--engine':
        print(';'.join(f'{source}/{file}' for file in files(source) if is_engine(file)))
    elif errors := list(upward_includes(source)):
        sys.exit('\n'.join(errors))
    else:
        pathlib.Path(sys.argv[1]).touch()
