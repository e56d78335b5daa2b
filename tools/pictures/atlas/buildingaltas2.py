"""The kitchen."""
from icon import *  # noqa: F403
from signs import question
from things import *  # noqa: F403

PICTURES = {}


def unknown_dish(p):
    dish(p, question, ORANGE)


PICTURES["shenmi"] = drawn(unknown_dish)
