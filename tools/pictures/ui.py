"""The game's own look: dark sea-blue boards, brass edges, warm light. Frames, buttons, cells, bars and small signs."""
from svg import Picture, dark, light, mix

NIGHT, SEA, SLATE, BRASS, SAND, CORAL = "#101c27", "#1b2e3d", "#2c4558", "#c9a24b", "#f1e6cb", "#d8553f"
BRONZE = "#b4842e"  # for pressed or chosen controls: dark enough for light text

# Item quality: white, green, blue, purple, orange, dark gold, red.
QUALITY = ["#8e9aa3", "#5fa95c", "#4a8fd4", "#a05fd0", "#e08a2f", "#b88a1e", "#d8453a"]

FOLDER = "atlas/CommonImage"
PICTURES = {}


def picture(name, *size, **options):
    made = PICTURES[name] = Picture(*size, **options)
    return made


def frames():
    p = picture("panel", 112, border=44)
    p.rect(2, 2, 108, 108, 16, fill=dark(NIGHT, 0.6), opacity=0.55)
    p.rect(5, 4, 102, 102, 14, fill=p.down(light(SEA, 0.07), SEA, dark(SEA, 0.25)))
    p.rect(5, 4, 102, 102, 14, stroke=p.down(light(BRASS, 0.45), BRASS, dark(BRASS, 0.45)), pen=3)
    p.rect(10.5, 9.5, 91, 91, 9, stroke=dark(BRASS, 0.5), pen=1, opacity=0.9)
    for x, y, sx, sy in ((5, 4, 1, 1), (107, 4, -1, 1), (5, 106, 1, -1), (107, 106, -1, -1)):
        with p.group(f"translate({x} {y}) scale({sx} {sy})"):
            p.path("M-1 26 V9 Q-1 -1 9 -1 H26 L20 5 H12 Q5 5 5 12 V20Z", fill=p.down(light(BRASS, 0.5), BRASS, top=0, bottom=26))
            p.circle(11, 11, 2.6, fill=light(BRASS, 0.6))

    p = picture("panel_inner", 48, border=16)
    p.rect(1, 1, 46, 46, 8, fill=NIGHT, opacity=0.72)
    p.rect(1, 1, 46, 46, 8, stroke=mix(SLATE, BRASS, 0.25), pen=1.2, opacity=0.9)

    p = picture("panel_row", 48, border=16)
    p.rect(1, 1, 46, 46, 7, fill=p.down(light(SLATE, 0.08), SLATE))
    p.rect(1.5, 1.5, 45, 45, 7, stroke=light(SLATE, 0.2), pen=1, opacity=0.8)

    p = picture("panel_paper", 64, border=22)
    p.rect(1, 1, 62, 62, 8, fill=p.down("#f6edd6", "#e6d6b2"))
    p.rect(4.5, 4.5, 55, 55, 5, stroke=mix(BRASS, "#7a5a20", 0.4), pen=1.2, opacity=0.8)

    p = picture("title", 220, 60, border=(88, 20, 88, 20))
    p.path("M20 8 H200 L214 30 L200 52 H20 L6 30Z", fill=p.down(light(SLATE, 0.18), SLATE, dark(SLATE, 0.3)),
           stroke=p.down(light(BRASS, 0.5), dark(BRASS, 0.3)), pen=2.5)
    for x, turn in ((30, 1), (190, -1)):
        p.path(f"M{x} 30 l{9 * turn} -7 l{9 * turn} 7 l{-9 * turn} 7Z", fill=BRASS)
        p.path(f"M{x + 24 * turn} 30 l{5 * turn} -4 l{5 * turn} 4 l{-5 * turn} 4Z", fill=BRASS, opacity=0.6)

    p = picture("toast", 320, 56, border=(120, 8, 120, 8))
    p.rect(0, 0, 320, 56, fill=p.across((NIGHT, 0), (NIGHT, 0.92), (NIGHT, 0.92), (NIGHT, 0)))
    p.rect(0, 0, 320, 1.5, fill=p.across((BRASS, 0), (BRASS, 1), (BRASS, 0)))
    p.rect(0, 54.5, 320, 1.5, fill=p.across((BRASS, 0), (BRASS, 1), (BRASS, 0)))

    p = picture("divider", 240, 12, border=(110, 0, 110, 0))
    p.rect(0, 5.3, 240, 1.4, fill=p.across((BRASS, 0), (BRASS, 0.9), (BRASS, 0.9), (BRASS, 0)))
    p.shape((112, 6), (120, 1), (128, 6), (120, 11), fill=BRASS)

    p = picture("line", 64, 12)
    p.rect(0, 5.3, 64, 1.4, fill=p.across((BRASS, 0), (BRASS, 0.9), (BRASS, 0.9), (BRASS, 0)))
    p = picture("diamond", 16, 12)
    p.shape((0, 6), (8, 1), (16, 6), (8, 11), fill=p.down(light(BRASS, 0.4), BRASS))

    p = picture("bubble", 72, 64, border=(28, 26, 28, 20))
    p.path("M12 2 H60 Q70 2 70 12 V40 Q70 50 60 50 H42 L34 62 L30 50 H12 Q2 50 2 40 V12 Q2 2 12 2Z",
           fill="#fbf5e4", stroke="#6b5330", pen=2)

    p = picture("bubble_board", 56, 48, border=18)
    p.rect(2, 2, 52, 44, 12, fill=p.down("#fffaf0", "#f3e6c8"), stroke="#6b5330", pen=2)
    p = picture("bubble_tail", 24, 16)
    p.path("M1 0 L12 14 L23 0", fill="#f3e6c8", stroke="#6b5330", pen=2)

    p = picture("ring", 96)
    p.circle(48, 48, 43, fill=p.down(SLATE, NIGHT))
    p.circle(48, 48, 43, stroke=p.down(light(BRASS, 0.55), BRASS, dark(BRASS, 0.4)), pen=5)
    p.circle(48, 48, 38.5, stroke=dark(BRASS, 0.6), pen=1)

    p = picture("glow", 128)
    p.circle(64, 64, 64, fill=p.glow(64, 64, 64, ("#ffffff", 1), ("#ffffff", 0.35), ("#ffffff", 0)))
    p = picture("spark", 32)
    p.path("M16 0 Q17.5 14.5 32 16 Q17.5 17.5 16 32 Q14.5 17.5 0 16 Q14.5 14.5 16 0Z", fill="#ffffff")
    p = picture("white", 8)
    p.rect(0, 0, 8, 8, fill="#ffffff")
    picture("blank", 8)
    p = picture("soft_shadow", 64, 24)
    p.ellipse(32, 12, 32, 12, fill=p.glow(32, 12, 32, ("#000000", 0.5), ("#000000", 0.25), ("#000000", 0)))


