"""Beasts: those on four legs, and those that float or fly. A body of few parts, a big head, and eyes that shut."""
import things
from figure import Figure, wave
from icon import BONE, BRONZE, GOLD, IRON, RED, WHITE, YELLOW, edge_of, star
from svg import dark, light

PEN, LINE = 2.6, "#2b1a17"


def solid(p, data, colour):
    p.solid(data, colour, PEN)


def eye(p, x, y, colour="#7a4a2a", size=1.0):
    p.ellipse(x, y, 6.4 * size, 8.6 * size, fill=LINE)
    p.ellipse(x, y + 3 * size, 4.2 * size, 4.6 * size, fill=colour)
    p.circle(x + 2 * size, y - 3.4 * size, 2.6 * size, fill=WHITE).circle(x - 2 * size, y + 3.8 * size, 1.3 * size, fill=WHITE, opacity=0.85)


def glow_eye(p, x, y, colour, size=1.0):
    p.circle(x, y, 13 * size, fill=p.glow(x, y, 13 * size, (colour, 0.6), (colour, 0)))
    p.ellipse(x, y, 5.4 * size, 6.4 * size, fill=colour).circle(x + 1, y - 1, 2.2 * size, fill=WHITE)


def shut(p, x, y, size=1.0, colour=LINE):
    p.mark(f"M{x - 6 * size} {y} Q{x} {y + 6 * size} {x + 6 * size} {y}", colour, 3)


def blinking(length, *times):
    keys, open_keys = [[0, 0]], [[0, 1]]
    for at in times:
        keys += [[at, 0], [at + 0.02, 1], [at + 0.12, 1], [at + 0.14, 0]]
        open_keys += [[at, 1], [at + 0.02, 0], [at + 0.12, 0], [at + 0.14, 1]]
    return {"length": length, "closed.alpha": keys, "eyes.alpha": open_keys}


def shut_for(length):
    return {"length": length, "closed.alpha": [[0, 1]], "eyes.alpha": [[0, 0]]}


def finish(figure, size, clips, eyes, head, portrait):
    """Eyes: places; the last parts, on the head."""
    places, paint, scale = eyes
    xs, ys = [x for x, _ in places], [y for _, y in places]
    box = (round(min(xs) - 20 * scale), round(min(ys) - 20 * scale), round(max(xs) + 20 * scale), round(max(ys) + 20 * scale))
    figure.part("eyes", head, box, lambda p: [paint(p, x, y) for x, y in places])
    figure.part("closed", head, box, lambda p: [shut(p, x, y, scale, "#f4e6c8" if paint.__name__ == "dim" else LINE) for x, y in places])
    figure.clips = clips
    present = set(figure.bones) | {name for name, *_ in figure.parts}
    for clip in figure.clips.values():
        for track in [track for track in clip if track != "length" and track.split(".")[0] not in present]:
            del clip[track]
    x, y, portrait_size = portrait
    figure.head = (x, 240 - (240 - y) * size, portrait_size / size)
    return figure


# ---- On four legs

