#!/usr/bin/python3
"""Creates all sounds and the music of the game in content/audio.

Only needed to change a sound. Sounds are synthesised; only the town's music is played from its notes in
BGM_Scenes.txt, with the instruments of a sound font. Needs the packages python3-numpy, vorbis-tools, fluidsynth and
fluid-soundfont-gm.

    tools/make-sounds.py                    creates all of them
    tools/make-sounds.py Button Get_Coins   only creates these
"""

import io
import pathlib
import subprocess
import sys
import wave

import numpy as np

import band

RATE = 44100
FOLDER = pathlib.Path(__file__).parent.parent / "content" / "audio"
RANDOM = np.random.default_rng(7)


def pitch(midi):
    return 440 * 2 ** ((midi - 69) / 12)


def seconds(length):
    return np.arange(int(length * RATE)) / RATE


# --- Voices: each returns a mono sound with a peak of about 1. make-film.py uses them, too. ---

def bar(midi, partials, length):
    """Returns the sound of a struck bar. Partials are (frequency ratio, volume, seconds to fade)."""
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
    """Returns the sound of a plucked string, whose high partials fade first. Only used by make-film.py."""
    t = seconds(length)
    base = pitch(midi)
    tone = sum(abs(np.sin(np.pi * n * 0.22)) / n ** 1.5 * np.exp(-t * (1.1 + 0.55 * n * base / 220)) *
               np.sin(2 * np.pi * base * n * (1 + 0.00008 * n * n) * t) for n in range(1, 12))
    return tone * np.minimum(1, t / 0.004) * np.minimum(1, (length - t) / 0.05)


def pad(midi, length):
    """Returns a soft tone that swells and fades. Only used by make-film.py."""
    t = seconds(length)
    tone = sum(share * np.sin(2 * np.pi * pitch(midi) * ratio * t + phase)
               for ratio, share, phase in [(0.998, 0.4, 0), (1.002, 0.4, 1), (2.001, 0.12, 2), (3, 0.04, 3)])
    return tone * np.sin(np.pi * t / length) ** 0.8


def slide(low, high, length):
    frequency = low + (high - low) * (seconds(length) / length) ** 0.7
    return np.sin(2 * np.pi * np.cumsum(frequency) / RATE)


def bubble(low, high, length):
    """Returns the sound of a bubble: a short tone whose pitch slides."""
    t = seconds(length)
    return slide(low, high, length) * np.exp(-t / length * 4) * np.minimum(1, t / 0.002) * np.minimum(1, (length - t) / 0.008)


def chirp(low, high, length):
    return slide(low, high, length) * np.sin(np.pi * seconds(length) / length) ** 2


def breath(centre, width, length, peak=0.4):
    """Returns noise around a centre frequency. It is loudest after the fraction `peak` of its length."""
    t = seconds(length)
    spectrum = np.fft.rfft(RANDOM.standard_normal(len(t)))
    frequency = np.fft.rfftfreq(len(t), 1 / RATE) + 1
    air = np.fft.irfft(spectrum * np.exp(-(np.log2(frequency / centre) / width) ** 2), len(t))
    shape = np.where(t < peak * length, t / (peak * length), (length - t) / ((1 - peak) * length))
    return air / np.abs(air).max() * shape ** 1.6


# --- Mixing ---------------------------------------------------------------------

# Seconds from the start of a loop to its first note.
SEAM = 0.02


