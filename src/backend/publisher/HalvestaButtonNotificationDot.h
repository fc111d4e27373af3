#pragma once

#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

// On the button that leads to the account: there is a gift for those who sign in.
class HalvestaButtonNotificationDot : public BaseNotificationDot {
private:
    WENDLOW_DESCRIBE(HalvestaButtonNotificationDot, (BaseNotificationDot), ())
    Routine ShouldShowRedDot() override;
};

}  // namespace wendlow
