"""Plays a piece of music from a text file. Each instrument is played separately.

BGM_Scenes.txt is an example, and its first lines explain the notation. FluidSynth plays the notes with the
instruments of the package fluid-soundfont-gm.
"""

import pathlib
import re
import struct
import subprocess
import tempfile
from concurrent.futures import ThreadPoolExecutor
from dataclasses import dataclass, field

import numpy as np

RATE = 44100
INSTRUMENTS = "/usr/share/sounds/sf2/FluidR3_GM.sf2"
# Seconds of silence after each theme.
BREATH = 0.108

STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
SHARPS = {"C": "", "G": "F", "D": "FC", "A": "FCG", "E": "FCGD"}
# The tones of each chord, in semitones above its root. Chords with four tones leave the root to the bass.
QUALITIES = {"": (4, 7, 12), "m": (3, 7, 12), "sus": (5, 7, 12), "7": (4, 7, 10), "m7": (3, 7, 10),
             "maj7": (4, 7, 11), "dim7": (3, 6, 9)}


@dataclass
class Note:
    start: float  # eighths since the start of the theme
    length: float
    pitch: int
    stress: float = 1.0


@dataclass
class Player:
    program: int
    bank: int
    decibels: float
    side: float
    room: float
    octaves: float
    softened: float  # how many of the highest octaves are softened, from 16 kHz down
    early: float  # milliseconds by which the notes begin early
    parts: list = field(default_factory=list)  # (decibels, notes) of each theme; times of the notes are in seconds


@dataclass
class Piece:
    length: float  # in seconds
    players: dict


def fail(line, problem):
    raise SystemExit(f"{line.strip()}\n{problem}")


# --- Reading ----------------------------------------------------------------------

def pitch_of(letter, marks, sign, key):
    pitch = 60 + STEPS[letter.upper()] + 12 * (letter.islower() + marks.count("'") - marks.count(","))
    return pitch + {"^": 1, "_": -1, "=": 0, "": letter.upper() in key}[sign]


def read_notes(text, bar, key):
    """Reads a melody, such as "B2 d3 B | {g}f4 z2"."""
    notes = []
    for number, content in enumerate(text.split("|")):
        at = number * bar
        for grace, short, sign, letter, marks, length in re.findall(
                r"(?:\{(\w)\})?(\.?)([\^_=]?)([A-Ga-gz])([,']*)(\d*)", content):
            length = int(length or 1)
            if letter != "z":
                if grace:
                    notes.append(Note(at - 0.25, 0.25, pitch_of(grace, "", "", key), 0.7))
                notes.append(Note(at, length * (0.5 if short else 0.97), pitch_of(letter, marks, sign, key),
                                  1.08 if at % bar == 0 else 1))
            at += length
        if at != (number + 1) * bar:
            fail(content, f"This bar has {at - number * bar} eighths instead of {bar}.")
    return notes


def read_chords(text, bar):
    """Returns (start, length, bass, tones) of each chord. A second chord in a bar takes the last beat."""
    chords = []
    for number, content in enumerate(text.split("|")):
        names = content.split()
        places = [(0, bar)] if len(names) == 1 else [(0, bar - 2), (bar - 2, 2)]
        for name, (at, length) in zip(names, places, strict=True):
            match = re.fullmatch(r"([A-G])(#?)(sus|dim7|maj7|m7|m|7|)(?:/([A-G])(#?))?", name)
            if not match:
                fail(content, f"What chord is {name}?")
            root = STEPS[match[1]] + len(match[2])
            bass = STEPS[match[4]] + len(match[5]) if match[4] else root
            chords.append((number * bar + at, length, bass, [(root + tone) % 12 for tone in QUALITIES[match[3]]]))
    return chords


# --- Accompaniments that are made from the chords -----------------------------------

def voiced(chords, lowest=55):
    """Yields three voices for each chord, chosen so that they move as little as possible between chords."""
    before = [59, 62, 67]
    for at, length, bass, tones in chords:
        positions = [sorted(lowest + (tone - lowest) % 12 + 12 * (i < turn) for i, tone in enumerate(sorted(
            tones, key=lambda tone: (tone - lowest) % 12))) for turn in range(3)]
        before = min(positions, key=lambda voices: sum(abs(a - b) for a, b in zip(voices, before)))
        yield at, length, 40 + (bass - 40) % 12, before


