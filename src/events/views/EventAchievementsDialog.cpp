#include "events/views/EventAchievementsDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "collection/views/CosmeticCell.h"
#include "content/localization/LocalizationManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(EventAchievementsDialog)
WENDLOW_METHOD(EventAchievementsDialog, ClaimReward)

namespace {

std::string GetFlagName() {
    return "keyAchievementRewardClaimed" + UserEventManager::instance().GetActivatedTemplateName();
}

// The flag lives in the main game's state, because the dresses stay the player's. Older states have it in that of the
// event.
bool IsClaimed() {
    const UserManager& users = UserManager::instance();
    return users.GetFlag(GetFlagName(), GameMode::Default) || users.GetFlag(GetFlagName());
}

IReward* GetReward() {
    const auto* config = ConfigManager::instance().GetConfig<EventAchievementConfig>("config");
    return config ? config->reward.get() : nullptr;
}

}  // namespace

std::vector<const TieredCosmeticConfig*> EventAchievementsDialog::GetAchievements() {
    const std::string event = UserEventManager::instance().GetActivatedTemplateName();
    std::vector<const TieredCosmeticConfig*> achievements;
    for (const TieredCosmeticConfig* cosmetic : CosmeticManager::instance().cosmeticConfigs)
        if (!event.empty() && cosmetic->associatedTemplateName == event && !cosmetic->name.starts_with(PREFIX_TOP5) &&
            achievements.size() < TOTAL_ACHIEVEMENTS_TO_COMPLETE)
            achievements.push_back(cosmetic);
    return achievements;
}

int EventAchievementsDialog::CountUnlocked() {
    return static_cast<int>(std::ranges::count_if(GetAchievements(), [](const TieredCosmeticConfig* cosmetic) {
        return CosmeticManager::instance().DoesUserOwnPlayerCosmetic(cosmetic->name, cosmetic->GetNumTiers());
    }));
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
    cellLayout->PopulateForPlayer(GetAchievements());
    if (const IReward* reward = GetReward()) {
        SetSprite(rewardIcon, reward->GetIcon());
        SetText(rewardAmountText, reward->LocalizeAmount(1));
    }
    RefreshCellLayout();
}

void EventAchievementsDialog::RefreshCellLayout() {
    cellLayout->RefreshCells();
    SetText(textCompletionAmount,
            LocalizationManager::instance().GetText("EventAchievements_Completed",
                                                    {{"count", std::to_string(CountUnlocked())},
                                                     {"total", std::to_string(TOTAL_ACHIEVEMENTS_TO_COMPLETE)}}));
    RefreshRewardButton();
}

void EventAchievementsDialog::RefreshRewardButton() {
    const bool isClaimed = IsClaimed();
    SetInteractable(rewardButton, !isClaimed && CountUnlocked() >= TOTAL_ACHIEVEMENTS_TO_COMPLETE);
    SetText(rewardButtonText,
            LocalizationManager::instance().GetText(isClaimed ? "ButtonText_Claimed" : "ButtonText_Collect"));
}

void EventAchievementsDialog::ClaimReward() {
    IReward* reward = GetReward();
    if (!reward || IsClaimed() || CountUnlocked() < TOTAL_ACHIEVEMENTS_TO_COMPLETE)
        return;
    UserManager::instance().SetFlag(GetFlagName(), true, GameMode::Default);
    reward->Apply(1, true, nullptr, 0);
    SessionManager::instance().SaveUser();
    RefreshRewardButton();
    DialogHelper::DisplayAlertDialog("EventAchievements", {{"reward", reward->Localize(1)}});
}

}  // namespace wendlow
