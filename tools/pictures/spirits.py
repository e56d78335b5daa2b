"""Heads of those who are no people, though they walk like them."""
from icon import BONE, GOLD, RED, WHITE, YELLOW, edge_of
from people import LINE, PEN, solid
from svg import dark, light

HEAD = "M63 100 C61 74 78 61 102 61 C128 61 144 77 144 101 C144 113 139 123 130 130 Q119 139 108 139 Q91 138 78 130 Q64 119 63 100Z"
EYES = ((97, 108), (127, 108))


def glowing(colour, rx=6, ry=7):
    """Eyes of light; shut they are a line of it."""
    def shown(p, look):
        for x, y in EYES:
            p.circle(x, y, 14, fill=p.glow(x, y, 14, (colour, 0.55), (colour, 0)))
            p.ellipse(x, y, rx, ry, fill=colour).ellipse(x, y - 1, rx * 0.5, ry * 0.5, fill=WHITE)
    return dict(open=shown, shut=lines(colour))


def lines(colour):
    def shut(p, look):
        for x, y in EYES:
            p.mark(f"M{x - 6} {y} L{x + 6} {y + 2}", colour, 3)
    return shut


def dots(colour=LINE, size=5):
    def shown(p, look):
        for x, y in EYES:
            p.ellipse(x, y, size, size * 1.25, fill=colour)
    return dict(open=shown, shut=lines(colour))


def lantern(p, look):
    p.circle(103, 100, 46, fill=p.glow(103, 100, 46, ("#ffcf6a", 0.8), ("#ffb03a", 0)))
    solid(p, "M78 66 H130 Q152 100 130 132 H78 Q56 100 78 66Z", "#ef7a35")
    p.mark("M92 66 Q80 100 92 132 M116 66 Q128 100 116 132", dark("#ef7a35", 0.45), 2)
    p.block(80, 58, 48, 10, "#5b3a24")
    p.block(80, 130, 48, 10, "#5b3a24")
    p.mark("M94 122 l5 4 l5 -4 l5 4 l5 -4 l5 4", LINE, 2.4)


def paper(p, look):
    solid(p, "M66 64 L140 60 L146 128 L108 142 L64 130Z", "#fbf6e8")
    p.mark("M66 64 L106 98 L146 128 M140 60 L106 98 L64 130", "#d8cdb4", 1.6)
    for x in (82, 134):
        p.circle(x, 122, 6.5, fill=RED, opacity=0.8)
    p.path("M102 126 Q108 122 114 126 Q108 132 102 126Z", fill=RED)


def clay(p, look):
    colour = look["skin"]
    solid(p, HEAD, colour)
    p.mark("M84 66 L92 80 L86 92 M138 84 L128 92 L132 100", dark(colour, 0.4), 2)
    p.mark("M98 126 H122", dark(colour, 0.5), 3)
    p.ball(104, 56, 11, colour, PEN)


def darkness(p, look):
    """What looks out of an empty helmet."""
    p.path(HEAD, fill="#12181f", stroke=LINE, pen=PEN)


def mask(p, look):
    solid(p, HEAD, "#f7f2e6")
    p.mark("M76 88 Q88 78 104 92 Q118 78 138 88", GOLD, 4)
    p.path("M98 124 Q110 134 124 122 Q112 128 98 124Z", fill=RED, stroke=RED, pen=2)
    p.path("M92 116 L96 126 L100 116Z M122 116 L125 126 L129 116Z", fill=RED)


def skull(p, look):
    solid(p, "M63 98 C61 74 78 61 102 61 C128 61 144 77 144 101 Q142 118 128 120 L126 138 H90 L86 121 Q64 116 63 98Z", BONE)
    for x, y in EYES:
        p.ellipse(x, y - 3, 10, 11, fill="#2a211c")
    p.path("M109 114 L113 121 H106Z", fill="#2a211c")
    p.mark("M92 129 H124 M99 124 V136 M108 124 V136 M117 124 V136", "#5b4a3a", 2)


def blank(p, look):
    solid(p, HEAD, "#e9e4da")
    p.path("M98 62 H118 V108 L108 116 L98 108Z", fill=YELLOW, stroke=edge_of(YELLOW), pen=2)
    p.mark("M108 70 V104 M102 76 H114 M102 86 L114 92 M114 86 L102 92", RED, 2.4)


def nothing(p, look):
    pass


def stone(p, look):
    colour = look["skin"]
    solid(p, "M66 72 L88 58 L126 60 L146 82 L142 122 L120 142 L84 138 L62 114Z", colour)
    p.path("M66 72 L88 58 L126 60 L112 80 L80 86Z", fill=light(colour, 0.25), opacity=0.7)
    p.mark("M80 86 L72 112 M112 80 L124 74 M92 132 L100 122 L122 126", dark(colour, 0.45), 2.4)
    p.path("M70 64 Q84 48 96 60 Q110 46 128 60 Q112 68 96 66 Q80 72 70 64Z", fill="#6d9a4a", stroke=edge_of("#6d9a4a"), pen=2)
