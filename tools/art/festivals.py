"""The village's festivals: what stands on the board while one is on, the picture over its dialog, and its points."""
from parts import bee
from visitors import *

BANNER_W, BANNER_H = 800, 250


# --- Points ----------------------------------------------------------------------------------------------------------


def paper_lantern(p, x, y, k, color="#FF8A5B"):
    """A round lantern with its light; x y = its middle."""
    p.flat(oval(x, y, 46 * k), p.gradient([(0, "#FFE08A", 0.8), (1, "#FFD25E", 0)], radial=True))
    p.shape(rect(x - 11 * k, y - 38 * k, 22 * k, 12 * k, 4 * k), "#7B5A66", 4 * k + 0.6, None, None)
    ribs = [smooth([(x + d * 22 * k, y - 30 * k), (x + d * 34 * k, y), (x + d * 22 * k, y + 30 * k), (x + d * 15 * k, y + 30 * k),
                    (x + d * 25 * k, y), (x + d * 15 * k, y - 30 * k)]) for d in (-0.7, 0, 0.7)]
    p.shape(oval(x, y, 34 * k, 30 * k), color, 4 * k + 0.8, (6 * k, 5 * k), (4 * k, 4 * k), inside=stripes(ribs, "#FFC784"))
    p.flat(oval(x - 2 * k, y + 3 * k, 13 * k, 14 * k), "#FFF0B8", 0.85)
    p.shape(rect(x - 10 * k, y + 26 * k, 20 * k, 9 * k, 3 * k), "#7B5A66", 4 * k + 0.4, None, None)
    p.stroke(svg(f"M{x:.1f} {y + 36 * k:.1f}L{x:.1f} {y + 50 * k:.1f}"), ROOF, 6 * k)


def lantern_points(p):
    paper_lantern(p, 64, 60, 1.25)


def honey_points(p):
    hexagon(p, 64, 64, 55, "#FFB52E", 6, True)
    hexagon(p, 64, 64, 38, "#FFD76A", 0)
    drop = smooth([(64, 32), (82, 62), (80, 84), (64, 94), (48, 84), (46, 62)], True, 0.9)
    p.shape(drop, "#F08A24", 4.6, (5, 5), (4, 4), sil=False)
    p.stroke(svg("M55 74Q56 82 62 85"), "#FFFFFF", 5, 0.8)


def kite_points(p):
    p.stroke(smooth([(62, 92), (76, 104), (58, 112), (72, 124)], False), INK, 5)
    small_kite(p, 62, 52, 40, "#5CC8E8", HONEY)


# --- On the board ----------------------------------------------------------------------------------------------------


def lantern_stall(p):
    """An arch hung with lanterns, and some more on a bench."""
    p.ground(115, 218, 96, 11)
    for x in (28, 202):
        pole(p, x, 52, 216, 11)
    p.rope(smooth([(22, 60), (70, 34), (115, 26), (160, 34), (208, 60)], False), WOOD, 10, 3.4)
    for x, y, k, c in ((52, 84, 0.62, "#FF8A5B"), (115, 70, 0.8, "#FFC145"), (178, 84, 0.62, "#F7899B")):
        p.stroke(svg(f"M{x} {y - 50}L{x} {y - 24}"), INK, 3.4)
        paper_lantern(p, x, y, k, c)
    p.shape(rect(44, 158, 142, 18, 6), "#DDA25E", 4.6, (4, 4), (3, 3))
    for x in (60, 164):
        p.shape(rect(x - 7, 174, 14, 40, 4), WOOD, 4.2, (4, 3), None)
    for x, k, c in ((72, 0.5, "#8FD3E8"), (112, 0.56, "#FF8A5B"), (154, 0.5, "#B797DE")):
        paper_lantern(p, x, 146 - 6 * k, k, c)


