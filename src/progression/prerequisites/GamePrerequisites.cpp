#include "progression/prerequisites/GamePrerequisites.h"

#include "core/startup/GameManager.h"
#include "engine/reflection/Register.h"
#include "messaging/dailyrewards/DailyRewardManager.h"

namespace wendlow {

WENDLOW_REGISTER(DisabledPrerequisite)
WENDLOW_REGISTER(GameModePrerequisite)
WENDLOW_REGISTER(DailyRewardBoostActivePrerequisite)

bool GameModePrerequisite::Check() const {
    return GameManager::instance().gameMode == gameMode;
}

bool DailyRewardBoostActivePrerequisite::Check() const {
    return DailyRewardManager::instance().IsPremium() == value;
}

}  // namespace wendlow
