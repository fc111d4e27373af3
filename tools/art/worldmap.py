#!/usr/bin/env python3
"""Writes the pictures of the world map to content/sprites/worldmap: one terrace of the mountain for each level, the peak
above them, the clouds and the mist that hide what is ahead, the signs along the path, and the leaves of autumn. Run it
after changing a drawing, then commit the SVG files.
"""
import pathlib
import sys

sys.dont_write_bytecode = True

from ground import *

OUT = pathlib.Path(__file__).resolve().parents[2] / "content/sprites/worldmap"
TILE_W, TILE_H, SHELF = 1080, 500, 352  # the meadow of a terrace ends at SHELF in its middle, its cliff at TILE_H
BEND = 44  # its front is round: at the edges it lies that much higher
PEAK_H = 620
SCALE = 0.75
MIST = "#E3E9FA"


def half_width(level):
    return 545 - 17 * level


def middle(level):
    """The mountain doesn't stand quite straight."""
    return TILE_W / 2 + (0 if level in (0, LEVELS + 1) else 16 * math.sin(level * 2.1))


def front(c, w, x, y=SHELF):
    return y - BEND * ((x - c) / w) ** 2


def edge(c, w, y=SHELF, n=12):
    """The front of a terrace, from left to right."""
    return [(c - w + 2 * w * i / n, front(c, w, c - w + 2 * w * i / n, y)) for i in range(n + 1)]


def cliff(p, g, c, w, level):
    rock = mix(g.stone, "#9A8FB8", min(level / 14, 0.8))
    foot = half_width(level) - 6
    arc = smooth(edge(c, w, SHELF - 12), False)
    shape = Path(
        arc.segs
        + [
            ("C", [(c + w + 6, SHELF + 20), (c + foot, TILE_H - 40), (c + foot - 6, TILE_H + 4)]),
            ("L", [(c - foot + 6, TILE_H + 4)]),
            ("C", [(c - foot, TILE_H - 40), (c - w - 6, SHELF + 20), (c - w, SHELF - 12 - BEND)]),
            ("Z", []),
        ]
    )

    def stones(q):
        x = c - w
        while x < c + w:
            step = q.rnd.uniform(54, 112)
            tone = mix(rock, q.rnd.choice(("#FFFFFF", "#6E6396", "#E8D6C8")), q.rnd.uniform(0.06, 0.2))
            lean = (x - c) / w * -10
            q.flat(poly([(x, SHELF - 70), (x + step, SHELF - 70), (x + step + lean, TILE_H + 8), (x + lean, TILE_H + 8)], 10), tone)
            low = q.rnd.uniform(SHELF + 60, TILE_H)
            q.stroke(svg(f"M{x + step:.1f} {SHELF - 20}L{x + step + lean * .8:.1f} {low:.1f}"), dark(rock, 0.42), 4.5, 0.6)
            x += step
        for k in range(9):
            x, y = q.rnd.uniform(c - w, c + w), q.rnd.uniform(SHELF + 50, TILE_H - 30)
            q.stroke(svg(f"M{x:.1f} {y:.1f}l0 0".replace("l0 0", f"L{x + 26:.1f} {y + 4:.1f}")), dark(rock, 0.42), 4, 0.5)
        q.flat(rect(c - w - 20, SHELF - 60, 2 * w + 40, 130), q.gradient([(0, "#4A3550", 0.5), (1, "#4A3550", 0)]))
        q.flat(rect(c + w * 0.55, SHELF - 80, w * 0.5, 260), q.gradient([(0, "#4A3550", 0), (1, "#4A3550", 0.3)], 0, 0, 1, 0))

    p.shape(shape, rock, 5, None, None, inside=stones)
    for _ in range(int(w / 34)):
        x = c + p.rnd.uniform(-foot + 40, foot - 40)
        spot(p, x, TILE_H - 2, p.rnd.uniform(22, 44), p.rnd.uniform(10, 18), g.edge, 1)


