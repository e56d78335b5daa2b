"""A figure: pictures on bones. All parts are drawn in one space, the figure standing at 0, 0 and looking right with
hanging arms; the bones turn them into a stance. The same parts make the skeleton, the poses of a fight and portraits."""
import json
import math
import re

from icon import Icon
from svg import Picture, dark, light

DENSITY = 2  # pixels per unit of the figure
WHOLE_SHAPE = 'x1="0" y1="0" x2="0" y2="1"'  # for a gradient from a shape's upper to its lower edge
SIZES = {"M": 2, "L": 2, "T": 2, "Q": 4, "S": 4, "C": 6, "A": 7, "H": 1, "V": 1, "Z": 0}
MOVES = {"translate": lambda x, y=0: (1, 0, 0, 1, x, y), "scale": lambda x, y=None: (x, 0, 0, x if y is None else y, 0, 0),
         "rotate": lambda turn: (math.cos(math.radians(turn)), math.sin(math.radians(turn)),
                                 -math.sin(math.radians(turn)), math.cos(math.radians(turn)), 0, 0)}


def joined(a, b):
    return (a[0] * b[0] + a[2] * b[1], a[1] * b[0] + a[3] * b[1], a[0] * b[2] + a[2] * b[3], a[1] * b[2] + a[3] * b[3],
            a[0] * b[4] + a[2] * b[5] + a[4], a[1] * b[4] + a[3] * b[5] + a[5])


def matrix_of(transform):
    matrix = (1, 0, 0, 1, 0, 0)
    for kind, numbers in re.findall(r"(\w+)\(([^)]*)\)", transform):
        matrix = joined(matrix, MOVES[kind](*(float(number) for number in re.split(r"[ ,]+", numbers.strip()))))
    return matrix


def points_of(path):
    """Returns the corners and handles of a path: the curve stays within them."""
    x = y = left = top = 0
    for command, numbers in re.findall(r"([A-Za-z])([^A-Za-z]*)", path):
        kind, own = command.upper(), command.islower()
        values = [float(number) for number in re.findall(r"-?\d*\.?\d+", numbers)]
        if kind == "Z":
            x, y = left, top
        for at in range(0, len(values), SIZES[kind] or 1):
            step = values[at:at + SIZES[kind]]
            if kind == "H":
                x = step[0] + (x if own else 0)
            elif kind == "V":
                y = step[0] + (y if own else 0)
            else:
                step = step[-2:] if kind == "A" else step
                pairs = [(a + (x if own else 0), b + (y if own else 0)) for a, b in zip(step[::2], step[1::2])]
                yield from pairs[:-1]
                x, y = pairs[-1]
                if kind == "M" and at == 0:
                    left, top = x, y
            yield x, y


