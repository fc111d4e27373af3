#!/usr/bin/env python3
"""The helpers of the places where live events are: portraits and standing figures, like those of the village."""
from workers import *

FUR, PLACES = "#FFF3E0", {}


def helper(place):
    def add(cls):
        PLACES.setdefault(place, {})[cls.__name__] = cls()
        return cls
    return add


# --- What heads wear --------------------------------------------------------------------------------------------

def fringe(art, hair, depth=4):
    art.solid("M-53 4Q-60 -58 0 -60Q60 -58 53 4Q46 -24 16 -38Q-24 -22 -53 4Z", hair, depth)


def long_hair(art, hair, length=92):
    art.solid(f"M-60 -20Q-66 -72 0 -74Q66 -72 60 -20L70 {length}Q0 {length + 18} -70 {length}Z", hair, 6)


def plaits(art, hair, tie):
    for side in (-1, 1):
        for i in range(4):
            art.solid(ellipse(side * (56 + i * 3), 30 + i * 18, 14 - i, 12), hair, 3, line=4.5)
        art.solid(rrect(side * 66 - 9, 96, 18, 10, 4), tie, 0, line=4)


def fur_hat(art, colour, badge=None):
    for side in (-1, 1):
        art.solid(ellipse(side * 55, 12, 18, 34), FUR, 4)
    art.solid("M-56 -34Q-60 -110 0 -110Q60 -110 56 -34Z", colour, 7)
    art.solid(rrect(-67, -62, 134, 36, 18), FUR, 6, "#DDC9B4")
    if badge:
        art.solid(ellipse(0, -82, 11), badge, 2, line=4.5)


def bobble_hat(art, colour, band):
    art.solid(ellipse(0, -114, 19), FUR, 5, "#DDC9B4")
    art.solid("M-54 -38Q-60 -104 0 -104Q60 -104 54 -38Z", colour, 7)
    art.stroke("M-47 -72L-32 -84L-16 -72L0 -84L16 -72L32 -84L47 -72", band, 7)
    art.solid(rrect(-60, -56, 120, 27, 11), band, 5)
    for x in range(-44, 50, 15):
        art.stroke(f"M{x} -50V-36", shadow(band, .3), 4)


def hood(art, colour):
    art.solid(ellipse(0, -8, 84, 84), colour, 8)
    art.solid(ellipse(0, -2, 69, 70), FUR, 6, "#DDC9B4")


def reed_hat(art, band):
    art.solid(poly([(-108, -28, 12), (0, -112, 14), (108, -28, 12), (0, -40, 30)], 10), "#EBC36F", 8, "#C98B4B")
    art.stroke("M-64 -54Q0 -74 64 -54", band, 9).stroke("M-20 -94L-40 -58M20 -94L42 -58M0 -98V-66", "#C98B4B", 3.5)


def head_scarf(art, colour, dots):
    art.solid(poly([(52, -30), (92, -46), (84, -18), (94, 4), (54, -12)], 7), colour, 4)
    art.solid("M-56 -8Q-64 -76 0 -78Q64 -76 56 -12Q0 -44 -56 -8Z", colour, 6)
    for x, y in ((-34, -42), (-12, -60), (14, -50), (36, -40)):
        art.fill(ellipse(x, y, 5), dots)


def bloom(art, x, y, colour, s=1.0):
    for turn in range(0, 360, 72):
        art.push(f"translate({x} {y}) rotate({turn}) scale({s})").solid(ellipse(0, -11, 8, 11), colour, 2, line=4).pop()
    art.solid(ellipse(x, y, 6 * s), HONEY, 0, line=3.5)


def moustache(art, colour, y=29, w=28):
    art.solid(blob([(0, y - 5), (w * .6, y - 7), (w, y + 6), (w * .45, y + 7), (0, y + 3), (-w * .45, y + 7), (-w, y + 6), (-w * .6, y - 7)]), colour, 3, line=4.5)


def full_beard(art, colour, length=92):
    art.solid(poly([(-54, -8, 4), (-58, 30), (-40, length - 22), (0, length), (40, length - 22), (58, 30), (54, -8, 4), (40, 18), (20, 26), (0, 23), (-20, 26), (-40, 18)], 12), colour, 7)


