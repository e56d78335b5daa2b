"""Signs of single windows: marks of the small map, emblems, badges, fields, flags and gift packs."""
from buffs import aim, broken_sword, drop, dizzy, pointer, skull, sun, swords
from icon import *  # noqa: F403
from skills import candle, dagger, eye, herbs, knives, runner, seal, shield, streaks, thrust, trap
from svg import dark, light, mix
from things import *  # noqa: F403
from ui import NIGHT, SEA, SLATE

FOLDER = "atlas"
PICTURES = {}


def icon(name, shape, *arguments, **options):
    p = PICTURES[name] = Icon(**options)
    shape(p, *arguments)
    return p


# ---- The small map


def question(p, colour=YELLOW):
    for pen, tone in ((22, edge_of(colour)), (13, colour)):
        p.mark("M28 32 Q28 10 48 10 Q70 10 70 32 Q70 44 56 50 Q48 54 48 64 M48 84 V84.1", tone, pen)


def stairs(p):
    for step in range(4):
        p.block(10 + step * 19, 66 - step * 18, 19, 24 + step * 18, light(STONE, 0.3 - step * 0.08), 1)


def spikes(p):
    for x in (12, 36, 60):
        p.solid(f"M{x} 78 L{x + 12} 14 L{x + 24} 78Z", SILVER)
    p.block(4, 74, 88, 14, dark(STONE, 0.2))


def secret_door(p):
    p.solid("M14 90 V44 Q14 6 48 6 Q82 6 82 44 V90Z", WOOD, 5)
    with p.turned(0, 0.66):
        question(p)


def coin_bag(p):
    pouch(p, "#b9803c", coin, GOLD)


MAP = {"bell": (bell, GOLD), "box": (chest, WOOD, GOLD), "mst": (skull,), "object": (question,), "obstacle": (heap, STONE, dark(STONE, 0.15)),
       "pickup": (pouch, "#5f9fc4"), "secret": (secret_door,), "shop": (coin_bag,), "stairs": (stairs,), "trap": (spikes,),
       "boss": (lambda p: (p.solid("M26 30 Q2 34 2 4 Q14 22 34 16Z M70 30 Q94 34 94 4 Q82 22 62 16Z", RED, 4), skull(p, "#ffc9a8")),)}
for name, mark in MAP.items():
    icon(f"fightmain/mapicon_{name}", *mark, shown=0.5)
for name in ("box", "object", "obstacle", "pickup", "trap"):
    p = icon(f"fightmain/mapicon_{name}_mst", *MAP[name], shown=0.5)
    with p.place(46, 44, 0.54):
        skull(p, "#ffb9a0")

# ---- Chat


def crowd(p):
    for x, y, size in ((-6, 18, 0.62), (42, 18, 0.62), (14, 4, 0.72)):
        with p.place(x, y, size):
            p.solid("M8 94 Q8 56 48 56 Q88 56 88 94Z", WHITE, 4)
            p.ball(48, 30, 24, WHITE, 4)


def globe(p):
    p.ball(48, 48, 42, WHITE, 5)
    p.mark("M8 48 H88 M48 6 V90 M48 6 Q12 48 48 90 M48 6 Q84 48 48 90", "#2b5673", 5)


def horn(p):
    p.solid("M6 36 H32 L78 8 V88 L32 60 H6Z", WHITE, 5)
    p.mark("M88 34 Q96 48 88 62", WHITE, 7)


def bubble(name, colour, sign):
    """An invitation in the chat: words on the left, its sign on the right."""
    p = PICTURES[name] = Icon(240, 96, border=(28, 24, 100, 24))
    p.path("M18 4 H226 Q236 4 236 14 V82 Q236 92 226 92 H18 Q10 92 10 82 V40 L2 30 L10 24 V14 Q10 4 18 4Z",
           fill=p.across(light(colour, 0.82), light(colour, 0.55)), stroke=dark(colour, 0.35), pen=3)
    with p.place(154, 12, 0.75):
        sign(p)


