#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

// Keeps the views below shut off while a feature waits for something. Who opened it closes it.
class LoadingDialog : public BaseDialog {
public:
    void Populate() { SetSpinnerActive(true); }
    void OnBackKey() override {}

private:
    WENDLOW_DESCRIBE(LoadingDialog, (BaseDialog), ())
};

}  // namespace wendlow
