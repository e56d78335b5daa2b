"""Signs for buttons: one cream-coloured shape each, drawn in a square of 64."""
from svg import Picture, dark

CREAM, GOLD = "#fbf1d8", "#f0c35a"
FOLDER = "atlas/CommonImage"
PICTURES = {}


def glyph(name):
    """Draws the sign with a soft dark edge, so that it reads on any ground."""
    def make(draw):
        p = PICTURES["glyph_" + name] = Picture(64)
        p.fill = p.down(CREAM, "#e2cd9c", top=6, bottom=58)
        p.edge = dark("#4a3a20", 0.4)
        draw(p)
        return draw
    return make


def solid(p, data):
    p.path(data, fill=p.fill, stroke=p.edge, pen=2.4)


def stroke(p, *points, pen=5):
    p.line(*points, stroke=p.edge, pen=pen + 4).line(*points, stroke=p.fill, pen=pen)


@glyph("bag")
def _(p):
    p.path("M23 18 Q23 7 32 7 Q41 7 41 18", stroke=p.edge, pen=8).path("M23 18 Q23 7 32 7 Q41 7 41 18", stroke=CREAM, pen=4)
    solid(p, "M14 20 H50 L55 50 Q55 57 48 57 H16 Q9 57 9 50Z")
    p.path("M11 32 Q32 44 53 32", stroke=p.edge, pen=2.5)
    p.rect(27, 33, 10, 11, 2.5, fill=GOLD, stroke=p.edge, pen=2)


@glyph("task")
def _(p):
    solid(p, "M14 9 H46 Q51 9 51 14 V50 Q51 56 45 56 H19 Q14 56 14 50Z")
    solid(p, "M14 9 Q7 9 7 15 V20 H14Z")
    for y in (21, 31, 41):
        p.line((22, y), (43, y), stroke=p.edge, pen=3.2)


@glyph("mail")
def _(p):
    solid(p, "M8 15 H56 V50 H8Z")
    p.line((9, 17), (32, 35), (55, 17), stroke=p.edge, pen=3)
    p.circle(32, 36, 6, fill="#cf4a38", stroke=p.edge, pen=2)


@glyph("friend")
def _(p):
    solid(p, "M36 28 Q44 24 49 28 Q58 33 58 51 H40Z")
    p.circle(43, 20, 8, fill=p.fill, stroke=p.edge, pen=2.4)
    solid(p, "M5 54 Q5 32 23 32 Q41 32 41 54Z")
    p.circle(23, 20, 10.5, fill=p.fill, stroke=p.edge, pen=2.4)


@glyph("guild")
def _(p):
    p.line((13, 7), (13, 58), stroke=p.edge, pen=7).line((13, 8), (13, 57), stroke=GOLD, pen=3.5)
    solid(p, "M16 11 H55 L46 25 L55 39 H16Z")
    p.path("M30 17 L33 22 L38 23 L34 27 L35 32 L30 29.5 L25 32 L26 27 L22 23 L27 22Z", fill="#cf4a38")


@glyph("shop")
def _(p):
    solid(p, "M12 28 H52 V56 H12Z")
    solid(p, "M8 11 H56 L60 27 Q60 33 54 33 Q49 33 47 29 Q44 33 39.5 33 Q35 33 32 29 Q29 33 24.5 33 Q20 33 17 29 Q15 33 10 33 Q4 33 4 27Z")
    p.rect(25, 40, 14, 16, 2, fill=GOLD, stroke=p.edge, pen=2)


@glyph("gift")
def _(p):
    solid(p, "M11 32 H53 V56 H11Z")
    solid(p, "M7 21 H57 V33 H7Z")
    p.rect(27, 21, 10, 35, fill="#cf4a38", stroke=p.edge, pen=2)
    p.path("M32 20 Q18 4 14 13 Q12 20 32 20 Q52 20 50 13 Q46 4 32 20Z", fill="#cf4a38", stroke=p.edge, pen=2.4)


