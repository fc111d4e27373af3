#!/usr/bin/env python3
"""What the helpers of the village wear for feasts and adventures: another dress, another pose, the same person."""
from travellers import *

OUTFITS = {}


def outfit(cls):
    OUTFITS[cls.__name__] = cls()
    return cls


def snowflake(art, x, y, r, colour=WHITE):
    for turn in (0, 60, 120):
        art.push(f"translate({x} {y}) rotate({turn})").stroke(f"M0 {-r}V{r}", colour, 3.2)
        art.fill(ellipse(0, -r, 2.8), colour).fill(ellipse(0, r, 2.8), colour).pop()


# --- From the frozen lake ---------------------------------------------------------------------------------------

@outfit
class MiraSkater(Mira):
    top, bottom, shoes, apron = "#8FD6EA", "#CFF1F8", "#F4FBFF", None
    left, right = ((-12, 8), (-24, 4)), ((12, 8), (23, 2))
    tilt, fit = -7, .96

    def behind(self, art):
        for i in range(5):
            art.solid(ellipse(62 + i * 6, -10 + i * 15, 15 - i, 13), self.hair, 3, line=4.5)
        art.solid(rrect(80, 56, 20, 11, 5), "#F58BA8", 0, line=4).solid(blob([(90, 64), (99, 78), (90, 94), (82, 78)]), self.hair, 2, line=4.5)

    def clothes(self, art):
        shoulders(art, "#8FD6EA", 84, self.skin)
        snowflake(art, -48, 106, 12)
        snowflake(art, 48, 106, 12)
        art.solid(blob([(-62, 70), (-34, 58), (0, 76), (34, 58), (62, 70), (54, 92), (24, 90), (0, 100), (-24, 90), (-54, 92)]), FUR, 6, "#DDC9B4")
        art.solid(ellipse(0, 98, 9), HONEY, 2, line=4)

    def head(self, art):
        art.solid(ellipse(44, -58, 24), self.hair, 6)
        face(art, self.skin)
        art.solid("M-53 4Q-60 -62 0 -64Q60 -62 53 4Q46 -26 4 -44Q-26 -22 -53 4Z", self.hair, 4)
        eyes(art, y=5, size=1.05, kind="wink")
        brows(art, self.hair, y=-14)
        nose(art, self.skin)
        blush(art, "#F0604A", 24, 34, .6)
        grin(art, 30, 17, 15)
        art.stroke("M-56 -8Q-58 -78 0 -78Q58 -78 56 -8", INK, 17).stroke("M-56 -8Q-58 -78 0 -78Q58 -78 56 -8", "#F58BA8", 8)
        for x in (-58, 58):
            art.solid(ellipse(x, 2, 18, 22), FUR, 6, "#DDC9B4")
        art.solid(ellipse(-34, -62, 17), "#5CB9DE", 3, line=4.5)
        snowflake(art, -34, -62, 10)

    def prop(self, art):
        art.rope("M0 4Q14 -6 8 -18Q2 -30 18 -34", "#F58BA8", 4, 2.6)


