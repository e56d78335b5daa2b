"""Everybody who walks on two legs: the body, what it wears and holds, and how it moves."""
from figure import Figure
from icon import *  # noqa: F403
from svg import dark, light

BONES = {  # bone: its parent, and the place of its joint
    "hip": (None, 0, -47), "leg_b": ("hip", 9, -46), "leg_f": ("hip", -8, -46), "skirt": ("hip", 0, -50), "body": ("hip", 0, -50),
    "cloak": ("body", -3, -90), "arm_b": ("body", 14, -85), "fore_b": ("arm_b", 14, -68), "item": ("fore_b", 14, -50),
    "head": ("body", 2, -93), "hair": ("head", -14, -136), "eyes": ("head", 13, -119),
    "arm_f": ("body", -13, -85), "fore_f": ("arm_f", -14, -68), "weapon": ("fore_f", -14, -50)}


# ---- Movement: clips that are added to the stance

def wave(length, *values):
    """Returns the values at equal distances of time, back to the first at the end."""
    values = (*values, values[0])
    return [[round(length * index / (len(values) - 1), 3), value] for index, value in enumerate(values)]


def still(value):
    return [[0, value]]


def breath(length, deep=1.0):
    return {"body.scaleY": wave(length, 1, 1 - 0.018 * deep), "head.y": wave(length, 0, -1.1 * deep), "arm_f.rotation": wave(length, 0, 2.5 * deep),
            "arm_b.rotation": wave(length, 0, -2.5 * deep), "hair.rotation": wave(length, -1.5, 2.5), "cloak.rotation": wave(length, -1, 2),
            "skirt.scaleX": wave(length, 1, 1.015), "wings.rotation": wave(length / 3, -7, 9) + wave(length, 0, 0)[2:]}


BLINK = [[0, 1], [2.05, 1], [2.12, 0.12], [2.2, 1], [2.4, 1]]
READY = {"hip.y": -3, "body.rotation": -5, "leg_f.rotation": -17, "leg_b.rotation": 15, "arm_f.rotation": 8, "fore_f.rotation": 14,
         "arm_b.rotation": 14, "fore_b.rotation": 34, "head.rotation": 4}
RUN = 0.62
CARRYING = {"weapon": ("body", "arm_f", "fore_f"), "item": ("body", "arm_b", "fore_b")}


def brief(number):
    return round(number, 2)


def value_at(keys, time):
    for (t0, v0), (t1, v1) in zip(keys, keys[1:]):
        if t0 <= time <= t1:
            return v0 + (v1 - v0) * (time - t0) / ((t1 - t0) or 1)
    return keys[0][1] if time < keys[0][0] else keys[-1][1]


def aimed(clip, thing, held, wanted):
    """Turns what a hand holds so that it points where it is wanted, whatever the arm does: [[time, degrees], ...]."""
    tracks = [clip[f"{bone}.rotation"] for bone in CARRYING[thing] if f"{bone}.rotation" in clip]
    times = sorted({time for track in (*tracks, wanted) for time, _ in track})
    clip[f"{thing}.rotation"] = [[time, brief(value_at(wanted, time) - held - sum(value_at(track, time) for track in tracks))] for time in times]


def ready():
    clip = {"length": 1.3, **breath(1.3, 1.5)}
    for track, value in READY.items():
        clip[track] = [[time, brief(value + more)] for time, more in clip.get(track, wave(1.3, 0, -0.8 if track == "hip.y" else 0))]
    return clip


