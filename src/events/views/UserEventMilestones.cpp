#include "events/views/UserEventMilestones.h"

#include "core/state/UserModel.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "events/EventPassManager.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "events/views/UserEventDialogs.h"
#include "progression/trophies/TrophyConfigs.h"
#include "progression/trophies/TrophyManager.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(UserEventMilestoneGifts)
WENDLOW_REGISTER(UserEventMilestoneRow)
WENDLOW_REGISTER(UserEventMilestoneCell)

UserEventMilestones::UserEventMilestones(const UserEventScheduleConfig& schedule) {
    UserEventManager& events = UserEventManager::instance();
    std::ranges::copy(events.GetEventTrophyConfigs(schedule.templateName), std::back_inserter(m_configs));
    if (events.HasEventUserModel(schedule.name))
        m_user = events.GetEventUserModel(schedule.name);
}

int UserEventMilestones::GetAchievedTier(const ITrophyConfig& milestone) const {
    const TrophyModels* models = m_user ? m_user->trophies.Find(milestone.GetTrophyType()) : nullptr;
    const auto* model = models ? models->Find(milestone.GetName()) : nullptr;
    return model && *model ? (*model)->achievedTier : 0;
}

bool UserEventMilestones::HasPass() const {
    return m_user && m_user->flags.Get(EventPassManager::EVENT_PASS_ACTIVE);
}

void UserEventMilestoneGifts::Populate(const UserEventMilestones& milestones, const ITrophyConfig& milestone,
                                       int tier) {
    const Rewards& rewards = milestone.GetRewards(tier);
    if (!rewards.empty() && rewards.front()) {
        SetSprite(rewardIcon, rewards.front()->GetIcon());
        SetText(rewardText, rewards.front()->LocalizeAmount(1));
    }
    const Rewards& more = TrophyManager::instance().GetEventPassTrophyTierRewards(&milestone, tier);
    const bool isReached = tier <= milestones.GetAchievedTier(milestone);
    const bool hasMore = DialogHelper::IsEventPassEnabled() && !more.empty() && more.front();
    SetActive(eventPassReward, hasMore);
    if (hasMore) {
        SetSprite(eventPassRewardIcon, more.front()->GetIcon());
        SetText(eventPassRewardText, more.front()->LocalizeAmount(1));
        SetActive(eventPassLock, !milestones.HasPass());
        SetActive(eventPassCheckmark, isReached && milestones.HasPass());
    }
    SetActive(checkmark, isReached);
}

void UserEventMilestoneRow::Populate(const UserEventMilestones& milestones) {
    GetObject().DestroyChildrenNow();
    for (const auto& milestone : milestones.GetConfigs())
        for (int tier = 1; tier <= milestone->GetMaxTier(); ++tier)
            ViewLibrary::Copy(*milestoneGifts, &GetObject())
                .GetComponent<UserEventMilestoneGifts>()
                ->Populate(milestones, *milestone, tier);
}

void UserEventMilestoneCell::Populate(const UserEventMilestones& milestones, const ITrophyConfig& milestone, int tier) {
    SetText(descriptionText, milestone.LocalizeDescription(tier, nullptr));
    gifts->Populate(milestones, milestone, tier);
    const auto objective = milestone.GetObjective(tier, nullptr);
    const bool isNext = tier == milestones.GetAchievedTier(milestone) + 1;
    SetActive(nextFrame, isNext);
    SetActive(progressBar, isNext && objective);
    if (!isNext || !objective)
        return;
    progressBar->SetTextFormatter([](const BaseProgressBarBehaviour& bar) {
        return StringUtil::Abbreviate(bar.GetCurrentValue()) + "/" + StringUtil::Abbreviate(bar.GetMaxValue());
    });
    progressBar->SetMaxValue(objective->GetRequiredAmount());
    progressBar->SetCurrentValue(objective->GetCurrentAmount());
}

bool UserEventMilestoneCell::PopulateNext(const UserEventMilestones& milestones) {
    const TrophyConfigList& configs = milestones.GetConfigs();
    const auto open = std::ranges::find_if(configs, [&](const auto& milestone) {
        return milestones.GetAchievedTier(*milestone) < milestone->GetMaxTier();
    });
    SetActive(!configs.empty());
    if (configs.empty())
        return false;
    const ITrophyConfig& shown = open == configs.end() ? *configs.back() : **open;
    Populate(milestones, shown, std::min(milestones.GetAchievedTier(shown) + 1, shown.GetMaxTier()));
    return open != configs.end();
}

}  // namespace wendlow
