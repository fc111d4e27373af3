#pragma once

#include <functional>
#include <optional>

#include "economy/abilities/MicroboostConfig.h"
#include "economy/resources/ICost.h"
#include "shop/BaseShopItemConfig.h"

// What the shop sells, one class for each kind; "$type" names it in the configuration.

namespace wendlow {

class ActionReward;
class PackRewards;

enum class LootPackRewardRarity { None, Common, Rare, Epic, Legendary };
WENDLOW_DESCRIBE_ENUM(LootPackRewardRarity, None, Common, Rare, Epic, Legendary)

// Runs code. Features use it to sell something of their own.
class ActionShopItemConfig : public PurchasableShopItemConfig {
public:
    void SetAction(std::function<void()> action);
    Rewards GetRewards() override;

    WENDLOW_DESCRIBE(ActionShopItemConfig, (PurchasableShopItemConfig), ())

private:
    std::shared_ptr<ActionReward> m_actionReward;
};

// A sale.
class DynamicShopItemConfig : public PurchasableShopItemConfig, public IIAPShopItemConverterConfig {
public:
    int durationTime = 0;    // seconds on offer
    int cooldownPeriod = 0;  // seconds before it may come back
    int offerValue = 0;      // how many times its price it is worth

    std::shared_ptr<ResourceCost> GetResourceCost() override;
    int GetActivePeriod() const override { return durationTime; }
    int GetCooldownPeriod() const override { return cooldownPeriod; }

    WENDLOW_DESCRIBE(DynamicShopItemConfig, (PurchasableShopItemConfig), (durationTime, cooldownPeriod, offerValue))
};

// A sale of rewards, and of other items together with them.
class DynamicRewardsShopItemConfig : public DynamicShopItemConfig {
public:
    Rewards GetRewards() override;
    void AddBaseRewards(Rewards rewards);  // once
    void SetBundleShopItemName(ShopItem item);

    WENDLOW_DESCRIBE(DynamicRewardsShopItemConfig, (DynamicShopItemConfig), ())

private:
    std::optional<Rewards> m_baseRewards;
    ShopItems m_bundledShopItemConfigs;
};

class MicroboostShopItemConfig : public PurchasableShopItemConfig {
public:
    MicroboostType microboostType = MicroboostType::Collector;

    Rewards GetRewards() override;

    WENDLOW_DESCRIBE(MicroboostShopItemConfig, (PurchasableShopItemConfig), (microboostType))
};

// The loot crate of the same name, in a live event that of the event.
class PackRewardsShopItemConfig : public PurchasableShopItemConfig, public ITimePeriodShopItemConfig {
public:
    int cooldownTime = 0;  // seconds
    LootPackRewardRarity rarity = LootPackRewardRarity::None;

    int GetActivePeriod() const override { return 0; }
    int GetCooldownPeriod() const override { return cooldownTime; }
    std::shared_ptr<PackRewards> GetPackRewards() const;  // may be null
    Rewards GetRewards() override;
    Rewards GetGuaranteedRewards() const;

    WENDLOW_DESCRIBE(PackRewardsShopItemConfig, (PurchasableShopItemConfig), (cooldownTime, rarity))
};

// A free crate that comes again and again, and waits for the player up to a number of them.
class StackablePackRewardsShopItemConfig : public PackRewardsShopItemConfig {
public:
    int refillPeriod = 0;  // seconds
    int maxStackSize = 0;

    int GetStackSize() const;
    void SetStackSize(int size);
    int64_t GetLastRefillTime() const;
    void SetLastRefillTime(int64_t time);
    void Consume();
    // Adds the crates that have come since the last refill.
    void Update();
    // When the event pass begins: one waits. While the ordinary free crate is on its way there is none yet, but what is
    // left of that wait counts as time since the last refill.
    void Initialize();

    WENDLOW_DESCRIBE(StackablePackRewardsShopItemConfig, (PackRewardsShopItemConfig), (refillPeriod, maxStackSize))

private:
    static int64_t GetRegularFreeChestRemainingCooldownTime();
};

// A reward set, by default the one of the item's name. A live event has sets of its own.
class RewardShopItemConfig : public PurchasableShopItemConfig, public IRewardSetShopItemConfig {
public:
    std::string rewardSetOverride;

