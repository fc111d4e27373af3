#include "leaderboards/ProgressionLeaderboardManager.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(ProgressionLeaderboardTierConfig)

}  // namespace wendlow
