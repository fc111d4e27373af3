/*
 * Draws rewards from weighted loot tables and hands out the milestone, prestige and pack rewards
 * of the loots config. Configured tables are found by name in a cache that is filled from the
 * config; other tables are built by rules at the moment of the roll. Both sorts end in the same
 * RollForReward, which drops entries that can't be given, draws one by weight and applies its
 * reward if asked. After an applied roll on a rule's table, the granted amounts are added to
 * prestige statistics under a common prefix, from which they can be read back.
 */
#include "rewards/loot/LootManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "content/names/TemplateManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "economy/GameModeConfig.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "progression/statistics/StatisticManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/loot/ILootTableRule.h"
#include "rewards/loot/LootsConfig.h"

namespace wendlow {

WENDLOW_SINGLETON(LootManager)

namespace {

// A limited reward drops out once its limit is reached. The odds aren't looked at, so an entry
// with a weight of 0 still counts as available.
bool IsAvailable(const std::shared_ptr<LootOddsConfig>& entry) {
    return entry && entry->loot && !(entry->loot->IsLimited() && entry->loot->HasReachedLimit());
}

// Only counts entries. A table whose rewards have all reached their limits passes here and is
// sorted out later, in RollForReward.
bool HasEntries(const std::shared_ptr<LootTableConfig>& table) {
    return table && !table->lootOdds.empty();
}

// Missing entries and negative odds weigh nothing. A negative weight would otherwise shrink the
// running total in DrawEntry and shift the share of the entries after it.
float GetWeight(const std::shared_ptr<LootOddsConfig>& entry, int modifierIndex) {
    const float odds = entry ? entry->GetOdds(modifierIndex) : 0;
    return odds > 0 ? odds : 0;
}

// Null when no entry has any weight.
const LootOddsConfig* DrawEntry(const LootTableConfig& table, float roll, int modifierIndex) {
    const LootOddsConfig* last = nullptr;
    float total = 0;
    // Each entry owns the stretch of the sum from the total before it up to, but not including,
    // the total after it. With weights 2, 0 and 3, a roll of 1.9 takes the first entry and a roll
    // of 2 the third, as 2 is not below 2.
    for (const auto& entry : table.lootOdds) {
        const float weight = GetWeight(entry, modifierIndex);
        // Skipped before `last` is set, so that an entry without weight at the end of the table
        // can't be returned for a roll of the whole sum.
        if (weight == 0)
            continue;
        last = entry.get();
        total += weight;
        if (roll < total)
            break;
    }
    return last;  // also for a roll of the whole sum
}

}  // namespace

// --- Life cycle and configuration ---

Routine LootManager::PreInitialize() {
    // Must come before the caching, which does nothing while there is no config.
    m_config = GetGameModeConfig(&UserEventTemplateConfig::GetLootsConfig<>);
    CacheLootTableConfigsData();
    co_await NextFrame();
    co_await NextFrame();
}

Routine LootManager::Initialize() {
    if (BeginInitialize())
        co_await NextFrame();
}

const LootsConfig* LootManager::GetConfig() {
    // A missing config isn't remembered as the answer: each call tries again until one is found.
    if (!m_config)
        m_config = GetGameModeConfig(&UserEventTemplateConfig::GetLootsConfig<>);
    return m_config;
}

void LootManager::CacheLootTableConfigsData() {
    // Leaves before the clear, so a missing or empty config keeps the names that were cached
    // earlier.
    if (!m_config || m_config->lootTables.empty())
        return;
    m_lootTableConfigsByName.clear();
    for (size_t i = 0; i < m_config->lootTables.size(); ++i) {
        // The cache stores plain pointers to tables that the config owns. They hold only as long
        // as that config does, so a change of m_config calls for a new run of this method.
        const LootTableConfig* table = m_config->lootTables[i].get();
        if (!table)
            continue;
        // Of two tables with the same name the first one stays, because try_emplace doesn't
        // replace; the later one is only reported.
        if (table->name.empty())
            Log::Error("Cannot add loot table config; lootTablaeName is not set");
        else if (!m_lootTableConfigsByName.try_emplace(table->name, table).second)
            Log::Error(fmt::format(
                "Cannot add loot table config; duplicated entry for {} at index {} in config lootTablaeName",
                table->name, i));
    }
}

// An empty name is warned about but still looked up. Callers take null to mean that there is no
// such table.
const LootTableConfig* LootManager::GetLootTableConfig(std::string_view lootTableName) const {
    if (lootTableName.empty())
        Log::Warning("Failed to get loot rule; lootTableName is not set");
    return m_lootTableConfigsByName.Get(lootTableName);
}

std::shared_ptr<IReward> LootManager::GetInvestmentPurchaseMilestoneReward(InvestmentType investmentType) {
    const LootsConfig* config = GetConfig();
    return config ? config->GetInvestmentPurchaseReward(investmentType) : nullptr;
}

std::shared_ptr<IReward> LootManager::GetPrestigeMilestoneReward(int prestigeLevel) {
    const LootsConfig* config = GetConfig();
    return config ? config->GetPrestigeMilestoneReward(prestigeLevel) : nullptr;
}

const Rewards& LootManager::GetOnPrestigeReward(int prestigeLevel) {
    // The method returns a reference, so the empty answer has to be an object that outlives the
    // call.
    static const Rewards NONE;
    const LootsConfig* config = GetConfig();
    return config ? config->GetOnPrestigeDerivedReward(prestigeLevel) : NONE;
}

std::shared_ptr<PackRewards> LootManager::GetPackRewardsWithName(std::string_view packLootTablesRewardsName) {
    const LootsConfig* config = GetConfig();
    return config ? config->GetPackRewardsWithName(packLootTablesRewardsName) : nullptr;
}

SceneObject* LootManager::GetPrestigeChestTemplate() {
    const LootsConfig* config = GetConfig();
    return config ? TemplateManager::instance().GetTemplate(config->prestigeChestName) : nullptr;
}

// --- Rolls of configured tables ---

bool LootManager::IsLootTableValid(const LootTableConfig* lootTableConfig) const {
    // One available entry is enough.
    return lootTableConfig && std::ranges::any_of(lootTableConfig->lootOdds, IsAvailable);
}

bool LootManager::IsLootTableValid(std::string_view lootTableName) const {
    return IsLootTableValid(GetLootTableConfig(lootTableName));
}

// Builds a new table and leaves the configured one untouched, since a limit that is reached now
// may be open at a later roll. The entries themselves are shared with the original, not copied.
std::shared_ptr<LootTableConfig> LootManager::GetValidLootTableConfig(const LootTableConfig* lootTableConfig) const {
    if (!IsLootTableValid(lootTableConfig))
        return nullptr;
    auto valid = std::make_shared<LootTableConfig>();
    valid->name = lootTableConfig->name;
    std::ranges::copy_if(lootTableConfig->lootOdds, std::back_inserter(valid->lootOdds), IsAvailable);
    return valid;
}

std::shared_ptr<IReward> LootManager::RollForReward(const LootTableConfig* lootTableConfig, bool apply,
                                                    int modifierIndex) {
    if (!lootTableConfig) {
        Log::Warning("Cannot roll for reward; loot table config is null.");
        return nullptr;
    }
    // Keeps the filtered table alive until the end of the method; `table` and `entry` below are
    // plain pointers into it.
    const std::shared_ptr<LootTableConfig> valid = GetValidLootTableConfig(lootTableConfig);
    const LootTableConfig* table = valid.get();
    // Nothing in the table can be given, so the configured fallback table steps in. It is used as
    // it stands, without the filter for limits.
    if (!table)
        table = GetLootTableConfig(m_config ? m_config->lootTableNameFallback : std::string());
    // Without a fallback either, the roll goes to the unfiltered table, so a reward that has
    // reached its limit can still be drawn.
    if (!table)
        table = lootTableConfig;

    // Adds the same weights in the same order as DrawEntry, so that both arrive at the same total.
    // If all weights are 0, the roll is 0 and DrawEntry finds nothing.
    float sum = 0;
    for (const auto& entry : table->lootOdds)
        sum += GetWeight(entry, modifierIndex);
    const float roll = sum * Random::Range(0.0f, 1.0f);
    const LootOddsConfig* entry = DrawEntry(*table, roll, modifierIndex);
    if (!entry || !entry->loot) {
        Log::Error(fmt::format("Failed to roll for loot from table {} with a roll of {}", lootTableConfig->name, roll));
        return nullptr;
    }
    // The loot may have no reward to give; null is then returned without an error in the log.
    std::shared_ptr<IReward> reward = entry->loot->GetReward();
    if (reward && apply)
        reward->Apply();
    return reward;
}

std::shared_ptr<IReward> LootManager::RollForReward(std::string_view lootTableName, bool apply, int modifierIndex) {
    if (const LootTableConfig* table = GetLootTableConfig(lootTableName))
        return RollForReward(table, apply, modifierIndex);
    Log::Warning(fmt::format("Cannot roll for reward; loot table \"{}\" is null.", lootTableName));
    return nullptr;
}

std::shared_ptr<IReward> LootManager::RollForReward(const std::vector<std::string>& lootTableNames, bool apply,
                                                    int modifierIndex) {
    // The order of the names is their priority: a later table is rolled only if the earlier ones
    // gave nothing, so at most one reward is applied.
    for (const std::string& name : lootTableNames)
        if (auto reward = RollForReward(name, apply, modifierIndex))
            return reward;
    return nullptr;
}

Rewards LootManager::RollForRewards(const LootTableConfig* lootTableConfig, int count, bool apply, bool combine,
                                    bool sort, int modifierIndex) {
    Rewards rewards;
    if (!lootTableConfig) {
        Log::Warning("Cannot roll for rewards; loot table config is null.");
        return rewards;
    }
    // Each pass filters the table again, so a limit that an applied reward has just reached
    // already counts for the next roll. Rolls without a result are left out, and the list can be
    // shorter than `count`.
    for (int i = 0; i < count; ++i)
        if (auto reward = RollForReward(lootTableConfig, apply, modifierIndex))
            rewards.push_back(std::move(reward));
    // What was granted is merged, not the ranges out of which it was drawn.
    if (combine)
        return RewardHelper::CombineRewards(apply ? RewardHelper::GetAppliedRewards(rewards) : rewards, sort);
    // Reached only without merging, as CombineRewards is given the sort flag itself. The list then
    // holds the rewards as drawn, even if they were applied.
    if (sort)
        RewardHelper::SortRewards(rewards);
    return rewards;
}

Rewards LootManager::RollForRewards(std::string_view lootTableName, int count, bool apply, bool combine, bool sort,
                                    int modifierIndex) {
    if (const LootTableConfig* table = GetLootTableConfig(lootTableName))
        return RollForRewards(table, count, apply, combine, sort, modifierIndex);
    Log::Warning(fmt::format("Cannot roll for rewards; loot table \"{}\" is null.", lootTableName));
    return {};
}

// --- Rolls of tables that rules build ---

Rewards LootManager::RollForLootTableRule(const ILootTableRule* rewardRule, int prestigeLevel, bool applyRewards) {
    return RollForLootTableRuleInternal(rewardRule, prestigeLevel, applyRewards, 0);
}

Rewards LootManager::RollForLootTableRulePack(const ILootTableRule* rewardRule, int prestigeLevel, bool applyRewards,
                                              double packRewardCap) {
    // A cap of 0 or less becomes -1, which differs from the 0 that RollForLootTableRule passes.
    // Both are below 1 and so set no limit under the contract of ILootTableRule.
    return RollForLootTableRuleInternal(rewardRule, prestigeLevel, applyRewards,
                                        packRewardCap > 0 ? packRewardCap : -1);
}

Rewards LootManager::RollForLootTableRuleInternal(const ILootTableRule* rewardRule, int prestigeLevel,
                                                  bool applyRewards, double packRewardCap) {
    if (!rewardRule)
        return {};
    // Asked for anew at each roll, as the rule builds the table from what the player needs at that
    // moment.
    std::shared_ptr<LootTableConfig> table = rewardRule->GetLootTableConfig(prestigeLevel, packRewardCap);
    if (!HasEntries(table))
        table = rewardRule->GetFallbackLootTableConfig(prestigeLevel, packRewardCap);
    // Only a missing table ends the roll. A fallback without entries goes on to RollForReward,
    // where the configured fallback table can still replace it.
    if (!table)
        return {};
    const std::shared_ptr<IReward> reward = RollForReward(table.get(), applyRewards);
    if (!reward || !applyRewards)
        return {};
    // The statistics need what the player really got, so a reward with a random outcome is first
    // replaced by that outcome.
    Rewards applied = RewardHelper::GetAppliedRewards(reward);
    for (const auto& granted : applied)
        UpdateSmartLootData(granted.get(), rewardRule);
    return applied;
}

std::shared_ptr<LootTableConfig> LootManager::CombineLootTableConfigForRules(
    const LootTableRules& rewardRules, int prestigeLevel, LootTableRules& rewardRulesUsedForLootTable) {
    // The largest double, so that no real amount reaches the cap.
    constexpr double NO_CAP = std::numeric_limits<double>::max();
    // Cleared at once, so the caller's list never keeps rules from an earlier call, even when the
    // result is null.
    rewardRulesUsedForLootTable.clear();
    std::shared_ptr<LootTableConfig> combined;
    // The second pass runs only if no rule had entries in the first. One rule with entries is
    // therefore enough to keep the fallback tables of all the others out.
    for (const bool fallback : {false, true}) {
        for (const auto& rule : rewardRules) {
            if (!rule)
                continue;
            const auto table = fallback ? rule->GetFallbackLootTableConfig(prestigeLevel, NO_CAP)
                                        : rule->GetLootTableConfig(prestigeLevel, NO_CAP);
            if (!HasEntries(table))
                continue;
            if (!combined)
                combined = std::make_shared<LootTableConfig>();
            if (fallback || rewardRulesUsedForLootTable.empty())
                combined->name += table->name;
            // Weights are pooled as they are, not evened out between rules. If one rule brings
            // weights 2 and 3 and another a single 5, the sum is 10 and each rule gets half of the
            // rolls.
            std::ranges::copy(table->lootOdds, std::back_inserter(combined->lootOdds));
            // Only rules whose entries are in the table are noted, as these are the ones asked to
            // record the result.
            rewardRulesUsedForLootTable.push_back(rule);
        }
        if (combined)
            break;
    }
    return combined;
}

Rewards LootManager::RollForRewardsOnCombinedRewardRules(const LootTableRules& rewardRules, int prestigeLevel,
                                                         bool applyRewards) {
    LootTableRules usedRules;
    const auto table = CombineLootTableConfigForRules(rewardRules, prestigeLevel, usedRules);
    if (!table) {
        Log::Warning("Failed to roll for rewards; lootTableConfig is not set");
        return {};
    }
    const std::shared_ptr<IReward> reward = RollForReward(table.get(), applyRewards);
    if (!reward) {
        Log::Warning("Failed to roll for rewards; rolledLootReward is not set");
        return {};
    }
    // Nothing was granted, so the reward is returned as drawn and no statistic changes.
    if (!applyRewards)
        return {reward};
    Rewards applied = RewardHelper::GetAppliedRewards(reward);
    // The combined table doesn't tell which rule an entry came from, so each used rule is asked. A
    // rule answers with an empty name for a reward of another kind, and UpdateSmartLootData then
    // records nothing.
    for (const auto& granted : applied)
        for (const auto& rule : usedRules)
            UpdateSmartLootData(granted.get(), rule.get());
    return applied;
}

// Writing and reading must agree on this prefix, since GetStatisticNamesForGrantedRewards finds
// the entries by it alone.
std::string LootManager::GetGrantedRewardStatisticName(std::string_view rewardName) {
    return fmt::format("{}{}", LOOT_TABLE_RULE_REWARD_PREFIX, rewardName);
}

void LootManager::UpdateSmartLootData(const IReward* reward, const ILootTableRule* rule) {
    if (!reward || !rule)
        return;
    std::string name;
    double amount = 0;
    rule->GetRewardNameAndAmount(*reward, name, amount);
    // Both conditions have to hold: a reward foreign to the rule has no name, and amounts below 1
    // aren't counted.
    if (!name.empty() && amount >= 1)
        StatisticManager::instance().ModifyPrestigeStatistic(GetGrantedRewardStatisticName(name), amount);
}

// Gives a copy of the amounts for the current prestige; later grants don't show up in a map that
// was already returned.
OrderedMap<std::string, double> LootManager::GetStatisticNamesForGrantedRewards() const {
    OrderedMap<std::string, double> granted;
    for (const auto& [name, statistic] :
         StatisticManager::instance().GetStatisticModelsWithPrefix(LOOT_TABLE_RULE_REWARD_PREFIX))
        granted.try_emplace(name, statistic->prestige);
    return granted;
}

}  // namespace wendlow
