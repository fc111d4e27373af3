#!/usr/bin/env python3
"""Writes the board's pictures to content/sprites/board. Run it after changing a drawing, then commit the SVG files.

usage: generate.py [GROUP...]      groups: buildings parts ground goods carriers walkers visitors festivals
                                   places
"""
import pathlib
import sys

sys.dont_write_bytecode = True

import frostmere
import reedwater
from buildings import *
from festivals import BANNER_H, BANNER_W, FESTIVALS, banner
from ground import *
from parts import HARBOURS, PARTS, PLACES, views
from visitors import *

OUT = pathlib.Path(__file__).resolve().parents[2] / "content/sprites/board"
VIEWS = OUT.parents[1] / "views/board/parts"


def save(folder, name, w, h, draw, outer=6.5, pivot=(0.5, 0), border=None):
    picture = Pic(w, h, outer=outer, pivot=pivot, border=border, seed=7)
    draw(picture)
    path = OUT / folder / f"{name}.svg"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(picture.svg())


def buildings():
    for s in SEASONS:
        folder = s.name.lower()
        for name, draw in (WORKSHOPS | {"Porter": porter}).items():
            save(folder, f"{name}{s.part}_Investment", W, H, lambda p: draw(p, s))
        save(folder, f"SkyHarbour{s.part}_Investment", *HARBOUR_SIZE, lambda p: sky_harbour(p, s))
        save(folder, f"EmptyPlot{s.part}", 420, 230, lambda p: empty_plot(p, s))
        save(folder, f"EmptyPier{s.part}", *PIER_SIZE, lambda p: empty_pier(p, s))
    save("common", "EmptyPlot_Locked", 420, 230, lambda p: empty_plot(p, SUMMER, True))


def parts():
    for name, (w, h, pivot, outer, draw) in PARTS.items():
        save("common", name, w, h, draw, outer, pivot)
    for building, view in (views(PLACES) | views(frostmere.MOVING) | views(reedwater.MOVING)).items():
        path = VIEWS / f"Parts_{building}.xml"
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(view)


HARBOUR_STEPS = 422


def ground():
    for s in SEASONS:
        folder = s.name.lower()
        save(folder, f"Terrace_Left{s.part}", ROW_W, ROW_H, lambda p: row(p, s, -1), 0)
        save(folder, f"Terrace_Right{s.part}", ROW_W, ROW_H, lambda p: row(p, s, 1), 0)
        save(folder, f"Terrace_Lowest{s.part}", ROW_W, ROW_H, lambda p: row(p, s, 1, HARBOUR_STEPS), 0)
        save(folder, f"Terrace_Cliff{s.part}", ROW_W, CLIFF_H, lambda p: cliff(p, s, HARBOUR_STEPS), 0)
        save(folder, f"Terrace_Summit{s.part}", ROW_W, SUMMIT_H, lambda p: summit(p, s), 0)
        for name, (w, h, draw) in DECOR.items():
            save(folder, name + s.part, w, h, lambda p: draw(p, s), 5)
    for hour, (sky, white, line) in HOURS.items():
        save("common", f"Sky_{hour}", 16, 512, lambda p: p.flat(rect(0, 0, 16, 512), p.gradient(sky)), 0)
        for i, top in enumerate((20, 24, 30)):
            color, shade = mix(white, line, 0.3 * i), mix(line, "#7F9CC4", 0.14 * i)
            save(
                "common",
                f"Cloud_Sea{i + 1}_{hour}",
                ROW_W,
                260,
                lambda p: cloud_bank(p, ROW_W, 260, top, i + 3, color, shade),
                0,
            )
    for name, (w, h, lobes) in CLOUDS.items():
        save("common", name, w, h, lambda p: cloud(p, w, h, lobes), 0, (0.5, 0.5))
    for name, (w, h, outer, draw) in ACCENTS.items():
        save("common", name, w, h, draw, outer, (0.5, 0) if name.startswith("Decor") else (0.5, 0.5))


BADGES = {
    "HoneyTerrace": HONEY,
    "HerbGarden": "#8ED06A",
    "Pottery": "#E8875F",
    "PaperMill": "#4D86C6",
    "CandleLoft": "#B797DE",
    "GlassHouse": "#7ED9CC",
    "KiteWorks": "#F0604D",
    "ClockLoft": "#A9475F",
    "MusicBoxStudio": "#F58FB0",
    "Observatory": "#5B5BB0",
}


def save_goods(folder, badges):
    for name, color in badges.items():
        good, draw = GOODS[name]
        save(folder, f"ResourceIcon_{good}", 160, 160, draw, 6, (0.5, 0.5))
        save_storage(folder, name, draw, color)


def save_storage(folder, name, draw, color):
    save(folder, f"InvestmentIcon_{name}_Storage_Full", 140, 130, lambda p: storage(p, draw, color), 5.5)
    save(folder, f"InvestmentIcon_{name}_Storage_Empty", 140, 130, lambda p: storage(p, None, color), 5.5)


def goods():
    save_goods("goods", BADGES)


def carriers():
    """Storages of the two that carry instead of make."""
    for name, color in (("Porter", ROOF), ("SkyHarbour", "#3F9EC2")):
        save_storage("goods", name, parcel, color)


