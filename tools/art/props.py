"""Things that many pictures share: seasons, roofs, windows, doors, plants, barrels and crates."""
import math
from dataclasses import dataclass

from ink import *


@dataclass(frozen=True)
class Season:
    name: str
    leaf: str
    leaf2: str
    grass: str
    petals: tuple
    tint: str
    tint_amount: float = 0.0

    @property
    def part(self):
        """What stands in file names; summer has none."""
        return "" if self.name == "Summer" else "_" + self.name

    def roof(self, c):
        return mix(c, self.tint, self.tint_amount)


SUMMER = Season("Summer", "#6DB65B", "#8ED06A", MEADOW, ("#FF8FA3", "#FFE27A", "#FFFFFF"), "#FFFFFF")
FALL = Season("Fall", "#E8913A", "#F4B74A", "#C9BE5C", ("#E2583E", "#F4B74A", "#FBE3B0"), "#D98A3A", 0.10)
WINTER = Season("Winter", "#79AFA0", "#A9D2C8", "#EDF5FB", ("#E5484D", "#FFFFFF", "#E5484D"), "#BBD3EA", 0.16)
SPRING = Season("Spring", "#93D05F", "#B9E57B", "#A6DB6B", ("#FF9EC2", "#FFFFFF", "#C9A2F2"), "#FFD9EC", 0.08)
SEASONS = (SUMMER, FALL, WINTER, SPRING)


# --- textures, used as `inside` of a shape -------------------------------------------------------------------------


def tiles(x0, y0, x1, y1, color, row=21, bump=21):
    def draw(p):
        y, odd = y0 + row, 0
        while y < y1 + row:
            p.stroke(scallop(x0 - bump / 2 * odd, x1 + bump, y - 7, bump, 8), dark(color, 0.55), 2.6, 0.55)
            y, odd = y + row, 1 - odd
        for _ in range(int((x1 - x0) * (y1 - y0) / 2600)):
            x, yy = p.rnd.uniform(x0, x1), y0 + row * p.rnd.randint(0, max(1, int((y1 - y0) / row)))
            p.flat(rect(x, yy + 1, bump - 5, row - 8, 6), light(color, 0.6), 0.35)

    return draw


def planks(x0, y0, x1, y1, color, step=20, across=False):
    def draw(p):
        v = (y0 if across else x0) + step
        while v < (y1 if across else x1):
            line = [(x0, v), (x1, v)] if across else [(v, y0), (v, y1)]
            p.stroke(smooth(line, False), dark(color, 0.5), 2.6, 0.6)
            v += step + p.rnd.uniform(-2, 2)

    return draw


def bricks(x0, y0, x1, y1, color, density=1.0, w=22, h=11):
    def draw(p):
        for _ in range(int((x1 - x0) * (y1 - y0) / 1500 * density)):
            x = x0 + p.rnd.uniform(0, x1 - x0 - w)
            y = y0 + (h + 5) * p.rnd.randint(0, max(1, int((y1 - y0) / (h + 5)) - 1)) + 4
            p.flat(
                rect(x, y, w * p.rnd.uniform(0.7, 1.1), h, 4),
                p.rnd.choice((dark(color, 0.25), light(color, 0.45))),
                0.55,
            )

    return draw


def stripes(lines, color):
    def draw(p):
        for path in lines:
            p.flat(path, color)

    return draw


def both(*draws):
    def draw(p):
        for d in draws:
            d(p)

    return draw


# --- building parts ------------------------------------------------------------------------------------------------


def window(p, x, y, w, h, frame=CREAM, round_top=True, box=None, glass="#FFD977", line=4):
    """Warm-lit window, x y = top left; `box` is a season that fills a flower box below."""
    f = 6
    outer = arch(x - f, y - f, w + 2 * f, h + 2 * f) if round_top else rect(x - f, y - f, w + 2 * f, h + 2 * f, 7)
    pane = arch(x, y, w, h) if round_top else rect(x, y, w, h, 3)
    p.shape(outer, frame, line, (4, 4), None, sil=False)
    p.shape(
        pane,
        glass,
        3.2,
        None,
        None,
        sil=False,
        inside=lambda q: (
            q.flat(poly([(x, y + h), (x + w, y + h * 0.25), (x + w, y + h)]), "#F5A742", 0.55),
            q.flat(
                poly([(x + w * 0.12, y + h * 0.7), (x + w * 0.5, y), (x + w * 0.72, y), (x + w * 0.12, y + h)]),
                "#FFFFFF",
                0.45,
            ),
        ),
    )
    p.stroke(Path([("M", [(x + w / 2, y)]), ("L", [(x + w / 2, y + h)])]), frame, 4)
    p.stroke(Path([("M", [(x, y + h * 0.52)]), ("L", [(x + w, y + h * 0.52)])]), frame, 4)
    p.stroke(pane, INK, 3)
    if box:
        flowerbox(p, x - f - 4, y + h + f - 2, w + 2 * f + 8, box)


