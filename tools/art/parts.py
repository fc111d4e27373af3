"""The moving parts of the buildings: one small picture each, and where and how each moves."""
from buildings import *


def puff(p, r, turn):
    """A soft ball of smoke made of three lobes."""
    c = r + 5
    lobes = [
        (c + math.cos(a + turn) * r * 0.42, c + math.sin(a + turn) * r * 0.34, r * (0.66 - 0.08 * k))
        for k, a in enumerate((0, 2.1, 4.2))
    ]
    for color, d in (("#D9CCDD", 0), ("#FFFDF8", -r * 0.12)):
        for x, y, rr in lobes:
            p.flat(oval(x + d, y + d, rr), color)


def bee(p, wing):
    for a in ((-58 + wing), (-14 + wing)):
        p.shape(oval(28, 12, 8, 13).turn(a * 0.55, 28, 24), "#E4F6FF", 3, None, None)
    body = oval(27, 31, 17, 13)
    p.shape(body, HONEY, 3.4, (3, 4), (2, 2), inside=stripes([rect(21, 10, 6, 40), rect(33, 10, 6, 40)], INK))
    p.flat(oval(15.5, 28, 2.6), INK)
    p.stroke(svg("M13 20Q8 15 7 18"), INK, 2.6)


def water_wheel(p):
    c, r = 70, 58
    for k in range(8):
        a = k * 45
        p.shape(rect(c - 9, c - r - 7, 18, 20, 4).turn(a, c, c), "#B87C42", 3.6, (3, 3), None)
    p.shape(oval(c, c, r - 4) + oval(c, c, r - 20), WOOD, 0, None, None, sil=False)
    ring = f'<path d="{(oval(c, c, r - 3) + oval(c, c, r - 17)).d()}" fill-rule="evenodd" fill="{WOOD}" stroke="{INK}" stroke-width="4"/>'
    p.top.pop()
    p.raw(ring)
    for k in range(4):
        path = svg(f"M{c} {c - r + 18}L{c} {c + r - 18}").turn(k * 45, c, c)
        p.stroke(path, INK, 13)
        p.stroke(path, "#DDA05C", 6)
    p.shape(oval(c, c, 12), "#8E7682", 4, (3, 3), None, sil=False)


def flame(p):
    p.flat(
        oval(40, 46, 38),
        p.gradient([(0, "#FFE08A", 0.8), (0.5, "#FFC145", 0.35), (1, "#FFC145", 0)], radial=True),
        under=True,
    )
    p.shape(smooth([(40, 8), (52, 34), (55, 52), (40, 68), (25, 52), (29, 36)], True, 0.9), "#FF9F3C", 4, (4, 3), None)
    p.flat(smooth([(40, 32), (47, 50), (40, 63), (33, 50)]), "#FFE58A")


def glow(p):
    p.flat(oval(80, 80, 78), p.gradient([(0, "#FFD25E", 0.8), (0.45, "#FFB04A", 0.35), (1, "#FFB04A", 0)], radial=True))


def sparkle(p):
    k = 22
    p.flat(
        svg(
            f"M{k} 2Q{k + 3} {k - 3} {2 * k - 2} {k}Q{k + 3} {k + 3} {k} {2 * k - 2}Q{k - 3} {k + 3} 2 {k}Q{k - 3} {k - 3} {k} 2Z"
        ),
        "#FFFFFF",
    )


def part_star(p):
    star(p, 24, 25, 17, "#FFE58A", 3.4, True)


def part_kite(p, a, b):
    x, y, r = 44, 48, 34
    p.stroke(smooth([(x, y + r * 1.4), (x + 9, 112), (x - 7, 128), (x + 6, 146)], False), INK, 4.4)
    for k, (tx, ty) in enumerate(((x + 7, 108), (x - 5, 126), (x + 5, 144))):
        for d in (-1, 1):
            p.shape(poly([(tx, ty), (tx + d * 11, ty - 6), (tx + d * 11, ty + 6)], 2), (a, b)[k % 2], 2.6, None, None)
    small_kite(p, x, y, r, a, b)


def flag(p, color, phase):
    w = 5 * phase
    p.shape(
        svg(f"M6 10C22 {2 - w} 40 {18 + w} 66 {8 - w}L58 {24} L66 {40 - w}C40 {50 + w} 22 {34 - w} 6 42Z"),
        color,
        4,
        (3, 5),
        (3, 3),
    )