def grounds():
    """Draws what lies behind whole windows and their parts."""
    p = picture("backdrop", 640, 360)
    p.rect(0, 0, 640, 360, fill=p.down(light(SEA, 0.06), SEA, dark(NIGHT, 0.2)))
    p.circle(320, 40, 320, fill=p.glow(320, 40, 320, ("#5f93a8", 0.28), ("#5f93a8", 0.08), ("#5f93a8", 0)))
    for row in range(5):
        y = 236 + 27 * row
        wave = f"M{-20 - 18 * (row % 2)} {y} " + " ".join(f"q18 -{7 + row} 36 0 t36 0" for _ in range(10))
        p.path(wave, stroke=light(SLATE, 0.12), pen=1.4, opacity=round(0.12 + 0.05 * row, 2))

    p = picture("top_bar", 64, 76, border=(8, 12, 8, 8))
    p.rect(0, 0, 64, 70, fill=p.down((dark(NIGHT, 0.3), 0.95), (NIGHT, 0.86)))
    p.rect(0, 69, 64, 2, fill=BRASS).rect(0, 71, 64, 5, fill=p.down(("#000000", 0.45), ("#000000", 0), top=71, bottom=76))

    p = picture("section", 200, 38, border=(30, 8, 120, 8))
    p.rect(0, 3, 200, 32, fill=p.across((light(SLATE, 0.12), 0.95), (SLATE, 0.75), (SLATE, 0)))
    p.rect(0, 34, 200, 1.4, fill=p.across((BRASS, 1), (BRASS, 0.5), (BRASS, 0)))
    p.rect(0, 3, 4, 32, fill=p.down(light(BRASS, 0.5), BRASS))

    p = picture("chip", 72, 40, border=(24, 12, 24, 12))
    p.rect(1, 2, 70, 36, 18, fill=p.down((dark(NIGHT, 0.35), 0.9), (SEA, 0.88)))
    p.rect(2, 3, 68, 34, 17, stroke=p.down(light(BRASS, 0.2), dark(BRASS, 0.35)), pen=1.8)

    p = picture("glass", 72, border=28)
    p.rect(0, 0, 72, 72, 14, fill=p.down((SEA, 0.8), (dark(NIGHT, 0.3), 0.88)))
    p.rect(1.5, 1.5, 69, 69, 12.5, stroke=mix(SLATE, BRASS, 0.6), pen=1.4, opacity=0.85)

    p = picture("disc", 80)
    p.circle(40, 42, 37, fill="#000000", opacity=0.35)
    p.circle(40, 39, 36, fill=p.glow(40, 22, 50, light(SLATE, 0.22), SEA, dark(SEA, 0.45)))
    p.circle(40, 39, 35.5, stroke=dark(BRASS, 0.6), pen=5).circle(40, 39, 35.5, stroke=p.down(light(BRASS, 0.5), BRASS, dark(BRASS, 0.3)), pen=3)
    p.path("M13 32 Q19 11 40 10 Q61 11 67 32 Q40 22 13 32Z", fill="#ffffff", opacity=0.1)

    p = picture("disc_gold", 96)
    p.circle(48, 51, 44, fill="#000000", opacity=0.35)
    p.circle(48, 47, 43, fill=p.glow(48, 26, 60, "#ffe7a4", "#d79a3c", "#7a4a18"))
    p.circle(48, 47, 42.5, stroke="#4a3210", pen=6).circle(48, 47, 42.5, stroke=p.down("#fff3cf", BRASS, dark(BRASS, 0.3)), pen=3.6)
    p.path("M15 38 Q22 13 48 12 Q74 13 81 38 Q48 26 15 38Z", fill="#ffffff", opacity=0.16)

    p = picture("foot", 16, 64)
    p.rect(0, 0, 16, 64, fill=p.down(("#060b10", 0), ("#060b10", 0.28), ("#060b10", 0.62)))

    p = picture("plate", 120, 40, border=(34, 8, 34, 8))
    p.path("M20 3 H100 L114 20 L100 37 H20 L6 20Z", fill=p.down((SEA, 0.94), (NIGHT, 0.94)), stroke=p.down(light(BRASS, 0.4), dark(BRASS, 0.2)), pen=2)
    for x in (16, 104):
        p.shape((x - 4, 20), (x, 15), (x + 4, 20), (x, 25), fill=BRASS)


