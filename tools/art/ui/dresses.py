#!/usr/bin/env python3
"""What players and guilds wear beside their names: plaques and name plates, richer with each tier."""
from artkit import *
from workers import bee

GOLD, SILVER, BRONZE = "#FFC94D", "#D5DEEC", "#D08A52"
METALS = {1: BRONZE, 2: SILVER, 3: GOLD}

PLAQUES = {}  # name: the disc's colour, and who paints what stands on it, around 0 0 and within 40


def plaque(name, colour):
    def register(paint):
        PLAQUES[name] = (colour, paint)
        return paint
    return register


# --- On plaques of players ---------------------------------------------------------------------------------------


def eyes(art, x, y, r=4.5):
    for side in (-1, 1):
        art.fill(ellipse(side * x, y, r), INK).fill(ellipse(side * x - 1.5, y - 1.7, r * .35), WHITE)


@plaque("Honeybee", "#A5D67B")
def honeybee(art):
    bee(art, 2, 6, 1.75)


@plaque("Clover", "#FFE3A0")
def clover(art):
    art.rope("M2 8Q6 28 18 38", "#5E9E42", 6, 4)
    for turn in (45, 135, 225, 315):
        art.push(f"translate(0 -2) rotate({turn})").solid(heart(0, -19, 15), "#6FBF4F", 4, line=4).stroke("M0 -6V-18", "#4E9438", 3).pop()


@plaque("Teapot", "#9ED8E0")
def teapot(art):
    art.rope("M-22 -8Q-44 -10 -38 12Q-32 24 -20 20", "#E07C50", 6, 4)
    art.solid("M20 8Q32 6 34 -16L44 -18Q42 22 20 26Z", "#E07C50", 3, line=4)
    art.solid(ellipse(0, 8, 28, 25), "#E88A5C", 6, line=5, detail=lambda: art.stroke("M-34 8H34", CREAM, 13).stroke(
        "M-30 8L-22 2L-14 14L-6 2L2 14L10 2L18 14L26 2", BLUE, 4))
    art.solid(rrect(-15, -22, 30, 10, 5), "#E07C50", 3, line=4).solid(ellipse(0, -28, 6), HONEY, 2, line=4)


@plaque("PaperCrane", "#8FB7E8")
def paper_crane(art):
    art.solid(poly([(8, 6), (42, -26), (20, 14)], 2), "#DDE4F2", 0, line=4)
    art.solid(poly([(-8, 6), (-38, -14), (-42, -2), (-34, -4), (-14, 16)], 2), "#FFFDF6", 0, line=4)
    art.solid(poly([(-18, 10), (22, 8), (4, 34)], 3), "#E6DFF0", 0, line=4)
    art.solid(poly([(-18, 12), (-4, -38), (20, 10)], 3), "#FFFDF6", 0, line=4, detail=lambda: art.fill("M-4 -38L20 10L2 14Z", "#DDD3E6"))
    art.fill("M-42 -2L-34 -4L-38 -12Z", ROOF)


@plaque("Moth", "#B79AE0")
def moth(art):
    art.glow(0, 0, 40, "#FFE9A0", .9)
    for side in (-1, 1):
        art.push(f"scale({side} 1)")
        art.solid(blob([(4, 6), (24, 8), (28, 24), (14, 32), (4, 18)]), "#F2B87A", 4, line=4)
        art.solid(blob([(4, -4), (20, -30), (42, -26), (36, 0), (12, 10)]), "#FFDCA0", 5, line=4.5).solid(ellipse(27, -15, 6), VIOLET, 2, line=3)
        art.stroke("M3 -16Q8 -30 16 -34", INK, 4).pop()
    art.solid(ellipse(0, 4, 7, 19), "#C98B5A", 3, line=4)


@plaque("Prism", "#FFC69E")
def prism(art):
    for y, colour in ((-10, "#FF8E72"), (0, HONEY), (10, GREEN), (20, BLUE)):
        art.stroke(f"M14 2L44 {y}", colour, 8)
    art.stroke("M-42 8L-10 2", WHITE, 7)
    art.solid(poly([(0, -34), (32, 28), (-32, 28)], 7), "#BFF0F2", 0, line=5.5, detail=lambda: (
        art.fill("M0 -40L40 30L6 30Z", "#86D3DE"), art.fill("M0 -40L6 30L-12 30Z", "#E6FBFC")))


