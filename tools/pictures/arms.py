"""What hands hold: upright, the hand at 0, 0. Icons show the same things: `held` turns and fits them; the foot of a long
shaft can be drawn shorter there."""
from icon import *  # noqa: F403
from svg import dark, light


def pole(p, top, bottom, colour=WOOD, pen=4.4):
    p.stick(f"M0 {top} V{bottom}", colour, pen)


def held(p, thing, *colours, turn=45, size=1.0, x=0.0, y=0.0, **more):
    """Draws the thing as an icon: x and y of its own space come to lie in the icon's middle."""
    with p.group(f"translate(48 48) rotate({turn}) scale({size}) translate({-x} {-y})"), p.lit_from(y - 40 / size, y + 40 / size):
        thing(p, *colours, **more)


def halberd(p, blade=SILVER, trim=GOLD, foot=48):
    pole(p, -96, foot)
    p.solid("M-6 -88 L0 -122 L6 -88Z", blade, 2.6)
    p.solid("M4 -96 Q18 -98 28 -112 Q40 -84 28 -58 Q18 -74 4 -76Z", blade, 2.6)
    p.shine("M27 -104 Q34 -84 27 -66 Q30 -84 24 -100Z", 0.6)
    p.solid("M-4 -94 L-22 -86 L-4 -76Z", blade, 2.6)
    p.block(-5, -96, 10, 24, trim, 2, 2.4)
    p.solid("M-5 -71 Q-14 -60 -8 -52 L0 -64 L8 -52 Q14 -60 5 -71Z", RED, 2)


def spear(p, blade=SILVER, trim=RED, foot=44):
    pole(p, -78, foot)
    p.solid("M0 -108 L8 -86 L3 -74 H-3 L-8 -86Z", blade, 2.4)
    p.solid("M-5 -76 L6 -76 L9 -62 L0 -66 L-9 -60Z", trim, 2)


def talisman(p):
    """A brush between the fingers."""
    p.stick("M0 14 V-26", WOOD, 3.4)
    p.solid("M-4 -26 H4 Q5 -36 0 -46 Q-5 -36 -4 -26Z", INK, 2)


def papers(p):
    for turn, x in ((-26, -6), (2, 0), (30, 6)):
        with p.group(f"translate({x} -4) rotate({turn})"):
            p.block(-8, -38, 16, 36, "#f5d878", 2, 2.2)
            p.path("M0 -34 V-28 M-4 -28 H4 M-4 -22 Q4 -26 3 -18 Q-4 -16 0 -9", stroke="#c0392b", pen=2)


def dagger(p, colour="#c9d8e6", guard=BRONZE, grip=LEATHER):
    p.solid("M-4 -8 Q-8 -30 4 -48 Q7 -26 5 -8Z", colour, 2.2)
    p.block(-9, -9, 18, 5, guard, 2, 2)
    p.stick("M0 -4 V9", grip, 4)


def herb_staff(p, wood=WOOD, trim=GREEN, foot=46):
    pole(p, -70, foot, wood)
    for pen, colour in ((9, edge_of(wood)), (4.4, wood)):
        p.path("M0 -68 Q-2 -92 16 -94 Q28 -92 24 -80 Q20 -74 14 -79", stroke=colour, pen=pen)
    for x, y, turn in ((-3, -74, -60), (3, -62, 40), (-2, -54, -70), (10, -95, 10), (24, -84, 80)):
        with p.group(f"translate({x} {y}) rotate({turn})"):
            p.solid("M0 0 Q-8 -9 0 -20 Q8 -9 0 0Z", GREEN, 1.8)
    if trim != GREEN:
        p.block(-5, -48, 10, 8, trim, 2, 2)


def monk_staff(p, metal="#7d8a93", rings=GOLD, foot=48):
    pole(p, -78, foot, metal, 5.2)
    p.circle(0, -94, 14, stroke=edge_of(rings), pen=8).circle(0, -94, 14, stroke=rings, pen=3.8)
    for x, y in ((-14, -82), (14, -82), (-16, -98), (16, -98)):
        p.circle(x, y, 5, stroke=edge_of(rings), pen=4.4).circle(x, y, 5, stroke=light(rings), pen=1.8)
    p.block(-4, foot - 6, 8, 8, rings, 2, 2)


