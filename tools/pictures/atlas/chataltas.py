"""Channels, and invitations that stand in the talk."""
from buffs import swords
from icon import *  # noqa: F403
from signs import horned_skull, secret_door
from skills import seal
from svg import dark, light
from things import *  # noqa: F403

PICTURES = {}


def horn(p):
    p.solid("M6 36 H32 L78 8 V88 L32 60 H6Z", WHITE, 5)
    p.mark("M88 34 Q96 48 88 62", WHITE, 7)


def bubble(name, colour, sign):
    """An invitation in the chat: words on the left, its sign on the right."""
    p = PICTURES[name] = Icon(240, 96, border=(28, 24, 100, 24))
    p.path("M18 4 H226 Q236 4 236 14 V82 Q236 92 226 92 H18 Q10 92 10 82 V40 L2 30 L10 24 V14 Q10 4 18 4Z",
           fill=p.across(light(colour, 0.82), light(colour, 0.55)), stroke=dark(colour, 0.35), pen=3)
    with p.place(154, 12, 0.75):
        sign(p)


def badge(name, colour):
    p = PICTURES[name] = Icon(64, 36)
    p.rect(2, 2, 60, 32, 9, fill=p.down(light(colour, 0.25), colour, dark(colour, 0.2)), stroke=dark(colour, 0.6), pen=2.4)


badge("channel_guild", "#55a052")
badge("channel_system", "#c9503c")
badge("channel_team", "#3f86b5")
badge("channel_world", "#c98f2f")
PICTURES["horn"] = drawn(horn)
bubble("popo1", "#c9a24b", swords)
bubble("popo2", "#d8553f", horned_skull)
bubble("popo3", "#8b62c4", seal)
bubble("popo4", "#3f86a5", secret_door)
