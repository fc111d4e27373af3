#include "shop/store/SubscriptionConfig.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "shop/store/IAPManager.h"

namespace wendlow {

WENDLOW_REGISTER(SubscriptionConfig)
WENDLOW_REGISTER(SubscriptionsConfig)

std::string SubscriptionConfig::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("SubscriptionName_", name);
}

std::string SubscriptionConfig::LocalizeSubscriptionPeriod() const {
    return LocalizationManager::instance().GetPrefixedText("SubscriptionPeriod_", subscriptionPeriodLocalizationKey);
}

std::string SubscriptionConfig::GetLocalizedValueText() const {
    if (valueCalloutPercentage < 1)
        return {};
    return LocalizationManager::instance().GetText(
        "ShopItemValue", {{"valueCalloutPercentage", std::to_string(valueCalloutPercentage)}});
}

const Rewards* SubscriptionConfig::GetCollectionBonusRewards(int period) const {
    const auto found = collectionPeriodRewards.find(period);
    return found == collectionPeriodRewards.end() ? nullptr : &found->second;
}

std::string SubscriptionConfig::GetProductId() const {
    const IAPBundleConfig* bundle = IAPManager::instance().GetBundleConfig(shopItemConfigName);
    return bundle ? bundle->productId() : std::string();
}

}  // namespace wendlow
