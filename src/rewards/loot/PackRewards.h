#pragma once

#include "engine/base/Event.h"
#include "rewards/BaseReward.h"

namespace wendlow {

class WorkerCardReward;
class ResourceReward;

// A reward that a pack gives for sure, so many times.
class PackRollRewardConfig : public Object {
public:
    int rolls = 0;
    std::shared_ptr<IReward> reward;
    bool isFeatured = false;  // the shop points it out
    std::string localizationKey;

    WENDLOW_DESCRIBE(PackRollRewardConfig, (), (rolls, reward, isFeatured, localizationKey))
};

// A crate: what it gives for sure, and then rolls of a loot table until as much has been granted as it holds.
class PackRewards : public BaseIndeterminateReward, public IGachaBoxReward {
public:
    static inline Event<> onPackApplied;  // any pack

    double packSize = 0;          // counted in resourceTracked
    std::string resourceTracked;  // "WorkerCard", "Points" or "Workers"
    bool combine = true;          // both always happen
    bool sort = true;
    std::vector<std::shared_ptr<PackRollRewardConfig>> guaranteedRewardRolls;
    std::shared_ptr<IReward> extraReward;
    std::string extraRewardsLootTableName;
    OrderedMap<std::string, std::string> localizationReplacements;  // text key by placeholder
    RewardRarity rarity = RewardRarity::None;
    GameMode gameMode = GameMode::None;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    // How much of the tracked resource these are.
    double GetAmountToUpdatePackSizeBy(const Rewards& rewardsGranted) const;
    double GetGrantedAmount(const IReward* reward) const;

    // What the pack can give, for previews.
    Rewards GetPackGuaranteedRewardDatas() const;
    Rewards GetPackExtraRewardDatas() const;
    Rewards GetPackRewardDatas() const;
    std::shared_ptr<IReward> GetWorkerCardResourceData() const;  // null for a pack without a size

    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    SceneObject* GetTemplate() const override;
    // Open "Chest_" or shut "ChestClose_": the one in which the shop sells it, else that of its rarity.
    SceneObject* GetChest(std::string_view prefix) const;
    RewardRarity GetRarity() const override { return rarity; }
    std::string LocalizeAmount(int applicationCount) const override;
    std::string LocalizeName() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;
    std::string GetIdentifier() const override;

    WENDLOW_DESCRIBE(PackRewards, (BaseIndeterminateReward),
                     (packSize, resourceTracked, combine, sort, guaranteedRewardRolls, extraReward,
                      extraRewardsLootTableName, localizationReplacements, rarity, gameMode))

private:
    static double GetWorkerCardRewardsGranted(const WorkerCardReward* reward);
    static double GetResourceRewardsGranted(const ResourceReward* reward);
    double ApplyGuaranteedRewards();
    void RollExtraRewards(double budget);
};

// Another reward, a number of times.
class PackReward : public BaseReward, public ILimitedReward {
public:
    std::shared_ptr<IReward> reward;
    int count = 1;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    void DisplayMessage() const override;
    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    std::string LocalizeAmount(int applicationCount) const override;
    std::string LocalizeName() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;

    int GetLimit() const override;
    int GetCurrentCount() const override;
    bool IsWithinLimit(int applicationCount) const override;

    WENDLOW_DESCRIBE(PackReward, (BaseReward, ILimitedReward), (reward, count))
};

}  // namespace wendlow
