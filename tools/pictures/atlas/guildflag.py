"""Flags of the guilds."""
from buffs import swords
from icon import *  # noqa: F403
from skills import eye, herbs
from svg import dark, light
from things import *  # noqa: F403

PICTURES = {}


def waves_sign(p):
    for y in (28, 48, 68):
        p.mark(f"M12 {y} q12 -16 24 0 t24 0 t24 0", YELLOW, 8)


def big_star(p):
    p.solid(star(48, 50, 42), YELLOW)


FLAGS = [(RED, big_star), (BLUE, waves_sign), (GREEN, herbs), (PURPLE, eye), (INK, swords), ("#d98a2c", bell, BRONZE)]


def flag(p, colour, sign, *arguments):
    p.stick("M12 12 H148", WOOD, 7)
    p.ball(10, 12, 8, GOLD)
    p.ball(150, 12, 8, GOLD)
    p.path("M24 16 H136 V168 L80 196 L24 168Z", fill=p.down(light(colour, 0.2), colour, dark(colour, 0.3)), stroke=edge_of(colour), pen=4)
    p.mark("M33 24 V162 L80 186 L127 162 V24", GOLD, 3.4)
    with p.place(38, 48, 0.88):
        sign(p, *arguments)


for number, design in enumerate(FLAGS, 1):
    PICTURES[f"flag_big_{number}"] = drawn(flag, *design, width=160, height=200)
    PICTURES[f"flag_small_{number}"] = drawn(flag, *design, width=160, height=200, shown=0.36)
