#!/usr/bin/env python3
"""Writes the schedules of live events into content/config/UserEventsConfig.json, and for the embedded backend
content/backend/boards/Events.json: when the neighbours play for tokens, and how many they earn.

One a week, from Thursday to Monday, when it is evening in Europe and morning in America. The places take turns. Run it
again to lengthen the calendar; what has begun must keep its name, since the player's state is saved under it. With
--clear it takes all schedules out, and there are no events.
"""
import datetime
import json
import pathlib
import sys

FIRST = datetime.datetime(2026, 12, 24, 15, tzinfo=datetime.timezone.utc)
YEARS = 10
DAYS = 4
WEEK = datetime.timedelta(weeks=1)
EVENTS = {  # name: tokens that a good player earns in a day
    "Frostmere": 120,
    "Reedwater": 120,
}
CONVERSION = {"Workers": 0.25}  # what remains of it is worth that much in the village
# Leaderboards rank by tokens, and then by the time left of this many seconds since the start.
SCORE = {"factor": 10_000_000, "countdown": 2_592_000}


def schedule(name, start, number):
    end = start + datetime.timedelta(days=DAYS)
    return {
        "name": f"{number:03};{name.lower()}_event",
        "templateName": name,
        "progressionLeaderboardIndex": number,
        "useLeaderboardTiers": True,
        "previewTime": int((WEEK - datetime.timedelta(days=DAYS)).total_seconds()),
        "resourceConversionRates": CONVERSION,
        "prereqs": [
            {"$type": "StartPrerequisite", "date": f"{start:%Y-%m-%d %H:%M}"},
            {"$type": "EndPrerequisite", "date": f"{end:%Y-%m-%d %H:%M}"},
        ],
    }


def board(name, start, number):
    return {
        "name": f"{name.lower()}_event_progression_{number}",
        "start": int(start.timestamp()),
        "end": int((start + datetime.timedelta(days=DAYS)).timestamp()),
        "perDay": EVENTS[name],
        **SCORE,
    }


def write(file, entries):
    rows = ",\n".join("    " + json.dumps(entry) for entry in entries)
    file.write_text(f"[\n{rows}\n]\n" if entries else "[]\n")


def main():
    names = list(EVENTS)
    weeks = 0 if "--clear" in sys.argv else YEARS * 52
    runs = [(names[i % len(names)], FIRST + i * WEEK, i + 1) for i in range(weeks)]
    content = pathlib.Path(__file__).resolve().parents[2] / "content"
    config = content / "config/UserEventsConfig.json"
    events = json.loads(config.read_text())
    events["schedules"] = []
    rows = ",\n".join("    " + json.dumps(schedule(*run)) for run in runs)
    text = json.dumps(events, indent=2, ensure_ascii=False)
    config.write_text(text.replace('"schedules": []', f'"schedules": [\n{rows}\n  ]' if runs else '"schedules": []') +
                      "\n")
    write(content / "backend/boards/Events.json", [board(*run) for run in runs])


if __name__ == "__main__":
    main()
