"""People: one build of bones, three heads high, and everything that they wear. A look is a short description."""
import things
from figure import Figure, wave
from icon import BRONZE, GOLD, IRON, LEATHER, PAPER, RED, SILVER, SKIN, WHITE, WOOD, YELLOW, edge_of, star
from svg import dark, light

PEN = 2.6
LINE = "#2b1a17"


def solid(p, data, colour):
    p.solid(data, colour, PEN)


# ---- Heads

def face(p, look):
    skin = look.get("skin", SKIN)
    p.oval(66, 111, 6, 8, skin, PEN)
    solid(p, "M63 100 C61 74 78 61 102 61 C128 61 144 77 144 101 C144 113 139 123 130 130 Q119 139 108 139 Q91 138 78 130 Q64 119 63 100Z", skin)
    for x, y, rx, ry in ((88, 124, 7, 4), (136, 123, 5, 3.6)):
        p.ellipse(x, y, rx, ry, fill="#ef6f5e", opacity=0.38)
    p.mark("M118 118 l2 2", dark(skin, 0.35), 2)
    mouth = look.get("mouth", "smile")
    if mouth == "smile":
        p.mark("M106 127 Q113 132 120 127", "#8a3a2c", 2.4)
    elif mouth == "grin":
        p.path("M104 125 Q113 128 122 125 Q120 134 113 134 Q106 134 104 125Z", fill="#8c2f2a", stroke=LINE, pen=1.6)
        p.path("M106 126 Q113 128 120 126 L119 128.5 Q113 130 107 128.5Z", fill=WHITE)
    else:
        p.mark("M107 129 H119", "#8a3a2c", 2.4)


EYES = ((98, 110, 7, 10), (127, 110, 6, 9.6))


def brows(p, look, tilt=0):
    colour = dark(look["hair"][1], 0.15)
    for x, sign in ((97, 1), (128, -1)):
        p.mark(f"M{x - 8} {94 - tilt * sign} Q{x} {90} {x + 8} {94 + tilt * sign}", colour, 3.2)


def eyes(p, look):
    for x, y, rx, ry in EYES:
        if look.get("patch") and x > 110:
            continue
        p.ellipse(x, y, rx, ry, fill=LINE)
        p.ellipse(x, y + 3.4, rx * 0.66, ry * 0.56, fill=look.get("eyes", "#7a4a2a"))
        p.circle(x + 2.2, y - 4, 2.9, fill=WHITE).circle(x - 2.4, y + 4.6, 1.4, fill=WHITE, opacity=0.85)
        p.mark(f"M{x - rx - 2} {y - 5} Q{x - 1} {y - ry - 5} {x + rx + 1.5} {y - 5}", LINE, 3)
    brows(p, look, look.get("stern", 0))


def closed(p, look):
    for x, y, rx, _ in EYES:
        if not (look.get("patch") and x > 110):
            p.mark(f"M{x - rx} {y + 1} Q{x} {y + 7} {x + rx} {y + 1}", LINE, 3)
    brows(p, look)


def bangs(p, kind, colour):
    if kind == "bald":
        return
    if kind in ("spiky", "short"):
        solid(p, "M61 106 Q50 58 90 51 Q130 42 147 76 Q151 92 145 108 Q142 94 137 86 L128 95 L121 82 L110 96 L101 82 L89 97 L84 85 Q74 94 73 118 Q62 116 61 106Z", colour)
    elif kind == "swept":
        solid(p, "M61 108 Q48 54 102 49 Q152 50 147 106 Q142 88 128 78 Q118 92 90 94 Q76 97 73 118 Q63 117 61 108Z", colour)
    elif kind == "parted":
        solid(p, "M61 114 Q44 52 104 49 Q158 52 147 112 Q145 92 118 72 Q112 90 84 96 Q74 102 73 124 Q62 123 61 114Z", colour)
    else:  # straight: a line over the brows
        solid(p, "M61 112 Q46 50 104 49 Q156 52 147 110 Q144 98 141 90 Q106 82 76 94 Q73 106 73 122 Q62 121 61 112Z", colour)
    p.path("M76 72 Q92 56 116 58 Q94 62 82 78Z", fill="#ffffff", opacity=0.3)


