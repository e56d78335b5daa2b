"""Pictures that explain the game to newcomers."""
from beasts import FIGURES as BEASTS
from cast import FIGURES as PEOPLE
from icon import *  # noqa: F403
from svg import dark
from things import *  # noqa: F403

FOLDER = "misc"
PICTURES = {}


def board(name):
    p = PICTURES[name] = Icon(800, 420)
    p.rect(3, 3, 794, 414, 18, fill=p.down("#24394b", "#14222e"), stroke="#c99b4f", pen=5)
    return p


def fight(p):
    """Whose turn it is, who stands where, and whom a skill reaches."""
    p.rect(12, 270, 776, 138, 10, fill=p.down("#6d7a72", "#3c4742", top=270, bottom=408))
    order = ("1060", "3006", "1010", "3002", "1040", "3001")
    for index, name in enumerate(order):
        x, enemy = 210 + index * 76, name in BEASTS
        p.ball(x, 52, 29, "#8a3a38" if enemy else "#3a6a86", 3)
        figure = (PEOPLE | BEASTS)[name]
        left, top, wide = figure.face
        figure.stand_on(p, x - (left + wide / 2) * 0.46, 52 - (top + wide / 2) * 0.46, 0.46)
    p.solid("M166 52 L140 36 V46 H116 V58 H140 V68Z", GOLD, 2.6)
    for index, name in enumerate(("1010", "2001", "1060", "1040")):
        x = 330 - index * 84
        PEOPLE[name].stand_on(p, x, 326, 0.98 * PEOPLE[name].size)
        dots(p, x, 352, index, "#8fd0f0", (0, 1))
    for index, name in enumerate(("3003", "3002", "3001")):
        x = 476 + index * 98
        BEASTS[name].stand_on(p, x, 326, 0.98 * BEASTS[name].size, flip=True)
        dots(p, x, 352, index, "#f0988a", (0, 1))
    p.path("M364 200 Q440 130 520 190", stroke=edge_of(GOLD), pen=12).path("M364 200 Q440 130 520 190", stroke=GOLD, pen=6)
    p.solid("M536 206 L506 200 L524 176Z", GOLD, 2.6)


def dots(p, x, y, place, colour, reached):
    """Draws one of four places, counted from the middle, with as many dots; reached places shine."""
    p.ball(x, y + 12, 15, colour if place in reached else dark(colour, 0.55), 3)
    for index in range(place + 1):
        p.circle(x - place * 3.5 + index * 7, y + 12, 2.6, fill="#14222e")


def floor_plan(p):
    rooms = {(120, 210): "here", (300, 110): "foe", (300, 310): "chest", (490, 110): "ask", (490, 310): None, (680, 210): "stairs"}
    for a, b in (((120, 210), (300, 110)), ((120, 210), (300, 310)), ((300, 110), (490, 110)), ((300, 310), (490, 310)), ((490, 110), (680, 210)), ((490, 310), (680, 210))):
        p.line(a, b, stroke="#0c151d", pen=26).line(a, b, stroke="#5b7386", pen=16)
        for step in range(1, 5):
            x, y = a[0] + (b[0] - a[0]) * step / 5, a[1] + (b[1] - a[1]) * step / 5
            p.circle(x, y, 4.4, fill="#dbe6ea" if a == (120, 210) else "#32485a")
    for (x, y), kind in rooms.items():
        seen = kind in ("here", "foe", "chest")
        p.block(x - 47, y - 47, 94, 94, "#6f8da3" if seen else "#3a5062", 10, 4)
        with p.place(x - 34, y - 34, 0.7):
            if kind == "foe":
                p.solid("M48 12 Q82 12 82 46 Q82 60 70 66 V82 H26 V66 Q14 60 14 46 Q14 12 48 12Z", BONE)
                p.circle(34, 46, 10, fill=INK).circle(62, 46, 10, fill=INK)
            elif kind == "chest":
                chest(p, WOOD, GOLD)
            elif kind == "ask":
                p.stick("M32 34 Q32 14 50 14 Q68 16 66 34 Q64 46 49 52 V62", GOLD, 9)
                p.ball(49, 80, 6, GOLD)
            elif kind == "stairs":
                for step in range(4):
                    p.block(14 + step * 17, 66 - step * 16, 68 - step * 17, 16, STONE, 1)
    p.circle(120, 210, 60, stroke=GOLD, pen=6)
    PEOPLE["1010"].stand_on(p, 120, 246, 0.5)


fight(board("guide_fight"))
floor_plan(board("guide_map"))