def clips(hold, carry, style):
    """hold, carry: how the things in the near and the far hand stand."""
    made = {
        "idle_nat": {"length": 2.4, **breath(2.4), "eyes.scaleY": BLINK, "head.rotation": wave(2.4, 0, 1.6)},
        "idle_atk": ready(),
        "run": {"length": RUN, "hip.y": wave(RUN, -1, 4, -1, 4), "leg_f.rotation": wave(RUN, 38, -38), "leg_b.rotation": wave(RUN, -38, 38),
                "body.rotation": wave(RUN, -7, -8), "arm_f.rotation": wave(RUN, -18, 18), "arm_b.rotation": wave(RUN, 18, -18),
                "head.rotation": wave(RUN, 5, 3, 5, 3), "hair.rotation": wave(RUN, -16, -9, -16, -9),
                "cloak.rotation": wave(RUN, -22, -13, -22, -13), "skirt.rotation": wave(RUN, -5, 0, -5, 0), "skirt.scaleX": wave(RUN, 1.1, 0.96, 1.1, 0.96)},
        "born": {"length": 3, "root.scaleX": [[0, 0.3], [0.25, 0.9], [0.4, 1]], "root.scaleY": [[0, 0.1], [0.25, 1.15], [0.4, 0.97], [0.5, 1]],
                 "arm_b.rotation": [[0, 60], [0.5, 0]], "hair.rotation": [[0, 25], [0.6, 0]]},
        "hit": {"length": 0.5, "hip.x": [[0, 0], [0.08, -9], [0.5, 0]], "body.rotation": [[0, 0], [0.08, 15], [0.5, 0]],
                "head.rotation": [[0, 0], [0.1, 14], [0.5, 0]], "arm_b.rotation": [[0, 0], [0.1, 50], [0.5, 0]], "eyes.scaleY": [[0, 0.3], [0.4, 0.3], [0.5, 1]]},
        "cast": {"length": 1, "body.rotation": [[0, 0], [0.3, 6], [0.5, -8], [1, 0]], "arm_b.rotation": [[0, 0], [0.3, 70], [0.8, 65], [1, 0]],
                 "hip.y": [[0, 0], [0.35, 6], [0.8, 4], [1, 0]], "hair.rotation": [[0, 0], [0.4, -14], [1, 0]], "cloak.rotation": [[0, 0], [0.4, -20], [1, 0]]},
        "win": {"length": 0.8, "hip.y": wave(0.8, 0, 9), "arm_b.rotation": wave(0.8, 80, 95), "head.rotation": wave(0.8, 6, 10), "hair.rotation": wave(0.8, 8, -10)},
        "attack": {"length": 0.7, "hip.x": [[0, 0], [0.18, -6], [0.3, 14], [0.45, 14], [0.7, 0]], "body.rotation": [[0, -4], [0.18, 12], [0.3, -20], [0.45, -18], [0.7, -4]],
                   "arm_f.rotation": [[0, 8], [0.18, 95], [0.3, 20], [0.45, 25], [0.7, 8]], "leg_f.rotation": [[0, -12], [0.3, -28], [0.45, -28], [0.7, -12]],
                   "leg_b.rotation": [[0, 12], [0.3, 28], [0.45, 28], [0.7, 12]], "hair.rotation": [[0, 0], [0.3, 18], [0.7, 0]],
                   "cloak.rotation": [[0, 0], [0.3, -22], [0.7, 0]]},
    }
    if style != "strike":
        made["attack"] = dict(made["cast"])
    guard = hold if abs(hold) > 38 else -54  # a long thing is held across the body, below the chin
    for name, clip in made.items():
        aimed(clip, "weapon", hold, {"attack": [[0, guard], [0.18, 30], [0.3, -98], [0.45, -94], [0.7, guard]], "idle_atk": still(guard)}.get(name, still(hold)))
        aimed(clip, "item", carry, still(carry))
    return made


