"""Makes sounds from notes, with a small synthesizer, and encodes them."""

import array
import functools
import math
import random
import re
import subprocess

from cache import cached
from source import Document, digest, file_digest, flatten, render

RATE = 32000
# The loudness of each kind of sound, in decibels below the loudest that the format can contain. The volume of a tune,
# from 0 to 1, is relative to this.
LEVELS = {"music": -16, "effect": -15, "win": -11}
# No sample gets larger than this part of what the format can hold, so that several sounds can play at once.
LOUDEST = 0.8
# A loop is encoded with this many samples of its end before it and of its beginning after it. Without them, the encoder
# would change its first and last samples, and one would hear a click where it repeats.
AROUND_LOOP = 1152

# Each voice has the seconds until it reaches its full strength, and its overtones. Each overtone has its multiple of
# the pitch, its strength, and how fast it fades.
VOICES = {
    "bell": (0.002, [(1, 1, 4), (2, 0.35, 6), (3.01, 0.16, 9), (4.2, 0.08, 14)]),
    "wood": (0.002, [(1, 1, 6), (4, 0.22, 22), (9.2, 0.04, 40)]),
    "pluck": (0.004, [(1, 1, 4), (2, 0.5, 6), (3, 0.25, 9), (4, 0.12, 13)]),
    "horn": (0.03, [(1, 1, 1), (2, 0.55, 1.2), (3, 0.35, 1.6), (4, 0.16, 2), (5, 0.08, 3)]),
    "pad": (0.5, [(1, 0.6, 0.6), (1.004, 0.4, 0.6), (2, 0.14, 1)]),
    "bass": (0.008, [(1, 1, 3), (2, 0.35, 5)]),
    "drum": (0.001, [(1, 1, 7)]),
    "noise": (0.004, None),
}


class Tune(Document):
    prelude = "kit/colours.txt"


def frequency(pitch):
    """Returns the frequency of a note: a name such as C5 or F#4, or the number of semitones above the middle C."""
    if name := re.fullmatch(r"([A-G])(#?)(\d)", str(pitch)):
        pitch = "C.D.EF.G.A.B".index(name[1]) + len(name[2]) + 12 * (int(name[3]) - 4)
    return 261.626 * 2 ** (pitch / 12)


@functools.cache
def note(voice, hertz, seconds, slide):
    attack, overtones = VOICES[voice]
    count = max(int(seconds * RATE), 2)
    samples = [0.0] * count
    if overtones:
        bend = (2 ** (slide / 12) - 1) / (2 * count)
        for multiple, strength, decay in overtones:
            if hertz * multiple < RATE / 2.5:
                step, fade = 2 * math.pi * hertz * multiple / RATE, -decay / count
                samples = [
                    sample + strength * math.exp(fade * i) * math.sin(step * i * (1 + bend * i))
                    for i, sample in enumerate(samples)
                ]
    else:
        chance, level, follow = random.Random(1), 0.0, min(2 * math.pi * hertz / RATE, 1)
        for i in range(count):
            level += follow * (chance.uniform(-1, 1) - level)
            samples[i] = level * math.exp(-4 * i / count) / math.sqrt(follow)
    # Let the sound begin and end softly, so that there is no click.
    rise, fall = min(int(attack * RATE), count // 2), count // 4
    for i in range(rise):
        samples[i] *= i / rise
    for i in range(fall):
        samples[-1 - i] *= i / fall
    return samples


def add(track, samples, start, volume):
    end = start + len(samples)
    track.extend([0.0] * (end - len(track)))
    track[start:end] = [old + new * volume for old, new in zip(track[start:end], samples)]


def loudness(track):
    """Returns the average strength of the sound, measured in moments of 0.4 seconds. Quiet moments don't count, for
    example when the sound fades away."""
    tenth = RATE // 10
    energies = [sum(sample * sample for sample in track[at : at + tenth]) for at in range(0, len(track), tenth)]
    moments = [sum(energies[at : at + 4]) / (4 * tenth) for at in range(max(len(energies) - 3, 1))]
    heard = [moment for moment in moments if moment > max(moments) / 10]
    return math.sqrt(sum(heard) / len(heard))


def play(tune, lines):
    track, settings = [], {"kind": "effect", "volume": 1, "echo": 0, "loop": 0}
    for _, line in flatten(lines):
        (word, *plain), named = tune.arguments(line.text, {}, line)
        if word == "tune":
            tune.bind("kind volume=1 echo=0 loop=0", plain, named, settings, line)
            if settings["kind"] not in LEVELS:
                line.fail(f"there is no kind {settings['kind']}; there are: " + ", ".join(LEVELS))
        elif word in VOICES:
            tune.bind("pitch at=0 length=0.4 volume=1 slide=0", plain, named, given := {}, line)
            samples = note(word, frequency(given["pitch"]), given["length"], given["slide"])
            add(track, samples, int(given["at"] * RATE), given["volume"])
        else:
            line.fail(f"there is no voice {word}; there are: " + ", ".join(VOICES))
    if settings["echo"]:
        dry = list(track)
        for seconds, part in ((0.13, 1), (0.29, 0.45)):
            add(track, dry, int(seconds * RATE), settings["echo"] * part)
    if length := int(settings["loop"] * RATE):
        # The echo after the end of a loop is heard at its beginning.
        whole, track = track, [0.0] * length
        for start in range(0, len(whole), length):
            add(track, whole[start : start + length], 0, 1)
        # If the loop begins where the wave crosses zero, there is no click.
        start = next(at for at in range(length) if track[at - 1] * track[at] <= 0)
        track = track[start:] + track[:start]
    if not any(track):
        return array.array("h", bytes(2 * len(track))), False
    level = 10 ** (LEVELS[settings["kind"]] / 20) * settings["volume"]
    gain = 32767 * min(level / loudness(track), LOUDEST / max(map(abs, track)))
    return array.array("h", [int(sample * gain) for sample in track]), length > 0


def skip_more(mp3, count):
    """Changes the tag that lame writes, so that players skip `count` more samples at the beginning and at the end."""
    at = mp3.index(b"LAME") + 21
    skipped = int.from_bytes(mp3[at : at + 3], "big") + (count << 12) + count
    return mp3[:at] + skipped.to_bytes(3, "big") + mp3[at + 3 :]


class Sound:
    def __init__(self, expander, path, named, line):
        self.line = line
        self.tune = Tune(expander.root, expander.read)
        self.lines = self.tune.expand(path, named, line)
        self.key = digest(render(self.lines), file_digest(__file__))

    def file(self):
        return cached(self.key + ".mp3", self.encode)

    def encode(self, path):
        command = ["lame", "--quiet", "-r", "-s", str(RATE / 1000), "-m", "m", "-b", "64", "-q", "5", "-", path]
        samples, is_loop = play(self.tune, self.lines)
        if is_loop:
            samples = samples[-AROUND_LOOP:] + samples + samples[:AROUND_LOOP]
        done = subprocess.run(command, input=samples.tobytes(), capture_output=True)
        if done.returncode != 0:
            self.line.fail("lame: " + done.stderr.decode().strip())
        if is_loop:
            path.write_bytes(skip_more(path.read_bytes(), AROUND_LOOP))
