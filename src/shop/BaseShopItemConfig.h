#pragma once

#include "core/GameMode.h"
#include "engine/base/Vector.h"
#include "shop/IShopItemConfig.h"
#include "shop/PurchaseLimits.h"

namespace wendlow {

class IAPBundleConfig;
class IconizedListItemConfig;
class Type;

// The label of an item on sale.
class ShopItemSaleConfig : public Object {
public:
    std::string localizationKey;
    float amount = 0;

    WENDLOW_DESCRIBE(ShopItemSaleConfig, (), (localizationKey, amount))
};

// What all items have in common. Texts have the keys "ShopItemName_", "ShopItemTitle_", "ShopItemDescription_" and
// "ShopItemInfo_" + name.
class BaseShopItemConfig : public Object, public IShopItemConfig, public IResetPurchasableShopItemConfig {
public:
    // As an override of the economy summary: there is none.
    static constexpr std::string_view EMPTY_SUMMARY = "Empty";

    std::string name;
    std::string category;
    Prerequisites prereqs;
    // How a purchase is reported
    std::string economyEventTypeOverride;
    std::string economyEventContextOverride;
    std::string economyEventSummaryOverride;
    GameMode gameMode = GameMode::None;  // whose purchases the limit counts
    bool alwaysVisible = false;          // but not for sale while the player can hold no more of what it gives
    Rect iconRect;  // the middle of the icon, from that of its place in the cell, and its size; empty: it fills that
    std::vector<std::shared_ptr<IconizedListItemConfig>> confirmInfos;
    std::vector<std::shared_ptr<IconizedListItemConfig>> cellInfos;
    std::shared_ptr<ShopItemSaleConfig> sale;
    std::string localizationKeyOverride;
    OrderedMap<std::string, std::string> localizationReplacements;  // text key by placeholder

    std::string GetId() const override { return name; }
    const std::string& GetName() const override { return name; }
    const std::string& GetCategory() const override { return category; }
    const Prerequisites& GetPrerequisites() override;
    void AddPrerequisite(std::shared_ptr<IPrerequisite> prerequisite);

    virtual std::string GetEconomyEventType() = 0;
    virtual std::string GetEconomyEventContext() const;
    virtual std::string GetEconomyEventSummary() const;  // empty: none

    virtual OrderedMap<std::string, std::string> GetLocalizationReplacementStrings();
    virtual std::string GetLocalizationKey(std::string_view prefix) const;
    std::string LocalizeName() override { return LocalizePrefixed("ShopItemName_"); }
    std::string LocalizeTitle() override { return LocalizePrefixed("ShopItemTitle_"); }
    std::string LocalizeDescription() override { return LocalizePrefixed("ShopItemDescription_"); }
    std::string LocalizeInfo() override { return LocalizePrefixed("ShopItemInfo_"); }
    std::string GetSaleLocalizedText() override;

    const std::string& GetPurchaseItemName() const override { return name; }

    // Takes over what `source` has set and this item has not, of the fields that `fieldsOf` describes. Objects are
    // shared, not copied. The conditions of both hold; true when anything was taken.
    bool TakeSetFields(const BaseShopItemConfig& source, const Type& fieldsOf, bool prerequisitesFirst);

    WENDLOW_DESCRIBE(BaseShopItemConfig, (IShopItemConfig),
                     (name, category, prereqs, economyEventTypeOverride, economyEventContextOverride,
                      economyEventSummaryOverride, gameMode, alwaysVisible, iconRect, confirmInfos, cellInfos, sale,
                      localizationKeyOverride, localizationReplacements))

protected:
    // Once, when the conditions are first asked for: those that follow from the item's kind.
    virtual void AddDerivedPrerequisites() {}
    std::string LocalizePrefixed(std::string_view prefix);

private:
    bool m_hasDerivedPrerequisites = false;
};

// Paid with a resource.
class PurchasableShopItemConfig : public BaseShopItemConfig {
public:
    std::string resourceCostName;
    double resourceCostAmount = 0;  // 0: free
    bool canRebuy = false;
    std::vector<float> costTierModifiers;  // factors on the price from the second purchase in a row on
    std::shared_ptr<PurchaseItemLimitResetConfig> purchaseCountReset;

    std::shared_ptr<ICost> GetCost() override;
    std::string LocalizeCost();
    std::string GetEconomyEventType() override;
    PurchaseItemLimitResetConfig* GetPurchaseItemLimitResetConfig() const override { return purchaseCountReset.get(); }

    // The tier counts purchases in a row. It is never saved.
    virtual float GetCostTierModifier(int tier) const;
    virtual int GetCostTier() const { return m_costTier; }
    virtual void ResetCostTier() { m_costTier = 0; }
    virtual void ModifyCostTier(int delta);

    WENDLOW_DESCRIBE(PurchasableShopItemConfig, (BaseShopItemConfig),
                     (resourceCostName, resourceCostAmount, canRebuy, costTierModifiers, purchaseCountReset))

protected:
    void AddDerivedPrerequisites() override;

private:
    int m_costTier = 0;
};

// Bought in the store, for real money.
class IAPShopItemConfig : public BaseShopItemConfig {
public:
    std::string overrideIAPBundleName;

    const std::string& GetIAPBundleName() const { return overrideIAPBundleName.empty() ? name : overrideIAPBundleName; }
    IAPBundleConfig* GetIAPBundleConfig() const;  // null when the store doesn't have it
    std::shared_ptr<ICost> GetCost() override { return nullptr; }
    std::string GetEconomyEventType() override;

    // The thing whose limits and counters this item shares; may be null.
    virtual IResetPurchasableShopItemConfig* GetResetPurchasableConfig() const = 0;
    const std::string& GetPurchaseItemName() const override;
    PurchaseItemLimitResetConfig* GetPurchaseItemLimitResetConfig() const override;
    int GetPurchaseRefillPeriod() const override;
    int64_t GetEndPeriodTimestamp() override;

    WENDLOW_DESCRIBE(IAPShopItemConfig, (BaseShopItemConfig), (overrideIAPBundleName))

protected:
    void AddDerivedPrerequisites() override;

private:
    mutable IAPBundleConfig* m_bundleConfig = nullptr;
};

}  // namespace wendlow
