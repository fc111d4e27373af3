#include "shop/smart/SmartShopSystemHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "economy/resources/ResourceName.h"
#include "engine/base/Random.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "shop/smart/RewardCostConfig.h"
#include "shop/smart/SmartShopConfig.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

namespace {

constexpr std::string_view BLACK_MARKET = ShopCategory::BLACK_MARKET_WORKERS;

std::string_view KindOf(const IReward& reward) {
    return ClassName(dynamic_cast<const Object&>(reward));
}

bool IsBlackMarketCard(const IShopItemConfig* item) {
    return item && typeid(*item) == typeid(SmartWorkerCardShopItemConfig);
}

PurchaseCounterShopItemModel* GetCounterModel(const IShopItemConfig* item) {
    return IsBlackMarketCard(item)
               ? dynamic_cast<PurchaseCounterShopItemModel*>(SmartShopSystemHelper::GetShopItemModel(item))
               : nullptr;
}

int GetMissingCards(const std::string& workerName) {
    const WorkerManager& workers = WorkerManager::instance();
    return workers.GetCardCost(workers.GetWorkerLevel(workerName) + 1) - workers.GetWorkerCards(workerName);
}

// What the worker still needs before it can run its building.
int GetCardsToAutomation(const std::string& workerName) {
    const WorkerManager& workers = WorkerManager::instance();
    return workers.GetCumulativeCardsForLevel(workers.GetWorkerAutomationLevel(workerName)) -
           workers.GetCumulativeWorkerCards(workerName);
}

}  // namespace

// --- What is remembered ---

SmartShopItemModel* SmartShopSystemHelper::GetShopItemModel(const IShopItemConfig* item) {
    return item ? UserManager::instance().GetSmartShopItemModel(item->GetCategory(), item->GetName()) : nullptr;
}

TimedShopItemModel* SmartShopSystemHelper::GetTimedModel(const IShopItemConfig* item) {
    return dynamic_cast<TimedShopItemModel*>(GetShopItemModel(item));
}

void SmartShopSystemHelper::RecordSmartShopItem(std::string_view shopCategory,
                                                std::shared_ptr<SmartShopItemModel> model, bool createIfEmpty) {
    if (shopCategory.empty())
        Log::Warning("Cannot record smart shop item data; shopCategory is not set");
    else if (!model)
        Log::Warning("Cannot record smart shop item data; shopItemModel is not set");
    else
        UserManager::instance().TryUpdateSmartShopItemModels(shopCategory, std::move(model), createIfEmpty);
}

int64_t SmartShopSystemHelper::GetSmartDisplayTimestamp(const IShopItemConfig* item) {
    const TimedShopItemModel* model = GetTimedModel(item);
    return model ? model->activeStartTimestamp : 0;
}

int64_t SmartShopSystemHelper::GetCooldownStartTimestamp(const IShopItemConfig* item) {
    const TimedShopItemModel* model = GetTimedModel(item);
    return model ? model->cooldownTimestamp : 0;
}

// After the clock was set back, sales and waits may start in the future and would go on for years.
void SmartShopSystemHelper::RepairTimes() {
    UserModel* user = UserManager::instance().GetUser();
    if (!user)
        return;
    const int64_t now = Now();
    for (const auto& [category, models] : user->smartShopItemModels)
        for (const auto& [name, model] : models) {
            auto* timed = dynamic_cast<TimedShopItemModel*>(model.get());
            const int64_t ahead = timed ? std::max(timed->activeStartTimestamp, timed->cooldownTimestamp) - now : 0;
            if (ahead <= 0)
                continue;
            timed->activeStartTimestamp = std::max<int64_t>(timed->activeStartTimestamp - ahead, 0);
            timed->cooldownTimestamp = std::max<int64_t>(timed->cooldownTimestamp - ahead, 0);
        }
    ShopManager& shop = ShopManager::instance();
    if (int64_t start = shop.GetStartActiveDynamicBundleTime(); TimeHelper::RepairStart(start))
        shop.SetStartActiveDynamicBundleTime(start);
}

void SmartShopSystemHelper::SetSmartCooldownTimestamp(const IShopItemConfig* item, int64_t timestamp) {
    if (TimedShopItemModel* model = GetTimedModel(item)) {
        model->cooldownTimestamp = timestamp;
    } else if (item && typeid(*item) == typeid(PackRewardsShopItemConfig)) {
        auto created = std::make_shared<TimedShopItemModel>();
        created->name = item->GetName();
        created->cooldownTimestamp = timestamp;
        RecordSmartShopItem(item->GetCategory(), std::move(created), true);
    } else if (item) {
        Log::Warning("Cannot set cooldownTimestamp; timedShopItemModel is not set " + item->GetName());
    }
}