@glyph("setting")
def _(p):
    with p.group("translate(32 32)"):
        for turn in range(0, 360, 45):
            with p.group(f"rotate({turn})"):
                p.rect(-5.5, -27, 11, 14, 3, fill=p.fill, stroke=p.edge, pen=2.4)
    p.circle(32, 32, 19, fill=p.fill, stroke=p.edge, pen=2.4)
    p.circle(32, 32, 14, fill=p.fill).circle(32, 32, 7.5, fill=p.edge)


@glyph("chat")
def _(p):
    solid(p, "M13 10 H51 Q58 10 58 17 V37 Q58 44 51 44 H32 L19 56 V44 H13 Q6 44 6 37 V17 Q6 10 13 10Z")
    for x in (21, 32, 43):
        p.circle(x, 27, 3.6, fill=p.edge)


@glyph("role")
def _(p):
    solid(p, "M11 56 Q11 35 32 35 Q53 35 53 56Z")
    p.circle(32, 22, 13, fill=p.fill, stroke=p.edge, pen=2.4)
    p.path("M19 20 Q20 7 33 8 Q46 9 45 21 Q36 21 32 15 Q28 21 19 20Z", fill="#8a5a33", stroke=p.edge, pen=2)


@glyph("skill")
def _(p):
    solid(p, "M6 12 Q20 8 32 14 Q44 8 58 12 V52 Q44 48 32 54 Q20 48 6 52Z")
    p.line((32, 15), (32, 53), stroke=p.edge, pen=2.6)
    p.path("M45 17 L38 32 H44 L40 45 L52 28 H45 L50 17Z", fill="#3f86b5", stroke=p.edge, pen=1.6)
    for y in (24, 32, 40):
        p.line((13, y), (25, y + 2), stroke=p.edge, pen=2.4)


@glyph("equip")
def _(p):
    with p.group("rotate(45 32 32)"):
        solid(p, "M28 40 V8 L32 2 L36 8 V40Z")
        p.rect(20, 39, 24, 6, 2.5, fill=GOLD, stroke=p.edge, pen=2.2)
        p.rect(29, 45, 6, 12, 2, fill="#8a5a33", stroke=p.edge, pen=2.2)
        p.circle(32, 59, 3.6, fill=GOLD, stroke=p.edge, pen=2)


@glyph("follower")
def _(p):
    solid(p, "M12 54 V34 Q12 10 32 10 Q52 10 52 34 V54 L42 48 L32 54 L22 48Z")
    p.path("M20 30 Q32 22 44 30 V38 H36 L32 46 L28 38 H20Z", fill=p.edge)
    p.path("M32 10 Q40 -1 50 5 Q44 14 32 12Z", fill="#cf4a38", stroke=p.edge, pen=2)


@glyph("pet")
def _(p):
    solid(p, "M32 30 Q46 32 48 46 Q48 57 38 54 Q32 52 26 54 Q16 57 16 46 Q18 32 32 30Z")
    for x, y, turn in ((11, 29, -25), (24, 16, -8), (40, 16, 8), (53, 29, 25)):
        with p.group(f"translate({x} {y}) rotate({turn})"):
            p.ellipse(0, 0, 6, 8.5, fill=p.fill, stroke=p.edge, pen=2.4)


@glyph("map")
def _(p):
    solid(p, "M6 14 L23 8 L41 14 L58 8 V50 L41 56 L23 50 L6 56Z")
    p.line((23, 9), (23, 50), stroke=p.edge, pen=2.2).line((41, 14), (41, 55), stroke=p.edge, pen=2.2)
    p.path("M12 42 Q20 30 30 36 T50 22", stroke="#cf4a38", pen=3)
    p.circle(50, 21, 4, fill="#cf4a38", stroke=p.edge, pen=1.5)


@glyph("arena")
def _(p):
    for turn in (45, -45):
        with p.group(f"rotate({turn} 32 32)"):
            solid(p, "M28.5 42 V8 L32 2 L35.5 8 V42Z")
            p.rect(21, 41, 22, 5.5, 2.5, fill=GOLD, stroke=p.edge, pen=2.2)
            p.rect(29, 46, 6, 12, 2, fill="#8a5a33", stroke=p.edge, pen=2.2)


