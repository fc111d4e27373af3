"""The mountainside: terrace rows with paths and stairs, the cliff above the clouds, the summit, clouds, trees, things."""
from buildings import *

ROW_W, ROW_H = 1080, 390
LIP = 272  # the grass of a row ends here, the stone wall below it is the next row's back
PATH_X, PATH_W = 540, 108
SAND = "#F0D6A2"


@dataclass(frozen=True)
class Ground:
    grass: str
    patch: str
    edge: str
    line: str
    sand: str
    stone: str


GROUNDS = {
    "Summer": Ground("#93CF64", "#A6DB77", "#6FB14C", "#4F7E45", SAND, "#C9BDB4"),
    "Fall": Ground("#DACB68", "#E9DC86", "#BE9F45", "#86683A", "#EFD2A0", "#C7B5A4"),
    "Winter": Ground("#E9F2FA", "#F8FCFF", "#BFD6EA", "#7E9CBC", "#E3D6C6", "#B7BCCB"),
    "Spring": Ground("#ABDD70", "#BEE888", "#82BE52", "#5B8C48", "#F5DCAC", "#CFC3BC"),
}


def spot(p, x, y, rx, ry, color, alpha=0.8):
    pts = []
    for k in range(8):
        a = k * math.pi / 4
        m = p.rnd.uniform(0.82, 1.1)
        pts.append((x + math.cos(a) * rx * m, y + math.sin(a) * ry * m))
    p.flat(smooth(pts), color, alpha)


def meadow(p, g, s, x0, y0, x1, y1, keep=lambda x, y: True):
    """Patches, tufts and small flowers on grass; `keep` leaves paths free."""
    for _ in range(int((x1 - x0) * (y1 - y0) / 16000)):
        x, y = p.rnd.uniform(x0, x1), p.rnd.uniform(y0 + 16, y1 - 16)
        spot(p, x, y, p.rnd.uniform(50, 105), p.rnd.uniform(10, 20), g.patch)
    for i in range(int((x1 - x0) * (y1 - y0) / 5200)):
        x, y = p.rnd.uniform(x0 + 14, x1 - 14), p.rnd.uniform(y0 + 24, y1 - 12)
        if not keep(x, y):
            continue
        if i % 3 and s is not WINTER:
            for d in (-6, 0, 6):
                p.stroke(svg(f"M{x + d:.1f} {y:.1f}L{x + d * 1.7:.1f} {y - 11 + abs(d) * .5:.1f}"), g.edge, 4)
        elif s is FALL:
            leaf(p, x, y, 8, p.rnd.uniform(0, 180), p.rnd.choice(("#E8743A", "#D24B3A", "#F4A23A")), 0)
        elif s is WINTER:
            p.stroke(svg(f"M{x - 12:.1f} {y:.1f}Q{x:.1f} {y + 6:.1f} {x + 12:.1f} {y:.1f}"), g.edge, 4, 0.8)
        else:
            blossom(p, x, y, 6.5, s.petals[i % 3], line=0)


def wall(p, g, x0, y0, x1, y1, seed):
    """Retaining wall of big round stones."""
    p.flat(rect(x0, y0, x1 - x0, y1 - y0), dark(g.stone, 0.5))
    y, odd = y0, 0
    while y < y1:
        h = 35
        x = x0 - 40 * odd - p.rnd.uniform(0, 20)
        while x < x1:
            w = p.rnd.uniform(52, 92)
            c = mix(g.stone, p.rnd.choice(("#E8DCD0", "#A89AA4", "#D8C0AA", "#C9BDB4")), 0.4)
            stone = rect(x + 2, y + 2, w - 4, h - 4, 13)
            p.flat(stone, dark(c, 0.28))
            p.flat(rect(x + 2, y + 2, w - 8, h - 10, 12), c)
            p.flat(rect(x + 10, y + 6, w * 0.34, 5, 2.5), "#FFFFFF", 0.4)
            x += w
        y, odd = y + h, 1 - odd


def lip(p, g, s, y, x0=-10, x1=1090):
    """Grass hanging over the top of a wall."""
    segs = [("M", [(x0, y - 30)]), ("L", [(x1, y - 30)]), ("L", [(x1, y)])]
    x = x1
    while x > x0:
        w = p.rnd.uniform(26, 44)
        d = p.rnd.uniform(13, 27)
        segs.append(("C", [(x, y + d * 1.25), (x - w, y + d * 1.25), (x - w, y + 2)]))
        x -= w
    edge = Path(segs + [("Z", [])])
    p.flat(edge.move(0, 8), "#4A3550", 0.28)
    p.flat(edge, g.line)
    p.flat(edge.move(0, -5), g.edge)
    p.flat(edge.move(0, -13), g.grass)


def sand_path(p, g, path, stones=()):
    """A beaten path: the road must stand out from the grass at a glance."""
    p.raw(f'<path d="{path.d()}" fill="{g.line}" stroke="{g.line}" stroke-width="9" stroke-linejoin="round"/>')
    p.shape(path, g.sand, 0, (0, -6), None, sil=False, tone="#C08B55")
    for x, y, r in stones:
        p.flat(oval(x, y + 2.5, r, r * 0.62), dark(g.sand, 0.38))
        p.flat(oval(x, y, r, r * 0.62), light(g.sand, 0.5))