def parka(art, colour, skin, trim=FUR):
    shoulders(art, colour, 88, skin)
    art.solid("M-44 66Q0 92 44 66L50 82Q0 112 -50 82Z", trim, 5, shadow(trim, .25)).stroke("M0 100V124", shadow(colour, .4), 4.5)


def wrap(art, colour, sash, skin):
    """A light robe, crossed over the chest."""
    shoulders(art, colour, 82, skin)
    art.solid("M-36 64L-8 122H-34L-58 72Z", sash, 4).solid("M36 64L-20 124H14L60 72Z", sash, 4)


class Traveller(Worker):
    """A plain friendly face; who is special says how."""
    hair, cloth, trim, back = "#4A2F3A", ROOF, FUR, None
    look, mouth, spread = "open", "smile", 20

    def behind(self, art):
        if self.back:
            long_hair(art, self.hair, self.back)

    def clothes(self, art):
        parka(art, self.cloth, self.skin, self.trim)

    def before(self, art):
        pass

    def head(self, art):
        self.before(art)
        face(art, self.skin)
        self.growth(art)
        eyes(art, self.spread, 4, kind=self.look)
        brows(art, self.hair, -15, spread=self.spread)
        blush(art, "#E8553F", 23, 35, .42)
        if self.mouth == "smile":
            smile(art)
        elif self.mouth:
            grin(art, 30, 18, 16)
        nose(art, self.skin)
        self.wear(art)

    def growth(self, art):
        fringe(art, self.hair)


# --- Frostmere --------------------------------------------------------------------------------------------------

@helper("Frostmere")
class Aslak(Traveller):
    skin, hair, top, cloth, bottom = "#D9A07A", "#C9B9B0", "#C2484F", "#C2484F", "#4E4A72"
    mouth, fit = None, 0.9

    def growth(self, art):
        full_beard(art, self.hair, 84)
        moustache(art, light(self.hair, .4))

    def wear(self, art):
        fur_hat(art, "#C2484F")
        for side in (-1, 1):
            art.rope(f"M{side * 20} -104Q{side * 44} -112 {side * 42} -126M{side * 32} -110L{side * 24} -124", "#F3E2C4", 7, 4)

    def prop(self, art):
        art.stroke("M-6 -20V-8", INK, 4).solid("M-18 8Q-16 -16 0 -16Q16 -16 18 8Z", HONEY, 4).solid(ellipse(0, 11, 5), HONEY, 1, line=3)


@helper("Frostmere")
class Sunna(Traveller):
    skin, hair, top, cloth, bottom, mouth = "#E2A67C", "#33262E", "#E8645A", "#E8645A", "#6B5566", "grin"

    def before(self, art):
        hood(art, "#E8645A")

    def wear(self, art):
        art.stroke("M-30 26H-18M18 26H30", ROOF, 5, .7)

    def prop(self, art):
        art.rope("M-10 14Q16 14 14 -14", "#C98B4B", 5, 3).solid(poly([(14, -16), (26, -8), (18, -2)], 2), "#E8645A", 2, line=3)


@helper("Frostmere")
class Ilva(Traveller):
    skin, hair, top, cloth, bottom, dress = "#FFDCC4", "#E8E4F4", "#5A78C4", "#5A78C4", "#3F5AA8", True
    back, trim = 86, "#CFF3FA"

    def wear(self, art):
        for x, h, c in ((-30, 26, "#A6F0DC"), (-15, 36, "#B9B6F5"), (0, 46, "#8FE3F2"), (15, 36, "#B9B6F5"), (30, 26, "#A6F0DC")):
            art.solid(poly([(x - 8, -50), (x - 8, -56 - h * .6), (x, -58 - h), (x + 8, -56 - h * .6), (x + 8, -50)], 2), c, 3, line=4.5)
        art.stroke("M-46 -44Q0 -66 46 -44", INK, 11).stroke("M-46 -44Q0 -66 46 -44", "#DDE6FA", 5)

    def prop(self, art):
        art.solid(poly([(-12, 14), (-14, -6), (0, -24), (14, -6), (12, 14)], 2), "#8FE3F2", 5)


