"""What lives below the bell, and the small ones that follow the player home."""
import arms
from figure import Figure
from icon import *  # noqa: F403
from people import person, still, wave
from svg import dark, light

FIGURES, PHASES = {}, {}

# ---- Bones and movements of creatures that are not human

BODY = {"hip": (None, 0, -40), "head": ("hip", 20, -62), "eyes": ("head", 38, -80), "tail": ("hip", -28, -46), "wing_b": ("hip", 4, -62), "wing_f": ("hip", -4, -60),
        "fr": ("hip", 18, -30), "hr": ("hip", -14, -30), "fl": ("hip", 10, -28), "hl": ("hip", -22, -28), "jaw": ("head", 30, -66)}


def creature(flies=False, pace=0.56, beat=0.5):
    """Returns clips for legs and wings; those that a figure lacks are left out of its clips."""
    high = 7 if flies else 0
    flap = {"wing_f.rotation": wave(beat, -18, 34), "wing_b.rotation": wave(beat, -18, 34)}
    blink = [[0, 1], [1.7, 1], [1.78, 0.1], [1.86, 1], [2, 1]]
    idle = {"length": 2, "hip.y": wave(2, 0, high), "head.rotation": wave(2, -1.5, 3), "tail.rotation": wave(2, -8, 12, -8, 12), "hip.scaleY": wave(2, 1, 0.975), "eyes.scaleY": blink}
    if flies:
        idle |= {track: [[round(turn * beat + time, 3), value] for turn in range(round(2 / beat)) for time, value in keys] for track, keys in flap.items()}
    run = {"length": pace, "hip.y": wave(pace, 0, 7), "hip.rotation": wave(pace, 5, -6), "head.rotation": wave(pace, -4, 5), "tail.rotation": wave(pace, 14, -6),
           "fr.rotation": wave(pace, 36, -32), "fl.rotation": wave(pace, 24, -40), "hr.rotation": wave(pace, -34, 36), "hl.rotation": wave(pace, -24, 42),
           "wing_f.rotation": wave(pace, -20, 36), "wing_b.rotation": wave(pace, -20, 36)}
    jump = {"length": 0.7, "hip.x": [[0, 0], [0.2, -9], [0.34, 24], [0.7, 0]], "hip.y": [[0, 0], [0.34, 10], [0.7, 0]], "hip.rotation": [[0, 0], [0.2, 9], [0.34, -15], [0.7, 0]],
            "jaw.rotation": [[0, 0], [0.3, -24], [0.7, 0]], "wing_f.rotation": [[0, 0], [0.2, 50], [0.36, -30], [0.7, 0]], "wing_b.rotation": [[0, 0], [0.2, 50], [0.36, -30], [0.7, 0]]}
    return {"idle_nat": idle, "run": run, "attack": jump, "cast": jump,
            "idle_atk": {**idle, "hip.y": wave(2, 0, high - 2, 0, high - 2), "head.rotation": wave(2, -5, 3, -5, 3), "fr.rotation": still(14), "hl.rotation": still(-12)},
            "born": {"length": 3, "root.scaleX": [[0, 0.3], [0.25, 0.9], [0.4, 1]], "root.scaleY": [[0, 0.1], [0.25, 1.15], [0.4, 0.97], [0.5, 1]]},
            "hit": {"length": 0.5, "hip.x": [[0, 0], [0.08, -10], [0.5, 0]], "hip.rotation": [[0, 0], [0.08, 12], [0.5, 0]]},
            "play": {"length": 0.75, "hip.y": wave(0.75, 0, 22), "hip.rotation": wave(0.75, 4, -9, 10), "tail.rotation": wave(0.75, -20, 24, -20, 24), "fr.rotation": wave(0.75, 0, 40),
                     "hl.rotation": wave(0.75, 0, -36), "wing_f.rotation": wave(0.375, -20, 40), "wing_b.rotation": wave(0.375, -20, 40)},
            "look": {**idle, "head.rotation": wave(2, 0, 14, 14, -9, -9), "head.x": wave(2, 0, 2, 2, -3, -3)}}


POSES = {"attack": {"hip": {"x": 18, "y": 9, "rotation": -15}, "head": 9, "jaw": -24, "fr": 52, "fl": 34, "hr": -40, "hl": -52, "tail": 16, "wing_f": 46, "wing_b": 46},
         "skill": {"hip": {"x": -2, "y": 4, "rotation": 17}, "head": 9, "jaw": -20, "fr": 46, "fl": 28, "hr": -12, "hl": -18, "tail": -22, "wing_f": 62, "wing_b": 62},
         "cast": {"hip": {"y": 6, "rotation": 7}, "head": 14, "jaw": -16, "fr": 12, "tail": -18, "wing_f": 56, "wing_b": 56},
         "hit": {"hip": {"x": -10, "rotation": 13}, "head": 16, "fr": 24, "hl": 14, "tail": -20, "eyes": {"scaleY": 0.25}, "wing_f": -26, "wing_b": -26},
         "dodge": {"hip": {"x": -14, "y": 6, "rotation": 10}, "head": -10, "fr": 30, "fl": 14, "hr": 22, "hl": 10, "tail": 14}}


def beast(bones=None, clips=None, size=1.0, height=130, face=(-7, -131, 82), bust=(-62, -138, 138), order=(), spread=False):
    """spread: the beast is seen from the front, so its second wing beats the other way round."""
    figure = Figure(BODY | (bones or {}), {}, clips or creature(), POSES, size)
    figure.poses = {name: {bone: -turn if spread and bone == "wing_b" else turn for bone, turn in pose.items() if bone in figure.bones} for name, pose in POSES.items()}
    if spread:
        figure.clips = {name: {track: [[time, -value] for time, value in keys] if track == "wing_b.rotation" else keys for track, keys in clip.items()}
                        for name, clip in figure.clips.items()}
    figure.height, figure.face, figure.bust = height, face, bust
    return figure, {name: figure.part(bone, name) for name, bone in ((one, one) if isinstance(one, str) else one for one in order)}


QUADRUPED = ("tail", "fr", "hr", "fl", "hl", "hip", "head", "eyes", ("more", "head"))


def paw(p, x, colour, wide=7, toes=None):
    p.solid(f"M{x - wide} -36 Q{x} -42 {x + wide} -36 L{x + wide - 1} -7 Q{x + wide + 5} -6 {x + wide + 4} 0 H{x - wide + 1} L{x - wide + 1} -10Z", colour, 2.4)
    p.line((x + 1, -2), (x + 1, -5), stroke=edge_of(colour), pen=1.5)
    if toes:
        p.path(f"M{x - wide + 2} -9 H{x + wide - 1} L{x + wide + 3} -3 H{x - wide + 2}Z", fill=toes, opacity=0.8)


