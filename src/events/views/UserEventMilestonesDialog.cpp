#include "events/views/UserEventMilestonesDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/startup/GameManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "events/EventPassManager.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "events/views/UserEventDialogs.h"
#include "progression/trophies/TrophyManager.h"
#include "shop/ShopConfig.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(UserEventMilestoneCell)
WENDLOW_REGISTER(UserEventMilestonesDialog)
WENDLOW_METHOD(UserEventMilestonesDialog, OnMainGameButtonClick)
WENDLOW_METHOD(UserEventMilestonesDialog, OnEventPassButtonClick)

namespace {

TrophyConfigList GetMilestones() {
    const TrophyManager& trophies = TrophyManager::instance();
    TrophyConfigList milestones = trophies.GetTrophyConfigsByType(TrophyType::USER_EVENT_ACHIEVEMENT);
    std::erase_if(milestones,
                  [&](const auto& milestone) { return !trophies.CheckPrerequisitesForTrophy(milestone.get()); });
    return milestones;
}

int GetAchievedTier(const ITrophyConfig& milestone) {
    return TrophyManager::instance().GetAchievedTier(milestone.GetName(), milestone.GetTrophyType());
}

}  // namespace

void UserEventMilestoneCell::Populate(const ITrophyConfig& trophy, int tier, int achievedTier) {
    const auto objective = trophy.GetObjective(tier, nullptr);
    const Rewards& rewards = trophy.GetRewards(tier);
    SetText(descriptionText, trophy.LocalizeDescription(tier, nullptr));
    if (!rewards.empty() && rewards.front()) {
        SetSprite(rewardIcon, rewards.front()->GetIcon());
        SetText(rewardText, rewards.front()->LocalizeAmount(1));
    }
    const Rewards& more = TrophyManager::instance().GetEventPassTrophyTierRewards(&trophy, tier);
    const bool hasMore = DialogHelper::IsEventPassEnabled() && !more.empty() && more.front();
    SetActive(eventPassReward, hasMore);
    if (hasMore) {
        SetSprite(eventPassRewardIcon, more.front()->GetIcon());
        SetText(eventPassRewardText, more.front()->LocalizeAmount(1));
        SetActive(eventPassLock, !EventPassManager::instance().IsActive());
    }
    const bool isNext = tier == achievedTier + 1;
    SetActive(checkmark, tier <= achievedTier);
    SetActive(nextFrame, isNext);
    SetActive(progressBar, isNext && objective);
    if (isNext && objective) {
        progressBar->SetTextFormatter([](const BaseProgressBarBehaviour& bar) {
            return StringUtil::Abbreviate(bar.GetCurrentValue()) + "/" + StringUtil::Abbreviate(bar.GetMaxValue());
        });
        progressBar->SetMaxValue(objective->GetRequiredAmount());
        progressBar->SetCurrentValue(objective->GetCurrentAmount());
    }
}

bool UserEventMilestoneCell::PopulateNext() {
    const TrophyConfigList milestones = GetMilestones();
    const auto open = std::ranges::find_if(
        milestones, [](const auto& milestone) { return GetAchievedTier(*milestone) < milestone->GetMaxTier(); });
    SetActive(!milestones.empty());
    if (milestones.empty())
        return false;
    const ITrophyConfig& shown = open == milestones.end() ? *milestones.back() : **open;
    const int achieved = GetAchievedTier(shown);
    Populate(shown, std::min(achieved + 1, shown.GetMaxTier()), achieved);
    return open != milestones.end();
}

void UserEventMilestonesDialog::OnCreated() {
    BaseDialog::OnCreated();
    connections += TrophyManager::trophiesUpdatedEvent.Subscribe([this](const std::string& type) {
        if (type == TrophyType::USER_EVENT_ACHIEVEMENT)
            RefreshCells();
    });
}

void UserEventMilestonesDialog::Populate() {
    if (const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate())
        SetTitleText(event->LocalizeName());
    SetText(descriptionText, LocalizationManager::instance().GetPrefixedText("InfoMessage_", ClassName(*this)));
    RefreshCells();
}

void UserEventMilestonesDialog::RefreshCells() {
    milestoneContainer->DestroyChildrenNow();
    SetActive(eventPassButton, DialogHelper::IsEventPassEnabled() && !EventPassManager::instance().IsActive());
    for (const auto& milestone : GetMilestones())
        for (int tier = 1; tier <= milestone->GetMaxTier(); ++tier)
            ViewLibrary::Copy(*milestoneCell, milestoneContainer)
                .GetComponent<UserEventMilestoneCell>()
                ->Populate(*milestone, tier, GetAchievedTier(*milestone));
}

void UserEventMilestonesDialog::OnEventPassButtonClick() {
    Close();
    DeepLinkHelper::LoadShopScreen(ShopCategory::EVENT_PASS);
}

void UserEventMilestonesDialog::OnMainGameButtonClick() {
    GameManager& game = GameManager::instance();
    if (game.gameMode != GameMode::UserEvent || game.isLockedToSwitchMode)
        return;
    ViewManager& views = ViewManager::instance();
    views.CloseAllDialogs();
    views.UnloadActiveScreen();
    views.DismissAllInteractiveDoobers();
    game.SwitchModeToDefault();
}

}  // namespace wendlow
