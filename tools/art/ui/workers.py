#!/usr/bin/env python3
"""The twelve workers: portraits and small standing figures.

A worker's head is drawn around the middle of the face (half width 50, chin at +56) and serves both pictures;
`behind` is what hangs behind the shoulders, `clothes` the bust of the portrait, `prop` what the figure holds.
"""
from artkit import *

WORKERS = {}


def worker(cls):
    WORKERS[cls.__name__] = cls()
    return cls


# --- Features ---------------------------------------------------------------------------------------------------

def face(art, skin, jaw=1.0, chin=56, ears=10):
    if ears:
        art.solid(ellipse(-52, 4, ears, ears * 1.3), skin, 3).solid(ellipse(52, 4, ears, ears * 1.3), skin, 3)
    outline = [(-50, -10), (-46, -40), (-20, -58), (20, -58), (46, -40), (50, -10), (45 * jaw, 24), (25 * jaw, chin - 7),
               (0, chin), (-25 * jaw, chin - 7), (-45 * jaw, 24)]
    art.solid(blob(outline), skin, 6)


def eyes(art, spread=20, y=2, size=1.0, kind="open"):
    for side in (-1, 1):
        x = side * spread
        if kind == "happy" or (kind == "wink" and side == 1):
            art.stroke(f"M{x - 10} {y + 3}Q{x} {y - 10} {x + 10} {y + 3}", INK, 5.5)
            continue
        if kind == "closed":
            art.stroke(f"M{x - 10} {y - 2}Q{x} {y + 8} {x + 10} {y - 2}", INK, 5.5)
            continue
        art.fill(ellipse(x, y, 7.5 * size, 10 * size), INK).fill(ellipse(x - 2.5, y - 4 * size, 3 * size), WHITE)


def lids(art, skin, spread=20, y=2):
    """Half-closed lids over open eyes."""
    for x in (-spread, spread):
        art.fill(rrect(x - 11, y - 13, 22, 11, 3), skin).stroke(f"M{x - 11} {y - 2}H{x + 11}", INK, 4.5)


def brows(art, colour, y=-18, tilt=0, spread=20, width=7):
    for side in (-1, 1):
        x = side * spread
        art.stroke(f"M{x - 10} {y - side * tilt}Q{x} {y - 6} {x + 10} {y + side * tilt}", colour, width)


def nose(art, skin, size=1.0, y=16):
    art.stroke(f"M{-6 * size} {y}Q0 {y + 9 * size} {6 * size} {y}", shadow(skin, .5), 5)


def round_nose(art, skin, size=12, y=16):
    art.solid(ellipse(0, y, size, size * .85), mix(skin, "#F08070", .25), 3, line=art.line * .7)


def blush(art, colour=ROOF, y=22, spread=34, opacity=0.45):
    art.fill(ellipse(-spread, y, 10, 7), colour, opacity).fill(ellipse(spread, y, 10, 7), colour, opacity)


def smile(art, y=32, width=14, depth=10):
    art.stroke(f"M{-width} {y}Q0 {y + depth * 1.6} {width} {y}", INK, 5)


def grin(art, y=29, width=20, depth=20, teeth=True, gap=False):
    mouth = f"M{-width} {y}H{width}Q{width - 2} {y + depth} 0 {y + depth}Q{-width + 2} {y + depth} {-width} {y}Z"

    def inside():
        art.fill(ellipse(0, y + depth + 2, width * .6, depth * .5), "#F08A80")
        if teeth:
            art.fill(f"M{-width} {y}H{width}V{y + depth * .38}H{-width}Z", WHITE)
        if gap:
            art.fill(f"M-3.500 {y}H3.500V{y + depth * .4}H-3.500Z", "#7D3344")
    art.solid(mouth, "#7D3344", 0, line=4.5, detail=inside)


def glasses(art, r=18, spread=21, y=3, frame=INK):
    art.fill(ellipse(-spread, y, r), WHITE, .14).fill(ellipse(spread, y, r), WHITE, .14)
    art.stroke(ellipse(-spread, y, r), frame, 5).stroke(ellipse(spread, y, r), frame, 5)
    art.stroke(f"M{r - spread} {y - 3}Q0 {y - 9} {spread - r} {y - 3}", frame, 5)


def shoulders(art, colour, width=88, skin=None, detail=None, top=62):
    if skin:
        art.solid(rrect(-20, 34, 40, 50, 12), shadow(skin, .2), 0)
    body = f"M{-width} 122Q{-width - 4} {top + 10} -34 {top}Q0 {top + 20} 34 {top}Q{width + 4} {top + 10} {width} 122Q0 130 {-width} 122Z"
    art.solid(body, colour, 8, detail=detail)


def apron(art, colour):
    art.stroke("M-46 58L-40 84M46 58L40 84", INK, 20).stroke("M-46 56L-40 84M46 56L40 84", colour, 10)
    art.solid("M-48 82H48L54 124Q0 129 -54 124Z", colour, 5)


