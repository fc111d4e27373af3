#!/usr/bin/env python3
"""Icons: resources, button symbols, figures of the board, setting switches and particles."""
from artkit import *

RESOURCE_SCALE = 1.25
ICONS = {}


def icon(name, scale=1):
    """Registers a painter for a 128 x 128 picture."""
    def register(paint):
        ICONS[name] = (paint, scale)
        return paint
    return register


def resource(name):
    return icon("ResourceIcon_" + name, RESOURCE_SCALE)


def button(name):
    return icon("ButtonIcon_" + name)


def glint(art, d, width=5, opacity=0.9):
    art.stroke(d, WHITE, width, opacity)


# --- Resources --------------------------------------------------------------------------------------------------

@resource("Points")
def points(art):
    art.solid(ellipse(64, 64, 57), "#FFB52E", 8, "#D9822B", line=6)
    face = ellipse(64, 64, 41)
    art.push(clip=face).fill(face, "#E08A2C").fill(ellipse(66, 67, 41), "#FFD35C")
    art.fill("M14 108L54 44Q60 36 66 44L114 108Z", "#C9702A")
    art.fill("M14 108L54 44Q60 36 63 41L66 108Z", "#E89535")
    art.fill("M44 60L54 44Q60 36 66 44L77 60L69 57L61 66L53 57Z", "#FFFBE8")
    art.fill(ellipse(36, 96, 20, 14), "#FFF0C0").fill(ellipse(66, 101, 24, 14), "#FFF0C0").fill(ellipse(96, 97, 20, 14), "#FFF0C0")
    art.pop().stroke(face, "#B8661F", 4)
    glint(art, "M19 50Q25 29 43 19", 7)
    glint(art, "M53 15.5H54", 7)


@resource("Premium")
def premium(art):
    gem = poly([(64, 4, 8), (106, 34, 7), (100, 88, 8), (64, 124, 9), (28, 88, 8), (22, 34, 7)])

    def facets():
        art.fill("M0 0H128V128H0Z", "#9A6FD6").fill("M22 34L64 4V46Z", "#D9BDFF").fill("M64 4L106 34L64 46Z", "#BC95F2")
        art.fill("M22 34L64 46L52 84L28 88Z", "#B48AEE").fill("M106 34L64 46L78 84L100 88Z", "#7B52B8")
        art.fill("M64 46L78 84L52 84Z", "#E8D6FF").fill("M52 84H78L64 124Z", "#8A5FC8").fill("M28 88L52 84L64 124Z", "#A27ADF")
        art.fill("M100 88L78 84L64 124Z", "#66409F")
        art.stroke("M22 34L64 46L106 34M64 4V46L52 84L28 88M64 46L78 84L100 88M52 84L64 124L78 84Z", "#EBDCFF", 2.2, 0.55)
    art.solid(gem, VIOLET, 0, line=6, detail=facets)
    for x, y, r in ((103, 27, 21), (24, 106, 14)):
        art.stroke(sparkle(x, y, r), INK, 6).fill(sparkle(x, y, r), WHITE)
    glint(art, "M33 42L35 66", 5)


def villager(art, x, y, skin, hat, band, hair):
    """Head and shoulders of a helper with a felt hat; the feet of the bust are at y + 60."""
    art.push(f"translate({x} {y})")
    art.solid("M-34 64Q-34 30 0 28Q34 30 34 64Z", "#4FA3D1", 5)
    art.fill("M-12 30Q0 46 12 30L9 28H-9Z", CREAM)
    art.solid(ellipse(0, 6, 26, 25), hair, 0)
    art.solid(blob([(-23, 4), (-18, -10), (0, -14), (18, -10), (23, 4), (15, 24), (0, 30), (-15, 24)]), skin, 4)
    art.fill(ellipse(-9, 7, 3.4, 4.4), INK).fill(ellipse(9, 7, 3.4, 4.4), INK)
    art.fill(ellipse(-15, 15, 5, 3.4), ROOF, .5).fill(ellipse(15, 15, 5, 3.4), ROOF, .5)
    art.stroke("M-7 17Q0 24 7 17", INK, 3.4)
    art.solid(blob([(-38, -6), (-20, -16), (0, -18), (20, -16), (38, -6), (20, -3), (0, -5), (-20, -3)]), hat, 3)
    art.solid(f"M-22 -10Q-24 -42 -4 -40Q0 -36 6 -40Q24 -42 22 -10Q0 -18 -22 -10Z", hat, 5)
    art.stroke("M-20 -14Q0 -21 20 -14", band, 6)
    art.solid("M17 -18Q16 -40 34 -48Q36 -30 21 -16Z", WHITE, 2, "#D7D0EA", line=4)
    art.pop()


