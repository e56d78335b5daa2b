"""What the welfare pages show: the lid over a meal that is not served yet, and what one can invest in."""
from icon import *  # noqa: F403
from things import *  # noqa: F403


def lid(p):
    p.oval(48, 76, 44, 10, SILVER)
    p.solid("M9 74 Q11 28 48 28 Q85 28 87 74 Q48 84 9 74Z", SILVER)
    p.shine("M20 64 Q21 42 42 35 Q30 46 30 66Z", 0.55)
    p.ball(48, 22, 7, GOLD)


def mine(p):
    p.solid("M4 84 L22 34 Q48 6 74 34 L92 84Z", STONE)
    p.path("M28 84 V58 Q28 40 48 40 Q68 40 68 58 V84Z", fill="#1c232b", stroke=edge_of(WOOD), pen=7)
    p.path("M28 84 V58 Q28 40 48 40 Q68 40 68 58 V84", stroke=WOOD, pen=4)
    for x, y, size in ((34, 78, 0.42), (52, 80, 0.42), (43, 70, 0.42)):
        ingot(p, GOLD, x - 48, y - 48, size)


PICTURES = {"lid": drawn(lid), "mine": drawn(mine)}