class Worker:
    """Defaults of the standing figure: colours, build and the position of the hand that holds the prop."""
    top, bottom, shoes = ROOF, "#6E5A78", "#7D4B2F"
    apron = None
    chest = None  # where the sleeves have another colour
    dress = False
    width = 1.0
    scale = 1.0
    skin = "#FFD0A6"
    fit = 1.0  # shrinks a tall headdress into the picture
    tilt = 0  # of the head, and of the whole figure
    # Elbow and hand, from each shoulder.
    left, right = ((-10, 20), (-6, 33)), ((8, 20), (9, 27))

    def behind(self, art):
        pass

    def trim(self, art):
        pass


# --- The people -------------------------------------------------------------------------------------------------

def bee(art, x, y, s=1.0):
    art.push(f"translate({x} {y}) scale({s}) rotate(-14)")
    art.solid(ellipse(-2, -15, 9, 13), WHITE, 3, "#CFE4F2", line=4).solid(ellipse(11, -13, 8, 11), WHITE, 3, "#CFE4F2", line=4)
    art.solid(ellipse(0, 0, 20, 14), HONEY, 4, line=4.5, detail=lambda: art.stroke("M-3 -20V20M9 -20V20", INK, 6))
    art.fill(ellipse(-12, -2, 2.6), INK).pop()


@worker
class Mira(Worker):
    skin, top, bottom, dress, apron = "#C98A5E", CREAM, "#F2B544", True, HONEY
    hair = "#4A2E2C"

    def behind(self, art):
        art.fill("M-92 -40Q-104 40 -72 82Q0 98 72 82Q104 40 92 -40Z", WHITE, .55).stroke(
            "M-92 -40Q-104 40 -72 82Q0 98 72 82Q104 40 92 -40", "#C9B79C", 4)
        art.solid(blob([(-54, -30), (0, -60), (54, -30), (56, 36), (0, 62), (-56, 36)]), self.hair, 0)

    def clothes(self, art):
        shoulders(art, CREAM, 84, self.skin)
        apron(art, HONEY)
        art.solid(heart(0, 104, 11), ROOF, 2, line=4)
        for i in range(4):
            art.solid(ellipse(52 + i * 3, 46 + i * 17, 13 - i, 11), self.hair, 3, line=4.5)
        art.solid(rrect(53, 104, 16, 10, 4), ROOF, 0, line=4)

    def head(self, art):
        face(art, self.skin)
        art.solid("M-53 0Q-58 -56 0 -58Q58 -56 53 0Q44 -24 14 -40Q-24 -24 -53 0Z", self.hair, 4)
        eyes(art, y=6, size=1.05)
        brows(art, self.hair, y=-13)
        nose(art, self.skin)
        blush(art, "#E8553F", 24)
        grin(art, 30, 17, 16)
        brim = blob([(-108, -34), (-60, -56), (0, -60), (60, -56), (108, -34), (58, -30), (0, -36), (-58, -30)])
        art.solid("M-54 -48Q-56 -108 0 -108Q56 -108 54 -48Q0 -62 -54 -48Z", "#F7D27C", 7)
        art.stroke("M-52 -56Q0 -70 52 -56", ROOF, 13)
        art.solid(brim, "#F7D27C", 6, "#D9A24E").stroke("M-84 -40Q0 -62 84 -40M-30 -94Q0 -102 30 -94", "#DDAA55", 3.5)
        bee(art, 88, -84)

    def prop(self, art):
        art.solid(rrect(-11, -8, 22, 22, 6), HONEY, 3).solid(rrect(-12, -14, 24, 8, 3), CREAM, 1)


@worker
class Tobin(Worker):
    skin, top, bottom, width = "#FFDDBD", "#6FB04C", "#8A6A4F", 0.86
    hair = "#E2763A"

    def clothes(self, art):
        shoulders(art, CREAM, 74, self.skin)
        for flip in (1, -1):
            art.push(f"scale({flip} 1)").solid("M-80 124Q-78 74 -38 62L-14 124Z", "#6FB04C", 5).pop()
        art.fill(ellipse(0, 96, 4), WOOD).fill(ellipse(0, 112, 4), WOOD)
        art.push("translate(50 62) rotate(16) scale(-1.1 1.1)")  # his snail
        art.solid("M-22 12Q-26 -6 -22 -14Q-16 -8 -14 2H18Q24 8 22 12Z", "#F2D9A8", 2, line=4.5)
        art.solid(ellipse(4, -4, 14), "#C987C4", 4, line=4.5).stroke("M4 -4a5 5 0 0 1 5 5a9 9 0 0 1 -13 -5", INK, 3).pop()

    def head(self, art):
        face(art, self.skin, .86, 62, 14)
        art.solid(poly([(-53, -2), (-61, -34), (-47, -46), (-49, -74), (-23, -66), (-8, -88), (10, -68), (36, -80), (37, -56), (61, -50),
                        (53, -4), (38, -30), (26, -14), (12, -34), (-6, -16), (-20, -36), (-38, -14)], 8), self.hair, 6)
        art.stroke("M-28 -50Q-20 -58 -12 -58M6 -56Q16 -56 22 -50", "#F4A063", 4.5)
        eyes(art, y=8)
        lids(art, self.skin, y=8)
        for x, y in ((-30, 22), (-21, 28), (-32, 31), (30, 22), (21, 28), (32, 31)):
            art.fill(ellipse(x, y, 2.8), "#E08A50")
        nose(art, self.skin, 1.1, 20)
        art.stroke("M-14 40Q4 50 18 35", INK, 5)
        art.push("translate(50 -14) rotate(-40)")
        art.rope("M-12 0H40", "#4F8638", 4, 3)
        for x in (8, 22, 36):
            art.solid(ellipse(x, -10, 7, 10), MEADOW, 2, line=3.5).solid(ellipse(x + 4, 10, 7, 10), MEADOW, 2, line=3.5)
        art.pop()

    def prop(self, art):
        art.rope("M8 -4Q19 -8 18 6", "#58B1E0", 3.5, 3).rope("M-10 4L-24 -8", "#58B1E0", 5, 3).solid(rrect(-12, -8, 24, 22, 5), "#58B1E0", 4)


