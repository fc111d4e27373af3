#pragma once

#include <functional>

#include "engine/ui/Label.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

// Offers to end the wait for the next wish.
class SkipTradeRequestCooldownInterstitialDialog : public ConfirmDialog {
public:
    struct Options : ConfirmDialog::Options {
        std::function<void()> successfulPurchaseCallback;
    };

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;
    void OnAcceptButtonClick() override;

private:
    WENDLOW_DESCRIBE(SkipTradeRequestCooldownInterstitialDialog, (ConfirmDialog), (timeText))

    void RefreshTime();

    Ref<Label> timeText;
};

namespace DialogHelper {

SkipTradeRequestCooldownInterstitialDialog* DisplaySkipTradeRequestInterstitialDialog(
    std::function<void()> successfulPurchaseCallback);

}  // namespace DialogHelper

}  // namespace wendlow
