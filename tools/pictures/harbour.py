"""The harbour at dusk that stands behind the first screens; wide enough for the widest phones."""
import random

from svg import Picture, dark, light, mix

WIDTH, HEIGHT, SEA = 1760, 720, 452
HAZE, DUSK, NIGHT = "#7d98a3", "#2a4a62", "#0c1824"
FOLDER = "packed"
PICTURES = {}


def hills(p, dice, base, height, step, colour, veil):
    """A ridge from one side to the other, paler towards its foot where the fog lies."""
    points, x, high = [], -step, False
    while x < WIDTH + 2 * step:
        points.append((round(x), round(base - height * (dice.uniform(0.55, 1) if high else dice.uniform(0.08, 0.35)))))
        x, high = x + step * dice.uniform(0.6, 1.2), not high
    path = f"M{points[0][0]} {SEA} L{points[0][0]} {points[0][1]}"
    for (x0, y0), (x1, y1) in zip(points, points[1:]):
        for part, rough in ((0.35, 0.1), (0.62, -0.08)):  # each slope has two shoulders
            path += f" L{x0 + (x1 - x0) * part:.0f} {y0 + (y1 - y0) * (part + rough):.0f}"
        path += f" L{x1} {y1}"
    p.path(f"{path} V{SEA}Z", fill=p.down(colour, mix(colour, HAZE, veil), top=base - height, bottom=SEA))


def fog(p, x, y, width, height, strength):
    with p.group(f"translate({x} {y}) scale(1 {height / width:.4f})"):
        p.circle(0, 0, width, fill=p.glow(0, 0, width, ("#cfdcdc", strength), ("#cfdcdc", strength * 0.45), ("#cfdcdc", 0)))


