#include "rewards/loot/RewardRules.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "core/utilities/ConvertUtil.h"
#include "economy/prestige/PrestigeConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "economy/resources/ResourceName.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/statistics/StatisticManager.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/loot/LootManager.h"
#include "rewards/loot/Loots.h"
#include "shop/smart/SmartShopSystemHelper.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(BaseRewardRuleConfig)
WENDLOW_REGISTER(WorkerCardsRuleConfig)
WENDLOW_REGISTER(WorkerCardsPrestigeMilestoneRewardRuleConfig)
WENDLOW_REGISTER(WorkerOnPrestigeRewardRuleConfig)
WENDLOW_REGISTER(WorkerResourceRuleConfig)

namespace {

constexpr int COVERED = -1;  // the need of a worker who has been asked for as much before
template <class T>
using Needs = OrderedMap<std::string, T>;  // by worker, in board order

int ToInt(double amount) {
    return ConvertUtil::ToInt32(amount, true);
}

// A cap below 1 says nothing.
double Cap(double amount, double packRewardCap) {
    return packRewardCap >= 1 ? std::min(amount, packRewardCap) : amount;
}

double GetGrantedSincePrestige(std::string_view rewardName) {
    return StatisticManager::instance().GetStatisticPrestigeValue(
        LootManager::GetGrantedRewardStatisticName(rewardName));
}

std::shared_ptr<LootOddsConfig> MakeEntry(float odds, std::shared_ptr<ILoot> loot) {
    auto entry = std::make_shared<LootOddsConfig>();
    entry->odds = odds;
    entry->loot = std::move(loot);
    return entry;
}

std::shared_ptr<ILoot> MakeCards(const std::string& worker, int min, int max) {
    if (max > min) {
        auto range = std::make_shared<WorkerCardRangeLoot>();
        range->workerName = worker;
        range->min = min;
        range->max = max;
        return range;
    }
    auto cards = std::make_shared<WorkerCardLoot>();
    cards->workerName = worker;
    cards->count = min;
    return cards;
}

std::shared_ptr<ILoot> MakeResource(double min, double max) {
    if (max > min) {
        auto range = std::make_shared<ResourceRangeLoot>();
        range->resourceName = ResourceName::WORKERS;
        range->min = min;
        range->max = max;
        return range;
    }
    auto amount = std::make_shared<ResourceLoot>();
    amount->resourceName = ResourceName::WORKERS;
    amount->amount = min;
    return amount;
}

// --- What automations ask for ---

// The level that the nearest prestige level below asked of the worker; 0 for none.
int GetPreviousWorkerLevel(std::string_view worker, int prestigeLevel) {
    for (int level = prestigeLevel - 1; level >= 1; --level)
        if (const PrestigeLevelConfig* config = PrestigeManager::instance().GetLevelConfig(level))
            if (const int workerLevel = config->GetAutomationWorkerLevel(worker); workerLevel > 0)
                return workerLevel;
    return 0;
}

template <class Visit>
void ForEachRequiredWorker(int prestigeLevel, Visit visit) {
    for (const auto& investment : PrestigeManager::instance().GetPrestigeInvestmentConfigs(prestigeLevel))
        if (investment && investment->automation)
            for (const auto& [worker, level] : investment->automation->workerLevels)
                if (!worker.empty())
                    visit(worker, level);
}

// What it takes to bring each worker from the level that was asked before to that of now.
template <class T, class Price>
Needs<T> GetNeeds(int prestigeLevel, std::string_view what, T ifCovered, Price price) {
    Needs<T> needs;
    ForEachRequiredWorker(prestigeLevel, [&](const std::string& worker, int level) {
        if (needs.contains(worker))
            return Log::Warning(fmt::format("Failed to get {} needed for worker {} duplicated entry", what, worker));
        const T now = price(worker, level);
        if (ifCovered < T() && now < 1)  // portraits that nobody has to collect
            return Log::Warning(fmt::format("Cannot record {} needed for worker {} level {}", what, worker, level));
        const int previousLevel = GetPreviousWorkerLevel(worker, prestigeLevel);
        const T before = previousLevel > 0 ? price(worker, previousLevel) : T();
        needs[worker] = before < now ? now - before : ifCovered < T() ? ifCovered : now;
    });
    return needs;
}

// --- The rules ---

class BaseLootTableRule : public ILootTableRule {
public:
    BaseLootTableRule(std::string_view name, const BaseRewardRuleConfig& config) : m_name(name), m_config(config) {}