def bright_eyes(p, places, colour="#4a3a30", glow=None):
    for x, y, wide in places:
        if glow:
            p.circle(x, y, wide * 2.4, fill=p.glow(x, y, wide * 2.4, (glow, 0.8), (glow, 0)))
            p.ellipse(x, y, wide, wide * 1.2, fill=light(glow, 0.5))
        else:
            p.ellipse(x, y, wide, wide * 1.35, fill=p.down(dark(colour, 0.5), colour, top=y - wide, bottom=y + wide * 1.3), stroke="#241c20", pen=1.4)
            p.circle(x + wide * 0.3, y - wide * 0.5, wide * 0.4, fill=WHITE)


def fox(colour="#f7f3ec", tip="#f0a860", inner="#f2b5a0", eye="#4f7ab5", glow=None, tails=1, size=1.0):
    figure, part = beast(size=size, order=QUADRUPED)
    for index in range(tails):
        with part["tail"].group(f"translate(-28 -46) rotate({index * 26 - (tails - 1) * 13}) translate(28 46)"):
            part["tail"].solid("M-26 -38 Q-54 -34 -66 -62 Q-74 -90 -54 -108 Q-52 -92 -42 -84 Q-24 -70 -22 -50Z", colour, 2.6)
            part["tail"].solid("M-54 -108 Q-74 -92 -68 -70 Q-60 -82 -54 -80 Q-50 -84 -46 -88 Q-52 -94 -54 -108Z", tip, 2.2)
    for name, x in (("fr", 19), ("hr", -13)):
        paw(part[name], x, dark(colour, 0.16), 6, dark(tip, 0.2))
    part["hip"].solid("M-33 -42 Q-35 -62 -8 -62 Q18 -66 28 -52 Q31 -32 16 -26 Q-8 -21 -26 -25 Q-34 -30 -33 -42Z", colour, 2.6)
    for name, x in (("fl", 11), ("hl", -21)):
        paw(part[name], x, colour, 6.5, tip)
    head = part["head"]
    for ear in ("M10 -92 Q4 -122 12 -128 Q26 -120 32 -102Z", "M38 -102 Q48 -122 56 -126 Q62 -112 56 -92Z"):
        head.solid(ear, colour, 2.6)
    head.path("M14 -98 Q11 -114 14 -120 Q22 -114 27 -103Z M44 -102 Q50 -115 54 -118 Q57 -109 53 -97Z", fill=inner)
    head.solid("M2 -74 Q-4 -82 4 -88 Q12 -106 34 -105 Q56 -104 60 -86 Q62 -78 68 -70 Q58 -54 40 -53 Q16 -52 10 -62 Q0 -62 2 -74Z", colour, 2.6)
    head.path("M34 -60 Q50 -54 64 -68 Q54 -74 44 -70 Q34 -70 34 -60Z", fill=light(colour, 0.5) if not glow else dark(colour, 0.3))
    head.ball(63, -71, 3.8, "#3a2c30", 1.2)
    head.path("M62 -67 Q58 -61 51 -63", stroke="#4a3436", pen=1.7)
    bright_eyes(part["eyes"], ((29, -80, 4.6), (51, -80, 3.8)), eye, glow)
    part["more"].ellipse(20, -68, 5, 3, fill="#ef7a66", opacity=0.0 if glow else 0.35)
    return figure


def lion(colour="#a9b3b5", mane="#6f8a94", size=1.0):
    figure, part = beast(size=size, order=QUADRUPED)
    for x, y, radius in ((-34, -56, 8), (-42, -66, 9), (-50, -78, 10), (-42, -90, 9), (-56, -92, 8)):
        part["tail"].ball(x, y, radius, mane, 2.4)
    for name, x in (("fr", 20), ("hr", -12)):
        paw(part[name], x, dark(colour, 0.18), 8)
    part["hip"].solid("M-34 -42 Q-36 -64 -8 -64 Q20 -68 30 -52 Q32 -30 16 -24 Q-8 -18 -28 -23 Q-36 -30 -34 -42Z", colour, 2.8)
    part["hip"].path("M-24 -50 Q-16 -56 -10 -48 Q-16 -42 -20 -47", stroke=dark(colour, 0.45), pen=2)
    for name, x in (("fl", 11), ("hl", -22)):
        paw(part[name], x, colour, 8.5)
    head = part["head"]
    for x, y, radius in ((2, -66, 10), (-4, -80, 11), (0, -96, 11), (12, -108, 11), (28, -113, 11), (44, -110, 10), (56, -101, 9), (8, -54, 9)):
        head.ball(x, y, radius, mane, 2.4)
        head.path(f"M{x - radius * .4} {y} q{radius * .4} {-radius * .5} {radius * .7} 0 q{-radius * .2} {radius * .4} {-radius * .45} {radius * .1}", stroke=dark(mane, 0.45), pen=1.6)
    head.solid("M10 -76 Q10 -103 34 -103 Q58 -103 62 -82 Q68 -72 62 -62 Q50 -50 34 -52 Q12 -54 10 -76Z", colour, 2.8)
    head.solid("M32 -64 Q34 -74 48 -74 Q62 -74 66 -66 Q64 -54 50 -53 Q34 -53 32 -64Z", light(colour, 0.25), 2.2)
    head.ball(53, -73, 5.4, mane, 2)
    head.path("M38 -61 Q48 -56 60 -61", stroke=edge_of(colour), pen=2)
    head.path("M42 -60 L44 -55 L47 -59Z M55 -59 L57 -55 L59 -60Z", fill=WHITE)
    part["more"].path("M20 -94 Q28 -99 35 -94 M46 -95 Q53 -99 59 -94", stroke=mane, pen=4)
    bright_eyes(part["eyes"], ((28, -84, 4.8), (52, -84, 4)), "#c78a2a")
    return figure


FLYER = ("tail", "wing_b", "hip", "head", "eyes", "wing_f", ("more", "head"))
AIR = {"hip": (None, 0, -70), "head": ("hip", 12, -82), "eyes": ("head", 22, -88), "wing_f": ("hip", -6, -80), "wing_b": ("hip", 6, -82), "tail": ("hip", -22, -70)}


