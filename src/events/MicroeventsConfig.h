#pragma once

#include <memory>
#include <string>
#include <vector>

#include "events/MicroeventTemplateConfig.h"
#include "events/trackers/Tracker.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"

namespace wendlow {

struct Sprite;

// When a micro-event runs: from its start on, until the first of its conditions fails.
class MicroeventScheduleConfig : public Object {
public:
    std::string name;  // the player's counts go by it
    std::string templateName;
    int progressionLeaderboardIndex = 0;
    Prerequisites prereqs;

    // Server times. Without a start it never comes; without an end it is over.
    int64_t GetStartTime() const;
    int64_t GetEndTime() const;

    WENDLOW_DESCRIBE(MicroeventScheduleConfig, (), (name, templateName, progressionLeaderboardIndex, prereqs))
};

class MicroeventsConfig : public Object {
public:
    Prerequisites prereqs;
    std::vector<std::shared_ptr<MicroeventTemplateConfig>> templates;
    std::vector<std::shared_ptr<MicroeventScheduleConfig>> schedules;

    // The first of that name; null when there is none.
    const MicroeventTemplateConfig* GetTemplate(std::string_view name) const;
    const MicroeventScheduleConfig* GetSchedule(std::string_view name) const;

    WENDLOW_DESCRIBE(MicroeventsConfig, (), (prereqs, templates, schedules))
};

// What a tracker's occurrences are worth, up to the award with which the next step begins.
class ScoringStepConfig : public Object {
public:
    int victoryPoints = 0;
    int occurrencesToScore = 1;  // that one award takes
    int startAt = 1;             // the tracker's first award of this step; of no meaning for the first
    std::string localizationKey;
    std::string iconName;

    WENDLOW_DESCRIBE(ScoringStepConfig, (), (victoryPoints, occurrencesToScore, startAt, localizationKey, iconName))
};

class TrackerConfig : public Object {
public:
    std::shared_ptr<ITracker> tracker;
    std::vector<std::shared_ptr<ScoringStepConfig>> scoringSteps;

    WENDLOW_DESCRIBE(TrackerConfig, (), (tracker, scoringSteps))
};

class MicroeventMilestone : public Object {
public:
    int points = 0;
    Rewards rewards;  // first the workers' cards, whose number is shown; they may come through the inbox

    int GetCardCount() const;
    // Of the outfit among them. Null for none.
    const Sprite* GetOutfit() const;

    WENDLOW_DESCRIBE(MicroeventMilestone, (), (points, rewards))
};

}  // namespace wendlow
