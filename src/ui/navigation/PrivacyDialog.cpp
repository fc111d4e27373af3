/*
 * Opens a privacy message that names the data folder, and adds the address of the policy beneath
 * it. Open passes the texts to DialogHelper, and Populate fills in the label after the base class
 * has taken the options.
 */
#include "ui/navigation/PrivacyDialog.h"

#include "backend/publisher/HalvestaManager.h"
#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Label.h"
#include "platform/Platform.h"
#include "ui/navigation/SettingsDialogs.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(PrivacyDialog)
WENDLOW_METHOD(PrivacyDialog, OpenPrivacyUrl)

void PrivacyDialog::Open() {
    const LocalizationManager& texts = LocalizationManager::instance();
    DialogHelper::DisplayPrivacyDialog(
        texts.GetPrefixedText("DialogTitle_", "PrivacyDialog"),
        texts.GetText("PrivacyDialog_Message", {{"folder", Platform::Current().device.GetDataFolder().string()}}), {},
        {}, true, false);
}

void PrivacyDialog::Populate(std::shared_ptr<Options> newOptions) {
    // The move leaves newOptions null, so whatever is needed from it must be read before this
    // line.
    ConfirmDialog::Populate(std::move(newOptions));
    const std::string url = HalvestaManager::instance().GetPrivacyUrl();
    // Without an address the label is hidden instead of standing there empty.
    SetActive(websiteText, !url.empty());
    SetText(websiteText, url);
}

void PrivacyDialog::OpenPrivacyUrl() {
    Platform::Current().device.OpenAddress(HalvestaManager::instance().GetPrivacyUrl());
}

}  // namespace wendlow
