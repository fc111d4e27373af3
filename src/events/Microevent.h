#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "events/MicroeventsConfig.h"

namespace wendlow {

class ProgressionLeaderboardTierConfig;

// A short challenge beside the usual game: the player's actions score, and points reach milestones. The score follows
// from what the trackers have counted.
class Microevent {
public:
    using TrackerConfigs = std::vector<std::shared_ptr<TrackerConfig>>;
    using Milestones = std::vector<std::shared_ptr<MicroeventMilestone>>;
    using Tiers = std::vector<std::shared_ptr<ProgressionLeaderboardTierConfig>>;

    const std::string name;  // of the template
    const std::string iconName;
    const MicroeventScheduleConfig& schedule;
    const int64_t startTime;  // of the server
    const int64_t endTime;
    const Milestones milestones;
    const Tiers tiers;

    Event<> onCounted;              // also when it doesn't score yet
    Event<int> onScored;            // by how much
    Event<int> onMilestoneReached;  // which, from 1; one call for each

    Microevent(const MicroeventTemplateConfig& templateConfig, const MicroeventScheduleConfig& scheduleConfig,
               const TrackerConfigs& trackerConfigs, Milestones milestoneConfigs, Tiers tierConfigs);

    // Listens to the trackers.
    void Start();
    void Finish() { m_connections.Clear(); }

    int GetScore() const { return m_score; }
    int GetCurrentMilestone() const { return m_currentMilestone; }  // how many have been reached
    int GetScoreByTracker(const ITracker& tracker) const;
    // The steps of all trackers, one after the other.
    std::vector<std::shared_ptr<ScoringStepConfig>> GetAllScoreSteps() const;
    std::vector<ITracker*> GetTrackers() const;
    // Call it after the saved counts were set: milestones that they reach were paid before the restart, and aren't paid
    // again.
    void Restore();

private:
    struct TrackerScore {
        std::shared_ptr<TrackerConfig> config;
        int score = 0;
    };

    static int CalculateScore(const TrackerConfig& config);
    void OnTrackedEvent(TrackerScore& tracker);
    void RefreshScore();
    bool TryReachMilestone();

    std::vector<TrackerScore> m_trackers;
    Connections m_connections;
    int m_score = 0;
    int m_currentMilestone = 0;
};

}  // namespace wendlow
