"""Errands of followers."""
from icon import *  # noqa: F403
from signs import emblem
from skills import herbs
from things import *  # noqa: F403

PICTURES = {}


def wall(p):
    for x, y, width in ((4, 70, 30), (36, 70, 28), (66, 70, 26), (4, 50, 18), (24, 50, 30), (56, 50, 22), (4, 30, 28), (34, 30, 16), (6, 10, 18)):
        p.block(x, y, width, 18, "#b5a58c", 2)


def sheep(p):
    for x in (34, 62):
        p.stick(f"M{x} 68 V88", INK, 5)
    for x, y in ((34, 38), (52, 32), (70, 40), (76, 56), (60, 64), (40, 64), (28, 54)):
        p.ball(x, y, 14, WHITE)
    p.ellipse(52, 50, 26, 17, fill=WHITE)
    p.oval(20, 44, 12, 15, INK)
    p.circle(16, 41, 3, fill=WHITE)


def cart(p):
    p.solid("M14 26 Q44 4 74 26 V58 H14Z", "#e6d3a3")
    p.mark("M34 17 V56 M54 17 V56", "#9c8456", 3)
    p.block(8, 56, 74, 11, WOOD)
    p.stick("M82 60 L94 50", WOOD, 4)
    for x in (26, 64):
        p.ball(x, 74, 14, WOOD)
        p.circle(x, 74, 4, fill=GOLD)
        p.mark(f"M{x - 9} 74 H{x + 9} M{x} 65 V83", edge_of(WOOD), 2.4)


def ear(p):
    p.solid("M28 40 Q28 8 54 8 Q80 10 78 38 Q74 54 62 60 Q60 84 44 84 Q32 82 32 70", SKIN, 4)
    p.mark("M40 38 Q42 20 55 20 Q68 24 64 40 Q58 46 52 48 Q56 58 46 66", "#a8643c", 4.4)
    p.mark("M4 90 H92", WOOD, 6)
    p.mark("M16 78 Q10 68 16 58 M6 82 Q-2 68 6 54", WHITE, 4)


def salt(p):
    for x, y in ((-20, 10), (22, 10), (0, -14)):
        with p.turned(0, 0.62, x, y):
            pouch(p, "#e8e0c8")


TASKS = [("#8a6b45", packet), ("#5b87a0", salt), ("#8a8f7a", wall), ("#6a9a4f", sheep), ("#a8793f", cart), ("#2f4468", lantern, GOLD, YELLOW),
         ("#7a8c5a", ear), ("#4f8f7a", herbs)]
for number, (colour, *sign) in enumerate(TASKS, 1):
    PICTURES[f"dispatch_{number}"] = drawn(emblem, colour, *sign)