@button("Workers")
def workers(art):
    art.push("translate(88 58) scale(.8)")
    art.solid("M-34 64Q-34 30 0 28Q34 30 34 64Z", "#F2A03D", 5)
    art.solid(blob([(-23, 4), (-18, -14), (0, -22), (18, -14), (23, 4), (15, 24), (0, 30), (-15, 24)]), "#B97852", 4)
    art.solid("M-25 2Q-28 -30 0 -31Q30 -30 25 2Q18 -12 8 -14Q-12 -10 -25 2Z", "#4A3140", 3)
    art.solid(ellipse(3, -35, 11), "#4A3140", 3)
    art.fill(ellipse(11, 7, 3.4, 4.4), INK).stroke("M2 17Q9 23 14 16", INK, 3.4)
    art.pop()
    villager(art, 50, 56, "#FFD0A6", GREEN, HONEY, "#A65B32")


@button("NewWorker")
def new_worker(art):
    art.solid(star(64, 60, 58, 42, count=12, r=5), HONEY, 6, "#F2A03D", line=5)
    art.push("translate(64 64) scale(.86)")
    art.rope("M30 50Q50 36 46 8", "#4FA3D1", 15, 5).solid(ellipse(47, 0, 10), "#F5B98A", 2, line=5).pop()
    art.push("translate(60 60) scale(.9)")
    villager(art, 0, 0, "#F5B98A", ROOF, HONEY, "#6B4226")
    art.pop()


def tea_leaf(art, x, y, length, turn, colour=GREEN):
    """A leaf that grows from (x, y); upwards without a turn."""
    art.push(f"translate({x} {y}) rotate({turn})")
    w = length * .42
    art.solid(f"M0 0C{num(-w)} {num(-length * .2)} {num(-w)} {num(-length * .72)} 0 {num(-length)}"
              f"C{num(w)} {num(-length * .72)} {num(w)} {num(-length * .2)} 0 0Z", colour, 6, line=6)
    art.stroke(f"M0 {num(-length * .1)}V{num(-length * .74)}M0 {num(-length * .34)}L{num(w * .4)} {num(-length * .5)}"
               f"M0 {num(-length * .34)}L{num(-w * .4)} {num(-length * .5)}", shadow(colour, .3), 4)
    art.pop()


@resource("Workers")
def tea(art):
    art.rope("M64 82Q66 104 58 122", "#8AB65A", 6, 4.5)
    tea_leaf(art, 62, 90, 66, -56, "#4FAE63")
    tea_leaf(art, 66, 90, 66, 56, "#4FAE63")
    tea_leaf(art, 64, 90, 84, 0, "#8FD06A")
    glint(art, "M52 34Q54 26 59 20", 5)


@resource("WorkerCard")
def worker_card(art):
    art.push("rotate(12 64 64)").solid(rrect(32, 14, 76, 102, 13), VIOLET, 5).pop()
    art.push("rotate(-7 64 64)").solid(rrect(20, 12, 80, 106, 14), CREAM, 5, SAND)
    window = rrect(29, 21, 62, 72, 8)
    art.push(clip=window).fill(window, SKY).fill("M20 100L46 58L62 76L76 56L104 100Z", "#B9E6F3")
    art.push("translate(60 60) scale(.74)")
    art.solid("M-34 64Q-34 30 0 28Q34 30 34 64Z", ROOF, 5)
    art.solid(blob([(-23, 4), (-18, -14), (0, -20), (18, -14), (23, 4), (15, 24), (0, 30), (-15, 24)]), "#FFD0A6", 4)
    art.solid("M-25 -2Q-28 -34 0 -34Q28 -34 25 -2Q0 -14 -25 -2Z", HONEY, 4)
    art.fill(ellipse(-9, 7, 3.8, 4.8), INK).fill(ellipse(9, 7, 3.8, 4.8), INK).stroke("M-7 17Q0 24 7 17", INK, 3.8)
    art.pop().pop().stroke(window, INK, 3.5)
    art.solid(star(60, 103, 11, 5.5, r=2), HONEY, 0, line=3.5).pop()


def token(art, rim, colour, shape, inner):
    art.solid(shape, rim, 7, line=6)
    art.push(clip=inner).fill(inner, shadow(colour)).fill(inner, colour, extra=' transform="translate(3 4)"').pop()
    art.stroke(inner, shadow(rim, .45), 3.5)


@resource("CraftingToken")
def crafting(art):
    def hexagon(r):
        return poly([(64 + r * math.cos(math.radians(a)), 64 + r * math.sin(math.radians(a)), 12) for a in range(-90, 270, 60)])
    token(art, "#E59A5C", "#FFD9A6", hexagon(61), hexagon(45))
    art.push("rotate(42 64 64)")
    art.solid(rrect(58, 50, 12, 48, 5), WOOD, 3, line=4.5)
    art.solid(poly([(40, 32), (80, 32), (92, 44), (80, 54), (40, 54)], 5), "#8C93B5", 5, line=4.5).pop()
    glint(art, "M20 45L21 41L38 30")


