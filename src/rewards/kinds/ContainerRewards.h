#pragma once

#include "rewards/BaseReward.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

class LootTableConfig;

// Several rewards granted together.
class BundleReward : public BaseIndeterminateReward {
public:
    Rewards rewards;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    RewardRarity GetRarity() const override;    // the highest of its parts
    SceneObject* GetTemplate() const override;  // of the rarest part that has one

    WENDLOW_DESCRIBE(BundleReward, (BaseIndeterminateReward), (rewards))
};

// Rolls one loot table, `count` times.
class LootTableReward : public BaseIndeterminateReward, public ILimitedReward {
public:
    std::string name;
    int count = 1;
    bool combine = false;
    bool sort = true;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode gameMode = GameMode::None) const override;
    std::string LocalizeAmount(int applicationCount) const override;
    std::string LocalizeName() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;

    int GetLimit() const override { return 0; }
    int GetCurrentCount() const override { return 0; }
    bool IsWithinLimit(int applicationCount) const override;

    WENDLOW_DESCRIBE(LootTableReward, (BaseIndeterminateReward, ILimitedReward), (name, count, combine, sort))

private:
    const LootTableConfig* GetLootTableConfig() const;
};

// Rolls several loot tables, each as often as its number says.
class LootTablesReward : public BaseIndeterminateReward, public ILimitedReward {
public:
    std::optional<OrderedMap<std::string, int>> rolls;
    bool combine = false;
    bool sort = true;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;

    int GetLimit() const override { return 0; }
    int GetCurrentCount() const override { return 0; }
    bool IsWithinLimit(int applicationCount) const override;

    WENDLOW_DESCRIBE(LootTablesReward, (BaseIndeterminateReward, ILimitedReward), (rolls, combine, sort))

private:
    const LootTableConfig* GetLootTableConfig(const std::string& tableName) const;
};

// Loot tables that give worker cards, shown by the rarity's icon.
class WorkerCardLootTableReward : public LootTableReward {
public:
    WorkerRarity rarity = WorkerRarity::Common;
    std::string iconName;

    const Sprite* GetIcon(GameMode gameMode = GameMode::None) const override;
    void DisplayMessage() const override {}

    WENDLOW_DESCRIBE(WorkerCardLootTableReward, (LootTableReward), (rarity, iconName))
};

class WorkerCardLootTablesReward : public LootTablesReward {
public:
    WorkerRarity rarity = WorkerRarity::Common;
    std::string iconName;
    OrderedMap<std::string, std::string> replacementKeys;  // text key by placeholder

    const Sprite* GetIcon(GameMode gameMode = GameMode::None) const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    void DisplayMessage() const override {}

    WENDLOW_DESCRIBE(WorkerCardLootTablesReward, (LootTablesReward), (rarity, iconName, replacementKeys))
};

}  // namespace wendlow
