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