ATTACKS = {
    "strike": {"hip": {"x": 12, "y": -7}, "body": -19, "head": 10, "leg_f": -36, "leg_b": 36, "arm_f": 62, "fore_f": 12, "arm_b": -40, "fore_b": -10,
               "hair": -24, "cloak": -34, "skirt": {"rotation": -3, "scaleX": 1.22}},
    "shoot": {"hip": {"y": -4}, "body": 4, "head": -2, "leg_f": -24, "leg_b": 24, "arm_b": 46, "fore_b": -8, "arm_f": 62, "fore_f": -20, "hair": 12, "cloak": -12,
              "skirt": {"scaleX": 1.15}},
    "cast": {"hip": {"x": 6, "y": -2}, "body": -13, "head": 9, "leg_f": -26, "leg_b": 26, "arm_f": -20, "arm_b": 62, "fore_b": -6, "hair": -24, "cloak": -30,
             "skirt": {"scaleX": 1.16}},
}
SKILLS = {
    "strike": {"hip": {"x": -4, "y": 13}, "body": 6, "head": -4, "leg_f": 26, "leg_b": 10, "arm_f": -112, "fore_f": -34, "arm_b": 44, "fore_b": 12,
               "hair": 14, "cloak": -26, "skirt": {"scaleX": 1.15}},
    "shoot": {"hip": {"x": -4, "y": 14}, "body": 14, "head": 2, "leg_f": 30, "leg_b": 6, "arm_b": 62, "fore_b": -8, "arm_f": 66, "fore_f": -20,
              "hair": 16, "cloak": -24, "skirt": {"scaleX": 1.15}},
    "cast": {"hip": {"y": 15}, "body": 7, "head": 8, "leg_f": 18, "leg_b": 6, "arm_f": -64, "fore_f": -20, "arm_b": 98, "fore_b": -10,
             "hair": 18, "cloak": -30, "skirt": {"scaleX": 1.2}},
}
SHARED = {
    "cast": {"hip": {"y": 2}, "body": -4, "head": 6, "leg_f": -14, "leg_b": 18, "arm_f": -14, "arm_b": 78, "fore_b": 4, "hair": -22, "cloak": -28, "skirt": {"scaleX": 1.1}},
    "hit": {"hip": {"x": -8, "y": -5}, "body": 17, "head": 14, "leg_f": 10, "leg_b": 30, "arm_f": 10, "arm_b": 50, "fore_b": 20, "hair": -12, "cloak": 10,
            "eyes": {"scaleY": 0.25}},
    "dodge": {"hip": {"x": -12, "y": -9}, "body": 14, "head": -8, "leg_f": -32, "leg_b": 26, "arm_f": -20, "arm_b": 30, "fore_b": 20, "hair": 20, "cloak": 24,
              "skirt": {"scaleX": 1.15}},
    "103": {"hip": {"x": -6, "y": -30}, "body": -6, "head": -3, "leg_f": 76, "leg_b": 62, "arm_f": 18, "arm_b": 6, "skirt": {"rotation": 14, "scaleX": 1.16, "scaleY": 0.62}},  # sits by the fire
}


def poses(hold, carry, style):
    """Returns the still pictures of a fight's close view."""
    made = {name: dict(pose) for name, pose in {"attack": ATTACKS[style], "skill": SKILLS[style], **SHARED}.items()}
    for name, pose in made.items():
        turn = {thing: sum(pose.get(bone, 0) for bone in bones) for thing, bones in CARRYING.items()}
        pose["weapon"] = {"attack": -90, "skill": 58, "hit": hold + 14}.get(name, hold) - hold - turn["weapon"]
        pose["item"] = (carry + 10 if name == "hit" else carry) - carry - turn["item"]
    return made


# ---- Heads


def skull(p, skin, shape="round"):
    if shape == "square":
        p.solid("M-26 -126 Q-28 -156 4 -156 Q35 -156 34 -126 Q34 -106 26 -100 Q16 -94 2 -95 Q-23 -98 -26 -126Z", skin, 2.6)
    else:
        p.solid("M-27 -128 Q-28 -156 4 -156 Q35 -156 34 -126 Q33 -110 22 -101 Q12 -94 2 -96 Q-23 -101 -27 -128Z", skin, 2.6)
    p.ellipse(-4, -109, 5.5, 3.2, fill="#e8604c", opacity=0.28).ellipse(28, -109, 4, 3.2, fill="#e8604c", opacity=0.28)


