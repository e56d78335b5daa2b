"""What icons are made of: a square of 96 without a ground, tones of one light from above, a dark edge around each part."""
from contextlib import contextmanager

from svg import Picture, dark, light

IRON, BRONZE, GOLD, SILVER, STONE = "#9fb0bb", "#bd7f42", "#f0b93c", "#cfdbe2", "#8b9499"
WOOD, LEATHER, CLOTH, PAPER, BONE = "#a26b3a", "#8a5a36", "#b09a72", "#f2e2b8", "#f3ead2"
RED, ORANGE, YELLOW, GREEN, JADE, BLUE, PURPLE, PINK = (
    "#d8473a", "#ee8a30", "#f7cf52", "#62ab4e", "#63c39a", "#3f93cf", "#9a63d0", "#ee9aa0")
INK, WHITE, SKIN, DARKGOLD = "#3a4350", "#f7f8f4", "#f3c79c", "#a87a1c"


def edge_of(colour):
    return dark(colour, 0.74)


class Icon(Picture):
    def __init__(self, width=96, height=None, shown=1, **options):
        """Width and height are the units to draw in; shown makes the picture larger or smaller."""
        super().__init__(width, height, **options)
        self.shown = shown
        self.tones, self.lit = {}, (8, 88)

    def text(self):
        size = f'width="{self.width}" height="{self.height}"'
        return super().text().replace(size, f'width="{round(self.width * self.shown)}" height="{round(self.height * self.shown)}"', 1)

    def tone(self, colour):
        top, bottom = self.lit
        if (colour, top) not in self.tones:
            self.tones[colour, top] = self.down(light(colour, 0.38), colour, dark(colour, 0.26), top=top, bottom=bottom)
        return self.tones[colour, top]

    @contextmanager
    def lit_from(self, top, bottom):
        """Sets where light becomes shade, for things that are drawn in a space of their own."""
        before, self.lit = self.lit, (round(top, 1), round(bottom, 1))
        yield
        self.lit = before

    def solid(self, data, colour, pen=3):
        return self.path(data, fill=self.tone(colour), stroke=edge_of(colour), pen=pen)

    def ball(self, x, y, radius, colour, pen=3):
        return self.oval(x, y, radius, radius, colour, pen)

    def oval(self, x, y, rx, ry, colour, pen=3):
        return self.ellipse(x, y, rx, ry, fill=self.tone(colour), stroke=edge_of(colour), pen=pen)

    def block(self, x, y, width, height, colour, round=3, pen=3):
        return self.rect(x, y, width, height, round, fill=self.tone(colour), stroke=edge_of(colour), pen=pen)

    def stick(self, data, colour, pen=6):
        """Draws a thick line with an edge of its own."""
        return self.path(data, stroke=edge_of(colour), pen=pen + 5).path(data, stroke=colour, pen=pen)

    def mark(self, data, colour, pen=3):
        return self.path(data, stroke=colour, pen=pen)

    def shine(self, data, opacity=0.4):
        return self.path(data, fill="#ffffff", opacity=opacity)

    def aura(self, colour, x=48, y=48, radius=47, opacity=0.75):
        radius = min(radius, x, y, 96 - x, 96 - y)  # else the light is cut off at the picture's edge
        return self.circle(x, y, radius, fill=self.glow(x, y, radius, (colour, opacity), (colour, opacity / 2.5), (colour, 0)))

    def place(self, x, y, size=1):
        """Draws an icon with its upper left corner there."""
        return self.group(f"translate({x} {y}) scale({size})")

    def turned(self, degrees, size=1, x=0, y=0):
        """Draws around the middle: turned, scaled and moved."""
        return self.group(f"translate({48 + x} {48 + y}) rotate({degrees}) scale({size}) translate(-48 -48)")


def star(x, y, radius, inner=0.45):
    from math import cos, pi, sin
    points = ((radius * (1 if i % 2 == 0 else inner), pi * i / 5) for i in range(10))
    return "M" + " L".join(f"{x + r * sin(a):.1f} {y - r * cos(a):.1f}" for r, a in points) + "Z"


def drawn(shape, *arguments, **options):
    p = Icon(**options)
    shape(p, *arguments)
    return p


def draw_all(table, **options):
    """Turns a table of name -> (shape, its arguments...) into one of name -> picture."""
    return {name: drawn(shape, *arguments, **options) for name, (shape, *arguments) in table.items()}
