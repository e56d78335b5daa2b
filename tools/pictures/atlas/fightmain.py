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
for name, mark in MAP.items():
    PICTURES[f"mapicon_{name}"] = drawn(*mark, shown=0.5)
for name in ("box", "object", "obstacle", "pickup", "trap"):
    p = PICTURES[f"mapicon_{name}_mst"] = drawn(*MAP[name], shown=0.5)
    with p.place(46, 44, 0.54):
        skull(p, "#ffb9a0")
