#include "leaderboards/ProgressionLeaderboardConfig.h"

#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "leaderboards/LeaderboardConfig.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "rewards/kinds/FeatureRewards.h"
#include "rewards/loot/PackRewards.h"

namespace wendlow {

WENDLOW_REGISTER(LeaderboardConfig)
WENDLOW_REGISTER(ProgressionLeaderboardTierConfig)
WENDLOW_REGISTER(TieredLeaderboardTierConfig)
WENDLOW_REGISTER(ProgressionLeaderboardConfig)
WENDLOW_REGISTER(GlobalTierEntryServerDataConfig)
WENDLOW_REGISTER(GlobalTierServerDataConfig)

namespace {

template <class T>
const T* At(const std::vector<std::shared_ptr<T>>& list, int index) {
    return index >= 0 && index < static_cast<int>(list.size()) ? list[static_cast<size_t>(index)].get() : nullptr;
}

}  // namespace

const PackRewards* ProgressionLeaderboardTierConfig::GetPack() const {
    const auto* letter = rewards.empty() ? nullptr : dynamic_cast<const InboxReward*>(rewards.front().get());
    return letter ? dynamic_cast<const PackRewards*>(letter->reward.get()) : nullptr;
}

const IReward* ProgressionLeaderboardTierConfig::GetExtraReward() const {
    const PackRewards* pack = GetPack();
    return pack ? pack->extraReward.get() : nullptr;
}

std::string ProgressionLeaderboardTierConfig::LocalizeRange() const {
    const char* kind = maxPosition == std::numeric_limits<int>::max() ? "MinThreshold"
                       : minPosition == maxPosition                   ? "SinglePosition"
                                                                      : "Range";
    return LocalizationManager::instance().GetPrefixedText(
        "Placement_TieredLeaderboardSubTierCell_", kind,
        {{"minPosition", StringUtil::FormatInt(minPosition)}, {"maxPosition", StringUtil::FormatInt(maxPosition)}});
}

std::string ProgressionLeaderboardTierConfig::LocalizeReward() const {
    if (rewards.empty() || !rewards.front())
        return {};
    const auto* letter = dynamic_cast<const InboxReward*>(rewards.front().get());
    const std::string description = letter ? letter->LocalizeCustomDescription() : std::string();
    return description.empty() ? rewards.front()->Localize(1) : description;
}

int ProgressionLeaderboardConfig::GetTier(const ProgressionLeaderboardTierConfigs& tierConfigs, int position) {
    const auto holds = [position](const auto& tier) { return position > 0 && tier && tier->Holds(position); };
    const auto tier = std::find_if(tierConfigs.begin(), tierConfigs.end(), holds);
    return tier == tierConfigs.end() ? -1 : static_cast<int>(tier - tierConfigs.begin()) + 1;
}

const ProgressionLeaderboardTierConfig* ProgressionLeaderboardConfig::GetTierConfig(
    const ProgressionLeaderboardTierConfigs& tierConfigs, int tier) {
    return At(tierConfigs, tier - 1);
}

const TieredLeaderboardTierConfig* ProgressionLeaderboardConfig::GetGlobalTierConfig(int globalTier) const {
    return At(globalTiers, globalTier);
}

std::string ProgressionLeaderboardConfig::LocalizeTierName(int tier) const {
    return tierNamePrefix.empty() || tier < 1
               ? std::string()
               : LocalizationManager::instance().GetPrefixedText(tierNamePrefix, std::to_string(tier));
}

std::string ProgressionLeaderboardConfig::LocalizeDescription() const {
    return LocalizationManager::instance().GetPrefixedText(
        "LeaderboardDescription_", ProgressionLeaderboardManager::instance().GetLeaderboardName(false, false));
}

bool GlobalTierEntryServerDataConfig::IsInTier(int rank, int size) const {
    return RangeMaxIsPercentage() ? size > 0 && static_cast<float>(rank) / static_cast<float>(size) < percent
                                  : rank < players;
}

int GlobalTierServerDataConfig::GetTierIndex(int rank, int size) const {
    if (rank < 0 || size < 0)
        return 0;
    int index = GetTopTierIndex();
    while (index > 0 && !(tiers[static_cast<size_t>(index)] && tiers[static_cast<size_t>(index)]->IsInTier(rank, size)))
        --index;
    return std::max(index, 0);
}

const GlobalTierEntryServerDataConfig* GlobalTierServerDataConfig::GetTierConfig(int index) const {
    return At(tiers, index);
}

}  // namespace wendlow