@worker
class Greta(Worker):
    skin, top, bottom, dress, apron, width = "#FFCBAA", "#58A6B8", "#3F7F93", True, "#D9764A", 1.25
    hair = "#CFC8D6"
    fit = 0.94

    def clothes(self, art):
        shoulders(art, "#58A6B8", 98, self.skin)
        apron(art, "#D9764A")
        art.fill(blob([(-22, 100), (-6, 94), (6, 102), (0, 114), (-18, 112)]), "#F3C9A6")

    def head(self, art):
        art.rope("M-44 -112L26 -66", HONEY, 6, 4).solid(poly([(-66, -118), (-50, -126), (-38, -110), (-50, -102)], 4), "#8A5A44", 2)
        art.solid(ellipse(0, -78, 28, 24), self.hair, 6).stroke("M-14 -80Q0 -92 14 -78", "#A79FB2", 4)
        face(art, self.skin, 1.2, 58)
        art.solid("M-55 6Q-66 -64 0 -66Q66 -64 55 6Q50 -26 0 -42Q-50 -26 -55 6Z", self.hair, 5)
        art.stroke("M-40 -32Q-30 -50 -8 -56M40 -32Q30 -50 8 -56", "#A79FB2", 4)
        eyes(art, 22, 4, kind="happy")
        brows(art, "#A79FB2", -16, spread=22, width=6)
        round_nose(art, self.skin, 11, 15)
        blush(art, "#F0604A", 22, 38, .5)
        grin(art, 30, 23, 19)
        art.fill(blob([(-30, -28), (-12, -32), (-10, -24), (-26, -20)]), "#D9764A", .85)
        art.fill(ellipse(-56, 22, 5), HONEY).fill(ellipse(56, 22, 5), HONEY)

    def prop(self, art):
        art.solid("M-8 -16H8L6 -10Q20 0 10 14H-10Q-20 0 -6 -10Z", ROOF, 4).stroke("M-13 2H13", CREAM, 3)


@worker
class Anselm(Worker):
    skin, top, bottom, width = "#F6CDA8", "#7C8FC0", "#5A5475", 0.84
    beard = "#F4F1F7"

    def clothes(self, art):
        shoulders(art, "#7C8FC0", 76, self.skin)
        art.stroke("M-52 76L-44 124M52 76L44 124", "#5C6EA0", 5)

    def head(self, art):
        face(art, self.skin, .86, 54, 12)
        art.solid(poly([(-54, -20, 4), (-62, 10), (-56, 40), (-46, 74), (-22, 96), (2, 120), (24, 96), (46, 74), (56, 40), (62, 10), (54, -20, 4),
                        (42, 14), (22, 27), (0, 24), (-22, 27), (-42, 14)], 12), self.beard, 7, "#CFC8DE")
        art.stroke("M-28 62Q-22 80 -14 88M26 56Q22 76 14 90M0 66V92", "#CFC8DE", 4.5)
        eyes(art, 20, 0, .85)
        glasses(art, 17, 20, 0, "#B8863A")
        for side in (-1, 1):
            art.push(f"scale({side} 1)").solid(blob([(8, -20), (22, -31), (40, -26), (44, -14), (26, -19)]), self.beard, 3, "#CFC8DE", line=4).pop()
        art.fill("M-9 42Q0 50 9 42L5 50H-5Z", "#B3504F")
        art.solid(blob([(0, 27), (20, 24), (40, 40), (20, 42), (0, 37), (-20, 42), (-40, 40), (-20, 24)]), self.beard, 4, "#CFC8DE")
        round_nose(art, self.skin, 10, 17)
        art.solid(poly([(0, -104), (70, -40), (-70, -40)], 5), "#FFFDF4", 6, "#D9CFC0").stroke("M0 -98V-48", "#D9CFC0", 4)
        art.stroke("M14 -74L30 -58M12 -62L22 -54", "#A99CAE", 4)
        art.solid(poly([(-80, -54), (80, -54), (68, -24), (-68, -24)], 4), "#FFFDF4", 5, "#D9CFC0")
        art.stroke("M-58 -43H-18M-54 -34H-18M28 -43H58M28 -34H54", "#A99CAE", 4).fill(rrect(-8, -47, 26, 16, 2), ROOF)

    def prop(self, art):
        art.push("rotate(-10)").solid(rrect(-15, -16, 30, 32, 3), "#FFFDF4", 3, "#D9CFC0").stroke("M-8 -7H8M-8 1H8M-8 9H2", "#A99CAE", 2.5).pop()


