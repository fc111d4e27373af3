#include "economy/idle/views/IdleDialogs.h"

#include "core/startup/GameManager.h"
#include "economy/idle/views/ResourceConsumptionConfirmationDialog.h"
#include "economy/idle/views/WelcomeBackDialog.h"
#include "engine/base/Log.h"
#include "events/views/UserEventDialogs.h"
#include "events/views/WelcomeBackEventDialog.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

WelcomeBackDialog* DisplayWelcomeBackDialog(std::shared_ptr<WelcomeBackDialogOptions> options, bool hideCurrentDialog) {
    if (IsMissing(options.get(), "welcome back dialog", "options are"))
        return nullptr;
    if (!TutorialManager::instance().IsFTUEFinished()) {
        Log::Warning("Unable to display welcome back dialog; the first lessons aren't finished.");
        return nullptr;
    }
    options->closeButtonVisible = true;
    BaseDialog* const current = ViewManager::instance().activeDialog();
    if (!current && GameManager::instance().gameMode == GameMode::UserEvent)
        return DisplayWelcomeBackEventDialog(std::move(options), hideCurrentDialog);
    if (!current)
        return ViewManager::instance().OpenDialog<WelcomeBackDialog>(hideCurrentDialog, std::move(options));
    auto* dialog = dynamic_cast<WelcomeBackDialog*>(current);
    if (dialog)
        dialog->Populate(std::move(options));
    return dialog;
}

ResourceConsumptionConfirmationDialog* DisplayResourceConsumptionConfirmDialog(
    std::shared_ptr<ResourceConsumptionConfirmationDialogOptions> options, bool hideCurrentDialog) {
    if (IsMissing(options.get(), "resource consumption confirm dialog", "options are"))
        return nullptr;
    options->closeButtonVisible = options->cancelButtonVisible = true;
    return ViewManager::instance().OpenDialog<ResourceConsumptionConfirmationDialog>(hideCurrentDialog,
                                                                                     std::move(options));
}

}  // namespace wendlow::DialogHelper
