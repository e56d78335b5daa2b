"""The emoticons of the chat, six pictures each: "smile" is what players write as [#smile]. Their order is the picker's."""
import json
from math import cos, pi, sin

from buffs import broken_heart, swords
from icon import *  # noqa: F403
from signs import question
from svg import dark, light
from things import cup, gift

FOLDER = "meme/Meme1"
PICTURES, TEXTS = {}, {}
FRAMES = 6
EYE, TONGUE, TEAR = "#4a2f14", "#e8646a", "#6ec3f0"
DOTS = "M33 44 V47 M63 44 V47"                       # open eyes
ARCS = "M26 46 Q33 37 40 46 M56 46 Q63 37 70 46"     # laughing eyes
SHUT = "M26 43 Q33 50 40 43 M56 43 Q63 50 70 43"     # sleeping eyes


def wave(t, size=1.0):
    """Returns a value that swings there and back during the six pictures."""
    return size * sin(2 * pi * t)


def head(p, colour=YELLOW):
    p.ball(48, 50, 41, colour, 3.5)
    p.shine("M20 38 Q26 16 48 14 Q34 22 26 40Z", 0.35)


def mouth(p, data, colour=EYE, pen=5):
    p.mark(data, colour, pen)


def open_mouth(p, data, tongue=None):
    p.path(data, fill="#7a2418", stroke=EYE, pen=3)
    if tongue:
        p.path(tongue, fill=TONGUE)


def blush(p, opacity=0.5):
    for x in (24, 72):
        p.ellipse(x, 58, 8, 5, fill="#f0624a", opacity=opacity)


def tear(p, x, y, size=1.0):
    p.path(f"M{x} {y - 9 * size} Q{x + 8 * size} {y + 2 * size} {x} {y + 7 * size} Q{x - 8 * size} {y + 2 * size} {x} {y - 9 * size}Z",
           fill=TEAR, stroke=dark(TEAR, 0.4), pen=2)


def heart(p, x, y, size, colour=RED):
    p.solid(f"M{x} {y + 14 * size} Q{x - 22 * size} {y - 2 * size} {x - 11 * size} {y - 11 * size} Q{x - 3 * size} {y - 15 * size} {x} {y - 5 * size} "
            f"Q{x + 3 * size} {y - 15 * size} {x + 11 * size} {y - 11 * size} Q{x + 22 * size} {y - 2 * size} {x} {y + 14 * size}Z", colour, 2.4)


# ---- Moving faces

def smile(p, t):
    with p.turned(wave(t, 5)):
        head(p)
        mouth(p, DOTS if t < 0.8 else SHUT, pen=8 if t < 0.8 else 5)
        mouth(p, "M28 60 Q48 80 68 60")
        blush(p)


def laugh(p, t):
    with p.turned(0, 1, 0, -abs(wave(t, 5))):
        head(p)
        mouth(p, ARCS)
        open_mouth(p, "M26 56 H70 Q68 82 48 82 Q28 82 26 56Z", "M36 76 Q48 66 60 76 Q48 84 36 76Z")


def joy(p, t):
    with p.turned(wave(t, 9)):
        head(p)
        mouth(p, ARCS)
        open_mouth(p, "M28 58 H68 Q66 80 48 80 Q30 80 28 58Z", "M38 75 Q48 66 58 75 Q48 82 38 75Z")
        tear(p, 17, 54, 1.25)
        tear(p, 79, 54, 1.25)


def love(p, t):
    head(p)
    size = 0.9 + abs(wave(t, 0.25))
    heart(p, 32, 42, size)
    heart(p, 64, 42, size)
    mouth(p, "M30 64 Q48 82 66 64")


def shy(p, t):
    with p.turned(0, 1, wave(t, 2.5)):
        head(p)
        mouth(p, SHUT)
        mouth(p, "M38 66 Q48 72 58 66")
        blush(p, 0.55 + abs(wave(t, 0.35)))