def house(p, dice, x, foot, width, height, wall, window):
    roof = min(height * 0.5, width * 0.6)
    p.shape((x, foot), (x, foot - height), (x + width, foot - height), (x + width, foot), fill=wall)
    p.shape((x - 5, foot - height), (x + width / 2, foot - height - roof), (x + width + 5, foot - height), fill=dark(wall, 0.45))
    for row in range(int(height // 26)):
        for column in range(int(width // 20)):
            if dice.random() < 0.62:
                left, top = x + 7 + column * 20, foot - height + 9 + row * 26
                p.circle(left + 4, top + 6, 13, fill=p.glow(left + 4, top + 6, 13, (window, 0.4), (window, 0)))
                p.rect(left, top, 8, 12, 1, fill=window)


def town(p, dice):
    quay = SEA + 26
    p.shape((-10, quay + 34), (-10, SEA - 12), (430, SEA - 2), (560, quay), (560, quay + 34), fill=dark(DUSK, 0.62))
    for foot, low, high, wall in ((SEA - 2, 62, 118, mix(DUSK, HAZE, 0.12)), (quay - 2, 38, 84, dark(DUSK, 0.38))):
        x = -20
        while x < 500 - (quay - foot) * 2:
            width = dice.randint(46, 82)
            fade = 1 - 0.55 * max(x, 0) / 500  # houses get lower towards the pier
            house(p, dice, x, foot, width, dice.uniform(low, high) * fade + 18, mix(wall, NIGHT, dice.uniform(0, 0.25)), "#ffd98a")
            x += width + dice.randint(2, 14)
    p.rect(548, quay + 2, 250, 9, fill="#0d1a26")
    for x in range(560, 800, 34):
        p.rect(x, quay + 8, 6, 34, fill="#0b1620")


def ship(p, x, y, size, colour):
    with p.group(f"translate({x} {y}) scale({size})"):
        p.path("M-86 -8 H84 L66 22 Q0 32 -62 22Z", fill=colour)
        p.path("M-86 -8 L-92 -26 H-54 V-8Z", fill=colour)
        p.line((80, -8), (124, -34), stroke=colour, pen=3)
        for mast, height, sails in ((-42, 128, 3), (8, 152, 3), (54, 116, 2)):
            p.line((mast, -4), (mast, -height), stroke=colour, pen=4)
            for sail in range(sails):
                top = -height + 12 + sail * 40
                wide = 20 + sail * 6
                p.path(f"M{mast - wide} {top} H{mast + wide} Q{mast + wide + 9} {top + 17} {mast + wide + 2} {top + 34} "
                       f"Q{mast} {top + 26} {mast - wide - 2} {top + 34} Q{mast - wide + 7} {top + 17} {mast - wide} {top}Z",
                       fill=mix(colour, "#d8cfb8", 0.42), opacity=0.94)
        p.circle(-74, -32, 16, fill=p.glow(-74, -32, 16, ("#ffd98a", 0.9), ("#ffd98a", 0)))


def lighthouse(p):
    x, lamp = 1392, 196
    p.shape((x, lamp), (560, 92), (560, 236), fill=p.across(("#fff0bf", 0), ("#fff0bf", 0.5), left=560, right=x))
    p.shape((x, lamp), (WIDTH, 150), (WIDTH, 248), fill=p.across(("#fff0bf", 0.45), ("#fff0bf", 0.08), left=x, right=WIDTH))
    p.path(f"M1190 {SEA + 40} Q1240 {SEA - 34} 1318 {SEA - 50} Q1360 {SEA - 86} 1420 {SEA - 78} Q1500 {SEA - 84} 1560 {SEA - 40} "
           f"Q1660 {SEA - 26} 1780 {SEA - 58} V{SEA + 40}Z", fill=p.down(dark(DUSK, 0.35), "#0b1722", top=SEA - 90, bottom=SEA + 40))
    foot = SEA - 76
    p.shape((x - 25, foot), (x - 15, lamp + 20), (x + 15, lamp + 20), (x + 25, foot),
            fill=p.across("#e9e0c8", "#a79877", "#584d40", left=x - 25, right=x + 25))
    for top in (lamp + 48, lamp + 104):
        p.shape((x - 18 - (top - lamp) * 0.03, top), (x + 18 + (top - lamp) * 0.03, top), (x + 20 + (top - lamp) * 0.03, top + 26),
                (x - 20 - (top - lamp) * 0.03, top + 26), fill=p.across("#c2523d", "#6e2a20", left=x - 25, right=x + 25))
    p.rect(x - 22, lamp + 14, 44, 7, 2, fill="#1a2530")
    p.rect(x - 12, lamp - 12, 24, 27, 2, fill="#fff6d0")
    p.shape((x - 17, lamp - 11), (x, lamp - 32), (x + 17, lamp - 11), fill="#8c3527")
    p.circle(x, lamp, 92, fill=p.glow(x, lamp, 92, ("#fff6d0", 0.95), ("#ffe9a6", 0.3), ("#ffe9a6", 0)))


def harbour():
    dice = random.Random(11)
    p = PICTURES["harbour"] = Picture(WIDTH, HEIGHT)
    p.rect(0, 0, WIDTH, SEA + 4, fill=p.down("#0b1523", "#14293c", "#2b4b62", "#6c8791", "#d9b48c", bottom=SEA))
    for _ in range(110):
        p.circle(dice.randint(0, WIDTH), dice.randint(0, 210), dice.choice((0.8, 1.1, 1.7)), fill="#f4ecd6", opacity=round(dice.uniform(0.2, 0.85), 2))
    p.circle(960, SEA - 20, 430, fill=p.glow(960, SEA - 20, 430, ("#ffdca3", 0.85), ("#f2b27c", 0.3), ("#f2b27c", 0)))
    p.circle(960, SEA - 62, 42, fill="#fff0cf")
    hills(p, dice, SEA - 20, 150, 150, mix(DUSK, HAZE, 0.62), 0.95)
    fog(p, 1000, SEA - 30, 900, 60, 0.5)
    hills(p, dice, SEA - 2, 88, 120, mix(DUSK, HAZE, 0.28), 0.8)
    fog(p, 620, SEA - 8, 760, 46, 0.55)

    p.rect(0, SEA, WIDTH, HEIGHT - SEA, fill=p.down("#a39a87", "#4f6c78", "#20394b", "#0b1722", top=SEA, bottom=HEIGHT))
    for _ in range(150):  # the evening's light on the waves, wider towards the shore we stand on
        depth = dice.random() ** 1.5
        y, half = SEA + 5 + depth * 240, 26 + depth * 170
        x, long = 960 + dice.uniform(-half, half), 8 + depth * 70
        p.line((round(x - long), round(y)), (round(x + long), round(y)), stroke="#ffdfae", pen=round(1 + depth * 2.4, 1), opacity=round(0.6 - depth * 0.42, 2))
    ship(p, 1098, SEA + 12, 0.42, "#33495a")
    lighthouse(p)
    town(p, dice)
    ship(p, 812, SEA + 58, 1.05, "#14222e")
    for x, y, width, height, strength in ((300, SEA + 66, 620, 44, 0.42), (1240, SEA + 52, 640, 50, 0.48), (820, SEA + 124, 900, 50, 0.24)):
        fog(p, x, y, width, height, strength)
    p.rect(0, HEIGHT - 210, WIDTH, 210, fill=p.down((NIGHT, 0), (NIGHT, 0.85), top=HEIGHT - 210, bottom=HEIGHT))


harbour()