def walking():
    step = 0.5
    legs = {"near_front": 0, "far_front": 0.5, "near_back": 0.5, "far_back": 0}
    run = {**blinking(step), "body.y": [[0, 0], [0.12, 7], [0.25, 0], [0.37, 7], [0.5, 0]], "body.rotation": wave(step, 4),
           "head.rotation": wave(step, 4, 0.3), "tail.rotation": wave(step, 12, 0.2, 10),
           **{f"{leg}.rotation": wave(step, 40, lag) for leg, lag in legs.items()}}
    idle = {**blinking(2.6, 1.0, 2.2), "body.scaleY": [[0, 1], [1.3, 1.03], [2.6, 1]], "head.y": [[0, 0], [1.4, -2.5], [2.6, 0]],
            "head.rotation": wave(2.6, 2.5, 0.1), "tail.rotation": wave(2.6, 11, 0.2)}
    ready = {**blinking(1.1), "body.y": [[0, -5], [0.55, -8], [1.1, -5]], "body.rotation": wave(1.1, 1, 0, -4),
             "head.rotation": wave(1.1, 2, 0.1, 6), "tail.rotation": wave(1.1, 14, 0.2, 16),
             "near_front.rotation": [[0, 14]], "far_front.rotation": [[0, 20]], "near_back.rotation": [[0, -14]], "far_back.rotation": [[0, -18]]}
    attack = {**blinking(0.8), "root.x": [[0, 0], [0.22, -14], [0.38, 40], [0.54, 34], [0.8, 0]], "root.y": [[0, 0], [0.22, 0], [0.34, 20], [0.44, 0]],
              "body.rotation": [[0, -4], [0.22, -10], [0.34, 16], [0.46, -10], [0.8, -4]], "head.rotation": [[0, 6], [0.22, 16], [0.38, -16], [0.8, 6]],
              "tail.rotation": [[0, 16], [0.22, 34], [0.38, -20], [0.8, 16]],
              **{f"{leg}.rotation": [[0, 0], [0.22, -10], [0.36, 50 if "front" in leg else -46], [0.5, 0]] for leg in legs}}
    look = {**blinking(2.4, 0.3, 1.5), "head.rotation": [[0, 0], [0.3, 14], [1.2, 14], [1.5, -6], [2.1, -6], [2.4, 0]], "tail.rotation": wave(2.4, 14, 0, 6)}
    play = {**blinking(1.5, 0.9), "root.y": [[0, 0], [0.2, 26], [0.4, 0], [0.6, 30], [0.8, 0], [1.5, 0]], "body.rotation": [[0, 0], [0.2, 12], [0.4, -8], [0.6, 12], [0.8, 0]],
            "tail.rotation": wave(1.5, 26, 0, 10, 8), "head.rotation": [[0, 0], [0.9, 12], [1.2, -8], [1.5, 0]]}
    return common(idle, ready, run, attack) | {"look": look, "play": play}


def common(idle, ready, run, attack):
    hit = {**shut_for(0.5), "root.x": [[0, 0], [0.08, -16], [0.5, 0]], "body.rotation": [[0, 0], [0.1, 14], [0.5, 0]], "head.rotation": [[0, 0], [0.12, 16], [0.5, 0]]}
    born = {**blinking(0.8, 0.55), "root.y": [[0, 110], [0.3, 0]], "root.scaleX": [[0, 0.7], [0.3, 0.9], [0.38, 1.2], [0.54, 0.95], [0.7, 1]],
            "root.scaleY": [[0, 1.3], [0.3, 1.1], [0.38, 0.78], [0.54, 1.06], [0.7, 1]]}
    dead = {**shut_for(0.8), "root.rotation": [[0, 0], [0.2, 6], [0.6, 84], [0.8, 80]], "root.y": [[0, 0], [0.6, 30]], "head.rotation": [[0, 0], [0.6, 10]]}
    cast = {**blinking(1.1), "root.y": [[0, 0], [0.3, 0], [0.5, 18], [0.85, 16], [1.1, 0]], "body.rotation": [[0, 0], [0.3, -8], [0.5, 12], [0.85, 12], [1.1, 0]],
            "head.rotation": [[0, 0], [0.3, -10], [0.5, 16], [1.1, 0]], "near_wing.rotation": [[0, 0], [0.5, 44], [0.85, 40], [1.1, 0]],
            "far_wing.rotation": [[0, 0], [0.5, -44], [0.85, -40], [1.1, 0]], "tail.rotation": [[0, 0], [0.5, 26], [1.1, 0]]}
    return {"idle_nat": idle, "idle_atk": ready, "run": run, "attack": attack, "cast": cast, "hit": hit, "born": born, "dead": dead}


