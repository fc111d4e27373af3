#include "workers/quests/WorkerQuestDialogs.h"

#include "ui/shell/ViewManager.h"
#include "workers/quests/WorkerQuestEndsDialog.h"
#include "workers/quests/WorkerQuestStartConfirmDialog.h"

namespace wendlow::DialogHelper {

WorkerQuestStartConfirmDialog* DisplayWorkerQuestStart(const WorkerQuestStartDialogOptions& options,
                                                       bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<WorkerQuestStartConfirmDialog>(hideCurrentDialog, options);
}

WorkerQuestEndsDialog* DisplayWorkerQuestEnds(const WorkerQuestEndsDialogOptions& options, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<WorkerQuestEndsDialog>(hideCurrentDialog, options);
}

}  // namespace wendlow::DialogHelper