@glyph("rank")
def _(p):
    p.path("M14 14 H5 Q5 30 19 31 M50 14 H59 Q59 30 45 31", stroke=p.edge, pen=8)
    p.path("M14 14 H5 Q5 30 19 31 M50 14 H59 Q59 30 45 31", stroke=GOLD, pen=4)
    solid(p, "M14 8 H50 V20 Q50 38 32 40 Q14 38 14 20Z")
    solid(p, "M28 39 H36 V47 H45 V55 H19 V47 H28Z")
    p.path("M32 13 L34.5 19 L41 19.5 L36 23.5 L37.5 30 L32 26.5 L26.5 30 L28 23.5 L23 19.5 L29.5 19Z", fill="#cf4a38")


@glyph("event")
def _(p):
    solid(p, "M9 14 H55 V56 H9Z")
    p.rect(9, 14, 46, 12, fill="#cf4a38", stroke=p.edge, pen=2.4)
    for x in (20, 44):
        p.line((x, 8), (x, 18), stroke=p.edge, pen=7).line((x, 9), (x, 17), stroke=CREAM, pen=3)
    p.path("M32 29 L35 37 L44 37.5 L37 43 L39.5 51.5 L32 46.5 L24.5 51.5 L27 43 L20 37.5 L29 37Z", fill=GOLD, stroke=p.edge, pen=1.6)


@glyph("recharge")
def _(p):
    solid(p, "M20 10 H44 L58 27 L32 57 L6 27Z")
    p.line((6, 27), (58, 27), stroke=p.edge, pen=2.2)
    p.line((20, 10), (25, 27), (32, 56), (39, 27), (44, 10), stroke=p.edge, pen=2.2)
    p.path("M25 27 L32 10 L39 27 L32 54Z", fill="#62b9d8", opacity=0.75)


@glyph("home")
def _(p):
    solid(p, "M13 28 H51 V56 H13Z")
    solid(p, "M32 6 L60 32 H4Z")
    p.rect(26, 39, 12, 17, 2, fill="#8a5a33", stroke=p.edge, pen=2)


@glyph("fight")
def _(p):
    solid(p, "M32 4 L56 12 V30 Q56 50 32 60 Q8 50 8 30 V12Z")
    p.path("M32 12 L49 17 V30 Q49 44 32 52Z", fill="#cf4a38", opacity=0.85)


@glyph("tower")
def _(p):
    solid(p, "M17 22 H47 L50 57 H14Z")
    solid(p, "M12 7 H20 V13 H28 V7 H36 V13 H44 V7 H52 V24 H12Z")
    p.path("M27 57 V46 Q27 40 32 40 Q37 40 37 46 V57Z", fill=p.edge)
    p.rect(29, 28, 6, 7, 3, fill=p.edge)


@glyph("book")
def _(p):
    solid(p, "M12 12 Q12 7 18 7 H52 V50 H18 Q12 50 12 55Z")
    solid(p, "M12 54 Q12 49 18 49 H52 V57 H17 Q12 57 12 54Z")
    p.path("M32 16 L35 25 L44 25 L37 31 L39.5 40 L32 34.5 L24.5 40 L27 31 L20 25 L29 25Z", fill=GOLD, stroke=p.edge, pen=1.6)


@glyph("refresh")
def _(p):
    p.path("M50 22 A21 21 0 1 0 53 36", stroke=p.edge, pen=10).path("M50 22 A21 21 0 1 0 53 36", stroke=CREAM, pen=5.5)
    solid(p, "M57 8 V28 H37Z")


@glyph("info")
def _(p):
    p.circle(32, 32, 25, fill=p.fill, stroke=p.edge, pen=2.6)
    p.circle(32, 19, 4.2, fill=p.edge).line((32, 30), (32, 46), stroke=p.edge, pen=6.5)


@glyph("sound")
def _(p):
    solid(p, "M7 24 H19 L34 11 V53 L19 40 H7Z")
    for reach in (8, 16):
        p.path(f"M41 {32 - reach} Q{41 + reach} 32 41 {32 + reach}", stroke=p.edge, pen=7).path(
            f"M41 {32 - reach} Q{41 + reach} 32 41 {32 + reach}", stroke=CREAM, pen=3.5)


