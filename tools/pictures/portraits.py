"""Heads and half-length portraits, from the same descriptions as the figures that walk."""
from beasts import FIGURES as BEASTS, PHASES
from cast import FIGURES as PEOPLE

FOLDER = "pictures/unit"
PICTURES = {}

for name, figure in (PEOPLE | BEASTS).items():
    if name not in PHASES:
        PICTURES[f"head_{name}"] = figure.portrait(96)
        PICTURES[f"bust_{name}"] = figure.half_length(320)
for phases in PHASES.values():
    for name, figure in phases.items():
        PICTURES[name] = figure.portrait(96)
