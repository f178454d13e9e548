"""Keeps files that take long to make, by the digest of everything that they depend on. Several builds can use this
cache at the same time."""

import fcntl
import os
import time
from pathlib import Path

FOLDER = Path(os.environ.get("XDG_CACHE_HOME") or Path.home() / ".cache") / "orvanta-art"
KEPT_SECONDS = 14 * 24 * 3600


def cached(name, make):
    """Returns the path of the file with this name. If the file doesn't exist yet, calls `make` with the path to which
    it must be written."""
    path = FOLDER / name
    if not path.exists():
        FOLDER.mkdir(parents=True, exist_ok=True)
        with open(FOLDER / (name + ".lock"), "w") as lock:
            fcntl.flock(lock, fcntl.LOCK_EX)
            if not path.exists():
                unfinished = FOLDER / f"{os.getpid()}-{name}"
                make(unfinished)
                unfinished.replace(path)
            Path(lock.name).unlink(missing_ok=True)
    os.utime(path)
    return path


def forget_unused():
    for entry in os.scandir(FOLDER):
        try:
            if entry.stat().st_mtime < time.time() - KEPT_SECONDS:
                os.unlink(entry)
        except FileNotFoundError:
            pass