def stairs(p, g, s, x, y0, y1, top=100, bottom=122):
    """Wooden steps with rope rails."""
    n = max(3, round((y1 - y0) / 23))
    h = (y1 - y0) / n
    p.flat(
        poly([(x - top / 2 - 8, y0), (x + top / 2 + 8, y0), (x + bottom / 2 + 12, y1), (x - bottom / 2 - 12, y1)], 4),
        INK,
        0.35,
    )
    for i in range(n):
        w = top + (bottom - top) * (i + 1) / n
        y = y0 + i * h
        p.flat(rect(x - w / 2, y, w, h + 3, 4), "#8F5A3A")
        p.shape(rect(x - w / 2 - 2, y, w + 4, h * 0.64, 4), "#DDA25E", 3.2, (3, 3), (2, 2), sil=False)
        if s is WINTER:
            p.flat(rect(x - w / 2 + 4, y + 2, w * 0.3, h * 0.3, 3), "#FFFFFF")
            p.flat(rect(x + w * 0.12, y + 2, w * 0.32, h * 0.3, 3), "#FFFFFF")
    for d in (-1, 1):
        a, b = (x + d * (top / 2 + 6), y0 - 6), (x + d * (bottom / 2 + 9), y1 - 4)
        for px, py in (a, b):
            p.shape(rect(px - 7.5, py - 36, 15, 42, 5), WOOD, 3.6, (4, 2), (2, 2), sil=False)
            if s is WINTER:
                p.shape(oval(px, py - 36, 10, 5.5), SNOW, 3, None, None, sil=False)
        rope = svg(f"M{a[0]} {a[1] - 26}Q{(a[0] + b[0]) / 2 + d * 5} {(a[1] + b[1]) / 2 - 6} {b[0]} {b[1] - 26}")
        p.stroke(rope, INK, 8.5)
        p.stroke(rope, "#F0DDB4", 3.6)


def wobbly(p, x0, x1, y0, y1, wave=5, step=44):
    """A vertical strip with soft edges; its ends keep their exact width, so that pieces join."""
    n = max(2, round((y1 - y0) / step))
    left = [(x0 + (p.rnd.uniform(-wave, wave) if 0 < i < n else 0), y0 + (y1 - y0) * i / n) for i in range(n + 1)]
    right = [(x1 + (p.rnd.uniform(-wave, wave) if 0 < i < n else 0), y0 + (y1 - y0) * i / n) for i in range(n, -1, -1)]
    a, b = smooth(left, False), smooth(right, False)
    return Path(a.segs + [("L", [right[0]])] + b.segs[1:] + [("Z", [])])


def row(p, s, side, steps_x=PATH_X):
    """One terrace. `side` -1: the workshop stands left, 1: right. The road runs up the middle."""
    g = GROUNDS[s.name]
    p.ink = g.line
    p.flat(rect(0, 0, ROW_W, LIP + 8), g.grass)
    p.flat(rect(0, 0, ROW_W, 64), p.gradient([(0, "#3F5C4A", 0.34), (1, "#3F5C4A", 0)]))
    half = PATH_W / 2

    def free(x, y):
        return abs(x - PATH_X) > half + 16 and not (190 < y and (x - PATH_X) * side > 0 and abs(x - PATH_X) < 330)

    meadow(p, g, s, 0, 0, ROW_W, LIP, free)
    wall(p, g, 0, LIP, ROW_W, ROW_H, 1)
    lip(p, g, s, LIP + 4)
    # road with a branch to the workshop's door
    end = PATH_X + side * 330
    y0, y1 = 206, 258
    r = 34
    e = PATH_X + side * half
    o = PATH_X - side * half
    low = LIP + 6
    if steps_x != PATH_X:
        # towards the harbour the road bends off its line, to stairs that stand elsewhere
        bend = svg(
            f"M{PATH_X + 40} 150C{PATH_X + 40} 220 {steps_x + 60} 216 {steps_x + 50} {low}L{steps_x - 50} {low}"
            f"C{steps_x - 60} 176 {PATH_X - 50} 200 {PATH_X - 54} 110Z"
        )
        sand_path(p, g, bend)
        low = y1 - 2
    road = Path(
        [
            ("M", [(o, -6)]),
            ("L", [(o, 60)]),
            ("C", [(o - side * 7, 110), (o + side * 6, 170), (o, low)]),
            ("L", [(e, low)]),
            ("Q", [(e, y1), (e + side * 22, y1)]),
            ("C", [(e + side * 100, y1 + 6), (end - side * 90, y1 - 5), (end, y1 - 2)]),
            ("C", [(end + side * 34, y1 - 2), (end + side * 34, y0 + 4), (end, y0 + 4)]),
            ("C", [(end - side * 90, y0 - 4), (e + side * 110, y0 + 6), (e + side * r, y0)]),
            ("Q", [(e, y0), (e, y0 - r)]),
            ("C", [(e + side * 6, 120), (e - side * 6, 80), (e, 40)]),
            ("L", [(e, -6)]),
            ("Z", []),
        ]
    )
    pebbles = [
        (PATH_X + dx, y, rr)
        for dx, y, rr in (
            (-22, 36, 13),
            (20, 66, 15),
            (-18, 98, 15),
            (22, 132, 13),
            (-20, 166, 14),
            (14, 198, 15),
            (-20, 232, 14),
            (22, 250, 11),
        )
    ]
    pebbles += [
        (PATH_X + side * dx, y, rr)
        for dx, y, rr in ((84, 238, 13), (128, 226, 12), (172, 242, 13), (222, 228, 12), (272, 240, 13), (318, 230, 12))
    ]
    sand_path(p, g, road, pebbles)
    if steps_x != PATH_X:
        p.flat(
            svg(
                f"M{PATH_X + 36} 120L{PATH_X + 36} 226L{steps_x + 78} 250L{steps_x + 44} {LIP + 2}L{steps_x - 46} {LIP + 2}L{steps_x + 6} 218L{PATH_X - 48} 130Z"
            ),
            g.sand,
        )
    p.ink = INK
    stairs(p, g, s, steps_x, LIP - 4, ROW_H + 6)
    for x in range(-10, ROW_W, 38):
        if abs(x - steps_x) < 88 or steps_x != PATH_X:
            continue
        q = x + p.rnd.uniform(-8, 8)
        grass_foot(p, g, q, ROW_H, p.rnd.uniform(9, 16))


def grass_foot(p, g, x, y, r):
    p.flat(
        smooth(
            [
                (x - r * 1.7, y + 4),
                (x - r, y - r * 0.6),
                (x - r * 0.3, y - r * 0.35),
                (x + r * 0.2, y - r * 1.05),
                (x + r * 0.8, y - r * 0.3),
                (x + r * 1.6, y + 4),
            ]
        ),
        g.edge,
    )


