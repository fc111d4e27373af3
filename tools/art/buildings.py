"""The workshops, the harbour and the porter's depot: each draws one season of its building on 420 x 380."""
from props import *

W, H, BASE = 420, 380, 352


def honey_terrace(p, s):
    """A house-high skep of golden straw."""
    p.ground(205, BASE, 185)
    gold = s.roof(HONEY)
    cx = 205
    half = (118, 127, 128, 123, 113, 98, 78, 52)
    step, top = 33, 62
    flowerbed(p, 52, BASE, s, ("#FF8FA3", "#FFFFFF", "#C9A2F2"))
    for i in range(len(half) - 1, -1, -1):
        y = BASE - (i + 1) * step
        color = gold if i % 2 else light(gold, 0.28)
        p.shape(
            rect(cx - half[i], y, half[i] * 2, step + 3, 17),
            color,
            4.2,
            (10, 6),
            (4, 4),
            tone="#C8622E",
            inside=straw(cx - half[i], cx + half[i], y, step, gold),
        )
    p.shape(
        smooth([(cx - 24, top + 24), (cx - 12, top + 2), (cx + 12, top + 2), (cx + 24, top + 24)], True, 0.7),
        light(gold, 0.28),
        4,
        (5, 4),
        (3, 3),
    )
    cover(
        p,
        [
            (cx - 106, 156),
            (cx - 90, 128),
            (cx - 70, 104),
            (cx - 42, 82),
            (cx, 62),
            (cx + 42, 82),
            (cx + 70, 104),
            (cx + 90, 128),
            (cx + 106, 156),
        ],
        s,
        32,
        [(cx - 104, 186), (cx - 40, 188), (cx + 40, 188), (cx + 104, 186)],
    )
    for x in (cx - 70, cx + 70):
        hexagon(p, x, 226, 23, CREAM, 4)
        hexagon(p, x, 226, 15, "#FFD977", 3)
        p.stroke(svg(f"M{x - 13} 226L{x + 13} 226"), CREAM, 3.4)
        p.stroke(svg(f"M{x} 213L{x} 239"), CREAM, 3.4)
    door(p, cx - 31, 254, 62, 98, "#A8623C", "#8A4F3A")
    drip = smooth(
        [
            (cx - 52, 250),
            (cx - 30, 229),
            (cx, 221),
            (cx + 30, 229),
            (cx + 52, 250),
            (cx + 49, 278),
            (cx + 41, 277),
            (cx + 36, 255),
            (cx + 22, 251),
            (cx + 17, 268),
            (cx + 8, 268),
            (cx + 3, 250),
            (cx - 16, 251),
            (cx - 22, 286),
            (cx - 32, 285),
            (cx - 35, 258),
            (cx - 44, 262),
        ],
        True,
        0.8,
    )
    p.shape(drip, "#FF9F1C", 4, (4, 4), (4, 4), sil=False)
    # the shelf with small hives
    for x in (322, 398):
        pole(p, x, 268, BASE)
    p.shape(rect(306, 292, 108, 13, 4), WOOD, 3.8, (3, 3), None)
    for x, w in ((334, 21), (384, 20)):
        for k, (hw, y) in enumerate(((w, 276), (w * 0.95, 261), (w * 0.66, 246))):
            p.shape(rect(x - hw, y, hw * 2, 17, 8), light(gold, 0.25 * (k % 2)), 3.4, (5, 3), None)
        p.flat(oval(x, 284, 5), INK)
    jar(p, 344, BASE - 1, 28, 30, "#FF9F1C")
    jar(p, 376, BASE + 1, 32, 36, "#FFB52E")
    jar(p, 56, BASE + 4, 34, 40, "#FFB52E")


def straw(x0, x1, y, h, gold):
    def draw(p):
        x = x0 + 12
        while x < x1:
            p.stroke(svg(f"M{x:.1f} {y + 6:.1f}L{x - 7:.1f} {y + h - 4:.1f}"), "#C8762E", 2.8, 0.5)
            x += 21

    return draw


def hexagon(p, x, y, r, fill, line=4, sil=False):
    pts = [(x + r * math.cos(math.radians(a)), y + r * math.sin(math.radians(a))) for a in range(0, 360, 60)]
    p.shape(poly(pts, r * 0.2), fill, line, (3, 3), None, sil=sil)


def flowerbed(p, x, y, s, colors, n=4, gap=17):
    if s is WINTER:
        return bush(p, x + n * gap / 2 - 4, y, 25, s)
    for i in range(n):
        flower(p, x + i * gap, y, 24 + (i % 2) * 13, colors[i % len(colors)], s, 8)


def herb_garden(p, s):
    """A burrow under a turf roof with a drying rack."""
    p.ground(210, BASE, 195)
    turf = SNOW if s is WINTER else s.roof(s.leaf2)
    chimney(p, 72, 92, 34, 92, s=s)
    p.shape(
        poly([(30, BASE), (36, 250), (90, 180), (202, 180), (256, 250), (262, BASE)], 30),
        "#F6E2B8",
        4.5,
        inside=bricks(36, 190, 260, BASE, "#E9CF9D", 0.8, 26, 13),
    )
    roof = smooth(
        [
            (10, 276),
            (18, 212),
            (66, 150),
            (146, 122),
            (226, 150),
            (274, 212),
            (282, 276),
            (262, 284),
            (240, 246),
            (198, 208),
            (146, 196),
            (94, 208),
            (52, 246),
            (30, 284),
        ],
        True,
        0.9,
    )
    p.shape(
        roof,
        turf,
        4.5,
        (8, 8),
        (5, 5),
        tone="#8DB9E0" if s is WINTER else None,
        inside=lambda q: [
            tufts(q, x, y, 26, turf) for x, y in ((60, 190), (104, 160), (160, 148), (212, 172), (250, 224), (30, 240))
        ]
        if s is not WINTER
        else None,
    )
    for i, (x, y) in enumerate(((54, 186), (96, 152), (142, 136), (190, 144), (232, 178), (262, 228), (30, 236))):
        if s is WINTER:
            continue
        if s is FALL:
            leaf(p, x, y, 9, i * 50, ("#D24B3A", "#F4B74A", "#E8743A")[i % 3])
        else:
            blossom(p, x, y, 8, s.petals[i % 3])
    door(p, 116, 240, 62, 112, "#4E9B62", "#8A5A3C")
    for x in (74, 218):
        p.shape(oval(x, 274, 23), WOOD, 3.8, (3, 3), None, sil=False)
        p.shape(oval(x, 274, 15), "#FFD977", 3.2, None, None, sil=False)
        p.stroke(svg(f"M{x - 15} 274L{x + 15} 274"), WOOD, 4)
        p.stroke(svg(f"M{x} 259L{x} 289"), WOOD, 4)
    # drying rack with herb bundles
    pole(p, 302, 170, BASE, 11)
    pole(p, 400, 170, BASE, 11)
    p.shape(rect(286, 172, 130, 14, 5), WOOD, 4, (3, 3), (3, 2))
    if s is WINTER:
        snow(p, [(288, 170), (416, 170)], 12)
    for i, (x, c) in enumerate(((321, "#7FBF6A"), (351, "#B08BE0"), (381, "#5FA66B"))):
        p.stroke(svg(f"M{x} 184L{x} 200"), INK, 3)
        bundle = smooth(
            [
                (x - 4, 198),
                (x + 4, 198),
                (x + 14, 232 + i % 2 * 8),
                (x + 5, 246 + i % 2 * 8),
                (x, 238 + i % 2 * 8),
                (x - 6, 247 + i % 2 * 8),
                (x - 14, 230 + i % 2 * 8),
            ]
        )
        p.shape(bundle, c, 3.6, (4, 4), (2, 3))
        p.stroke(svg(f"M{x - 5} 206L{x + 5} 206"), "#D9573F", 4)
    planter(p, 276, BASE, 76, s, ("#6DB65B", "#B08BE0", "#8ED06A"))
    planter(p, 348, BASE + 6, 66, s, ("#8ED06A", "#FF8FA3", "#6DB65B"))
    planter(p, 8, BASE + 4, 84, s, ("#B08BE0", "#8ED06A", "#6DB65B"))