@resource("LeaderboardToken")
def leaderboard(art):
    art.solid(poly([(36, 78), (60, 84), (48, 124), (38, 112), (22, 114)], 3), ROOF, 4)
    art.solid(poly([(92, 78), (68, 84), (80, 124), (90, 112), (106, 114)], 3), ROOF, 4)
    token(art, HONEY, "#62BDE8", ellipse(64, 54, 49), ellipse(64, 54, 35))
    art.solid(poly([(41, 72), (38, 41), (52, 52), (64, 32), (76, 52), (90, 41), (87, 72)], 4), "#FFE27A", 4, line=4.5)
    glint(art, "M25 43Q30 26 45 17")


@resource("LootBoxToken")
def loot_box(art):
    art.push("rotate(38 64 64)")
    art.solid(poly([(58, 50), (70, 50), (70, 90), (88, 90), (88, 101), (80, 101), (80, 107), (88, 107), (88, 119), (58, 119)], 3),
              HONEY, 5, line=6)
    art.solid(ellipse(64, 33, 31), HONEY, 6, line=6).solid(heart(64, 33, 14), "#9A6FD6", 3, line=4.5).pop()
    glint(art, "M72 23Q78 16 87 17")


@resource("UpgradeToken")
def upgrade_token(art):
    square = poly([(64, 3, 20), (125, 64, 20), (64, 125, 20), (3, 64, 20)])
    inner = poly([(64, 21, 14), (107, 64, 14), (64, 107, 14), (21, 64, 14)])
    token(art, "#B9C6DA", "#63C7A5", square, inner)
    art.solid(poly([(64, 32), (90, 62), (75, 62), (75, 90), (53, 90), (53, 62), (38, 62)], 4), WHITE, 4, "#CFE7DE", line=4.5)
    glint(art, "M17 58L48 27")


# --- Button symbols ---------------------------------------------------------------------------------------------

def glyph(art, d, width=17, colour=WHITE):
    """A plain white sign; the soft foot gives it body on every button colour."""
    art.stroke(d, INK, width + 12).stroke(d, "#D8CBD6" if colour == WHITE else shadow(colour), width)
    art.push("translate(-1.5 -3)").stroke(d, colour, width - 3).pop()


@button("Close")
def close(art):
    glyph(art, "M34 34L94 94M94 34L34 94", 20)


@button("Back")
def back(art):
    glyph(art, "M78 28L42 64L78 100", 21)


@button("Next")
def forward(art):
    glyph(art, "M50 28L86 64L50 100", 21)


@button("Plus")
def plus(art):
    glyph(art, "M64 28V100M28 64H100", 21)


@button("Minus")
def minus(art):
    glyph(art, "M28 64H100", 21)


@button("Check")
def check(art):
    glyph(art, "M26 68L52 94L102 36", 21)


@button("Menu")
def menu(art):
    glyph(art, "M28 32H100M28 64H100M28 96H100", 15)


@button("Play")
def play(art):
    art.solid(poly([(34, 14), (112, 64), (34, 114)], 14), WHITE, 7, "#D8CBD6", line=6)


@button("Copy")
def copy(art):
    art.solid(rrect(18, 14, 64, 78, 11), "#D8CBD6", 4, line=6).solid(rrect(44, 36, 66, 80, 11), WHITE, 5, "#D8CBD6", line=6)
    art.stroke("M59 59H95M59 76H95M59 93H80", "#A99CAE", 6)


@button("Settings")
def settings(art):
    art.solid(gear(64, 64, 59, 43, 8, 7), "#AEB9D4", 7, line=6)
    art.solid(ellipse(64, 64, 20), CREAM, 0, line=6)
    glint(art, "M33 60Q35 42 49 35", 6)


@button("Map")
def world_map(art):
    art.solid(poly([(10, 30), (45, 16), (83, 30), (118, 16), (118, 98), (83, 112), (45, 98), (10, 112)], 6), "#BFE6A2", 0, line=6,
              detail=lambda: (art.fill("M45 0H83V128H45Z", "#93CC77"), art.fill("M83 0H128V66Q106 54 83 66Z", SKY),
                              art.fill("M8 40L26 62H8Z", "#A9DCEC"),
                              art.stroke("M22 96Q34 70 54 82T80 58", CREAM, 7, extra=' stroke-dasharray="1 13"')))
    art.solid("M90 74Q68 50 68 34A22 22 0 0 1 112 34Q112 50 90 74Z", ROOF, 5).fill(ellipse(90, 34, 8.5), WHITE)


