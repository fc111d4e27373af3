#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class PrestigeLevelConfig;

// What a village multiplies, what its district does, and what that makes together.
class DistrictMultiplierDialog : public BaseDialog {
public:
    void Populate(const PrestigeLevelConfig& level);

private:
    WENDLOW_DESCRIBE(DistrictMultiplierDialog, (BaseDialog),
                     (messageText, currentMultiplierValueText, currentWealthMultiplierValueText, totalText))

    Ref<Label> messageText;
    Ref<Label> currentMultiplierValueText;        // the village's
    Ref<Label> currentWealthMultiplierValueText;  // the district's
    Ref<Label> totalText;
};

}  // namespace wendlow
