#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

// Keeps the views below shut off while a feature waits for something. Who opened it closes it, unless the player was
// told that a request took too long.
class LoadingDialog : public BaseDialog {
public:
    void Populate() { SetSpinnerActive(true); }
    bool HeedsBackKey() const override { return false; }
    void OnRequestTimeout(const std::string& requestName) override {
        Close();
        BaseDialog::OnRequestTimeout(requestName);
    }

private:
    WENDLOW_DESCRIBE(LoadingDialog, (BaseDialog), ())
};

}  // namespace wendlow
