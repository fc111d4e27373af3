#include "progression/trophies/PlatformAchievementManager.h"

#include "core/configuration/ConfigManager.h"
#include "core/device/PlatformBindings.h"
#include "core/device/SystemInfoHelper.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(PlatformAchievementConfig)
WENDLOW_REGISTER(PlatformAchievementsConfig)

const PlatformAchievementsConfig* PlatformAchievementManager::GetConfig() const {
    return ConfigManager::instance().GetConfig<PlatformAchievementsConfig>("config");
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

bool PlatformAchievementManager::IsAchievementCompleted(std::string_view achievementName) const {
    const std::string id = GetAchievementId(achievementName);
    return !id.empty() && PlayerPrefsHelper::GetBool(id);
}

void PlatformAchievementManager::UnlockPlatformAchievement(std::string_view achievementName) {
    const std::string id = GetAchievementId(achievementName);
    if (id.empty() || PlayerPrefsHelper::GetBool(id))
        return;
    PlatformBindings::UnlockGameCenterAchievement(id);
    PlayerPrefsHelper::SetBool(id, true, true);
}

Routine PlatformAchievementManager::UpdatePlatformAchievementStatus() {
    co_await NextFrame();
}

}  // namespace wendlow
