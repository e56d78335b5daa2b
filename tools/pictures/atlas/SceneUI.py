"""Marks that lie at the feet of units."""
from math import cos, pi, sin

from icon import Icon
from svg import Picture, light

PICTURES = {}


def aim(name, colour, width, points):
    """A ring on the ground, seen from the side, with points towards its middle."""
    height = width // 3
    p = PICTURES[name] = Picture(width, height)
    x, y = width / 2, height / 2
    p.ellipse(x, y, x - 1, y - 1, fill=p.glow(x, y, x, (colour, 0), (colour, 0.08), (colour, 0.4)))
    p.ellipse(x, y, x - 5, y - 4, stroke=colour, pen=5, opacity=0.55)
    p.ellipse(x, y, x - 5, y - 4, stroke=light(colour, 0.45), pen=2)
    if points:
        for side in (-1, 1):
            edge, tip = x + side * (x - 4), x + side * x * 0.55
            p.shape((edge, y - 6), (tip, y), (edge, y + 6), fill=light(colour, 0.3), stroke="#1a1412", pen=1.5)


for size, ending in ((132, ""), (230, "2")):
    aim(f"aim_me{ending}", "#f2c14a", size, False)
    aim(f"aim_ebemy{ending}", "#ee4b3a", size, True)
aim("aim_friend", "#58d08a", 132, True)
aim("aim_choice", "#ffe9a8", 132, False)

p = PICTURES["hourglass"] = Icon(96, shown=0.5)
p.block(22, 10, 52, 12, "#bd7f42")
p.block(22, 74, 52, 12, "#bd7f42")
p.solid("M28 22 H68 Q68 40 52 48 Q68 56 68 74 H28 Q28 56 44 48 Q28 40 28 22Z", "#cfe7ee")
p.path("M33 32 H63 Q60 40 48 47 Q36 40 33 32Z M32 72 Q34 62 48 58 Q62 62 64 72Z", fill="#f0b93c")

p = PICTURES["leader"] = Icon(96, shown=0.3)
p.solid("M10 78 L4 28 L28 48 L48 12 L68 48 L92 28 L86 78Z", "#f0b93c", 6)
p = PICTURES["link"] = Icon(96, shown=0.3)
p.stick("M40 56 L56 40 M34 44 L22 56 Q14 66 24 74 Q32 82 42 74 L50 66 M62 52 L74 40 Q82 30 72 22 Q64 14 54 22 L46 30", "#8fd8f0", 9)

# The burst behind the number of a critical hit.
p = PICTURES["crit_burst"] = Picture(220, 130)
for far, colour, opacity in ((1, "#c9301c", 0.85), (0.74, "#ff8a2e", 0.9)):
    points = []
    for index in range(28):
        reach = far * (1 if index % 2 == 0 else 0.66) * (1 if index % 4 else 0.88)
        points.append((round(110 + 106 * reach * cos(index * pi / 14)), round(65 + 60 * reach * sin(index * pi / 14))))
    p.shape(*points, fill=colour, opacity=opacity)