def buttons():
    faces = {"gold": (BRONZE, "#3d270b"), "blue": ("#3f86b5", "#0e2a3d"), "red": ("#c9503c", "#3d120c"),
             "green": ("#5a9e5c", "#15301a"), "grey": ("#75828c", "#222a30")}
    for name, (face, edge) in faces.items():
        p = picture(f"button_{name}", 72, 60, border=(26, 24, 26, 24))
        p.rect(2, 5, 68, 53, 13, fill="#000000", opacity=0.35)
        p.rect(2, 2, 68, 53, 13, fill=p.down(light(face, 0.35), face, dark(face, 0.28), bottom=55))
        p.rect(2, 2, 68, 53, 13, stroke=edge, pen=2)
        p.rect(5, 5, 62, 47, 10, stroke=light(face, 0.6), pen=1.2, opacity=0.55)
        p.path("M12 6 H60 Q66 6 66 13 V24 Q36 30 6 24 V13 Q6 6 12 6Z", fill="#ffffff", opacity=0.13)

    p = picture("close", 56)
    p.circle(28, 30, 24, fill="#000000", opacity=0.35)
    p.circle(28, 27, 24, fill=p.down(light(CORAL, 0.25), dark(CORAL, 0.2)), stroke=light(BRASS, 0.2), pen=3)
    p.line((20, 19), (36, 35), stroke="#fff6e8", pen=5).line((36, 19), (20, 35), stroke="#fff6e8", pen=5)

    p = picture("back", 56)
    p.circle(28, 30, 24, fill="#000000", opacity=0.35)
    p.circle(28, 27, 24, fill=p.down(light(SLATE, 0.25), SLATE), stroke=light(BRASS, 0.2), pen=3)
    p.line((32, 16), (21, 27), (32, 38), stroke="#fff6e8", pen=5)

    for name, turn in (("arrow_left", 0), ("arrow_right", 180)):
        p = picture(name, 40, 56)
        with p.group(f"rotate({turn} 20 28)"):
            p.path("M30 4 L8 28 L30 52 L34 46 L20 28 L34 10Z", fill=p.down(light(BRASS, 0.5), BRASS), stroke=dark(BRASS, 0.6), pen=1.5)
    for name, upright in (("plus", True), ("minus", False)):
        p = picture(name, 40)
        p.rect(2, 2, 36, 36, 9, fill=p.down(light(SLATE, 0.25), SLATE), stroke=BRASS, pen=2)
        p.line((12, 20), (28, 20), stroke=SAND, pen=4.5)
        if upright:
            p.line((20, 12), (20, 28), stroke=SAND, pen=4.5)

    for name, face, edge, opacity in (("tab_normal", SLATE, light(SLATE, 0.2), 1), ("tab_active", BRONZE, light(BRASS, 0.5), 1),
                                      ("tab_disable", "#3a444c", "#4b565f", 0.8)):
        p = picture(name, 64, 56, border=(22, 20, 22, 20))
        p.path("M3 54 V16 Q3 3 16 3 H48 Q61 3 61 16 V54Z", fill=p.down(light(face, 0.2), dark(face, 0.12)), stroke=edge, pen=2, opacity=opacity)
    for name, face, edge in (("side_normal", SLATE, light(SLATE, 0.2)), ("side_active", BRONZE, light(BRASS, 0.5)),
                             ("side_disable", "#3a444c", "#4b565f")):
        p = picture(name, 72, 56, border=(20, 20, 32, 20))
        p.path("M4 3 H54 L69 28 L54 53 H4Z", fill=p.down(light(face, 0.2), dark(face, 0.12)), stroke=edge, pen=2)


