#include "backend/publisher/HalvestaButtonNotificationDot.h"

#include "backend/publisher/HalvestaManager.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(HalvestaButtonNotificationDot)

Routine HalvestaButtonNotificationDot::ShouldShowRedDot() {
    const HalvestaManager& publisher = HalvestaManager::instance();
    shouldShowRedDotResult = publisher.initialized && publisher.ShouldShowLoginBonusRedDot();
    return {};
}

}  // namespace wendlow
