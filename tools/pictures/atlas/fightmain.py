"""The marks of the small map."""
from buffs import skull
from icon import *  # noqa: F403
from signs import horned_skull, question, secret_door
from svg import dark, light
from things import *  # noqa: F403

PICTURES = {}


def stairs(p):
    for step in range(4):
        p.block(10 + step * 19, 66 - step * 18, 19, 24 + step * 18, light(STONE, 0.3 - step * 0.08), 1)


def spikes(p):
    for x in (12, 36, 60):
        p.solid(f"M{x} 78 L{x + 12} 14 L{x + 24} 78Z", SILVER)
    p.block(4, 74, 88, 14, dark(STONE, 0.2))


def coin_bag(p):
    pouch(p, "#b9803c", coin, GOLD)


MAP = {"bell": (bell, GOLD), "box": (chest, WOOD, GOLD), "mst": (skull,), "object": (question,), "obstacle": (heap, STONE, dark(STONE, 0.15)),
       "pickup": (pouch, "#5f9fc4"), "secret": (secret_door,), "shop": (coin_bag,), "stairs": (stairs,), "trap": (spikes,),
       "boss": (horned_skull,)}
def on_map(name, shape, *arguments, size=24):
    """Draws a mark three times as fine as it lies on the map, which is shown enlarged."""
    p = PICTURES[name] = drawn(shape, *arguments, shown=size / 32)
    p.pixelsPerUnit = 300
    return p


for name, mark in MAP.items():
    on_map(f"mapicon_{name}", *mark)
for name in ("box", "object", "obstacle", "pickup", "trap"):
    p = on_map(f"mapicon_{name}_mst", *MAP[name])
    with p.place(46, 44, 0.54):
        skull(p, "#ffb9a0")


# ---- Rooms, roads and where the party is

def tile(p, colour, rim):
    p.rect(5, 5, 86, 86, 16, fill=p.down(light(colour, 0.16), colour, dark(colour, 0.3)), stroke=dark(colour, 0.62), pen=9)
    p.rect(10, 10, 76, 76, 12, stroke=rim, pen=4, opacity=0.9)


def step(p, colour):
    p.ball(48, 48, 32, colour, 9)


def party(p):
    p.aura("#ffd24a")
    p.ball(48, 48, 30, GOLD, 7)
    with p.turned(0, 0.5):
        flame(p)


def party_on_its_way(p):
    party(p)
    p.solid("M96 48 L74 29 Q85 48 74 67Z", RED, 5)  # an arrow to the right: the map turns it


for name, colour, rim in (("unpass", "#35495a", "#5b7386"), ("pass", "#5f86a0", "#a9c8d8"), ("born", "#5a9a6a", "#b8e8b0")):
    on_map(f"map_room_{name}", tile, colour, rim, size=30)
    on_map(f"map_road_{name}", step, colour, size=12)
on_map("battle_map_team", party, size=26)
on_map("battle_map_team2", party_on_its_way, size=26)


# ---- The card of a choice, which grows with its words

p = PICTURES["choice_card"] = Icon(160, 200, border=(44, 44, 44, 60))
p.rect(4, 4, 152, 192, 18, fill=p.down("#33536a", "#1a2c3a", bottom=200), stroke="#0c1620", pen=6)
p.rect(8, 8, 144, 184, 15, stroke=p.down("#ffe2a0", "#c99b4f", "#6a4a1c"), pen=4)
for x, y, sx, sy in ((10, 10, 1, 1), (150, 10, -1, 1), (10, 190, 1, -1), (150, 190, -1, -1)):
    with p.group(f"translate({x} {y}) scale({sx} {sy})"):
        p.path("M6 34 V16 Q6 6 16 6 H34 M14 26 Q14 14 26 14", stroke="#e8c06a", pen=3)
