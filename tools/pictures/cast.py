"""Who is who in 雁回镇 and below it."""
import arms
from icon import *  # noqa: F403
from people import person
from svg import dark, light

FIGURES = {}
FORWARD = {"arm_b": 40, "fore_b": 42}  # arms that hold a long thing clear of the face
CHEST = {"arm_f": 10, "fore_f": 56}
NAVY, TEAL, MOSS, WINE, PLUM, SAND, ASH = "#35587c", "#3f8a88", "#66804a", "#9c3b3a", "#6a4a86", "#cda86a", "#7d8890"
GREY_HAIR, BLACK, BROWN, RUST = "#c9d0d4", "#332c38", "#5e3e2a", "#a2553a"


def pack(part, colour="#a9804a"):
    part["cloak"].solid("M-52 -104 Q-40 -116 -16 -110 L-12 -58 Q-36 -48 -52 -60Z", colour, 2.8)
    part["cloak"].block(-54, -122, 40, 15, light(colour, 0.15), 7, 2.6)
    part["cloak"].path("M-46 -104 V-60 M-24 -110 V-54", stroke=dark(colour, 0.45), pen=3)


def beads(part):
    for x, y in ((-12, -90), (-12, -82), (-8, -75), (0, -71), (8, -74), (13, -81), (14, -89)):
        part["body"].ball(x, y, 4, "#8a4a2a", 1.8)


def quiver(part):
    part["cloak"].solid("M-34 -108 L-20 -114 L-8 -70 L-20 -66Z", LEATHER, 2.6)
    for x in (-33, -28, -22):
        part["cloak"].line((x, -110), (x - 6, -130), stroke=WOOD, pen=2.4)
        part["cloak"].solid(f"M{x - 10} -128 L{x - 8} -138 L{x - 2} -136 L{x - 3} -126Z", WHITE, 1.6)


def eye_patch(part):
    part["fringe"].path("M-20 -140 L34 -112", stroke="#2a2424", pen=2.6)
    part["fringe"].solid("M-3 -124 Q4 -129 11 -123 Q12 -112 4 -110 Q-4 -113 -3 -124Z", "#3a3030", 1.8)


def mask(part):
    part["eyes"].solid("M-14 -110 Q4 -102 32 -110 Q32 -97 14 -91 Q-10 -93 -14 -110Z", "#2b3340", 2.2)


def festive(part):
    """A small lamp and a paper flower for the feast of lanterns."""
    part["fringe"].circle(-20, -146, 20, fill=part["fringe"].glow(-20, -146, 20, ("#ffd88a", 0.6), ("#ffd88a", 0)))
    for turn in range(0, 360, 72):
        with part["fringe"].group(f"translate(-20 -146) rotate({turn})"):
            part["fringe"].oval(0, -6, 4.4, 6, "#f08a8a", 1.6)
    part["fringe"].ball(-20, -146, 3.4, GOLD, 1.4)