def cool(p, t):
    head(p)
    with p.turned(0, 1, 0, wave(t, 2)):
        p.solid("M14 36 H82 L78 52 Q66 62 56 50 L50 42 H46 L40 50 Q30 62 18 52Z", INK, 3)
        p.shine("M24 40 L34 40 L26 52Z M62 40 L72 40 L64 52Z", 0.5)
    mouth(p, "M36 70 Q52 78 66 64")


def wink(p, t):
    with p.turned(wave(t, 6)):
        head(p)
        mouth(p, "M33 43 V47", pen=8)
        mouth(p, "M54 46 Q63 37 72 46" if t > 0.3 else "M63 43 V47", pen=5 if t > 0.3 else 8)
        mouth(p, "M30 60 Q48 76 66 60")
        p.path("M44 69 H60 Q60 84 52 84 Q44 84 44 69Z", fill=TONGUE, stroke=EYE, pen=2.5)


def think(p, t):
    with p.turned(wave(t, 5)):
        head(p)
        mouth(p, "M33 42 V46 M63 40 V44", pen=8)
        mouth(p, "M24 30 Q33 26 40 31 M56 24 Q64 18 72 25", pen=4)
        mouth(p, "M38 68 Q50 62 62 67")
    for index in range(3):
        if t * 4 > index:
            p.circle(78 - index * 9, 14 - index * 3, 4, fill=WHITE, stroke=EYE, pen=2)


def sweat(p, t):
    head(p)
    mouth(p, DOTS, pen=8)
    mouth(p, "M32 66 Q40 60 48 66 Q56 72 64 66")
    tear(p, 76, 24 + t * 26, 1.5)


def speechless(p, t):
    head(p)
    mouth(p, "M24 44 H41 M55 44 H72", pen=5)
    mouth(p, "M36 66 H60")
    for index in range(3):
        p.circle(34 + index * 14, 20, 4 if int(t * 6) % 3 == index else 2.6, fill=EYE)


def shock(p, t):
    with p.turned(0, 1, wave(t * 3, 2)):
        head(p, light(BLUE, 0.55))
        for x in (32, 64):
            p.circle(x, 42, 10, fill=WHITE, stroke=EYE, pen=3)
            p.circle(x, 42, 3.4, fill=EYE)
        open_mouth(p, "M48 58 Q62 58 62 72 Q60 86 48 86 Q36 86 34 72 Q34 58 48 58Z")


def sad(p, t):
    head(p)
    mouth(p, "M27 40 L39 45 M69 40 L57 45", pen=4)
    mouth(p, "M33 50 V52 M63 50 V52", pen=8)
    mouth(p, "M32 74 Q48 60 64 74")
    tear(p, 32, 58 + t * 20, 1.1)


def cry(p, t):
    with p.turned(0, 1, wave(t * 2, 1.6)):
        head(p)
        for x in (32, 64):
            p.path(f"M{x - 7} 48 Q{x} 42 {x + 7} 48 V{84 + wave(t, 4):.1f} Q{x} 92 {x - 7} 84Z", fill=TEAR, stroke=dark(TEAR, 0.35), pen=2)
        mouth(p, "M24 44 Q32 36 40 44 M56 44 Q64 36 72 44")
        open_mouth(p, "M48 58 Q58 58 58 70 Q56 78 48 78 Q40 78 38 70 Q38 58 48 58Z")


def angry(p, t):
    with p.turned(0, 1, wave(t * 3, 2.4)):
        head(p, mix_red(t))
        mouth(p, "M22 32 L42 42 M74 32 L54 42", pen=6)
        mouth(p, "M34 49 V51 M62 49 V51", pen=8)
        mouth(p, "M32 74 Q48 62 64 74", pen=6)
    for x, turn in ((12, -1), (84, 1)):
        p.circle(x + turn * t * 4, 20 - t * 10, 6 - t * 3, fill=WHITE, opacity=0.9 - t * 0.7)


