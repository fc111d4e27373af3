#include "progression/trophies/PlatformAchievementManager.h"

#include "core/configuration/ConfigManager.h"
#include "core/device/PlatformBindings.h"
#include "core/device/SystemInfoHelper.h"
#include "core/managers/SingletonInstance.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "engine/reflection/Register.h"
#include "progression/trophies/TrophyManager.h"

namespace wendlow {

WENDLOW_SINGLETON(PlatformAchievementManager)
WENDLOW_REGISTER(PlatformAchievementConfig)
WENDLOW_REGISTER(PlatformAchievementsConfig)

const PlatformAchievementsConfig* PlatformAchievementManager::GetConfig() const {
    return ConfigManager::instance().GetConfig<PlatformAchievementsConfig>("config", {}, true);
}

std::string PlatformAchievementManager::GetAchievementId(std::string_view achievementName) const {
    const PlatformAchievementsConfig* config = GetConfig();
    if (config)
        for (const PlatformAchievementConfig& achievement : config->achievements)
            if (achievement.name == achievementName)
                if (const std::string* id = achievement.achievementIds.Find(SystemInfoHelper::platform()))
                    return *id;
    return {};
}

void PlatformAchievementManager::UnlockPlatformAchievement(std::string_view achievementName) {
    const std::string id = GetAchievementId(achievementName);
    if (id.empty() || PlayerPrefsHelper::GetBool(id))
        return;
    PlatformBindings::UnlockGameCenterAchievement(id);
    PlayerPrefsHelper::SetBool(id, true, true);
}

void PlatformAchievementManager::UpdatePlatformAchievementStatus() {
    const PlatformAchievementsConfig* config = IsEnabled() ? GetConfig() : nullptr;
    if (!config)
        return;
    const TrophyManager& trophies = TrophyManager::instance();
    for (const PlatformAchievementConfig& achievement : config->achievements)
        if (trophies.GetAchievedTier(achievement.name, TrophyType::TROPHY, GameMode::Default) > 0)
            UnlockPlatformAchievement(achievement.name);
}

}  // namespace wendlow
