"""Those who carry: villagers of each workshop, the porter with his barrow, the airship."""
from goods import *

SKIN = ("#FFD3B0", "#E9AE85", "#C98560", "#FFE0C4", "#B5734F")
# leg and arm angles of the four steps, and how far the body lifts
STEPS = ((26, 0), (4, 4), (-26, 0), (-4, 4))


def leg(p, x, y, angle, length, trousers, boot="#7B5A66"):
    limb = rect(x - 6, y, 12, length, 5).turn(angle, x, y)
    p.shape(limb, trousers, 3.4, (3, 2), None)
    p.shape(rect(x - 7, y + length - 5, 19, 12, 5.5).turn(angle * 0.8, x, y), boot, 3.4, (3, 3), None)


def hat(p, kind, x, y, c):
    """x y = middle of the head, which has a radius of 21."""
    if kind == "straw":
        p.shape(oval(x, y - 11, 31, 8), "#F5CE72", 3.6, (3, 3), (2, 2))
        p.shape(
            smooth([(x - 17, y - 12), (x - 12, y - 29), (x + 12, y - 29), (x + 17, y - 12)], True, 0.7),
            "#F5CE72",
            3.6,
            (4, 3),
            (3, 3),
        )
        p.stroke(svg(f"M{x - 15} {y - 15}L{x + 15} {y - 15}"), c, 5)
    elif kind == "cap":
        p.shape(
            svg(
                f"M{x - 22} {y - 6}C{x - 22} {y - 34} {x + 20} {y - 34} {x + 21} {y - 8}L{x + 35} {y - 5}L{x + 33} {y}L{x - 22} {y - 3}Z"
            ),
            c,
            3.6,
            (4, 4),
            (3, 3),
        )
    elif kind == "scarf":
        p.shape(
            svg(f"M{x - 22} {y}C{x - 25} {y - 32} {x + 20} {y - 34} {x + 21} {y - 7}L{x - 20} {y + 1}Z"),
            c,
            3.6,
            (4, 4),
            (3, 3),
        )
        p.shape(poly([(x - 20, y - 2), (x - 36, y - 8), (x - 33, y + 10)], 4), c, 3.4, None, None)
    elif kind == "beret":
        p.shape(
            smooth([(x - 22, y - 9), (x - 28, y - 22), (x - 4, y - 32), (x + 24, y - 22), (x + 21, y - 10)]),
            c,
            3.6,
            (4, 4),
            (3, 3),
        )
        p.stroke(svg(f"M{x - 2} {y - 30}L{x + 1} {y - 36}"), INK, 4.5, sil=True)
    elif kind == "cone":
        p.shape(
            svg(
                f"M{x - 24} {y - 7}C{x - 8} {y - 18} {x - 8} {y - 31} {x - 15} {y - 37}C{x + 8} {y - 36} {x + 18} {y - 20} {x + 24} {y - 7}Z"
            ),
            c,
            3.6,
            (4, 4),
            (3, 3),
        )
        star(p, x + 3, y - 17, 6, "#FFE58A")
    elif kind == "top":
        p.shape(rect(x - 15, y - 35, 30, 27, 4), c, 3.6, (4, 3), (3, 3))
        p.shape(rect(x - 25, y - 13, 50, 8, 4), c, 3.6, None, None)
        p.stroke(svg(f"M{x - 13} {y - 16}L{x + 13} {y - 16}"), HONEY, 5)
    elif kind == "fur":
        p.shape(oval(x - 17, y + 3, 8, 14), "#FFF3E0", 3.6, (2, 3), None)
        p.shape(svg(f"M{x - 21} {y - 8}C{x - 21} {y - 38} {x + 19} {y - 38} {x + 20} {y - 8}Z"), c, 3.6, (4, 4), (3, 3))
        p.shape(rect(x - 25, y - 17, 50, 13, 6.5), "#FFF3E0", 3.6, (3, 3), None)
    elif kind == "bobble":
        p.shape(oval(x - 1, y - 36, 8), "#FFF3E0", 3.4, (2, 2), None)
        p.shape(svg(f"M{x - 21} {y - 8}C{x - 21} {y - 40} {x + 19} {y - 40} {x + 20} {y - 8}Z"), c, 3.6, (4, 4), (3, 3))
        p.stroke(svg(f"M{x - 18} {y - 9}L{x + 18} {y - 9}"), "#FFF3E0", 7)
    elif kind == "reed":
        p.shape(poly([(x - 35, y - 5), (x, y - 35), (x + 35, y - 5)], [7, 5, 7]), "#EBC36F", 3.6, (5, 4), (3, 3))
        p.stroke(svg(f"M{x - 20} {y - 12}L{x + 20} {y - 12}"), c, 4)


