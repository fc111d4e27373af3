#include "rewards/loot/RuleRewards.h"

#include <algorithm>

#include "content/names/SpriteManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/kinds/ResourceReward.h"

namespace wendlow {

WENDLOW_REGISTER(LootTableRuleReward)
WENDLOW_REGISTER(CombineLootTableRuleReward)
WENDLOW_REGISTER(LootPackRuleReward)

namespace {

void Append(Rewards& rewards, Rewards more) {
    std::ranges::move(more, std::back_inserter(rewards));
}

int GetPrestigeLevel() {
    return PrestigeManager::instance().GetTotalPrestigeLevel();
}

std::shared_ptr<IReward> MakeRange(std::string_view resource, double min, double max) {
    auto range = std::make_shared<ResourceRangeReward>();
    range->resourceName = resource;
    range->min = min;
    range->max = max;
    return range;
}

}  // namespace

const LootTableRules& LootTableRuleReward::Build(std::optional<LootTableRules>& rules,
                                                 const RewardRuleConfigs& configs) {
    if (!rules) {
        rules.emplace();
        for (const auto& config : configs)
            if (auto rule = config ? config->BuildRewardRule() : nullptr)
                rules->push_back(std::move(rule));
    }
    return *rules;
}

const LootTableRules& LootTableRuleReward::GetRewardRules() {
    return Build(m_ruleRewards, ruleConfigs);
}

void LootTableRuleReward::SetApplied(Rewards rewards, bool displayMessage) {
    m_rewards = rewards.empty() ? std::nullopt : std::optional(std::move(rewards));
    if (displayMessage)
        DisplayMessage();
}

// --- CombineLootTableRuleReward ---

void CombineLootTableRuleReward::Apply(int, bool displayMessage, const RectTransform*, int) {
    SetApplied(RollForDerivedRewards(GetPrestigeLevel(), true), displayMessage);
}

Rewards CombineLootTableRuleReward::RollForDerivedRewards(int prestigeLevel, bool applyRewards) {
    Rewards rewards;
    for (int i = 0; i < maxRolls; ++i)
        Append(rewards, LootManager::instance().RollForRewardsOnCombinedRewardRules(GetRewardRules(), prestigeLevel,
                                                                                    applyRewards));
    return rewards;
}

// --- LootPackRuleReward ---

const LootTableRules& LootPackRuleReward::GetExtraRewardRules() {
    return Build(m_extraRewardRules, extraRuleConfigs);
}

void LootPackRuleReward::Apply(int, bool displayMessage, const RectTransform*, int) {
    SetApplied(RollForDerivedRewards(GetPrestigeLevel(), true), displayMessage);
}

Rewards LootPackRuleReward::RollForDerivedRewards(int prestigeLevel, bool applyRewards) {
    Rewards pack = RollForPack(prestigeLevel, applyRewards);
    Rewards rewards = RollForExtraRewards(prestigeLevel, applyRewards);
    Append(rewards, std::move(pack));
    return rewards;
}

Rewards LootPackRuleReward::RollForPack(int prestigeLevel, bool applyRewards) {
    Rewards rewards;
    double granted = 0;
    // There is always a first pass, even if `maxRolls` is 0.
    for (int pass = 0; pass == 0 || pass < maxRolls; ++pass)
        for (const auto& rule : GetRewardRules()) {
            Rewards rolled = LootManager::instance().RollForLootTableRulePack(rule.get(), prestigeLevel, applyRewards,
                                                                              packSize - granted);
            for (const auto& reward : rolled) {
                std::string name;
                double amount = 0;
                rule->GetRewardNameAndAmount(*reward, name, amount);
                granted += amount;
            }
            Append(rewards, std::move(rolled));
            if (granted >= packSize || pass >= maxRolls)
                return rewards;
        }
    return rewards;
}

Rewards LootPackRuleReward::RollForExtraRewards(int prestigeLevel, bool applyRewards) {
    Rewards rewards;
    for (const auto& rule : GetExtraRewardRules())
        Append(rewards, LootManager::instance().RollForLootTableRule(rule.get(), prestigeLevel, applyRewards));
    return rewards;
}

const Sprite* LootPackRuleReward::GetIcon(GameMode) const {
    return SpriteManager::instance().LoadPrefixedSprite("LootTableIcon_", ClassName(*this));
}

Rewards LootPackRuleReward::GetPackDisplayRewards() const {
    Rewards rewards;
    double min = 0;
    double max = 0;
    for (const RewardRuleConfigs* configs : {&ruleConfigs, &extraRuleConfigs})
        for (const auto& config : *configs)
            if (dynamic_cast<const WorkerResourceRuleConfig*>(config.get())) {
                min += config->minRewardAmount >= 1 ? config->minRewardAmount : 0;
                max += config->maxRewardAmount < std::numeric_limits<double>::max() ? config->maxRewardAmount : 0;
            }
    if (min >= 1 && max > min)
        rewards.push_back(MakeRange(ResourceName::WORKERS, min, max));
    else if (min >= 1)
        rewards.push_back(std::make_shared<ResourceReward>(ResourceName::WORKERS, min));
    if (const double cards = std::min<double>(packSize, maxRolls); cards > 0)
        rewards.push_back(MakeRange(ResourceName::WORKER_CARD, cards, cards));
    return rewards;
}

}  // namespace wendlow
