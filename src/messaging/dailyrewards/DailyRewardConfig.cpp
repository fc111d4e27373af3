#include "messaging/dailyrewards/DailyRewardConfig.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(DayConfig)
WENDLOW_REGISTER(CourseConfig)
WENDLOW_REGISTER(DailyRewardConfig)

}  // namespace wendlow