@plaque("Pinwheel", "#8FD3F2")
def pinwheel(art):
    art.rope("M0 0V42", WOOD, 6, 4)
    for turn, colour in ((0, ROOF), (90, HONEY), (180, BLUE), (270, "#FFF6E3")):
        art.push(f"translate(0 -6) rotate({turn})").solid(poly([(0, 0, 2), (0, -34, 4), (28, -22, 12), (15, -6, 6)]), colour, 4, line=4.5).pop()
    art.solid(ellipse(0, -6, 6), HONEY, 2, line=4)


@plaque("Cuckoo", "#A9D8B0")
def cuckoo(art):
    art.solid(poly([(-22, 8), (-44, 26), (-36, 34), (-10, 26)], 4), "#5A7FAE", 3, line=4.5)
    art.solid(blob([(-26, 14), (-8, -12), (6, -34), (26, -30), (30, -10), (24, 16), (2, 32), (-18, 28)]), "#7FA6D0", 6, line=5)
    art.fill(blob([(8, 2), (26, -8), (22, 14), (2, 28), (-8, 20)]), CREAM).stroke("M8 10L18 8M4 18L14 17", "#7FA6D0", 3.5)
    art.solid(blob([(-26, 16), (-8, -4), (8, 4), (-2, 20)]), "#5A7FAE", 3, line=4)
    art.solid(poly([(28, -26), (44, -19), (28, -13)], 3), HONEY, 2, line=4).fill(ellipse(18, -21, 4.5), INK).fill(ellipse(16.6, -22.6, 1.6), WHITE)


@plaque("Melody", "#FFB7CB")
def melody(art):
    art.rope("M-16 22V-24L24 -32V14", VIOLET, 7, 4.5).stroke("M-16 -14L24 -22", INK, 14).stroke("M-16 -14L24 -22", VIOLET, 6)
    for x, y in ((-24, 23), (16, 15)):
        art.push(f"translate({x} {y}) rotate(-20)").solid(ellipse(0, 0, 12, 9), VIOLET, 3, line=4.5).pop()


@plaque("Comet", "#5E6FB8")
def comet(art):
    for d, colour in (("M-40 -30Q-8 -30 14 2L2 14Q-28 -6 -40 -30Z", "#FF9F5E"), ("M-30 -16Q-6 -16 12 6L4 12Q-16 0 -30 -16Z", "#FFE08A")):
        art.solid(d, colour, 0, line=4)
    art.solid(star(14, 12, 25, 12.5, 5, 5, 12), "#FFF0B0", 5, "#FFC145", line=5)
    for x, y, r in ((-28, 22, 9), (24, -26, 8), (-8, 34, 5)):
        art.fill(sparkle(x, y, r), WHITE)


@plaque("MountainGoat", "#F2B98A")
def mountain_goat(art):
    for side in (-1, 1):
        art.push(f"scale({side} 1)").rope("M9 -22Q16 -44 36 -34Q42 -26 36 -18", "#B98D62", 8, 4).solid(
            poly([(16, -10), (38, -6), (20, 2)], 5), "#E8DCD0", 2, line=4).pop()
    art.solid("M-8 24Q-6 40 0 44Q6 40 8 24Z", "#E8DCD0", 2, line=4)
    art.solid(blob([(-18, -22), (0, -28), (18, -22), (19, -2), (12, 22), (0, 30), (-12, 22), (-19, -2)]), "#FFFDF6", 6, "#D9CFDF", line=5)
    eyes(art, 10, -5)
    art.solid("M-6 14H6L0 20Z", "#E58FA0", 0, line=3)


@plaque("Anchor", "#8FD3F2")
def anchor(art):
    art.rope("M-32 8Q-28 32 0 34Q28 32 32 8", SILVER, 8, 4.5).rope("M0 -20V32M-16 -10H16", SILVER, 8, 4.5)
    art.solid(ellipse(0, -28, 9), SILVER, 2, line=4.5).fill(ellipse(0, -28, 3.6), INK)
    art.stroke("M-18 18Q0 2 2 -8Q4 -22 18 -30", INK, 11).stroke("M-18 18Q0 2 2 -8Q4 -22 18 -30", HONEY, 4.5)


@plaque("Quill", "#F6D9A8")
def quill(art):
    art.push("rotate(34)")
    art.solid(blob([(0, -44), (14, -28), (13, 4), (3, 24), (-12, 8), (-15, -20)]), "#6DB7E0", 6, line=5).stroke("M0 -30V42", INK, 5).pop()
    art.stroke("M-24 36Q-8 28 4 36T30 34", INK, 5)