class Part(Icon):
    """Measures what is drawn, so that its picture holds just that."""
    def __init__(self, name, bone):
        super().__init__(0, 0)
        self.name, self.bone = name, bone
        self.matrices = [(1, 0, 0, 1, 0, 0)]
        self.left = self.top = 1e9
        self.right = self.bottom = -1e9

    def tone(self, colour):
        """Returns a paint for light from above, on each shape alone."""
        if colour not in self.tones:
            self.tones[colour] = self._gradient("linearGradient", WHOLE_SHAPE,
                                                self._stops((light(colour, 0.2), colour, dark(colour, 0.2))))
        return self.tones[colour]

    def _gradient(self, kind, place, stops):
        found = super()._gradient(kind, place, stops)
        if place == WHOLE_SHAPE:
            self.gradients[-1] = self.gradients[-1].replace('gradientUnits="userSpaceOnUse" ', "")
        own = f"{self.name}_{found[5:-1]}"  # a name for this part alone: all parts come together in one picture
        self.gradients[-1] = self.gradients[-1].replace(f'id="{found[5:-1]}"', f'id="{own}"')
        return f"url(#{own})"

    def measure(self, points, pen):
        m = self.matrices[-1]
        pen *= math.sqrt(abs(m[0] * m[3] - m[1] * m[2])) / 2
        for x, y in points:
            px, py = m[0] * x + m[2] * y + m[4], m[1] * x + m[3] * y + m[5]
            self.left, self.right = min(self.left, px - pen), max(self.right, px + pen)
            self.top, self.bottom = min(self.top, py - pen), max(self.bottom, py + pen)

    def rect(self, x, y, width, height, round=0, **style):
        self.measure(((x, y), (x + width, y), (x, y + height), (x + width, y + height)), style.get("pen", 2))
        return super().rect(x, y, width, height, round, **style)

    def circle(self, x, y, radius, **style):
        self.measure(((x - radius, y - radius), (x + radius, y + radius), (x - radius, y + radius), (x + radius, y - radius)), style.get("pen", 2))
        return super().circle(x, y, radius, **style)

    def ellipse(self, x, y, rx, ry, **style):
        self.measure(((x - rx, y - ry), (x + rx, y + ry), (x - rx, y + ry), (x + rx, y - ry)), style.get("pen", 2))
        return super().ellipse(x, y, rx, ry, **style)

    def path(self, data, **style):
        self.measure(points_of(data), style.get("pen", 2))
        return super().path(data, **style)

    def group(self, transform):
        part, drawn = self, super().group(transform)

        class Group:
            def __enter__(self):
                part.matrices.append(joined(part.matrices[-1], matrix_of(transform)))
                drawn.__enter__()

            def __exit__(self, *error):
                part.matrices.pop()
                drawn.__exit__(*error)

        return Group()

    def frame(self):
        """Returns x, y, width and height in whole units."""
        x, y = math.floor(self.left) - 1, math.floor(self.top) - 1
        return x, y, math.ceil(self.right) + 1 - x, math.ceil(self.bottom) + 1 - y

    def text(self):
        x, y, width, height = self.frame()
        return Shot([("", self)], x, y, width, height, DENSITY).text()


class Shot(Picture):
    """Some parts, each with its transform, seen through a window of the figure's space."""
    def __init__(self, parts, x, y, width, height, density, **options):
        super().__init__(round(width * density), round(height * density), **options)
        self.parts, self.view = parts, f"{x} {y} {width} {height}"

    def text(self):
        gradients = "".join("".join(part.gradients) for _, part in self.parts)
        shapes = "".join(f'<g transform="{transform}">{"".join(part.shapes)}</g>' if transform else "".join(part.shapes)
                         for transform, part in self.parts)
        return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{self.width}" height="{self.height}" viewBox="{self.view}">'
                f"<defs>{gradients}</defs>{shapes}</svg>\n")


def brief(number):
    return round(number, 2)


