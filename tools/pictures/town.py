"""雁回镇, as the player stands before it: the land, thirteen buildings, and the evening that falls over it."""
import random

from cast import FIGURES
from harbour import fog
from icon import *  # noqa: F403
from svg import dark, light, mix
from things import *  # noqa: F403

FOLDER = "house"
PICTURES = {}
SLATE_ROOF, CLAY_ROOF, STRAW = "#3f5566", "#9a4f38", "#c79a52"
PLASTER, TIMBER, WARM = "#e3d2ad", "#7a4e2e", "#ffd27a"


# ---- What buildings are made of; y is the ground, or the line the roof lies on

def roof(p, x, y, width, height, colour=SLATE_ROOF, eave=24):
    left, right, top = x - eave, x + width + eave, y - height
    a, b = x + width * 0.17, x + width * 0.83
    p.path(f"M{left} {y - 12} Q{x + width * .07} {y - 6} {a} {top} H{b} Q{x + width * .93} {y - 6} {right} {y - 12} "
           f"Q{right - 8} {y + 9} {right - 26} {y + 9} H{left + 26} Q{left + 8} {y + 9} {left} {y - 12}Z",
           fill=p.down(light(colour, 0.3), colour, dark(colour, 0.35), top=top, bottom=y + 9), stroke=edge_of(colour), pen=3)
    count = max(int(width / 17), 4)
    for index in range(1, count):
        part = index / count
        x0, x1 = a + (b - a) * part, left + 26 + (right - left - 52) * part
        p.path(f"M{x0:.0f} {top + 4} Q{(x0 + x1) / 2:.0f} {y - height * .35:.0f} {x1:.0f} {y + 5}", stroke=dark(colour, 0.5), pen=1.6, opacity=0.55)
    p.block(a - 8, top - 7, b - a + 16, 10, dark(colour, 0.25), 4)
    for end, turn in ((a - 8, -1), (b + 8, 1)):
        p.solid(f"M{end} {top + 3} L{end + 5 * turn} {top - 17} L{end - 9 * turn} {top - 5}Z", dark(colour, 0.2), 2.4)


def wall(p, x, y, width, height, colour=PLASTER, beams=3):
    p.rect(x, y - height, width, height, 2, fill=p.down(light(colour, 0.12), colour, dark(colour, 0.22), top=y - height, bottom=y), stroke=edge_of(TIMBER), pen=3)
    for index in range(beams + 1):
        p.block(round(x - 4 + (width - 1) * index / beams), y - height, 9, height, TIMBER, 1, 2)
    p.block(x - 5, y - height - 2, width + 10, 9, TIMBER, 2, 2)


def window(p, x, y, width=26, height=30):
    p.rect(x, y, width, height, 2, fill=p.glow(x + width / 2, y + height / 2, width, "#fff0c0", WARM, "#c9803a"), stroke=edge_of(TIMBER), pen=3)
    p.line((x + width / 2, y), (x + width / 2, y + height), stroke=edge_of(TIMBER), pen=2)
    p.line((x, y + height / 2), (x + width, y + height / 2), stroke=edge_of(TIMBER), pen=2)


def door(p, x, y, width=38, height=54, colour="#5b3520"):
    p.rect(x, y - height, width, height, 3, fill=p.down(light(colour, 0.15), dark(colour, 0.3), top=y - height, bottom=y), stroke=edge_of(colour), pen=3)
    p.line((x + width / 2, y - height), (x + width / 2, y), stroke=edge_of(colour), pen=2)
    for side in (-5, 5):
        p.circle(x + width / 2 + side, y - height / 2, 2, fill=GOLD)


def hanging(p, x, y, size=0.34, colour=RED):
    """A lantern on its cord, with its light around it."""
    p.circle(x, y + 16, 34, fill=p.glow(x, y + 16, 34, (WARM, 0.55), (WARM, 0.18), (WARM, 0)))
    p.line((x, y - 8), (x, y + 4), stroke=INK, pen=2)
    p.oval(x, y + 16, 12, 13, colour, 2.4)
    p.block(x - 6, y + 1, 12, 5, GOLD, 1, 1.8).block(x - 6, y + 27, 12, 5, GOLD, 1, 1.8)
    p.line((x, y + 32), (x, y + 40), stroke=GOLD, pen=2)


