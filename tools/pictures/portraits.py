"""Heads and half-length portraits, from the same descriptions as the figures that walk."""
from beasts import FIGURES as BEASTS, PHASES
from cast import FIGURES as PEOPLE

FOLDER = "pictures/unit"
PICTURES = {}


def square(figure, window, size, without=()):
    left, top, width = window
    return figure.shot(left, top, width, width, size / width, without=without)


for name, figure in (PEOPLE | BEASTS).items():
    if name not in PHASES:
        PICTURES[f"head_{name}"] = square(figure, figure.face, 96, figure.unseen)
        PICTURES[f"bust_{name}"] = square(figure, figure.bust, 320)
for phases in PHASES.values():
    for name, figure in phases.items():
        PICTURES[name] = square(figure, figure.face, 96, figure.unseen)