int64_t SmartShopSystemHelper::GetRemainingActiveTimer(const IShopItemConfig* item) {
    const auto* periods = dynamic_cast<const ITimePeriodShopItemConfig*>(item);
    const TimedShopItemModel* model = GetTimedModel(item);
    if (!periods || !model || model->activeStartTimestamp <= 0 ||
        model->activeStartTimestamp < model->cooldownTimestamp)
        return 0;
    return TimeHelper::GetTimeRemainingUntilEvent(model->activeStartTimestamp + periods->GetActivePeriod());
}

int64_t SmartShopSystemHelper::GetRemainingCooldownTimer(const IShopItemConfig* item) {
    const auto* periods = dynamic_cast<const ITimePeriodShopItemConfig*>(item);
    const int64_t start = GetCooldownStartTimestamp(item);
    return periods && start > 0 ? TimeHelper::GetTimeRemainingUntilEvent(start + periods->GetCooldownPeriod()) : 0;
}

bool SmartShopSystemHelper::HasCooldownTimeExpired(const IShopItemConfig* item) {
    return GetRemainingCooldownTimer(item) < 1;
}

int SmartShopSystemHelper::GetSmartShopItemPurchaseCount(const IShopItemConfig* item) {
    const PurchaseCounterShopItemModel* model = GetCounterModel(item);
    return model ? model->purchaseCount : 0;
}

void SmartShopSystemHelper::ModifySmartShopItemPurchaseCount(const IShopItemConfig* item, int delta) {
    if (PurchaseCounterShopItemModel* model = GetCounterModel(item))
        model->purchaseCount += delta;
    else if (IsBlackMarketCard(item))
        Log::Warning("Cannot set purchaseCount; counterShopItemModel is not set for " + item->GetName());
}

// --- The black market ---

ShopItems SmartShopSystemHelper::BuildSmartShopItemConfigs(ShopCategoryConfig* category) {
    if (const auto* blackMarket = dynamic_cast<const SmartWorkerCardShopCategoryConfig*>(category))
        return BuildSmartWorkerCardShopItemConfigs(*blackMarket);
    auto* sales = dynamic_cast<DynamicShopCategoryConfig*>(category);
    ShopItem item = sales ? sales->BuildShopItemConfig() : nullptr;
    return item ? ShopItems{std::move(item)} : ShopItems();
}

ShopItems SmartShopSystemHelper::BuildSmartWorkerCardShopItemConfigs(
    const SmartWorkerCardShopCategoryConfig& category) {
    const std::vector<WorkerRarity> rarities = category.GetWorkerRarities();
    if (rarities.empty()) {
        Log::Warning("Failed to build smart SmartWorkerCardShopItemConfig; workerRarities is not set");
        return {};
    }
    ShopItems items;
    for (const auto& model : GetWorkersForBlackMarket(rarities, category.maxItems))
        if (ShopItem item = category.BuildShopItem(*model))
            items.push_back(std::move(item));
    return items;
}

// Rarities take turns, the common ones first; a worker is the likelier chosen the more cards it needs.
SmartShopSystemHelper::CounterModels SmartShopSystemHelper::GetWorkersForBlackMarket(
    const std::vector<WorkerRarity>& rarities, int workersRequired) {
    CounterModels result;
    const auto* stored = UserManager::instance().GetSmartShopItemModelsByName(BLACK_MARKET, true);
    if (!stored)
        return result;
    for (const auto& [name, model] : *stored)
        if (auto counter = std::dynamic_pointer_cast<PurchaseCounterShopItemModel>(model))
            result.push_back(std::move(counter));

    const PrestigeManager& prestige = PrestigeManager::instance();
    WorkersByRarity groups =
        GroupWorkersByRarity(prestige.GetAutomationWorkersInPrestigeLevel(prestige.GetTotalPrestigeLevel()), rarities);
    auto group = groups.begin();
    while (std::ssize(result) < workersRequired && !groups.empty()) {
        const std::string worker = PickWorker(group->second);
        std::erase(group->second, worker);
        if (!stored->contains(worker)) {
            auto model = std::make_shared<PurchaseCounterShopItemModel>();
            model->name = worker;
            model->rewardNames.insert(worker);
            result.push_back(model);
            RecordSmartShopItem(BLACK_MARKET, std::move(model), true);
        }
        group = group->second.empty() ? groups.erase(group) : std::next(group);
        if (group == groups.end())
            group = groups.begin();
    }
    std::ranges::stable_sort(result, {}, [](const std::shared_ptr<PurchaseCounterShopItemModel>& model) {
        return WorkerManager::instance().GetWorkerRarity(model->name, true);
    });
    return result;
}

