"""Who tells fortunes and stories at the theatre."""
import arms
from cast import FIGURES
from people import person


def veil(part):
    part["fringe"].solid("M-25 -116 Q4 -106 36 -116 L40 -74 Q6 -64 -28 -76Z", "#d88ab8", 2.4)


veiled_woman = person(cloth="#8a3a6a", trim="#f0d28a", sash="#4a2a4a", skirt_style="long", sleeve="wide", hair="#2b1c2c", cut="parted", back="long", top="knot", mood="girl", eye="#6a3a6a",
                      item=arms.fan, carry=-4, stance={"arm_b": 30, "fore_b": 62}, extra=veil)
PICTURES = {f"NPC-{name}": figure.half_length(240)
            for name, figure in (("bugua", FIGURES["4005"]), ("story1", FIGURES["4004"]), ("story2", veiled_woman))}
