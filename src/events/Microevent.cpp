#include "events/Microevent.h"

#include <algorithm>
#include <limits>

#include "leaderboards/ProgressionLeaderboardManager.h"

namespace wendlow {

namespace {

int ToScore(int64_t points) {
    return static_cast<int>(std::min<int64_t>(points, std::numeric_limits<int>::max()));
}

}  // namespace

Microevent::Microevent(const MicroeventTemplateConfig& templateConfig, const MicroeventScheduleConfig& scheduleConfig,
                       const TrackerConfigs& trackerConfigs, Milestones milestoneConfigs, Tiers tierConfigs)
    : name(templateConfig.name),
      iconName(templateConfig.iconName),
      schedule(scheduleConfig),
      startTime(scheduleConfig.GetStartTime()),
      endTime(scheduleConfig.GetEndTime()),
      milestones(std::move(milestoneConfigs)),
      tiers(std::move(tierConfigs)) {
    for (const std::shared_ptr<TrackerConfig>& config : trackerConfigs)
        if (config && config->tracker && std::ranges::count(config->scoringSteps, nullptr) == 0)
            m_trackers.push_back({config});
}

void Microevent::Start() {
    Finish();
    for (TrackerScore& tracker : m_trackers)
        m_connections += tracker.config->tracker->Subscribe([this, &tracker](ITracker&) { OnTrackedEvent(tracker); });
}

int Microevent::GetScoreByTracker(const ITracker& tracker) const {
    const auto found = std::ranges::find_if(
        m_trackers, [&](const TrackerScore& entry) { return entry.config->tracker.get() == &tracker; });
    return found == m_trackers.end() ? 0 : found->score;
}

std::vector<std::shared_ptr<ScoringStepConfig>> Microevent::GetAllScoreSteps() const {
    std::vector<std::shared_ptr<ScoringStepConfig>> steps;
    for (const TrackerScore& tracker : m_trackers)
        steps.insert(steps.end(), tracker.config->scoringSteps.begin(), tracker.config->scoringSteps.end());
    return steps;
}

std::vector<ITracker*> Microevent::GetTrackers() const {
    std::vector<ITracker*> trackers;
    for (const TrackerScore& tracker : m_trackers)
        trackers.push_back(tracker.config->tracker.get());
    return trackers;
}

void Microevent::Restore() {
    for (TrackerScore& tracker : m_trackers)
        tracker.score = CalculateScore(*tracker.config);
    RefreshScore();
    while (TryReachMilestone()) {
    }
}

// Each step pays at least one award, and the last one pays all that are left.
int Microevent::CalculateScore(const TrackerConfig& config) {
    const auto& steps = config.scoringSteps;
    int64_t score = 0;
    int remaining = std::max(0, config.tracker->GetOccurrencesCount());
    int award = 1;
    for (size_t i = 0; i < steps.size(); ++i) {
        const int price = std::max(1, steps[i]->occurrencesToScore);
        const int affordable = remaining / price;
        const bool isLast = i + 1 == steps.size();
        const int paid = isLast ? affordable : std::min(affordable, std::max(1, steps[i + 1]->startAt - award));
        score += int64_t{paid} * steps[i]->victoryPoints;
        remaining -= paid * price;
        award += paid;
        if (!isLast && award < steps[i + 1]->startAt)
            break;
        if (paid == 0)
            break;
    }
    return ToScore(score);
}

void Microevent::OnTrackedEvent(TrackerScore& tracker) {
    onCounted.Raise();
    const int before = std::exchange(tracker.score, CalculateScore(*tracker.config));
    if (tracker.score == before)
        return;
    RefreshScore();
    onScored.Raise(tracker.score - before);
    while (TryReachMilestone())
        onMilestoneReached.Raise(m_currentMilestone);
}

void Microevent::RefreshScore() {
    int64_t score = 0;
    for (const TrackerScore& tracker : m_trackers)
        score += tracker.score;
    m_score = ToScore(score);
}

bool Microevent::TryReachMilestone() {
    if (m_currentMilestone >= static_cast<int>(milestones.size()) || m_score < milestones[m_currentMilestone]->points)
        return false;
    ++m_currentMilestone;
    return true;
}

}  // namespace wendlow
