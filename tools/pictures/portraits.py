"""Heads and half-length portraits, taken from the figures themselves."""
from figure import Part
from figures import FIGURES

FOLDER = "pictures/unit"


def portrait(figure, width, height, x, y, size, without=()):
    """The figure's point x, y in the middle."""
    picture = Part(width, height)
    with picture.group(f"translate({width / 2} {height / 2}) scale({size}) translate({-x} {-y})"):
        figure.draw(picture, without=without)
    return picture


PICTURES = {}
for name, figure in FIGURES.items():
    x, y, size = figure.head
    PICTURES[f"head_{name}"] = portrait(figure, 96, 96, x, y, 0.92 * size, without=("weapon",))
    PICTURES[f"bust_{name}"] = portrait(figure, 360, 400, x, y + 26 / size, 2.9 * size)