def flowerbox(p, x, y, w, s):
    n = max(3, round(w / 13))
    for i in range(n):
        p.flat(oval(x + (i + 0.5) * w / n, y - 1, 9), INK)
    for i in range(n):
        p.flat(oval(x + (i + 0.5) * w / n, y - 1, 6.4), SNOW if s is WINTER else s.leaf)
    for i in range(n):
        p.flat(oval(x + (i + 0.5) * w / n + (i % 2) * 2, y - 3 - (i % 2) * 3, 3.4), s.petals[i % len(s.petals)])
    p.shape(rect(x, y + 2, w, 13, 4), WOOD, 3.4, (3, 3), None, sil=False)


def door(p, x, y, w, h, color, frame=WOOD, pane=True, line=4):
    """x y = top left of the leaf."""
    p.shape(arch(x - 8, y - 8, w + 16, h + 8), frame, line, (4, 4), (3, 3), sil=False)
    p.shape(arch(x, y, w, h), color, 3.4, (5, 4), (3, 3), sil=False, inside=planks(x, y, x + w, y + h, color, w / 4))
    if pane:
        p.shape(oval(x + w / 2, y + w * 0.45, w * 0.17), "#FFD977", 3, None, None, sil=False)
    p.shape(oval(x + w * 0.82, y + h * 0.62, 3.4), HONEY, 2, None, None, sil=False)


def lantern(p, x, y, s=1.0):
    """Hanging lantern, x y = its hook."""
    p.flat(oval(x, y + 22 * s, 24 * s), p.gradient([(0, "#FFE08A", 0.75), (1, "#FFE08A", 0)], radial=True))
    p.stroke(Path([("M", [(x, y)]), ("L", [(x, y + 9 * s)])]), INK, 3)
    p.shape(rect(x - 9 * s, y + 12 * s, 18 * s, 22 * s, 6 * s), "#FFE08A", 3.2, (3, 3), None)
    p.shape(
        poly([(x - 12 * s, y + 14 * s), (x - 5 * s, y + 6 * s), (x + 5 * s, y + 6 * s), (x + 12 * s, y + 14 * s)], 2),
        "#7B5A66",
        3,
        None,
        None,
    )


def chimney(p, x, y, w, h, color="#C9806A", s=SUMMER):
    """x y = top left."""
    p.shape(rect(x, y + 6, w, h, 2), color, shade=(6, 0), inside=bricks(x, y + 8, x + w, y + h, color, 1.6, 13, 8))
    p.shape(rect(x - 5, y, w + 10, 13, 5), light(color, 0.25), 4, (4, 3), (3, 3))
    if s is WINTER:
        p.shape(
            smooth(
                [(x - 8, y + 3), (x + w * 0.3, y - 8), (x + w * 0.8, y - 7), (x + w + 8, y + 3), (x + w * 0.5, y + 6)]
            ),
            SNOW,
            3.4,
            (3, 3),
            None,
            tone="#9CC3E6",
        )


def cover(p, top, s, depth=24, eave=None):
    """What the season lays on a roof. `top` is the ridge line from left to right; `eave` the lower edge."""
    if s is WINTER:
        snow(p, top, depth)
    elif s is FALL:
        leaves(p, top, depth)
    elif s is SPRING:
        garland(p, eave or top, s)


