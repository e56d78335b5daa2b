"""Small landscapes: chapters of the map, trials, the country behind a task; the world's boss."""
from beasts import FIGURES as BEASTS
from icon import *  # noqa: F403
from svg import dark, light, mix
from things import *  # noqa: F403

FOLDER = "atlas"
PICTURES = {}


def view(name, width, height, *sky):
    p = PICTURES[name] = Icon(width, height)
    p.rect(0, 0, width, height, fill=p.down(*sky))
    return p


def ridge(p, base, heights, colour, foot=None):
    """Peaks side by side, each with its height."""
    step = p.width / (len(heights) - 1)
    points = " ".join(f"L{index * step:.0f} {base - height}" for index, height in enumerate(heights))
    p.path(f"M0 {p.height} {points} L{p.width} {p.height}Z", fill=p.down(colour, foot or dark(colour, 0.3), top=base - max(heights), bottom=p.height))


def light_at(p, x, y, radius, colour, strength=0.8):
    p.circle(x, y, radius, fill=p.glow(x, y, radius, (colour, strength), (colour, strength / 3), (colour, 0)))


def put(p, x, y, size, thing, *arguments):
    with p.place(x, y, size):
        thing(p, *arguments)


def cave(p, colour):
    """Rock all around, open in the middle: the inner line runs the other way round."""
    w, h = p.width, p.height
    p.path(f"M0 0 V{h} H{w} V0Z M{w * .08} {h} L{w * .13} {h * .55} L{w * .2} {h * .3} L{w * .34} {h * .2} L{w * .42} {h * .26} L{w * .5} {h * .12} "
           f"L{w * .6} {h * .22} L{w * .74} {h * .18} L{w * .84} {h * .36} L{w * .88} {h * .6} L{w * .94} {h}Z", fill=p.down(light(colour, 0.1), dark(colour, 0.4)))


def firs(p, *places, colour="#2f5a4a"):
    for x, y, size in places:
        with p.place(x, y, size):
            p.block(44, 78, 8, 16, WOOD)
            for top in (44, 24, 4):
                p.solid(f"M48 {top} L{48 + 14 + top / 2.6} {top + 38} H{48 - 14 - top / 2.6}Z", colour)


# ---- Pictures of the chapters

p = view("map/chapter_1", 480, 300, "#1c2e3d", "#0b141c")
p.path("M180 0 H300 L400 300 H80Z", fill=p.down(("#d8f0f5", 0.75), ("#7fb5c5", 0.05)))
for step in range(8):
    y, half = 96 + step * 26, 34 + step * 21
    p.rect(240 - half, y, 2 * half, 26, 2, fill=p.down(mix("#9aa8a8", "#1b2a34", step / 11), mix("#56656a", "#0e1820", step / 11), top=y, bottom=y + 26))
cave(p, "#33434f")
p.oval(240, 40, 62, 17, "#cfeef5")

p = view("map/chapter_2", 480, 300, "#57351f", "#1c1410")
p.circle(240, 140, 128, fill="#21150f", stroke="#8a5230", pen=22).circle(240, 140, 92, stroke="#6d3f26", pen=12).circle(240, 140, 62, fill="#e8a867", opacity=0.5)
light_at(p, 240, 140, 110, "#ffc889")
p.path("M205 190 H275 L420 300 H60Z", fill=p.down("#6fb5a5", "#23534f", top=190, bottom=300))
for y, half in ((210, 30), (232, 60), (262, 100)):
    p.mark(f"M{240 - half} {y} q{half / 2} -8 {half} 0 t{half} 0", "#b5e5d5", 3)
for turn in range(0, 360, 30):
    with p.group(f"translate(240 140) rotate({turn})"):
        p.ball(0, -128, 6, "#b5733f", 2)

p = view("map/chapter_3", 480, 300, "#3a1e2c", "#7a3a2a", "#1a1014")
for x, size, roof in ((6, 1.7, "#7a2f35"), (318, 1.7, "#35506d"), (120, 1.15, "#5a3a5f"), (250, 1.15, "#7a2f35")):
    put(p, x, 272 - 92 * size, size, building, 2, roof, "#b58a5c", red_lantern)
cave(p, "#2d2027")
for row, y in enumerate((62, 96)):
    p.mark(f"M{70 + row * 30} {y - 20} Q240 {y + 40} {410 - row * 30} {y - 20}", "#180d10", 2.4)
    for x in range(110 + row * 26, 400, 52):
        sag = 20 - abs(x - 240) / 9
        light_at(p, x, y + sag, 34, "#ffb04a", 0.7)
        put(p, x - 13, y + sag - 10, 0.27, lantern, GOLD, RED, False)

p = view("map/chapter_4", 480, 300, "#8fa8a5", "#d8cba5", "#6a6a5f")
ridge(p, 190, (60, 110, 50, 130, 70, 120, 40), "#90a3a0", "#b5b5a0")
p.path("M0 0 H150 L190 60 L160 120 L210 190 L190 300 H0Z", fill=p.down("#5a5a55", "#2f3236"))
p.path("M190 300 L210 190 Q320 170 480 214 V300Z", fill=p.down("#6a665a", "#33332f", top=180, bottom=300))
for x, y, turn in ((214, 206, 10), (262, 200, -12), (312, 206, 16), (362, 214, -6), (412, 226, 12), (250, 246, -20), (330, 256, 8), (400, 268, -14)):
    with p.group(f"translate({x} {y}) rotate({turn})"):
        p.stick("M-14 0 H14", BONE, 5)
        for end in (-16, 16):
            p.ball(end, -4, 4, BONE, 1.4).ball(end, 4, 4, BONE, 1.4)