@helper("Frostmere")
class Jorun(Traveller):
    skin, hair, top, cloth, bottom, mouth = "#FFD0A6", "#C9652F", "#2F9FA8", "#2F9FA8", "#5A5475", "grin"
    fit = 0.92

    def behind(self, art):
        plaits(art, self.hair, "#E8645A")

    def wear(self, art):
        for x, y in ((-30, 20), (-22, 27), (30, 20), (22, 27)):
            art.fill(ellipse(x, y, 2.8), "#D98A4B")
        bobble_hat(art, "#E8645A", CREAM)

    def prop(self, art):
        art.rope("M-4 20L14 -30", WOOD, 4, 3).stroke("M14 -30L26 -6", INK, 2.5).solid("M26 -8Q34 2 26 16Q18 2 26 -8Z", "#8FC4E8", 3, line=3)


@helper("Frostmere")
class Ketil(Traveller):
    skin, hair, top, cloth, bottom, apron, width = "#E9AE85", "#8A4A2F", "#8C5348", "#8C5348", "#4A3A4C", "#EDA04F", 1.2
    mouth, fit = None, 0.96

    def clothes(self, art):
        shoulders(art, "#8C5348", 98, self.skin)
        apron(art, "#EDA04F")

    def growth(self, art):
        full_beard(art, self.hair, 100)
        moustache(art, light(self.hair, .25), 29, 34)
        art.solid(rrect(-9, 84, 18, 12, 4), HONEY, 1, line=4)

    def wear(self, art):
        head_scarf(art, "#C25B4C", CREAM)

    def prop(self, art):
        art.solid("M-22 0Q-4 -14 16 0Q-4 14 -22 0Z", "#EDA04F", 4).solid(poly([(14, 0), (26, -9), (26, 9)], 2), "#C9743A", 2, line=3)


@helper("Frostmere")
class Ragna(Traveller):
    skin, hair, top, cloth, bottom, dress, width = "#FFCBAA", "#DAD5E2", "#3E6FB0", "#3E6FB0", "#2F5690", True, 1.2
    look, trim, fit = "happy", "#E8575F", 0.95

    def growth(self, art):
        art.rope("M-40 -112L34 -66M40 -112L-34 -66", "#E0A568", 5, 4).solid(ellipse(0, -80, 30, 26), "#E8575F", 6)
        art.stroke("M-22 -92Q0 -74 24 -90M-26 -76Q2 -60 26 -74", shadow("#E8575F", .4), 4)
        art.solid("M-55 6Q-66 -62 0 -64Q66 -62 55 6Q50 -26 0 -42Q-50 -26 -55 6Z", self.hair, 5)

    def wear(self, art):
        glasses(art, 17, 20, 4, "#B8863A")

    def prop(self, art):
        art.solid("M-12 14V-4Q-12 -20 2 -18Q12 -16 12 -4Q20 -8 20 0Q18 8 12 9V14Z", "#E8575F", 4).solid(rrect(-15, 10, 30, 9, 4), CREAM, 1, line=3)


@helper("Frostmere")
class Torvald(Traveller):
    skin, hair, top, cloth, bottom, apron, width = "#8E5A44", "#33262E", "#4A7FC0", "#4A7FC0", "#3F3A55", "#7A4B46", 1.15
    mouth = None

    def clothes(self, art):
        shoulders(art, "#4A7FC0", 96, self.skin)
        apron(art, "#7A4B46")

    def wear(self, art):
        moustache(art, self.hair, 30, 36)
        fur_hat(art, "#7A4B46", HONEY)

    def prop(self, art):
        art.rope("M0 20V-12", WOOD, 5, 3).solid(rrect(-15, -24, 30, 16, 4), "#8E97B5", 4)


@helper("Frostmere")
class Nilla(Traveller):
    skin, hair, top, cloth, bottom, dress, mouth = "#C98A5E", "#3F2C32", "#A0623F", "#A0623F", "#E8645A", True, "grin"
    trim, fit = "#FFD9B0", 0.92

    def before(self, art):
        for side in (-1, 1):
            art.solid(ellipse(side * 56, -30, 30, 30), self.hair, 6)

    def wear(self, art):
        bobble_hat(art, "#8A4F3A", "#FFD9B0")
        art.fill(blob([(-16, 26), (0, 20), (16, 26), (10, 30), (0, 27), (-10, 30)]), "#FFFFFF", .95)

    def prop(self, art):
        art.rope("M12 -6Q26 -4 12 10", "#E8645A", 4, 3).solid("M-14 -12H14L11 14H-11Z", "#E8645A", 4).solid(ellipse(0, -12, 14, 5), "#8A4F3A", 0, line=3)