CLIFF_H = 470


def cliff(p, s, steps_x):
    """What carries the lowest terrace: bare rock that sinks into the clouds."""
    g = GROUNDS[s.name]
    rock = mix(g.stone, "#A58FA6", 0.5)
    p.ink = dark(rock, 0.6)
    p.flat(
        rect(0, 0, ROW_W, CLIFF_H),
        p.gradient([(0, dark(rock, 0.22)), (0.5, rock), (0.78, mix(rock, "#DCEFF8", 0.6)), (1, "#EAF6FC")]),
    )
    cols = 9
    for i in range(cols):
        x = i * ROW_W / cols - 30 + p.rnd.uniform(-14, 14)
        w = ROW_W / cols + p.rnd.uniform(14, 50)
        h = p.rnd.uniform(210, 350)
        c = mix(rock, p.rnd.choice(("#C4AFC0", "#8E7A98", "#B9A3B4")), 0.45)
        slab = poly([(x + 8, -20), (x + w, -20), (x + w - 12, h * 0.6), (x + w * 0.62, h), (x + 20, h * 0.82)], 22)
        p.flat(slab.move(7, 9), dark(rock, 0.45), 0.45)
        p.shape(slab, c, 0, (11, 10), None, sil=False)
    for x, y, w in ((700, 130, 88), (930, 64, 100), (826, 232, 74), (90, 90, 90), (620, 260, 60)):
        tuft = smooth(
            [
                (x - w / 2, y),
                (x - w * 0.3, y - 17),
                (x, y - 22),
                (x + w * 0.32, y - 14),
                (x + w / 2, y),
                (x + w * 0.25, y + 10),
                (x, y + 5),
                (x - w * 0.25, y + 12),
            ]
        )
        p.flat(tuft.move(0, 6), g.line)
        p.flat(tuft, g.grass)
    p.flat(rect(0, 0, ROW_W, 70), p.gradient([(0, "#3B2C45", 0.45), (1, "#3B2C45", 0)]))
    p.flat(
        rect(0, 210, ROW_W, CLIFF_H - 210), p.gradient([(0, "#EAF6FC", 0), (0.75, "#EAF6FC", 0.9), (1, "#F4FBFF", 1)])
    )
    p.ink = INK
    stairs(p, g, s, steps_x, -10, 282, 92, 92)


TOP_H = 900  # down to the edge of the last meadow; its wall and stairs follow
SUMMIT_H = TOP_H + ROW_H - LIP


def summit(p, s):
    """Last meadow, a gate to the unknown, and the peaks behind it. Transparent where the sky shows."""
    g = GROUNDS[s.name]
    far, near = "#B9B4D8", "#9A8FB8"
    snow_c = "#FFFFFF"

    def peak(points, color, cap, shade):
        body = poly(points + [(points[-1][0], TOP_H), (points[0][0], TOP_H)], 16)
        p.shape(body, color, 0, (-60, 0), None, sil=False, tone=shade)
        for tip, left, right in cap:
            pts = [tip, left]
            n = 5
            for k in range(1, n):
                x = left[0] + (right[0] - left[0]) * k / n
                y = left[1] + (right[1] - left[1]) * k / n + (30 if k % 2 else -22)
                pts.append((x, y))
            p.shape(poly(pts + [right], 9), snow_c, 0, (34, 4), None, sil=False, tone="#8FB3E0")

    peak(
        [(-260, 700), (150, 250), (250, 360), (330, 300), (620, 700)],
        far,
        [((150, 246), (84, 358), (226, 336))],
        "#8C86BE",
    )
    peak(
        [(460, 700), (760, 330), (850, 400), (960, 262), (1360, 700)],
        far,
        [((960, 258), (880, 372), (1040, 376))],
        "#8C86BE",
    )
    peak(
        [(160, 700), (330, 420), (420, 330), (560, 90), (680, 270), (740, 330), (930, 700)],
        near,
        [((560, 84), (448, 286), (692, 292))],
        "#6E6396",
    )
    p.flat(rect(0, 420, ROW_W, 240), p.gradient([(0, "#F4FAFF", 0), (1, "#F4FAFF", 0.75)]))
    # hills
    hill = svg(
        f"M0 640C120 560 260 560 400 620C520 668 640 640 760 590C880 548 1000 570 1080 620L1080 {TOP_H}L0 {TOP_H}Z"
    )
    p.flat(hill.move(0, -6), g.line)
    p.flat(hill, g.edge)
    hill = svg(f"M0 716C160 660 330 668 480 704C640 738 860 660 1080 706L1080 {TOP_H}L0 {TOP_H}Z")
    p.flat(hill.move(0, -6), g.line)
    p.flat(hill, g.grass)
    p.ink = g.line
    meadow(p, g, s, 0, 730, ROW_W, TOP_H, lambda x, y: abs(x - PATH_X) > 90)
    road = svg(
        f"M{PATH_X - 54} {TOP_H + 6}C{PATH_X - 62} 850 {PATH_X - 40} 800 {PATH_X - 36} 764L{PATH_X + 36} 764"
        f"C{PATH_X + 40} 800 {PATH_X + 62} 850 {PATH_X + 54} {TOP_H + 6}Z"
    )
    sand_path(p, g, road, [(530, 870, 14), (556, 836, 12), (530, 806, 11), (548, 782, 9)])
    wall(p, g, 0, TOP_H, ROW_W, SUMMIT_H, 1)
    lip(p, g, s, TOP_H + 4)
    p.flat(rect(PATH_X - PATH_W / 2, TOP_H - 50, PATH_W, 52), g.sand)
    for x in range(-10, ROW_W, 38):
        if abs(x - PATH_X) > 88:
            grass_foot(p, g, x + p.rnd.uniform(-8, 8), SUMMIT_H, p.rnd.uniform(9, 16))
    p.ink = INK
    stairs(p, g, s, PATH_X, TOP_H - 4, SUMMIT_H + 6)
    for x, y, k in (
        (60, 640, 0.8),
        (140, 626, 1.0),
        (236, 622, 0.75),
        (800, 610, 0.8),
        (890, 592, 1.05),
        (990, 604, 0.85),
        (1050, 628, 0.7),
    ):
        pine(p, x, y, 120 * k, s, 3.4)
    # a vine-grown gate: what lies behind it is for later
    for x in (PATH_X - 72, PATH_X + 72):
        p.shape(rect(x - 13, 660, 26, 124, 7), WOOD, 4.4, (7, 3), (3, 3), sil=False)
        p.shape(rect(x - 18, 770, 36, 22, 6), g.stone, 4, (4, 4), (3, 3), sil=False)
    bow = svg(
        f"M{PATH_X - 90} 676C{PATH_X - 84} 588 {PATH_X + 84} 588 {PATH_X + 90} 676L{PATH_X + 58} 676"
        f"C{PATH_X + 50} 622 {PATH_X - 50} 622 {PATH_X - 58} 676Z"
    )
    p.shape(bow, WOOD, 4.6, (5, 7), (4, 5), sil=False)
    lantern(p, PATH_X, 638, 1.15)
    if s is WINTER:
        snow(p, [(PATH_X - 84, 652), (PATH_X - 60, 626), (PATH_X, 610), (PATH_X + 60, 626), (PATH_X + 84, 652)], 14)
    else:
        for i, a in enumerate(range(200, 345, 13)):
            x, y = PATH_X + math.cos(math.radians(a)) * 84, 676 + math.sin(math.radians(a)) * 62
            p.shape(oval(x, y, 12), s.leaf, 3, (3, 3), None, sil=False)
            if i % 2:
                blossom(p, x, y, 8, s.petals[i % 3])


