"""What the tower grants."""
from icon import *  # noqa: F403
from things import *  # noqa: F403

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