@plaque("Summit", "#9FD6EE")
def summit(art):
    art.push("translate(-42 -44) scale(.84)")
    peak(art, 50, 26, 92, 66)
    art.pop().rope("M0 -24V-42", WOOD, 3, 3).solid(poly([(2, -42), (22, -36), (2, -29)], 2), ROOF, 0, line=4)


@plaque("Owl", "#C7E0A0")
def owl(art):
    art.solid(poly([(-26, -34, 4), (-8, -26, 8), (8, -26, 8), (26, -34, 4), (28, 0, 16), (20, 34, 14), (-20, 34, 14), (-28, 0, 16)]), "#A9713F", 6, line=5)
    art.solid(ellipse(0, 18, 15, 17), "#FFE3B8", 0, line=0).stroke("M-8 12L-4 16L0 12L4 16L8 12M-8 22L-4 26L0 22L4 26L8 22", "#A9713F", 3)
    for side in (-1, 1):
        art.solid(ellipse(side * 12, -10, 12), CREAM, 0, line=4.5).fill(ellipse(side * 10, -9, 5.6), INK).fill(ellipse(side * 10 - 2, -11, 2), WHITE)
    art.solid("M-5 -3H5L0 7Z", HONEY, 0, line=3.5)


@plaque("Pansy", "#D6C4F2")
def pansy(art):
    for x, y, colour in ((-15, -18, VIOLET), (15, -18, VIOLET), (-21, 8, "#F7C948"), (21, 8, "#F7C948"), (0, 20, "#FFE08A")):
        art.solid(ellipse(x, y, 18), colour, 4, line=4.5)
    art.stroke("M-7 2L-18 6M7 2L18 6M0 9V21", "#6B3F7A", 4).solid(ellipse(0, 0, 6), ROOF, 2, line=3.5)


@plaque("Cogwheel", "#B9D3C4")
def cogwheel(art):
    art.solid(gear(-8, -8, 30, 22, 9, 4), HONEY, 5, line=5).solid(ellipse(-8, -8, 10), "#B9D3C4", 0, line=4.5)
    art.solid(gear(21, 21, 20, 14, 8, 3), SILVER, 4, line=4.5).solid(ellipse(21, 21, 6), "#B9D3C4", 0, line=4)


@plaque("Sunstone", "#7FC4E8")
def sunstone(art):
    art.solid(star(0, 0, 42, 29, 12, 4), HONEY, 5, "#F39A3B", line=5)
    art.solid(poly([(0, -24), (21, -11), (21, 12), (0, 25), (-21, 12), (-21, -11)], 4), "#FFF0B0", 0, line=4.5, detail=lambda: (
        art.fill("M0 0L30 -14V34H0Z", "#FFC86B"), art.fill("M0 0V30H-30V-11Z", "#FFDF8C"))).stroke("M-13 -8L-2 -15", WHITE, 5)


@plaque("Compass", "#F0C9A0")
def compass(art):
    art.solid(ellipse(0, 2, 35), HONEY, 5, line=5).solid(ellipse(0, 2, 26), "#FFFDF6", 4, "#D9E2EE", line=4.5)
    art.push("translate(0 2) rotate(32)").solid("M-8 0L0 -22L8 0Z", ROOF, 0, line=3.5).solid("M-8 0L0 22L8 0Z", BLUE, 0, line=3.5).pop()
    art.solid(rrect(-6, -42, 12, 10, 4), HONEY, 2, line=4).fill(ellipse(0, 2, 3), INK)


@plaque("Laurel", "#F5A08C")
def laurel(art):
    for side in (-1, 1):
        art.push(f"scale({side} 1)").stroke("M4 36Q38 24 32 -24", INK, 5)
        for x, y, turn in ((14, 34, 70), (28, 22, 40), (34, 4, 15), (33, -14, -5), (27, -30, -25)):
            art.push(f"translate({x} {y}) rotate({turn})").solid("M0 6Q-11 -4 0 -18Q11 -4 0 6Z", "#7CC158", 3, line=3.8).pop()
        art.pop()
    art.solid(star(0, -1, 21, 10, 5, 4), HONEY, 4, line=4.5)


