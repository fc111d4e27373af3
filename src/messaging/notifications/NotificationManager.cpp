#include "messaging/notifications/NotificationManager.h"

#include <algorithm>

#include "backend/publisher/HalvestaManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/settings/PlayerPrefsManager.h"
#include "core/startup/GameManager.h"
#include "engine/app/Application.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"
#include "messaging/notifications/NotificationsConfig.h"
#include "platform/Platform.h"
#include "progression/prerequisites/PrerequisiteHelper.h"

namespace wendlow {

WENDLOW_SINGLETON(NotificationManager)
WENDLOW_REGISTER(LocalNotificationType)
WENDLOW_REGISTER(NotificationsConfig)

namespace {

constexpr const char* TITLE = "Idle Wendlow";

int64_t UtcNow() {
    return static_cast<int64_t>(Clock::Current().GetUtcTime());
}

LocalNotifications& DeviceNotifications() {
    return Platform::Current().notifications;
}

// While the game can be played a save follows, and new reminders with it. Who leaves earlier keeps those that there
// are.
void HandOverEarlyReminders() {
    if (!GameManager::IsReady())
        DeviceNotifications().HandOver();
}

}  // namespace

void NotificationManager::OnCreated() {
    connections += GameManager::earlyRemindersDueEvent.Subscribe([this] { ScheduleEarlyReminders(); });
    connections += SessionManager::remindersDueEvent.Subscribe([this] { ScheduleGameReminders(); });
    connections += SessionManager::userLoadedEvent.Subscribe([this] {
        HalvestaManager::instance().SetUserProp("local_notifs_enabled",
                                                std::string(AreLocalNotificationsEnabled() ? "True" : "False"));
    });
    connections += PlayerPrefsManager::notificationsDisabledEvent.Subscribe(
        [this](bool disabled) { DisableAllNotifications(disabled); });
    if (!Application::Exists())
        return;
    Application& application = Application::Current();
    connections += application.pauseEvent.Subscribe([](bool paused) {
        if (paused)
            HandOverEarlyReminders();
    });
    connections += application.quitEvent.Subscribe(&HandOverEarlyReminders);
}

Routine NotificationManager::PreInitialize() {
    config = ConfigManager::instance().GetConfig<NotificationsConfig>("config");
    if (!config) {
        m_scheduling.Stop();
        co_return;
    }
    m_allNotificationsDisabled = PlayerPrefsManager::instance().GetDisableAllNotifications();
    DeviceNotifications().Start({"default", TITLE, "Wendlow Notifications"});
    DeviceNotifications().RequestPermission();
    const auto hasAnswer = [] {
        return DeviceNotifications().GetPermission() != LocalNotifications::Permission::Pending;
    };
    co_await WaitUntil(hasAnswer);
    m_notifsEnabled = DeviceNotifications().GetPermission() == LocalNotifications::Permission::Granted;
    CancelScheduledLocalNotifications();
}

void NotificationManager::ScheduleLocalNotifications(const Notifications& notifications,
                                                     bool cancelScheduledNotifications) {
    if (!AreLocalNotificationsEnabled() || !config)
        return;
    m_scheduling.Stop();
    Notifications kept = notifications;
    std::erase_if(kept, [this](const LocalNotificationModel& notification) {
        const Prerequisites* prereqs = config->notificationPrereqsByName.Find(notification.name);
        return prereqs && !PrerequisiteHelper::CheckPrerequisites(*prereqs);
    });
    m_scheduling = StartRoutine(ScheduleRoutine(std::move(kept), cancelScheduledNotifications,
                                                Application::Exists() ? Application::Current().StayAwake() : nullptr));
}

Routine NotificationManager::ScheduleRoutine(Notifications notifications, bool cancelScheduledNotifications,
                                             [[maybe_unused]] std::shared_ptr<const void> awake) {
    const int64_t now = UtcNow();  // of the whole set: what is due at once isn't past a frame later
    co_await NextFrame();
    if (cancelScheduledNotifications)
        CancelScheduledLocalNotifications();
    if (!config) {
        Log::Warning("Notifications config is not available.");
        co_return;
    }
    std::ranges::stable_sort(notifications, {}, &LocalNotificationModel::fireDate);
    int64_t lastDelay = 0;
    for (LocalNotificationModel& notification : notifications) {
        int64_t delay = config->testMode ? 0 : notification.fireDate - now;
        if (delay < 0)
            continue;
        if (lastDelay == 0)
            delay = std::max<int64_t>(delay, config->quietPeriod);
        else if (config->queueInterval > 0)
            delay = std::max(delay, lastDelay + config->queueInterval);
        notification.fireDate = now + delay;
        lastDelay = delay;
        ScheduleLocalNotification(notification);
        co_await NextFrame();
    }
    if (Application::Exists() && (Application::Current().IsPaused() || Application::Current().IsQuitting()))
        DeviceNotifications().HandOver();
}

void NotificationManager::DisableAllNotifications(bool disabled) {
    m_allNotificationsDisabled = disabled;
    if (!disabled)
        return;
    m_scheduling.Stop();
    CancelScheduledLocalNotifications();
}

void NotificationManager::CancelScheduledLocalNotifications() {
    m_scheduledNotifications.clear();
    SetDirty();
    DeviceNotifications().CancelScheduled(UtcNow());
    DeviceNotifications().CancelDelivered(UtcNow());
}

void NotificationManager::ScheduleLocalNotification(const LocalNotificationModel& notification) {
    m_scheduledNotifications.push_back(notification);
    SetDirty();
    DeviceNotifications().Schedule({TITLE, notification.message, notification.fireDate, true});
}

}  // namespace wendlow