@worker
class Odile(Worker):
    skin, top, bottom, dress, width = "#FFE6DA", "#7A4F8C", "#5E3A70", True, 0.9
    hair = "#3A2E4E"
    fit = 0.92

    def behind(self, art):
        art.solid("M-62 -20Q-66 -70 0 -72Q66 -70 62 -20L70 92Q0 108 -70 92Z", self.hair, 6)

    def clothes(self, art):
        shoulders(art, "#7A4F8C", 74, self.skin)
        for flip in (1, -1):
            art.push(f"scale({flip} 1)").solid("M0 78Q-22 74 -34 62L-48 82Q-28 100 0 92Z", CREAM, 3).pop()
        art.solid(ellipse(0, 92, 8), ROOF, 2, line=4)
        for flip in (1, -1):
            art.push(f"scale({flip} 1)").solid("M-48 0Q-74 50 -66 118Q-52 126 -46 112Q-42 60 -48 0Z", self.hair, 5).pop()

    def head(self, art):
        face(art, self.skin, .92, 56, 0)
        art.solid("M-56 22Q-64 -66 0 -68Q64 -66 56 22Q46 16 44 -12H-44Q-46 16 -56 22Z", self.hair, 5)
        art.stroke("M-22 -50V-20M0 -52V-20M22 -50V-20", mix(self.hair, "#8E6BBF", .5), 4)
        eyes(art, 20, 8, 1.05)
        lids(art, self.skin, 20, 7)
        art.stroke("M-33 3L-38 -2M33 3L38 -2", INK, 4.5)
        nose(art, self.skin, .7, 22)
        art.stroke("M-9 36Q2 43 12 34", "#B3405A", 5.5)
        blush(art, "#F28CA0", 25, 34)
        art.rope("M-54 -52Q0 -74 54 -52", "#6FB04C", 11, 5)
        for x in (-42, -21, 21, 42):
            art.fill(ellipse(x, -60 + abs(x) * .1, 5), RED)
        for x, y, h in ((-32, -62, 24), (0, -66, 30), (32, -62, 24)):
            art.glow(x, y - h - 12, 24, "#FFD75E", .8)
            art.solid(rrect(x - 8, y - h, 16, h + 2, 4), CREAM, 4, SAND)
            art.solid(f"M{x} {y - h - 26}Q{x + 13} {y - h - 8} {x} {y - h - 3}Q{x - 13} {y - h - 8} {x} {y - h - 26}Z", HONEY, 3, "#F28A3C", line=4)

    def prop(self, art):
        art.solid(ellipse(0, 12, 15, 6), HONEY, 2).solid(rrect(-6, -10, 12, 20, 3), CREAM, 2)
        art.solid("M0 -26Q8 -14 0 -11Q-8 -14 0 -26Z", HONEY, 0, line=2.5)


@worker
class Bruno(Worker):
    skin, top, bottom, apron, width = "#8A5540", "#46B3A6", "#4B5573", "#A86A3D", 1.3

    def clothes(self, art):
        shoulders(art, "#46B3A6", 104, self.skin)
        apron(art, "#A86A3D")
        art.stroke("M-30 94H30", "#7D4B2F", 4, extra=' stroke-dasharray="8 9"')

    def head(self, art):
        face(art, self.skin, 1.22, 60, 12)
        art.fill(ellipse(-20, -52, 12, 5), "#C28A6C", .8)
        eyes(art, 21, 4)
        brows(art, "#2E2230", -13, 2, 21, 9)
        art.fill(ellipse(-42, 25, 11, 9), "#C4604A", .55).fill(ellipse(42, 25, 11, 9), "#C4604A", .55)
        grin(art, 38, 15, 13)
        art.solid(blob([(0, 24), (24, 22), (48, 36), (58, 26), (52, 48), (26, 48), (0, 38), (-26, 48), (-52, 48), (-58, 26), (-48, 36), (-24, 22)]),
                  "#2E2230", 4, "#1F1722")
        art.stroke("M-34 36Q-18 28 -8 32", "#6A5468", 4)
        round_nose(art, self.skin, 13, 18)
        art.stroke("M-52 -32Q0 -48 52 -32", INK, 20).stroke("M-52 -32Q0 -48 52 -32", "#7D4B2F", 10)
        for x in (-21, 21):
            art.solid(ellipse(x, -38, 19), HONEY, 4).solid(ellipse(x, -38, 11), "#8FE0E8", 0, line=4).stroke(f"M{x - 5} -39L{x + 1} -45", WHITE, 4)

    def prop(self, art):
        art.rope("M0 12L-2 -18", "#B9C6DA", 4, 3).fill(ellipse(-3, -30, 14), "#FFD9A0", .75).stroke(ellipse(-3, -30, 14), INK, 3.5)
        art.stroke("M-11 -32Q-10 -38 -5 -40", WHITE, 3)


