#include "events/EventAchievements.h"

#include <algorithm>

#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/state/UserManager.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"

namespace wendlow {

static std::string GetClaimedFlagName() {
    return "keyAchievementRewardClaimed" + UserEventManager::instance().GetActivatedTemplateName();
}

std::vector<const TieredCosmeticConfig*> EventAchievements::GetAll() {
    const std::string event = UserEventManager::instance().GetActivatedTemplateName();
    std::vector<const TieredCosmeticConfig*> achievements;
    for (const TieredCosmeticConfig* cosmetic : CosmeticManager::instance().cosmeticConfigs)
        if (!event.empty() && cosmetic->associatedTemplateName == event && !cosmetic->name.starts_with(PREFIX_TOP5) &&
            achievements.size() < TOTAL_ACHIEVEMENTS_TO_COMPLETE)
            achievements.push_back(cosmetic);
    return achievements;
}

int EventAchievements::CountEarned() {
    return static_cast<int>(std::ranges::count_if(GetAll(), [](const TieredCosmeticConfig* cosmetic) {
        return CosmeticManager::instance().DoesUserOwnPlayerCosmetic(cosmetic->name, cosmetic->GetNumTiers());
    }));
}

IReward* EventAchievements::GetReward() {
    const auto* config = ConfigManager::instance().GetConfig<EventAchievementConfig>("config");
    return config ? config->reward.get() : nullptr;
}

// The flag lives in the main game's state, because the dresses stay the player's. Older states have it in that of the
// event.
bool EventAchievements::IsClaimed() {
    const UserManager& users = UserManager::instance();
    const std::string flag = GetClaimedFlagName();
    return users.GetFlag(flag, GameMode::Default) || users.GetFlag(flag);
}

bool EventAchievements::Claim() {
    IReward* reward = GetReward();
    if (!reward || IsClaimed() || !AreAllEarned())
        return false;
    UserManager::instance().SetFlag(GetClaimedFlagName(), true, GameMode::Default);
    reward->Apply(1, true, nullptr, 0);
    return true;
}

}  // namespace wendlow
