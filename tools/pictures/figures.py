"""The units of the game: who wears what. Writes their skeletons, the templates that carry them, and their portraits."""
from icon import BONE, BRONZE, GOLD, IRON, JADE, LEATHER, PAPER, PINK, RED, SILVER, WHITE, WOOD, YELLOW
import beasts
import spirits
from people import person

PEOPLE = {
    1010: dict(hair=("short", "#3b2a20", ""), coat="#54708a", trim=SILVER, clothes="armour", weapon="halberd", stern=2,
               hats=[("helmet", "#7b93a5", GOLD)]),
    1020: dict(hair=("parted", "#2a2430", "long"), coat="#7b4ba8", trim=GOLD, clothes="robe", weapon="talisman", eyes="#8a4fc0",
               hats=[("tall_hat", "#6a3d96", GOLD)]),
    1030: dict(hair=("spiky", "#222222", ""), coat="#39424f", trim=RED, clothes="tunic", weapon="dagger", stern=3, eyes="#b33a32",
               hats=[("hood", "#39424f", RED), ("veil", "#2c333e", RED)]),
    1040: dict(hair=("swept", "#5a3a22", "braid"), coat="#4f9a63", trim=WHITE, clothes="robe", weapon="herbs", eyes="#3f8a50"),
    1050: dict(hair=("bald", "#2b1d17", ""), coat="#d88a34", trim="#9c2f28", clothes="robe", weapon="staff", stern=1, mouth="grin",
               hats=[("beads", RED, RED)]),
    1060: dict(hair=("short", "#7a4a26", "tail"), coat="#5c7a3c", trim=LEATHER, clothes="tunic", weapon="bow", eyes="#5f7d35",
               hats=[("straw_hat", "#dfb765", RED)]),
    1070: dict(hair=("straight", "#1f1f2c", "long"), coat="#3f93cf", trim=WHITE, clothes="robe", weapon="zither", eyes="#3670b8",
               hats=[("flower", PINK, RED)]),
    1080: dict(hair=("swept", "#44403c", "tail"), coat="#a8452f", trim=YELLOW, clothes="robe", weapon="lamp", stern=1,
               eyes="#c47a1e", hats=[("band", "#7d2a20", YELLOW)]),
    1090: dict(hair=("straight", "#33231a", ""), coat="#8fbf5a", trim=RED, clothes="tunic", weapon="gourd", mouth="grin", size=0.84,
               hats=[("buns", "#33231a", RED)]),

    2001: dict(hair=("spiky", "#4b4b4b", ""), coat="#88929a", trim="#3f93cf", clothes="tunic", weapon="spear",
               hats=[("band", "#3f93cf", WHITE)]),
    2002: dict(hair=("short", "#3b2a20", ""), coat="#b9744a", trim=WHITE, clothes="apron", weapon="pan", mouth="grin", wide=True,
               hats=[("cap", WHITE, RED)]),
    2003: dict(hair=("parted", "#2a1c18", ""), coat="#3d7f8c", trim=GOLD, clothes="robe", weapon="abacus",
               hats=[("top_knot", "#2a1c18", GOLD)]),
    2004: dict(hair=("short", "#6a6a6a", ""), coat="#7c8488", trim=WOOD, clothes="tunic", weapon="hammer", stern=2, mouth="flat",
               wide=True, hats=[("band", WOOD, IRON)]),
    2005: dict(hair=("swept", "#1d1d1d", ""), coat="#a3263c", trim=GOLD, clothes="robe", weapon="cards", eyes="#b07a1a",
               hats=[("crown", GOLD, RED)]),
    2006: dict(hair=("straight", "#6b3a20", ""), coat="#f0b0a0", trim=YELLOW, clothes="robe", weapon="small_lamp", size=0.84,
               hats=[("buns", "#6b3a20", YELLOW)]),
    2007: dict(hair=("short", "#b9bdc0", "tail"), coat="#6d5a3a", trim=LEATHER, clothes="tunic", weapon="bow", stern=2, patch=True,
               mouth="flat", hats=[("eye_patch", LEATHER, LEATHER)]),
    2008: dict(hair=("spiky", "#2b1a10", ""), coat="#bd7f42", trim=GOLD, clothes="armour", weapon="sword", stern=2,
               hats=[("band", "#8c2f2a", GOLD)]),
}