@plaque("Husky", "#BFE7F5")
def husky(art):
    for side in (-1, 1):
        art.solid(poly([(side * 9, -22), (side * 28, -42), (side * 31, -8)], 4), "#6E7C99", 3, line=4.5)
        art.fill(poly([(side * 17, -22), (side * 26, -33), (side * 27, -14)], 3), "#F2B5BE")
    art.solid(blob([(-31, -4), (-20, -26), (0, -30), (20, -26), (31, -4), (22, 20), (0, 34), (-22, 20)]), "#7F8DAB", 5, line=5, detail=lambda: (
        art.fill(blob([(-34, 6), (-18, -16), (0, 2), (18, -16), (34, 6), (20, 34), (-20, 34)]), WHITE)))
    eyes(art, 12, -4, 4.8)
    art.solid(ellipse(0, 11, 6.5, 5), INK, 0, line=0).stroke("M0 15Q-5 23 -11 19M0 15Q5 23 11 19", INK, 3.6).solid("M-4 22H4V27a4 4 0 0 1 -8 0Z", "#F28FA0", 0, line=3)


@plaque("Snowflake", "#6FB6E0")
def snowflake(art):
    arms = "M0 0V-38M-9 -32L0 -23L9 -32M-8 -18L0 -10L8 -18"
    for colour, width in ((INK, 14), (WHITE, 6)):
        for turn in range(0, 360, 60):
            art.push(f"rotate({turn})").stroke(arms, colour, width).pop()
    art.solid(poly([(0, -10), (9, -5), (9, 5), (0, 10), (-9, 5), (-9, -5)], 2), "#9FE3F5", 2, line=3.5)


@plaque("Lotus", "#8FD0B8")
def lotus(art):
    art.solid(ellipse(0, 26, 40, 12), "#4E9B6E", 4, line=4.5)
    for turn, colour in ((-68, "#F2739A"), (68, "#F2739A"), (-38, "#F791B2"), (38, "#F791B2"), (0, "#FFB8CF")):
        art.push(f"translate(0 24) rotate({turn})").solid("M0 0Q-19 -22 0 -52Q19 -22 0 0Z", colour, 4, line=4.5).pop()
    art.fill(ellipse(0, 10, 6, 4), HONEY)


@plaque("Firefly", "#3E4A80")
def firefly(art):
    art.glow(0, 8, 44, "#FFF27A", .95)
    art.rope("M-16 -32Q0 -48 16 -32", WOOD, 4, 3.5).solid(rrect(-17, -36, 34, 10, 4), ROOF, 3, line=4.5)
    art.solid(rrect(-22, -27, 44, 60, 14), "#C7EFE6", 4, "#8FCFC8", line=5)
    for x, y, turn in ((-6, -6, -20), (8, 14, 25)):
        art.push(f"translate({x} {y}) rotate({turn})").fill(ellipse(0, 0, 17), "#FFF6A0", .8).solid(ellipse(0, 5, 6, 8), "#FFE14D", 0, line=3).fill(
            ellipse(-6, -4, 6, 3.4), WHITE).fill(ellipse(6, -4, 6, 3.4), WHITE).solid(ellipse(0, -4, 4.5), "#6B4A3A", 0, line=2.5).pop()
    art.stroke("M-15 -16V6", WHITE, 4.5, .8)


@plaque("FinishTop5Frostmere", "#A9DDF2")
def ice_crown(art):
    art.solid(poly([(-36, -18, 3), (-19, 0, 3), (-15, -32, 3), (0, -8, 3), (15, -32, 3), (19, 0, 3), (36, -18, 3), (28, 28, 6), (-28, 28, 6)]), "#DDF6FF", 6, "#7FC0E4", line=5)
    art.stroke("M-25 17H25", "#7FC0E4", 5)
    for x, y in ((-15, -30), (15, -30), (-36, -17), (36, -17)):
        art.solid(ellipse(x, y, 5.5), WHITE, 1.5, "#A9D4EE", line=3.5)
    art.solid(diamond(0, 6, 9), "#58B1E0", 3, line=4)


@plaque("FinishTop5Reedwater", "#5FAFA6")
def golden_carp(art):
    art.solid(blob([(12, 24), (34, 16), (44, 36), (28, 34), (20, 44)]), "#FFD45C", 4, "#EFA23A", line=4.5)
    art.solid(blob([(-4, -40), (16, -34), (26, -12), (20, 14), (14, 28), (0, 18), (-18, -6), (-20, -28)]), HONEY, 6, "#EC8E35", line=5, detail=lambda: (
        art.fill(ellipse(4, -8, 12, 9), ROOF), art.stroke("M-2 8Q8 4 14 10M4 16Q10 13 15 18", "#D9822B", 3.5)))
    art.solid("M-16 -4Q-34 2 -34 18Q-18 18 -9 8Z", "#FFD45C", 3, line=4).solid("M22 -8Q38 -8 40 6Q28 10 21 4Z", "#FFD45C", 3, line=4)
    art.fill(ellipse(-9, -27, 4), INK).fill(ellipse(8, -29, 4), INK)
    art.fill(sparkle(-28, -30, 9), WHITE).fill(sparkle(32, -30, 7), WHITE)