def head(p, x, y, skin, hair, kind, c, blink=False):
    p.shape(
        smooth(
            [(x - 23, y - 4), (x - 14, y - 21), (x + 6, y - 21), (x + 10, y - 8), (x - 10, y + 14), (x - 23, y + 12)]
        ),
        hair,
        3.6,
        None,
        None,
    )
    p.shape(oval(x, y, 21, 20), skin, 3.6, (4, 4), (3, 3))
    p.flat(
        smooth([(x - 20, y - 8), (x - 6, y - 19), (x + 16, y - 13), (x + 2, y - 9), (x - 8, y + 1), (x - 17, y + 6)]),
        hair,
    )
    p.flat(oval(x + 8, y + 1, 2.7, 3.8), INK)
    p.flat(oval(x + 17, y + 1, 2.2, 3.6), INK)
    p.flat(oval(x + 5, y + 9, 4.6, 3), "#F2868A", 0.6)
    p.stroke(svg(f"M{x + 9} {y + 10}Q{x + 13} {y + 13} {x + 16} {y + 9}"), INK, 2.6)
    hat(p, kind, x, y, c)


# workshop: hat, hat colour, tunic, apron, skin, hair
FOLK = {
    "HoneyTerrace": ("straw", "#F0604D", "#FFFFFF", HONEY, 0, "#8A4F3A"),
    "HerbGarden": ("scarf", "#6DB65B", "#F6E2B8", "#8ED06A", 1, "#5A3A34"),
    "Pottery": ("scarf", "#4FA7A5", "#E8875F", "#C9BDB4", 2, "#3F2C32"),
    "PaperMill": ("cap", "#4D86C6", "#FFF1D6", "#4D86C6", 3, "#D98A4B"),
    "CandleLoft": ("beret", "#9B73C9", "#FFF3DA", "#B797DE", 0, "#E3B25A"),
    "GlassHouse": ("cap", "#38A89D", "#7ED9CC", "#F7FBF3", 4, "#33262E"),
    "KiteWorks": ("beret", "#F0604D", "#5CC8E8", HONEY, 1, "#7A4A3C"),
    "ClockLoft": ("top", "#A9475F", "#D9A777", "#A9475F", 3, "#B9B0B5"),
    "MusicBoxStudio": ("beret", "#F58FB0", "#FFE3E6", "#D95F8C", 2, "#4A2F3A"),
    "Observatory": ("cone", "#5B5BB0", "#DCCFE0", "#5B5BB0", 0, "#F3EDE8"),
}