def honey_stall(p):
    """Jars in rows below a striped awning, and the bee that found them."""
    p.ground(115, 218, 96, 11)
    for x in (34, 196):
        pole(p, x, 40, 214, 10)
    p.shape(rect(40, 92, 150, 60, 4), "#7A4A3C", 4, None, None)
    for i, x in enumerate((62, 97, 132, 167)):
        jar(p, x, 140, 27, 36, ("#FFB52E", "#F08A24")[i % 2], CREAM)
    p.shape(rect(24, 146, 182, 62, 8), "#F5C35B", 5, (9, 8), (6, 6), inside=planks(24, 146, 206, 208, "#F5C35B", 22))
    p.shape(rect(16, 138, 198, 16, 6), "#DDA25E", 4.6, (4, 4), (3, 3))
    hexagon(p, 115, 182, 22, CREAM, 4.2)
    hexagon(p, 115, 182, 12, "#FF9F1C", 0)
    awning(p, 12, 24, 206, 36, HONEY, CREAM)
    barrel(p, 210, 216, 42, 48)
    p.nest(lambda q: bee(q, 0), 44, 20, 1.05, 56, 50, outer=4)


def kite_stall(p):
    """A mast with kites that pull at their strings."""
    p.ground(115, 218, 84, 11)
    for (x, y), (mx, my) in (((54, 56), (86, 120)), ((176, 48), (140, 116)), ((116, 30), (118, 90))):
        p.stroke(svg(f"M116 176Q{mx} {my} {x} {y}"), INK, 3)
    small_kite(p, 52, 58, 32, ROOF, CREAM)
    small_kite(p, 178, 52, 34, "#5CC8E8", HONEY)
    small_kite(p, 116, 38, 26, "#8ED06A", "#FFF1CF")
    pole(p, 116, 112, 214, 11)
    p.shape(rect(72, 160, 88, 50, 7), "#5CAFD6", 5, (8, 7), (5, 5), inside=planks(72, 160, 160, 210, "#5CAFD6", 20))
    p.shape(rect(64, 152, 104, 15, 6), "#DDA25E", 4.6, (4, 4), (3, 3))
    small_kite(p, 116, 184, 15, HONEY, ROOF, False)
    for x, c in ((44, "#F7899B"), (190, HONEY)):
        p.shape(oval(x, 204, 15, 10), c, 4, (3, 3), (2, 2))
        p.shape(rect(x - 5, 190, 10, 28, 4), WOOD, 3.6, None, None)


# --- Banners ---------------------------------------------------------------------------------------------------------


def banner(p, sky, far, near, draw):
    """A view over the terraces in a rounded frame."""
    frame = rect(8, 8, BANNER_W - 16, BANNER_H - 16, 26)

    def scene(q):
        q.flat(rect(0, 0, BANNER_W, BANNER_H), q.gradient(sky))
        for points, color in (
            ([(-20, 190), (110, 96), (210, 150), (330, 70), (450, 150), (570, 92), (700, 156), (830, 88), (830, 270), (-20, 270)], far),
            ([(-20, 214), (160, 178), (360, 208), (560, 176), (830, 212), (830, 280), (-20, 280)], near),
        ):
            q.flat(smooth(points, True, 0.6), color)
        draw(q)

    p.flat(frame, CREAM)
    p.top.append(f'<g clip-path="url(#{p.clip(frame)})">')
    outer, p.outer = p.outer, 0
    scene(p)
    p.sil.clear()
    p.outer = outer
    p.top.append("</g>")
    p.stroke(frame, WOOD, 12)
    p.stroke(rect(2, 2, BANNER_W - 4, BANNER_H - 4, 31), INK, 4)
    p.stroke(rect(14, 14, BANNER_W - 28, BANNER_H - 28, 21), INK, 3)