def planter(p, x, y, w, s, colors, h=28):
    n = max(3, int(w / 20))
    for i in range(n):
        cx = x + (i + 0.5) * w / n
        tip = 26 + (i % 2) * 9
        c = mix(colors[i % 3], "#E9F2F7", 0.5) if s is WINTER else colors[i % 3]
        p.shape(
            smooth(
                [
                    (cx - 8, y - h + 6),
                    (cx - 11, y - h - tip * 0.5),
                    (cx, y - h - tip),
                    (cx + 11, y - h - tip * 0.5),
                    (cx + 8, y - h + 6),
                ]
            ),
            c,
            3.4,
            (4, 4),
            None,
        )
    p.shape(rect(x, y - h, w, h, 5), WOOD, 4, (5, 4), (3, 3), inside=planks(x, y - h, x + w, y, WOOD, h / 2, True))


def pottery(p, s):
    """A bottle kiln of brick with an open shed of pots."""
    p.ground(210, BASE, 195)
    clay = s.roof("#DB7A55")
    # shed
    p.shape(
        rect(226, 236, 172, BASE - 236, 3),
        "#8A5A4C",
        4.2,
        None,
        None,
        inside=planks(226, 236, 398, BASE, "#8A5A4C", 24),
    )
    for y in (286, 331):
        p.shape(rect(232, y, 162, 9, 3), WOOD, 3.2, None, None, sil=False)
    for i, (x, y, w, h, c) in enumerate(
        (
            (256, 286, 26, 30, "#5CB6B2"),
            (291, 286, 30, 25, "#F2C14E"),
            (327, 286, 24, 34, "#E87B63"),
            (362, 286, 32, 28, "#F6E7C8"),
            (262, 331, 32, 27, "#F6E7C8"),
            (303, 331, 27, 31, "#5CB6B2"),
            (348, 331, 36, 26, "#F2C14E"),
        )
    ):
        pot(p, x, y, w, h, c, 3.2)
    pole(p, 394, 232, BASE, 12)
    roof = poly([(200, 252), (218, 186), (382, 186), (416, 252)], 9)
    p.shape(roof, s.roof("#4FA7A5"), 4.5, (8, 7), (5, 5), inside=tiles(196, 184, 418, 252, "#4FA7A5"))
    cover(p, [(222, 186), (380, 186)], s, 24, [(206, 250), (310, 252), (412, 250)])
    # kiln
    kiln = svg(
        f"M34 {BASE}C22 290 30 232 62 196C88 168 102 138 104 84C104 76 150 76 150 84C152 138 166 168 192 196"
        f"C224 232 232 290 220 {BASE}Z"
    )
    p.shape(kiln, clay, 4.8, (14, 4), (6, 5), inside=bricks(30, 90, 226, BASE, clay, 1.1, 26, 13), tone="#8C3B45")
    for y, a, b in ((196, 60, 194), (292, 27, 227)):
        p.stroke(Path([("M", [(a, y)]), ("Q", [((a + b) / 2, y + 16), (b, y)])]), INK, 13)
        p.stroke(Path([("M", [(a + 1, y)]), ("Q", [((a + b) / 2, y + 16), (b - 1, y)])]), "#8E7682", 6)
    p.shape(rect(95, 70, 64, 17, 7), light(clay, 0.3), 4.2, (5, 3), (3, 3))
    if s is WINTER:
        snow(p, [(94, 72), (160, 72)], 14)
        snow(p, [(38, 226), (62, 190), (90, 158)], 14)
    elif s is FALL:
        leaves(p, [(58, 194), (92, 156)], 20)
    elif s is SPRING:
        garland(p, [(64, 206), (127, 214), (190, 206)], s)
    p.shape(arch(88, 250, 78, 102), "#C9B7A8", 4.2, (5, 4), (3, 3), sil=False)
    p.shape(
        arch(100, 264, 54, 88),
        "#5A2F38",
        3.8,
        None,
        None,
        sil=False,
        inside=lambda q: (
            q.flat(
                oval(127, 352, 44, 56), q.gradient([(0, "#FFE27A"), (0.55, "#FF8A3C"), (1, "#FF8A3C", 0)], radial=True)
            ),
            q.flat(
                smooth([(106, 356), (110, 324), (118, 336), (127, 306), (137, 334), (145, 322), (149, 356)]), "#FFD65A"
            ),
        ),
    )
    pot(p, 32, BASE + 6, 50, 56, "#E8A15C")
    p.stroke(smooth([(12, 322), (22, 328), (32, 322), (42, 328), (52, 322)], False), CREAM, 4)
    pot(p, 204, BASE + 7, 40, 38, "#5CB6B2")


