#include "events/views/UserEventMilestonesDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/startup/GameManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "progression/trophies/TrophyManager.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(UserEventMilestoneCell)
WENDLOW_REGISTER(UserEventMilestonesDialog)
WENDLOW_METHOD(UserEventMilestonesDialog, OnMainGameButtonClick)

void UserEventMilestoneCell::Populate(const ITrophyConfig& trophy, int tier, int achievedTier) {
    const auto objective = trophy.GetObjective(tier, nullptr);
    const Rewards& rewards = trophy.GetRewards(tier);
    SetText(descriptionText, trophy.LocalizeDescription(tier, nullptr));
    if (!rewards.empty() && rewards.front()) {
        SetSprite(rewardIcon, rewards.front()->GetIcon());
        SetText(rewardText, rewards.front()->LocalizeAmount(1));
    }
    const bool isNext = tier == achievedTier + 1;
    SetActive(checkmark, tier <= achievedTier);
    SetActive(nextFrame, isNext);
    SetActive(progressBar, isNext && objective);
    if (isNext && objective) {
        progressBar->SetMaxValue(objective->GetRequiredAmount());
        progressBar->SetCurrentValue(objective->GetCurrentAmount());
    }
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
    const TrophyManager& trophies = TrophyManager::instance();
    for (const auto& trophy : trophies.GetTrophyConfigsByType(TrophyType::USER_EVENT_ACHIEVEMENT)) {
        if (!trophies.CheckPrerequisitesForTrophy(trophy.get()))
            continue;
        const int achieved = trophies.GetAchievedTier(trophy->GetName(), trophy->GetTrophyType());
        for (int tier = 1; tier <= trophy->GetMaxTier(); ++tier)
            ViewLibrary::Copy(*milestoneCell, milestoneContainer)
                .GetComponent<UserEventMilestoneCell>()
                ->Populate(*trophy, tier, achieved);
    }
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