    bool IsEnabled() const override { return PrerequisiteHelper::CheckPrerequisites(m_config.prereqs); }

    std::shared_ptr<LootTableConfig> GetLootTableConfig(int prestigeLevel, double packRewardCap) const override {
        if (!IsEnabled())
            return nullptr;
        auto table = MakeTable("_LootTable", BuildLootOddsConfigs(prestigeLevel, packRewardCap));
        if (!table)
            Log::Warning(fmt::format("{} rewards already granted; cannot build LootTableConfig", m_name));
        else
            ModifyLootOddsByShopItem(*table);
        return table;
    }

    std::shared_ptr<LootTableConfig> GetFallbackLootTableConfig(int prestigeLevel,
                                                                double packRewardCap) const override {
        if (!IsEnabled())
            return nullptr;
        auto table = MakeTable("_Fallback", GetFallbackLootOdds(prestigeLevel, packRewardCap));
        if (!table)
            Log::Warning("Failed to build fallback LootTableConfig; fallbackLoots is not set");
        return table;
    }

protected:
    virtual LootOdds BuildLootOddsConfigs(int prestigeLevel, double packRewardCap) const = 0;
    virtual LootOdds GetFallbackLootOdds(int, double) const { return {}; }

    std::string m_name;
    const BaseRewardRuleConfig& m_config;

private:
    std::shared_ptr<LootTableConfig> MakeTable(std::string_view suffix, LootOdds entries) const {
        if (entries.empty())
            return nullptr;
        auto table = std::make_shared<LootTableConfig>();
        table->name = m_name + std::string(suffix);
        table->lootOdds = std::move(entries);
        return table;
    }

    // What the shop is selling now comes less often, in rolls that use the modifier.
    void ModifyLootOddsByShopItem(LootTableConfig& table) const {
        for (const auto& entry : table.lootOdds)
            if (const std::shared_ptr<IReward> reward = entry->loot ? entry->loot->GetReward() : nullptr) {
                std::string name;
                double amount = 0;
                GetRewardNameAndAmount(*reward, name, amount);
                entry->modifier *= SmartShopSystemHelper::GetSmartLootOddModifierForReward(name);
            }
    }
};

class BaseWorkerCardLootTableRule : public BaseLootTableRule {
public:
    using BaseLootTableRule::BaseLootTableRule;
    void GetRewardNameAndAmount(const IReward& reward, std::string& rewardName, double& rewardAmount) const override {
        const auto* cards = dynamic_cast<const WorkerCardReward*>(&reward);
        rewardName = cards ? cards->workerName : std::string();
        rewardAmount = cards ? cards->count : 0;
    }
};

class WorkerCardsLootTableRule : public BaseWorkerCardLootTableRule {
public:
    explicit WorkerCardsLootTableRule(const WorkerCardsRuleConfig& config,
                                      std::string_view name = "WorkerCardsLootTableRule")
        : BaseWorkerCardLootTableRule(name, config), m_config(config) {}

protected:
    using CardNeeds = Needs<int>;

    virtual double GetMinRewardAmount(const std::string&, const CardNeeds&) const { return m_config.minRewardAmount; }
    virtual double GetMaxRewardAmount(const std::string&, const CardNeeds&) const { return m_config.maxRewardAmount; }

private:
    // With those of the neighbouring levels, who need nothing in particular.
    CardNeeds GetCardNeeds(int prestigeLevel) const {
        CardNeeds needs = GetNeeds<int>(prestigeLevel, "cards", COVERED, [](const std::string&, int level) {
            return WorkerManager::instance().GetCumulativeCardsForLevel(level);
        });
        const int padding = std::max(m_config.prestigeLevelPadding, 0);
        const int last = m_config.allowUpcomingPresigeLevels ? prestigeLevel + padding : prestigeLevel;
        for (int level = std::max(prestigeLevel - padding, 1); level <= last; ++level)
            if (level != prestigeLevel)
                ForEachRequiredWorker(level, [&](const std::string& worker, int) { needs.try_emplace(worker, 0); });
        return needs;
    }

