#include "core/settings/PrivacyDialog.h"

#include "backend/publisher/HalvestaManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Label.h"
#include "platform/Platform.h"

namespace wendlow {

WENDLOW_REGISTER(PrivacyDialog)
WENDLOW_METHOD(PrivacyDialog, OpenPrivacyUrl)

void PrivacyDialog::Populate(std::shared_ptr<Options> newOptions) {
    ConfirmDialog::Populate(std::move(newOptions));
    SetText(websiteText, HalvestaManager::instance().GetPrivacyUrl());
}

void PrivacyDialog::OpenPrivacyUrl() {
    Platform::Current().device.OpenAddress(HalvestaManager::instance().GetPrivacyUrl());
}

}  // namespace wendlow
