#!/usr/bin/env python3
"""Writes content/config/MicroeventsConfig.json: which festivals there are, and when each comes.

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
FESTIVALS = {  # name: (figure on the board, points)
    "LanternNight": ("FestivalLanterns", "Festival_Lantern"),
    "HoneyFair": ("FestivalHoney", "Festival_Honey"),
    "KiteDays": ("FestivalKites", "Festival_Kite"),
}
# Not before the player knows how a village runs by itself. Lasting, so that a festival doesn't end with a new village.
KNOWS_AUTOMATION = {"$type": "StatisticPrerequisite", "name": "InvestmentAutomate_All", "value": 3}


def template(name, figure, icon):
    return {
        "name": name,
        "characterTemplateName": figure,
        "iconName": icon,
        "trackers": f"{name}Trackers",
        "milestones": f"{name}Milestones",
        "tiers": f"{name}Tiers",
    }


def schedule(name, day):
    end = day + datetime.timedelta(days=DAYS)
    return {
        "name": f"{name}_{day}",
        "templateName": name,
        "prereqs": [
            {"$type": "StartPrerequisite", "date": f"{day} {MORNING}"},
            {"$type": "EndPrerequisite", "date": f"{end} {MORNING}"},
            KNOWS_AUTOMATION,
        ],
    }


def lines(entries):
    return ",\n".join("    " + json.dumps(entry) for entry in entries)


def main():
    all_days = (FIRST + datetime.timedelta(days=n) for n in range((LAST - FIRST).days + 1))
    days = [day for day in all_days if day.weekday() in (1, 4)]
    names = list(FESTIVALS)
    templates = lines(template(name, *parts) for name, parts in FESTIVALS.items())
    schedules = lines(schedule(names[i % len(names)], day) for i, day in enumerate(days))
    path = pathlib.Path(__file__).resolve().parents[2] / "content/config/MicroeventsConfig.json"
    path.write_text(f'{{\n  "templates": [\n{templates}\n  ],\n  "schedules": [\n{schedules}\n  ]\n}}\n')


if __name__ == "__main__":
    main()
