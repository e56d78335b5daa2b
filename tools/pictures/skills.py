"""The icons of skills: one deed each, in the colour of its element."""
from icon import *  # noqa: F403
from svg import dark, light
from things import *  # noqa: F403

FOLDER = "pictures/skill"
WIND = "#bfe9f5"


def streaks(p, *lines, colour=WIND):
    for line in lines:
        p.mark(line, colour, 4)


def arrow(p, turn=45, size=1.0, x=0, y=0, head=IRON):
    with p.turned(turn, size, x, y):
        p.stick("M48 20 V80", WOOD, 5)
        p.solid("M48 2 L60 26 L48 20 L36 26Z", head)
        p.solid("M46 66 L34 76 V94 L46 84Z M50 66 L62 76 V94 L50 84Z", WHITE, 2.4)


def arrows(p):
    streaks(p, "M22 4 V26", "M50 0 V18", "M76 6 V30")
    for x, y in ((-26, 8), (0, -2), (26, 12)):
        arrow(p, 180, 0.72, x, y, ORANGE)


def candle(p):
    p.aura(YELLOW, 48, 30)
    flame(p, 48, 22, 0.42)
    p.mark("M48 38 V46", "#2a1a10", 3)
    p.solid("M34 46 Q48 40 62 46 V80 H34Z", PAPER)
    p.path("M34 47 H62 V54 Q58 66 54 54 Q48 60 44 52 Q38 62 34 54Z", fill=WHITE)
    p.solid("M18 76 H78 Q74 90 48 90 Q22 90 18 76Z", BRONZE)


def runner(p):
    streaks(p, "M4 30 H30", "M2 48 H22", "M6 66 H26")
    p.stick("M52 42 L40 60 L52 70 L44 88 M40 60 L28 72 L16 68", BLUE, 9)
    p.stick("M54 40 L40 44 L32 54 M56 42 L70 54 L82 46", BLUE, 7)
    p.solid("M46 34 L66 36 L56 64 L38 60Z", BLUE)
    p.ball(66, 22, 12, SKIN)
    p.mark("M55 18 Q66 10 78 19 M55 19 L42 14", RED, 6)
    p.stick("M72 62 L92 30", SILVER, 4)


def claw(p):
    p.aura(RED)
    for shift in (-22, 0, 22):
        p.solid(f"M{72 + shift * 0.6:.0f} {6 + abs(shift) // 3} Q{62 + shift} 54 {22 + shift * 0.8:.0f} {90 - abs(shift) // 3} Q{44 + shift} 48 {72 + shift * 0.6:.0f} {6 + abs(shift) // 3}Z", "#ff7a5a")


def tide(p):
    p.solid("M4 88 Q8 30 46 12 Q74 2 88 24 Q90 42 74 42 Q66 40 68 32 Q52 44 64 62 Q76 80 94 88Z", "#4fb0a8")
    p.mark("M18 82 Q26 44 50 26 M40 84 Q42 62 56 48", WHITE, 4)


def coins(p):
    for x, y, rx, turn in ((28, 32, 17, -20), (66, 26, 9, 20), (56, 66, 21, 10), (20, 72, 8, -30)):
        with p.group(f"translate({x} {y}) rotate({turn})"):
            p.oval(0, 0, rx, 20, GOLD)
            p.rect(-rx * 0.28, -5.5, rx * 0.56, 11, 1, fill=edge_of(GOLD))
    streaks(p, "M42 8 Q54 2 62 4", "M80 50 Q90 60 84 76", "M6 46 Q4 54 8 58", colour=YELLOW)


def eye(p):
    p.aura(PURPLE)
    p.solid("M4 48 Q48 4 92 48 Q48 92 4 48Z", WHITE)
    p.ball(48, 48, 21, PURPLE)
    p.circle(48, 48, 10, fill="#150b20").circle(41, 40, 5, fill=WHITE)


