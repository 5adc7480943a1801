#!/usr/bin/python3
"""Creates the pictures in content/device/promotion, which promote our other games.

Only needed to change the pictures. Takes a picture of the scene SisterGames and cuts it at the positions of the
scene's objects. The icons are emoji. Build the game with ./play first. Needs the package python3-pil.
"""
import json
import re
import subprocess
import tempfile
from pathlib import Path

from PIL import Image

ROOT = Path(__file__).resolve().parent.parent
SCENE = ROOT / "content/scenes/SisterGames.json"
FOLDER = ROOT / "content/device/promotion"
EMOJI = Path.home() / ".cache/tansy-brae/fluent-emoji-3d/assets"
ICONS = {"orchard-icon": "🍎", "harbour-icon": "⛵"}


def places():
    """Yields the name of each picture with its left, top, width and height."""
    scene = json.loads(re.sub(r"^\s*//.*$", "", SCENE.read_text(), flags=re.M))
    for name, picture in scene["Pictures"]["children"].items():
        if name == "Ground":
            continue
        left, down = picture.get("pos", [0, 0])
        size = picture.get("size", [820, 460])
        yield name, left, -down, *(size if isinstance(size, list) else [size, size])


with tempfile.TemporaryDirectory() as folder:
    script = Path(folder) / "script"
    script.write_text("scene SisterGames\nwait 0.5\npicture all.png\n")
    subprocess.run([ROOT / "build/release/tansy-brae", "--taught", "--script", script, "--pictures", folder,
                    "--height", "1920"], check=True, capture_output=True)
    FOLDER.mkdir(exist_ok=True)
    with Image.open(Path(folder) / "all.png") as screen:
        for name, left, top, width, height in places():
            part = screen.convert("RGB").crop((left, top, left + width, top + height))
            part.save(FOLDER / f"{name}.webp", quality=88, method=6)
for name, emoji in ICONS.items():
    with Image.open(EMOJI / f"{ord(emoji):x}.webp") as icon:
        icon.convert("RGBA").resize((200, 200), Image.LANCZOS).save(FOLDER / f"{name}.webp", quality=88, method=6)
