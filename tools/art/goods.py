"""The goods of the workshops, 160 x 160, and the crates that hold them."""
from buildings import *


def honey(p):
    p.shape(rect(30, 52, 100, 94, 30), "#FFB52E", 5.5, (12, 10), (6, 4), tone="#C8562E")
    p.flat(rect(44, 70, 12, 46, 6), "#FFFFFF", 0.75)
    p.shape(rect(38, 34, 84, 24, 9), CREAM, 5.5, (6, 6), None)
    p.shape(
        smooth(
            [
                (28, 34),
                (50, 16),
                (110, 16),
                (132, 34),
                (122, 50),
                (108, 42),
                (94, 54),
                (78, 42),
                (62, 56),
                (46, 42),
                (36, 50),
            ],
            True,
            0.8,
        ),
        "#F0604D",
        5.5,
        (5, 7),
        (5, 5),
    )
    hexagon(p, 84, 102, 25, CREAM, 5)
    hexagon(p, 84, 102, 13, "#FF9F1C", 0)


def herbs(p):
    for x, y, t, c in ((46, 62, -28, "#8ED06A"), (114, 62, 28, "#6DB65B"), (80, 50, 0, "#9CDB72")):
        p.shape(
            smooth([(x, y - 42), (x + 19, y - 6), (x, y + 44), (x - 19, y - 6)], True, 0.9).turn(t, x, y),
            c,
            5.5,
            (7, 4),
            (4, 4),
        )
        p.stroke(svg(f"M{x} {y - 26}L{x} {y + 34}").turn(t, x, y), "#4B8C46", 4)
    for x, y, t in ((62, 44, -12), (100, 44, 13)):
        for k in range(4):
            q = oval(x, y - 24 + k * 14, 9 + k * 1.2, 9).turn(t, x, y + 40)
            p.shape(q, "#B58CE6", 4, (4, 4), (2, 2))
    p.shape(
        smooth([(60, 104), (100, 104), (116, 146), (98, 140), (80, 150), (62, 140), (44, 146)], True, 0.7),
        "#6DB65B",
        5.5,
        (7, 6),
        (3, 3),
    )
    p.shape(rect(54, 92, 52, 19, 9), "#F0604D", 5, (5, 5), (3, 3))


def pots(p):
    for d in (-1, 1):
        handle = svg(f"M{80 + d * 26} 42C{80 + d * 66} 34 {80 + d * 62} 82 {80 + d * 44} 84")
        p.rope(handle, "#DB7A55", 9, 5)
    p.shape(
        svg("M56 40C60 56 26 66 26 98C26 124 44 146 56 146L104 146C116 146 134 124 134 98C134 66 100 56 104 40Z"),
        "#E8875F",
        5.5,
        (14, 8),
        (7, 5),
        inside=lambda q: (
            q.flat(rect(0, 84, 160, 28), CREAM),
            q.stroke(smooth([(18 + k * 12, 92 if k % 2 else 104) for k in range(12)], False, 0.6), "#4FA7A5", 6),
        ),
    )
    p.shape(rect(46, 22, 68, 21, 9), "#F2A27C", 5.5, (6, 6), (4, 4))


def paper(p):
    for i, y in enumerate((118, 98, 78)):
        p.shape(
            rect(18 + i * 4, y, 116, 26, 6).turn((2, -2, 1)[i], 80, y),
            "#FFFDF5" if i % 2 else "#F6E8C8",
            5,
            (6, 6),
            None,
        )
    p.shape(rect(26, 34, 108, 36, 17).turn(-9, 80, 52), "#FFFDF5", 5.5, (6, 9), None)
    p.shape(oval(131, 44, 11, 17).turn(-9, 131, 44), "#E9D2A4", 5, None, None)
    p.stroke(smooth([(127, 47), (131, 38), (136, 44), (131, 50)], False), INK, 3.4)
    p.shape(rect(66, 32, 19, 42, 4).turn(-9, 80, 52), "#4D86C6", 5, (4, 4), (3, 3), sil=False)


