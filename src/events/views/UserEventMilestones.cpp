#include "events/views/UserEventMilestones.h"

#include "core/state/UserModel.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "events/EventPassManager.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "events/views/TrophyTierCell.h"
#include "events/views/UserEventDialogs.h"
#include "progression/trophies/TrophyConfigs.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/kinds/FeatureRewards.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/views/RewardCell.h"
#include "ui/shell/TooltipPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(UserEventMilestoneGift)
WENDLOW_REGISTER(UserEventMilestoneGifts)
WENDLOW_REGISTER(UserEventMilestoneRow)
WENDLOW_METHOD(UserEventMilestoneGift, OnClick)

UserEventMilestones::UserEventMilestones(const UserEventScheduleConfig& schedule) {
    UserEventManager& events = UserEventManager::instance();
    std::ranges::copy(events.GetEventTrophyConfigs(schedule.templateName), std::back_inserter(m_configs));
    if (events.HasEventUserModel(schedule.name))
        m_user = events.GetEventUserModel(schedule.name);
    m_hasPass = EventPassManager::instance().IsForSchedule(schedule);
    const UserEventScheduleConfig* running = events.GetEligibleScheduleConfig();
    m_isCounted = &schedule == (running ? running : events.GetLastExpiredScheduleConfig());
}

int UserEventMilestones::GetAchievedTier(const ITrophyConfig& milestone) const {
    const TrophyModels* models = m_user ? m_user->trophies.Find(milestone.GetTrophyType()) : nullptr;
    const auto* model = models ? models->Find(milestone.GetName()) : nullptr;
    return model && *model ? (*model)->achievedTier : 0;
}

std::shared_ptr<TrophyTierCellData> UserEventMilestones::GetTier(const std::shared_ptr<ITrophyConfig>& milestone,
                                                                 int tier) const {
    auto data = std::make_shared<TrophyTierCellData>();
    data->trophyConfig = milestone;
    data->tier = tier;
    data->achievedTier = GetAchievedTier(*milestone);
    data->hasPass = m_hasPass;
    data->hasProgress = m_isCounted;
    return data;
}

std::vector<std::shared_ptr<TrophyTierCellData>> UserEventMilestones::GetTiers() const {
    std::vector<std::shared_ptr<TrophyTierCellData>> tiers;
    for (const auto& milestone : m_configs)
        for (int tier = 1; tier <= milestone->GetMaxTier(); ++tier)
            tiers.push_back(GetTier(milestone, tier));
    return tiers;
}

std::shared_ptr<TrophyTierCellData> UserEventMilestones::GetNextTier() const {
    if (m_configs.empty())
        return nullptr;
    for (const auto& milestone : m_configs)
        if (const int achieved = GetAchievedTier(*milestone); achieved < milestone->GetMaxTier())
            return GetTier(milestone, achieved + 1);
    auto last = GetTier(m_configs.back(), m_configs.back()->GetMaxTier());
    last->allTiersComplete = true;
    return last;
}

// Portraits come by letter, and are counted as on their cards.
static std::string LocalizeGift(const IReward& reward) {
    const auto* letter = dynamic_cast<const InboxReward*>(&reward);
    if (letter && !letter->customDescriptionKey.empty())
        return letter->LocalizeCustomDescription();
    const bool isPortrait = letter && dynamic_cast<const IWorkerCardReward*>(letter->reward.get());
    return (isPortrait ? "x" : "") + reward.LocalizeAmount(1);
}

void UserEventMilestoneGift::Populate(std::shared_ptr<IReward> reward, bool isReached, bool isLocked) {
    m_reward = std::move(reward);
    SetSprite(rewardIcon, m_reward->GetIcon());
    SetText(rewardText, LocalizeGift(*m_reward));
    SetActive(checkmark, isReached && !isLocked);
    SetActive(lock, isLocked);
}

void UserEventMilestoneGift::OnClick() {
    if (!RewardCell::OpenPage(m_reward))
        ViewManager::instance().ShowTooltip(&GetObject(), m_reward->Localize(1), TooltipAlignment::Top);
}

void UserEventMilestoneGifts::Populate(const TrophyTierCellData& milestone, bool showsEventPass) {
    const ITrophyConfig& config = *milestone.trophyConfig;
    GetObject().DestroyChildrenNow();
    Add(*gift, config.GetRewards(milestone.tier), milestone.IsAchieved(), false);
    // Those of the pass have no mark: one that was bought late hasn't paid them all.
    if (showsEventPass && DialogHelper::IsEventPassEnabled())
        Add(*eventPassGift, TrophyManager::instance().GetEventPassTrophyTierRewards(&config, milestone.tier), false,
            !milestone.hasPass);
}

void UserEventMilestoneGifts::Add(const SceneObject& cell, const Rewards& rewards, bool isReached, bool isLocked) {
    for (const std::shared_ptr<IReward>& reward : rewards)
        if (reward)
            ViewLibrary::Copy(cell, &GetObject())
                .GetComponent<UserEventMilestoneGift>()
                ->Populate(reward, isReached, isLocked);
}

void UserEventMilestoneRow::Populate(const UserEventMilestones& milestones) {
    GetObject().DestroyChildrenNow();
    for (const auto& milestone : milestones.GetConfigs())
        for (int tier = milestone->GetMaxTier(); tier > 0; --tier)
            ViewLibrary::Copy(*milestoneGifts, &GetObject())
                .GetComponent<UserEventMilestoneGifts>()
                ->Populate(*milestones.GetTier(milestone, tier), showsEventPass);
}

}  // namespace wendlow