def back_hair(p, kind, colour):
    """What hangs down behind the head and sways."""
    if kind == "long":
        solid(p, "M60 84 Q40 130 50 182 Q62 196 74 184 Q84 194 94 180 L120 150 L140 90Z", colour)
        p.mark("M58 130 Q54 158 62 182 M74 140 Q72 164 78 182", dark(colour, 0.35), 2)
    elif kind == "tail":
        solid(p, "M72 62 Q40 58 32 96 Q28 130 44 158 Q44 126 56 106 Q66 92 80 84Z", colour)
        p.stick("M66 66 L76 82", RED, 5)
    elif kind == "braid":
        for x, y, r in ((60, 132, 11), (54, 148, 10), (50, 163, 9), (48, 177, 7)):
            p.ball(x, y, r, colour, PEN)
        p.stick("M43 184 L53 184", RED, 4)


# ---- Hats, by their colour and trim

def helmet(p, colour, trim):
    solid(p, "M96 40 Q70 22 44 34 Q62 30 78 46Z", RED)
    solid(p, "M57 116 Q44 42 104 40 Q158 42 150 104 L141 112 L138 84 Q104 74 78 86 L76 124 Q62 128 57 116Z", colour)
    p.path("M70 72 Q82 50 108 47 Q86 58 78 78Z", fill="#ffffff", opacity=0.4)
    solid(p, "M70 80 Q106 62 147 80 L146 90 Q106 74 72 92Z", trim)
    p.ball(112, 76, 6, RED, 2)


def tall_hat(p, colour, trim):
    solid(p, "M72 60 L76 18 Q102 10 130 18 L134 60 Q102 50 72 60Z", colour)
    solid(p, "M64 68 Q102 50 144 68 L142 78 Q102 62 66 80Z", trim)
    solid(p, "M98 22 H112 V56 L105 62 L98 56Z", YELLOW)
    p.mark("M105 28 V50 M101 34 H109 M101 42 H109", RED, 2)


def hood(p, colour, trim):
    solid(p, "M54 132 Q36 40 106 36 Q166 42 150 128 Q152 84 118 72 Q82 76 76 122 Q74 138 66 144 Q56 142 54 132Z", colour)
    p.path("M66 92 Q72 54 104 46 Q80 62 76 100Z", fill="#ffffff", opacity=0.16)
    p.mark("M76 124 Q82 78 118 74 Q146 82 149 118", trim, 3)


def straw_hat(p, colour, trim):
    solid(p, "M36 80 Q70 30 104 26 Q138 30 168 78 Q104 58 36 80Z", colour)
    p.mark("M62 62 Q84 44 100 32 M84 66 Q96 48 104 32 M110 66 Q112 46 108 32 M138 68 Q126 46 112 34", dark(colour, 0.35), 1.8)
    p.stick("M72 62 Q104 50 136 62", trim, 4)


def flower(p, colour, trim):
    for data, fill in ((star(76, 66, 15, 0.62), colour), (star(62, 82, 9, 0.62), light(colour, 0.4))):
        p.path(data, fill=p.tone(fill), stroke=edge_of(fill), pen=2)
    p.circle(76, 66, 4, fill=YELLOW)


def band(p, colour, trim):
    solid(p, "M66 78 Q104 58 146 78 V88 Q104 70 66 90Z", colour)
    solid(p, "M68 82 L42 78 L50 90 L40 102 L70 92Z", colour)
    p.ball(112, 75, 5, trim, 2)


def buns(p, colour, trim):
    for x in (68, 134):
        p.ball(x, 52, 15, colour, PEN)
        p.stick(f"M{x - 10} 64 L{x + 10} 64", trim, 4)


def top_knot(p, colour, trim):
    p.ball(98, 38, 14, colour, PEN)
    p.stick("M76 44 H122", trim, 3.4)


def cap(p, colour, trim):
    solid(p, "M64 74 Q56 34 84 34 Q92 20 112 30 Q142 24 140 46 Q150 58 144 74 Q104 58 64 74Z", colour)
    solid(p, "M64 72 Q104 56 145 72 V82 Q104 66 65 84Z", trim)