def paper_mill(p, s):
    """A tall half-timbered mill beside a water wheel."""
    p.ground(200, BASE, 185)
    blue = s.roof("#4D86C6")
    body = poly([(112, BASE), (106, 186), (270, 186), (264, BASE)], 4)
    chimney(p, 222, 44, 30, 80, s=s)
    p.shape(body, "#FFF1D6", 4.6, (11, 4), None)
    p.shape(
        poly([(110, BASE), (109, 306), (267, 306), (265, BASE)], 3),
        STONE,
        4,
        (8, 3),
        None,
        sil=False,
        inside=bricks(110, 306, 266, BASE, STONE, 1.6, 26, 13),
    )
    beam = "#9A6242"
    for path in (svg("M108 250L268 250"), svg("M140 250L112 304"), svg("M236 250L264 304"), svg("M188 188L188 250")):
        p.stroke(path, INK, 15)
        p.stroke(path, beam, 8.5)
    # gambrel roof
    roof = poly([(78, 200), (106, 122), (156, 62), (222, 62), (272, 122), (300, 200)], [9, 6, 9, 9, 6, 9])
    p.shape(roof, blue, 4.8, (11, 9), (6, 5), inside=tiles(74, 60, 302, 200, blue, 24, 23))
    cover(
        p,
        [(98, 146), (110, 118), (156, 62), (222, 62), (268, 118), (282, 146)],
        s,
        26,
        [(84, 196), (188, 200), (294, 196)],
    )
    # dormer
    p.shape(
        poly([(160, 178), (160, 128), (189, 100), (218, 128), (218, 178)], 3), "#FFF1D6", 4, (5, 3), None, sil=False
    )
    window(p, 176, 130, 26, 38)
    p.stroke(svg("M150 136L189 98L228 136"), INK, 17)
    p.stroke(svg("M150 136L189 98L228 136"), light(blue, 0.25), 8.5)
    window(p, 126, 204, 30, 33, round_top=False)
    window(p, 220, 204, 30, 33, round_top=False)
    door(p, 158, 272, 56, 80, "#4D86C6", "#8A5A3C")
    # drying line with sheets
    pole(p, 20, 214, BASE, 11)
    p.stroke(svg("M20 226Q66 248 110 226"), INK, 4, sil=False)
    for x, y, t in ((32, 232, 3), (60, 238, -2), (86, 233, -5)):
        p.shape(rect(x, y, 23, 36, 3).turn(t, x + 11, y), "#FFFDF5", 3.6, (4, 4), None)
        p.shape(rect(x + 8, y - 5, 6, 11, 2), HONEY, 2.2, None, None, sil=False)
    for i in range(4):
        p.shape(
            rect(26 + (i % 2) * 3, BASE - 8 - i * 10, 70, 11, 4), "#FFFDF5" if i % 2 else "#F3E4C4", 3.2, (4, 3), None
        )
    p.stroke(svg(f"M58 {BASE + 3}L58 {BASE - 38}"), "#D9573F", 5)
    # wheel trough and pond
    p.shape(rect(262, 188, 92, 18, 4), WOOD, 4, (4, 4), (3, 2))
    ice = s is WINTER
    p.shape(
        smooth([(268, 342), (302, 328), (372, 328), (412, 344), (384, 362), (296, 362)]),
        "#CDE9F6" if ice else "#6CC6E6",
        4.2,
        (5, 4),
        (4, 4),
        tone="#3B82B5",
    )
    p.stroke(svg("M306 346Q318 341 330 346"), "#FFFFFF", 4)
    p.stroke(svg("M350 351Q364 346 376 351"), "#FFFFFF", 4)
    for x in (302, 378):
        p.rope(svg(f"M{x} 338L340 264"), WOOD, 8)
    p.shape(oval(340, 264, 13), "#8E7682", 4, (3, 3), None)


def candle_loft(p, s):
    """Three towers that are candles, wax running down from their rims."""
    p.ground(212, BASE, 180)
    lilac = s.roof("#B797DE")
    candle(p, 96, 212, 88, lilac, s, 9)
    candle(p, 318, 168, 96, mix(lilac, "#FF9FB6", 0.45), s, 21)
    candle(p, 206, 96, 132, lilac, s, 5)
    window(p, 188, 178, 36, 44, box=s)
    door(p, 176, 262, 60, 90, "#7B4E8E", WOOD)
    window(p, 82, 268, 28, 36, box=s)
    window(p, 303, 232, 30, 38, box=s)
    window(p, 303, 300, 30, 30, round_top=False)
    lantern(p, 252, 252, 0.9)
    for x, h, c in ((34, 40, CREAM), (50, 28, "#FF9FB6"), (366, 30, HONEY), (384, 44, CREAM)):
        p.shape(rect(x - 8, BASE + 3 - h, 16, h, 4), c, 3.4, (4, 2), None)
        p.shape(
            smooth([(x, BASE - h - 15), (x + 5, BASE - h - 5), (x, BASE - h + 1), (x - 5, BASE - h - 5)]),
            "#FFC145",
            2.6,
            None,
            None,
        )


def candle(p, cx, y, w, color, s, seed):
    """A tower whose top is the molten rim of a candle."""
    half = w / 2
    p.shape(
        poly([(cx - half, BASE), (cx - half + 3, y), (cx + half - 3, y), (cx + half, BASE)], 5),
        color,
        4.6,
        (w * 0.14, 4),
        (5, 0),
        inside=bricks(cx - half, y + 50, cx + half, BASE, color, 0.55, 24, 12),
    )
    p.stroke(svg(f"M{cx} {y - 6}Q{cx + 4} {y - 16} {cx} {y - 26}"), INK, 7, sil=True)
    n = max(4, int(w / 19))
    step = (w + 14) / n
    r = step * 0.36
    left = cx - half - 7
    drops = (26, 6, 38, 14, 46, 8, 30, 16, 42)
    low = [("L", [(left + w + 14, y + 10)])]
    for i in range(n - 1, -1, -1):
        mid, end = left + (i + 0.5) * step, y + 12 + drops[(i + seed) % 9] * w / 110
        low += [
            ("Q", [(mid + r, y + 13), (mid + r, end)]),
            ("C", [(mid + r, end + r * 1.4), (mid - r, end + r * 1.4), (mid - r, end)]),
            ("Q", [(mid - r, y + 13), (mid - step / 2, y + 12)]),
        ]
    rim = Path(
        [
            ("M", [(left, y + 6)]),
            ("C", [(left, y - 16), (cx - half * 0.4, y - 17), (cx, y - 17)]),
            ("C", [(cx + half * 0.4, y - 17), (left + w + 14, y - 16), (left + w + 14, y + 6)]),
        ]
        + low
        + [("Z", [])]
    )
    p.shape(rim, SNOW if s is WINTER else "#FFF3DA", 4.4, (6, 6), None, tone="#8DB9E0" if s is WINTER else "#E3A977")
    if s is FALL:
        leaves(p, [(cx - half, y - 6), (cx + half, y - 6)], 14)
    elif s is SPRING:
        garland(p, [(cx - half, y + 2), (cx, y + 6), (cx + half, y + 2)], s)