def bat(colour="#5b4a6e", web="#8a5a7c", glow="#ffd24a", size=1.0):
    figure, part = beast(AIR, creature(True, beat=0.4), size=size, height=140, face=(-26, -134, 84), bust=(-64, -148, 134), spread=True, order=FLYER)
    for name, turn in (("wing_b", dark(web, 0.25)), ("wing_f", web)):
        part[name].solid("M-4 -84 Q-34 -118 -78 -112 Q-70 -100 -72 -86 Q-60 -90 -54 -74 Q-44 -80 -36 -64 Q-24 -70 -8 -62Z" if name == "wing_f" else
                         "M8 -84 Q34 -124 74 -118 Q68 -104 72 -92 Q60 -94 54 -80 Q44 -84 36 -68 Q24 -74 8 -66Z", turn, 2.6)
    part["wing_f"].path("M-8 -80 L-72 -86 M-8 -78 L-54 -74 M-8 -74 L-36 -64", stroke=edge_of(web), pen=1.8)
    part["hip"].ball(0, -66, 21, colour, 2.6)
    part["hip"].solid("M-8 -48 L-10 -38 L-5 -42 L-2 -37 L1 -46Z M8 -48 L7 -38 L11 -42 L14 -38 L16 -49Z", dark(colour, 0.2), 1.8)
    head = part["head"]
    head.solid("M-8 -92 Q-36 -122 -26 -140 Q-2 -136 8 -106Z M18 -106 Q34 -140 58 -138 Q62 -116 36 -92Z", colour, 2.6)
    head.path("M-6 -98 Q-26 -120 -20 -132 Q-4 -126 4 -106Z M24 -106 Q38 -130 52 -131 Q52 -114 34 -97Z", fill="#e29aa8")
    head.ball(14, -88, 24, colour, 2.6)
    head.path("M6 -76 Q18 -68 30 -77 Q20 -60 6 -76Z", fill="#7a2f3a", stroke=edge_of(colour), pen=1.6).path("M11 -74 L13 -68 L16 -73Z M22 -74 L24 -69 L27 -75Z", fill=WHITE)
    bright_eyes(part["eyes"], ((9, -92, 5), (28, -92, 4.2)), glow=glow)
    return figure


def bird(colour="#b5793a", trim="#5f9a8a", size=1.0):
    figure, part = beast(AIR, creature(True), size=size, height=130, face=(-22, -128, 76), bust=(-62, -142, 130), order=FLYER)
    part["tail"].solid("M-16 -78 L-66 -92 L-56 -78 L-70 -70 L-54 -64 L-60 -52 L-16 -58Z", trim, 2.4)
    feathers = "M4 -84 Q-20 -110 -62 -116 Q-58 -104 -64 -98 Q-52 -94 -54 -84 Q-42 -82 -42 -72 Q-26 -66 -2 -64Z"
    with part["wing_b"].group("translate(14 -3)"):
        part["wing_b"].solid(feathers, dark(trim, 0.25), 2.4)
    part["wing_f"].solid(feathers, trim, 2.6)
    part["wing_f"].path("M-6 -80 Q-30 -92 -54 -98 M-6 -74 Q-28 -82 -48 -84", stroke=dark(trim, 0.45), pen=2)
    part["wing_f"].ball(-2, -76, 4, GOLD, 1.8)
    part["hip"].solid("M-26 -68 Q-22 -92 4 -92 Q28 -90 28 -66 Q24 -44 0 -44 Q-20 -46 -26 -68Z", colour, 2.6)
    part["hip"].path("M2 -60 Q10 -54 18 -60 M-4 -54 Q4 -48 12 -52 M8 -68 Q16 -62 22 -68", stroke=dark(colour, 0.4), pen=2)
    part["hip"].path("M-2 -46 L-4 -34 L2 -34 M10 -46 L9 -34 L15 -34", stroke=edge_of(GOLD), pen=4.6).path("M-2 -46 L-4 -34 L2 -34 M10 -46 L9 -34 L15 -34", stroke=GOLD, pen=2)
    head = part["head"]
    head.solid("M8 -112 Q4 -128 -8 -128 Q-4 -120 -4 -112 Q-14 -116 -18 -110 Q-8 -106 -2 -100Z", trim, 2.2)
    head.ball(16, -94, 22, colour, 2.6)
    head.solid("M34 -100 L56 -90 L34 -82 Q30 -91 34 -100Z", GOLD, 2.4)
    head.line((34, -91), (50, -90), stroke=edge_of(GOLD), pen=1.6)
    bright_eyes(part["eyes"], ((20, -98, 5.2),), "#3a6a5a")
    return figure


def fish(colour="#3a4a66", fin="#6a86b0", size=1.0):
    figure, part = beast(AIR, creature(True, beat=1), size=size, height=125, face=(-26, -118, 80), bust=(-66, -138, 134), order=FLYER)
    part["tail"].solid("M-18 -70 Q-44 -76 -62 -104 Q-66 -84 -58 -72 Q-70 -58 -64 -38 Q-42 -52 -18 -64Z", fin, 2.4)
    part["tail"].path("M-24 -68 Q-44 -74 -56 -92 M-24 -66 Q-46 -62 -58 -48", stroke=dark(fin, 0.4), pen=1.8)
    part["wing_b"].solid("M4 -88 Q0 -116 -24 -124 Q-18 -106 -22 -88Z", dark(fin, 0.2), 2.4)
    part["hip"].solid("M-30 -68 Q-20 -98 14 -98 Q44 -94 48 -72 Q42 -48 12 -46 Q-16 -46 -30 -68Z", colour, 2.6)
    part["hip"].path("M-20 -68 Q-4 -50 14 -49 Q36 -50 45 -66 Q24 -60 -20 -68Z", fill=light(fin, 0.5), opacity=0.7)
    for x, y in ((-12, -76), (-2, -84), (-2, -70), (8, -77)):
        part["hip"].path(f"M{x - 4} {y - 4} Q{x + 4} {y} {x - 4} {y + 5}", stroke=light(colour, 0.35), pen=1.8)
    part["wing_f"].solid("M0 -66 Q-16 -62 -30 -44 Q-34 -34 -28 -30 Q-10 -36 6 -56Z", fin, 2.4)
    part["head"].path("M44 -68 Q38 -64 34 -68", stroke="#101820", pen=2.2)
    part["more"].path("M40 -62 Q52 -52 46 -40 M34 -60 Q40 -50 36 -42", stroke=fin, pen=2.6)
    bright_eyes(part["eyes"], ((28, -80, 6.4),), "#d0a040")
    for x, y, radius in ((-44, -112, 4), (-52, -122, 2.6), (-36, -120, 2.2)):
        part["more"].circle(x, y, radius, fill=colour, opacity=0.7)
    return figure


