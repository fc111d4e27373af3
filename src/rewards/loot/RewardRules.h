#pragma once

#include <limits>

#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/loot/ILootTableRule.h"
#include "rewards/loot/LootsConfig.h"

namespace wendlow {

using LootOdds = std::vector<std::shared_ptr<LootOddsConfig>>;

// How a rule is described. The rules themselves look at what the player still needs, anew for every roll.
class BaseRewardRuleConfig : public Object {
public:
    float fallbackOdds = 10;  // weight of each entry that is offered when nothing is needed
    Prerequisites prereqs;
    double minRewardAmount = 1;  // of an entry
    double maxRewardAmount = std::numeric_limits<double>::max();

    // Belongs to the configuration, and must not outlive it.
    virtual std::shared_ptr<ILootTableRule> BuildRewardRule() const = 0;

    WENDLOW_DESCRIBE(BaseRewardRuleConfig, (), (fallbackOdds, prereqs, minRewardAmount, maxRewardAmount))
};

using RewardRuleConfigs = std::vector<std::shared_ptr<BaseRewardRuleConfig>>;

// Cards of the workers that the level's automations ask for.
class WorkerCardsRuleConfig : public BaseRewardRuleConfig {
public:
    int prestigeLevelPadding = 0;  // so many levels before it count too
    float prestigeLevelPaddingOddsMultiplier = 0;
    bool allowUpcomingPresigeLevels = false;  // and as many after it; files name it so

    std::shared_ptr<ILootTableRule> BuildRewardRule() const override;

    WENDLOW_DESCRIBE(WorkerCardsRuleConfig, (BaseRewardRuleConfig),
                     (prestigeLevelPadding, prestigeLevelPaddingOddsMultiplier, allowUpcomingPresigeLevels))
};

// The same in portions.
class WorkerCardsPrestigeMilestoneRewardRuleConfig : public WorkerCardsRuleConfig {
public:
    double minDivider = 0;
    double maxDivider = 0;

    std::shared_ptr<ILootTableRule> BuildRewardRule() const override;

    WENDLOW_DESCRIBE(WorkerCardsPrestigeMilestoneRewardRuleConfig, (WorkerCardsRuleConfig), (minDivider, maxDivider))
};

// Cards of any worker that an automation has asked for so far.
class WorkerOnPrestigeRewardRuleConfig : public BaseRewardRuleConfig {
public:
    std::shared_ptr<ILootTableRule> BuildRewardRule() const override;

    WENDLOW_DESCRIBE(WorkerOnPrestigeRewardRuleConfig, (BaseRewardRuleConfig), ())
};

// What the levels of those workers cost.
class WorkerResourceRuleConfig : public BaseRewardRuleConfig {
public:
    double resourceGrantMultiplier = 1;
    bool ignoreResourcesInWallet = false;

    std::shared_ptr<ILootTableRule> BuildRewardRule() const override;

    WENDLOW_DESCRIBE(WorkerResourceRuleConfig, (BaseRewardRuleConfig),
                     (resourceGrantMultiplier, ignoreResourcesInWallet))
};

}  // namespace wendlow