# --- Plaques ------------------------------------------------------------------------------------------------------


def sprig(art, side, colour):
    """Leaves that climb one side of the plaque."""
    art.push(f"translate(80 80) scale({side} 1)")
    for angle in (6, 28, 50, 72, 94):
        art.push(f"rotate({-angle}) translate(0 64) rotate(108)").solid("M0 4Q-12 -10 2 -26Q14 -10 0 4Z", colour, 3, line=4).pop()
    art.pop()


def jewel(art, x, y, r, colour):
    art.solid(ellipse(x, y, r), colour, 2.5, line=4).fill(ellipse(x - r * .3, y - r * .35, r * .28), WHITE)


def rays(art, colour):
    for turn in range(0, 360, 30):
        art.push(f"translate(80 82) rotate({turn})").fill("M0 0L-8 -70H8Z", WHITE, .28).pop()


def paint_plaque(colour, paint, tier):
    """Wood in a bronze ring; leaves around silver; a golden sun with jewels."""
    art = Art(160, 160, line=6)
    metal = METALS[tier]
    if tier == 1:
        art.solid(ellipse(80, 82, 66), WOOD, 7).stroke(ellipse(80, 82, 57), light(metal, .35), 5)
    elif tier == 2:
        for side in (-1, 1):
            sprig(art, side, "#7CC158")
        art.solid(star(80, 78, 64, 58, 12, 8), metal, 7).stroke(ellipse(80, 78, 52), WHITE, 4, .8)
    else:
        art.solid(star(80, 82, 75, 62, 16, 4), "#F39A3B", 5)
        art.solid(ellipse(80, 82, 64), metal, 8, line=5)
    middle = 82 if tier != 2 else 78
    inner = (51, 48, 52)[tier - 1]
    disc = ellipse(80, middle, inner)
    art.solid(disc, colour, 0, line=5, detail=lambda: (
        art.fill(disc, shadow(colour, .2)), art.fill(disc, light(colour, .12 * (tier - 1)), extra=' transform="translate(3 6)"'),
        rays(art, colour) if tier == 3 else None, art.fill(ellipse(58, 52, 44, 28), WHITE, .22)))
    art.push(f"translate(80 {middle}) scale({(1, 1, 1.1)[tier - 1]})")
    paint(art)
    art.pop()
    if tier == 3:
        for angle, gem in ((-135, RED), (-45, RED), (45, "#58B1E0"), (135, "#58B1E0")):
            jewel(art, 80 + 60 * math.cos(math.radians(angle)), 82 + 60 * math.sin(math.radians(angle)), 8, gem)
        crown(art, 80, 21, 1)
        for x, y, r in ((20, 34, 13), (143, 50, 10), (138, 136, 12)):
            art.fill(sparkle(x, y, r + 4), "#FFF6C8", .5).fill(sparkle(x, y, r), WHITE)
    return art


def crown(art, x, y, s):
    art.push(f"translate({x} {y}) scale({s})")
    art.solid(poly([(-22, -12, 3), (-11, -2, 3), (0, -17, 3), (11, -2, 3), (22, -12, 3), (18, 13, 4), (-18, 13, 4)]), "#FFD45C", 4, "#EFA23A", line=4.5)
    jewel(art, 0, 5, 4.5, RED)
    art.pop()


# --- Name plates --------------------------------------------------------------------------------------------------


def hexagon(x, y, s):
    return poly([(x + s * math.cos(math.radians(a)), y + s * math.sin(math.radians(a))) for a in range(30, 390, 60)], s * .2)


def leaf(x, y, s):
    return f"M{num(x - s)} {num(y + s)}Q{num(x - s)} {num(y - s)} {num(x + s)} {num(y - s)}Q{num(x + s)} {num(y + s)} {num(x - s)} {num(y + s)}Z"


def diamond(x, y, s):
    return poly([(x, y - s), (x + s, y), (x, y + s), (x - s, y)], s * .2)


def sheet(x, y, s):
    return poly([(x - s * .8, y - s), (x + s * .3, y - s), (x + s * .8, y - s * .4), (x + s * .8, y + s), (x - s * .8, y + s)], s * .12)


def flame(x, y, s):
    return f"M{num(x)} {num(y - s * 1.2)}Q{num(x + s * 1.5)} {num(y + s)} {num(x)} {num(y + s)}Q{num(x - s * 1.5)} {num(y + s)} {num(x)} {num(y - s * 1.2)}Z"


