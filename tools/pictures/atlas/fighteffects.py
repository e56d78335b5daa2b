"""What flies, falls and flashes in a fight. Light is white and gets its colour from the effect; things have their own."""
import arms
from buffs import skull
from icon import *  # noqa: F403
from skills import hawk, moth, note, palm, seal, trap, worm
from svg import Picture
from things import *  # noqa: F403

WHITE = "#ffffff"
PICTURES = {}


def light_of(name, width, height=None, **options):
    PICTURES["fx_" + name] = Picture(width, height, **options)
    return PICTURES["fx_" + name]


def thing(name, width, height, shape, *arguments, size=1.0, **options):
    """Draws a thing of the icons from its upper left corner."""
    p = PICTURES["fx_" + name] = Icon(width, height, **options)
    with p.place(0, 0, size):
        shape(p, *arguments)
    return p


# ---- Strokes: the blow comes from the right, where the attacker stands

p = light_of("cut", 240)
p.path("M220 22 Q214 176 20 218 Q168 150 220 22Z", fill=p.across((WHITE, 0.15), WHITE, left=20, right=220))
p.path("M220 22 Q196 158 52 206 Q176 146 220 22Z", fill=WHITE)
p = light_of("sweep", 320, 130)
p.path("M8 34 Q160 176 312 34 Q160 106 8 34Z", fill=p.across((WHITE, 0), WHITE, (WHITE, 0.1), left=8, right=312))
p.path("M60 62 Q160 136 270 54 Q160 104 60 62Z", fill=WHITE)
p = light_of("lunge", 320, 70)
p.path("M4 35 Q120 22 316 4 Q250 34 316 66 Q120 48 4 35Z", fill=p.across(WHITE, (WHITE, 0.7), (WHITE, 0), left=4, right=316))
p.path("M4 35 L180 30 V40Z", fill=WHITE)
p = light_of("claws", 200)
for shift in (-46, 0, 46):
    p.path(f"M{150 + shift * 0.7:.0f} {18 + abs(shift) * 0.4:.0f} Q{122 + shift} 110 {44 + shift * 0.8:.0f} {184 - abs(shift) * 0.3:.0f} Q{96 + shift} 96 {150 + shift * 0.7:.0f} {18 + abs(shift) * 0.4:.0f}Z", fill=WHITE)
p = light_of("impact", 200)
for turn, far in zip(range(0, 360, 30), (96, 52, 80, 60, 98, 50, 84, 58, 94, 54, 78, 62)):
    with p.group(f"translate(100 100) rotate({turn})"):
        p.path(f"M-13 0 L0 {-far} L13 0Z", fill=WHITE)
p.circle(100, 100, 34, fill=WHITE)
p = light_of("crack", 300, 90)
for data in ("M150 44 L116 34 L88 42 L50 26 L18 30", "M150 44 L184 30 L214 38 L252 24 L286 34", "M150 44 L124 60 L96 58 L70 74", "M150 44 L176 62 L210 58 L236 76", "M116 34 L104 20", "M214 38 L224 52"):
    p.path(data, stroke="#2a1c14", pen=9).path(data, stroke="#ffd08a", pen=3.4)

# ---- Weather and light

p = light_of("bolt", 150, 420, pivot=[0.5, 0.02])
data = "M96 0 L52 128 L88 136 L40 256 L78 262 L64 414 L128 232 L92 224 L132 112 L98 104 L126 0Z"
p.path(data, stroke="#9fd0ff", pen=16, opacity=0.4).path(data, fill=WHITE, stroke="#d8ecff", pen=4)
p = light_of("shaft", 160, 420, pivot=[0.5, 0.02])
p.path("M44 0 H116 L152 412 H8Z", fill=p.down((WHITE, 0), (WHITE, 0.5), (WHITE, 0.85)))
p = light_of("circle", 240)
for radius, pen in ((112, 5), (96, 2), (60, 3)):
    p.circle(120, 120, radius, stroke=WHITE, pen=pen)
for turn in (0, 45):
    with p.group(f"translate(120 120) rotate({turn})"):
        p.rect(-68, -68, 136, 136, stroke=WHITE, pen=3)
for turn in range(0, 360, 45):
    with p.group(f"translate(120 120) rotate({turn})"):
        p.path("M-4 -108 L0 -100 L4 -108", stroke=WHITE, pen=3)
p = light_of("gaze", 220, 130)
p.path("M6 65 Q110 -36 214 65 Q110 166 6 65Z", stroke=WHITE, pen=8)
p.circle(110, 65, 36, stroke=WHITE, pen=7).circle(110, 65, 14, fill=WHITE)

# ---- Ice, fire, water

p = PICTURES["fx_spikes"] = Icon(220, 230, pivot=[0.5, 0.05])
for x, foot, top, wide in ((48, 212, 104, 20), (172, 214, 92, 22), (82, 220, 50, 24), (142, 222, 36, 25), (112, 226, 6, 30)):
    p.path(f"M{x} {top} L{x + wide} {foot - 60} L{x + wide * 0.7:.0f} {foot} H{x - wide * 0.7:.0f} L{x - wide} {foot - 60}Z", fill=p.down("#f2fdff", "#8fdcf6", "#3f9fd4", top=top, bottom=foot), stroke="#1f4f74", pen=3.4)
    p.path(f"M{x} {top + 8} L{x - wide * 0.3:.0f} {foot - 56} L{x - wide * 0.3:.0f} {foot - 6} H{x - wide * 0.6:.0f} L{x - wide * 0.85:.0f} {foot - 60}Z", fill=WHITE, opacity=0.55)