@outfit
class CasperReindeer(Casper):
    top, bottom, shoes = "#C2484F", "#8A5A44", "#5B3D3A"
    left, right = ((-13, 18), (-3, 30)), ((13, 6), (17, -10))
    fit = .84

    def behind(self, art):
        art.solid(rrect(-100, -6, 200, 84, 24), "#9A6A4A", 7)

    def clothes(self, art):
        shoulders(art, "#C2484F", 102, self.skin)
        art.solid("M-62 70Q0 106 62 70L68 90Q0 128 -68 90Z", FUR, 6, "#DDC9B4")
        for x, y in ((-34, 98), (0, 107), (34, 98)):
            art.solid(ellipse(x, y, 11), HONEY, 3, line=4).stroke(f"M{x - 5} {y + 3}H{x + 5}", INK, 3.5)

    def head(self, art):
        for side in (-1, 1):
            art.push(f"scale({side} 1)")
            art.rope("M26 -84Q34 -112 58 -126M40 -110Q62 -104 76 -116M34 -98Q18 -112 20 -128", "#E8CB9C", 9, 5)
            art.solid(blob([(52, -72), (88, -84), (92, -66), (60, -50)]), "#9A6A4A", 4).pop()
        art.solid(ellipse(0, -18, 78, 78), "#9A6A4A", 8)
        art.solid(ellipse(0, -6, 64, 66), FUR, 5, "#DDC9B4")
        face(art, self.skin, 1.1, 60, 0)
        art.solid(poly([(-51, -6, 4), (-56, 24), (-48, 56), (-22, 74), (22, 74), (48, 56), (56, 24), (51, -6, 4), (40, 14), (20, 26), (-20, 26), (-40, 14)], 12),
                  self.beard, 5)
        eyes(art, 20, 2, kind="happy")
        brows(art, self.beard, -15, -3, 21, 10)
        grin(art, 38, 20, 17)
        art.stroke("M-28 34Q-12 24 0 31Q12 24 28 34", self.beard, 13)
        art.solid(ellipse(0, 15, 17, 15), RED, 4).fill(ellipse(-6, 9, 4.5, 3.5), WHITE, .9)

    def prop(self, art):
        art.rope("M0 8V-10", WOOD, 5, 3).solid(ellipse(0, -37, 5), "#C9802E", 1, line=3)
        art.solid("M-7 -10Q-10 -24 -17 -32H17Q10 -24 7 -10Q0 -6 -7 -10Z", HONEY, 4, line=3.4)


# --- From the river of lanterns ---------------------------------------------------------------------------------

@outfit
class OdileLotus(Odile):
    top, bottom, shoes = "#37A79A", "#F7A8C4", "#C2513F"
    left, right = ((-9, 20), (-2, 28)), ((10, 12), (10, 4))
    fit = .95

    def behind(self, art):
        art.solid("M-64 -20Q-70 -76 0 -78Q70 -76 64 -20L78 104Q0 118 -78 104Z", self.hair, 6)

    def clothes(self, art):
        wrap(art, "#37A79A", "#F7A8C4", self.skin)
        art.rope("M-30 66Q0 90 30 66", HONEY, 6, 3.5).solid(ellipse(0, 84, 8), "#5FD3C0", 2, line=4)

    def head(self, art):
        face(art, self.skin, .92, 56, 0)
        art.solid("M-56 34Q-66 -66 0 -68Q66 -66 56 34Q44 8 36 -22Q18 -36 0 -50Q-18 -36 -36 -22Q-44 8 -56 34Z", self.hair, 5)
        eyes(art, 20, 6, 1.05)
        lids(art, self.skin, 20, 5)
        art.stroke("M-33 1L-40 -5M33 1L40 -5", "#37A79A", 5)
        nose(art, self.skin, .7, 21)
        art.stroke("M-11 35Q0 43 11 35", "#D13C68", 5.5)
        blush(art, "#F28CA0", 25, 33, .6)
        for turn, colour in ((-66, "#F58BB0"), (66, "#F58BB0"), (-34, "#FFA9C6"), (34, "#FFA9C6"), (0, "#FFD0E0")):
            art.push(f"translate(0 -50) rotate({turn})").solid("M0 0Q-22 -26 0 -60Q22 -26 0 0Z", colour, 5).pop()
        art.solid(ellipse(0, -52, 12, 9), HONEY, 3, line=4)
        art.rope("M-46 -46Q-66 -20 -62 16M46 -46Q66 -20 62 16", HONEY, 4, 3)
        for x in (-62, 62):
            art.solid(ellipse(x, 22, 7, 9), "#F58BB0", 2, line=4)

    def prop(self, art):
        """A paper parasol."""
        art.rope("M0 12L4 -46", "#C98B4B", 4, 2.8)
        art.push("translate(4 -44) rotate(8) scale(.86)").solid("M-36 6Q-30 -22 0 -26Q30 -22 36 6Q24 -2 12 5Q0 -3 -12 5Q-24 -2 -36 6Z", ROOF, 4, line=3.4)
        art.stroke("M0 -25Q-12 -12 -12 4M0 -25Q12 -12 12 4", "#FFE0A8", 3).rope("M0 -26V-32", HONEY, 3, 2.5).pop()


