#!/usr/bin/python3
"""Logo, loading screen and app icon. Letterforms come from the Quicksand font (packages fonts-quicksand and
python3-fonttools) and are stored as paths."""
from fontTools.pens.svgPathPen import SVGPathPen
from fontTools.pens.transformPen import TransformPen
from fontTools.ttLib import TTFont

from artkit import *

FONT = "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"


def lettering(text, size, tracking=0):
    """Returns (path, x, advance) of every letter, standing on the baseline y = 0."""
    font = TTFont(FONT)
    glyphs, names, scale = font.getGlyphSet(), font.getBestCmap(), size / font["head"].unitsPerEm
    x, letters = 0, []
    for character in text:
        glyph = glyphs[names[ord(character)]]
        pen = SVGPathPen(glyphs, ntos=lambda v: num(v))
        glyph.draw(TransformPen(pen, (scale, 0, 0, -scale, 0, 0)))
        letters.append((pen.getCommands(), x, glyph.width * scale))
        x += glyph.width * scale + tracking
    return letters, x - tracking


def arched(art, text, size, cx, baseline, lift, tilt, tracking, paint):
    """Sets a word on a gentle hill: the middle `lift` px higher than the ends."""
    letters, width = lettering(text, size, tracking)
    for layer in paint:
        for d, x, advance in letters:
            t = (x + advance / 2) / width * 2 - 1
            art.push(f"translate({num(cx - width / 2 + x + advance / 2)} {num(baseline + lift * t * t)}) rotate({num(tilt * t)}) "
                     f"translate({num(-advance / 2)} 0)")
            layer(d)
            art.pop()


def cottage(art, x, y, s, roof=ROOF, wall=CREAM):
    """Little house with its foot at (x, y)."""
    art.push(f"translate({num(x)} {num(y)}) scale({s})")
    art.solid(rrect(10, -50, 9, 20, 2), "#B9A7A9", 0)
    art.solid(poly([(-22, -30), (22, -30), (22, 0), (-22, 0)], 2), wall, 5)
    art.solid(rrect(-6, -17, 12, 17, 4), WOOD, 0, line=2.5).fill(rrect(-17, -22, 8, 9, 2), "#FFD75E").fill(rrect(10, -22, 8, 9, 2), "#FFD75E")
    art.solid(poly([(0, -56), (31, -27), (-31, -27)], 5), roof, 4)
    art.pop()


def tree(art, x, y, s, colour="#5FA566"):
    art.push(f"translate({num(x)} {num(y)}) scale({s})").fill("M-3 -10H3V0H-3Z", "#7D4B2F")
    art.solid(poly([(0, -52, 4), (13, -30, 4), (8, -30, 1), (17, -7, 4), (-17, -7, 4), (-8, -30, 1), (-13, -30, 4)]), colour, 5).pop()


def logo(name, has_mountain):
    """Before a picture with a mountain of its own the lettering stands alone."""
    art = Art(860, 456, line=8)
    if has_mountain:
        art.solid(ellipse(590, 112, 54), HONEY, 8, "#F29A3C")
        peak(art, 288, 84, 290, 230, "#A3ADD8")
        peak(art, 436, 12, 400, 300)
    for x, y, w in ((132, 254, 200), (734, 250, 210), (290, 268, 190), (586, 262, 210)):
        cloud(art, x, y, w, line=7)
    face = art.gradient((0, "#FFFFFF"), (.55, "#FFF3D0"), (1, "#FFD679"))
    arched(art, "Wendlow", 176, 430, 384, 28, 7, 2, (
        lambda d: art.push("translate(0 12)").stroke(d, INK, 33).pop(), lambda d: art.stroke(d, INK, 33),
        lambda d: art.push("translate(0 8)").stroke(d, "#C9483C", 17).pop(), lambda d: art.stroke(d, ROOF, 17),
        lambda d: art.fill(d, face)))
    art.push("translate(318 204) rotate(-5)")
    art.solid(rrect(-98, -44, 196, 78, 24), WOOD, 9, line=8).stroke("M-76 -27H76", light(WOOD, .5), 5)
    letters, width = lettering("Idle", 72, 3)
    for colour, line in ((INK, 14), (CREAM, 0)):
        for d, x, _ in letters:
            art.push(f"translate({num(x - width / 2)} 20)")
            art.stroke(d, colour, line) if line else art.fill(d, colour)
            art.pop()
    art.pop()
    art.save("ui", name)


