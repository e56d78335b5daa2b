"""Things as icons show them: weapons, clothes, food, vessels, papers. Colours and variants are arguments."""
import arms
from icon import *  # noqa: F403
from svg import dark, light

# ---- Weapons, drawn upright and then turned


def sword(p, blade, guard, turn=45, size=1.05, x=0, y=0):
    with p.turned(turn, size, x, y):
        arms.held(p, arms.sword, blade, guard, turn=0, size=1.04, y=-28)


def daggers(p, blade, guard):
    for turn, x in ((-38, -3), (38, 3)):
        with p.turned(turn, 0.95, x):
            arms.held(p, arms.dagger, blade, guard, RED, turn=0, size=1.5, y=-19)


def halberd(p, blade, trim):
    arms.held(p, arms.halberd, blade, trim, size=1.08, x=4, y=-75, foot=-28)


def spear(p, blade, trim):
    arms.held(p, arms.spear, blade, trim, size=1.12, y=-68, foot=-26)


def bow(p, wood, trim):
    arms.held(p, arms.bow, wood, trim, size=0.92)
    with p.turned(45):
        p.stick("M16 48 H78", WOOD, 3)
        p.solid("M76 40 L92 48 L76 56Z", IRON, 2.5)
        p.solid("M8 40 H20 L26 48 L20 56 H8 L14 48Z", WHITE, 2)


def staff(p, metal, rings):
    arms.held(p, arms.monk_staff, metal, rings, size=0.98, y=-62, foot=-10)


def herb_staff(p, wood, trim):
    arms.held(p, arms.herb_staff, wood, trim, turn=32, size=1.05, x=6, y=-58, foot=-16)


def zither(p, wood, trim):
    arms.held(p, arms.zither, wood, trim, turn=48, size=0.88, y=-3)


def lamp_pole(p, paper, frame):
    arms.held(p, arms.lamp_pole, paper, frame, turn=8, size=1.02, x=20, y=-60, foot=-14)


def lantern(p, frame, glass, glowing=True):
    if glowing:
        p.aura(YELLOW, 48, 54, 42)
    p.mark("M40 16 Q48 2 56 16", edge_of(frame), 5)
    p.solid("M26 28 Q48 8 70 28Z", frame)
    p.solid("M30 28 H66 Q76 50 64 74 H32 Q20 50 30 28Z", glass)
    p.path("M48 36 Q60 50 56 60 Q52 68 48 68 Q36 66 40 54 Q46 48 48 36Z", fill=YELLOW)
    p.mark("M40 28 Q34 50 40 74 M56 28 Q62 50 56 74", edge_of(frame), 2.4)
    p.block(28, 72, 40, 9, frame)
    p.mark("M48 82 V92", RED, 4)


def gourd(p, body, trim):
    arms.held(p, arms.gourd, body, trim, turn=14, size=1.55, y=1)


def hammer(p, metal, handle=WOOD):
    arms.held(p, arms.hammer, metal, handle, turn=40, size=1.02, y=-20)


def pan(p, metal):
    with p.turned(45):
        p.stick("M48 58 V92", WOOD, 7)
        arms.held(p, arms.pan, metal, turn=0, size=1.05, y=5)
        fried_egg(p, 49, 35, 0.5)


def abacus(p, frame):
    arms.held(p, arms.abacus, frame, turn=-20, size=1.75, y=-8)


def shovel(p):
    with p.turned(42, 1.05):
        p.stick("M48 14 V60", WOOD, 6)
        p.stick("M38 10 H58", WOOD, 6)
        p.solid("M32 54 H64 V74 Q60 88 48 94 Q36 88 32 74Z", IRON)
        p.shine("M37 58 H45 V86 Q38 82 37 74Z", 0.4)


def knife(p):
    with p.turned(45):
        p.solid("M42 44 V18 L54 6 V44Z", IRON)
        p.block(40, 44, 16, 44, RED, 6)
        p.block(40, 44, 16, 7, GOLD, 2)


# ---- Clothes in three qualities: the second colour is for trims; only the finest have feathers


def feathers(p, x, y, turn=0):
    with p.group(f"translate({x} {y}) rotate({turn})"):
        for lean in (-28, 28, 0):
            with p.group(f"rotate({lean})"):
                p.solid("M0 2 Q-9 -12 0 -27 Q9 -12 0 2Z", WHITE, 2)


def body_armour(p, colour, trim, fine=False):
    if fine:
        feathers(p, 20, 24, -40)
        feathers(p, 76, 24, 40)
    p.solid("M32 12 L12 24 L6 46 L22 52 L26 42 V86 H70 V42 L74 52 L90 46 L84 24 L64 12 Q48 26 32 12Z", colour)
    p.shine("M34 18 L20 26 L28 36 L32 80 H38Z", 0.2)
    p.mark("M34 14 L50 44 V84", trim, 5)
    p.block(26, 58, 44, 9, trim, 2)
    p.block(43, 55, 11, 15, trim, 3)


def robe(p, colour, trim, fine=False):
    p.solid("M32 10 L8 30 L4 62 L22 66 L26 48 L18 90 H78 L70 48 L74 66 L92 62 L88 30 L64 10 Q48 24 32 10Z", colour)
    p.shine("M34 18 L18 32 L28 42 L24 84 H34Z", 0.2)
    p.mark("M34 12 L50 44 V88 M6 58 L21 61 M90 58 L75 61", trim, 5)
    p.block(25, 52, 46, 10, trim, 2)
    for x, y in ((36, 74), (60, 72), (40, 36)):
        p.path(star(x, y, 5), fill=trim)


def headgear(p, colour, trim, kind):
    """Scarf, straw hat, helmet, gauze cap, crown, feathered crown."""
    if kind == 1:
        p.solid("M22 58 Q16 18 48 16 Q80 18 74 58 Q48 48 22 58Z", colour)
        p.solid("M18 52 Q48 40 78 52 V64 Q48 52 18 64Z", trim)
        p.solid("M74 56 L90 72 L80 82 L68 60Z", trim)
    if kind == 2:
        p.solid("M2 66 Q36 16 48 14 Q60 16 94 66 Q48 86 2 66Z", "#dfb765")
        p.mark("M48 16 L22 70 M48 16 L48 76 M48 16 L74 70", dark("#dfb765", 0.4), 2.6)
        p.mark("M4 66 Q48 84 92 66", trim, 4)
    if kind == 3:
        p.solid("M16 76 Q8 16 48 16 Q88 16 80 76 L66 84 V54 H30 V84Z", colour)
        p.shine("M24 62 Q20 30 42 22 Q30 36 30 54Z", 0.3)
        p.solid("M42 14 H54 V62 L48 70 L42 62Z", trim)
        p.block(17, 46, 62, 9, trim, 2)
    if kind == 4:
        p.solid("M0 56 Q10 46 26 52 V62 Q10 64 0 56Z M96 56 Q86 46 70 52 V62 Q86 64 96 56Z", dark(colour, 0.3))
        p.solid("M22 72 V40 Q24 14 48 14 Q72 14 74 40 V72 Q48 62 22 72Z", colour)
        p.block(20, 56, 56, 12, trim, 3)
        p.ball(48, 62, 7, JADE, 2.4)
    if kind == 5:
        p.solid("M12 78 L8 30 L28 48 L48 16 L68 48 L88 30 L84 78Z", colour)
        p.block(12, 68, 72, 13, trim, 3)
        for x, y in ((8, 28), (48, 14), (88, 28)):
            p.ball(x, y, 6, trim, 2.4)
    if kind == 6:
        feathers(p, 48, 38)
        feathers(p, 22, 50, -38)
        feathers(p, 74, 50, 38)
        p.solid("M14 78 L12 46 Q30 60 48 36 Q66 60 84 46 L82 78 Q48 66 14 78Z", GOLD)
        p.ball(48, 62, 8, trim, 2.6)


