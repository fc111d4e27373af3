#include "progression/views/TrophyCell.h"

#include <algorithm>
#include <cmath>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "progression/trophies/QuestTrophyConfigs.h"
#include "progression/trophies/TrophyManager.h"
#include "progression/views/QuestCompleteDialog.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/ContainerRewards.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/loot/PackRewards.h"
#include "rewards/loot/RuleRewards.h"
#include "rewards/views/RewardCell.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/NotificationDotUtil.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(TrophyCell)
WENDLOW_REGISTER(TrophyCellLayout)
WENDLOW_METHOD(TrophyCell, OnCollectClick)

namespace {

// What a quest's reward shows of itself before it is opened.
Rewards GetDisplayRewards(const std::shared_ptr<IReward>& reward) {
    if (!reward)
        return {};
    if (const auto* pack = dynamic_cast<const LootPackRuleReward*>(reward.get())) {
        Rewards combined = RewardHelper::CombineRewards(pack->GetPackDisplayRewards(), false);
        return combined.empty() ? Rewards{reward} : combined;
    }
    if (const auto* pack = dynamic_cast<const PackRewards*>(reward.get()))
        return pack->GetPackRewardDatas();
    if (const auto* bundle = dynamic_cast<const BundleReward*>(reward.get()))
        return bundle->rewards;
    return {reward};
}

}  // namespace

void TrophyCell::Populate(std::shared_ptr<ITrophyConfig> config) {
    BaseCell::Populate(config);
    trophyConfig = std::move(config);
    activeTier = 0;
    rewards.clear();
    if (trophyConfig) {
        TrophyManager& trophies = TrophyManager::instance();
        const std::string name = trophyConfig->GetName();
        if (trophies.IsNewTrophy(name)) {
            NotificationDotUtil::SetNotificationDotVisibility(&GetObject(), true, NotificationDotUtil::RED_DOT);
            trophies.SetNewTrophy(name, false);
        }
        activeObjective = trophies.GetTrophyObjective(name, activeTier);
        if (IsQuest())
            PopulateQuest();
    }
    if (progressBar) {
        progressBar->SetTextFormatter([this](const BaseProgressBarBehaviour& bar) { return QuestTextFormater(bar); });
        progressBar->SetMaxValue(1);
    }
    Refresh();
}

bool TrophyCell::IsQuest() const {
    return trophyConfig && trophyConfig->GetTrophyType() == TrophyType::QUEST;
}

// Quests have no rewards of their own: each is a step toward the next prestige level, which pays for it.
void TrophyCell::PopulateQuest() {
    constexpr float QUEST_FONT_SIZE = 30;
    constexpr float QUEST_LINE_SPACING = 0.8f;
    if (trophyDesc) {
        trophyDesc->SetFontSize(QUEST_FONT_SIZE);
        trophyDesc->SetAlign(HorizontalAlign::Center);
        trophyDesc->SetLineSpacing(QUEST_LINE_SPACING);
    }
    rewards = GetDisplayRewards(PrestigeManager::instance().GetPrestigeMilestoneReward(trophyConfig->GetName()));
    for (const auto& range : RewardHelper::GetRewards<ResourceRangeReward>(rewards))
        if (range->resourceName == "Workers")
            range->locAmountKey = "RewardMaxAmount";
    if (rewardCellLayout)
        rewardCellLayout->PopulateOffers(rewards);
}

void TrophyCell::RefreshRewards() {
    rewards = TrophyManager::instance().GetTrophyTierRewards(trophyConfig.get(), activeTier);
    if (rewardCellLayout)
        rewardCellLayout->PopulateOffers(rewards);
}

void TrophyCell::Refresh() {
    if (!trophyConfig)
        return;
    const TrophyManager& trophies = TrophyManager::instance();
    const std::string name = trophyConfig->GetName();
    const std::string_view type = trophyConfig->GetTrophyType();
    areAllRewardsClaimed = trophies.AreAllRewardsClaimed(name, type);
    hasUnclaimedRewards = trophies.HasUnclaimedRewards(name, type);
    isCompleted = trophies.IsCompleted(name, type);
    isIncompleteSecret = trophyConfig->IsSecret() && !isCompleted;
    isIncompleteQuest = IsQuest() && !isCompleted;

    const int nextTier = std::min(trophies.GetClaimedTier(name, type) + 1, trophyConfig->GetMaxTier());
    if (std::exchange(activeTier, nextTier) != nextTier) {
        activeObjective = trophies.GetTrophyObjective(name, activeTier);
        RefreshInformation();
        if (!IsQuest())
            RefreshRewards();
    }
    SetActive(!areAllRewardsClaimed);
    RefreshProgressBar();
    RefreshCollect();
}

