#!/usr/bin/env python3
"""The narrators: a bust without features for each, a small picture of the face for each of the moods, and closed eyes.

The bust is seen from x = -120 to 120 and y = -122 to 128, the face from -70 to 70 and -34 to 78; NarratorFigure.xml
puts them together. Heads are built like those of workers.py.
"""
from artkit import *
from workers import blush, eyes, face, glasses, lids, nose, round_nose, shoulders

MOODS = ("Angry", "Happy", "Neutral", "Sad")
SCALE = 1.8
NARRATORS = {}


def narrator(cls):
    NARRATORS[cls.__name__] = cls()
    return cls


def mouth(art, mood, y=36, width=15):
    if mood == "Happy":
        d = f"M{-width - 3} {y - 5}H{width + 3}Q{width} {y + 15} 0 {y + 15}Q{-width} {y + 15} {-width - 3} {y - 5}Z"
        art.solid(d, "#7D3344", 0, line=4.5, detail=lambda: art.fill(ellipse(0, y + 15, width * .6, 7), "#F08A80").fill(
            f"M{-width - 4} {y - 6}H{width + 4}V{y + 1}H{-width - 4}Z", WHITE))
    elif mood == "Sad":
        art.stroke(f"M{-width} {y + 7}Q0 {y - 9} {width} {y + 7}", INK, 5.5)
    elif mood == "Angry":
        art.solid(rrect(-width, y - 4, 2 * width, 13, 5), WHITE, 0, line=4.5,
                  detail=lambda: art.stroke(f"M{-width / 2} {y - 8}V{y + 12}M0 {y - 8}V{y + 12}M{width / 2} {y - 8}V{y + 12}", INK, 2.5))
    else:
        art.stroke(f"M{-width} {y}Q0 {y + 13} {width} {y}", INK, 5.5)


class Narrator:
    skin, hair = "#FFD0A6", "#6A4030"
    spread, eye_y, eye_size = 21, 4, 1.05
    brow, brow_y, brow_width = None, -17, 8
    mouth_y = 36

    def behind(self, art):
        pass

    def nose(self, art):
        nose(art, self.skin)

    def before(self, art, mood):
        """What lies over the features: spectacles, a moustache."""

    def features(self, art, mood):
        blush(art, ROOF, 23, 36, .7 if mood == "Angry" else .45)
        eyes(art, self.spread, self.eye_y, self.eye_size, "happy" if mood == "Happy" else "open")
        if mood == "Sad":
            art.fill(ellipse(self.spread + 12, self.eye_y + 15, 4, 6), "#9ADDF5")
        lift, tilt = {"Angry": (5, -7), "Happy": (-5, 0), "Neutral": (0, 0), "Sad": (-3, 7)}[mood]
        for side in (-1, 1):
            x, y = side * self.spread, self.brow_y + lift
            art.stroke(f"M{x - 12} {y - side * tilt}Q{x} {y - 6 + abs(tilt) * .4} {x + 12} {y + side * tilt}", self.brow or self.hair, self.brow_width)
        mouth(art, mood, self.mouth_y)
        self.nose(art)
        self.before(art, mood)


def moustache(art, colour, mood, y=31, size=1.0, dark=None):
    lift = {"Angry": -3, "Happy": 6, "Neutral": 0, "Sad": -7}[mood]
    points = [(0, -5), (20, -8), (40, 2 - lift), (56, -6 - lift * 2), (48, 12 - lift), (24, 13), (0, 5), (-24, 13), (-48, 12 - lift), (-56, -6 - lift * 2),
              (-40, 2 - lift), (-20, -8)]
    art.solid(blob([(x * size, y + dy * size) for x, dy in points]), colour, 4, dark or shadow(colour), line=4.5)