def fire_ball(p):
    p.aura(ORANGE)
    with p.turned(45):
        flame(p, 48, 36, 1.0)
    p.ball(36, 60, 21, RED)
    p.ball(36, 60, 14, YELLOW, 1)


def hawk(p):
    p.solid("M48 34 Q34 4 2 8 Q6 20 14 24 L8 30 Q16 40 26 42 L22 50 Q34 58 44 56 L36 84 L48 76 L60 84 L52 56 Q62 58 74 50 L70 42 "
            "Q80 40 88 30 L82 24 Q90 20 94 8 Q62 4 48 34Z", "#9c6a3c")
    p.ball(48, 34, 12, WHITE)
    p.solid("M42 36 H54 L48 50Z", YELLOW, 2.4)
    p.circle(43, 31, 2.6, fill="#111111").circle(53, 31, 2.6, fill="#111111")


def heal(p):
    p.aura("#9cf28a")
    p.solid("M16 82 Q0 26 54 14 Q74 10 88 8 Q94 78 44 80 Q32 80 26 74Z", GREEN)
    p.mark("M18 84 Q34 52 66 32", light(GREEN, 0.6), 4)
    p.path("M52 44 H66 V56 H78 V70 H66 V82 H52 V70 H40 V56 H52Z", fill=WHITE, stroke=edge_of(GREEN), pen=3)


def herbs(p):
    for turn, colour in ((-38, GREEN), (38, JADE), (0, light(GREEN, 0.15))):
        with p.group(f"translate(48 84) rotate({turn})"):
            p.stick("M0 0 V-50", dark(GREEN, 0.2), 3)
            p.solid("M0 -72 Q14 -56 0 -42 Q-14 -56 0 -72Z", colour, 2.6)
            for y in (-26, -42):
                p.solid(f"M0 {y} Q-18 {y - 2} -20 {y - 18} Q-4 {y - 16} 0 {y} Q4 {y - 16} 20 {y - 18} Q18 {y - 2} 0 {y}Z", colour, 2.4)
    p.stick("M36 78 H60", RED, 7)


def ice(p):
    p.aura("#9fe8ff")
    for turn, size, x, y in ((-30, 0.6, -24, 16), (34, 0.6, 24, 16), (0, 1, 0, 0)):
        with p.turned(turn, size, x, y):
            p.solid("M48 4 L66 34 L58 90 H38 L30 34Z", "#6fcbee")
            p.shine("M48 6 L44 88 H38 L31 34Z", 0.6)
            p.mark("M31 34 L48 42 L65 34 M48 42 V88", WHITE, 2)


def knives(p):
    for turn in (-28, 28, 0):
        with p.group(f"translate(48 96) rotate({turn}) translate(-48 -96)"):
            p.solid("M48 4 L58 34 L53 54 H43 L38 34Z", SILVER)
            p.block(43, 54, 10, 20, "#4a5560")
            p.circle(48, 80, 5, stroke=edge_of(IRON), pen=6).circle(48, 80, 5, stroke=RED, pen=2.6)


def lullaby(p):
    p.aura("#8f9cf0")
    p.solid("M54 6 Q18 12 18 48 Q20 84 58 86 Q74 86 82 74 Q48 76 42 48 Q38 24 54 6Z", YELLOW)
    note(p, 64, 22, 0.7)
    note(p, 76, 48, 0.5)


def note(p, x, y, size, colour=WHITE):
    with p.group(f"translate({x} {y}) scale({size})"):
        p.stick("M6 22 V-16 L24 -10", colour, 5)
        p.oval(-2, 23, 9, 7, colour)


def mantra(p):
    p.aura(YELLOW, 48, 44)
    for turn in (-60, -30, 0, 30, 60):
        with p.group(f"translate(48 56) rotate({turn})"):
            p.mark("M0 -46 V-54", YELLOW, 4)
    for side in (1, -1):
        with p.group(f"translate(48 0) scale({side} 1)"):
            p.solid("M0 16 Q9 16 10 28 L14 56 Q24 64 22 76 H0Z", SKIN)
            p.solid("M0 74 H26 L34 94 H0Z", ORANGE)