def four_legged(size, colour, belly, parts, eyes, leg_width=9, feet=None, portrait=(128, 150, 0.9)):
    """Parts: name -> (bone, box, paint) of tail, body, head."""
    figure = Figure()
    figure.size = (round(1.1 * size, 2), round(1.5 * size, 2))
    figure.bone("root", 100, 240, scale=(size, size))
    figure.bone("body", 96, 204, "root")
    figure.bone("tail", 58, 192, "body")
    figure.bone("head", 122, 184, "body")

    def leg(x, tone):
        def paint(p):
            solid(p, f"M{x - leg_width} 212 Q{x - leg_width} 198 {x} 198 Q{x + leg_width} 198 {x + leg_width} 212 L{x + leg_width - 2} 232 Q{x + leg_width + 6} 234 {x + leg_width + 5} 240 H{x - leg_width + 1}Z", tone)
            if feet:
                p.path(f"M{x - leg_width + 2} 230 H{x + leg_width - 1} Q{x + leg_width + 5} 233 {x + leg_width + 4} 239 H{x - leg_width + 2}Z", fill=feet)
        return paint
    places = {"far_front": (128, dark(colour, 0.2)), "far_back": (82, dark(colour, 0.2)), "near_front": (114, colour), "near_back": (66, colour)}
    for name, (x, _) in places.items():
        figure.bone(name, x, 206, "body")
    figure.part("tail", "tail", *parts["tail"])
    for name in ("far_front", "far_back"):
        x, tone = places[name]
        figure.part(name, name, (x - 16, 196, x + 20, 242), leg(x, tone))
    figure.part("body", "body", *parts["body"])
    for name in ("near_front", "near_back"):
        x, tone = places[name]
        figure.part(name, name, (x - 16, 196, x + 20, 242), leg(x, tone))
    figure.part("head", "head", *parts["head"])
    return finish(figure, size, walking(), eyes, "head", portrait)


def fox(size, colour, belly, shadow=None):
    """Shadow: the colour of eyes that glow."""
    def tail(p):
        solid(p, "M66 196 Q30 204 22 168 Q18 136 44 122 Q40 144 54 158 Q70 170 72 190Z", colour)
        solid(p, "M22 168 Q18 136 44 122 Q41 136 45 147 Q34 156 22 168Z", belly)

    def body(p):
        solid(p, "M56 200 Q54 176 84 176 H112 Q134 178 132 200 Q128 222 96 222 Q60 222 56 200Z", colour)
        p.path("M112 182 Q130 184 128 204 Q120 216 108 212 Q116 196 112 182Z", fill=belly)

    def head(p):
        for x, lean in ((92, -10), (146, 8)):
            solid(p, f"M{x - 16} 128 L{x + lean} 82 L{x + 18} 122Z", colour)
            p.path(f"M{x - 8} 122 L{x + lean} 94 L{x + 9} 118Z", fill=dark(colour, 0.5) if shadow else "#ef9a9a")
        solid(p, "M72 150 Q72 112 118 112 Q164 112 166 148 Q178 158 164 166 Q146 186 122 186 Q92 186 74 166 Q62 160 72 150Z", colour)
        p.path("M96 168 Q120 152 150 164 Q146 182 122 183 Q104 182 96 168Z", fill=belly)
        p.ellipse(134, 164, 5, 3.8, fill=LINE)
        p.mark("M128 172 Q134 176 140 171", LINE, 2.2)
        if not shadow:
            p.ellipse(92, 162, 6, 3.4, fill="#ef6f5e", opacity=0.35)
    dim = lambda p, x, y: glow_eye(p, x, y, shadow)
    dim.__name__ = "dim"
    plain = lambda p, x, y: eye(p, x, y, "#4f86b8")
    return four_legged(size, colour, belly, {"tail": ((14, 116, 80, 206), tail), "body": ((50, 170, 138, 228), body), "head": ((56, 76, 180, 192), head)},
                       (((106, 146), (144, 145)), dim if shadow else plain, 1), feet=dark(colour, 0.5), portrait=(120, 138, 0.78))


def lion(size, colour, mane):
    def tail(p):
        p.stick("M64 196 Q36 192 34 164", colour, 8)
        solid(p, "M34 172 Q18 160 26 140 Q34 148 40 138 Q50 152 42 170Z", mane)

    def body(p):
        solid(p, "M54 200 Q52 172 84 174 H114 Q136 176 134 202 Q130 224 94 224 Q58 224 54 200Z", colour)
        p.mark("M70 188 Q76 184 82 188 M80 200 Q86 196 92 200", dark(colour, 0.35), 2.4)

    def head(p):
        for x, y in ((72, 128), (66, 150), (76, 172), (96, 186), (122, 190), (146, 182), (162, 164), (168, 142), (158, 120), (138, 106), (112, 102), (88, 110)):
            p.ball(x, y, 15, mane, PEN)
        solid(p, "M78 146 Q76 114 118 114 Q160 114 160 146 Q158 180 120 182 Q80 180 78 146Z", colour)
        solid(p, "M108 160 Q124 150 142 160 Q144 174 126 176 Q108 174 108 160Z", light(colour, 0.35))
        p.ellipse(126, 159, 6, 4, fill=LINE)
        p.mark("M118 169 Q126 174 134 168", LINE, 2.4)
        p.mark("M94 128 L106 132 M146 128 L134 132", dark(colour, 0.5), 4)
        p.ball(120, 120, 5, RED, 2)
    return four_legged(size, colour, mane, {"tail": ((14, 130, 76, 206), tail), "body": ((48, 168, 140, 230), body), "head": ((46, 82, 188, 210), head)},
                       (((104, 146), (140, 145)), lambda p, x, y: eye(p, x, y, "#c98a2a", 0.95), 1), leg_width=11, portrait=(118, 144, 0.76))


