"""The units of the game: who wears what. Writes their skeletons, the templates that carry them, and their portraits."""
from icon import BRONZE, GOLD, IRON, JADE, LEATHER, PAPER, PINK, RED, SILVER, WHITE, WOOD, YELLOW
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
    1090: dict(hair=("straight", "#33231a", ""), coat="#8fbf5a", trim=RED, clothes="tunic", weapon="gourd", mouth="grin", small=True,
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
    2006: dict(hair=("straight", "#6b3a20", ""), coat="#f0b0a0", trim=YELLOW, clothes="robe", weapon="small_lamp", small=True,
               hats=[("buns", "#6b3a20", YELLOW)]),
    2007: dict(hair=("short", "#b9bdc0", "tail"), coat="#6d5a3a", trim=LEATHER, clothes="tunic", weapon="bow", stern=2, patch=True,
               mouth="flat", hats=[("eye_patch", LEATHER, LEATHER)]),
    2008: dict(hair=("spiky", "#2b1a10", ""), coat="#bd7f42", trim=GOLD, clothes="armour", weapon="sword", stern=2,
               hats=[("band", "#8c2f2a", GOLD)]),
}

FIGURES = {str(unit): person(look) for unit, look in PEOPLE.items()}

# Festive dress: the same people in red and gold.
for unit in (1010, 1020, 1030, 1040, 2005, 2008):
    look = PEOPLE[unit]
    hats = [(hat, "#c9343b" if hat in ("helmet", "tall_hat", "hood", "band") else colour, GOLD) for hat, colour, _ in look["hats"]] if look.get("hats") else [("flower", "#f2b33c", RED)]
    FIGURES[f"{unit}_1"] = person(look | dict(coat="#c9343b" if unit != 2005 else "#2f6f8c", trim=GOLD, belt="#f2d27a", hats=hats))

# What fights and maps hang on a unit: figure, places of its name plate, popups and effects; touches find the box.
UNIT = """<Node name="{name}" layer="Unit" position="0 0 0">
  <BoxCollider size="{wide} {high}" offset="0 {middle}"/>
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
    TEXTS[f"units/{name}.xml"] = UNIT.format(name=name, wide=wide, high=high, middle=high / 2, top=round(high + 0.1, 2))
