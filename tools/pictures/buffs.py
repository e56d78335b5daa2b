"""The icons of what works on a fighter: bold signs, for they are shown small."""
from icon import *  # noqa: F403
from skills import burst, shield, worm
from things import *  # noqa: F403

FOLDER = "pictures/buff"


def drop(p, colour):
    p.solid("M48 4 Q82 44 80 62 Q76 92 48 92 Q20 92 16 62 Q14 44 48 4Z", colour, 4)
    p.shine("M30 56 Q32 42 42 30 Q38 50 40 70 Q30 68 30 56Z", 0.55)


def poison_drop(p):
    drop(p, "#76c442")
    p.circle(60, 58, 5, fill="#2f5a14").circle(50, 74, 6, fill="#2f5a14")


def closed_eye(p):
    p.stick("M8 38 Q48 78 88 38", WHITE, 9)
    for line in ("M20 56 L12 68", "M38 66 L34 80", "M58 66 L62 80", "M76 56 L84 68"):
        p.stick(line, WHITE, 6)


def face(p, colour, eyes, mouth):
    p.ball(48, 48, 42, colour, 4)
    p.mark(eyes, "#2a1810", 7)
    mouth(p)


def scream(p):
    for x in (32, 64):
        p.circle(x, 38, 10, fill=WHITE, stroke="#2a1810", pen=3).circle(x, 38, 3.6, fill="#2a1810")
    p.ellipse(48, 69, 11, 15, fill="#2a1810")


def swords(p):
    for turn in (-45, 45):
        sword(p, SILVER, GOLD, turn, 1.04)


def broken_heart(p):
    p.solid("M48 90 Q4 58 8 32 Q16 6 48 24 L40 42 L54 52 L42 66Z", RED, 4)
    p.solid("M54 88 Q92 58 88 32 Q80 8 54 22 L48 40 L62 52 L50 68Z", RED, 4)


def skull(p, colour=BONE):
    p.solid("M48 6 Q88 8 86 48 Q84 60 72 66 V86 H24 V66 Q12 60 10 48 Q8 8 48 6Z", colour, 4)
    p.circle(32, 44, 11, fill="#231a18").circle(64, 44, 11, fill="#231a18")
    p.path("M48 54 L54 66 H42Z", fill="#231a18")
    p.mark("M38 74 V86 M48 74 V86 M58 74 V86", "#231a18", 4)


def pointer(p, colour, turn):
    with p.turned(turn):
        p.solid("M48 6 L88 48 H66 V90 H30 V48 H8Z", colour, 4)
        p.shine("M48 12 L76 42 H60 V84 H52 V34Z", 0.25)


def frost(p):
    for pen, colour in ((13, edge_of(BLUE)), (7, "#c9f3ff")):
        for turn in (0, 60, 120, 180, 240, 300):
            with p.group(f"translate(48 48) rotate({turn})"):
                p.mark("M0 0 V-38 M-12 -32 L0 -20 L12 -32", colour, pen)


def cross(p):
    p.solid("M32 8 H64 V32 H88 V64 H64 V88 H32 V64 H8 V32 H32Z", "#55bd58", 4)
    p.shine("M36 12 H48 V84 H36 V60 H12 V48 H36Z", 0.25)


def rice(p):
    p.solid("M14 48 Q16 10 48 10 Q80 10 82 48Z", WHITE)
    bowl(p, RED, WHITE)
    p.path("M16 46 Q20 14 48 14 Q76 14 80 46 Q64 56 48 56 Q32 56 16 46Z", fill=WHITE)
    p.mark("M34 30 l6 3 M52 24 l6 3 M60 40 l-6 3 M40 44 l5 3", "#c9c6b4", 3)


def thermometer(p):
    with p.turned(30, 1.06):
        p.solid("M37 12 Q37 4 48 4 Q59 4 59 12 V56 Q70 64 68 76 Q64 92 48 92 Q32 92 28 76 Q26 64 37 56Z", WHITE, 4)
        p.circle(48, 75, 13, fill=RED).mark("M48 74 V24", RED, 8)
        p.mark("M60 22 H68 M60 34 H68 M60 46 H68", WHITE, 4)


def aim(p):
    for pen, colour in ((13, edge_of(RED)), (7, "#ff6a55")):
        p.circle(48, 48, 30, stroke=colour, pen=pen)
        p.mark("M48 6 V30 M48 66 V90 M6 48 H30 M66 48 H90", colour, pen)
    p.circle(48, 48, 6, fill="#ff6a55")


def dizzy(p):
    p.path("M10 62 Q48 92 86 62 Q88 40 48 42 Q12 44 24 58", stroke="#7a5a1a", pen=9).path(
        "M10 62 Q48 92 86 62 Q88 40 48 42 Q12 44 24 58", stroke="#ffe9a6", pen=4)
    for x, y, radius in ((22, 40, 19), (70, 30, 21), (56, 72, 19)):
        p.solid(star(x, y, radius), YELLOW, 3.4)


def sun(p):
    burst(p, 48, 48, 46, ORANGE)
    p.ball(48, 48, 23, YELLOW)
    p.shine("M32 46 Q34 34 46 32 Q38 38 38 50Z", 0.8)


def broken_sword(p):
    with p.turned(40, 1.08):
        p.solid("M40 60 V36 L48 42 L57 32 V60Z", IRON)
        p.solid("M42 26 L50 30 L60 20 L56 8 L50 -2 L46 8Z", IRON)
        p.block(30, 59, 36, 9, GOLD)
        p.block(43, 68, 10, 18, LEATHER)


ICONS = {
    "bleed": (drop, RED), "blind": (closed_eye,), "burn": (flame,), "counter": (swords,), "crash": (broken_heart,), "death": (skull,),
    "calm": (face, "#8fd3e8", "M24 42 Q32 50 40 42 M56 42 Q64 50 72 42", lambda p: p.mark("M36 64 Q48 74 60 64", "#2a1810", 6)),
    "rage": (face, RED, "M22 30 L42 40 M74 30 L54 40 M32 46 V48 M64 46 V48", lambda p: p.mark("M32 72 Q48 56 64 72", "#2a1810", 7)),
    "panic": (face, "#c5b2ea", "M22 22 L36 18 M74 22 L60 18", scream),
    "down": (pointer, "#d8473a", 180), "up": (pointer, "#55bd58", 0), "food": (rice,), "frost": (frost,), "heal": (cross,),
    "hungry": (bowl, "#9aa5aa", "#3b4348"), "ill": (thermometer,), "mark": (aim,), "parasite": (worm, "#d77fa0"), "poison": (poison_drop,),
    "shield": (shield, BLUE, False), "stun": (dizzy,), "virtue": (sun,), "weak": (broken_sword,)}
PICTURES = draw_all({f"buff_{name}": icon for name, icon in sorted(ICONS.items())})
