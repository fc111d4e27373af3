#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

struct PlatformAchievementConfig {
    std::string name;
    OrderedMap<std::string, std::string> achievementIds;  // by the name of the device's platform

    WENDLOW_DESCRIBE(PlatformAchievementConfig, (), (name, achievementIds))
};

class PlatformAchievementsConfig : public Object {
public:
    std::vector<PlatformAchievementConfig> achievements;

    WENDLOW_DESCRIBE(PlatformAchievementsConfig, (), (achievements))
};

// Unlocks achievements at the service of the device's platform, each once per device: trophies of the same name that
// the player has. Off in this game.
class PlatformAchievementManager : public BaseManager<PlatformAchievementManager> {
public:
    static bool IsEnabled() { return false; }
    const PlatformAchievementsConfig* GetConfig() const;
    // Empty when the platform doesn't know the achievement.
    std::string GetAchievementId(std::string_view achievementName) const;
    void UnlockPlatformAchievement(std::string_view achievementName);
    void UpdatePlatformAchievementStatus();
};

}  // namespace wendlow