def glove(p, colour, trim, fine=False):
    if fine:
        feathers(p, 26, 76, -110)
    with p.turned(18):
        p.solid("M30 62 V30 Q30 23 36 24 V16 Q37 9 44 14 Q46 6 53 13 Q60 10 61 18 Q68 18 68 26 V42 Q78 36 82 42 Q84 48 68 62Z", colour)
        p.mark("M41 18 V38 M51 16 V38 M60 22 V40", edge_of(colour), 2.4)
        p.solid("M26 60 H70 L74 86 H22Z", trim)
        p.mark("M27 72 H70", edge_of(trim), 2.4)


def trousers(p, colour, trim, fine=False):
    p.solid("M24 18 H72 L82 84 H55 L48 44 L41 84 H14Z", colour)
    p.shine("M29 26 H38 L30 78 H22Z", 0.25)
    p.block(22, 12, 52, 12, trim)
    p.block(43, 10, 10, 16, GOLD if fine else trim, 2)
    if fine:
        feathers(p, 24, 62, -160)
        feathers(p, 72, 62, 160)
    p.mark("M16 76 H42 M54 76 H80", trim, 6)


def war_skirt(p, colour, trim, fine=False):
    for x, turn in ((25, 7), (71, -7), (36, 4), (60, -4), (48, 0)):
        with p.group(f"translate({x} 24) rotate({turn})"):
            p.solid("M-13 0 H13 V54 L0 66 L-13 54Z", colour)
            p.mark("M-8 16 H8 M-8 30 H8 M-8 44 H8", trim, 3)
    p.block(12, 14, 72, 14, trim)
    p.ball(48, 21, 9, colour)


def shoes(p, colour, trim, fine=False):
    for x, y, size in ((-10, -8, 0.86), (6, 6, 1)):
        with p.turned(0, size, x, y):
            if fine:
                feathers(p, 26, 44, -70)
            p.solid("M26 16 H52 V50 Q60 56 78 58 Q90 62 88 74 H26Z", colour)
            p.block(24, 72, 66, 8, edge_of(colour), 3)
            p.block(23, 14, 32, 12, trim)
            p.shine("M31 30 H38 V62 H31Z", 0.3)


def ring(p, colour, gem):
    p.circle(48, 58, 25, stroke=edge_of(colour), pen=15)
    p.circle(48, 58, 25, stroke=p.tone(colour), pen=9)
    p.solid("M34 26 L40 14 H56 L62 26 L48 40Z", gem)
    p.shine("M40 26 L43 17 H50 L46 26Z", 0.6)


def pendant(p, colour, string):
    p.mark("M48 38 Q16 26 26 10 M48 38 Q80 26 70 10", string, 5)
    p.ball(48, 56, 24, colour)
    p.circle(48, 56, 8, fill="#18232c", stroke=edge_of(colour), pen=3)
    p.shine("M30 52 Q32 38 44 36 Q36 44 36 56Z", 0.55)
    p.mark("M48 81 V92 M43 81 L41 90 M53 81 L55 90", string, 3.5)


def mask(p, colour):
    p.solid("M14 20 Q48 6 82 20 Q86 66 48 90 Q10 66 14 20Z", colour)
    p.path("M24 40 Q34 30 43 42 Q32 48 24 40Z M72 40 Q62 30 53 42 Q64 48 72 40Z", fill="#120d06")
    p.mark("M48 42 V58 L42 61 M36 71 Q48 78 60 71 M22 30 Q34 22 44 32 M74 30 Q62 22 52 32", edge_of(colour), 3.5)
    p.ball(48, 22, 5, RED, 2)


def shard(p, colour, piece, *arguments):
    """A fragment, and small before it the piece that it belongs to."""
    p.aura(colour, opacity=0.5)
    p.solid("M22 66 L30 24 L50 12 L54 30 L76 34 L66 54 L74 76 L46 70 L36 84Z", colour)
    p.shine("M30 62 L36 28 L48 19 L46 40Z", 0.4)
    p.mark("M54 30 L46 48 L66 54 M46 48 L46 70", edge_of(colour), 2.6)
    with p.turned(0, 0.58, 18, 18):
        piece(p, *arguments)


# ---- Stones and metal


def rough(p, colour):
    p.solid("M16 64 L22 36 L42 20 L66 24 L82 46 L76 72 L50 82 L26 78Z", colour)
    p.shine("M22 36 L42 20 L48 42 L30 54Z", 0.35)
    p.path("M48 42 L82 46 L76 72 L54 64Z", fill="#000000", opacity=0.2)
    p.mark("M42 21 L48 42 L30 54 L26 78 M48 42 L80 46 M48 42 L54 64 L50 81 M30 54 L54 64", edge_of(colour), 1.8)


def cut(p, colour):
    p.aura(light(colour, 0.3), opacity=0.6)
    p.solid("M28 18 H68 L86 40 L48 86 L10 40Z", colour)
    p.shine("M28 18 H42 L32 40 H10Z", 0.5)
    p.shine("M42 18 H54 L64 40 H32Z", 0.28)
    p.path("M64 40 H86 L48 86Z", fill="#000000", opacity=0.2)
    p.mark("M10 40 H86 M28 18 L32 40 L48 85 L64 40 L68 18 M32 40 L48 18 L64 40", edge_of(colour), 1.8)
    p.path("M26 10 Q27 20 36 22 Q27 24 26 34 Q25 24 16 22 Q25 20 26 10Z", fill=WHITE)