def overhang(p, g, c, w):
    """Grass that hangs over the round front."""
    for fill, dy in (("#4A3550", 8), (g.line, 0), (g.edge, -5), (g.grass, -13)):
        p.rnd.seed(3)
        x = c - w
        segs = [("M", [(x, front(c, w, x) - 40)])]
        while x < c + w - 12:
            step = min(p.rnd.uniform(26, 44), c + w - x)
            y0, y1 = front(c, w, x) + dy, front(c, w, x + step) + dy
            d = p.rnd.uniform(13, 25) * 1.25
            segs.append(("L" if len(segs) == 1 else "C", [(x, y0)] if len(segs) == 1 else [(x, y0 + d), (x + step, y1 + d), (x + step, y1)]))
            if len(segs) > 2:
                x += step
        back = [(c + w - 2 * w * i / 12, front(c, w, c + w - 2 * w * i / 12) - (46 if dy == -13 else 24)) for i in range(13)]
        p.flat(Path(segs + [("L", [q]) for q in back] + [("Z", [])]), fill, 0.3 if dy > 0 else 1)


def terrace(p, s, level, landmark, things):
    g = GROUNDS[s.name]
    side = -1 if level % 2 else 1  # where the sign stands
    c, w, above, upper = middle(level), half_width(level), middle(level + 1), half_width(level + 1)
    p.ink = mix(g.line, INK, 0.5)
    cliff(p, g, c, w, level)
    meadow_shape = Path(
        [
            ("M", [(above - upper + 20, -8)]),
            ("L", [(above + upper - 20, -8)]),
            ("C", [(above + upper + 20, 40), (c + w, 130), (c + w, front(c, w, c + w))]),
        ]
        + [("L", [q]) for q in reversed(edge(c, w))]
        + [("C", [(c - w, 130), (above - upper - 20, 40), (above - upper + 20, -8)]), ("Z", [])]
    )

    def grass(q):
        meadow(q, g, s, c - w, 30, c + w, SHELF)
        q.flat(rect(-100, -10, 1280, 100), q.gradient([(0, "#3F5C4A", 0.45), (1, "#3F5C4A", 0)]))

    p.shape(meadow_shape, g.grass, 5, None, None, inside=grass)
    overhang(p, g, c, w)
    p.ink = INK

    # things on the terrace, those further back first; x is a share of the half width, towards the side without the sign
    for kind, x, y, size in sorted([*things, ("landmark", 0.42, 318, 0.66)], key=lambda t: t[2]):
        x = c - side * x * w
        if kind in ("pine", "tree"):
            p.ground(x, y, size * 0.26, 7)
            (pine if kind == "pine" else round_tree)(p, x, y, size, s, 3.6)
            continue
        if kind == "landmark":
            width, height, draw = W, H, landmark
        elif kind in DECOR:
            width, height, draw = DECOR[kind]
        else:
            width, height, _, accent = ACCENTS[kind]
            draw = lambda q, _: accent(q)
        p.nest(lambda q: draw(q, s), x, y - height * size / 2, size, width, height)


def grove(kind):
    """Trees along the back and at both edges."""
    return [
        (kind, 0.9, 236, 128),
        (kind, 0.74, 172, 112),
        (kind, 0.06, 128, 100),
        (kind, -0.08, 146, 116),
        (kind, -0.76, 158, 112),
        (kind, -0.9, 226, 132),
        ("Decor_Bush2", -0.02, 326, 0.8),
    ]