def crown(p, colour, trim):
    solid(p, "M72 70 L66 40 L86 54 L102 28 L120 54 L140 40 L136 70 Q104 58 72 70Z", colour)
    p.ball(103, 56, 5, trim, 2)


def beads(p, colour, trim):
    """For a shaved head: the marks of a vow."""
    for x in (96, 106, 116):
        p.circle(x, 72, 2.4, fill=RED)


def eye_patch(p, colour, trim):
    p.mark("M66 88 L142 118", LINE, 3)
    p.oval(127, 111, 10, 10, "#3a302c", 2)


def veil(p, colour, trim):
    solid(p, "M72 116 Q108 126 143 114 Q142 136 110 143 Q80 138 72 116Z", colour)


def beard(p, colour, trim):
    solid(p, "M74 112 Q78 126 96 122 Q108 116 124 121 Q138 124 143 110 Q146 142 126 160 Q112 176 100 160 Q74 146 74 112Z", colour)
    p.mark("M106 130 Q113 134 120 130", "#8a3a2c", 2.4)


def moustache(p, colour, trim):
    solid(p, "M112 120 Q96 118 90 130 Q104 132 112 124 Q122 132 136 128 Q128 117 112 120Z", colour)


HATS = {one.__name__: one for one in (helmet, tall_hat, hood, straw_hat, flower, band, buns, top_knot, cap, crown, beads,
                                      eye_patch, veil,
                                      beard, moustache)}


# ---- Clothes

def legs(p, x, look):
    trousers, boots = look.get("trousers", "#4a4a55"), look.get("boots", "#4a352c")
    solid(p, f"M{x - 10} 182 H{x + 10} L{x + 8} 226 H{x - 9}Z", trousers)
    solid(p, f"M{x - 11} 214 H{x + 9} L{x + 10} 226 Q{x + 20} 228 {x + 19} 239 H{x - 11}Z", boots)
    p.mark(f"M{x - 10} 219 H{x + 8}", light(boots, 0.35), 2)


def chest(p, look):
    coat, trim, kind = look["coat"], look["trim"], look["clothes"]
    solid(p, "M77 150 Q84 139 101 139 Q120 139 126 150 Q131 166 127 188 H75 Q71 166 77 150Z", coat)
    if kind == "armour":
        for y in (160, 171, 182):
            p.mark(f"M76 {y} Q101 {y + 6} 127 {y}", dark(coat, 0.4), 2)
        p.ball(108, 158, 7, trim, 2)
    elif kind == "apron":
        solid(p, "M88 152 H120 L122 188 H86Z", WHITE)
        p.mark("M88 152 L84 142 M120 152 L122 143", WHITE, 4)
    else:
        p.mark("M90 141 L112 166 L122 142 M112 166 L108 188", trim, 4.5)
    solid(p, "M74 176 Q101 184 128 176 V187 Q101 195 74 187Z", look.get("belt", trim))
    p.ball(112, 185, 5, GOLD if trim != GOLD else RED, 2)


def skirt(p, look):
    coat, trim, kind = look["coat"], look["trim"], look["clothes"]
    if kind == "robe":
        solid(p, "M75 182 H127 L142 226 Q102 236 58 226Z", coat)
        p.mark("M110 186 L118 230 M92 188 L84 228", dark(coat, 0.35), 2)
        p.mark("M60 222 Q102 232 140 222", trim, 5)
    elif kind == "armour":
        for x, lean in ((84, -7), (118, 7), (101, 0)):
            solid(p, f"M{x - 11} 184 H{x + 11} L{x + 12 + lean} 208 L{x + lean} 215 L{x - 12 + lean} 208Z", coat)
            p.mark(f"M{x - 8 + lean / 2} 198 H{x + 8 + lean / 2}", trim, 2.6)
    else:
        solid(p, "M75 182 H127 L134 206 Q102 214 66 206Z", coat)
        p.mark("M68 203 Q102 211 132 203", trim, 3.4)


