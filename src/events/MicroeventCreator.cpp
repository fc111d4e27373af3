#include "events/MicroeventCreator.h"

#include <fmt/format.h>

#include "core/configuration/ConfigManager.h"
#include "core/state/UserManager.h"
#include "engine/reflection/ValueTypes.h"
#include "leaderboards/ProgressionLeaderboardManager.h"

namespace wendlow {

namespace {

std::string GetDirectory(const MicroeventTemplateConfig& templateConfig) {
    return "config/microevents/" + templateConfig.name;
}

}  // namespace

std::unique_ptr<Microevent> MicroeventCreator::Get(const MicroeventTemplateConfig* templateConfig,
                                                   const MicroeventScheduleConfig* schedule) const {
    if (!templateConfig || !schedule)
        return nullptr;
    const std::string directory = GetDirectory(*templateConfig);
    const auto* trackers = m_configManager.GetConfig<Microevent::TrackerConfigs>(directory, templateConfig->trackers);
    const auto* milestones = m_configManager.GetConfig<Microevent::Milestones>(directory, templateConfig->milestones);
    const auto* tiers = GetTiers(*templateConfig);
    if (!trackers || !milestones || !tiers)
        return nullptr;
    return std::make_unique<Microevent>(*templateConfig, *schedule, *trackers, *milestones, *tiers);
}

const Microevent::Tiers* MicroeventCreator::GetTiers(const MicroeventTemplateConfig& templateConfig) const {
    return m_configManager.GetConfig<Microevent::Tiers>(GetDirectory(templateConfig), templateConfig.tiers);
}

void MicroeventPersistent::Save(const Microevent& microevent) {
    for (const ITracker* tracker : microevent.GetTrackers())
        UserManager::instance().SetCounter(GetTrackerKey(microevent, *tracker), tracker->GetOccurrencesCount());
}

void MicroeventPersistent::Load(Microevent& microevent) {
    for (ITracker* tracker : microevent.GetTrackers())
        tracker->SetOccurrencesCount(UserManager::instance().GetCounter(GetTrackerKey(microevent, *tracker)));
    microevent.Restore();
}

std::string MicroeventPersistent::GetTrackerKey(const Microevent& microevent, const ITracker& tracker) {
    return fmt::format("microevent_{}_{}", microevent.schedule.name, tracker.GetTrackerName());
}

}  // namespace wendlow