# the season follows the level; the landmark, the trees and what else stands there
TERRACES = [
    ("Meadow", "HoneyTerrace", [*grove("tree"), ("Decor_Sheep1", 0.08, 262, 0.8), ("Decor_Flowers", 0.72, 322, 0.8)]),
    ("Orchard", "HerbGarden", [*grove("tree"), ("Decor_Cart", 0.08, 286, 0.62), ("tree", 0.82, 318, 140)]),
    ("Ridge", "Pottery", [*grove("pine"), ("Decor_Rock1", 0.08, 268, 0.8), ("Decor_Signpost", 0.78, 318, 0.75)]),
    ("Cascade", "PaperMill", [*grove("tree"), ("Decor_Flowers", 0.08, 262, 0.8), ("Decor_Bush1", 0.8, 318, 0.8)]),
    ("Lakeside", "CandleLoft", [*grove("pine"), ("Decor_Well", 0.06, 274, 0.56), ("Decor_Flowers", 0.76, 320, 0.8)]),
    ("Larchwood", "GlassHouse", [*grove("pine"), ("pine", 0.07, 262, 116), ("Decor_Rock2", 0.8, 316, 0.9)]),
    ("Glacier", "KiteWorks", [*grove("pine"), ("Decor_Rock1", 0.05, 266, 0.8), ("Decor_Lantern", 0.8, 316, 0.66)]),
    ("Crocusfield", "ClockLoft", [*grove("tree"), ("Decor_Flowers", 0.06, 256, 0.8), ("Decor_Flowers", 0.76, 320, 0.8)]),
    ("HighPasture", "MusicBoxStudio", [*grove("pine"), ("Decor_Sheep2", 0.04, 258, 0.7), ("Decor_Sheep1", 0.78, 318, 0.7)]),
    ("EaglesCrag", "Porter", [*grove("pine"), ("Decor_Rock1", 0.04, 262, 0.8), ("Decor_Rock2", 0.82, 312, 0.9)]),
    ("FrostGate", "CandleLoft", [*grove("pine"), ("Decor_Lantern", 0.06, 266, 0.66), ("Decor_Rock1", 0.8, 314, 0.7)]),
    ("Starpeak", "Observatory", [*grove("pine"), ("Decor_Flowers", 0.03, 262, 0.7), ("Decor_Lantern", 0.82, 314, 0.64)]),
]
LEVELS = len(TERRACES)


def peak(p):
    """What is still above the last terrace: rock and eternal snow."""
    c, w = TILE_W / 2, half_width(LEVELS + 1)
    far = "#B9B4D8"
    soft = p.gradient([(0.6, "#FFFFFF"), (0.97, "#FFFFFF", 0)])
    p.defs.append(f'<mask id="foot"><rect width="{TILE_W}" height="{PEAK_H}" fill="{soft}"/></mask>')
    p.raw('<g mask="url(#foot)">')
    for x, h, k in ((c - 250, 300, 210), (c + 270, 250, 200)):
        p.shape(poly([(x - k, PEAK_H + 20), (x, PEAK_H - h), (x + k, PEAK_H + 20)], 22), far, 0, (-50, 0), None, sil=False, tone="#8C86BE")
        p.shape(poly([(x - k * .34, PEAK_H - h * .62), (x, PEAK_H - h - 3), (x + k * .34, PEAK_H - h * .6), (x + k * .1, PEAK_H - h * .5), (x - k * .1, PEAK_H - h * .68)], 12), SNOW, 0, (18, 2), None, sil=False, tone="#8FB3E0")
    p.raw("</g>")
    body = poly(
        [(c - w, PEAK_H + 20), (c - w * .62, 380), (c - w * .38, 330), (c - 40, 60), (c + 20, 40), (c + w * .3, 280), (c + w * .55, 350), (c + w, PEAK_H + 20)],
        26,
    )
    p.shape(body, "#9A8FB8", 6, (-90, 0), None, tone="#6E6396")
    cap = poly(
        [(c - w * .46, 352), (c - w * .36, 322), (c - 40, 58), (c + 20, 38), (c + w * .3, 276), (c + w * .42, 318), (c + w * .24, 372),
         (c + w * .13, 300), (c + 10, 410), (c - w * .12, 320), (c - w * .26, 420)],
        16,
    )
    p.shape(cap, SNOW, 4.5, (54, 6), None, sil=False, tone="#8FB3E0")
    for x, y, k in ((c - w * .5, PEAK_H - 30, 90), (c - w * .36, PEAK_H - 16, 110), (c + w * .42, PEAK_H - 20, 105), (c + w * .56, PEAK_H - 10, 84)):
        pine(p, x, y, k, WINTER, 3.4)
    p.rope(svg(f"M{c - 8} 56L{c - 8} 12"), "#DDA25E", 5, 3)
    p.shape(svg(f"M{c - 6} 10C{c + 14} 4 {c + 24} 18 {c + 46} 10L{c + 46} 34C{c + 24} 42 {c + 14} 28 {c - 6} 36Z"), ROOF, 4, (3, 3), None)


