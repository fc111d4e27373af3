#!/usr/bin/env python3
"""Trophies: golden cups, each with what it was won for."""
from artkit import *
from emblems import EMBLEMS
from icons import ICONS

# Name: the ribbon's colour, and the picture in front of the cup with its size.
TROPHIES = {
    "FullPurse": (ROOF, "ResourceIcon_Points", 0.56),
    "MasterBuilder": (BLUE, "InvestmentIcon_Pottery", 0.5),
    "HoneyHarvest": (MEADOW, "InvestmentIcon_HoneyTerrace", 0.5),
    "PortersPride": (VIOLET, "InvestmentIcon_Porter", 0.5),
    "CloudTrade": (BLUE, "InvestmentIcon_SkyHarbour", 0.5),
    "WellRun": (ROOF, "ButtonIcon_Automate", 0.56),
    "Gallery": (VIOLET, "ResourceIcon_WorkerCard", 0.56),
    "GoodTeachers": (MEADOW, "ResourceIcon_Workers", 0.56),
    "PromiseKeeper": (ROOF, "ButtonIcon_Check", 0.54),
    "Summiteer": (BLUE, "ButtonIcon_Map", 0.56),
    "Sunstruck": (VIOLET, "ResourceIcon_Premium", 0.54),
    "WholeShelf": (ROOF, "ButtonIcon_Trophy", 0.54),
}


def ribbon(art, colour):
    for side in (-1, 1):
        art.push(f"translate(80 92) scale({side} 1)")
        art.solid("M10 4L62 30L50 38L52 54L4 34Z", colour, 5, line=5).pop()


def cup(art):
    art.rope("M40 34H16Q14 78 50 84M120 34H144Q146 78 110 84", HONEY, 10, 5.5)
    art.solid(rrect(69, 96, 22, 34, 5), "#E89A2E", 4)
    art.solid("M32 14H128Q132 106 80 108Q28 106 32 14Z", HONEY, 10, line=6)
    art.solid(rrect(26, 8, 108, 18, 9), "#FFD778", 5, line=6)
    art.solid(rrect(42, 124, 76, 28, 8), WOOD, 7, line=6)
    art.stroke("M45 36Q45 62 55 78", WHITE, 7, .85)


def picture(art, name, size):
    emblem = EMBLEMS.get(name.removeprefix("InvestmentIcon_"))
    paint = emblem[1] if emblem else ICONS[name][0]
    half = 80 if emblem else 64
    art.push(f"translate(80 72) scale({size}) translate({-half} {-half})")
    paint(art)
    art.pop()


if __name__ == "__main__":
    for name, (colour, of, size) in TROPHIES.items():
        art = Art(160, 160)
        cup(art)
        ribbon(art, colour)
        picture(art, of, size)
        art.save("icons", "TrophyIcon_" + name)