@button("Shop")
def shop(art):
    art.solid(rrect(20, 50, 88, 66, 8), "#FFE3B0", 6, "#D9AB74", line=6)
    art.solid(rrect(31, 72, 28, 43, 5), WOOD, 4, line=4.5).solid(rrect(68, 70, 30, 24, 5), SKY, 0, line=4.5)
    glint(art, "M75 84L84 76", 4)
    awning = "M22 12H106L120 48Q120 62 106 62T92 50Q92 62 78 62T64 50Q64 62 50 62T36 50Q36 62 22 62T8 48Z"
    art.solid(awning, ROOF, 0, line=6, detail=lambda: (
        art.fill("M42 0L36 70H64V0ZM86 0L92 70H124L108 0Z", CREAM), art.fill("M0 46H128V70H0Z", INK, .12)))


@button("Home")
def home(art):
    art.solid(rrect(82, 16, 18, 40, 4), "#B9A7A9", 4)
    art.solid(poly([(64, 18), (104, 54), (104, 116), (24, 116), (24, 54)], 7), CREAM, 7, "#E0C193", line=6)
    art.solid("M52 116V88a13 13 0 0 1 26 0V116Z", WOOD, 4).fill(ellipse(71, 98, 3), HONEY)
    art.solid(poly([(64, 7, 9), (123, 58, 8), (112, 71, 8), (64, 32, 6), (16, 71, 8), (5, 58, 8)]), ROOF, 6, line=6)
    art.solid(ellipse(64, 60, 8), SKY, 0, line=4)


def coin_sign(art, colour):
    art.solid(ellipse(64, 64, 56), colour, 8, line=6)
    glint(art, "M21 52Q26 31 43 22", 6)


@button("Info")
def info(art):
    coin_sign(art, "#58B1E0")
    art.rope("M64 60V94M64 36V36.1", WHITE, 15, 4)


@button("Help")
def helping(art):
    coin_sign(art, HONEY)
    art.rope("M47 50Q47 33 64 33Q81 33 81 48Q81 58 71 63Q64 67 64 76M64 96V96.1", WHITE, 13, 4)


def screen(art, colour):
    art.rope("M44 30L34 10M84 30L94 10", "#A99CAE", 5, 4)
    art.solid(rrect(8, 26, 112, 88, 18), colour, 7, line=6)
    art.solid(rrect(20, 38, 88, 62, 10), "#5C4654", 0, line=4)


@button("WatchAd")
def watch(art):
    screen(art, VIOLET)
    art.solid(poly([(50, 46), (88, 69), (50, 92)], 7), WHITE, 4, "#D8CBD6", line=4)


@button("SkipAd")
def skip(art):
    screen(art, HONEY)
    art.solid(poly([(32, 48), (60, 69), (32, 90)], 6), WHITE, 3, "#D8CBD6", line=4)
    art.solid(poly([(60, 48), (88, 69), (60, 90)], 6), WHITE, 3, "#D8CBD6", line=4).rope("M94 52V86", WHITE, 6, 4)


@button("Inbox")
def inbox(art):
    art.solid(rrect(8, 24, 112, 82, 13), CREAM, 6, SAND, line=6).stroke("M16 97L50 66M112 97L78 66", "#CDAE80", 5)
    art.solid("M14 28Q64 24 114 28Q116 32 112 36L72 74Q64 81 56 74L16 36Q12 32 14 28Z", "#FFFDF6", 5, SAND)
    art.solid(ellipse(64, 72, 17), ROOF, 4).fill(heart(64, 71, 8), CREAM)


@button("Guild")
def guild(art):
    art.rope("M27 12V120", WOOD, 7, 4.5).solid(ellipse(27, 11, 8), HONEY, 2)
    art.solid(poly([(30, 20), (116, 20), (100, 52), (116, 84), (30, 84)], 5), "#4FA3D1", 6, line=6)
    art.solid(poly([(38, 74), (62, 34), (86, 74)], 5), WHITE, 4, "#BFD9EC", line=4).stroke("M54 54L62 60L70 54", "#8FB8D4", 4)


@button("News")
def news(art):
    art.solid(rrect(14, 30, 100, 84, 12), "#DDC8A0", 4, line=6)
    art.solid(rrect(14, 12, 84, 102, 10), CREAM, 5, SAND, line=6)
    art.fill(rrect(26, 25, 60, 13, 4), ROOF).solid(rrect(27, 48, 28, 26, 4), SKY, 0, line=3.5)
    art.fill("M29 72L40 57L53 72Z", "#6FB04C")
    art.stroke("M65 52H84M65 63H84M65 74H84M28 88H84M28 100H70", "#BBA180", 5)


@button("Chronicle")
def chronicle(art):
    art.solid(rrect(8, 26, 112, 88, 12), ROOF, 6, line=6)
    for side, tone in ((-1, CREAM), (1, light(SAND, .5))):
        art.push(f"translate(64 0) scale({side} 1)")
        art.solid("M0 30Q24 12 48 22V98Q24 88 0 104Z", tone, 0, line=5).stroke("M11 44Q24 36 37 39M11 60Q24 52 37 55M11 76Q24 68 37 71", "#BBA180", 5).pop()
    art.solid("M80 18H96V60L88 52L80 60Z", HONEY, 0, line=4)


