#pragma once

#include <functional>

#include "shop/IShopItemConfig.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

class BaseShopItemConfig;
class DynamicShopCategoryConfig;
class PurchaseCounterShopItemModel;
class RewardCostConfig;
class ShopCategoryConfig;
class SmartShopItemModel;
class SmartWorkerCardShopCategoryConfig;
class TimedShopItemModel;
class WorkerConfig;
class WorkerUpgradeBundleShopItemConfig;

// Items that are made for this player: what is remembered of them, their times, and what they are worth.
class SmartShopSystemHelper {
public:
    // --- What is remembered. Null items have no record. ---

    static SmartShopItemModel* GetShopItemModel(const IShopItemConfig* item);
    static void RecordSmartShopItem(std::string_view shopCategory, std::shared_ptr<SmartShopItemModel> model,
                                    bool createIfEmpty);
    // Server times; 0: not set.
    static int64_t GetSmartDisplayTimestamp(const IShopItemConfig* item);
    static int64_t GetCooldownStartTimestamp(const IShopItemConfig* item);
    // For a clock that was set back.
    static void RepairTimes();
    static void SetSmartCooldownTimestamp(const IShopItemConfig* item, int64_t timestamp);
    // Seconds, below 0 once they are over.
    static int64_t GetRemainingActiveTimer(const IShopItemConfig* item);
    static int64_t GetRemainingCooldownTimer(const IShopItemConfig* item);
    static bool HasCooldownTimeExpired(const IShopItemConfig* item);
    // Of cards on the black market.
    static int GetSmartShopItemPurchaseCount(const IShopItemConfig* item);
    static void ModifySmartShopItemPurchaseCount(const IShopItemConfig* item, int delta);

    // --- Making items ---

    // Of any smart category; empty for others.
    static ShopItems BuildSmartShopItemConfigs(ShopCategoryConfig* category);
    // Everything that this worker lacks for its next level; null at the highest.
    static std::shared_ptr<WorkerUpgradeBundleShopItemConfig> BuildWorkerUpgradeBundleShopItemConfig(
        const WorkerConfig* worker);

    // --- What rewards are worth ---

    // The worker, the rarity or the resource; empty for other rewards.
    static std::string GetRewardName(const IReward* reward);
    static double CalculateRewardsCost(const Rewards& rewards, const RewardCostConfig* rewardCosts);
    // Loot tables ask: what the shop offers already comes more rarely, or more often.
    static float GetSmartLootOddModifierForReward(const std::string& rewardName);

    // --- Around purchases ---

    // Call after every successful purchase.
    static void RecordSuccessPurchaseStats(IShopItemConfig* item);
    static bool CanBeRepurchased(IShopItemConfig* item);
    // Whether an item may leave the shop. Ends its time when that is over.
    static bool CanArchiveShopItemModel(const ShopItem& item);

private:
    using CounterModels = std::vector<std::shared_ptr<PurchaseCounterShopItemModel>>;
    using WorkersByRarity = std::map<WorkerRarity, std::vector<std::string>>;

    static TimedShopItemModel* GetTimedModel(const IShopItemConfig* item);
    static ShopItems BuildSmartWorkerCardShopItemConfigs(const SmartWorkerCardShopCategoryConfig& category);
    static CounterModels GetWorkersForBlackMarket(const std::vector<WorkerRarity>& rarities, int workersRequired);
    static WorkersByRarity GroupWorkersByRarity(const std::vector<std::string>& workerNames,
                                                const std::vector<WorkerRarity>& rarities);
    static std::string PickWorker(const std::vector<std::string>& workerNames);
};

}  // namespace wendlow