@outfit
class LieselDragon(Liesel):
    top, bottom, shoes = "#E0483F", "#2F9F7A", "#FFC145"
    left, right = ((-14, 10), (-17, -6)), ((13, 10), (16, -4))
    tilt, fit = 5, .84

    def behind(self, art):
        for x, y, r in ((-86, 20, 15), (-92, 50, 13), (86, 20, 15), (92, 50, 13)):
            art.solid(star(x, y, r + 8, r * .7, 3, turn=-40 if x < 0 else 40), HONEY, 4)

    def clothes(self, art):
        shoulders(art, "#E0483F", 84, self.skin)
        art.solid("M-30 66Q0 84 30 66L34 126H-34Z", "#FFE0A0", 5, detail=lambda: art.stroke("M-50 92H50M-50 108H50", "#E8A33A", 5))
        for x in (-58, 58):
            for dx, y in ((-10, 94), (8, 94), (-1, 108)):
                art.stroke(f"M{x + dx - 8} {y}Q{x + dx} {y + 10} {x + dx + 8} {y}", "#A52F3E", 4)

    def head(self, art):
        for side in (-1, 1):
            art.push(f"scale({side} 1)")
            art.solid("M30 -88Q40 -118 68 -122Q62 -104 56 -78Z", "#FFE0A0", 5)
            art.solid(poly([(60, -58), (98, -66), (82, -40), (100, -18), (66, -14)], 6), HONEY, 5).pop()
        art.solid("M-72 26Q-82 -98 0 -98Q82 -98 72 26Q56 44 44 26H-44Q-56 44 -72 26Z", "#E0483F", 8)
        face(art, self.skin, .98, 54, 0)
        art.solid("M-52 0Q-54 -46 0 -50Q54 -46 52 0Q40 -26 8 -34Q-30 -28 -52 0Z", self.hair, 4)
        eyes(art, 19, 6, 1.15)
        brows(art, "#D99A35", -14, 2, 19, 6)
        nose(art, self.skin, .6, 18)
        blush(art, ROOF, 22, 32, .55)
        grin(art, 30, 17, 17)
        art.solid(blob([(-58, -42), (-30, -62), (0, -58), (30, -62), (58, -42), (48, -30), (0, -38), (-48, -30)]), "#FF7A55", 5)
        for x in (-15, 15):
            art.fill(ellipse(x, -49, 4.5, 3.5), INK)
        for x in (-34, 34):
            art.solid(ellipse(x, -74, 17), WHITE, 3).fill(ellipse(x + (3 if x < 0 else -3), -71, 8), INK).fill(ellipse(x - 3, -76, 3.5), WHITE)
        for x in (-40, -24, 24, 40):
            art.solid(poly([(x - 6, -36), (x + 6, -36), (x, -24)], 2), WHITE, 0, line=3.5)

    def prop(self, art):
        """The pearl that every dragon is after."""
        art.rope("M0 10V-18", "#C98B4B", 4, 2.8).glow(0, -30, 26, "#FFF0A8", .9).solid(ellipse(0, -30, 13), "#BFEFF2", 4, line=3.4).fill(ellipse(-5, -35, 3.5), WHITE)


# --- From the festivals -----------------------------------------------------------------------------------------