    // The fewer cards a worker needs, the likelier they are drawn.
    float GetOdds(int need, const CardNeeds& needs) const {
        int reference = ToInt(m_config.minRewardAmount);
        int sum = 0;
        int without = 0;
        for (const auto& [worker, other] : needs) {
            reference = std::max(reference, other);
            sum += std::max(other, 0);
            without += other < 1;
        }
        const int total = reference * without + sum;
        return static_cast<float>(total - (need > 0 ? need : reference));
    }

    std::shared_ptr<ILoot> GetLoot(const std::string& worker, int need, const CardNeeds& needs,
                                   double packRewardCap) const {
        int largest = need == 0 ? ToInt(GetMinRewardAmount(worker, needs)) : need;
        if (GetGrantedSincePrestige(worker) >= largest || largest < 1)
            return nullptr;
        const int smallest = ToInt(Cap(GetMinRewardAmount(worker, needs), packRewardCap));
        if (const double upper = Cap(GetMaxRewardAmount(worker, needs), packRewardCap); upper >= 1)
            largest = std::min(largest, ToInt(upper));
        return MakeCards(worker, smallest, largest);
    }

    LootOdds BuildLootOddsConfigs(int prestigeLevel, double packRewardCap) const override {
        LootOdds entries;
        const CardNeeds needs = GetCardNeeds(prestigeLevel);
        for (const auto& [worker, need] : needs) {
            const float odds = GetOdds(need, needs);
            if (odds <= 0)
                Log::Warning(fmt::format("Failed to add LootOddsConfig odds; invalid value {}", odds));
            else if (auto loot = GetLoot(worker, need, needs, packRewardCap))
                entries.push_back(MakeEntry(odds, std::move(loot)));
        }
        return entries;
    }

    LootOdds GetFallbackLootOdds(int prestigeLevel, double packRewardCap) const override {
        LootOdds entries;
        const CardNeeds needs = GetCardNeeds(prestigeLevel);
        for (const auto& [worker, need] : needs) {
            const int count = ToInt(Cap(GetMinRewardAmount(worker, needs), packRewardCap));
            entries.push_back(MakeEntry(m_config.fallbackOdds, MakeCards(worker, count, count)));
        }
        return entries;
    }

    const WorkerCardsRuleConfig& m_config;
};

class WorkerCardsPrestigeMilestoneRewardRule : public WorkerCardsLootTableRule {
public:
    explicit WorkerCardsPrestigeMilestoneRewardRule(const WorkerCardsPrestigeMilestoneRewardRuleConfig& config)
        : WorkerCardsLootTableRule(config, "WorkerCardsPrestigeMilestoneRewardRule"), m_config(config) {}

private:
    double GetMaxRewardAmount(const std::string& worker, const CardNeeds& needs) const override {
        if (needs.empty())
            return m_config.maxRewardAmount;
        double amount = needs.Get(worker);
        if (amount >= 1 && m_config.maxDivider > 0 && amount > m_config.maxDivider)
            amount /= m_config.maxDivider;
        return std::min(amount, m_config.maxRewardAmount);
    }
    double GetMinRewardAmount(const std::string& worker, const CardNeeds& needs) const override {
        const double largest = GetMaxRewardAmount(worker, needs);
        const bool divides = m_config.minDivider > 0 && m_config.minDivider < largest;
        return std::max(divides ? largest / m_config.minDivider : largest, m_config.minRewardAmount);
    }

