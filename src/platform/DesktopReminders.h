#pragma once

#include <deque>

#include "platform/Services.h"

namespace wendlow {

// Messages that the desktop shows later, also when the game is closed: timers of the user's service manager, which
// speak to the notification service. Calls wait for other programs, so they belong on the worker thread.
class DesktopReminders {
public:
    static bool AreAvailable();
    static void Schedule(const std::deque<LocalNotification>& notifications);
    static void CancelAll();
};

}  // namespace wendlow