PLAYERS = {
    1010: dict(cloth=NAVY, trim=IRON, sash=WINE, shirt_style="armour", sleeve="plate", skirt_style="short", hair=BLACK, cut="swept", mood="stern", hat_style="helmet",
               hat_colour="#8194a2", weapon=arms.halberd, hold=24, cape=WINE, boots="#3b4650", shape="square"),
    1020: dict(cloth="#7a4f9c", trim="#f0d28a", sash="#3a2f56", skirt_style="long", sleeve="wide", hair=BLACK, cut="parted", back="long", top="crown", mood="girl", eye="#6a4aa0",
               weapon=arms.talisman, hold=-66, style="cast", item=arms.papers, carry=4, stance={"arm_f": 6, "fore_f": 74, "arm_b": 20, "fore_b": 74}),
    1030: dict(cloth="#3a4152", trim="#6c3340", sash="#6c3340", skirt_style="short", hair="#4a5566", cut="wild", mood="stern", eye="#b5343a", hat_style="hood", hat_colour="#343b4c",
               weapon=arms.dagger, hold=-70, item=arms.dagger, carry=-58, cape="#2c3242", trousers="#2b303c", boots="#23262e", extra=mask, stance={"arm_f": 16, "fore_f": 58, "arm_b": 30, "fore_b": 50}),
    1040: dict(cloth="#5c9a74", trim="#f2ead0", sash="#a8743c", skirt_style="long", sleeve="wide", hair="#7a4a34", cut="bangs", back="braid", mood="girl", lips="smile", eye="#3f8a5a",
               item=arms.herb_staff, carry=-4, style="cast", stance=FORWARD),
    1050: dict(cloth="#c98233", trim="#7a3a26", sash="#7a3a26", skirt_style="knee", sleeve="bare", hair="#b98a64", cut=None, mood="calm", lips="smile", shape="square",
               weapon=arms.monk_staff, hold=24, extra=beads, trousers="#6a4a34", boots="#8a6a44"),
    1060: dict(cloth=MOSS, trim="#a87a48", sash="#5a3a26", shirt_style="vest", skirt_style="short", hair=RUST, cut="wild", back="tail", mood="calm", eye="#3f7a4a", hat_style="band",
               hat_colour=WINE, item=arms.bow, carry=-4, style="shoot", stance=FORWARD, extra=quiver, trousers="#6b5a40"),
    1070: dict(cloth="#4fa3b5", trim="#fbf3da", sash="#d76a7a", skirt_style="long", sleeve="wide", hair="#2f3a55", cut="parted", back="long", top="knot", mood="girl", lips="smile", eye="#3a6ab0",
               item=arms.zither, carry=24, style="cast", stance={"arm_f": 16, "fore_f": 72, "arm_b": -6, "fore_b": 62}),
    1080: dict(cloth="#2f5a6a", trim="#e8b64a", sash="#b5543a", skirt_style="long", sleeve="wide", hair=GREY_HAIR, cut="swept", mood="calm", eye="#b87a2a", hat_style="official",
               hat_colour="#263a48", item=arms.lamp_pole, carry=-3, style="cast", stance=FORWARD),
    1090: dict(cloth="#e0b23f", trim="#6a9a4a", sash="#6a9a4a", shirt_style="vest", skirt_style="short", hair=BLACK, cut="bangs", top="buns", mood="calm", lips="grin", eye="#6a4226",
               item=arms.gourd, carry=0, style="cast", stance={"arm_b": 22, "fore_b": 52}, size=0.84, trousers="#8a5a3a"),
}
FEAST = {1010: dict(cloth="#a8322e", trim="#f0c04a", sash="#f0c04a", cape="#f0c04a", hat_colour="#d9a23a"), 1020: dict(cloth="#d8576a", sash="#8a2a40", trim="#fff0c8"),
         1030: dict(cloth="#7a2430", hat_colour="#8a2a34", cape="#5a1c28", trim="#f0c04a", sash="#f0c04a"), 1040: dict(cloth="#f0ead8", trim="#d8473a", sash="#d8473a")}