def shard(x, y, s):
    return poly([(x - s, y + s * .8), (x - s * .2, y - s), (x + s, y + s * .4)], s * .15)


def bow(x, y, s):
    return poly([(x - s * 1.1, y - s * .7), (x, y), (x + s * 1.1, y - s * .7), (x + s * 1.1, y + s * .7), (x, y), (x - s * 1.1, y + s * .7)], s * .12)


def wheel(x, y, s):
    return gear(x, y, s, s * .72, 8, s * .12) + ellipse(x, y, s * .3)


def note(x, y, s):
    return ellipse(x - s * .3, y + s * .6, s * .5, s * .4) + rrect(x, y - s, s * .25, s * 1.6, s * .1) + rrect(x, y - s, s * .8, s * .4, s * .15)


def little_star(x, y, s):
    return star(x, y, s, s * .48, 5, s * .15)


def link(x, y, s):
    return rrect(x - s, y - s * .62, s * 2, s * 1.24, s * .62) + rrect(x - s * .55, y - s * .22, s * 1.1, s * .44, s * .22)


def little_cloud(x, y, s):
    return (f"M{num(x - s)} {num(y + s * .6)}a{num(s * .5)} {num(s * .5)} 0 0 1 {num(s * .1)} {num(-s * .95)}a{num(s * .62)} {num(s * .62)} 0 0 1 {num(s * 1.2)} {num(-s * .1)}"
            f"a{num(s * .52)} {num(s * .52)} 0 0 1 {num(s * .5)} {num(s * 1.05)}Z")


def tick(x, y, s):
    return poly([(x - s, y), (x - s * .6, y - s * .4), (x - s * .2, y), (x + s * .7, y - s * .9), (x + s * 1.1, y - s * .5), (x - s * .2, y + s * .8)], s * .12)


def mountain(x, y, s):
    return poly([(x - s * 1.2, y + s * .8), (x - s * .3, y - s), (x + s * .2, y - s * .1), (x + s * .5, y - s * .5), (x + s * 1.2, y + s * .8)], s * .15)


def book(x, y, s):
    return poly([(x, y - s * .5), (x + s * 1.1, y - s * .8), (x + s * 1.1, y + s * .5), (x, y + s * .8), (x - s * 1.1, y + s * .5), (x - s * 1.1, y - s * .8)], s * .12)


def stitch(x, y, s):
    return rrect(x - s, y - s * .22, s * 2, s * .44, s * .2) + rrect(x - s * .22, y - s, s * .44, s * 2, s * .2)


def rivet(x, y, s):
    return ellipse(x, y, s * .8) + ellipse(x, y, s * .35)


def sun(x, y, s):
    return star(x, y, s * 1.1, s * .72, 10, s * .08)


def buckle(x, y, s):
    return rrect(x - s * .9, y - s * .9, s * 1.8, s * 1.8, s * .4) + rrect(x - s * .4, y - s * .4, s * .8, s * .8, s * .15)


def ribbon(x, y, s):
    return heart(x, y, s * .8)


def crystal(x, y, s):
    return star(x, y, s * 1.15, s * .35, 6, s * .05)


def wave(x, y, s):
    return (f"M{num(x - s * 1.3)} {num(y + s * .5)}Q{num(x - s * .6)} {num(y - s * 1.2)} {num(x)} {num(y)}T{num(x + s * 1.3)} {num(y - s * .5)}"
            f"Q{num(x + s * .6)} {num(y + s * 1.3)} {num(x)} {num(y + s * .6)}T{num(x - s * 1.3)} {num(y + s * .5)}Z")


def scale(x, y, s):
    return f"M{num(x - s)} {num(y - s * .7)}H{num(x + s)}V{num(y - s * .1)}A{num(s)} {num(s)} 0 0 1 {num(x - s)} {num(y - s * .1)}Z"


def paper_lantern(x, y, s):
    return ellipse(x, y, s * .95, s * .75) + rrect(x - s * .35, y - s * 1.1, s * .7, s * .3, s * .1) + rrect(x - s * .35, y + s * .8, s * .7, s * .3, s * .1)


def shield(x, y, s):
    return f"M{num(x)} {num(y - s)}Q{num(x + s * .5)} {num(y - s * .7)} {num(x + s)} {num(y - s * .75)}Q{num(x + s)} {num(y + s * .5)} {num(x)} {num(y + s)}Q{num(x - s)} {num(y + s * .5)} {num(x - s)} {num(y - s * .75)}Q{num(x - s * .5)} {num(y - s * .7)} {num(x)} {num(y - s)}Z"