@narrator
class Brasko(Narrator):
    """The mayor: a round man with a chain of office and a hat that he never takes off."""
    skin, hair, mouth_y, brow_width = "#FFD3AE", "#DAD6E4", 45, 10

    def clothes(self, art):
        shoulders(art, "#7B3F63", 106, self.skin)
        art.solid("M-30 66L0 124L30 66Q0 84 -30 66Z", CREAM, 2)
        for side in (-1, 1):
            art.push(f"scale({side} 1)").solid("M0 80L-26 66Q-36 80 -26 98Z", HONEY, 4).pop()
            art.push(f"scale({side} 1)").solid("M-28 58Q-56 62 -62 78L-34 122L-6 128Q-26 96 -28 58Z", "#96527B", 5).pop()
        art.solid(ellipse(0, 81, 8), HONEY, 2)
        art.rope("M-78 82Q0 150 78 82", HONEY, 7, 3.5).solid(ellipse(0, 114, 15), HONEY, 4).fill(star(0, 114, 9, 4.5, r=1), "#B8743A")

    def head(self, art):
        face(art, self.skin, 1.22, 60, 12)
        for side in (-1, 1):
            art.push(f"scale({side} 1)").solid(blob([(-50, -26), (-64, -8), (-64, 22), (-52, 36), (-44, 8)]), self.hair, 4).pop()
        art.solid("M-50 -40Q-56 -112 -42 -114Q0 -124 42 -114Q56 -112 50 -40Z", "#5A3148", 7)
        art.solid("M-51 -56Q0 -72 51 -56L51 -38Q0 -56 -51 -38Z", HONEY, 3)
        art.solid(blob([(-82, -46), (-50, -46), (0, -54), (50, -46), (82, -46), (64, -30), (0, -38), (-64, -30)]), "#5A3148", 5)

    def nose(self, art):
        round_nose(art, self.skin, 14, 17)

    def before(self, art, mood):
        moustache(art, self.hair, mood, 33)
        self.nose(art)


@narrator
class Dorvan(Narrator):
    """Captain of the airship: wind in his red beard, goggles on the cap."""
    skin, hair, mouth_y, brow_width = "#F2BE95", "#C9552E", 42, 10

    def clothes(self, art):
        shoulders(art, "#2F6E8F", 102, self.skin)
        for side in (-1, 1):
            art.push(f"scale({side} 1)").solid(blob([(-20, 56), (-50, 52), (-78, 70), (-64, 94), (-30, 96), (-6, 84)]), "#F6E7C9", 6, SAND)
            art.fill(ellipse(-30, 108, 5), HONEY).pop()

    def head(self, art):
        face(art, self.skin, 1.15, 58, 12)
        art.solid(poly([(-52, -18, 4), (-64, 14), (-60, 48), (-40, 70), (-22, 88), (0, 82), (22, 92), (42, 70), (62, 46), (62, 12), (52, -18, 4),
                        (42, 12), (24, 25), (0, 24), (-24, 25), (-42, 12)], 12), self.hair, 6)
        art.stroke("M-38 44Q-34 62 -22 70M38 42Q34 62 22 70M0 66V76", shadow(self.hair, .4), 4.5)
        art.solid("M-54 -30Q-62 -100 0 -104Q62 -100 54 -30Q0 -54 -54 -30Z", "#8A5A3C", 7)
        art.stroke("M0 -102V-46", "#6B4330", 4.5)
        art.solid("M-52 -40Q-70 -16 -58 22Q-46 30 -42 20Q-52 -8 -42 -38Z", "#8A5A3C", 5)
        art.solid("M52 -40Q70 -16 58 22Q46 30 42 20Q52 -8 42 -38Z", "#8A5A3C", 5)
        art.stroke("M-54 -52Q0 -76 54 -52", INK, 20).stroke("M-54 -52Q0 -76 54 -52", "#4A3140", 11)
        for x in (-24, 24):
            art.solid(ellipse(x, -62, 21), HONEY, 4).solid(ellipse(x, -62, 13), "#8FE0E8", 0, line=4).stroke(f"M{x - 7} -62L{x + 1} -70", WHITE, 4)

    def before(self, art, mood):
        moustache(art, self.hair, mood, 31, .8)
        round_nose(art, self.skin, 12, 17)


