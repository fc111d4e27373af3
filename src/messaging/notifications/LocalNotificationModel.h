#pragma once

#include <cstdint>
#include <string>

#include "engine/reflection/Describe.h"

namespace wendlow {

enum class LocalNotificationType { Ad, DailyReward, Retention, Shop, Subscription };
WENDLOW_DESCRIBE_ENUM(LocalNotificationType, Ad, DailyReward, Retention, Shop, Subscription)

struct LocalNotificationModel {
    LocalNotificationType type = LocalNotificationType::Ad;
    std::string name;
    int64_t fireDate = 0;  // the device's clock, in seconds since 1970
    std::string message;
};

}  // namespace wendlow
