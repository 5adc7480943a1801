#!/usr/bin/python3
"""Creates the pictures of the game's title in content/pictures/GameName: one in Latin letters, and one for each
language that writes the name in its own letters.

    tools/make-title.py         creates all of them
    tools/make-title.py ja ko   only creates these

Only needed to change the title. The game draws the letters, leaves and flowers on a black and on a white
background; the difference gives the transparency of each pixel. Build the game with ./play first. Needs the
packages python3-numpy and python3-pil.
"""
import json
import math
import subprocess
import sys
import tempfile
from pathlib import Path

import numpy
from PIL import Image

ROOT = Path(__file__).resolve().parent.parent
FOLDER = ROOT / "content/pictures/GameName"
SCALE = 1.5  # pixels of the picture in a unit of the interface
PIXELS_PER_UNIT = 164  # makes the English title 980 units wide on the screen

DARK, WHITE, CORAL = "#7d2218", "#ffffff", "#f0593f"
# The letters are drawn several times, from back to front: colour, width of the outline, vertical offset.
LAYERS = [(DARK, 30, -22), (DARK, 30, 4), (WHITE, 19, 0), (CORAL, 0, 0)]
ARC = 1500  # radius of the arch that the letters stand on
# For each language: the size of the letters, the additional width of their outlines, and two words, each with
# the position of its middle and the widths of its letters. Letters with many strokes need wider outlines, which
# close the gaps between the strokes.
HAN = (262, 5, ("坦西", (-16, 130), (256, 256)), ("布雷", (22, -146), (252, 252)))
NAMES = {
    "en": (270, 0, ("Tansy", (0, 120), (150, 160, 165, 130, 150)), ("Brae", (30, -140), (172, 120, 160, 160))),
    "ru": (240, 0, ("Тэнси", (0, 124), (134, 122, 154, 122, 164)), ("Брей", (24, -146), (150, 150, 140, 162))),
    "ja": (232, 0, ("タンジー", (0, 112), (188, 182, 196, 200)), ("ブレー", (26, -136), (190, 184, 200))),
    "ko": (242, 3, ("탠지", (-10, 120), (214, 214)), ("브레이", (10, -132), (204, 204, 204))),
    "zh-CN": HAN,
    "zh-TW": HAN,
}
# Leaves and flowers: the words at whose end they are placed (of two words, at the longer one), the side (-1 is
# left, 1 is right), the distance from that end, the height, the size and the angle.
LEAVES = [((0,), -1, 78, 60, 230, 60), ((1,), 1, 134, -90, 230, -60)]
FLOWERS = [((0, 1), -1, 23, -60, 150, -10), ((1,), -1, 24, -165, 110, 12), ((0,), 1, 53, 60, 120, 10), ((1,), 1, 34, -190, 150, -8)]


def letters(size, wider, word, place, widths, layer):
    colour, outline, up = LAYERS[layer]
    outline += wider if outline else 0
    left = -sum(widths) / 2
    for letter, width in zip(word, widths):
        x = left + width / 2
        left += width
        drop = ARC - math.sqrt(ARC * ARC - x * x)
        yield {
            "at": "center", "pivot": 0.5, "size": 400,
            "pos": [round(place[0] + x, 1), round(place[1] - drop + up, 1)],
            "rotation": round(-math.degrees(x / ARC), 1),
            "Text": {"text": letter, "style": "title", "size": size, "wrap": False, "color": colour,
                     "outline": colour, "outlineWidth": outline, "shadow": "#00000000"},
        }


def picture(place, size, turn, sprite, **more):
    return {"at": "center", "pivot": 0.5, "pos": place, "size": size, "rotation": turn, "Image": {"sprite": sprite, **more}}


def parts(size, wider, *words):
    def beside(ends, side, outside, height):
        end = max(side * x + sum(widths) / 2 for _, (x, _), widths in (words[word] for word in ends))
        return [side * (end + outside), height]

    for *place, width, turn in LEAVES:
        yield {**picture(beside(*place), width, turn, "🌿"), "scale": [-place[1], 1, 1]}
    for layer in range(len(LAYERS)):
        for word in words:
            yield from letters(size, wider, *word, layer)
    for *place, width, turn in FLOWERS:
        yield picture(beside(*place), width, turn, "🌼", edge={"outline": DARK, "outlineWidth": 8})


def draw(language, background, folder):
    """Draws the title on a background of this colour. Returns its pixels, with values from 0 to 1."""
    name = {str(i): part for i, part in enumerate(parts(*NAMES[language]))}
    ground = {"at": "stretch", "Image": {"box": {"top": background, "bottom": background}}}
    scene = {"Canvas": {"Canvas": {}, "children": {"Ground": ground, "Name": {"at": "center", "size": 0, "children": name}}}}
    (folder / "scenes").mkdir(exist_ok=True)
    (folder / "scenes/Title.json").write_text(json.dumps(scene))
    (folder / "styles.json").write_text((ROOT / "content/styles.json").read_text())
    (folder / "script").write_text("wait 0.1\npicture title.png\n")
    subprocess.run([ROOT / "build/release/tansy-brae", "--script", folder / "script", "--pictures", folder, "--save", folder,
                    "--content", folder, "--scene", "Title", "--height", str(round(1920 * SCALE))], check=True, capture_output=True)
    return numpy.asarray(Image.open(folder / "title.png").convert("RGB")).astype(float) / 255


def make(language):
    with tempfile.TemporaryDirectory() as temporary:
        black, white = (draw(language, colour, Path(temporary)) for colour in ("#000000", "#ffffff"))
    alpha = (1 - (white - black).mean(axis=2, keepdims=True)).clip(0, 1)
    colour = numpy.divide(black, alpha, out=numpy.zeros_like(black), where=alpha > 0.004).clip(0, 1)
    drawn = Image.fromarray((numpy.concatenate([colour, alpha], axis=2) * 255).round().astype("uint8"), "RGBA")
    FOLDER.mkdir(parents=True, exist_ok=True)
    drawn.crop(drawn.getbbox()).save(FOLDER / f"{language}.png", optimize=True)
    (FOLDER / f"{language}.png.json").write_text(json.dumps({"pixelsPerUnit": PIXELS_PER_UNIT}) + "\n")


if __name__ == "__main__":
    for name in sys.argv[1:] or NAMES:
        make(name)
        print(name)
