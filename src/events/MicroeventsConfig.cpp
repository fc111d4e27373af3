#include "events/MicroeventsConfig.h"

#include <limits>

#include "core/time/TimeHelper.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/prerequisites/TimePrerequisites.h"
#include "rewards/kinds/FeatureRewards.h"
#include "rewards/kinds/WorkerCardRewards.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventTemplateConfig)
WENDLOW_REGISTER(MicroeventScheduleConfig)
WENDLOW_REGISTER(MicroeventsConfig)
WENDLOW_REGISTER(ScoringStepConfig)
WENDLOW_REGISTER(TrackerConfig)
WENDLOW_REGISTER(MicroeventMilestone)

namespace {

template <class T>
const T* FindByName(const std::vector<std::shared_ptr<T>>& list, std::string_view name) {
    for (const std::shared_ptr<T>& entry : list)
        if (entry && entry->name == name)
            return entry.get();
    return nullptr;
}

// Letters are looked into.
const IReward* GetContent(const IReward& reward) {
    const auto* inbox = dynamic_cast<const InboxReward*>(&reward);
    return inbox ? inbox->reward.get() : &reward;
}

}  // namespace

int64_t MicroeventScheduleConfig::GetStartTime() const {
    const auto start = PrerequisiteHelper::GetPrerequisite<StartPrerequisite>(prereqs);
    return start ? start->GetTimestamp() : TimeHelper::ToServerTimestamp(std::numeric_limits<int>::max());
}

int64_t MicroeventScheduleConfig::GetEndTime() const {
    const auto end = PrerequisiteHelper::GetPrerequisite<EndPrerequisite>(prereqs);
    return end ? end->GetTimestamp() : 0;
}

const MicroeventTemplateConfig* MicroeventsConfig::GetTemplate(std::string_view name) const {
    return FindByName(templates, name);
}

const MicroeventScheduleConfig* MicroeventsConfig::GetSchedule(std::string_view name) const {
    return FindByName(schedules, name);
}

int MicroeventMilestone::GetCardCount() const {
    const IReward* reward = rewards.empty() ? nullptr : GetContent(*rewards.front());
    const auto* cards = dynamic_cast<const WorkerRarityCardReward*>(reward);
    return cards ? cards->count : 0;
}

// Its wearer isn't known in a live event.
const Sprite* MicroeventMilestone::GetOutfit() const {
    for (const auto& reward : rewards)
        if (const auto* cards = dynamic_cast<const WorkerCardReward*>(GetContent(*reward)))
            return cards->GetIcon(GameMode::Default);
    return nullptr;
}

}  // namespace wendlow