def clock_hand(p, length, w):
    """Points up; its hub lies `length` below the top."""
    p.flat(rect(12 - w / 2, 2, w, length + 6, w / 2), INK)
    p.shape(oval(12, length, 5.5), "#A9475F", 2.6, None, None, sil=False)


def pendulum(p):
    p.rope(svg("M22 6L22 46"), HONEY, 4, 2.4)
    p.shape(oval(22, 50, 14), HONEY, 3.8, (4, 4), (3, 3), tone="#C8622E")


def crank(p):
    p.rope(svg("M20 20L20 56L38 56"), "#8E7682", 8, 3.4)
    p.shape(rect(32, 47, 26, 18, 8), "#D95F8C", 3.8, (4, 4), (3, 3))
    p.shape(oval(20, 20, 10), HONEY, 3.8, (3, 3), None)


def hook(p):
    p.rope(svg("M36 4L36 58"), "#E9D2A4", 3, 2.4)
    p.rope(svg("M36 58L14 84"), "#E9D2A4", 3, 2.4)
    p.rope(svg("M36 58L58 84"), "#E9D2A4", 3, 2.4)
    p.shape(oval(36, 57, 7), "#8E7682", 3.6, None, None)
    crate(p, 10, 126, 52, 42)


def butterfly(p, spread):
    for d in (-1, 1):
        w = 15 * spread
        p.shape(
            smooth([(24, 22), (24 + d * w, 6), (24 + d * w * 1.25, 18), (24 + d * w * 0.7, 25)]),
            "#FF9EC2",
            3,
            (2, 3),
            None,
        )
        p.shape(
            smooth([(24, 24), (24 + d * w * 0.9, 27), (24 + d * w * 0.8, 38), (24 + d * w * 0.2, 33)]),
            "#FFD65A",
            3,
            (2, 2),
            None,
        )
    p.shape(rect(21.5, 13, 5, 24, 2.5), INK, 0, None, None, sil=False)


def firefly(p):
    p.flat(oval(32, 32, 30), p.gradient([(0, "#FFFBC4", 1), (0.3, "#F4F07A", 0.65), (1, "#F4F07A", 0)], radial=True))
    p.flat(oval(32, 32, 4), "#FFFFFF")


def sign(p):
    for x in (20, 76):
        p.stroke(svg(f"M{x} 4L{x} 22"), INK, 4.6)
    p.shape(rect(8, 20, 80, 44, 9), "#DDA05C", 4.2, (5, 5), (4, 4), inside=planks(8, 20, 88, 64, "#DDA05C", 15, True))
    p.shape(rect(18, 28, 60, 28, 6), CREAM, 3.2, None, None, sil=False)
    p.stroke(svg("M30 42L62 42"), INK, 5)
    p.shape(poly([(58, 33), (70, 42), (58, 51)], 2), INK, 0, None, None, sil=False)


def platform(p, load=None):
    """Boards from a workshop's door to its storage; they give below a carrier who has gone that share of the way."""
    x0, x1, y0, thick, rest = 8, 174, 8, 11, 24

    def top(x):
        share = min(max((x - x0 - rest) / (x1 - x0 - 2 * rest), 0), 1)
        near = min(share / load, (1 - share) / (1 - load)) if load else 0
        return y0 + 3.5 * (1 - math.cos(math.pi * near))

    def gaps(q):
        for x in range(x0 + 22, x1, 22):
            q.stroke(svg(f"M{x} {top(x)}L{x} {top(x) + thick}"), INK, 2.2, 0.75)

    for x in (x0 + 15, x1 - 15):
        p.shape(rect(x - 9, y0 + thick - 2, 18, 11, 3), dark(WOOD, 0.3), 3.2, None, None)
    edge = [(x, top(x)) for x in range(x0, x1 + 1, 6)]
    under = [(x, y + thick) for x, y in reversed(edge)]
    corners = [4] + [2] * (len(edge) - 2) + [4]
    p.shape(poly(edge + under, corners * 2), "#DDA05C", 3.6, (0, 4), (0, 3), inside=gaps)


