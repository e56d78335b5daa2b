"""Whole screens of the world, as wide as the widest phone: 100 pixels are a step of the figures, who stand on y = 544."""
import random

from harbour import fog
from icon import *  # noqa: F403
from svg import dark, light, mix
from things import *  # noqa: F403
from town import CLAY_ROOF, SLATE_ROOF, STRAW, TIMBER, WARM, cottage, hanging, roof, tree, wall, window

FOLDER = "."
PICTURES = {}
WIDTH, HEIGHT, GROUND = 1760, 768, 544
MORE = 160  # extra height above and below, which tablets show


def scene(path):
    p = PICTURES[path] = Icon(WIDTH, HEIGHT)
    return p


def tall_scene(path, draw):
    """Draws a scene with more room above and below than others have."""
    p = PICTURES[path] = Icon(WIDTH, HEIGHT + 2 * MORE)
    with p.group(f"translate(0 {MORE})"):
        draw(p)


def lit(p, x, y, radius, colour, strength=0.7):
    p.circle(x, y, radius, fill=p.glow(x, y, radius, (colour, strength), (colour, strength / 3), (colour, 0)))


def peaks(p, dice, base, height, colour, foot, aside=0):
    x = -20 - aside
    path = f"M{x} {base + 40}"
    while x < WIDTH + aside + 160:
        path += f" L{x} {base - height * dice.uniform(0.25, 1):.0f}"
        x += dice.randint(70, 190)
    p.path(f"{path} V{base + 60}Z", fill=p.down(colour, foot, top=base - height, bottom=base + 50))


def login():
    """Night over the town; under the lake the bell still shines."""
    dice = random.Random(5)
    p = scene("scenes/Login/login_night")
    p.rect(0, 0, WIDTH, 430, fill=p.down("#071226", "#12294a", "#2b4a6b", bottom=430))
    for _ in range(160):
        p.circle(dice.randint(0, WIDTH), dice.randint(0, 260), dice.choice((0.9, 1.3, 2)), fill="#f2f0dc", opacity=dice.uniform(0.25, 0.95))
    lit(p, 1330, 120, 190, "#dfe9ff", 0.6)
    p.circle(1330, 120, 46, fill="#f7f5e6").circle(1314, 112, 8, fill="#dcd9c6").circle(1344, 134, 11, fill="#dfdcca")
    peaks(p, dice, 360, 210, "#2a466a", "#4a6a86")
    peaks(p, dice, 410, 130, "#1c3552", "#36566f")
    fog(p, 880, 400, 1000, 60, 0.4)
    for x, size, colour in ((40, 0.9, SLATE_ROOF), (170, 0.75, CLAY_ROOF), (300, 0.95, SLATE_ROOF), (452, 0.7, STRAW), (1310, 0.75, CLAY_ROOF), (1440, 0.95, SLATE_ROOF), (1600, 0.85, CLAY_ROOF), (1722, 0.8, SLATE_ROOF)):
        cottage(p, x, 436, size, dark(colour, 0.35))
    p.rect(0, 300, WIDTH, 140, fill=p.down(("#0b1a33", 0), ("#0b1a33", 0.42), top=300, bottom=440))
    for x in (40, 170, 300, 452, 1310, 1440, 1600, 1722):
        lit(p, x - 22, 396, 40, WARM, 0.6)
    p.rect(0, 432, WIDTH, HEIGHT - 432, fill=p.down("#2a4a66", "#143049", "#071523", top=432, bottom=HEIGHT))
    for x in (40, 170, 300, 452, 1310, 1440, 1600, 1722):
        for step in range(5):
            p.path(f"M{x - 36 + dice.randint(-6, 6)} {448 + step * 15} h{dice.randint(22, 40)}", stroke=WARM, pen=3, opacity=0.5 - step * 0.08)
    lit(p, 880, 610, 300, "#7fe0d0", 0.5)
    with p.group("translate(880 600) scale(1 0.92)"):
        p.path("M-30 -96 Q0 -112 30 -96 Q78 -80 84 0 Q86 54 118 82 Q0 122 -118 82 Q-86 54 -84 0 Q-78 -80 -30 -96Z", fill=p.tone("#b98d4c"), stroke="#1a3a44", pen=5, opacity=0.72)
        p.path("M-74 -34 Q0 -54 74 -34 M-100 66 Q0 100 100 66", stroke="#f0d59a", pen=5, opacity=0.5)
        p.path("M-20 -10 Q0 -34 20 -10 Q30 18 0 36 Q-30 18 -20 -10Z", stroke="#f0d59a", pen=4, opacity=0.45)
    p.rect(0, 500, WIDTH, 268, fill=p.down(("#0f2c42", 0.1), ("#0a2236", 0.5), top=500, bottom=HEIGHT))
    for _ in range(130):
        y = dice.randint(446, 760)
        long = (y - 420) / 5
        x = dice.randint(0, WIDTH)
        p.path(f"M{x} {y} q{long / 2:.0f} -4 {long:.0f} 0", stroke="#a8d5dd", pen=2, opacity=dice.uniform(0.1, 0.45))
    for x in (0, 1560):
        p.block(x, 700, 200, 16, dark(TIMBER, 0.4), 3)
        for post in (18, 92, 166):
            p.block(x + post, 700, 14, 68, dark(TIMBER, 0.5), 2)
    hanging(p, 208, 640, 0.4)
    p.stick("M208 700 V628", dark(TIMBER, 0.4), 5)