# Those who only walk like people.
WALKERS = {
    3001: dict(hair=("bald", "#5b3a24", ""), face=spirits.lantern, **spirits.dots("#3a1a10", 6), coat="#6d4a3a", trim="#ef9a3a",
               clothes="robe", skin="#4a3328", weapon="cane", size=0.84),
    3002: dict(hair=("bald", "#3a3a3a", ""), face=spirits.paper, **spirits.dots(), coat="#f4ecd8", trim=RED, clothes="robe",
               skin="#fbf6e8", trousers="#e8dcc0", boots="#c9343b", size=0.84),
    3003: dict(hair=("bald", "#7a4a30", ""), face=spirits.clay, **spirits.dots("#3a2218", 4.5), coat="#a8704a", trim="#7d4c30",
               clothes="armour", skin="#c48a5e", trousers="#8c5a3a", boots="#6b4028", weapon="spear", size=0.84),
    3004: dict(hair=("bald", "#3a2a20", ""), face=spirits.darkness, **spirits.glowing("#6fe0d0"), coat="#8a5a3c", trim="#b07a4a",
               clothes="armour", skin="#3a3f45", trousers="#33302e", boots="#5c3a26", weapon="sword", size=0.86,
               hats=[("helmet", "#96603c", "#c98a4a")]),
    3101: dict(hair=("short", "#20242c", ""), coat="#3c4a63", trim="#e88a3a", clothes="armour", skin="#c9d3d0", eyes="#e0702a", stern=4,
               mouth="flat", weapon="lamp", size=1.12, hats=[("tall_hat", "#2c374c", "#e88a3a")]),
    3102: dict(hair=("parted", "#1f1418", "long"), coat="#d8343a", trim=WHITE, clothes="robe", skin="#fdf4ec", eyes="#c9242c",
               weapon="scissors", size=1.1, hats=[("flower", WHITE, RED)]),
    3203: dict(hair=("swept", "#2a1a30", "long"), face=spirits.mask, **spirits.glowing("#f0b93c", 6, 4), coat="#5a2a6b", trim=GOLD,
               clothes="robe", skin="#d8c8c0", weapon="lamp", size=1.42, hats=[("crown", GOLD, RED)]),
    3204: dict(hair=("bald", "#3a2a20", ""), face=spirits.skull, **spirits.glowing("#9fe86a", 3.5, 3.5), coat="#4a3a2c", trim="#c9a45a",
               clothes="robe", skin=BONE, weapon="abacus", size=1.42, hats=[("cap", "#2e2622", "#c9a45a")]),
    3301: dict(hair=("bald", "#55606a", ""), face=spirits.stone, **spirits.glowing("#ffb84a"), coat="#77828a", trim="#5f6a72",
               clothes="armour", skin="#8d989f", trousers="#68737b", boots="#545e66", weapon="log", size=1.42, wide=True),
    3402: dict(hair=("bald", "#1a1a1a", ""), face=spirits.blank, open=spirits.nothing, shut=spirits.nothing, coat="#26262e", trim=RED,
               clothes="robe", skin="#e9e4da", weapon="talisman", size=1.42, hats=[("tall_hat", "#1c1c22", RED)]),
}

FIGURES = {str(unit): person(look) for unit, look in (PEOPLE | WALKERS).items()}

FIGURES |= {
    "3005": beasts.fox(0.95, "#3a3350", "#5a4f7a", "#d86af0"), "3006": beasts.bat(0.92, "#6a5470", "#d89aa8"),
    "3007": beasts.beetle(0.98, "#b9803c", GOLD), "3008": beasts.ghost(0.9, "#a8cfd4", "#5fa8c8"),
    "3201": beasts.goose(1.3, "#8f9aa0", RED), "3202": beasts.ghost(1.42, "#b8683c", "#e0a060", "#3a1c12"),
    "3205": beasts.bell_heart(1.35), "3401": beasts.toad(1.45, "#8f9a4a", GOLD),
    "pet_fox": beasts.fox(1, "#f4f2ec", "#ffffff"), "pet_lion": beasts.lion(1, "#a9b3b8", "#7d8a92"),
    "pet_bronze_bird": beasts.bird(1, "#c98a45", "#5fa890"), "pet_ink_fish": beasts.fish(1, "#3f4a63", "#7a8fc0"),
    "pet_kite": beasts.kite(1, "#f4e2b0", "#e05a48"), "pet_lamp_sprite": beasts.lamp_sprite(1, "#8c4a2a", "#ff9a3a"),
}