def badge(name, colour, sign):
    p = PICTURES[name] = Icon(64, 36)
    p.rect(2, 2, 60, 32, 9, fill=p.down(light(colour, 0.25), colour, dark(colour, 0.2)), stroke=dark(colour, 0.6), pen=2.4)
    with p.place(17.6, 3.6, 0.3):
        sign(p)


badge("chataltas/channel_guild", "#55a052", banner)
badge("chataltas/channel_system", "#c9503c", horn)
badge("chataltas/channel_team", "#3f86b5", crowd)
badge("chataltas/channel_world", "#c98f2f", globe)
bubble("chataltas/popo1", "#c9a24b", swords)
bubble("chataltas/popo2", "#d8553f", MAP["boss"][0])
bubble("chataltas/popo3", "#8b62c4", seal)
bubble("chataltas/popo4", "#3f86a5", secret_door)

# ---- Classes: an emblem for the talent, and a plate in place of a written title

WEAPONS = {1010: (halberd, SILVER, GOLD), 1020: (talisman, YELLOW, lambda p: p.mark("M48 24 V74 M36 34 H60 M40 50 H56 M36 64 H60", RED, 5)),
           1030: (daggers, SILVER, PURPLE), 1040: (herb_staff, WOOD, GOLD), 1050: (staff, "#8c3a2c", GOLD), 1060: (bow, "#7a4a26", GOLD),
           1070: (zither, "#8a4a2c", GOLD), 1080: (lantern, GOLD, RED), 1090: (gourd, "#d8953c", RED)}
CLOTHES = {1010: "#54708a", 1020: "#7b4ba8", 1030: "#4a5566", 1040: "#4f9a63", 1050: "#c27a2c", 1060: "#5c7a3c", 1070: "#3f93cf",
           1080: "#a8452f", 1090: "#8fbf5a"}


def emblem(p, colour, sign, *arguments):
    p.ball(48, 48, 44, GOLD)
    p.circle(48, 48, 36, fill=p.glow(48, 42, 44, light(colour, 0.25), dark(colour, 0.3)), stroke=edge_of(GOLD), pen=2.6)
    with p.turned(0, 0.62):
        sign(p, *arguments)


def plate(p, colour, weapon):
    p.path("M26 6 H214 L234 36 L214 66 H26 L6 36Z", fill=p.across(dark(colour, 0.45), colour, dark(colour, 0.45)), stroke=GOLD, pen=3.4)
    for x, turn in ((78, -1), (162, 1)):
        p.line((x, 36), (x + 44 * turn, 36), stroke=GOLD, pen=2.4)
        p.path(f"M{x} 36 l{8 * turn} -7 l{8 * turn} 7 l{-8 * turn} 7Z", fill=GOLD)
    with p.place(87, 3, 0.69):
        weapon[0](p, *weapon[1:])


for job, weapon in WEAPONS.items():
    icon(f"createrole/class_talent_{job}", emblem, CLOTHES[job], *weapon, shown=4 / 3)
    icon(f"createrole/class_name_{job}", plate, CLOTHES[job], weapon, width=240, height=72)

# ---- Trials, attributes, tasks, ranks

icon("dailychallenge/tower_boon_armour", body_armour, BRONZE, GOLD)
icon("dailychallenge/tower_boon_calm", incense)
icon("dailychallenge/tower_boon_hp", soup, RED, "#f2c45a", (lump, WHITE), (lump, GREEN), (lump, WHITE))
icon("dailychallenge/tower_boon_revive", lamp, JADE)


def honed(p):
    with p.turned(0, 0.9, 0, 14):
        whetstone(p)
    sword(p, SILVER, GOLD, 70, 0.9, 2, -18)


icon("dailychallenge/tower_boon_skill", honed)