def glass_house(p, s):
    """A conservatory of sea-green glass around a glowing furnace."""
    p.ground(210, BASE, 200)
    frame = "#F7FBF3"
    glass = s.roof("#7ED9CC")

    def pane(path, lines, glow=None):
        def inside(q):
            if glow:
                q.flat(
                    oval(*glow),
                    q.gradient([(0, "#FFD25E", 0.95), (0.5, "#FFB04A", 0.6), (1, "#FFB04A", 0)], radial=True),
                )
            x0, y0, x1, y1 = path.box()
            for t in (0.12, 0.55):
                a = x0 + (x1 - x0) * t
                q.flat(
                    poly([(a, y1), (a + (y1 - y0) * 0.45, y0), (a + (y1 - y0) * 0.45 + 18, y0), (a + 18, y1)]),
                    "#FFFFFF",
                    0.35,
                )
            for line in lines:
                q.stroke(line, INK, 10, 0.85)
                q.stroke(line, frame, 5)

        p.shape(path, glass, 5, (8, 6), None, inside=inside, tone="#2C7F93")

    for x0, x1 in ((24, 132), (288, 396)):
        m = (x0 + x1) / 2
        pane(
            poly([(x0, BASE - 24), (x0, 240), (m, 202), (x1, 240), (x1, BASE - 24)], 4),
            [svg(f"M{x0} 240L{x1} 240"), svg(f"M{m} 200L{m} {BASE}"), svg(f"M{x0} 288L{x1} 288")],
        )
        cover(p, [(x0 - 4, 240), (m, 202), (x1 + 4, 240)], s, 17)
    dome = svg(
        f"M112 {BASE - 24}L112 200C112 170 122 150 146 128C176 102 196 88 210 60C224 88 244 102 274 128"
        f"C298 150 308 170 308 200L308 {BASE - 24}Z"
    )
    pane(
        dome,
        [
            svg("M110 196L310 196"),
            svg("M124 150L296 150"),
            svg(f"M166 {BASE}L166 196C166 150 190 110 210 64"),
            svg(f"M254 {BASE}L254 196C254 150 230 110 210 64"),
            svg("M110 262L166 262"),
            svg("M254 262L310 262"),
        ],
        (210, 300, 92, 96),
    )
    cover(
        p,
        [(128, 148), (150, 124), (186, 96), (210, 62), (234, 96), (270, 124), (292, 148)],
        s,
        22,
        [(116, 196), (210, 200), (304, 196)],
    )
    p.shape(oval(210, 46, 17), "#FF8FA3", 4.2, (5, 5), None)
    p.flat(oval(204, 40, 4.5), "#FFFFFF", 0.9)
    for x, r, c in ((72, 198, "#FFC145"), (348, 198, "#8F8BE8")):
        p.shape(oval(x, r - 8, 12), c, 3.8, (4, 4), None)
        p.flat(oval(x - 4, r - 12, 3), "#FFFFFF", 0.9)
    # furnace door
    p.shape(
        arch(176, 232, 68, 96),
        "#C77F62",
        4.2,
        (5, 4),
        (3, 3),
        sil=False,
        inside=bricks(176, 236, 244, 328, "#C77F62", 1.8, 15, 9),
    )
    p.shape(
        arch(190, 252, 40, 50),
        "#FF9A3C",
        3.8,
        None,
        None,
        sil=False,
        inside=lambda q: q.flat(oval(210, 298, 19, 28), "#FFE58A"),
    )
    p.shape(
        rect(12, BASE - 26, 396, 28, 6),
        "#E8D8C6",
        4.6,
        (6, 6),
        (3, 3),
        inside=bricks(12, BASE - 26, 408, BASE, "#D9C5B2", 1.5, 30, 12),
    )
    # vases of finished glass
    for x, c, h in ((54, "#FF8FA3", 40), (86, "#FFC145", 28), (330, "#8F8BE8", 34), (364, "#5CC8E8", 44)):
        p.shape(
            smooth(
                [
                    (x - 5, BASE - 26 - h),
                    (x + 5, BASE - 26 - h),
                    (x + 4, BASE - 26 - h * 0.6),
                    (x + 12, BASE - 36),
                    (x + 8, BASE - 26),
                    (x - 8, BASE - 26),
                    (x - 12, BASE - 36),
                    (x - 4, BASE - 26 - h * 0.6),
                ]
            ),
            c,
            3.2,
            (4, 3),
            None,
            sil=False,
        )
    bush(p, 34, BASE + 8, 18, s)
    bush(p, 386, BASE + 8, 17, s)


def kite_works(p, s):
    """A tall tent-roofed loft, striped like a kite, with a launching mast."""
    p.ground(212, BASE, 180)
    red = s.roof("#F0604D")
    # mast
    p.rope(svg("M356 60L356 350"), WOOD, 10)
    p.shape(rect(330, 166, 52, 11, 4), WOOD, 3.8, (3, 3), None)
    p.stroke(svg("M356 76Q300 108 262 116"), INK, 4)
    for x, y, c in ((336, 87, HONEY), (314, 98, "#5CC8E8"), (290, 108, "#FF8FA3")):
        p.shape(poly([(x - 9, y + 1), (x + 9, y - 4), (x + 3, y + 20)], 2), c, 3, None, None)
    # house
    p.shape(
        poly([(92, BASE), (92, 232), (304, 232), (304, BASE)], 4),
        "#FBE6BE",
        4.6,
        (10, 3),
        None,
        inside=planks(92, 220, 304, BASE, "#E9CF9D", 22),
    )
    cx = 198
    roof = svg(
        f"M{cx} 34C{cx + 18} 116 {cx + 66} 190 346 252C{cx + 96} 262 {cx + 50} 258 {cx} 262"
        f"C{cx - 50} 258 {cx - 96} 262 50 252C{cx - 66} 190 {cx - 18} 116 {cx} 34Z"
    )
    strip = [svg(f"M{cx} 30L{cx + a} 280L{cx + b} 280Z") for a, b in ((-160, -92), (-34, 34), (92, 160))]
    p.shape(roof, red, 5, (12, 8), (6, 4), inside=stripes(strip, CREAM))
    cover(
        p,
        [(72, 240), (128, 190), (168, 122), (cx, 36), (228, 122), (268, 190), (324, 240)],
        s,
        24,
        [(62, 252), (130, 258), (cx, 262), (266, 258), (334, 252)],
    )
    # the kite on the gable
    kite = poly([(cx, 110), (cx + 34, 156), (cx, 220), (cx - 34, 156)], 4)
    p.shape(
        kite,
        "#5CC8E8",
        4.2,
        (5, 5),
        None,
        sil=False,
        inside=stripes(
            [poly([(cx, 108), (cx + 36, 156), (cx, 156)]), poly([(cx, 222), (cx - 36, 156), (cx, 156)])], HONEY
        ),
    )
    p.stroke(svg(f"M{cx} 112L{cx} 218"), INK, 3)
    p.stroke(svg(f"M{cx - 32} 156L{cx + 32} 156"), INK, 3)
    p.shape(oval(cx, 32, 10), HONEY, 4, (3, 3), None)
    # open shop front
    p.shape(
        arch(146, 272, 104, 80),
        "#7A4A4C",
        4.2,
        None,
        None,
        sil=False,
        inside=lambda q: q.flat(
            oval(198, 330, 70, 50), q.gradient([(0, "#FFD977", 0.8), (1, "#FFD977", 0)], radial=True)
        ),
    )
    small_kite(p, 172, 316, 15, "#8F8BE8", CREAM)
    small_kite(p, 222, 312, 16, "#8CCB5E", HONEY)
    p.shape(rect(136, 332, 124, 21, 4), WOOD, 4, (4, 4), (3, 3), inside=planks(136, 332, 260, 353, WOOD, 10, True))
    window(p, 106, 282, 24, 32, box=s)
    window(p, 268, 282, 24, 32, box=s)
    # rolls of cloth and a kite leaning on the wall
    for x, c in ((326, "#5CC8E8"), (342, "#FF8FA3"), (376, HONEY)):
        p.shape(rect(x, BASE - 50, 15, 54, 7), c, 3.6, (4, 2), None)
    small_kite(p, 52, 306, 36, HONEY, red)


