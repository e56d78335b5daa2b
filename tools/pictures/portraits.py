"""Heads and half-length portraits, taken from the figures themselves."""
from figure import Part
from figures import PORTRAITS

FOLDER = "pictures/unit"


def portrait(figure, width, height, size, up=0, glow=None, **options):
    """The head in the middle, or higher."""
    picture = Part(width, height)
    if glow:
        picture.circle(width / 2, height / 2, width / 2, fill=picture.glow(width / 2, height / 2, width / 2, (glow, 0.85), (glow, 0)))
    x, y, own = figure.head
    size *= own
    with picture.group(f"translate({width / 2} {height / 2 - up}) scale({size}) translate({-x} {-y})"):
        figure.draw(picture, "idle_nat", **options)
    return picture


PICTURES = {}
for name, figure in PORTRAITS.items():
    if name.startswith("pet_"):  # it grows
        for phase, (size, glow) in enumerate(((0.62, None), (0.74, None), (0.84, "#ffd76a")), 1):
            PICTURES[f"{name}_{phase}"] = portrait(figure, 96, 96, size, glow=glow)
    else:
        PICTURES[f"head_{name}"] = portrait(figure, 96, 96, 0.84, -5, without=("weapon",))
        PICTURES[f"bust_{name}"] = portrait(figure, 360, 400, 2.35, 22)
