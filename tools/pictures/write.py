"""Writes the pictures that all windows share into assets/: python3 tools/pictures/write.py"""
import json
import pathlib
import sys

sys.dont_write_bytecode = True
import glyphs  # noqa: E402
import harbour  # noqa: E402
import ui  # noqa: E402

ASSETS = pathlib.Path(__file__).resolve().parents[2] / "assets"


def write(folder, pictures):
    """One SVG file each, and what the sprites need to know of them."""
    target = ASSETS / folder
    target.mkdir(parents=True, exist_ok=True)
    about = {}
    for name, picture in pictures.items():
        (target / f"{name}.svg").write_text(picture.text())
        told = {key: value for key in ("border", "pivot") if (value := getattr(picture, key)) is not None}
        if told:
            about[name] = told
    lines = ",\n".join(f"{json.dumps(name)}: {json.dumps(told)}" for name, told in sorted(about.items()))
    (target / "sprites.json").write_text("{" + lines + "}\n")


write("atlas/CommonImage", ui.PICTURES | glyphs.PICTURES)
write("packed", harbour.PICTURES)
