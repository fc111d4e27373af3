#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"

namespace wendlow {

class PackRewards;
enum class InvestmentType;

// An entry of a loot table: builds a new reward each time it is asked.
class ILoot {
public:
    virtual ~ILoot() = default;
    // Null, with a warning, when the entry is not set up.
    virtual std::shared_ptr<IReward> GetReward() const = 0;
    virtual bool IsLimited() const = 0;
    // Whether the player can't use any more of it.
    virtual bool HasReachedLimit() const = 0;

    WENDLOW_DESCRIBE(ILoot, (), ())
};

class LootOddsConfig : public Object {
public:
    float odds = 0;      // the entry's weight; without a weight above 0 it never wins
    float modifier = 0;  // share by which each step of the modifier index changes the weight
    std::shared_ptr<ILoot> loot;

    float GetOdds(int modifierIndex) const;

    WENDLOW_DESCRIBE(LootOddsConfig, (), (odds, modifier, loot))
};

class LootTableConfig : public Object {
public:
    std::string name;
    std::vector<std::shared_ptr<LootOddsConfig>> lootOdds;

    WENDLOW_DESCRIBE(LootTableConfig, (), (name, lootOdds))
};

class LootsConfig : public Object {
public:
    std::string lootTableNameFallback;  // rolled in place of a table with nothing left to give
    std::vector<std::shared_ptr<LootTableConfig>> lootTables;
    OrderedMap<InvestmentType, std::shared_ptr<IReward>> investmentPurchaseReward;
    // By prestige level. A level without an entry has that of the nearest one below.
    std::map<int, std::shared_ptr<IReward>> prestigeMilestones;
    std::shared_ptr<IReward> softWallMilestones;
    std::string prestigeChestName;
    std::map<int, Rewards> onPrestigeRewards;
    OrderedMap<std::string, std::shared_ptr<PackRewards>> packRewards;

    std::shared_ptr<PackRewards> GetPackRewardsWithName(std::string_view name) const;
    std::shared_ptr<IReward> GetInvestmentPurchaseReward(InvestmentType investmentType) const;
    std::shared_ptr<IReward> GetPrestigeMilestoneReward(int prestigeLevel) const;
    const Rewards& GetOnPrestigeDerivedReward(int prestigeLevel) const;

    WENDLOW_DESCRIBE(LootsConfig, (),
                     (lootTableNameFallback, lootTables, investmentPurchaseReward, prestigeMilestones,
                      softWallMilestones, prestigeChestName, onPrestigeRewards, packRewards))
};

}  // namespace wendlow
