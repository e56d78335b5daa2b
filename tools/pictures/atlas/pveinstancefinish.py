"""The end of a run: won or lost, and the marks of places that a card adds to the bag."""
from buffs import broken_sword, swords
from icon import *  # noqa: F403
from svg import dark, light

PICTURES = {}


def mark(name, colour, sign):
    """Draws a mark for the lower edge of a cell."""
    p = PICTURES[name] = Icon(88, 22)
    p.path("M2 4 H86 L80 11 L86 18 H2 L8 11Z", fill=p.across(dark(colour, 0.2), light(colour, 0.2), dark(colour, 0.2)), stroke=edge_of(colour), pen=2)
    p.path(sign, stroke=edge_of(colour), pen=5.4).path(sign, stroke="#fff6d8", pen=2.8)


mark("art_yue", BLUE, "M48 5 Q38 5 38 11 Q38 17 48 17 Q42 11 48 5Z")
mark("art_zhou", GREEN, "M37 6 H50 L43 17")
mark("art_forevet", ORANGE, "M44 11 Q38 4 34 8 Q31 11 34 14 Q38 18 44 11 Q50 4 54 8 Q57 11 54 14 Q50 18 44 11Z")


def wing(p, colour, feather_count=6):
    for index in range(feather_count):
        with p.group(f"rotate({-24 + index * 17})"):
            long = 168 - index * 17
            p.path(f"M34 -10 Q{long * 0.6:.0f} -34 {long} -18 Q{long * 0.86:.0f} 8 38 12Z", fill=p.down(light(colour, 0.45), colour, top=-30, bottom=14), stroke=edge_of(colour), pen=3)


def crest(name, colour, ground, sign):
    p = PICTURES[name] = Icon(420, 200)
    p.circle(210, 100, 98, fill=p.glow(210, 100, 98, (colour, 0.7), (colour, 0.2), (colour, 0)))
    for side in (1, -1):
        with p.group(f"translate(210 96) scale({side} 1)"):
            wing(p, colour)
    p.path("M210 16 Q240 34 284 36 Q290 138 210 186 Q130 138 136 36 Q180 34 210 16Z", fill=p.down(light(colour, 0.4), colour, dark(colour, 0.3), top=16, bottom=186), stroke=edge_of(colour), pen=5)
    p.path("M210 36 Q236 50 268 53 Q270 128 210 166 Q150 128 152 53 Q184 50 210 36Z", fill=p.down(light(ground, 0.15), dark(ground, 0.3), top=36, bottom=166), stroke=edge_of(colour), pen=3)
    with p.place(162, 48, 1):
        sign(p)


crest("victory", GOLD, "#b8392e", swords)
crest("defeat", "#8b9aa6", "#33424e", broken_sword)