def kite(colour="#e8564a", second="#f4d46a", size=1.0):
    figure, part = beast(AIR | {"tail": ("hip", -20, -54)}, creature(True, beat=1), size=size, height=140, face=(-42, -132, 88), bust=(-66, -146, 136), spread=True, order=FLYER)
    part["tail"].path("M-18 -56 Q-44 -50 -38 -34 Q-34 -20 -58 -16", stroke=edge_of(second), pen=4.5).path("M-18 -56 Q-44 -50 -38 -34 Q-34 -20 -58 -16", stroke=second, pen=2)
    for x, y in ((-38, -45), (-40, -28), (-58, -16)):
        part["tail"].solid(f"M{x} {y} L{x - 9} {y - 6} V{y + 6}Z M{x} {y} L{x + 9} {y - 6} V{y + 6}Z", colour, 1.8)
    part["wing_b"].solid("M8 -90 L56 -104 L40 -70Z", second, 2.4)
    part["wing_f"].solid("M-8 -90 L-56 -104 L-38 -68Z", second, 2.4)
    part["hip"].solid("M0 -132 L36 -88 L0 -44 L-36 -88Z", colour, 2.8)
    part["hip"].path("M0 -130 V-46 M-34 -88 H34", stroke=dark(colour, 0.5), pen=2)
    part["hip"].path("M0 -132 L18 -110 Q0 -104 -18 -110Z M0 -44 L14 -62 Q0 -68 -14 -62Z", fill=second)
    part["head"].path("M-8 -76 Q1 -67 10 -76Z", fill="#7a2020", stroke=edge_of(colour), pen=2)
    bright_eyes(part["eyes"], ((-11, -90, 5), (13, -90, 5)), "#3a2a3a")
    part["more"].ellipse(-20, -80, 5, 3, fill=WHITE, opacity=0.4).ellipse(22, -80, 5, 3, fill=WHITE, opacity=0.4)
    return figure


def lamp_sprite(paper="#ffd773", frame="#b5543a"):
    figure, part = beast(AIR | {"tail": ("hip", 0, -48)}, creature(True, beat=0.5), height=130, face=(-42, -124, 86), bust=(-66, -142, 134), spread=True, order=FLYER)
    part["tail"].path("M0 -50 Q-12 -38 -2 -28 Q8 -20 -4 -10", stroke=edge_of(GOLD), pen=6).path("M0 -50 Q-12 -38 -2 -28 Q8 -20 -4 -10", stroke=GOLD, pen=3)
    for name, turn in (("wing_b", 1), ("wing_f", -1)):
        part[name].solid(f"M{20 * turn} -86 Q{50 * turn} -112 {58 * turn} -94 Q{54 * turn} -78 {22 * turn} -76Z", "#fff2cc", 2)
    hip = part["hip"]
    hip.circle(0, -78, 52, fill=hip.glow(0, -78, 52, (paper, 0.75), (paper, 0.25), (paper, 0)))
    hip.ellipse(0, -78, 30, 29, fill=hip.glow(0, -74, 34, "#fffbe6", paper, "#ee9a3c"), stroke=edge_of(frame), pen=2.8)
    hip.path("M-14 -102 Q-24 -78 -14 -54 M14 -102 Q24 -78 14 -54", stroke="#d98a3a", pen=1.8)
    hip.block(-14, -112, 28, 9, frame, 3, 2.4).block(-12, -54, 24, 8, frame, 3, 2.4)
    part["more"].solid("M0 -112 Q-12 -126 0 -140 Q3 -130 9 -128 Q10 -118 0 -112Z", ORANGE, 2)
    part["head"].path("M-5 -70 Q1 -63 7 -70Z", fill="#8a3a2a", stroke="#6b2f20", pen=1.8)
    part["head"].ellipse(-15, -72, 5, 3, fill="#ef6a4a", opacity=0.5).ellipse(17, -72, 5, 3, fill="#ef6a4a", opacity=0.5)
    bright_eyes(part["eyes"], ((-9, -81, 4.6), (11, -81, 4.6)), "#5a3020")
    return figure


def beetle(colour="#4b4238", shell="#b87a34", rune="#5fa08a", glow="#7ff0c0", size=1.0):
    figure, part = beast({"head": ("hip", 30, -34), "eyes": ("head", 42, -38), "jaw": ("head", 46, -28)}, size=size, height=110, face=(-2, -88, 78), bust=(-62, -108, 132),
                         order=("fr", "hr", "jaw", "head", "eyes", "hip", "fl", "hl"))
    for name, places in (("fr", (24, 8)), ("hr", (-10,)), ("fl", (12,)), ("hl", (-4, -24))):
        for x in places:
            for pen, tint in ((9, edge_of(colour)), (4.6, light(colour, 0.15))):
                part[name].path(f"M{x} -26 L{x + 14} -34 L{x + 18} -1", stroke=tint, pen=pen)
    part["jaw"].solid("M46 -36 Q66 -40 70 -24 Q60 -28 48 -26Z M46 -24 Q62 -20 66 -10 Q54 -14 44 -16Z", GOLD, 2.2)
    part["head"].ball(36, -34, 19, colour, 2.6)
    part["head"].path("M40 -50 Q50 -74 66 -72 M32 -52 Q36 -76 50 -82", stroke=edge_of(colour), pen=3.6)
    bright_eyes(part["eyes"], ((44, -40, 5),), glow=glow)
    part["hip"].solid("M-50 -28 Q-46 -82 -6 -84 Q32 -82 36 -34 Q16 -18 -14 -18 Q-40 -18 -50 -28Z", shell, 3)
    part["hip"].path("M-8 -83 Q6 -52 2 -19 M-44 -40 Q-6 -56 34 -42", stroke=dark(shell, 0.5), pen=2.6)
    part["hip"].circle(-22, -56, 8, stroke=rune, pen=4).circle(18, -60, 6, stroke=rune, pen=3.4)
    part["hip"].shine("M-38 -54 Q-30 -74 -12 -77 Q-26 -68 -32 -50Z")
    return figure


