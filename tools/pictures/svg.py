"""A picture as a list of shapes: just what the packer's rasteriser knows (paths, strokes, gradients, no text)."""


def mix(colour, other, part):
    """Returns colour moved towards other: mix("#204060", "#ffffff", 0.2)."""
    pairs = zip(bytes.fromhex(colour[1:]), bytes.fromhex(other[1:]))
    return "#" + "".join(f"{round(a + (b - a) * part):02x}" for a, b in pairs)


def light(colour, part=0.25):
    return mix(colour, "#ffffff", part)


def dark(colour, part=0.3):
    return mix(colour, "#05080c", part)


class Picture:
    def __init__(self, width, height=None, border=None, pivot=None):
        self.width, self.height = width, height or width
        self.border = border  # the border that stays unstretched: one number, or left, bottom, right, top
        self.pivot = pivot
        self.shapes, self.gradients = [], []

    def text(self):
        size = f'width="{self.width}" height="{self.height}" viewBox="0 0 {self.width} {self.height}"'
        return (f'<svg xmlns="http://www.w3.org/2000/svg" {size}><defs>{"".join(self.gradients)}</defs>'
                f'{"".join(self.shapes)}</svg>\n')

    # ---- Paints
    def _gradient(self, kind, place, stops):
        name = f"g{len(self.gradients)}"
        inner = "".join(f'<stop offset="{offset}" stop-color="{colour[:7]}" stop-opacity="{opacity}"/>'
                        for offset, colour, opacity in stops)
        self.gradients.append(f'<{kind} id="{name}" gradientUnits="userSpaceOnUse" {place}>{inner}</{kind}>')
        return f"url(#{name})"

    @staticmethod
    def _stops(colours):
        last = max(len(colours) - 1, 1)
        return [(index / last, *(one if isinstance(one, tuple) else (one, 1))) for index, one in enumerate(colours)]

    def down(self, *colours, top=0, bottom=None):
        """Returns a paint from top to bottom; a colour may be (colour, opacity)."""
        bottom = self.height if bottom is None else bottom
        return self._gradient("linearGradient", f'x1="0" y1="{top}" x2="0" y2="{bottom}"', self._stops(colours))

    def across(self, *colours, left=0, right=None):
        right = self.width if right is None else right
        return self._gradient("linearGradient", f'x1="{left}" y1="0" x2="{right}" y2="0"', self._stops(colours))

    def glow(self, x, y, radius, *colours):
        return self._gradient("radialGradient", f'cx="{x}" cy="{y}" r="{radius}"', self._stops(colours))

    # ---- Shapes; style: fill, stroke, pen (its width), opacity
    @staticmethod
    def _style(fill="none", stroke=None, pen=2, opacity=1):
        line = f' stroke="{stroke}" stroke-width="{pen}" stroke-linejoin="round" stroke-linecap="round"' if stroke else ""
        return f'fill="{fill}"{line}' + (f' opacity="{opacity}"' if opacity != 1 else "")

    def add(self, shape):
        self.shapes.append(shape)
        return self

    def rect(self, x, y, width, height, round=0, **style):
        return self.add(f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{round}" {self._style(**style)}/>')

    def circle(self, x, y, radius, **style):
        return self.add(f'<circle cx="{x}" cy="{y}" r="{radius}" {self._style(**style)}/>')

    def ellipse(self, x, y, rx, ry, **style):
        return self.add(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" {self._style(**style)}/>')

    def path(self, data, **style):
        return self.add(f'<path d="{data}" {self._style(**style)}/>')

    def line(self, *points, **style):
        return self.path("M" + " L".join(f"{x} {y}" for x, y in points), **style)

    def shape(self, *points, **style):
        return self.path("M" + " L".join(f"{x} {y}" for x, y in points) + "Z", **style)

    def group(self, transform):
        """Everything drawn inside the with block is moved, turned or scaled together."""
        picture = self

        class Group:
            def __enter__(self):
                picture.add(f'<g transform="{transform}">')

            def __exit__(self, *_):
                picture.add("</g>")

        return Group()
