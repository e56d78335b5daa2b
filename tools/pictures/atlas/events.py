"""What stands in the windows of events: the well, the money tree and its cards."""
from icon import *  # noqa: F403
from things import *  # noqa: F403


def wishing_well(p):
    p.aura("#7fd0ee", 48, 60, 36, 0.5)
    p.stick("M22 36 V66 M74 36 V66", WOOD, 6)
    p.stick("M20 42 H76", WOOD, 5)
    p.mark("M48 42 V56", "#d9c9a4", 2.4)
    p.block(41, 54, 14, 12, "#b07a42", 3, 2.4)
    p.solid("M8 38 L48 10 L88 38 L80 42 L48 21 L16 42Z", "#3f6f8f", 3)
    p.solid("M14 36 L48 12 L82 36Z", "#4f86a8", 2.4)
    for x in (28, 40, 56, 68):
        p.mark(f"M48 14 L{x} 34", dark("#4f86a8", 0.3), 1.6)
    p.oval(48, 66, 36, 9, "#2f7ea8", 3)
    p.ellipse(48, 65, 27, 5, fill="#8fe0ff", opacity=0.8)
    p.solid("M12 66 Q12 92 48 92 Q84 92 84 66 Q76 76 48 76 Q20 76 12 66Z", STONE, 3)
    for x, y in ((20, 82), (36, 86), (52, 87), (68, 84)):
        p.mark(f"M{x} {y - 8} v7 M{x} {y - 1} h10", dark(STONE, 0.4), 1.6)
    for x, y, size in ((30, 62, 5), (58, 64, 6), (47, 59, 4)):
        p.oval(x, y, size, size * 0.6, GOLD, 1.6)


def money_tree(p):
    p.solid("M40 92 Q46 70 42 50 H54 Q50 70 58 92Z", WOOD, 3)
    p.stick("M48 62 Q34 54 28 44 M49 58 Q62 52 70 42", WOOD, 5)
    for x, y, r in ((28, 36, 18), (68, 35, 18), (48, 24, 21), (38, 46, 13), (60, 46, 13)):
        p.ball(x, y, r, "#5fae56", 2.6)
    for x, y in ((24, 32), (42, 18), (60, 24), (74, 38), (34, 46), (54, 44)):
        with p.place(x - 8, y - 6, 0.17):
            ingot(p, GOLD)
    p.solid("M22 92 Q24 80 48 80 Q72 80 74 92Z", "#8a5a36", 3)
    for x in (32, 46, 60):
        with p.place(x - 8, 80, 0.17):
            ingot(p, GOLD)


def luck_card(p):
    p.block(8, 4, 80, 88, "#a8332c", 8)
    p.rect(15, 11, 66, 74, 5, stroke=GOLD, pen=2.4)
    p.ball(48, 48, 19, GOLD, 2.6)
    p.rect(41, 41, 14, 14, 2, fill="#a8332c", stroke=edge_of(GOLD), pen=2)
    for x, y in ((24, 20), (72, 20), (24, 76), (72, 76)):
        p.circle(x, y, 3.4, fill=GOLD)


def luck_card_open(p):
    p.block(8, 4, 80, 88, PAPER, 8)
    p.rect(15, 11, 66, 74, 5, stroke=dark(GOLD, 0.2), pen=2.4)


PICTURES = {"well": drawn(wishing_well, shown=2.2), "money_tree": drawn(money_tree, shown=2.6), "luck_card": drawn(luck_card, shown=1.5), "luck_card_open": drawn(luck_card_open, shown=1.5)}