def battlefield(path, draw, dice):
    """Draws more of a battlefield than a screen shows: the camera turns."""
    aside, more = 120, 180
    p = PICTURES[path] = Icon(WIDTH + 2 * aside, HEIGHT + 2 * more)
    with p.group(f"translate({aside} {more})"):
        draw(p, dice, aside, more)


def arena():
    """A stage on the market place; everybody has come."""
    battlefield("scenes/Arena/arena", market, random.Random(9))


def market(p, dice, aside, more):
    left, right, wide = -aside, WIDTH + aside, WIDTH + 2 * aside
    p.rect(left, -more, wide, 480 + more, fill=p.down("#3f5f86", "#d88a5c", "#f4c98a", bottom=470))
    lit(p, 880, 330, 460, "#fff0c0", 0.75)
    peaks(p, dice, 330, 170, "#7d7f9a", "#c99a84", aside)
    for x in (-110, 110, 330, 1430, 1650, 1870):
        wall(p, x - 90, 440, 180, 100, "#c9a584", 3)
        for pane in (-66, -14, 38):
            window(p, x + pane, 362, 28, 34)
        roof(p, x - 98, 344, 196, 72, CLAY_ROOF if x % 4 else SLATE_ROOF, 26)
    for row, (y, tone) in enumerate(((424, 0.25), (448, 0.1), (474, -0.1))):
        for x in range(left - 10 + row * 17, right + 20, 46):
            coat = mix(dice.choice((RED, BLUE, GREEN, PURPLE, ORANGE, CLOTH)), "#3a2a38", 0.45 + row * 0.05)
            lift = dice.randint(-8, 6)
            p.path(f"M{x - 21} {y + 52} Q{x - 21} {y + 12 + lift} {x} {y + 10 + lift} Q{x + 21} {y + 12 + lift} {x + 21} {y + 52}Z", fill=coat)
            p.circle(x, y + lift, 13, fill=mix(SKIN, "#5a3f44", 0.35))
            p.path(f"M{x - 14} {y + lift} Q{x - 13} {y - 17 + lift} {x} {y - 16 + lift} Q{x + 13} {y - 17 + lift} {x + 14} {y + lift} Q{x} {y - 9 + lift} {x - 14} {y + lift}Z", fill="#30262e")
    p.rect(left, 494, wide, 274 + more, fill=p.down("#d29a62", "#9a6640", "#5e3a26", top=494, bottom=HEIGHT))
    for y, below in ((494, 532), (532, 582), (582, 650), (650, 746), (746, HEIGHT + more)):
        p.line((left, y), (right, y), stroke="#5e3a26", pen=3)
        for x in range(y % 90 - 190, right, 190):
            p.line((x, y), (x, below), stroke="#5e3a26", pen=2.4)
    p.ellipse(880, 566, 470, 34, stroke="#f4dca8", pen=6, opacity=0.55)
    p.path("M858 566 h44 M880 552 v28", stroke="#f4dca8", pen=5, opacity=0.55)
    for side, x in ((1, 252), (-1, 1508)):
        p.stick(f"M{x} 530 V130", TIMBER, 15)
        p.solid(f"M{x + side * 8} 150 H{x + side * 118} L{x + side * 96} 204 L{x + side * 118} 262 H{x + side * 8}Z", RED if side > 0 else BLUE, 4)
        p.path(star(x + side * 56, 206, 24), fill=GOLD)
        p.solid(f"M{x + side * 110 - 44} 530 L{x + side * 110 - 30} 506 H{x + side * 110 + 30} L{x + side * 110 + 44} 530Z", TIMBER, 3)
        p.ball(x + side * 110, 462, 47, RED, 4)
        p.circle(x + side * 110, 462, 34, fill="#f2e2b8", stroke=edge_of(RED), pen=3)
    for x in range(330, 1460, 113):
        sag = 46 - abs(x - 880) / 14
        hanging(p, x, 80 + sag)
    p.path("M252 132 Q880 60 1508 132", stroke="#3a2a20", pen=4)