@worker
class Pip(Worker):
    skin, top, bottom, scale = "#E9B183", "#58B1E0", "#C9654A", 0.86
    hair = "#6A4030"
    fit = 0.93

    def clothes(self, art):
        shoulders(art, "#58B1E0", 66, self.skin, top=64)
        art.solid("M40 72Q78 62 94 84Q110 98 118 78Q120 108 98 112Q74 112 44 92Z", ROOF, 4,
                  detail=lambda: art.stroke("M66 60V116M94 70V120", CREAM, 9))
        art.solid("M-46 66Q0 92 46 66Q54 78 46 90Q0 114 -46 90Q-54 78 -46 66Z", ROOF, 4,
                  detail=lambda: art.stroke("M-26 60L-30 108M0 70V112M26 60L30 108", CREAM, 9))

    def head(self, art):
        art.solid(poly([(-50, 10), (-56, -36), (-24, -66), (26, -66), (62, -60), (94, -44), (66, -34), (88, -14), (58, -14), (68, 8), (50, 10)], 9),
                  self.hair, 5)
        face(art, self.skin, 1.06, 54, 12)
        art.solid(poly([(-50, -6), (-50, -50), (50, -50), (52, -10), (34, -26), (20, -10), (2, -28), (-22, -8), (-28, -24)], 7), self.hair, 3)
        eyes(art, 21, 8, 1.25)
        nose(art, self.skin, .7, 22)
        grin(art, 32, 19, 17, gap=True)
        art.push("translate(-35 27) rotate(-24)").solid(rrect(-12, -5, 24, 10, 5), "#FFF0C8", 1, line=3).pop()
        art.fill(ellipse(37, 26, 9, 6), ROOF, .5)
        art.solid("M-55 -32Q-56 -92 0 -92Q56 -92 55 -32Q0 -56 -55 -32Z", HONEY, 6,
                  detail=lambda: art.fill("M-22 -100H22L18 -30H-18Z", "#58B1E0"))
        art.rope("M0 -92V-100", WOOD, 4, 3.5)
        for i in range(4):
            art.push(f"translate(0 -104) rotate({i * 90 + 20})").solid("M0 0Q4 -20 24 -14Q20 0 0 0Z", (ROOF, WHITE)[i % 2], 2, line=3.5).pop()
        art.fill(ellipse(0, -104, 4), HONEY)

    def prop(self, art):
        art.stroke("M0 6Q-6 -10 4 -24", INK, 2.5).push("translate(6 -38) rotate(20)")
        art.solid(poly([(0, -22), (15, -4), (0, 20), (-15, -4)], 2), ROOF, 0, detail=lambda: art.fill("M0 -24V-4H18ZM0 24V-4H-18Z", HONEY)).pop()


@worker
class Henrik(Worker):
    skin, top, bottom, width = "#F2C79A", "#B0503F", "#4E4660", 0.92
    hair = "#33283A"

    def clothes(self, art):
        shoulders(art, "#B0503F", 80, self.skin)
        art.solid("M-30 66L0 122L30 66Q0 84 -30 66Z", WHITE, 0)
        art.stroke("M14 108Q34 124 52 102", HONEY, 4.5).fill(ellipse(10, 104, 4), HONEY)
        for flip in (1, -1):
            art.push(f"scale({flip} 1)").solid("M0 78L-28 64Q-34 78 -28 94Z", "#4FA3D1", 4).pop()
        art.solid(ellipse(0, 79, 8), "#4FA3D1", 2)

    def head(self, art):
        face(art, self.skin, .95, 58)
        art.solid("M-54 8Q-62 -76 6 -70Q66 -68 54 8Q48 6 46 -18Q30 -40 -16 -42Q-40 -34 -46 -14Q-48 6 -54 8Z", self.hair, 5)
        art.stroke("M-18 -44Q-10 -60 10 -64M6 -42Q20 -54 34 -52", "#75668A", 4.5)
        eyes(art, 20, 4, .95)
        art.stroke("M-32 -14Q-20 -20 -10 -14M10 -20Q22 -30 34 -20", self.hair, 7)
        art.fill(ellipse(21, 4, 19), "#DFF6FF", .4).stroke(ellipse(21, 4, 19), INK, 10).stroke(ellipse(21, 4, 19), HONEY, 4.5)
        art.stroke("M39 10Q58 30 46 70", "#C58A2E", 3.5)
        nose(art, self.skin, 1.1, 17)
        art.stroke("M-8 43Q0 47 8 43", INK, 4.5)
        for d in ("M-2 33Q-24 44 -50 10", "M2 33Q26 44 58 18"):  # ten past ten
            art.stroke(d, self.hair, 8)
        art.fill(ellipse(0, 33, 7), self.hair)

    def prop(self, art):
        art.solid(rrect(-4, -20, 8, 8, 2), HONEY, 1).solid(ellipse(0, 0, 14), HONEY, 3).fill(ellipse(0, 0, 9), WHITE).stroke("M0 0V-6M0 0L4 3", INK, 2.5)


