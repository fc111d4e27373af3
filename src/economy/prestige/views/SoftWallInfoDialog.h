#pragma once

#include <string>

#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

// Explains the end of the content, and what the next cycle will multiply.
class SoftWallInfoDialog : public ConfirmDialog {
public:
    using ConfirmDialog::Populate;
    void Populate();
    // It is added to what the village multiplies.
    static std::string FormatBonus(float bonus);

private:
    WENDLOW_DESCRIBE(SoftWallInfoDialog, (ConfirmDialog), (currentAmountText, nextAmountText))

    OptionalRef<Label> currentAmountText;
    OptionalRef<Label> nextAmountText;
};

}  // namespace wendlow
