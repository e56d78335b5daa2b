"""Chests that wait until enough was done: shut and open, of wood, silver and gold."""
from icon import *  # noqa: F403
from things import *  # noqa: F403


def open_chest(p, body, trim):
    p.solid("M12 40 Q8 10 32 8 H64 Q88 10 84 40Z", dark(body, 0.35))
    p.solid("M16 40 Q14 16 34 14 H62 Q82 16 80 40Z", dark(body, 0.6), 2)
    p.block(10, 46, 76, 40, body, 4)
    for x in (18, 68):
        p.block(x, 46, 10, 40, trim, 1, 2.4)
    p.block(9, 42, 78, 8, trim, 2)


WOODS = {"wood": (WOOD, IRON), "silver": ("#6f93a8", SILVER), "gold": ("#b0352e", GOLD)}
PICTURES = {f"{name}_{colours}": drawn(shape, *WOODS[colours]) for colours in WOODS for name, shape in (("chest", chest), ("chest_open", open_chest))}