def jewel(p, colour, level):
    """From a splinter to a stone in a setting of gold."""
    if level >= 9:
        p.aura(light(colour, 0.3), opacity=0.8)
        for side in (-1, 1) if level == 10 else ():
            with p.group(f"translate(48 0) scale({side} 1)"):
                p.solid("M14 44 Q34 10 47 16 Q46 28 40 34 Q47 40 41 48 Q42 58 32 58 Q24 64 14 60Z", GOLD, 2.6)
    if level == 1:
        with p.turned(20, 0.66, 0, 4):
            rough(p, dark(colour, 0.2))
    elif level == 2:
        rough(p, dark(colour, 0.1))
    elif level == 3:
        for x, y, size, turn in ((-16, -12, 0.6, 40), (16, 14, 0.72, 0)):
            with p.turned(turn, size, x, y):
                rough(p, colour)
    elif level == 4:  # a polished stone
        p.oval(48, 50, 32, 27, colour)
        p.shine("M24 46 Q28 30 48 28 Q34 38 32 52Z", 0.6)
    elif level == 5:
        with p.turned(45):
            p.block(24, 24, 48, 48, colour, 5)
            p.block(34, 34, 28, 28, light(colour, 0.2), 3, 2)
            p.shine("M28 28 H66 L60 34 H34 V60 L28 66Z", 0.35)
    elif level == 6:  # a stone like a drop
        p.solid("M48 8 L76 48 Q78 84 48 86 Q18 84 20 48Z", colour)
        p.mark("M48 8 L38 50 L48 84 M48 8 L58 50 L48 84 M21 50 H75", edge_of(colour), 1.8)
        p.shine("M48 8 L38 50 H21Z", 0.45)
    elif level == 7:
        p.solid("M48 8 L82 28 V66 L48 88 L14 66 V28Z", colour)
        p.solid("M48 26 L66 37 V58 L48 70 L30 58 V37Z", light(colour, 0.22), 2)
        p.mark("M48 8 V26 M82 28 L66 37 M82 66 L66 58 M48 88 V70 M14 66 L30 58 M14 28 L30 37", edge_of(colour), 1.8)
        p.shine("M14 28 L48 8 V26 L30 37Z", 0.5)
    else:
        with p.turned(0, {8: 1, 9: 0.82, 10: 0.74}[level], 0, 0 if level == 8 else 2):
            if level > 8:
                p.solid("M24 10 H72 L96 40 L48 96 L0 40Z", GOLD, 4)
            cut(p, colour)


def awake(p, thing, *arguments):
    """A dark golden piece that remembers whose it was."""
    p.circle(48, 48, 46, fill=p.glow(48, 48, 46, ("#ff7a3a", 0.85), ("#e8452a", 0.4), ("#e8452a", 0)))
    thing(p, *arguments)
    for x, y, size in ((14, 18, 9), (82, 72, 7), (80, 16, 5)):
        p.path(f"M{x} {y - size} Q{x + 1} {y - 1} {x + size} {y} Q{x + 1} {y + 1} {x} {y + size} Q{x - 1} {y + 1} {x - size} {y} Q{x - 1} {y - 1} {x} {y - size}Z", fill="#ffe9a8")


def socket(p, colour):
    p.ball(48, 48, 36, BRONZE)
    p.circle(48, 48, 26, fill=dark(colour, 0.72), stroke=edge_of(BRONZE), pen=3)
    p.circle(48, 48, 21, stroke=light(colour, 0.1), pen=4, opacity=0.9)
    p.path("M48 34 L58 48 L48 62 L38 48Z", fill=colour, opacity=0.45)
    for x, y in ((48, 15), (81, 48), (48, 81), (15, 48)):
        p.ball(x, y, 4.5, GOLD, 2)


def ingot(p, colour, x=0, y=0, size=1.0):
    """Shaped like a boat."""
    with p.turned(0, size, x, y):
        p.solid("M6 36 Q16 46 28 42 Q48 16 68 42 Q80 46 90 36 Q90 70 66 76 H30 Q6 70 6 36Z", colour)
        p.oval(48, 42, 20, 13, light(colour, 0.3), 2)
        p.shine("M14 48 Q24 54 30 54 Q22 62 26 68 Q14 62 14 48Z", 0.5)


def ingots(p, count):
    places = [(0, 14, 0.72), (-22, 20, 0.52), (22, 20, 0.52), (0, -6, 0.6), (-14, 4, 0.5), (14, 4, 0.5), (0, -22, 0.5)]
    if count == 4:
        p.aura(YELLOW)
    chosen = {1: places[:1], 2: places[1:4], 3: places[1:3] + places[4:6] + places[:1], 4: places[3:] + places[:3]}[count]
    for x, y, size in sorted(chosen, key=lambda place: place[1]):
        ingot(p, GOLD, x, y, size)


def bar(p, colour):
    for x, y in ((-14, 12), (14, 12), (0, -12)):
        with p.turned(0, 0.66, x, y):
            p.solid("M18 34 H64 L82 66 H2Z", colour)
            p.solid("M2 66 H82 V84 H2Z", dark(colour, 0.15))
            p.shine("M22 38 H44 L36 60 H11Z", 0.4)


def heap(p, colour, other):
    for x, y, size, turn, tone in ((30, 62, 1, 10, colour), (66, 62, 1, 70, other), (48, 40, 1, 150, colour), (48, 70, 1.1, 30, other),
                                   (20, 76, 0.7, 80, other), (76, 77, 0.7, 10, colour)):
        with p.group(f"translate({x} {y}) rotate({turn}) scale({size})"):
            p.solid("M-16 -4 L-6 -14 L10 -12 L16 4 L4 14 L-12 10Z", tone, 2.6)
            p.shine("M-12 -3 L-5 -10 L4 -9 L-4 0Z", 0.4)


def blocks(p):
    for x, y in ((8, 50), (49, 50), (28, 20)):
        p.block(x, y, 40, 30, STONE, 4)
        p.shine(f"M{x + 5} {y + 5} h28 v4 h-24 v12 h-4Z", 0.4)


def coin(p, colour, inside="hole"):
    p.ball(48, 48, 36, colour)
    p.circle(48, 48, 28, stroke=edge_of(colour), pen=2.4)
    if inside == "hole":
        p.rect(38, 38, 20, 20, 2, fill="#1a1410", stroke=edge_of(colour), pen=3)
        for x, y in ((48, 28), (48, 68), (28, 48), (68, 48)):
            p.mark(f"M{x - 4} {y} h8 M{x} {y - 4} v8", edge_of(colour), 2.6)
    if inside == "eye":
        p.path("M24 48 Q48 24 72 48 Q48 72 24 48Z", fill=PURPLE, stroke=edge_of(colour), pen=3)
        p.circle(48, 48, 9, fill=YELLOW).ellipse(48, 48, 3, 8, fill="#140c1c")
    if inside == "stairs":
        p.path("M28 64 V56 H38 V48 H48 V40 H58 V32 H68 V64Z", fill=YELLOW, stroke=edge_of(colour), pen=3)
    if inside == "swords":
        for turn in (-45, 45):
            sword(p, SILVER, GOLD, turn, 0.52)
    p.shine("M17 42 Q22 20 44 17 Q28 26 24 46Z", 0.5)


def nails(p):
    for turn, x in ((-30, -12), (8, 0), (40, 14)):
        with p.turned(turn, 0.95, x):
            p.solid("M43 26 H53 V68 L48 86 L43 68Z", BRONZE)
            p.oval(48, 22, 15, 7, light(BRONZE, 0.2))


# ---- Vessels


def bottle(p, glass, liquid, cork=WOOD, sign=None):
    p.block(40, 8, 16, 14, cork, 3)
    p.solid("M38 22 H58 V36 Q80 46 78 68 Q76 88 48 88 Q20 88 18 68 Q16 46 38 36Z", glass)
    p.path("M22 58 Q48 50 74 58 Q78 84 48 84 Q18 84 22 58Z", fill=liquid)
    p.shine("M28 50 Q36 42 42 42 Q32 52 32 68 Q24 62 28 50Z", 0.65)
    if sign:
        p.mark(sign, WHITE, 6)


