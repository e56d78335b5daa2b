"""The ten attributes that a trial tests."""
from buffs import aim, dizzy, drop, swords
from icon import *  # noqa: F403
from signs import emblem
from skills import runner, streaks, thrust
from things import *  # noqa: F403

PICTURES = {}


def mountain(p):
    p.solid("M2 84 L36 24 L52 50 L64 34 L94 84Z", JADE)
    p.path("M36 24 L48 44 L38 40 L28 46 L25 43Z", fill=WHITE)


def foot(p):
    shoes(p, "#6fc3e8", WHITE, True)


def dodge(p):
    streaks(p, "M78 20 Q92 48 78 76", "M66 14 Q80 48 66 82", colour=WHITE)
    with p.turned(0, 0.9, -10):
        runner(p)


def spiral_curse(p):
    p.path("M48 48 Q56 40 60 50 Q60 64 46 62 Q32 58 36 42 Q44 26 62 32 Q80 42 74 64 Q62 84 38 78 Q16 68 20 42 Q28 16 54 14", stroke="#e3c2ff", pen=7)


ATTRIBUTES = [(RED, swords), (GREEN, mountain), (BLUE, aim), ("#4aa8b5", foot), ("#7388a0", dodge), ("#7ba52c", drop, "#a6e04a"),
              ("#a52a2a", drop, "#ff5a4a"), (PURPLE, spiral_curse), ("#c98a2c", dizzy), ("#5c6a78", thrust)]
for number, (colour, *sign) in enumerate(ATTRIBUTES, 1):
    PICTURES[f"attr_{number}"] = drawn(emblem, colour, *sign)
