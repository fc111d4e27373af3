/*
 * Declares conditions on bundles, shop items, subscriptions, offers and money spent. Those on a
 * purchase count, on spending and on a shop item can also be forced to hold or fail; the others
 * can only be checked. Fields whose default marks them as unset have to be filled in before
 * Check() can give a real answer.
 */
#pragma once

#include <limits>

#include "core/utilities/ComparisonUtil.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "shop/ads/AdHocOfferConfigs.h"

// Conditions on what is for sale and what the player has bought.

namespace wendlow {

class IAPBundleConfig;

class IAPBundleActivePrerequisite : public BasePrerequisite {
public:
    std::string name;
    bool active = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(IAPBundleActivePrerequisite, (BasePrerequisite), (name, active))
};

class IAPPurchaseCountPrerequisite : public ValidatablePrerequisite {
public:
    std::string name;
    int count = ValidatableUtil::UNDEFINED_INT;
    std::string comparisonType = "ge";

    bool Check() const override;

    WENDLOW_DESCRIBE(IAPPurchaseCountPrerequisite, (ValidatablePrerequisite), (name, count, comparisonType))

protected:
    bool Force(bool valid) override;
};

// None is no way of calculating but the mark of a field not set; Check() reports it and goes no
// further.
enum class AmountCalculationType { None, Average, Accumulative };
WENDLOW_DESCRIBE_ENUM(AmountCalculationType, None, Average, Accumulative)

// Values in hundredths of the unit of money, the period in seconds until now.
class RealMoneySpentInTimePeriodPrerequisite : public ValidatablePrerequisite {
public:
    // The largest int, 2147483647 seconds or some 68 years, so by default practically every
    // recorded purchase counts.
    int period = std::numeric_limits<int>::max();
    int value = ValidatableUtil::UNDEFINED_INT;
    // The average is per purchase: 400 and 600 reach a value of 500, but a further purchase of 100
    // lowers it to 366 and the condition fails again.
    AmountCalculationType evaluationType = AmountCalculationType::Average;
    std::string comparisonType = "ge";

    bool Check() const override;

    WENDLOW_DESCRIBE(RealMoneySpentInTimePeriodPrerequisite, (ValidatablePrerequisite),
                     (period, value, evaluationType, comparisonType))

protected:
    bool Force(bool valid) override;
};

class ShopItemActivePrerequisite : public ValidatablePrerequisite {
public:
    std::string name;
    bool active = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(ShopItemActivePrerequisite, (ValidatablePrerequisite), (name, active))

protected:
    bool Force(bool valid) override;
};

class SubscriptionActivePrerequisite : public BasePrerequisite {
public:
    std::string name;
    bool active = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(SubscriptionActivePrerequisite, (BasePrerequisite), (name, active))
};

class SubscriptionAnySkipAdsActivePrerequisite : public BasePrerequisite {
public:
    bool active = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(SubscriptionAnySkipAdsActivePrerequisite, (BasePrerequisite), (active))
};

class SubscriptionGroupActivePrerequisite : public BasePrerequisite {
public:
    std::string subscriptionGroup;
    // The other `active` fields here start at true; left out, this one asks that no subscription
    // of the group be active.
    bool active = false;

    bool Check() const override;

    WENDLOW_DESCRIBE(SubscriptionGroupActivePrerequisite, (BasePrerequisite), (subscriptionGroup, active))
};

class AdHocOfferPrerequisite : public BasePrerequisite {
public:
    std::string name;
    AdHocOfferState state = AdHocOfferState::Inactive;

    bool Check() const override;

    WENDLOW_DESCRIBE(AdHocOfferPrerequisite, (BasePrerequisite), (name, state))
};

}  // namespace wendlow