def beetle(size, colour, trim):
    def tail(p):
        p.ball(62, 196, 6, colour, PEN)

    def body(p):
        solid(p, "M44 208 Q44 152 94 150 Q142 152 142 208 Q94 222 44 208Z", colour)
        p.path("M60 184 Q66 162 90 158 Q74 170 70 192Z", fill=WHITE, opacity=0.35)
        p.mark("M98 151 Q110 182 100 214", edge_of(colour), 2.6)
        for x, y in ((72, 194), (84, 176), (120, 190)):
            p.ball(x, y, 6, trim, 2)

    def head(p):
        p.stick("M132 170 Q136 138 156 132 M146 174 Q160 148 174 152", dark(colour, 0.3), 3)
        solid(p, "M112 192 Q112 164 140 164 Q170 166 170 192 Q168 216 140 216 Q114 214 112 192Z", dark(colour, 0.15))
        solid(p, "M158 206 Q176 202 182 214 Q172 212 164 218Z", trim)
    return four_legged(size, colour, trim, {"tail": ((50, 184, 74, 208), tail), "body": ((38, 144, 150, 224), body), "head": ((106, 124, 188, 222), head)},
                       (((132, 188), (154, 187)), lambda p, x, y: eye(p, x, y, "#e0a02a", 0.8), 0.8), leg_width=6, portrait=(112, 184, 0.72))


def toad(size, colour, trim):
    def tail(p):
        p.ball(60, 204, 8, colour, PEN)

    def body(p):
        solid(p, "M34 216 Q30 148 96 146 Q158 150 158 214 Q96 240 34 216Z", colour)
        p.path("M76 224 Q96 170 150 196 Q152 220 96 228Z", fill=light(colour, 0.4))
        for x, y, r in ((58, 180, 9), (76, 162, 7), (50, 200, 6)):
            p.ball(x, y, r, dark(colour, 0.15), 2)

    def head(p):
        for x in (96, 146):
            p.ball(x, 118, 17, colour, PEN)
        solid(p, "M66 150 Q70 116 120 118 Q170 118 174 150 Q170 186 120 186 Q70 184 66 150Z", colour)
        p.mark("M76 156 Q120 178 166 154", LINE, 3.4)
        p.ball(142, 172, 15, trim, PEN)
        p.block(137, 167, 10, 10, dark(trim, 0.5), 1, 2)
    return four_legged(size, colour, trim, {"tail": ((48, 192, 72, 216), tail), "body": ((28, 140, 164, 234), body), "head": ((60, 96, 180, 192), head)},
                       (((96, 118), (146, 118)), lambda p, x, y: eye(p, x, y, "#d8482a", 1.1), 1.1), leg_width=13, feet=dark(colour, 0.4),
                       portrait=(118, 150, 0.72))


# ---- Floating and flying