def eyes(p, colour, mood="calm", glow=None):
    """Draws the near and the far eye, with their brows."""
    ink = "#2a2126"
    for x, wide in ((4, 4.6), (23, 3.7)):
        if glow:
            p.circle(x, -118, 9, fill=p.glow(x, -118, 9, (glow, 0.9), (glow, 0)))
            p.ellipse(x, -118, wide - 0.6, 4 if mood == "stern" else 5, fill=light(glow, 0.6))
            continue
        if mood in ("smile", "asleep"):
            bend = -7 if mood == "smile" else 5
            p.path(f"M{x - wide - 1} -117 Q{x} {-117 + bend} {x + wide + 1} -117", stroke=ink, pen=2.8)
            continue
        p.ellipse(x, -118, wide, 6.6, fill=p.down(dark(colour, 0.55), colour, light(colour, 0.35), top=-125, bottom=-111), stroke=ink, pen=1.4)
        p.circle(x + 1.4, -121, 1.9, fill=WHITE).circle(x - 1.5, -115, 0.9, fill=WHITE, opacity=0.8)
        lid = {"stern": (-123, -126.5), "sad": (-126, -124), "girl": (-125, -127)}.get(mood, (-125, -126))
        p.path(f"M{x - wide - 1.6} {lid[0] + 2} Q{x - 1} {lid[1] - 1.5} {x + wide + 1.2} {lid[0] + (2.4 if mood == 'stern' else 1)}", stroke=ink, pen=2.6)
        if mood == "girl":
            p.line((x - wide - 1, -123), (x - wide - 4, -126), stroke=ink, pen=1.7)


def brows(p, colour, mood="calm"):
    near, far = {"stern": ((-131, -128), (-127.5, -131)), "sad": ((-129, -132), (-132, -129))}.get(mood, ((-130, -131), (-131, -130)))
    p.line((-2, near[0]), (9, near[1]), stroke=dark(colour, 0.35), pen=2.6).line((19, far[0]), (27, far[1]), stroke=dark(colour, 0.35), pen=2.4)


def mouth(p, mood="calm"):
    shape = {"stern": "M10 -104 Q15 -106 20 -104", "smile": "M8 -107 Q15 -99 21 -107", "grin": "M7 -108 Q15 -96 22 -108Z", "sad": "M10 -102 Q15 -106 19 -103",
             "asleep": "M12 -104 H18"}.get(mood, "M10 -105 Q15 -102 20 -105")
    p.path(shape, fill="#8f3a33" if mood == "grin" else "none", stroke="#6b3a2e", pen=1.8)
    p.path("M17 -113 L19 -111 L17 -110", stroke="#a86a4c", pen=1.4)


CAP = "M-25 -106 Q-38 -122 -31 -143 Q-20 -165 7 -164 Q37 -162 39 -131 Q38 -122 34 -117 "
FRINGES = {
    "short": CAP + "Q33 -131 27 -140 Q20 -131 10 -137 Q4 -129 -6 -135 Q-11 -124 -16 -117 Q-20 -114 -25 -106Z",
    "parted": CAP + "Q33 -136 18 -147 Q4 -136 -10 -131 Q-15 -120 -17 -108 Q-21 -104 -25 -106Z",
    "swept": CAP + "Q34 -134 30 -141 Q14 -128 -9 -134 Q-13 -122 -17 -115 Q-20 -111 -25 -106Z",
    "bangs": CAP + "Q33 -126 31 -129 Q24 -127 20 -130 Q13 -126 8 -130 Q0 -126 -6 -129 Q-12 -122 -15 -103 Q-21 -100 -25 -106Z",
    "wild": "M-27 -104 L-34 -116 L-42 -120 L-35 -130 L-42 -141 L-31 -144 L-30 -158 L-17 -157 L-10 -170 L2 -161 L16 -169 L20 -158 L35 -158 L34 -145 L44 -137 L37 -130 L36 -117 "
            "L30 -134 L24 -128 L18 -138 L10 -128 L3 -137 L-6 -126 L-11 -133 L-15 -114Z",
    "back": CAP + "Q34 -134 24 -147 Q8 -152 -8 -146 Q-17 -138 -17 -116 Q-20 -110 -25 -106Z",
    "sides": "M-25 -106 Q-37 -118 -32 -137 Q-26 -146 -20 -140 Q-14 -128 -17 -112Z M33 -116 Q39 -128 34 -140 Q30 -138 31 -126Z",
}


def fringe(p, style, colour):
    if style in FRINGES:
        p.solid(FRINGES[style], colour, 2.6)
        if style != "sides":
            p.path("M-17 -148 Q-4 -158 14 -156", stroke=light(colour, 0.45), pen=3.4, opacity=0.55)