@glyph("search")
def _(p):
    p.line((39, 39), (55, 55), stroke=p.edge, pen=12).line((40, 40), (54, 54), stroke=GOLD, pen=7)
    p.circle(26, 26, 17, fill="#a9d3e0", stroke=p.edge, pen=9).circle(26, 26, 17, stroke=CREAM, pen=5)


@glyph("clock")
def _(p):
    p.circle(32, 32, 25, fill=p.fill, stroke=p.edge, pen=2.6)
    p.line((32, 16), (32, 32), (43, 38), stroke=p.edge, pen=4.5)


@glyph("sign")
def _(p):
    solid(p, "M9 14 H55 V56 H9Z")
    p.rect(9, 14, 46, 11, fill="#3f86b5", stroke=p.edge, pen=2.4)
    p.line((20, 40), (29, 49), (45, 32), stroke="#3c8a46", pen=6)


@glyph("team")
def _(p):
    for x, y, size in ((16, 24, 0.72), (48, 24, 0.72), (32, 20, 1)):
        with p.group(f"translate({x} {y}) scale({size})"):
            solid(p, "M-17 34 Q-17 13 0 13 Q17 13 17 34Z")
            p.circle(0, 0, 10.5, fill=p.fill, stroke=p.edge, pen=2.6)


@glyph("summon")
def _(p):
    solid(p, "M12 56 H52 L46 46 H18Z")
    p.circle(32, 28, 20, fill="#7fb8d8", stroke=p.edge, pen=2.6).circle(26, 21, 6, fill="#ffffff", opacity=0.55)
    p.path("M32 14 L35.5 24 L46 24.5 L38 31 L41 41 L32 35 L23 41 L26 31 L18 24.5 L28.5 24Z", fill=GOLD, stroke=p.edge, pen=1.8)


@glyph("skin")
def _(p):
    solid(p, "M22 8 Q32 16 42 8 L58 18 L51 31 L45 28 V56 H19 V28 L13 31 L6 18Z")
    p.line((32, 17), (32, 55), stroke=p.edge, pen=2.2)
    p.path("M19 44 H45 V49 H19Z", fill="#cf4a38", stroke=p.edge, pen=1.8)


@glyph("trial")
def _(p):
    solid(p, "M32 6 L54 13 V32 Q54 49 32 58 Q10 49 10 32 V13Z")
    p.path("M32 17 L36 27 L47 27.5 L38.5 34.5 L41.5 45 L32 39 L22.5 45 L25.5 34.5 L17 27.5 L28 27Z", fill="#cf4a38", stroke=p.edge, pen=1.8)


@glyph("coupon")
def _(p):
    with p.group("rotate(-14 32 32)"):
        solid(p, "M5 17 H59 V27 Q53 28 53 32.5 Q53 37 59 38 V48 H5 V38 Q11 37 11 32.5 Q11 28 5 27Z")
        for y in (20, 28, 36, 44):
            p.line((42, y), (42, y + 2), stroke=p.edge, pen=2.4)
        p.circle(26, 32.5, 8, fill=GOLD, stroke=p.edge, pen=2.2)


@glyph("card")
def _(p):
    with p.group("rotate(-10 32 32)"):
        p.rect(18, 8, 36, 48, 5, fill="#c9a24b", stroke=p.edge, pen=2.4)
    p.rect(11, 9, 37, 48, 5, fill=p.fill, stroke=p.edge, pen=2.4)
    p.path("M29.5 20 L39 33 L29.5 46 L20 33Z", fill="#3f86b5", stroke=p.edge, pen=2)


@glyph("boss")
def _(p):
    solid(p, "M14 26 Q3 20 6 6 Q13 16 22 14 H42 Q51 16 58 6 Q61 20 50 26 Q54 44 43 48 V57 H21 V48 Q10 44 14 26Z")
    p.path("M19 29 L29 33 Q27 40 21 38Z M45 29 L35 33 Q37 40 43 38Z", fill="#cf4a38", stroke=p.edge, pen=1.8)
    for x in (27, 32, 37):
        p.line((x, 50), (x, 56), stroke=p.edge, pen=2.2)


