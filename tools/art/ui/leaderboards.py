#!/usr/bin/env python3
"""Draws the pictures of the leaderboards: medals, and the plates on which players stand."""
from artkit import *

PLACES = {"1": "#FFC94D", "2": "#C9D3E2", "3": "#E59A62"}
PLAIN = "#F3E2C0"


def medal(colour, ribbon):
    """A disc with a ribbon; the place's number is written on it."""
    art = Art(112, 112)
    for side in (-1, 1):
        art.solid(poly([(56 + side * 4, 62), (56 + side * 34, 62), (56 + side * 38, 106), (56 + side * 23, 97), (56 + side * 8, 107)], 4),
                  ribbon, 4, line=4.5)
    art.solid(star(56, 48, 46, 40, 12, 7), shadow(colour, .12), 5)
    art.solid(ellipse(56, 48, 31), light(colour, .25), 4, line=4)
    return art.stroke("M34 44Q36 28 50 23", WHITE, 5, .8)


def plate(colour):
    """A board with a lit edge, as wide as its row."""
    art = Art(96, 104, border=(36, 36, 36, 40))
    art.solid(rrect(3, 3, 90, 98, 24), colour, 0, line=5, detail=lambda: (
        art.fill("M0 90H96V104H0Z", shadow(colour, .25)), art.stroke(rrect(9, 9, 78, 140, 18), light(colour, .75), 5)))
    return art


def own_frame():
    """Around the player's own row."""
    art = Art(96, 104, border=(36, 36, 36, 40))
    for width, opacity in ((14, .35), (8, 1)):
        art.stroke(rrect(8, 8, 80, 88, 21), "#5DBB63", width, opacity)
    return art.stroke(rrect(8, 8, 80, 88, 21), "#D8F7B8", 3)


# --- Leagues: birds, the higher they fly the higher ----------------------------------------------------------------

LEAGUES = []


def league(sky, ring):
    """A medallion with a bird in the sky, 256 wide."""
    def register(paint):
        LEAGUES.append((paint, sky, ring))
        return paint
    return register


def medallion(paint, sky, ring):
    art = Art(256, 256, line=7)
    art.solid(star(128, 128, 124, 112, 16, 10), ring, 9)
    art.solid(ellipse(128, 128, 95), sky, 0, line=6, detail=lambda: (
        art.fill(ellipse(70, 196, 58, 26), WHITE, .75), art.fill(ellipse(150, 212, 76, 30), WHITE, .9), art.fill(ellipse(206, 176, 42, 18), WHITE, .6)))
    art.stroke("M46 96Q62 56 102 42", WHITE, 8, .6)
    art.push("translate(128 122)")
    paint(art)
    return art.pop()


def beak_eye(art, x, y, beak, s=1.0):
    art.solid(poly([(x + 14 * s, y - 7 * s), (x + 42 * s, y + 3 * s), (x + 14 * s, y + 13 * s)], 4), beak, 3, line=5)
    art.fill(ellipse(x, y, 6.5 * s), INK).fill(ellipse(x - 2 * s, y - 2.5 * s, 2.4 * s), WHITE)


@league("#BFE3D0", "#C98B4B")
def sparrow(art):
    art.solid("M-50 14L-94 -2L-88 26L-48 38Z", "#7D5238", 4)
    art.rope("M-6 52V74M16 52V74", "#D98A3A", 5, 4)
    art.solid(blob([(-60, 12), (-30, -24), (10, -50), (46, -44), (58, -14), (48, 28), (14, 56), (-30, 48)]), "#C98B5A", 7)
    art.fill(blob([(4, 10), (40, -8), (50, 14), (36, 40), (8, 50), (-16, 42)]), "#FFE9CC")
    art.solid(blob([(-58, 14), (-26, -10), (8, 2), (0, 28), (-34, 38)]), "#8E5A38", 5)
    art.fill(blob([(0, -44), (24, -54), (48, -42), (36, -32), (10, -30)]), "#8E5A38")
    beak_eye(art, 36, -20, "#F2A03D")