def goose(stone="#98a3a3", moss="#7a9a62", beak="#c08a4a", glow="#ffb347", size=1.45):
    bones = {"hip": (None, -4, -74), "head": ("hip", 24, -118), "eyes": ("head", 40, -158), "wing_f": ("hip", 4, -92), "wing_b": ("hip", 10, -96), "tail": ("hip", -48, -82),
             "fr": ("hip", 12, -40), "fl": ("hip", -10, -40), "jaw": ("head", 46, -148)}
    figure, part = beast(bones, creature(beat=1, pace=0.9), size=size, height=184, face=(-4, -192, 84), bust=(-94, -190, 190),
                         order=("fr", "tail", "wing_b", "head", "eyes", "fl", "hip", "wing_f"))
    for name, x in (("fr", 14), ("fl", -10)):
        part[name].solid(f"M{x - 6} -46 H{x + 6} L{x + 5} -12 L{x + 24} -4 V0 H{x - 12} L{x - 5} -12Z", beak, 2.8)
    part["tail"].solid("M-44 -92 L-86 -112 L-76 -94 L-90 -86 L-72 -78 L-44 -64Z", dark(stone, 0.15), 2.8)
    part["head"].solid("M2 -88 Q6 -126 18 -142 Q14 -174 40 -176 Q62 -174 62 -152 Q60 -138 46 -136 Q40 -120 46 -92 Q24 -70 2 -88Z", stone, 3)
    part["head"].solid("M58 -162 L92 -150 Q80 -140 56 -142Z", beak, 2.8)
    part["head"].line((62, -151), (86, -149), stroke=edge_of(beak), pen=2)
    part["head"].path("M20 -130 L30 -124 L26 -114 L36 -106 M34 -172 L38 -164 L32 -160", stroke=dark(stone, 0.55), pen=2.2)
    part["head"].solid("M16 -162 Q22 -182 44 -179 Q36 -170 30 -168 Q24 -160 16 -162Z", moss, 2.2)
    bright_eyes(part["eyes"], ((46, -159, 5.6),), glow=glow)
    part["hip"].solid("M-58 -78 Q-54 -116 -8 -118 Q36 -118 46 -88 Q46 -48 10 -38 Q-40 -34 -58 -78Z", stone, 3.2)
    part["hip"].path("M8 -50 L16 -60 L10 -68 L22 -80 M-30 -52 L-22 -60", stroke=dark(stone, 0.55), pen=2.4)
    part["hip"].solid("M-44 -98 Q-24 -120 4 -118 Q-2 -108 -14 -108 Q-20 -98 -30 -102 Q-36 -94 -44 -98Z", moss, 2.2)
    wing = "M20 -104 Q-24 -110 -66 -88 L-52 -82 L-62 -72 L-44 -70 L-48 -60 Q-8 -50 20 -72Z"
    with part["wing_b"].group("translate(10 -8)"):
        part["wing_b"].solid(wing, dark(stone, 0.25), 2.8)
    part["wing_f"].solid(wing, light(stone, 0.08), 3)
    part["wing_f"].path("M10 -94 Q-20 -96 -48 -84 M10 -82 Q-18 -82 -42 -72", stroke=dark(stone, 0.45), pen=2.2)
    return figure


def toad(skin="#b5813a", belly="#e8c888", warts="#6fa08a", eye="#c0392b", size=1.55):
    bones = {"hip": (None, 0, -40), "head": ("hip", 16, -66), "eyes": ("head", 30, -108), "fl": ("hip", 24, -32), "hl": ("hip", -26, -30), "jaw": ("head", 30, -74), "ground": (None, 0, 0)}
    figure, part = beast(bones, creature(pace=0.8), size=size, height=150, face=(-26, -132, 92), bust=(-70, -142, 146), order=("ground", "hl", "hip", "head", "eyes", "fl", ("more", "head")))
    for x, y in ((-34, -6), (-16, -4), (44, -5), (56, -8), (-48, -4), (30, -4)):
        part["ground"].oval(x, y, 9, 5, GOLD, 2)
    part["hl"].solid("M-18 -14 Q-20 -52 -42 -50 Q-66 -42 -58 -14 L-64 -2 H-14Z", skin, 3)
    part["hip"].solid("M-50 -36 Q-52 -84 -6 -92 Q44 -92 54 -44 Q56 -6 14 -4 Q-44 -4 -50 -36Z", skin, 3)
    part["hip"].solid("M0 -10 Q-8 -48 24 -60 Q50 -56 50 -32 Q46 -8 14 -7Z", belly, 2.4)
    for x, y, radius in ((-30, -62, 5), (-18, -76, 4), (-36, -44, 4), (-14, -54, 3.4)):
        part["hip"].ball(x, y, radius, warts, 1.8)
    part["head"].solid("M-24 -78 Q-22 -104 0 -106 Q2 -122 18 -120 Q30 -118 31 -108 L40 -108 Q42 -120 54 -118 Q66 -114 64 -100 Q76 -88 70 -70 Q48 -54 12 -56 Q-20 -58 -24 -78Z", skin, 3)
    part["head"].path("M-12 -76 Q28 -56 70 -78", stroke=edge_of(skin), pen=3)
    part["head"].path("M2 -68 Q30 -56 62 -72 Q34 -62 2 -68Z", fill="#7a2f24")
    part["more"].ball(42, -60, 12, GOLD, 2.6)
    part["more"].rect(38, -64, 8, 8, fill=edge_of(GOLD))
    bright_eyes(part["eyes"], ((18, -109, 6), (53, -107, 5.4)), eye)
    part["fl"].solid("M14 -40 Q30 -48 38 -34 L42 -8 L54 -1 H18 L22 -12Z", skin, 3)
    return figure


