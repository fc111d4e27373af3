#pragma once

#include "shop/BaseShopItemConfig.h"
#include "shop/ShopConfig.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

class DynamicRewardsShopItemConfig;
class IAPShopItemConverterConfig;
class PurchaseCounterShopItemModel;
class SmartShopItemModel;
class TimedShopItemModel;

// A category whose items are made while the game runs.
class SmartShopCategoryConfig : public ShopCategoryConfig {
public:
    float lootModifier = 0;  // factor on the odds of what it offers already
    std::shared_ptr<BaseShopItemConfig> templateShopItemConfig;

    WENDLOW_DESCRIBE(SmartShopCategoryConfig, (ShopCategoryConfig), (lootModifier, templateShopItemConfig))
};

// --- The black market: cards of the player's own workers, new every day ---

struct WorkerRarityShopItemSettingsConfig {
    WorkerRarity rarity = WorkerRarity::None;
    double value = 0;

    WENDLOW_DESCRIBE(WorkerRarityShopItemSettingsConfig, (), (rarity, value))
};

class SmartWorkerCardShopCategoryConfig : public SmartShopCategoryConfig {
public:
    using Settings = std::vector<WorkerRarityShopItemSettingsConfig>;

    int maxItems = 0;
    Settings rarityToRewardAmount;  // cards for each purchase
    double rewardAmountFallback = 1;
    Settings rarityToMaxPurchases;
    double maxPurchaseCountFallback = 1;
    Settings rarityToResourceCost;
    double resourceCostAmountFallback = 0;
    Settings rarityToCostModifier;  // added to the price with each purchase
    float costModifierFallback = 1.2f;
    bool canRebuy = false;

    static double FindValueInSettings(const Settings& settings, WorkerRarity rarity, double defaultValue);
    std::vector<WorkerRarity> GetWorkerRarities() const;
    ShopItem BuildShopItem(const PurchaseCounterShopItemModel& model) const;

    WENDLOW_DESCRIBE(SmartWorkerCardShopCategoryConfig, (SmartShopCategoryConfig),
                     (maxItems, rarityToRewardAmount, rewardAmountFallback, rarityToMaxPurchases,
                      maxPurchaseCountFallback, rarityToResourceCost, resourceCostAmountFallback, rarityToCostModifier,
                      costModifierFallback, canRebuy))
};

// --- The dynamic sale: one offer at a time ---

class SmartShopSaleConfig : public Object, public IResetPurchasableShopItemConfig {
public:
    std::string name;
    Prerequisites prereqs;
    std::string resourceNameCost;
    int durationTime = 0;  // seconds on offer
    int cooldownTime = 0;  // seconds until the next one, after that or after a purchase
    int offerValue = 0;    // how many times its price it is worth
    std::string localizationOverride;
    std::shared_ptr<IAPShopItemConverterConfig> iapConverter;  // if any, it is sold for real money
    std::vector<std::string> includedShopItemNames;
    std::string revealTemplateKey;  // of its chest and icon
    std::string economyEventTypeOverride;
    std::string economyEventContextOverride;
    std::string economyEventSummaryOverride;
    std::shared_ptr<PurchaseItemLimitResetConfig> purchaseCountReset;

    const Prerequisites& GetPrerequisites() override;
    const std::string& GetPurchaseItemName() const override { return name; }
    PurchaseItemLimitResetConfig* GetPurchaseItemLimitResetConfig() const override { return purchaseCountReset.get(); }

    bool CanBuildNewShopItemConfig(const SmartShopItemModel* model);
    // Null when there is nothing to offer.
    ShopItem BuildShopItemConfig(const std::string& categoryName, std::shared_ptr<SmartShopItemModel> model,
                                 const BaseShopItemConfig* templateShopItem);
    double CalculateActualCost(const Rewards& rewards) const;
    const std::string& GetRevealTemplateKey() const { return revealTemplateKey.empty() ? name : revealTemplateKey; }

    virtual Rewards BuildBaseRewards(const SmartShopItemModel* model) const = 0;
    virtual std::shared_ptr<SmartShopItemModel> BuildShopItemModel(IShopItemConfig& item) const = 0;
    virtual std::string GetEconomyEventContextOverride() const = 0;

    WENDLOW_DESCRIBE(SmartShopSaleConfig, (),
                     (name, prereqs, resourceNameCost, durationTime, cooldownTime, offerValue, localizationOverride,
                      iapConverter, includedShopItemNames, revealTemplateKey, economyEventTypeOverride,
                      economyEventContextOverride, economyEventSummaryOverride, purchaseCountReset))

private:
    std::shared_ptr<DynamicRewardsShopItemConfig> BuildShopItemConfig(const std::string& categoryName,
                                                                      const Rewards& rewardsToGrant,
                                                                      const BaseShopItemConfig* templateShopItem) const;