def cells():
    p = picture("cell_empty", 100, border=24)
    p.rect(3, 3, 94, 94, 11, fill=p.down(dark(NIGHT, 0.2), NIGHT), stroke=mix(SLATE, BRASS, 0.25), pen=2.5)
    p.rect(8, 8, 84, 84, 8, stroke="#000000", pen=1.5, opacity=0.5)
    for grade, colour in enumerate(QUALITY):
        p = picture(f"quality_{grade}", 100, border=24)
        p.rect(3, 3, 94, 94, 11, fill=p.glow(50, 42, 70, mix(NIGHT, colour, 0.75), mix(NIGHT, colour, 0.32), mix(NIGHT, colour, 0.18)))
        p.rect(3, 3, 94, 94, 11, stroke=p.down(light(colour, 0.45), colour, dark(colour, 0.35)), pen=4)
        p.rect(7.5, 7.5, 85, 85, 8, stroke=light(colour, 0.35), pen=1, opacity=0.55)
        if grade >= 4:
            for x, y, turn in ((3, 3, 0), (97, 3, 90), (97, 97, 180), (3, 97, 270)):
                with p.group(f"translate({x} {y}) rotate({turn})"):
                    p.path("M-2 22 Q-2 -2 22 -2 L14 6 Q6 6 6 14Z", fill=light(colour, 0.55))
    p = picture("selected", 112, border=36)
    p.rect(5, 5, 102, 102, 15, stroke="#ffe39a", pen=8, opacity=0.3)
    p.rect(5, 5, 102, 102, 15, stroke="#ffe9ae", pen=4)
    p = picture("locked", 100, border=24)
    p.rect(3, 3, 94, 94, 11, fill="#05080c", opacity=0.62)


