"""Ranks of the arena."""
from icon import *  # noqa: F403
from skills import shield
from svg import dark, light

PICTURES = {}


def rank(p, colour, steps):
    for side in (1, -1) if steps > 1 else ():
        with p.group(f"translate(48 44) scale({side * 0.92} 0.92)"):
            for feather_number in range(steps):
                with p.group(f"rotate({-8 + 20 * feather_number})"):
                    p.solid("M16 -4 Q34 -22 49 -16 Q44 4 18 10Z", light(colour, 0.25), 2.6)
    with p.turned(0, 0.72, 0, -2):
        shield(p, dark(colour, 0.35), False)
        p.path("M48 4 Q64 14 86 14 Q90 68 48 92 Q6 68 10 14 Q32 14 48 4Z", stroke=p.tone(colour), pen=9)
    for index in range(steps):
        p.solid(star(48 + (index - (steps - 1) / 2) * 14, 46 - (3 if 0 < index < steps - 1 else 0), 9), YELLOW, 2)


for number, colour in enumerate((WOOD, "#c97b3c", SILVER, GOLD), 1):
    PICTURES[f"segment_{number}"] = drawn(rank, colour, number, shown=4 / 3)
