/*
 * Opens the privacy and the language dialog through the ViewManager, so that callers need not
 * include the classes of those dialogs. Both return the pointer that OpenDialog gives them.
 */
#include "ui/navigation/SettingsDialogs.h"

#include "ui/navigation/LanguageSelectDialog.h"
#include "ui/navigation/PrivacyDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

PrivacyDialog* DisplayPrivacyDialog(const std::string& title, const std::string& message,
                                    const std::string& acceptButtonText, Callback onAccept, bool hideCurrentDialog,
                                    bool forceClose) {
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = title;
    options->messageText = message;
    options->acceptButtonText = acceptButtonText;
    options->acceptButtonCallback = std::move(onAccept);
    // A forced dialog ignores taps on its background. PrivacyDialog::Open passes false, so there a
    // tap outside is not disabled.
    options->disableBackgroundClick = forceClose;
    return ViewManager::instance().OpenDialog<PrivacyDialog>(hideCurrentDialog, std::move(options));
}

LanguageSelectDialog* DisplayLanguageSelectDialog(const LanguageSelectDialogOptions& options, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<LanguageSelectDialog>(hideCurrentDialog, options);
}

}  // namespace wendlow::DialogHelper
