#!/usr/bin/env python3
"""Reads the layers of src/ from tools/layers.txt.

layers.py STAMP SRC         checks that no file includes a file of a higher layer, and then touches STAMP
layers.py --engine SRC      prints the files of the engine, and of the layers below it
"""

import pathlib
import re
import sys

LIST = pathlib.Path(__file__).with_name('layers.txt')


def read_layers():
    """Returns the layers from the bottom to the top, the layer of each entry, and the exceptions. An exception is a
    pair of a file and another file that it may include, although the other file is in a higher layer."""
    layers, entries, exceptions = [], {}, set()
    for line in LIST.read_text().splitlines():
        if not line.strip() or line.startswith('#'):
            continue
        if not line[0].isspace():
            layers.append(line.strip())
            continue
        name, colon, files = (part.strip() for part in line.partition(':'))
        if layers[-1] == 'exceptions':
            exceptions |= {(name, file) for file in files.split()}
            continue
        for entry in [f'{name}/{file}' for file in files.split()] if colon else [name]:
            if entry in entries:
                sys.exit(f'tools/layers.txt: error: {entry} is listed twice')
            entries[entry] = layers[-1]
    return [layer for layer in layers if layer != 'exceptions'], entries, exceptions


LAYERS, ENTRIES, EXCEPTIONS = read_layers()


def entry_of(path):
    """Returns the path of a file without .h or .cpp. X.Topic.cpp belongs to X.h."""
    folder, _, name = str(path).rpartition('/')
    return f'{folder}/{name.partition(".")[0]}'.lstrip('./')


def layer_of(path):
    """Returns the layer of a file, whose path is relative to src/."""
    entry = entry_of(path)
    while entry not in ENTRIES:
        if not entry:
            sys.exit(f'src/{path}: error: this file is in no layer of tools/layers.txt')
        entry = entry.rpartition('/')[0]
    return ENTRIES[entry]


def is_engine(path):
    return LAYERS.index(layer_of(path)) <= LAYERS.index('engine')


def files(src):
    return sorted(str(file.relative_to(src)) for file in src.rglob('*') if file.suffix in ('.h', '.cpp'))


def problems(src):
    known = {file: LAYERS.index(layer_of(file)) for file in files(src)}
    entries = {entry_of(file) for file in known}
    for entry in ENTRIES:
        if entry not in entries and not (src / entry).is_dir():
            yield f'tools/layers.txt: error: there is no {entry}'
    unused = set(EXCEPTIONS)
    for file, layer in known.items():
        for number, line in enumerate((src / file).read_text().splitlines(), 1):
            if included := re.match(r'#include "(.*)"', line):
                target = next((t for t in (f'client/{included[1]}', included[1]) if t in known), None)
                if not target or known[target] <= layer:
                    continue
                pair = entry_of(file), entry_of(target)
                unused.discard(pair)
                if pair not in EXCEPTIONS or is_engine(file):
                    yield f'src/{file}:{number}: error: the layer "{LAYERS[layer]}" must not include {included[1]}, ' \
                          f'which is in "{LAYERS[known[target]]}" (tools/layers.txt)'
    for file, target in sorted(unused):
        yield f'tools/layers.txt: error: {file} needs no exception for {target} any more'


if __name__ == '__main__':
    source = pathlib.Path(sys.argv[-1])
    if sys.argv[1] == '--engine':
        print(';'.join(f'{source}/{file}' for file in files(source) if is_engine(file)))
    elif errors := list(problems(source)):
        sys.exit('\n'.join(errors))
    else:
        pathlib.Path(sys.argv[1]).touch()