def floating(flap):
    idle = {**blinking(2.4, 0.9, 2.0), "body.y": wave(2.4, 6), "body.rotation": wave(2.4, 2, 0.2), "tail.rotation": wave(2.4, 10, 0.3),
            "near_wing.rotation": wave(0.6 if flap > 20 else 2.4, flap, 0), "far_wing.rotation": wave(0.6 if flap > 20 else 2.4, -flap, 0)}
    if flap > 20:  # wings beat four times
        beats = [[round(2.4 * i / 16, 3), flap * (1 if i % 4 == 1 else -1 if i % 4 == 3 else 0)] for i in range(17)]
        idle["near_wing.rotation"], idle["far_wing.rotation"] = beats, [[t, -v] for t, v in beats]
    ready = {**blinking(1.2), "body.y": wave(1.2, 5, 0, -4), "body.rotation": wave(1.2, 2, 0.2, -8), "tail.rotation": wave(1.2, 12, 0.3),
             "near_wing.rotation": wave(1.2, flap, 0, flap * 0.4, 8), "far_wing.rotation": wave(1.2, -flap, 0, -flap * 0.4, 8)}
    run = {**blinking(0.6), "body.y": wave(0.6, 7), "body.rotation": wave(0.6, 3, 0.2, -14), "tail.rotation": wave(0.6, 14, 0.3, 10),
           "near_wing.rotation": wave(0.6, flap * 1.3), "far_wing.rotation": wave(0.6, -flap * 1.3)}
    attack = {**blinking(0.8), "root.x": [[0, 0], [0.24, -16], [0.4, 46], [0.56, 40], [0.8, 0]], "body.y": [[0, 0], [0.24, 20], [0.4, -22], [0.8, 0]],
              "body.rotation": [[0, -8], [0.24, 18], [0.4, -30], [0.56, -24], [0.8, -8]], "tail.rotation": [[0, 0], [0.24, -20], [0.4, 30], [0.8, 0]],
              "near_wing.rotation": [[0, 0], [0.24, flap + 20], [0.4, -flap - 20], [0.8, 0]], "far_wing.rotation": [[0, 0], [0.24, -flap - 20], [0.4, flap + 20], [0.8, 0]]}
    look = {**blinking(2.4, 0.4, 1.6), "body.rotation": [[0, 0], [0.4, 12], [1.2, 12], [1.6, -8], [2.4, 0]], "body.y": wave(2.4, 6),
            "near_wing.rotation": wave(2.4, flap), "far_wing.rotation": wave(2.4, -flap)}
    play = {**blinking(1.5, 1.0), "body.y": [[0, 0], [0.35, 34], [0.75, 0], [1.1, 24], [1.5, 0]], "body.rotation": [[0, 0], [0.75, 360], [1.5, 360]],
            "near_wing.rotation": wave(1.5, flap + 10, 0, 0, 8), "far_wing.rotation": wave(1.5, -flap - 10, 0, 0, 8), "tail.rotation": wave(1.5, 18, 0, 0, 8)}
    return common(idle, ready, run, attack) | {"look": look, "play": play}


def floater(size, parts, eyes, flap=12, portrait=(102, 140, 0.8), middle=(100, 150)):
    """Parts from the back: name -> (pivot or none for the body's, box, paint)."""
    figure = Figure()
    figure.size = (round(1.1 * size, 2), round(1.7 * size, 2))
    figure.bone("root", 100, 240, scale=(size, size))
    figure.bone("body", *middle, "root")
    for name, (pivot, box, paint) in parts.items():
        if pivot:
            figure.bone(name, *pivot, "body")
        figure.part(name, name if pivot else "body", box, paint)
    return finish(figure, size, floating(flap), eyes, "body", portrait)


def bat(size, colour, inside):
    def wing(side):
        def paint(p):
            x = 100 + side * 26
            at = lambda dx, y: f"{x + side * dx} {y}"
            solid(p, f"M{at(0, 138)} Q{at(20, 96)} {at(60, 100)} Q{at(56, 122)} {at(66, 140)} Q{at(50, 138)} {at(44, 156)} Q{at(30, 146)} {at(22, 164)} Q{at(10, 158)} {at(0, 162)}Z", colour)
            p.mark(f"M{at(4, 144)} L{at(56, 106)} M{at(4, 148)} L{at(44, 150)}", dark(colour, 0.4), 2.4)
        return paint

    def body(p):
        for x, lean in ((74, -26), (130, 24)):
            solid(p, f"M{x - 15} 128 Q{x + lean - 18} 84 {x + lean} 66 Q{x + lean + 16} 92 {x + 17} 122Z", colour)
            p.path(f"M{x - 7} 122 Q{x + lean - 9} 92 {x + lean} 78 Q{x + lean + 7} 96 {x + 9} 118Z", fill=inside)
        solid(p, "M62 148 Q60 112 102 112 Q144 112 144 148 Q142 190 102 192 Q64 188 62 148Z", colour)
        p.path("M80 170 Q102 150 128 168 Q124 188 102 189 Q84 186 80 170Z", fill=light(colour, 0.35))
        p.mark("M94 162 Q104 170 116 162", LINE, 2.6)
        p.path("M96 164 L99 171 L102 165Z M108 165 L111 171 L114 164Z", fill=WHITE)
    return floater(size, {"far_wing": ((126, 148), (118, 88, 200, 172), wing(1)), "near_wing": ((74, 148), (0, 88, 82, 172), wing(-1)),
                          "body": (None, (24, 58, 180, 198), body)}, (((88, 144), (120, 143)), lambda p, x, y: eye(p, x, y, "#e0a02a"), 1), 30, (102, 130, 0.72))


