#pragma once

#include <string>

#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

// Explains the end of the content, and what the next cycle will multiply.
class SoftWallInfoDialog : public ConfirmDialog {
public:
    using ConfirmDialog::Populate;
    void Populate();
    // The bonus is added to the village's multiplier.
    static std::string FormatBonus(float bonus);

private:
    WENDLOW_DESCRIBE(SoftWallInfoDialog, (ConfirmDialog), (currentAmountText, nextAmountText))

    OptionalRef<Label> currentAmountText;
    OptionalRef<Label> nextAmountText;
};

}  // namespace wendlow