def bow(p, colour="#8c5a32", grip=RED):
    p.path("M-10 -54 Q-6 0 -10 54", stroke="#e8e2d0", pen=1.6)
    for pen, tint in ((9, edge_of(colour)), (4.6, colour)):
        p.path("M-11 -56 Q-4 -52 0 -38 Q12 -18 5 0 Q12 18 0 38 Q-4 52 -11 56", stroke=tint, pen=pen)
    p.block(1, -8, 9, 16, grip, 3, 2)


def zither(p, wood="#7b3f2c", trim=GOLD):
    with p.group("rotate(12)"):
        p.solid("M-17 -52 Q0 -62 17 -52 L14 46 Q0 54 -14 46Z", wood, 2.6)
        p.path("M-12 -44 Q0 -50 12 -44", stroke=trim, pen=3)
        for x in (-8, -3, 2, 7):
            p.line((x, -46), (x * 0.9, 42), stroke="#f3e6bd", pen=1.2)
        for y in (-24, -4, 16):
            p.block(-10, y, 19, 3, trim, 1, 1.2)


def lamp_pole(p, paper="#ffcf6b", frame=RED, foot=46):
    pole(p, -88, foot)
    p.path("M0 -84 Q18 -96 30 -82", stroke=edge_of(WOOD), pen=8).path("M0 -84 Q18 -96 30 -82", stroke=WOOD, pen=3.6)
    p.circle(30, -58, 34, fill=p.glow(30, -58, 34, (paper, 0.75), (paper, 0.22), (paper, 0)))
    p.line((30, -82), (30, -74), stroke=INK, pen=2)
    p.ellipse(30, -58, 14, 15, fill=p.glow(30, -56, 17, "#fffbe2", paper, dark(paper, 0.25)), stroke=edge_of(frame), pen=2.4)
    p.path("M24 -72 Q18 -58 24 -44 M36 -72 Q42 -58 36 -44", stroke=frame, pen=1.6)
    p.block(22, -76, 16, 5, frame, 2, 2).block(22, -45, 16, 5, frame, 2, 2)
    p.line((30, -40), (30, -30), stroke=GOLD, pen=2.6)


def hand_lamp(p):
    with p.group("translate(-30 90)"):
        paper = "#ffe08c"
        p.circle(30, -68, 34, fill=p.glow(30, -68, 34, (paper, 0.8), (paper, 0.25), (paper, 0)))
        p.line((30, -90), (30, -82), stroke=INK, pen=2.2)
        p.ellipse(30, -68, 12, 13, fill=p.glow(30, -66, 15, "#fffbe2", paper, "#e59a3a"), stroke=edge_of(ORANGE), pen=2.4)
        p.block(23, -84, 14, 5, BRONZE, 2, 2).block(23, -57, 14, 5, BRONZE, 2, 2)


def gourd(p, body="#d98a3a", trim=RED):
    p.ball(0, 12, 16, body, 2.6)
    p.ball(0, -10, 10.5, light(body, 0.12), 2.6)
    p.path("M-9 0 Q0 5 9 0", stroke=trim, pen=4)
    p.block(-4, -26, 8, 8, GREEN, 2, 2)
    p.shine("M-9 6 Q-10 16 -4 21 Q-6 12 -9 6Z")


def pan(p, metal="#4a5560"):
    p.ellipse(0, -8, 25, 27, fill=p.tone(metal), stroke=edge_of(metal), pen=3)
    p.ellipse(2, -8, 17, 19, fill=p.tone(light(metal, 0.15)), stroke=dark(metal), pen=1.6)
    p.shine("M-10 -22 Q-2 -28 8 -25 Q-2 -20 -8 -12Z")


def cleaver(p):
    p.stick("M0 -6 V10", WOOD, 5)
    p.solid("M-5 -8 V-44 H17 V-14 L5 -8Z", SILVER, 2.4)


def abacus(p, frame="#8a4a2a"):
    with p.group("rotate(8)"):
        p.block(-21, -30, 42, 44, frame, 3, 2.6)
        p.rect(-16, -25, 32, 34, fill="#f0dcae")
        for x in (-11, -4, 4, 11):
            p.line((x, -25), (x, 9), stroke=INK, pen=1)
            for y in (-21, -12, 0, 5):
                p.circle(x, y + (x % 3), 3.1, fill=RED if y < -10 else GOLD, stroke=edge_of(RED), pen=0.9)