def ghost(size, colour, drop, eyes_of="#2a3a44"):
    def tail(p):
        solid(p, "M66 176 Q56 214 74 234 Q80 218 92 226 Q98 238 108 222 Q122 232 120 214 Q140 216 138 176Z", colour)

    def body(p):
        solid(p, "M58 186 Q50 86 102 84 Q154 86 146 186 Q102 200 58 186Z", colour)
        p.path("M72 160 Q66 110 92 96 Q80 118 84 160Z", fill=WHITE, opacity=0.35)
        p.ellipse(108, 158, 9, 12, fill=eyes_of)
        for x, y in ((62, 120), (142, 134), (70, 172)):
            p.path(f"M{x} {y} Q{x + 7} {y + 10} {x} {y + 14} Q{x - 7} {y + 10} {x} {y}Z", fill=drop, stroke=edge_of(drop), pen=1.6)

    def arm(x, side):
        return lambda p: solid(p, f"M{x} 146 Q{x + side * 30} 140 {x + side * 36} 164 Q{x + side * 28} 158 {x + side * 24} 168 Q{x + side * 16} 160 {x} 166Z", colour)
    dim = lambda p, x, y: (p.ellipse(x, y, 7, 9, fill=eyes_of), p.circle(x + 2, y - 3, 2.4, fill=WHITE))
    return floater(size, {"far_wing": ((140, 154), (134, 134, 182, 174), arm(138, 1)), "tail": ((102, 180), (48, 170, 148, 240), tail),
                          "body": (None, (46, 78, 158, 202), body), "near_wing": ((66, 156), (24, 134, 74, 174), arm(68, -1))},
                   (((90, 130), (124, 129)), dim, 1), 14, (102, 138, 0.76))


def bell_heart(size):
    def body(p):
        p.circle(102, 150, 80, fill=p.glow(102, 150, 80, ("#ff7a3a", 0.5), ("#ff7a3a", 0)))
        p.stick("M88 74 Q102 54 116 74", BRONZE, 8)
        solid(p, "M74 84 Q102 62 130 84 Q142 130 160 196 Q102 216 44 196 Q62 130 74 84Z", BRONZE)
        p.mark("M68 108 Q102 120 136 108 M54 172 Q102 188 150 172", dark(BRONZE, 0.4), 4)
        p.path("M78 120 L90 132 L84 146 L98 160 L92 176 L106 186 L124 170 L118 156 L132 142 L122 124 L104 130Z", fill="#ffb347", stroke=LINE, pen=3)
        p.path("M104 178 Q78 156 90 140 Q100 132 106 146 Q114 132 124 142 Q130 158 104 178Z", fill="#ff5a3a")
        for x in (50, 78, 104, 130, 154):
            p.ball(x, 198 + (4 if 60 < x < 140 else 0), 6, GOLD, 2)
    dim = lambda p, x, y: glow_eye(p, x, y, "#ffe08a")
    dim.__name__ = "dim"
    return floater(size, {"body": (None, (20, 48, 184, 232), body)}, (((84, 100), (122, 100)), dim, 1), 8, (102, 140, 0.62))


