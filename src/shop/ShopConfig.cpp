/*
 * Gathers the categories and items of the included category files into two flat lists, on the
 * first request for either. Each file's common values are filled into its items before they are
 * copied, so callers get completed items. The lookup of reward costs works on the described fields
 * alone and loads nothing.
 */
#include "shop/ShopConfig.h"

#include <fmt/format.h>

#include <algorithm>

#include "content/bundles/AssetBundleManager.h"
#include "core/configuration/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "shop/BaseShopItemConfig.h"
#include "shop/smart/RewardCostConfig.h"

namespace wendlow {

WENDLOW_REGISTER(ShopCategoryConfig)
WENDLOW_REGISTER(ShopItemsConfig)
WENDLOW_REGISTER(ShopCategoryFileConfig)
WENDLOW_REGISTER(ShopConfig)

const ShopItems& ShopItemsConfig::GetShopItemConfigs() {
    // The flag is set even without common values, so the items are filled in at most once.
    if (!std::exchange(m_hasAppliedCommonValues, true) && commonValues)
        for (const ShopItem& item : items)
            ApplyCommonValues(item);
    return items;
}

void ShopItemsConfig::ApplyCommonValues(const ShopItem& item) const {
    // Only items built on BaseShopItemConfig can give or take values. A target of another kind is
    // logged, while common values of another kind are passed over silently.
    const auto* common = dynamic_cast<const BaseShopItemConfig*>(commonValues.get());
    auto* target = dynamic_cast<BaseShopItemConfig*>(item.get());
    if (!target)
        Log::Warning("Cannot apply common values; shopItemConfig is null.");
    else if (common)
        target->TakeSetFields(*common, Type::Of(*target), true);
}

const ShopCategories& ShopConfig::GetShopCategoryConfigs() {
    LoadCategories();
    return m_shopCategoryConfigs;
}

const ShopItems& ShopConfig::GetShopItemConfigs() {
    LoadCategories();
    return m_shopItemConfigs;
}

void ShopConfig::LoadCategories() {
    // Set before reading, so both getters share one pass and nothing is appended twice.
    if (std::exchange(m_loaded, true))
        return;
    for (const auto& [fileName, needsAllBundles] : includedFileNames) {
        if (needsAllBundles && !AssetBundleManager::instance().AreAllBundlesLoaded())
            continue;
        const auto* file = ConfigManager::instance().GetConfig<ShopCategoryFileConfig>(CATEGORIES_PATH, fileName);
        if (!file)
            continue;
        if (file->shopCategoryConfig)
            m_shopCategoryConfigs.push_back(file->shopCategoryConfig);
        // The file is const, but its shared pointer still allows this call, which may change the
        // items.
        if (file->shopItemsConfig)
            std::ranges::copy(file->shopItemsConfig->GetShopItemConfigs(), std::back_inserter(m_shopItemConfigs));
    }
}

const RewardCostConfig* ShopConfig::GetRewardCostConfig(std::string_view resourceName) const {
    if (resourceName.empty())
        return nullptr;
    if (resourceToRewardCostConfig.empty()) {
        Log::Warning("Failed to get base resource cost to resard; resourceToRewardCostConfig is not set");
        return nullptr;
    }
    // Find gives a pointer to the mapped entry, and that entry may itself hold null, so both are
    // tested.
    const auto* rewardCosts = resourceToRewardCostConfig.Find(resourceName);
    if (rewardCosts && *rewardCosts)
        return rewardCosts->get();
    Log::Warning(fmt::format("Failed to get base resource cost to resard; {} is not mapped to a RewardCostConfig",
                             resourceName));
    return nullptr;
}

}  // namespace wendlow
