"""Drawing kit of the interface art: soft shapes, two-tone shading, ink outlines, SVG files.

Light comes from the upper left. `Art.solid` is the brush nearly everything is painted with: it fills a shape in
its shadow tone, lays the lit tone over it shifted towards the light, and closes it with an ink outline.

Run frames.py, icons.py, workers.py, cards.py, emblems.py, leaderboards.py, journeys.py or title.py after a change: each rewrites its own pictures.
"""
import math
import os

INK = "#3B2C35"
CREAM = "#FFF6E3"
SAND = "#EBD3A6"
SKY = "#8FD3E8"
MEADOW = "#8CCB5E"
WOOD = "#C98B4B"
ROOF = "#EE6C4D"
HONEY = "#FFC145"
GREEN = "#5DBB63"
BLUE = "#4FA3D1"
VIOLET = "#8E6BBF"
RED = "#E0524F"
GREY = "#B4ABA6"
WHITE = "#FFFFFF"
SNOW = "#F4FBFF"
STONE = "#A9A3B8"

SPRITES = os.path.normpath(os.path.join(os.path.dirname(__file__), "../../../content/sprites"))


def num(value):
    return f"{value:.1f}".rstrip("0").rstrip(".") if value % 1 else str(int(value))


def mix(a, b, t):
    pa, pb = ([int(c[i:i + 2], 16) for i in (1, 3, 5)] for c in (a, b))
    return "#" + "".join(f"{round(x + (y - x) * t):02X}" for x, y in zip(pa, pb))


def shadow(colour, t=0.26):
    return mix(colour, "#6A3560", t)


def light(colour, t=0.45):
    return mix(colour, "#FFFBEA", t)


# --- Shapes: every function returns path data -------------------------------------------------------------------

def ellipse(cx, cy, rx, ry=None):
    ry = rx if ry is None else ry
    arc = f"a{num(rx)} {num(ry)} 0 1 0 "
    return f"M{num(cx - rx)} {num(cy)}{arc}{num(2 * rx)} 0{arc}{num(-2 * rx)} 0Z"


def rrect(x, y, w, h, r):
    r = min(r, w / 2, h / 2)
    a = f"a{num(r)} {num(r)} 0 0 1 "
    return (f"M{num(x + r)} {num(y)}h{num(w - 2 * r)}{a}{num(r)} {num(r)}v{num(h - 2 * r)}{a}{num(-r)} {num(r)}"
            f"h{num(2 * r - w)}{a}{num(-r)} {num(-r)}v{num(2 * r - h)}{a}{num(r)} {num(-r)}Z")


def poly(points, r=6):
    """Closed polygon with rounded corners; a point may carry its own radius as third value."""
    parts = []
    count = len(points)
    for i, point in enumerate(points):
        x, y = point[:2]
        radius = point[2] if len(point) > 2 else r
        ends = []
        for other in (points[i - 1], points[(i + 1) % count]):
            dx, dy = other[0] - x, other[1] - y
            length = math.hypot(dx, dy) or 1
            reach = min(radius, length / 2)
            ends.append((x + dx / length * reach, y + dy / length * reach))
        (ax, ay), (bx, by) = ends
        parts.append(f"{'L' if parts else 'M'}{num(ax)} {num(ay)}Q{num(x)} {num(y)} {num(bx)} {num(by)}")
    return "".join(parts) + "Z"


def blob(points, closed=True, tension=1 / 6):
    """Smooth curve through all points."""
    count = len(points)

    def at(i):
        return points[i % count] if closed else points[max(0, min(count - 1, i))]

    d = f"M{num(points[0][0])} {num(points[0][1])}"
    for i in range(count if closed else count - 1):
        p0, p1, p2, p3 = at(i - 1), at(i), at(i + 1), at(i + 2)
        c1 = (p1[0] + (p2[0] - p0[0]) * tension, p1[1] + (p2[1] - p0[1]) * tension)
        c2 = (p2[0] - (p3[0] - p1[0]) * tension, p2[1] - (p3[1] - p1[1]) * tension)
        d += "C" + " ".join(f"{num(x)} {num(y)}" for x, y in (c1, c2, p2))
    return d + ("Z" if closed else "")