@narrator
class Quillet(Narrator):
    """Keeps the village's books: ink on her fingers, a quill in her hair."""
    skin, hair, brow_width = "#B97A55", "#3B2A44", 6

    def behind(self, art):
        art.solid(ellipse(34, -74, 34, 30), self.hair, 6)
        art.push("translate(42 -82) rotate(34)")
        art.solid("M-3 40Q-20 -6 0 -46Q22 -10 5 40Z", WHITE, 5, "#C9D8EA").stroke("M1 40Q4 0 0 -34M-8 6L2 12M12 -4L3 4", "#9FB3CC", 3.5).pop()

    def clothes(self, art):
        shoulders(art, "#4F9E8E", 82, self.skin)
        for side in (-1, 1):
            art.push(f"scale({side} 1)").solid("M0 80Q-24 74 -36 60L-52 84Q-28 106 0 96Z", CREAM, 4).pop()
        art.solid(ellipse(0, 90, 9), VIOLET, 3)
        art.solid(poly([(40, 128), (50, 96), (96, 104), (92, 130)], 5), "#C9654A", 5).stroke("M56 106L88 112M54 116L86 121", CREAM, 4)

    def head(self, art):
        face(art, self.skin, .96, 56, 9)
        art.solid("M-54 14Q-64 -66 0 -68Q64 -66 54 14Q44 -14 20 -36Q-20 -20 -54 14Z", self.hair, 5)
        art.stroke("M-30 -34Q-14 -52 8 -56M26 -46Q38 -36 44 -20", mix(self.hair, VIOLET, .5), 4.5)
        art.fill(ellipse(-55, 24, 5), HONEY).fill(ellipse(55, 24, 5), HONEY)

    def before(self, art, mood):
        glasses(art, 20, 22, 5, "#E8A33C")


@narrator
class Yarrick(Narrator):
    """Builds and mends everything; speaks little, hammers much."""
    skin, hair, mouth_y, brow_width = "#8A5540", "#2E2230", 42, 10

    def clothes(self, art):
        shoulders(art, "#D9D2C4", 110, self.skin)
        art.stroke("M-54 58L-46 96M54 58L46 96", INK, 24).stroke("M-54 56L-46 96M54 56L46 96", "#8A5A3C", 13)
        art.solid("M-58 90H58L64 130H-64Z", "#8A5A3C", 6).stroke("M-40 104H40", "#6B4330", 4, extra=' stroke-dasharray="8 9"')
        art.push("translate(84 88) rotate(18)").solid(rrect(-5, -6, 11, 50, 4), WOOD, 3).solid(rrect(-24, -24, 48, 24, 5), "#A9B4C8", 5).pop()

    def head(self, art):
        face(art, self.skin, 1.22, 58, 13)
        art.fill(ellipse(-18, -50, 13, 6), "#B47C60", .8)
        art.solid(poly([(-54, -10, 4), (-62, 24), (-52, 58), (-24, 80), (24, 80), (52, 58), (62, 24), (54, -10, 4), (44, 16), (24, 27), (-24, 27), (-44, 16)], 12),
                  self.hair, 5, "#1F1722")
        art.stroke("M-36 48Q-26 64 -10 68", "#5B4658", 4.5)
        art.solid("M-57 -22Q0 -50 57 -22L55 -44Q0 -74 -55 -44Z", ROOF, 5).fill(ellipse(-24, -46, 5), CREAM).fill(ellipse(0, -50, 5), CREAM).fill(ellipse(24, -46, 5), CREAM)

    def before(self, art, mood):
        art.stroke("M-26 31Q-12 22 0 28Q12 22 26 31", self.hair, 12)
        round_nose(art, self.skin, 13, 17)


