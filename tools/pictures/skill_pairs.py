"""Skills that would look like another one of the same person: what they do, and small before it what makes them different."""
import arms
from icon import *  # noqa: F403
from skills import (arrow, arrows, burst, candle, coins, dagger, eye, fire_ball, heal, herbs, lullaby, mantra, moths, note, palm, runner, seal, shadow, shield,
                    slash, smash, smoke, spinning, strings, taunt, thrust, thunder, trap, waves, worm)
from svg import dark
from things import *  # noqa: F403

FOLDER = "pictures/skill"


def pair(p, great, small):
    with p.turned(0, 0.9, -5, -5):
        great(p)
    p.circle(70, 70, 26, fill=p.glow(70, 70, 26, ("#0c141c", 0.75), ("#0c141c", 0.45), ("#0c141c", 0)))
    with p.place(46, 46, 0.5):
        small(p)


def many(p, thing):
    """Draws one thing three times: the great form of a skill."""
    p.aura(YELLOW, opacity=0.5)
    for x, y, size in ((-24, -12, 0.56), (24, -12, 0.56), (0, 10, 0.74)):
        with p.turned(0, size, x, y):
            thing(p)


def back(thing):
    """Draws a thing turned the other way: a skill that answers a blow."""
    def draw(p):
        with p.group("translate(96 0) scale(-1 1)"):
            thing(p)
    return draw


def made(thing, *colours):
    return lambda p: thing(p, *colours)


def sun(p):
    burst(p, 48, 48, 46, ORANGE)
    p.ball(48, 48, 23, YELLOW)


def pill(p):
    p.aura(YELLOW)
    p.ball(48, 48, 27, "#b5542e")
    p.shine("M28 44 Q32 28 46 26 Q36 36 34 48Z", 0.7)


def song(p):
    note(p, 22, 44, 1.0, YELLOW)
    note(p, 50, 30, 1.0, PINK)
    note(p, 66, 62, 1.0, "#8fd8f0")


def red_drop(p):
    p.solid("M48 4 Q82 44 80 62 Q76 92 48 92 Q20 92 16 62 Q14 44 48 4Z", RED, 5)


def dark_lamp(p):
    p.solid("M26 28 Q48 8 70 28 H66 Q76 50 64 74 H32 Q20 50 30 28Z", dark(RED, 0.45))
    p.block(28, 72, 40, 9, GOLD)
    p.mark("M40 20 Q34 8 42 2 M54 20 Q60 12 54 4", "#c9d2d8", 4)


def log(p):
    arms.held(p, arms.log, turn=68, size=0.66, y=-24)


def brush(p):
    arms.held(p, arms.talisman, turn=38, size=1.5, y=-14)


book_of_war, gold_bell, gold_lantern, old_gourd = made(book, RED, 1), made(bell, BRONZE), made(lantern, GOLD, RED), made(gourd, "#d8953c", RED)
small_pan, counting, cards, knife_in_hand = made(pan, "#5a6670"), made(abacus, "#8a4a2a"), playing_cards, made(sword, SILVER, GOLD)
PAIRS = {
    101007: (back(thrust), runner), 101013: (banner, book_of_war),
    102007: (shield, thunder), 102008: (seal, gold_bell), 102011: (made(talisman, YELLOW, lambda p: None), brush), 102012: (seal, made(mask, WHITE)),
    103004: (dagger, red_drop), 103007: (back(shadow), runner), 103011: (dagger, whetstone), 103012: (shadow, gold_lantern), 103013: (smoke, made(mask, GOLD)),
    104007: (made(powder, "#8fbf5a"), herbs), 104008: (heal, ginseng), 104011: (herbs, made(soup, "#7a5a3a", "#8fae4a")), 104013: (made(bottle, "#d8f0f4", "#7fd0ee"), heal),
    105005: (spinning, made(paw, ORANGE)), 105007: (back(palm), shield), 105008: (mantra, made(lamp, RED, True)), 105011: (mantra, incense), 105013: (gold_bell, scroll),
    106006: (sun, arrow), 106007: (back(arrow), dagger), 106008: (arrows, smoke), 106011: (arrow, knife), 106013: (trap, gold_bell),
    107004: (waves, banner), 107005: (lullaby, candle), 107006: (strings, knife_in_hand), 107007: (strings, slash), 107008: (waves, goose), 107011: (strings, palm),
    107012: (made(zither, "#8a4a2c", GOLD), song), 107013: (song, taunt),
    108004: (dark_lamp, smoke), 108007: (shadow, gold_lantern), 108008: (candle, smoke), 108011: (gold_lantern, made(bottle, "#e5d6a8", "#c78a1e")), 108012: (incense, candle), 108013: (moths, eye),
    109006: (pill, ginseng), 109007: (worm, old_gourd), 109008: (made(worm, PURPLE), herbs), 109011: (old_gourd, made(cup, JADE, "#d8b060")), 109012: (worm, made(jar, "#8c5a3a", RED)),
    200104: (back(thrust), shield), 200201: (small_pan, fire_ball), 200204: (back(small_pan), shield), 200302: (counting, coins), 200304: (coins, made(pouch, CLOTH)),
    200403: (blocks, smash), 200404: (back(smash), shield), 200501: (cards, slash), 200504: (cards, eye), 200604: (back(gold_lantern), shield), 200702: (arrow, made(feather, "#8fbf5a")),
    200704: (back(arrow), dagger), 200802: (gold_bell, made(hammer, STONE)), 200803: (gold_bell, shield), 200804: (gold_bell, waves), 330101: (log, gold_bell)}
GREAT = {102006: thunder, 103008: shadow, 108006: gold_lantern}
PICTURES = draw_all({f"skill_{skill}": (pair, *two) for skill, two in PAIRS.items()} | {f"skill_{skill}": (many, thing) for skill, thing in GREAT.items()})
