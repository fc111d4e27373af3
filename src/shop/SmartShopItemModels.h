#pragma once

#include <memory>
#include <set>
#include <string>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"
#include "rewards/IReward.h"

namespace wendlow {

// An item that the shop made up for this player.
class SmartShopItemModel : public Object {
public:
    std::string name;
    std::set<std::string> rewardNames;

    WENDLOW_DESCRIBE(SmartShopItemModel, (), (name, rewardNames))
};

class PurchaseCounterShopItemModel : public SmartShopItemModel {
public:
    int purchaseCount = 0;
    WENDLOW_DESCRIBE(PurchaseCounterShopItemModel, (SmartShopItemModel), (purchaseCount))
};

// Times of the server; 0: not set.
class TimedShopItemModel : public SmartShopItemModel {
public:
    int64_t activeStartTimestamp = 0;
    int64_t cooldownTimestamp = 0;
    WENDLOW_DESCRIBE(TimedShopItemModel, (SmartShopItemModel), (activeStartTimestamp, cooldownTimestamp))
};

// Its rewards were fixed when the sale began.
class DynamicRewardShopItemModel : public TimedShopItemModel {
public:
    Rewards rewards;
    WENDLOW_DESCRIBE(DynamicRewardShopItemModel, (TimedShopItemModel), (rewards))
};

using SmartShopItemModels = OrderedMap<std::string, std::shared_ptr<SmartShopItemModel>>;

}  // namespace wendlow