def long_hair(p, style, colour):
    """Draws the hair behind the head and the back."""
    if style == "long":
        p.solid("M-28 -142 Q-44 -110 -36 -66 Q-30 -56 -22 -60 Q-14 -54 -6 -62 L8 -66 L10 -130Z", colour, 2.6)
        p.path("M-30 -120 Q-34 -90 -28 -68 M-20 -110 Q-24 -84 -18 -66", stroke=dark(colour, 0.35), pen=1.6)
    elif style == "tail":
        p.solid("M-22 -148 Q-46 -150 -50 -122 Q-52 -96 -40 -78 Q-38 -98 -34 -112 Q-30 -126 -18 -132Z", colour, 2.6)
        p.solid("M-28 -152 L-18 -146 L-22 -134 L-32 -140Z", RED, 2)
    elif style == "bob":
        p.solid("M-27 -146 Q-44 -122 -34 -98 Q-20 -90 -4 -94 L30 -98 Q40 -110 37 -130Z", colour, 2.6)
    elif style == "braid":
        for index in range(5):
            p.ball(-33 - index * 1.6, -106 + index * 11, 7.6 - index * 0.8, colour, 2.2)
        p.block(-43, -58, 8, 5, RED, 2, 1.8)


def top_hair(p, style, colour):
    """Draws the hair that stands above the head, behind the fringe."""
    if style == "knot":
        p.ball(-2, -168, 11, colour, 2.6)
        p.line((-18, -171), (15, -164), stroke=GOLD, pen=3.4)
    elif style == "buns":
        for x in (-22, 28):
            p.ball(x, -159, 11.5, colour, 2.6)
            p.path(f"M{x - 9} -151 Q{x} -147 {x + 9} -152", stroke=RED, pen=3.6)
    elif style == "crown":
        p.ball(-4, -166, 13, colour, 2.6)
        p.solid("M-16 -162 L-18 -174 L-9 -169 L-4 -179 L2 -169 L11 -173 L8 -161Z", GOLD, 2.2)


def beard(p, style, colour):
    if style == "full":
        p.solid("M-16 -114 Q-14 -106 4 -108 Q12 -112 18 -110 Q28 -111 33 -116 Q36 -98 24 -86 Q14 -74 6 -84 Q-14 -92 -16 -114Z", colour, 2.4)
        p.path("M8 -103 Q15 -99 21 -103", stroke="#6b3a2e", pen=2)
    elif style == "long":
        p.solid("M6 -103 Q15 -97 24 -103 Q26 -82 16 -62 Q4 -82 6 -103Z", colour, 2.2)
        p.solid("M14 -108 Q4 -110 -1 -100 Q9 -100 15 -106 Q22 -100 29 -101 Q25 -110 16 -108Z", colour, 1.8)
    elif style == "moustache":
        p.solid("M15 -109 Q4 -111 -2 -101 Q10 -101 15 -106 Q22 -101 31 -102 Q26 -111 15 -109Z", colour, 1.8)
    elif style == "stubble":
        p.path("M-10 -104 Q6 -92 24 -100 Q28 -104 30 -110 Q24 -107 20 -109 Q10 -112 6 -107 Q-2 -106 -10 -104Z", fill=colour, opacity=0.35)