def small_kite(p, x, y, r, a, b, sil=True):
    body = poly(
        [(x, y - r * 1.2), (x + r * 0.85, y - r * 0.2), (x, y + r * 1.4), (x - r * 0.85, y - r * 0.2)], r * 0.08
    )
    p.shape(
        body,
        a,
        max(2.8, r * 0.12),
        None,
        None,
        sil=sil,
        inside=stripes(
            [
                poly([(x, y - r * 1.3), (x + r, y - r * 0.2), (x, y - r * 0.2)]),
                poly([(x, y + r * 1.5), (x - r, y - r * 0.2), (x, y - r * 0.2)]),
            ],
            b,
        ),
    )
    p.stroke(svg(f"M{x:.1f} {y - r * 1.15:.1f}L{x:.1f} {y + r * 1.35:.1f}"), INK, 2.4)
    p.stroke(svg(f"M{x - r * .8:.1f} {y - r * .2:.1f}L{x + r * .8:.1f} {y - r * .2:.1f}"), INK, 2.4)


def clock_loft(p, s):
    """A slender tower that carries a clock too big for it."""
    p.ground(208, BASE, 165)
    wine = s.roof("#A9475F")
    wall = "#D9A777"
    # side workshop
    p.shape(rect(262, 252, 122, BASE - 252, 4), wall, 4.4, (8, 3), None, inside=planks(262, 252, 384, BASE, wall, 20))
    p.shape(
        poly([(250, 264), (268, 206), (366, 206), (402, 264)], 8),
        wine,
        4.5,
        (8, 7),
        (5, 5),
        inside=tiles(246, 206, 404, 264, wine),
    )
    cover(p, [(270, 206), (364, 206)], s, 20, [(254, 262), (398, 262)])
    window(p, 326, 284, 34, 38, box=s)
    # tower
    cx = 190
    p.shape(
        poly([(126, BASE), (138, 200), (242, 200), (254, BASE)], 4),
        wall,
        4.6,
        (11, 3),
        (4, 0),
        inside=planks(120, 196, 256, BASE, wall, 21),
    )
    for d in (-1, 1):
        p.shape(poly([(cx + d * 54, 250), (cx + d * 54, 210), (cx + d * 86, 210)], 5), WOOD, 4, (3, 3), None)
    head = poly([(102, 214), (102, 92), (278, 92), (278, 214)], 10)
    p.shape(head, "#F3DDB0", 4.8, (11, 8), (5, 5))
    for x in (104, 264):
        p.shape(rect(x, 94, 13, 118, 3), WOOD, 3.4, (3, 0), None, sil=False)
    roof = svg(f"M78 106C126 92 160 66 {cx} 14C220 66 254 92 302 106C262 116 118 116 78 106Z")
    p.shape(roof, wine, 4.8, (10, 8), (6, 5), inside=tiles(76, 6, 304, 116, wine, 21, 20))
    cover(
        p,
        [(92, 100), (136, 76), (166, 48), (cx, 16), (214, 48), (244, 76), (288, 100)],
        s,
        22,
        [(86, 106), (cx, 114), (294, 106)],
    )
    # face
    p.shape(oval(cx, 158, 60), HONEY, 4.6, (6, 6), (4, 4), sil=True)
    p.shape(oval(cx, 158, 47), "#FFFBEF", 3.8, (-5, -5), None, sil=False)
    for k in range(12):
        a = k * math.pi / 6
        r = 38
        p.flat(
            oval(cx + math.sin(a) * r, 158 - math.cos(a) * r, 4.4 if k % 3 == 0 else 2.6),
            "#A9475F" if k % 3 == 0 else INK,
        )
    # pendulum window
    p.shape(
        arch(164, 232, 52, 70),
        "#6B4048",
        4,
        None,
        None,
        sil=False,
        inside=lambda q: q.flat(
            oval(190, 276, 40, 40), q.gradient([(0, "#FFD977", 0.65), (1, "#FFD977", 0)], radial=True)
        ),
    )
    door(p, 166, 314, 48, 40, "#A9475F", WOOD, False)
    # brass gears leaning at the wall
    gear(p, 72, 314, 36, "#E5A93C")
    gear(p, 34, 332, 20, "#C9806A")
    gear(p, 290, 338, 15, "#E5A93C")


def gear(p, x, y, r, color, teeth=8, line=4, sil=True):
    pts = []
    for k in range(teeth * 4):
        a = (k - 0.5) * 2 * math.pi / (teeth * 4)
        rr = r if k % 4 in (0, 1) else r * 0.78
        pts.append((x + math.cos(a) * rr, y + math.sin(a) * rr))
    p.shape(poly(pts, r * 0.06), color, line, (r * 0.12, r * 0.12), (r * 0.08, r * 0.08), sil=sil)
    p.shape(oval(x, y, r * 0.36), light(color, 0.35), line * 0.8, None, None, sil=False)
    p.shape(oval(x, y, r * 0.13), INK, 0, None, None, sil=False)