def farm():
    """Taller than a screen: plots lie before the river, and who is there walks below them."""
    dice = random.Random(4)
    p = PICTURES["scenes/Farm/fields"] = Icon(WIDTH, HEIGHT + 2 * MORE)
    p.rect(0, 0, WIDTH, 520, fill=p.down("#6aa5c4", "#9fc8d4", "#cfe3da", "#f3e6c0", bottom=460))
    lit(p, 420, 250, 240, "#fff6d0", 0.9)
    p.circle(420, 250, 44, fill="#fffbe6")
    for x, y, size in ((760, 230, 1.2), (1240, 270, 1), (1560, 200, 1.4), (130, 200, 0.9), (980, 90, 1.1)):
        for dx, dy, radius in ((-46, 8, 24), (-14, -8, 34), (24, -2, 30), (54, 10, 20)):
            p.circle(x + dx * size, y + dy * size, radius * size, fill="#ffffff", opacity=0.75)
    with p.group(f"translate(0 {MORE - 108})"):
        country(p, dice)


def country(p, dice):
    peaks(p, dice, 340, 170, "#8fb5b0", "#c5d8b8")
    p.path("M0 352 Q300 296 700 334 T1760 310 V470 H0Z", fill=p.down("#9cc070", "#7aa256", top=300, bottom=470))
    for x in range(40, WIDTH, 150):
        if not 560 < x < 820:
            tree(p, x + dice.randint(-30, 30), 366 + dice.randint(0, 20), dice.uniform(0.8, 1.2), dice.choice(("#5d8a4c", "#6f9a55", "#d9a04a")))
    for index, x in enumerate((560, 980, 1400)):
        cottage(p, x + 60, 398, (1.5, 1, 1.15)[index], (STRAW, CLAY_ROOF, STRAW)[index])
    p.rect(0, 420, WIDTH, 70, fill="#a9bf62")
    p.path("M0 434 Q400 396 900 430 T1760 412 V470 Q1300 490 880 468 T0 486Z", fill=p.down("#a8dbe0", "#5fa3b5", top=410, bottom=480), stroke="#8a7a50", pen=5)
    for _ in range(30):
        x, y = dice.randint(0, WIDTH), dice.randint(434, 462)
        p.path(f"M{x} {y} q12 -4 24 0 t24 0", stroke="#e8f8f8", pen=2.2, opacity=0.7)
    p.rect(0, 474, WIDTH, 600, fill=p.down("#a9bf62", "#8fa850", "#6a8440", top=474, bottom=HEIGHT))
    p.path("M0 660 Q500 636 900 654 T1760 646 V736 Q1300 750 880 738 T0 748Z", fill="#dcc495", stroke="#b99a68", pen=5)
    for _ in range(260):
        x, y = dice.randint(0, WIDTH), dice.choice((dice.randint(492, 630), dice.randint(758, 980)))
        p.path(f"M{x} {y} q-3 -9 -7 -11 M{x} {y} q1 -10 0 -14 M{x} {y} q3 -8 7 -10", stroke=mix("#4f7238", "#d5d47a", dice.random()), pen=2.4)
    for x in range(-10, WIDTH, 92):
        p.stick(f"M{x} 520 V480", TIMBER, 5)
    p.stick(f"M0 494 H{WIDTH}", TIMBER, 4)


def wilds():
    battlefield("scenes/SearchMap/wilds", meadow, random.Random(21))
    from_above(scene("ui/DiscoveryMinMap/wilds"))


