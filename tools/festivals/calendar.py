#!/usr/bin/env python3
"""Writes content/config/MicroeventsConfig.json: which festivals there are, and when each comes; and for the embedded
backend content/backend/boards/Festivals.json: when the neighbours play for points, and how many.

Two a week, from Tuesday and from Friday morning on, for two days each, in turn. Run it again to lengthen the calendar;
what has begun must keep its name, since players' scores go by it.
"""
import datetime
import json
import pathlib

FIRST = datetime.date(2026, 12, 25)
LAST = datetime.date(2028, 12, 31)
DAYS = 2
MORNING = "05:00"
FESTIVALS = {  # name: (figure on the board, points, what a good player earns in a day)
    "LanternNight": ("FestivalLanterns", "Festival_Lantern", 1200),
    "HoneyFair": ("FestivalHoney", "Festival_Honey", 1000),
    "KiteDays": ("FestivalKites", "Festival_Kite", 1100),
}
# Not before the player knows how a village runs by itself. Lasting, so that a festival doesn't end with a new village.
KNOWS_AUTOMATION = {"$type": "StatisticPrerequisite", "name": "InvestmentAutomate_All", "value": 3}


def template(name, figure, icon, _):
    return {
        "name": name,
        "characterTemplateName": figure,
        "iconName": icon,
        "trackers": f"{name}Trackers",
        "milestones": f"{name}Milestones",
        "tiers": f"{name}Tiers",
    }


def schedule(name, day, number):
    end = day + datetime.timedelta(days=DAYS)
    return {
        "name": f"{name}_{day}",
        "templateName": name,
        "progressionLeaderboardIndex": number,
        "prereqs": [
            {"$type": "StartPrerequisite", "date": f"{day} {MORNING}"},
            {"$type": "EndPrerequisite", "date": f"{end} {MORNING}"},
            KNOWS_AUTOMATION,
        ],
    }


def board(name, day, number):
    start = datetime.datetime.fromisoformat(f"{day} {MORNING}+00:00")
    return {
        "name": f"microEvent_progression_{number}",
        "start": int(start.timestamp()),
        "end": int((start + datetime.timedelta(days=DAYS)).timestamp()),
        "perDay": FESTIVALS[name][2],
        "grain": 10,
    }


def lines(entries):
    return ",\n".join("    " + json.dumps(entry) for entry in entries)


def main():
    all_days = (FIRST + datetime.timedelta(days=n) for n in range((LAST - FIRST).days + 1))
    days = [day for day in all_days if day.weekday() in (1, 4)]
    names = list(FESTIVALS)
    templates = lines(template(name, *parts) for name, parts in FESTIVALS.items())
    runs = [(names[i % len(names)], day, i + 1) for i, day in enumerate(days)]
    schedules = lines(schedule(*run) for run in runs)
    content = pathlib.Path(__file__).resolve().parents[2] / "content"
    (content / "config/MicroeventsConfig.json").write_text(
        f'{{\n  "templates": [\n{templates}\n  ],\n  "schedules": [\n{schedules}\n  ]\n}}\n')
    (content / "backend/boards/Festivals.json").write_text(f"[\n{lines(board(*run) for run in runs)}\n]\n")


if __name__ == "__main__":
    main()