@worker
class Liesel(Worker):
    skin, top, bottom, dress, width = "#FFD9BF", "#F58BA8", "#E06A8C", True, 0.9
    hair = "#F6C65B"

    def clothes(self, art):
        shoulders(art, "#F58BA8", 74, self.skin)
        art.stroke("M-34 70Q0 94 34 70", WHITE, 10)
        art.solid(rrect(-14, 92, 28, 20, 4), VIOLET, 3, line=4.5).fill(ellipse(0, 102, 4), HONEY)

    def head(self, art):
        art.push("translate(0 -62)").rope("M0 0V-18", "#B9C6DA", 7, 4.5)  # she winds up, too
        for x in (-17, 17):
            art.solid(ellipse(x, -30, 17, 14), "#B9C6DA", 4).solid(ellipse(x, -30, 6, 5), SKY, 0, line=4)
        art.pop()
        face(art, self.skin, .98, 54, 0)
        art.solid("M-52 4Q-60 -68 0 -70Q60 -68 52 4Q46 -30 0 -46Q-46 -30 -52 4Z", self.hair, 5).stroke("M0 -68V-48", "#D99A35", 4)
        for side in (-1, 1):
            art.solid(ellipse(side * 60, 6, 26), self.hair, 6).stroke(
                f"M{side * 60 - 12} 10A13 13 0 1 1 {side * 60 + 4} 18M{side * 60 - 2} 8A5 5 0 1 1 {side * 60 + 5} 6", "#D99A35", 4.5)
            art.solid(ellipse(side * 58, 32, 8, 6), ROOF, 2, line=4)
        eyes(art, 19, 3, kind="closed")
        brows(art, "#D99A35", -18, 3, 19, 6)
        nose(art, self.skin, .6, 15)
        blush(art, ROOF, 20, 32, .5)
        art.solid(ellipse(0, 35, 10, 12), "#8A3346", 0, line=4.5).fill(ellipse(0, 42, 6, 4), "#F08A80")
        art.rope("M82 -46V-76L100 -80V-52", VIOLET, 5, 3.5).fill(ellipse(77, -45, 9, 7), INK).fill(ellipse(95, -51, 9, 7), INK)
        art.fill(ellipse(77, -45, 6, 4.5), VIOLET).fill(ellipse(95, -51, 6, 4.5), VIOLET)

    def prop(self, art):
        art.solid(rrect(-15, -6, 30, 18, 3), VIOLET, 3).solid(poly([(-15, -8), (-11, -20), (19, -20), (15, -8)], 2), "#B48AEE", 0).fill(ellipse(0, 3, 3.5), HONEY)


@worker
class Ada(Worker):
    skin, top, bottom, dress = "#7A4A3C", "#3F4F94", "#33407A", True
    hair = "#33242E"

    def behind(self, art):
        puffs = [(84 * math.cos(math.radians(a)) * .98, -30 + 76 * math.sin(math.radians(a))) for a in range(150, 391, 24)]
        cloud = "M" + "Q".join(f"{num(x)} {num(y)}" for x, y in puffs[:1])
        for (x0, y0), (x1, y1) in zip(puffs, puffs[1:]):
            cloud += f"A20 20 0 0 1 {num(x1)} {num(y1)}"
        art.solid(cloud + "Q0 60 " + f"{num(puffs[0][0])} {num(puffs[0][1])}Z", self.hair, 8, "#20161F")

    def clothes(self, art):
        shoulders(art, "#3F4F94", 88, self.skin)
        for x, y, r in ((-60, 96, 6), (-34, 112, 4), (58, 104, 5), (38, 92, 4), (70, 84, 3)):
            art.fill(sparkle(x, y, r * 1.7), "#FFE9A8")
        art.rope("M-36 66Q0 92 36 66", HONEY, 7, 4).solid("M6 80A15 15 0 1 0 14 102A13 13 0 0 1 6 80Z", HONEY, 2, line=4)

    def head(self, art):
        face(art, self.skin, 1, 56)
        art.solid("M-53 2Q-62 -62 0 -64Q62 -62 53 2Q44 -22 28 -30Q14 -44 0 -36Q-14 -44 -28 -30Q-44 -22 -53 2Z", self.hair, 3)
        eyes(art, 21, 5, 1.1)
        brows(art, self.hair, -20, 0, 22, 6)
        glasses(art, 21, 23, 5, HONEY)
        art.fill(sparkle(-12, -4, 7), WHITE).fill(sparkle(34, -4, 7), WHITE)
        nose(art, self.skin, .9, 21)
        blush(art, "#D8513F", 32, 33, .35)
        grin(art, 34, 16, 13)
        for x, y, r, c in ((-46, -66, 14, HONEY), (52, -54, 11, "#FFE9A8"), (14, -88, 12, HONEY)):
            art.solid(star(x, y, r, r * .5, r=3), c, 2, line=4)
        art.fill(ellipse(-55, 24, 4.5), HONEY).fill(ellipse(55, 24, 4.5), HONEY)

    def prop(self, art):
        art.push("rotate(-38)").solid(rrect(-18, -6, 22, 12, 3), HONEY, 2).solid(rrect(2, -8, 20, 16, 3), "#58B1E0", 3).pop()