def bird(size, colour, trim):
    def wing(side):
        def paint(p):
            x = 100 + side * 28
            at = lambda dx, y: f"{x + side * dx} {y}"
            solid(p, f"M{at(-4, 142)} Q{at(26, 118)} {at(54, 128)} L{at(44, 140)} L{at(50, 150)} L{at(36, 156)} L{at(38, 168)} Q{at(14, 172)} {at(-4, 164)}Z", trim)
        return paint

    def tail(p):
        for lean in (-12, 0, 12):
            solid(p, f"M66 176 L{34 + lean / 2} {176 + lean} L{40 + lean / 2} {190 + lean} L70 188Z", trim)

    def body(p):
        solid(p, "M60 150 Q60 104 104 104 Q148 106 146 152 Q142 200 100 202 Q62 196 60 150Z", colour)
        p.path("M76 176 Q102 156 130 176 Q122 198 100 199 Q82 194 76 176Z", fill=light(colour, 0.45))
        solid(p, "M134 142 L166 152 L134 162Z", GOLD)
        solid(p, "M96 106 Q92 84 108 78 Q106 90 116 86 Q112 98 112 106Z", trim)
        p.mark("M90 202 V216 M110 202 V216", GOLD, 4)
    return floater(size, {"far_wing": ((128, 152), (118, 112, 188, 180), wing(1)), "tail": ((68, 182), (22, 158, 76, 206), tail),
                          "body": (None, (54, 72, 172, 220), body), "near_wing": ((72, 152), (12, 112, 82, 180), wing(-1))},
                   (((96, 140), (124, 139)), lambda p, x, y: eye(p, x, y, "#2f7f8f"), 1), 26, (106, 142, 0.76))


def goose(size, colour, trim):
    """Heavy, of stone: its wings hang, its neck is long."""
    def wing(p):
        solid(p, "M48 168 Q70 140 112 156 Q116 190 84 204 Q52 206 34 192 L50 188 L38 178 L54 176Z", dark(colour, 0.12))
        p.mark("M60 186 Q80 192 98 184 M58 174 Q78 178 98 170", dark(colour, 0.45), 2.4)

    def tail(p):
        solid(p, "M52 176 L18 158 L26 178 L16 190 L54 198Z", colour)

    def body(p):
        for x in (84, 112):
            solid(p, f"M{x - 6} 212 H{x + 6} V230 H{x + 20} L{x + 16} 240 H{x - 10}Z", "#c98a3a")
        solid(p, "M40 184 Q42 146 92 146 Q112 146 116 120 Q112 92 120 76 Q132 56 152 64 Q168 74 162 92 Q150 104 150 130 Q152 206 96 218 Q46 216 40 184Z", colour)
        solid(p, "M160 76 L192 90 L160 98Z", "#d8973f")
        p.mark("M122 112 L134 118 L130 130 M104 164 L118 176 M140 150 L130 160 L136 170", dark(colour, 0.45), 2.4)
        solid(p, "M126 62 Q138 44 152 62 Q140 66 126 62Z", "#6d9a4a")
        p.path("M118 132 Q134 140 150 132 V142 Q134 150 116 142Z", fill=trim, stroke=edge_of(trim), pen=2)
    dim = lambda p, x, y: glow_eye(p, x, y, "#ffc45a", 0.9)
    dim.__name__ = "dim"
    figure = floater(size, {"tail": ((52, 186), (10, 150, 60, 204), tail), "body": (None, (34, 40, 196, 244), body),
                            "near_wing": ((104, 162), (28, 138, 122, 212), wing)}, (((146, 82),), dim, 1), 7, (124, 104, 0.74))
    for clip in figure.clips.values():  # it stands
        clip.pop("body.y", None)
    return figure