# --- trees and things ----------------------------------------------------------------------------------------------


def pine(p, x, y, h, s, line=4):
    p.shape(rect(x - h * 0.06, y - h * 0.2, h * 0.12, h * 0.2, 2), "#9A6242", line, None, None)
    c = {"Winter": "#6FA596", "Fall": "#7FA65A", "Spring": "#6FBF72"}.get(s.name, "#4FA06A")
    for k, (w, y0, y1) in enumerate(((0.36, 0.12, 0.52), (0.29, 0.36, 0.76), (0.2, 0.6, 1.0))):
        tier = poly([(x - h * w, y - h * y0), (x, y - h * y1), (x + h * w, y - h * y0)], [h * 0.06, h * 0.05, h * 0.06])
        p.shape(tier, c, line, (h * 0.07, h * 0.03), (h * 0.03, h * 0.03))
        if s is WINTER:
            a = w * 0.62
            p.shape(
                smooth(
                    [
                        (x - h * a, y - h * (y0 + (y1 - y0) * 0.36)),
                        (x, y - h * (y1 + 0.01)),
                        (x + h * a, y - h * (y0 + (y1 - y0) * 0.36)),
                        (x + h * a * 0.4, y - h * (y0 + (y1 - y0) * 0.3)),
                        (x, y - h * (y0 + (y1 - y0) * 0.46)),
                        (x - h * a * 0.5, y - h * (y0 + (y1 - y0) * 0.28)),
                    ],
                    True,
                    0.7,
                ),
                SNOW,
                line * 0.7,
                (4, 4),
                None,
                tone="#8DB9E0",
            )


def round_tree(p, x, y, h, s, line=4.4):
    trunk = svg(
        f"M{x - h * .07} {y}C{x - h * .04} {y - h * .2} {x - h * .06} {y - h * .3} {x - h * .1} {y - h * .45}L{x + h * .1} {y - h * .45}"
        f"C{x + h * .05} {y - h * .3} {x + h * .04} {y - h * .2} {x + h * .09} {y}Z"
    )
    p.shape(trunk, "#A86F47", line, (5, 2), (3, 0))
    r = h * 0.3
    cx, cy = x, y - h * 0.64
    lobes = [
        (cx - r * 0.62, cy + r * 0.28, r * 0.62),
        (cx + r * 0.66, cy + r * 0.24, r * 0.64),
        (cx - r * 0.3, cy - r * 0.42, r * 0.66),
        (cx + r * 0.42, cy - r * 0.36, r * 0.62),
        (cx, cy + r * 0.1, r * 0.8),
    ]
    c = s.leaf2 if s is WINTER else s.leaf
    for a, b, q in lobes:
        p.sil.append(oval(a, b, q).d())
        p.flat(oval(a, b, q + line * 0.5), INK)
    for a, b, q in lobes:
        p.flat(oval(a, b, q), dark(c, 0.34))
    for a, b, q in lobes:
        p.flat(oval(a - q * 0.12, b - q * 0.14, q * 0.84), c)
    for a, b, q in lobes[2:]:
        p.flat(oval(a - q * 0.26, b - q * 0.32, q * 0.42), light(c, 0.3), 0.7)
    tufts(p, cx, cy, r, c)
    if s is WINTER:
        p.shape(
            smooth(
                [
                    (cx - r * 1.0, cy - r * 0.28),
                    (cx - r * 0.72, cy - r * 0.95),
                    (cx - r * 0.1, cy - r * 1.2),
                    (cx + r * 0.62, cy - r * 1.04),
                    (cx + r * 1.08, cy - r * 0.3),
                    (cx + r * 0.6, cy - r * 0.42),
                    (cx + r * 0.2, cy - r * 0.2),
                    (cx - r * 0.25, cy - r * 0.5),
                    (cx - r * 0.6, cy - r * 0.18),
                ]
            ),
            SNOW,
            line * 0.8,
            (6, 6),
            None,
            tone="#8DB9E0",
        )
        return
    for k in range(9):
        a = k * 2.4
        q = r * (0.35 + 0.55 * (k % 3) / 2)
        px, py = cx + math.cos(a) * q, cy + math.sin(a) * q * 0.85
        if s is SPRING:
            blossom(p, px, py, h * 0.045, s.petals[k % 2], line=2)
        elif s is FALL:
            leaf(p, px, py, h * 0.042, k * 40, ("#F7D268", "#D24B3A")[k % 2], 0)
        elif k % 3 == 0:
            p.shape(oval(px, py, h * 0.032), "#F0604D", 2.4, (2, 2), None, sil=False)