@button("Account")
def account(art):
    art.push("rotate(-45 64 64)")
    art.solid(rrect(52, 54, 72, 20, 8), HONEY, 5, line=6).solid(rrect(94, 66, 12, 24, 4), HONEY, 3, line=5).solid(rrect(110, 66, 12, 18, 4), HONEY, 3, line=5)
    art.solid(ellipse(34, 64, 31), HONEY, 7, line=6).solid(ellipse(26, 64, 11), CREAM, 0, line=5)
    art.stroke("M14 52Q20 42 32 41", WHITE, 5, .8).pop()


@button("Automate")
def automate(art):
    art.solid(gear(64, 64, 42, 31, 8, 5), HONEY, 6, line=5)
    art.solid(poly([(55, 48), (80, 64), (55, 80)], 5), WHITE, 3, "#E8D6C0", line=4)
    for turn in (0, 180):
        art.push(f"rotate({turn} 64 64)").rope("M18 44A51 51 0 0 1 92 21", GREEN, 9, 4.5)
        art.solid(poly([(86, 5), (113, 31), (79, 37)], 4), GREEN, 0, line=4.5).stroke("M80 19L96 24", GREEN, 9).pop()


@button("Refresh")
def refresh(art):
    for turn in (0, 180):
        art.push(f"rotate({turn} 64 64)").rope("M20 60A44 44 0 0 1 84 25", WOOD, 13, 5)
        art.solid(poly([(84, 2), (112, 42), (66, 44)], 6), WOOD, 0).stroke("M76 22L86 28", WOOD, 13).pop()


@button("Upgrade")
def upgrade(art):
    art.solid(poly([(64, 8, 8), (114, 60, 10), (87, 60, 4), (87, 88, 7), (41, 88, 7), (41, 60, 4), (14, 60, 10)]), WHITE, 7, "#D8CBD6", line=6)
    art.solid(rrect(39, 97, 50, 20, 8), WHITE, 5, "#D8CBD6", line=6)


@button("Lock")
def lock(art):
    art.rope("M40 62V42a24 24 0 0 1 48 0V62", "#B9C6DA", 12, 5.5)
    art.solid(rrect(20, 54, 88, 64, 16), HONEY, 8, line=6)
    art.fill("M64 74a9 9 0 0 1 5 16.500L72 104H56L59 90.500A9 9 0 0 1 64 74Z", INK)
    glint(art, "M31 82V71Q32 66 37 65", 6)


@button("Trophy")
def trophy(art):
    art.rope("M36 28H16Q14 60 42 64M92 28H112Q114 60 86 64", HONEY, 9, 5)
    art.solid(rrect(56, 74, 16, 30, 4), "#E89A2E", 3)
    art.solid("M30 12H98Q100 82 64 82Q28 82 30 12Z", HONEY, 8, line=6)
    art.solid(rrect(36, 98, 56, 20, 6), WOOD, 5, line=5.5).fill(star(64, 43, 17, 8, r=3), WHITE)
    glint(art, "M41 24V42", 6)


@button("Events")
def events(art):
    art.stroke("M64 34V10", INK, 7).solid("M66 8L92 15L66 24Z", HONEY, 0, line=5)
    roof = "M64 30Q74 54 116 66V76H12V66Q54 54 64 30Z"
    art.solid("M20 72H108V116H20Z", WHITE, 5, line=6, detail=lambda: art.fill("M20 72H38V120H20ZM90 72H108V120H90Z", VIOLET))
    art.solid("M64 80Q68 100 80 116H48Q60 100 64 80Z", INK, 0, line=4)
    art.solid(roof, VIOLET, 6, line=6, detail=lambda: art.fill("M64 26L40 80H88Z", WHITE))
    glint(art, "M26 68Q34 66 40 62", 5)


def present(art, box, band):
    art.solid(rrect(18, 56, 92, 60, 9), box, 7, line=6)
    art.solid(rrect(54, 56, 20, 60, 2), band, 0, line=4)
    art.solid(rrect(10, 38, 108, 28, 9), box, 5, line=6, detail=lambda: art.fill("M54 0H74V80H54Z", band))
    art.stroke("M54 40V64M74 40V64", INK, 4)
    art.solid("M62 38Q30 42 26 24Q28 6 44 12Q58 20 62 38Z", band, 4).solid("M66 38Q98 42 102 24Q100 6 84 12Q70 20 66 38Z", band, 4)
    art.solid(ellipse(64, 34, 9), band, 2)


@button("Gift")
def gift(art):
    present(art, ROOF, HONEY)