@narrator
class Olvent(Narrator):
    """The old teacher who gives out the tasks, and the prizes for them."""
    skin, hair, mouth_y, brow_width = "#F6CDA8", "#F1EEF6", 44, 11

    def clothes(self, art):
        shoulders(art, "#4A5FA5", 88, self.skin)
        for side in (-1, 1):
            art.push(f"scale({side} 1)").solid("M-26 56Q-50 64 -56 80L-30 126H-2Q-24 92 -26 56Z", "#6C82C9", 5).pop()
        art.fill(sparkle(-66, 104, 11), "#FFE9A8").fill(sparkle(64, 98, 9), "#FFE9A8")

    def head(self, art):
        face(art, self.skin, .95, 58, 13)
        art.solid(poly([(-53, -12, 4), (-62, 16), (-52, 52), (-34, 84), (0, 120), (34, 84), (52, 52), (62, 16), (53, -12, 4), (42, 16), (22, 28), (-22, 28), (-42, 16)],
                       12), self.hair, 7, "#CFC8DE")
        art.stroke("M-26 66Q-18 86 -10 94M26 64Q18 86 12 92M0 76V104", "#CFC8DE", 4.5)
        art.solid(poly([(0, -118), (84, -82), (0, -48), (-84, -82)], 4), "#34407E", 6)
        art.solid("M-52 -72Q0 -50 52 -72L54 -34Q0 -56 -54 -34Z", "#3F4F94", 5)
        art.rope("M0 -82L62 -72V-40", HONEY, 4, 3.5).solid(rrect(55, -44, 14, 24, 4), HONEY, 3)

    def before(self, art, mood):
        moustache(art, self.hair, mood, 32, .82, "#CFC8DE")
        round_nose(art, self.skin, 11, 17)
        art.fill(ellipse(21, 4, 18), "#DFF6FF", .35).stroke(ellipse(21, 4, 18), INK, 9).stroke(ellipse(21, 4, 18), HONEY, 4)


@narrator
class Gurnie(Narrator):
    """Runs the inn and hands out what comes with the mail coach."""
    skin, hair, brow_width = "#FFCBAA", "#E3DCE8", 7

    def clothes(self, art):
        shoulders(art, "#C75A6B", 100, self.skin)
        art.stroke("M-46 58L-40 90M46 58L40 90", INK, 24).stroke("M-46 56L-40 90M46 56L40 90", CREAM, 13)
        art.solid("M-50 86H50L58 130H-58Z", CREAM, 5, SAND).solid(heart(0, 106, 11), ROOF, 2, line=4)

    def head(self, art):
        face(art, self.skin, 1.2, 58, 0)
        art.solid("M-56 16Q-66 -54 0 -58Q66 -54 56 16Q48 -16 20 -30Q0 -22 -20 -30Q-48 -16 -56 16Z", self.hair, 5)
        art.solid("M-62 24Q-80 -94 0 -98Q80 -94 62 24Q54 34 50 18Q56 -44 0 -52Q-56 -44 -50 18Q-54 34 -62 24Z", "#5DA3B8", 6)
        for x, y in ((-48, -54), (-20, -76), (16, -78), (46, -58), (-62, -18), (61, -22)):
            art.fill(ellipse(x, y, 6), CREAM)
        art.solid("M0 62Q-34 52 -42 76Q-30 88 0 72Q30 88 42 76Q34 52 0 62Z", "#5DA3B8", 4).solid(ellipse(0, 67, 9), "#5DA3B8", 3)

    def nose(self, art):
        round_nose(art, self.skin, 11, 17)


