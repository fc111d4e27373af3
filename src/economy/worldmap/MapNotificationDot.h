#pragma once

#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

// The dot of a button that leads to the map: a village that the player has left behind has a gift to collect.
class MapNotificationDot : public BaseNotificationDot {
private:
    WENDLOW_DESCRIBE(MapNotificationDot, (BaseNotificationDot), ())
    Routine ShouldShowRedDot() override;
};

}  // namespace wendlow
