#include "events/views/UserEventMilestones.h"

#include "content/localization/LocalizationManager.h"
#include "core/state/UserModel.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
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
#include "rewards/kinds/FeatureRewards.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/views/RewardCell.h"
#include "ui/shell/TooltipPanel.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(UserEventMilestoneGift)
WENDLOW_REGISTER(UserEventMilestoneGifts)
WENDLOW_REGISTER(UserEventMilestoneRow)
WENDLOW_REGISTER(UserEventMilestoneCell)
WENDLOW_METHOD(UserEventMilestoneGift, OnClick)

UserEventMilestones::UserEventMilestones(const UserEventScheduleConfig& schedule) {
    UserEventManager& events = UserEventManager::instance();
    std::ranges::copy(events.GetEventTrophyConfigs(schedule.templateName), std::back_inserter(m_configs));
    if (events.HasEventUserModel(schedule.name))
        m_user = events.GetEventUserModel(schedule.name);
    m_hasPass = EventPassManager::instance().IsForSchedule(schedule);
}

int UserEventMilestones::GetAchievedTier(const ITrophyConfig& milestone) const {
    const TrophyModels* models = m_user ? m_user->trophies.Find(milestone.GetTrophyType()) : nullptr;
    const auto* model = models ? models->Find(milestone.GetName()) : nullptr;
    return model && *model ? (*model)->achievedTier : 0;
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

void UserEventMilestoneGifts::Populate(const UserEventMilestones& milestones, const ITrophyConfig& milestone,
                                       int tier) {
    const bool isReached = tier <= milestones.GetAchievedTier(milestone);
    GetObject().DestroyChildrenNow();
    Add(*gift, milestone.GetRewards(tier), isReached, false);
    if (DialogHelper::IsEventPassEnabled())
        Add(*eventPassGift, TrophyManager::instance().GetEventPassTrophyTierRewards(&milestone, tier), isReached,
            !milestones.HasPass());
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
        for (int tier = 1; tier <= milestone->GetMaxTier(); ++tier)
            ViewLibrary::Copy(*milestoneGifts, &GetObject())
                .GetComponent<UserEventMilestoneGifts>()
                ->Populate(milestones, *milestone, tier);
}

void UserEventMilestoneCell::Populate(const UserEventMilestones& milestones, const ITrophyConfig& milestone, int tier) {
    const int next = milestones.GetAchievedTier(milestone) + 1;
    const bool isReached = tier < next;
    SetText(cellNumberText, std::to_string(tier));
    SetColor(cellNumberBackground, isReached ? reachedColor : tier == next ? nextColor : laterColor);
    SetText(nameText, milestone.LocalizeName(tier, nullptr));
    SetText(descriptionText, milestone.LocalizeDescription(tier, nullptr));
    if (isReached)
        for (Label* text : {nameText.Get(), descriptionText.Get()})
            SetColor(text, reachedTextColor);
    SetActive(overlayBackground, tier > next);
    gifts->Populate(milestones, milestone, tier);
    const auto objective = milestone.GetObjective(tier, nullptr);
    SetActive(nextFrame, tier == next);
    SetActive(progressBar, tier == next && objective);
    if (tier != next || !objective)
        return;
    progressBar->SetTextFormatter([](const BaseProgressBarBehaviour& bar) {
        return StringUtil::Abbreviate(bar.GetCurrentValue()) + "/" + StringUtil::Abbreviate(bar.GetMaxValue());
    });
    progressBar->SetMaxValue(objective->GetRequiredAmount());
    progressBar->SetCurrentValue(objective->GetCurrentAmount());
}

bool UserEventMilestoneCell::PopulateNext(const UserEventMilestones& milestones) {
    const TrophyConfigList& configs = milestones.GetConfigs();
    SetActive(!configs.empty());
    if (configs.empty())
        return false;
    const auto open = std::ranges::find_if(configs, [&](const auto& milestone) {
        return milestones.GetAchievedTier(*milestone) < milestone->GetMaxTier();
    });
    const ITrophyConfig& shown = open == configs.end() ? *configs.back() : **open;
    const int tier = std::min(milestones.GetAchievedTier(shown) + 1, shown.GetMaxTier());
    Populate(milestones, shown, tier);
    const bool isOpen = open != configs.end();
    SetText(nameText, isOpen ? shown.LocalizeDescription(tier, nullptr)
                             : LocalizationManager::instance().GetText("AllMilestonesCompleted"));
    SetActive(descriptionText, false);
    SetActive(gifts, isOpen);
    return isOpen;
}

}  // namespace wendlow