@button("Language")
def language(art):
    art.solid(ellipse(56, 70, 48), "#62BDE8", 7, line=6, detail=lambda: (
        art.fill(blob([(10, 40), (40, 26), (58, 44), (44, 62), (52, 82), (36, 104), (20, 84)]), MEADOW),
        art.fill(blob([(72, 74), (96, 66), (108, 92), (80, 112), (66, 96)]), MEADOW)))
    art.solid("M66 8H108Q122 8 122 22V40Q122 54 108 54H92L76 68L78 54H66Q52 54 52 40V22Q52 8 66 8Z", WHITE, 4, "#D8CBD6", line=5.5)
    art.stroke("M68 26H106M68 38H92", ROOF, 6)


def speaker(art, colour=WHITE):
    art.solid(poly([(10, 46), (30, 46), (62, 20), (62, 108), (30, 82), (10, 82)], 7), colour, 6, mix(colour, "#A08CA8", .45), line=6)


@button("Sound")
def sound(art):
    speaker(art)
    art.rope("M80 46Q92 64 80 82M97 32Q118 64 97 96", WHITE, 8, 5)


def notes(art, colour=WHITE):
    art.rope("M44 96V34M102 84V22", colour, 9, 5.5).solid(poly([(39, 22), (107, 8), (107, 32), (39, 46)], 4), colour, 0, line=5.5)
    art.stroke("M44 44V60M102 32V46", colour, 9)
    art.solid(ellipse(32, 98, 20, 16), colour, 5, mix(colour, "#A08CA8", .45), line=5.5)
    art.solid(ellipse(90, 86, 20, 16), colour, 5, mix(colour, "#A08CA8", .45), line=5.5)


@button("Music")
def music(art):
    notes(art)


def bell(art, colour=HONEY):
    art.solid(ellipse(64, 104, 15), shadow(colour), 0)
    art.solid(ellipse(64, 17, 9), colour, 0)
    art.solid("M64 18Q98 20 98 58Q98 80 114 92Q118 100 108 102H20Q10 100 14 92Q30 80 30 58Q30 20 64 18Z", colour, 8, line=6)
    glint(art, "M43 54Q43 38 53 33", 6)


@button("Notification")
def notification(art):
    bell(art)


@button("Logout")
def logout(art):
    art.solid(rrect(12, 10, 68, 108, 9), "#8A707A", 0, line=6)
    art.solid(poly([(14, 12), (58, 24), (58, 112), (14, 116)], 5), WOOD, 6, line=5).fill(ellipse(47, 68, 4.5), HONEY)
    art.solid(poly([(70, 52), (88, 52), (88, 34), (122, 64), (88, 94), (88, 76), (70, 76)], 5), WHITE, 5, "#D8CBD6", line=5.5)


@button("Save")
def save_game(art):
    cloud = "M32 104A25 25 0 0 1 26 55A29 29 0 0 1 74 34A29 29 0 0 1 104 62A22 22 0 0 1 98 104Z"
    art.solid(cloud, WHITE, 7, "#C9DCEC", line=6).rope("M42 74L58 89L86 58", GREEN, 11, 4.5)


# --- Figures and signs ------------------------------------------------------------------------------------------

@icon("Icon_Clock")
def clock(art):
    art.solid(rrect(54, 4, 20, 18, 5), ROOF, 3)
    art.solid(ellipse(64, 70, 53), ROOF, 7, line=6).solid(ellipse(64, 70, 38), WHITE, 0, line=4.5)
    art.stroke("M64 38V41M64 99V102M32 70H35M93 70H96", "#A99CAE", 5).stroke("M64 70V48M64 70L79 79", INK, 7.5)
    art.fill(ellipse(64, 70, 5), ROOF)


@icon("Icon_Speed")
def speed(art):
    art.stroke("M4 58H22M2 78H26M10 98H30", WHITE, 7).stroke("M4 58H22M2 78H26M10 98H30", "#7FB9D6", 4)
    wing = "M44 66Q14 58 10 20Q24 30 36 28Q34 18 38 10Q56 28 62 56Z"
    art.solid(wing, WHITE, 5, "#CFDDF0").stroke("M28 36Q36 50 50 56", "#B7CBE2", 4)
    boot = "M42 28H80Q84 28 84 34L82 60Q102 66 114 76Q122 84 120 96H42Q36 96 37 88Z"
    art.solid(boot, WOOD, 7, line=6).solid(rrect(36, 22, 52, 16, 7), CREAM, 3, SAND)
    art.solid(rrect(34, 94, 90, 17, 7), "#7D4B2F", 4).stroke("M70 50L84 47M72 62L88 58", CREAM, 5)
    art.solid("M52 78Q26 70 20 42Q34 50 44 48Q64 58 66 78Z", WHITE, 5, "#CFDDF0").stroke("M34 56Q42 66 54 70", "#B7CBE2", 4)


