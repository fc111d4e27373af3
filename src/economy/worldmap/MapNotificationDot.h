#pragma once

#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

// The dot of a button that leads to the map: a village behind the player has a gift for him.
class MapNotificationDot : public BaseNotificationDot {
private:
    WENDLOW_DESCRIBE(MapNotificationDot, (BaseNotificationDot), ())
    Routine ShouldShowRedDot() override;
};

}  // namespace wendlow
