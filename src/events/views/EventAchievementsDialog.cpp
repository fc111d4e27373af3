#include "events/views/EventAchievementsDialog.h"

#include <fmt/format.h>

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

void EventAchievementsDialog::OnCreated() {
    connections += CosmeticManager::CosmeticEarned.Subscribe([this](auto&&...) { RefreshCellLayout(); });
    connections += CosmeticManager::CosmeticActivated.Subscribe([this](auto&&...) { RefreshCellLayout(); });
    connections += CosmeticManager::NewCosmeticSeen.Subscribe([this] { RefreshCellLayout(); });
}

void EventAchievementsDialog::Populate() {
    const LocalizationManager& texts = LocalizationManager::instance();
    const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate();
    const std::string& achievements = texts.GetText("CosmeticsScreen_Tab_Achievements");
    SetTitleText(event ? fmt::format("{} {}", event->LocalizeName(), achievements) : achievements);
    cellLayout->PopulateForPlayer(EventAchievements::GetAll());
    if (const IReward* reward = EventAchievements::GetReward()) {
        SetSprite(rewardIcon, reward->GetIcon());
        SetText(rewardAmountText, reward->LocalizeAmount(1));
    }
    RefreshCellLayout();
}

void EventAchievementsDialog::RefreshCellLayout() {
    cellLayout->SortCells(CosmeticCellLayout::SortByProgressComparer());
    cellLayout->RefreshCells();
    SetText(textCompletionAmount,
            fmt::format("{}/{} {}", EventAchievements::CountEarned(), EventAchievements::TOTAL_ACHIEVEMENTS_TO_COMPLETE,
                        LocalizationManager::instance().GetText("CosmeticsScreen_Tab_Achievements")));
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
