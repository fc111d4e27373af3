#!/usr/bin/env python3
"""Writes the schedules of live events into content/config/UserEventsConfig.json, and for the embedded backend
content/backend/boards/Events.json: when the neighbours play for tokens, and how many they earn.

One a week, from Thursday to Monday, when it is evening in Europe and morning in America. The places take turns. Run it
again to lengthen the calendar or to add a place; what has begun or begins soon stays. With --clear it takes all schedules
out, and there are no events.
"""
import datetime
import json
import pathlib
import sys

sys.path.append(str(pathlib.Path(__file__).resolve().parents[1]))
import turns

FIRST = datetime.datetime(2026, 12, 24, 15, tzinfo=datetime.timezone.utc)
YEARS = 10
DAYS = 4
WEEK = datetime.timedelta(weeks=1)
EVENTS = ["Frostmere", "Reedwater"]
CONVERSION = {"Workers": 0.25}  # what remains of it is worth that much in the village
# Whoever comes three times a day for ten minutes has 600 tokens after the first day and 85,000 at the end; once a day, a
# quarter of it. In each league he meets neighbours who can beat him; in the highest also whoever hardly stops, and has
# 580,000.
NEIGHBOURS = {"perDay": [650, 1000, 1600, 5000], "growth": 3.4, "spread": 0.6}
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
        **NEIGHBOURS,
        **SCORE,
    }


def write(file, entries):
    rows = ",\n".join("    " + json.dumps(entry) for entry in entries)
    file.write_text(f"[\n{rows}\n]\n" if entries else "[]\n")


def main():
    content = pathlib.Path(__file__).resolve().parents[2] / "content"
    config = content / "config/UserEventsConfig.json"
    events = json.loads(config.read_text())
    starts = [FIRST + i * WEEK for i in range(YEARS * 52)]
    names = turns.deal(EVENTS, [start.date() for start in starts], turns.read(events["schedules"]))
    runs = [] if "--clear" in sys.argv else list(zip(names, starts, range(1, len(starts) + 1)))
    events["schedules"] = []
    rows = ",\n".join("    " + json.dumps(schedule(*run)) for run in runs)
    text = json.dumps(events, indent=2, ensure_ascii=False)
    config.write_text(text.replace('"schedules": []', f'"schedules": [\n{rows}\n  ]' if runs else '"schedules": []') +
                      "\n")
    write(content / "backend/boards/Events.json", [board(*run) for run in runs])


if __name__ == "__main__":
    main()