    Prerequisites m_allPrerequisites;
    bool m_hasAllPrerequisites = false;
};

// A named reward set.
class DynamicPriceSmartShopSaleConfig : public SmartShopSaleConfig {
public:
    std::string rewardSet;

    Rewards BuildBaseRewards(const SmartShopItemModel* model) const override;
    std::shared_ptr<SmartShopItemModel> BuildShopItemModel(IShopItemConfig& item) const override;
    std::string GetEconomyEventContextOverride() const override;

    WENDLOW_DESCRIBE(DynamicPriceSmartShopSaleConfig, (SmartShopSaleConfig), (rewardSet))
};

// Also what the player's workers lack to run their buildings.
class DynamicWorkerRewardSmartShopSaleConfig : public DynamicPriceSmartShopSaleConfig {
public:
    int maxWorkers = 0;
    int minWorkerLevelDelta = 0;       // a worker that lacks no more levels than this is left out
    bool addWorkersResources = false;  // and what these levels cost

    Rewards BuildBaseRewards(const SmartShopItemModel* model) const override;
    std::shared_ptr<SmartShopItemModel> BuildShopItemModel(IShopItemConfig& item) const override;
    std::string GetEconomyEventContextOverride() const override;

    WENDLOW_DESCRIBE(DynamicWorkerRewardSmartShopSaleConfig, (DynamicPriceSmartShopSaleConfig),
                     (maxWorkers, minWorkerLevelDelta, addWorkersResources))

private:
    void AddWorkerRewards(Rewards& rewards) const;
};

class DynamicSaleBundleConfig : public Object {
public:
    std::string name;
    int duration = 180;  // seconds before it begins anew
    Prerequisites prereqs;
    std::vector<std::shared_ptr<SmartShopSaleConfig>> smartShopSaleConfigs;

    // The first of that name whose conditions hold.
    SmartShopSaleConfig* GetSmartShopSaleConfig(std::string_view saleConfigName) const;

    WENDLOW_DESCRIBE(DynamicSaleBundleConfig, (), (name, duration, prereqs, smartShopSaleConfigs))
};

// A fixed item that takes the place of the sales while its conditions hold.
class StaticSaleBundleConfig : public Object {
public:
    ShopItem shopItem;
    std::string revealTemplateKey;

    const ShopItem& GetShopItemConfigAndSetCategory(const std::string& categoryName);

    WENDLOW_DESCRIBE(StaticSaleBundleConfig, (), (shopItem, revealTemplateKey))

private:
    bool m_prepared = false;
};

class DynamicShopCategoryConfig : public SmartShopCategoryConfig {
public:
    std::vector<std::shared_ptr<StaticSaleBundleConfig>> staticBundleItems;
    std::vector<std::shared_ptr<DynamicSaleBundleConfig>> dynamicBundleItems;  // the first that can run does
    int bundleNotifierDisplayCooldown = 0;                                     // seconds

    // What is on offer now; null for nothing.
    ShopItem BuildShopItemConfig();
    DynamicSaleBundleConfig* GetDynamicSaleBundle(std::string_view bundleName) const;
    // Whether or not its conditions hold.
    SmartShopSaleConfig* GetSmartShopSaleConfig(std::string_view bundleName, std::string_view shopItemName) const;
    const StaticSaleBundleConfig* GetStaticBundleConfig(const IShopItemConfig* shopItem) const;
    int GetBundleNotifierDisplayCooldown() const;

    WENDLOW_DESCRIBE(DynamicShopCategoryConfig, (SmartShopCategoryConfig),
                     (staticBundleItems, dynamicBundleItems, bundleNotifierDisplayCooldown))

private:
    struct Sale {
        SmartShopSaleConfig* config = nullptr;
        std::shared_ptr<TimedShopItemModel> model;
    };

    ShopItem FindStaticItem() const;
    ShopItem FindDynamicItem();
    ShopItem Build(const Sale& sale) const;
    Sale FindLastActiveSale() const;
    Sale FindNextSale(DynamicSaleBundleConfig* bundle, int64_t activationTime) const;
    Sale RepeatSale(SmartShopSaleConfig* config, int64_t activationTime) const;
    static bool HasExpired(const SmartShopSaleConfig& sale, TimedShopItemModel& model);
};

}  // namespace wendlow