@worker
class Casper(Worker):
    skin, top, bottom, width = "#EDB48C", "#D9764A", "#55637F", 1.22
    beard = "#7A4228"

    def behind(self, art):
        art.solid(rrect(22, -66, 76, 70, 8), "#DDB27C", 6).stroke("M60 -66V0M24 -34H96", ROOF, 7)
        art.solid(rrect(-90, -24, 180, 96, 16), WOOD, 6).stroke("M-88 10H88", "#8F5A37", 6)

    def clothes(self, art):
        shoulders(art, "#D9764A", 100, self.skin, lambda: art.stroke(
            "M-56 60L-50 130M56 60L50 130", INK, 25).stroke("M-56 60L-50 130M56 60L50 130", "#7D4B2F", 14))
        art.solid(rrect(-62, 92, 20, 14, 3), HONEY, 2, line=4).solid(rrect(42, 92, 20, 14, 3), HONEY, 2, line=4)
        art.solid("M-38 64Q0 92 38 64Q44 76 34 86L0 108L-34 86Q-44 76 -38 64Z", "#58B1E0", 5)

    def head(self, art):
        face(art, self.skin, 1.2, 60, 12)
        art.solid(poly([(-53, -14, 4), (-58, 24), (-48, 56), (-22, 72), (22, 72), (48, 56), (58, 24), (53, -14, 4), (40, 14), (20, 26), (-20, 26), (-40, 14)], 12),
                  self.beard, 5)
        eyes(art, 20, 2)
        brows(art, self.beard, -14, -3, 21, 10)
        grin(art, 38, 18, 15)
        art.stroke("M-28 34Q-12 24 0 31Q12 24 28 34", self.beard, 13)
        round_nose(art, self.skin, 15, 16)
        blush(art, "#E8553F", 15, 37, .5)
        art.solid("M-56 -34Q-76 -84 -44 -88Q0 -104 44 -88Q76 -84 56 -34Z", "#3F7F5C", 6)
        art.solid("M-56 -44Q0 -62 56 -44L58 -28Q0 -46 -58 -28Z", "#2F5F46", 0)
        art.solid("M-54 -30Q0 -52 54 -30Q44 -14 0 -24Q-44 -14 -54 -30Z", "#2B3A3C", 3, "#1E292C")
        art.solid(ellipse(0, -64, 14), HONEY, 3, line=4.5).fill("M-8 -59L-1 -71Q0 -73 1 -71L8 -59Z", "#A86A2A")

    def prop(self, art):
        art.solid(rrect(-16, -14, 32, 28, 4), "#DDB27C", 4).stroke("M0 -13V13M-15 0H15", ROOF, 3.5)


@worker
class Runa(Worker):
    skin, top, bottom, shoes = "#E2A67C", "#34507E", "#EFE6D8", "#4A3140"
    hair = "#E4E8F2"

    def behind(self, art):
        art.solid(poly([(-58, -30), (58, -30), (66, 10), (92, 24), (70, 36), (84, 58), (50, 54), (0, 60), (-52, 50), (-64, 20)], 10), self.hair, 6, "#B4BCD2")

    def clothes(self, art):
        shoulders(art, "#34507E", 90, self.skin)
        art.solid("M-28 66L0 124L28 66Q0 84 -28 66Z", CREAM, 0, detail=lambda: art.stroke("M-40 86H40M-40 102H40M-40 118H40", "#58B1E0", 6))
        for flip in (1, -1):
            art.push(f"scale({flip} 1)").solid("M-30 48Q-52 50 -58 68L-34 104L-4 122Q-22 90 -30 48Z", "#4468A0", 4)
            art.fill(ellipse(-58, 104, 5), HONEY).rope("M-84 84Q-76 74 -64 71", HONEY, 7, 4).pop()

    def head(self, art):
        face(art, self.skin, 1.02, 57)
        art.solid("M-54 18Q-62 -44 -30 -50H34Q62 -44 54 14Q46 0 42 -20Q0 -10 -34 -28Q-40 0 -54 18Z", self.hair, 4, "#B4BCD2")
        eyes(art, 21, 6, kind="wink")
        brows(art, "#A9B2C8", -12, -2, 21, 7)
        art.stroke("M-31 -21L-27 -9", shadow(self.skin, .4), 3.5)
        art.stroke("M37 -2L44 -6M38 6H46M-37 14L-44 17", shadow(self.skin, .4), 3.5)
        nose(art, self.skin, 1.1, 18)
        art.stroke("M-16 36Q6 48 20 30", INK, 5.5).stroke("M23 26L25 32", INK, 4)
        blush(art, "#E0553F", 25, 36, .4)
        art.stroke(ellipse(-54, 26, 6), INK, 7).stroke(ellipse(-54, 26, 6), HONEY, 3.5)
        art.push("rotate(-7 0 -50)")
        art.solid("M-54 -44Q-84 -80 -50 -92Q0 -116 50 -92Q84 -80 54 -44Z", WHITE, 7, "#CBD3E6")
        art.solid("M-56 -58Q0 -74 56 -58L56 -38Q0 -54 -56 -38Z", "#34507E", 0)
        art.solid("M-58 -40Q0 -62 58 -40Q48 -20 0 -32Q-48 -20 -58 -40Z", "#2A2F48", 3, "#1E2236").stroke("M-42 -38Q0 -50 42 -38", HONEY, 4)
        for side in (-1, 1):
            art.push(f"translate(0 -76) scale({side} 1)").solid("M2 6Q6 -14 32 -14Q28 -2 18 0Q14 8 2 8Z", HONEY, 2, line=4).pop()
        art.pop()

    def prop(self, art):
        art.rope("M0 14V-34", WOOD, 4, 3).solid("M2 -34Q12 -41 24 -34V-15Q12 -22 2 -15Z", ROOF, 3)


