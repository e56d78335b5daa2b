"""Below the bell: corridors, rooms and what stands in them. 100 pixels are a step of the figures; they stand on y = 544.

A corridor is made of pieces that join at their sides. Openings show two layers behind, which pass by more slowly."""
import json
import random

from cast import FIGURES
from icon import *  # noqa: F403
from svg import dark, light, mix
from things import *  # noqa: F403

FOLDER = "maze"
PICTURES, TEXTS = {}, {}
WIDE, HIGH, TOP, BACK = 380, 768, 74, 474  # size of a section; where its ceiling ends and its floor begins
OLD_BONE = "#b3ab98"
BEYOND, SIDE = 170, 230                     # extra size above and below, and of rooms at the sides, seen when the camera leans or steps back
MARGIN = 190                               # extra wall beside doors and rooms, which only wide phones show
STYLES = {
    "Maze1": dict(wall="#66747c", floor="#7a8078", beam="#4d5860", far=("#101b26", "#22384a"), glow="#ffcf7a", near="#0c141c"),
    "Maze2": dict(wall="#8a5f48", floor="#3f7f7c", beam="#6a4434", far=("#1c120e", "#4d2f20"), glow="#8ff0d0", near="#140c09"),
    "Maze3": dict(wall="#6b4a66", floor="#94684a", beam="#4c2f3f", far=("#150d1d", "#4a2438"), glow="#ffb45a", near="#120910"),
    "Maze4": dict(wall="#5d6b78", floor="#8a7458", beam="#d9cfb4", far=("#131c2c", "#4a6478"), glow="#a8f0d8", near="#0b121a"),
    "Maze5": dict(wall="#8a5a34", floor="#5c3a30", beam="#6b3c26", far=("#1c0a08", "#7a2418"), glow="#ff8a4a", near="#140706"),
}


def lit(p, x, y, radius, colour, strength=0.6):
    p.circle(x, y, radius, fill=p.glow(x, y, radius, (colour, strength), (colour, strength * 0.3), (colour, 0)))


