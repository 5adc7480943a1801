#!/usr/bin/python3
"""Creates the intro film in content/shipped/intro.

Only needed to change the film. Records the scene IntroFilm with a play script. Build the game with ./play first.
Needs the packages python3-numpy, python3-pil and vorbis-tools.

    tools/make-film.py            creates the whole film; takes some minutes
    tools/make-film.py 3.2 15     only saves pictures of these seconds, as build/film/*.png
    tools/make-film.py music      only creates the music
"""
import importlib.util
import json
import os
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import numpy
from PIL import Image

ROOT = Path(__file__).resolve().parent.parent
FILM = ROOT / "content/shipped/intro"
LENGTH = 17.8  # seconds, as in content/data/IntroFilm.json
FRAMES = 60  # frames of the game in a second
RATE = 15  # pictures of the film in a second
HEIGHT = 1280
QUALITY = 66


# --- Pictures ---------------------------------------------------------------------

def play(moments, folder):
    """Records the scene after each of these numbers of frames, in ascending order. Returns the files."""
    script, now = ["scene IntroFilm"], 0
    for moment in moments:
        script += [f"wait {(moment - now) / FRAMES:.4f}"] * (moment > now) + [f"picture {moment:05}.png"]
        now = moment
    folder.mkdir(parents=True, exist_ok=True)
    (folder / "script").write_text("\n".join(script) + "\n")
    subprocess.run([ROOT / "build/release/tansy-brae", "--taught", "--script", folder / "script", "--pictures", folder,
                    "--height", str(HEIGHT)], check=True, capture_output=True)
    return [folder / f"{moment:05}.png" for moment in moments]


def take(pictures):
    """Saves these pictures of the film. Each is the mean of several frames, so that fast movements look smooth."""
    steps = FRAMES // RATE
    with tempfile.TemporaryDirectory() as folder:
        files = play([picture * steps + step for picture in pictures for step in range(steps)], Path(folder))
        for i, picture in enumerate(pictures):
            seen = [numpy.asarray(Image.open(file).convert("RGB"), float) for file in files[i * steps:(i + 1) * steps]]
            Image.fromarray(numpy.mean(seen, axis=0).round().astype("uint8")).save(
                FILM / f"{picture:04}.webp", quality=QUALITY, method=6)


