/*
 * Builds the list of products for sale out of configuration files. IAPConfig reads the named files
 * once, appends the bundles kept by price, and hands out the collected list. Each file first fills
 * the gaps of its bundles from its commonValues, through IAPBundlesConfig and then
 * TakeCommonValues, which walks the described fields. Lists and product ids are built on first use
 * and kept, so the fields they draw on must be complete before that.
 */
#include "shop/store/IAPConfig.h"

#include "content/bundles/AssetBundleManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/device/SystemInfoHelper.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(IAPType)
WENDLOW_REGISTER(IAPBundleConfig)
WENDLOW_REGISTER(IAPBundlesConfig)
WENDLOW_REGISTER(IAPStorePromotionConfig)
WENDLOW_REGISTER(IAPConfig)

// --- A bundle

std::string IAPBundleConfig::fullAndroidProductId() const {
    return SystemInfoHelper::bundleIdentifier() + "." + androidProductId;
}

// This build's store sells the same products as the phone's.
const std::string& IAPBundleConfig::productId() const {
    // The id is kept after the first call, so a later change of androidProductId has no effect
    // here.
    if (m_productId.empty())
        m_productId = fullAndroidProductId();
    return m_productId;
}

const Prerequisites& IAPBundleConfig::GetPrerequisites() {
    if (!std::exchange(m_hasLimitPrerequisites, true) && purchaseCountReset)
        ResetPurchasableShopItemConfigHelper::AddLimitPrerequisites(prereqs, *this, gameMode);
    return prereqs;
}

int IAPBundleConfig::GetPurchaseRefillPeriod() const {
    // A limit that gives 0 or less falls back to period: 0 and 3600 give 3600, while 600 and 3600
    // give 600.
    const int refillPeriod = purchaseCountReset ? purchaseCountReset->GetRefillPeriod() : 0;
    return refillPeriod > 0 ? refillPeriod : period;
}

bool IAPBundleConfig::TakeCommonValues(const IAPBundleConfig& common) {
    bool taken = false;
    const auto take = [&](std::string_view, auto member) {
        auto& own = this->*member;
        const auto& value = common.*member;
        // A value equal to a fresh default counts as unset: a common realMoneyValue of 499
        // replaces 0 but not 299, and a bundle can't insist on 0 or false against it.
        const std::remove_cvref_t<decltype(own)> unset{};
        if (value == unset)
            return;
        taken = true;
        if constexpr (std::is_same_v<std::remove_cvref_t<decltype(own)>, Prerequisites>) {
            GetPrerequisites();
            // Conditions add up instead of replacing each other, the common ones in front.
            own.insert(own.begin(), value.begin(), value.end());
        } else if (own == unset) {
            own = value;
        }
    };
    DescribeFields(take);
    return taken;
}

// --- A file of bundles

const IAPBundles& IAPBundlesConfig::GetIAPBundleConfigs() {
    // Done once: a second pass would insert the common conditions again.
    if (!std::exchange(m_hasAppliedCommonValues, true) && commonValues)
        for (const auto& bundle : bundles)
            TryApplyCommonValues(bundle.get());
    return bundles;
}

bool IAPBundlesConfig::TryApplyCommonValues(IAPBundleConfig* bundle) const {
    if (!bundle)
        Log::Warning("Cannot apply common values; iapBundleConfig is null.");
    return bundle && commonValues && bundle->TakeCommonValues(*commonValues);
}

// --- All of them

const IAPBundles& IAPConfig::GetBundleConfigs() {
    // Set before reading, so a file skipped or missing below isn't tried again by this object.
    if (std::exchange(m_loaded, true))
        return m_bundleConfigs;
    if (bundlesFileNames.empty())
        Log::Error("Cannot get iap bundle configs; bundlesFileNames is null.");
    for (const auto& [fileName, needsAllContent] : bundlesFileNames) {
        if (needsAllContent && !AssetBundleManager::instance().AreAllBundlesLoaded()) {
            Log::Info("Skipping iap bundles config file \"" + fileName + "\" because asset bundles are not loaded.");
            continue;
        }
        auto* file = ConfigManager::instance().GetConfig<IAPBundlesConfig>(BUNDLES_PATH, fileName);
        if (!file) {
            Log::Error("Unable to load iap bundles config file " + fileName + ".");
            continue;
        }
        const IAPBundles& bundles = file->GetIAPBundleConfigs();
        m_bundleConfigs.insert(m_bundleConfigs.end(), bundles.begin(), bundles.end());
    }
    for (const auto& [price, bundle] : dynamicPriceIAPBundles)
        if (bundle)
            m_bundleConfigs.push_back(bundle);
    return m_bundleConfigs;
}

IAPBundleConfig* IAPConfig::GetDynamicIAPBundleNameForPrice(int price) const {
    // With prices 199, 499 and 999, a price of 300 gives 499 and 1200 falls through to 999;
    // entries without a bundle are passed over.
    for (auto entry = dynamicPriceIAPBundles.lower_bound(price); entry != dynamicPriceIAPBundles.end(); ++entry)
        if (entry->second)
            return entry->second.get();
    return dynamicPriceIAPBundles.empty() ? nullptr : dynamicPriceIAPBundles.rbegin()->second.get();
}

bool IAPConfig::IsDynamicBundleName(std::string_view bundleName) const {
    return !bundleName.empty() && std::ranges::any_of(dynamicPriceIAPBundles, [&](const auto& entry) {
        return entry.second && entry.second->name == bundleName;
    });
}

}  // namespace wendlow
