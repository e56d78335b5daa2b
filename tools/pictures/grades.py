"""Grounds and frames that come in a colour for each grade, from grey to red."""
from icon import *  # noqa: F403
import ui
from svg import dark, light, mix
from ui import BRASS, NIGHT, QUALITY, SEA

FOLDER = "atlas"
PICTURES = {}


def picture(name, *size, **options):
    made = PICTURES[name] = Icon(*size, **options)
    return made


def cell(name, colour, corner=None):
    p = picture(name, 100, border=28)
    p.rect(3, 3, 94, 94, 11, fill=p.glow(50, 42, 70, mix(NIGHT, colour, 0.8), mix(NIGHT, colour, 0.36), mix(NIGHT, colour, 0.2)))
    p.rect(3, 3, 94, 94, 11, stroke=p.down(light(colour, 0.45), colour, dark(colour, 0.35)), pen=4)
    for x, y, turn in ((3, 3, 0), (97, 3, 90), (97, 97, 180), (3, 97, 270)) if corner else ():
        with p.group(f"translate({x} {y}) rotate({turn})"):
            p.path(corner, fill=light(colour, 0.5), stroke=dark(colour, 0.6), pen=1.4)


def head(name, colour, fill=None):
    """Draws a ground behind a head, which covers all but its rim."""
    p = picture(name, 100, border=24)
    p.rect(2, 2, 96, 96, 18, fill=fill or p.glow(50, 44, 66, mix(SEA, colour, 0.7), mix(NIGHT, colour, 0.3)))
    p.rect(4, 4, 92, 92, 16, stroke=dark(colour, 0.6), pen=7)
    p.rect(4, 4, 92, 92, 16, stroke=p.down(light(colour, 0.55), colour, dark(colour, 0.3)), pen=4.4)
    return p


def row(name, colour):
    p = picture(name, 96, 64, border=(24, 20, 24, 20))
    p.rect(2, 2, 92, 60, 9, fill=p.across(mix(NIGHT, colour, 0.62), mix(NIGHT, colour, 0.25)))
    p.rect(2, 2, 92, 60, 9, stroke=mix(colour, "#ffffff", 0.15), pen=2.4, opacity=0.9)
    p.rect(4, 12, 5, 40, 2.5, fill=light(colour, 0.35))


for grade, colour in enumerate(QUALITY):
    PICTURES[f"CommonImage/item_bg_{grade}"] = ui.PICTURES[f"quality_{grade}"]
    cell(f"CommonImage/reward_bg_{grade}", colour, "M-1 17 Q-1 -1 17 -1 L11 5 L15 15 L5 11Z")
    cell(f"buildingaltas3/equip70_bg_{grade}", colour, "M-2 30 Q-4 -4 30 -2 L22 5 L14 5 L17 17 L5 14 L5 22Z")
    head(f"CommonImage/head_frame_{grade}", colour)
    row(f"friend/talk_bg_{grade}", colour)
for grade in range(2, 6):
    cell(f"pet/pet_frame_{grade}", QUALITY[grade], "M-2 16 Q4 4 16 -2 Q22 8 12 12 Q8 22 -2 16Z")
    row(f"pveinstancefinish/follower_row_{grade}", QUALITY[grade])
row("pveinstancefinish/exp_bg2", BRASS)

PICTURES["CommonImage/box"] = ui.PICTURES["cell_empty"]
head("CommonImage/headkuang2", "#5f7482", dark(NIGHT, 0.2))
head("CommonImage/headkuang2_o", BRASS)
crowned = head("lineagelogo/headkuang2_F", "#f0b93c")
for x, y, turn in ((4, 4, 0), (96, 4, 90), (96, 96, 180), (4, 96, 270)):
    with crowned.group(f"translate({x} {y}) rotate({turn})"):
        crowned.solid("M-2 24 Q-6 -6 24 -2 Q16 4 16 10 Q8 8 10 16 Q4 16 -2 24Z", "#ffd768", 1.6)
crowned.solid("M37 14 L32 3 L43 8 L50 1 L57 8 L68 3 L63 14Z", "#ffd768", 1.6)

skill_cell = picture("CommonImage/skillbox_lv1", 100, border=28)
skill_cell.rect(3, 3, 94, 94, 22, fill=skill_cell.down(SEA, dark(NIGHT, 0.2)), stroke=skill_cell.down("#a9b8c2", "#56666f"), pen=5)

for number, colour in enumerate(("#b5743c", "#c3d0d8", "#f0b93c"), 1):
    p = picture(f"fightmain/buff_frame_{number}", 80)
    p.circle(40, 40, 34, fill=dark(NIGHT, 0.1), stroke=dark(colour, 0.65), pen=9)
    p.circle(40, 40, 34, stroke=p.down(light(colour, 0.5), colour, dark(colour, 0.3)), pen=5.5)
    for turn in range(0, 360, 120 if number == 1 else 90 if number == 2 else 60):
        with p.group(f"translate(40 40) rotate({turn})"):
            p.solid("M0 -39 L5 -33 L0 -27 L-5 -33Z", light(colour, 0.3), 1.6)

for name, colour, x, turn in (("me", "#2f6b5c", 72, -1), ("other", "#2b4355", 0, 1)):
    p = picture(f"CommonImage/friend_popo_{name}", 72, 56, border=(26, 14, 26, 32))
    with p.group(f"translate({x} 0) scale({turn} 1)"):
        p.path("M22 3 H58 Q69 3 69 14 V42 Q69 53 58 53 H24 Q13 53 13 42 V26 L3 17 L14 13 Q15 3 22 3Z", fill=p.down(light(colour, 0.1), colour), stroke=light(colour, 0.35), pen=2)
row("friend/talk_kuang", "#5f8fa5")


# ---- Medals for the first three of a ranking, and hearts for the steps of a pet's loyalty

def medal(name, colour, points):
    p = picture(name, 64)
    for turn in (-1, 1):
        p.path(f"M{32 + turn * 3} 30 L{32 + turn * 20} 60 L{32 + turn * 12} 58 L{32 + turn * 5} 63 L{32 - turn * 6} 36Z", fill="#b8392e", stroke="#4a1410", pen=2)
    p.circle(32, 25, 21, fill=p.down(light(colour, 0.5), colour, dark(colour, 0.25), top=4, bottom=46), stroke=dark(colour, 0.6), pen=3)
    p.circle(32, 25, 15, stroke=dark(colour, 0.35), pen=1.8)
    p.path(points, stroke=dark(colour, 0.72), pen=5)


medal("CommonImage/medal_1", "#f2b93a", "M28 19 L33 15 V35")
medal("CommonImage/medal_2", "#c3d0d8", "M26 19 Q28 14 33 15 Q39 18 36 24 L26 35 H38")
medal("CommonImage/medal_3", "#c9824a", "M26 16 H37 L31 23 Q39 23 38 30 Q36 37 26 34")
for name, colour, edge in (("dian1", "#ffd24a", "#7a4a14"), ("dian2", "#44586a", "#1c2a36")):
    p = picture(f"pet/{name}", 32)
    if name == "dian1":
        p.circle(16, 16, 16, fill=p.glow(16, 16, 16, (colour, 0.7), (colour, 0)))
    p.path("M16 26 Q4 18 6 11 Q9 5 16 11 Q23 5 26 11 Q28 18 16 26Z", fill=p.down(light(colour, 0.35), colour), stroke=edge, pen=2)