def jar(p, colour, lid, label=None):
    p.solid("M24 32 H72 Q88 56 74 86 H22 Q8 56 24 32Z", colour)
    p.shine("M26 42 Q18 60 26 78 H32 Q26 58 34 42Z", 0.4)
    p.solid("M26 14 H70 L76 34 Q48 42 20 34Z", lid)
    p.mark("M22 35 Q48 43 74 35", GOLD, 4)
    if label == "wine":
        p.solid("M48 46 L64 62 L48 78 L32 62Z", RED)
        p.circle(48, 62, 5, fill=YELLOW)
    if label == "leaf":
        p.ball(48, 62, 17, PAPER, 2.4)
        p.path("M36 72 Q36 50 60 52 Q60 74 36 72Z", fill=GREEN)


def steam(p, *places):
    for x in places:
        p.mark(f"M{x} 30 Q{x - 7} 23 {x} 17 T{x} 5", "#ffffff", 4)


def bowl(p, colour, inside, fill=None):
    """fill draws what lies in it before the rim covers its foot."""
    p.oval(48, 46, 40, 15, dark(colour, 0.15))
    p.ellipse(48, 47, 34, 11, fill=inside)
    if fill:
        fill(p)
    p.solid("M8 47 Q20 60 48 60 Q76 60 88 47 Q86 78 62 84 V89 H34 V84 Q10 78 8 47Z", colour)
    p.mark("M15 63 Q30 72 48 72 T81 63", light(colour, 0.55), 3)


def soup(p, colour, broth, *pieces):
    def inside(p):
        for index, (piece, tone) in enumerate(pieces):
            piece(p, 30 + index * 17, 44 + index % 2 * 4, tone)
    steam(p, 34, 60)
    bowl(p, colour, broth, inside)


def dish(p, food, *arguments):
    """Food on a plate."""
    p.oval(48, 68, 43, 18, WHITE)
    p.ellipse(48, 66, 33, 11, fill="#c3d2d6")
    with p.turned(0, 0.76, 0, -4):
        food(p, *arguments)


def lump(p, x, y, colour):
    p.oval(x, y, 9, 7, colour, 2)


def tea_pot(p):
    steam(p, 78)
    p.mark("M22 44 Q2 44 8 60 Q12 72 26 70", edge_of(BLUE), 10).mark("M22 44 Q2 44 8 60 Q12 72 26 70", BLUE, 5)
    p.solid("M68 56 Q78 52 80 36 L90 38 Q88 66 70 74Z", BLUE)
    p.solid("M22 40 H72 Q84 64 66 84 H28 Q10 64 22 40Z", BLUE)
    p.solid("M24 40 Q48 22 70 40Z", light(BLUE, 0.2))
    p.ball(47, 27, 6, GOLD)
    p.shine("M26 50 Q22 62 30 74 Q30 60 34 50Z", 0.5)


def cup(p, colour, drink):
    p.solid("M20 34 H76 Q76 66 54 70 V78 H66 V87 H30 V78 H42 V70 Q20 66 20 34Z", colour)
    p.oval(48, 34, 28, 10, drink)
    p.shine("M26 44 Q28 56 36 62 Q32 50 34 46Z", 0.5)


# ---- Papers and cloth


def scroll(p, seal=RED):
    p.solid("M20 20 H76 V78 H20Z", PAPER)
    for y in (36, 46, 56):
        p.mark(f"M32 {y} H{64 if y < 56 else 50}", "#8d7650", 3.4)
    p.block(12, 10, 72, 14, WOOD, 7)
    p.block(12, 72, 72, 14, WOOD, 7)
    p.ball(62, 64, 10, seal)
    p.path(star(62, 64, 6), fill=YELLOW)


def book(p, colour, sign):
    with p.turned(-8):
        p.solid("M18 12 H74 V78 H18Z", colour)
        p.solid("M18 76 H78 V86 H18 Q10 81 18 76Z", PAPER)
        p.block(18, 12, 11, 66, dark(colour, 0.3), 2)
        p.path(star(52, 44, 17), fill=p.tone(GOLD), stroke=edge_of(GOLD), pen=2.6)
        for mark in range(sign):
            p.circle(40 + mark * 8, 69, 3, fill=YELLOW)


def ticket(p, colour, sign=None, *arguments):
    with p.turned(-10):
        p.solid("M6 24 H90 V40 Q80 48 90 56 V72 H6 V56 Q16 48 6 40Z", colour)
        p.mark("M17 31 H79 M17 65 H79", light(colour, 0.6), 2.6)
        if sign:
            with p.turned(0, 0.44):
                sign(p, *arguments)


def torn(p):
    with p.turned(-10):
        p.solid("M10 20 H62 L56 32 L66 42 L56 52 L64 64 L56 76 H10Z", PAPER)
        p.solid("M72 22 H88 V78 H68 L76 66 L68 54 L78 44 L68 34Z", dark(PAPER, 0.1))
        p.mark("M20 34 H46 M20 46 H50 M20 58 H42", "#8d7650", 4)


def card(p, colour, sign=None):
    p.block(18, 8, 60, 80, PAPER, 7)
    p.rect(25, 15, 46, 66, 4, fill=p.tone(colour), stroke=edge_of(colour), pen=2)
    if sign:
        sign(p)


def playing_cards(p):
    for turn, x in ((-24, -13), (0, 0), (24, 13)):
        with p.turned(turn, 0.78, x, abs(x) / 4):
            p.block(20, 8, 56, 80, GOLD, 6)
            p.rect(27, 15, 42, 66, 3, fill=light(GOLD, 0.7))
            p.path("M48 30 L62 48 L48 66 L34 48Z", fill=RED)


def talisman(p, paper, sign):
    with p.turned(8):
        p.solid("M28 6 H68 V84 L48 92 L28 84Z", paper)
        p.mark("M34 14 H62", RED, 4)
        sign(p)


def rune(p):
    p.mark("M48 22 V74 M36 32 H60 M38 44 Q60 40 58 54 Q52 62 38 58 M40 70 H56", RED, 4.5)


def footprint(p):
    p.ellipse(47, 60, 9, 15, fill=RED)
    for x, y, r in ((36, 42, 3.2), (42, 37, 3.8), (49, 35, 4), (57, 38, 4.6)):
        p.circle(x, y, r, fill=RED)


def treasure_map(p, paper="#dcb873", sign=None):
    p.solid("M8 20 L34 12 L60 20 L88 12 V74 L60 84 L34 76 L8 84Z", paper)
    p.mark("M34 13 V75 M60 21 V83", dark(paper, 0.35), 2.4)
    p.mark("M18 68 Q26 44 40 54 T66 40" if not sign else "M16 72 Q22 58 34 62", "#7b4a26", 4)
    p.mark("M66 28 L80 42 M80 28 L66 42", RED, 6)
    if sign:
        with p.turned(0, 0.52, -4, 4):
            sign(p)


def well(p):
    p.solid("M12 40 L48 12 L84 40Z", "#7a4a30", 5)
    p.stick("M22 40 V66 M74 40 V66", WOOD, 6)
    p.block(12, 62, 72, 28, STONE, 4, 5)


def boat(p):
    p.stick("M46 10 V60", WOOD, 6)
    p.solid("M52 14 Q84 30 82 54 H52Z", RED, 5)
    p.solid("M4 58 H92 Q86 86 66 88 H30 Q10 86 4 58Z", WOOD, 5)


def tomb(p):
    p.solid("M6 88 Q14 34 48 30 Q82 34 90 88Z", "#7f9a5a", 5)
    p.solid("M34 88 V58 Q34 46 48 46 Q62 46 62 58 V88Z", STONE, 5)


