#pragma once

#include "rewards/BaseReward.h"
#include "rewards/loot/LootManager.h"
#include "rewards/loot/RewardRules.h"

namespace wendlow {

// Gives what rules offer. By itself nothing: the kinds below say how the rules are rolled.
class LootTableRuleReward : public BaseIndeterminateReward {
public:
    RewardRuleConfigs ruleConfigs;
    int maxRolls = 1;

    const LootTableRules& GetRewardRules();

    WENDLOW_DESCRIBE(LootTableRuleReward, (BaseIndeterminateReward), (ruleConfigs, maxRolls))

protected:
    static const LootTableRules& Build(std::optional<LootTableRules>& rules, const RewardRuleConfigs& configs);
    void SetApplied(Rewards rewards, bool displayMessage);

private:
    std::optional<LootTableRules> m_ruleRewards;  // made on first use
};

// Each roll is made on one table of all that the rules offer.
class CombineLootTableRuleReward : public LootTableRuleReward {
public:
    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    Rewards RollForDerivedRewards(int prestigeLevel, bool applyRewards);

    WENDLOW_DESCRIBE(CombineLootTableRuleReward, (LootTableRuleReward), ())
};

// Rolls its rules one after the other until as much has been granted as the pack holds, and then further ones once.
class LootPackRuleReward : public LootTableRuleReward {
public:
    double packSize = 1;
    RewardRuleConfigs extraRuleConfigs;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    Rewards RollForDerivedRewards(int prestigeLevel, bool applyRewards);  // the further ones first
    Rewards RollForPack(int prestigeLevel, bool applyRewards);
    Rewards RollForExtraRewards(int prestigeLevel, bool applyRewards);
    const LootTableRules& GetExtraRewardRules();
    Rewards GetPackDisplayRewards() const;

    WENDLOW_DESCRIBE(LootPackRuleReward, (LootTableRuleReward), (packSize, extraRuleConfigs))

private:
    std::optional<LootTableRules> m_extraRewardRules;
};

}  // namespace wendlow