p = PICTURES["fx_fireball"] = Icon(190, 110)
p.path("M6 56 Q20 10 74 8 Q110 6 186 22 Q150 34 172 46 Q140 50 184 70 Q140 70 154 88 Q110 102 70 102 Q18 100 6 56Z", fill=p.across("#ffd65a", "#ff8a2e", "#e8452a", left=0, right=190), stroke="#7a1f12", pen=4)
p.path("M18 56 Q28 26 66 26 Q104 30 118 56 Q100 84 64 84 Q26 82 18 56Z", fill="#fff0b0")
p = PICTURES["fx_wave"] = Icon(280, 170, pivot=[0.5, 0.08])
p.path("M8 160 Q20 60 96 24 Q160 0 196 44 Q204 78 172 82 Q150 80 154 62 Q120 84 150 118 Q190 146 272 160Z", fill=p.down("#d8fbf4", "#5fc8c0", "#2a7f8c", bottom=164), stroke="#17424c", pen=4)
p.path("M36 146 Q50 74 112 42 M78 150 Q84 104 118 78", stroke=WHITE, pen=6, opacity=0.7)

# ---- Arrows, knives and other missiles, their points to the left

p = PICTURES["fx_arrow_shot"] = Icon(190, 40)
p.stick("M26 20 H170", WOOD, 5)
p.solid("M2 20 L36 6 L28 20 L36 34Z", SILVER, 2.6)
p.solid("M148 18 L162 6 H186 L176 18Z M148 22 L162 34 H186 L176 22Z", RED, 2.2)
p = PICTURES["fx_knife_shot"] = Icon(120, 36)
p.solid("M2 18 Q36 2 72 10 V26 Q36 34 2 18Z", SILVER, 2.6).block(72, 7, 7, 22, BRONZE, 2, 2.4).stick("M82 18 H104", "#4a5560", 7).circle(112, 18, 5, stroke=RED, pen=3)
p = PICTURES["fx_needle_shot"] = Icon(110, 16)
p.solid("M2 8 L96 4 Q108 8 96 12Z", "#fff2c8", 1.8)
p = PICTURES["fx_arrow_rain"] = Icon(70, 150)
p.stick("M56 14 L22 118", WOOD, 5)
p.solid("M14 146 L12 112 L22 118 L32 118Z", SILVER, 2.6)
p.solid("M54 40 L44 26 L52 4 L58 22 L66 8 L68 30Z", WHITE, 2.2)

# ---- Things that appear out of the air

p = PICTURES["fx_paper"] = Icon(80, 150)
p.path("M8 6 H72 V144 H8Z", fill=p.down("#fff0b0", "#f2cf62"), stroke="#6a4a14", pen=4)
p.path("M20 20 H60 M40 20 V48 M22 48 H58 M26 64 Q58 58 54 80 Q46 92 24 84 M24 102 H58 M40 92 V130 M28 130 H52", stroke="#c0392b", pen=7)
thing("palm", 180, 190, palm, size=1.95)
thing("bell", 200, 196, bell, GOLD, size=2.06)
thing("hawk", 210, 190, hawk, size=2.1)
thing("moth", 64, 64, moth, size=0.66)
thing("trap", 180, 180, trap, size=1.88, pivot=[0.5, 0.12])
thing("worm", 90, 90, worm, size=0.92)
thing("note", 48, 56, note, 14, 26, 1.0, YELLOW)
thing("note_white", 48, 56, note, 14, 26, 1.0)
thing("coin", 44, 44, coin, GOLD, size=0.46)
thing("gourd", 150, 150, gourd, "#d8953c", RED, size=1.56)
thing("lantern", 130, 140, lantern, GOLD, RED, False, size=1.4)
thing("flag", 170, 180, banner, size=1.8, pivot=[0.5, 0.05])
thing("seal_sign", 190, 190, seal, size=1.98)
thing("skull_sign", 130, 130, skull, size=1.35)
thing("cup", 110, 110, cup, JADE, "#d8b060", size=1.14)
p = PICTURES["fx_staff"] = Icon(250, 40)
p.stick("M12 20 H238", "#8c3a2c", 10)
for x in (8, 66, 172, 228):
    p.block(x, 8, 14, 24, GOLD, 3, 2.6)
p = PICTURES["fx_ghost"] = Icon(150, 170)
p.path("M20 166 Q8 30 76 8 Q144 30 132 166 L112 146 L94 166 L76 148 L56 166 L40 146Z", fill=p.down("#5a4a86", ("#2a2140", 0.9), ("#2a2140", 0.3)), stroke="#b89af0", pen=4)
p.path("M48 66 L70 76 L52 84Z M104 66 L82 76 L100 84Z", fill="#ff7a6a").path("M58 108 Q76 94 94 108", stroke="#ff7a6a", pen=5)