@outfit
class AdaMoon(Ada):
    top, bottom, shoes = "#5B4BA8", "#2E2F6E", "#FFC145"
    left, right = ((-9, 20), (-3, 30)), ((13, 6), (16, -12))
    fit = .82

    def behind(self, art):
        art.push("translate(0 -34)").glow(0, 0, 122, "#FFE9A0", .7)
        art.solid("M-70 -86A104 104 0 1 0 92 -62A88 88 0 1 1 -70 -86Z", HONEY, 8, "#F09A3A").pop()
        art.solid(ellipse(0, -46, 70, 58), self.hair, 8, "#20161F")

    def clothes(self, art):
        shoulders(art, "#5B4BA8", 88, self.skin)
        art.solid("M-90 126Q-92 76 -34 62Q-26 92 0 126Z", "#2E2F6E", 5).solid("M90 126Q92 76 34 62Q26 92 0 126Z", "#2E2F6E", 5)
        for x, y, r in ((-62, 92, 9), (-40, 110, 6), (62, 96, 8), (38, 108, 6), (-74, 112, 5), (78, 114, 5)):
            art.fill(sparkle(x, y, r * 1.4), "#FFE9A8")
        art.solid(star(0, 88, 14, 7, r=3), HONEY, 2, line=4)

    def head(self, art):
        face(art, self.skin, 1, 56)
        art.solid("M-53 6Q-62 -62 0 -64Q62 -62 53 6Q50 -24 0 -42Q-50 -24 -53 6Z", self.hair, 3)
        eyes(art, 21, 4, kind="closed")
        brows(art, self.hair, -16, 0, 22, 6)
        for side in (-1, 1):
            art.stroke(f"M{side * 33} 2L{side * 39} -2", INK, 4.5).fill(star(side * 34, 23, 7, 3.2), HONEY)
        nose(art, self.skin, .9, 19)
        smile(art, 33, 13, 8)
        art.stroke("M-52 -34Q0 -66 52 -34", INK, 14).stroke("M-52 -34Q0 -66 52 -34", HONEY, 7)
        for x, y, r in ((-34, -56, 14), (0, -68, 20), (34, -56, 14)):
            art.solid(star(x, y, r, r * .5, r=3), "#FFF3C4", 3, line=4)
        for x in (-55, 55):
            art.rope(f"M{x} 20V30", HONEY, 3, 2.5).solid(star(x, 38, 9, 4.5, r=2), HONEY, 1, line=3.5)

    def prop(self, art):
        art.rope("M-4 8L8 -34", "#8A6A4F", 4, 2.8).stroke("M8 -34V-28", INK, 3).glow(8, -14, 28, "#FFE08A", .95)
        art.solid(rrect(-3, -28, 22, 27, 9), "#FFB84D", 4, line=3.4).fill(ellipse(8, -14, 5, 8), "#FFF6D0")


@outfit
class TobinBumblebee(Tobin):
    top, bottom, shoes, width = "#FFC145", "#4A3A44", "#4A3A44", 1.08
    left, right = ((-13, 14), (-16, 24)), ((12, 12), (17, 4))
    tilt, fit = 4, .88

    def behind(self, art):
        for side in (-1, 1):
            art.push(f"scale({side} 1)")
            art.solid(blob([(46, 66), (76, 6), (116, -2), (122, 40), (86, 78)]), "#E9F8FF", 5, "#BFDFF0")
            art.stroke("M62 60Q86 30 108 16M72 66Q96 50 112 42", "#A8CFE6", 3.5).pop()

    def clothes(self, art):
        shoulders(art, "#FFC145", 90, self.skin, lambda: art.stroke("M-100 88Q0 112 100 88M-100 118Q0 138 100 118", "#3B2F3A", 14))
        art.solid(blob([(-46, 70), (-20, 62), (0, 74), (20, 62), (46, 70), (34, 88), (0, 92), (-34, 88)]), FUR, 5, "#DDC9B4")

    def head(self, art):
        for side in (-1, 1):
            art.rope(f"M{side * 22} -74Q{side * 26} -108 {side * 48} -112", "#4A3A44", 5, 3.5).solid(ellipse(side * 52, -112, 12), HONEY, 4)
        art.solid(ellipse(0, -10, 76, 76), "#FFC145", 8, detail=lambda: art.stroke("M-90 -56Q0 -86 90 -56", "#3B2F3A", 17))
        art.solid(ellipse(0, 2, 60, 62), "#4A3A44", 4)
        face(art, self.skin, .9, 58, 0)
        art.solid(poly([(-50, 0), (-48, -44), (-22, -56), (22, -56), (48, -44), (50, -2), (36, -26), (24, -12), (10, -32), (-8, -14), (-20, -34), (-36, -12)], 7), self.hair, 4)
        eyes(art, y=8, size=1.1)
        for x, y in ((-30, 24), (-22, 30), (30, 24), (22, 30)):
            art.fill(ellipse(x, y, 2.8), "#E08A50")
        nose(art, self.skin, 1, 20)
        blush(art, ROOF, 26, 34, .4)
        art.fill(ellipse(0, 40, 7, 8), "#7D3344").stroke(ellipse(0, 40, 7, 8), INK, 4)

    def prop(self, art):
        """A honey dipper."""
        art.rope("M-4 16L8 -18", WOOD, 4, 2.8).push("translate(12 -30) rotate(20)").solid(ellipse(0, 0, 12, 15), HONEY, 3, line=3.4)
        art.stroke("M-11 -5H11M-12 2H12M-9 9H9", "#C9802E", 2.6).pop().solid("M16 -16Q22 -6 17 0Q11 -5 16 -16Z", HONEY, 0, line=2.6)


