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


def rows(p, plant, *arguments):
    """Draws plants along the furrows of their plot."""
    for y, apart in ((64, 36), (87, 40), (110, 44)):
        for place in (-1.5, -0.5, 0.5, 1.5):
            with p.place(100 + place * apart - 19, y - 34, 0.4):
                plant(p, *arguments)


def harvest(p, crop):
    p.solid("M48 94 L36 80 Q6 76 6 42 Q8 4 48 4 Q88 4 90 42 Q90 76 60 80Z", PAPER, 4)
    with p.turned(0, 0.64, 0, -5):
        crop(p)


for crop in (cabbage, chillies, mushrooms, radish, wheat):
    PICTURES[f"{crop.__name__}_seed"] = drawn(rows, sprout, width=200, height=132)
    PICTURES[f"{crop.__name__}_grow"] = drawn(rows, green_plant, crop, width=200, height=132)
    PICTURES[f"{crop.__name__}_ripe"] = drawn(rows, ripe_plant, crop, width=200, height=132)
    PICTURES[f"{crop.__name__}_mark"] = drawn(harvest, crop)