def signboard(p, x, y, thing, *arguments, size=0.36):
    width = 96 * size + 12
    p.line((x - width / 3, y - 12), (x - width / 3, y), stroke=INK, pen=2).line((x + width / 3, y - 12), (x + width / 3, y), stroke=INK, pen=2)
    p.block(x - width / 2, y, width, width, TIMBER, 6)
    with p.place(x - 48 * size, y + 6, size):
        thing(p, *arguments)


def step(p, x, y, width):
    p.block(x, y - 6, width, 12, STONE, 3, 2.4).block(x + 8, y - 14, width - 16, 10, light(STONE, 0.12), 3, 2.4)


def smoke(p, x, y):
    for index, radius in enumerate((9, 13, 18, 24)):
        p.circle(x + index * 9, y - index * 24, radius, fill="#e7ecec", opacity=0.42 - index * 0.09)


def place(name, width, height):
    """Begins the picture of one building, which stands on the picture's lower edge."""
    p = PICTURES[name] = Icon(width, height, pivot=[0.5, 0])
    p.ellipse(width / 2, height - 14, width * 0.46, 13, fill="#142028", opacity=0.35)
    return p


# ---- The thirteen buildings

def forge(p):
    smoke(p, 226, 62)
    p.block(206, 60, 36, 80, "#6d6f74", 3)
    wall(p, 44, 250, 212, 92, "#b99b7a", 3)
    p.rect(62, 182, 92, 66, 4, fill=p.glow(108, 232, 72, "#ffe08a", "#f28a2e", "#5e2413"), stroke=edge_of(TIMBER), pen=3)
    door(p, 192, 250, 42, 60)
    roof(p, 36, 160, 228, 78, "#5b6470")
    with p.place(66, 196, 0.62):
        p.solid("M10 40 H86 Q84 58 62 60 V72 L74 86 H24 L36 72 V60 Q16 56 10 40Z", INK)
    signboard(p, 174, 176, hammer, IRON)
    step(p, 176, 254, 74)


def tavern(p):
    wall(p, 46, 322, 252, 96, PLASTER, 4)
    for x in (62, 240):
        window(p, x, 246, 38, 40)
    door(p, 144, 322, 56, 72, "#8a2f24")
    roof(p, 38, 226, 268, 58, CLAY_ROOF, 32)
    wall(p, 84, 176, 176, 66, PLASTER, 3)
    for x in (100, 158, 216):
        window(p, x, 124, 30, 36)
    roof(p, 76, 110, 192, 66, CLAY_ROOF, 30)
    for x in (34, 88, 256, 310):
        hanging(p, x, 226)
    for x in (66, 278):
        hanging(p, x, 108)
    signboard(p, 172, 198, lamp, BRONZE, size=0.44)
    with p.place(300, 272, 0.52):
        jar(p, "#a8572f", "#d8473a")
    step(p, 130, 326, 84)


def farm(p):
    for row, colour in enumerate(("#8fae4a", "#a9bd55", "#7da04a")):
        p.solid(f"M{150 + row * 12} {212 + row * 20} H{346 - row * 2} L{356 - row} {228 + row * 20} H{140 + row * 12}Z", colour, 2)
    wall(p, 34, 236, 120, 72, "#c9a877", 2)
    door(p, 72, 236, 40, 54)
    roof(p, 26, 168, 136, 66, STRAW, 16)
    for x in (168, 214, 260, 306):
        p.stick(f"M{x} 214 V184", TIMBER, 4)
    p.stick("M160 196 H318", TIMBER, 4)
    with p.place(250, 130, 0.66):
        cabbage(p)
    with p.place(190, 140, 0.58):
        wheat(p)


def school(p):
    wall(p, 42, 262, 196, 88, "#d7dccf", 3)
    door(p, 116, 262, 48, 64, "#2f5a55")
    window(p, 60, 194, 34, 38)
    window(p, 186, 194, 34, 38)
    roof(p, 34, 176, 212, 62, "#3f7a70", 30)
    wall(p, 92, 118, 96, 44, "#d7dccf", 2)
    roof(p, 84, 80, 112, 54, "#3f7a70", 24)
    signboard(p, 140, 138, book, PURPLE, 3, size=0.4)
    step(p, 98, 266, 84)