PLATES = {  # name: the board's colour, the colour of what is on it, and its shape
    "Honeycomb": ("#FFD98A", "#F0A53A", hexagon), "HerbGarland": ("#D8EBB0", "#8CBF5C", leaf), "BlueTiles": ("#CFE6F2", "#6AA9D6", diamond),
    "LetterPaper": ("#F7EBD3", "#CDB48C", sheet), "Candlelight": ("#FFE2B0", "#F79A4D", flame), "StainedGlass": ("#D3F0EA", "#5FBFB6", shard),
    "KiteTail": ("#CDE9F8", "#EE7C5E", bow), "Clockwork": ("#E6D6BC", "#B98A55", wheel), "SheetMusic": ("#FBDDE6", "#D9779A", note),
    "StarrySky": ("#CFD3F2", "#7C85CC", little_star), "RopeBridge": ("#EBD5B2", "#B9854F", link), "SeaOfClouds": ("#BFE0F2", "#FFFFFF", little_cloud),
    "Noticeboard": ("#E9D0A4", "#6FAE62", tick), "Ridgeline": ("#D2E4EE", "#8A97BF", mountain), "Chalkboard": ("#CDE0C8", "#6F9C78", book),
    "Patchwork": ("#F3D6C4", "#D98574", stitch), "Copperwork": ("#F2CDB0", "#C9794A", rivet), "Sunrise": ("#FFE0A8", "#FF9A55", sun),
    "TravelTrunk": ("#E4C9A6", "#9C6B45", buckle), "Valentine": ("#FAD3D3", "#E0717A", ribbon),
    "FrozenLake": ("#D8F0F8", "#7EC0E0", crystal), "NorthernLights": ("#CFF0DC", "#6CC7A8", wave),
    "KoiPond": ("#FFDCC4", "#F08A5C", scale), "LanternRow": ("#FBD9B8", "#E0604F", paper_lantern),
}

PLATE_W, PLATE_H, PLATE_END = 272, 104, 130


def ends(art, colour, shape, tier):
    """The pattern, thinner towards the middle, where the name stands."""
    size = (9, 10.5, 12)[tier - 1]
    step = size * 2.5
    for end in (0, 1):
        for row in range(5):
            for column in range(6):
                x = 18 + column * step + (row % 2) * step / 2
                if x > PLATE_END - size:
                    continue
                opacity = (.5, .62, .75)[tier - 1] * (1 - x / PLATE_END) ** .8
                art.fill(shape(PLATE_W - x if end else x, 12 + row * step * .82, size), colour, round(opacity, 2), ' fill-rule="evenodd"')


def corner(art, shape, colour, tier):
    """What holds the board at its corners: studs of bronze, silver fittings, gold with a jewel."""
    for sx, sy in ((1, 1), (-1, 1), (1, -1), (-1, -1)):
        x, y = (0 if sx > 0 else PLATE_W), (0 if sy > 0 else PLATE_H - 5)
        art.push(f"translate({x} {y}) scale({sx} {sy})")
        if tier == 2:
            art.solid("M4 30V20Q4 4 20 4H32Q26 20 4 30Z", SILVER, 2, line=4)
        else:
            art.solid("M3 38Q3 3 38 3L46 3Q40 14 28 14Q30 28 14 28Q14 38 3 44Z", GOLD, 3, "#E8963A", line=4)
            art.solid(ellipse(15, 15, 6), colour, 1.5, line=3.5).fill(ellipse(13, 13, 1.8), WHITE)
        art.pop()


def paint_plate(board, colour, shape, tier):
    art = Art(PLATE_W, PLATE_H, border=(PLATE_END, 48, PLATE_END, 48))
    body = rrect(4, 4, PLATE_W - 8, PLATE_H - 10, 22)
    metal = METALS[tier]

    def detail():
        if tier > 1:
            art.fill(body, art.gradient((0, light(board, .5)), (1, board)))
        ends(art, colour, shape, tier)
        art.fill(f"M0 {PLATE_H - 15}H{PLATE_W}V{PLATE_H}H0Z", shadow(board, .28))
        art.stroke(rrect(10, 10, PLATE_W - 20, PLATE_H * 2, 17), WHITE, 4, .65)
        if tier > 1:
            art.stroke(body, INK, (0, 0, 19, 25)[tier]).stroke(body, metal, (0, 0, 11, 17)[tier])
            art.stroke(rrect(7, 7, PLATE_W - 14, PLATE_H, 20), WHITE, 2.5, .7)
    art.solid(body, board, 0, line=5, detail=detail)
    if tier == 1:
        for x in (20, PLATE_W - 20):
            for y in (19, PLATE_H - 27):
                art.solid(ellipse(x, y, 5), BRONZE, 1.5, line=3)
    else:
        corner(art, shape, colour, tier)
    if tier == 3:
        for x, y, r in ((62, 13, 9), (PLATE_W - 74, 84, 8)):
            art.fill(sparkle(x, y, r), WHITE)
    return art


