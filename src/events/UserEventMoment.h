#pragma once

#include <cstdint>
#include <vector>

namespace wendlow {

class UserEventScheduleConfig;

// What the calendar of live events says at one time.
struct UserEventMoment {
    int64_t time = -1;  // of the server
    std::vector<const UserEventScheduleConfig*> running;
    const UserEventScheduleConfig* upcoming = nullptr;
    const UserEventScheduleConfig* lastExpired = nullptr;
};

}  // namespace wendlow