def villager(p, name, step, loaded):
    """104 x 130, walking to the right."""
    kind, c, tunic, apron, skin, hair = FOLK[name]
    angle, lift = STEPS[step]
    x, y = 46, 92 - lift
    p.ground(x + 4, 121, 25, 5, 0.3)
    leg(p, x, y, -angle, 20, "#6F5F7E")
    if loaded:
        p.nest(GOODS[name][1], 80, 78 - lift * 1.5, 0.29, outer=9)
    else:
        p.shape(rect(x - 5, 66 - lift, 11, 25, 5).turn(angle, x, 68 - lift), dark(tunic, 0.2), 3.4, None, None)
    leg(p, x, y, angle, 20, "#7F6E90")
    p.shape(
        svg(
            f"M{x - 14} {62 - lift}L{x + 14} {62 - lift}C{x + 21} {78 - lift} {x + 22} {90 - lift} {x + 20} {99 - lift}"
            f"L{x - 20} {99 - lift}C{x - 22} {90 - lift} {x - 21} {78 - lift} {x - 14} {62 - lift}Z"
        ),
        tunic,
        3.6,
        (5, 4),
        (3, 3),
        inside=lambda q: q.flat(rect(x - 1, 66 - lift, 30, 40, 7), apron),
    )
    head(p, x + 1, 45 - lift, SKIN[skin], hair, kind, c)
    if loaded:
        p.shape(rect(x - 4, 70 - lift, 29, 11, 5.5).turn(14, x, 75 - lift), tunic, 3.4, (3, 3), None)
        p.shape(oval(x + 25, 83 - lift, 6.2), SKIN[skin], 3.2, None, None)
    else:
        p.shape(rect(x - 6, 67 - lift, 12, 24, 6).turn(-angle * 1.1, x, 70 - lift), tunic, 3.4, (3, 3), None)
        a = math.radians(-angle * 1.1)
        p.shape(oval(x - math.sin(a) * 24, 70 - lift + math.cos(a) * 24, 5.8), SKIN[skin], 3.2, None, None)


COAT, CAP = "#4D86C6", ROOF


def heap(p, x, y, k=1.0):
    """What the porter fetched; x y = middle of the barrow's rim."""
    crate(p, x - 34 * k, y + 8, 30 * k, 30 * k, "#E6B673", 3.4)
    crate(p, x - 8 * k, y - 12 * k, 24 * k, 21 * k, "#F2C98C", 3.4)
    sack(p, x + 18 * k, y + 8, 34 * k, 36 * k)


def porter_side(p, step, full):
    """170 x 140, pushing his barrow to the right."""
    angle, lift = STEPS[step]
    x, y = 42, 98 - lift
    p.ground(84, 130, 62, 6, 0.3)
    leg(p, x, y, -angle, 22, "#6B5566")
    leg(p, x, y, angle, 22, "#7F6878")
    p.shape(
        svg(
            f"M{x - 15} {66 - lift}L{x + 14} {66 - lift}C{x + 21} {84 - lift} {x + 22} {96 - lift} {x + 19} {106 - lift}"
            f"L{x - 20} {106 - lift}C{x - 23} {94 - lift} {x - 22} {82 - lift} {x - 15} {66 - lift}Z"
        ),
        COAT,
        3.8,
        (5, 4),
        (3, 3),
    )
    p.stroke(svg(f"M{x - 19} {94 - lift}L{x + 20} {94 - lift}"), "#8A5A3C", 6)
    head(p, x + 3, 48 - lift, SKIN[0], "#A8623C", "cap", CAP)
    p.flat(smooth([(x + 11, 58 - lift), (x + 20, 54 - lift), (x + 27, 58 - lift), (x + 19, 61 - lift)]), "#A8623C")
    # barrow
    p.rope(svg("M62 90L104 102"), "#9A6242", 6, 3)
    p.rope(svg("M92 106L88 126"), "#9A6242", 6, 3)
    wheel(p, 142, 115, 15, WOOD, 4)
    if full:
        heap(p, 119, 82)
    p.shape(
        poly([(80, 82), (158, 82), (142, 108), (92, 108)], 7),
        "#DDA25E",
        4,
        (5, 5),
        (4, 4),
        inside=planks(80, 82, 158, 108, "#DDA25E", 12, True),
    )
    p.shape(rect(x, 76 - lift, 27, 11, 5.5).turn(24, x, 80 - lift), light(COAT, 0.12), 3.4, (3, 3), None)
    p.shape(oval(x + 24, 91 - lift * 0.4, 6.4), SKIN[0], 3.2, None, None)