def star(cx, cy, outer, inner, count=5, r=6, turn=0):
    points = []
    for i in range(count * 2):
        radius = inner if i % 2 else outer
        angle = math.radians(turn - 90 + i * 180 / count)
        points.append((cx + radius * math.cos(angle), cy + radius * math.sin(angle)))
    return poly(points, r)


def gear(cx, cy, outer, inner, teeth=8, r=5):
    points = []
    step = 360 / teeth
    for i in range(teeth):
        for offset, radius in ((-0.30, inner), (-0.20, outer), (0.20, outer), (0.30, inner)):
            angle = math.radians(-90 + (i + offset) * step)
            points.append((cx + radius * math.cos(angle), cy + radius * math.sin(angle)))
    return poly(points, r)


def sparkle(cx, cy, r):
    """Four-pointed glint."""
    q = r * 0.16
    return (f"M{num(cx)} {num(cy - r)}Q{num(cx + q)} {num(cy - q)} {num(cx + r)} {num(cy)}Q{num(cx + q)} {num(cy + q)} "
            f"{num(cx)} {num(cy + r)}Q{num(cx - q)} {num(cy + q)} {num(cx - r)} {num(cy)}Q{num(cx - q)} {num(cy - q)} "
            f"{num(cx)} {num(cy - r)}Z")


def heart(cx, cy, s):
    return (f"M{num(cx)} {num(cy + s)}C{num(cx - 1.7 * s)} {num(cy - 0.1 * s)} {num(cx - 0.9 * s)} {num(cy - 1.2 * s)} "
            f"{num(cx)} {num(cy - 0.35 * s)}C{num(cx + 0.9 * s)} {num(cy - 1.2 * s)} {num(cx + 1.7 * s)} "
            f"{num(cy - 0.1 * s)} {num(cx)} {num(cy + s)}Z")


class Art:
    """One picture. `border` (left, top, right, bottom) makes it nine-sliced; `pivot` is in fractions, y up."""

    def __init__(self, width, height, border=None, pivot=None, line=5):
        self.width, self.height, self.border, self.pivot, self.line = width, height, border, pivot, line
        self.parts = []
        self.ids = 0

    def id(self):
        self.ids += 1
        return f"i{self.ids}"

    def add(self, svg):
        self.parts.append(svg)
        return self

    def fill(self, d, colour, opacity=1, extra=""):
        o = f' opacity="{opacity}"' if opacity != 1 else ""
        return self.add(f'<path d="{d}" fill="{colour}"{o}{extra}/>')

    def stroke(self, d, colour=INK, width=None, opacity=1, extra=""):
        o = f' opacity="{opacity}"' if opacity != 1 else ""
        return self.add(f'<path d="{d}" fill="none" stroke="{colour}" stroke-width="{num(width or self.line)}" '
                        f'stroke-linecap="round" stroke-linejoin="round"{o}{extra}/>')

    def push(self, transform="", clip=None, opacity=1):
        attributes = f' transform="{transform}"' if transform else ""
        if opacity != 1:
            attributes += f' opacity="{opacity}"'
        if clip:
            name = self.id()
            self.add(f'<clipPath id="{name}"><path d="{clip}"/></clipPath>')
            attributes += f' clip-path="url(#{name})"'
        return self.add(f"<g{attributes}>")

    def pop(self):
        return self.add("</g>")

    def solid(self, d, colour, depth=None, dark=None, ink=INK, line=None, detail=None):
        """Two-tone body with outline. `detail` paints on the body, under the outline and clipped to it."""
        line = self.line if line is None else line
        depth = line * 1.3 if depth is None else depth
        self.push(clip=d)
        if depth:
            self.fill(d, dark or shadow(colour))
            self.fill(d, colour, extra=f' transform="translate({num(-depth)} {num(-depth)})"')
        else:
            self.fill(d, colour)
        if detail:
            detail()
        self.pop()
        return self.stroke(d, ink, line) if line else self

    def rope(self, d, colour, width, line=None, ink=INK):
        """A stroke with an outline: arms, handles, strings, arrows."""
        line = self.line if line is None else line
        return self.stroke(d, ink, width + 2 * line).stroke(d, colour, width)

    def glow(self, cx, cy, r, colour, opacity=0.8):
        name = self.id()
        self.add(f'<radialGradient id="{name}"><stop offset="0" stop-color="{colour}" stop-opacity="{opacity}"/>'
                 f'<stop offset="1" stop-color="{colour}" stop-opacity="0"/></radialGradient>')
        return self.fill(ellipse(cx, cy, r), f"url(#{name})")

    def gradient(self, *stops, horizontal=False):
        """Declares a gradient of (offset, colour[, opacity]) stops and returns it as a paint."""
        name = self.id()
        marks = "".join(f'<stop offset="{s[0]}" stop-color="{s[1]}"'
                        + (f' stop-opacity="{s[2]}"' if len(s) > 2 else "") + "/>" for s in stops)
        direction = "" if horizontal else ' x2="0" y2="1"'
        self.add(f'<linearGradient id="{name}"{direction}>{marks}</linearGradient>')
        return f"url(#{name})"

    def save(self, folder, name, scale=1):
        width, height = round(self.width * scale), round(self.height * scale)
        attributes = f'viewBox="0 0 {width} {height}" width="{width}" height="{height}"'
        if self.pivot:
            attributes += ' data-pivot="{} {}"'.format(*map(num, self.pivot))
        if self.border:
            attributes += ' data-border="{} {} {} {}"'.format(*map(num, self.border))
        path = os.path.join(SPRITES, folder, name + ".svg")
        os.makedirs(os.path.dirname(path), exist_ok=True)
        parts = self.parts if scale == 1 else [f'<g transform="scale({scale})">', *self.parts, "</g>"]
        with open(path, "w", encoding="utf-8") as file:
            file.write(f'<svg xmlns="http://www.w3.org/2000/svg" {attributes}>\n' + "\n".join(parts) + "\n</svg>\n")