def fog(p):
    """A bank of clouds on a terrace that has not been reached."""
    for row, (y, size, tone) in enumerate(((110, 62, "#FFFFFF"), (230, 74, "#F6F8FF"), (352, 84, "#FFFFFF"))):
        puffs = []
        for i in range(-1, 10):
            x = (i + 0.5 * (row % 2)) * 128 + p.rnd.uniform(-22, 22)
            puffs.append((x, y + p.rnd.uniform(-14, 14), size * p.rnd.uniform(0.8, 1.15)))
        for fill, dy, alpha in (("#B9C6E6", 7, 0.45), (tone, 0, 0.62)):
            d = "".join(oval(x, yy + dy, r * 1.25, r * 0.62).d() for x, yy, r in puffs)
            p.raw(f'<path d="{d}" fill="{fill}" opacity="{alpha}"/>')


def mist(p):
    """Lies over all that is ahead: soft at its upper and lower edge, as high as it has to be between them."""
    haze = p.gradient([(0, MIST, 0), (0.15, MIST, 0.14), (0.4, MIST, 0.54), (0.6, MIST, 0.54), (0.85, MIST, 0.14), (1, MIST, 0)])
    p.flat(rect(0, 0, 16, 500), haze)


def border(p):
    """Inside the edge of any terrace: as wide as that is, in the colour that the view gives it."""
    c, w, top, corner = TILE_W / 2, TILE_W / 2 - 20, 16, 110
    low = front(c, w, c + w) - 8
    shape = Path([("M", [(c - w + corner, top)]), ("L", [(c + w - corner, top)]),
                  ("C", [(c + w - 30, top), (c + w, 80), (c + w, 200)]), ("L", [(c + w, low)])]
                 + [("L", [(x, y - 8)]) for x, y in reversed(edge(c, w, n=24))]
                 + [("L", [(c - w, 200)]), ("C", [(c - w, 80), (c - w + 30, top), (c - w + corner, top)]), ("Z", [])])
    p.stroke(shape, "#FFFFFF", 12)


def pennant(p):
    """Where the player was first."""
    p.ground(22, 150, 16, 5, 0.4)
    p.rope(svg("M20 148L20 14"), "#DDA25E", 6, 4)
    p.shape(svg("M24 16C44 8 58 26 92 20L74 40L92 60C58 66 44 48 24 56Z"), ROOF, 4.5, (4, 4), None)


def sky(p):
    p.flat(rect(0, 0, 16, 1024), p.gradient([(0, "#5B64B8"), (0.16, "#6E9BDC"), (0.5, "#8FD3E8"), (0.85, "#D9F2F6"), (1, "#FFF1E2")]))


def path(p):
    """Along the way: a round end, a dash, a round end."""
    p.shape(rect(4, 5, 152, 22, 11), CREAM, 0, None, None, sil=False)


def medallion(p, fill, edge):
    p.shape(oval(100, 100, 88), edge, 5, (7, 7), (4, 4))
    p.shape(oval(100, 100, 68), fill, 4.5, (-6, -6), None, sil=False)


