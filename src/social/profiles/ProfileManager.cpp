#include "social/profiles/ProfileManager.h"

#include <algorithm>

#include "core/state/UserManager.h"
#include "core/state/UserModel.h"

namespace wendlow {

void ProfileManager::SetProfilePrestigeLevel(int level) {
    if (UserModel* user = UserManager::instance().GetDefaultGameModeUser())
        user->playerProfile.playerLevel = std::max<double>(user->playerProfile.playerLevel, level);
}

void ProfileManager::SetSoftWallLeaderboardName(std::string_view name) {
    if (UserModel* user = UserManager::instance().GetDefaultGameModeUser())
        user->playerProfile.softwallLeaderboard = name;
}

}  // namespace wendlow