def mountain(p):
    p.solid("M2 84 L36 24 L52 50 L64 34 L94 84Z", JADE)
    p.path("M36 24 L48 44 L38 40 L28 46 L25 43Z", fill=WHITE)


def foot(p):
    shoes(p, "#6fc3e8", WHITE, True)


def dodge(p):
    streaks(p, "M78 20 Q92 48 78 76", "M66 14 Q80 48 66 82", colour=WHITE)
    with p.turned(0, 0.9, -10):
        runner(p)


def spiral_curse(p):
    p.path("M48 48 Q56 40 60 50 Q60 64 46 62 Q32 58 36 42 Q44 26 62 32 Q80 42 74 64 Q62 84 38 78 Q16 68 20 42 Q28 16 54 14", stroke="#e3c2ff", pen=7)


ATTRIBUTES = [(RED, swords), (GREEN, mountain), (BLUE, aim), ("#4aa8b5", foot), ("#7388a0", dodge), ("#7ba52c", drop, "#a6e04a"),
              ("#a52a2a", drop, "#ff5a4a"), (PURPLE, spiral_curse), ("#c98a2c", dizzy), ("#5c6a78", thrust)]
for number, (colour, *sign) in enumerate(ATTRIBUTES, 1):
    icon(f"divinationaltas/attr_{number}", emblem, colour, *sign)


def wall(p):
    for x, y, width in ((4, 70, 30), (36, 70, 28), (66, 70, 26), (4, 50, 18), (24, 50, 30), (56, 50, 22), (4, 30, 28), (34, 30, 16), (6, 10, 18)):
        p.block(x, y, width, 18, "#b5a58c", 2)


def sheep(p):
    for x in (34, 62):
        p.stick(f"M{x} 68 V88", INK, 5)
    for x, y in ((34, 38), (52, 32), (70, 40), (76, 56), (60, 64), (40, 64), (28, 54)):
        p.ball(x, y, 14, WHITE)
    p.ellipse(52, 50, 26, 17, fill=WHITE)
    p.oval(20, 44, 12, 15, INK)
    p.circle(16, 41, 3, fill=WHITE)


def cart(p):
    p.solid("M14 26 Q44 4 74 26 V58 H14Z", "#e6d3a3")
    p.mark("M34 17 V56 M54 17 V56", "#9c8456", 3)
    p.block(8, 56, 74, 11, WOOD)
    p.stick("M82 60 L94 50", WOOD, 4)
    for x in (26, 64):
        p.ball(x, 74, 14, WOOD)
        p.circle(x, 74, 4, fill=GOLD)
        p.mark(f"M{x - 9} 74 H{x + 9} M{x} 65 V83", edge_of(WOOD), 2.4)


def ear(p):
    p.solid("M28 40 Q28 8 54 8 Q80 10 78 38 Q74 54 62 60 Q60 84 44 84 Q32 82 32 70", SKIN, 4)
    p.mark("M40 38 Q42 20 55 20 Q68 24 64 40 Q58 46 52 48 Q56 58 46 66", "#a8643c", 4.4)
    p.mark("M4 90 H92", WOOD, 6)
    p.mark("M16 78 Q10 68 16 58 M6 82 Q-2 68 6 54", WHITE, 4)


def salt(p):
    for x, y in ((-20, 10), (22, 10), (0, -14)):
        with p.turned(0, 0.62, x, y):
            pouch(p, "#e8e0c8")


TASKS = [("#8a6b45", packet), ("#5b87a0", salt), ("#8a8f7a", wall), ("#6a9a4f", sheep), ("#a8793f", cart), ("#2f4468", lantern, GOLD, YELLOW),
         ("#7a8c5a", ear), ("#4f8f7a", herbs)]
for number, (colour, *sign) in enumerate(TASKS, 1):
    icon(f"paiqian/dispatch_{number}", emblem, colour, *sign)