@glyph("tree")
def _(p):
    p.path("M28 57 L30 34 H34 L36 57Z", fill="#8a5a33", stroke=p.edge, pen=2.2)
    solid(p, "M32 5 Q45 5 46 15 Q58 18 55 30 Q50 40 38 37 Q32 42 26 37 Q14 40 9 30 Q6 18 18 15 Q19 5 32 5Z")
    for x, y in ((22, 25), (33, 16), (42, 27)):
        p.circle(x, y, 5, fill=GOLD, stroke=p.edge, pen=1.8)


@glyph("well")
def _(p):
    solid(p, "M8 22 L32 6 L56 22Z")
    p.line((15, 24), (15, 40), stroke=p.edge, pen=5).line((49, 24), (49, 40), stroke=p.edge, pen=5)
    solid(p, "M9 38 H55 V56 H9Z")
    p.circle(32, 31, 7, fill=GOLD, stroke=p.edge, pen=2).line((10, 47), (54, 47), stroke=p.edge, pen=2)


@glyph("lantern")
def _(p):
    p.line((32, 4), (32, 12), stroke=p.edge, pen=3)
    p.ellipse(32, 30, 22, 17, fill="#cf4a38", stroke=p.edge, pen=2.6)
    for rx in (7, 15):
        p.ellipse(32, 30, rx, 17, stroke="#f3b08a", pen=1.6)
    for y in (11, 44):
        p.rect(23, y, 18, 5, 2, fill=GOLD, stroke=p.edge, pen=2)
    for x in (27, 32, 37):
        p.line((x, 50), (x, 60), stroke=GOLD, pen=2.2)


@glyph("grow")
def _(p):
    for x, top in ((8, 40), (23, 28)):
        solid(p, f"M{x} {top} H{x + 11} V57 H{x}Z")
    solid(p, "M38 57 V27 H30 L44.5 7 L59 27 H51 V57Z")


@glyph("seven")
def _(p):
    solid(p, "M8 13 H56 V57 H8Z")
    p.rect(8, 13, 48, 12, fill="#cf4a38", stroke=p.edge, pen=2.4)
    for x in (20, 44):
        p.line((x, 7), (x, 18), stroke=p.edge, pen=6).line((x, 8), (x, 17), stroke=GOLD, pen=3)
    p.line((23, 32), (41, 32), (31, 52), stroke=p.edge, pen=5.5)


@glyph("dungeon")
def _(p):
    solid(p, "M6 57 V28 Q6 6 32 6 Q58 6 58 28 V57 H46 V30 Q46 18 32 18 Q18 18 18 30 V57Z")
    p.path("M18 57 V30 Q18 18 32 18 Q46 18 46 30 V57Z", fill="#20303c", stroke=p.edge, pen=2.4)
    p.path("M32 52 Q24 48 26 39 Q29 41 30 35 Q31 29 35 26 Q34 33 38 37 Q41 43 38 48 Q36 52 32 52Z", fill="#f2a544", stroke="#7a3a14", pen=1.6)


@glyph("challenge")
def _(p):
    for radius, face in ((26, p.fill), (18, "#cf4a38"), (10, p.fill), (4, "#cf4a38")):
        p.circle(30, 34, radius, fill=face, stroke=p.edge, pen=2)
    p.line((30, 34), (54, 10), stroke=p.edge, pen=6).line((30, 34), (54, 10), stroke=GOLD, pen=3)
    p.path("M48 16 L50 6 L58 3 L61 6 L58 14Z", fill=GOLD, stroke=p.edge, pen=1.8)


@glyph("duel")
def _(p):
    solid(p, "M7 18 L28 10 L32 18 L28 34 L13 38 L5 30Z")
    p.path("M57 18 L36 10 L32 18 L36 34 L51 38 L59 30Z", fill="#e08a52", stroke=p.edge, pen=2.4)
    for x, y in ((32, 52), (20, 50), (44, 50)):
        p.line((32 + (x - 32) * 0.5, 42), (x, y + 5), stroke=GOLD, pen=4)


@glyph("dispatch")
def _(p):
    solid(p, "M5 44 H59 Q55 57 45 57 H19 Q9 57 5 44Z")
    p.line((31, 6), (31, 44), stroke=p.edge, pen=3.4)
    p.path("M34 9 Q56 22 54 39 H34Z", fill="#cf4a38", stroke=p.edge, pen=2.2)
    solid(p, "M28 14 Q11 26 11 39 H28Z")


