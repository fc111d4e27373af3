#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"

namespace wendlow {

class ILootTableRule;
class LootTableConfig;
class LootsConfig;
class PackRewards;
enum class InvestmentType;

using LootTableRules = std::vector<std::shared_ptr<ILootTableRule>>;

// Owns the loot tables of the game mode and rolls them. With `apply`, what a roll gives is granted at once.
class LootManager : public BaseManager<LootManager> {
public:
    static constexpr std::string_view LOOT_TABLE_RULE_REWARD_PREFIX = "LootTableRuleReward_";

    Routine PreInitialize();
    Routine Initialize();

    // Loads it when that hasn't happened yet. Null when the game mode has none.
    const LootsConfig* GetConfig();
    // Null for an unknown name.
    const LootTableConfig* GetLootTableConfig(std::string_view lootTableName) const;
    // Null, with a warning, when nothing is configured.
    std::shared_ptr<IReward> GetInvestmentPurchaseMilestoneReward(InvestmentType investmentType);
    std::shared_ptr<IReward> GetPrestigeMilestoneReward(int prestigeLevel);
    const Rewards& GetOnPrestigeReward(int prestigeLevel);
    std::shared_ptr<PackRewards> GetPackRewardsWithName(std::string_view packLootTablesRewardsName);
    SceneObject* GetPrestigeChestTemplate();

    // Whether some entry of the table is within its limit.
    bool IsLootTableValid(const LootTableConfig* lootTableConfig) const;
    bool IsLootTableValid(std::string_view lootTableName) const;
    // The table without the entries that have reached their limit; null when none remains.
    std::shared_ptr<LootTableConfig> GetValidLootTableConfig(const LootTableConfig* lootTableConfig) const;

    std::shared_ptr<IReward> RollForReward(const LootTableConfig* lootTableConfig, bool apply, int modifierIndex = 0);
    std::shared_ptr<IReward> RollForReward(std::string_view lootTableName, bool apply, int modifierIndex = 0);
    // From the first table that gives something.
    std::shared_ptr<IReward> RollForReward(const std::vector<std::string>& lootTableNames, bool apply,
                                           int modifierIndex = 0);
    Rewards RollForRewards(const LootTableConfig* lootTableConfig, int count, bool apply, bool combine, bool sort,
                           int modifierIndex = 0);
    Rewards RollForRewards(std::string_view lootTableName, int count, bool apply, bool combine, bool sort,
                           int modifierIndex = 0);

    // Tables that rules build. Without `applyRewards` these two grant nothing and give nothing back.
    Rewards RollForLootTableRule(const ILootTableRule* rewardRule, int prestigeLevel, bool applyRewards);
    Rewards RollForLootTableRulePack(const ILootTableRule* rewardRule, int prestigeLevel, bool applyRewards,
                                     double packRewardCap);
    Rewards RollForLootTableRuleInternal(const ILootTableRule* rewardRule, int prestigeLevel, bool applyRewards,
                                         double packRewardCap);
    // One table of all that the rules offer; null when they offer nothing. Also tells which rules took part.
    std::shared_ptr<LootTableConfig> CombineLootTableConfigForRules(const LootTableRules& rewardRules,
                                                                    int prestigeLevel,
                                                                    LootTableRules& rewardRulesUsedForLootTable);
    Rewards RollForRewardsOnCombinedRewardRules(const LootTableRules& rewardRules, int prestigeLevel,
                                                bool applyRewards);

    // What rules have granted since the last prestige.
    static std::string GetGrantedRewardStatisticName(std::string_view rewardName);
    void UpdateSmartLootData(const IReward* reward, const ILootTableRule* rule);
    OrderedMap<std::string, double> GetStatisticNamesForGrantedRewards() const;

private:
    void CacheLootTableConfigsData();

    const LootsConfig* m_config = nullptr;
    OrderedMap<std::string, const LootTableConfig*> m_lootTableConfigsByName;
};

}  // namespace wendlow
