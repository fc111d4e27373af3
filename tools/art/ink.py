"""Drawing kit of the board's art: ink outlines, two-tone shading, soft shapes.

Every picture is a list of shapes. A first pass paints the silhouette of all of them in ink, a second one the shapes
themselves, so that the whole object gets a bold outer contour and finer lines inside. Light comes from the upper left.
"""
import math
import random

INK = "#3B2C35"
CREAM = "#FFF6E3"
SKY = "#8FD3E8"
MEADOW = "#8CCB5E"
WOOD = "#C98B4B"
ROOF = "#EE6C4D"
HONEY = "#FFC145"
STONE = "#CFC3B4"
SNOW = "#FBFDFF"
SHADOW = "#7A3F6E"


def mix(a, b, t):
    pa, pb = (([int(c[i : i + 2], 16) for i in (1, 3, 5)]) for c in (a, b))
    return "#" + "".join(f"{round(x + (y - x) * t):02X}" for x, y in zip(pa, pb))


def dark(c, t=0.24):
    return mix(c, SHADOW, t)


def light(c, t=0.4):
    return mix(c, CREAM, t)


def num(v):
    return f"{v:.1f}".rstrip("0").rstrip(".") if "." in f"{v:.1f}" else f"{v:.1f}"


class Path:
    """Absolute path: a list of (command, [points])."""

    def __init__(self, segs):
        self.segs = segs

    def d(self):
        return "".join(c + " ".join(f"{num(x)},{num(y)}" for x, y in pts) for c, pts in self.segs)

    def map(self, f):
        return Path([(c, [f(x, y) for x, y in pts]) for c, pts in self.segs])

    def move(self, dx, dy):
        return self.map(lambda x, y: (x + dx, y + dy))

    def turn(self, deg, cx=0, cy=0):
        s, c = math.sin(math.radians(deg)), math.cos(math.radians(deg))
        return self.map(lambda x, y: (cx + (x - cx) * c - (y - cy) * s, cy + (x - cx) * s + (y - cy) * c))

    def size(self, sx, sy=None, cx=0, cy=0):
        sy = sx if sy is None else sy
        return self.map(lambda x, y: (cx + (x - cx) * sx, cy + (y - cy) * sy))

    def box(self):
        pts = [p for _, ps in self.segs for p in ps]
        xs, ys = [p[0] for p in pts], [p[1] for p in pts]
        return min(xs), min(ys), max(xs), max(ys)

    def __add__(self, other):
        return Path(self.segs + other.segs)


def poly(pts, r=0):
    """Polygon with rounded corners; r may be one radius or one for each corner."""
    n = len(pts)
    segs = []
    for i, p in enumerate(pts):
        a, b = pts[i - 1], pts[(i + 1) % n]
        rad = r[i] if isinstance(r, (list, tuple)) else r
        la, lb = math.dist(p, a), math.dist(p, b)
        ra, rb = min(rad, la / 2), min(rad, lb / 2)
        pa = (p[0] + (a[0] - p[0]) * ra / la, p[1] + (a[1] - p[1]) * ra / la)
        pb = (p[0] + (b[0] - p[0]) * rb / lb, p[1] + (b[1] - p[1]) * rb / lb)
        segs.append(("L" if segs else "M", [pa]))
        if rad:
            segs.append(("Q", [p, pb]))
    return Path(segs + [("Z", [])])


def rect(x, y, w, h, r=0):
    return poly([(x, y), (x + w, y), (x + w, y + h), (x, y + h)], r)


def oval(cx, cy, rx, ry=None):
    ry = rx if ry is None else ry
    k = 0.5523
    return Path(
        [
            ("M", [(cx - rx, cy)]),
            ("C", [(cx - rx, cy - ry * k), (cx - rx * k, cy - ry), (cx, cy - ry)]),
            ("C", [(cx + rx * k, cy - ry), (cx + rx, cy - ry * k), (cx + rx, cy)]),
            ("C", [(cx + rx, cy + ry * k), (cx + rx * k, cy + ry), (cx, cy + ry)]),
            ("C", [(cx - rx * k, cy + ry), (cx - rx, cy + ry * k), (cx - rx, cy)]),
            ("Z", []),
        ]
    )


