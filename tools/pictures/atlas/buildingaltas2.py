"""The tavern: its rooms, and the dish that nobody knows yet."""
from icon import *  # noqa: F403
from signs import question
from things import *  # noqa: F403

PICTURES = {}


def unknown_dish(p):
    dish(p, question, ORANGE)


def bed(p, blanket, posts=False, roof=None):
    if roof:
        p.solid("M8 22 Q48 2 88 22 L84 34 Q48 18 12 34Z", roof)
    if posts:
        for x in (12, 80):
            p.block(x, 24, 5, 56, WOOD, 2)
    p.block(8, 44, 10, 38, WOOD, 4)
    p.block(80, 54, 8, 28, WOOD, 4)
    p.block(14, 62, 70, 12, WOOD, 3)
    p.solid("M20 62 V52 Q20 46 28 46 H38 Q46 46 46 52 V62Z", PAPER)
    p.solid("M36 64 Q38 48 56 48 H74 Q84 48 84 58 V66 H36Z", blanket)
    p.shine("M46 54 Q52 51 62 51 v3 Q54 54 48 58Z")


def mat(p):
    p.solid("M6 74 L22 56 H90 L76 74Z", "#d8c28a")
    p.solid("M12 70 L22 58 H40 L32 70Z", PAPER)
    p.solid("M34 72 L44 54 Q66 46 88 58 L76 72Z", CLOTH)


PICTURES["shenmi"] = drawn(unknown_dish)
PICTURES["room_0"] = drawn(mat)
PICTURES["room_1"] = drawn(bed, BLUE)
PICTURES["room_2"] = drawn(bed, RED, True, GOLD)