def picked(at, length, bass, voices):
    low, middle, high = voices
    figure = [(bass, 1.1), (middle, 0.75), (high, 0.8), (low + 12, 0.9), (high, 0.75), (middle, 0.7)]
    return [Note(at + i, length - i, pitch, stress) for i, (pitch, stress) in enumerate(figure[:length])]


def slow(at, length, bass, voices):
    return [Note(at, length, bass), *(Note(at + 2 * i, length - 2 * i, voices[i], 0.8) for i in range(1, length // 2))]


def waltz(at, length, bass, voices):
    beats = [Note(at + beat, 1.6, pitch, 0.85 if beat == 2 else 0.75)
             for beat in range(2, length, 2) for pitch in voices]
    return [Note(at, 2, bass, 0.9), *beats]


def rolled(at, length, bass, voices):
    hand = [bass, *voices, voices[0] + 12]
    again = [Note(at + 4 + 0.12 * i, 2, pitch, 0.6) for i, pitch in enumerate(voices[1:])] if length > 4 else []
    return [Note(at + 0.16 * i, length, pitch, 0.85) for i, pitch in enumerate(hand)] + again


def hop(at, length, bass, voices):
    return [Note(at + beat, 0.5, pitch, 0.9 if beat == 2 else 0.75) for beat in range(2, length, 2) for pitch in voices]


def held(at, length, bass, voices):
    return [Note(at, length, pitch) for pitch in voices]


PATTERNS = {pattern.__name__: pattern for pattern in (picked, slow, waltz, rolled, hop, held)}


def tied(notes):
    """Joins notes of the same pitch that follow each other, so that they are not struck again."""
    sounding = {}
    for note in sorted(notes, key=lambda note: note.start):
        last = sounding.get(note.pitch)
        if last and abs(last.start + last.length - note.start) < 0.01 and last.length < 18:
            last.length += note.length
        else:
            sounding[note.pitch] = note
            yield note


# The lowest note of the bass. The speakers of phones can't play lower notes.
BASS = 36


def long(chords):
    return [Note(at, length * 0.95, BASS + (bass - BASS) % 12) for at, length, bass, _ in chords]


def walk(chords, scale):
    """Returns a walking bass: the bass note, another tone of the chord, and a step to the next bass note."""
    notes = []
    for i, (at, length, bass, tones) in enumerate(chords):
        root, following = (BASS + (tone - BASS) % 12 for tone in (bass, chords[(i + 1) % len(chords)][2]))
        way = 1 if following > root else -1
        between = min((BASS + (tone - BASS) % 12 for tone in tones if tone != bass), key=lambda tone: abs(tone - root - 5 * way))
        near = min((following + step for step in (-way, way, -2 * way, 2 * way)),
                   key=lambda tone: (tone % 12 not in scale, tone in (root, between)))
        steps = [root, between, near]
        notes += [Note(at + 2 * beat, 1.8, steps[beat], 1 if beat == 0 else 0.8) for beat in range(length // 2)]
    return notes


def part(theme, name, bar, key):
    """Returns the notes of a player in a theme: one of its written lines, or an accompaniment made from its chords."""
    if name in theme:
        return read_notes(theme[name], bar, key)
    chords = read_chords(theme["chords"], bar)
    if name == "long":
        return long(chords)
    if name == "walk":
        return walk(chords, [(STEPS[letter] + (letter in key)) % 12 for letter in STEPS])
    notes = [note for chord in voiced(chords) for note in PATTERNS[name](*chord)]
    return list(tied(notes)) if name == "held" else notes


def read(path):
    """Reads a whole piece. The times of all notes are in seconds."""
    text = re.sub(r"\\\n", " ", re.sub(r"//.*", "", pathlib.Path(path).read_text()))
    head, _, order = text.partition("\nplay\n")
    settings, players, themes = {}, {}, {}
    for line in filter(str.strip, head.splitlines()):
        word, content = line.split(maxsplit=1)
        if word == "player":
            name, program, *rest = content.split()
            bank, _, program = program.rpartition(":")
            players[name] = Player(int(program), int(bank or 0), *map(float, rest))
        elif word == "theme":
            theme = themes[content.strip()] = {}
        elif themes:
            theme[word] = content
        else:
            settings[word] = content.strip()
    eighth = 30 / float(settings["tempo"])
    bar = 2 * int(settings["beats"])
    key = SHARPS[settings["key"]]

    hand = np.random.default_rng(7)
    at = 0
    for line in filter(str.strip, order.splitlines()):
        name, decibels, tasks = line.split(maxsplit=2)
        theme = themes[name]
        for task in tasks.split(","):
            who, what, *softer = task.split()
            player = players[who]
            # Small random changes of time and volume make the music sound less mechanical.
            player.parts.append((float(decibels) + float(softer[0] if softer else 0), [
                Note(at + note.start * eighth - player.early / 1000 + hand.normal(0, 0.006), note.length * eighth,
                     note.pitch + 12 * int(player.octaves), note.stress * hand.normal(1, 0.03))
                for note in part(theme, what, bar, key)]))
        at += len(theme["chords"].split("|")) * bar * eighth + BREATH
    return Piece(at, players)


# --- Playing ----------------------------------------------------------------------

# Seconds before the piece in which early notes can begin.
LEAD = 0.5


def midi(player):
    """Returns a MIDI file with ticks of a millisecond. Each theme has its own channel, which sets its volume."""
    def number(value):
        groups = [value & 127]
        while value := value >> 7:
            groups.insert(0, value & 127 | 128)
        return bytes(groups)

    events = []
    for channel, (decibels, notes) in enumerate(player.parts):
        channel += channel > 8  # skip the tenth channel, which is for drums
        events += [(0, 0, bytes([0xB0 | channel, 0, player.bank])), (0, 1, bytes([0xC0 | channel, player.program])),
                   (0, 2, bytes([0xB0 | channel, 7, round(115 * 10 ** (decibels / 40))]))]
        for note in notes:
            begin = round(1000 * (note.start + LEAD))
            events += [(begin, 4, bytes([0x90 | channel, note.pitch, min(127, round(84 * note.stress))])),
                       (begin + max(30, round(1000 * note.length)), 3, bytes([0x80 | channel, note.pitch, 0]))]
    track, now = b"", 0
    for at, _, event in sorted(events):
        track += number(at - now) + event
        now = at
    track += number(4000) + b"\xff\x2f\0"
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, 500) + b"MTrk" + struct.pack(">I", len(track)) + track


def wave(player):
    """Returns the stereo sound of a player, from LEAD seconds before the piece until the last note fades."""
    with tempfile.TemporaryDirectory() as folder:
        notes, sound = pathlib.Path(folder, "notes.mid"), pathlib.Path(folder, "sound.raw")
        notes.write_bytes(midi(player))
        subprocess.run(["fluidsynth", "-niq", "-r", str(RATE), "-R", "0", "-C", "0", "-g", "0.4", "-O", "float",
                        "-T", "raw", "-F", sound, INSTRUMENTS, notes], check=True)
        played = np.fromfile(sound, "<f4").reshape(-1, 2)
    # Padded to whole seconds, because the Fourier transform is much faster for such lengths.
    played = np.pad(played, ((0, -len(played) % RATE), (0, 0)))
    spectrum = np.fft.rfft(played, axis=0)
    frequency = np.fft.rfftfreq(len(played), 1 / RATE)[:, None]
    if player.softened:
        spectrum /= 1 + (frequency / (16000 / 2 ** player.softened)) ** 2
    return np.fft.irfft(spectrum, len(played), axis=0) * 10 ** (player.decibels / 20)


def play(piece):
    """Returns each player with their sound."""
    players = [player for player in piece.players.values() if player.parts]
    with ThreadPoolExecutor() as pool:
        return list(zip(players, pool.map(wave, players)))