def candles(p):
    for x, y, w, c in ((46, 84, 40, "#FF9FB6"), (112, 70, 42, HONEY), (80, 52, 46, "#FFF3DA")):
        p.shape(rect(x - w / 2, y, w, 148 - y, 9), c, 5.5, (9, 4), (5, 4), tone="#B5656E")
        p.shape(
            smooth(
                [
                    (x - w / 2 - 1, y + 7),
                    (x, y - 6),
                    (x + w / 2 + 1, y + 7),
                    (x + w * 0.36, y + 26),
                    (x + w * 0.1, y + 14),
                    (x - w * 0.18, y + 34),
                    (x - w * 0.36, y + 15),
                ],
                True,
                0.8,
            ),
            light(c, 0.55),
            4,
            None,
            None,
            sil=False,
        )
        p.stroke(svg(f"M{x} {y - 3}L{x} {y - 10}"), INK, 5, sil=True)
        p.shape(
            smooth([(x, y - 42), (x + 11, y - 19), (x, y - 7), (x - 11, y - 19)], True, 0.9),
            "#FF9F3C",
            4.4,
            (3, 3),
            None,
        )
        p.flat(oval(x, y - 16, 4.5, 7), "#FFE58A")


def glass(p):
    p.shape(
        svg("M66 34L66 66C40 76 26 94 26 112C26 134 46 148 80 148C114 148 134 134 134 112C134 94 120 76 94 66L94 34Z"),
        "#7EE0D0",
        5.5,
        (13, 9),
        (7, 5),
        tone="#1F7F97",
        inside=lambda q: (
            q.flat(smooth([(10, 108), (46, 98), (80, 108), (116, 98), (150, 106), (150, 160), (10, 160)]), "#38B6C4"),
            q.flat(oval(64, 124, 6), "#FFFFFF", 0.7),
            q.flat(oval(96, 130, 8), "#FFFFFF", 0.5),
            q.flat(oval(84, 114, 4.5), "#FFFFFF", 0.7),
        ),
    )
    p.flat(smooth([(42, 108), (48, 90), (62, 80), (58, 92), (50, 108)]), "#FFFFFF", 0.9)
    p.shape(rect(56, 26, 48, 15, 7), "#B9F2E6", 5, (4, 4), None)
    p.shape(rect(66, 8, 28, 23, 7), "#C98B4B", 5, (5, 4), (3, 3))


def kites(p):
    p.stroke(smooth([(86, 120), (102, 128), (92, 142), (112, 150), (130, 140)], False), INK, 6, sil=True)
    for x, y in ((102, 130), (124, 145)):
        for d in (-1, 1):
            p.shape(
                poly([(x, y), (x + d * 15, y - 8), (x + d * 15, y + 8)], 3),
                "#5CC8E8" if x < 110 else HONEY,
                4,
                None,
                None,
            )
    body = poly([(80, 10), (134, 52), (86, 126), (22, 58)], 6)
    p.shape(
        body,
        "#F0604D",
        5.5,
        (7, 7),
        (6, 6),
        inside=stripes([poly([(80, 0), (144, 50), (80, 56)]), poly([(86, 134), (10, 58), (80, 56)])], HONEY),
    )
    p.stroke(svg("M80 14L86 122"), INK, 4.4)
    p.stroke(svg("M26 58L130 53"), INK, 4.4)


def clocks(p):
    for d in (-1, 1):
        p.rope(svg(f"M{80 + d * 30} 124L{80 + d * 44} 146"), "#8E7682", 9, 4.5)
        p.shape(oval(80 + d * 37, 32, 20, 15).turn(d * 36, 80 + d * 37, 32), "#F0604D", 5, (4, 5), (3, 3))
    p.shape(rect(74, 12, 12, 22, 5), HONEY, 4.5, None, None)
    p.shape(oval(80, 84, 56), HONEY, 5.5, (9, 9), (6, 6), tone="#C8562E")
    p.shape(oval(80, 84, 42), "#FFFBEF", 5, (-6, -6), None, sil=False)
    for k in range(4):
        a = k * math.pi / 2
        p.flat(oval(80 + math.sin(a) * 32, 84 - math.cos(a) * 32, 4), "#A9475F")
    p.stroke(svg("M80 84L80 58"), INK, 7)
    p.stroke(svg("M80 84L98 94"), INK, 7)
    p.flat(oval(80, 84, 6), "#F0604D")