    const WorkerCardsPrestigeMilestoneRewardRuleConfig& m_config;
};

class WorkerOnPrestigeLootTableRule : public BaseWorkerCardLootTableRule {
public:
    explicit WorkerOnPrestigeLootTableRule(const WorkerOnPrestigeRewardRuleConfig& config)
        : BaseWorkerCardLootTableRule("WorkerOnPrestigeLootTableRule", config) {}

private:
    LootOdds BuildLootOddsConfigs(int prestigeLevel, double packRewardCap) const override {
        const int smallest = ToInt(Cap(m_config.minRewardAmount, packRewardCap));
        const int largest = ToInt(Cap(m_config.maxRewardAmount, packRewardCap));
        Needs<bool> workers;
        for (int level = 1; level <= prestigeLevel; ++level)
            ForEachRequiredWorker(level, [&](const std::string& worker, int) { workers[worker] = true; });
        LootOdds entries;
        for (const auto& [worker, isKnown] : workers)
            entries.push_back(MakeEntry(m_config.fallbackOdds, MakeCards(worker, smallest, largest)));
        return entries;
    }
};

class WorkerResourceLootTableRule : public BaseLootTableRule {
public:
    explicit WorkerResourceLootTableRule(const WorkerResourceRuleConfig& config)
        : BaseLootTableRule("WorkerResourceLootTableRule", config), m_config(config) {}

    void GetRewardNameAndAmount(const IReward& reward, std::string& rewardName, double& rewardAmount) const override {
        const auto* resource = dynamic_cast<const ResourceReward*>(&reward);
        rewardName = resource ? resource->resourceName : std::string();
        rewardAmount = resource ? resource->amount : 0;
    }

private:
    double GetMaxResourceToGrant(int prestigeLevel) const {
        double sum = 0;
        const WorkerManager& workers = WorkerManager::instance();
        for (const auto& [worker, need] :
             GetNeeds<double>(prestigeLevel, "resources", 0.0, [&](const std::string&name, int level) {
                 return workers.GetCumulativeResourceCost(workers.GetWorkerRarity(name), level);
             }))
            sum += need;
        return sum * m_config.resourceGrantMultiplier;
    }

    LootOdds BuildLootOddsConfigs(int prestigeLevel, double packRewardCap) const override {
        const double most = GetMaxResourceToGrant(prestigeLevel);
        const double granted = GetGrantedSincePrestige(ResourceName::WORKERS);
        if (granted >= most)
            return {};
        const double wallet =
            m_config.ignoreResourcesInWallet ? 0 : ResourceManager::instance().GetResourceAmount(ResourceName::WORKERS);
        const double smallest = Cap(m_config.minRewardAmount, packRewardCap);
        const double remaining = most - granted;
        const double largest = std::floor(Cap(
            m_config.maxRewardAmount >= 1 ? std::min(remaining, m_config.maxRewardAmount) : remaining, packRewardCap));
        // The fuller the wallet, the rarer.
        LootOdds entries{MakeEntry(static_cast<float>(most / std::max(wallet, 1.0)), MakeResource(smallest, largest))};
        std::ranges::copy(GetFallbackLootOdds(prestigeLevel, packRewardCap), std::back_inserter(entries));
        return entries;
    }

    LootOdds GetFallbackLootOdds(int, double packRewardCap) const override {
        if (m_config.minRewardAmount <= 0) {
            Log::Warning(
                fmt::format("Failed to build fallback LootOddsConfig for loot table rule {}; "
                            "minRewardAmountCap cannot be less than 0",
                            m_name));
            return {};
        }
        return {MakeEntry(m_config.fallbackOdds, MakeResource(1, Cap(m_config.minRewardAmount, packRewardCap)))};
    }

    const WorkerResourceRuleConfig& m_config;
};

}  // namespace

std::shared_ptr<ILootTableRule> WorkerCardsRuleConfig::BuildRewardRule() const {
    return std::make_shared<WorkerCardsLootTableRule>(*this);
}

std::shared_ptr<ILootTableRule> WorkerCardsPrestigeMilestoneRewardRuleConfig::BuildRewardRule() const {
    return std::make_shared<WorkerCardsPrestigeMilestoneRewardRule>(*this);
}

std::shared_ptr<ILootTableRule> WorkerOnPrestigeRewardRuleConfig::BuildRewardRule() const {
    return std::make_shared<WorkerOnPrestigeLootTableRule>(*this);
}

std::shared_ptr<ILootTableRule> WorkerResourceRuleConfig::BuildRewardRule() const {
    return std::make_shared<WorkerResourceLootTableRule>(*this);
}

}  // namespace wendlow