@icon("ProductionBonus_icon", 1.25)
def production_bonus(art):
    for x, y, scale in ((44, 28, .62), (2, 56, .58)):
        art.push(f"translate({x} {y}) scale({scale})")
        points(art)
        art.pop()
    art.solid(poly([(88, 2), (124, 44), (104, 44), (104, 92), (72, 92), (72, 44), (52, 44)], 6), GREEN, 7, line=6)
    art.stroke("M88 14L72 33M82 46V80", "#B6F08A", 5)


@icon("InvestmentProductionRateReward", 1.25)
def coins(art):
    for x, y in ((2, 60), (62, 56), (32, 6)):
        art.push(f"translate({x} {y}) scale(.5)")
        points(art)
        art.pop()


@icon("Icon_Capacity")
def capacity(art):
    art.rope("M26 62Q24 14 64 14T102 62", WOOD, 8, 4.5)
    art.solid(ellipse(46, 50, 18), ROOF, 5).solid(ellipse(82, 50, 18), HONEY, 5).solid(ellipse(64, 42, 18), MEADOW, 5)
    basket = poly([(14, 58), (114, 58), (102, 118), (26, 118)], 9)

    def weave():
        for row, y in enumerate((77, 92, 107)):
            art.stroke(f"M0 {y}H128", "#A96F3C", 4)
            for x in range(22 + row % 2 * 11, 120, 22):
                art.stroke(f"M{x} {y - 12}V{y - 3}", "#A96F3C", 4)
    art.solid(basket, "#DBA263", 6, line=6, detail=weave).solid(rrect(8, 52, 112, 18, 9), "#E9BC82", 4, line=5.5)


@icon("Icon_Storage")
def storage(art):
    art.solid(poly([(12, 38), (34, 14), (94, 14), (116, 38)], 5), "#E9BC82", 0, line=6)
    art.solid(rrect(12, 36, 104, 80, 8), WOOD, 6, line=6)
    art.stroke("M14 62H114M14 90H114", "#9A6233", 5)
    art.solid(rrect(22, 36, 15, 80, 2), "#E2AC6C", 2, line=4).solid(rrect(91, 36, 15, 80, 2), "#E2AC6C", 2, line=4)
    art.solid(ellipse(64, 76, 20), CREAM, 0, line=4.5).fill(heart(64, 75, 10), ROOF)


@icon("Icon_Drone")
def drone(art):
    art.solid(ellipse(52, 42, 18), HONEY, 5).solid(ellipse(82, 44, 16), ROOF, 5).solid(ellipse(66, 32, 17), "#B48AEE", 5)
    art.rope("M34 58L8 66", "#A96F3C", 7, 4)
    art.rope("M46 80L34 114", "#A96F3C", 7, 4)
    art.solid(poly([(22, 48), (118, 48), (96, 88), (44, 88)], 9), "#58B1E0", 6, line=6)
    art.solid(ellipse(92, 96, 22), "#7D4B2F", 5, line=5.5).solid(ellipse(92, 96, 9), HONEY, 0, line=4)


@icon("Icon_Star")
def star_icon(art, colour=HONEY):
    art.solid(star(64, 69, 62, 31, r=12), colour, 8, line=6)
    glint(art, "M39 58L52 54L57 42", 6)


@icon("Icon_OutfitStar")
def outfit_star(art):
    star_icon(art, "#58B1E0")


@icon("Icon_Arrow")
def arrow(art):
    art.solid(poly([(10, 46), (62, 46), (62, 16), (120, 64), (62, 112), (62, 82), (10, 82)], 10), WHITE, 7, "#D8CBD6", line=6)


@icon("Icon_HintArrow")
def hint_arrow(art):
    art.solid(poly([(44, 6, 9), (84, 6, 9), (84, 58, 3), (114, 58, 10), (64, 122, 10), (14, 58, 10), (44, 58, 3)]), HONEY, 9, "#E8863A", line=7)
    glint(art, "M54 19V44", 7)


@icon("Icon_Warning")
def warning(art):
    art.solid(poly([(64, 6), (124, 114), (4, 114)], 18), HONEY, 8, "#E8863A", line=6)
    art.stroke("M64 48V74M64 94V94.1", INK, 13)


# --- Setting switches: a coloured sign when on, a grey crossed one when off ------------------------------------

def moon_and_leaf(art, colour):
    art.solid("M30 100Q16 34 106 22Q110 104 44 102Q60 70 82 52", colour, 6, mix(colour, "#A08CA8", .45), line=6)
    art.stroke("M22 114Q44 76 80 52", INK, 7)


def pointing_hand(art, colour):
    art.rope("M36 36A26 26 0 0 1 80 28", colour, 6, 4)
    art.solid("M48 34a10 10 0 0 1 20 0V60Q92 62 100 72Q106 92 92 118H50Q40 96 24 84Q20 70 34 70L48 80Z", colour, 6,
              mix(colour, "#A08CA8", .45), line=6)
    art.stroke("M76 68V82M88 72V84", "#A08CA8", 4)