def hat(p, style, colour, trim=GOLD):
    if style == "helmet":
        p.solid("M-33 -126 Q-36 -166 4 -168 Q42 -166 40 -128 L33 -134 Q18 -142 -6 -137 L-14 -112 Q-26 -104 -33 -112Z", colour, 2.8)
        p.solid("M-34 -134 Q4 -148 40 -134 L39 -127 Q4 -141 -34 -126Z", trim, 2.2)
        p.solid("M0 -168 Q-4 -180 4 -186 Q10 -178 8 -168Z", trim, 2.2)
        p.path("M4 -184 Q-20 -192 -34 -170 Q-22 -178 -14 -170 Q-8 -180 2 -174Z", fill=p.tone(RED), stroke=edge_of(RED), pen=2.2)
    elif style == "hood":
        p.solid("M-29 -94 Q-46 -122 -36 -150 Q-22 -176 8 -172 Q42 -170 42 -134 Q42 -118 36 -106 Q38 -132 28 -142 Q10 -150 -6 -142 Q-18 -130 -12 -104 Q-18 -94 -29 -94Z", colour, 2.8)
        p.path("M-28 -144 Q-16 -164 8 -164", stroke=light(colour, 0.4), pen=3, opacity=0.5)
    elif style == "straw":
        p.solid("M-48 -136 Q-20 -152 4 -180 Q28 -154 56 -138 Q26 -126 4 -127 Q-24 -126 -48 -136Z", colour, 2.8)
        p.path("M4 -178 L-26 -135 M4 -178 L-6 -130 M4 -178 L18 -130 M4 -178 L38 -136 M-30 -142 Q4 -132 38 -143 M-16 -153 Q4 -146 24 -154", stroke=dark(colour, 0.4), pen=1.5)
    elif style == "scarf":
        p.solid("M-31 -130 Q-34 -166 5 -167 Q40 -165 39 -132 Q22 -146 4 -144 Q-18 -143 -31 -130Z", colour, 2.6)
        p.solid("M-29 -136 L-48 -142 L-44 -128 L-52 -118 L-32 -124Z", colour, 2.2)
    elif style == "official":
        p.solid("M-26 -140 Q-26 -174 4 -174 Q34 -174 34 -140 Q4 -150 -26 -140Z", colour, 2.6)
        p.solid("M-30 -140 Q4 -154 38 -140 L38 -132 Q4 -146 -30 -132Z", dark(colour, 0.2), 2.2)
        p.solid("M-28 -143 L-58 -148 Q-62 -140 -56 -136 L-28 -136Z M36 -143 L60 -149 Q66 -141 60 -136 L36 -136Z", colour, 2.2)
        p.ball(7, -152, 4, trim, 1.8)
    elif style == "tall":
        p.solid("M-25 -140 L-20 -184 Q6 -194 30 -184 L34 -140 Q4 -150 -25 -140Z", colour, 2.6)
        p.solid("M-27 -142 Q4 -154 36 -142 L36 -134 Q4 -147 -28 -134Z", trim, 2.2)
    elif style == "band":
        p.solid("M-33 -134 Q4 -150 39 -134 L39 -127 Q4 -142 -33 -126Z", colour, 2.2)
        p.solid("M-31 -132 L-50 -124 L-44 -118 L-53 -108 L-32 -122Z", colour, 2)
    elif style == "cook":
        p.solid("M-25 -138 L-28 -152 Q-42 -166 -22 -176 Q-10 -190 8 -182 Q30 -190 36 -172 Q46 -158 34 -150 L33 -138 Q4 -148 -25 -138Z", colour, 2.6)
    elif style == "cap":
        p.solid("M-31 -132 Q-32 -166 4 -167 Q38 -166 38 -134 Q52 -132 55 -127 Q30 -132 4 -138 Q-16 -138 -31 -132Z", colour, 2.6)


# ---- Clothes

TORSO = "M-14 -92 Q0 -99 14 -92 Q20 -70 18 -45 Q0 -39 -18 -45 Q-20 -70 -14 -92Z"
SKIRTS = {"short": "M-18 -54 H18 Q23 -40 24 -31 Q0 -23 -25 -31 Q-23 -42 -18 -54Z",
          "knee": "M-18 -54 H18 Q26 -34 27 -20 Q0 -11 -28 -20 Q-26 -36 -18 -54Z",
          "long": "M-18 -54 H18 Q29 -30 31 -7 Q0 4 -32 -7 Q-29 -32 -18 -54Z"}


def leg(p, x, colour, boot, bare=False):
    p.solid(f"M{x - 8} -50 H{x + 8} L{x + 7} -12 H{x - 6}Z", colour, 2.4)
    p.solid(f"M{x - 8} -20 H{x + 8} L{x + 8} -8 Q{x + 17} -7 {x + 17} 0 H{x - 8}Z", boot, 2.4)
    p.line((x - 8, -3), (x + 16, -3), stroke=dark(boot, 0.45), pen=1.6)


