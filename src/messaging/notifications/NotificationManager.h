#pragma once

#include <string>
#include <vector>

#include "core/managers/BaseManager.h"
#include "messaging/notifications/LocalNotificationModel.h"

namespace wendlow {

class NotificationsConfig;

// Hands the game's reminders over to the device: with the player's permission, not too soon, not all at once, and one a
// frame. Every set takes the place of the one before.
class NotificationManager : public BaseManager<NotificationManager> {
public:
    using Notifications = std::vector<LocalNotificationModel>;

    const NotificationsConfig* config = nullptr;

    void OnCreated() override;
    Routine PreInitialize();
    void ScheduleLocalNotifications(const Notifications& notifications, bool cancelScheduledNotifications);
    bool AreLocalNotificationsEnabled() const { return m_notifsEnabled && !m_allNotificationsDisabled; }
    // The early ones don't depend on the player's state, which isn't loaded yet; the others do.
    void ScheduleEarlyReminders();
    void ScheduleGameReminders();
    void CancelScheduledLocalNotifications();
    void ScheduleLocalNotification(const LocalNotificationModel& notification);
    // The player's switch. Switched off, it takes back what the device has already.
    void DisableAllNotifications(bool disabled);

private:
    Routine ScheduleRoutine(Notifications notifications, bool cancelScheduledNotifications,
                            std::shared_ptr<const void> awake);

    Notifications m_scheduledNotifications;
    RoutineHandle m_scheduling;
    bool m_allNotificationsDisabled = false;
    bool m_notifsEnabled = false;
};

}  // namespace wendlow
