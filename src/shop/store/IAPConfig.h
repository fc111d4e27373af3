#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"
#include "shop/PurchaseLimits.h"

namespace wendlow {

enum class IAPType { None, Consumable, NonConsumable, Subscription };
WENDLOW_DESCRIBE_ENUM(IAPType, None, Consumable, NonConsumable, Subscription)

// One product that the store sells for real money.
class IAPBundleConfig : public Object, public IResetPurchasableShopItemConfig {
public:
    std::string name;
    IAPType type = IAPType::None;
    std::string analyticsType;
    // The product's id in the stores; that of a phone follows the identifier of the application.
    std::string androidProductId;
    std::string iOSProductId;
    std::string webProductId;
    int realMoneyValue = 0;                 // hundredths of the money unit
    GameMode gameMode = GameMode::Default;  // whose player the purchase is recorded with
    Prerequisites prereqs;
    Rewards rewards;  // unless a shop item sells the bundle: then that item's
    int period = 0;   // seconds to a refill, where the limits name none
    bool isStorePromoted = false;
    std::shared_ptr<PurchaseItemLimitResetConfig> purchaseCountReset;

    std::string fullAndroidProductId() const;
    const std::string& productId() const;

    const Prerequisites& GetPrerequisites() override;
    const std::string& GetPurchaseItemName() const override { return name; }
    PurchaseItemLimitResetConfig* GetPurchaseItemLimitResetConfig() const override { return purchaseCountReset.get(); }
    int GetPurchaseRefillPeriod() const override;

    // Takes over what is set there and not here. The conditions of both hold; true when anything was taken.
    bool TakeCommonValues(const IAPBundleConfig& common);

    WENDLOW_DESCRIBE(IAPBundleConfig, (),
                     (name, type, analyticsType, androidProductId, iOSProductId, webProductId, realMoneyValue, gameMode,
                      prereqs, rewards, period, isStorePromoted, purchaseCountReset))

private:
    mutable std::string m_productId;
    bool m_hasLimitPrerequisites = false;
};

using IAPBundles = std::vector<std::shared_ptr<IAPBundleConfig>>;

// One file of bundles.
class IAPBundlesConfig : public Object {
public:
    std::shared_ptr<IAPBundleConfig> commonValues;  // for what a bundle of the file leaves unset
    IAPBundles bundles;

    const IAPBundles& GetIAPBundleConfigs();
    bool TryApplyCommonValues(IAPBundleConfig* bundle) const;

    WENDLOW_DESCRIBE(IAPBundlesConfig, (), (commonValues, bundles))

private:
    bool m_hasAppliedCommonValues = false;
};

// Purchases that begin in the store's own pages. Not supported.
class IAPStorePromotionConfig : public Object {
public:
    Prerequisites iapPromotionProcessPrereqs;

    WENDLOW_DESCRIBE(IAPStorePromotionConfig, (), (iapPromotionProcessPrereqs))
};

class IAPConfig : public Object {
public:
    static constexpr std::string_view BUNDLES_PATH = "config/iap_bundles";

    bool disabled = false;
    OrderedMap<std::string, bool> bundlesFileNames;  // true: only once all content is there
    std::shared_ptr<IAPStorePromotionConfig> iapStorePromotion;
    std::map<int, std::shared_ptr<IAPBundleConfig>> dynamicPriceIAPBundles;  // by price, in hundredths
    float restoreTransactionsCooldown = 0;                                   // seconds

    // Of all files, then those by price. Read on the first call.
    const IAPBundles& GetBundleConfigs();
    // The cheapest that costs no less, or else the dearest.
    IAPBundleConfig* GetDynamicIAPBundleNameForPrice(int price) const;
    bool IsDynamicBundleName(std::string_view bundleName) const;

    WENDLOW_DESCRIBE(IAPConfig, (),
                     (disabled, bundlesFileNames, iapStorePromotion, dynamicPriceIAPBundles,
                      restoreTransactionsCooldown))

private:
    bool m_loaded = false;
    IAPBundles m_bundleConfigs;
};

}  // namespace wendlow