def moth(p, x=0, y=0, size=1.0, turn=0):
    with p.turned(turn, size, x, y):
        p.solid("M46 44 Q18 6 6 24 Q4 50 44 54 Q16 58 24 78 Q42 82 48 58 Q54 82 72 78 Q80 58 52 54 Q92 50 90 24 Q78 6 50 44Z", "#f7e08a")
        p.circle(24, 34, 6, fill=ORANGE).circle(72, 34, 6, fill=ORANGE)
        p.oval(48, 54, 5, 18, WOOD, 2.4)
        p.mark("M46 36 L38 20 M50 36 L58 20", edge_of(WOOD), 2.6)


def moths(p):
    p.aura(YELLOW)
    moth(p, -14, 12, 0.72, -15)
    moth(p, 22, -20, 0.5, 20)
    moth(p, 28, 26, 0.34, -10)


def needles(p):
    for turn, x in ((30, -22), (38, 0), (46, 22)):
        with p.turned(turn, 1, x):
            p.solid("M48 2 L52 70 Q54 84 48 88 Q42 84 44 70Z", SILVER, 2.6)
            p.ball(48, 84, 5, RED, 2)


def waves(p):
    note(p, 26, 48, 1.15, YELLOW)
    for reach, colour in ((14, WHITE), (25, "#a9dff2"), (36, "#62b4dd")):
        p.path(f"M{40 + reach} {48 - reach} Q{52 + 1.5 * reach} 48 {40 + reach} {48 + reach}", stroke=edge_of(BLUE), pen=10)
        p.path(f"M{40 + reach} {48 - reach} Q{52 + 1.5 * reach} 48 {40 + reach} {48 + reach}", stroke=colour, pen=5)


def palm(p):
    p.aura(ORANGE)
    p.solid("M28 88 Q22 70 12 52 Q8 42 16 42 Q24 44 30 54 L26 22 Q27 14 34 16 Q38 18 39 24 L40 12 Q43 4 49 7 Q53 10 53 16 "
            "Q58 8 63 13 Q66 16 66 26 Q72 20 77 26 Q79 30 78 40 Q80 66 70 88Z", SKIN)
    p.mark("M40 24 V44 M53 18 V44 M66 27 V46 M34 62 Q50 52 66 62 M38 74 Q48 70 58 76", "#a8643c", 2.6)


def seal(p):
    p.aura(PURPLE)
    for radius, pen in ((38, 5), (28, 2.5)):
        p.circle(48, 48, radius, stroke=edge_of(PURPLE), pen=pen + 4).circle(48, 48, radius, stroke="#d9b3ff", pen=pen)
    for pen, colour in ((7, edge_of(PURPLE)), (3, "#ffffff")):
        for turn in (0, 45):
            with p.turned(turn):
                p.rect(30, 30, 36, 36, stroke=colour, pen=pen)
    p.ball(48, 48, 8, YELLOW, 2)


def shadow(p):
    p.aura("#a77be8")
    p.path("M10 92 Q16 60 30 52 Q20 10 48 6 Q76 10 66 52 Q80 60 86 92 L74 84 L62 94 L48 84 L34 94 L22 84Z",
           fill=p.down("#3a3454", "#15121f"), stroke="#c5a5f5", pen=3)
    p.path("M34 34 L45 39 L36 42Z M62 34 L51 39 L60 42Z", fill="#ff6a5a")


def shield(p, colour=BLUE, sign=True):
    p.solid("M48 4 Q64 14 86 14 Q90 68 48 92 Q6 68 10 14 Q32 14 48 4Z", GOLD)
    p.solid("M48 16 Q62 23 76 24 Q76 62 48 80 Q20 62 20 24 Q34 23 48 16Z", colour, 2.4)
    p.shine("M48 18 V78 Q21 60 22 26 Q34 24 48 18Z", 0.25)
    if sign:
        p.path(star(48, 46, 16), fill=p.tone(YELLOW), stroke=edge_of(GOLD), pen=2.4)


