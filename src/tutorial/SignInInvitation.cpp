#include "backend/publisher/HalvestaManager.h"
#include "content/localization/LocalizationManager.h"
#include "tutorial/NarratorConfirmDialog.h"
#include "tutorial/NarratorDialog.h"
#include "tutorial/TutorialDialogs.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow::DialogHelper {

NarratorConfirmDialog* DisplayHalvSignInviteNarratorDialog(bool hideCurrentDialog) {
    const LocalizationManager& texts = LocalizationManager::instance();
    const NarratorOptions narrator{std::string(NarratorName::PROSPECTOR)};
    const auto decline = [narrator, answer = texts.GetText("HalvestaLoginNarratorDeclineResponse")] {
        NarratorDialogOptions options;
        options.message = answer;
        options.narratorOptions = narrator;
        DisplayNarratorDialog(options, true);
    };
    auto options = std::make_shared<NarratorConfirmDialogOptions>();
    options->messageText = texts.GetText("HalvestaLoginNarratorPrompt");
    options->narratorOptions = narrator;
    options->acceptButtonText = texts.GetText("PublisherWindow_SignIn");
    options->cancelButtonText = texts.GetText("HalvestaLoginNarratorDecline");
    options->acceptButtonCallback = [] { HalvestaManager::instance().ShowRegistrationBox(); };
    options->cancelButtonCallback = decline;
    options->closeButtonCallback = decline;
    return DisplayNarratorConfirmDialog(std::move(options), hideCurrentDialog);
}

}  // namespace wendlow::DialogHelper
