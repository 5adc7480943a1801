#!/usr/bin/python3
"""Makes the game's sounds: content/audio/*.ogg.

Everything is synthesised here from plucked bars and strings, bubbles and breaths.
Needs python3-numpy and vorbis-tools, and only for whoever changes a sound:

    tools/make-sounds.py                    all of them
    tools/make-sounds.py Button Get_Coins   only these
"""

import io
import pathlib
import subprocess
import sys
import wave

import numpy as np

RATE = 44100
FOLDER = pathlib.Path(__file__).parent.parent / "content" / "audio"
RANDOM = np.random.default_rng(7)


def pitch(midi):
    return 440 * 2 ** ((midi - 69) / 12)


def seconds(length):
    return np.arange(int(length * RATE)) / RATE


# --- Voices: each gives a mono wave whose loudest moment is about 1 -------------

def bar(midi, partials, length):
    """A struck bar: (ratio, share, seconds to fade) for each partial."""
    t = seconds(length)
    tone = sum(share * np.exp(-t / fade) * np.sin(2 * np.pi * pitch(midi) * ratio * t)
               for ratio, share, fade in partials if pitch(midi) * ratio < 16000)
    return tone * np.minimum(1, t / 0.002) * np.minimum(1, (length - t) / 0.02)


def marimba(midi, length=0.9):
    return bar(midi, [(1, 0.85, 0.22), (3.93, 0.22, 0.05), (9.2, 0.06, 0.02)], length)


def kalimba(midi, length=1.6):
    return bar(midi, [(1, 0.8, 0.42), (2.0, 0.12, 0.3), (5.4, 0.1, 0.05), (8.9, 0.04, 0.03)], length)


def glass(midi, length=1.4):
    return bar(midi, [(1, 0.6, 0.4), (2.76, 0.25, 0.22), (5.4, 0.1, 0.12), (1.004, 0.2, 0.4)], length)


def string(midi, length=2.2):
    """A plucked nylon string: high partials die first."""
    t = seconds(length)
    base = pitch(midi)
    tone = sum(abs(np.sin(np.pi * n * 0.22)) / n ** 1.5 * np.exp(-t * (1.1 + 0.55 * n * base / 220)) *
               np.sin(2 * np.pi * base * n * (1 + 0.00008 * n * n) * t) for n in range(1, 12))
    return tone * np.minimum(1, t / 0.004) * np.minimum(1, (length - t) / 0.05)


def pad(midi, length):
    """A soft chord voice that comes and goes like breath."""
    t = seconds(length)
    tone = sum(share * np.sin(2 * np.pi * pitch(midi) * ratio * t + phase)
               for ratio, share, phase in [(0.998, 0.4, 0), (1.002, 0.4, 1), (2.001, 0.12, 2), (3, 0.04, 3)])
    return tone * np.sin(np.pi * t / length) ** 0.8


def slide(low, high, length):
    frequency = low + (high - low) * (seconds(length) / length) ** 0.7
    return np.sin(2 * np.pi * np.cumsum(frequency) / RATE)


def bubble(low, high, length):
    """A drop of air: the pitch slides, the tone is gone at once."""
    t = seconds(length)
    return slide(low, high, length) * np.exp(-t / length * 4) * np.minimum(1, t / 0.002) * np.minimum(1, (length - t) / 0.008)


def chirp(low, high, length):
    return slide(low, high, length) * np.sin(np.pi * seconds(length) / length) ** 2


def breath(centre, width, length, peak=0.4):
    """Air around a centre frequency, loudest at `peak` of its length."""
    t = seconds(length)
    spectrum = np.fft.rfft(RANDOM.standard_normal(len(t)))
    frequency = np.fft.rfftfreq(len(t), 1 / RATE) + 1
    air = np.fft.irfft(spectrum * np.exp(-(np.log2(frequency / centre) / width) ** 2), len(t))
    shape = np.where(t < peak * length, t / (peak * length), (length - t) / ((1 - peak) * length))
    return air / np.abs(air).max() * shape ** 1.6