def street_lantern(p, s):
    p.flat(oval(46, 42, 44), p.gradient([(0, "#FFE08A", 0.7), (1, "#FFE08A", 0)], radial=True), under=True)
    p.shape(rect(41, 56, 10, 100, 4), "#8A6674", 3.8, (4, 0), None)
    p.shape(rect(33, 146, 26, 14, 5), "#8A6674", 3.8, (3, 3), None)
    p.shape(poly([(30, 58), (25, 30), (67, 30), (62, 58)], 5), "#FFE08A", 3.8, (5, 4), None)
    p.stroke(svg("M46 32L46 57"), INK, 3)
    p.shape(poly([(18, 33), (34, 16), (58, 16), (74, 33)], 6), ROOF, 3.8, (4, 4), (3, 3))
    if s is WINTER:
        p.shape(smooth([(18, 28), (34, 10), (58, 10), (74, 28), (46, 24)]), SNOW, 3.2, (3, 3), None, tone="#8DB9E0")


def fence(p, s):
    for y in (28, 50):
        p.shape(rect(6, y, 188, 13, 5), "#DDA25E", 3.6, (3, 3), (2, 2))
    for x in (22, 76, 130, 184 - 6):
        p.shape(poly([(x - 9, 76), (x - 9, 20), (x, 9), (x + 9, 20), (x + 9, 76)], 3), WOOD, 3.8, (4, 2), (3, 3))
        if s is WINTER:
            p.shape(oval(x, 13, 11, 6.5), SNOW, 3, None, None)


def rock(p, w, h, s, seed):
    pts = [(8, h - 8), (12, h * 0.5), (w * 0.3, 10), (w * 0.62, 14), (w - 14, h * 0.42), (w - 8, h - 8)]
    p.shape(poly(pts, 16), GROUNDS[s.name].stone, 4, (10, 8), (6, 6))
    if s is WINTER:
        p.shape(
            smooth(
                [
                    (w * 0.14, h * 0.42),
                    (w * 0.3, 8),
                    (w * 0.62, 11),
                    (w * 0.84, h * 0.4),
                    (w * 0.6, h * 0.3),
                    (w * 0.4, h * 0.42),
                ]
            ),
            SNOW,
            3.2,
            (4, 4),
            None,
            tone="#8DB9E0",
        )
    else:
        p.flat(smooth([(w * 0.2, h - 12), (w * 0.3, h * 0.62), (w * 0.44, h - 12)]), s.leaf, 0.9)


def signpost(p, s):
    pole(p, 56, 20, 138, 13)
    p.shape(poly([(16, 28), (88, 28), (104, 44), (88, 60), (16, 60)], 4), "#DDA25E", 4, (4, 4), (3, 3))
    p.shape(poly([(96, 70), (26, 70), (10, 85), (26, 100), (96, 100)], 4), "#E9BE7E", 4, (4, 4), (3, 3))
    p.stroke(svg("M30 44L74 44"), "#9A6242", 5)
    p.stroke(svg("M38 85L82 85"), "#9A6242", 5)
    if s is WINTER:
        snow(p, [(16, 28), (90, 28)], 9)


def flowers(p, s):
    if s is WINTER:
        return bush(p, 70, 70, 30, s)
    for i, x in enumerate((22, 44, 70, 96, 118)):
        flower(p, x, 72, 26 + (i % 2) * 16, ("#FF8FA3", "#FFC145", "#FFFFFF", "#B797DE", "#F0604D")[i], s, 9)


def well(p, s):
    p.shape(
        rect(20, 84, 110, 54, 10), "#CFC3B4", 4.2, (8, 5), (4, 4), inside=bricks(20, 84, 130, 138, "#CFC3B4", 2, 22, 12)
    )
    for x in (32, 118):
        pole(p, x, 40, 90, 10)
    p.stroke(svg("M32 60L118 60"), INK, 10)
    p.stroke(svg("M32 60L118 60"), WOOD, 5)
    p.stroke(svg("M75 60L75 82"), "#E9D2A4", 3.6)
    p.shape(
        poly([(8, 50), (44, 12), (106, 12), (142, 50)], 8),
        s.roof(ROOF),
        4.4,
        (7, 6),
        (4, 4),
        inside=tiles(8, 10, 142, 50, ROOF, 17, 17),
    )
    cover(p, [(44, 12), (106, 12)], s, 14, [(12, 48), (138, 48)])


def waterfall(p, s):
    """A spring over a wall: its upper edge lies on the grass edge, its pool on the terrace below."""
    ice = s is WINTER
    water, deep, foam = ("#D8EEF9", "#A9CFE8", "#FFFFFF") if ice else ("#7FD0EC", "#4AA9D4", "#F4FCFF")
    for d in (-1, 1):
        for x, y, r in ((62, 26, 16), (66, 62, 14)):
            p.shape(oval(95 + d * x * 0.84, y + 14, r, r * 0.8), "#B9AAB4", 3.8, (4, 4), (3, 3), sil=False)
    p.shape(
        smooth([(14, 146), (50, 122), (140, 122), (176, 146), (140, 166), (50, 166)]),
        water,
        4.2,
        (-6, -6),
        None,
        tone=deep,
        sil=False,
    )
    fall = svg("M52 10C80 3 110 3 138 10C142 36 136 80 144 130C120 142 70 142 46 130C54 80 48 36 52 10Z")
    p.shape(fall, water, 4.2, (12, 0), None, tone=deep, sil=False)
    for x, y, h in ((68, 34, 46), (88, 20, 34), (104, 54, 50), (122, 28, 44), (82, 82, 28)):
        p.stroke(svg(f"M{x} {y}L{x + 1} {y + h}"), foam, 5, 0.85)
    for x, r in ((52, 12), (72, 15), (96, 13), (118, 15), (138, 11)):
        p.flat(oval(x, 134, r, r * 0.8), deep)
    for x, r in ((52, 10), (72, 13), (96, 11), (118, 13), (138, 9)):
        p.flat(oval(x - 1, 131, r, r * 0.8), foam)
    if ice:
        for x in (64, 92, 120):
            p.shape(poly([(x - 8, 14), (x + 8, 14), (x, 50)], 3), "#FFFFFF", 2.6, None, None, sil=False)