def save_villagers(folder, names):
    for i in range(4):
        for name in names:
            save(folder, f"Drone_{name}_{i + 1}", 104, 130, lambda p: villager(p, name, i, True), 3.2)
            save(folder, f"Drone_{name}_Empty_{i + 1}", 104, 130, lambda p: villager(p, name, i, False), 3.2)


def walkers():
    save_villagers("walkers", BADGES)
    for i in range(4):
        for full, part in ((False, ""), (True, "_Full")):
            save("walkers", f"Porter_Side{part}_{i + 1}", 170, 140, lambda p: porter_side(p, i, full), 3.4)
            save("walkers", f"Porter_Up{part}_{i + 1}", 130, 150, lambda p: porter_up(p, i, full), 3.4)
            save("walkers", f"Porter_Down{part}_{i + 1}", 130, 150, lambda p: porter_down(p, i, full), 3.4)
    for i in range(2):
        save("walkers", f"Airship_{i + 1}", 300, 262, lambda p: airship(p, i, True), 6, (0.5, 0.5))
        save("walkers", f"Airship_Empty_{i + 1}", 300, 262, lambda p: airship(p, i, False), 6, (0.5, 0.5))
    save("walkers", "Airship_Sack", 44, 60, airship_sack, 4, (0.5, 1))
    save("walkers", "Drone_Shadow", 80, 24, lambda p: p.ground(40, 12, 30, 6, 0.4), 0, (0.5, 0.5))


def visitors():
    for name, (w, h, outer, pivot, draw) in VISITORS.items():
        save("visitors", name, w, h, draw, outer, pivot)
    for s in SEASONS:
        save(s.name.lower(), f"Scaffold{s.part}_Investment", W, H, lambda p: scaffold(p, s))


def festivals():
    for name, (w, h, outer, pivot, draw) in FESTIVALS.items():
        save("festivals", name, w, h, draw, outer, pivot)


def medallion(p, ring, color, draw):
    """The icon of a building: what it makes, in a ring."""
    p.shape(oval(80, 82, 72), ring, 5.5, (7, 7), (5, 5))
    p.shape(oval(80, 82, 57), light(color, 0.45), 4.6, (-5, -5), None, sil=False)
    p.nest(draw, 80, 80, 0.62, outer=7)


def places():
    """Where live events take place: each has a folder of its own, which is read only there."""
    for name, place in (("Frostmere", frostmere), ("Reedwater", reedwater)):
        folder = name.lower()
        for picture, (w, h, draw) in place.GROUND.items():
            save(folder, picture, w, h, draw, 0, (0.5, 0.5) if picture.startswith("Accent") else (0.5, 0))
        for thing, (w, h, outer, pivot, draw) in place.DECOR.items():
            save(folder, thing, w, h, draw, outer, pivot)
        for building, draw in place.BUILDINGS.items():
            save(folder, f"{building}_Investment", *(HARBOUR_SIZE if building in HARBOURS else (W, H)), draw)
        season = WINTER if place is frostmere else SUMMER
        save(folder, f"EmptyPlot_{name}", 420, 230, lambda p: empty_plot(p, season, soil=place.PLOT))
        save(folder, f"EmptyPier_{name}", *PIER_SIZE, lambda p: empty_pier(p, season))
        save_goods(folder, place.BADGES)
        save_villagers(folder, place.BADGES)
        for building, color in place.BADGES.items():
            draw = GOODS[building][1]
            save(folder, f"InvestmentIcon_{building}", 160, 160, lambda p: medallion(p, place.RING, color, draw), 0, (0.5, 0.5))
        for building, (color, draw) in place.CARRIERS.items():
            save_storage(folder, building, parcel, color)
            save(folder, f"InvestmentIcon_{building}", 160, 160, lambda p: medallion(p, place.RING, color, draw), 0, (0.5, 0.5))
        for i in range(4):
            for carrier, (w, h, draw) in place.PORTER.items():
                save(folder, f"{carrier}_Full_{i + 1}", w, h, lambda p: draw(p, i, True), 3.4)
                save(folder, f"{carrier}_{i + 1}", w, h, lambda p: draw(p, i, False), 3.4)
        for carrier, draw in place.SELLER.items():
            for i in range(2):
                save(folder, f"{carrier}_{i + 1}", 300, 262, lambda p: draw(p, i, True), 6, (0.5, 0.5))
                save(folder, f"{carrier}_Empty_{i + 1}", 300, 262, lambda p: draw(p, i, False), 6, (0.5, 0.5))
        # seen in the village too
        for token, draw in place.TOKENS.items():
            save("events", f"ResourceIcon_{token}_{name}", 160, 160, draw, 6, (0.5, 0.5))
        save("events", f"UserEventIcon_{name}", 160, 160, place.emblem, 0, (0.5, 0.5))
        save("events", f"UserEventBanner_{name}", BANNER_W, BANNER_H, lambda p: banner(p, *place.BANNER), 0, (0.5, 0.5))
        save("events", f"UserEventPromo_{name}", 300, 262, place.announcer, 6, (0.5, 0.5))


GROUPS = {
    "buildings": buildings,
    "parts": parts,
    "ground": ground,
    "goods": goods,
    "carriers": carriers,
    "walkers": walkers,
    "visitors": visitors,
    "festivals": festivals,
    "places": places,
}

if __name__ == "__main__":
    for group in sys.argv[1:] or GROUPS:
        GROUPS[group]()