def music_box(p, s):
    """A carousel of a house with a horn that sings."""
    p.ground(212, BASE, 180)
    pink = s.roof("#F58FB0")
    cx = 206
    # horn behind
    horn = svg("M96 214C84 176 62 140 10 122C4 112 42 56 66 52C70 100 100 146 132 196Z")
    p.shape(horn, HONEY, 4.6, (7, 7), (5, 4), tone="#C8622E")
    p.shape(oval(38, 87, 17, 46).turn(38, 38, 87), "#C9743A", 4.4, (-4, -4), None)
    # drum
    p.shape(poly([(98, BASE), (98, 200), (314, 200), (314, BASE)], 8), "#FFE3E6", 4.8, (13, 4), (5, 0))
    for y in (226, 322):
        p.shape(rect(92, y, 228, 18, 7), HONEY, 4, (6, 4), (3, 3), tone="#C8622E")
    for i in range(9):
        p.flat(oval(108 + i * 24.5, 331, 4), "#B5603A")
        p.flat(oval(108 + i * 24.5, 235, 4), "#B5603A")
    door(p, cx - 27, 254, 54, 98, "#D95F8C", HONEY)
    window(p, 118, 262, 34, 44, box=s)
    window(p, 260, 262, 34, 44, box=s)
    # carousel top
    roof = svg(f"M70 196C112 172 170 142 {cx} 70C242 142 300 172 342 196Z")
    edges = (70, 109, 148, 187, 225, 264, 303, 342)
    strip = [poly([(cx, 66), (edges[i], 200), (edges[i + 1], 200)]) for i in range(1, 7, 2)]
    p.shape(roof, pink, 4.8, (10, 6), (6, 5), inside=stripes(strip, CREAM))
    for i in range(7):
        x0, x1 = edges[i], edges[i + 1]
        p.shape(
            svg(f"M{x0} 192L{x1} 192L{x1} 208C{x1} 232 {x0} 232 {x0} 208Z"), CREAM if i % 2 else pink, 4, (4, 5), None
        )
    cover(
        p,
        [(92, 186), (140, 158), (180, 122), (cx, 74), (232, 122), (272, 158), (320, 186)],
        s,
        22,
        [(74, 200), (cx, 206), (338, 200)],
    )
    p.rope(svg(f"M{cx} 72L{cx} 40"), WOOD, 6)
    note(p, cx + 2, 50, 1.15, "#8F5FD0")
    p.shape(rect(312, 272, 26, 16, 4), "#8E7682", 4, (3, 3), None)
    bush(p, 60, BASE + 5, 24, s)
    bush(p, 372, BASE + 5, 22, s)


def note(p, x, y, k, color, sil=True):
    p.shape(
        oval(x - 8 * k, y, 8 * k, 6.5 * k).turn(-18, x - 8 * k, y) + rect(x - 3 * k, y - 30 * k, 5 * k, 29 * k, 2),
        color,
        0,
        None,
        None,
        sil=sil,
    )
    p.shape(
        smooth(
            [
                (x - 2 * k, y - 31 * k),
                (x + 16 * k, y - 22 * k),
                (x + 14 * k, y - 10 * k),
                (x + 8 * k, y - 17 * k),
                (x - 1 * k, y - 20 * k),
            ]
        ),
        color,
        0,
        None,
        None,
        sil=sil,
    )


def observatory(p, s):
    """A round tower under a starry dome with a brass telescope."""
    p.ground(208, BASE, 180)
    night = s.roof("#5B5BB0")
    stone = "#DCCFE0"
    # wing
    p.shape(rect(40, 262, 90, BASE - 262, 4), stone, 4.4, (5, 3), None, inside=bricks(40, 262, 130, BASE, stone, 1.1))
    p.shape(svg("M26 268C30 226 60 208 86 208C112 208 142 226 146 268Z"), night, 4.5, (7, 7), (5, 5))
    cover(p, [(36, 246), (58, 218), (86, 208), (114, 218), (136, 246)], s, 16)
    window(p, 62, 284, 32, 38, box=s)
    # tower
    p.shape(
        poly([(114, BASE), (126, 196), (306, 196), (318, BASE)], 4),
        stone,
        4.8,
        (14, 4),
        (5, 0),
        inside=bricks(116, 200, 316, BASE, stone, 1.0, 28, 14),
    )
    # telescope behind the front half of the dome
    tube = rect(216, 98, 138, 40, 8).turn(-36, 216, 118)
    p.shape(tube, HONEY, 4.8, (6, 8), (4, 5), tone="#C8622E")
    for d, c, w, h in ((132, "#E08B3A", 22, 56), (74, "#E08B3A", 14, 50)):
        p.shape(rect(216 + d - w / 2, 118 - h / 2, w, h, 6).turn(-36, 216, 118), c, 4.4, (4, 5), (3, 3))
    dome = svg("M98 206C94 128 140 70 216 70C292 70 338 128 334 206Z")

    def sky(q):
        q.flat(poly([(200, 60), (258, 60), (282, 210), (222, 210)], 4), "#2F2C5E")
        for x, y, r in (
            (136, 150, 8),
            (166, 108, 6),
            (178, 168, 5),
            (306, 160, 7),
            (292, 112, 4),
            (128, 188, 4),
            (216, 100, 0),
        ):
            if r:
                star(q, x, y, r, "#FFE58A")

    p.shape(dome, night, 5, (12, 9), (7, 6), inside=sky)
    p.stroke(svg("M200 72L222 206"), INK, 4)
    p.stroke(svg("M258 78L282 206"), INK, 4)
    p.shape(tube, HONEY, 4.8, (6, 8), (4, 5), tone="#C8622E", sil=False)
    for d, c, w, h in ((132, "#E08B3A", 22, 56), (74, "#E08B3A", 14, 50), (8, "#E08B3A", 22, 50)):
        p.shape(rect(216 + d - w / 2, 118 - h / 2, w, h, 6).turn(-36, 216, 118), c, 4.4, (4, 5), (3, 3), sil=False)
    cover(p, [(104, 170), (116, 128), (146, 92), (184, 74)], s, 22, [(104, 200), (216, 208), (328, 200)])
    p.shape(rect(92, 196, 248, 20, 8), "#F3E7D8", 4.4, (5, 4), (3, 3))
    door(p, 186, 258, 58, 94, "#5B5BB0", HONEY)
    star(p, 215, 236, 13, HONEY, 3.4)
    window(p, 138, 246, 28, 40)
    window(p, 264, 246, 28, 40)
    bush(p, 346, BASE + 5, 25, s)
    bush(p, 384, BASE + 7, 17, s)
    bush(p, 132, BASE + 7, 15, s)


