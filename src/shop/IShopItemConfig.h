#pragma once

#include <memory>
#include <string>
#include <vector>

#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

class ICost;
class ResourceCost;

// Anything that the shop sells. Configured items live as long as the configuration, made-up ones until the shop drops
// them; whoever waits for a player's answer keeps the shared pointer.
class IShopItemConfig : public ICellData {
public:
    virtual const std::string& GetName() const = 0;
    virtual const std::string& GetCategory() const = 0;
    // Of the item being on offer, with those that follow from its limits.
    virtual const Prerequisites& GetPrerequisites() = 0;
    // Null for items that have no price in the game.
    virtual std::shared_ptr<ICost> GetCost() = 0;
    virtual Rewards GetRewards() = 0;

    virtual std::string LocalizeName() = 0;
    virtual std::string LocalizeTitle() = 0;
    virtual std::string LocalizeDescription() = 0;
    virtual std::string LocalizeInfo() = 0;
    virtual std::string GetSaleLocalizedText() = 0;  // empty: no sale

    WENDLOW_DESCRIBE(IShopItemConfig, (), ())
};

using ShopItem = std::shared_ptr<IShopItemConfig>;
using ShopItems = std::vector<ShopItem>;

// The interfaces below are offered by some kinds beside `IShopItemConfig`; ask for them with a dynamic cast.

// On offer for a while, then away for a while. Seconds; 0 for none.
class ITimePeriodShopItemConfig {
public:
    virtual ~ITimePeriodShopItemConfig() = default;
    virtual int GetActivePeriod() const = 0;
    virtual int GetCooldownPeriod() const = 0;
};

// Can be sold for real money in place of its price.
class IIAPShopItemConverterConfig : public ITimePeriodShopItemConfig {
public:
    virtual std::shared_ptr<ResourceCost> GetResourceCost() = 0;  // may be null
};

class IRewardSetShopItemConfig {
public:
    virtual ~IRewardSetShopItemConfig() = default;
    virtual const std::string& GetRewardSetName() const = 0;
};

}  // namespace wendlow