def loudness(wave):
    """Returns the loudness in decibels as defined by ITU-R BS.1770, which ignores pauses."""
    size = -(-len(wave) // RATE) * RATE
    frequency = np.fft.rfftfreq(size, 1 / RATE)[:, None]
    s, low, high = 1j * frequency, 38.1, 1682.0
    heard = s ** 2 / (s ** 2 + 2 * low * s + low ** 2)
    heard *= (1.585 * s ** 2 + 1.78 * high * s + high ** 2) / (s ** 2 + 1.414 * high * s + high ** 2)
    power = (np.fft.irfft(np.fft.rfft(wave, size, axis=0) * heard, size, axis=0) ** 2).sum(axis=1)
    moments = np.lib.stride_tricks.sliding_window_view(power.reshape(-1, RATE // 10).mean(axis=1), 4).mean(axis=1)
    moments = moments[moments > 1e-7]
    return 10 * np.log10(moments[moments > moments.mean() / 10].mean()) - 0.691


class Mix:
    """A stereo sound, to which voices are added. In a loop, voices that don't fit continue at the start."""

    def __init__(self, length, loop=False):
        self.loop = loop
        self.wave = np.zeros((int(length * RATE), 2))

    def add(self, at, voice, volume=1.0, side=0.0):
        """Adds a mono or stereo voice at this second. `side` is -1 for left and 1 for right."""
        both = voice.reshape(len(voice), -1) * volume * np.sqrt([1 - side, 1 + side])
        start = int(at * RATE) % len(self.wave) if self.loop else int(at * RATE)
        while len(both):
            fits = both[:max(0, len(self.wave) - start)]
            self.wave[start:start + len(fits)] += fits
            both = both[len(fits):] if self.loop else []
            start = 0
        return self

    def echo(self, fade):
        """Returns the reverberation of a small room."""
        t = seconds(fade * 4)
        # Padded to whole seconds, because the Fourier transform is much faster for such lengths.
        size = -(-(len(self.wave) + len(t)) // RATE) * RATE
        frequency = np.fft.rfftfreq(size, 1 / RATE)
        answer = np.empty_like(self.wave)
        for side in range(2):
            echo = RANDOM.standard_normal(len(t)) * np.exp(-t / fade) * np.minimum(1, t / 0.012)
            echo /= np.sqrt((echo ** 2).sum())
            filtered = np.fft.rfft(echo, size) / (1 + (frequency / 3500) ** 2)
            wet = np.fft.irfft(np.fft.rfft(self.wave[:, side], size) * filtered, size)
            answer[:, side] = wet[:len(self.wave)]
            if self.loop:
                answer[:size - len(self.wave), side] += wet[len(self.wave):]
        return answer

    def room(self, share, fade=0.35):
        self.wave += share * self.echo(fade)
        return self

    def save(self, name, decibels):
        """Saves the sound with this volume: the peak of an effect, or the loudness of a loop."""
        height = loudness(self.wave) if self.loop else 20 * np.log10(np.abs(self.wave).max())
        sound = self.wave * 10 ** ((decibels - height) / 20)
        # Vorbis is inexact at the ends of a file. Without the fades, a loop would click there.
        fade = int((SEAM / 2 if self.loop else 0.08) * RATE)
        ramp = np.linspace(1, 0, min(len(sound), fade))[:, None] ** 2
        sound[-len(ramp):] *= ramp
        if self.loop:
            sound[:len(ramp)] *= ramp[::-1]
        file = io.BytesIO()
        with wave.open(file, "wb") as out:
            out.setnchannels(2)
            out.setsampwidth(2)
            out.setframerate(RATE)
            out.writeframes((sound * 32767).astype("<i2").tobytes())
        subprocess.run(["oggenc", "-Q", "-q", "2" if self.loop else "3", "--serial", "1", "-o", FOLDER / f"{name}.ogg", "-"],
                       input=file.getvalue(), check=True)


def phrase(voice, notes, step, length, volume=0.8, room=0.25):
    """Returns notes that are played one after another, alternately a little to the right and to the left."""
    mix = Mix(length)
    for i, midi in enumerate(notes):
        mix.add(i * step, voice(midi), volume, 0.25 * (-1) ** i)
    return mix.room(room)


# --- Effects --------------------------------------------------------------------

def merge(level):
    """Returns the sound of a merge. Higher levels have higher notes and more sparkles."""
    scale = [67, 69, 71, 74, 76, 79, 81, 83, 86, 88, 91]
    mix = Mix(0.9 + 0.08 * level)
    mix.add(0, bubble(260 + 30 * level, 620 + 60 * level, 0.09), 0.5)
    for i, step in enumerate([0, 2, 3] if level > 3 else [0, 2]):
        mix.add(0.03 + 0.075 * i, marimba(scale[level - 1 + step]), 0.8, 0.3 * (i - 1))
    for i in range(level // 2):
        mix.add(0.16 + 0.055 * i, glass(scale[(level + 2 * i) % 5 + 5] + 12, 0.8), 0.14, 0.6 * (-1) ** i)
    return mix.room(0.3)


def closeup(notes, step=0.11, sigh=None):
    """Returns the short motif that is played with a line of dialogue."""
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
    """Returns the town's waltz, played from BGM_Scenes.txt."""
    piece = band.read(pathlib.Path(__file__).parent / "BGM_Scenes.txt")
    mix, hall = Mix(piece.length, loop=True), Mix(piece.length, loop=True)
    for player, wave in band.play(piece):
        mix.add(SEAM - band.LEAD, wave, 1, player.side)
        hall.add(SEAM - band.LEAD, wave, player.room, player.side)
    mix.wave += hall.echo(0.5)
    return mix


def meadow():
    """Returns sounds of nature, which have no rhythm or chords, so that they fit any music."""
    length = 97
    mix = Mix(length, loop=True)
    for at in np.arange(0, length, 2.5):
        mix.add(at, breath(RANDOM.uniform(420, 640), 0.5, 6, 0.5), RANDOM.uniform(0.05, 0.16), RANDOM.uniform(-0.5, 0.5))
    for at in RANDOM.uniform(0, length, 40 * length):
        drop = 700 * 2 ** RANDOM.uniform(0, 1.5)
        mix.add(at, bubble(drop, drop * RANDOM.uniform(1.1, 1.5), RANDOM.uniform(0.03, 0.09)),
                RANDOM.uniform(0.005, 0.04), RANDOM.uniform(0, 0.8))
    for at in np.arange(2, length, 5.3):
        # Each bird repeats a short random call.
        side, volume = RANDOM.uniform(-0.9, 0.9), RANDOM.uniform(0.05, 0.16)
        word = [(*RANDOM.permutation(RANDOM.uniform((2350, 2650), (2600, 3250))), RANDOM.uniform(0.08, 0.17))
                for _ in range(RANDOM.integers(1, 4))]
        at += RANDOM.uniform(-1, 1)
        for low, high, long in word * RANDOM.integers(2, 4):
            mix.add(at, chirp(low, high, long), volume, side)
            at += long + RANDOM.uniform(0.06, 0.1)
    for at in (31, 32.3, 33.6, 78, 79.3):
        for midi, later in [(74, 0), (71, 0.36)]:
            mix.add(at + later, chirp(pitch(midi), pitch(midi), 0.3), 0.07, -0.6)
    return mix.room(0.7, 0.7)


LOOPS = {"BGM_Scenes": music, "BGM_Accompaniment": meadow}

# Volumes in decibels relative to full scale: the peaks of effects, and the loudness of loops. Effects that aren't
# listed use the default in the last lines. Frequent effects are quieter.
LEVELS = {"Button": -9, "Tap_Eliminate": -8, "Produce": -7, "Window_Open": -10.5, "Window_Close": -10.5,
          "BGM_Scenes": -20, "BGM_Accompaniment": -30}

if __name__ == "__main__":
    FOLDER.mkdir(parents=True, exist_ok=True)
    for name, make in (EFFECTS | LOOPS).items():
        if len(sys.argv) == 1 or name in sys.argv[1:]:
            # Each sound has its own random seed, so that it doesn't depend on which sounds are created before it.
            RANDOM = np.random.default_rng(len(name) * 1000 + ord(name[-1]))
            make().save(name, LEVELS.get(name, -4.5))
            print(name)