def banner(p, fill, tail):
    for d in (-1, 1):
        x = 200 + d * 160
        p.shape(poly([(x - d * 10, 34), (x + d * 34, 34), (x + d * 18, 62), (x + d * 34, 90), (x - d * 10, 90)], 5), tail, 4.5, (4, 5), None)
    p.shape(rect(30, 12, 340, 74, 20), fill, 5, (5, 7), (4, 4))


def padlock(p):
    p.rope(svg("M38 62L38 44C38 12 92 12 92 44L92 62"), "#D5DCE8", 12, 4)
    p.shape(rect(20, 58, 90, 66, 16), HONEY, 5, (7, 7), (4, 4))
    p.shape(oval(65, 86, 9), INK, 0, None, None, sil=False)
    p.shape(rect(60.5, 86, 9, 20, 4), INK, 0, None, None, sil=False)


def pin(p):
    """The player: a green hat on a map pin."""
    p.ground(70, 172, 30, 8, 0.4)
    drop = svg("M70 170C60 140 16 112 16 66C16 34 40 12 70 12C100 12 124 34 124 66C124 112 80 140 70 170Z")
    p.shape(drop, "#EE6C4D", 5.5, (8, 6), (5, 5))
    p.shape(oval(70, 66, 38), CREAM, 4.5, None, None, sil=False)
    p.shape(svg("M40 76C46 70 94 70 100 76C104 84 96 88 70 88C44 88 36 84 40 76Z"), "#3F8F5B", 4, (3, 3), None, sil=False)
    p.shape(svg("M48 74C48 44 60 42 70 42C80 42 92 44 92 74C80 78 60 78 48 74Z"), "#5DBB63", 4, (5, 3), (3, 3), sil=False)
    p.stroke(svg("M49 70C60 74 80 74 91 70"), ROOF, 6)


def save(name, w, h, draw, outer=5, pivot=(0.5, 0.5), border=None, scale=1):
    picture = Pic(w, h, outer=outer, pivot=pivot, border=border, seed=7)
    draw(picture)
    OUT.mkdir(parents=True, exist_ok=True)
    (OUT / f"{name}.svg").write_text(picture.svg(scale))


def main():
    for i, (name, landmark, things) in enumerate(TERRACES):
        draw = (WORKSHOPS | {"Porter": porter})[landmark]
        save(f"Map_{name}", TILE_W, TILE_H, lambda p: terrace(p, SEASONS[i % 4], i + 1, draw, things), 0, scale=SCALE)
    save("Map_Peak", TILE_W, PEAK_H, peak, 0, scale=SCALE)
    save("Map_Fog", TILE_W, TILE_H, fog, 0, scale=0.5)
    save("Map_Mist", 16, 500, mist, 0, border=(0, 200, 0, 200))
    save("Map_Border", TILE_W, TILE_H, border, 0, scale=0.5)
    save("Map_Pennant", 104, 160, pennant, pivot=(0.2, 0.06))
    save("Map_Sky", 16, 1024, sky, 0)
    save("Map_Path", 160, 32, path, 0)
    save("Map_Medallion", 200, 200, lambda p: medallion(p, "#8FD3E8", CREAM))
    save("Map_Medallion_Active", 200, 200, lambda p: medallion(p, "#FFE08A", HONEY))
    save("WorldMapNode_Banner_Unlocked", 400, 100, lambda p: banner(p, CREAM, "#E9C98E"))
    save("WorldMapNode_Banner_Locked", 400, 100, lambda p: banner(p, "#C9CCDD", "#A3A6C0"))
    save("Map_Lock", 130, 134, padlock)
    save("Season_Leaf1", 60, 60, lambda p: leaf(p, 30, 30, 24, 20, "#E8743A", 3), 0)
    save("Season_Leaf2", 60, 60, lambda p: leaf(p, 30, 30, 24, 20, "#F4C23A", 3), 0)
    save("Map_Player", 140, 184, pin, pivot=(0.5, 0.06))


if __name__ == "__main__":
    main()