def guild(p):
    wall(p, 40, 276, 250, 96, "#cdbb98", 4)
    door(p, 136, 276, 58, 74, "#8a2f24")
    window(p, 62, 204, 38, 40)
    window(p, 230, 204, 38, 40)
    roof(p, 30, 182, 270, 80, "#33506e", 34)
    for x, colour in ((52, RED), (278, RED)):
        p.stick(f"M{x} 276 V70", TIMBER, 5)
        p.solid(f"M{x + 3} 74 H{x + 46} L{x + 36} 96 L{x + 46} 118 H{x + 3}Z", colour, 2.6)
        p.path(star(x + 20, 96, 10), fill=GOLD)
    signboard(p, 165, 184, banner, size=0.4)
    step(p, 120, 280, 92)


def shop(p):
    wall(p, 44, 252, 206, 86, PLASTER, 3)
    for x, colour in ((60, RED), (90, PAPER), (120, RED), (150, PAPER), (180, RED), (210, PAPER)):
        p.solid(f"M{x - 4} 178 H{x + 26} V206 Q{x + 11} 218 {x - 4} 206Z", colour, 2.2)
    p.block(54, 226, 186, 28, TIMBER, 3)
    for x, thing, arguments in ((60, bottle, (GREEN, JADE)), (104, jar, (BLUE, GOLD)), (150, ingot, (GOLD,)), (192, bottle, (PURPLE, PINK))):
        with p.place(x, 190, 0.46):
            thing(p, *arguments)
    roof(p, 36, 172, 222, 70, "#46705a", 26)
    signboard(p, 147, 116, coin, GOLD, size=0.36)


def notice(p):
    for x in (58, 192):
        p.stick(f"M{x} 202 V70", TIMBER, 10)
    p.block(50, 92, 150, 84, "#8a6a44", 4)
    for x, y, turn, colour in ((62, 100, -4, PAPER), (104, 98, 3, "#f7e9c6"), (148, 102, -2, PAPER), (84, 134, 5, "#f3d9a8"), (132, 136, -5, PAPER)):
        with p.group(f"rotate({turn} {x + 18} {y + 16})"):
            p.block(x, y, 36, 32, colour, 1, 1.8)
            for line in range(3):
                p.line((x + 6, y + 9 + line * 7), (x + 28, y + 9 + line * 7), stroke="#8a7450", pen=1.8)
            p.circle(x + 18, y + 3, 3, fill=RED)
    roof(p, 48, 82, 154, 40, CLAY_ROOF, 16)
    hanging(p, 34, 82)


def abyss(p):
    p.solid("M24 220 Q16 96 70 60 Q104 28 148 30 Q206 32 232 78 Q264 130 250 220Z", "#5f6a70", 4)
    p.path("M84 220 V138 Q84 84 137 84 Q190 84 190 138 V220Z", fill=p.glow(137, 170, 80, "#5fe0d2", "#1d6d78", "#0a2430"), stroke="#1a2226", pen=5)
    p.oval(137, 108, 18, 20, "#b98a3a")
    for x, y, height in ((46, 214, 60), (222, 214, 70)):
        p.stick(f"M{x} {y} V{y - height}", TIMBER, 6)
        with p.place(x - 22, y - height - 40, 0.46):
            flame(p)
    for x, y in ((60, 120), (208, 128), (112, 56), (182, 62)):
        p.mark(f"M{x} {y} l10 14 l-6 12", "#2d363b", 3)


def companions(p):
    wall(p, 40, 252, 210, 84, "#d2b98f", 3)
    door(p, 118, 252, 54, 64, "#3a5a74")
    window(p, 58, 188, 38, 38)
    window(p, 196, 188, 38, 38)
    roof(p, 32, 170, 226, 74, "#8a5a3c", 28)
    signboard(p, 145, 160, gourd, "#c8833c", RED, size=0.42)
    hanging(p, 40, 172)
    hanging(p, 250, 172)
    step(p, 102, 256, 86)


def tower(p):
    for level, (width, y) in enumerate(((150, 392), (128, 300), (106, 214), (84, 136))):
        x = 110 - width / 2
        wall(p, x, y, width, 62, "#d8c9a6", 2)
        if level == 0:
            door(p, 90, y, 40, 50, "#8a2f24")
        else:
            window(p, 96, y - 48, 28, 32)
        roof(p, x - 6, y - 56, width + 12, 34, "#4a6a58", 22)
        for side in (-1, 1):
            hanging(p, 110 + side * (width / 2 + 18), y - 58)
    p.solid("M104 44 L110 4 L116 44Z", GOLD)
    step(p, 70, 396, 80)