def restore(art, colour):
    art.rope("M30 48A38 38 0 1 1 27 76", colour, 13, 5.5)
    art.solid(poly([(12, 20), (22, 62), (58, 44)], 5), colour, 0, line=5.5)


SETTINGS = {
    "Music": (notes, VIOLET), "SoundEffects": (speaker, BLUE), "Notifications": (bell, ROOF),
    "LowPowerMode": (moon_and_leaf, GREEN), "TouchFeedback": (pointing_hand, HONEY), "RestoreTransactions": (restore, GREEN),
}


def setting(name, on):
    sign, colour = SETTINGS[name]

    def paint(art):
        art.solid(rrect(4, 4, 120, 120, 36), colour if on else "#B5ABA8", 7, line=6)
        art.push("translate(19 19) scale(.7)")
        sign(art, WHITE if on else "#E4DEDB")
        if name == "SoundEffects" and on:
            art.rope("M80 46Q92 64 80 82M97 32Q118 64 97 96", WHITE, 8, 5)
        art.pop()
        if not on:
            art.rope("M30 30L98 98", "#E0524F", 9, 4.5)
    return paint


for option in SETTINGS:
    ICONS["SettingOptionOn_" + option] = (setting(option, True), 1)
    ICONS["SettingOptionOff_" + option] = (setting(option, False), 1)


@icon("MissingSprite")
def missing(art):
    art.solid(rrect(4, 4, 120, 120, 22), "#F58BB5", 0, line=6, detail=lambda: [
        art.fill(f"M{x} {y}h20v20h-20Z", "#FFB3D0") for x in range(4, 128, 20) for y in range(4, 128, 20) if (x + y) // 20 % 2])
    art.solid("M34 102A24 24 0 0 1 28 56A28 28 0 0 1 74 38A27 27 0 0 1 102 64A21 21 0 0 1 96 102Z", WHITE, 6, "#D9D3EC")
    art.fill(ellipse(50, 72, 4.5, 6), INK).fill(ellipse(78, 72, 4.5, 6), INK).stroke("M58 88Q64 82 70 88", INK, 4.5)
    art.fill(ellipse(41, 82, 6, 4), "#F58BB5").fill(ellipse(87, 82, 6, 4), "#F58BB5")
    art.rope("M72 18Q73 9 82 9Q92 10 91 19Q90 25 83 28V33M83 43V43.1", HONEY, 6, 3.5)


# --- Particles --------------------------------------------------------------------------------------------------

def particles():
    def save(name, paint, width=64, height=64, pivot=None):
        art = Art(width, height, pivot=pivot, line=3)
        paint(art)
        art.save("icons", "Particle_" + name)

    save("Star", lambda a: a.solid(star(32, 34, 29, 14, r=6), "#FFD75E", 4, "#F2A03D", ink="#C97A2B"))
    save("Coin", lambda a: (a.solid(ellipse(32, 32, 28), HONEY, 5, "#D9822B", ink="#9A5A22", line=3.5),
                            a.fill("M14 42L29 21Q32 17 35 21L50 42Z", "#D9822B").fill("M25 27L29 21Q32 17 35 21L39 27L32 31Z", WHITE)))
    save("Spark", lambda a: (a.glow(32, 32, 30, "#FFF3C0", .9), a.fill(sparkle(32, 32, 31), WHITE)))
    save("Leaf", lambda a: a.solid("M8 56Q2 14 56 8Q62 58 14 52Z", MEADOW, 5, ink="#4F8638").stroke("M8 58L42 22", "#4F8638", 3))
    save("Snow", lambda a: (a.glow(32, 32, 31, WHITE, .9), a.stroke(
        "M32 10V54M13 21L51 43M13 43L51 21M26 14L32 20L38 14M26 50L32 44L38 50", WHITE, 4.5)))
    save("Petal", lambda a: a.solid("M32 58Q4 40 12 14Q20 4 31 13Q44 3 52 14Q60 40 32 58Z", "#FFB7C5", 5, "#F08CA6", ink="#C96A86", line=2.5))
    save("Cloud", lambda a: (a.fill("M28 76A22 22 0 0 1 24 33A27 27 0 0 1 72 20A25 25 0 0 1 106 42A18 18 0 0 1 102 76Z", "#DCEFF8"),
                             a.fill("M30 68A18 18 0 0 1 26 33A26 26 0 0 1 70 20A24 24 0 0 1 100 42A14 14 0 0 1 96 68Z", WHITE)), 128, 84)

    def ray(art):
        art.fill("M32 256L4 0H60Z", art.gradient((0, WHITE, 0), (0.45, WHITE, 0.55), (1, WHITE, 0.9)))
    save("Ray", ray, 64, 256, (0.5, 0))


if __name__ == "__main__":
    for name, (paint, scale) in ICONS.items():
        art = Art(128, 128)
        paint(art)
        art.save("icons", name, scale)
    particles()