def bell_heart(bronze="#9a7440", fire="#ff6a3c", size=1.4):
    bones = {"hip": (None, 0, -90), "head": ("hip", 0, -84), "eyes": ("head", 0, -96), "tail": ("hip", 0, -34), "wing_f": ("hip", -52, -96), "wing_b": ("hip", 52, -96)}
    figure, part = beast(bones, creature(True, beat=1), size=size, height=185, face=(-52, -148, 104), bust=(-78, -182, 158), spread=True, order=("tail", "wing_b", "wing_f", "hip", ("heart", "head"), "eyes", ("more", "hip")))
    for side in (-1, 1):
        name = "wing_f" if side < 0 else "wing_b"
        for index in range(4):
            part[name].oval(side * (56 + index * 9), -100 + index * 14, 7, 9, "#6b7480", 2.6)
        part[name].solid(f"M{side * 84} -50 L{side * 98} -40 L{side * 90} -20 L{side * 74} -34Z", "#6b7480", 2.6)
    for x, foot in ((-22, -8), (0, 0), (22, -10)):
        part["tail"].path(f"M{x} -38 Q{x + 10} -24 {x} {foot}", stroke=edge_of(fire), pen=8).path(f"M{x} -38 Q{x + 10} -24 {x} {foot}", stroke=fire, pen=4)
    part["hip"].circle(0, -164, 12, stroke=edge_of(bronze), pen=11).circle(0, -164, 12, stroke=bronze, pen=5.4)
    part["hip"].solid("M-26 -152 Q0 -164 26 -152 Q46 -140 48 -92 Q50 -58 62 -40 Q0 -18 -62 -40 Q-50 -58 -48 -92 Q-46 -140 -26 -152Z", bronze, 3.4)
    part["hip"].path("M-44 -128 Q0 -142 44 -128 M-58 -48 Q0 -28 58 -48", stroke=light(bronze, 0.35), pen=4)
    part["hip"].solid("M-8 -146 L6 -128 L-4 -118 Q34 -110 32 -82 Q28 -58 4 -44 L-4 -54 L-12 -46 Q-36 -66 -32 -90 Q-28 -112 -12 -118 L-2 -130Z", "#2a1414", 2.6)
    heart = part["heart"]
    heart.circle(0, -84, 44, fill=heart.glow(0, -84, 44, ("#ffd08a", 0.9), (fire, 0.4), (fire, 0)))
    heart.solid("M0 -58 Q-26 -78 -22 -96 Q-14 -110 0 -98 Q14 -110 22 -96 Q26 -78 0 -58Z", fire, 2.6)
    heart.path("M0 -98 Q-4 -108 -12 -112 M2 -98 Q8 -110 16 -112", stroke="#a82a24", pen=4)
    bright_eyes(part["eyes"], ((-8, -86, 3.6), (9, -86, 3.6)), glow="#fff0b0")
    part["more"].path("M-46 -80 L-38 -70 L-44 -60 M42 -112 L36 -102 L44 -92", stroke=dark(bronze, 0.6), pen=2.8)
    return figure


# ---- People of paper, clay and water

def lantern_head(part):
    p = part["head"]
    p.circle(2, -126, 56, fill=p.glow(2, -126, 56, ("#ffd27a", 0.7), ("#ffb04a", 0.22), ("#ffb04a", 0)))
    p.ellipse(2, -126, 28, 30, fill=p.glow(4, -120, 36, "#fff8dc", "#ffcf6b", "#dd7f33"), stroke=edge_of(RED), pen=2.8)
    p.path("M-14 -150 Q-24 -126 -14 -102 M18 -150 Q28 -126 18 -102 M2 -155 V-97", stroke="#c9702f", pen=1.8)
    p.block(-14, -162, 32, 8, RED, 3, 2.4).block(-12, -101, 28, 8, RED, 3, 2.4)
    part["eyes"].path("M-6 -130 L5 -126 L-5 -121Z M25 -130 L15 -126 L25 -121Z", fill="#6b2415")
    part["fringe"].path("M0 -112 L5 -108 L10 -112 L15 -108 L20 -112", stroke="#6b2415", pen=2.6)


def folds(part):
    part["head"].path("M4 -155 L-10 -128 L-26 -124", stroke="#b8a98a", pen=1.8)
    part["body"].path("M-14 -90 L14 -48 M14 -90 L-14 -48", stroke="#b8a98a", pen=1.8)
    for x in (-5, 28):
        part["fringe"].circle(x, -109, 5.4, fill="#e04a3a", opacity=0.8)


def cracks(part, colour="#6a3f26"):
    part["head"].path("M-18 -146 L-10 -138 L-14 -130 M26 -142 L20 -136", stroke=colour, pen=2)
    part["body"].path("M-8 -84 L0 -74 L-4 -66 M10 -62 L6 -52", stroke=colour, pen=2.2)


def void_helmet(part):
    part["head"].solid("M-24 -112 Q-26 -146 4 -150 Q34 -148 34 -116 Q28 -98 6 -97 Q-18 -99 -24 -112Z", "#1a1718", 2.4)
    for x, wide in ((5, 4.5), (22, 3.8)):
        part["eyes"].circle(x, -120, 10, fill=part["eyes"].glow(x, -120, 10, ("#ff8a3c", 0.9), ("#ff8a3c", 0)))
        part["eyes"].ellipse(x, -120, wide, 3, fill="#ffe2a0")


def drips(part):
    part["fringe"].solid("M-25 -146 Q-18 -166 6 -164 Q30 -162 36 -138 L35 -100 Q30 -122 24 -134 L20 -108 L14 -136 L8 -104 L2 -136 L-6 -98 L-12 -130 L-20 -92 Q-32 -116 -25 -146Z", "#26343c", 2.4)
    for x, y in ((-34, -30), (30, -22), (-8, -4), (12, -2), (36, -58)):
        part["skirt"].path(f"M{x} {y - 9} Q{x + 6} {y} {x} {y + 2} Q{x - 6} {y} {x} {y - 9}Z", fill="#9fe0dc", opacity=0.85)


def skull_face(part):
    for x, wide in ((3, 8), (24, 6.6)):
        part["head"].ellipse(x, -120, wide, 9, fill="#2a2024")
        part["eyes"].circle(x + 1, -119, 7, fill=part["eyes"].glow(x + 1, -119, 7, ("#8affc0", 1), ("#8affc0", 0)))
        part["eyes"].circle(x + 1, -119, 2.4, fill="#eafff2")
    part["head"].path("M13 -112 L10 -106 H17Z", fill="#2a2024")
    part["head"].path("M-2 -102 H26 M3 -105 V-98 M9 -105 V-97 M15 -105 V-97 M21 -105 V-98", stroke="#4a3f3a", pen=1.7)


def skeleton(part):
    part["head"].solid("M-27 -128 Q-28 -156 4 -156 Q35 -156 34 -126 Q34 -112 27 -108 L25 -96 H0 L-3 -105 Q-25 -108 -27 -128Z", BONE, 2.6)
    skull_face(part)


def golden_mask(part):
    p = part["head"]
    p.solid("M-14 -128 Q-12 -148 12 -148 Q35 -146 35 -122 Q32 -98 14 -94 Q-12 -100 -14 -128Z", GOLD, 2.6)
    p.path("M-6 -128 Q4 -136 11 -127 M18 -127 Q25 -134 31 -127", stroke="#8a3a24", pen=3)
    p.path("M13 -122 L11 -110 L17 -109", stroke=dark(GOLD, 0.5), pen=2.2).path("M3 -104 Q14 -98 26 -105 Q14 -93 3 -104Z", fill="#a8322e", stroke="#6b1f1a", pen=1.6)
    for x, wide in ((4, 5), (24, 4)):
        part["eyes"].path(f"M{x - wide} -119 Q{x} -125 {x + wide} -119 Q{x} -114 {x - wide} -119Z", fill="#2a1410")
        part["eyes"].circle(x + 1, -119, 1.8, fill="#ffe9a0")
    part["fringe"].path("M-18 -112 V-88", stroke=RED, pen=3.4)


