#pragma once

#include <memory>
#include <string>

namespace wendlow {

class IReward;
class LootTableConfig;

// Builds a loot table at the moment of a roll, from what the player still needs. `packRewardCap` is the most that may
// be granted; below 1 it says nothing.
class ILootTableRule {
public:
    virtual ~ILootTableRule() = default;
    virtual bool IsEnabled() const = 0;
    virtual std::shared_ptr<LootTableConfig> GetLootTableConfig(int prestigeLevel, double packRewardCap) const = 0;
    // For when the first table has no entries.
    virtual std::shared_ptr<LootTableConfig> GetFallbackLootTableConfig(int prestigeLevel,
                                                                        double packRewardCap) const = 0;
    // An empty name and 0 for a reward that isn't of this rule's kind.
    virtual void GetRewardNameAndAmount(const IReward& reward, std::string& rewardName, double& rewardAmount) const = 0;
};

}  // namespace wendlow