@outfit
class PipPilot(Pip):
    top, bottom, shoes, width = "#9A5F3C", "#E8D2A4", "#5B3D3A", 1.04
    left, right = ((-14, 8), (-22, -6)), ((14, 6), (20, -10))
    tilt, fit = -6, .9

    def behind(self, art):
        for side in (-1, 1):
            art.push(f"scale({side} 1)").solid(poly([(30, 40), (126, -14), (120, 66), (60, 96)], 8), ROOF, 6,
                                               detail=lambda: art.fill("M30 40L130 -14L128 26L44 68Z", HONEY).stroke("M40 60L126 24", CREAM, 6)).pop()

    def clothes(self, art):
        shoulders(art, "#9A5F3C", 70, self.skin, top=64)
        art.stroke("M0 86V128", shadow("#9A5F3C", .5), 5)
        for side in (-1, 1):
            art.push(f"scale({side} 1)").solid("M4 84L40 62L54 84L22 108Z", FUR, 4, "#DDC9B4").pop()
        art.solid("M-40 66Q0 92 40 66Q48 78 38 88Q0 108 -38 88Q-48 78 -40 66Z", "#58B1E0", 4)
        art.solid("M30 80Q62 76 74 100L56 98L52 116Q38 104 26 94Z", "#58B1E0", 4)

    def head(self, art):
        face(art, self.skin, 1.06, 54, 0)
        art.solid(poly([(-48, -4), (-44, -42), (44, -42), (48, -8), (30, -20), (14, -6), (0, -22), (-20, -6), (-28, -20)], 7), self.hair, 3)
        eyes(art, 21, 9, 1.2, "wink")
        nose(art, self.skin, .7, 22)
        grin(art, 31, 21, 18, gap=True)
        blush(art, ROOF, 26, 37, .5)
        for side in (-1, 1):
            art.solid(blob([(side * 46, -30), (side * 62, -20), (side * 62, 26), (side * 50, 52), (side * 44, 20)]), "#B8703F", 5)
            art.solid(ellipse(side * 55, 24, 6), HONEY, 1, line=3.5)
        art.solid("M-60 -18Q-64 -88 0 -90Q64 -88 60 -18Q30 -42 0 -42Q-30 -42 -60 -18Z", "#B8703F", 7)
        art.stroke("M0 -88V-44", "#7D4B2F", 4)
        art.stroke("M-60 -44Q0 -66 60 -44", INK, 19).stroke("M-60 -44Q0 -66 60 -44", "#5B3D3A", 10)
        for x in (-23, 23):
            art.solid(ellipse(x, -54, 21, 18), HONEY, 4).solid(ellipse(x, -54, 13, 11), "#9BE6F0", 0, line=4).stroke(f"M{x - 6} -55L{x + 1} -61", WHITE, 4)

    def prop(self, art):
        """A paper glider."""
        art.push("translate(6 -16) rotate(-18)").solid(poly([(-22, 4), (26, -8), (-10, 16)], 2), WHITE, 3, "#CBD9E8", line=3.2)
        art.solid(poly([(-22, 4), (26, -8), (-14, -14)], 2), "#FFF3DA", 0, line=3.2).pop()


# --- From the crates --------------------------------------------------------------------------------------------

