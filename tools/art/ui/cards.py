#!/usr/bin/env python3
"""Worker cards: faces and frames by rarity, the back, silhouettes and card stacks."""
from artkit import *

RARITIES = {"Common": "#8DBB7B", "Rare": "#4FA3D1", "Epic": "#9A6FD6", "Legendary": HONEY}
WIDTH, HEIGHT = 300, 420


def gem(art, x, y, colour, r=24):
    art.solid(poly([(x, y - r), (x + r, y), (x, y + r), (x - r, y)], 5), colour, 0, line=6)
    art.fill(poly([(x, y - r * .7), (x + r * .7, y), (x, y), (x - r * .7, y)], 1), light(colour, .6))
    art.fill(poly([(x, y), (x + r * .7, y), (x, y + r * .7)], 1), shadow(colour, .25))


def rays(art, cx, cy, colour, count=12, opacity=.5):
    for i in range(count):
        a, b = (math.radians((i + k) * 360 / count) for k in (0, .5))
        art.fill(f"M{cx} {cy}L{num(cx + 400 * math.cos(a))} {num(cy + 400 * math.sin(a))}L{num(cx + 400 * math.cos(b))} "
                 f"{num(cy + 400 * math.sin(b))}Z", colour, opacity)


def ornaments(art, rarity, colour):
    if rarity in ("Epic", "Legendary"):
        for flip in ("", f"translate({WIDTH} 0) scale(-1 1)"):
            art.push(flip)
            art.solid("M126 22Q96 -2 62 12Q76 16 78 24Q92 38 126 36Z", light(colour, .35), 4, line=5)
            art.pop()
    if rarity == "Legendary":
        art.solid(poly([(112, 40), (106, 6), (130, 18), (150, 2), (170, 18), (194, 6), (188, 40)], 5), "#FFE27A", 5, line=6)
    if rarity != "Common":
        for x in (26, WIDTH - 26):
            gem(art, x, 312, light(colour, .2), 13)
    gem(art, 150, 312, colour if rarity != "Legendary" else ROOF, 21)


def hanger(art, x, y, s=1.0):
    art.push(f"translate({x} {y}) scale({s})")
    art.rope("M0 -4V-12Q12 -14 10 -24Q6 -32 -4 -28", "#B9C6DA", 5, 4.5)
    art.solid(poly([(0, -8), (44, 18), (38, 28), (-38, 28), (-44, 18)], 7), WOOD, 4, line=5).pop()


def drapes(art, colour):
    """The window of an outfit's card: a wardrobe behind curtains."""
    cloth = shadow(colour, .22)
    for flip in ("", f"translate({WIDTH} 0) scale(-1 1)"):
        art.push(flip).solid("M22 30H124Q108 120 64 176Q50 200 66 316H22Z", cloth, 6, line=6)
        art.stroke("M48 44Q56 110 38 176M84 44Q82 110 54 158M44 214Q38 262 46 310", shadow(cloth, .3), 5)
        art.solid(rrect(26, 176, 42, 16, 7), HONEY, 3, line=5).pop()


def card(rarity, is_outfit=False):
    colour = RARITIES[rarity]
    art = Art(WIDTH, HEIGHT, line=7)
    body = rrect(5, 14, 290, 401, 38)
    art.solid(body, colour, 9, detail=lambda: art.stroke(rrect(13, 22, 274, 420, 30), light(colour, .6), 5))
    window = rrect(26, 36, 248, 276, 24)

    def scenery():
        art.fill(window, mix(colour, "#E8F8FF", .62))
        rays(art, 150, 190, WHITE, opacity=.38)
        art.fill("M0 300L70 206L112 250L176 176L300 300V330H0Z", mix(colour, WHITE, .5), .75)
        art.fill(ellipse(70, 318, 90, 42), WHITE, .85).fill(ellipse(190, 324, 110, 44), WHITE, .85)
    art.solid(window, WHITE, 0, line=6, detail=(lambda: (scenery(), drapes(art, colour))) if is_outfit else scenery)
    plate = rrect(26, 326, 248, 70, 20)
    art.push(clip=plate).fill(plate, SAND).fill(rrect(26, 331, 248, 90, 18), CREAM).pop().stroke(plate, INK, 5)
    ornaments(art, rarity, colour)
    if is_outfit:
        hanger(art, 150, 40, .75)
    return art


