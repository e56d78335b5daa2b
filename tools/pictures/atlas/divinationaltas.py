"""The ten attributes that a trial tests."""
from buffs import aim, dizzy, drop, skull, swords
from icon import *  # noqa: F403
from signs import emblem
from skills import runner, streaks, thrust
from svg import dark, light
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

# ---- Plates below the odds of a test: a colour for each percentage

for percent, colour in ((0, "#7a2430"), (20, "#8a4226"), (40, "#7d6326"), (50, "#5f6b34"), (80, "#35705a"), (90, "#2c7387"), (100, "#a07a24")):
    p = PICTURES[str(percent)] = Icon(72, 40, border=(24, 12, 24, 12))
    p.rect(1, 2, 70, 36, 18, fill=p.down(dark(colour, 0.5), dark(colour, 0.15), top=2, bottom=38))
    p.rect(2, 3, 68, 34, 17, stroke=light(colour, 0.35), pen=1.8)

# ---- The dial of fortunes: its pointer swings from side to side, with its foot 100 units below the upper rim

def sector(p, x, y, near, far, first, last, **style):
    """Draws a sector between two radii and two angles: degrees from straight up, to the left first."""
    from math import cos, radians, sin
    def at(radius, turn):
        return f"{x + radius * sin(radians(turn)):.1f} {y - radius * cos(radians(turn)):.1f}"
    return p.path(f"M{at(near, first)} L{at(far, first)} A{far} {far} 0 0 1 {at(far, last)} L{at(near, last)} A{near} {near} 0 0 0 {at(near, first)}Z", **style)


p = PICTURES["dial"] = Icon(460, 250)
sector(p, 230, 230, 0, 226, -90, 90, fill=p.down("#2c4558", "#14222e", bottom=230), stroke="#c99b4f", pen=6)
for first, last, colour in ((-90, -45, "#b8392e"), (-45, 45, "#4f7a8c"), (45, 90, "#b8392e")):
    sector(p, 230, 230, 140, 214, first, last, fill=p.glow(230, 230, 220, dark(colour, 0.4), light(colour, 0.1)), stroke="#14222e", pen=3)
for turn in range(-75, 90, 15):
    sector(p, 230, 230, 196, 212, turn - 0.6, turn + 0.6, fill="#f2e2b8")
for x in (52, 408):
    with p.place(x - 17, 150, 0.36):
        skull(p)
p = PICTURES["dial_luck"] = Icon(120, 90)
sector(p, 60, 232, 142, 214, -15, 15, fill=p.down("#fff0b0", "#f0b93c", "#b87a1c", top=18, bottom=90), stroke="#5a3a10", pen=3)
with p.place(36, 28, 0.5):
    p.solid(star(48, 48, 40), "#fff6d8", 4)
p = PICTURES["dial_pointer"] = Icon(44, 196, pivot=[0.5, 0.112])
p.solid("M22 2 L33 150 H11Z", RED, 3)
p.shine("M22 8 L22 148 H14Z", 0.35)
p.ball(22, 174, 18, GOLD, 4)
