"""What was made once, by the digest of all that went into it. Any number of builds may use it at the same time."""

import fcntl
import os
import time
from pathlib import Path

FOLDER = Path(os.environ.get("XDG_CACHE_HOME") or Path.home() / ".cache") / "orvanta-art"
KEPT_SECONDS = 14 * 24 * 3600


def cached(name, make):
    """The file of that name; `make` writes it to the path that it is given, if it is not there yet."""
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