@outfit
class GretaCaptain(Greta):
    top, bottom, shoes, apron = "#2F4F86", "#F4EEE2", "#3A2C38", None
    left, right = ((-16, 14), (-1, 26)), ((12, 8), (14, -6))
    fit = .9

    def clothes(self, art):
        shoulders(art, "#2F4F86", 100, self.skin)
        art.solid("M-26 68L0 124L26 68Q0 86 -26 68Z", WHITE, 0)
        for side in (-1, 1):
            art.push(f"scale({side} 1)").solid("M0 122L-30 64L-52 76L-34 124Z", ROOF, 4)
            art.solid(rrect(58, 74, 48, 15, 7), HONEY, 4)
            for x in (64, 74, 84, 94):
                art.rope(f"M{x + 2} 92V102", HONEY, 4, 2.6)
            art.fill(ellipse(-48, 108, 5), HONEY).pop()

    def head(self, art):
        for side in (-1, 1):
            art.solid(ellipse(side * 54, 24, 17, 22), self.hair, 5)
        face(art, self.skin, 1.2, 58)
        art.solid("M-55 10Q-62 -56 0 -58Q62 -56 55 10Q48 -20 0 -34Q-48 -20 -55 10Z", self.hair, 5)
        eyes(art, 22, 5, 1, "wink")
        brows(art, "#A79FB2", -13, -3, 22, 7)
        round_nose(art, self.skin, 11, 16)
        blush(art, "#F0604A", 23, 38, .5)
        art.stroke("M-18 34Q4 46 22 30", INK, 5.5)
        for side in (-1, 1):
            art.stroke(ellipse(side * 57, 30, 8), INK, 8).stroke(ellipse(side * 57, 30, 8), HONEY, 4)
        art.solid(blob([(-92, -46), (-70, -76), (-30, -88), (0, -118), (30, -88), (70, -76), (92, -46), (50, -50), (0, -40), (-50, -50)]), "#2F4F86", 8)
        art.stroke("M-84 -50Q-60 -70 -26 -80Q-6 -92 0 -106Q6 -92 26 -80Q60 -70 84 -50", HONEY, 6)
        art.solid(ellipse(0, -70, 14), HONEY, 3, line=4.5).stroke("M0 -78V-63M-6 -68Q0 -60 6 -68M-4 -75H4", INK, 3.5)
        art.solid("M34 -86Q62 -128 92 -112Q82 -88 42 -78Z", ROOF, 5)

    def prop(self, art):
        """A spyglass."""
        art.push("rotate(-34)").solid(rrect(-16, -7, 20, 14, 3), "#8A5A44", 3, line=3.2).solid(rrect(2, -9, 16, 18, 3), HONEY, 3, line=3.2)
        art.solid(rrect(17, -11, 17, 22, 3), "#8A5A44", 4, line=3.2).stroke("M34 -9V9", "#9BE6F0", 4).pop()


@outfit
class BrunoStrongman(Bruno):
    top, bottom, shoes, apron, chest = "#8A5540", "#E0483F", "#4A3A44", None, WHITE
    left, right = ((-20, 16), (-1, 22)), ((14, 12), (14, -10))
    fit = .95

    def clothes(self, art):
        shoulders(art, self.skin, 108, self.skin)
        art.stroke("M-86 92Q-70 78 -58 92M86 92Q70 78 58 92", shadow(self.skin, .4), 5)
        art.solid("M-58 60Q-52 100 -56 128H56Q52 100 58 60L36 64Q26 92 0 94Q-26 92 -36 64Z", WHITE, 5,
                  detail=lambda: art.stroke("M-70 74H70M-70 94H70M-70 114H70", "#E0483F", 9))
        art.solid(ellipse(0, 112, 15), HONEY, 4).fill(star(0, 112, 9, 4.5), "#C9802E")

    def head(self, art):
        face(art, self.skin, 1.22, 60, 12)
        art.fill(ellipse(-20, -46, 13, 6), "#C28A6C", .9)
        art.solid("M-12 -58Q-20 -78 0 -80Q22 -78 14 -66Q6 -72 8 -56Z", "#2E2230", 3, "#1F1722", line=4.5)
        eyes(art, 21, 2)
        brows(art, "#2E2230", -17, -5, 21, 10)
        blush(art, "#C4604A", 22, 40, .6)
        art.stroke("M-10 48Q0 54 10 48", INK, 5)
        for side in (-1, 1):  # waxed
            art.push(f"scale({side} 1)").solid("M0 26Q28 22 42 38Q60 44 66 26Q56 26 56 16Q72 6 78 24Q76 58 44 54Q16 52 0 40Z", "#2E2230", 3, "#1F1722", line=4.5).pop()
        round_nose(art, self.skin, 13, 19)

    def prop(self, art):
        art.rope("M-9 -8Q-10 10 0 10Q10 10 9 -8", "#8E97B5", 5, 3).solid(ellipse(0, -20, 17, 16), "#4F5670", 4, line=3.4)
        art.fill(star(0, -19, 8, 3.6), HONEY)