@helper("Frostmere")
class Eyvind(Traveller):
    skin, hair, top, cloth, bottom, width = "#F6CDA8", "#F1ECF6", "#3A3F86", "#3A3F86", "#2C2F66", 0.9
    mouth, trim, fit = None, "#7BE0BC", 0.92

    def growth(self, art):
        full_beard(art, self.hair, 118)
        moustache(art, "#FFFFFF")

    def wear(self, art):
        art.solid("M-56 -34Q-30 -66 -14 -126Q36 -106 56 -34Q0 -58 -56 -34Z", "#3A3F86", 8)
        art.solid("M-60 -42Q0 -70 60 -42L62 -24Q0 -50 -62 -24Z", "#7BE0BC", 5)
        for x, y, r in ((-4, -92, 11), (22, -74, 7), (-22, -70, 6)):
            art.fill(star(x, y, r, r * .45), "#FFE58A")

    def prop(self, art):
        art.glow(0, 0, 26, "#8CFFD0", .8).solid("M-11 14Q-18 0 -10 -12H10Q18 0 11 14Z", "#6FE9C0", 4).solid(rrect(-11, -18, 22, 8, 3), HONEY, 1, line=3)


# --- Reedwater --------------------------------------------------------------------------------------------------

class Riverside(Traveller):
    sash = "#FFC145"

    def clothes(self, art):
        wrap(art, self.cloth, self.sash, self.skin)


@helper("Reedwater")
class Kaveri(Riverside):
    skin, hair, top, cloth, bottom, dress = "#A86B48", "#2A2026", "#C2513F", "#C2513F", "#8E3F3F", True
    back = 90

    def wear(self, art):
        art.solid("M-50 -34Q0 -66 50 -34L46 -24Q0 -54 -46 -24Z", HONEY, 3)
        art.solid(ellipse(0, -56, 10), "#5FC7A5", 3, line=4.5)
        for side in (-1, 1):
            art.solid(ellipse(side * 54, 26, 8), HONEY, 2, line=4)
        art.fill(ellipse(0, -20, 4), ROOF)

    def prop(self, art):
        art.solid(rrect(-13, -18, 26, 34, 3), "#FFF3DA", 3).stroke("M-6 -8H7M-6 0H7M-6 8H2", "#B5603A", 3)


@helper("Reedwater")
class Rafi(Riverside):
    skin, hair, top, cloth, bottom, mouth = "#8E5A44", "#2A2026", "#3FA58C", "#3FA58C", "#E0C79A", "grin"

    def wear(self, art):
        reed_hat(art, "#E8546A")

    def prop(self, art):
        art.rope("M-2 24L12 -40", "#E0A568", 5, 3).solid(rrect(6, -52, 14, 22, 6), "#E8546A", 3, line=3)


@helper("Reedwater")
class Minou(Riverside):
    skin, hair, top, cloth, bottom, width, mouth = "#C98A5E", "#3F2C32", "#3A7F8E", "#3A7F8E", "#2F6678", 0.86, "grin"
    sash, scale = "#F2E85A", 0.9

    def before(self, art):
        for side in (-1, 1):
            art.solid(ellipse(side * 44, -60, 24, 24), self.hair, 5)

    def wear(self, art):
        for x, y, r in ((-74, -88, 16), (78, -72, 13), (66, -108, 10)):
            art.glow(x, y, r + 8, "#F4F07A", .95).fill(ellipse(x, y, 4), WHITE)

    def prop(self, art):
        art.glow(0, 2, 26, "#F4F07A", .9).solid(rrect(-12, -10, 24, 26, 7), "#E9F59A", 4).solid(rrect(-10, -17, 20, 8, 3), "#D9A35C", 1, line=3)


