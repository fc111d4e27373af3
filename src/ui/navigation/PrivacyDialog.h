#pragma once

#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

// A message with the address of the privacy policy, if there is one, which a tap opens.
class PrivacyDialog : public ConfirmDialog {
public:
    // Says what is kept of the player, and where.
    static void Open();

    void Populate(std::shared_ptr<Options> newOptions) override;
    void OpenPrivacyUrl();

private:
    WENDLOW_DESCRIBE(PrivacyDialog, (ConfirmDialog), (websiteText))

    OptionalRef<Label> websiteText;
};

}  // namespace wendlow