FOLLOWERS = {
    2001: dict(cloth=ASH, trim="#b9c2c6", sash="#49606e", skirt_style="short", hair="#7b858c", cut="wild", lips="grin", hat_style="scarf", hat_colour="#5d7f8e", weapon=arms.spear, hold=24, size=0.92, eye="#4a6a7a"),
    2002: dict(cloth="#e9dfc6", trim="#b5543a", sash="#b5543a", shirt_style="apron", skirt_style="short", hair=BLACK, cut="back", beard_style="moustache", lips="grin", shape="square", build=1.5,
               weapon=arms.cleaver, hold=-62, item=arms.pan, carry=0, stance=CHEST | {"arm_b": 30, "fore_b": 44}, hat_style="cook", hat_colour="#f5f1e4"),
    2003: dict(cloth="#3f7a78", trim="#e8d6a0", sash="#a2553a", skirt_style="long", hair=BLACK, cut="parted", top="knot", mood="girl", eye="#3f6a5a", item=arms.abacus, carry=6, style="cast", stance={"arm_b": 18, "fore_b": 60}),
    2004: dict(cloth="#8b8478", trim="#5f5a52", sash="#4c4640", shirt_style="vest", skirt_style="short", sleeve="bare", skin="#dba77c", hair="#4a4038", cut="back", beard_style="stubble", mood="stern", shape="square",
               build=1.25, weapon=arms.hammer, hold=30, size=1.04),
    2005: dict(cloth="#a83a55", trim="#2b2430", sash="#e8b64a", skirt_style="long", sleeve="wide", hair="#2f2430", cut="swept", back="long", top="crown", mood="girl", lips="smile", eye="#9c3a4a",
               item=arms.cards, carry=4, style="cast", stance={"arm_b": 26, "fore_b": 66}),
    2006: dict(cloth="#f0c8a8", trim="#d8776a", sash="#d8776a", skirt_style="knee", hair="#8a5a3a", cut="bangs", top="buns", mood="girl", lips="smile", eye="#8a5a2a", item=arms.hand_lamp, carry=0, style="cast",
               stance={"arm_b": 34, "fore_b": 62}, size=0.82),
    2007: dict(cloth="#6b5a48", trim="#9a8460", sash="#4a3a2c", skirt_style="knee", hair=GREY_HAIR, cut="back", back="tail", beard_style="full", mood="stern", item=arms.bow, carry=-4, style="shoot", stance=FORWARD, cape="#4e5a4a",
               extra=lambda part: (quiver(part), eye_patch(part))),
    2008: dict(cloth="#2f6a6a", trim="#d69a4c", sash="#8a4a2a", shirt_style="armour", skirt_style="knee", hair="#2c3440", cut="swept", back="tail", mood="calm", eye="#b0803a", weapon=arms.sword, hold=-58, stance=CHEST, cape="#234c54"),
}
FEAST |= {2005: dict(cloth="#e8b64a", trim="#a8322e", sash="#a8322e"), 2008: dict(cloth="#a8322e", trim="#f0c04a", cape="#7a2028")}
TOWNSFOLK = {
    4001: dict(cloth="#5a4a6a", trim="#cdb27a", sash="#3a3046", skirt_style="long", sleeve="wide", hair="#e6e6e0", cut="back", top="knot", beard_style="long", mood="smile", item=arms.cane, carry=-4, stance=FORWARD),
    4002: dict(cloth="#b5643a", trim="#f2e2b8", sash="#5a7a5a", shirt_style="apron", skirt_style="long", hair=BROWN, cut="parted", top="knot", mood="girl", lips="smile", item=arms.tea, carry=0,
               stance={"arm_b": 24, "fore_b": 68}),
    4003: dict(cloth="#5a4438", trim="#8a5a36", sash="#2f2a28", shirt_style="apron", skirt_style="short", sleeve="bare", skin="#d89a6c", hair=BLACK, cut="sides", beard_style="full", mood="stern", shape="square", build=1.25,
               weapon=arms.hammer, hold=30, size=1.05),
    4004: dict(cloth="#6f8a9a", trim="#f2ead0", sash="#49606e", skirt_style="long", sleeve="wide", hair=GREY_HAIR, cut="back", top="knot", beard_style="moustache", lips="grin", item=arms.fan, carry=-6,
               stance={"arm_b": 30, "fore_b": 62}),
    4005: dict(cloth="#3a3a4c", trim="#e8b64a", sash="#6a4a86", skirt_style="long", sleeve="wide", hair="#5a5a62", cut="sides", beard_style="long", mood="asleep", hat_style="tall", hat_colour="#2f3040",
               item=arms.coins, carry=0, stance={"arm_b": 28, "fore_b": 66}),
    4006: dict(cloth="#e9dfc6", trim="#6a8a5a", sash="#6a8a5a", shirt_style="apron", skirt_style="short", hair=BROWN, cut="back", beard_style="stubble", mood="smile", lips="grin", shape="square", build=1.4,
               hat_style="cook", hat_colour="#f5f1e4", weapon=arms.ladle, hold=-60, stance=CHEST),
    4007: dict(cloth="#8a6a3a", trim="#4a6a5a", sash="#4a6a5a", skirt_style="knee", hair=BROWN, cut="short", beard_style="stubble", mood="calm", lips="smile", hat_style="straw", hat_colour="#d8b46a", extra=pack,
               item=arms.cane, carry=-4, stance=FORWARD),
}
for group in (PLAYERS, FOLLOWERS, TOWNSFOLK):
    for number, look in group.items():
        FIGURES[f"{number}"] = person(**look)
        if number in FEAST:
            more = look.get("extra")
            FIGURES[f"{number}_1"] = person(**look | FEAST[number] | {"extra": lambda part, more=more: (more and more(part), festive(part))})