# name: (width, height, pivot, outer line, draw)
PARTS = {
    "Part_Smoke1": (48, 48, (0.5, 0.5), 0, lambda p: puff(p, 19, 0)),
    "Part_Smoke2": (60, 60, (0.5, 0.5), 0, lambda p: puff(p, 25, 0.5)),
    "Part_Smoke3": (72, 72, (0.5, 0.5), 0, lambda p: puff(p, 31, 0.9)),
    "Part_Bee1": (50, 50, (0.5, 0.5), 2, lambda p: bee(p, 0)),
    "Part_Bee2": (50, 50, (0.5, 0.5), 2, lambda p: bee(p, 44)),
    "Part_Butterfly1": (48, 46, (0.5, 0.5), 1.5, lambda p: butterfly(p, 1)),
    "Part_Butterfly2": (48, 46, (0.5, 0.5), 1.5, lambda p: butterfly(p, 0.5)),
    "Part_Wheel": (140, 140, (0.5, 0.5), 4, water_wheel),
    "Part_Gear": (84, 84, (0.5, 0.5), 4, lambda p: gear(p, 42, 42, 34, "#E5A93C")),
    "Part_GearSmall": (52, 52, (0.5, 0.5), 4, lambda p: gear(p, 26, 26, 19, "#C9806A")),
    "Part_Candlelight": (80, 84, (0.5, 0.2), 3, flame),
    "Part_Glow": (160, 160, (0.5, 0.5), 0, glow),
    "Part_Sparkle": (44, 44, (0.5, 0.5), 0, sparkle),
    "Part_Star": (48, 48, (0.5, 0.5), 2, part_star),
    "Part_Kite1": (88, 156, (0.5, 0.7), 3.5, lambda p: part_kite(p, "#F0604D", HONEY)),
    "Part_Kite2": (88, 156, (0.5, 0.7), 3.5, lambda p: part_kite(p, "#5CC8E8", CREAM)),
    "Part_Flag1": (74, 54, (0.08, 0.5), 3.5, lambda p: flag(p, HONEY, 0)),
    "Part_Flag2": (74, 54, (0.08, 0.5), 3.5, lambda p: flag(p, HONEY, 1)),
    "Part_HourHand": (24, 32, (0.5, 0.25), 0, lambda p: clock_hand(p, 24, 5.5)),
    "Part_MinuteHand": (24, 44, (0.5, 0.18), 0, lambda p: clock_hand(p, 36, 4.5)),
    "Part_Pendulum": (44, 70, (0.5, 0.92), 2, pendulum),
    "Part_Crank": (66, 74, (0.3, 0.73), 4, crank),
    "Part_Note1": (40, 50, (0.5, 0.5), 2.4, lambda p: note(p, 20, 40, 1, "#8F5FD0", False)),
    "Part_Note2": (40, 50, (0.5, 0.5), 2.4, lambda p: note(p, 20, 40, 1, "#F0604D", False)),
    "Part_Firefly": (64, 64, (0.5, 0.5), 0, firefly),
    "Part_Sign": (96, 72, (0.5, 0.95), 4, sign),
    "Part_Hook": (72, 134, (0.5, 0.97), 4, hook),
    "Part_Platform1": (182, 36, (0.5, 0), 3.4, platform),
    "Part_Platform2": (182, 36, (0.5, 0), 3.4, lambda p: platform(p, 0.3)),
    "Part_Platform3": (182, 36, (0.5, 0), 3.4, lambda p: platform(p, 0.5)),
    "Part_Platform4": (182, 36, (0.5, 0), 3.4, lambda p: platform(p, 0.7)),
}


def smoke(x, y, seconds=3.6):
    return [(f"Part_Smoke{i + 1}", x, y, "rise", seconds, 90, i * seconds / 3) for i in range(3)]