def make_pictures():
    for old in FILM.glob("*.webp"):
        old.unlink()
    count = round(LENGTH * RATE)
    # Several parts of the film are recorded in parallel.
    pieces = [range(first, min(first + 28, count)) for first in range(0, count, 28)]
    with ThreadPoolExecutor(max(1, os.cpu_count() // 2)) as workers:
        list(workers.map(take, pieces))
    (FILM / "video.json").write_text(json.dumps({"frameRate": RATE, "sound": "sound.ogg"}) + "\n")


# --- Music ------------------------------------------------------------------------

def voices():
    """Imports make-sounds.py, whose name isn't valid for a normal import."""
    description = importlib.util.spec_from_file_location("sounds", ROOT / "tools/make-sounds.py")
    sounds = importlib.util.module_from_spec(description)
    description.loader.exec_module(sounds)
    return sounds


def make_music():
    """Creates a waltz with a beat every 0.4 seconds. Each brush stroke has a note, and the town's own melody
    begins when the town appears."""
    sound = voices()
    sound.FOLDER = FILM
    sound.RANDOM = numpy.random.default_rng(5)
    mix = sound.Mix(LENGTH)

    def notes(voice, volume, side, line):
        for note in line.split():
            at, midi = note.split(":")
            mix.add(float(at), voice(int(midi)), volume, side)

    def waltz(start, bars, volume=0.34):
        """Adds bars with a bass note on the first beat and a chord on the two others."""
        for i, (bass, *chord) in enumerate(bars):
            at = start + 1.2 * i
            mix.add(at, sound.string(bass, 2), volume * 1.3)
            for beat in (0.4, 0.8):
                for midi in chord:
                    mix.add(at + beat, sound.string(midi, 1.2), volume * 0.55, -0.35)

    g, em, c, d, am = (43, 59, 62, 67), (40, 59, 64, 67), (48, 60, 64, 67), (50, 57, 62, 66), (45, 60, 64, 69)
    # The curtain opens.
    notes(sound.glass, 0.2, 0.2, "0.2:74 0.32:79 0.44:83 0.56:86 0.68:91")
    # Grandma Wren paints one object after another.
    waltz(1.2, [g, d, em])
    notes(sound.kalimba, 0.6, 0.25, "1.2:71 1.6:74 2:79 2.4:78 2.8:81 3.2:74 3.6:83 4:79")
    notes(sound.marimba, 0.3, -0.2, "1.2:59 1.6:62 2:67 2.4:66 2.8:69 3.2:62 3.6:71 4:67")
    clonk = lambda at: (mix.add(at, sound.marimba(43, 0.5), 0.9, -0.3), mix.add(at, sound.breath(700, 0.9, 0.25, 0.1), 0.5, -0.3),
                        mix.add(at + 0.1, sound.marimba(38, 0.4), 0.4, -0.3))
    mix.add(3.95, sound.slide(900, 300, 0.4) * numpy.sin(numpy.linspace(0, numpy.pi, int(0.4 * sound.RATE))), 0.08, -0.3)
    clonk(4.4)
    # The sun appears in the painting.
    notes(sound.glass, 0.3, 0.2, "4.8:83 4.83:86 4.86:91")
    notes(sound.kalimba, 0.5, 0.2, "4.8:79 5.2:83 5.6:86")
    waltz(4.8, [g])
    # The dove flies to the city.
    for i in range(18):
        mix.add(5.05 + 0.15 * i + (0.1 if i > 5 else 0), sound.breath(1500, 0.7, 0.12, 0.4), 0.14, 0.4 * (-1) ** i)
    waltz(6, [c, em])
    notes(sound.kalimba, 0.42, 0.2, "6:76 6.2:79 6.4:84 6.6:79 6.8:76 7:79 7.2:76 7.4:79 7.6:83 7.8:79 8:76 8.2:74")
    # Rain at the window of the room.
    rain = numpy.random.default_rng(3)
    for at in numpy.arange(7.4, 11.6, 0.07):
        mix.add(at + rain.uniform(0, 0.06), sound.bubble(rain.uniform(1800, 2600), rain.uniform(2800, 3600), 0.03),
                0.05 * min(1, (at - 7.2) / 0.8), rain.uniform(-0.8, 0.8))
    for midi in (52, 59, 64):
        mix.add(8.1, sound.pad(midi, 2), 0.12)
    notes(sound.kalimba, 0.5, 0, "8.4:71 8.8:67 9.2:64")
    # The letter arrives.
    notes(sound.glass, 0.22, 0.3, "9.4:79 9.5:83 9.6:86 9.7:91")
    waltz(9.6, [c, d])
    notes(sound.kalimba, 0.6, 0.2, "9.6:76 10:79 10.2:84 10.4:83 10.8:81 11:78 11.2:74 11.4:78 11.6:81 11.8:86")
    mix.add(10.8, sound.bubble(260, 620, 0.1), 0.6)
    mix.add(11.25, sound.bubble(300, 1100, 0.3), 0.45, 0.4)
    # The town's melody, until the painting is lowered.
    waltz(12, [g])
    notes(sound.kalimba, 0.65, 0.2, "12:71 12.4:74 13:71")
    notes(sound.glass, 0.18, -0.2, "12:83 12.4:86 13:83")
    mix.add(13.2, sound.slide(620, 150, 0.5) * numpy.linspace(1, 0, int(0.5 * sound.RATE)), 0.22)
    clonk(14)
    notes(sound.marimba, 0.7, 0, "14.4:62 14.7:61")
    # Tansy gets ready to work, and the melody continues.
    mix.add(15.16, sound.bubble(260, 900, 0.14), 0.7)
    mix.add(15.16, sound.breath(1800, 0.9, 0.35, 0.3), 0.3)
    waltz(15.6, [g])
    notes(sound.kalimba, 0.65, 0.2, "15.3:74 15.4:78 15.6:71 16:74 16.6:71 16.8:79")
    notes(sound.glass, 0.2, -0.2, "15.6:83 16:86 16.6:83 16.8:91")
    notes(sound.string, 0.32, 0, "16.8:43 16.8:55")
    mix.room(0.3, 0.4)
    end = int(0.45 * sound.RATE)
    mix.wave[-end:] *= numpy.linspace(1, 0, end)[:, None]
    mix.save("sound", decibels=-6.4)


def main():
    if moments := [word for word in sys.argv[1:] if word != "music"]:
        folder = ROOT / "build/film"
        for file in play(sorted(round(float(moment) * FRAMES) for moment in moments), folder):
            print(file)
        return
    FILM.mkdir(parents=True, exist_ok=True)
    make_music()
    if "music" not in sys.argv:
        make_pictures()
    size = sum(file.stat().st_size for file in FILM.iterdir())
    print(f"{FILM}: {size / 1e6:.1f} MB")


if __name__ == "__main__":
    main()