def rank(p, colour, steps):
    for side in (1, -1) if steps > 1 else ():
        with p.group(f"translate(48 44) scale({side * 0.92} 0.92)"):
            for feather_number in range(steps):
                with p.group(f"rotate({-8 + 20 * feather_number})"):
                    p.solid("M16 -4 Q34 -22 49 -16 Q44 4 18 10Z", light(colour, 0.25), 2.6)
    with p.turned(0, 0.72, 0, -2):
        shield(p, dark(colour, 0.35), False)
        p.path("M48 4 Q64 14 86 14 Q90 68 48 92 Q6 68 10 14 Q32 14 48 4Z", stroke=p.tone(colour), pen=9)
    for index in range(steps):
        p.solid(star(48 + (index - (steps - 1) / 2) * 14, 46 - (3 if 0 < index < steps - 1 else 0), 9), YELLOW, 2)


for number, colour in enumerate((WOOD, "#c97b3c", SILVER, GOLD), 1):
    icon(f"pvpaltas/segment_{number}", rank, colour, number, shown=4 / 3)

# ---- Gifts


def starred_gift(p, stars):
    with p.turned(0, 0.86, 0, -6):
        gift(p, (GREEN, BLUE, RED)[stars - 1], GOLD)
    for index in range(stars):
        p.solid(star(48 + (index - (stars - 1) / 2) * 25, 78, 14), YELLOW)


for stars in (1, 2, 3):
    icon(f"city/btn_recharge_{stars}", starred_gift, stars)


def anvil(p):
    p.solid("M2 30 H26 V24 H92 V38 Q70 42 64 56 L72 78 H24 L34 58 Q26 44 2 30Z", IRON)
    p.shine("M28 27 H88 V31 H28Z", 0.5)
    p.block(16, 76, 64, 12, WOOD)


GIFTS = [("#d8793f", ((anvil, 76, 44, 1.7), (bar, 20, 130, 0.9, IRON), (hammer, 206, 96, 1.1, STONE), (whetstone, 216, 22, 0.7))),
         ("#5f8fd0", ((scroll, 30, 36, 1.2, BLUE), (scroll, 176, 36, 1.2), (book, 84, 66, 1.5, PURPLE, 4), (book, 200, 138, 0.8, GREEN, 2))),
         ("#b565d0", ((cut, 104, 18, 1.2, "#d32f45"), (cut, 28, 66, 1.05, "#2f5fd0"), (cut, 190, 66, 1.05, "#3fbf7f"), (cut, 112, 122, 1.0, "#f5c832"))),
         ("#6aaf5a", ((nest, 28, 26, 1.2, fox), (nest, 176, 26, 1.2, lion), (nest, 100, 96, 1.25, lamp_sprite)))]


def display(p, colour, things):
    p.circle(160, 120, 118, fill=p.glow(160, 120, 118, (light(colour, 0.45), 0.95), (colour, 0.6), (colour, 0)))
    for turn in range(0, 360, 30):
        with p.group(f"translate(160 120) rotate({turn})"):
            p.path("M0 0 L-10 -116 H10Z", fill="#ffffff", opacity=0.12)
    for thing, x, y, size, *arguments in things:
        with p.place(x, y, size):
            thing(p, *arguments)


for number, (colour, things) in enumerate(GIFTS, 1):
    icon(f"rechargealtas3/gift_{number}", display, colour, things, width=320, height=240)

DIGITS = {"0": "M10 2 Q18 2 18 16 Q18 30 10 30 Q2 30 2 16 Q2 2 10 2Z", "1": "M4 8 L12 2 V30", "2": "M3 9 Q4 2 10 2 Q18 2 17 10 Q15 18 3 30 H18",
          "3": "M3 4 Q16 -1 17 8 Q17 15 8 15 Q18 15 18 23 Q16 32 3 28", "6": "M16 4 Q2 4 2 20 Q2 30 10 30 Q18 30 18 22 Q17 14 10 14 Q3 14 2 21",
          "8": "M10 15 Q3 14 3 8 Q4 2 10 2 Q16 2 17 8 Q17 14 10 15 Q2 16 2 23 Q3 30 10 30 Q17 30 18 23 Q18 16 10 15Z"}


