#include <algorithm>

#include "core/state/UserManager.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "shop/ShopManager.h"
#include "shop/SmartShopItemModels.h"
#include "shop/smart/SmartShopConfig.h"
#include "shop/smart/SmartShopSystemHelper.h"

namespace wendlow {

WENDLOW_REGISTER(StaticSaleBundleConfig)
WENDLOW_REGISTER(DynamicSaleBundleConfig)
WENDLOW_REGISTER(DynamicShopCategoryConfig)

const ShopItem& StaticSaleBundleConfig::GetShopItemConfigAndSetCategory(const std::string& categoryName) {
    if (std::exchange(m_prepared, true))
        return shopItem;
    if (categoryName.empty())
        Log::Warning("Cannot get IShopItemConfig; categoryName is not set");
    else if (!shopItem)
        Log::Warning("Cannot get IShopItemConfig; shopItem is not set");
    else if (auto* item = dynamic_cast<BaseShopItemConfig*>(shopItem.get()))
        item->category = categoryName;
    return shopItem;
}

SmartShopSaleConfig* DynamicSaleBundleConfig::GetSmartShopSaleConfig(std::string_view saleConfigName) const {
    for (const auto& sale : smartShopSaleConfigs)
        if (sale && !saleConfigName.empty() && sale->name == saleConfigName &&
            PrerequisiteHelper::CheckPrerequisites(sale->GetPrerequisites()))
            return sale.get();
    return nullptr;
}

// --- What is on offer ---

ShopItem DynamicShopCategoryConfig::BuildShopItemConfig() {
    ShopManager& shop = ShopManager::instance();
    ShopItem item = FindStaticItem();
    if (item) {
        shop.SetActiveDynamicBundleName({});
        shop.SetStartActiveDynamicBundleTime(0);
        UserManager::instance().ResetSmartShopCategory(name);
    } else {
        item = FindDynamicItem();
    }
    shop.QueueNewDynamicShopCategoryItemDialogForDisplay(item);
    return item;
}

ShopItem DynamicShopCategoryConfig::FindStaticItem() const {
    for (const auto& bundle : staticBundleItems)
        if (ShopItem item = bundle ? bundle->GetShopItemConfigAndSetCategory(name) : nullptr;
            item && ShopManager::instance().IsShopItemActive(item.get()))
            return item;
    return nullptr;
}

ShopItem DynamicShopCategoryConfig::FindDynamicItem() {
    if (dynamicBundleItems.empty())
        return nullptr;
    const Sale last = FindLastActiveSale();
    int64_t activationTime = Now();
    if (last.config) {
        if (!HasExpired(*last.config, *last.model))
            if (ShopItem item = Build(last))
                return item;
        if (last.model->cooldownTimestamp > last.model->activeStartTimestamp)
            activationTime = last.model->cooldownTimestamp + last.config->cooldownTime;
    }
    const auto bundle = std::ranges::find_if(dynamicBundleItems, [](const auto& candidate) {
        return candidate && PrerequisiteHelper::CheckPrerequisites(candidate->prereqs);
    });
    if (bundle == dynamicBundleItems.end())
        return nullptr;
    ShopManager& shop = ShopManager::instance();
    if (shop.HasActiveDynamicBundleExpired(name, (*bundle)->name)) {
        shop.ResetDynamicBundles();
        shop.SetActiveDynamicBundleName((*bundle)->name);
        shop.SetStartActiveDynamicBundleTime(Now());
        activationTime = Now();
    }
    return Build(FindNextSale(bundle->get(), activationTime));
}

ShopItem DynamicShopCategoryConfig::Build(const Sale& sale) const {
    if (!sale.config || !sale.model)
        return nullptr;
    return sale.config->BuildShopItemConfig(name, sale.model, templateShopItemConfig.get());
}

DynamicShopCategoryConfig::Sale DynamicShopCategoryConfig::FindLastActiveSale() const {
    const auto* bundle = GetDynamicSaleBundle(ShopManager::instance().GetActiveDynamicBundleName());
    const auto* models = UserManager::instance().GetSmartShopItemModelsByName(name, false);
    std::shared_ptr<TimedShopItemModel> latest;
    if (bundle && models)
        for (const auto& [itemName, stored] : *models)
            if (auto model = std::dynamic_pointer_cast<TimedShopItemModel>(stored);
                model && (!latest || model->activeStartTimestamp > latest->activeStartTimestamp))
                latest = std::move(model);
    SmartShopSaleConfig* sale = latest ? bundle->GetSmartShopSaleConfig(latest->name) : nullptr;
    return sale ? Sale{sale, std::move(latest)} : Sale();
}

bool DynamicShopCategoryConfig::HasExpired(const SmartShopSaleConfig& sale, TimedShopItemModel& model) {
    const int64_t activeEnd = model.activeStartTimestamp + sale.durationTime;
    if (model.activeStartTimestamp > model.cooldownTimestamp && activeEnd < Now())
        model.cooldownTimestamp = activeEnd;
    return model.activeStartTimestamp < model.cooldownTimestamp && model.cooldownTimestamp + sale.cooldownTime <= Now();
}

// Each sale of the bundle has its turn, also those whose time passed while nobody played. Then the last one repeats.
DynamicShopCategoryConfig::Sale DynamicShopCategoryConfig::FindNextSale(DynamicSaleBundleConfig* bundle,
                                                                        int64_t activationTime) const {
    const auto* models = UserManager::instance().GetSmartShopItemModelsByName(name, false);
    SmartShopSaleConfig* lastSale = nullptr;
    for (const auto& sale : bundle->smartShopSaleConfigs) {
        if (!sale || !sale->CanBuildNewShopItemConfig(nullptr))
            continue;
        lastSale = sale.get();
        if (models && std::dynamic_pointer_cast<TimedShopItemModel>(models->Get(sale->name)))
            continue;
        auto model = std::make_shared<TimedShopItemModel>();
        model->name = sale->name;
        model->activeStartTimestamp = activationTime;
        SmartShopSystemHelper::RecordSmartShopItem(name, model, true);
        if (!HasExpired(*sale, *model))
            return {lastSale, std::move(model)};
        activationTime += sale->durationTime + sale->cooldownTime;
    }
    return lastSale ? RepeatSale(lastSale, activationTime) : Sale();
}

DynamicShopCategoryConfig::Sale DynamicShopCategoryConfig::RepeatSale(SmartShopSaleConfig* config,
                                                                      int64_t activationTime) const {
    const int64_t elapsed = Now() - activationTime;
    const int period = config->durationTime + config->cooldownTime;
    if (elapsed < 1 || period < 1)
        return {};
    auto model = std::make_shared<TimedShopItemModel>();
    model->name = config->name;
    model->activeStartTimestamp = activationTime + elapsed - elapsed % period;
    if (const int64_t end = model->activeStartTimestamp + config->durationTime; end < Now())
        model->cooldownTimestamp = end;
    SmartShopSystemHelper::RecordSmartShopItem(name, model, true);
    return {config, std::move(model)};
}

// --- Looking up ---

DynamicSaleBundleConfig* DynamicShopCategoryConfig::GetDynamicSaleBundle(std::string_view bundleName) const {
    for (const auto& bundle : dynamicBundleItems)
        if (bundle && !bundleName.empty() && bundle->name == bundleName)
            return bundle.get();
    return nullptr;
}

SmartShopSaleConfig* DynamicShopCategoryConfig::GetSmartShopSaleConfig(std::string_view bundleName,
                                                                       std::string_view shopItemName) const {
    if (const DynamicSaleBundleConfig* bundle = shopItemName.empty() ? nullptr : GetDynamicSaleBundle(bundleName))
        for (const auto& sale : bundle->smartShopSaleConfigs)
            if (sale && sale->name == shopItemName)
                return sale.get();
    return nullptr;
}

const StaticSaleBundleConfig* DynamicShopCategoryConfig::GetStaticBundleConfig(const IShopItemConfig* shopItem) const {
    for (const auto& bundle : staticBundleItems)
        if (bundle && shopItem && bundle->shopItem.get() == shopItem)
            return bundle.get();
    return nullptr;
}

int DynamicShopCategoryConfig::GetBundleNotifierDisplayCooldown() const {
    return staticBundleItems.empty() || dynamicBundleItems.empty() ? 0 : bundleNotifierDisplayCooldown;
}

}  // namespace wendlow
