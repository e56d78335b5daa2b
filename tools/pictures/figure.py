"""Figures that move: parts drawn where they belong on the whole figure, each hung on a bone, and clips that turn the bones.

A figure is drawn 200 wide and 250 high, its feet on the line GROUND, looking to the right. Its skeleton counts from
between the feet, upwards."""
import json
from math import cos, pi, radians, sin

from icon import Icon

MIDDLE, GROUND = 100, 240
FINE = 2  # pixels for one unit, so that figures stay sharp in windows


class Part(Icon):
    """What a part is painted with: tones run over the height of the part."""

    def __init__(self, *arguments, **options):
        super().__init__(*arguments, **options)
        self.reach = (0, GROUND)

    def tone(self, colour):
        from svg import dark, light
        key = (colour, self.reach)
        if key not in self.tones:
            top, bottom = self.reach
            self.tones[key] = self.down(light(colour, 0.3), colour, dark(colour, 0.22), top=top, bottom=bottom)
        return self.tones[key]


def swing(keys, time):
    """The value between keys, as the engine finds it."""
    if time < keys[0][0]:
        return keys[0][1]
    for (t0, v0), (t1, v1) in zip(keys, keys[1:]):
        if time < t1:
            part = (time - t0) / (t1 - t0)
            return v0 + (v1 - v0) * part * part * (3 - 2 * part)
    return keys[-1][1]


class Figure:
    def __init__(self):
        self.bones = {}  # name -> (parent, x, y), where it stands on the whole figure
        self.scales = {}
        self.parts = []  # (name, bone, box, paint), from the back to the front
        self.clips = {}
        self.size = (0.9, 1.8)  # its body in the world
        self.head = (104, 98, 1)  # the middle of its head, and how large to show it

    def bone(self, name, x, y, parent="", scale=(1, 1)):
        self.bones[name] = (parent, x, y)
        self.scales[name] = scale

    def part(self, name, bone, box, paint):
        """Box: left, top, right, bottom. Paint draws on the whole figure; what lies outside of the box is lost."""
        self.parts.append((name, bone, box, paint))

    # ---- For the game
    def pictures(self):
        pictures = {}
        for name, _, box, paint in self.parts:
            left, top, right, bottom = box
            picture = Part(right - left, bottom - top, shown=FINE)
            picture.reach = (top, bottom)
            with picture.group(f"translate({-left} {-top})"):
                paint(picture)
            pictures[name] = picture
        return pictures

    def skeleton(self):
        bones, slots = [], []
        for name, (parent, x, y) in self.bones.items():
            from_x, from_y = self.bones[parent][1:] if parent else (MIDDLE, GROUND)
            bones.append({"name": name, "parent": parent, "x": x - from_x, "y": from_y - y,
                          "scaleX": self.scales[name][0], "scaleY": self.scales[name][1]})
        for name, bone, (left, top, right, bottom), _ in self.parts:
            _, x, y = self.bones[bone]
            slots.append({"name": name, "sprite": name, "bone": bone, "x": (left + right) / 2 - x,
                          "y": y - (top + bottom) / 2, "scaleX": 1 / FINE, "scaleY": 1 / FINE})
        return json.dumps({"bones": bones, "slots": slots, "clips": self.clips}, ensure_ascii=False)

    # ---- For portraits, and to look at it
    def draw(self, picture, clip=None, time=0, without=()):
        tracks = self.clips.get(clip, {})

        def value(target, channel, rest):
            return swing(tracks[f"{target}.{channel}"], time) if f"{target}.{channel}" in tracks else rest

        def chain(bone):
            parent, x, y = self.bones[bone]
            from_x, from_y = self.bones[parent][1:] if parent else (MIDDLE, GROUND)
            before = chain(parent) if parent else f"translate({MIDDLE} {GROUND}) "
            wide, high = self.scales[bone]
            return (before + f"translate({x - from_x + value(bone, 'x', 0):.2f} {y - from_y - value(bone, 'y', 0):.2f}) "
                    f"rotate({-value(bone, 'rotation', 0):.2f}) "
                    f"scale({wide * value(bone, 'scaleX', 1):.3f} {high * value(bone, 'scaleY', 1):.3f}) ")

        for name, bone, (_, top, _, bottom), paint in self.parts:
            if value(name, "alpha", 1) <= 0.5 or name in without:
                continue
            picture.reach = (top, bottom)
            with picture.group(chain(bone) + f"translate({-self.bones[bone][1]} {-self.bones[bone][2]})"):
                paint(picture)


def wave(length, size, lag=0, middle=0, steps=4):
    """Keys of a soft swing to both sides; lag: part of the length that it comes later."""
    return [[round(length * step / steps, 3), round(middle + size * sin(2 * pi * (step / steps - lag)), 2)]
            for step in range(steps + 1)]