void TrophyCell::RefreshInformation() {
    const TrophyManager& trophies = TrophyManager::instance();
    const std::string name = trophyConfig->GetName();
    SetSprite(trophyIcon, isIncompleteSecret ? SpriteManager::instance().LoadSprite("SecretIcon")
                                             : trophies.GetTrophyIconSprite(name, activeTier));
    SetText(trophyName, trophies.LocalizeTrophyName(name, activeTier));
    description = isIncompleteSecret ? LocalizationManager::instance().GetText("TrophyCell_Description_SecretUpgrade")
                                     : trophies.LocalizeTrophyDescription(name, activeTier);
    SetText(trophyDesc, description);

    const auto* quest = dynamic_cast<const BaseQuestTrophyConfig*>(trophyConfig.get());
    SetActive(trophyInstructions, quest != nullptr);
    if (quest)
        SetText(trophyInstructions, quest->LocalizeInstructions());
    SetActive(trophyTier, !isIncompleteSecret);
    SetText(trophyTier, std::to_string(activeTier) + "/" + std::to_string(trophyConfig->GetMaxTier()));
}

void TrophyCell::RefreshProgressBar() {
    if (!progressBar)
        return;
    if (!isIncompleteSecret && activeObjective) {
        progressBar->SetMinValue(0);
        progressBar->SetMaxValue(activeObjective->GetRequiredAmount());
        progressBar->SetCurrentValue(GetAmount());
    }
    progressBar->ShowProgress(!isIncompleteSecret && activeObjective);
}

// What is won stays won, whatever has become possible since.
double TrophyCell::GetAmount() const {
    const double required = activeObjective->GetRequiredAmount();
    const double current = activeObjective->GetCurrentAmount();
    if (areAllRewardsClaimed)
        return required;
    return hasUnclaimedRewards ? std::max(current, required) : current;
}

std::string TrophyCell::QuestTextFormater(const BaseProgressBarBehaviour& bar) const {
    if (!activeObjective)
        return {};
    const double required = activeObjective->GetRequiredAmount();
    double current = GetAmount();
    if (bar.GetPercentProgress()) {
        const double percent = required > 0 ? current / required * 100 : 0;
        return StringUtil::FormatPercent(bar.GetWholeNumbers() ? std::floor(percent) : percent);
    }
    if (bar.GetClampToMaxValue())
        current = std::min(current, required);
    return StringUtil::Abbreviate(current) + " / " + StringUtil::Abbreviate(required);
}

void TrophyCell::RefreshCollect() {
    if (isIncompleteSecret || isIncompleteQuest)
        return ShowCollect(false, false, nullptr, false);
    if (trophyConfig->IsAutoClaim())
        return ShowCollect(false, false, nullptr, isCompleted);
    if (!hasUnclaimedRewards && areAllRewardsClaimed)
        return ShowCollect(false, false, nullptr, true);
    ShowCollect(true, hasUnclaimedRewards, rewards.empty() ? nullptr : rewards.front().get(), false);
}

void TrophyCell::ShowCollect(bool button, bool canCollect, const IReward* reward, bool checkmark) {
    SetActive(collectButton, button);
    SetInteractable(collectButton, canCollect);
    SetActive(collectImage, reward != nullptr);
    if (reward)
        SetSprite(collectImage, reward->GetIcon());
    SetText(collectAmount, reward ? reward->LocalizeAmount(1) : std::string());
    SetActive(completedCheckmark, checkmark);
}

void TrophyCell::OnCollectClick() {
    if (!trophyConfig)
        return;
    TrophyManager& trophies = TrophyManager::instance();
    if (!IsQuest()) {
        trophies.TryClaimTrophy(trophyConfig.get(), activeTier, collectButton ? &collectButton->GetRect() : nullptr,
                                true);
        return;
    }
    ViewManager::instance().OpenDialog<QuestCompleteDialog>(true, trophyConfig, activeTier);
    trophies.OnTrophyCellCollectClick(*this);
}

int TrophyCell::CompareTo(const Cell& other) const {
    const auto* cell = dynamic_cast<const TrophyCell*>(&other);
    if (!cell || !trophyConfig || !cell->trophyConfig)
        return 0;
    if (!IsQuest() && hasUnclaimedRewards != cell->hasUnclaimedRewards)
        return hasUnclaimedRewards ? -1 : 1;
    if (areAllRewardsClaimed != cell->areAllRewardsClaimed)
        return areAllRewardsClaimed == trophyConfig->IsSecret() ? -1 : 1;
    const TrophyManager& trophies = TrophyManager::instance();
    return trophies.GetTrophySortOrder(trophyConfig->GetName()) -
           trophies.GetTrophySortOrder(cell->trophyConfig->GetName());
}

Cell* TrophyCellLayout::GetCellTemplate(const ITrophyConfig& config) const {
    return m_cellTemplate ? m_cellTemplate.Get() : BaseCellLayout::GetCellTemplate(config);
}

}  // namespace wendlow
