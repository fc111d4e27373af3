#include "events/views/EventAchievementsDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "collection/views/CosmeticCell.h"
#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/EventAchievements.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(EventAchievementsDialog)
WENDLOW_METHOD(EventAchievementsDialog, ClaimReward)

static int CountTiers(const TieredCosmeticConfig* cosmetic) {
    const CosmeticModel* owned = CosmeticManager::instance().GetOwnedPlayerCosmeticModelByName(cosmetic->name);
    return owned ? owned->maxOwnedTier : 0;
}

void EventAchievementsDialog::OnCreated() {
    connections += CosmeticManager::CosmeticEarned.Subscribe([this](auto&&...) { RefreshCellLayout(); });
    connections += CosmeticManager::CosmeticActivated.Subscribe([this](auto&&...) { RefreshCellLayout(); });
    connections += CosmeticManager::NewCosmeticSeen.Subscribe([this] { RefreshCellLayout(); });
}

void EventAchievementsDialog::Populate() {
    const LocalizationManager& texts = LocalizationManager::instance();
    const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate();
    const std::string& achievements = texts.GetText("CosmeticsScreen_Tab_Achievements");
    SetTitleText(event ? fmt::format("{}: {}", event->LocalizeName(), achievements) : achievements);
    auto cosmetics = EventAchievements::GetAll();  // what is won most of comes first, its tiers side by side
    std::ranges::stable_sort(cosmetics, std::ranges::greater(), CountTiers);
    cellLayout->PopulateForPlayer(cosmetics);
    EventAchievements::MarkAsSeen();
    if (const IReward* reward = EventAchievements::GetReward()) {
        SetSprite(rewardIcon, reward->GetIcon());
        SetText(rewardAmountText, reward->LocalizeAmount(1));
    }
    RefreshCellLayout();
}

void EventAchievementsDialog::RefreshCellLayout() {
    cellLayout->RefreshCells();
    SetText(textCompletionAmount, LocalizationManager::instance().GetText(
                                      "EventAchievements_Completed",
                                      {{"count", std::to_string(EventAchievements::CountEarned())},
                                       {"total", std::to_string(EventAchievements::TOTAL_ACHIEVEMENTS_TO_COMPLETE)}}));
    RefreshRewardButton();
}

void EventAchievementsDialog::RefreshRewardButton() {
    const bool isClaimed = EventAchievements::IsClaimed();
    SetInteractable(rewardButton, !isClaimed && EventAchievements::AreAllEarned());
    SetText(rewardButtonText,
            LocalizationManager::instance().GetText(isClaimed ? "ButtonText_Claimed" : "ButtonText_Collect"));
}

void EventAchievementsDialog::ClaimReward() {
    if (!EventAchievements::Claim())
        return;
    RefreshRewardButton();
    DialogHelper::DisplayAlertDialog("EventAchievements", {{"reward", EventAchievements::GetReward()->Localize(1)}});
}

}  // namespace wendlow
