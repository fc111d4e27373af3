#!/usr/bin/env python3
"""Writes the board's pictures to content/sprites/board. Run it after changing a drawing, then commit the SVG files.

usage: generate.py [GROUP...]      groups: buildings parts
"""
import json
import pathlib
import sys

sys.dont_write_bytecode = True

from buildings import *
from parts import PARTS, places

OUT = pathlib.Path(__file__).resolve().parents[2] / "content/sprites/board"


def save(folder, name, w, h, draw, outer=6.5, pivot=(.5, 0), border=None):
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
    save("common", "EmptyPlot_Locked", 420, 230, lambda p: empty_plot(p, SUMMER, True))


def parts():
    for name, (w, h, pivot, outer, draw) in PARTS.items():
        save("common", name, w, h, draw, outer, pivot)
    (OUT / "parts.json").write_text(json.dumps(places(), indent=1) + "\n")


GROUPS = {"buildings": buildings, "parts": parts}

if __name__ == "__main__":
    for group in sys.argv[1:] or GROUPS:
        GROUPS[group]()