std::string SmartShopSystemHelper::PickWorker(const std::vector<std::string>& workerNames) {
    int total = 0;
    for (const std::string& worker : workerNames)
        total += std::max(GetMissingCards(worker), 0);
    int roll = Random::Range(0, total);
    for (const std::string& worker : workerNames) {
        roll -= std::max(GetMissingCards(worker), 0);
        if (roll < 0)
            return worker;
    }
    return workerNames[Random::Range(0, static_cast<int>(workerNames.size()))];
}

// Within a rarity, those that are furthest from running their building come first.
SmartShopSystemHelper::WorkersByRarity SmartShopSystemHelper::GroupWorkersByRarity(
    const std::vector<std::string>& workerNames, const std::vector<WorkerRarity>& rarities) {
    WorkersByRarity groups;
    for (const std::string& worker : workerNames) {
        const WorkerRarity rarity = WorkerManager::instance().GetWorkerRarity(worker);
        if (rarity == WorkerRarity::None)
            Log::Warning(
                fmt::format("Cannot set worker {} for SmartWorkerCardShopCategoryConfig; worker rarity of None "
                            "is not supported",
                            worker));
        else if (!worker.empty() && std::ranges::find(rarities, rarity) != rarities.end())
            groups[rarity].push_back(worker);
    }
    for (auto& [rarity, workers] : groups)
        std::ranges::stable_sort(workers, std::ranges::greater(), GetCardsToAutomation);
    return groups;
}

// --- A worker's next level ---

std::shared_ptr<WorkerUpgradeBundleShopItemConfig> SmartShopSystemHelper::BuildWorkerUpgradeBundleShopItemConfig(
    const WorkerConfig* worker) {
    const WorkerManager& workers = WorkerManager::instance();
    if (!worker || workers.IsLevelMaxed(worker->name))
        return nullptr;
    const int nextLevel = workers.GetWorkerLevel(worker->name) + 1;
    auto item = std::make_shared<WorkerUpgradeBundleShopItemConfig>();
    item->name = worker->name;
    item->category = ShopCategory::HIDDEN;
    item->localizationReplacements["workerName"] = "WorkerName_" + worker->name;
    item->workerCardsAmount = std::max(GetMissingCards(worker->name), 0);
    item->workersAmount = std::max(workers.GetResourceCost(worker->rarity, nextLevel) -
                                       ResourceManager::instance().GetResourceAmount(ResourceName::WORKERS),
                                   0.0);
    item->resourceCostName = ResourceName::PREMIUM;
    if (const RewardCostConfig* costs = ShopManager::instance().GetRewardCostConfig(ResourceName::PREMIUM)) {
        if (item->workersAmount > 0)
            item->resourceCostAmount += costs->ConvertRewardCost(ResourceName::WORKERS, item->workersAmount);
        if (item->workerCardsAmount > 0)
            item->resourceCostAmount += costs->ConvertRewardCost(worker->rarity, item->workerCardsAmount);
        // Prices are rounded down, but never to nothing.
        if (item->workersAmount > 0 || item->workerCardsAmount > 0)
            item->resourceCostAmount = std::max(item->resourceCostAmount, 1.0);
    }
    return item;
}

// --- What rewards are worth ---

std::string SmartShopSystemHelper::GetRewardName(const IReward* reward) {
    if (!reward)
        return {};
    if (const auto* cards = dynamic_cast<const IWorkerCardReward*>(reward)) {
        if (std::string worker = cards->GetWorkerName(); !worker.empty())
            return worker;
        if (cards->GetWorkerRarity() != WorkerRarity::None)
            return std::string(EnumName(cards->GetWorkerRarity()));
    }
    if (const auto* resource = dynamic_cast<const IResourceReward*>(reward))
        if (std::string name = resource->GetResourceName(); !name.empty())
            return name;
    Log::Warning(fmt::format("Cannot get reward name; {} is not supported", KindOf(*reward)));
    return {};
}

