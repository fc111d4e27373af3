#pragma once

#include <vector>

#include "core/managers/BaseManager.h"
#include "messaging/notifications/LocalNotificationModel.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class NotificationManager : public BaseManager<NotificationManager> {
public:
    Routine PreInitialize() { return {}; }
    void ScheduleLocalNotifications(const std::vector<LocalNotificationModel>&, bool) {}
    bool AreLocalNotificationsEnabled() const { return false; }
};

}  // namespace wendlow
