#include "progression/views/TrophyTierCell.h"

#include <typeinfo>

#include "content/names/SpriteManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/kinds/FeatureRewards.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/views/RewardCell.h"

namespace wendlow {

WENDLOW_REGISTER(TrophyTierCell)
WENDLOW_REGISTER(TrophyTierCellLayout)
WENDLOW_REGISTER(TrophyPreviewCell)
WENDLOW_REGISTER(TrophyPreviewCellLayout)

namespace {

constexpr Color WHITE{255, 255, 255, 255};
constexpr Color ACHIEVED{0, 255, 0, 255};

// The last reward that goes through the inbox describes the whole tier. Its special kinds don't.
const InboxReward* FindInboxReward(const Rewards& rewards) {
    const InboxReward* found = nullptr;
    for (const std::shared_ptr<IReward>& reward : rewards)
        if (const IReward* plain = reward.get(); plain && typeid(*plain) == typeid(InboxReward))
            found = dynamic_cast<const InboxReward*>(plain);
    return found;
}

}  // namespace

void TrophyTierCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    const bool areAllComplete = data && data->allTiersComplete;
    if (data && data->trophyConfig) {
        const TrophyManager& trophies = TrophyManager::instance();
        trophyConfig = data->trophyConfig;
        tier = data->tier;
        gameMode = data->gameMode;
        rewards = trophies.GetTrophyTierRewards(trophyConfig.get(), tier, gameMode);
        eventPassRewards = trophies.GetEventPassTrophyTierRewards(trophyConfig.get(), tier, gameMode);
    }
    if (areAllComplete)
        ShowAllComplete();
    else
        ShowRewards();
    Refresh();
}

void TrophyTierCell::ShowAllComplete() {
    SetText(cellNumberText, std::to_string(tier));
    SetBehaviourEnable(allMilestonesCompletedText, true);
    SetActive(rewardCellLayout, false);
    for (const auto& label : {statusText, rewardCellText, completedText, trophyDesc})
        SetBehaviourEnable(label, false);
}

void TrophyTierCell::ShowRewards() {
    if (!rewards.empty()) {
        if (rewardCellLayout)
            rewardCellLayout->PopulateOffers(rewards);
        if (const InboxReward* inbox = FindInboxReward(rewards)) {
            SetText(cellNumberText, std::to_string(tier));
            SetText(rewardCellText, inbox->LocalizeCustomDescription());
            SetText(statusText, "");
            SetText(trophyDesc, inbox->LocalizeCustomName());
        }
        SetBehaviourEnable(allMilestonesCompletedText, false);
    }
    if (eventPassRewards.empty())
        return;
    if (eventPassRewardCellLayout)
        eventPassRewardCellLayout->PopulateCells(eventPassRewards, true);
    if (const InboxReward* inbox = FindInboxReward(eventPassRewards))
        SetText(eventPassRewardCellText, inbox->LocalizeCustomDescription());
}

void TrophyTierCell::Refresh() {
    if (!trophyConfig)
        return;
    const int achieved =
        TrophyManager::instance().GetAchievedTier(trophyConfig->GetName(), trophyConfig->GetTrophyType(), gameMode);
    isAchieved = achieved >= tier;
    isCurrent = tier == achieved + 1;

    SetActive(completedText, isAchieved || isCurrent);
    SetActive(completedCheckmark, isAchieved);
    SetActive(statusText, isAchieved || isCurrent);
    SetActive(nextMilestoneText, isCurrent);
    if (isAchieved) {
        SetColor(overlayBackground, COLOR_TRANSPARENT);
        for (const auto& label : {cellNumberText, trophyDesc, statusText, completedText, rewardCellText})
            SetColor(label, ACHIEVED);
        SetNumberBackground(cellNumberBackgroundGoldSprite, WHITE);
    } else if (isCurrent) {
        const PrestigeManager& prestige = PrestigeManager::instance();
        SetText(statusText, std::to_string(prestige.GetEventQuestsCompleted()) + "/" +
                                std::to_string(prestige.GetActivePrestigeLevelQuestCompletionTarget()));
        SetNumberBackground(cellNumberBackgroundBlueSprite, WHITE);
    } else {
        SetNumberBackground(cellNumberBackgroundIronSprite, cellNumberBackgroundMoreGrayColor);
    }
}

void TrophyTierCell::SetNumberBackground(const std::string& spriteName, Color color) {
    if (!spriteName.empty())
        SetSprite(cellNumberBackground, SpriteManager::instance().LoadSprite(spriteName));
    SetColor(cellNumberBackground, color);
}

int TrophyTierCell::CompareTo(const Cell& other) const {
    const auto* cell = dynamic_cast<const TrophyTierCell*>(&other);
    if (!cell)
        return 0;
    if (isAchieved != cell->isAchieved)
        return isAchieved ? -1 : 1;
    return cell->tier - tier;
}

void TrophyPreviewCell::Populate(std::shared_ptr<TrophyPreviewCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    if (!data)
        return;
    if (rewardCell)
        rewardCell->Populate(data->Reward);
    const std::shared_ptr<IReward>& eventPass = data->RewardEventPass;
    SetActive(rewardEventPassCell, eventPass != nullptr);
    if (!eventPass)
        return;
    if (rewardEventPassCell)
        rewardEventPassCell->Populate(eventPass);
    const auto* inbox = dynamic_cast<const InboxReward*>(eventPass.get());
    const bool isCard = inbox && dynamic_cast<const WorkerCardReward*>(inbox->reward.get());
    SetText(amountText, (isCard ? "x" : "") + eventPass->LocalizeAmount(1));
}

}  // namespace wendlow