def bell_tower(p):
    p.stick("M20 40 V88 M76 40 V88", WOOD, 8)
    p.solid("M2 42 Q24 34 30 10 H66 Q72 34 94 42Z", "#3f6f8f", 5)
    with p.turned(0, 0.56, 0, 18):
        bell(p, GOLD)


def pouch(p, colour, sign=None, *arguments):
    p.solid("M30 32 Q6 58 16 80 Q24 90 48 90 Q72 90 80 80 Q90 58 66 32Z", colour)
    p.solid("M28 10 Q38 17 48 10 Q58 17 68 10 L64 32 H32Z", light(colour, 0.12))
    p.stick("M31 33 H65", RED, 4)
    if sign:
        with p.turned(0, 0.5, 0, 13):
            sign(p, *arguments)


def patch(p):
    p.block(14, 18, 66, 60, BLUE, 4, 5)
    p.mark("M6 34 H22 M6 58 H22 M72 34 H90 M72 58 H90 M34 10 V26 M60 10 V26 M34 70 V86 M60 70 V86", YELLOW, 6)


def bandage(p):
    p.solid("M44 66 L88 70 V86 H36Z", WHITE)
    p.ball(42, 48, 34, WHITE)
    p.circle(42, 48, 23, stroke="#a9b2b0", pen=3).circle(42, 48, 13, stroke="#a9b2b0", pen=3)
    p.path("M30 60 Q28 36 56 34 Q56 60 30 60Z", fill=GREEN)


def spool(p, thread):
    p.aura(thread)
    p.block(26, 24, 44, 48, thread, 6)
    for y in (32, 40, 48, 56, 64):
        p.mark(f"M27 {y + 3} L69 {y - 3}", dark(thread, 0.3), 2.2)
    p.block(18, 12, 60, 13, WOOD, 5)
    p.block(18, 70, 60, 13, WOOD, 5)
    p.mark("M70 58 Q90 56 84 76 Q80 88 90 90", thread, 3.5)


# ---- Chests, keys, tokens


def chest(p, body, trim):
    p.solid("M10 46 Q10 16 34 16 H62 Q86 16 86 46Z", body)
    p.block(10, 44, 76, 40, body, 4)
    for x in (18, 68):
        p.solid(f"M{x} 84 V30 Q{x} 20 {x + 5} 17 Q{x + 10} 20 {x + 10} 30 V84Z", trim, 2.4)
    p.block(9, 42, 78, 8, trim, 2)
    p.block(38, 38, 20, 22, trim, 4)
    p.circle(48, 47, 3.6, fill=edge_of(trim)).mark("M48 47 V54", edge_of(trim), 3)
    p.shine("M32 21 H62 Q66 21 68 25 H30Z", 0.35)


def key(p, colour):
    with p.turned(45, 1.05):
        p.circle(48, 22, 13, stroke=edge_of(colour), pen=13).circle(48, 22, 13, stroke=p.tone(colour), pen=7)
        p.solid("M44 36 H52 V88 H44Z", colour)
        p.solid("M52 66 H66 V74 H60 V78 H66 V86 H52Z", colour)


def gift(p, colour, ribbon):
    p.block(14, 42, 68, 44, colour, 4)
    p.block(8, 28, 80, 18, light(colour, 0.1), 4)
    p.block(41, 28, 14, 58, ribbon, 1)
    p.solid("M48 28 Q26 0 16 14 Q14 28 48 28 Q82 28 80 14 Q70 0 48 28Z", ribbon)


def pack(p):
    p.solid("M12 50 Q14 30 48 30 Q82 30 84 50 Q92 84 70 87 H26 Q4 84 12 50Z", BLUE)
    p.solid("M46 36 Q18 34 18 14 Q38 10 48 30 Q58 10 78 14 Q78 34 50 36Z", light(BLUE, 0.18))
    p.ball(48, 34, 8, light(BLUE, 0.25))
    for x, y in ((28, 56), (48, 68), (68, 56), (36, 76), (62, 78)):
        p.circle(x, y, 4, fill=WHITE, opacity=0.75)


def token(p, colour, sign):
    p.mark("M48 16 Q36 2 48 2 Q60 2 48 16", RED, 4)
    p.solid("M30 14 H66 L78 30 V74 L64 88 H32 L18 74 V30Z", colour)
    p.rect(28, 28, 40, 48, 4, stroke=edge_of(colour), pen=2.6)
    p.circle(48, 20, 3.5, fill=edge_of(colour))
    sign(p)


def house_sign(p):
    p.path("M48 34 L64 48 H60 V68 H36 V48 H32Z", fill=YELLOW, stroke=edge_of(WOOD), pen=2)


def banner(p):
    p.stick("M22 8 V90", WOOD, 5)
    p.solid("M26 12 H82 V60 L68 52 L54 66 L40 54 L26 62Z", RED)
    p.path(star(54, 34, 16), fill=p.tone(GOLD), stroke=edge_of(GOLD), pen=2.4)
    p.ball(22, 8, 5, GOLD)


def bell(p, colour, handle=False):
    if handle:
        p.stick("M48 26 V6", WOOD, 9)
    else:
        p.mark("M38 18 Q48 2 58 18", edge_of(colour), 6)
    p.ball(48, 80, 8, dark(colour, 0.2))
    p.solid("M30 34 Q32 16 48 16 Q64 16 66 34 Q68 58 80 76 Q48 86 16 76 Q28 58 30 34Z", colour)
    p.mark("M30 42 Q48 48 66 42 M24 64 Q48 72 72 64", edge_of(colour), 2.6)
    p.shine("M37 24 Q34 46 30 62 L36 64 Q40 44 44 22Z", 0.45)


def bell_piece(p):
    p.solid("M12 62 L18 30 L32 36 L44 14 L62 24 L84 20 Q82 58 88 76 L62 70 L50 84 L34 70Z", BRONZE)
    p.mark("M22 52 Q52 62 82 48 M24 44 Q52 52 82 38", edge_of(BRONZE), 2.6)
    p.path("M62 25 L78 22 Q76 34 64 36Z M18 62 L28 50 L40 66Z", fill=JADE, opacity=0.7)


def stamp(p):
    p.ball(48, 48, 38, RED)
    p.circle(48, 48, 31, stroke=PAPER, pen=3)
    with p.turned(0, 0.56):
        bell(p, GOLD)


# ---- Fire and light


def flame(p, x=48, y=48, size=1.0):
    with p.turned(0, size, x - 48, y - 48):
        p.solid("M48 4 Q80 34 76 62 Q72 90 48 90 Q22 90 20 62 Q20 46 32 34 Q34 46 42 46 Q36 24 48 4Z", ORANGE)
        p.path("M50 38 Q66 56 62 70 Q58 84 48 84 Q34 82 34 68 Q40 64 42 58 Q50 54 50 38Z", fill=YELLOW)


def torch(p):
    p.aura(ORANGE, 54, 32, 40)
    with p.turned(20):
        p.solid("M40 46 H56 L52 92 H44Z", WOOD)
        p.block(36, 42, 24, 11, IRON)
        flame(p, 48, 24, 0.46)