def music_boxes(p):
    p.shape(poly([(30, 74), (22, 24), (118, 24), (126, 74)], 9), "#D95F8C", 5.5, (7, 7), (5, 5))
    p.shape(poly([(42, 70), (36, 36), (106, 36), (112, 70)], 5), "#7A3C66", 4.4, None, None, sil=False)
    note(p, 82, 68, 1.05, HONEY, False)
    p.rope(svg("M126 108L146 108L146 88"), "#8E7682", 7, 4.2)
    p.shape(oval(146, 84, 9), HONEY, 4.5, (3, 3), None)
    p.shape(rect(20, 72, 110, 74, 10), "#F58FB0", 5.5, (9, 9), (6, 6))
    p.shape(rect(20, 72, 110, 17, 7), HONEY, 5, (4, 4), (3, 3), sil=False, tone="#C8562E")
    p.shape(
        svg("M75 134C46 114 52 96 66 100C71 101 74 106 75 109C76 106 79 101 84 100C98 96 104 114 75 134Z"),
        CREAM,
        4.5,
        (4, 4),
        None,
        sil=False,
    )


def star_maps(p):
    p.shape(poly([(30, 34), (130, 34), (130, 126), (30, 126)], 4), "#5B5BB0", 5.5, (7, 6), (5, 5))
    pts = [(50, 98), (68, 66), (96, 82), (112, 54)]
    p.stroke(Path([("M", [pts[0]])] + [("L", [q]) for q in pts[1:]]), "#BFC3F5", 4)
    for (x, y), r in zip(pts, (10, 13, 9, 12)):
        star(p, x, y, r, "#FFE58A")
    p.flat(oval(112, 102, 9), "#FFE58A")
    p.flat(oval(116, 99, 8), "#5B5BB0")
    for y in (20, 120):
        p.shape(rect(20, y, 120, 23, 11), "#F3DDB0", 5.5, (5, 7), (4, 4))
        for x in (12, 136):
            p.shape(rect(x, y + 4, 13, 15, 5), "#E08B3A", 4.5, (3, 3), None)


GOODS = {
    "HoneyTerrace": ("Honey", honey),
    "HerbGarden": ("Herbs", herbs),
    "Pottery": ("Pots", pots),
    "PaperMill": ("Paper", paper),
    "CandleLoft": ("Candles", candles),
    "GlassHouse": ("Glass", glass),
    "KiteWorks": ("Kites", kites),
    "ClockLoft": ("Clocks", clocks),
    "MusicBoxStudio": ("MusicBoxes", music_boxes),
    "Observatory": ("StarMaps", star_maps),
}


def parcel(p):
    """A tied box: any of the goods, ready to leave."""
    p.shape(
        rect(22, 40, 116, 104, 10),
        "#E6B673",
        5.5,
        (11, 10),
        (6, 6),
        inside=planks(22, 40, 138, 144, "#E6B673", 34, True),
    )
    p.shape(rect(68, 40, 24, 104, 2), ROOF, 4.5, None, None, sil=False)
    p.shape(rect(22, 80, 116, 22, 2), ROOF, 4.5, None, None, sil=False)
    for d in (-1, 1):
        p.shape(smooth([(80, 40), (80 + d * 18, 14), (80 + d * 42, 20), (80 + d * 32, 40)]), ROOF, 5, (4, 4), (3, 3))


def storage(p, draw, color):
    """An open crate, 140 x 130, with or without its goods."""
    p.shape(poly([(20, 72), (30, 52), (110, 52), (120, 72)], 5), "#6B4048", 4.6, None, None)
    if draw:
        for x, y, k in ((44, 42, 0.42), (96, 42, 0.42), (70, 44, 0.5)):
            p.nest(draw, x, y, k, outer=6)
    p.shape(rect(14, 68, 112, 54, 8), WOOD, 5, (7, 7), (5, 5), inside=planks(14, 68, 126, 122, WOOD, 18, True))
    for x in (14, 108):
        p.shape(rect(x, 68, 18, 54, 6), "#DDA25E", 4, (3, 3), None, sil=False)
    p.shape(oval(70, 95, 17), color, 4, (4, 4), (3, 3), sil=False)
