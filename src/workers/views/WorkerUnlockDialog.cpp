#include "workers/views/WorkerUnlockDialog.h"

#include "content/audio/AudioManager.h"
#include "content/localization/LocalizationManager.h"
#include "economy/investments/InvestmentManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"
#include "workers/views/WorkerPanel.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerUnlockDialog)
WENDLOW_REGISTER(GetMoreCardsDialog)
WENDLOW_METHOD(GetMoreCardsDialog, ClickedCompleteQuests)

void WorkerUnlockDialog::Populate(WorkerConfig* newWorkerConfig) {
    if (!newWorkerConfig)
        return;
    workerPanel->Populate(newWorkerConfig, true, false);
    SetText(descriptionText, newWorkerConfig->LocalizeDescription());
    SetText(workerUnlockTitleText,
            LocalizationManager::instance().GetPrefixedText(
                "InfoMessage_RewardsConfirmDialog_",
                WorkerManager::WorkerConfigIsSkin(newWorkerConfig) ? "NewWorkerSkin" : "NewWorker"));
    WorkerManager& workers = WorkerManager::instance();
    if (InvestmentManager::instance().IsInvestmentUnlocked(workers.GetAssignedInvestmentName(newWorkerConfig->name)))
        workers.news.AddUpgraded(newWorkerConfig->name);
    AudioManager::instance().PlayEffect("UI_Next");
}

void GetMoreCardsDialog::ClickedCompleteQuests() {
    ViewManager::instance().CloseAllDialogs();
    ViewManager::instance().UnloadActiveScreen();
}

}  // namespace wendlow
