"""What effects are made of: light that is added to the picture below, tinted by the effect."""
from svg import Picture

FOLDER = "atlas/CommonImage"
PICTURES = {}
WHITE = "#ffffff"


def picture(name, size):
    PICTURES["fx_" + name] = Picture(size)
    return PICTURES["fx_" + name]


p = picture("glow", 64)
p.circle(32, 32, 32, fill=p.glow(32, 32, 32, (WHITE, 0.9), (WHITE, 0.35), (WHITE, 0)))

p = picture("spark", 32)
p.circle(16, 16, 16, fill=p.glow(16, 16, 16, (WHITE, 0.5), (WHITE, 0)))
p.path("M16 1 L18.4 13.6 L31 16 L18.4 18.4 L16 31 L13.6 18.4 L1 16 L13.6 13.6Z", fill=WHITE)

p = picture("ring", 96)
p.circle(48, 48, 40, stroke=WHITE, pen=10, opacity=0.25)
p.circle(48, 48, 40, stroke=WHITE, pen=3)

p = picture("drop", 24)
p.path("M12 2 Q20 12 19 16 Q18 22 12 22 Q6 22 5 16 Q4 12 12 2Z", fill=p.down((WHITE, 0.9), (WHITE, 0.5)))

p = picture("leaf", 28)
p.path("M4 24 Q3 6 24 4 Q25 22 8 22 L15 13", fill=p.down(WHITE, "#d8d8d8"), stroke=WHITE, pen=1)

p = picture("flame", 48)
p.path("M24 2 Q40 18 37 32 Q34 46 24 46 Q13 46 11 33 Q10 25 17 18 Q17 26 22 25 Q26 16 24 2Z", fill=p.down((WHITE, 0.6), WHITE))

p = picture("flake", 40)
for turn in range(0, 180, 60):
    with p.group(f"translate(20 20) rotate({turn})"):
        p.path("M0 -18 V18 M-5 -14 L0 -9 L5 -14 M-5 14 L0 9 L5 14", stroke=WHITE, pen=3)

p = picture("bubble", 32)
p.circle(16, 16, 13, fill=p.glow(16, 16, 13, (WHITE, 0.1), (WHITE, 0.35)), stroke=WHITE, pen=2.4).circle(11, 11, 3, fill=WHITE)

p = picture("star", 40)
p.path("M20 2 L25 14 L38 15 L28 23 L31 36 L20 29 L9 36 L12 23 L2 15 L15 14Z", fill=WHITE, stroke="#5a4a20", pen=1.6)

p = picture("arrow", 36)
p.path("M18 3 L33 18 H24 V33 H12 V18 H3Z", fill=p.down(WHITE, (WHITE, 0.35)))

p = picture("slash", 160)
p.path("M6 128 Q70 112 152 12 Q96 128 6 128Z", fill=p.across((WHITE, 0), WHITE, left=6, right=152))

p = picture("dome", 200)
p.circle(100, 100, 92, fill=p.glow(100, 100, 92, (WHITE, 0.05), (WHITE, 0.12), (WHITE, 0.55)), stroke=WHITE, pen=3)
p.path("M40 66 Q58 32 96 28", stroke=WHITE, pen=7, opacity=0.8)

p = picture("puff", 64)
for x, y, radius in ((24, 38, 18), (40, 36, 17), (32, 24, 17)):
    p.circle(x, y, radius, fill=p.glow(x, y, radius, (WHITE, 0.85), (WHITE, 0.5), (WHITE, 0)))

p = picture("skull", 72)
p.path("M36 4 Q66 4 66 34 Q66 48 56 52 V64 H16 V52 Q6 48 6 34 Q6 4 36 4Z", fill=WHITE)
p.circle(24, 34, 8, fill="#101418").circle(48, 34, 8, fill="#101418").path("M36 44 L32 52 H40Z M27 58 V64 M36 58 V64 M45 58 V64", fill="#101418", stroke="#101418", pen=2)

p = picture("soul", 80)
p.path("M40 6 Q62 6 62 32 Q62 52 52 62 Q60 70 72 68 Q56 80 38 74 Q18 66 18 32 Q18 6 40 6Z", fill=p.down(WHITE, (WHITE, 0.75), (WHITE, 0)))
p.ellipse(32, 30, 4, 6, fill="#26384a").ellipse(49, 30, 4, 6, fill="#26384a").path("M36 43 Q40 47 45 43", stroke="#26384a", pen=2.4)

p = picture("blade", 190)
p.path("M14 176 L30 160 L150 22 L172 14 L168 36 L42 172 L26 182Z", fill=p.across("#8fa8b8", WHITE, "#a9c0cc"), stroke="#26323c", pen=4)
p.path("M22 144 L52 174", stroke="#26323c", pen=15).path("M22 144 L52 174", stroke="#f0b93c", pen=8)

p = picture("rays", 256)
for turn in range(0, 360, 30):
    with p.group(f"translate(128 128) rotate({turn})"):
        p.path("M-5 0 L-17 -126 H17 L5 0Z", fill=p.glow(0, 0, 126, (WHITE, 0.7), (WHITE, 0.28), (WHITE, 0)))