def slash(p):
    p.path("M6 84 Q58 76 90 8 Q86 74 6 84Z", fill=p.tone("#ff8a5a"), opacity=0.9)
    p.path("M6 84 Q62 80 90 8 Q80 66 6 84Z", fill=WHITE)
    sword(p, SILVER, GOLD, 45, 0.82, -10, -8)


def burst(p, x, y, radius, colour=YELLOW):
    from math import cos, pi, sin
    points = [(radius * (1 if i % 2 else 0.55), pi * i / 9) for i in range(18)]
    p.solid("M" + " L".join(f"{x + r * sin(a):.1f} {y - r * cos(a):.1f}" for r, a in points) + "Z", colour)


def smash(p):
    burst(p, 34, 66, 30, ORANGE)
    burst(p, 34, 66, 17, YELLOW)
    with p.turned(-66, 0.78, 8, -6):
        hammer(p, STONE)


def smoke(p):
    for x, y, radius in ((24, 62, 19), (72, 62, 19), (34, 40, 20), (62, 36, 22), (48, 62, 24)):
        p.ball(x, y, radius, "#a9b6c0")
    for x, y, radius in ((26, 60, 16), (70, 60, 16), (36, 42, 17), (60, 40, 19), (48, 60, 20)):
        p.circle(x, y, radius, fill=p.tone("#bcc8d0"))
    p.mark("M30 58 Q34 46 46 52 Q50 62 42 64 M56 42 Q66 34 70 44", "#7b8994", 4)


def spinning(p):
    for radius, colour in ((40, "#ffd58a"), (31, WIND)):
        p.path(f"M{48 - radius} 48 A{radius} {radius} 0 0 1 48 {48 - radius} M{48 + radius} 48 A{radius} {radius} 0 0 1 48 {48 + radius}",
               stroke=colour, pen=5)
    staff(p, "#8c3a2c", GOLD)


def strings(p):
    p.aura("#7fd0f0")
    for index, x in enumerate((18, 33, 48, 63, 78)):
        bend = (6, -8, 10, -8, 6)[index]
        p.stick(f"M{x} 10 Q{x + bend * 2} 48 {x} 86", (YELLOW, WHITE, YELLOW, WHITE, YELLOW)[index], 3)
    for y in (4, 80):
        p.block(8, y, 80, 12, WOOD, 5)
    note(p, 46, 46, 0.8, RED)


def sweep(p):
    p.path("M4 40 Q48 100 92 40 Q84 92 48 92 Q12 92 4 40Z", fill=p.tone(WIND), stroke="#4a90b0", pen=2.4)
    p.path("M14 58 Q48 96 82 58 Q70 84 48 84 Q26 84 14 58Z", fill=WHITE)
    with p.turned(45, 0.8, 2, -14):
        halberd(p, SILVER, GOLD)


def taunt(p):
    for turn in (-40, 0, 40):
        with p.group(f"translate(48 48) rotate({turn})"):
            p.stick("M0 -36 V-43", YELLOW, 5)
    p.solid("M10 54 Q14 22 48 26 Q82 22 86 54 Q80 90 48 90 Q16 90 10 54Z", RED)
    p.path("M20 54 Q24 36 48 38 Q72 36 76 54 Q70 80 48 80 Q26 80 20 54Z", fill="#4a0f12")
    p.path("M26 43 L32 56 L38 40Z M58 40 L64 56 L70 43Z M34 76 L39 66 L45 79Z M51 79 L57 66 L62 76Z", fill=WHITE)
    p.ellipse(48, 70, 13, 8, fill=PINK)