def lamp(p, body, heart=False):
    p.aura(YELLOW, 48, 34, 44)
    flame(p, 48, 26, 0.44)
    if heart:
        p.solid("M48 88 Q10 64 14 48 Q20 34 36 40 Q44 42 48 50 Q52 42 60 40 Q76 34 82 48 Q86 64 48 88Z", body)
        p.shine("M22 50 Q26 42 34 46 Q26 52 28 62 Q20 56 22 50Z", 0.6)
    else:
        p.solid("M16 46 H80 Q76 62 56 64 L60 80 H70 V89 H26 V80 H36 L40 64 Q20 62 16 46Z", body)
        p.shine("M24 50 H46 V54 Q30 58 24 50Z", 0.4)


def incense(p):
    for x, top in ((36, 30), (48, 22), (60, 30)):
        p.mark(f"M{x} {top} V60", "#7c3d2a", 4)
        p.circle(x, top, 4, fill=ORANGE)
        p.mark(f"M{x} {top - 6} q-7 -6 0 -11 t0 -8", "#dfe6ea", 2.6)
    p.solid("M16 54 H80 V66 Q74 80 64 80 L68 90 H58 L56 82 H40 L38 90 H28 L32 80 Q22 80 16 66Z", JADE)
    p.mark("M24 66 H72", light(JADE, 0.6), 3)


# ---- Food


def cabbage(p):
    p.solid("M48 12 Q84 10 88 46 Q88 84 48 88 Q8 84 8 46 Q12 10 48 12Z", GREEN)
    p.solid("M48 24 Q70 22 72 50 Q70 80 48 84 Q26 80 24 50 Q26 22 48 24Z", light(GREEN, 0.42), 2.4)
    p.mark("M48 82 V38 M48 68 L34 52 M48 68 L62 52 M48 54 L40 42 M48 54 L56 42", WHITE, 3.4)
    p.mark("M14 42 L24 50 M82 42 L72 50 M20 70 L30 70 M76 70 L66 70", light(GREEN, 0.5), 3)


def chilli(p, x, turn):
    with p.turned(turn, 0.95, x):
        p.solid("M36 28 Q48 20 60 28 Q66 60 40 90 Q48 62 36 28Z", RED)
        p.shine("M42 32 Q50 48 46 68 Q52 46 48 30Z", 0.55)
        p.solid("M34 30 Q34 18 46 18 L50 6 L56 8 L52 18 Q62 20 62 30 Q48 24 34 30Z", GREEN, 2.4)


def chillies(p):
    chilli(p, -16, 14)
    chilli(p, 16, -18)


def radish(p):
    with p.turned(28):
        for turn in (-28, 28, 0):
            with p.group(f"translate(48 32) rotate({turn})"):
                p.solid("M0 4 Q-12 -10 0 -30 Q12 -10 0 4Z", GREEN, 2.4)
        p.solid("M28 40 Q32 26 48 28 Q64 26 68 40 Q66 66 48 94 Q30 66 28 40Z", WHITE)
        p.mark("M32 50 H44 M54 60 H62 M40 70 H48", "#b5c3c0", 2.6)


def mushroom(p, x=0, y=0, size=1.0, cap=BRONZE):
    with p.turned(0, size, x, y):
        p.solid("M38 46 H58 Q56 70 64 86 H32 Q40 70 38 46Z", BONE)
        p.solid("M8 52 Q10 12 48 10 Q86 12 88 52 Q48 62 8 52Z", cap)
        for dot_x, dot_y, radius in ((34, 30, 6), (58, 26, 5), (68, 42, 5)):
            p.circle(dot_x, dot_y, radius, fill=light(cap, 0.65))


def mushrooms(p):
    mushroom(p, 18, 12, 0.66)
    mushroom(p, -14, 0, 0.82, "#c9704a")


def wheat(p):
    for turn in (-28, 28, -10, 10):
        with p.group(f"translate(48 90) rotate({turn})"):
            p.mark("M0 0 V-60", "#a87a24", 4)
            for y in (-46, -56, -66, -76):
                p.solid(f"M0 {y + 8} Q-13 {y + 4} -9 {y - 7} Q0 {y - 4} 0 {y + 8} Q0 {y - 4} 9 {y - 7} Q13 {y + 4} 0 {y + 8}Z", GOLD, 1.8)
    p.stick("M38 66 H58", RED, 6)


def egg(p, x, y, size=1.0, colour=BONE):
    with p.group(f"translate({x} {y}) scale({size})"):
        p.solid("M0 -28 Q20 -14 20 6 Q18 26 0 26 Q-18 26 -20 6 Q-20 -14 0 -28Z", colour)
        p.shine("M-12 0 Q-10 -12 -3 -16 Q-6 -6 -5 6 Q-12 8 -12 0Z", 0.7)


def eggs(p):
    egg(p, 48, 36)
    egg(p, 28, 58)
    egg(p, 68, 58, 1, "#e5bd8b")


def fried_egg(p, x=48, y=50, size=1.0):
    with p.group(f"translate({x} {y}) scale({size})"):
        p.solid("M-34 0 Q-38 -22 -16 -22 Q0 -32 18 -22 Q38 -20 34 2 Q38 20 14 20 Q-4 30 -18 20 Q-36 18 -34 0Z", WHITE)
        p.oval(0, -2, 14, 12, ORANGE, 2)
        p.shine("M-8 -4 Q-6 -11 2 -11 Q-4 -6 -4 0Z", 0.6)


def egg_dish(p, chilli_too):
    fried_egg(p, 34, 58, 0.9)
    fried_egg(p, 66, 64, 0.9)
    if chilli_too:
        with p.turned(60, 0.62, 2, -12):
            chillies(p)


def fish(p, colour, grilled=False):
    with p.turned(-20, 1.02):
        p.solid("M68 48 L92 26 Q84 48 92 70Z", dark(colour, 0.1))
        p.solid("M40 28 L58 14 L62 32Z M44 66 L58 78 L60 64Z", dark(colour, 0.1))
        p.solid("M4 50 Q26 20 56 30 Q72 38 78 48 Q70 62 54 68 Q24 76 4 50Z", colour)
        p.path("M12 54 Q30 70 54 64 Q66 60 72 52 Q40 62 12 54Z", fill=WHITE, opacity=0.5)
        p.circle(21, 46, 4.5, fill=WHITE).circle(20, 46, 2.4, fill="#101010")
        p.mark("M32 36 Q38 48 32 60", edge_of(colour), 2.8)
        if grilled:
            p.mark("M42 36 L48 62 M52 36 L58 60 M62 40 L66 56", "#5a2f18", 4)
        else:
            p.mark("M44 44 q5 4 0 8 M54 42 q5 4 0 8 M62 46 q4 3 0 6", edge_of(colour), 2.2)


def hot_fish(p):
    fish(p, "#b55a34", True)
    with p.turned(60, 0.6, 4, -22):
        chillies(p)


def meat(p):
    with p.turned(40):
        p.stick("M48 62 V84", BONE, 7)
        p.ball(43, 87, 5, BONE)
        p.ball(53, 87, 5, BONE)
        p.solid("M48 6 Q76 12 74 40 Q70 64 54 68 H42 Q26 64 22 40 Q20 12 48 6Z", "#b55a34")
        p.shine("M32 36 Q32 20 46 14 Q38 26 38 42Z", 0.45)
        p.mark("M46 56 Q60 54 64 42", "#7c3318", 3)