def skirt(p, style, colour, trim):
    if style not in SKIRTS:
        return
    p.solid(SKIRTS[style], colour, 2.6)
    foot = {"short": -31, "knee": -20, "long": -7}[style]
    wide = {"short": 24, "knee": 27, "long": 31}[style]
    p.path(f"M{-wide} {foot - 5} Q0 {foot + 4} {wide - 1} {foot - 5}", stroke=trim, pen=3.2)
    p.path(f"M4 -52 Q10 {(foot - 52) / 2:.0f} 9 {foot + 2} M-9 -50 Q-13 {(foot - 50) / 2:.0f} -14 {foot + 1}", stroke=dark(colour, 0.4), pen=1.7)


def shirt(p, style, colour, trim, sash):
    p.solid(TORSO, colour, 2.6)
    if style == "robe":
        p.path("M-9 -95 Q2 -82 12 -60 M15 -93 Q12 -84 3 -76", stroke=trim, pen=5).path("M-9 -95 Q2 -82 12 -60", stroke=dark(trim, 0.4), pen=1.2)
    elif style == "armour":
        p.solid("M-15 -90 Q0 -98 15 -90 Q20 -76 18 -62 Q0 -54 -18 -62 Q-20 -76 -15 -90Z", trim, 2.4)
        p.path("M-16 -80 Q0 -72 17 -80 M-18 -70 Q0 -62 18 -70", stroke=dark(trim, 0.45), pen=1.8)
        p.ball(3, -80, 5, GOLD, 1.8)
    elif style == "vest":
        p.solid("M-14 -92 Q-8 -96 -4 -95 Q2 -72 -2 -44 Q-12 -42 -18 -45 Q-20 -70 -14 -92Z M14 -92 Q12 -94 9 -95 Q12 -72 10 -43 L18 -45 Q20 -70 14 -92Z", trim, 2.2)
    elif style == "apron":
        p.solid("M-8 -88 Q2 -84 13 -88 L16 -50 L18 -42 H-15 L-13 -50Z", trim, 2.2)
        p.path("M-8 -88 L-12 -95 M13 -88 L14 -94", stroke=trim, pen=3)
    elif style == "ribs":
        for y in (-84, -75, -66):
            p.path(f"M-12 {y} Q2 {y + 6} 14 {y}", stroke=trim, pen=3.4)
        p.line((2, -92), (2, -56), stroke=trim, pen=3.6)
    if sash:
        p.solid("M-19 -60 Q0 -53 19 -60 L19 -51 Q0 -44 -19 -51Z", sash, 2.2)
        p.solid("M6 -52 L12 -53 L15 -33 L7 -34Z", sash, 2)


def arm(p, x, colour, style):
    if style == "plate":
        p.solid(f"M{x - 6} -88 Q{x} -92 {x + 7} -87 L{x + 6} -66 H{x - 6}Z", colour[1], 2.4)
        p.solid(f"M{x - 10} -82 Q{x - 8} -96 {x + 3} -95 Q{x + 13} -92 {x + 11} -79 Q{x} -73 {x - 10} -82Z", colour[0], 2.4)
    else:
        p.solid(f"M{x - 7} -86 Q{x - 4} -93 {x + 3} -92 Q{x + 8} -90 {x + 7} -84 L{x + 7} -65 H{x - 7}Z", colour[0], 2.4)


def forearm(p, x, colour, style, skin):
    p.ball(x, -50, 6.2, skin, 2.2)
    if style == "wide":
        p.solid(f"M{x - 7} -71 Q{x} -75 {x + 7} -71 L{x + 13} -52 Q{x} -46 {x - 13} -52Z", colour[0], 2.4)
        p.path(f"M{x - 12} -54 Q{x} -48.5 {x + 12} -54", stroke=colour[1], pen=3)
    elif style == "bare":
        p.solid(f"M{x - 6} -71 Q{x} -75 {x + 6} -71 L{x + 5} -53 H{x - 5}Z", skin, 2.4)
    else:
        p.solid(f"M{x - 7} -71 Q{x} -75 {x + 7} -71 L{x + 6} -54 H{x - 6}Z", colour[0], 2.4)
        p.solid(f"M{x - 7} -62 H{x + 7} V-54 H{x - 7}Z", colour[1], 2)


