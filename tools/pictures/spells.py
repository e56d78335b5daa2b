"""What flies about units in fights. White ones take the colour of their effect."""
from math import cos, pi, sin

from icon import Icon, star
from svg import Picture

FOLDER = "atlas/SceneFx"
PICTURES = {}
WHITE = "#ffffff"


def picture(name, size, height=None):
    PICTURES[name] = Picture(size, height)
    return PICTURES[name]


p = picture("flame", 48, 64)
p.path("M24 2 Q44 24 42 42 Q40 62 24 62 Q8 62 6 42 Q6 30 16 22 Q16 30 22 30 Q28 18 24 2Z", fill=p.down(("#ffd98a", 0.9), ("#ff7a2a", 0.95), ("#d8341c", 0.75)))
p.path("M24 28 Q36 42 33 50 Q30 60 24 60 Q16 60 15 50 Q16 42 24 28Z", fill="#fff0b0", opacity=0.9)

p = picture("snow", 48)
for turn in range(6):
    x, y = 24 + 20 * sin(pi * turn / 3), 24 - 20 * cos(pi * turn / 3)
    p.line((24, 24), (round(x, 1), round(y, 1)), stroke=WHITE, pen=4)
    for side in (-0.35, 0.35):
        a, b = 24 + 12 * sin(pi * turn / 3), 24 - 12 * cos(pi * turn / 3)
        p.line((round(a, 1), round(b, 1)), (round(a + 7 * sin(pi * turn / 3 + side * 2), 1), round(b - 7 * cos(pi * turn / 3 + side * 2), 1)), stroke=WHITE, pen=3)

p = picture("ice", 150, 110)
for x, top, half in ((26, 52, 15), (124, 46, 16), (52, 20, 19), (98, 12, 20), (75, 34, 18)):
    p.shape((x - half, 108), (x - half * 0.7, top + 14), (x, top), (x + half * 0.7, top + 14), (x + half, 108),
            fill=p.down(("#f2fdff", 0.95), ("#7cc8ee", 0.72), top=top, bottom=108), stroke="#d8f6ff", pen=2)
    p.line((x, top + 6), (x - half * 0.3, 100), stroke=WHITE, pen=2, opacity=0.6)

p = picture("bubble", 40)
p.circle(20, 20, 17, fill=p.glow(20, 20, 18, (WHITE, 0.1), (WHITE, 0.2), (WHITE, 0.7)), stroke=WHITE, pen=2)
p.circle(14, 13, 4, fill=WHITE, opacity=0.9)

p = picture("arrow", 40, 56)
p.shape((20, 2), (38, 24), (27, 24), (27, 40), (13, 40), (13, 24), (2, 24), fill=p.down((WHITE, 1), (WHITE, 0.75)), stroke=WHITE, pen=2)
p.rect(13, 45, 14, 7, 2, fill=WHITE, opacity=0.5)

p = picture("star", 40)
p.path(star(20, 21, 18), fill="#ffe27a", stroke="#8a5a14", pen=2.4)

p = picture("smoke", 64)
for x, y, r, o in ((26, 36, 20, 0.5), (40, 30, 18, 0.5), (32, 24, 16, 0.55)):
    p.circle(x, y, r, fill=p.glow(x, y, r, (WHITE, o), (WHITE, o * 0.7), (WHITE, 0)))

p = picture("impact", 96)
points = [(48 + (46 if i % 2 == 0 else 16) * sin(pi * i / 8), 48 - (46 if i % 2 == 0 else 16) * cos(pi * i / 8)) for i in range(16)]
p.shape(*[(round(x, 1), round(y, 1)) for x, y in points], fill=p.glow(48, 48, 46, (WHITE, 1), ("#ffe9a8", 0.95), ("#ffb03a", 0.55)))

p = picture("dome", 134, 206)
p.ellipse(67, 103, 64, 100, fill=p.glow(67, 103, 102, ("#8fd8ff", 0.02), ("#8fd8ff", 0.1), ("#8fd8ff", 0.42)), stroke="#d8f4ff", pen=2.4)
p.path("M20 82 Q28 30 68 18 Q42 44 34 90Z", fill=WHITE, opacity=0.3)

p = picture("target", 110)
p.circle(55, 55, 42, stroke="#ff5a4a", pen=6, opacity=0.9).circle(55, 55, 26, stroke="#ff5a4a", pen=3, opacity=0.8)
for x, y, dx, dy in ((55, 2, 0, 1), (55, 108, 0, -1), (2, 55, 1, 0), (108, 55, -1, 0)):
    p.line((x, y), (x + 26 * dx, y + 26 * dy), stroke="#ff5a4a", pen=6)

p = PICTURES["skull"] = Icon(96, shown=0.9)
p.solid("M14 44 Q14 8 48 8 Q82 8 82 44 Q82 62 70 66 V84 H26 V66 Q14 62 14 44Z", "#d9c8ee")
for x in (34, 62):
    p.ellipse(x, 46, 9, 11, fill="#2a1a3a")
p.path("M48 58 L53 66 H43Z", fill="#2a1a3a")
p.mark("M38 72 V84 M48 72 V84 M58 72 V84", "#5b4a78", 3)

p = PICTURES["soul"] = Icon(96, shown=0.9)
p.aura("#bfe9ff", 48, 42, 40)
p.path("M24 44 Q24 14 48 14 Q72 14 72 44 Q74 70 56 92 Q58 78 48 74 Q34 78 36 90 Q20 70 24 44Z", fill="#f2fbff", opacity=0.9)
p.mark("M36 42 Q40 47 44 42 M54 42 Q58 47 62 42", "#5b86a0", 3.4)

p = picture("shadow", 120, 30)
p.ellipse(60, 15, 59, 14, fill=p.glow(60, 15, 60, ("#0a141a", 0.55), ("#0a141a", 0.4), ("#0a141a", 0)))