@helper("Reedwater")
class Sanya(Riverside):
    skin, hair, top, cloth, bottom, dress = "#E2A67C", "#33262E", "#FFB2CA", "#FFB2CA", "#3FA58C", True
    sash, back = "#3FA58C", 80

    def wear(self, art):
        bloom(art, -40, -46, "#FF9DBB", 1.25)
        bloom(art, -14, -62, "#FFE3EE", .9)

    def prop(self, art):
        art.rope("M0 18V0", "#4F8638", 4, 3)
        for turn in (-50, 50, 0):
            art.push(f"rotate({turn})").solid("M0 2Q-13 -10 0 -27Q13 -10 0 2Z", "#FF9DBB", 2, line=3.5).pop()


@helper("Reedwater")
class Tomo(Riverside):
    skin, hair, top, cloth, bottom, apron, width = "#FFD0A6", "#33262E", "#F7F3EE", "#F7F3EE", "#4D86C6", "#4D86C6", 1.2
    look, mouth, fit = "happy", "grin", 0.94

    def clothes(self, art):
        shoulders(art, "#F7F3EE", 98, self.skin)
        apron(art, "#4D86C6")

    def wear(self, art):
        art.solid(blob([(-52, -50), (-66, -84), (-34, -108), (0, -116), (34, -108), (66, -84), (52, -50)]), WHITE, 8, "#D5D0E0")
        art.solid(rrect(-54, -62, 108, 28, 8), WHITE, 5, "#D5D0E0").stroke("M-24 -74V-94M2 -74V-100M28 -74V-94", "#D5D0E0", 4)

    def prop(self, art):
        art.rope("M4 -14L22 -34M10 -12L28 -28", "#C2513F", 3, 2.5).solid("M-20 -8H20Q18 14 6 16H-6Q-18 14 -20 -8Z", ROOF, 4).solid(ellipse(0, -8, 20, 6), "#FFE08A", 0, line=3)


@helper("Reedwater")
class Amara(Riverside):
    skin, hair, top, cloth, bottom, dress = "#7A4A38", "#231A20", "#E0AE5C", "#E0AE5C", "#8DBB58", True
    sash = "#8DBB58"

    def wear(self, art):
        art.solid(ellipse(0, -84, 34, 28), self.hair, 6)
        art.solid("M-52 -28Q0 -72 52 -28L50 -46Q0 -88 -50 -46Z", "#8DBB58", 4).stroke("M-30 -52L-20 -62M-4 -62L6 -62M22 -60L32 -50", "#FFE9B0", 5)
        for side in (-1, 1):
            art.stroke(ellipse(side * 54, 30, 9), INK, 8).stroke(ellipse(side * 54, 30, 9), HONEY, 4)

    def prop(self, art):
        art.rope("M-14 -6Q0 -32 14 -6", "#C98B4B", 4, 3).solid("M-18 -6H18L13 16H-13Z", "#E0AE5C", 4).stroke("M-14 4H14", "#B5703F", 3)


@helper("Reedwater")
class Zuri(Riverside):
    skin, hair, top, cloth, bottom, dress, mouth = "#8E5A44", "#2A2026", "#7A4B9A", "#7A4B9A", "#3FB0A5", True, "grin"
    sash = "#FFB52E"

    def wear(self, art):
        art.solid("M-58 -16Q-78 -88 -20 -112Q44 -120 66 -76Q68 -40 56 -18Q0 -52 -58 -16Z", "#3FB0A5", 8)
        art.stroke("M-54 -34Q-10 -92 58 -70M-40 -80Q0 -60 60 -36", "#FFB52E", 9)
        art.solid(ellipse(6, -66, 12), "#E8546A", 3, line=4.5)
        art.fill(blob([(-36, 20), (-22, 16), (-20, 26), (-34, 29)]), "#E8546A", .8)

    def prop(self, art):
        art.solid("M-14 -20H10Q16 -4 10 18H-12Q-6 -2 -14 -20Z", "#E8546A", 4)
        for y in (-10, 2, 12):
            art.fill(ellipse(0, y, 3.5), "#FFE9B0")


