#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "engine/base/OrderedMap.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

class SubscriptionConfig : public Object, public ICellData {
public:
    std::string name;
    std::string subscriptionGroup;   // only one of a group is active; empty: of none
    std::string shopItemConfigName;  // the store bundle, and the shop item, that sells it
    GameMode gameMode = GameMode::Default;
    int duration = 0;                    // seconds
    OrderedMap<std::string, int> items;  // owned while it is active
    Rewards periodicRewards;
    std::map<int, Rewards> collectionPeriodRewards;  // on top, in the period of that index
    int collectionPeriod = 0;                        // seconds; 0: none
    Prerequisites prereqs;
    std::string subscriptionPeriodLocalizationKey;
    int valueCalloutPercentage = 0;

    std::string GetId() const override { return name; }
    std::string LocalizeName() const;
    std::string LocalizeSubscriptionPeriod() const;
    std::string GetLocalizedValueText() const;  // empty without a value
    bool HasItems() const { return !items.empty(); }
    int GetItemCount(std::string_view itemName) const { return items.Get(itemName); }
    bool HasPeriodicRewards() const { return !periodicRewards.empty(); }
    const Rewards* GetCollectionBonusRewards(int period) const;
    int GetNumCollectionPeriods() const { return collectionPeriod < 1 ? 0 : duration / collectionPeriod; }
    std::string GetProductId() const;  // empty when the store has no such bundle

    WENDLOW_DESCRIBE(SubscriptionConfig, (),
                     (name, subscriptionGroup, shopItemConfigName, gameMode, duration, items, periodicRewards,
                      collectionPeriodRewards, collectionPeriod, prereqs, subscriptionPeriodLocalizationKey,
                      valueCalloutPercentage))
};

class SubscriptionsConfig : public Object {
public:
    std::string androidManageSubscriptionsUrl;
    std::string iOSManageSubscriptionsUrl;
    std::vector<std::shared_ptr<SubscriptionConfig>> subscriptions;

    WENDLOW_DESCRIBE(SubscriptionsConfig, (), (androidManageSubscriptionsUrl, iOSManageSubscriptionsUrl, subscriptions))
};

}  // namespace wendlow
