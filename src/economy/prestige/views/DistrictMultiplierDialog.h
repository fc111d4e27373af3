#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class PrestigeLevelConfig;

// What a village multiplies, and what its district does.
class DistrictMultiplierDialog : public BaseDialog {
public:
    void Populate(const PrestigeLevelConfig& level);

private:
    WENDLOW_DESCRIBE(DistrictMultiplierDialog, (BaseDialog),
                     (currentMultiplierValueText, currentWealthMultiplierValueText))

    Ref<Label> currentMultiplierValueText;        // the village's
    Ref<Label> currentWealthMultiplierValueText;  // the district's
};

}  // namespace wendlow
