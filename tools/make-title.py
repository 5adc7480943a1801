#!/usr/bin/python3
"""Makes the game's name as a picture: content/pictures/GameName/en.png.

Letters, leaves and flowers are drawn by the game itself, once on black and once on white; how
much the two differ tells how clear each point is. Needs python3-numpy and python3-pil, and
./play built, and only for whoever changes the name.
"""
import json
import math
import subprocess
import tempfile
from pathlib import Path

import numpy
from PIL import Image

ROOT = Path(__file__).resolve().parent.parent
TARGET = ROOT / "content/pictures/GameName/en.png"
SCALE = 1.5  # pixels of the picture in one unit while it is drawn
WIDTH = 980  # units that it takes on the screen

DARK, WHITE, CORAL = "#7d2218", "#ffffff", "#f0593f"
# From the back to the front: colour, width of the outline, how far up.
LAYERS = [(DARK, 30, -22), (DARK, 30, 4), (WHITE, 19, 0), (CORAL, 0, 0)]
ARC = 1500  # radius of the arch that the letters stand on
WORDS = [
    ("Tansy", (0, 120), (150, 160, 165, 130, 150)),
    ("Brae", (30, -140), (172, 120, 160, 160)),
]
LEAVES = [((-455, 60), 230, 60, 1), ((470, -90), 230, -60, -1)]
FLOWERS = [((-400, -60), 150, -10), ((-300, -165), 110, 12), ((430, 60), 120, 10), ((370, -190), 150, -8)]


def letters(word, place, widths, layer):
    colour, outline, up = LAYERS[layer]
    left = -sum(widths) / 2
    for letter, width in zip(word, widths):
        x = left + width / 2
        left += width
        drop = ARC - math.sqrt(ARC * ARC - x * x)
        yield {
            "at": "center", "pivot": 0.5, "size": 400,
            "pos": [round(place[0] + x, 1), round(place[1] - drop + up, 1)],
            "rotation": round(-math.degrees(x / ARC), 1),
            "Text": {"text": letter, "style": "title", "size": 270, "wrap": False, "color": colour,
                     "outline": colour, "outlineWidth": outline, "shadow": "#00000000"},
        }


def picture(place, size, turn, sprite, **more):
    return {"at": "center", "pivot": 0.5, "pos": place, "size": size, "rotation": turn, "Image": {"sprite": sprite, **more}}


def parts():
    for place, size, turn, side in LEAVES:
        yield {**picture(place, size, turn, "🌿"), "scale": [side, 1, 1]}
    for layer in range(len(LAYERS)):
        for word in WORDS:
            yield from letters(*word, layer)
    for place, size, turn in FLOWERS:
        yield picture(place, size, turn, "🌼", edge={"outline": DARK, "outlineWidth": 8})


def draw(background, folder):
    """On one colour, as numbers from 0 to 1."""
    name = {str(i): part for i, part in enumerate(parts())}
    ground = {"at": "stretch", "Image": {"box": {"top": background, "bottom": background}}}
    scene = {"Canvas": {"Canvas": {}, "children": {"Ground": ground, "Name": {"at": "center", "size": 0, "children": name}}}}
    (folder / "scenes").mkdir(exist_ok=True)
    (folder / "scenes/Title.json").write_text(json.dumps(scene))
    (folder / "styles.json").write_text((ROOT / "content/styles.json").read_text())
    (folder / "script").write_text("wait 0.1\npicture title.png\n")
    subprocess.run([ROOT / "build/release/tansy-brae", "--script", folder / "script", "--pictures", folder, "--save", folder,
                    "--content", folder, "--scene", "Title", "--height", str(round(1920 * SCALE))], check=True, capture_output=True)
    return numpy.asarray(Image.open(folder / "title.png").convert("RGB")).astype(float) / 255


def main():
    with tempfile.TemporaryDirectory() as temporary:
        black, white = (draw(colour, Path(temporary)) for colour in ("#000000", "#ffffff"))
    alpha = (1 - (white - black).mean(axis=2, keepdims=True)).clip(0, 1)
    colour = numpy.divide(black, alpha, out=numpy.zeros_like(black), where=alpha > 0.004).clip(0, 1)
    drawn = Image.fromarray((numpy.concatenate([colour, alpha], axis=2) * 255).round().astype("uint8"), "RGBA")
    TARGET.parent.mkdir(parents=True, exist_ok=True)
    drawn = drawn.crop(drawn.getbbox())
    drawn.save(TARGET, optimize=True)
    TARGET.with_name(TARGET.name + ".json").write_text(json.dumps({"pixelsPerUnit": round(100 * drawn.width / WIDTH)}) + "\n")


if __name__ == "__main__":
    main()