ROCK = "#A9A4CB"


def tier(art, cx, y, half, bend, grass):
    """One step of the mountain: a rounded rock that reaches down behind the next step, with a meadow on top."""
    top = [(cx - half, y + 16), (cx - half * .86, y + 2), (cx - half * .4, y - bend), (cx, y + bend), (cx + half * .45, y - bend * .6),
           (cx + half * .87, y + 2), (cx + half, y + 16)]
    foot = f"L{num(cx + half + 34)} {y + 260}H{num(cx - half - 34)}Z"

    def meadow():
        for i, x in enumerate(range(int(cx - half) + 24, int(cx + half), 46)):
            art.stroke(f"M{x} {y + 42 + i % 3 * 9}l9 13l-5 12", "#8E88B4", 3, .8)
        art.fill(f"M{num(cx + half * .7)} {y}L{num(cx + half * .8)} {y + 260}H{num(cx + half + 60)}V{y}Z", shadow(ROCK, .2))
        hem, x, i = [(cx - half - 8, y + 24)], cx - half - 8, 0
        while x < cx + half:
            x += (17, 23, 14, 26)[i % 4]
            hem.append((x, y + (33, 22, 30, 20, 36, 23)[i % 6]))
            i += 1
        turf = blob(hem, False) + f"V{y - 30}H{num(cx - half - 8)}Z"
        art.fill(turf, "#7D78A8", .55, ' transform="translate(0 5)"').fill(turf, grass)
        art.stroke(blob(hem, False), shadow(grass, .3), 3)
        art.stroke(blob([(px, py + 4) for px, py in top], False), light(grass, .55), 4)
    art.solid(blob(top, False) + foot, ROCK, 0, line=3.6, detail=meadow)


def stairs(art, x, y, height, lean):
    """Wooden steps from one meadow down to the next."""
    count = round(height / 9)
    rail = [(x - 11, y), (x + 11, y), (x + lean + 15, y + height), (x + lean - 15, y + height)]
    art.solid(poly(rail, 2), "#8A5A38", 0, line=3)
    for i in range(count):
        t = (i + .5) / count
        w = 9 + 4 * t
        art.stroke(f"M{num(x + lean * t - w)} {num(y + height * t)}h{num(2 * w)}", "#EAB878", 4.6)


def cloud_bank(art, y, step, colour, deep, offset=0):
    """A row of billows that fills everything beneath it."""
    d, x, i = f"M{-60 + offset} {y}", -60 + offset, 0
    while x < 600:
        w = step * (1, 1.45, .8, 1.2)[i % 4]
        d += f"a{num(w * .52)} {num(w * .5)} 0 0 1 {num(w)} {(6, -9, 8, -5)[i % 4]}"
        x, i = x + w, i + 1
    paint = art.gradient((0, colour), (1, deep))
    art.fill(d + "V980H-80Z", paint)


def flowers(art, x, y, colour):
    for dx, dy in ((0, 0), (11, 4), (-10, 5)):
        art.fill(ellipse(x + dx, y + dy, 3.6), colour).fill(ellipse(x + dx, y + dy, 1.4), HONEY)