# --- Guilds: shields and banners ------------------------------------------------------------------------------------

GUILD_PLAQUES = {"Oak": ("#A5D67B", "Clover"), "Hive": ("#FFD36B", "Honeybee"), "Watch": ("#8F9BE0", "Owl"), "Crew": ("#7FC4E8", "Anchor"),
                 "Peak": ("#F5A08C", "Summit"), "Band": ("#D6A4E8", "Melody")}
GUILD_PLATES = {"OakBanner": ("#D9EBB8", "#7FB457", leaf), "HiveBanner": ("#FFE0A0", "#F0A53A", hexagon), "WatchBanner": ("#D5D8F4", "#7C85CC", little_star),
                "CrewBanner": ("#C8E6F5", "#5FA8D3", link), "PeakBanner": ("#FAD5C8", "#DE7B62", mountain), "BandBanner": ("#ECD6F5", "#A673C4", note)}


def paint_shield(colour, paint, tier):
    """A guild's plaque: a shield on crossed staves, with a banderole, and at last a crown."""
    art = Art(160, 160, line=6)
    if tier > 1:
        art.rope("M22 18L138 148M138 18L22 148", WOOD, 9, 5)
        for x in (22, 138):
            art.solid(ellipse(x, 18, 10), METALS[tier], 3, line=5)
    if tier == 3:
        for side in (-1, 1):
            art.push(f"translate(80 0) scale({side * .95} 1)").solid("M46 46Q84 30 76 62Q84 92 70 104Q74 78 46 84Z", ROOF, 5, line=5).pop()
    art.solid(shield(80, 82, 66), METALS[tier], 8)
    face = shield(80, 81, 52)
    art.solid(face, colour, 0, line=5, detail=lambda: (
        art.fill(face, shadow(colour, .2)), art.fill(face, colour, extra=' transform="translate(3 6)"'),
        rays(art, colour) if tier == 3 else None, art.fill("M20 20H80V150H20Z", WHITE, .18)))
    art.push("translate(80 76) scale(.88)")
    paint(art)
    art.pop()
    if tier == 3:
        crown(art, 80, 24, 1.2)
    return art


def wardrobe():
    """A way to the dresses."""
    art = Art(128, 128)
    art.solid(rrect(18, 12, 92, 100, 10), WOOD, 7, line=6).solid(rrect(30, 24, 68, 76, 5), "#6B4330", 0, line=4)
    art.stroke("M32 36H96", "#E8C48A", 5)
    for x, colour in ((44, ROOF), (64, HONEY), (84, BLUE)):
        art.stroke(f"M{x} 35V44", "#E8C48A", 4).solid(poly([(x - 7, 44, 3), (x + 7, 44, 3), (x + 10, 88, 4), (x - 10, 88, 4)]), colour, 4, line=4)
    for x, side in ((18, -1), (110, 1)):
        art.solid(poly([(x, 14, 3), (x + side * 12, 8, 3), (x + side * 12, 120, 3), (x, 110, 3)]), "#E0A763", 4, line=5)
    return art.solid(rrect(26, 108, 14, 12, 3), "#8A5A36", 0, line=4.5).solid(rrect(88, 108, 14, 12, 3), "#8A5A36", 0, line=4.5)


if __name__ == "__main__":
    wardrobe().save("icons", "ButtonIcon_Wardrobe")
    for tier in METALS:
        for name, (colour, paint) in PLAQUES.items():
            paint_plaque(colour, paint, tier).save("cosmetics", f"Cosmetic_Plaque_{name}_Tier{tier}")
        for name, look in (PLATES | GUILD_PLATES).items():
            paint_plate(*look, tier).save("cosmetics", f"Cosmetic_NamePlate_{name}_Tier{tier}")
        for name, (colour, motif) in GUILD_PLAQUES.items():
            paint_shield(colour, PLAQUES[motif][1], tier).save("cosmetics", f"Cosmetic_Plaque_{name}_Tier{tier}")