def hammer(p, head=STONE, handle=WOOD):
    pole(p, -42, 22, handle, 5)
    p.block(-20, -62, 40, 24, head, 4, 2.8)
    p.shine("M-16 -58 H12 V-54 H-16Z")


def cards(p):
    for turn in (-36, -14, 10, 34):
        with p.group(f"rotate({turn})"):
            p.block(-8, -38, 16, 28, "#f7f0dc", 2, 2)
            p.path("M0 -31 L4 -25 L0 -18 L-4 -25Z", fill=RED)


def sword(p, blade="#d69a4c", guard=None):
    guard = guard or dark(blade, 0.3)
    p.solid("M-6 -12 V-58 L0 -71 L6 -58 V-12Z", blade, 2.8)
    p.shine("M-4 -13 V-57 L0 -66 V-13Z", 0.45)
    p.block(-15, -15, 30, 7, guard, 3, 2.6)
    p.block(-3.5, -8, 7, 16, LEATHER, 2, 2.6)
    p.ball(0, 11, 4.5, guard, 2.4)


def cane(p):
    p.path("M0 48 V-14 Q0 -28 12 -27 Q18 -25 17 -18", stroke=edge_of(WOOD), pen=9).path("M0 48 V-14 Q0 -28 12 -27 Q18 -25 17 -18", stroke=WOOD, pen=4.6)


def tea(p):
    p.path("M-3 -24 Q-8 -32 -2 -38 M5 -24 Q0 -33 6 -40", stroke="#ffffff", pen=2, opacity=0.55)
    p.solid("M-12 -18 H13 Q12 -2 5 0 H-5 Q-12 -3 -12 -18Z", "#dbe9e6", 2.2)
    p.ellipse(0.5, -18, 12, 3.4, fill="#b98a3c", stroke=edge_of("#dbe9e6"), pen=1.8)


def fan(p, colour="#f2e6c8"):
    p.solid("M0 4 L-32 -22 Q-22 -44 0 -46 Q22 -44 32 -22Z", colour, 2.4)
    for x, y in ((-22, -34), (-11, -42), (0, -45), (11, -42), (22, -34)):
        p.line((0, 2), (x, y), stroke=dark(colour, 0.35), pen=1.3)
    p.path("M-14 -27 Q-4 -36 6 -27 Q12 -24 17 -29", stroke="#5a7a8a", pen=2.4)


def coins(p):
    for x, y in ((-9, -16), (8, -24), (0, -38)):
        p.ball(x, y, 7.5, GOLD, 2)
        p.rect(x - 2.4, y - 2.4, 4.8, 4.8, fill=edge_of(GOLD))


def ladle(p):
    p.stick("M0 16 V-40", SILVER, 3.6)
    p.solid("M-3 -44 H22 Q22 -28 9 -28 Q-3 -29 -3 -44Z", SILVER, 2.4)


def scissors(p):
    for turn in (-13, 13):
        with p.group(f"rotate({turn})"):
            p.solid("M-4 -12 L-2 -72 L5 -14Z", SILVER, 2.2)
            p.circle(0, 6, 8, stroke=edge_of(RED), pen=7).circle(0, 6, 8, stroke=RED, pen=3.4)
    p.ball(0, -12, 3.4, GOLD, 1.6)


def ledger(p):
    with p.group("rotate(-8)"):
        p.block(-20, -28, 36, 44, "#39536b", 3, 2.6)
        p.block(-14, -22, 14, 26, "#f2e2b8", 1, 1.6)
        p.path("M-10 -18 V-2 M-6 -18 V-6", stroke=INK, pen=1.5)
        p.path("M12 -28 V16", stroke=GOLD, pen=2.4)


def log(p):
    p.block(-22, -88, 44, 130, "#7a5230", 8, 3.4)
    p.oval(0, -88, 22, 9, "#c99a62", 3)
    p.ellipse(0, -88, 12, 4.6, stroke="#7a5230", pen=1.8)
    for y in (-60, 14):
        p.block(-24, y, 48, 10, BRONZE, 2, 2.6)
    p.path("M-10 -40 V-6 M6 -46 V-12 M14 -30 V4", stroke=dark("#7a5230", 0.4), pen=2.2)


def brush(p):
    with p.group("scale(1.5)"):
        talisman(p)
