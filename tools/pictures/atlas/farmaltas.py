"""Fields: sown, green, ripe; and the mark of a harvest."""
from icon import *  # noqa: F403
from svg import light
from things import *  # noqa: F403

PICTURES = {}


def sprout(p):
    p.stick("M48 84 V54", GREEN, 5)
    p.solid("M48 58 Q24 58 22 38 Q44 36 48 58Z M48 58 Q72 58 74 38 Q52 36 48 58Z", light(GREEN, 0.15))


def green_plant(p, crop):
    if crop is cabbage:
        return p.solid("M48 84 Q10 84 10 50 Q30 52 34 64 Q32 38 48 34 Q64 38 62 64 Q66 52 86 50 Q86 84 48 84Z", GREEN)
    if crop is mushrooms:
        return mushroom(p, 0, 14, 0.6)
    if crop is wheat:
        for x in (-18, -6, 6, 18):
            p.stick(f"M48 88 Q{48 + x / 2} 50 {48 + x} 22", "#8fbf4a", 4)
        return None
    for turn in (-50, -20, 20, 50):
        with p.group(f"translate(48 86) rotate({turn})"):
            p.solid("M0 0 Q-14 -24 0 -52 Q14 -24 0 0Z", GREEN)
    return None


def ripe_plant(p, crop):
    if crop is chillies:
        green_plant(p, crop)
        with p.turned(0, 0.75, 0, 8):
            return chillies(p)
    return crop(p)


def field(p, plant, *arguments):
    p.solid("M100 18 L194 66 L100 116 L6 66Z", "#8a5a36")
    p.path("M6 66 L100 116 L194 66 V76 L100 127 L6 76Z", fill="#5a3820", stroke=edge_of(WOOD), pen=2.4)
    for shift in (0, 1, 2):
        p.mark(f"M{36 + shift * 31} {59 - shift * 16} L{124 + shift * 31} {104 - shift * 16}", "#6a4226", 5)
    for x, y in ((100, 40), (69, 56), (131, 56), (38, 68), (100, 72), (162, 68), (69, 86), (131, 86), (100, 102)):
        with p.place(x - 19, y - 34, 0.4):
            plant(p, *arguments)


def harvest(p, crop):
    p.solid("M48 94 L36 80 Q6 76 6 42 Q8 4 48 4 Q88 4 90 42 Q90 76 60 80Z", PAPER, 4)
    with p.turned(0, 0.64, 0, -5):
        crop(p)


for crop in (cabbage, chillies, mushrooms, radish, wheat):
    PICTURES[f"{crop.__name__}_seed"] = drawn(field, sprout, width=200, height=132)
    PICTURES[f"{crop.__name__}_grow"] = drawn(field, green_plant, crop, width=200, height=132)
    PICTURES[f"{crop.__name__}_ripe"] = drawn(field, ripe_plant, crop, width=200, height=132)
    PICTURES[f"{crop.__name__}_mark"] = drawn(harvest, crop)