# --- Putting voices together ----------------------------------------------------

class Mix:
    """Stereo. What runs over the end of a loop goes on at its start."""

    def __init__(self, length, loop=False):
        self.loop = loop
        self.wave = np.zeros((int(length * RATE), 2))

    def add(self, at, voice, volume=1.0, side=0.0):
        """`side` is -1 for left, 1 for right."""
        both = np.outer(voice * volume, [np.sqrt((1 - side) / 2), np.sqrt((1 + side) / 2)]) * np.sqrt(2)
        places = int(at * RATE) + np.arange(len(voice))
        if self.loop:
            np.add.at(self.wave, places % len(self.wave), both)
        else:
            fits = places < len(self.wave)
            self.wave[places[fits]] += both[fits]
        return self

    def room(self, share, fade=0.35):
        """The echo of a small warm room."""
        t = seconds(fade * 4)
        size = len(self.wave) if self.loop else len(self.wave) + len(t)
        frequency = np.fft.rfftfreq(size, 1 / RATE)
        for side in range(2):
            echo = RANDOM.standard_normal(len(t)) * np.exp(-t / fade) * np.minimum(1, t / 0.012)
            echo /= np.sqrt((echo ** 2).sum())
            filtered = np.fft.rfft(echo, size) / (1 + (frequency / 3500) ** 2)
            wet = np.fft.irfft(np.fft.rfft(self.wave[:, side], size) * filtered, size)
            self.wave[:, side] += share * wet[:len(self.wave)]
        return self

    def save(self, name, peak):
        sound = self.wave * (peak / np.abs(self.wave).max())
        if not self.loop:
            fade = min(len(sound), int(0.08 * RATE))
            sound[-fade:] *= np.linspace(1, 0, fade)[:, None] ** 2
        file = io.BytesIO()
        with wave.open(file, "wb") as out:
            out.setnchannels(2)
            out.setsampwidth(2)
            out.setframerate(RATE)
            out.writeframes((sound * 32767).astype("<i2").tobytes())
        subprocess.run(["oggenc", "-Q", "-q", "1" if self.loop else "3", "--serial", "1", "-o", FOLDER / f"{name}.ogg", "-"],
                       input=file.getvalue(), check=True)


def phrase(voice, notes, step, length, volume=0.8, room=0.25):
    """Notes one after another, each a little to the other side."""
    mix = Mix(length)
    for i, midi in enumerate(notes):
        mix.add(i * step, voice(midi), volume, 0.25 * (-1) ** i)
    return mix.room(room)


# --- Effects --------------------------------------------------------------------