def fish(size, colour, fin):
    def wing(side):
        def paint(p):
            x = 100 + side * 14
            at = lambda dx, y: f"{x + side * dx} {y}"
            solid(p, f"M{at(0, 140)} Q{at(30, 92)} {at(64, 96)} Q{at(60, 130)} {at(30, 156)} Q{at(12, 162)} {at(0, 156)}Z", fin)
            p.mark(f"M{at(6, 144)} L{at(54, 104)} M{at(8, 150)} L{at(46, 126)}", dark(fin, 0.35), 2)
        return paint

    def tail(p):
        solid(p, "M62 152 Q38 118 16 122 Q30 146 22 152 Q32 160 16 186 Q42 184 62 160Z", fin)

    def body(p):
        solid(p, "M54 154 Q66 112 116 114 Q160 118 168 152 Q158 188 114 192 Q68 190 54 154Z", colour)
        p.path("M78 170 Q112 154 160 164 Q148 186 114 189 Q90 188 78 170Z", fill=light(colour, 0.5))
        for x, y in ((80, 146), (92, 134), (90, 158)):
            p.mark(f"M{x} {y} Q{x + 7} {y + 5} {x} {y + 10}", dark(colour, 0.4), 2.4)
        p.mark("M152 166 Q158 170 164 164", LINE, 2.4)
    return floater(size, {"far_wing": ((114, 148), (110, 86, 184, 168), wing(1)), "tail": ((60, 154), (10, 114, 68, 192), tail),
                          "body": (None, (48, 108, 174, 198), body), "near_wing": ((88, 148), (14, 86, 92, 168), wing(-1))},
                   (((118, 142), (146, 141)), lambda p, x, y: eye(p, x, y, "#3f93cf"), 1), 18, (116, 150, 0.72))


def kite(size, colour, trim):
    def tail(p):
        p.mark("M100 196 Q82 212 96 226 Q108 236 100 242", "#6b5330", 2.6)
        for x, y in ((90, 210), (98, 230)):
            p.solid(f"M{x} {y} L{x - 14} {y - 7} V{y + 7}Z M{x} {y} L{x + 14} {y - 7} V{y + 7}Z", trim, 2)

    def body(p):
        solid(p, "M100 74 L160 134 L100 200 L40 134Z", colour)
        p.path("M100 74 L160 134 H100Z", fill=trim, opacity=0.9).path("M100 200 L40 134 H100Z", fill=trim, opacity=0.9)
        p.mark("M100 74 V200 M40 134 H160", "#6b5330", 3.4)
        p.mark("M92 158 Q101 166 110 158", LINE, 3)
        for x in (76, 126):
            p.circle(x, 152, 6, fill=RED, opacity=0.5)

    def ribbon(side):
        x = 100 + side * 58
        return lambda p: solid(p, f"M{x} 130 L{x + side * 26} 122 L{x + side * 20} 134 L{x + side * 28} 146 L{x} 140Z", trim)
    return floater(size, {"tail": ((100, 198), (70, 192, 130, 246), tail), "far_wing": ((158, 135), (152, 114, 190, 152), ribbon(1)),
                          "near_wing": ((42, 135), (10, 114, 48, 152), ribbon(-1)), "body": (None, (34, 68, 166, 206), body)},
                   (((86, 136), (116, 135)), lambda p, x, y: eye(p, x, y, "#7a4a2a"), 1), 24, (100, 138, 0.72))


def lamp_sprite(size, frame, flame):
    def body(p):
        p.circle(100, 150, 62, fill=p.glow(100, 150, 62, ("#ffd36a", 0.75), ("#ffb03a", 0)))
        solid(p, "M100 68 Q124 88 116 106 Q108 98 104 104 Q88 104 86 92 Q92 88 100 68Z", flame)
        solid(p, "M66 116 Q100 96 134 116 L128 126 H72Z", frame)
        solid(p, "M68 124 H132 Q146 152 130 182 H70 Q54 152 68 124Z", "#ffdf9a")
        p.mark("M92 164 Q101 172 110 164", LINE, 3)
        for x in (78, 124):
            p.ellipse(x, 160, 6, 3.6, fill="#ef6f5e", opacity=0.5)
        solid(p, "M68 180 H132 L124 194 H76Z", frame)

    def tassel(p):
        p.stick("M100 192 V204", RED, 4)
        solid(p, "M93 202 H107 L110 226 H90Z", RED)

    def arm(x, side):
        return lambda p: p.stick(f"M{x} 152 Q{x + side * 16} 146 {x + side * 20} 160", frame, 6)
    return floater(size, {"tail": ((100, 194), (84, 186, 116, 232), tassel), "far_wing": ((136, 152), (128, 138, 168, 172), arm(136, 1)),
                          "near_wing": ((64, 152), (32, 138, 72, 172), arm(64, -1)), "body": (None, (36, 62, 164, 214), body)},
                   (((86, 146), (116, 145)), lambda p, x, y: eye(p, x, y, "#c4631e"), 1), 18, (100, 138, 0.76))