def bricks(p, dice, x, y, width, height, colour, step=44):
    p.rect(x, y, width, height, fill=p.down(light(colour, 0.08), colour, dark(colour, 0.3), top=TOP, bottom=BACK))
    row = 0
    for top in range(int(y), int(y + height) - 8, 30):
        for left in range(int(x) - (row % 2) * step // 2, int(x + width), step):
            a, b = max(left, x), min(left + step - 3, x + width)
            if b - a > 8 and dice.random() < 0.5:
                p.rect(a + 1, top + 1, b - a - 1, min(27, y + height - top - 1), 3, fill=dice.choice((light(colour, 0.14), dark(colour, 0.14))), opacity=0.55)
        p.line((x, top), (x + width, top), stroke=dark(colour, 0.5), pen=1.6, opacity=0.6)
        row += 1


def plates(p, dice, x, y, width, height, colour):
    p.rect(x, y, width, height, fill=p.down(light(colour, 0.08), colour, dark(colour, 0.35), top=TOP, bottom=BACK))
    for left in range(int(x), int(x + width) - 10, 95):
        for top in range(int(y), int(y + height) - 20, 100):
            w, h = min(95, x + width - left), min(100, y + height - top)
            p.rect(left, top, w, h, fill=dice.choice((light(colour, 0.1), dark(colour, 0.12), colour)), stroke=dark(colour, 0.55), pen=2)
            for dx, dy in ((9, 9), (w - 9, 9), (9, h - 9), (w - 9, h - 9)):
                p.circle(left + dx, top + dy, 2.6, fill=light(colour, 0.3))
            if dice.random() < 0.5:
                p.path(f"M{left + w * .3:.0f} {top + 4} q6 {h * .3:.0f} 0 {h * .55:.0f} q-9 {-h * .2:.0f} 0 {-h * .55:.0f}Z", fill="#5f9a82", opacity=0.4)


def boards(p, dice, x, y, width, height, colour):
    p.rect(x, y, width, height, fill=p.down(light(colour, 0.1), colour, dark(colour, 0.35), top=TOP, bottom=BACK))
    for left in range(int(x), int(x + width), 38):
        p.line((left, y), (left, y + height), stroke=dark(colour, 0.5), pen=2)
        if dice.random() < 0.4:
            p.ellipse(left + 19, y + dice.uniform(0.2, 0.8) * height, 4, 8, stroke=dark(colour, 0.4), pen=1.6)


def cliff(p, dice, x, y, width, height, colour):
    """Rock, with bones in it."""
    p.rect(x, y, width, height, fill=p.down(light(colour, 0.06), colour, dark(colour, 0.4), top=TOP, bottom=BACK))
    for left in range(int(x), int(x + width) - 30, 62):
        for top in range(int(y), int(y + height) - 40, 74):
            w, h = min(dice.randint(52, 84), x + width - left), min(dice.randint(48, 80), y + height - top)
            lean = dice.randint(-6, 10)
            p.path(f"M{left} {top + h * .3:.0f} L{left + w * .4:.0f} {top} L{left + w} {top + max(lean, 0)} L{left + w * .86:.0f} {top + h * .8:.0f} L{left + w * .3:.0f} {top + h}Z",
                   fill=dice.choice((light(colour, 0.12), dark(colour, 0.16), dark(colour, 0.08))), opacity=0.6)
    for _ in range(int(width / 95)):
        left, top = x + dice.uniform(0.1, 0.7) * width, y + dice.uniform(0.3, 0.85) * height
        if left + 40 < x + width:
            with p.group(f"translate({left:.0f} {top:.0f}) rotate({dice.randint(-50, 50)}) scale(0.8)"):
                bone(p, 44)


def bone(p, long, colour=OLD_BONE):
    for y in (-5, 5):
        p.ball(0, y, 5, colour, 2).ball(long, y, 5, colour, 2)
    p.rect(0, -4.5, long, 9, 3, fill=colour)
    p.line((4, -5), (long - 4, -5), stroke=edge_of(colour), pen=1.8).line((4, 5), (long - 4, 5), stroke=edge_of(colour), pen=1.8)


def bell_wall(p, dice, x, y, width, height, colour):
    """The bell from within: rings of bronze, rows of knobs, and fire behind the cracks."""
    p.rect(x, y, width, height, fill=p.down(dark(colour, 0.2), colour, dark(colour, 0.5), top=TOP, bottom=BACK))
    for top in range(TOP + 30, BACK, 92):
        if y <= top and top + 12 <= y + height:
            p.rect(x, top, width, 12, fill=p.down(light(colour, 0.3), dark(colour, 0.25), top=top, bottom=top + 12))
            for left in range(int(x) + 20, int(x + width) - 20, 47):
                if top + 60 < y + height:
                    p.circle(left + 10, top + 52, 9, fill=dark(colour, 0.4)).circle(left + 10, top + 49, 7, fill=p.down(light(colour, 0.28), dark(colour, 0.15), top=top + 42, bottom=top + 56))
    for _ in range(max(1, int(width / 150))):
        left, top = x + dice.uniform(0.15, 0.75) * width, y + dice.uniform(0.1, 0.5) * height
        if left + 30 < x + width and top + 90 < y + height:
            data = f"M{left:.0f} {top:.0f} l14 24 l-10 18 l16 26 l-8 20"
            p.path(data, stroke="#ff7a3a", pen=9, opacity=0.3).path(data, stroke="#2a0d08", pen=6).path(data, stroke="#ffc27a", pen=2.6)


SURFACE = {"Maze1": bricks, "Maze2": plates, "Maze3": boards, "Maze4": cliff, "Maze5": bell_wall}


def ground(p, dice, style, x, width):
    look = STYLES[style]
    colour = look["floor"]
    p.rect(x, BACK, width, HIGH - BACK, fill=p.down(dark(colour, 0.35), colour, dark(colour, 0.55), top=BACK, bottom=HIGH))
    p.rect(x, BACK - 4, width, 9, fill=dark(look["beam"], 0.25))
    if style == "Maze2":  # a ledge to walk on, and water before it
        p.rect(x, BACK + 2, width, 100, fill=p.down("#8f6a52", "#6d4c3a", top=BACK, bottom=BACK + 100))
        p.rect(x, BACK + 100, width, 8, fill="#3f2a20")
        for left in range(int(x), int(x + width), 95):
            p.line((left, BACK + 5), (left - 6, BACK + 100), stroke="#4d3528", pen=2.4)
        for _ in range(int(width / 22)):
            y = dice.randint(BACK + 122, HIGH - 10)
            left = dice.uniform(x, x + width - 70)
            p.path(f"M{left:.0f} {y} q16 -6 32 0 t32 0", stroke="#a8e8d8", pen=2.4, opacity=dice.uniform(0.15, 0.5))
        return
    if style == "Maze4":  # planks, and the deep below them
        p.rect(x, BACK + 2, width, HIGH - BACK, fill=p.down("#22303c", "#0a1118", top=BACK, bottom=HIGH))
        for y in (BACK + 6, 512, 552, 596):
            high = {BACK + 6: 28, 512: 34, 552: 38, 596: 44}[y]
            p.rect(x, y, width, high, fill=p.down(light(colour, 0.1), dark(colour, 0.2), top=y, bottom=y + high))
            p.rect(x, y + high, width, 4, fill=dark(colour, 0.65))
            for left in range(int(x) + (y % 4) * 47, int(x + width), 190):
                p.line((left, y), (left, y + high), stroke=dark(colour, 0.6), pen=3)
                for dy in (8, high - 8):
                    p.circle(left + 8, y + dy, 2.4, fill=dark(colour, 0.7))
        for left in range(int(x) + 47, int(x + width), 95):
            p.path(f"M{left - 7} 644 L{left - 4} {HIGH} H{left + 8} L{left + 9} 644Z", fill=dark(colour, 0.45))
        return
    if style == "Maze5":  # inside a bell: rings around the clapper
        for y, pen in ((BACK + 12, 4), (522, 5), (590, 6), (680, 8)):
            p.line((x, y), (x + width, y), stroke=dark(colour, 0.5), pen=pen + 5).line((x, y), (x + width, y), stroke="#c9632e", pen=pen / 2, opacity=0.8)
        for left in range(int(x) + 20, int(x + width) - 10, 95):
            p.path(f"M{left} 556 l16 -9 l16 9 l-16 9Z", stroke=light(colour, 0.2), pen=3, opacity=0.5)
        return
    for row, y in enumerate((BACK + 4, 512, 566, 646, HIGH)):
        p.line((x, y), (x + width, y), stroke=dark(colour, 0.45), pen=2.2)
        if y < HIGH:
            below = (512, 566, 646, HIGH)[row]
            for left in range(int(x) + (row % 2) * 48, int(x + width), 95):
                p.line((left, y), (left, below), stroke=dark(colour, 0.45), pen=2)
                if dice.random() < 0.35 and left + 90 < x + width:
                    p.rect(left + 3, y + 3, 88, below - y - 6, 4, fill=dice.choice((light(colour, 0.16), dark(colour, 0.16))), opacity=0.4)


def frame(p, style, x, width):
    """Draws the ceiling and its lower edge."""
    look = STYLES[style]
    p.rect(x, 0, width, TOP, fill=p.down(dark(look["beam"], 0.7), look["beam"], bottom=TOP))
    p.rect(x, TOP - 12, width, 14, fill=light(look["beam"], 0.12))
    p.line((x, TOP + 2), (x + width, TOP + 2), stroke=dark(look["beam"], 0.6), pen=3)


def pillar(p, style, x):
    colour = STYLES[style]["beam"]
    p.rect(x - 17, TOP - 4, 34, BACK - TOP + 6, fill=p.across(dark(colour, 0.2), light(colour, 0.25), dark(colour, 0.35), left=x - 17, right=x + 17), stroke=edge_of(colour), pen=2.6)
    for y, wide in ((TOP - 6, 26), (BACK - 16, 25)):
        p.block(x - wide, y, wide * 2, 20, light(colour, 0.1), 3, 2.6)


def lantern_on(p, x, y, style):
    glow = STYLES[style]["glow"]
    lit(p, x, y + 22, 120, glow, 0.5)
    p.line((x, y - 30), (x, y), stroke="#1a1412", pen=3)
    body = {"Maze1": RED, "Maze2": BRONZE, "Maze3": "#d8473a", "Maze4": "#8fb8a8", "Maze5": "#a8432a"}[style]
    p.ellipse(x, y + 22, 19, 22, fill=p.glow(x, y + 24, 26, "#fffbe6", glow, dark(body, 0.15)), stroke=edge_of(body), pen=2.6)
    p.block(x - 11, y - 5, 22, 8, body, 2, 2.2).block(x - 11, y + 40, 22, 8, body, 2, 2.2)
    p.line((x, y + 48), (x, y + 62), stroke=GOLD, pen=3)


def stall(p, x, colour, goods):
    """A counter of the night market."""
    for side in (0, 150):
        p.block(x + side, 268, 9, BACK - 268, WOOD, 1, 2.2)
    for index in range(8):
        p.solid(f"M{x - 10 + index * 22} 240 H{x + 12 + index * 22} L{x + 14 + index * 22.6:.0f} 284 Q{x + 2 + index * 22} 296 {x - 12 + index * 22} 284Z", colour if index % 2 else PAPER, 2)
    p.block(x - 8, 398, 176, 72, dark(WOOD, 0.1), 4, 2.8)
    for index, (thing, *arguments) in enumerate(goods):
        with p.place(x + 4 + index * 50, 346, 0.55):
            thing(p, *arguments)


def decorate(p, dice, style, kind):
    if style == "Maze1":
        if kind == 1:
            lantern_on(p, 190, 190, style)
            for x, y in ((92, 300), (270, 250)):
                p.mark(f"M{x} {y} l14 16 l-8 14 l12 18", "#2f383e", 3)
        elif kind == 2:
            p.solid("M140 130 H240 V300 L190 270 L140 300Z", "#8a2f2c", 2.6)
            with p.place(154, 164, 0.75):
                bell(p, GOLD)
        else:
            for x in (70, 104, 300):
                p.path(f"M{x} {TOP} Q{x + 14} {TOP + 70} {x - 4} {TOP + 130}", stroke="#5d7a4a", pen=5)
                for y in range(TOP + 24, TOP + 124, 24):
                    p.ellipse(x + 7, y, 9, 5, fill="#6f9a55")
    elif style == "Maze2":
        for y, pen in ((128, 30), (176, 16)):
            p.line((-20, y), (WIDE + 20, y), stroke=edge_of("#7a5a48"), pen=pen + 5)
            p.line((-20, y), (WIDE + 20, y), stroke="#8f6d58", pen=pen).line((-20, y - pen / 4), (WIDE + 20, y - pen / 4), stroke="#b89078", pen=pen / 5)
        if kind == 1:
            lantern_on(p, 190, 226, style)
        elif kind == 2:
            p.circle(150, 330, 46, fill="#0d1817", stroke="#4d3528", pen=12)
            p.path("M112 346 Q150 330 188 346 L196 478 H104Z", fill=p.down("#7fd8c8", ("#4fa898", 0.7), top=330, bottom=478))
        else:
            p.circle(250, 152, 27, stroke=edge_of(RED), pen=12).circle(250, 152, 27, stroke="#b5473a", pen=7)
            p.line((226, 140), (274, 164), stroke="#b5473a", pen=5)
    elif style == "Maze4":
        if kind == 1:
            lantern_on(p, 190, 190, style)
        elif kind == 2:
            great_skull(p, 190, 290, 0.9, "#97948b")
        else:
            for side in (-1, 1):
                for index in range(4):
                    p.stick(f"M190 {150 + index * 52} Q{190 + side * 96} {140 + index * 52} {190 + side * 92} {206 + index * 52}", OLD_BONE, 9)
            p.stick("M190 140 V360", OLD_BONE, 13)
    elif style == "Maze5":
        if kind == 1:
            lantern_on(p, 190, 190, style)
        elif kind == 2:
            p.stick("M190 74 V270", "#5a3220", 12)
            p.ball(190, 308, 46, "#b5763a", 4)
            p.shine("M156 304 Q160 272 190 268 Q172 286 170 312Z", 0.35)
        else:
            for x in (90, 290):
                chain(p, x, TOP, 9)
            lit(p, 190, 290, 110, "#ff7a3a", 0.6)
            p.circle(190, 300, 58, fill=p.glow(190, 320, 60, "#ffcf6a", "#d8482a", "#4a120a"), stroke=edge_of(BRONZE), pen=20).circle(190, 300, 58, stroke="#b5763a", pen=12)
            for x in (-28, 0, 28):
                p.stick(f"M{190 + x} {300 - (50 ** 2 - x ** 2) ** 0.5:.0f} V{300 + (50 ** 2 - x ** 2) ** 0.5:.0f}", "#5a3220", 5)
    else:
        goods = {1: (RED, ((red_mask, ), (gourd, GREEN, RED), (jar, BLUE, GOLD))), 2: ("#3f7a8a", ((bottle, PURPLE, PINK), (bowl, BRONZE, PAPER), (skewers, )))}.get(kind)
        for x, y in ((40, 150), (118, 176), (262, 176), (340, 150)):
            lantern_on(p, x, y, style)
        if goods:
            stall(p, 108, *goods)
        else:
            p.block(120, 250, 140, 120, PAPER, 4, 3)
            p.path("M140 340 Q170 276 190 320 Q214 270 242 340", stroke="#7a8a9a", pen=5)


def great_skull(p, x, y, size=1.0, colour=OLD_BONE):
    with p.group(f"translate({x} {y}) scale({size})"):
        p.solid("M-96 -10 Q-100 -120 0 -124 Q100 -120 96 -10 Q90 30 58 40 V92 H-58 V40 Q-90 30 -96 -10Z", colour, 5)
        for side in (-1, 1):
            p.ellipse(side * 42, -18, 27, 31, fill="#10181e", stroke=edge_of(colour), pen=3)
            lit(p, side * 42, -14, 26, "#8affd0", 0.8)
        p.path("M0 18 L-12 42 H12Z", fill="#10181e")
        p.path("M-36 58 V92 M-12 58 V92 M12 58 V92 M36 58 V92", stroke=edge_of(colour), pen=4)


def chain(p, x, top, links):
    for index in range(links):
        p.ellipse(x, top + 12 + index * 20, 7 if index % 2 else 4, 13, stroke="#2a1a14", pen=7).ellipse(x, top + 12 + index * 20, 7 if index % 2 else 4, 13, stroke="#8a6a50", pen=3)


def red_mask(p):
    mask(p, RED)


def wall(style, kind, dice):
    """Kind 0 is open to what lies behind the wall."""
    p = PICTURES[f"{style}/wall_{kind}"] = Icon(WIDE, HIGH, pivot=[0, 0])
    look, surface = STYLES[style], SURFACE[style]
    if kind == 0:  # the opening is on the left: behind the right half there may be the next door's wall
        surface(p, dice, 0, 392, 190, BACK - 392, look["wall"])
        surface(p, dice, 190, TOP, 190, BACK - TOP, look["wall"])
        p.block(-6, 384, 202, 15, light(look["wall"], 0.12), 2, 2.6)
        pillar(p, style, 190)
        lantern_on(p, 98, 108, style)
    else:
        surface(p, dice, 0, TOP, WIDE, BACK - TOP, look["wall"])
        decorate(p, dice, style, kind)
    frame(p, style, 0, WIDE)
    ground(p, dice, style, 0, WIDE)
    pillar(p, style, 0)
    pillar(p, style, WIDE)


def gate(p, style, x, lit_up):
    """The way to the next room."""
    colour = STYLES[style]["beam"]
    p.path(f"M{x - 92} {BACK + 6} V250 Q{x - 88} 150 {x} 146 Q{x + 88} 150 {x + 92} 250 V{BACK + 6}Z", fill=p.tone(light(colour, 0.1)), stroke=edge_of(colour), pen=4)
    p.path(f"M{x - 68} {BACK + 4} V256 Q{x - 64} 176 {x} 172 Q{x + 64} 176 {x + 68} 256 V{BACK + 4}Z", fill=p.down("#050709", "#1a242c", top=170, bottom=BACK))
    if lit_up:
        for side in (-1, 1):
            p.solid(f"M{x + side * 68} {BACK + 4} V256 Q{x + side * 66} 214 {x + side * 40} 190 V{BACK + 16}Z", "#7a4a2e", 3)
            p.ball(x + side * 48, 350, 6, GOLD, 2)
    for side in (-1, 1):
        lantern_on(p, x + side * 122, 210, style)


def door(style, kind, dice):
    width = WIDE + MARGIN  # with a margin beyond the first door, for wide phones
    p = PICTURES[f"{style}/door_{kind}"] = Icon(width, HIGH, pivot=[MARGIN / width, 0])
    SURFACE[style](p, dice, 0, TOP, width, BACK - TOP, STYLES[style]["wall"])
    frame(p, style, 0, width)
    ground(p, dice, style, 0, width)
    for x in (MARGIN, MARGIN + WIDE):
        pillar(p, style, x)
    gate(p, style, MARGIN + WIDE / 2, kind == 0)


def room(style, kind, dice):
    width = 1024 + 2 * MARGIN
    p = PICTURES[f"{style}/room_{kind}"] = Icon(width, HIGH, pivot=[MARGIN / width, 0])
    look = STYLES[style]
    SURFACE[style](p, dice, -SIDE, TOP, width + 2 * SIDE, BACK - TOP, look["wall"])
    frame(p, style, -SIDE, width + 2 * SIDE)
    ground(p, dice, style, -SIDE, width + 2 * SIDE)
    for x in (60, 360, 1044, 1344):
        pillar(p, style, x)
    for x in (210, 1194):
        gate(p, style, x, True)
    ROOMS[style][kind](p, width / 2)


def extend(p, side=0):
    """Makes room on all sides for what a camera sees that leans or steps back."""
    p.shapes = [f'<g transform="translate({side} {BEYOND})">', *p.shapes, "</g>"]
    before = p.pivot[0] * p.width + side
    p.width, p.height = p.width + 2 * side, p.height + 2 * BEYOND
    p.pivot = [round(before / p.width, 5), round(BEYOND / p.height, 5)]


def widen(p, style, side=0):
    """Adds the dark above and below, and more wall."""
    look = STYLES[style]
    floor = "#0a1118" if style == "Maze4" else dark(look["floor"], 0.55)
    p.rect(-side, -BEYOND, p.width + 2 * side, BEYOND + 1, fill=p.down("#04070b", dark(look["beam"], 0.7), top=-BEYOND, bottom=0))
    p.rect(-side, HIGH - 1, p.width + 2 * side, BEYOND + 1, fill=p.down(floor, "#04070b", top=HIGH, bottom=HIGH + BEYOND))
    extend(p, side)


# ---- Scenery in the middle of a room

def beside(p, middle, thing):
    for x in (middle - 222, middle + 222):
        thing(p, x)


def wall_torch(p, x):
    """Hangs high enough to burn above the heads, not on them."""
    lit(p, x, 196, 110, STYLES["Maze1"]["glow"], 0.5)
    p.block(x - 14, 236, 28, 30, STYLES["Maze1"]["beam"], 4, 3)
    with p.place(x - 36, 160, 0.86):
        torch(p)


def relief(thing, *arguments):
    def draw(p, middle):
        lit(p, middle, 270, 260, STYLES["Maze1"]["glow"], 0.4)
        with p.place(middle - 110, 120, 2.3):
            thing(p, *arguments)
        beside(p, middle, wall_torch)
    return draw


def bookshelves(p, middle):
    dice = random.Random(9)
    for x in (middle - 246, middle - 82, middle + 82):
        p.block(x, 168, 164, 304, "#6a4a34", 4, 3.4)
        for row in range(4):
            p.rect(x + 10, 180 + row * 72, 144, 60, fill="#1c1614")
            left = x + 14
            while left < x + 134:
                wide, high = dice.randint(9, 18), dice.randint(36, 54)
                p.rect(left, 240 + row * 72 - high, wide, high, 1, fill=dice.choice((RED, "#3f6f8f", "#6a8a4a", PAPER, "#8a5a9a", "#b5803f")), stroke="#1c1210", pen=1.6)
                left += wide + dice.choice((0, 0, 6))
    lantern_on(p, middle, 110, "Maze1")


def outfall(p, middle):
    p.circle(middle, 290, 130, fill="#0d1817", stroke="#6a4434", pen=26).circle(middle, 290, 96, stroke="#8a5f48", pen=8)
    for turn in range(0, 180, 45):
        with p.group(f"translate({middle} 290) rotate({turn})"):
            p.line((-118, 0), (118, 0), stroke="#5a3c2e", pen=12)
    p.path(f"M{middle - 80} 380 Q{middle} 350 {middle + 80} 380 L{middle + 96} {BACK + 100} H{middle - 96}Z", fill=p.down(("#8fe8d8", 0.9), ("#4fa898", 0.75), top=360, bottom=BACK + 100))


def boilers(p, middle):
    for x, high in ((middle - 190, 250), (middle, 300), (middle + 190, 250)):
        top = BACK - high
        p.line((x, TOP), (x, top + 20), stroke="#3a2418", pen=34).line((x, TOP), (x, top + 20), stroke="#8f6d58", pen=26)
        p.solid(f"M{x - 70} {BACK} V{top + 60} Q{x - 66} {top} {x} {top} Q{x + 66} {top} {x + 70} {top + 60} V{BACK}Z", "#9a6248", 4)
        for y in (top + 64, BACK - 46):
            p.block(x - 74, y, 148, 14, "#6a4434", 3, 3)
        p.ball(x, top + 118, 26, PAPER, 4)
        p.line((x, top + 118), (x + 14, top + 104), stroke=RED, pen=4)
        p.path(f"M{x - 40} {top + 160} q6 40 0 60 q-8 -20 0 -60Z", fill="#5f9a82", opacity=0.6)


def market(left_roof, right_roof):
    def draw(p, middle):
        for x, y in ((-262, 130), (-182, 156), (-92, 172), (0, 178), (92, 172), (182, 156), (262, 130)):
            lantern_on(p, middle + x, y, "Maze3")
        stall(p, middle - 250, left_roof, ((jar, BLUE, GOLD), (skewers, ), (gourd, GREEN, RED)))
        stall(p, middle + 82, right_roof, ((bottle, PURPLE, PINK), (red_mask, ), (tea_pot, )))
    return draw


def stage(p, middle):
    """A stage where shadow plays are shown at night."""
    p.block(middle - 240, 408, 480, 64, "#7a4a30", 4, 3.4)
    for x in (middle - 236, middle + 212):
        p.block(x, 176, 24, 236, RED, 3, 3)
    p.block(middle - 206, 214, 412, 190, "#f7e3b0", 2, 3)
    lit(p, middle, 308, 180, "#fff3c8", 0.7)
    with p.group(f"translate({middle} 396) scale(1)"):
        p.path("M-120 0 L-96 -70 Q-92 -96 -76 -96 Q-60 -96 -58 -70 L-20 -60 L-60 -50 L-48 0Z M40 0 L60 -60 L20 -84 L66 -78 Q70 -104 86 -104 Q104 -102 102 -76 L128 0Z", fill="#3a2030", opacity=0.85)
    p.solid(f"M{middle - 276} 190 Q{middle - 190} 178 {middle - 150} 120 H{middle + 150} Q{middle + 190} 178 {middle + 276} 190Z", "#3f7a8a", 4)
    for x in (middle - 150, middle + 150):
        lantern_on(p, x, 214, "Maze3")


def skull_gate(p, middle):
    great_skull(p, middle, 270, 1.25, "#8d8b84")


def bone_heap(p, middle):
    lit(p, middle, 300, 220, "#a8f0d8", 0.35)
    dice = random.Random(4)
    for row in range(6):
        for _ in range(9 - row):
            with p.group(f"translate({middle + dice.randint(-190 + row * 30, 130 - row * 30)} {BACK - 10 - row * 24}) rotate({dice.randint(-30, 30)})"):
                bone(p, 62)
    with p.place(middle - 46, BACK - 236, 1):
        banner(p)


def ribs(p, middle):
    p.stick(f"M{middle} 96 V440", OLD_BONE, 22)
    for index in range(5):
        for side in (-1, 1):
            p.stick(f"M{middle} {134 + index * 58} Q{middle + side * 230} {110 + index * 58} {middle + side * (216 - index * 12)} {220 + index * 52}", OLD_BONE, 15)
    lantern_on(p, middle, 250, "Maze4")


def heart(p, middle):
    """A heart that beats behind bars."""
    lit(p, middle, 290, 260, "#ff6a3a", 0.7)
    p.circle(middle, 290, 142, fill="#240a08", stroke="#5a3220", pen=30).circle(middle, 290, 158, stroke="#b5763a", pen=5)
    p.solid(f"M{middle} 392 Q{middle - 112} 312 {middle - 88} 232 Q{middle - 48} 176 {middle} 236 Q{middle + 48} 176 {middle + 88} 232 Q{middle + 112} 312 {middle} 392Z", "#e8472e", 5)
    p.path(f"M{middle} 236 Q{middle - 10} 190 {middle - 44} 168 M{middle + 6} 236 Q{middle + 24} 186 {middle + 60} 176", stroke="#a82a24", pen=14)
    p.shine(f"M{middle - 66} 270 Q{middle - 62} 226 {middle - 30} 224 Q{middle - 48} 250 {middle - 46} 290Z", 0.5)
    for x in (-96, -48, 0, 48, 96):
        p.stick(f"M{middle + x} {290 - (142 ** 2 - x ** 2) ** 0.5:.0f} V{290 + (142 ** 2 - x ** 2) ** 0.5:.0f}", "#7a4a2e", 8)


def clapper(p, middle):
    for x in (middle - 210, middle + 210):
        chain(p, x, TOP, 16)
    p.stick(f"M{middle} {TOP} V300", "#5a3220", 26)
    p.ball(middle, 350, 84, "#b5763a", 6)
    p.shine(f"M{middle - 62} 340 Q{middle - 54} 284 {middle} 278 Q{middle - 34} 306 {middle - 36} 356Z", 0.35)
    p.path(f"M{middle - 30} 350 h60 M{middle} 320 v66", stroke=edge_of("#b5763a"), pen=8)


def furnace(p, middle):
    p.solid(f"M{middle - 190} {BACK} V250 Q{middle - 180} 140 {middle} 136 Q{middle + 180} 140 {middle + 190} 250 V{BACK}Z", "#6b3c26", 5)
    p.path(f"M{middle - 130} {BACK} V290 Q{middle - 120} 204 {middle} 200 Q{middle + 120} 204 {middle + 130} 290 V{BACK}Z", fill=p.down("#2a0a06", "#a82a12", "#ffb04a", top=200, bottom=BACK), stroke="#2a100a", pen=5)
    for x, size in ((-100, 1.2), (-30, 1.7), (30, 1.4)):
        with p.place(middle + x - 20, BACK - 92 * size, size):
            flame(p)


ROOMS = {"Maze1": (relief(bell, BRONZE), relief(banner), bookshelves), "Maze2": (outfall, boilers), "Maze3": (market("#3f7a8a", RED), market(RED, "#4a8a5a"), stage),
         "Maze4": (skull_gate, bone_heap, ribs), "Maze5": (heart, clapper, furnace)}


def behind(style, dice):
    look = STYLES[style]
    p = PICTURES[f"{style}/far"] = Icon(WIDE, HIGH, pivot=[0, 0])
    p.rect(0, 0, WIDE, HIGH, fill=p.down(*look["far"], look["far"][0], bottom=BACK + 60))
    haze = mix(look["far"][1], look["glow"], 0.25)
    for x, wide, top in ((48, 64, 210), (170, 88, 150), (300, 70, 240)):
        p.path(f"M{x} {BACK} V{top + 40} Q{x + wide / 2} {top - 20} {x + wide} {top + 40} V{BACK}Z", fill=p.down(haze, look["far"][1], top=top, bottom=BACK), opacity=0.55)
        lit(p, x + wide / 2, top + 90, 46, look["glow"], 0.5)
    p = PICTURES[f"{style}/middle"] = Icon(WIDE, HIGH, pivot=[0, 0])
    shade = mix(look["beam"], look["far"][0], 0.45)
    p.path(f"M0 {TOP} H{WIDE} V{TOP + 40} Q{WIDE - 90} {TOP + 50} {WIDE - 110} {TOP + 130} V{BACK} H{WIDE - 160} V{TOP + 130} Q{WIDE - 190} {TOP + 50} 0 {TOP + 40}Z", fill=p.down(shade, dark(shade, 0.3), top=TOP, bottom=BACK))
    p.path(f"M0 {BACK} V420 Q60 396 110 414 Q190 440 260 408 Q330 390 {WIDE} 420 V{BACK}Z", fill=dark(shade, 0.2))


def before(style, dice):
    near, low = STYLES[style]["near"], HIGH + BEYOND
    for kind in (0, 1):
        p = PICTURES[f"{style}/near_{kind}"] = Icon(WIDE, HIGH, pivot=[0, 0])
        if kind == 0:
            p.path(f"M4 {low} Q46 {HIGH + 70} 60 {HIGH} Q70 {HIGH - 60} 110 {HIGH - 66} Q150 {HIGH - 92} 184 {HIGH - 52} Q226 {HIGH - 44} 236 {HIGH} Q250 {HIGH + 70} 292 {low}Z", fill=near)
            for x in (250, 266):
                p.path(f"M{x} {-BEYOND} V0 Q{x + 8} 50 {x - 2} {96 + x % 7 * 6}", stroke=near, pen=7)
        else:
            for index in range(-9, 7):
                p.ellipse(300, 8 + index * 19, 7, 12, fill=near)
                p.circle(300, 8 + index * 19, 5, stroke=light(near, 0.08), pen=2)
            for x, height, lean in ((40, 60, -14), (56, 84, 4), (74, 52, 16), (90, 70, 22)):
                p.path(f"M{x - 6} {low} V{HIGH} Q{x} {HIGH - height / 2} {x + lean} {HIGH - height} Q{x + 8} {HIGH - height / 2} {x + 8} {HIGH} V{low}Z", fill=near)
        extend(p)


# ---- Templates: an element of each kind, and the order in which they cover each other

KINDS = {1: ("Maze_Bg1", ["far"]), 2: ("Maze_Bg2", ["middle"]), 3: ("Maze_Door", ["door_0", "door_1"]), 4: ("Maze_Wall", ["wall_0", "wall_1", "wall_2", "wall_3"]),
         5: ("Maze_Room", ["room_0", "room_1", "room_2"]), 6: ("Maze_Fg", ["near_0", "near_1"])}


def element(name, layer):
    return f'<Node name="{name}" layer="Map" position="0 0"> <SpriteRenderer sprite="{name}" sortingLayer="{layer}"/> </Node>\n'


# ---- Map objects. Each has two looks: as found, and cleared.

def shadow(p, wide=0.42):
    p.ellipse(p.width / 2, p.height - 9, p.width * wide, 9, fill="#05080b", opacity=0.45)


def grown(p, thing, *arguments, size=1.5, dy=0):
    with p.place(p.width / 2 - 48 * size, p.height - 92 * size + dy, size):
        thing(p, *arguments)


def crate(p, cleared):
    if cleared:
        for x, y, turn in ((20, 104, 12), (62, 112, -18), (44, 92, 40)):
            with p.group(f"translate({x} {y}) rotate({turn})"):
                p.block(0, 0, 62, 12, WOOD, 2)
        return
    p.block(16, 28, 110, 100, WOOD, 4, 3.4)
    p.path("M24 40 L118 118 M118 40 L24 118", stroke=edge_of(WOOD), pen=17).path("M24 40 L118 118 M118 40 L24 118", stroke=light(WOOD, 0.12), pen=11)
    for y in (28, 112):
        p.block(12, y, 118, 16, light(WOOD, 0.1), 3, 3)


def iron_chest(p, cleared):
    if cleared:
        p.solid("M24 62 L30 26 H112 L118 62Z", dark(IRON, 0.35), 3)
        p.rect(26, 58, 90, 20, fill="#141a1e")
    else:
        p.solid("M22 72 Q22 34 50 32 H92 Q120 34 120 72Z", IRON, 3.4)
    p.block(20, 70, 102, 58, IRON, 4, 3.4)
    for x in (34, 100):
        p.block(x, 70, 9, 58, BRONZE, 1, 2.4)
    p.ball(71, 92, 17, BRONZE, 3)
    for turn in range(0, 360, 45):
        with p.group(f"translate(71 92) rotate({turn})"):
            p.line((0, -14), (0, -10), stroke=edge_of(BRONZE), pen=2.4)
    p.line((71, 92), (79, 83), stroke=RED, pen=3.4)


def bag(p, cleared):
    colour = "#8a6a48"
    p.solid("M28 128 Q14 84 44 66 Q70 56 98 66 Q128 84 114 128Z" if not cleared else "M22 128 Q18 104 48 98 Q90 90 118 106 Q126 120 120 128Z", colour, 3.2)
    if not cleared:
        p.solid("M40 68 Q70 84 102 68 L96 52 Q70 60 46 52Z", dark(colour, 0.15), 2.8)
        p.path("M44 60 Q70 70 98 60", stroke=RED, pen=5)
        p.block(58, 92, 28, 24, light(colour, 0.2), 3, 2.4)
    else:
        p.path("M44 106 Q70 98 100 110", stroke=edge_of(colour), pen=3)


def altar(p, cleared):
    p.block(22, 92, 98, 36, STONE, 3, 3.2).block(12, 78, 118, 18, light(STONE, 0.12), 4, 3.2)
    p.solid("M36 78 H106 L100 104 H42Z", "#8a2f2c", 2.4)
    with p.place(40, 18, 0.64):
        incense(p)
    if cleared:
        p.rect(54, 12, 34, 34, fill="#000000", opacity=0)
    else:
        lit(p, 71, 48, 46, "#ffc27a", 0.5)


def rubble(p, cleared):
    rocks = ((30, 116, 22), (70, 112, 28), (112, 118, 20), (48, 84, 22), (90, 84, 24), (70, 58, 20)) if not cleared else ((24, 122, 10), (116, 122, 12), (70, 126, 7))
    for x, y, r in rocks:
        p.solid(f"M{x - r} {y + r * .5:.0f} L{x - r * .7:.0f} {y - r * .6:.0f} L{x + r * .1:.0f} {y - r:.0f} L{x + r * .9:.0f} {y - r * .4:.0f} L{x + r} {y + r * .6:.0f} L{x} {y + r * .8:.0f}Z", "#7d858a", 3)


def rusty_gate(p, cleared):
    p.path("M18 216 V64 Q20 20 80 18 Q140 20 142 64 V216", stroke=edge_of("#6b5a50"), pen=22).path("M18 216 V64 Q20 20 80 18 Q140 20 142 64 V216", stroke="#85705f", pen=14)
    rust = "#a8623c"
    if cleared:
        p.solid("M30 214 V60 L46 70 V206Z", rust, 3)
        return
    for x in (38, 59, 80, 101, 122):
        p.stick(f"M{x} {214} V{62 - 24 * (1 - abs(x - 80) / 60):.0f}", rust, 6)
    for y in (96, 170):
        p.stick(f"M28 {y} H132", dark(rust, 0.12), 6)
    p.ball(80, 134, 14, BRONZE, 3)


def crossbow(p, cleared):
    p.block(18, 96, 106, 32, STONE, 4, 3.2)
    p.rect(40, 104, 62, 14, fill="#10161a")
    p.stick("M71 112 V44", WOOD, 9)
    if cleared:
        p.stick("M40 58 L60 72 M84 74 L108 50", IRON, 6)
    else:
        p.path("M28 74 Q71 28 114 74", stroke=edge_of(IRON), pen=12).path("M28 74 Q71 28 114 74", stroke=IRON, pen=6)
        p.line((28, 74), (71, 92), (114, 74), stroke="#e8e2d0", pen=2)
        p.solid("M66 34 L71 12 L76 34Z", SILVER, 2.4)


def gas(p, cleared):
    p.block(14, 24, 114, 104, STONE, 4, 3.2)
    for x, y in ((42, 56), (71, 46), (100, 56), (52, 92), (90, 92)):
        p.circle(x, y, 8, fill="#131a1a", stroke=edge_of(STONE), pen=3)
        if cleared:
            p.solid(f"M{x - 9} {y - 7} H{x + 9} V{y + 7} H{x - 9}Z", "#a5805a", 2)
        else:
            p.circle(x + 5, y - 10, 15, fill=p.glow(x + 5, y - 10, 15, ("#a8e05a", 0.75), ("#a8e05a", 0)))


def talking_stone(p, cleared):
    p.solid("M24 128 Q12 70 36 36 Q62 10 94 26 Q130 50 120 128Z", "#8b959a", 3.4)
    p.ellipse(54, 62, 7, 9 if not cleared else 2, fill="#20282c").ellipse(88, 62, 7, 9 if not cleared else 2, fill="#20282c")
    p.path("M46 90 Q72 118 98 90 Q72 98 46 90Z" if not cleared else "M52 96 H92", fill="#2a1a1c", stroke="#20282c", pen=3)
    p.path("M30 60 Q34 40 50 34", stroke="#7a9a62", pen=8)


def child(p, cleared):
    if cleared:
        p.path("M56 126 q8 -5 16 0 M78 120 q8 -5 16 0", stroke="#b9d8e0", pen=5, opacity=0.7)
        return
    p.solid("M48 76 H92 L102 122 H40Z", "#8fb3c0", 3)
    p.ball(70, 52, 29, "#f4dcc6", 3)
    p.solid("M42 56 Q34 18 70 18 Q108 18 99 56 Q92 38 70 40 Q50 38 42 56Z", "#3c3640", 3)
    p.ellipse(62, 58, 4, 6, fill="#2a2226").ellipse(83, 58, 4, 6, fill="#2a2226")
    p.path("M68 71 Q73 67 78 71", stroke="#8a4a3a", pen=2)
    p.path("M54 122 V130 M84 122 V130", stroke="#5a4a44", pen=8)


def stairs(p, cleared):
    p.solid("M10 128 L40 70 H170 L200 128Z", "#4d585e", 3.4)
    for step in range(5):
        y, half = 78 + step * 9, 58 - step * 8
        p.rect(105 - half, y, half * 2, 9, fill=mix("#8b979c", "#0a1014", step / 5), stroke="#1a2226", pen=1.6)
    if cleared:
        lit(p, 105, 100, 80, "#ffe0a0", 0.4)


def bricks_loose(p, cleared):
    p.block(14, 14, 114, 114, "#6b767c", 3, 3)
    for row in range(5):
        for column in range(3):
            x, y = 18 + column * 37 - (row % 2) * 10, 18 + row * 22
            if cleared and 1 <= row <= 3 and column == 1:
                continue
            p.block(max(x, 17), y, 33, 19, "#8b979c" if (row, column) != (2, 1) else "#a89a86", 2, 2)
    if cleared:
        p.rect(46, 40, 42, 64, 4, fill="#0a0e12", stroke="#2a3236", pen=3)
        lit(p, 67, 72, 36, "#ffd890", 0.5)


def exit_way(p, cleared):
    p.solid("M20 216 V70 Q24 18 80 16 Q136 18 140 70 V216Z", "#5a666c", 3.6)
    p.path("M44 216 V82 Q48 44 80 42 Q112 44 116 82 V216Z", fill=p.glow(80, 130, 110, "#fffbe8", "#ffe2a0", "#c98a4a"), stroke="#20282c", pen=3)
    lit(p, 80, 120, 78, "#fff0c0", 0.5)


def merchant(p, cleared):
    if cleared:
        grown(p, pouch_of, size=0.9)
        return
    FIGURES["4007"].stand_on(p, 92, 214, 1.12)


def pouch_of(p):
    heap(p, GOLD, BRONZE)


def bells(p, cleared):
    p.stick("M20 128 V28 M122 128 V28", WOOD, 8)
    p.stick("M8 30 H134", WOOD, 10)
    for index, x in enumerate((42, 71, 100)):
        p.line((x, 34), (x, 48), stroke="#2a2020", pen=3)
        with p.group(f"translate({x} 46) rotate({18 * (index - 1) if cleared else 0})"):
            p.solid("M-12 32 Q-10 2 0 0 Q10 2 12 32 L15 38 H-15Z", GOLD if cleared else BRONZE, 2.6)
            p.ball(0, 41, 4, BRONZE, 1.8)


def scales(p, cleared):
    p.block(46, 116, 50, 12, BRONZE, 3, 3)
    p.stick("M71 116 V34", BRONZE, 7)
    tilt = 14 if cleared else -10
    p.stick(f"M22 {48 + tilt} L71 40 L120 {48 - tilt}", BRONZE, 5)
    for x, y in ((22, 48 + tilt), (120, 48 - tilt)):
        p.line((x, y), (x - 17, y + 36), stroke="#3a2a20", pen=2).line((x, y), (x + 17, y + 36), stroke="#3a2a20", pen=2)
        p.solid(f"M{x - 20} {y + 35} H{x + 20} Q{x + 14} {y + 50} {x} {y + 50} Q{x - 14} {y + 50} {x - 20} {y + 35}Z", GOLD, 2.6)
    p.path(f"M112 {80 - tilt} Q124 {70 - tilt} 132 {60 - tilt}", stroke=WHITE, pen=5)


def stele(p, cleared):
    p.block(24, 108, 94, 20, dark(STONE, 0.15), 3, 3.2)
    p.solid("M36 110 V40 Q38 12 71 12 Q104 12 106 40 V110Z", STONE, 3.4)
    if cleared:
        for x in (58, 72, 86):
            p.path(f"M{x} 34 V92", stroke="#ffe08a", pen=4)
        lit(p, 71, 60, 60, "#ffe08a", 0.4)


def chess(p, cleared):
    p.block(40, 104, 62, 24, STONE, 3, 3.2).solid("M8 100 L30 78 H112 L134 100Z", light(STONE, 0.2), 3.2).block(8, 100, 126, 9, STONE, 2, 2.8)
    for x in (42, 62, 82, 102):
        p.line((x, 79), (x + (x - 71) * 0.4, 99), stroke=edge_of(STONE), pen=1.5)
    p.line((20, 89), (122, 89), stroke=edge_of(STONE), pen=1.5)
    for x, y, colour in ((44, 83, INK), (66, 93, WHITE), (84, 84, INK), (100, 94, WHITE)) if not cleared else ((66, 86, GOLD), ):
        p.oval(x, y, 7, 4.6, colour, 2)


OBJECTS = {"crate": crate, "chest": iron_chest, "bag": bag, "altar": altar, "rubble": rubble, "door": rusty_gate, "crossbow": crossbow, "gas": gas, "talking_stone": talking_stone, "child": child,
           "stairs": stairs, "secret": bricks_loose, "exit": exit_way, "merchant": merchant, "bells": bells, "scales": scales, "stele": stele, "chess": chess}
SIZES = {"door": (160, 224), "exit": (160, 224), "stairs": (210, 136), "merchant": (190, 224)}
for name, draw in OBJECTS.items():
    width, height = SIZES.get(name, (142, 136))
    for state in ("normal", "cleared"):
        p = PICTURES[f"obj_{name}/{state}"] = Icon(width, height, pivot=[0.5, 0.04])
        shadow(p)
        draw(p, state == "cleared")
    TEXTS[f"obj_{name}/obj_{name}.xml"] = (
        f'<Node name="obj_{name}" layer="SceneObj" position="0 0">\n  <BoxCollider size="{width / 100} {height / 100}" offset="0 {height / 200}"/>\n'
        + "".join(f'  <Node name="{state}" position="0 0"> <SpriteRenderer sprite="{state.lower()}" sortingLayer="Unit" sortingOrder="50"/> </Node>\n' for state in ("Normal", "Cleared"))
        + "</Node>\n")

for number, style in enumerate(STYLES):
    dice = random.Random(number + 3)
    behind(style, dice)
    before(style, dice)
    for kind in range(4):
        wall(style, kind, dice)
    for kind in range(2):
        door(style, kind, dice)
    for kind in range(len(ROOMS[style])):
        room(style, kind, dice)
    for name, picture in PICTURES.items():
        if name.startswith((f"{style}/wall", f"{style}/door", f"{style}/room")):
            widen(picture, style, SIDE if "/room" in name else 0)
    lists = {}
    for kind, (layer, names) in KINDS.items():
        names = [name for name in names if f"{style}/{name}" in PICTURES]
        lists[f"ElemsOfType{kind}"] = names
        TEXTS |= {f"{style}/{name}.xml": element(name, layer) for name in names}
    lists |= {"ElemsOfType7": [f"maze/obj_{name}" for name in OBJECTS], "ElemsOfType8": []}
    TEXTS[f"{style}/{style}.list.json"] = json.dumps(lists) + "\n"

# ---- The light that goes along with the party, and the first signpost

p = PICTURES["MazeMapRoot/shade"] = Icon(800, 400)
towards_the_light = (0.82,) * 5 + (0.6, 0.2, 0, 0, 0)
p.rect(0, 0, 800, 400, fill=p.across(*(("#04070b", strength) for strength in (*towards_the_light, 0, *reversed(towards_the_light)))))
p.pixelsPerUnit = 25
p = PICTURES["maze_start/signpost"] = Icon(150, 190, pivot=[0.5, 0.03])
shadow(p, 0.3)
p.stick("M75 182 V26", WOOD, 11)
p.solid("M20 34 H112 L136 58 L112 82 H20Z", light(WOOD, 0.15), 3.4)
for x in (38, 60, 82):
    p.path(f"M{x} 46 V70 M{x - 7} 54 H{x + 7}", stroke="#4a2c1a", pen=4)
with p.place(6, 84, 0.5):
    lantern(p, RED, GOLD)
TEXTS["maze_start/maze_start.xml"] = '<Node name="maze_start" layer="Map" position="0.55 2.2"> <SpriteRenderer sprite="signpost" sortingLayer="Unit" sortingOrder="40"/> </Node>\n'