def meadow(p, dice, aside, more):
    """Where two parties meet out there: grass, old stones, and the forest behind them."""
    left, right, wide = -aside, WIDTH + aside, WIDTH + 2 * aside
    p.rect(left, -more, wide, 480 + more, fill=p.down("#5f93b5", "#a5c9cf", "#f0e4bd", top=-more, bottom=440))
    lit(p, 1240, 250, 300, "#fff6d0", 0.8)
    for x, y, size in ((60, 60, 1.3), (560, 20, 1), (1010, 90, 1.2), (1600, 40, 1.5)):
        for dx, dy, radius in ((-46, 8, 24), (-14, -8, 34), (24, -2, 30), (54, 10, 20)):
            p.circle(x + dx * size, y + dy * size, radius * size, fill="#ffffff", opacity=0.6)
    peaks(p, dice, 350, 190, "#86a9ad", "#c2d3bd", aside)
    p.path(f"M{left} 396 Q340 330 760 372 T{right} 350 V480 H{left}Z", fill=p.down("#93b57e", "#7f9f62", top=340, bottom=480))
    leaves = ("#4f7a45", "#5d8a4c", "#6f9a55", "#c9963f")
    for x in range(left, right, 62):
        tree(p, x + dice.randint(-20, 20), 446 + dice.randint(-6, 6), dice.uniform(1.5, 1.9), mix(dice.choice(leaves), "#a5c0a0", 0.45))
    p.rect(left, 466, wide, HEIGHT - 466 + more, fill=p.down("#8fab5c", "#a3b962", "#7f9c4c", "#4f6c34", top=466, bottom=HEIGHT + more))
    for x in (*range(left + 30, 580, 128), *range(1220, right, 128)):
        tree(p, x + dice.randint(-20, 20), 490 + dice.randint(-10, 8), dice.uniform(2.5, 3.3), dice.choice(leaves))
    for x, y, radius in ((360, 506, 34), (414, 512, 22), (1370, 504, 40), (1440, 514, 24), (150, 690, 38), (1590, 700, 46)):
        p.ellipse(x, y + radius * 0.5, radius * 1.25, radius * 0.22, fill="#2f3a20", opacity=0.35)
        p.solid(f"M{x - radius} {y + radius * .5:.0f} L{x - radius * .6:.0f} {y - radius * .6:.0f} L{x + radius * .2:.0f} {y - radius} L{x + radius} {y + radius * .5:.0f}Z", STONE, 3)
    p.ellipse(880, 566, 620, 40, fill="#c9bb84", opacity=0.4)
    for _ in range(420):
        x, y = dice.randint(left, right), int(490 + (HEIGHT + more - 490) * dice.random() ** 1.4)
        size = 0.7 + (y - 490) / 300
        p.path(f"M{x} {y} q{-3 * size:.1f} {-9 * size:.1f} {-7 * size:.1f} {-11 * size:.1f} M{x} {y} q{size:.1f} {-10 * size:.1f} 0 {-14 * size:.1f} M{x} {y} q{3 * size:.1f} {-8 * size:.1f} {7 * size:.1f} {-10 * size:.1f}",
               stroke=mix("#4f7238", "#d5d47a", dice.random()), pen=2.4)
        if dice.random() < 0.12:
            p.circle(x + 12, y - 8, 3.4 * size, fill=dice.choice(("#f7f0d8", "#f0c85a", "#d98aa8")))