def jerky(p):
    for turn, x in ((-24, -12), (12, 12)):
        with p.turned(turn, 0.95, x):
            p.solid("M36 10 Q50 6 60 12 Q54 30 62 46 Q56 66 60 86 Q46 92 36 84 Q40 64 34 46 Q40 28 36 10Z", "#a8452f")
            p.mark("M44 16 Q48 32 43 48 Q49 66 46 82", "#e59a78", 4)


def skewers(p):
    for turn in (-22, 0, 22):
        with p.group(f"translate(48 100) rotate({turn})"):
            p.mark("M0 -4 V-94", "#e2c48c", 3.6)
            for index, y in enumerate((-86, -70, -54, -38)):
                p.block(-8, y, 16, 13, GREEN if index == 1 else "#b55a34", 4, 2.4)


def flat_bread(p, filled=False):
    if filled:
        p.solid("M8 58 Q48 78 88 58 L84 72 Q48 90 12 72Z", "#d99a4c")
        p.solid("M6 54 Q16 46 26 54 Q38 44 48 54 Q60 44 70 54 Q80 46 90 54 Q86 68 70 64 Q60 74 48 66 Q36 74 26 64 Q10 68 6 54Z", "#9c4a2c", 2.4)
        p.path("M14 56 q8 -8 14 2 M58 56 q10 -8 18 2", stroke=GREEN, pen=4)
        p.solid("M10 50 Q12 18 48 16 Q84 18 86 50 Q48 60 10 50Z", "#e8b264")
    else:
        p.oval(48, 56, 40, 26, "#cf9146")
        p.oval(48, 50, 40, 26, "#edbd72")
    for x, y in ((34, 36), (50, 30), (64, 38), (46, 44), (26, 46), (70, 48)):
        p.ellipse(x, y, 3.2, 2, fill=WHITE)


def pancake(p):
    for y in (62, 53, 44):
        p.oval(48, y, 38, 17, "#e3ad55")
    for x, y in ((30, 40), (48, 48), (62, 38), (46, 34), (68, 47)):
        p.path(f"M{x - 6} {y} q6 -7 12 0 q-6 5 -12 0Z", fill=GREEN)


def fried_cabbage(p):
    for x, y, turn in ((26, 56, -40), (70, 56, 40), (48, 62, 10), (36, 40, -15), (60, 40, 20)):
        with p.group(f"translate({x} {y}) rotate({turn})"):
            p.solid("M0 18 Q-24 10 -18 -12 Q0 -22 18 -12 Q24 10 0 18Z", light(GREEN, 0.2), 2.6)
            p.mark("M0 16 V-8 M0 6 L-9 -4 M0 6 L9 -4", WHITE, 3)


def ginseng(p):
    p.solid("M42 26 Q22 30 28 50 Q32 58 22 74 Q16 84 10 90 Q30 86 36 66 Q40 78 34 94 Q48 86 50 66 Q60 78 76 88 Q70 74 62 62 Q58 54 66 46 Q76 40 86 44 Q76 30 62 34 Q60 24 52 26Z", "#dfae6a")
    p.mark("M36 42 H48 M50 52 H60 M38 56 H46", "#97682f", 2.6)
    p.solid("M46 26 Q26 20 28 4 Q46 6 47 26 Q52 4 70 8 Q68 24 48 26Z", GREEN)


def honey_fruit(p):
    p.solid("M48 28 Q76 14 84 44 Q84 78 48 88 Q12 78 12 44 Q20 14 48 28Z", ORANGE)
    p.path("M16 42 Q22 26 44 32 Q66 22 80 42 Q76 54 70 44 Q64 66 56 50 Q46 58 40 48 Q34 70 28 50 Q20 54 16 42Z", fill=YELLOW)
    p.stick("M48 28 Q46 16 52 8", WOOD, 4)
    p.solid("M52 20 Q62 4 80 10 Q74 26 52 20Z", GREEN)


def mushroom_cake(p):
    p.solid("M12 52 H84 L78 86 H18Z", "#e8b264")
    p.mark("M28 56 L31 84 M48 56 V84 M68 56 L65 84", "#9c6428", 3)
    p.solid("M8 54 Q8 36 26 38 Q48 24 70 38 Q88 36 88 54 Q48 64 8 54Z", BONE)
    mushroom(p, 0, -22, 0.42, RED)


# ---- Living things and buildings


def feather(p, colour=WHITE):
    with p.turned(36, 1.05):
        p.solid("M48 4 Q74 26 66 58 Q62 72 50 76 Q34 72 30 56 Q26 26 48 4Z", colour)
        p.mark("M48 14 V94", "#8c9aa0", 3)
        p.mark("M48 44 L62 34 M48 56 L63 48 M48 44 L34 34 M48 56 L33 48 M48 66 L38 60", "#b8c4c8", 2.4)


def paw(p, colour):
    p.solid("M48 44 Q72 48 74 70 Q72 88 58 82 Q48 78 38 82 Q24 88 22 70 Q24 48 48 44Z", colour, 5)
    for x, y in ((14, 42), (36, 24), (60, 24), (82, 42)):
        p.oval(x, y, 9, 13, colour, 5)


def goose(p):
    p.solid("M18 30 L2 34 L18 40Z", ORANGE, 4)
    p.solid("M30 14 Q46 16 40 40 Q50 50 62 46 Q82 44 94 30 Q94 82 54 84 Q20 82 26 50 Q30 42 24 38 Q10 28 30 14Z", WHITE, 5)
    p.circle(27, 28, 4, fill="#111111")


def dress(p):
    p.solid("M34 6 L12 24 L22 42 L34 34 L20 90 H76 L62 34 L74 42 L84 24 L62 6 L48 20Z", PINK, 5)
    p.mark("M32 46 H64", RED, 8)


def treasure_bowl(p):
    ingot(p, GOLD, 0, -10, 0.8)
    p.solid("M6 46 H90 Q86 88 48 88 Q10 88 6 46Z", RED, 5)


def whistle(p):
    with p.turned(-30, 1.05):
        p.solid("M6 40 Q4 28 14 30 Q18 24 26 34 H74 Q84 24 90 34 Q94 40 88 46 Q94 54 88 60 Q80 66 74 58 H26 Q16 68 10 60 Q2 56 8 48Z", BONE)
        p.path("M34 34 H46 L42 48 H34Z", fill="#3a2c18")
        for x in (56, 66):
            p.circle(x, 45, 3.4, fill="#3a2c18")
    p.mark("M74 28 Q92 10 80 6", RED, 4)


def knot(p):
    p.mark("M48 4 V20 M42 72 V92 M54 72 V92 M48 72 V88", RED, 5)
    for turn in (0, 90, 180, 270):
        with p.group(f"translate(48 46) rotate({turn})"):
            p.path("M0 0 Q-18 -26 0 -30 Q18 -26 0 0Z", stroke=edge_of(RED), pen=10).path("M0 0 Q-18 -26 0 -30 Q18 -26 0 0Z", stroke=RED, pen=5.5)
    p.block(38, 36, 20, 20, RED)
    p.ball(48, 46, 5, GOLD, 2)


