"""Classes: an emblem for the talent, and a plate in place of a written title."""
from icon import *  # noqa: F403
from signs import emblem
from svg import dark
from things import *  # noqa: F403

PICTURES = {}
WEAPONS = {1010: (halberd, SILVER, GOLD), 1020: (talisman, YELLOW, lambda p: p.mark("M48 24 V74 M36 34 H60 M40 50 H56 M36 64 H60", RED, 5)),
           1030: (daggers, SILVER, PURPLE), 1040: (herb_staff, WOOD, GOLD), 1050: (staff, "#8c3a2c", GOLD), 1060: (bow, "#7a4a26", GOLD),
           1070: (zither, "#8a4a2c", GOLD), 1080: (lantern, GOLD, RED), 1090: (gourd, "#d8953c", RED)}
CLOTHES = {1010: "#54708a", 1020: "#7b4ba8", 1030: "#4a5566", 1040: "#4f9a63", 1050: "#c27a2c", 1060: "#5c7a3c", 1070: "#3f93cf",
           1080: "#a8452f", 1090: "#8fbf5a"}


def plate(p, colour, weapon):
    p.path("M26 6 H214 L234 36 L214 66 H26 L6 36Z", fill=p.across(dark(colour, 0.45), colour, dark(colour, 0.45)), stroke=GOLD, pen=3.4)
    for x, turn in ((78, -1), (162, 1)):
        p.line((x, 36), (x + 44 * turn, 36), stroke=GOLD, pen=2.4)
        p.path(f"M{x} 36 l{8 * turn} -7 l{8 * turn} 7 l{-8 * turn} 7Z", fill=GOLD)
    with p.place(87, 3, 0.69):
        weapon[0](p, *weapon[1:])


for job, weapon in WEAPONS.items():
    PICTURES[f"class_talent_{job}"] = drawn(emblem, CLOTHES[job], *weapon, shown=4 / 3)
    PICTURES[f"class_name_{job}"] = drawn(plate, CLOTHES[job], weapon, width=240, height=72)