# --- For those who climb on -------------------------------------------------------------------------------------

@outfit
class HenrikSummit(Henrik):
    top, bottom, shoes, width = "#2F8F8A", "#6B5566", "#8A4A2F", 1.05
    left, right = ((-16, 14), (-1, 26)), ((13, 4), (18, -8))
    fit = .88

    def behind(self, art):
        art.solid(rrect(-86, -18, 172, 100, 26), "#E0872F", 7).solid(rrect(-92, -46, 184, 34, 17), "#5CB9DE", 6)
        art.stroke("M-52 -46V-12M52 -46V-12", "#8A5A3C", 8)

    def clothes(self, art):
        def jumper():
            art.stroke("M-90 104L-72 92L-54 104L-36 92L-18 104L0 92L18 104L36 92L54 104L72 92L90 104", CREAM, 6)
            for i in range(3):
                art.rope(f"M-96 {66 + i * 13}Q-20 {92 + i * 13} 70 {140 + i * 13}", "#FFD27A", 7, 3.2)
        shoulders(art, "#2F8F8A", 88, self.skin, jumper)
        art.solid(rrect(-34, 58, 68, 24, 11), "#257570", 4).stroke("M-18 62V76M0 62V76M18 62V76", "#1C5B58", 4)

    def head(self, art):
        face(art, self.skin, .95, 58)
        art.solid("M-54 8Q-58 -44 0 -46Q58 -44 54 8Q46 -16 40 -24H-40Q-46 -16 -54 8Z", self.hair, 4)
        eyes(art, 20, 5, kind="happy")
        brows(art, self.hair, -12, 0, 20, 8)
        blush(art, "#F0604A", 20, 34, .7)
        nose(art, self.skin, 1.1, 15)
        grin(art, 38, 13, 12)
        for d in ("M-2 31Q-24 42 -48 16", "M2 31Q24 42 48 16"):
            art.stroke(d, self.hair, 9)
        art.fill(ellipse(-36, 25, 4), WHITE).fill(ellipse(30, 28, 3.5), WHITE)  # frost
        art.solid("M-54 -38Q-56 -98 -22 -100Q0 -88 22 -100Q56 -98 54 -38Q0 -58 -54 -38Z", "#5F7F4A", 7)
        art.stroke("M-53 -50Q0 -70 53 -50", INK, 17).stroke("M-53 -50Q0 -70 53 -50", ROOF, 9)
        art.solid(blob([(-78, -36), (-40, -52), (0, -56), (40, -52), (78, -36), (40, -32), (0, -38), (-40, -32)]), "#5F7F4A", 5)
        art.solid("M34 -58Q52 -90 78 -118Q86 -84 46 -54Z", WHITE, 4, "#CBD3E6").stroke("M42 -60L74 -104", "#A9B2C8", 3.5)
        art.fill(star(-30, -58, 10, 4.5), HONEY)

    def prop(self, art):
        """An ice axe with a pennant."""
        art.rope("M-4 40L6 -34", WOOD, 5, 3).solid("M-14 -30Q4 -44 26 -32L24 -26Q6 -32 -10 -24Z", "#B9C6DA", 3, line=3.2)
        art.solid("M4 -18L34 -12L6 0Z", ROOF, 3, line=3)


if __name__ == "__main__":
    for name, person in OUTFITS.items():
        portrait(person).save("workers", "WorkerIcon_" + name)
        for frame in (1, 2):
            figure(person, frame).save("workers", f"Worker_{name}_{frame}")
