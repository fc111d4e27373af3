#include "rewards/RewardsConfig.h"

#include <fmt/format.h>

#include "core/configuration/ConfigManager.h"
#include "core/startup/GameManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "rewards/RewardHelper.h"

namespace wendlow {

WENDLOW_REGISTER(RewardsConfig)

const RewardsConfig* RewardHelper::GetConfig() {
    const UserEventTemplateConfig* event = GameManager::instance().gameMode == GameMode::UserEvent
                                               ? UserEventManager::instance().GetActivatedTemplate()
                                               : nullptr;
    if (event && !event->rewards.empty())
        return event->GetRewardsConfig();
    return ConfigManager::instance().GetConfig<RewardsConfig>("config");
}

Color RewardHelper::GetRarityColor(RewardRarity rarity) {
    const RewardsConfig* config = GetConfig();
    const auto color = config ? config->rarityColors.find(rarity) : OrderedMap<RewardRarity, Color>::const_iterator();
    return config && color != config->rarityColors.end() ? color->second : Color{0, 0, 0, 0};
}

const Rewards* RewardHelper::GetRewardsFromRewardSet(std::string_view rewardSetName) {
    if (rewardSetName.empty())
        return nullptr;
    const RewardsConfig* config = GetConfig();
    std::string reason;
    if (!config)
        reason = fmt::format("{} config is not set in game mode {}", Type::Of<RewardsConfig>().GetName(),
                             EnumName(GameManager::instance().gameMode));
    else if (config->rewardSets.empty())
        reason = "rewardSets is not set";
    else if (const auto set = config->rewardSets.find(rewardSetName); set != config->rewardSets.end())
        return &set->second;
    else
        reason = "missing data";
    Log::Warning(fmt::format("Failed to get reward set with name {}; {}", rewardSetName, reason));
    return nullptr;
}

}  // namespace wendlow