def snow(p, top, depth=24):
    pts = along(top, 15)
    up, low = [], []
    for i, (x, y, a) in enumerate(pts):
        nx, ny = math.sin(a), -math.cos(a)
        end = min(i, len(pts) - 1 - i)
        o = 8 if end else 3
        up.append((x + nx * o, y + ny * o))
        d = (depth * (0.95 if (i // 2) % 2 else 0.45) + p.rnd.uniform(-3, 3)) * (1 if end else 0.1)
        low.append((x - nx * d * 0.35, y + d if ny < -0.3 else y + d * 0.7))
    p.shape(smooth(up + low[::-1]), SNOW, 4, (6, 7), None, tone="#8DB9E0")


def leaves(p, top, depth):
    colors = ("#F4B74A", "#E8743A", "#D24B3A", "#F7D268")
    for i, (x, y, a) in enumerate(along(top, 13)):
        for k in range(2 if i % 2 else 1):
            leaf(
                p,
                x + p.rnd.uniform(-4, 4),
                y + k * depth * p.rnd.uniform(0.5, 1.1) + p.rnd.uniform(-4, 3),
                p.rnd.uniform(7, 10),
                p.rnd.uniform(0, 180),
                colors[(i + k) % 4],
            )


def leaf(p, x, y, r, turn, color, line=2.4):
    shape = smooth([(x - r, y), (x - r * 0.1, y - r * 0.62), (x + r, y), (x - r * 0.1, y + r * 0.62)]).turn(turn, x, y)
    p.shape(shape, color, line, None, None, sil=False)


def blossom(p, x, y, r, color, heart="#FFD65A", line=2.2):
    for fill, grow in ((INK, line), (color, 0)):
        for k in range(5):
            a = k * 2 * math.pi / 5 - 0.3
            p.flat(oval(x + math.cos(a) * r * 0.62, y + math.sin(a) * r * 0.62, r * 0.5 + grow), fill)
    p.flat(oval(x, y, r * 0.36), heart)


def garland(p, line, s):
    for a, b in zip(line, line[1:]):
        sag = min(16, math.dist(a, b) * 0.12)
        mid = ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2 + sag)
        rope = [
            a,
            ((a[0] + mid[0]) / 2, (a[1] + mid[1]) / 2 + sag * 0.25),
            mid,
            ((b[0] + mid[0]) / 2, (b[1] + mid[1]) / 2 + sag * 0.25),
            b,
        ]
        p.stroke(smooth(rope, False), INK, 7)
        p.stroke(smooth(rope, False), s.leaf, 3.4)
        for i, (x, y, _) in enumerate(along(rope, 17)):
            blossom(p, x, y, 7.5, s.petals[i % 3], "#FFD65A" if i % 3 else "#FF7FA8")


# --- plants and goods ----------------------------------------------------------------------------------------------


def bush(p, x, y, r, s, color=None, line=4):
    """x = middle, y = foot."""
    c = color or s.leaf
    body = svg(
        f"M{x - r} {y}C{x - r * 1.45} {y - r * .1} {x - r * 1.4} {y - r * .85} {x - r * .82} {y - r * .8}"
        f"C{x - r * .75} {y - r * 1.45} {x + r * .2} {y - r * 1.7} {x + r * .4} {y - r * 1.1}"
        f"C{x + r * .85} {y - r * 1.3} {x + r * 1.15} {y - r * .95} {x + r} {y - r * .65}"
        f"C{x + r * 1.45} {y - r * .6} {x + r * 1.35} {y} {x + r} {y}Z"
    )
    p.shape(body, c, line, (r * 0.25, r * 0.22), (r * 0.12, r * 0.12))
    tufts(p, x, y - r * 0.65, r * 0.8, c)
    if s is WINTER:
        p.shape(
            smooth(
                [
                    (x - r * 1.0, y - r * 0.78),
                    (x - r * 0.62, y - r * 1.28),
                    (x - r * 0.05, y - r * 1.5),
                    (x + r * 0.5, y - r * 1.2),
                    (x + r * 1.0, y - r * 0.8),
                    (x + r * 0.4, y - r * 0.85),
                    (x, y - r * 1.0),
                    (x - r * 0.4, y - r * 0.72),
                ]
            ),
            SNOW,
            3,
            (4, 4),
            None,
            tone="#8DB9E0",
        )
    for i in range(int(r / 6) + 1):
        a = i * 2.4
        px, py = x + math.cos(a) * r * 0.7, y - r * 0.62 + math.sin(a) * r * 0.45
        if s is SPRING or (s is SUMMER and i % 2):
            blossom(p, px, py, r * 0.17 + 2, s.petals[i % 3], line=1.6)
        elif s is not SUMMER:
            p.flat(oval(px, py, r * 0.08 + 1.6), s.petals[0])


def tufts(p, x, y, r, c):
    for dx, dy in ((-0.55, -0.1), (0.1, -0.35), (0.5, 0.15), (-0.15, 0.35)):
        cx, cy = x + dx * r, y + dy * r
        p.stroke(
            Path([("M", [(cx - r * 0.14, cy)]), ("Q", [(cx, cy + r * 0.2), (cx + r * 0.14, cy)])]),
            dark(c, 0.5),
            2.6,
            0.6,
        )


def flower(p, x, y, h, color, s, r=7):
    p.stroke(Path([("M", [(x, y)]), ("Q", [(x - 3, y - h / 2), (x, y - h)])]), INK, 6, sil=False)
    p.stroke(Path([("M", [(x, y)]), ("Q", [(x - 3, y - h / 2), (x, y - h)])]), s.leaf, 3)
    blossom(p, x, y - h, r, color)


def barrel(p, x, y, w, h, color=WOOD, band="#8C6B74"):
    """x = middle, y = foot."""
    body = smooth(
        [
            (x - w * 0.42, y - h),
            (x + w * 0.42, y - h),
            (x + w * 0.54, y - h / 2),
            (x + w * 0.42, y),
            (x - w * 0.42, y),
            (x - w * 0.54, y - h / 2),
        ],
        True,
        0.8,
    )
    p.shape(body, color, 3.8, (w * 0.14, 3), (3, 3), inside=planks(x - w / 2, y - h, x + w / 2, y, color, w / 5))
    for t in (0.24, 0.72):
        p.stroke(
            Path([("M", [(x - w * 0.48, y - h * t)]), ("Q", [(x, y - h * t + 5), (x + w * 0.48, y - h * t)])]), INK, 7
        )
        p.stroke(
            Path([("M", [(x - w * 0.47, y - h * t)]), ("Q", [(x, y - h * t + 5), (x + w * 0.47, y - h * t)])]),
            band,
            3.4,
        )


def crate(p, x, y, w, h, color="#D9A05B", line=3.8):
    """x = left, y = foot."""
    p.shape(rect(x, y - h, w, h, 4), color, line, (5, 4), (3, 3), inside=planks(x, y - h, x + w, y, color, h / 3, True))
    for dx in (0, w - w * 0.17):
        p.shape(rect(x + dx, y - h, w * 0.17, h, 3), light(color, 0.2), line * 0.75, None, None, sil=False)


def sack(p, x, y, w, h, color="#E9D2A4"):
    body = smooth(
        [
            (x - w * 0.2, y - h * 0.82),
            (x + w * 0.2, y - h * 0.82),
            (x + w * 0.48, y - h * 0.35),
            (x + w * 0.42, y),
            (x - w * 0.42, y),
            (x - w * 0.48, y - h * 0.35),
        ]
    )
    p.shape(
        smooth(
            [
                (x - w * 0.26, y - h),
                (x, y - h * 0.92),
                (x + w * 0.26, y - h),
                (x + w * 0.12, y - h * 0.76),
                (x - w * 0.12, y - h * 0.76),
            ]
        ),
        light(color),
        3.4,
        None,
        None,
    )
    p.shape(body, color, 3.8, (w * 0.14, 4), (3, 3))
    p.stroke(Path([("M", [(x - w * 0.18, y - h * 0.8)]), ("L", [(x + w * 0.18, y - h * 0.8)])]), "#B5503C", 4)


def jar(p, x, y, w, h, fill, lid=CREAM, line=3.4):
    p.shape(rect(x - w / 2, y - h, w, h, w * 0.28), fill, line, (w * 0.16, 3), None)
    p.flat(rect(x - w * 0.32, y - h * 0.78, w * 0.14, h * 0.5, 2), "#FFFFFF", 0.7)
    p.shape(rect(x - w * 0.4, y - h - h * 0.16, w * 0.8, h * 0.26, 3), lid, line, (3, 2), None)


def pot(p, x, y, w, h, color, line=3.6):
    body = smooth(
        [
            (x - w * 0.26, y - h * 0.84),
            (x + w * 0.26, y - h * 0.84),
            (x + w * 0.5, y - h * 0.5),
            (x + w * 0.26, y),
            (x - w * 0.26, y),
            (x - w * 0.5, y - h * 0.5),
        ],
        True,
        0.9,
    )
    p.shape(body, color, line, (w * 0.15, 4), (3, 3))
    p.shape(rect(x - w * 0.33, y - h, w * 0.66, h * 0.2, 4), light(color, 0.2), line, (3, 2), None)


def pole(p, x, y0, y1, w=9, color=WOOD):
    p.shape(rect(x - w / 2, y0, w, y1 - y0, 3), color, 3.8, (3, 0), None)