# Festive dress: the same people in red and gold.
for unit in (1010, 1020, 1030, 1040, 2005, 2008):
    look = PEOPLE[unit]
    hats = [(hat, "#c9343b" if hat in ("helmet", "tall_hat", "hood", "band") else colour, GOLD) for hat, colour, _ in look["hats"]] if look.get("hats") else [("flower", "#f2b33c", RED)]
    FIGURES[f"{unit}_1"] = person(look | dict(coat="#c9343b" if unit != 2005 else "#2f6f8c", trim=GOLD, belt="#f2d27a", hats=hats))

# Those who only talk: they have portraits, no figure of their own.
TALKERS = {
    4001: dict(hair=("short", "#d9dcdc", ""), coat="#5b6b8a", trim=GOLD, clothes="robe", weapon="cane",
               hats=[("top_knot", "#d9dcdc", GOLD), ("beard", "#e6e8e6", WHITE)]),
    4002: dict(hair=("swept", "#3a2a22", ""), coat="#b0543a", trim=PAPER, clothes="apron", hats=[("band", "#7d2f24", GOLD), ("moustache", "#3a2a22", RED)]),
    4003: dict(hair=("short", "#2a2a2a", ""), coat="#6b4a34", trim=IRON, clothes="apron", weapon="hammer", stern=2, mouth="grin", wide=True,
               hats=[("band", "#8f9aa0", RED), ("beard", "#2f2a28", RED)]),
    4004: dict(hair=("parted", "#8d8f92", "tail"), coat="#3f6f6a", trim=PAPER, clothes="robe", weapon="cards", mouth="grin",
               hats=[("cap", "#2f4f4c", PAPER), ("moustache", "#8d8f92", RED)]),
    4005: dict(hair=("swept", "#2a2a33", "long"), coat="#4a3a6b", trim=YELLOW, clothes="robe", eyes="#b9a02a", hats=[("tall_hat", "#3a2c58", YELLOW)]),
    4006: dict(hair=("short", "#5a3420", ""), coat="#d8c8a0", trim=RED, clothes="apron", weapon="pan", mouth="grin", wide=True,
               hats=[("cap", WHITE, "#4f9a63")]),
    4007: dict(hair=("spiky", "#6b4a2a", ""), coat="#8a6b3c", trim="#4f9a63", clothes="tunic", mouth="grin", weapon="cane",
               hats=[("straw_hat", "#c9a45a", "#4f9a63")]),
}
PORTRAITS = FIGURES | {str(unit): person(look) for unit, look in TALKERS.items()} | {"4008": beasts.bell_heart(1)}

# What fights and maps hang on a unit: figure, places of its name plate, popups and effects; touches find the box.
UNIT = """<Node name="{name}" layer="Unit" position="0 0 0">
  <BoxCollider size="{wide} {high}" offset="0 {middle}"/>
  <Node name="shadow" position="0 0 0" scale="{shadow}"> <SpriteRenderer sprite="SceneFx/shadow" sortingLayer="Unit" sortingOrder="50"/> </Node>
  <Node name="animation" position="0 0 0"/>
  <Node name="actions" position="0 0 0"/>
  <Node name="hudNode" position="0 0 0"> <Node name="top" position="0 {top} 0"/> <Node name="buttom" position="0 -0.12 0"/> </Node>
  <Node name="effectNode" position="0 0 0"/>
</Node>
"""

FOLDER = "skeletons"
PICTURES, TEXTS = {}, {}
for name, figure in FIGURES.items():
    PICTURES |= {f"{name}/{part}": picture for part, picture in figure.pictures().items()}
    TEXTS[f"skeletons/{name}/{name}.skeleton.json"] = figure.skeleton()
    wide, high = figure.size
    TEXTS[f"units/{name}.xml"] = UNIT.format(name=name, wide=wide, high=high, middle=high / 2, shadow=round(wide, 2), top=round(high + 0.1, 2))
