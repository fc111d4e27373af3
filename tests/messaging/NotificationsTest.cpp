#include "messaging/notifications/NotificationManager.h"
#include "tests/economy/SmallEconomy.h"

namespace wendlow {

class NotificationsTest : public SmallEconomy {
protected:
    void Start(const char* config) {
        WriteConfig("NotificationsConfig", config);
        RunRoutine(notifications, notifications.PreInitialize());
    }
    // Minutes from now at which the device will speak, after a set of reminders due after so many.
    std::vector<int> Schedule(const std::vector<int>& minutes) {
        NotificationManager::Notifications set;
        for (const int minute : minutes)
            set.push_back({LocalNotificationType::Retention, "Test", START + minute * 60, "Hello"});
        notifications.ScheduleLocalNotifications(set, true);
        for (size_t i = 0; i < minutes.size() + 2; ++i) {
            clock.BeginFrame();
            scene.GetRoutines().ResumeFrame();
        }
        std::vector<int> due;
        for (const LocalNotification& pending : platform.notifications.GetPending())
            due.push_back(static_cast<int>(pending.fireTime - START) / 60);
        return due;
    }

    NotificationManager& notifications = NotificationManager::instance();
};

TEST_F(NotificationsTest, AreSpacedAndReplaceEachOther) {
    Start(R"({"quietPeriod": 3600, "queueInterval": 1800})");
    EXPECT_EQ(Schedule({300, 10, 20, -5}), (std::vector{60, 90, 300}));
    EXPECT_EQ(Schedule({120}), (std::vector{120}));

    Start(R"({"quietPeriod": 3600, "queueInterval": 1800})");
    EXPECT_TRUE(platform.notifications.GetPending().empty()) << "nothing of an earlier run stays";
}

TEST_F(NotificationsTest, WhatIsDueAtOnceOutlastsASlowFrame) {
    Start(R"({"quietPeriod": 3600})");
    notifications.ScheduleLocalNotifications({{LocalNotificationType::Retention, "Test", START, "Hello"}}, true);
    time->Advance(2);
    for (int frame = 0; frame < 3; ++frame) {
        clock.BeginFrame();
        scene.GetRoutines().ResumeFrame();
    }
    EXPECT_EQ(platform.notifications.GetPending().size(), 1u);
}

TEST_F(NotificationsTest, NeedThePlayersConsent) {
    platform.notifications.SetAnswer(LocalNotifications::Permission::Denied);
    Start("{}");
    EXPECT_TRUE(Schedule({10}).empty());

    platform.notifications.SetAnswer(LocalNotifications::Permission::Granted);
    Start("{}");
    EXPECT_EQ(Schedule({10}).size(), 1u);
    notifications.DisableAllNotifications(true);
    EXPECT_TRUE(platform.notifications.GetPending().empty()) << "it still comes";
    EXPECT_TRUE(Schedule({10}).empty());
    notifications.DisableAllNotifications(false);
    EXPECT_EQ(Schedule({10}).size(), 1u);
}

TEST_F(NotificationsTest, AskTheirConditions) {
    Start(R"({"notificationPrereqsByName": {"Test": [{"$type": "DisabledPrerequisite"}]}})");
    EXPECT_TRUE(Schedule({10}).empty());
}

}  // namespace wendlow
