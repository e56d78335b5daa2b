"""Buttons of the town that change their picture."""
from icon import *  # noqa: F403
from things import *  # noqa: F403

PICTURES = {}


def starred_gift(p, stars):
    with p.turned(0, 0.86, 0, -6):
        gift(p, (GREEN, BLUE, RED)[stars - 1], GOLD)
    for index in range(stars):
        p.solid(star(48 + (index - (stars - 1) / 2) * 25, 78, 14), YELLOW)


for stars in (1, 2, 3):
    PICTURES[f"btn_recharge_{stars}"] = drawn(starred_gift, stars)