def merge(level):
    """A merge climbs the pentatonic scale with the item's level, and sparkles more."""
    scale = [67, 69, 71, 74, 76, 79, 81, 83, 86, 88, 91]
    mix = Mix(0.9 + 0.08 * level)
    mix.add(0, bubble(260 + 30 * level, 620 + 60 * level, 0.09), 0.5)
    for i, step in enumerate([0, 2, 3] if level > 3 else [0, 2]):
        mix.add(0.03 + 0.075 * i, marimba(scale[level - 1 + step]), 0.8, 0.3 * (i - 1))
    for i in range(level // 2):
        mix.add(0.16 + 0.055 * i, glass(scale[(level + 2 * i) % 5 + 5] + 12, 0.8), 0.14, 0.6 * (-1) ** i)
    return mix.room(0.3)


def closeup(notes, step=0.11, sigh=None):
    """The small motif under a line of dialogue."""
    mix = phrase(kalimba, notes, step, 1.3, 0.7, 0.35)
    if sigh:
        mix.add(0, bubble(*sigh), 0.25)
    return mix


EFFECTS = {
    "Button": lambda: Mix(0.25).add(0, marimba(79, 0.2), 0.6).add(0, bubble(240, 170, 0.06), 0.6).room(0.1, 0.1),
    "Tap_Eliminate": lambda: Mix(0.3).add(0, marimba(74, 0.25), 0.7).add(0.01, bubble(420, 700, 0.05), 0.3).room(0.12, 0.12),
    "Produce": lambda: Mix(0.5).add(0, bubble(240, 560, 0.12)).add(0.07, bubble(420, 900, 0.08), 0.5, 0.4)
                               .add(0.06, marimba(79, 0.4), 0.35, -0.2).room(0.2),
    "Break_Cobweb": lambda: Mix(0.9).add(0, breath(2600, 0.9, 0.3, 0.2), 0.5).add(0.12, glass(86), 0.3, -0.3)
                                    .add(0.2, glass(91), 0.3, 0.3).room(0.3),
    "Break_Bubble": lambda: Mix(0.5).add(0, bubble(480, 1500, 0.07)).add(0, breath(5000, 0.7, 0.05, 0.1), 0.3)
                                    .add(0.06, glass(93, 0.5), 0.15).room(0.25),
    "Break_Box": lambda: Mix(0.9).add(0, bubble(210, 120, 0.1)).add(0, breath(900, 0.8, 0.12, 0.1), 0.6)
                                 .add(0.07, marimba(55), 0.6).add(0.14, kalimba(79), 0.4, 0.2).add(0.21, kalimba(83), 0.4, -0.2).room(0.25),
    "Use_Coins": lambda: phrase(kalimba, [74, 76, 79, 83], 0.06, 1.1),
    "Get_Coins": lambda: Mix(0.9).add(0, glass(86, 0.5), 0.6, -0.2).add(0.075, glass(91), 0.8, 0.2)
                                 .add(0.13, glass(98, 0.6), 0.2).room(0.2),
    "Get_Gems": lambda: phrase(glass, [83, 88, 90, 95], 0.07, 1.3, 0.55, 0.4),
    "Get_Energy": lambda: Mix(1.1).add(0, breath(1500, 0.8, 0.35, 0.8), 0.25).add(0, bubble(300, 900, 0.3), 0.4)
                                  .add(0.2, marimba(79), 0.6, -0.3).add(0.2, marimba(83), 0.5).add(0.26, marimba(86), 0.6, 0.3).room(0.3),
    "Get_Good": lambda: phrase(kalimba, [79, 86], 0.07, 0.9),
    "Window_Open": lambda: Mix(0.6).add(0, breath(1100, 0.8, 0.26, 0.6), 0.45).add(0.08, marimba(67, 0.4), 0.35, -0.2)
                                   .add(0.15, marimba(74, 0.4), 0.4, 0.2).room(0.2),
    "Window_Close": lambda: Mix(0.5).add(0, breath(800, 0.8, 0.22, 0.3), 0.45).add(0.03, marimba(74, 0.3), 0.3, 0.2)
                                    .add(0.1, marimba(67, 0.4), 0.35, -0.2).room(0.2),
    "CloseUp_2": lambda: closeup([79, 83, 86]),
    "CloseUp_3": lambda: closeup([78, 74, 71], 0.16),
    "CloseUp_4": lambda: closeup([74, 86], 0.09, (300, 900, 0.15)),
    "CloseUp_6": lambda: closeup([62, 61, 62], 0.09, (220, 140, 0.12)),
    "CloseUp_7": lambda: closeup([76, 79, 78, 81], 0.14),
    **{f"Composite{level}": lambda level=level: merge(level) for level in range(1, 9)},
}


# --- Music ----------------------------------------------------------------------

def music():
    """A walk through the village: guitar, soft chords and a thumb piano, 16 bars in G."""
    beat = 60 / 84
    chords = {"G": (43, [59, 62, 67]), "Em": (40, [59, 64, 67]), "C": (48, [60, 64, 67]), "D": (50, [57, 62, 66]),
              "Am": (45, [60, 64, 69]), "G/B": (47, [62, 67, 71])}
    bars = "G Em C D  G Em Am D  C G/B Am D  C D G G".split()
    melody = [  # for each bar: beat, note
        "0:74 1.5:76 2:74 3:71", "0:67 1:69 2:71", "0:72 1.5:74 2:76 3:72", "0:69",
        "0:74 1.5:76 2:79 3:74", "0:76 1:74 2:71", "0:72 1:71 2:69 3:67", "0:69 2:74",
        "0:76 1:76 1.5:79 2:76", "0:74 1:71 2:74", "0:72 1:72 1.5:76 2:72", "0:69 1:72 2:74 3:78",
        "0:79 1.5:76 2:72 3:76", "0:78 1.5:74 2:69", "0:71 1:74 2:79", "2:74 3:71"]
    mix = Mix(len(bars) * 4 * beat, loop=True)
    played = lambda at: (at * beat + RANDOM.normal(0, 0.006)) % (len(bars) * 4 * beat)
    for i, name in enumerate(bars):
        bass, chord = chords[name]
        start = 4 * i
        for at, midi in [(0, bass), (2.5, bass + 12 if bass < 45 else bass)]:
            mix.add(played(start + at), string(midi, 2.6), 0.45)
        for at, midi in zip([0.5, 1, 1.5, 2, 3, 3.5], [chord[0], chord[1], chord[2], chord[1], chord[2], chord[1]]):
            mix.add(played(start + at), string(midi), 0.34 * RANDOM.uniform(0.8, 1.1), -0.35)
        for j, midi in enumerate(chord):
            mix.add((start - 0.5) % (4 * len(bars)) * beat, pad(midi, 5 * beat), 0.06, 0.5 * (j - 1))
        for note in melody[i].split():
            at, midi = note.split(":")
            mix.add(played(start + float(at)), kalimba(int(midi), 1.8), 0.42 * RANDOM.uniform(0.85, 1.05), 0.3)
        for at in range(4):
            mix.add(played(start + at + 0.5), breath(7000, 0.5, 0.06, 0.15), 0.025, 0.5)
    return mix.room(0.35, 0.5)


def meadow():
    """Goes with any music: a light wind, birds here and there, a far-off chime."""
    length = 40
    mix = Mix(length, loop=True)
    for at in np.arange(0, length, 2.5):
        mix.add(at, breath(RANDOM.uniform(300, 600), 0.7, 6, 0.5), RANDOM.uniform(0.05, 0.1), RANDOM.uniform(-0.5, 0.5))
    for at in np.arange(1, length, 3.3):
        # One bird says one thing a few times.
        low, high, side = RANDOM.uniform(2300, 3000), RANDOM.uniform(3200, 4300), RANDOM.uniform(-0.9, 0.9)
        call = chirp(*((low, high) if RANDOM.random() < 0.6 else (high, low)), RANDOM.uniform(0.07, 0.14))
        for i in range(RANDOM.integers(2, 6)):
            mix.add(at + i * RANDOM.uniform(0.13, 0.17), call, RANDOM.uniform(0.06, 0.12), side)
    for at, midi in zip(np.arange(4, length, 7.1), [86, 91, 83, 88, 86, 79]):
        mix.add(at, glass(midi, 2.5), 0.06, RANDOM.uniform(-0.7, 0.7))
    return mix.room(0.6, 0.7)


LOOPS = {"BGM_Scenes": music, "BGM_Accompaniment": meadow}

# The loudest moment of what comes often, or goes under everything else; of the rest 0.6.
PEAKS = {"Button": 0.35, "Tap_Eliminate": 0.4, "Produce": 0.45, "Window_Open": 0.3, "Window_Close": 0.3,
         "BGM_Scenes": 0.45, "BGM_Accompaniment": 0.25}

if __name__ == "__main__":
    FOLDER.mkdir(parents=True, exist_ok=True)
    for name, make in (EFFECTS | LOOPS).items():
        if len(sys.argv) == 1 or name in sys.argv[1:]:
            # Each sound has random numbers of its own, so that it comes out the same alone.
            RANDOM = np.random.default_rng(len(name) * 1000 + ord(name[-1]))
            make().save(name, PEAKS.get(name, 0.6))
            print(name)
