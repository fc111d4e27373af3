#pragma once

#include "progression/statistics/StatisticManager.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

// A small economy with a shop. `OpenShop` reads what has been written for it.
class ShopWorld : public SmallEconomy {
protected:
    ShopWorld() {
        WriteConfig("ResourcesConfig",
                    R"({"resources": [{"name": "Points"}, {"name": "Premium"}, {"name": "Workers"}]})");
        WriteConfig("RewardsConfig", R"({"rewardSets": {
            "Purse": [{"$type": "ResourceReward", "resourceName": "Workers", "amount": 100}],
            "Barrel": [{"$type": "ResourceReward", "resourceName": "Workers", "amount": 1000}],
            "Crate": [{"$type": "PackRewards", "packSize": 3, "extraRewardsLootTableName": "Lost"}]}})");
    }

    void OpenShop(const std::string& category, const std::string& items) {
        WriteConfig("ShopConfig", R"({"singleDollarToPremium": 100, "includedFileNames": {"Stall": false},
            "resourceToRewardCostConfig": {"Premium": {
                "workerRarityToCost": {"Common": 2, "Rare": 5}, "resourceToCost": {"Workers": 0.1}}}})");
        WriteConfig("shop_categories/Stall",
                    R"({"shopCategoryConfig": )" + category + R"(, "shopItemsConfig": )" + items + "}");
        StartEconomy();
        Finish(shop.PreInitialize());
        Finish(shop.Initialize());
    }

    void Finish(Routine routine) { RunRoutine(shop, std::move(routine)); }

    // The shop's work of a second, when that has passed.
    void Pass(int64_t seconds) {
        NextFrame(seconds);
        shop.OnTick(1);
    }

    // How often something was granted.
    int Buy(const ShopItem& item) {
        int granted = 0;
        shop.PurchaseShopItem(
            item, [&](const ShopItem&, const std::optional<Rewards>& rewards) { granted += rewards.has_value(); },
            "Test", false);
        return granted;
    }
    int Buy(const char* name) { return Buy(shop.GetShopItemConfig(name)); }
    void Give(const char* resource, double amount) { resources.ModifyResourceAmount(resource, amount); }
    double Amount(const char* resource) { return resources.GetResourceAmount(resource); }

    ShopManager& shop = ShopManager::instance();
};

}  // namespace wendlow
