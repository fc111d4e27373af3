"""Whose turn it is in the calendars of festivals and of live events."""
import datetime
import sys

# What has begun must keep its name, since the players' states and scores go by it. What begins soon may have begun by
# the time when a new version reaches them.
SETTLED = datetime.timedelta(weeks=6)


def deal(names, days, known):
    """A name for each day, in turn. `known` is the calendar so far, by day; of that only what is far away may change."""
    limit = datetime.date.today() + SETTLED
    settled = {day: name for day, name in known.items() if day < limit}
    for day, name in settled.items():
        if day not in days or name not in names:
            sys.exit(f"{name} on {day} has begun or begins soon, and would vanish from the calendar.")
    turns = []
    for day in days:
        following = names[(names.index(turns[-1]) + 1) % len(names)] if turns else names[0]
        turns.append(settled.get(day, following))
    return turns


def read(schedules):
    """The calendar as it stands in the game's configuration."""
    return {
        datetime.date.fromisoformat(condition["date"][:10]): schedule["templateName"]
        for schedule in schedules for condition in schedule["prereqs"] if condition["$type"] == "StartPrerequisite"
    }
