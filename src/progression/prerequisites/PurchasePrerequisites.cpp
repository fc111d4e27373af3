/*
 * Checks bundles, shop items, subscriptions and ad hoc offers for a wanted state, and purchases
 * and spending for a wanted amount. A Check() with required fields first reports one that isn't
 * set, then asks the manager singleton concerned and compares its answer. The Force() methods
 * change what those managers answer from, so a later Check() sees the new state without anything
 * being stored in the condition itself.
 */
#include "progression/prerequisites/PurchasePrerequisites.h"

#include "core/state/UserManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "shop/ads/AdHocRewardManager.h"
#include "shop/store/IAPConfig.h"
#include "shop/store/IAPManager.h"
#include "shop/store/RealMoneyCacheModel.h"
#include "shop/store/SubscriptionManager.h"

namespace wendlow {

// One entry for each condition implemented here and for the enum one of them uses; a new condition
// needs its own entry besides the description in its class.
WENDLOW_REGISTER(IAPBundleActivePrerequisite)
WENDLOW_REGISTER(IAPPurchaseCountPrerequisite)
WENDLOW_REGISTER(AmountCalculationType)
WENDLOW_REGISTER(RealMoneySpentInTimePeriodPrerequisite)
WENDLOW_REGISTER(ShopItemActivePrerequisite)
WENDLOW_REGISTER(SubscriptionActivePrerequisite)
WENDLOW_REGISTER(SubscriptionAnySkipAdsActivePrerequisite)
WENDLOW_REGISTER(SubscriptionGroupActivePrerequisite)
WENDLOW_REGISTER(AdHocOfferPrerequisite)

// --- The store ---

bool IAPBundleActivePrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    const IAPManager& store = IAPManager::instance();
    const IAPBundleConfig* bundle = store.GetBundleConfig(name);
    // An unknown bundle fails for both values of `active`: asking for an inactive bundle still
    // means one that exists in the configuration.
    return bundle && store.IsBundleActive(bundle) == active;
}

bool IAPPurchaseCountPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    if (count == ValidatableUtil::UNDEFINED_INT)
        return WarnFieldNotSet("count");
    const IAPManager& store = IAPManager::instance();
    const IAPBundleConfig* bundle = store.GetBundleConfig(name);
    // An unknown bundle counts as bought 0 times instead of failing outright, so "ge" with 1 fails
    // but "lt" with 1 passes. The counter is kept by game mode, which comes from the bundle.
    return ComparisonUtil::Compare(bundle ? store.GetBundlePurchaseCounter(name, bundle->gameMode) : 0, count,
                                   comparisonType);
}

bool IAPPurchaseCountPrerequisite::Force(bool valid) {
    IAPManager& store = IAPManager::instance();
    const IAPBundleConfig* bundle = store.GetBundleConfig(name);
    const std::optional<int> purchases = GetForcedValue(count, comparisonType, valid);
    // Unlike Check(), this needs the bundle, for its game mode says which counter to write.
    // Without a purchase count that gives the wanted answer nothing is written either.
    return bundle && purchases && store.SetBundlePurchaseCounter(name, *purchases, bundle->gameMode);
}

bool RealMoneySpentInTimePeriodPrerequisite::Check() const {
    if (period == ValidatableUtil::UNDEFINED_INT)
        return WarnFieldNotSet("period");
    if (evaluationType == AmountCalculationType::None)
        return WarnFieldNotSet("evaluationType");
    const auto purchases = UserManager::instance().GetRealMoneyCachesWithinTimePeriod(period);
    int64_t spent = 0;
    for (const RealMoneyCacheModel* purchase : purchases)
        spent += purchase->realMoneyCost;
    // Purchases of 499 and 1000 add up to 1499; their average is 749, since the division drops the
    // fraction. Without purchases the sum stays 0, and the test for empty prevents a division by
    // zero.
    if (evaluationType == AmountCalculationType::Average && !purchases.empty())
        spent /= static_cast<int64_t>(purchases.size());
    return ComparisonUtil::Compare(spent, int64_t{value}, comparisonType);
}

bool RealMoneySpentInTimePeriodPrerequisite::Force(bool valid) {
    const std::optional<int> spent = GetForcedValue(value, comparisonType, valid);
    if (!spent)
        return false;
    // Old records go first, so that the one added next is both the sum and the average and fits
    // either evaluation type. That is why the amount is worked out before: without one, the
    // records stay as they are.
    UserManager::instance().ResetRealMoneyCacheData();
    return UserManager::instance().TryAddRealMoneyCache(*spent, {}, {}, {});
}

// --- The market ---

bool ShopItemActivePrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    const ShopManager& shop = ShopManager::instance();
    const ShopItem item = shop.GetShopItemConfig(name);
    return item && shop.IsShopItemActive(item.get()) == active;
}

bool ShopItemActivePrerequisite::Force(bool valid) {
    const ShopItem item = ShopManager::instance().GetShopItemConfig(name);
    if (!item)
        return false;
    const Prerequisites& prereqs = item->GetPrerequisites();
    // The item has no switch of its own here; it is moved through its prerequisites. They are made
    // to hold for valid and active both true or both false, and to fail when the two differ.
    return valid == active ? PrerequisiteHelper::TryValidateAllPrerequisites(prereqs)
                           : PrerequisiteHelper::TryInvalidateAllPrerequisites(prereqs);
}

bool SubscriptionActivePrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    const SubscriptionManager& subscriptions = SubscriptionManager::instance();
    const SubscriptionConfig* subscription = subscriptions.GetSubscriptionConfig(name);
    return subscription && subscriptions.IsSubscriptionActive(subscription) == active;
}

bool SubscriptionAnySkipAdsActivePrerequisite::Check() const {
    return SubscriptionManager::instance().IsAnySkipAdsSubscriptionActive() == active;
}

bool SubscriptionGroupActivePrerequisite::Check() const {
    if (subscriptionGroup.empty())
        return WarnFieldNotSet("subscriptionGroup");
    return SubscriptionManager::instance().IsSubscriptionInGroupActive(subscriptionGroup) == active;
}

bool AdHocOfferPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    // Compared for equality, so one condition accepts exactly one state of the offer.
    return AdHocRewardManager::instance().GetAdHocOfferState(name) == state;
}

}  // namespace wendlow