def pets(p):
    wall(p, 40, 226, 176, 76, "#d9b98a", 2)
    p.path("M102 226 V186 Q102 166 128 166 Q154 166 154 186 V226Z", fill="#3b2416", stroke=edge_of(TIMBER), pen=3.5)
    roof(p, 32, 154, 192, 68, "#b5653c", 20)
    with p.place(106, 96, 0.46):
        paw(p, PAPER)
    with p.place(188, 164, 0.6):
        goose(p)
    for x in (18, 46, 206, 234):
        p.stick(f"M{x} 232 V204", TIMBER, 4)
    p.stick("M10 214 H54", TIMBER, 3.4)


def treasure(p):
    wall(p, 44, 232, 160, 84, "#a9b0ab", 2)
    door(p, 104, 232, 42, 58)
    window(p, 58, 168, 32, 34)
    roof(p, 36, 150, 176, 64, "#6a4a7a", 22)
    p.stick("M214 232 L250 96", TIMBER, 7)
    p.oval(252, 92, 20, 20, BRONZE)
    p.circle(252, 92, 11, fill="#9fd8e8")
    with p.place(176, 176, 0.6):
        chest(p, WOOD, GOLD)
    signboard(p, 124, 92, treasure_map, size=0.4)


def cemetery(p):
    p.solid("M8 190 Q60 120 140 122 Q220 122 268 190Z", "#6c8062", 2.4)
    for x, y, size in ((58, 152, 0.8), (112, 132, 1), (168, 134, 1), (216, 156, 0.8)):
        w, h = 28 * size, 46 * size
        p.path(f"M{x} {y + h / 2} V{y - h / 3} Q{x} {y - h / 1.4} {x + w / 2} {y - h / 1.4} Q{x + w} {y - h / 1.4} {x + w} {y - h / 3} V{y + h / 2}Z",
               fill=p.down("#cdd6d6", "#7d8a8e", top=y - h, bottom=y + h / 2), stroke="#2b3438", pen=2.6)
        p.line((x + w / 2, y - h / 3), (x + w / 2, y + h / 6), stroke="#4c585c", pen=2.4)
    p.stick("M146 140 Q150 96 138 62 M142 92 Q120 78 108 80 M142 80 Q166 62 176 64", "#4c3a30", 6)
    for x, y in ((106, 74), (132, 54), (176, 58), (154, 46), (120, 62)):
        p.ball(x, y, 13, "#d98a9a", 2)


HOUSES = {0: (forge, 300, 280), 1: (tavern, 344, 350), 2: (farm, 372, 290), 3: (school, 280, 290), 4: (guild, 330, 304),
          5: (shop, 294, 280), 6: (notice, 250, 230), 7: (abyss, 274, 244), 8: (companions, 290, 280), 9: (tower, 220, 424),
          10: (pets, 270, 256), 11: (treasure, 290, 260), 12: (cemetery, 276, 214)}
for number, (draw, width, height) in HOUSES.items():
    draw(place(f"building_{number}", width, height))


# ---- The land: the town fills the middle 2,060 units; wide phones also show what lies on both sides of it

WIDTH, HEIGHT, SIDE = 2060, 1560, 320
dice = random.Random(7)


def anywhere():
    return dice.randint(-SIDE, WIDTH + SIDE)


def land(p):
    with p.group(f"translate({SIDE} 0)"):
        ground(p)