def star(p, x, y, r, fill, line=0, sil=False):
    pts = []
    for k in range(10):
        a = k * math.pi / 5 - math.pi / 2
        rr = r if k % 2 == 0 else r * 0.48
        pts.append((x + math.cos(a) * rr, y + math.sin(a) * rr))
    p.shape(poly(pts, r * 0.12), fill, line, None, None, sil=sil)


def porter(p, s):
    """The porter's depot: a barn with a wide door and a bell."""
    p.ground(210, BASE, 190)
    red = s.roof(ROOF)
    wall = "#F7DFAE"
    # bell turret
    p.shape(rect(182, 66, 56, 62, 3), wall, 4.2, (5, 3), None)
    p.shape(arch(194, 78, 32, 48), "#7A4A4C", 3.6, None, None, sil=False)
    p.shape(
        smooth([(203, 96), (210, 90), (217, 96), (222, 114), (198, 114)], True, 0.8),
        HONEY,
        3.4,
        (3, 3),
        None,
        sil=False,
    )
    p.shape(
        poly([(166, 74), (210, 28), (254, 74)], 7),
        red,
        4.4,
        (7, 6),
        (4, 4),
        inside=tiles(166, 28, 254, 76, red, 17, 17),
    )
    cover(p, [(172, 70), (210, 30), (248, 70)], s, 14)
    p.shape(
        poly([(66, BASE), (66, 210), (354, 210), (354, BASE)], 4),
        wall,
        4.8,
        (11, 3),
        None,
        inside=planks(66, 200, 354, BASE, "#E5C68C", 24),
    )
    roof = poly([(34, 230), (84, 116), (336, 116), (386, 230)], [9, 11, 11, 9])
    p.shape(roof, red, 5, (11, 9), (6, 6), inside=tiles(30, 116, 390, 230, red, 24, 24))
    cover(
        p,
        [(66, 158), (86, 116), (334, 116), (354, 158)],
        s,
        26,
        [(42, 226), (126, 230), (210, 230), (294, 230), (378, 226)],
    )
    # big door
    p.shape(arch(132, 222, 156, 130), WOOD, 4.4, (5, 4), (3, 3), sil=False)
    p.shape(
        arch(144, 234, 132, 118),
        "#6B4048",
        4,
        None,
        None,
        sil=False,
        inside=lambda q: q.flat(
            oval(210, 320, 84, 72), q.gradient([(0, "#FFD977", 0.85), (1, "#FFD977", 0)], radial=True)
        ),
    )
    crate(p, 158, 352, 42, 38)
    crate(p, 166, 314, 34, 30, "#E6B673")
    sack(p, 236, 352, 46, 50)
    for x, d in ((96, 1), (288, -1)):
        p.shape(
            rect(x, 258, 38, 94, 3),
            "#C95A44",
            4,
            (5, 4),
            (3, 3),
            sil=False,
            inside=planks(x, 258, x + 38, 352, "#C95A44", 10),
        )
        p.stroke(svg(f"M{x + 3} 346L{x + 35} 264" if d > 0 else f"M{x + 35} 346L{x + 3} 264"), CREAM, 5)
    # sign with a wheel
    p.shape(oval(210, 174, 31), CREAM, 4.2, (4, 4), None, sil=False)
    wheel(p, 210, 174, 20, WOOD, 5, sil=False)
    lantern(p, 78, 240, 0.9)
    lantern(p, 342, 240, 0.9)
    barrel(p, 370, BASE + 4, 42, 52)
    sack(p, 44, BASE + 4, 48, 50)
    sack(p, 20, BASE + 8, 34, 36, "#DDBF8A")


def wheel(p, x, y, r, color, spokes=6, line=3.6, sil=True):
    p.shape(oval(x, y, r), color, line, (r * 0.14, r * 0.14), (2, 2), sil=sil)
    p.shape(oval(x, y, r * 0.7), CREAM, line * 0.8, None, None, sil=False)
    for k in range(spokes):
        a = k * 2 * math.pi / spokes
        path = Path([("M", [(x, y)]), ("L", [(x + math.cos(a) * r * 0.74, y + math.sin(a) * r * 0.74)])])
        p.stroke(path, INK, r * 0.2 + 4)
        p.stroke(path, color, r * 0.2)
    p.shape(oval(x, y, r * 0.22), color, line * 0.8, None, None, sil=False)


WORKSHOPS = {
    "HoneyTerrace": honey_terrace,
    "HerbGarden": herb_garden,
    "Pottery": pottery,
    "PaperMill": paper_mill,
    "CandleLoft": candle_loft,
    "GlassHouse": glass_house,
    "KiteWorks": kite_works,
    "ClockLoft": clock_loft,
    "MusicBoxStudio": music_box,
    "Observatory": observatory,
}


HARBOUR_SIZE = (600, 420)