# --- Pictures ---------------------------------------------------------------------------------------------------

def portrait(person):
    art = Art(256, 256, line=6)
    art.push(f"translate(128 {num(250 - 124 * person.fit)}) scale({person.fit})")
    person.behind(art)
    person.clothes(art)
    art.push(f"rotate({person.tilt} 0 60)") if person.tilt else None
    person.head(art)
    art.pop() if person.tilt else None
    return art.pop()


def figure(person, frame):
    """Standing figure in two frames of calm breathing: the head sinks a little, the hand with the prop rises."""
    art = Art(110, 160, pivot=(0.5, 0.03), line=3.4)
    sink = 0 if frame == 1 else 2.2
    w = person.width
    s = person.scale
    art.push(f"translate(53 155) scale({s * person.fit:.3f})" + (f" rotate({person.tilt})" if person.tilt else ""))
    art.fill(ellipse(0, -1, 27 * w, 4.5), INK, .22)
    hip = 15 * w
    for side in (-1, 1):
        x = side * hip * .55
        art.rope(f"M{num(x)} -30V-8", person.skin if person.dress else person.bottom, 10 if w > 1.1 else 8.5, 3.2)
        art.solid(rrect(x - 8 + side * 2, -12, 16, 11, 5), person.shoes, 2.5)
    art.push(f"translate(0 {sink - 103}) scale(.44)")
    art.line = 7.5
    person.behind(art)
    art.line = 3.4
    art.pop()
    top = -80 + sink
    arm = 17 * w
    (ex, ey), (hx, hy) = person.left
    art.rope(f"M{num(-arm)} {num(top + 9)}Q{num(-arm + ex)} {num(top + ey)} {num(-arm + hx)} {num(top + hy)}", person.top, 8, 3.2)
    art.solid(ellipse(-arm + hx, top + hy + (3 if hy > ey else -2), 5), person.skin, 1.5, line=3)
    hem = -22 if person.dress else -27
    flare = 1.45 if person.dress else 1.05
    body = poly([(-14 * w, top, 8), (14 * w, top, 8), (18 * w, -48, 8), (17 * w * flare, hem, 6), (-17 * w * flare, hem, 6), (-18 * w, -48, 8)])

    def cloth():
        art.fill(f"M-60 -43H60V0H-60Z", person.bottom)
        art.stroke("M-60 -43H60", shadow(person.bottom, .45), 3.5)
        if person.apron:
            art.fill(rrect(-12 * w, -68, 24 * w, 60, 5), person.apron).stroke(rrect(-12 * w, -68, 24 * w, 60, 5), shadow(person.apron, .5), 2.5)
    art.solid(body, person.chest or person.top, 3.5, detail=cloth)
    art.push(f"translate(0 {sink - 103}) scale(.44)")
    art.line = 7.5
    person.head(art)
    art.line = 3.4
    art.pop()
    (ex, ey), (hx, hy) = person.right
    hand = (arm + hx, top + hy - 1.6 * sink)
    art.rope(f"M{num(arm)} {num(top + 10)}Q{num(arm + ex)} {num(top + ey)} {num(hand[0])} {num(hand[1])}", person.top, 8, 3.2)
    art.push(f"translate({num(hand[0] + 2)} {num(hand[1])}) scale(.86)")
    person.prop(art)
    art.pop()
    art.solid(ellipse(hand[0] - 1, hand[1] + 3, 5), person.skin, 1.5, line=3)
    return art.pop()


if __name__ == "__main__":
    for name, person in WORKERS.items():
        portrait(person).save("workers", "WorkerIcon_" + name)
        for frame in (1, 2):
            figure(person, frame).save("workers", f"Worker_{name}_{frame}")