@helper("Reedwater")
class Okke(Riverside):
    skin, hair, top, cloth, bottom, width = "#FFC79A", "#D98A3A", "#6FBF63", "#6FBF63", "#A8623C", 1.25
    look, mouth, sash = "wink", "grin", "#F0596A"

    def wear(self, art):
        art.solid("M-58 -30Q-58 -108 0 -108Q58 -108 58 -30Q0 -52 -58 -30Z", "#5FB45E", 8)
        art.stroke("M-30 -96Q-42 -66 -34 -44M0 -106V-50M30 -96Q42 -66 34 -44", "#2F7A4F", 9)
        art.rope("M0 -106Q4 -120 16 -120", "#8DBB58", 5, 3.5)

    def prop(self, art):
        art.solid("M-22 -8H22Q18 18 0 18Q-18 18 -22 -8Z", "#5FB45E", 3).solid("M-17 -8H17Q13 12 0 12Q-13 12 -17 -8Z", "#F0596A", 0, line=2.5)
        art.fill(ellipse(-6, -1, 2), INK).fill(ellipse(6, 1, 2), INK)


@helper("Reedwater")
class Ren(Riverside):
    skin, hair, top, cloth, bottom, dress, width = "#F6CDA8", "#ECE8F2", "#7A4B9A", "#7A4B9A", "#5A3578", True, 0.92
    look, mouth, fit = "closed", None, 0.94

    def growth(self, art):
        art.solid("M-50 -30Q0 -66 50 -30Q40 -54 0 -60Q-40 -54 -50 -30Z", self.hair, 3)
        art.solid("M-14 44Q0 40 14 44Q12 88 0 122Q-12 88 -14 44Z", self.hair, 5, "#C9C2D8")

    def wear(self, art):
        moustache(art, self.hair, 30, 40)
        art.solid(rrect(-36, -100, 72, 50, 9), "#7A4B9A", 7).solid(rrect(-46, -62, 92, 18, 8), HONEY, 4).solid(ellipse(0, -80, 9), "#E8546A", 2, line=4.5)

    def prop(self, art):
        art.stroke("M0 -24V-14", INK, 3.5).glow(0, 2, 27, "#FFD27A", .9).solid(ellipse(0, 2, 16, 14), "#FF8A5B", 4).fill(ellipse(0, 2, 6, 9), "#FFF3C4")


# --- With every traveller's pass -------------------------------------------------------------------------------

class Clockwork(Traveller):
    """A wound-up helper of brass. He never tires, until his spring has run down."""
    skin, top, bottom, shoes, width, fit = "#E9B65A", "#4FA3D1", "#3B7FB0", "#8A5A3B", 1.1, 0.95

    def behind(self, art):
        art.rope("M50 40H92", "#C98B4B", 9, 5)
        art.solid(ellipse(104, 22, 15, 19), HONEY, 4).solid(ellipse(104, 58, 15, 19), HONEY, 4)

    def head(self, art):
        art.rope("M0 -66V-88", "#C98B4B", 7, 5).solid(ellipse(0, -98, 13), ROOF, 4)
        art.solid(rrect(-60, -14, 16, 34, 7), "#C98B4B", 3).solid(rrect(44, -14, 16, 34, 7), "#C98B4B", 3)
        art.solid(rrect(-50, -66, 100, 118, 34), self.skin, 8)
        for x in (-21, 21):
            art.solid(ellipse(x, -6, 17), CREAM, 3, line=5).fill(ellipse(x + 2, -4, 8), INK).fill(ellipse(x - 1, -8, 3), WHITE)
        art.stroke("M-18 28Q0 42 18 28", INK, 6)
        for x, y in ((-36, -50), (36, -50), (-36, 38), (36, 38)):
            art.fill(ellipse(x, y, 4), "#9A6A33")
        blush(art, ROOF, 20, 37, .4)

    def prop(self, art):
        art.solid(gear(0, 2, 19, 13), HONEY, 3, line=4).solid(ellipse(0, 2, 5), CREAM, 0, line=3)


if __name__ == "__main__":
    for frame in (1, 2):
        figure(Clockwork(), frame).save("workers", f"Worker_Clockwork_{frame}")
    for place, people in PLACES.items():
        folder = "board/" + place.lower()
        for name, person in people.items():
            portrait(person).save(folder, "WorkerIcon_" + name)
            for frame in (1, 2):
                figure(person, frame).save(folder, f"Worker_{name}_{frame}")
