#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class PrestigeLevelConfig;

// What the present level multiplies.
class DistrictMultiplierDialog : public BaseDialog {
public:
    void Populate();
    std::string GetBonusValueText(const PrestigeLevelConfig* levelConfig) const;

private:
    WENDLOW_DESCRIBE(DistrictMultiplierDialog, (BaseDialog),
                     (currentMultiplierLabelText, currentMultiplierValueText, currentWealthMultiplierLabelText,
                      currentWealthMultiplierValueText))

    OptionalRef<Label> currentMultiplierLabelText;
    OptionalRef<Label> currentMultiplierValueText;
    OptionalRef<Label> currentWealthMultiplierLabelText;
    OptionalRef<Label> currentWealthMultiplierValueText;
};

}  // namespace wendlow