class Figure:
    """bones: name -> (parent, x, y) of its joint; a stance: bone -> turn in degrees, or {"rotation": 20, "y": 3, "scaleX": 1}.
    Turns count against the clock, so that an arm that hangs swings forward; y counts up."""
    height = 180       # where the name plate goes
    face = (-41, -176, 88)  # left, top, size of a head's portrait
    bust = (-72, -196, 146)  # left, top, size of a half-length portrait; half_length may move and widen it
    unseen = ("weapon", "item")  # parts that are left out of a head's portrait, as they would hide it

    def __init__(self, bones, stance, clips, poses, size=1.0):
        self.bones, self.stance, self.clips, self.poses, self.size = bones, stance, clips, poses, size
        self.parts = []

    def part(self, bone, name=None):
        found = Part(name or bone, bone)
        self.parts.append(found)
        return found

    @staticmethod
    def _values(turn):
        return turn if isinstance(turn, dict) else {"rotation": turn}

    def _posed(self, pose):
        together = {}
        for source in (self.stance, pose):
            for bone, turn in source.items():
                values = together.setdefault(bone, {"x": 0, "y": 0, "rotation": 0, "scaleX": 1, "scaleY": 1})
                for key, value in self._values(turn).items():
                    values[key] = values[key] * value if key.startswith("scale") else values[key] + value
        return together

    def _transform(self, bone, pose):
        chain = []
        while bone:
            parent, x, y = self.bones[bone]
            if at := pose.get(bone):
                chain.insert(0, f'translate({brief(x + at["x"])} {brief(y - at["y"])}) rotate({brief(-at["rotation"])}) '
                                f'scale({brief(at["scaleX"])} {brief(at["scaleY"])}) translate({-x} {-y})')
            bone = parent
        return " ".join(chain)

    def shot(self, x, y, width, height, density, pose=None, without=(), **options):
        pose = self._posed(pose or {})
        parts = [(self._transform(part.bone, pose), part) for part in self.parts if part.shapes and part.name not in without]
        return Shot(parts, x, y, width, height, density, **options)

    def portrait(self, size):
        left, top, width = self.face
        return self.shot(left, top, width, width, size / width, without=self.unseen)

    def half_length(self, size):
        """Returns half the figure: the frame that bust names, moved and widened until it cuts nothing off at its sides."""
        left, _, right, _ = self._extent(self._posed({}))
        x, y, width = self.bust
        width = max(width, right - left)
        x = min(max(x, right - width), left)
        return self.shot(x, y, width, width, size / width)

    def _extent(self, pose):
        """Returns left, top, right and bottom in whole units."""
        left = top = 1e9
        right = bottom = -1e9
        for part in self.parts:
            if not part.shapes:
                continue
            m = matrix_of(self._transform(part.bone, pose))
            x, y, width, height = part.frame()
            for px, py in ((x, y), (x + width, y), (x, y + height), (x + width, y + height)):
                at = m[0] * px + m[2] * py + m[4], m[1] * px + m[3] * py + m[5]
                left, right, top, bottom = min(left, at[0]), max(right, at[0]), min(top, at[1]), max(bottom, at[1])
        return math.floor(left), math.floor(top), math.ceil(right), math.ceil(bottom)

    def pose(self, pose):
        """Returns a whole picture that stands where the skeleton stands."""
        pose = self._posed(pose)
        left, top, right, bottom = self._extent(pose)
        width, height = right - left, bottom - top
        parts = [(self._transform(part.bone, pose), part) for part in self.parts if part.shapes]
        made = Shot(parts, left, top, width, height, DENSITY, pivot=[brief(-left / width), brief(bottom / height)])
        made.pixelsPerUnit = brief(100 * DENSITY / self.size)
        return made

    def stand_on(self, picture, x, y, size, pose=None, flip=False, without=()):
        """Puts the figure into a larger picture, its feet there."""
        pose, own = self._posed(pose or {}), f"f{len(picture.gradients)}"  # other figures in this picture use the same names for their paints
        with picture.group(f"translate({x} {y}) scale({-size if flip else size} {size})"):
            for part in self.parts:
                if part.shapes and part.name not in without:
                    named = re.compile(rf'(id="|url\(#){part.name}_')
                    picture.gradients += [named.sub(rf"\1{own}{part.name}_", gradient) for gradient in part.gradients]
                    with picture.group(self._transform(part.bone, pose) or "scale(1)"):
                        picture.shapes += [named.sub(rf"\1{own}{part.name}_", shape) for shape in part.shapes]

    def skeleton(self):
        bones = [{"name": "root", "scaleX": self.size, "scaleY": self.size}]
        for name, (parent, x, y) in self.bones.items():
            px, py = self.bones[parent][1:] if parent else (0, 0)
            bone = {"name": name, "parent": parent or "root", "x": x - px, "y": py - y}
            for key, value in self._values(self.stance.get(name, 0)).items():
                bone[key] = brief(bone.get(key, 0) + value)
            bones.append(bone)
        slots = []
        for part in self.parts:
            if part.shapes:
                x, y, width, height = part.frame()
                _, px, py = self.bones[part.bone]
                slots.append({"bone": part.bone, "sprite": part.name, "x": brief(x + width / 2 - px), "y": brief(py - y - height / 2),
                              "scaleX": 1 / DENSITY, "scaleY": 1 / DENSITY})
        known = set(self.bones) | {"root"} | {part.name for part in self.parts if part.shapes}
        clips = {name: {track: keys for track, keys in clip.items() if track == "length" or track.rsplit(".", 1)[0] in known}
                 for name, clip in self.clips.items()}
        return json.dumps({"bones": bones, "slots": slots, "clips": clips}, separators=(",", ":")) + "\n"