def thrust(p):
    streaks(p, "M6 62 L30 38", "M34 90 L58 66", "M14 84 L26 72")
    with p.turned(45, 1.1):
        p.stick("M48 34 V94", WOOD, 6)
        p.solid("M48 -2 L60 24 L52 38 H44 L36 24Z", SILVER)
        p.solid("M40 38 H56 L60 52 L48 46 L36 52Z", RED, 2.4)
    burst(p, 80, 16, 11, YELLOW)


def thunder(p):
    p.aura("#8fc8ff")
    p.solid("M54 2 L16 54 H42 L30 94 L80 36 H52 L70 2Z", YELLOW)
    p.shine("M56 7 L28 48 H38 L62 7Z", 0.6)


def trap(p):
    p.path("M8 62 Q48 30 88 62", stroke=edge_of(IRON), pen=14).path("M8 62 Q48 30 88 62", stroke=IRON, pen=8)
    for x, y in ((16, 54), (30, 47), (48, 44), (66, 47), (80, 54)):
        p.solid(f"M{x - 7} {y} L{x} {y - 22} L{x + 7} {y}Z", SILVER, 2.4)
    p.ball(48, 68, 12, RED)
    p.path("M8 64 Q48 98 88 64", stroke=edge_of(IRON), pen=14).path("M8 64 Q48 98 88 64", stroke=light(IRON, 0.15), pen=8)
    for x, y in ((22, 74), (38, 81), (58, 81), (74, 74)):
        p.solid(f"M{x - 7} {y} L{x} {y - 20} L{x + 7} {y}Z", SILVER, 2.4)


def worm(p, colour=GREEN):
    for x, y in ((82, 62), (68, 52), (54, 58), (40, 66)):
        p.mark(f"M{x} {y + 10} v10", edge_of(colour), 4)
        p.ball(x, y, 14, colour)
    p.ball(24, 56, 19, light(colour, 0.15))
    p.mark("M16 40 L10 26 M30 38 L34 24", edge_of(colour), 3.4)
    p.circle(10, 26, 4, fill=RED).circle(34, 24, 4, fill=RED)
    p.circle(17, 54, 4.6, fill=WHITE).circle(30, 54, 4.6, fill=WHITE).circle(17, 54, 2.4, fill="#111111").circle(30, 54, 2.4, fill="#111111")
    p.mark("M18 65 Q24 70 30 65", edge_of(colour), 2.6)


def dagger(p):
    with p.turned(42, 1.05):
        p.solid("M38 56 Q34 28 48 2 Q62 28 58 56Z", SILVER)
        p.shine("M41 54 Q38 28 47 8 L48 54Z", 0.6)
        p.block(30, 54, 36, 8, PURPLE)
        p.block(43, 62, 10, 24, "#3b3148")
        p.ball(48, 88, 6, PURPLE)


def poison(p):
    p.aura("#a5e05a", opacity=0.6)
    bottle(p, "#d2b6ec", "#7fc93c")
    p.circle(48, 62, 11, fill=WHITE).rect(42, 68, 12, 9, 2, fill=WHITE)
    p.circle(44, 62, 3, fill="#2f4a14").circle(52, 62, 3, fill="#2f4a14")


DEEDS = [arrow, arrows, banner, candle, claw, dagger, eye, hawk, heal, ice, knives, lullaby, mantra, palm, poison, seal, shadow, shield, slash,
         smash, smoke, sweep, taunt, thrust, thunder, tide, trap, worm]
ICONS = {deed.__name__: (deed,) for deed in DEEDS} | {
    "bell": (bell, BRONZE), "charge": (runner,), "coin": (coins,), "fire": (fire_ball,), "gourd": (gourd, "#d8953c", RED),
    "herb": (herbs,), "lantern": (lantern, GOLD, RED), "moth": (moths,), "needle": (needles,), "note": (waves,),
    "staff": (spinning,), "string": (strings,), "talisman": (talisman, YELLOW, rune), "tea": (soup, JADE, "#b98a3a")}
PICTURES = draw_all({f"skill_{name}": icon for name, icon in sorted(ICONS.items())})