def old_price(p, price):
    left = 60 - 13 * len(price)
    for pen, colour in ((8, "#1a2530"), (4, "#d5dde0")):
        for index, digit in enumerate(price):
            with p.place(left + 26 * index + 3, 8):
                p.mark(DIGITS[digit], colour, pen)
    p.mark(f"M{left - 8} 34 L{128 - left} 14", "#1a2530", 8).mark(f"M{left - 8} 34 L{128 - left} 14", "#f0523f", 4)


for number, price in enumerate(("12", "60", "128"), 1):
    icon(f"rechargealtas3/old_price_{number}", old_price, price, width=120, height=48)

# ---- Guild flags


def waves_sign(p):
    for y in (28, 48, 68):
        p.mark(f"M12 {y} q12 -16 24 0 t24 0 t24 0", YELLOW, 8)


def big_star(p):
    p.solid(star(48, 50, 42), YELLOW)


FLAGS = [(RED, big_star), (BLUE, waves_sign), (GREEN, herbs), (PURPLE, eye), (INK, swords), ("#d98a2c", bell, BRONZE)]


def flag(p, colour, sign, *arguments):
    p.stick("M12 12 H148", WOOD, 7)
    p.ball(10, 12, 8, GOLD)
    p.ball(150, 12, 8, GOLD)
    p.path("M24 16 H136 V168 L80 196 L24 168Z", fill=p.down(light(colour, 0.2), colour, dark(colour, 0.3)), stroke=edge_of(colour), pen=4)
    p.mark("M33 24 V162 L80 186 L127 162 V24", GOLD, 3.4)
    with p.place(38, 48, 0.88):
        sign(p, *arguments)


for number, design in enumerate(FLAGS, 1):
    icon(f"guildflag/flag_big_{number}", flag, *design, width=160, height=200)
    icon(f"guildflag/flag_small_{number}", flag, *design, width=160, height=200, shown=0.36)

# ---- Fields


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
    name = f"farmaltas/{crop.__name__}"
    icon(name + "_seed", field, sprout, width=200, height=132)
    icon(name + "_grow", field, green_plant, crop, width=200, height=132)
    icon(name + "_ripe", field, ripe_plant, crop, width=200, height=132)
    icon(name + "_mark", harvest, crop)

# ---- People and dishes of the town


def unknown_dish(p):
    dish(p, question, ORANGE)


icon("buildingaltas2/shenmi", unknown_dish)


def fortune_teller(p):
    person(p, "#d9dde0", "#5a4a8a", "tall", YELLOW)
    p.solid("M38 64 Q48 58 58 64 Q58 82 48 90 Q38 82 38 64Z", "#d9dde0", 2.4)
    for x, y in ((14, 64), (80, 58), (86, 80)):
        with p.place(x - 10, y - 10, 0.22):
            coin(p, GOLD)


def old_talker(p):
    person(p, "#c9cccf", "#8a6b45", "bun", PAPER)
    p.solid("M36 60 Q48 56 60 60 Q60 74 48 82 Q36 74 36 60Z", "#e6e8ea", 2.4)
    p.solid("M70 94 L56 66 Q76 50 95 62Z", PAPER, 2.6)
    p.mark("M70 92 L64 62 M70 92 L75 57 M70 92 L86 58", WOOD, 2)


def veiled_woman(p):
    person(p, "#2b1c2c", "#8a3a6a", "flower", GOLD)
    p.solid("M25 52 Q48 60 71 52 L74 84 Q48 92 22 84Z", "#d88ab8", 2.4)


for name, somebody in (("bugua", fortune_teller), ("story1", old_talker), ("story2", veiled_woman)):
    icon(f"buildingaltas3/NPC-{name}", somebody, shown=2.5)