def sky_harbour(p, s):
    """A pier on stilts with a warehouse and a crane; clouds drift below its deck."""
    deck, foot = 318, 412
    blue = s.roof("#3F9EC2")
    for x in (60, 170, 290, 410, 530):
        p.shape(rect(x - 11, deck, 22, foot - deck, 6), "#A8703E", 4.4, (7, 0), (3, 0))
    for x in (60, 170, 290, 410):
        p.rope(svg(f"M{x + 8} {deck + 30}L{x + 112} {foot - 24}"), "#B87C42", 7, 3.2)
    # crane behind the deck
    p.rope(svg("M470 316L470 76"), WOOD, 20, 4)
    p.rope(svg("M478 200L552 92"), "#B87C42", 9, 3.4)
    p.rope(svg("M408 92L584 70"), WOOD, 16, 4)
    p.rope(svg("M470 62L574 70"), "#E9D2A4", 3, 2.4)
    p.rope(svg("M470 62L414 90"), "#E9D2A4", 3, 2.4)
    p.shape(rect(456, 46, 28, 40, 6), "#B87C42", 4.2, (5, 3), (3, 3))
    p.shape(oval(568, 72, 12), "#8E7682", 4, (3, 3), None)
    crate(p, 392, 124, 38, 34, "#B98A6A")
    # warehouse
    p.shape(
        poly([(66, deck), (66, 168), (322, 168), (322, deck)], 4),
        "#F9E5BF",
        4.8,
        (12, 3),
        None,
        inside=planks(66, 160, 322, deck, "#E5C68C", 23),
    )
    roof = svg("M34 196C60 150 66 112 84 78C150 62 238 62 304 78C322 112 328 150 354 196C260 206 128 206 34 196Z")
    p.shape(roof, blue, 5, (12, 9), (6, 6), inside=tiles(30, 66, 358, 206, blue, 24, 24))
    cover(
        p,
        [(62, 136), (84, 80), (194, 66), (304, 80), (326, 136)],
        s,
        28,
        [(42, 194), (118, 202), (194, 203), (270, 202), (346, 194)],
    )
    p.shape(arch(140, 206, 108, 112), WOOD, 4.4, (5, 4), (3, 3), sil=False)
    p.shape(
        arch(152, 218, 84, 100),
        "#6B4048",
        4,
        None,
        None,
        sil=False,
        inside=lambda q: q.flat(
            oval(194, 300, 66, 66), q.gradient([(0, "#FFD977", 0.85), (1, "#FFD977", 0)], radial=True)
        ),
    )
    crate(p, 166, deck, 40, 34)
    barrel(p, 220, deck, 24, 32)
    window(p, 92, 232, 28, 36, box=s)
    window(p, 268, 232, 28, 36, box=s)
    # wings over the door
    for d in (-1, 1):
        wing = [
            (194 + d * x, y) for x, y in ((6, 138), (34, 122), (64, 124), (56, 136), (48, 144), (36, 152), (16, 158))
        ]
        p.shape(smooth(wing, True, 0.7), CREAM, 4, (3, 4), None, sil=False)
    p.shape(oval(194, 146, 15), HONEY, 4, (4, 4), (3, 3), sil=False)
    # deck
    p.shape(
        rect(14, deck - 4, 572, 24, 7), WOOD, 4.8, (5, 7), (4, 4), inside=planks(14, deck - 4, 586, deck + 20, WOOD, 34)
    )
    for x in (380, 586 - 16):
        p.shape(rect(x - 9, deck - 44, 18, 44, 5), "#B87C42", 4, (4, 2), (3, 3))
        if s is WINTER:
            p.shape(oval(x, deck - 45, 12, 6), SNOW, 3.4, None, None)
    p.stroke(svg(f"M386 {deck - 34}Q476 {deck - 6} 564 {deck - 34}"), INK, 10)
    p.stroke(svg(f"M386 {deck - 34}Q476 {deck - 6} 564 {deck - 34}"), "#E9D2A4", 4.4)
    crate(p, 404, deck - 2, 46, 42)
    crate(p, 440, deck - 2, 40, 34, "#E6B673")
    sack(p, 506, deck - 2, 42, 42)
    barrel(p, 40, deck - 2, 36, 46)
    lantern(p, 338, 204, 1)


def empty_plot(p, s, locked=False, soil=None):
    """A fenced patch that waits for its workshop; the sign is left free for an icon."""
    grows = not soil and s is not WINTER
    soil = soil or {"Winter": "#E4EDF5", "Fall": "#B98A5B"}.get(s.name, "#C79A66")
    patch = smooth(
        [(24, 176), (60, 140), (150, 122), (270, 122), (360, 140), (396, 176), (350, 210), (210, 222), (70, 210)]
    )
    p.shape(patch, soil, 4.4, (-8, -8), None)
    for x, y, w in ((96, 162, 34), (150, 190, 42), (262, 186, 46), (306, 160, 32), (208, 206, 26)):
        p.stroke(svg(f"M{x} {y}Q{x + w / 2} {y + 7} {x + w} {y}"), dark(soil, 0.4), 4, 0.7)
    for x in (36, 112, 308, 384):
        p.shape(rect(x - 8, 112 if 40 < x < 380 else 128, 16, 58, 6), WOOD, 4, (4, 2), (3, 3))
    for a, b in (((36, 146), (112, 130)), ((308, 130), (384, 146))):
        m = ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2 + 18)
        p.stroke(Path([("M", [a]), ("Q", [m, b])]), INK, 10)
        p.stroke(Path([("M", [a]), ("Q", [m, b])]), "#E9D2A4", 4.4)
    plot_sign(p, s, locked)
    if s is FALL:
        leaves(p, [(110, 196), (300, 200)], 8)
    if grows:
        for x, y in ((58, 200), (344, 196), (170, 214)):
            grass_tuft(p, x, y, 13, s.leaf)


def plot_sign(p, s, locked=False):
    pole(p, 210, 96, 196, 18)
    board = "#B9A6A0" if locked else "#DDA05C"
    p.shape(rect(136, 14, 148, 112, 16), board, 4.8, (7, 7), (5, 5), inside=planks(136, 14, 284, 126, board, 28, True))
    p.shape(rect(150, 28, 120, 84, 11), CREAM if not locked else "#E6DCD6", 3.8, (-4, -4), None, sil=False)
    if locked:
        p.stroke(svg("M194 68L194 56C194 38 226 38 226 56L226 68"), INK, 15)
        p.stroke(svg("M194 68L194 56C194 38 226 38 226 56L226 68"), "#CFC6CC", 7)
        p.shape(rect(182, 64, 56, 40, 9), HONEY, 4.2, (5, 5), (3, 3), sil=False)
        p.shape(oval(210, 80, 6), INK, 0, None, None, sil=False)
        p.stroke(svg("M210 80L210 92"), INK, 5)
    if s is WINTER:
        snow(p, [(138, 18), (282, 18)], 15)
    elif s is FALL:
        leaves(p, [(142, 16), (200, 16)], 8)
    elif s is SPRING:
        garland(p, [(140, 20), (210, 22), (280, 20)], s)


PIER_SIZE = (600, 300)


def empty_pier(p, s):
    """A bare landing stage that waits for its harbour."""
    deck, foot = 198, 292
    for x in (60, 170, 290, 410, 530):
        p.shape(rect(x - 11, deck, 22, foot - deck, 6), "#A8703E", 4.4, (7, 0), (3, 0))
    for x in (60, 170, 290, 410):
        p.rope(svg(f"M{x + 8} {deck + 30}L{x + 112} {foot - 24}"), "#B87C42", 7, 3.2)
    plot_sign(p, s)
    p.shape(
        rect(14, deck - 4, 572, 24, 7), WOOD, 4.8, (5, 7), (4, 4), inside=planks(14, deck - 4, 586, deck + 20, WOOD, 34)
    )
    if s is WINTER:
        snow(p, [(14, deck - 4), (586, deck - 4)], 8)
    barrel(p, 40, deck - 2, 36, 46)
    crate(p, 404, deck - 2, 46, 42)


def grass_tuft(p, x, y, r, color, line=3):
    p.shape(
        smooth(
            [
                (x - r, y),
                (x - r * 1.1, y - r * 0.9),
                (x - r * 0.45, y - r * 0.5),
                (x, y - r * 1.5),
                (x + r * 0.4, y - r * 0.5),
                (x + r * 1.1, y - r),
                (x + r, y),
            ],
            True,
            0.5,
        ),
        color,
        line,
        (3, 3),
        None,
        sil=False,
    )
