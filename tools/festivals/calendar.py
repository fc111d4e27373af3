#!/usr/bin/env python3
"""Writes content/MicroeventsConfig.json: which festivals there are, and when each comes; the prizes of their
leaderboards; and for the embedded backend content/backend/boards/Festivals.json: when the neighbours play for points,
and how many.

Two a week, from Tuesday and from Friday morning on, for two days each, in turn. Run it again to lengthen the calendar or
to add a festival; what has begun or begins soon stays.
"""
import datetime
import json
import math
import pathlib
import sys

sys.path.append(str(pathlib.Path(__file__).resolve().parents[1]))
import turns

CONTENT = pathlib.Path(__file__).resolve().parents[2] / "content"
FOLDERS = CONTENT / "microevents"
FIRST = datetime.date(2026, 12, 25)
LAST = datetime.date(2036, 12, 8)  # as the live events
DAYS = 2
MORNING = "05:00"
FESTIVALS = {  # name: (figure on the board, points, what a good player earns in a day)
    "LanternNight": ("FestivalLanterns", "Festival_Lantern", 3000),
    "HoneyFair": ("FestivalHoney", "Festival_Honey", 400),
    "KiteDays": ("FestivalKites", "Festival_Kite", 3400),
}
# Up to about the best half of those who play.
PRIZES = [  # (first place, last place, crate, fewest and most Sunstones)
    (1, 1, "Epic", (38, 42)),
    (2, 2, "Epic", (23, 27)),
    (3, 3, "Epic", (14, 16)),
    (4, 10, "Rare", (9, 11)),
    (11, 50, "Rare", (4, 6)),
    (51, 200, "Common", (4, 6)),
    (201, 500, "Common", (1, 3)),
    (501, 1000, "Common", None),
    (1001, 2000, "Daily", None),
]
CRATES = {  # (cards, rarity of the sure ones, how many of them)
    "Epic": (40, "Epic", 3),
    "Rare": (18, "Rare", 3),
    "Common": (8, "Rare", 1),
    "Daily": (4, "Common", 2),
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


def prize(festival, first, last, crate, sunstones):
    cards, rarity, sure = CRATES[crate]
    pack = {
        "$type": "PackRewards",
        "localizationKey": f"Crate_{crate}",
        "rarity": "Common" if crate == "Daily" else crate,
        "gameMode": "Default",
        "resourceTracked": "WorkerCard",
        "packSize": cards,
        "guaranteedRewardRolls": [
            {"rolls": 1, "reward": {"$type": "WorkerRarityCardReward", "rarity": rarity, "count": sure}}
        ],
        "extraRewardsLootTableName": "Crate_Village",
    }
    if sunstones:
        fewest, most = sunstones
        extra = {"$type": "ResourceRangeReward", "resourceName": "Premium", "min": fewest, "max": most}
        pack["extraReward"] = extra | {"locAmountKey": ""}
    letter = {
        "$type": "InboxReward",
        "customNameKey": f"Title_{festival}",
        "customDescriptionKey": "Microevent_Parcel" if crate == "Daily" else f"ShopItemTitle_Crate_{crate}",
        "reward": pack,
    }
    letters = [letter]
    if last <= 3:
        rosette = {"$type": "ItemReward", "name": "FestivalRosette"}
        letters.append({"$type": "InboxReward", "customNameKey": f"Title_{festival}", "reward": rosette})
    return {"minPosition": first, "maxPosition": last, "rewards": letters}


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


def grain(festival):
    """What all scores are multiples of."""
    trackers = json.loads((FOLDERS / festival / f"{festival}Trackers.json").read_text())
    return math.gcd(*(step["victoryPoints"] for tracker in trackers for step in tracker["scoringSteps"]))


def board(name, day, number):
    start = datetime.datetime.fromisoformat(f"{day} {MORNING}+00:00")
    return {
        "name": f"microEvent_progression_{number}",
        "start": int(start.timestamp()),
        "end": int((start + datetime.timedelta(days=DAYS)).timestamp()),
        "perDay": FESTIVALS[name][2],
        "grain": grain(name),
    }


def lines(entries):
    return ",\n".join("    " + json.dumps(entry) for entry in entries)


def main():
    all_days = (FIRST + datetime.timedelta(days=n) for n in range((LAST - FIRST).days + 1))
    days = [day for day in all_days if day.weekday() in (1, 4)]
    config = CONTENT / "MicroeventsConfig.json"
    names = turns.deal(list(FESTIVALS), days, turns.read(json.loads(config.read_text())["schedules"]))
    templates = lines(template(name, *parts) for name, parts in FESTIVALS.items())
    runs = list(zip(names, days, range(1, len(days) + 1)))
    schedules = lines(schedule(*run) for run in runs)
    config.write_text(f'{{\n  "templates": [\n{templates}\n  ],\n  "schedules": [\n{schedules}\n  ]\n}}\n')
    for name in FESTIVALS:
        prizes = lines(prize(name, *parts) for parts in PRIZES)
        (FOLDERS / name / f"{name}Tiers.json").write_text(f"[\n{prizes}\n]\n")
    (CONTENT / "backend/boards/Festivals.json").write_text(f"[\n{lines(board(*run) for run in runs)}\n]\n")


if __name__ == "__main__":
    main()
