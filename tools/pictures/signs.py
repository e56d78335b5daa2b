"""Signs that several atlases show."""
from buffs import skull
from icon import *  # noqa: F403
from svg import dark, light


def question(p, colour=YELLOW):
    for pen, tone in ((22, edge_of(colour)), (13, colour)):
        p.mark("M28 32 Q28 10 48 10 Q70 10 70 32 Q70 44 56 50 Q48 54 48 64 M48 84 V84.1", tone, pen)


def secret_door(p):
    p.solid("M14 90 V44 Q14 6 48 6 Q82 6 82 44 V90Z", WOOD, 5)
    with p.turned(0, 0.66):
        question(p)


def horned_skull(p):
    p.solid("M26 30 Q2 34 2 4 Q14 22 34 16Z M70 30 Q94 34 94 4 Q82 22 62 16Z", RED, 4)
    skull(p, "#ffc9a8")


def emblem(p, colour, sign, *arguments):
    p.ball(48, 48, 44, GOLD)
    p.circle(48, 48, 36, fill=p.glow(48, 42, 44, light(colour, 0.25), dark(colour, 0.3)), stroke=edge_of(GOLD), pen=2.6)
    with p.turned(0, 0.62):
        sign(p, *arguments)