def sheep(p, s, grazing):
    p.ground(56, 78, 36, 5)
    for x in (36, 48, 68, 80):
        p.shape(rect(x - 4, 58, 8, 20, 3), "#5F4855", 3, None, None)
    lobes = [(34, 42, 16), (50, 32, 17), (68, 34, 16), (80, 46, 14), (60, 52, 18), (42, 54, 14)]
    for grow, c in ((3.4, INK), (0, "#E9DCE2"), (-3, "#FFFDF8")):
        for x, y, r in lobes:
            p.flat(oval(x - (1.5 if grow < 0 else 0), y - (2 if grow < 0 else 0), r + grow), c)
    for x, y, r in lobes:
        p.sil.append(oval(x, y, r).d())
    hx, hy = (20, 58) if grazing else (20, 36)
    p.shape(oval(hx, hy, 12, 14).turn(24 if grazing else -14, hx, hy), "#6F5563", 3.4, (3, 3), None)
    p.shape(oval(hx + 11, hy - 8, 7, 4).turn(28, hx + 11, hy - 8), "#6F5563", 3, None, None)
    p.flat(oval(hx - 3, hy - 3, 2.6), "#FFFFFF")
    p.flat(oval(hx + 4, hy - 12, 9, 6), "#FFFDF8")


def cat(p, s):
    p.ground(46, 50, 32, 4)
    p.shape(smooth([(14, 44), (20, 22), (48, 14), (74, 26), (80, 44), (50, 52)]), "#F2A65A", 3.6, (5, 5), (3, 3))
    for x in (44, 54, 64):
        p.stroke(svg(f"M{x} 17Q{x + 5} 24 {x + 3} 30"), "#C8703A", 4)
    p.shape(smooth([(80, 40), (78, 52), (52, 54), (34, 51), (36, 45), (56, 46), (70, 43)]), "#F2A65A", 3.4, None, None)
    p.shape(
        poly([(10, 34), (10, 14), (22, 21), (30, 21), (41, 14), (42, 36), (34, 46), (18, 46)], 5),
        "#F6B46C",
        3.6,
        (4, 4),
        (3, 3),
    )
    for x in (18, 33):
        p.stroke(svg(f"M{x - 4} 32Q{x} 36 {x + 4} 32"), INK, 2.6)
    p.flat(oval(25.5, 38, 2.6, 2), "#E0607A")


