#!/usr/bin/python3
"""The village's calendar: its picture, the leaves of its days, and the path that leads along them."""
from artkit import *
from title import cloud, cottage, peak

LEAVES = {"Normal": (CREAM, GREEN), "Today": ("#FFF1C4", HONEY), "Next": (CREAM, BLUE), "Blocked": ("#E9DFD2", "#B9A9A2"),
          "Missed": ("#FBE0D6", RED)}


def save(art, name):
    art.save("calendar", "Calendar_" + name)


def banner():
    """A bright morning over the terraces."""
    width, height = 832, 250
    art = Art(width, height)
    frame = rrect(4, 4, width - 8, height - 8, 34)
    art.push(clip=frame)
    art.fill(f"M0 0H{width}V{height}H0Z", art.gradient((0, "#6FC3E6"), (.6, "#BFE7F2"), (1, "#FFE9C2")))
    art.glow(640, 66, 190, "#FFF3B8", .95).fill(ellipse(640, 66, 36), "#FFE08A").fill(ellipse(634, 60, 28), "#FFF1BF")
    peak(art, 250, 30, 300, 230, "#9AA6D2")
    peak(art, 470, 62, 260, 200, "#8C97C6")
    peak(art, 96, 74, 240, 190, "#A9B4DB")
    cloud(art, 700, 150, 230, line=0)
    cloud(art, 380, 168, 200, line=0)
    for points, paint in (([(-20, 196), (120, 170), (300, 186), (470, 204), (640, 190), (860, 214)], "#9BD46C"),
                          ([(-20, 226), (160, 214), (360, 222), (560, 214), (720, 226), (860, 216)], "#7CBF52")):
        art.fill(blob(points, False) + f"V{height + 10}H-20Z", paint)
        art.stroke(blob(points, False), light(paint, .5), 5)
    for x, y, size, roof in ((92, 190, .95, ROOF), (170, 196, .8, BLUE), (560, 206, .95, HONEY), (640, 204, .8, ROOF), (742, 218, 1.05, VIOLET)):
        cottage(art, x, y, size, roof)
    for x, y in ((230, 200), (262, 206), (500, 214), (692, 212), (34, 200)):
        art.solid(rrect(x - 3, y - 8, 6, 14, 2), WOOD, 0, line=3).solid(poly([(x, y - 50), (x + 17, y - 6), (x - 17, y - 6)], 6), "#3F9B5A", 4, line=4)
    art.pop().stroke(frame, INK, 7)
    return art.stroke(rrect(11, 11, width - 22, height - 22, 28), WHITE, 3, .45)


def leaf(paper, strip):
    """One day, torn from a calendar that hangs on two rings."""
    art = Art(140, 150)
    art.fill(rrect(12, 26, 122, 122, 22), INK, .18)
    art.solid(rrect(8, 18, 122, 122, 22), paper, 7, shadow(paper, .16), detail=lambda: (
        art.fill("M0 0H140V50H0Z", strip), art.fill("M0 50H140V56H0Z", shadow(strip, .3)), art.stroke("M18 27H118", light(strip, .6), 4, .8)))
    for x in (40, 98):
        art.rope(f"M{x} 8V32", "#D9D4E6", 6, 4)
    return art


def frame(colour, strength):
    """Light around a gift; it stretches with it."""
    art = Art(120, 120, border=(50, 50, 50, 50))
    for width, opacity in ((26, .18), (18, .3), (11, .55)):
        art.stroke(rrect(15, 15, 90, 90, 30), colour, width, opacity * strength)
    return art.stroke(rrect(15, 15, 90, 90, 30), light(colour, .5), 6, strength)


def path(colour, edge):
    """The way up, a day above the other."""
    art = Art(36, 60, border=(0, 26, 0, 26))
    return art.solid(rrect(4, 3, 28, 54, 14), colour, 5, edge, line=4)


def missed():
    """A nightcap's moon: that day was slept through."""
    art = Art(128, 128)
    art.solid(ellipse(64, 64, 52), "#5C6AA8", 6, "#46528C")
    art.solid("M78 30A36 36 0 1 0 98 82A30 30 0 0 1 78 30Z", "#FFE08A", 5, line=4)
    return art.fill(sparkle(92, 50, 13), WHITE).fill(sparkle(42, 36, 7), WHITE, .8)


def letter():
    """A letter with a ribbon, for the empty letter box."""
    art = Art(280, 220)
    art.fill(ellipse(140, 204, 112, 12), INK, .14)
    body = rrect(24, 40, 232, 152, 18)
    art.solid(body, CREAM, 9, "#EBD3A6", detail=lambda: (
        art.stroke("M24 192L118 112M256 192L162 112", "#DDBF88", 6), art.solid(poly([(18, 36, 8), (262, 36, 8), (140, 136, 22)]), "#FFFBEF", 5, "#F1DDB4")))
    art.solid(heart(140, 126, 26), ROOF, 5)
    return art.fill(sparkle(262, 26, 18), HONEY).fill(sparkle(16, 24, 12), HONEY)


if __name__ == "__main__":
    save(banner(), "Banner")
    for name, (paper, strip) in LEAVES.items():
        save(leaf(paper, strip), "Day_" + name)
    save(frame("#FFFFFF", .55), "Glow_Normal")
    save(frame("#FFC93C", 1), "Glow_Today")
    save(frame("#E0786C", .9), "Glow_Missed")
    save(path("#D9C6A6", "#C2AC88"), "Path")
    save(path("#7CC95A", "#5DA640"), "Path_Done")
    save(missed(), "Missed")
    save(letter(), "EmptyInbox")