# ---- Simple signs: a path alone is filled; a tuple also names the path's colour, and the width of lines

RED, BLUE, GREEN, EDGE = "#cf4a38", "#3f86b5", "#3c8a46", dark("#4a3a20", 0.4)
SIGNS = {
    "edit": ["M44 4 L60 20 L26 54 L6 58 L10 38Z", ("M37 11 L53 27 M12 40 L24 52", EDGE, 3), ("M6 58 L14 56 L8 50Z", EDGE)],
    # Signs for runs and fights
    "auto": ["M24 20 L46 32 L24 44Z", ("M52 20 A24 24 0 1 0 55 38", CREAM, 5), "M60 6 V24 H42Z"],
    "speed": ["M6 12 L31 32 L6 52Z", "M31 12 L58 32 L31 52Z"],
    "leave": ["M8 6 H38 V58 H8Z", "M38 26 H46 V16 L60 32 L46 48 V38 H38Z", ("M30 32 V33", EDGE, 6)],
    "camp": ["M32 8 L60 54 H4Z", ("M32 24 L22 54 H42Z", RED), ("M28 4 L32 10 L36 4", GOLD, 4)],
    "formation": ["M8 8 H28 V28 H8Z", "M36 8 H56 V28 H36Z", "M8 36 H28 V56 H8Z", ("M36 36 H56 V56 H36Z", GOLD)],
    "food": ["M6 30 H58 Q56 50 42 54 V58 H22 V54 Q8 50 6 30Z", ("M22 22 q-6 -5 0 -10 t0 -8 M34 22 q-6 -5 0 -10 t0 -8 M46 22 q-6 -5 0 -10", CREAM, 3.4)],
    "pressure": ["M32 6 Q58 8 58 32 Q58 56 32 58 Q6 56 6 32 Q6 8 32 6Z", ("M36 12 L20 36 H31 L27 53 L46 27 H34Z", RED)],
    "hand": ["M18 58 Q10 44 6 32 Q6 26 12 28 L18 36 V14 Q18 8 23 8 Q28 8 28 14 V9 Q29 4 33 4 Q38 4 38 10 V12 Q40 8 44 9 Q48 10 48 16 V20 Q52 17 55 20 Q58 30 52 44 L48 58Z",
             ("M28 14 V30 M38 12 V30 M48 20 V32", EDGE, 2.6)],
    "wait": ["M12 6 H52 V14 H12Z", "M12 50 H52 V58 H12Z", "M16 14 H48 Q48 26 35 32 Q48 38 48 50 H16 Q16 38 29 32 Q16 26 16 14Z", ("M22 48 Q24 40 32 37 Q40 40 42 48Z", GOLD)],
    "key": [("M26 38 L54 10 M44 20 L52 28 M50 12 L58 20", CREAM, 6), "M20 30 Q34 30 34 44 Q34 58 20 58 Q6 58 6 44 Q6 30 20 30Z", ("M20 43 V44", EDGE, 9)],
    "trap": ["M6 56 L14 20 L22 56Z", "M24 56 L32 8 L40 56Z", "M42 56 L50 20 L58 56Z", "M4 52 H60 V60 H4Z"],
    "dice": ["M32 4 L58 17 V46 L32 60 L6 46 V17Z", ("M7 18 L32 31 L57 18 M32 31 V59", EDGE, 2.6), ("M32 17 V18 M18 38 V39 M46 34 V35 M46 46 V47", RED, 6)],
    "crown": ["M8 52 L4 16 L20 30 L32 8 L44 30 L60 16 L56 52Z", ("M10 44 H54 V53 H10Z", RED)],
    "heart": ["M32 56 Q4 36 7 20 Q12 4 32 18 Q52 4 57 20 Q60 36 32 56Z"],
    "defence": ["M32 4 Q42 11 57 11 Q59 45 32 60 Q5 45 7 11 Q22 11 32 4Z", ("M32 12 V52 M14 30 H50", BLUE, 5)],
    # Signs for items, growth and answers
    "gem": ["M18 10 H46 L60 27 L32 58 L4 27Z", ("M4 27 H60 M18 10 L22 27 L32 57 L42 27 L46 10 M22 27 L32 10 L42 27", EDGE, 2.2)],
    "sort": ["M6 10 H58 V18 H6Z", "M6 28 H44 V36 H6Z", "M6 46 H30 V54 H6Z"],
    "store": ["M6 24 Q6 8 20 8 H44 Q58 8 58 24Z", "M6 28 H58 V56 H6Z", ("M26 22 H38 V38 H26Z", GOLD)],
    "inherit": ["M4 56 Q4 38 16 38 Q28 38 28 56Z", "M16 18 Q24 18 24 27 Q24 36 16 36 Q8 36 8 27 Q8 18 16 18Z", "M32 12 H46 V4 L62 18 L46 32 V24 H32Z", ("M36 56 Q36 42 47 42 Q58 42 58 56Z", GOLD)],
    "star_up": ["M32 4 L39 20 L57 22 L44 34 L48 52 L32 43 L16 52 L20 34 L7 22 L25 20Z", ("M24 60 L32 52 L40 60", GOLD, 4.6)],
    "wake": ["M32 18 Q46 18 46 32 Q46 46 32 46 Q18 46 18 32 Q18 18 32 18Z", ("M32 4 V10 M32 54 V60 M4 32 H10 M54 32 H60 M12 12 L17 17 M47 47 L52 52 M52 12 L47 17 M12 52 L17 47", GOLD, 4.6)],
    "level": [("M10 32 L32 12 L54 32 M10 52 L32 32 L54 52", CREAM, 7)],
    "water": ["M8 26 H44 V56 H8Z", "M44 38 L58 18 L62 22 L48 50Z", ("M12 24 Q26 2 40 24", CREAM, 4), ("M56 30 V32 M60 38 V40", BLUE, 4)],
    "harvest": [("M32 60 V20", GOLD, 4), "M32 4 Q40 12 32 22 Q24 12 32 4Z", "M30 34 Q16 32 16 18 Q30 20 30 34Z", "M34 34 Q48 32 48 18 Q34 20 34 34Z", "M30 50 Q14 48 14 34 Q30 36 30 50Z", "M34 50 Q50 48 50 34 Q34 36 34 50Z"],
    "lock": [("M20 30 V20 Q20 8 32 8 Q44 8 44 20 V30", CREAM, 5.4), "M10 28 H54 V58 H10Z", ("M32 40 V48", EDGE, 6)],
    "trash": ["M12 18 H52 L48 58 H16Z", "M6 10 H24 V5 H40 V10 H58 V18 H6Z", ("M25 28 L26 48 M39 28 L38 48", EDGE, 3.4)],
    "yes": [("M10 34 L26 50 L54 14", "#a8f08a", 9)],
    "no": [("M14 14 L50 50 M50 14 L14 50", "#ff9a82", 9)],
    "history": ["M10 8 H54 V56 H10Z", ("M18 20 H46 M18 30 H46 M18 40 H34", EDGE, 3.4), ("M40 46 L46 52 L56 40", GREEN, 4.6)],
    "smile": ["M32 6 Q58 8 58 32 Q56 58 32 58 Q8 56 6 32 Q8 8 32 6Z", ("M23 25 V26 M41 25 V26", EDGE, 7), ("M19 37 Q32 51 45 37", EDGE, 4.4)],
    "pin": ["M32 4 Q52 6 52 24 Q50 40 32 60 Q14 40 12 24 Q12 6 32 4Z", ("M32 23 V24", RED, 13)],
}


def plain(p, parts):
    for part in parts:
        data, colour, pen = part if isinstance(part, tuple) and len(part) == 3 else (*part, None) if isinstance(part, tuple) else (part, None, None)
        if pen:
            if colour != EDGE:
                p.path(data, stroke=p.edge, pen=pen + 4)
            p.path(data, stroke=colour, pen=pen)
        else:
            p.path(data, fill=colour or p.fill, stroke=p.edge, pen=2.4)


for name, parts in SIGNS.items():
    glyph(name)(lambda p, parts=parts: plain(p, parts))