def loading():
    art = Art(540, 960, line=3)
    art.fill("M0 0H540V960H0Z", art.gradient((0, "#5FB9E0"), (.4, "#A5E0EE"), (.62, "#E6F6EC"), (.8, "#FFEBCB")))
    art.glow(432, 372, 170, WHITE, .75).fill(ellipse(432, 372, 40), "#FFF3BF")
    for x, y, w, o in ((70, 66, 170, .75), (470, 108, 150, .7), (262, 30, 110, .5), (48, 330, 130, .85)):
        cloud(art, x, y, w, opacity=o)
    for cx, top, w, h in ((58, 470, 300, 330), (494, 452, 290, 340)):
        art.fill(poly([(cx, top), (cx + w / 2, top + h), (cx - w / 2, top + h)], 14), "#A6D2E4")
        art.fill(poly([(cx, top, 14), (cx + w * .13, top + h * .26), (cx + 8, top + h * .2), (cx - 8, top + h * .27), (cx - w * .13, top + h * .26)], 5), "#EFFAFD")
    cloud_bank(art, 690, 86, "#F7FDFF", "#CDE6F2", -20)

    art.line = 4
    art.push(clip="M0 0H540V521H0Z")
    peak(art, 268, 316, 350, 330, ROCK)
    art.pop()
    art.line = 3
    grass = (MEADOW, "#9AD26B")
    tier(art, 266, 506, 112, 4, grass[0])
    tree(art, 186, 514, .72)
    tree(art, 350, 512, .66)
    cottage(art, 246, 512, .95, "#8C7BCB")
    stairs(art, 308, 514, 74, -12)
    tier(art, 250, 588, 166, -5, grass[1])
    for x, y, s in ((110, 598, .85), (392, 598, .8), (214, 590, .62)):
        tree(art, x, y, s)
    cottage(art, 160, 598, 1.08)
    cottage(art, 352, 596, .98, HONEY, "#FFEBD0")
    stairs(art, 232, 598, 84, 14)
    tier(art, 284, 682, 214, 6, grass[0])
    for x, y, s in ((98, 694, .95), (474, 694, .95), (302, 686, .7)):
        tree(art, x, y, s)
    cottage(art, 164, 692, 1.15, "#4FA3D1", "#FFEBD0")
    cottage(art, 356, 692, 1.25)
    cottage(art, 430, 694, .95, "#5DB08A")
    stairs(art, 262, 692, 92, -16)
    tier(art, 252, 784, 268, -6, grass[1])
    for x, y, s in ((30, 796, 1.2), (482, 796, 1.15), (302, 790, .8), (186, 792, .75)):
        tree(art, x, y, s)
    cottage(art, 108, 798, 1.4, HONEY)
    cottage(art, 378, 798, 1.4, "#B48AEE", "#FFEBD0")
    for x, y, colour in ((210, 518, WHITE), (296, 602, "#FFB7C5"), (216, 700, WHITE), (310, 704, "#FFD75E"), (164, 806, "#FFB7C5"), (440, 806, WHITE), (252, 800, WHITE)):
        flowers(art, x, y, colour)

    art.push("translate(84 448) scale(.86) rotate(-4)")  # an airship on its way to the harbour
    art.stroke("M-22 20L-14 40M22 20L14 40", INK, 3)
    art.solid(poly([(-70, -22), (-48, -12), (-48, 12), (-70, 22), (-64, 0)], 4), HONEY, 3)
    art.solid(blob([(-58, 0), (-34, -24), (8, -29), (46, -16), (60, 0), (46, 16), (8, 28), (-34, 24)]), ROOF, 6, detail=lambda: art.stroke("M-80 0H80", CREAM, 14))
    art.solid(poly([(-26, 38), (26, 38), (18, 56), (-18, 56)], 5), WOOD, 3).pop()
    for x, y in ((438, 486), (470, 468), (416, 458)):
        art.stroke(f"M{x - 9} {y - 4}Q{x - 4} {y - 8} {x} {y}Q{x + 4} {y - 8} {x + 9} {y - 4}", "#5C6E94", 2.6)

    cloud_bank(art, 848, 104, "#E9F6FC", "#CFE6F3", -30)
    cloud_bank(art, 876, 92, "#F6FCFF", "#DCEEF7", 12)
    cloud_bank(art, 912, 120, WHITE, "#E6F3FA", -44)
    art.save("ui", "LoadingBackground")