def mix_red(t):
    from svg import mix
    return mix("#f2894a", "#e2503a", abs(wave(t)))


def sleep(p, t):
    with p.turned(wave(t, 3), 1 + wave(t, 0.02)):
        head(p)
        mouth(p, SHUT)
        p.ellipse(48, 68, 6 + wave(t, 2), 5 + wave(t, 2), fill="#7a2418", stroke=EYE, pen=2.5)
    for index in range(2):
        x, y, size = 70 + index * 10, 26 - index * 14 - t * 4, 5 + index * 2.4
        p.path(f"M{x} {y} H{x + size} L{x} {y + size * 1.2} H{x + size}", stroke=WHITE, pen=6)
        p.path(f"M{x} {y} H{x + size} L{x} {y + size * 1.2} H{x + size}", stroke=dark(BLUE, 0.2), pen=3)


def dizzy_face(p, t):
    head(p, light(GREEN, 0.45))
    for x in (32, 64):
        spiral = [(x + r * cos(a + 2 * pi * t), 43 + r * sin(a + 2 * pi * t)) for a, r in ((i * 0.8, i * 1.05) for i in range(11))]
        p.line(*((round(a, 1), round(b, 1)) for a, b in spiral), stroke=EYE, pen=3.2)
    mouth(p, "M30 70 Q36 62 42 70 Q48 78 54 70 Q60 62 66 70", pen=4.4)


# ---- Moving things

def moving(shape, *arguments, turn=0.0, grow=0.0, rise=0.0, size=0.92):
    def draw(p, t):
        with p.turned(wave(t, turn), size + abs(wave(t, grow)), 0, -abs(wave(t, rise))):
            shape(p, *arguments)
    return draw


def thumb(p):
    p.solid("M34 44 L50 10 Q62 10 60 24 L57 38 H80 Q90 40 86 50 Q88 56 84 61 Q85 67 80 71 Q80 82 70 83 H44 L34 78Z", YELLOW, 3.5)
    p.block(12, 42, 22, 42, BLUE, 5, 3.5)
    p.mark("M62 52 H82 M62 62 H80 M62 72 H76", edge_of(YELLOW), 2.6)


def big_heart(p):
    heart(p, 48, 48, 2.35)
    p.shine("M22 34 Q26 22 36 22 Q28 30 27 42Z", 0.5)


def flower(p):
    p.stick("M50 52 Q54 74 46 90", GREEN, 5)
    p.solid("M50 76 Q68 60 78 70 Q70 86 50 80Z", GREEN, 2.6)
    for turn in range(5):
        a = 2 * pi * turn / 5 - pi / 2
        p.ball(round(48 + 17 * cos(a), 1), round(34 + 17 * sin(a), 1), 14, PINK, 2.6)
    p.ball(48, 34, 10, YELLOW, 2.6)


MEMES = {
    "smile": smile, "laugh": laugh, "joy": joy, "love": love, "shy": shy, "cool": cool, "wink": wink, "think": think,
    "sweat": sweat, "dots": speechless, "shock": shock, "sad": sad, "cry": cry, "angry": angry, "sleep": sleep, "dizzy": dizzy_face,
    "good": moving(thumb, turn=8, rise=6), "heart": moving(big_heart, grow=0.14, size=0.84), "broken": moving(broken_heart, turn=7),
    "flower": moving(flower, turn=9), "tea": moving(cup, BONE, "#9c5a2c", rise=4), "gift": moving(gift, RED, YELLOW, turn=7),
    "fight": moving(swords, grow=0.1, size=0.86), "what": moving(question, turn=14),
}
for name, draw in MEMES.items():
    for frame in range(FRAMES):
        PICTURES[f"{name}_{frame}"] = drawn(draw, frame / FRAMES, shown=0.75)
TEXTS["Meme1.list.json"] = json.dumps({"Frames": list(PICTURES)})