def porter_up(p, step, full):
    """130 x 150, seen from behind, the barrow before him."""
    angle, lift = STEPS[step]
    x = 65
    p.ground(x, 141, 34, 6, 0.3)
    if full:
        heap(p, 65, 52, 0.95)
    p.shape(
        poly([(26, 52), (104, 52), (96, 84), (34, 84)], 8),
        "#DDA25E",
        4,
        (5, 5),
        (4, 4),
        inside=planks(26, 52, 104, 84, "#DDA25E", 13, True),
    )
    for d in (-1, 1):
        k = d * angle / 26
        p.shape(rect(x + d * 10 - 7, 112 - lift, 14, 24 + k * 4, 5), "#7F6878", 3.4, (3, 2), None)
        p.shape(rect(x + d * 10 - 8, 128 + k * 4, 16, 11, 5), "#7B5A66", 3.4, None, None)
    p.shape(
        svg(
            f"M{x - 19} {80 - lift}L{x + 19} {80 - lift}C{x + 26} {96 - lift} {x + 26} {110 - lift} {x + 24} {120 - lift}"
            f"L{x - 24} {120 - lift}C{x - 26} {110 - lift} {x - 26} {96 - lift} {x - 19} {80 - lift}Z"
        ),
        COAT,
        3.8,
        (6, 4),
        (3, 3),
    )
    p.stroke(svg(f"M{x - 23} {108 - lift}L{x + 23} {108 - lift}"), "#8A5A3C", 6)
    for d in (-1, 1):
        p.shape(
            rect(x + d * 25 - 6, 80 - lift, 12, 27, 6).turn(d * -6, x + d * 25, 80),
            light(COAT, 0.12),
            3.4,
            (3, 3),
            None,
        )
        p.rope(svg(f"M{x + d * 29} 104L{x + d * 31} 80"), "#9A6242", 5, 2.8)
        p.shape(oval(x + d * 28, 106 - lift, 6), SKIN[0], 3.2, None, None)
    p.shape(oval(x, 62 - lift, 22, 21), "#A8623C", 3.8, (4, 4), None)
    p.shape(
        svg(
            f"M{x - 24} {62 - lift}C{x - 26} {28 - lift} {x + 26} {28 - lift} {x + 24} {62 - lift}Q{x} {70 - lift} {x - 24} {62 - lift}Z"
        ),
        CAP,
        3.8,
        (5, 5),
        (4, 4),
    )


def porter_down(p, step, full):
    """130 x 150, coming towards us, the barrow before him."""
    angle, lift = STEPS[step]
    x = 65
    p.ground(x, 141, 44, 6, 0.3)
    for d in (-1, 1):
        k = d * angle / 26
        p.shape(rect(x + d * 10 - 7, 94 - lift, 14, 24 + k * 3, 5), "#7F6878", 3.4, (3, 2), None)
    p.shape(
        svg(
            f"M{x - 18} {60 - lift}L{x + 18} {60 - lift}C{x + 25} {76 - lift} {x + 25} {92 - lift} {x + 23} {102 - lift}"
            f"L{x - 23} {102 - lift}C{x - 25} {92 - lift} {x - 25} {76 - lift} {x - 18} {60 - lift}Z"
        ),
        COAT,
        3.8,
        (6, 4),
        (3, 3),
    )
    for yy in (70, 80):
        p.flat(oval(x, yy - lift, 2.6), HONEY)
    hy = 42 - lift
    p.shape(oval(x, hy, 22, 21), SKIN[0], 3.8, (4, 4), (3, 3))
    for d in (-1, 1):
        p.flat(oval(x + d * 8, hy + 4, 2.8, 3.9), INK)
        p.flat(oval(x + d * 13, hy + 11, 4.4, 3), "#F2868A", 0.6)
    p.flat(
        smooth([(x - 12, hy + 14), (x - 5, hy + 9), (x, hy + 11), (x + 5, hy + 9), (x + 12, hy + 14), (x, hy + 15)]),
        "#A8623C",
    )
    p.shape(
        svg(
            f"M{x - 24} {hy - 3}C{x - 25} {hy - 34} {x + 25} {hy - 34} {x + 24} {hy - 3}Q{x} {hy - 11} {x - 24} {hy - 3}Z"
        ),
        CAP,
        3.8,
        (5, 5),
        (4, 4),
    )
    p.shape(
        svg(f"M{x - 21} {hy - 4}Q{x} {hy - 13} {x + 21} {hy - 4}Q{x} {hy + 5} {x - 21} {hy - 4}Z"),
        dark(CAP, 0.25),
        3.2,
        None,
        None,
    )
    for d in (-1, 1):
        p.shape(
            rect(x + d * 25 - 6, 64 - lift, 12, 28, 6).turn(d * -10, x + d * 25, 64),
            light(COAT, 0.12),
            3.4,
            (3, 3),
            None,
        )
        p.shape(oval(x + d * 30, 92 - lift * 0.5, 6), SKIN[0], 3.2, None, None)
    p.shape(oval(x, 130, 9, 13), WOOD, 3.8, (3, 3), None)
    if full:
        heap(p, x, 95, 0.8)
    p.shape(
        poly([(22, 94), (108, 94), (98, 126), (32, 126)], 9),
        "#DDA25E",
        4,
        (6, 6),
        (4, 4),
        inside=planks(22, 94, 108, 126, "#DDA25E", 13, True),
    )