def blank(part):
    p = part["head"]
    p.solid("M-27 -128 Q-28 -156 4 -156 Q35 -156 34 -126 Q33 -110 22 -101 Q12 -94 2 -96 Q-23 -101 -27 -128Z", "#ece6da", 2.6)
    p.path("M-4 -122 Q4 -118 11 -122 M18 -122 Q24 -118 29 -122", stroke="#c9bfae", pen=2.4)
    p.path("M4 -138 L9 -132 L14 -138 M9 -140 V-128", stroke="#a8322e", pen=3)


def water(part):
    for y, wide in ((-40, 25), (-26, 29)):
        part["skirt"].path(f"M{-wide} {y} Q{-wide / 2} {y - 7} 0 {y} T{wide} {y}", stroke="#e8b07a", pen=2.8)
    for x, y, radius in ((-44, -24, 6), (42, -16, 5), (-36, -6, 4), (34, -44, 3.4)):
        part["skirt"].circle(x, y, radius, fill="#c9794a", stroke="#6b3520", pen=1.8)
    part["fringe"].solid("M-30 -146 L-40 -172 L-22 -160 L-14 -182 L0 -164 L14 -184 L22 -162 L42 -172 L36 -144 Q4 -158 -30 -146Z", "#5f9a8f", 2.6)


def bell_spirit(part):
    p = part["head"]
    bronze = "#c08a45"
    p.circle(3, -124, 54, fill=p.glow(3, -124, 54, ("#ffe2a8", 0.5), ("#ffe2a8", 0)))
    p.circle(3, -166, 8, stroke=edge_of(bronze), pen=8).circle(3, -166, 8, stroke=bronze, pen=3.8)
    p.solid("M-14 -156 Q3 -164 20 -156 Q34 -146 36 -120 Q37 -104 46 -96 Q3 -82 -40 -96 Q-31 -104 -30 -120 Q-28 -146 -14 -156Z", bronze, 2.8)
    p.path("M-28 -134 Q3 -144 34 -134 M-37 -98 Q3 -86 43 -98", stroke=light(bronze, 0.4), pen=3)
    p.path("M-2 -108 Q4 -102 10 -108", stroke="#5a3418", pen=2.4)
    bright_eyes(part["eyes"], ((-8, -118, 4.6), (15, -118, 4.6)), "#5a3418")


CHEST = {"arm_f": 10, "fore_f": 56}
FORWARD = {"arm_b": 40, "fore_b": 42}
FIGURES |= {
    "3001": person(face=False, cut=None, cloth="#5c4a44", trim="#8a3a2c", sash="#3a2c2a", skirt_style="knee", sleeve="wide", skin="#4a3c3a", trousers="#3a3030", boots="#2c2526",
                   size=0.92, extra=lantern_head, item=arms.hand_lamp, style="cast", stance=FORWARD),
    "3002": person(skin="#f5eddb", cut=None, cloth="#f3e9d0", trim="#d8473a", sash="#d8473a", skirt_style="short", trousers="#e6d9bb", boots="#d8473a", hair="#f5eddb", eye="#2a2424", extra=folds,
                   hat_style="tall", hat_colour="#d8473a", size=0.86, weapon=arms.papers, hold=-50, stance=CHEST, mood="calm", lips="stern"),
    "3003": person(skin="#bd7f52", hair="#a86a42", cut="back", top="knot", cloth="#b0744a", trim="#94603c", sash="#7c4e30", shirt_style="armour", sleeve="plate", skirt_style="short", trousers="#a06842",
                   boots="#7c4e30", glow="#ffe0a0", mood="stern", shape="square", extra=cracks, weapon=arms.spear, hold=24, size=0.92),
    "3004": person(face=False, cut=None, cloth="#6f4a38", trim="#a8643c", sash="#4a3a34", shirt_style="armour", sleeve="plate", skirt_style="short", skin="#2c2624", trousers="#5a463c", boots="#6a4632",
                   hat_style="helmet", hat_colour="#96603f", extra=void_helmet, weapon=arms.sword, hold=-58, stance=CHEST, size=0.92),
    "3008": person(skin="#a8cfd0", hair="#26343c", cut=None, back="long", cloth="#7fb0b8", trim="#cfeceb", sash="#4f7a86", skirt_style="long", sleeve="wide", legs=False, glow="#d0fff4", mood="sad",
                   extra=drips, size=0.9, style="cast", stance={"arm_b": 50, "fore_b": 20, "arm_f": 30, "fore_f": 40}),
    "3101": person(skin="#8aa08c", hair="#2b2f34", cut="sides", beard_style="moustache", cloth="#3a3f5c", trim="#e0a53a", sash="#a8322e", skirt_style="long", sleeve="wide", glow="#ffb04a", mood="stern",
                   hat_style="official", hat_colour="#23273a", item=lambda p: arms.lamp_pole(p, "#ff8a3c", "#5a2a20"), carry=-3, style="cast", stance=FORWARD, cape="#7a2a2c", size=1.14),
    "3102": person(skin="#fbf1e6", hair="#c02f2c", cut="parted", back="long", top="crown", cloth="#d8372f", trim="#fff0e0", sash="#8a1f20", skirt_style="long", sleeve="wide", mood="girl", lips="smile",
                   eye="#a81f20", weapon=arms.scissors, hold=-56, stance=CHEST, size=1.12),
    "3202": person(skin="#c98a5c", hair="#5f9a8f", cut="back", beard_style="long", cloth="#a85c34", trim="#6fb0a2", sash="#5f8a80", skirt_style="long", sleeve="wide", legs=False, glow="#bff5e2", mood="stern",
                   shape="square", build=1.2, extra=water, weapon=arms.spear, hold=24, size=1.42),
    "3203": person(face=False, cut="back", hair="#2a2230", back="long", cloth="#5a2a44", trim="#f0b93c", sash="#a8322e", skirt_style="long", sleeve="wide", cape="#2f1c30", extra=golden_mask, hat_style="tall",
                   hat_colour="#3a1f34", item=lambda p: arms.lamp_pole(p, "#ffcf6b", "#a8322e"), carry=-3, style="cast", stance=FORWARD, size=1.36),
    "3204": person(skin=BONE, hair=BONE, cut=None, cloth="#3f4a55", trim="#efe6cf", sash="#8a5a2c", shirt_style="ribs", skirt_style="long", sleeve="wide", face=False, hat_style="scarf", hat_colour="#7a4a2c",
                   item=arms.ledger, carry=0, style="cast", stance={"arm_b": 28, "fore_b": 60}, size=1.38,
                   extra=skeleton),
    "3301": person(skin="#a8927c", hair="#4a3a30", cut="wild", beard_style="full", cloth="#7a5a44", trim="#b5803f", sash="#5a3a26", shirt_style="vest", skirt_style="short", sleeve="bare", shape="square", mood="stern",
                   glow="#ffd27a", build=1.6, weapon=arms.log, hold=32, size=1.5, trousers="#5a4a40", boots="#4a3a30"),
    "3402": person(face=False, cut=None, hair="#2a2a30", cloth="#3a2f44", trim="#c9b27a", sash="#a8322e", skirt_style="long", sleeve="wide", extra=blank, hat_style="official", hat_colour="#1f1c28",
                   weapon=arms.brush, hold=-56, stance=CHEST, style="cast", size=1.42),
    "4008": person(face=False, cut=None, cloth="#b5803f", trim="#f0d9a0", sash="#7a5630", skin="#d9a860", skirt_style="long", sleeve="wide", extra=bell_spirit),
    "3005": fox("#3a3350", "#7a5ad0", "#5a4a80", glow="#d08aff", tails=2, size=1.05),
    "3006": bat(), "3007": beetle(), "3009": lion("#7f8a8c", "#5d6c6e", 1.1), "3010": bat("#a8977a", "#d8c49a", "#ffb45a", 0.9), "3011": fish("#a8623c", "#5f9a8f", 1.15),
    "3012": person(skin="#9fc4a8", hair="#2f4a3c", cut="bangs", back="long", cloth="#5f8a6a", trim="#cfe8c8", sash="#3f6a5a", skirt_style="knee", legs=False, glow="#e8ffb0", mood="sad", extra=drips, size=0.76,
                   style="cast", stance={"arm_b": 60, "fore_b": 20, "arm_f": 40, "fore_f": 40}),
    "3013": person(face=False, cut="back", hair="#2a2230", cloth="#a83a55", trim="#f0d28a", sash="#3a2a44", skirt_style="long", sleeve="wide", extra=golden_mask, weapon=arms.fan, hold=-40, stance=CHEST, size=0.96),
    "3014": kite("#6a4a9c", "#e8b64a", 1.1),
    "3015": person(skin=BONE, hair=BONE, cut=None, cloth="#5a6470", trim="#c9b27a", sash="#7a4a2c", shirt_style="ribs", skirt_style="short", face=False, hat_style="helmet", hat_colour="#7d8890", trousers=BONE, boots="#5a4a3c",
                   weapon=arms.spear, hold=24, size=0.94, extra=skeleton),
    "3016": bird("#34323e", "#b3ab98", 1.05),
    "3017": person(face=False, cut=None, cloth="#7a4a30", trim="#ffb04a", sash="#4a2418", skin="#b57a3f", shirt_style="armour", sleeve="plate", skirt_style="short", trousers="#5a3220", boots="#4a2a1c", weapon=arms.hammer, hold=30,
                   size=0.94, extra=bell_spirit),
    "3018": beetle("#3a2420", "#c9452a", "#ffcf6a", "#ffb04a", 1.12), "3201": goose(), "3205": bell_heart(), "3401": toad(),
}