for x in (226, 258, 290):
    p.path(f"M{x} 204 Q{x - 22} 140 {x + 26} 120", stroke="#4a4438", pen=13).path(f"M{x} 204 Q{x - 22} 140 {x + 26} 120", stroke=BONE, pen=8)

p = view("map/chapter_5", 480, 300, "#16263a", "#3f5f74", "#12202c")
light_at(p, 240, 130, 190, "#ffd98a", 0.75)
put(p, 112, 14, 2.7, bell, "#a8743a")
p.path("M262 60 L246 104 L266 132 L244 172 L262 222", stroke="#20140a", pen=9).path("M262 60 L246 104 L266 132 L244 172 L262 222", stroke="#ffe7a0", pen=2.6)
ridge(p, 290, (60, 24, 40, 12, 16, 8, 34, 20, 64), "#1b2a35")

# ---- Pictures of the daily challenges

p = view("dailychallenge/challenge_0", 320, 220, "#7a4a20", "#2a180e")
light_at(p, 160, 120, 120, "#ffc45a")
cave(p, "#5a3f2c")
for x, y in ((90, 150), (190, 150), (140, 140), (66, 172), (114, 170), (164, 168), (212, 172)):
    put(p, x, y, 0.48, coin, "#d08a45")
put(p, 118, 80, 0.86, chest, WOOD, GOLD)

p = view("dailychallenge/challenge_1", 320, 220, "#8fc5c0", "#dcecc5", "#5f8f5a")
ridge(p, 130, (30, 70, 40, 84, 36, 60, 20), "#7fada0", "#a5c59a")
p.rect(0, 178, 320, 42, fill="#5f8f4f")
for x in (84, 226):
    p.block(x, 84, 11, 100, "#a8452f")
p.solid("M44 92 Q90 80 104 40 H216 Q230 80 276 92Z", "#3f7f74")
p.ball(160, 34, 9, GOLD)
p.block(66, 178, 188, 14, STONE)
for x, colour, lid in ((96, "#c96a4a", PAPER), (138, "#5f8fb5", RED), (180, "#7aa55a", PAPER)):
    put(p, x, 130, 0.53, jar, colour, lid, "leaf")

# ---- Landscapes behind followers' errands

p = view("paiqian/dispatch_bg_1", 640, 180, "#9fd0dd", "#e9ecc9")
ridge(p, 110, (20, 50, 30, 60, 26, 44, 20), "#8fb5a0", "#a5c58a")
p.path("M0 112 Q160 90 320 112 T640 104 V180 H0Z", fill=p.down("#9cc268", "#5f9248", top=100, bottom=180))
p.path("M250 180 Q330 140 300 122 Q290 112 340 104 L352 106 Q318 118 338 130 Q370 150 350 180Z", fill="#e6cf9a")
put(p, 60, 44, 0.92, building, 1, "#a8593a", "#ecd9ae", red_lantern)
put(p, 466, 36, 1, building, 2, "#5f7f5a", "#ecd9ae", red_lantern)

p = view("paiqian/dispatch_bg_2", 640, 180, "#7fa5c5", "#dfe6e6")
ridge(p, 140, (70, 120, 60, 100, 30, 96, 126, 70, 110), "#9fb8c9", "#c5d3d8")
ridge(p, 170, (120, 90, 110, 40, 14, 10, 50, 110, 84, 130), "#5f7888", "#3a4d58")
p.path("M270 180 Q330 166 310 154 Q300 146 326 138 L336 140 Q326 150 346 158 Q360 170 350 180Z", fill="#dccba5")

firs(p, (20, 70, 0.9), (70, 96, 0.7), (128, 104, 0.6), (196, 122, 0.5), (450, 112, 0.56), (508, 88, 0.8), (572, 66, 0.95))

p = view("paiqian/dispatch_bg_3", 640, 180, "#141f3d", "#34406a", "#1a2036")
p.circle(520, 44, 22, fill="#fbeec5")
light_at(p, 520, 44, 44, "#fbeec5", 0.5)
for x, y in ((40, 20), (120, 44), (210, 18), (300, 36), (390, 16), (450, 60), (600, 30)):
    p.circle(x, y, 1.8, fill=WHITE)
for x, stage, size in ((10, 1, 1), (112, 2, 1), (210, 3, 1.1), (330, 1, 1), (430, 2, 1.06), (540, 1, 1)):
    put(p, x, 170 - 88 * size, size, building, stage, "#2c3a5c", "#59587a", red_lantern)
p.rect(0, 168, 640, 12, fill="#10162a")

p = view("paiqian/dispatch_bg_4", 640, 180, "#c98a5a", "#f2cf94", "#7a5a45")
ridge(p, 130, (30, 64, 24, 50, 20, 70, 30), "#b5805c", "#a0765a")
ridge(p, 172, (14, 24, 10, 16, 20, 8, 18), "#5a4438")
for x in (262, 366):
    p.block(x, 22, 12, 140, "#6a3a2a")
p.solid("M232 30 L250 12 H390 L408 30Z", "#5a3a30")
put(p, 270, 26, 1.04, bell, BRONZE)

# ---- The world's boss, as he stands in his fight

p = PICTURES["boss/boss_world"] = Icon(440, 400)
light_at(p, 220, 200, 198, "#ff9a5a", 0.7)
BEASTS["3301"].stand_on(p, 206, 388, 2.05)