    const std::string& GetRewardSetName() const override {
        return rewardSetOverride.empty() ? name : rewardSetOverride;
    }
    Rewards GetRewards() override;

    WENDLOW_DESCRIBE(RewardShopItemConfig, (PurchasableShopItemConfig), (rewardSetOverride))
};

// Cards of the worker of the item's name, on the black market. Each purchase raises the price.
class SmartWorkerCardShopItemConfig : public PurchasableShopItemConfig {
public:
    int rewardAmount = 0;  // cards for each purchase
    int maxPurchases = 0;
    float lootModifier = 0;

    std::shared_ptr<ICost> GetCost() override;
    Rewards GetRewards() override;
    float GetCostTierModifier(int tier) const override;
    int GetCostTier() const override;
    void ResetCostTier() override {}
    void ModifyCostTier(int delta) override;
    bool CanBeRepurchased() const;
    std::string GetLocalizationKey(std::string_view prefix) const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacementStrings() override;

    WENDLOW_DESCRIBE(SmartWorkerCardShopItemConfig, (PurchasableShopItemConfig),
                     (rewardAmount, maxPurchases, lootModifier))

private:
    std::shared_ptr<ResourceCost> BuildResourceCost() const;
};

class TimeWarpShopItemConfig : public PurchasableShopItemConfig {
public:
    int period = 0;  // seconds

    Rewards GetRewards() override;

    WENDLOW_DESCRIBE(TimeWarpShopItemConfig, (PurchasableShopItemConfig), (period))

private:
    Rewards m_rewards;
};

// What the worker of the item's name lacks for its next level.
class WorkerUpgradeBundleShopItemConfig : public PurchasableShopItemConfig {
public:
    int workerCardsAmount = 0;
    double workersAmount = 0;

    Rewards GetRewards() override;
    std::string GetLocalizationKey(std::string_view prefix) const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacementStrings() override;
    std::string LocalizeDescription() override;
    std::string GetEconomyEventContext() const override;
    std::string GetEconomyEventSummary() const override;

    WENDLOW_DESCRIBE(WorkerUpgradeBundleShopItemConfig, (PurchasableShopItemConfig), (workerCardsAmount, workersAmount))
};

// A store bundle.
class IAPRewardShopItemConfig : public IAPShopItemConfig {
public:
    GameMode purchaseRefillCounterGameMode = GameMode::None;
    GameMode firstPurchaseTimerGameMode = GameMode::None;

    Rewards GetRewards() override;
    IResetPurchasableShopItemConfig* GetResetPurchasableConfig() const override;
    GameMode GetPurchaseRefillCounterGameMode() const override { return purchaseRefillCounterGameMode; }
    GameMode GetFirstPurchaseTimerGameMode() const override { return firstPurchaseTimerGameMode; }

    WENDLOW_DESCRIBE(IAPRewardShopItemConfig, (IAPShopItemConfig),
                     (purchaseRefillCounterGameMode, firstPurchaseTimerGameMode))
};

// A sale that is sold for real money.
class IAPConverterShopItemConfig : public IAPShopItemConfig, public ITimePeriodShopItemConfig {
public:
    void SetInternalShopItem(ShopItem item);
    // Makes up for the difference between the sale's worth and the store's price.
    void AddIAPFillerReward(std::shared_ptr<IReward> reward) { m_iapPaddedReward = std::move(reward); }

    int GetActivePeriod() const override;
    int GetCooldownPeriod() const override;
    Rewards GetRewards() override;
    IResetPurchasableShopItemConfig* GetResetPurchasableConfig() const override;

    WENDLOW_DESCRIBE(IAPConverterShopItemConfig, (IAPShopItemConfig), ())

private:
    const ITimePeriodShopItemConfig* GetInternalPeriods() const;

    ShopItem m_internalShopItemConfig;
    std::shared_ptr<IReward> m_iapPaddedReward;
    std::optional<Rewards> m_rewards;
};

// Stands for a price in real money, which only the store can take.
class RealMoneyCost : public BaseCost {
public:
    void ScaleAmount(float scale) override;
    void ScaleAmount(int scale) override { ScaleAmount(static_cast<float>(scale)); }

    WENDLOW_DESCRIBE(RealMoneyCost, (BaseCost), ())
};

}  // namespace wendlow