def smooth(pts, closed=True, tension=1.0):
    """Soft curve through all points."""
    n = len(pts)

    def at(i):
        return pts[i % n] if closed else pts[max(0, min(n - 1, i))]

    segs = [("M", [pts[0]])]
    for i in range(n if closed else n - 1):
        p0, p1, p2, p3 = at(i - 1), at(i), at(i + 1), at(i + 2)
        t = tension / 6
        segs.append(
            (
                "C",
                [
                    (p1[0] + (p2[0] - p0[0]) * t, p1[1] + (p2[1] - p0[1]) * t),
                    (p2[0] - (p3[0] - p1[0]) * t, p2[1] - (p3[1] - p1[1]) * t),
                    p2,
                ],
            )
        )
    return Path(segs + ([("Z", [])] if closed else []))


def svg(d):
    """Path from a short absolute path text (M L C Q Z only)."""
    import re

    segs = []
    for c, body in re.findall(r"([MLCQZ])([^MLCQZ]*)", d):
        v = [float(t) for t in re.findall(r"-?\d+\.?\d*", body)]
        pts = list(zip(v[::2], v[1::2]))
        step = {"M": 1, "L": 1, "C": 3, "Q": 2, "Z": 1}[c]
        if c == "Z":
            segs.append((c, []))
        for i in range(0, len(pts), step):
            segs.append((c, pts[i : i + step]))
    return Path(segs)


def arch(x, y, w, h):
    """Door or window shape: straight sides, round top; y is the top."""
    r = w / 2
    k = r * 0.5523
    return Path(
        [
            ("M", [(x, y + h)]),
            ("L", [(x, y + r)]),
            ("C", [(x, y + r - k), (x + r - k, y), (x + r, y)]),
            ("C", [(x + r + k, y), (x + w, y + r - k), (x + w, y + r)]),
            ("L", [(x + w, y + h)]),
            ("Z", []),
        ]
    )


def scallop(x0, x1, y, bump, depth):
    """Open line of hanging half rounds from x0 to x1."""
    n = max(1, round((x1 - x0) / bump))
    s = (x1 - x0) / n
    segs = [("M", [(x0, y)])]
    for i in range(n):
        a, b = x0 + i * s, x0 + (i + 1) * s
        segs.append(("C", [(a, y + depth * 1.3), (b, y + depth * 1.3), (b, y)]))
    return Path(segs)


def along(pts, step):
    """Points at equal steps along a polyline, with the direction of each."""
    out, rest = [], 0.0
    for a, b in zip(pts, pts[1:]):
        length = math.dist(a, b)
        if length == 0:
            continue
        pos = rest
        while pos <= length:
            t = pos / length
            out.append((a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t, math.atan2(b[1] - a[1], b[0] - a[0])))
            pos += step
        rest = pos - length
    return out