@narrator
class Hobbet(Narrator):
    """The miller's boy; has seen every corner of the mountain and tells of it."""
    skin, hair, eye_size, brow_width, eye_y = "#FFDDBD", "#E29A3A", 1.25, 7, 6

    def clothes(self, art):
        shoulders(art, "#7DB356", 76, self.skin, top=64)
        art.stroke("M-38 60L-32 126M38 60L32 126", INK, 20).stroke("M-38 60L-32 126M38 60L32 126", WOOD, 11)
        art.solid("M-36 64Q0 88 36 64Q42 76 34 84Q0 104 -34 84Q-42 76 -36 64Z", ROOF, 4)

    def head(self, art):
        face(art, self.skin, 1.08, 54, 14)
        art.solid(poly([(-54, 2), (-66, -20), (-54, -36), (54, -36), (66, -18), (54, 2), (40, -20), (24, -10), (8, -24), (-10, -8), (-26, -22), (-40, -12)], 8),
                  self.hair, 5)
        art.solid("M-58 -30Q-76 -82 -30 -94Q10 -112 50 -90Q80 -74 60 -30Q0 -58 -58 -30Z", "#A9744A", 7)
        art.stroke("M0 -98Q-8 -70 -4 -46M-34 -88Q-44 -62 -38 -40M36 -92Q42 -66 36 -42", "#8A5A3C", 4)
        art.solid("M-62 -34Q0 -66 62 -34Q54 -14 0 -28Q-54 -14 -62 -34Z", "#8A5A3C", 4)
        art.push("translate(52 -70) rotate(28)").solid("M0 10Q-14 -16 4 -44Q18 -16 0 10Z", "#58B1E0", 4).stroke("M0 8Q4 -14 4 -30", WHITE, 3.5).pop()
        for x, y in ((-40, 16), (-31, 22), (-42, 26), (40, 16), (31, 22), (42, 26)):
            art.fill(ellipse(x, y, 2.8), "#E08A50")

    def nose(self, art):
        nose(art, self.skin, .8, 20)


@narrator
class Keepwell(Narrator):
    """The storekeeper: counts twice, smiles once."""
    skin, hair, brow_width = "#E9B183", "#5B4A5E", 8

    def clothes(self, art):
        shoulders(art, CREAM, 88, self.skin)
        art.solid("M-58 74Q-44 66 -30 64L-6 128H-62Z", "#6E5A8A", 5).solid("M58 74Q44 66 30 64L6 128H62Z", "#6E5A8A", 5)
        art.solid("M-24 74L-8 84L-24 94ZM24 74L8 84L24 94Z", ROOF, 3).solid(ellipse(0, 84, 9), ROOF, 2)
        art.push("translate(-84 92) rotate(-10)").rope("M0 -26V0", WOOD, 5, 3).solid(rrect(-16, -2, 32, 34, 6), HONEY, 4).fill(rrect(-9, 6, 18, 18, 4), "#FFF3C4").pop()

    def head(self, art):
        face(art, self.skin, .98, 58, 12)
        art.solid("M-54 8Q-64 -60 -22 -64Q0 -76 24 -64Q64 -58 54 8Q46 -10 44 -26Q0 -42 -44 -26Q-46 -10 -54 8Z", self.hair, 5)
        art.solid("M-56 -22Q0 -48 56 -22L72 -2Q40 -18 0 -19Q-40 -18 -72 -2Z", MEADOW, 4).stroke("M-44 -22Q0 -38 44 -22", WHITE, 3.5, .6)
        art.push("translate(56 -26) rotate(24)").rope("M-10 0H34", HONEY, 7, 3.5).solid(poly([(34, -6), (48, 0), (34, 6)], 1), SAND, 0, line=3.5).pop()

    eye_y, brow_y = 10, -6

    def before(self, art, mood):
        art.stroke("M-24 33Q-10 25 0 30Q10 25 24 33", self.hair, 6)


