#!/usr/bin/env python3
"""What is seen on the way to a live event: its place, with the buildings as they stand on the board.
Run generate.py first, which draws those."""
import re

from artkit import *


class Journey(Art):
    def __init__(self, place):
        super().__init__(540, 960, line=3)
        self.place = place

    def put(self, picture, x, y, scale, flip=False):
        """A picture of the board, its foot at (x, y)."""
        with open(os.path.join(SPRITES, "board", self.place.lower(), picture + ".svg"), encoding="utf-8") as file:
            svg = file.read()
        width, height = (float(v) for v in re.search(r'viewBox="0 0 ([\d.]+) ([\d.]+)"', svg).groups())
        prefix = self.id()
        svg = re.sub(r'(\bid="|url\(#|href="#)', rf"\g<1>{prefix}_", svg[svg.index(">") + 1:svg.rindex("</svg>")])
        side = -scale if flip else scale
        self.push(f"translate({num(x - side * width / 2)} {num(y - scale * height)}) scale({side:.3f} {scale:.3f})").add(svg)
        return self.pop()

    def sky(self, *stops):
        self.fill("M0 0H540V960H0Z", self.gradient(*stops))

    def bank(self, points, colour, depth=8, line=3.6):
        """Ground from a wavy edge down to the foot of the picture."""
        self.solid(blob(points, False) + "V980H-60Z", colour, 0, line=line)
        self.stroke(blob([(x, y + depth) for x, y in points], False), light(colour, .6), 5)

    def save_as_background(self):
        self.save("ui", f"LoadingBackground_{self.place}")


def scatter(count, height, top=0):
    """Evenly, without a pattern."""
    return [(i * 334.1 % 540, top + i * 754.9 * height / 1000 % height) for i in range(1, count + 1)]


def frostmere():
    art = Journey("Frostmere")
    art.sky((0, "#262A66"), (.35, "#3E5AA8"), (.62, "#7FB7DC"), (.8, "#D9F1F5"))
    for i, (x, y) in enumerate(scatter(46, 340)):
        art.fill(ellipse(x, y, 1 + i % 3 * .7), "#FFF6D0", .5 + i % 4 * .12)
    for y, lift, colour in ((250, 66, "#6FE9C0"), (300, 48, "#8FB4FF"), (214, 54, "#B58CF0")):
        band = art.gradient((0, colour, 0), (.75, colour, .5), (1, colour, .05))
        art.fill(f"M-20 {y - 150}V{y}Q120 {y - lift} 260 {y - 6}T560 {y - 22}V{y - 170}Q400 {y - 110} 260 {y - 150}T-20 {y - 150}Z", band)
    for cx, top, w, h in ((60, 400, 330, 300), (300, 360, 380, 340), (500, 420, 280, 280)):
        peak(art, cx, top, w, h, "#7F8FC8")
    art.bank([(-60, 566), (40, 548), (150, 562), (270, 546), (400, 564), (600, 548)], "#F2FAFF")
    art.line = 4
    for x, y, s in ((30, 574, .5), (92, 566, .42), (470, 570, .46), (520, 580, .56), (318, 562, .36)):
        art.put("Frostmere_Pine", x, y, s)
    art.put("AuroraTower_Investment", 226, 588, .43)
    art.put("SkateForge_Investment", 402, 594, .34)
    lake = blob([(-60, 640), (60, 616), (230, 608), (420, 614), (600, 640), (600, 778), (400, 796), (180, 792), (-60, 770)])
    art.solid(lake, "#A9DDF0", 0, line=4, detail=lambda: (
        art.fill("M-40 660L120 610H190L-40 730ZM250 800L520 610H570L330 800Z", WHITE, .4),
        art.stroke("M40 700l34 10l20 -12M360 690l26 14l34 -6l14 12M180 752l22 -8l30 12", "#E9FAFF", 3)))
    art.put("DogSledge_Side_Full_1", 250, 698, .62)
    art.put("IceHole_Investment", 440, 706, .38)
    art.bank([(-60, 776), (70, 762), (210, 786), (350, 774), (600, 790)], "#F7FCFF")
    art.put("Frostmere_Pine", 38, 806, .86)
    art.put("CocoaIgloo_Investment", 152, 848, .56)
    art.put("MittenLoft_Investment", 390, 872, .5)
    art.put("Frostmere_Snowman", 258, 872, .7)
    art.put("Frostmere_Pine", 520, 850, .94)
    art.bank([(-60, 872), (90, 856), (250, 884), (420, 872), (600, 888)], WHITE, 10)
    for i, (x, y) in enumerate(scatter(60, 960)):
        art.fill(ellipse(x, y, 1.6 + i % 4), WHITE, .8)
    art.save_as_background()


def reedwater():
    art = Journey("Reedwater")
    art.sky((0, "#5B3F86"), (.26, "#B5568C"), (.46, "#F58A6A"), (.62, "#FFD08A"))
    art.glow(290, 470, 230, "#FFF0B8", .9).fill(ellipse(290, 470, 58), "#FFF3C8")
    for x, y, w, o in ((90, 120, 190, .25), (440, 190, 210, .3), (240, 300, 150, .3), (500, 380, 170, .4)):
        cloud(art, x, y, w, "#FFD9B8", "#F5A58A", opacity=o)
    for cx, top, w, h, colour in ((70, 436, 230, 200, "#A3628F"), (470, 424, 260, 220, "#9A5C90"), (180, 480, 210, 150, "#B8708F"), (380, 486, 200, 150, "#B46C90")):
        art.fill(poly([(cx, top, 60), (cx + w / 2, top + h), (cx - w / 2, top + h)], 10), colour)
    art.fill("M0 576H540V960H0Z", art.gradient((0, "#FFC98A"), (.3, "#5FB8B0"), (1, "#236B80")))
    for i in range(22):
        y = 590 + i * 17
        x = 290 + (i * 83 % 240 - 120) * (.3 + i * .05)
        art.stroke(f"M{num(x - 18 - i * 1.5)} {y}H{num(x + 18 + i * 1.5)}", "#FFF0C0", 3, .45)
    art.line = 4
    art.put("Reedwater_Palm", 30, 612, .66)
    art.put("LanternPagoda_Investment", 150, 640, .52)
    art.put("LotusGarden_Investment", 420, 640, .42)
    art.put("Reedwater_Palm", 520, 622, .6, True)
    art.put("Punt_Side_Full_1", 282, 668, .5)
    art.put("NoodleKitchen_Investment", 124, 786, .54)
    art.put("MelonBarge_Investment", 408, 806, .52)
    art.put("Reedwater_Reeds", 262, 806, .6)
    for x, y, s in ((236, 846, 1), (330, 872, 1.25), (70, 850, 1.15), (470, 858, 1), (170, 900, 1.4)):
        art.glow(x, y - 10, 44 * s, "#FFD87A", .85)
        art.push(f"translate({x} {y}) scale({s})").solid(poly([(-16, 2), (16, 2), (10, 9), (-10, 9)], 2), "#F58BB0", 0)
        art.solid(rrect(-10, -20, 20, 22, 6), "#FFB84D", 4).fill(ellipse(0, -9, 4, 7), "#FFF6D0").pop()
    for x, s in ((20, 1.1), (96, .8), (424, .85), (508, 1.15)):
        art.put("Reedwater_Reeds", x, 970, s)
    for i, (x, y) in enumerate(scatter(26, 420, 520)):
        art.fill(ellipse(x, y, 2.2 + i % 3 * .6), "#FFF59A", .9)
    art.save_as_background()


if __name__ == "__main__":
    frostmere()
    reedwater()