def ground(p):
    p.rect(-SIDE, 0, WIDTH + 2 * SIDE, HEIGHT, fill=p.down("#6fa3b8", "#a9cbd0", "#e9dcc0", "#e9dcc0", bottom=900))
    p.circle(1480, 330, 320, fill=p.glow(1480, 330, 320, ("#fff3cf", 0.9), ("#fff0c8", 0.3), ("#fff0c8", 0)))
    p.circle(1480, 330, 58, fill="#fffbe9")
    for base, height, colour, pale in ((640, 330, "#8fb3bd", 0.75), (700, 250, "#6d9aa3", 0.6), (760, 170, "#56857f", 0.4)):
        ridge_of(p, base, height, colour, pale)
        fog(p, dice.randint(200, 1800), base - 30, 1200, 90, 0.6)
    bell_tower(p, 1010, 610)
    old_wall(p)
    # terraces, from far to near, and the paths between them
    for y, colour in ((690, "#7ea06a"), (850, "#8aa865"), (1040, "#9ab069"), (1250, "#7f9a56")):
        p.path(f"M{-SIDE} {y + 10} L0 {y + 26} Q{WIDTH * .25} {y - 34} {WIDTH * .5} {y} T{WIDTH} {y + 8} L{WIDTH + SIDE} {y + 30} V{HEIGHT} H{-SIDE}Z",
               fill=p.down(light(colour, 0.12), dark(colour, 0.18), top=y - 30, bottom=y + 300))
    paths = []
    for data, pen in (("M1030 700 Q980 800 1060 880 Q1180 990 1000 1090 Q860 1190 1040 1560", 74), ("M-320 960 L0 930 Q420 850 900 900 Q1400 960 2060 880 L2380 850", 46),
                      ("M-320 1150 L0 1130 Q500 1080 1010 1110 Q1500 1140 2060 1080 L2380 1050", 56)):
        paths.append((data, pen))
        p.path(data, stroke="#b99a68", pen=pen + 10)
    for data, pen in paths:
        p.path(data, stroke="#dcc495", pen=pen)
    main = ((1030, 700), (980, 800), (1060, 880), (1180, 990), (1000, 1090), (860, 1190), (1040, 1560))
    for _ in range(420):  # stones in the paths
        x, y = dice.choice(((dice.randint(0, WIDTH), dice.randint(886, 920)), (dice.randint(0, WIDTH), dice.randint(1098, 1122)), None)) or along(main, dice)
        p.ellipse(x, y, dice.randint(6, 13), dice.randint(3, 5), fill=dice.choice(("#cbb07c", "#e9d6ab", "#d2b988")), opacity=0.6)
    for _ in range(340):
        x, y = anywhere(), dice.randint(760, 1540)
        p.path(f"M{x} {y} q-3 -9 -7 -11 M{x} {y} q1 -10 0 -14 M{x} {y} q3 -8 7 -10", stroke=mix("#5c7a3c", "#c9c76a", dice.random()), pen=2.4)
        if dice.random() < 0.25:
            p.circle(x + 2, y - 14, 3, fill=dice.choice(("#f2d15a", "#f5f0e0", "#e88a8a", "#b08ad8")))
    gate(p, 1030, 730)
    for x, y, size, colour in ((190, 752, 0.5, SLATE_ROOF), (268, 744, 0.42, CLAY_ROOF), (860, 738, 0.46, CLAY_ROOF), (930, 752, 0.5, STRAW), (1196, 752, 0.5, SLATE_ROOF),
                               (1500, 742, 0.42, STRAW), (1730, 740, 0.5, CLAY_ROOF)):
        cottage(p, x, y, size, colour)
    for x, y, size, colour in ((60, 850, 1.5, "#5d8a4c"), (1992, 830, 1.6, "#5d8a4c"), (470, 770, 0.9, "#6f9a55"), (1290, 775, 1, "#6f9a55"), (1120, 1000, 1.2, "#5d8a4c"), (1178, 1030, 0.9, "#d9a04a"),
                               (48, 1150, 1.7, "#4f7a45"), (2010, 1120, 1.8, "#4f7a45"), (660, 1350, 1.3, "#5d8a4c"),
                               (-190, 800, 1.2, "#6f9a55"), (-60, 900, 1.5, "#4f7a45"), (-230, 1060, 1.8, "#5d8a4c"), (-90, 1290, 1.7, "#6f9a55"), (-270, 1380, 1.6, "#4f7a45"),
                               (2150, 780, 1.1, "#6f9a55"), (2260, 900, 1.7, "#5d8a4c"), (2160, 1010, 1.4, "#d9a04a"), (2290, 1210, 1.8, "#4f7a45"), (2130, 1340, 1.7, "#6f9a55")):
        tree(p, x, y, size, colour)
    pond(p, 1960, 1290)
    for x, y in ((936, 860), (1150, 860), (934, 1070), (1130, 1078)):
        lamp_post(p, x, y)
    garland(p, 936, 784, 1150, 784)
    garland(p, 934, 994, 1130, 1002)
    for name, x, y, flip in (("4004", 486, 1150, False), ("2006", 548, 1156, True), ("4007", 1000, 940, False), ("4001", 1210, 1120, True), ("2001", 380, 1122, False),
                             ("1090", 1420, 902, True)):
        p.ellipse(x, y, 24, 6, fill="#2f3a20", opacity=0.35)
        FIGURES[name].stand_on(p, x, y, 0.72 * FIGURES[name].size, flip=flip)