@narrator
class Prospector(Narrator):
    """Digs for wonders and comes back with festivals."""
    skin, hair, mouth_y, brow_width = "#E2A67C", "#8F8797", 44, 10

    def clothes(self, art):
        shoulders(art, "#B8643C", 96, self.skin)
        art.solid("M-48 62Q0 96 48 62Q56 78 44 88L4 112L-44 88Q-56 78 -48 62Z", "#4FA3D1", 5)
        for x, y in ((-24, 84), (0, 94), (24, 84)):
            art.fill(ellipse(x, y, 4), WHITE)
        art.push("translate(-82 84) rotate(-24)").rope("M0 -24V48", WOOD, 8, 4).solid("M-42 -14Q0 -46 42 -14Q0 -30 -42 -14Z", "#A9B4C8", 4).pop()

    def head(self, art):
        face(art, self.skin, 1.06, 58, 13)
        art.solid(poly([(-53, -12, 4), (-66, 20), (-50, 44), (-56, 66), (-28, 70), (-14, 94), (4, 76), (24, 92), (34, 68), (58, 62), (50, 42), (66, 18), (53, -12, 4),
                        (42, 14), (22, 26), (-22, 26), (-42, 14)], 9), self.hair, 6)
        art.solid("M-60 -28Q-66 -98 0 -102Q66 -98 60 -28Q0 -50 -60 -28Z", HONEY, 7, "#D98F2E")
        art.stroke("M-20 -98Q-28 -70 -24 -44M20 -98Q28 -70 24 -44", "#D98F2E", 5)
        art.solid(blob([(-80, -28), (-40, -42), (0, -46), (40, -42), (80, -28), (40, -26), (0, -32), (-40, -26)]), HONEY, 4, "#D98F2E")
        art.glow(0, -68, 44, "#FFF6C0", .9).solid(ellipse(0, -68, 19), "#A9B4C8", 4).solid(ellipse(0, -68, 11), "#FFF9DC", 0, line=4)

    def before(self, art, mood):
        moustache(art, self.hair, mood, 32, .78)
        round_nose(art, mix(self.skin, ROOF, .3), 13, 17)


def ascended(person):
    """The same figure after he has risen above the clouds: robed in white, with wings and a halo."""
    class Ascended(type(person)):
        def behind(self, art):
            art.glow(0, -30, 118, "#FFF0B0", .95)
            for side in (-1, 1):
                art.push(f"scale({side} 1)")
                for i, (length, turn) in enumerate(((96, 0), (88, 22), (72, 44))):
                    art.push(f"translate(-50 84) rotate({turn - 34})").solid(f"M8 0Q-30 -20 -14 {-length}Q22 {-length * .6} 20 0Z", WHITE, 6, "#CFE0F4").pop()
                art.pop()
            super().behind(art)

        def clothes(self, art):
            shoulders(art, "#FFF8E8", 84, self.skin)
            art.solid("M-40 62Q0 104 40 62L48 78Q0 126 -48 78Z", HONEY, 4)
            art.solid(star(0, 100, 15, 7.5, r=2), "#FFE58A", 3)

        def head(self, art):
            super().head(art)
            art.stroke(ellipse(0, -108, 42, 10), INK, 15).stroke(ellipse(0, -108, 42, 10), HONEY, 7)
    return Ascended()


def bust(person):
    art = Art(240, 250, line=6)
    art.push("translate(120 122)")
    person.behind(art)
    person.clothes(art)
    person.head(art)
    return art.pop()


def closeup(paint):
    art = Art(140, 112, line=6)
    art.push("translate(70 34)")
    paint(art)
    return art.pop()


def blink(person):
    def paint(art):
        for x in (-person.spread, person.spread):
            y = person.eye_y
            art.fill(ellipse(x, y, 10.5, 12.5), person.skin).stroke(f"M{x - 10} {y}Q{x} {y + 7} {x + 10} {y}", INK, 5)
    return paint


if __name__ == "__main__":
    for name in ("Dorvan", "Quillet"):
        NARRATORS["ascension_" + name] = ascended(NARRATORS[name])
    for name, person in NARRATORS.items():
        bust(person).save("narrators", f"Narrator_{name}_Bust", SCALE)
        if name.startswith("ascension_"):
            continue  # the face hasn't changed
        closeup(blink(person)).save("narrators", f"Narrator_{name}_Blink", SCALE)
        for mood in MOODS:
            closeup(lambda art: person.features(art, mood)).save("narrators", f"Narrator_{name}_{mood}", SCALE)