def cart(p, s):
    p.ground(80, 104, 60, 6)
    p.rope(svg("M120 76L158 60"), "#9A6242", 6, 3)
    goods = {"Winter": ("#FBFDFF", "#E9D2A4"), "Fall": ("#F08A3C", "#E86F2F")}.get(s.name, ("#F5CE72", "#F7DB8E"))
    for x, y, r in ((40, 42, 19), (70, 34, 22), (100, 42, 19)):
        p.shape(oval(x, y, r, r * 0.86), goods[x % 20 // 10], 3.8, (5, 5), (3, 3))
        if s is FALL:
            p.stroke(svg(f"M{x} {y - r + 4}Q{x - 9} {y} {x} {y + r - 4}"), "#B5502A", 3)
            p.stroke(svg(f"M{x} {y - r * .8}L{x + 3} {y - r - 4}"), "#5E8B45", 6)
    p.shape(
        poly([(14, 50), (128, 50), (120, 84), (22, 84)], 5),
        WOOD,
        4.2,
        (5, 5),
        (4, 4),
        inside=planks(14, 50, 128, 84, WOOD, 12, True),
    )
    wheel(p, 70, 84, 21, "#B87C42", 8, 4)


def bench(p, s):
    p.ground(80, 92, 62, 6)
    for x in (28, 132):
        p.shape(rect(x - 6, 20, 12, 72, 4), "#A86F47", 3.8, (4, 0), None)
    for y in (22, 40):
        p.shape(rect(14, y, 132, 13, 5), "#DDA25E", 3.8, (3, 3), (2, 2))
    p.shape(rect(8, 60, 144, 15, 6), "#E9BE7E", 4, (4, 4), (3, 3))
    cover(p, [(18, 22), (142, 22)], s, 12)
    if s is WINTER:
        snow(p, [(12, 61), (148, 61)], 8)


def resting_place(p, s):
    """For visitors: where to sit, and where to go."""
    p.nest(lambda q: bench(q, s), 86, 112, 1, 160, 100, 5)
    p.nest(lambda q: signpost(q, s), 222, 82, 0.94, 114, 146, 5)


def pumpkin(p, x, y, r):
    """x y = foot."""
    p.shape(oval(x, y - r * 0.8, r, r * 0.8), "#F08A3C", 3.6, (5, 4), (3, 3))
    for k in (-0.45, 0.45):
        p.stroke(svg(f"M{x} {y - r * 1.55}Q{x + r * k * 1.7} {y - r * .8} {x} {y - r * .08}"), "#C25A26", 2.8)
    p.stroke(svg(f"M{x} {y - r * 1.6}Q{x + 1} {y - r * 1.9} {x + 6} {y - r * 2}"), "#5E8B45", 6, sil=True)


def tub(p, s):
    """Before a workshop's door: sunflowers, pumpkins, a small fir, tulips."""
    p.ground(52, 102, 36, 5)
    if s is WINTER:
        pine(p, 52, 84, 74, s, 3.4)
        for x, y in ((39, 62), (63, 58), (50, 40)):
            p.shape(oval(x, y, 5), "#E5484D", 2.4, None, None, sil=False)
    elif s is FALL:
        for x, y, r in ((34, 76, 17), (70, 76, 17), (52, 66, 19)):
            pumpkin(p, x, y, r)
    else:
        for x in (30, 52, 74):
            p.flat(oval(x, 70, 15), INK)
        for x in (30, 52, 74):
            p.flat(oval(x, 70, 12), s.leaf)
        for x, h, color in ((32, 26, s.petals[0]), (73, 28, s.petals[2]), (52, 42, s.petals[0])):
            if s is SPRING:
                p.rope(svg(f"M{x} 70L{x} {70 - h}"), s.leaf, 3, 2)
                cup = svg(f"M{x - 10} {60 - h}L{x - 5} {66 - h}L{x} {58 - h}L{x + 5} {66 - h}L{x + 10} {60 - h}C{x + 13} {82 - h} {x - 13} {82 - h} {x - 10} {60 - h}Z")
                p.shape(cup, color, 3, (3, 3), None)
            else:
                flower(p, x, 70, h, "#FFC93C", s, 14)
                p.flat(oval(x, 70 - h, 6.5), "#8A5A3C")
    barrel(p, 52, 102, 62, 36)


def ground_lantern(p, s):
    """Lights the way to a workshop; the season lies around its foot."""
    p.ground(46, 92, 32, 5)
    p.flat(oval(46, 52, 44), p.gradient([(0, "#FFE08A", 0.7), (1, "#FFE08A", 0)], radial=True), under=True)
    p.stroke(svg("M36 20C36 4 56 4 56 20"), INK, 6)
    p.shape(rect(27, 34, 38, 50, 6), "#FFE08A", 3.8, (5, 4), None)
    p.flat(smooth([(46, 48), (53, 64), (46, 74), (39, 64)]), "#FF9F3C")
    for x in (27, 61):
        p.stroke(svg(f"M{x + 2} 36L{x + 2} 82"), INK, 3)
    p.shape(poly([(20, 37), (33, 21), (59, 21), (72, 37)], 5), ROOF, 3.8, (4, 4), (3, 3))
    p.shape(rect(22, 82, 48, 11, 5), "#8A6674", 3.8, (3, 3), None)
    if s is WINTER:
        snow(p, [(24, 30), (34, 21), (58, 21), (68, 30)], 9)
        p.shape(smooth([(6, 95), (16, 84), (34, 90), (54, 86), (76, 84), (86, 95), (46, 98)]), SNOW, 3.2, (3, 3), None, tone="#8DB9E0")
    elif s is FALL:
        pumpkin(p, 72, 95, 13)
        for i, x in enumerate((12, 24, 38)):
            leaf(p, x, 92 - i % 2 * 4, 8, 40 * i, ("#F4B74A", "#D24B3A", "#F7D268")[i])
    else:
        for i, x in enumerate((12, 24, 68, 80)):
            flower(p, x, 95, 12 + i % 2 * 8, s.petals[i % 3], s, 6.5)


# --- clouds --------------------------------------------------------------------------------------------------------


def cloud_bank(p, w, h, top, seed, color="#FFFFFF", shade="#C9E3F3"):
    """A strip of the sea of clouds; its left and right ends meet, so it can repeat and drift."""
    p.rnd.seed(seed)
    n = 11
    bumps = []
    for i in range(n):
        r = p.rnd.uniform(58, 100)
        x = (i + 0.5) * w / n + p.rnd.uniform(-16, 14)
        y = top + r + (0, 26, 10, 34)[i % 4]
        bumps += [(x + shift, y, r) for shift in (-w, 0, w) if -r < x + shift < w + r]

    def layer(grow, fill):
        d = "".join(oval(x, y, r + grow).d() for x, y, r in bumps)
        p.raw(f'<path d="{d}" fill="{fill}"/>')

    layer(0, shade)
    layer(-7, color)
    for k, (x, y, r) in enumerate(bumps):
        if k % 2 == 0:
            arc = svg(
                f"M{x + r * .1:.1f} {y + r * .42:.1f}C{x + r * .5:.1f} {y + r * .36:.1f} {x + r * .66:.1f} {y:.1f} {x + r * .58:.1f} {y - r * .3:.1f}"
            )
            p.stroke(arc, shade, 8, 0.8)
    y = top + 84
    p.raw(f'<rect x="0" y="{y}" width="{w}" height="{h - y}" fill="{p.gradient([(0, color, 0), (.55, color, 1)])}"/>')


def cloud(p, w, h, lobes):
    for color, d in (("#BFDDF0", 0), ("#FFFFFF", 6)):
        for x, y, r in lobes:
            p.flat(oval(x - d * 0.4, y - d * 0.7, r - d * 0.4), color)
        p.flat(rect(14 + d * 0.5, h - 40 - d * 0.5, w - 28 - d * 1.6, 34 - d * 0.5, 16), color)


CLOUDS = {
    "Cloud_Small1": (240, 110, [(70, 64, 34), (122, 46, 42), (172, 62, 33)]),
    "Cloud_Small2": (180, 84, [(56, 50, 26), (96, 38, 32), (130, 52, 24)]),
    "Cloud_Small3": (320, 128, [(80, 84, 36), (130, 56, 46), (196, 60, 50), (246, 84, 34)]),
}
# hours of the day, one for each of the first boards: sky from top to horizon; cloud white, cloud line
HOURS = {
    "Morning": ([(0, "#7CC0E6"), (0.45, "#BFE2EE"), (0.75, "#FFE0D0"), (1, "#FFF1E2")], "#FFF8F2", "#F3D3CC"),
    "Noon": ([(0, "#4FB0E3"), (0.55, "#8FD3E8"), (1, "#E3F6FB")], "#FFFFFF", "#CBE5F4"),
    "Evening": ([(0, "#5F64B0"), (0.35, "#B981B4"), (0.65, "#FFAE86"), (1, "#FFE3A8")], "#FFF0DC", "#F2BFA6"),
}


def sun(p, core, halo):
    p.flat(oval(160, 160, 156), p.gradient([(0, halo, 0.85), (0.4, halo, 0.4), (1, halo, 0)], radial=True))
    p.flat(oval(160, 160, 62), core)
    p.flat(oval(152, 150, 46), "#FFFFFF", 0.35)


def moon(p):
    p.flat(oval(100, 100, 96), p.gradient([(0, "#FFF1C4", 0.7), (1, "#FFF1C4", 0)], radial=True))
    p.flat(oval(100, 100, 42), "#FFF6DA")
    for x, y, r in ((88, 88, 9), (114, 106, 12), (92, 120, 6)):
        p.flat(oval(x, y, r), "#F0DDB0")


def night_stars(p):
    p.rnd.seed(5)
    for _ in range(34):
        x, y, r = p.rnd.uniform(12, 1068), p.rnd.uniform(12, 290), p.rnd.choice((3, 3, 4, 6, 9))
        p.flat(
            svg(
                f"M{x:.1f} {y - r:.1f}Q{x:.1f} {y:.1f} {x + r:.1f} {y:.1f}Q{x:.1f} {y:.1f} {x:.1f} {y + r:.1f}Q{x:.1f} {y:.1f} {x - r:.1f} {y:.1f}"
                f"Q{x:.1f} {y:.1f} {x:.1f} {y - r:.1f}Z"
            )
            if r > 4
            else oval(x, y, r * 0.6),
            "#FFF6DA",
            0.9,
        )


def balloon(p, a, b):
    for d in (-1, 1):
        p.rope(svg(f"M{75 + d * 26} 112L{75 + d * 14} 152"), "#E9D2A4", 2.4, 2)
    ball = svg("M75 8C118 8 140 40 138 70C136 96 108 112 100 126L50 126C42 112 14 96 12 70C10 40 32 8 75 8Z")
    gores = [
        svg("M75 4C52 30 48 90 62 130L88 130C102 90 98 30 75 4Z"),
        svg("M75 4C20 20 0 60 20 96L40 120C26 80 36 30 75 4Z"),
        svg("M75 4C130 20 150 60 130 96L110 120C124 80 114 30 75 4Z"),
    ]
    p.shape(ball, a, 4.4, (9, 9), (6, 6), inside=stripes(gores, b))
    p.shape(rect(55, 148, 40, 30, 8), WOOD, 4, (4, 4), (3, 3), inside=planks(55, 148, 95, 178, WOOD, 9, True))


def birds(p, flap):
    for x, y, k in ((40, 30, 1), (86, 50, 0.8), (120, 22, 0.7)):
        up = (16 if flap else 4) * k
        p.stroke(
            svg(f"M{x - 20 * k} {y - up}Q{x - 8 * k} {y - up} {x} {y}Q{x + 8 * k} {y - up} {x + 20 * k} {y - up}"),
            "#5A5578",
            5 * k,
        )


def fireflies(p):
    for x, y, r in ((24, 40, 20), (84, 22, 15), (130, 60, 22), (60, 84, 13)):
        p.flat(
            oval(x, y, r), p.gradient([(0, "#FFF3A0", 0.95), (0.25, "#FFE46A", 0.6), (1, "#FFE46A", 0)], radial=True)
        )
        p.flat(oval(x, y, 3), "#FFFFFF")


# name: (width, height, outer line, draw)
ACCENTS = {
    "Accent_Morning_Sun": (320, 320, 0, lambda p: sun(p, "#FFE3A0", "#FFD9A0")),
    "Accent_Morning_Balloon1": (150, 188, 5, lambda p: balloon(p, "#F0604D", CREAM)),
    "Accent_Morning_Balloon2": (150, 188, 5, lambda p: balloon(p, "#8F8BE8", "#FFC145")),
    "Accent_Noon_Sun": (320, 320, 0, lambda p: sun(p, "#FFF3B8", "#FFF6C8")),
    "Accent_Noon_Birds1": (150, 70, 0, lambda p: birds(p, False)),
    "Accent_Noon_Birds2": (150, 70, 0, lambda p: birds(p, True)),
    "Accent_Evening_Moon": (200, 200, 0, moon),
    "Accent_Evening_Stars": (1080, 300, 0, night_stars),
    "Accent_Evening_Fireflies": (156, 104, 0, fireflies),
    "Decor_Sheep1": (104, 90, 4, lambda p: sheep(p, SUMMER, False)),
    "Decor_Sheep2": (104, 90, 4, lambda p: sheep(p, SUMMER, True)),
    "Decor_Cat": (92, 62, 4, lambda p: cat(p, SUMMER)),
}


# name: (width, height, draw)
DECOR = {
    "Decor_Tree1": (170, 216, lambda p, s: (p.ground(85, 202, 52), round_tree(p, 85, 204, 196, s))),
    "Decor_Tree2": (136, 172, lambda p, s: (p.ground(68, 159, 40), round_tree(p, 68, 161, 150, s))),
    "Decor_Pine1": (150, 200, lambda p, s: (p.ground(75, 188, 46), pine(p, 75, 190, 180, s))),
    "Decor_Pine2": (110, 146, lambda p, s: (p.ground(55, 135, 34), pine(p, 55, 137, 126, s))),
    "Decor_Bush1": (130, 84, lambda p, s: (p.ground(65, 73, 46), bush(p, 65, 74, 36, s))),
    "Decor_Bush2": (90, 62, lambda p, s: (p.ground(45, 52, 32), bush(p, 45, 53, 24, s))),
    "Decor_Flowers": (140, 82, flowers),
    "Decor_Lantern": (92, 168, street_lantern),
    "Decor_Fence": (200, 84, fence),
    "Decor_Rock1": (110, 78, lambda p, s: rock(p, 110, 78, s, 1)),
    "Decor_Rock2": (72, 54, lambda p, s: rock(p, 72, 54, s, 2)),
    "Decor_Signpost": (114, 146, signpost),
    "Decor_Well": (150, 148, well),
    "Decor_Waterfall": (190, 176, waterfall),
    "Decor_Cart": (172, 112, cart),
    "Decor_RestingPlace": (286, 170, resting_place),
    "Decor_Tub": (104, 110, tub),
    "Decor_GroundLantern": (92, 102, ground_lantern),
}
