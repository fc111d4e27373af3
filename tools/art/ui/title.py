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


def logo():
    art = Art(860, 500, line=8)
    art.glow(430, 190, 190, "#FFE9A0", .95)
    art.solid(ellipse(566, 118, 56), HONEY, 8, "#F29A3C")
    peak(art, 290, 70, 300, 240, "#A3ADD8")
    peak(art, 430, 14, 400, 300)
    for x, y, w in ((150, 236, 210), (710, 236, 220), (300, 262, 200), (570, 262, 210)):
        cloud(art, x, y, w, line=7)
    face = art.gradient((0, "#FFFFFF"), (.55, "#FFF3D0"), (1, "#FFD679"))
    arched(art, "Wendlow", 232, 430, 372, 34, 7, -3, (
        lambda d: art.push("translate(0 13)").stroke(d, INK, 38).pop(), lambda d: art.stroke(d, INK, 38),
        lambda d: art.push("translate(0 9)").stroke(d, "#C9483C", 20).pop(), lambda d: art.stroke(d, ROOF, 20),
        lambda d: art.fill(d, face)))
    art.push("translate(430 186) rotate(-3)")
    art.solid(rrect(-106, -46, 212, 82, 24), WOOD, 9, line=8).stroke("M-84 -28H84", light(WOOD, .5), 5)
    letters, width = lettering("Idle", 76, 3)
    for colour, line in ((INK, 15), (CREAM, 0)):
        for d, x, _ in letters:
            art.push(f"translate({num(x - width / 2)} 21)")
            art.stroke(d, colour, line) if line else art.fill(d, colour)
            art.pop()
    art.pop()
    art.save("ui", "Logo")


def terrace(art, points, depth, colour=MEADOW):
    """A grassy ledge with a stone face; `points` run along its upper edge."""
    lower = [(x, y + depth) for x, y in reversed(points)]
    wall = blob(points, False) + "L" + blob(lower, False)[1:] + "Z"
    art.solid(wall, "#B99A86", 0)
    grass = blob(points, False) + "L" + blob([(x, y + depth * .42 + (5 if i % 2 else -3)) for i, (x, y) in enumerate(reversed(points))], False)[1:] + "Z"
    art.solid(grass, colour, 0, line=3, detail=lambda: art.stroke(blob([(x, y + 4) for x, y in points], False), light(colour, .5), 4))


def loading():
    art = Art(540, 960, line=3.2)
    art.fill("M0 0H540V960H0Z", art.gradient((0, "#63B9DE"), (.42, "#A9E0EC"), (.72, "#FFF0CF"), (1, "#FFDDB8")))
    art.glow(420, 330, 250, "#FFF3B8", .95).fill(ellipse(420, 330, 46), "#FFF6CF")
    for x, y, w, o in ((80, 70, 170, .75), (450, 120, 150, .7), (250, 34, 120, .5), (40, 300, 130, .8)):
        cloud(art, x, y, w, opacity=o)
    art.push(opacity=.55)
    for cx, top, w, h in ((70, 430, 280, 330), (480, 400, 300, 380)):
        art.fill(poly([(cx, top), (cx + w / 2, top + h), (cx - w / 2, top + h)], 14), "#9CC7DF")
        art.fill(poly([(cx, top, 14), (cx + w * .13, top + h * .26), (cx + 8, top + h * .2), (cx - 8, top + h * .27), (cx - w * .13, top + h * .26)], 5), WHITE)
    art.pop()
    for x, y, w in ((30, 640, 260), (510, 640, 260)):
        cloud(art, x, y, w, "#F4FBFF", "#CFE6F2")

    art.line = 4
    peak(art, 262, 330, 470, 560, "#9AA3CE")
    art.line = 3.2
    ledges = ((262, 520, 118, 28), (238, 592, 178, 32), (292, 672, 224, 36), (246, 762, 270, 42))
    for i, (cx, y, half, depth) in enumerate(ledges):
        bend = (6, -7, 8, -6)[i]
        terrace(art, [(cx - half, y + 9), (cx - half * .5, y - bend * .4), (cx, y + bend), (cx + half * .5, y - 2), (cx + half, y + 8)], depth,
                (MEADOW, "#9BD16C", MEADOW, "#9BD16C")[i])
    for (x0, y0), (x1, y1) in (((322, 534), (300, 592)), ((196, 606), (222, 674)), ((408, 692), (384, 764))):
        art.stroke(f"M{x0} {y0}L{x1} {y1}", INK, 21).stroke(f"M{x0} {y0}L{x1} {y1}", "#E2AC6C", 15)
        for k in range(1, 7):
            x, y = x0 + (x1 - x0) * k / 7, y0 + (y1 - y0) * k / 7
            art.stroke(f"M{num(x - 7)} {num(y)}H{num(x + 7)}", "#9A6233", 2.6)
    for x, y, s in ((178, 524, .7), (352, 526, .65), (88, 602, .85), (388, 598, .8), (104, 682, .9), (488, 682, .95), (32, 776, 1.1), (490, 772, 1.15), (338, 768, .8)):
        tree(art, x, y, s)
    for x, y, s, roof, wall in ((246, 524, .95, "#7F6FC0", CREAM), (142, 598, 1.02, ROOF, CREAM), (252, 594, .92, "#4FA3D1", "#FFEBD0"), (344, 594, .9, HONEY, CREAM),
                                (166, 676, 1.05, HONEY, "#FFEBD0"), (302, 680, 1.2, ROOF, CREAM), (444, 680, 1.0, "#5DB08A", CREAM),
                                (100, 768, 1.3, "#4FA3D1", CREAM), (224, 766, 1.2, ROOF, "#FFEBD0"), (428, 768, 1.2, "#B48AEE", CREAM)):
        cottage(art, x, y, s, roof, wall)
    for x, y in ((170, 620), (320, 738)):
        art.glow(x, y, 40, "#FFE9A0", .35)

    art.push("translate(86 428) scale(.8)")  # an airship on its way to the harbour
    art.stroke("M-22 20L-14 40M22 20L14 40", INK, 3)
    art.solid(poly([(-70, -22), (-48, -12), (-48, 12), (-70, 22), (-64, 0)], 4), HONEY, 3)
    art.solid(blob([(-58, 0), (-34, -24), (8, -29), (46, -16), (60, 0), (46, 16), (8, 28), (-34, 24)]), ROOF, 6, detail=lambda: art.stroke("M-80 0H80", CREAM, 14))
    art.solid(poly([(-26, 38), (26, 38), (18, 56), (-18, 56)], 5), WOOD, 3).pop()
    for x, y in ((430, 470), (462, 452), (408, 440)):
        art.stroke(f"M{x - 9} {y - 4}Q{x - 4} {y - 8} {x} {y}Q{x + 4} {y - 8} {x + 9} {y - 4}", "#5C6E94", 2.6)

    for x, y, w, colour in ((50, 838, 260, WHITE), (500, 834, 270, WHITE), (270, 846, 280, WHITE), (150, 884, 320, "#FDFEFF"), (420, 890, 340, "#FDFEFF")):
        cloud(art, x, y, w, colour, "#CFE4F2")
    art.fill("M0 880H540V960H0Z", art.gradient((0, "#F8FDFF", 0), (.5, "#F8FDFF"), (1, "#E3F2FA")))
    art.save("ui", "LoadingBackground")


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
    for x, y, w in ((70, 452, 270), (446, 456, 280), (256, 490, 300)):
        cloud(art, x, y, w, line=10)
    art.pop().save("icons", "AppIcon")


if __name__ == "__main__":
    logo()
    loading()
    app_icon()