double SmartShopSystemHelper::CalculateRewardsCost(const Rewards& rewards, const RewardCostConfig* rewardCosts) {
    double cost = 0;
    for (const auto& reward : rewards) {
        if (!reward)
            continue;
        if (reward->IsIndeterminatedReward()) {
            Log::Warning(
                fmt::format("Cannot calculate reward cost; {} cannot be appreciate it correctly as extends "
                            "BaseIndeterminateReward",
                            KindOf(*reward)));
        } else if (!rewardCosts) {
            continue;
        } else if (const auto* cards = dynamic_cast<const IWorkerCardReward*>(reward.get())) {
            if (cards->GetWorkerRarity() != WorkerRarity::None)
                cost += rewardCosts->ConvertRewardCost(cards->GetWorkerRarity(), cards->MaxAmount());
        } else if (const auto* resource = dynamic_cast<const ResourceReward*>(reward.get())) {
            cost += rewardCosts->ConvertRewardCost(resource->resourceName, resource->amount);
        }
    }
    return cost;
}

float SmartShopSystemHelper::GetSmartLootOddModifierForReward(const std::string& rewardName) {
    const UserModel* user = UserManager::instance().GetUser();
    if (rewardName.empty() || !user || user->smartShopItemModels.empty())
        return 1;
    const WorkerRarity rarity = WorkerManager::instance().GetWorkerRarity(rewardName, true);
    const std::string rarityName(rarity == WorkerRarity::None ? std::string_view() : EnumName(rarity));
    float factor = 1;
    for (const auto& [categoryName, models] : user->smartShopItemModels) {
        const auto category = ShopManager::instance().GetShopCategoryConfig(categoryName);
        const auto* smart = dynamic_cast<const SmartShopCategoryConfig*>(category.get());
        if (!smart)
            continue;
        for (const auto& [itemName, model] : models)
            for (const std::string& name : {rewardName, rarityName})
                if (model && !name.empty() && model->rewardNames.contains(name))
                    factor *= smart->lootModifier;
    }
    return factor;
}

// --- Around purchases ---

void SmartShopSystemHelper::RecordSuccessPurchaseStats(IShopItemConfig* item) {
    UserManager& user = UserManager::instance();
    const std::string counter = "Purchase_" + (item ? item->GetName() : "unknown");
    user.IncrementCounter(counter, GameMode::Default);
    if (const GameMode gameMode = GameManager::instance().gameMode; gameMode != GameMode::Default)
        user.IncrementCounter(counter, gameMode);
    ResetPurchasableShopItemConfigHelper::TryIncrementPurchaseCounters(
        dynamic_cast<const IResetPurchasableShopItemConfig*>(item));
    const bool refills = dynamic_cast<const StackablePackRewardsShopItemConfig*>(item);
    if (!refills && dynamic_cast<const ITimePeriodShopItemConfig*>(item))
        SetSmartCooldownTimestamp(item, Now());
}

bool SmartShopSystemHelper::CanBeRepurchased(IShopItemConfig* item) {
    auto* purchasable = dynamic_cast<PurchasableShopItemConfig*>(item);
    if (IsBlackMarketCard(item))
        return static_cast<const SmartWorkerCardShopItemConfig*>(purchasable)->CanBeRepurchased();
    return purchasable && purchasable->canRebuy && purchasable->GetCost();
}

bool SmartShopSystemHelper::CanArchiveShopItemModel(const ShopItem& item) {
    if (!item)
        return false;
    const auto* periods = dynamic_cast<const ITimePeriodShopItemConfig*>(item.get());
    if (periods && GetTimedModel(item.get())) {
        const int64_t display = GetSmartDisplayTimestamp(item.get());
        if (GetCooldownStartTimestamp(item.get()) > display)
            return GetRemainingCooldownTimer(item.get()) < 1;
        if (GetRemainingActiveTimer(item.get()) <= 0) {
            SetSmartCooldownTimestamp(item.get(), display + periods->GetActivePeriod());
            ShopManager::instance().QueueExpiredDynamicShopCategoryItemDialogForDisplay(item);
            return false;
        }
    }
    if (PrerequisiteHelper::CheckPrerequisites(item->GetPrerequisites()))
        return false;
    if (periods)
        ShopManager::instance().QueueExpiredDynamicShopCategoryItemDialogForDisplay(item);
    return true;
}

}  // namespace wendlow
