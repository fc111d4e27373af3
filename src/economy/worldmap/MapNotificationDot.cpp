#include "economy/worldmap/MapNotificationDot.h"

#include "economy/worldmap/WorldMapCell.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(MapNotificationDot)

Routine MapNotificationDot::ShouldShowRedDot() {
    shouldShowRedDotResult = WorldMapCell::HasReward();
    return {};
}

}  // namespace wendlow
