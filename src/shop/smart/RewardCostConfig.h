#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

class IAPConverterShopItemConfig;
class IShopItemConfig;

// What rewards are worth in one resource. Conversions round down. What has no price here is taken at its bare amount,
// with a warning.
class RewardCostConfig : public Object {
public:
    OrderedMap<WorkerRarity, double> workerRarityToCost;  // of one card
    OrderedMap<std::string, double> resourceToCost;       // of one unit

    double GetRewardCost(WorkerRarity workerRarity) const;
    double GetRewardCost(std::string_view resourceName) const;
    static double ConvertCost(double amountToConvert, double conversionRate);
    static double RevertCost(double premiumAmount, double conversionRate);
    double ConvertRewardCost(std::string_view resourceName, double amountToConvert) const;
    double ConvertRewardCost(WorkerRarity workerRarity, double amountToConvert) const;
    double RevertRewardCost(std::string_view resourceName, double premiumAmount) const;

    WENDLOW_DESCRIBE(RewardCostConfig, (), (workerRarityToCost, resourceToCost))
};

// Has a sale sold in the store, at a price that the store has, with something added to be worth it.
class IAPShopItemConverterConfig : public Object {
public:
    int minRealMoneyValue = 0;       // hundredths of the unit of money
    std::string resourceRewardName;  // what is added; empty: nothing
    double minResourceRewardAmount = 0;

    std::shared_ptr<IAPConverterShopItemConfig> ConvertToIAP(const std::shared_ptr<IShopItemConfig>& item,
                                                             int offerValue) const;

    WENDLOW_DESCRIBE(IAPShopItemConverterConfig, (), (minRealMoneyValue, resourceRewardName, minResourceRewardAmount))
};

}  // namespace wendlow