def from_above(p):
    """The country: forests, a river and old stones."""
    dice = random.Random(12)
    p.rect(0, 0, WIDTH, HEIGHT, fill=p.down("#8ca866", "#7d9a5c", bottom=HEIGHT))
    for _ in range(60):
        p.ellipse(dice.randint(0, WIDTH), dice.randint(0, HEIGHT), dice.randint(60, 190), dice.randint(26, 70), fill=dice.choice(("#9ab472", "#6f8d52", "#a8b874")), opacity=0.45)
    for pen, colour in ((76, "#5d7a46"), (62, "#4f9aad"), (44, "#6fb8c6")):
        p.path("M-40 180 Q320 120 520 300 T1020 420 T1800 330", stroke=colour, pen=pen)
    for pen, colour in ((40, "#a98a58"), (30, "#dcc495")):
        p.path("M220 960 L300 800 Q420 560 720 560 T1240 220 T1560 -200", stroke=colour, pen=pen)
    with p.group("translate(1086 407) rotate(-43)"):  # the bridge where the road meets the river
        p.block(-60, -23, 120, 46, TIMBER, 6, 4)
    for _ in range(110):
        x, y = dice.randint(20, WIDTH - 20), dice.randint(30, HEIGHT - 10)
        if (x // 180 + y // 150) % 3 == 0:
            tree(p, x, y, dice.uniform(0.45, 0.75), dice.choice(("#4f7a45", "#5d8a4c", "#6f9a55", "#d9a04a")))
    for x, y, radius in ((180, 560, 30), (222, 580, 22), (1450, 560, 36), (1500, 590, 24), (1090, 90, 26)):
        p.solid(f"M{x - radius} {y + radius * .5:.0f} L{x - radius * .6:.0f} {y - radius * .6:.0f} L{x + radius * .2:.0f} {y - radius} L{x + radius} {y + radius * .5:.0f}Z", STONE, 3)


def depths():
    p = scene("scenes/Maze/depths")
    p.rect(0, 0, WIDTH, HEIGHT, fill=p.glow(880, 400, 900, "#1a2733", "#0a1118", "#04070a"))


def camp():
    tall_scene("misc/PveCampRoot/camp", fireside)


def fireside(p):
    """The party's fire between two marches."""
    dice = random.Random(2)
    p.rect(0, -MORE, WIDTH, HEIGHT + 2 * MORE, fill=p.down("#0d1620", "#1f2c38", "#2a2a2c", bottom=HEIGHT))
    p.path("M0 -160 H1760 V190 Q1500 120 1320 170 Q1120 70 880 110 Q600 60 420 170 Q240 110 0 200Z", fill=p.down("#2c3944", "#161f28", bottom=200))
    lit(p, 880, 480, 620, "#ffb35a", 0.55)
    for x, flip in ((270, 1), (1490, -1)):
        p.solid(f"M{x - 170} 520 L{x} 250 L{x + 170} 520Z", "#9a7a52", 4)
        p.solid(f"M{x + 20 * flip} 300 L{x + 92 * flip} 520 H{x - 30 * flip}Z", "#3a2a20", 3)
        p.stick(f"M{x} 258 V226", TIMBER, 6)
    p.rect(0, 512, WIDTH, 256 + MORE, fill=p.down("#5a5048", "#3a342f", "#1a1816", top=512, bottom=HEIGHT))
    lit(p, 880, 560, 420, "#ffb35a", 0.5)
    for _ in range(60):
        x, y = dice.randint(0, WIDTH), dice.randint(530, 750)
        p.ellipse(x, y, dice.randint(8, 20), dice.randint(4, 8), fill=dice.choice(("#6a5f55", "#4a423c")), opacity=0.7)
    for x in range(800, 970, 32):
        p.ball(x, 566 + (x % 3) * 3, 17, STONE, 3)
    with p.place(810, 470, 1.45):
        logs(p)
    with p.place(800, 372, 1.7):
        flame(p)
    p.stick("M742 560 L800 380 M1018 560 L960 380 M786 396 H974", TIMBER, 6)


def sealed():
    tall_scene("misc/SealedRoot/sealed", below_the_lake)


def below_the_lake(p):
    """A place below the lake where something was locked away."""
    dice = random.Random(31)
    p.rect(0, -MORE, WIDTH, HEIGHT + 2 * MORE, fill=p.down("#060b16", "#14233a", "#1d3346", bottom=HEIGHT))
    lit(p, 880, 300, 520, "#7fe0d0", 0.5)
    for radius, pen in ((214, 9), (176, 4), (92, 5)):
        p.circle(880, 290, radius, fill="none", stroke="#8fe6d6", pen=pen, opacity=0.7)
    for turn in range(0, 360, 45):
        with p.group(f"rotate({turn} 880 290)"):
            p.path("M880 76 V112 M862 96 h36 M866 120 h28", stroke="#d8fff4", pen=6, opacity=0.8)
    p.path("M880 198 L960 336 H800Z M880 382 L800 244 H960Z", stroke="#8fe6d6", pen=5, opacity=0.7)
    for x in (90, 330, 1430, 1670):
        p.block(x - 44, -MORE, 88, 520 + MORE, "#31465a", 4)
        p.block(x - 62, 486, 124, 40, "#3c5367", 4)
        p.stick(f"M{x} 210 L880 {250 + abs(x - 880) // 20}", dark(STONE, 0.45), 7)
    p.rect(0, 512, WIDTH, 256 + MORE, fill=p.down("#3a5064", "#22384a", "#0c1722", top=512, bottom=HEIGHT))
    lit(p, 880, 560, 460, "#7fe0d0", 0.35)
    for _ in range(46):
        x, y = dice.randint(0, WIDTH), dice.randint(530, 756)
        p.path(f"M{x} {y} l{dice.randint(20, 60)} {dice.randint(-5, 5)}", stroke="#0c1722", pen=3, opacity=0.6)


for draw in (login, arena, farm, wilds, depths, camp, sealed):
    draw()

p = PICTURES["farm/FarmResData/soil"] = Icon(240, 150, pivot=[0.5, 0.2])
p.path("M30 34 H210 L236 138 H4Z", fill=p.down("#a2744c", "#7a5232", top=34, bottom=138), stroke="#3f2a1a", pen=4)
for row in range(4):
    y, side = 48 + row * 25, 26 - row * 6
    p.path(f"M{side} {y + 10} Q120 {y - 2} {240 - side} {y + 10}", stroke="#6a4529", pen=8).path(f"M{side} {y + 6} Q120 {y - 6} {240 - side} {y + 6}", stroke="#a87a50", pen=3)
p = PICTURES["farm/FarmResData/closed"] = Icon(240, 190, pivot=[0.5, 0.16])
p.path("M30 74 H210 L236 178 H4Z", fill=p.down("#9db35c", "#7f9a4a", top=74, bottom=178), stroke="#3c4a24", pen=4)
for x, y, size in ((50, 130, 1.1), (110, 112, 0.9), (178, 140, 1.2), (96, 160, 1)):
    p.path(f"M{x - 22 * size:.0f} {y + 10} L{x - 12 * size:.0f} {y - 14 * size:.0f} L{x + 8 * size:.0f} {y - 18 * size:.0f} L{x + 22 * size:.0f} {y + 10}Z",
           fill=p.down(light(STONE, 0.25), STONE, top=y - 20, bottom=y + 10), stroke=edge_of(STONE), pen=2.6)
p.stick("M120 150 V50", WOOD, 8)
p.block(68, 20, 104, 48, light(WOOD, 0.15), 4, 3.4)
with p.place(98, 22, 0.46):
    key(p, GOLD)
for name, thing in (("water", None), ("gain", None)):
    p = PICTURES[f"farm/FarmResData/{name}"] = Icon(110, 110)
    p.ball(55, 55, 50, "#e9dfc6", 4)
    if name == "water":
        p.solid("M55 18 Q84 54 78 70 Q72 88 55 88 Q38 88 32 70 Q26 54 55 18Z", BLUE, 3.2)
    else:
        with p.place(7, 7, 1):
            knife(p)
for name, colours in (("bar_plant_bg", ("#1c2a1c", "#33452b")), ("bar_plant", ("#d8f08a", "#7fbf45"))):
    p = PICTURES[f"atlas/farmaltas/{name}"] = Icon(36, 14, border=6)
    p.rect(1, 1, 34, 12, 5, fill=p.down(*colours), stroke="#101810" if "bg" in name else None, pen=2)


def closeup():
    """Darkness and lines of speed behind those who are seen from near."""
    dice = random.Random(8)
    p = PICTURES["misc/FightingRoot/closeup"] = Icon(960, 480)
    p.pixelsPerUnit = 50
    p.rect(0, 0, 960, 480, fill=p.glow(480, 250, 540, ("#0a1420", 0.35), ("#0a1420", 0.6), ("#05090f", 0.9)))
    for turn in range(0, 360, 5):
        near, wide = dice.randint(210, 300), dice.uniform(0.5, 1.5)
        with p.group(f"translate(480 250) rotate({turn + dice.uniform(-2, 2):.1f})"):
            p.path(f"M{near} 0 L640 {-wide * 7:.1f} V{wide * 7:.1f}Z", fill="#cfe6f2", opacity=round(dice.uniform(0.05, 0.2), 2))


closeup()