class Pic:
    def __init__(self, w, h, line=4.5, outer=6.5, pivot=None, border=None, seed=1):
        self.w, self.h, self.line, self.outer = w, h, line, outer
        self.pivot, self.border = pivot, border
        self.under, self.sil, self.top, self.defs = [], [], [], []
        self.ids = 0
        self.ink = INK  # line colour; scenery far behind uses a softer one
        self.rnd = random.Random(seed)

    def id(self):
        self.ids += 1
        return f"c{self.ids}"

    def clip(self, path):
        i = self.id()
        self.defs.append(f'<clipPath id="{i}"><path d="{path.d()}"/></clipPath>')
        return i

    def gradient(self, stops, x1=0, y1=0, x2=0, y2=1, radial=False):
        i = self.id()
        body = "".join(
            f'<stop offset="{o}" stop-color="{c}"' + (f' stop-opacity="{a}"' if a < 1 else "") + "/>"
            for o, c, a in ((s + (1,))[:3] for s in stops)
        )
        if radial:
            self.defs.append(f'<radialGradient id="{i}">{body}</radialGradient>')
        else:
            self.defs.append(
                f'<linearGradient id="{i}" x1="{x1}" y1="{y1}" x2="{x2}" y2="{y2}">{body}</linearGradient>'
            )
        return f"url(#{i})"

    def raw(self, text, under=False):
        (self.under if under else self.top).append(text)

    def flat(self, path, fill, alpha=1, under=False):
        op = f' opacity="{alpha}"' if alpha < 1 else ""
        self.raw(f'<path d="{path.d()}" fill="{fill}"{op}/>', under)

    def shape(self, path, fill, w=None, shade=(7, 6), glow=(4, 4), sil=True, tone=None, inside=None):
        """A filled, outlined, two-tone shape. `inside(pic)` draws texture clipped to it, under the shading."""
        w = self.line if w is None else w
        if sil:
            self.sil.append(path.d())
        self.top.append(f'<path d="{path.d()}" fill="{fill}"/>')
        if inside or shade or glow:
            self.top.append(f'<g clip-path="url(#{self.clip(path)})">')
            if inside:
                inside(self)
            x0, y0, x1, y1 = path.box()
            big = f"M{num(x0 - 30)},{num(y0 - 30)}H{num(x1 + 30)}V{num(y1 + 30)}H{num(x0 - 30)}Z"
            if shade and fill.startswith("#"):
                self.top.append(
                    f'<path fill-rule="evenodd" fill="{tone or dark(fill, .5)}" opacity=".42" '
                    f'd="{big}{path.move(-shade[0], -shade[1]).d()}"/>'
                )
            if glow and fill.startswith("#"):
                self.top.append(
                    f'<path fill-rule="evenodd" fill="{CREAM}" opacity=".5" '
                    f'd="{big}{path.move(glow[0], glow[1]).d()}"/>'
                )
            self.top.append("</g>")
        if w:
            self.top.append(
                f'<path d="{path.d()}" fill="none" stroke="{self.ink}" stroke-width="{w}" '
                'stroke-linejoin="round" stroke-linecap="round"/>'
            )

    def stroke(self, path, color=None, w=None, alpha=1, sil=False, cap="round"):
        w = self.line if w is None else w
        op = f' opacity="{alpha}"' if alpha < 1 else ""
        if sil:
            self.sil.append((path.d(), w))
        self.top.append(
            f'<path d="{path.d()}" fill="none" stroke="{color or self.ink}" stroke-width="{w}" '
            f'stroke-linecap="{cap}" stroke-linejoin="round"{op}/>'
        )

    def rope(self, path, color, w, line=3):
        """A coloured line with an ink contour (pole, rope, pipe)."""
        self.stroke(path, INK, w + 2 * line, sil=True)
        self.stroke(path, color, w)

    def blur(self, path, fill, radius, alpha, under=True):
        i = self.id()
        self.defs.append(
            f'<filter id="{i}" x="-50%" y="-50%" width="200%" height="200%">'
            f'<feGaussianBlur stdDeviation="{radius}"/></filter>'
        )
        self.raw(f'<path d="{path.d()}" fill="{fill}" opacity="{alpha}" filter="url(#{i})"/>', under)

    def ground(self, cx, y, rx, ry=13, alpha=0.28):
        self.blur(oval(cx, y, rx, ry), "#2F3A2E", 5, alpha)

    def nest(self, draw, x, y, scale, w=160, h=160, outer=None, turn=0):
        """Draws another picture, w x h, with its middle at x y."""
        sub = Pic(w, h, self.line, self.outer / scale if outer is None else outer)
        sub.ids = self.ids + 1000
        draw(sub)
        self.ids = sub.ids
        self.defs += sub.defs
        self.top.append(
            f'<g transform="translate({num(x)} {num(y)}) rotate({num(turn)}) scale({scale:.3f}) '
            f'translate({num(-w / 2)} {num(-h / 2)})">'
        )
        self.top += sub.body() + ["</g>"]

    def body(self):
        o = self.outer * 2
        out = list(self.under)
        solid = "".join(s for s in self.sil if isinstance(s, str))
        if o and solid:
            out.append(
                f'<path d="{solid}" fill="{INK}" stroke="{INK}" stroke-width="{num(o)}" stroke-linejoin="round"/>'
            )
        if o:
            for s in self.sil:
                if not isinstance(s, str):
                    out.append(
                        f'<path d="{s[0]}" fill="none" stroke="{INK}" stroke-width="{num(s[1] + o - self.line)}" '
                        'stroke-linecap="round" stroke-linejoin="round"/>'
                    )
        return out + self.top

    def svg(self, scale=1):
        at = ""
        if self.pivot:
            at += f' data-pivot="{num2(self.pivot)}"'
        if self.border:
            at += f' data-border="{num2(self.border)}"'
        out = [
            f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {num(self.w)} {num(self.h)}" '
            f'width="{num(self.w * scale)}" height="{num(self.h * scale)}"{at}>'
        ]
        if self.defs:
            out.append("<defs>" + "".join(self.defs) + "</defs>")
        return "\n".join(out + self.body() + ["</svg>"]) + "\n"


def num2(values):
    return " ".join(f"{v:g}" for v in values)
