#include "messaging/dailyrewards/DailyRewardModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(DayModel)
WENDLOW_REGISTER(CourseModel)
WENDLOW_REGISTER(DailyRewardModel)

}  // namespace wendlow
