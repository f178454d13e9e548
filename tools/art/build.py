#!/usr/bin/env python3
"""build.py STARPAK ART BUILD [WORD]   makes all packages that are out of date, or only those whose path contains WORD.

STARPAK is the program that writes packages. The packages described below ART/bundled are written to
BUILD/assets/bundled, and those below ART/served to BUILD/served."""

import sys

sys.dont_write_bytecode = True

import fcntl
import io
import json
import multiprocessing
import zipfile
import zlib
from pathlib import Path

import cache
from drawings import Picture
from fonts import fonts_digest
from packages import Package, PackageList
from source import ArtError, Line, digest, file_digest

PROJECT = Path(__file__).resolve().parents[2]
# All sources that determine the bytes of a package, apart from its description.
MAKER_SOURCES = ["tools/starpak/*.h", "tools/starpak/*.cpp", "src/client/**/RecordLayouts.h", "src/client/**/RecordFields.h",
                 "src/client/**/ScriptLayouts.h", "src/client/**/RaraPakTagId.*"]


def digest_of(patterns):
    return digest(*(file_digest(str(file)) for pattern in patterns for file in sorted(PROJECT.glob(pattern))))


def asset_path(name):
    """The path with which the client requests the file."""
    return name.removeprefix("served/").removeprefix("assets/").removeprefix("bundled/assets/")


def write(path, data):
    """Writes a file completely or not at all, and only if its contents have changed."""
    if path.is_file() and path.read_bytes() == data:
        return
    path.parent.mkdir(parents=True, exist_ok=True)
    unfinished = path.with_name(path.name + ".unfinished")
    unfinished.write_bytes(data)
    unfinished.replace(path)


class Build:
    def __init__(self, maker, art, out):
        self.maker, self.art, self.out = Path(maker).resolve(), Path(art).resolve(), Path(out).resolve()
        self.maker_digest = digest_of(MAKER_SOURCES)
        self.tools_digest = digest(self.maker_digest, digest_of(["tools/art/*.py"]), fonts_digest(self.art))
        # For each file, by its path below the build folder: a function that returns its bytes, and the files that it
        # depends on.
        self.jobs = {}
        self.errors = []

    def add(self, name, job):
        name = "assets/" + name if not name.startswith("served/") else name
        path = asset_path(name)
        if {name, "served/" + path, "assets/bundled/assets/" + path} & self.jobs.keys():
            self.errors.append(f"{path} is described twice")
        self.jobs[name] = job

    def find_jobs(self):
        for path in sorted(self.art.glob("*/**/package.txt")):
            self.add(f"{path.parent.relative_to(self.art)}.starpak", lambda path=path: self.package_of_folder(path))
        for path in sorted(self.art.glob("**/packages.txt")):
            try:
                listed = PackageList(self.art, path)
            except ArtError as error:
                self.errors.append(str(error))
                continue
            for name in listed.packages:
                self.add(name + ".starpak", lambda listed=listed, name=name: self.package_of_list(listed, name))
        for path in sorted(self.art.glob("*/**/dictionary.json")):
            self.add(f"{path.parent.relative_to(self.art)}.pak", lambda path=path: self.fonts(path.parent))
        for path in sorted(self.art.glob("*.svg")):
            self.add(path.stem + ".png", lambda path=path: self.picture(path, {}))
            for edition in self.editions():
                self.add(f"{path.stem}-{edition}.png", lambda path=path, edition=edition: self.picture(path, {"edition": edition}))
        if (path := self.art / "host-vars.json").exists():
            self.add(path.name, lambda path=path: (path.read_bytes(), {str(path): file_digest(str(path))}))

    def package_of_folder(self, path):
        package = Package(self.art)
        package.run_file(path, package.scope, package.lines)
        return package.make(path.parent.name, self.maker, self.maker_digest).read_bytes(), package.read

    def package_of_list(self, listed, name):
        line, scope = listed.packages[name]
        package = Package(self.art)
        package.read.update(listed.read)
        # The templates in the list are defined again, because they must belong to the package that uses them.
        for definition in listed.definitions:
            package.run([definition], package.scope, package.lines, ())
        own = {"table": package.table, "exists": package.exists, "translated": package.translated}
        package.run(line.children, {**scope, **own}, package.lines, line.origin[1:])
        return package.make(Path(name).name, self.maker, self.maker_digest).read_bytes(), package.read

    def editions(self):
        """Returns the editions that have their own boot pictures."""
        looks = self.art / "editions/looks.json"
        return [edition for edition in json.loads(looks.read_text()) if edition != "orvanta"] if looks.exists() else []

    def picture(self, path, named):
        reader = Package(self.art)
        return Picture(reader, path, named, Line("", ((path, 1),))).file().read_bytes(), reader.read

    @staticmethod
    def fonts(folder):
        """Returns a package of outline fonts; FontsPackage.h describes its format. It isn't compressed, because each
        start of the client reads it."""
        files = sorted(folder.iterdir())
        with zipfile.ZipFile(data := io.BytesIO(), "w") as archive:
            for file in files:
                archive.writestr(zipfile.ZipInfo(file.name), file.read_bytes())
        return data.getvalue(), {str(file): file_digest(str(file)) for file in files}

    def is_current(self, name, made):
        return (
            made
            and made["tools"] == self.tools_digest
            and (self.out / name).exists()
            and all(file_digest(file) == known for file, known in made["read"].items())
        )

    def run(self, word):
        self.find_jobs()
        record = self.out / "art.json"
        made = json.loads(record.read_text()) if record.exists() else {}
        for name in [name for name in made if name not in self.jobs and not self.errors]:
            (self.out / name).unlink(missing_ok=True)
            del made[name]
        due = [name for name in self.jobs if word in name and not self.is_current(name, made.get(name))]
        if due:
            with multiprocessing.get_context("fork").Pool() as pool:
                for name, result in pool.imap_unordered(run_job, due):
                    if isinstance(result, str):
                        self.errors.append(result)
                    else:
                        made[name] = result
            if cache.FOLDER.exists():
                cache.forget_unused()
        write(record, json.dumps(made).encode())
        self.write_versions(made)

    def write_versions(self, made):
        """Lists the checksums of the installed files. With them, the client knows whether it has the file that the
        server means."""
        root = "assets/bundled/assets/"
        rows = [
            json.dumps({"path": name.removeprefix(root), "crc": str(made[name]["crc"])})
            for name in sorted(made)
            if name.startswith(root)
        ]
        write(self.out / root / "CRC.json", ("[" + ",\n".join(rows) + "]\n").encode())
        (self.out / "served").mkdir(exist_ok=True)


def run_job(name):
    try:
        data, read = build.jobs[name]()
    except ArtError as error:
        return name, str(error)
    write(build.out / name, data)
    return name, {"tools": build.tools_digest, "read": read, "crc": zlib.crc32(data)}


if __name__ == "__main__":
    if len(sys.argv) not in (4, 5):
        sys.exit(__doc__)
    build = Build(*sys.argv[1:4])
    with open(build.out / "art.lock", "w") as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)
        build.run("".join(sys.argv[4:]))
    for error in dict.fromkeys(build.errors):
        print("error: " + error.replace(f"{PROJECT}/", ""), file=sys.stderr)
    sys.exit(1 if build.errors else 0)