STRAYS = {"4": fox("#f0a45c", "#fff4e0", "#e88a70", "#4a6a4a")}  # this fox strolls over the town's screen
STRAYS["4"].poses = {}


# ---- Pets grow up: a collar with a bell first, then gold and light. Each clip exists once for every phase.

def grown(figure, neck, crown, height=0):
    """neck, crown: where the bell hangs and where the light stands."""
    bell, halo = figure.part("hip" if height else "head", "phase_2"), figure.part("hip" if height else "head", "phase_3")
    x, y = neck
    bell.path(f"M{x - 16} {y - 6} Q{x} {y + 4} {x + 16} {y - 7}", stroke=edge_of(RED), pen=8).path(f"M{x - 16} {y - 6} Q{x} {y + 4} {x + 16} {y - 7}", stroke=RED, pen=4)
    bell.ball(x + 2, y + 5, 6.5, GOLD, 2).path(f"M{x - 2} {y + 6} H{x + 6}", stroke=edge_of(GOLD), pen=1.6)
    x, y = crown
    halo.circle(x, y, 24, fill=halo.glow(x, y, 24, ("#fff2b8", 0.8), ("#ffd24a", 0.3), ("#ffd24a", 0)))
    halo.solid(f"M{x - 13} {y + 8} L{x - 16} {y - 8} L{x - 6} {y - 1} L{x} {y - 14} L{x + 6} {y - 1} L{x + 16} {y - 8} L{x + 13} {y + 8}Z", GOLD, 2.2)
    halo.ball(x, y + 2, 3.4, "#63c39a", 1.6)
    figure.clips = {f"{name}{'' if phase == 1 else f'_{phase}'}": clip | {f"phase_{later}.alpha": still(0) for later in (2, 3) if later > phase}
                    for name, clip in figure.clips.items() for phase in (1, 2, 3)}
    figure.poses = {}  # pets take no part in fights, and need no poses
    return figure


PETS = {"pet_fox": (fox, (30, -56), (34, -112)), "pet_lion": (lion, (34, -48), (34, -122)), "pet_kite": (kite, (0, -56), (0, -130)),
        "pet_bronze_bird": (bird, (10, -72), (18, -122)), "pet_ink_fish": (fish, (12, -52), (10, -108)), "pet_lamp_sprite": (lamp_sprite, (0, -52), (0, -128))}
for name, (draw, neck, crown) in PETS.items():
    FIGURES[name] = grown(draw(), neck, crown)
    PHASES[name] = {}
    for phase in (1, 2, 3):
        portrait = grown(draw(), neck, crown)
        portrait.unseen = ("phase_2", "phase_3")[phase - 1:]
        if phase == 3:  # leaves room for the crown
            left, top, wide = portrait.face
            portrait.face = left - 8, top - 16, wide + 16
        PHASES[name][f"{name}_{phase}"] = portrait