# building: [(sprite, x, y in the drawing, motion, seconds, amount, delay)]
PLACES = {
    "HoneyTerrace": [
        ("Part_Bee1", 90, 90, "fly", 4.2, 46, 0),
        ("Part_Bee1", 330, 200, "fly", 3.4, 34, 1.1),
        ("Part_Bee1", 262, 60, "fly", 5.0, 40, 2.3),
    ],
    "HerbGarden": smoke(89, 78)
    + [("Part_Butterfly1", 330, 130, "fly", 4.6, 36, 0), ("Part_Butterfly1", 60, 270, "fly", 5.4, 30, 2)],
    "Pottery": smoke(127, 56) + [("Part_Glow", 127, 318, "pulse", 1.3, 0.12, 0)],
    "PaperMill": [("Part_Wheel", 340, 264, "spin", 7, 360, 0)] + smoke(237, 32, 4.4),
    "CandleLoft": [
        ("Part_Candlelight", 206, 74, "pulse", 0.9, 0.1, 0),
        ("Part_Candlelight", 96, 190, "pulse", 1.1, 0.1, 0.3),
        ("Part_Candlelight", 318, 146, "pulse", 1.0, 0.1, 0.6),
    ],
    "GlassHouse": [
        ("Part_Glow", 210, 280, "pulse", 1.6, 0.14, 0),
        ("Part_Sparkle", 158, 150, "pulse", 2.2, 1, 0),
        ("Part_Sparkle", 258, 110, "pulse", 2.6, 1, 0.9),
        ("Part_Sparkle", 62, 250, "pulse", 2.4, 1, 1.6),
    ],
    "KiteWorks": [
        ("Part_Kite1", 392, 130, "sway", 3.4, 10, 0),
        ("Part_Kite2", 74, 92, "sway", 4.2, 12, 1),
        ("Part_Flag1", 358, 62, "wave", 0.8, 0, 0),
    ],
    "ClockLoft": [
        ("Part_HourHand", 190, 158, "spin", 60, 360, 0),
        ("Part_MinuteHand", 190, 158, "spin", 8, 360, 0),
        ("Part_Pendulum", 190, 238, "sway", 1.6, 16, 0),
        ("Part_Gear", 72, 314, "spin", 9, 360, 0),
        ("Part_GearSmall", 34, 332, "spin", 5, -360, 0),
    ],
    "MusicBoxStudio": [
        ("Part_Crank", 344, 280, "spin", 4, 360, 0),
        ("Part_Note1", 34, 60, "rise", 3.2, 80, 0),
        ("Part_Note2", 56, 40, "rise", 3.2, 80, 1.6),
    ],
    "Observatory": [
        ("Part_Star", 60, 120, "pulse", 2.4, 0.35, 0),
        ("Part_Star", 372, 150, "pulse", 3.0, 0.35, 0.8),
        ("Part_Sparkle", 106, 60, "pulse", 2.0, 1, 1.4),
    ],
    "Porter": [("Part_Sign", 210, 212, "sway", 2.8, 5, 0), ("Part_Flag1", 212, 26, "wave", 0.8, 0, 0)],
    "SkyHarbour": [("Part_Hook", 568, 76, "sway", 3.4, 7, 0), ("Part_Flag1", 472, 42, "wave", 0.8, 0, 0)],
}
HARBOURS = ("SkyHarbour", "SledgeStation", "LanternWharf")
FRAMES = {
    "Part_Bee1": ["Part_Bee1", "Part_Bee2"],
    "Part_Butterfly1": ["Part_Butterfly1", "Part_Butterfly2"],
    "Part_Flag1": ["Part_Flag1", "Part_Flag2"],
}


def views(places):
    """The view file of each building's parts. Positions go from the drawing's pixels to pixels from its centre, y up."""
    out = {}
    for name, parts in places.items():
        w, h = HARBOUR_SIZE if name in HARBOURS else (W, H)
        lines = ["<!-- Written by tools/art/generate.py. -->", "<Object>"]
        for sprite, x, y, motion, seconds, amount, delay in parts:
            pivot = PARTS[sprite][2]
            line = (
                f'  <MovingPart sprite="{sprite}" anchor="center" pivot="{pivot[0]} {pivot[1]}" '
                f'position="{round(x - w / 2)} {round(h / 2 - y)}" motion="{motion.title()}" seconds="{seconds}"'
            )
            if amount:
                line += f' amount="{amount}"'
            if delay:
                line += f' delay="{round(delay, 2)}"'
            if sprite in FRAMES:
                line += f' frames="{",".join(FRAMES[sprite])}"'
            if motion == "wave":
                line += ' frameTime="0.4"'
            lines.append(line + "/>")
        out[name] = "\n".join([*lines, "</Object>", ""])
    return out
