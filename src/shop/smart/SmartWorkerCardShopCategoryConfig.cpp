/*
 * Turns a remembered worker card into a shop item whose reward, purchase limit and costs follow
 * the worker's rarity. Four tables of rarity rows supply these numbers, each with its own
 * fallback. BuildShopItem finds the worker by the model's name, gives null if there is none, and
 * reads the tables through FindValueInSettings. GetWorkerRarities tells which rarities the tables
 * mention.
 */
#include <algorithm>

#include "core/utilities/ConvertUtil.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "shop/ShopItemKinds.h"
#include "shop/SmartShopItemModels.h"
#include "shop/smart/SmartShopConfig.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(SmartShopCategoryConfig)
WENDLOW_REGISTER(WorkerRarityShopItemSettingsConfig)
WENDLOW_REGISTER(SmartWorkerCardShopCategoryConfig)

double SmartWorkerCardShopCategoryConfig::FindValueInSettings(const Settings& settings, WorkerRarity rarity,
                                                              double defaultValue) {
    // The first row of a rarity wins: with rows of 5 and 8 for the same one, the result is 5. None
    // takes the default even if a row names it.
    const auto row = std::ranges::find(settings, rarity, &WorkerRarityShopItemSettingsConfig::rarity);
    return rarity == WorkerRarity::None || row == settings.end() ? defaultValue : row->value;
}

std::vector<WorkerRarity> SmartWorkerCardShopCategoryConfig::GetWorkerRarities() const {
    std::vector<WorkerRarity> rarities;
    // A row in one of the four tables is enough for a rarity to be listed, once, in order of first
    // mention.
    for (const Settings* settings :
         {&rarityToRewardAmount, &rarityToMaxPurchases, &rarityToResourceCost, &rarityToCostModifier})
        for (const WorkerRarityShopItemSettingsConfig& row : *settings)
            if (row.rarity != WorkerRarity::None && std::ranges::find(rarities, row.rarity) == rarities.end())
                rarities.push_back(row.rarity);
    return rarities;
}

ShopItem SmartWorkerCardShopCategoryConfig::BuildShopItem(const PurchaseCounterShopItemModel& model) const {
    const WorkerConfig* worker = WorkerManager::instance().GetWorkerConfig(model.name);
    if (!worker)
        return nullptr;
    const auto find = [&](const Settings& settings, double fallback) {
        return FindValueInSettings(settings, worker->rarity, fallback);
    };
    auto item = std::make_shared<SmartWorkerCardShopItemConfig>();
    // The template goes first, so that the assignments below replace what it set. Copied last, it
    // could undo the values for this rarity.
    if (templateShopItemConfig)
        item->TakeSetFields(*templateShopItemConfig, Type::Of<SmartWorkerCardShopItemConfig>(), false);
    item->name = worker->name;
    item->category = name;
    item->rewardAmount = ConvertUtil::ToInt32(find(rarityToRewardAmount, rewardAmountFallback));
    item->maxPurchases = ConvertUtil::ToInt32(find(rarityToMaxPurchases, maxPurchaseCountFallback));
    item->resourceCostAmount = find(rarityToResourceCost, resourceCostAmountFallback);
    item->resourceCostName = ResourceName::WORKERS;
    item->costTierModifiers = {static_cast<float>(find(rarityToCostModifier, costModifierFallback))};
    item->economyEventSummaryOverride = BaseShopItemConfig::EMPTY_SUMMARY;
    item->canRebuy = canRebuy;
    return item;
}

}  // namespace wendlow
