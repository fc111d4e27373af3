#include "workers/views/WorkerDialogs.h"

#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkersConfig.h"
#include "workers/views/WorkerInfoDialog.h"
#include "workers/views/WorkerSkinInfoDialog.h"
#include "workers/views/WorkerUnlockDialog.h"
#include "workers/views/WorkerUpgradeDialog.h"

namespace wendlow::DialogHelper {

WorkerInfoDialog* DisplayWorkerInfoDialog(WorkerConfig* workerConfig, bool hideCurrentDialog) {
    if (IsMissing(workerConfig, "worker info dialog", "workerConfig is"))
        return nullptr;
    return ViewManager::instance().OpenDialog<WorkerInfoDialog>(hideCurrentDialog, workerConfig);
}

WorkerSkinInfoDialog* DisplayWorkerSkinInfoDialog(WorkerSkinConfig* skinConfig, bool hideCurrentDialog) {
    if (IsMissing(skinConfig, "worker skin info dialog", "skinConfig is"))
        return nullptr;
    return ViewManager::instance().OpenDialog<WorkerSkinInfoDialog>(hideCurrentDialog, skinConfig);
}

void DisplayGetMoreCardsDialog() {
    ViewManager::instance().StackDialog<GetMoreCardsDialog>(true);
}

bool DisplayWorkerUnlockDialog(WorkerConfig* workerConfig, bool hideCurrentDialog) {
    return !IsMissing(workerConfig, "worker unlock dialog", "workerConfig is") &&
           ViewManager::instance().OpenDialog<WorkerUnlockDialog>(hideCurrentDialog, workerConfig);
}

bool DisplayWorkerUpgradeDialog(WorkerConfig* workerConfig, bool hideCurrentDialog) {
    return !IsMissing(workerConfig, "worker upgrade dialog", "workerConfig is") &&
           ViewManager::instance().OpenDialog<WorkerUpgradeDialog>(hideCurrentDialog, workerConfig);
}

}  // namespace wendlow::DialogHelper