def arm(p, x, look, near):
    coat, trim, skin = look["coat"], look["trim"], look.get("skin", SKIN)
    p.ball(x, 186, 8, skin, PEN)
    if look["clothes"] == "robe":
        solid(p, f"M{x - 9} 148 Q{x} 141 {x + 9} 149 L{x + 15} 182 Q{x} 190 {x - 15} 182Z", coat)
        p.mark(f"M{x - 13} 180 Q{x} 187 {x + 13} 180", trim, 4)
    else:
        solid(p, f"M{x - 9} 148 Q{x} 141 {x + 9} 149 L{x + 9} 180 Q{x} 184 {x - 9} 180Z", coat)
        p.mark(f"M{x - 8} 177 Q{x} 181 {x + 8} 177", trim, 4)
    if look["clothes"] == "armour":
        solid(p, f"M{x - 13} 160 Q{x - 14} 142 {x} 140 Q{x + 14} 142 {x + 13} 160 Q{x} 166 {x - 13} 160Z", trim)


# ---- What they hold: upright, gripped where the hand is

HAND = (78, 186)


def held(shape, *arguments, turn=45, size=1.0, up=0):
    """A thing of the icons, turned upright."""
    def paint(p):
        reach, p.reach = p.reach, (8, 88)
        with p.group(f"translate({HAND[0]} {HAND[1] - up}) rotate({-turn}) scale({size}) translate(-48 -48)"):
            shape(p, *arguments)
        p.reach = reach
    return paint


def pole(p, colour, length=96):
    p.stick(f"M48 {48 - length} V110", colour, 5)


def halberd(p, blade, trim):
    pole(p, WOOD, 84)
    p.solid("M42 -32 L48 -66 L54 -32Z", blade)
    p.solid("M52 -36 Q66 -38 76 -50 Q86 -24 74 -2 Q66 -16 52 -18Z", blade)
    p.solid("M44 -34 L28 -27 L44 -18Z", blade)
    p.block(43, -38, 10, 24, trim)
    p.solid("M43 -12 Q36 0 41 8 L48 -6 L55 8 Q60 0 53 -12Z", RED, 2)


def spear(p, blade, trim):
    pole(p, WOOD, 84)
    p.solid("M40 -30 Q42 -52 48 -64 Q54 -52 56 -30 L48 -22Z", blade)
    p.solid("M43 -22 Q34 -8 40 2 L48 -12 L56 2 Q62 -8 53 -22Z", trim, 2)


def iron_staff(p, colour, trim):
    p.stick("M48 -40 V112", colour, 8)
    for y in (-44, 30, 100):
        p.block(41, y, 14, 14, trim)


def herb_staff(p):
    p.stick("M48 110 V-10 Q48 -40 64 -34 Q76 -26 64 -12", WOOD, 6)
    p.solid("M47 2 Q22 4 20 -18 Q44 -20 47 2Z", "#62ab4e")
    p.solid("M52 -4 Q56 -22 72 -12 Q68 4 52 -4Z", "#8cc97a")
    p.ball(63, -12, 5, RED, 2)


def dagger(p, colour):
    p.solid("M42 56 Q40 26 48 10 Q56 26 54 56Z", colour)
    p.block(36, 55, 24, 7, RED)
    p.block(44, 62, 8, 16, LEATHER, 2)


def log(p):
    p.solid("M26 -50 Q48 -60 70 -50 V96 Q48 106 26 96Z", WOOD)
    p.mark("M36 -44 V90 M48 -30 V98 M60 -44 V84", dark(WOOD, 0.4), 2.4)
    p.oval(48, -50, 22, 8, "#d9ae78", PEN)
    for y in (-24, 74):
        p.block(24, y, 48, 9, IRON)


def lamp_pole(p):
    p.stick("M48 110 V-34 Q36 -48 22 -34", WOOD, 5)
    with p.group("translate(-4 -36) scale(0.54)"):
        things.lantern(p, BRONZE, "#f2a54a")


def fan(p, colour):
    p.solid("M48 78 L18 38 Q48 14 78 38Z", colour)
    p.mark("M48 78 L30 30 M48 78 L48 24 M48 78 L66 30", dark(colour, 0.4), 2)


