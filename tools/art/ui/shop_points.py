#!/usr/bin/env python3
"""More goods of the market: coins in purses, jars and carts, and boots for all who walk."""
from artkit import *
from icons import speed
from shop import glints, ground, put, save


def coin(art):
    art.solid(ellipse(64, 64, 56), "#FFC93C", 9, "#E0912F", line=7)
    art.stroke(ellipse(64, 62, 39), "#E0912F", 5).solid(star(64, 62, 26, 12, r=4), "#FFF0B0", 0, line=0.1)
    art.stroke("M24 50Q30 32 46 24", WHITE, 7, .9)


def coins(art, places):
    for x, y, scale in places:
        put(art, coin, x, y, scale)


def purse(art):
    ground(art, 86)
    coins(art, ((102, 60, .42), (150, 58, .42), (126, 46, .46)))
    art.solid("M84 82Q128 98 172 82Q214 128 200 178Q190 206 128 206Q66 206 56 178Q42 128 84 82Z", "#D9824B", 9, line=7,
              detail=lambda: art.stroke("M92 106Q78 144 86 182M164 106Q178 144 170 182", "#A95A2E", 5, .7))
    art.solid("M78 72Q128 90 178 72Q186 84 176 95Q128 111 80 95Q70 84 78 72Z", "#EDA26E", 4, line=6)
    art.rope("M84 98Q128 114 172 98", CREAM, 7, 4.5)
    put(art, coin, 128, 154, .5)
    glints(art, (200, 52, 18))


def jar(art):
    ground(art, 84)
    glass = rrect(52, 58, 152, 148, 34)
    art.solid(glass, "#DDF4FA", 0, line=7)
    art.push(clip=glass)
    coins(art, ((84, 190, .44), (128, 194, .44), (172, 190, .44), (104, 164, .44), (152, 164, .44), (76, 144, .42),
                (126, 138, .44), (178, 142, .42), (100, 114, .4), (152, 112, .4)))
    art.fill("M40 40H256V256H40Z", "#DDF4FA", .18).pop().stroke(glass, INK, 7)
    art.stroke("M72 92V160", WHITE, 9, .85)
    art.solid(rrect(62, 30, 132, 34, 12), WOOD, 7, line=7)
    glints(art, (210, 54, 19), (38, 84, 13))


def cart(art):
    ground(art, 108)
    art.glow(128, 82, 98, "#FFF0B0", 1)
    coins(art, ((64, 104, .5), (194, 104, .5), (92, 82, .54), (164, 82, .54), (128, 60, .58), (128, 104, .56)))
    art.rope("M200 142L246 124", "#A96F3C", 9, 5)
    art.solid(poly([(26, 112), (226, 112), (200, 178), (54, 178)], 12), "#3E9C86", 9, line=7,
              detail=lambda: art.stroke("M20 130H236", "#8FD9C2", 6))
    for x in (84, 172):
        art.solid(ellipse(x, 178, 27), "#7D4B2F", 6, line=7).solid(ellipse(x, 178, 11), HONEY, 3, line=5)
    glints(art, (214, 42, 20), (38, 60, 14))


def boot_with(goods):
    def paint(art):
        ground(art, 74)
        put(art, speed, 118, 116, 1.42)
        goods(art)
    return paint


def parcel(art):
    art.push("translate(150 122) rotate(8)").solid(rrect(0, 0, 78, 66, 8), "#DBA263", 8, line=6.5)
    art.stroke("M39 4V62M4 32H74", ROOF, 9).pop()


def balloon(art):
    art.stroke("M178 108L184 140M204 108L198 140", INK, 5)
    art.solid(ellipse(191, 74, 38, 42), VIOLET, 8, line=6.5).stroke("M191 36V112M170 44Q160 74 172 106", light(VIOLET, .5), 5)
    art.solid(rrect(174, 138, 34, 24, 6), WOOD, 5, line=6)


def balloon_and_parcel(art):
    balloon(art)
    parcel(art)


if __name__ == "__main__":
    for name, paint in {"Points_1": purse, "Points_2": jar, "Points_3": cart, "Microboost_Collector": boot_with(parcel),
                        "Microboost_Seller": boot_with(balloon), "Microboost_Both": boot_with(balloon_and_parcel)}.items():
        art = Art(256, 224, line=6)
        paint(art)
        save(art, name)
