#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "messaging/notifications/LocalNotificationModel.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// When the device may remind the player. Times in seconds.
class NotificationsConfig : public Object {
public:
    bool testMode = false;  // everything is due at once
    int quietPeriod = 0;    // before the first one
    int queueInterval = 0;  // from one to the next
    int automationLocalNotificationTime = 60;
    std::vector<std::string> cooldownNotificationShopCategoryNames;
    OrderedMap<std::string, Prerequisites> notificationPrereqsByName;
    int minimumAdBonusNotificationTime = 0;
    int minimumShopCooldownNotificationTime = 0;

    WENDLOW_DESCRIBE(NotificationsConfig, (),
                     (testMode, quietPeriod, queueInterval, automationLocalNotificationTime,
                      cooldownNotificationShopCategoryNames, notificationPrereqsByName, minimumAdBonusNotificationTime,
                      minimumShopCooldownNotificationTime))
};

}  // namespace wendlow