TALL = (24, 34, 132, 252)
WEAPONS = {  # and the box that holds it
    "halberd": (held(halberd, IRON, GOLD, turn=0), TALL),
    "spear": (held(spear, IRON, RED, turn=0), TALL),
    "staff": (held(iron_staff, "#5a6470", GOLD, turn=0), TALL),
    "herbs": (held(herb_staff, turn=0), TALL),
    "lamp": (held(lamp_pole, turn=0), TALL),
    "cane": (held(things.staff, WOOD, GOLD, size=1.1, up=-8), (58, 130, 98, 250)),
    "talisman": (held(things.sword, "#e8cf9a", RED, size=0.95, up=26), (40, 96, 116, 216)),
    "sword": (held(things.sword, BRONZE, GOLD, size=1.15, up=33), (36, 76, 120, 220)),
    "dagger": (held(dagger, SILVER, turn=0, size=1.05, up=22), (50, 108, 106, 216)),
    "scissors": (held(things.daggers, SILVER, RED, turn=0, size=0.85, up=28), (30, 106, 126, 212)),
    "bow": (held(things.bow, "#9a5b2c", GOLD, size=1.05), (24, 124, 132, 248)),
    "zither": (held(things.zither, "#8c3d2a", GOLD, turn=-35, size=0.92, up=-2), (20, 148, 136, 224)),
    "gourd": (held(things.gourd, "#c98a3a", RED, turn=14, size=0.62, up=-14), (46, 166, 110, 234)),
    "pan": (held(things.pan, "#6b7580", size=0.95, up=28), (38, 104, 118, 214)),
    "abacus": (held(things.abacus, GOLD, turn=-12, size=0.62), (38, 150, 118, 222)),
    "hammer": (held(things.hammer, "#8b9499", turn=40, size=1.15, up=28), (26, 90, 130, 226)),
    "cards": (held(fan, PAPER, turn=0, size=0.7, up=18), (42, 132, 114, 210)),
    "small_lamp": (held(things.lantern, BRONZE, "#f7cf52", turn=0, size=0.62, up=-24), (42, 176, 114, 246)),
    "log": (held(log, turn=0, size=0.9, up=10), (40, 70, 116, 240)),
    "": (None, None),
}


# ---- How they move

