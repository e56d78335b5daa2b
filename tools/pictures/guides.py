"""The pictures of the guide's pages: how to read the map of a dungeon, and a fight."""
from svg import Picture, dark, light

FOLDER = "misc"
PICTURES = {}
SEA, GOLD, PAPER, RED, GREEN = "#24506b", "#e9b95c", "#f6ead0", "#c9513f", "#6fae6a"


def board(name):
    p = PICTURES[name] = Picture(640, 330)
    p.rect(2, 2, 636, 326, 16, fill=p.down("#1d3a4d", "#101f2b"), stroke=dark(GOLD, 0.2), pen=4)
    return p


def room(p, x, y, colour, walked=True):
    p.rect(x - 34, y - 34, 68, 68, 10, fill=colour if walked else "#2a3b47", stroke=light(colour, 0.3) if walked else "#46596a", pen=3)


# ---- The map: rooms with what waits in them

p = board("guide_map")
ROOMS = {(110, 165): True, (250, 165): True, (390, 90): False, (390, 240): False, (530, 165): False}
for start, end in (((110, 165), (250, 165)), ((250, 165), (390, 90)), ((250, 165), (390, 240)), ((390, 90), (530, 165)), ((390, 240), (530, 165))):
    p.line(start, end, stroke="#46596a", pen=14).line(start, end, stroke=SEA if ROOMS[end] else "#1a2a36", pen=7)
for (x, y), walked in ROOMS.items():
    room(p, x, y, SEA, walked)
p.shape((250, 142), (268, 165), (250, 188), (232, 165), fill=GOLD, stroke=PAPER, pen=3)  # the party
p.circle(110, 165, 9, fill=PAPER)
p.circle(390, 84, 17, fill=PAPER).rect(380, 94, 20, 13, 3, fill=PAPER)  # an enemy
for eye in (383, 397):
    p.circle(eye, 85, 4.5, fill=RED)
p.path("M379 230 Q379 218 390 218 Q402 218 402 229 Q402 237 391 241 V247", stroke=GOLD, pen=6).circle(391, 258, 4, fill=GOLD)  # a find
for step in range(4):  # the way down
    p.rect(508 + step * 11, 147 + step * 10, 11, 40 - step * 10, fill=light(PAPER, 0.1) if step % 2 else PAPER)

# ---- The fight: two rows that face each other, and a skill that reaches some places

p = board("guide_fight")


def fighter(x, y, colour, chosen=False):
    if chosen:
        p.ellipse(x, y + 40, 42, 13, fill=GOLD, opacity=0.35).ellipse(x, y + 40, 42, 13, stroke=GOLD, pen=4)
    p.path(f"M{x - 24} {y + 40} Q{x - 24} {y - 2} {x} {y - 2} Q{x + 24} {y - 2} {x + 24} {y + 40}Z", fill=colour, stroke=dark(colour, 0.5), pen=3)
    p.circle(x, y - 16, 17, fill=PAPER, stroke=dark(colour, 0.5), pen=3)
    p.rect(x - 26, y - 48, 52, 7, 3, fill="#0c151c").rect(x - 26, y - 48, 40, 7, 3, fill=GREEN if x < 320 else RED)


for place in range(3):
    fighter(90 + place * 78, 110, SEA)
    fighter(394 + place * 78, 110, "#7a3a3a", place < 2)
p.line((262, 74), (330, 50), (374, 74), stroke=GOLD, pen=6).shape((364, 58), (390, 84), (356, 86), fill=GOLD)
for skill in range(4):
    x = 178 + skill * 95
    p.rect(x - 34, 208, 68, 68, 12, fill=light(SEA, 0.12) if skill == 1 else SEA, stroke=GOLD if skill == 1 else "#46596a", pen=4)
    p.shape((x, 220), (x + 18, 242), (x, 264), (x - 18, 242), fill=PAPER, opacity=1 if skill == 1 else 0.45)
    for place in range(4):
        p.circle(x - 21 + place * 14, 293, 5, fill=GOLD if place <= skill else "#46596a")