def jade(p, grade):
    colour = (light(JADE, 0.35), JADE, "#2fa06f")[grade - 1]
    if grade == 3:
        p.aura(JADE)
    if grade == 1:
        return rough(p, colour)
    p.ball(48, 48, 36, colour)
    p.circle(48, 48, 12, fill="#14211d", stroke=edge_of(colour), pen=3)
    p.circle(48, 48, 24, stroke=GOLD if grade == 3 else edge_of(colour), pen=4 if grade == 3 else 2)
    p.shine("M18 42 Q22 22 42 18 Q28 30 26 46Z", 0.6)
    return None


def powder(p, colour, glint=False):
    p.solid("M8 74 Q30 66 40 40 Q48 24 56 40 Q66 66 88 74 Q84 88 48 88 Q12 88 8 74Z", colour)
    p.shine("M34 64 Q44 50 47 36 Q50 56 42 70Z", 0.4)
    for x, y in ((24, 58), (70, 54), (18, 44), (78, 40)):
        p.circle(x, y, 3, fill=light(colour, 0.3))
    if glint:
        p.path("M62 8 Q63 21 76 22 Q63 23 62 36 Q61 23 48 22 Q61 21 62 8Z", fill=WHITE)


def packet(p):
    p.solid("M14 34 L48 14 L82 34 V80 H14Z", PAPER)
    p.solid("M14 34 L48 60 L82 34 V82 H14Z", light(PAPER, 0.3))
    p.mark("M14 80 L40 55 M82 80 L56 55", "#a5916a", 2.6)
    p.solid("M34 44 H62 V62 H34Z", RED, 2.4)
    p.mark("M41 53 H55 M48 48 V58", YELLOW, 3)


def whetstone(p):
    with p.turned(-20):
        p.solid("M10 42 L26 28 H90 L76 42Z", light(STONE, 0.25))
        p.solid("M10 42 H76 V68 H10Z", STONE)
        p.solid("M76 42 L90 28 V54 L76 68Z", dark(STONE, 0.2))
        p.mark("M26 36 H66 M34 54 H50", light(STONE, 0.6), 3)


def summit_stone(p):
    p.aura("#7fe3f5")
    p.solid("M12 84 L34 38 L48 8 L64 40 L84 84Z", "#5a8fb5")
    p.path("M48 8 L64 40 L54 36 L48 46 L42 36 L34 38Z", fill=WHITE)
    p.mark("M48 48 L40 66 L50 72 L44 84", "#b9f6ff", 4)


def logs(p):
    for x, y in ((26, 66), (66, 66), (46, 34)):
        p.solid(f"M{x} {y - 17} H{x + 14} V{y + 17} H{x}Z", dark(WOOD, 0.2))
        p.ball(x, y, 17, WOOD)
        p.ball(x, y, 12, light(WOOD, 0.5), 1.6)
        p.circle(x, y, 6, stroke=WOOD, pen=2.4)


def building(p, stage, roof, wall, sign):
    """A building that grows a floor with each stage."""
    if stage < 3:
        with p.turned(0, 1.16 if stage == 1 else 1.08, 0, -14 if stage == 1 else -8):
            return storeys(p, stage, roof, wall, sign)
    return storeys(p, stage, roof, wall, sign)


def storeys(p, stage, roof, wall, sign):
    for floor in range(stage):
        half, foot = 36 - floor * 8, 88 - floor * 22
        p.block(48 - half, foot - 20, 2 * half, 20, wall, 1)
        if floor:
            for x in (40, 56):
                p.rect(x - 3, foot - 15, 6, 9, 1, fill=YELLOW)
        p.solid(f"M{48 - half - 8} {foot - 16} Q{48 - half + 4} {foot - 22} {48 - half + 7} {foot - 32} H{48 + half - 7} "
                f"Q{48 + half - 4} {foot - 22} {48 + half + 8} {foot - 16}Z", roof)
    p.rect(41, 74, 14, 14, 2, fill="#2a1810")
    for x in (24, 72):
        sign(p, x, 78)


def red_lantern(p, x, y):
    p.oval(x, y, 6, 7, RED, 1.8)
    p.circle(x, y, 2.5, fill=YELLOW)


def target(p, x, y):
    p.ball(x, y, 7, WHITE, 2)
    p.circle(x, y, 3.4, fill=RED)


def nest(p, figure):
    """A nest with a small creature that looks out of it."""
    left, top, wide = figure.face
    size = 70 / wide
    figure.stand_on(p, 48 - (left + wide / 2) * size, 3 - top * size, size, without=(*figure.unseen, "tail", "fl", "fr", "hl", "hr"))
    p.solid("M6 56 Q48 74 90 56 Q88 88 48 90 Q8 88 6 56Z", WOOD)
    p.mark("M12 66 Q40 80 84 66 M16 76 Q48 70 80 78 M30 64 L52 84 M66 64 L46 86 M18 62 L30 82", light(WOOD, 0.45), 3)


# ---- People: any figure of cast.py or beasts.py


def portrait_card(p, figure, ground):
    """The figure's head on a card; the card's foot hides where the body ends."""
    left, top, wide = figure.face
    size = 52 / wide
    p.block(11, 3, 74, 90, GOLD, 7)
    p.rect(18, 10, 60, 74, 4, fill=p.tone(ground))
    figure.stand_on(p, 48 - (left + wide / 2) * size, 16 - top * size, size, without=BELOW_THE_CHEST)
    p.block(13, 76, 70, 17, GOLD, 5)
    p.path(star(48, 84, 7), fill=p.tone(RED), stroke=edge_of(RED), pen=2)


def locket(p, figure, ground):
    """The figure's head in a round of jade on a red cord: a keepsake."""
    left, top, wide = figure.face
    size = 50 / wide
    p.mark("M30 16 Q48 -6 66 16", edge_of(RED), 8).mark("M30 16 Q48 -6 66 16", RED, 4)
    p.ball(48, 52, 41, JADE)
    p.circle(48, 52, 32, fill=p.tone(ground), stroke=edge_of(JADE), pen=3)
    figure.stand_on(p, 48 - (left + wide / 2) * size, 24 - top * size, size, without=(*BELOW_THE_CHEST, "body", "hair"))
    p.path("M19 62 Q28 84 48 84 Q68 84 77 62", stroke=light(JADE, 0.3), pen=6)


def tuft(p, figure, colour):
    """Down that a small creature has left, tied up."""
    for turn in (-58, 58, -34, 34, -12, 12):
        with p.group(f"translate(48 78) rotate({turn})"):
            p.solid("M0 0 Q-17 -30 -4 -66 Q2 -56 8 -62 Q16 -28 0 0Z", colour, 2.6)
    p.stick("M34 72 Q48 80 62 72", RED, 6)
    left, top, wide = figure.face
    size = 34 / wide
    p.ball(72, 72, 20, GOLD, 3).circle(72, 72, 15, fill="#24394b")
    figure.stand_on(p, 72 - (left + wide / 2) * size, 56 - top * size, size, without=(*figure.unseen, "tail", "fl", "fr", "hl", "hr", "wing_b", "wing_f"))


BELOW_THE_CHEST = ("weapon", "item", "skirt", "leg_f", "leg_b", "arm_f", "arm_b", "fore_f", "fore_b", "cloak")