def marks():
    """Draws what an item cell shows on an item."""
    p = picture("mark_piece", 32)
    p.path("M5 9 H12 Q9 2 16 2 Q23 2 20 9 H27 V16 Q20 13 20 19 Q20 25 27 22 V29 H5Z", fill=p.down("#fbf1d8", "#c9a86a"), stroke="#3a2a14", pen=2)
    p = picture("sign_meal", 32)
    p.path("M4 16 H28 Q27 27 20 28 H12 Q5 27 4 16Z", fill=p.down("#f2a544", "#c9702c"), stroke="#3a2110", pen=2)
    for x in (11, 16, 21):
        p.path(f"M{x} 12 q-3 -3 0 -6 q2 -2 0 -4", stroke="#fff3d6", pen=1.8)
    p = picture("sign_pressure", 32)
    p.circle(16, 16, 12, fill=p.down("#f0705a", "#a83224"), stroke="#3d120c", pen=2)
    p.path("M17.5 6 L10 18 H15 L13.5 26 L22 13.5 H16.5Z", fill="#ffe9ae", stroke="#5a1a10", pen=1.2)
    p = picture("mark_limit", 88, border=24)
    p.rect(0, 0, 88, 88, 8, fill="#8c1d14", opacity=0.38)
    p.rect(2, 2, 84, 84, 7, stroke=CORAL, pen=3, opacity=0.9)


def signs():
    p = picture("dot", 28)
    p.circle(14, 14, 12, fill=p.glow(11, 9, 16, light(CORAL, 0.35), "#dd3a2a", "#a91f15"), stroke="#ffe9d8", pen=2)

    for name, face in (("star", "#f3c64a"), ("star_empty", "#3b4a56")):
        p = picture(name, 36)
        p.path("M18 2 L22.8 12.6 L34.2 13.8 L25.6 21.4 L28.1 32.6 L18 26.8 L7.9 32.6 L10.4 21.4 L1.8 13.8 L13.2 12.6Z",
               fill=p.down(light(face, 0.35), face), stroke=dark(face, 0.5), pen=1.6)

    p = picture("lock", 40, 48)
    p.path("M11 22 V15 Q11 5 20 5 Q29 5 29 15 V22", stroke="#cfd6da", pen=5)
    p.rect(5, 21, 30, 23, 5, fill=p.down(light(BRASS, 0.35), dark(BRASS, 0.2)), stroke=dark(BRASS, 0.6), pen=2)
    p.circle(20, 31, 3.5, fill=dark(BRASS, 0.7)).line((20, 32), (20, 38), stroke=dark(BRASS, 0.7), pen=3)

    p = picture("check_box", 40)
    p.rect(3, 3, 34, 34, 7, fill=NIGHT, stroke=BRASS, pen=2.5)
    p = picture("check", 40)
    p.line((10, 21), (17, 29), (31, 11), stroke="#1c3a20", pen=8).line((10, 21), (17, 29), (31, 11), stroke="#8fe07f", pen=5)

    p = picture("input", 56, 48, border=18)
    p.rect(2, 2, 52, 44, 8, fill=dark(NIGHT, 0.25), stroke=mix(SLATE, BRASS, 0.4), pen=1.6)

    p = picture("bar_back", 40, 20, border=(12, 8, 12, 8))
    p.rect(1, 1, 38, 18, 9, fill="#0a1219", stroke=mix(SLATE, BRASS, 0.35), pen=1.5)
    p = picture("bar_fill", 36, 14, border=(7, 0, 7, 0))
    p.rect(0, 0, 36, 14, 7, fill=p.down("#ffffff", "#d6d6d6", "#a8a8a8"))
    p = picture("handle", 36)
    p.circle(18, 18, 15, fill=p.down(light(BRASS, 0.6), dark(BRASS, 0.15)), stroke=dark(BRASS, 0.6), pen=2)
    p = picture("ring_fill", 96)
    p.circle(48, 48, 42, stroke="#ffffff", pen=9)


frames()
grounds()
buttons()
cells()
marks()
signs()