def lantern_banner(p):
    def draw(q):
        for x, y, r in ((90, 44, 3), (180, 70, 2), (300, 36, 3), (520, 50, 2), (640, 34, 3), (720, 74, 2), (420, 66, 2)):
            q.flat(oval(x, y, r), "#FFF6D0")
        q.flat(oval(268, 140, 32), "#FFF0C2")
        for x0 in (-10, 266, 542):
            q.stroke(svg(f"M{x0} 26Q{x0 + 138} 92 {x0 + 276} 26"), INK, 4)
        colors = ("#FF8A5B", "#FFC145", "#F7899B", "#8FD3E8", "#B797DE")
        for i in range(12):
            t = (i % 4 + 0.5) / 4
            x = -10 + (i // 4) * 276 + t * 276
            paper_lantern(q, x, 26 + 132 * t * (1 - t) + 30, 0.62, colors[i % 5])
        for x, y, k, c in ((150, 190, 0.9, "#FF8A5B"), (400, 184, 1.05, "#FFC145"), (640, 192, 0.9, "#F7899B")):
            paper_lantern(q, x, y, k, c)

    banner(p, [(0, "#34376F"), (1, "#8A6BB0")], "#5A5A9C", "#3F6B62", draw)


def honey_banner(p):
    def draw(q):
        for x, c in ((70, "#F7899B"), (250, "#FFFFFF"), (560, "#B797DE"), (740, "#F7899B")):
            for d in (-22, 0, 20):
                blossom(q, x + d, 214 + abs(d) * 0.4, 11, c)
        for x, w, h, c in ((346, 68, 92, "#FFB52E"), (434, 82, 116, "#F08A24"), (522, 64, 84, "#FFB52E")):
            jar(q, x, 222, w, h, c, CREAM, 5)
            hexagon(q, x, 222 - h * 0.42, w * 0.26, CREAM, 3.4)
        barrel(q, 178, 224, 84, 96)
        barrel(q, 664, 226, 76, 86)
        for x, y, k, turn in ((120, 66, 1.5, -8), (280, 52, 1.1, 10), (620, 56, 1.4, 0), (724, 112, 1.0, 14)):
            q.nest(lambda r: bee(r, 0), x, y, k, 56, 50, outer=0, turn=turn)
        for x in (302, 580):
            pole(q, x, 50, 226, 10)
        awning(q, 292, 30, 300, 34, HONEY, CREAM)

    banner(p, [(0, "#9BDDF0"), (1, "#FFF1C9")], "#B9DFA8", "#8CCB5E", draw)


def kite_banner(p):
    def draw(q):
        for x, y, k in ((80, 60, 1), (420, 44, 0.8), (690, 86, 1.1)):
            for dx, dy, r in ((-26, 4, 18), (0, -6, 25), (28, 4, 19)):
                q.flat(oval(x + dx * k, y + dy * k, r * k), "#FFFFFF", 0.9)
        kites = (
            (170, 92, 44, ROOF, CREAM, (110, 236)),
            (318, 72, 36, "#8ED06A", "#FFF1CF", (270, 240)),
            (470, 104, 50, HONEY, "#E8525A", (430, 240)),
            (604, 70, 38, "#B797DE", CREAM, (560, 238)),
            (728, 116, 32, "#F7899B", HONEY, (690, 240)),
        )
        for x, y, r, a, b, (gx, gy) in kites:
            q.stroke(svg(f"M{x} {y + r}Q{x - 4} {(y + gy) / 2 + 20} {gx} {gy}"), INK, 3)
        for x, y, r, a, b, _ in kites:
            for i in range(1, 4):
                for d in (-1, 1):
                    tx, ty = x - 9 * i, y + r * 1.3 + 15 * i
                    q.shape(poly([(tx, ty), (tx + d * 11, ty - 6), (tx + d * 11, ty + 6)], 2), (a, b)[i % 2], 2.8, None, None)
            small_kite(q, x, y, r, a, b)

    banner(p, [(0, "#6FC3EA"), (1, "#D8F2FA")], "#A9D3E0", "#8CCB5E", draw)


# name: (width, height, outer line, pivot, draw)
FESTIVALS = {
    "Festival_Lantern": (128, 128, 5, (0.5, 0.5), lantern_points),
    "Festival_Honey": (128, 128, 5, (0.5, 0.5), honey_points),
    "Festival_Kite": (128, 128, 5, (0.5, 0.5), kite_points),
    "Festival_LanternArch": (230, 228, 5.5, (0.5, 0), lantern_stall),
    "Festival_HoneyStall": (240, 228, 5.5, (0.5, 0), honey_stall),
    "Festival_KiteMast": (230, 228, 5.5, (0.5, 0), kite_stall),
    "LanternNightBanner": (BANNER_W, BANNER_H, 0, (0.5, 0.5), lantern_banner),
    "HoneyFairBanner": (BANNER_W, BANNER_H, 0, (0.5, 0.5), honey_banner),
    "KiteDaysBanner": (BANNER_W, BANNER_H, 0, (0.5, 0.5), kite_banner),
}