def clips(forward):
    """All clips close the open eyes only to blink."""
    def blink(*times):
        keys, shut = [[0, 0]], [[0, 1]]
        for at in times:
            keys += [[at, 0], [at + 0.02, 1], [at + 0.12, 1], [at + 0.14, 0]]
            shut += [[at, 1], [at + 0.02, 0], [at + 0.12, 0], [at + 0.14, 1]]
        return {"closed.alpha": keys, "eyes.alpha": shut}

    step, length = 0.56, 0.56
    run = {
        "length": length, **blink(),
        "near_leg.rotation": wave(step, 44), "far_leg.rotation": wave(step, 44, 0.5),
        "near_arm.rotation": wave(step, 38, 0.5, 10), "far_arm.rotation": wave(step, 38, 0, 10),
        "hips.y": [[0, 0], [0.14, 6], [0.28, 0], [0.42, 6], [0.56, 0]],
        "chest.rotation": wave(step, 2, 0, -9), "head.rotation": wave(step, 2.5, 0.1, 5),
        "skirt.rotation": wave(step, 5, 0.2, -6), "hair.rotation": wave(step, 9, 0.2, -24),
        "weapon.rotation": wave(step, 10, 0.4, forward * 0.45),
    }
    idle = {
        "length": 2.8, **blink(1.1, 2.5),
        "chest.y": [[0, 0], [1.4, -2.2], [2.8, 0]], "chest.scaleX": [[0, 1], [1.4, 1.025], [2.8, 1]],
        "head.rotation": wave(2.8, 2.2, 0.1), "head.y": [[0, 0], [1.5, -1.4], [2.8, 0]],
        "near_arm.rotation": wave(2.8, 3, 0.15, -17), "weapon.rotation": wave(2.8, 1.5, 0.3, 30), "far_arm.rotation": wave(2.8, 4, 0.3, 4),
        "skirt.rotation": wave(2.8, 1.4, 0.2), "hair.rotation": wave(2.8, 4, 0.25),
    }
    ready = {
        "length": 1.2, **blink(0.7),
        "hips.y": [[0, -5], [0.6, -8], [1.2, -5]], "hips.x": wave(1.2, 1.5),
        "near_leg.rotation": [[0, -17], [0.6, -20], [1.2, -17]], "far_leg.rotation": [[0, 15], [0.6, 18], [1.2, 15]],
        "chest.rotation": wave(1.2, 1.6, 0, -7), "head.rotation": wave(1.2, 1.5, 0.1, 5),
        "near_arm.rotation": wave(1.2, 5, 0.1, 46), "far_arm.rotation": wave(1.2, 6, 0.3, 34),
        "weapon.rotation": wave(1.2, 4, 0.2, forward), "hair.rotation": wave(1.2, 5, 0.3, -6),
        "skirt.rotation": wave(1.2, 2, 0.2),
    }
    attack = {
        "length": 0.8, **blink(),
        "root.x": [[0, 0], [0.2, -9], [0.36, 24], [0.56, 20], [0.8, 0]],
        "hips.y": [[0, -5], [0.2, 2], [0.36, -10], [0.8, -5]],
        "near_leg.rotation": [[0, -17], [0.2, -6], [0.36, -36], [0.56, -32], [0.8, -17]],
        "far_leg.rotation": [[0, 15], [0.2, 4], [0.36, 32], [0.56, 28], [0.8, 15]],
        "chest.rotation": [[0, -7], [0.2, 16], [0.36, -24], [0.56, -20], [0.8, -7]],
        "head.rotation": [[0, 5], [0.2, -8], [0.36, 14], [0.8, 5]],
        # Up behind the shoulder, over the head and down in front.
        "near_arm.rotation": [[0, 46], [0.2, -118], [0.36, -300], [0.56, -306], [0.8, -314]],
        "far_arm.rotation": [[0, 34], [0.2, 86], [0.36, -20], [0.8, 34]],
        "weapon.rotation": [[0, forward], [0.2, 150], [0.36, 196], [0.56, 206], [0.8, forward + 360]],
        "hair.rotation": [[0, -6], [0.2, 14], [0.36, -34], [0.8, -6]], "skirt.rotation": [[0, 0], [0.36, -10], [0.8, 0]],
    }
    cast = {
        "length": 1.1, **blink(),
        "hips.y": [[0, 0], [0.3, -6], [0.5, 7], [0.85, 6], [1.1, 0]],
        "chest.rotation": [[0, 0], [0.3, -8], [0.5, 8], [0.85, 7], [1.1, 0]], "head.rotation": [[0, 0], [0.3, -6], [0.5, 9], [1.1, 0]],
        "near_arm.rotation": [[0, -17], [0.3, 10], [0.5, -128], [0.85, -122], [1.1, -17]],
        "far_arm.rotation": [[0, 4], [0.3, 20], [0.5, 106], [0.85, 112], [1.1, 4]],
        "weapon.rotation": [[0, 30], [0.3, 0], [0.5, 142], [0.85, 134], [1.1, 30]],
        "hair.rotation": [[0, 0], [0.3, 8], [0.55, -22], [1.1, 0]], "skirt.rotation": [[0, 0], [0.5, 6], [1.1, 0]],
    }
    hit = {
        "length": 0.5, "closed.alpha": [[0, 1]], "eyes.alpha": [[0, 0]],
        "root.x": [[0, 0], [0.08, -14], [0.5, 0]], "chest.rotation": [[0, 0], [0.08, 20], [0.5, 0]],
        "head.rotation": [[0, 0], [0.12, 16], [0.5, 0]], "near_arm.rotation": [[0, 20], [0.1, 66], [0.5, 20]],
        "far_arm.rotation": [[0, 20], [0.1, 84], [0.5, 20]], "hair.rotation": [[0, 0], [0.14, -26], [0.5, 0]],
        "near_leg.rotation": [[0, 0], [0.1, -12], [0.5, 0]],
    }
    born = {
        "length": 0.9, **blink(0.62),
        "root.y": [[0, 120], [0.34, 0], [0.9, 0]],
        "root.scaleX": [[0, 0.7], [0.34, 0.9], [0.42, 1.22], [0.58, 0.94], [0.72, 1]],
        "root.scaleY": [[0, 1.3], [0.34, 1.12], [0.42, 0.78], [0.58, 1.07], [0.72, 1]],
        "near_arm.rotation": [[0, -110], [0.4, -70], [0.7, -17]], "far_arm.rotation": [[0, 110], [0.4, 70], [0.7, 4]],
        "weapon.rotation": [[0, 110], [0.4, 80], [0.7, 30]],
        "hair.rotation": [[0, 30], [0.4, -24], [0.7, 0]],
    }
    dead = {
        "length": 0.9, "closed.alpha": [[0, 1]], "eyes.alpha": [[0, 0]],
        "root.rotation": [[0, 0], [0.2, 8], [0.6, 88], [0.7, 82], [0.8, 86]], "root.x": [[0, 0], [0.6, 30]],
        "root.y": [[0, 0], [0.6, 24]], "near_arm.rotation": [[0, 20], [0.6, 120]], "far_arm.rotation": [[0, 20], [0.6, 60]],
        "head.rotation": [[0, 0], [0.6, 12]], "near_leg.rotation": [[0, 0], [0.6, -10]], "far_leg.rotation": [[0, 0], [0.6, 14]],
    }
    return {"idle_nat": idle, "idle_atk": ready, "run": run, "attack": attack, "cast": cast, "hit": hit, "born": born, "dead": dead}