# --- Landscapes ---------------------------------------------------------------------------------------------------

def peak(art, cx, top, width, height, rock="#8C97C6"):
    """A snow-capped mountain, lit from the left."""
    left, right, foot = cx - width / 2, cx + width / 2, top + height
    d = poly([(cx, top, width * .07), (cx + width * .17, top + height * .3, 9), (right, foot, 4), (left, foot, 4), (cx - width * .2, top + height * .36, 9)])

    def snow():
        art.fill(f"M{cx} {top - 5}L{cx + width * .1} {top + height * .42}L{cx + width * .04} {foot}H{right}Z", shadow(rock, .22))
        h = height * .36
        drip = [(cx - width * .5, top + h * 1.5), (cx - width * .15, top + h * 1.02), (cx - width * .09, top + h * .82), (cx - width * .03, top + h * 1.15),
                (cx + width * .04, top + h * .86), (cx + width * .1, top + h * 1.1), (cx + width * .17, top + h * .84), (cx + width * .5, top + h * 1.5)]
        art.fill(blob(drip, False, .12) + f"V{top - 20}H{cx - width * .5}Z", WHITE)
        art.push(clip=f"M{cx} {top - 20}L{cx + width * .05} {top + height * .5}H{cx + width}V{top - 20}Z")
        art.fill(blob(drip, False, .12) + f"V{top - 20}H{cx - width * .5}Z", "#D3E2F5").pop()
    art.solid(d, rock, 0, detail=snow)


def cloud(art, x, y, w, colour=WHITE, shade="#D6E9F5", line=None, opacity=1):
    s = w / 200
    d = "M30 80A30 30 0 0 1 28 22A40 40 0 0 1 96 0A36 36 0 0 1 156 18A32 32 0 0 1 172 80Z"
    art.push(f"translate({num(x - 100 * s)} {num(y - 50 * s)}) scale({s:.3f})", opacity=opacity)
    if line:
        art.solid(d, colour, 8, shade, line=line / s)
    else:
        art.fill(d, shade).push(clip=d).fill(d, colour, extra=' transform="translate(-5 -10)"').pop()
    art.pop()
