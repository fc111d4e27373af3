#include "backend/publisher/HalvestaManager.h"
#include "content/localization/LocalizationManager.h"
#include "tutorial/NarratorConfirmDialog.h"
#include "tutorial/NarratorDialog.h"
#include "tutorial/TutorialDialogs.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

NarratorConfirmDialog* DisplayHalvSignInviteNarratorDialog(bool hideCurrentDialog) {
    const LocalizationManager& texts = LocalizationManager::instance();
    const NarratorOptions narrator{std::string(NarratorName::PROSPECTOR)};
    auto options = std::make_shared<NarratorConfirmDialogOptions>();
    options->messageText = texts.GetText("HalvestaLoginNarratorPrompt");
    options->narratorOptions = narrator;
    options->cancelButtonVisible = true;
    options->acceptButtonCallback = [] { HalvestaManager::instance().ShowRegistrationBox(); };
    options->cancelButtonCallback = [narrator, answer = texts.GetText("HalvestaLoginNarratorDeclineResponse")] {
        NarratorDialogOptions farewell;
        farewell.message = answer;
        farewell.narratorOptions = narrator;
        DisplayNarratorDialog(farewell, true);
    };
    return ViewManager::instance().OpenDialog<NarratorConfirmDialog>(hideCurrentDialog, std::move(options));
}

}  // namespace wendlow::DialogHelper