def cloak(p, colour, trim):
    p.solid("M-14 -94 Q0 -99 13 -93 L6 -60 Q-2 -30 -10 -16 Q-30 -10 -44 -22 Q-30 -52 -14 -94Z", colour, 2.6)
    p.path("M-43 -24 Q-28 -13 -11 -18", stroke=trim, pen=3.2).path("M-12 -80 Q-20 -50 -30 -20", stroke=dark(colour, 0.4), pen=1.7)


def person(size=1.0, style="strike", stance=None, hold=0, carry=0, skin="#f6cfa8", hair="#3a2c2c", cut="short", back=None, top=None, beard_style=None,
           eye="#5b3a26", mood="calm", glow=None, lips=None, hat_style=None, hat_colour=IRON, cloth="#46698a", trim=GOLD, sash=RED, shirt_style="robe", skirt_style="knee",
           trousers="#3c4652", boots="#4a3428", sleeve="tight", sleeves=None, cape=None, weapon=None, item=None, extra=None, build=1.0, face=True, shape="round", legs=True):
    """weapon and item are drawn upright through the hand, which is at 0, 0; hold and carry say how they lean."""
    arms = {"arm_f": -20, "fore_f": 26, "arm_b": 12, "fore_b": 26} | (stance or {})
    lean = arms["arm_f"] + arms["fore_f"], arms["arm_b"] + arms["fore_b"]
    figure = Figure(BONES, arms | {"weapon": hold - lean[0], "item": carry - lean[1]}, clips(hold, carry, style), poses(hold, carry, style), size)
    part = {name: figure.part(bone, name) for name, bone in (
        ("cloak", "cloak"), ("hair", "hair"), ("arm_b", "arm_b"), ("item", "item"), ("fore_b", "fore_b"), ("leg_b", "leg_b"), ("leg_f", "leg_f"),
        ("skirt", "skirt"), ("body", "body"), ("head", "head"), ("eyes", "eyes"), ("fringe", "head"), ("arm_f", "arm_f"), ("weapon", "weapon"), ("fore_f", "fore_f"))}
    if cape:
        cloak(part["cloak"], cape, trim)
    long_hair(part["hair"], back, hair)
    sleeves = sleeves or ((trim, cloth) if sleeve == "plate" else (cloth, trim))
    for side, x in (("b", 14), ("f", -14)):
        colours = tuple(dark(one, 0.16) for one in sleeves) if side == "b" else sleeves
        arm(part["arm_" + side], x, colours, sleeve)
        forearm(part["fore_" + side], x, colours, sleeve, skin)
    if legs:
        leg(part["leg_b"], 9, dark(trousers, 0.18), dark(boots, 0.15))
        leg(part["leg_f"], -8, trousers, boots)
    with part["skirt"].group(f"scale({build} 1)"):
        skirt(part["skirt"], skirt_style, cloth, trim)
    with part["body"].group(f"scale({build} 1)"):
        shirt(part["body"], shirt_style, cloth, trim, sash)
    if face:
        top_hair(part["head"], top, hair)
        skull(part["head"], skin, shape)
        mouth(part["head"], lips or mood)
        brows(part["head"], hair if hair != skin else INK, mood)
        eyes(part["eyes"], eye, mood, glow)
    fringe(part["fringe"], cut, hair)
    beard(part["fringe"], beard_style, hair)
    hat(part["fringe"], hat_style, hat_colour, trim)
    for name, thing, x in (("weapon", weapon, -14), ("item", item, 14)):
        if thing:
            with part[name].group(f"translate({x} -50)"):
                thing(part[name])
    if extra:
        extra(part)
    left, top, wide = figure.face
    above = min(max(top + 2 - min(part[name].frame()[1] for name in ("head", "fringe") if part[name].shapes), 0), 24)  # leaves room for a hat
    figure.face = left - above / 2, top - above, wide + above
    return figure