def back():
    art = Art(WIDTH, HEIGHT, line=7)
    art.solid(rrect(5, 14, 290, 401, 38), CREAM, 8, SAND)
    inner = rrect(26, 35, 248, 358, 24)

    def pattern():
        for row in range(9):
            for column in range(-1, 7):
                x, y = 26 + column * 48 + row % 2 * 24, 60 + row * 44
                art.stroke(f"M{x} {y}l12 -15l12 15", "#7CB9DC", 4, .7)
    art.solid(inner, "#58A6D2", 0, line=6, detail=pattern)
    art.solid(ellipse(150, 214, 80), HONEY, 8)
    disc = ellipse(150, 214, 60)
    art.solid(disc, SKY, 0, line=5, detail=lambda: (
        art.fill("M84 270L140 178Q150 166 160 178L216 270Z", "#7E8DB8").fill("M150 171Q156 172 160 178L216 270H160Z", "#6474A4"),
        art.fill("M126 202L140 178Q150 166 160 178L174 202L162 198L150 210L138 198Z", WHITE),
        art.fill(ellipse(112, 262, 34, 18), WHITE).fill(ellipse(158, 270, 44, 22), WHITE).fill(ellipse(200, 260, 26, 16), WHITE)))
    for x, y in ((56, 66), (244, 66), (56, 362), (244, 362)):
        art.solid(star(x, y, 15, 7.5, r=4), HONEY, 3, line=4.5)
    return art


def silhouette(art, colour):
    art.solid("M46 236Q42 178 96 170Q80 156 78 128Q60 118 76 106Q78 52 128 52Q178 52 180 106Q196 118 178 128Q176 156 160 170Q214 178 210 236Z",
              shadow(colour, .45), 7, line=7)
    art.rope("M106 112Q106 90 128 90Q150 90 150 110Q150 124 136 130Q128 134 128 146M128 168V168.1", CREAM, 14, 5)


def tile(colour):
    art = Art(128, 128, border=(48, 48, 48, 48), line=5)
    art.solid(rrect(3, 3, 122, 122, 32), colour, 6, detail=lambda: art.stroke(rrect(9, 9, 113, 160, 27), light(colour, .6), 4))
    return art.solid(rrect(16, 16, 96, 94, 20), mix(colour, "#F4FBFF", .7), 0, line=4)


def stack(colour):
    art = Art(160, 160, line=6)
    for angle, shade in ((16, .35), (2, .15)):
        art.push(f"rotate({angle} 80 150)").solid(rrect(34, 18, 84, 116, 14), shadow(colour, shade), 5).pop()
    art.push("rotate(-12 80 150)").solid(rrect(34, 18, 84, 116, 14), colour, 6).solid(rrect(45, 29, 62, 94, 8), CREAM, 0, line=4)
    return art.solid(star(76, 78, 25, 12.5, r=5), colour, 4, line=5).pop()


if __name__ == "__main__":
    for rarity, colour in RARITIES.items():
        card(rarity).save("workers", "WorkerRarityIcon_" + rarity)
        card(rarity, True).save("workers", "WorkerSkinRarityIcon_" + rarity)
        tile(colour).save("workers", "Card_Frame_" + rarity)
        stack(colour).save("workers", "WorkerCardLoot_" + rarity)
        art = Art(256, 256)
        silhouette(art, colour)
        art.save("workers", "WorkerRaritySilhouetteIcon_" + rarity)
        art = Art(200, 200)
        panel = rrect(4, 4, 192, 192, 40)
        art.solid(panel, colour, 7, line=7, detail=lambda: (rays(art, 100, 100, WHITE, opacity=.25), art.glow(100, 100, 100, WHITE, .6)))
        art.save("workers", "WorkerRewardRarityIcon_" + rarity)
    art = Art(128, 128, line=6)
    art.solid(ellipse(64, 64, 57), VIOLET, 7)
    hanger(art, 64, 64, 1.05)
    art.save("workers", "Icon_Outfits")
    for name in ("Card_Back", "WorkerRarityIcon_Backing"):
        back().save("workers", name)