def along(curve, dice):
    """Returns some place on a road of quadratic bends."""
    bend = dice.randrange(len(curve) // 2) * 2
    t = dice.random()
    return tuple(round((1 - t) ** 2 * a + 2 * t * (1 - t) * b + t * t * c + dice.randint(-28, 28) * (axis == 0)) for axis, (a, b, c) in enumerate(zip(*curve[bend:bend + 3])))


def old_wall(p):
    """What is left of the frontier's rampart."""
    for left, right in ((-340, -90), (-20, 330), (390, 700), (760, 990), (1074, 1360), (1430, 1640), (1720, 2080), (2170, 2400)):
        path, x = f"M{left} 730 V664", left
        while x < right:
            top = 650 + (abs((x * 7919) % 23) - 6)
            path += f" L{x} {top} H{min(x + 22, right)} V{top + 13} H{min(x + 38, right)}"
            x += 38
        p.path(f"{path} L{right} 700 L{right + 24} 730Z", fill=p.down("#a9b3ae", "#7f8f88", top=640, bottom=730), stroke="#5d6b68", pen=2.4)
        for _ in range(int((right - left) / 16)):
            x, y = dice.randint(left + 4, max(right - 26, left + 5)), dice.randint(674, 716)
            p.rect(x, y, 20, 9, 2, fill=dice.choice(("#b9c2bb", "#8c9a94")), opacity=0.7)


def gate(p, x, y):
    for side in (-1, 1):
        p.rect(x + side * 62 - 20, y - 122, 40, 126, 3, fill=p.across("#c2c6ba", "#8b9691", left=x + side * 62 - 20, right=x + side * 62 + 20), stroke="#4c5856", pen=3)
        hanging(p, x + side * 62, y - 88, colour=RED)
    p.block(x - 96, y - 134, 192, 18, TIMBER, 3)
    roof(p, x - 76, y - 132, 152, 42, SLATE_ROOF, 24)
    p.block(x - 30, y - 130, 60, 24, "#2f4a5c", 3, 2.4)
    p.path(f"M{x - 16} {y - 118} q8 -9 16 0 q8 -9 16 0", stroke=GOLD, pen=3)  # a wild goose


def cottage(p, x, y, size, colour):
    with p.group(f"translate({x} {y}) scale({size})"):
        wall(p, -60, 0, 120, 62, PLASTER, 2)
        window(p, -40, -48, 26, 26)
        door(p, 12, 0, 28, 46)
        roof(p, -66, -56, 132, 54, colour, 16)


def tree(p, x, y, size, colour):
    p.ellipse(x, y, 40 * size, 8 * size, fill="#2f3a20", opacity=0.3)
    p.stick(f"M{x} {y} Q{x - 4 * size} {y - 30 * size} {x + 2 * size} {y - 62 * size}", TIMBER, 8 * size)
    for dx, dy, radius in ((-26, -66, 22), (26, -68, 22), (-12, -92, 24), (16, -94, 23), (0, -72, 24)):
        p.ball(x + dx * size, y + dy * size, radius * size, colour, 2.2)
    for dx, dy in ((-18, -98), (8, -106), (-30, -72)):
        p.path(f"M{x + dx * size} {y + dy * size} q{6 * size} {-7 * size} {13 * size} {-3 * size}", stroke=light(colour, 0.35), pen=3)


def pond(p, x, y):
    p.ellipse(x, y, 150, 38, fill=p.down("#8fc3cf", "#4f8ea0", top=y - 38, bottom=y + 38), stroke="#7a6a44", pen=6)
    for dx, dy, width in ((-70, -8, 40), (10, 10, 56), (50, -14, 34)):
        p.path(f"M{x + dx} {y + dy} q{width / 4} -5 {width / 2} 0 t{width / 2} 0", stroke="#d5eef0", pen=2.6, opacity=0.8)
    for dx, dy in ((-96, 10), (86, 14), (30, -20)):
        p.ellipse(x + dx, y + dy, 15, 6, fill="#5d9a58", stroke="#2f5a38", pen=1.8)
    p.circle(x - 96, y + 4, 5, fill="#f0a0b8")
    with p.place(x - 30, y - 66, 0.7):
        goose(p)


def lamp_post(p, x, y):
    p.ellipse(x, y, 14, 4, fill="#2f3a20", opacity=0.35)
    p.stick(f"M{x} {y} V{y - 84}", TIMBER, 5)
    p.stick(f"M{x - 12} {y - 80} H{x + 12}", TIMBER, 4)


def garland(p, x0, y0, x1, y1):
    """Lanterns over the road."""
    middle = (x0 + x1) / 2
    p.path(f"M{x0} {y0} Q{middle} {(y0 + y1) / 2 + 54} {x1} {y1}", stroke="#3a2a20", pen=2.4)
    for index in range(1, 6):
        part = index / 6
        x = x0 + (x1 - x0) * part
        y = y0 + (y1 - y0) * part + 108 * part * (1 - part)
        p.circle(x, y + 11, 22, fill=p.glow(x, y + 11, 22, (WARM, 0.5), (WARM, 0)))
        p.oval(x, y + 11, 9, 10, RED if index % 2 else ORANGE, 2)
        p.line((x, y + 22), (x, y + 29), stroke=GOLD, pen=2)


def ridge_of(p, base, height, colour, pale):
    points, x = [f"M{-SIDE - 20} {base + 60}"], -SIDE - 20
    while x < WIDTH + SIDE + 120:
        points.append(f"L{x} {base - height * dice.uniform(0.25, 1):.0f}")
        x += dice.randint(70, 190)
    p.path(" ".join(points) + f" V{base + 80}Z", fill=p.down(colour, mix(colour, "#e6e3cf", pale), top=base - height, bottom=base + 40))


def bell_tower(p, x, y):
    """The old seal above the maze: half in the mist, so nothing of it is quite clear."""
    colour = "#7d98a0"
    for width, top, height in ((180, y - 90, 130), (140, y - 200, 110), (104, y - 296, 96)):
        p.rect(x - width / 2, top, width, height, fill=p.down(colour, mix(colour, "#dfe3d6", 0.45), top=top, bottom=top + height))
        p.path(f"M{x - width * .78:.0f} {top + 4} Q{x - width * .4:.0f} {top} {x - width * .3:.0f} {top - 36} H{x + width * .3:.0f} "
               f"Q{x + width * .4:.0f} {top} {x + width * .78:.0f} {top + 4}Z", fill=dark(colour, 0.14))
    p.path(f"M{x - 24} {y - 216} Q{x - 20} {y - 262} {x} {y - 266} Q{x + 20} {y - 262} {x + 24} {y - 216}Z", fill="#c9a86a")
    fog(p, x, y + 10, 420, 110, 0.95)


ALL = WIDTH + 2 * SIDE
LAND = {"town": Icon(ALL, HEIGHT, 0.75), "town_evening": Icon(ALL, HEIGHT, 0.5), "grass": Icon(420, 150, pivot=[0.5, 0])}
LAND["town"].pixelsPerUnit, LAND["town_evening"].pixelsPerUnit = 75, 50
land(LAND["town"])

evening = LAND["town_evening"]
evening.rect(0, 0, ALL, HEIGHT, fill=evening.down(("#0d1b3a", 0.74), ("#1a2346", 0.6), ("#1b1c34", 0.62)))
for _ in range(90):
    evening.circle(dice.randint(0, ALL), dice.randint(40, 560), dice.choice((1.6, 2.2, 3)), fill="#fff6d8", opacity=dice.uniform(0.4, 0.95))
evening.circle(SIDE + 1480, 330, 170, fill=evening.glow(SIDE + 1480, 330, 170, ("#dfe8ff", 0.55), ("#c3d2ff", 0.15), ("#c3d2ff", 0)))

grass = LAND["grass"]
for _ in range(46):
    x, high, lean = dice.randint(10, 410), dice.randint(50, 140), dice.randint(-26, 26)
    colour = mix("#3f6a35", "#a8b85a", dice.random())
    grass.path(f"M{x - 6} 150 Q{x + lean / 3:.0f} {150 - high / 2:.0f} {x + lean} {150 - high} Q{x + 6 + lean / 3:.0f} {150 - high / 2:.0f} {x + 7} 150Z", fill=colour)
PICTURES = {f"BuildingResData/{name}": house for name, house in PICTURES.items()} | {f"HouseRoot/{name}": one for name, one in LAND.items()}