def airship_sack(p):
    """Hangs from the rail once there is enough to fill it."""
    p.rope(svg("M22 6L22 18"), "#B5503C", 3, 2)
    sack(p, 22, 54, 32, 40)


def airship(p, frame, loaded, hull_color=CREAM, stripe="#5CB9DE", fins=ROOF, emblem=lambda p: star(p, 150, 89, 15, CREAM)):
    """300 x 262, bow to the right."""
    hull = svg("M24 92C24 46 76 14 154 14C234 14 284 58 288 92C284 126 234 168 154 168C76 168 24 138 24 92Z")
    p.shape(poly([(48, 66), (12, 36), (12, 146), (48, 118)], 14), fins, 5, (5, 5), (4, 4))
    for x in (96, 150, 204):
        p.rope(svg(f"M{x} 150L{x + (150 - x) * .25} 210"), "#E9D2A4", 3, 2.6)
    strip = [
        svg("M-10 60C80 44 220 44 310 60L310 92C220 84 80 84 -10 92Z"),
        svg("M-10 122C80 132 220 132 310 122L310 150C220 164 80 164 -10 150Z"),
    ]
    p.shape(hull, hull_color, 5.4, (14, 16), (8, 7), inside=stripes(strip, stripe))
    for x in (86, 214):
        p.stroke(svg(f"M{x} 22Q{x + (16 if x > 150 else -16)} 92 {x} 160"), dark(hull_color, 0.45), 3.4, 0.6)
    p.shape(oval(150, 88, 25), HONEY, 4.4, (5, 5), (4, 4), sil=False)
    emblem(p)
    # propeller
    p.rope(svg("M82 230L56 230"), "#8E7682", 6, 3)
    h = 25 if frame else 12
    p.shape(oval(54, 230 - h * 0.62, 7, h * 0.62), HONEY, 3.6, None, None)
    p.shape(oval(54, 230 + h * 0.62, 7, h * 0.62), HONEY, 3.6, None, None)
    if loaded:
        crate(p, 94, 214, 36, 34, "#E6B673", 3.6)
        sack(p, 150, 215, 38, 38)
        crate(p, 172, 214, 34, 30, "#F2C98C", 3.6)
    p.shape(
        svg("M80 210L224 210C220 238 206 252 186 252L112 252C94 252 84 236 80 210Z"),
        WOOD,
        5,
        (8, 7),
        (5, 5),
        inside=planks(80, 210, 224, 254, WOOD, 14, True),
    )
    p.shape(rect(74, 204, 156, 13, 6), "#DDA25E", 4.4, (3, 4), (3, 3))
    for x in (122, 152, 182):
        p.shape(oval(x, 233, 7), "#FFE08A", 3.4, None, None, sil=False)