def panorama():
    """What lies beside the game in a wide window: its left edge joins the game, the right one may be cut off."""
    art = Art(900, 1080, line=3)
    art.fill("M0 0H900V1080H0Z", art.gradient((0, "#4E7FB8"), (.35, "#86B7D6"), (.62, "#D9DDE6"), (.8, "#F6D9BE")))
    art.glow(0, 520, 420, "#FFE9C4", .7)
    for x, y, w, o in ((120, 96, 210, .55), (390, 190, 170, .45), (640, 80, 240, .5), (800, 270, 190, .45), (60, 300, 150, .4)):
        cloud(art, x, y, w, opacity=o)
    for cx, top, w, h, tone in ((70, 560, 380, 400, "#9CC0DA"), (560, 520, 420, 430, "#A3C3DC"), (820, 590, 340, 370, "#93B8D4")):
        art.fill(poly([(cx, top), (cx + w / 2, top + h), (cx - w / 2, top + h)], 14), tone)
        art.fill(poly([(cx, top, 14), (cx + w * .13, top + h * .26), (cx + 8, top + h * .2), (cx - 8, top + h * .27), (cx - w * .13, top + h * .26)], 5), "#EDF6FB")
    peak(art, 318, 540, 380, 420, "#8F96C4")
    peak(art, 712, 610, 340, 360, "#9AA0CB")

    def bank(y, step, colour, deep, offset):
        art.push(f"translate({offset} {y}) scale(1.75 1.3)")
        cloud_bank(art, 0, step, colour, deep)
        art.pop()

    bank(846, 74, "#EAF2F9", "#C3D6E8", -30)
    art.push("translate(-112 150) scale(.95)")  # villages of others, far away
    tier(art, 250, 770, 120, 4, MEADOW)
    for x, y, size in ((176, 778, .8), (330, 776, .75)):
        tree(art, x, y, size)
    cottage(art, 228, 776, 1.05, ROOF)
    cottage(art, 286, 776, .9, "#4FA3D1", "#FFEBD0")
    art.pop()
    art.push("translate(340 230) scale(.9)")
    tier(art, 250, 740, 104, -4, "#9AD26B")
    tree(art, 188, 748, .75)
    tree(art, 318, 750, .7)
    cottage(art, 250, 748, 1.05, HONEY)
    art.pop()
    art.push("translate(424 380) scale(.9) rotate(4)")
    art.stroke("M-22 20L-14 40M22 20L14 40", INK, 3)
    art.solid(poly([(-70, -22), (-48, -12), (-48, 12), (-70, 22), (-64, 0)], 4), HONEY, 3)
    art.solid(blob([(-58, 0), (-34, -24), (8, -29), (46, -16), (60, 0), (46, 16), (8, 28), (-34, 24)]), "#4FA3D1", 6, detail=lambda: art.stroke("M-80 0H80", CREAM, 14))
    art.solid(poly([(-26, 38), (26, 38), (18, 56), (-18, 56)], 5), WOOD, 3).pop()
    for x, y in ((150, 520), (182, 502), (128, 490)):
        art.stroke(f"M{x - 9} {y - 4}Q{x - 4} {y - 8} {x} {y}Q{x + 4} {y - 8} {x + 9} {y - 4}", "#5C6E94", 2.6)
    bank(968, 92, "#F3F8FC", "#D5E3F0", -60)
    bank(1010, 80, WHITE, "#E3EDF6", -10)
    art.save("ui", "Panorama")


def app_icon():
    art = Art(512, 512, line=11)
    art.push(clip=rrect(0, 0, 512, 512, 112))
    art.fill("M0 0H512V512H0Z", art.gradient((0, "#58B4DE"), (1, "#C9F0F2")))
    art.glow(380, 130, 220, "#FFF3B8", .95).solid(ellipse(388, 122, 56), HONEY, 10, "#F29A3C")
    peak(art, 232, 42, 470, 420, "#8C97C6")
    art.solid(blob([(-40, 400), (110, 332), (256, 322), (410, 338), (560, 400), (560, 560), (-40, 560)]), MEADOW, 0,
              detail=lambda: art.stroke("M-20 408Q110 340 256 336T540 404", light(MEADOW, .6), 12))
    art.line = 3.1
    tree(art, 98, 390, 2.1)
    tree(art, 430, 392, 2.3)
    cottage(art, 262, 412, 4.1)
    art.line = 11
    for x, y, w in ((60, 470, 300), (452, 474, 310), (256, 508, 320)):
        cloud(art, x, y, w, line=10)
    art.pop().save("icons", "AppIcon")


if __name__ == "__main__":
    logo("Logo", True)
    logo("Title", False)
    loading()
    panorama()
    app_icon()
