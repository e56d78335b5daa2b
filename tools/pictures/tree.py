"""The blossoming tree that sways in the town: a trunk, and three crowns that move against each other."""
import random
from math import cos, radians, sin

from icon import *  # noqa: F403
from svg import dark, light

FOLDER = "skeletons"
dice = random.Random(3)


def crown(radius, colour, petals):
    p = Icon(radius * 2 + 12, radius * 2 + 4)
    middle = radius + 6
    for angle in range(0, 360, 40):
        p.ball(round(middle + cos(radians(angle)) * radius * .62), round(radius + 2 + sin(radians(angle)) * radius * .56), radius * .36, colour, 2.4)
    p.circle(middle, radius + 2, radius * .74, fill=p.down(light(colour, 0.22), colour, dark(colour, 0.14)))
    for _ in range(petals):
        p.circle(middle + dice.randint(-radius // 2, radius // 2), radius + dice.randint(-radius // 2, radius // 2), 3, fill=light(colour, 0.5))
    return p


trunk = Icon(90, 150)
trunk.solid("M36 148 Q42 90 34 54 L18 26 L26 20 L42 44 L46 12 L56 12 L54 46 L72 24 L80 30 L58 62 Q54 100 62 148Z", "#7a5638", 3)
PICTURES = {f"building_bg/{name}": picture for name, picture in
             {"trunk": trunk, "crown_left": crown(46, "#d8828f", 9), "crown_right": crown(52, "#e39aa2", 10), "crown_top": crown(58, "#eeb0b4", 12)}.items()}
