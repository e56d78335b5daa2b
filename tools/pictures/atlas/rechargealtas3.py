"""Gift packs, and what they cost before."""
from beasts import FIGURES as PETS
from icon import *  # noqa: F403
from svg import light
from things import *  # noqa: F403

PICTURES = {}


def anvil(p):
    p.solid("M2 30 H26 V24 H92 V38 Q70 42 64 56 L72 78 H24 L34 58 Q26 44 2 30Z", IRON)
    p.shine("M28 27 H88 V31 H28Z", 0.5)
    p.block(16, 76, 64, 12, WOOD)


GIFTS = [("#d8793f", ((anvil, 76, 44, 1.7), (bar, 20, 130, 0.9, IRON), (hammer, 206, 96, 1.1, STONE), (whetstone, 216, 22, 0.7))),
         ("#5f8fd0", ((scroll, 30, 36, 1.2, BLUE), (scroll, 176, 36, 1.2), (book, 84, 66, 1.5, PURPLE, 4), (book, 200, 138, 0.8, GREEN, 2))),
         ("#b565d0", ((cut, 104, 18, 1.2, "#d32f45"), (cut, 28, 66, 1.05, "#2f5fd0"), (cut, 190, 66, 1.05, "#3fbf7f"), (cut, 112, 122, 1.0, "#f5c832"))),
         ("#6aaf5a", ((nest, 28, 26, 1.2, PETS["pet_fox"]), (nest, 176, 26, 1.2, PETS["pet_lion"]), (nest, 100, 96, 1.25, PETS["pet_lamp_sprite"])))]


def display(p, colour, things):
    p.circle(160, 120, 118, fill=p.glow(160, 120, 118, (light(colour, 0.45), 0.95), (colour, 0.6), (colour, 0)))
    for turn in range(0, 360, 30):
        with p.group(f"translate(160 120) rotate({turn})"):
            p.path("M0 0 L-10 -116 H10Z", fill="#ffffff", opacity=0.12)
    for thing, x, y, size, *arguments in things:
        with p.place(x, y, size):
            thing(p, *arguments)


for number, (colour, things) in enumerate(GIFTS, 1):
    PICTURES[f"gift_{number}"] = drawn(display, colour, things, width=320, height=240)

DIGITS = {"0": "M10 2 Q18 2 18 16 Q18 30 10 30 Q2 30 2 16 Q2 2 10 2Z", "1": "M4 8 L12 2 V30", "2": "M3 9 Q4 2 10 2 Q18 2 17 10 Q15 18 3 30 H18",
          "3": "M3 4 Q16 -1 17 8 Q17 15 8 15 Q18 15 18 23 Q16 32 3 28", "6": "M16 4 Q2 4 2 20 Q2 30 10 30 Q18 30 18 22 Q17 14 10 14 Q3 14 2 21",
          "8": "M10 15 Q3 14 3 8 Q4 2 10 2 Q16 2 17 8 Q17 14 10 15 Q2 16 2 23 Q3 30 10 30 Q17 30 18 23 Q18 16 10 15Z"}


def old_price(p, price):
    left = 60 - 13 * len(price)
    for pen, colour in ((8, "#1a2530"), (4, "#d5dde0")):
        for index, digit in enumerate(price):
            with p.place(left + 26 * index + 3, 8):
                p.mark(DIGITS[digit], colour, pen)
    p.mark(f"M{left - 8} 34 L{128 - left} 14", "#1a2530", 8).mark(f"M{left - 8} 34 L{128 - left} 14", "#f0523f", 4)


for number, price in enumerate(("12", "60", "128"), 1):
    PICTURES[f"old_price_{number}"] = drawn(old_price, price, width=120, height=48)


def badge(p):
    p.solid("M4 4 H116 L106 24 L116 44 H4Z", "#c8402f")
    p.shine("M8 8 H108 L106 12 H8Z", 0.35)


PICTURES["badge"] = drawn(badge, width=120, height=48)
