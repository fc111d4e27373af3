/*
 * Adds two functions to the DialogHelper namespace that open dialogs of the settings.
 */
#pragma once

#include "ui/shell/DialogHelper.h"

namespace wendlow {

// Pointers and references need no more than these names; whoever uses the returned dialog includes
// its own header.
class LanguageSelectDialog;
class PrivacyDialog;
struct LanguageSelectDialogOptions;

namespace DialogHelper {

PrivacyDialog* DisplayPrivacyDialog(const std::string& title, const std::string& message,
                                    const std::string& acceptButtonText, Callback onAccept, bool hideCurrentDialog,
                                    bool forceClose);
LanguageSelectDialog* DisplayLanguageSelectDialog(const LanguageSelectDialogOptions& options, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