@league("#9FD6EE", "#C9D3E2")
def swallow(art):
    art.solid("M-34 12L-104 44L-64 14L-108 -8L-30 -10Z", "#2F5E93", 5)
    art.solid(poly([(-30, -8, 10), (-46, -84, 4), (26, -22, 14)], 8), "#3E78B8", 6)
    art.solid(blob([(-44, 4), (-4, -24), (44, -26), (64, -8), (44, 18), (0, 26)]), "#3E78B8", 6)
    art.fill(blob([(-20, 14), (20, 4), (52, 0), (40, 17), (0, 24)]), "#FFF6E3")
    art.fill(blob([(44, -4), (62, -4), (52, 10), (40, 8)]), ROOF)
    art.solid(poly([(-24, 4, 10), (-8, 82, 4), (28, 12, 14)], 8), "#2F5E93", 6)
    beak_eye(art, 46, -12, "#4E4A5E", .7)


@league("#F8C9A0", "#FFC94D")
def crane(art):
    art.rope("M-30 26L-92 52M-24 34L-84 66", "#D98A3A", 4, 4)
    art.solid(poly([(-36, 6, 10), (-70, -84, 6), (-20, -66, 8), (22, -6, 12)], 10), WHITE, 7, "#D7DDEA")
    art.fill("M-70 -84L-44 -74L-46 -40Z", "#4E4A5E")
    art.rope("M20 6Q52 2 50 -26Q50 -44 66 -48", WHITE, 13, 6)
    art.solid(blob([(-52, 18), (-10, -12), (30, 0), (26, 26), (-12, 36)]), WHITE, 7, "#D7DDEA")
    art.solid(ellipse(68, -50, 15, 13), WHITE, 3, "#D7DDEA", line=6).fill(ellipse(66, -58, 10, 6), RED)
    art.solid(poly([(80, -54), (112, -42), (80, -42)], 3), "#F2A03D", 2, line=5).fill(ellipse(72, -50, 3.6), INK)


@league("#8F9BE0", "#B48AEE")
def eagle(art):
    for side in (-1, 1):
        art.push(f"scale({side} 1)")
        art.solid(poly([(14, -8, 10), (62, -64, 14), (108, -58, 8), (100, -30, 6), (106, -8, 6), (86, 4, 6), (84, 24, 6), (62, 22, 6), (20, 42, 8)], 8), "#7D4B2F", 6)
        art.stroke("M60 -30L88 -34M52 -8L86 -8M46 8L68 10", "#5B3422", 5)
        art.pop()
    art.solid(poly([(-22, 36), (22, 36), (32, 86), (12, 76), (0, 90), (-12, 76), (-32, 86)], 6), WHITE, 5, "#D7DDEA")
    art.solid(blob([(-28, 0), (0, -22), (28, 0), (24, 46), (0, 60), (-24, 46)]), "#8E5A38", 6)
    art.solid(blob([(-30, -20), (-24, -52), (0, -64), (24, -52), (30, -20), (14, 2), (0, 8), (-14, 2)]), WHITE, 6, "#D7DDEA")
    art.solid(poly([(-13, -28, 4), (13, -28, 4), (0, 6, 5)], 5), HONEY, 4, line=5)
    for side in (-1, 1):
        art.fill(ellipse(side * 15, -34, 5.5), INK).stroke(f"M{side * 24} -46L{side * 8} -40", INK, 5)


if __name__ == "__main__":
    for number, (paint, sky, ring) in enumerate(LEAGUES):
        medallion(paint, sky, ring).save("ui", f"LeagueIcon_{number}")
    for place, colour in PLACES.items():
        medal(colour, {"1": ROOF, "2": BLUE, "3": GREEN}[place]).save("ui", "Leaderboard_Medal_" + place)
        plate(mix(colour, "#FFF6E3", .45)).save("ui", "Leaderboard_Plate_" + place)
    plate(PLAIN).save("ui", "Leaderboard_Plate")
    own_frame().save("ui", "Leaderboard_OwnFrame")
