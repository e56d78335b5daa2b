"""The daily challenges, and what the tower grants."""
from icon import *  # noqa: F403
from svg import dark
from things import *  # noqa: F403
from views import cave, light_at, put

PICTURES = {}
PICTURES["tower_boon_armour"] = drawn(body_armour, BRONZE, GOLD)
PICTURES["tower_boon_calm"] = drawn(incense)
PICTURES["tower_boon_hp"] = drawn(soup, RED, "#f2c45a", (lump, WHITE), (lump, GREEN), (lump, WHITE))
PICTURES["tower_boon_revive"] = drawn(lamp, JADE)


def honed(p):
    with p.turned(0, 0.9, 0, 14):
        whetstone(p)
    sword(p, SILVER, GOLD, 70, 0.9, 2, -18)


PICTURES["tower_boon_skill"] = drawn(honed)


# ---- Where the challenges lead

p = PICTURES["challenge_0"] = Icon(480, 276)
p.rect(0, 0, 480, 276, fill=p.down("#3a2c20", "#1c130e"))
light_at(p, 240, 150, 190, "#ffce6a", 0.8)
for row, (y, count, size) in enumerate(((132, 5, 0.52), (160, 7, 0.6), (192, 8, 0.72))):
    for place in range(count):
        put(p, 240 - 48 * size + (place - (count - 1) / 2) * 62 * size * 1.3, y + abs(place - (count - 1) / 2) * 6 - 20, size, coin, (GOLD, "#e0a02e", BRONZE)[(place + row) % 3])
cave(p, "#5b4534")
put(p, 196, 150, 0.95, chest, WOOD, GOLD)

p = PICTURES["challenge_1"] = Icon(480, 276)
p.rect(0, 0, 480, 276, fill=p.down("#4a3a2c", "#241a14"))
light_at(p, 240, 120, 230, "#9fe0b0", 0.5)
for y in (84, 172):
    for place, colour in enumerate((JADE, RED, BLUE, PURPLE, GREEN, ORANGE, JADE, RED)):
        put(p, 4 + place * 59, y - 66, 0.66, *((jar, dark(colour, 0.15), WOOD) if (place + y) % 3 else (bottle, "#d5e8ea", colour)))
    p.block(-6, y, 492, 12, WOOD)
p.block(-6, 246, 492, 40, "#7a4d2a")
put(p, 196, 164, 0.95, incense)
put(p, 96, 176, 0.8, bowl, BONE, GREEN)
put(p, 300, 176, 0.8, ginseng)