def person(look):
    """Look: hair (kind of bangs, colour, what hangs behind), coat, trim, clothes, hats, weapon and what the parts ask for."""
    figure = Figure()
    size = look.get("size", 1)
    wide = 1.2 if look.get("wide") else 1
    figure.bone("root", 100, 240, scale=(size, size))
    figure.bone("hips", 101, 184, "root", scale=(wide, 1))
    figure.bone("near_leg", 90, 186, "hips")
    figure.bone("far_leg", 113, 186, "hips")
    figure.bone("skirt", 101, 182, "hips")
    figure.bone("chest", 101, 182, "hips")
    figure.bone("far_arm", 123, 151, "chest")
    figure.bone("head", 103, 140, "chest", scale=(1 / wide * (1.08 if size < 1 else 1), 1.08 if size < 1 else 1))
    figure.bone("hair", 78, 84, "head")
    figure.bone("near_arm", 79, 151, "chest")
    figure.bone("weapon", 78, 186, "near_arm")

    kind, colour, behind = look["hair"]
    hats = look.get("hats", ())
    held_thing, box = WEAPONS[look.get("weapon", "")]

    if behind:
        figure.part("hair", "hair", (24, 44, 150, 204), lambda p: back_hair(p, behind, colour))
    if "pack" in look:
        figure.part("pack", "chest", (34, 120, 110, 204), look["pack"])
    figure.part("far_arm", "far_arm", (102, 134, 144, 198), lambda p: arm(p, 123, look, False))
    figure.part("far_leg", "far_leg", (98, 178, 136, 242), lambda p: legs(p, 113, look))
    figure.part("near_leg", "near_leg", (74, 178, 114, 242), lambda p: legs(p, 90, look))
    figure.part("skirt", "skirt", (52, 176, 148, 238), lambda p: skirt(p, look))
    figure.part("chest", "chest", (66, 134, 136, 200), lambda p: chest(p, look))
    figure.part("head", "head", (56, 56, 150, 144), lambda p: look.get("face", face)(p, look))
    figure.part("eyes", "head", (80, 80, 142, 126), lambda p: look.get("open", eyes)(p, look))
    figure.part("closed", "head", (80, 80, 142, 126), lambda p: look.get("shut", closed)(p, look))

    def crown_of_head(p):
        bangs(p, kind, colour)
        for name, hat_colour, trim in hats:
            HATS[name](p, hat_colour, trim)
    figure.part("top", "head", (30, 8, 174, 150), crown_of_head)
    if held_thing:
        figure.part("weapon", "weapon", box, held_thing)
    figure.part("near_arm", "near_arm", (58, 134, 100, 198), lambda p: arm(p, 79, look, True))
    figure.size = (round(0.9 * size * wide, 2), round(1.8 * size, 2))
    figure.head = (103, 240 - 142 * size, 1 / size)
    figure.clips = clips(look.get("forward", -84))
    present = set(figure.bones) | {name for name, *_ in figure.parts}
    for clip in figure.clips.values():
        for track in [track for track in clip if track != "length" and track.split(".")[0] not in present]:
            del clip[track]
    return figure
