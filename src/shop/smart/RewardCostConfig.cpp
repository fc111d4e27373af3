#include "shop/smart/RewardCostConfig.h"

#include <fmt/format.h>

#include <cmath>

#include "economy/resources/ResourceCost.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "shop/store/IAPManager.h"

namespace wendlow {

WENDLOW_REGISTER(RewardCostConfig)
WENDLOW_REGISTER(IAPShopItemConverterConfig)

double RewardCostConfig::GetRewardCost(WorkerRarity workerRarity) const {
    if (workerRarityToCost.empty()) {
        Log::Warning("Failed to get reward cost; workerRarity is not set");
        return 0;
    }
    if (const double* cost = workerRarityToCost.Find(workerRarity))
        return *cost;
    Log::Warning(
        fmt::format("Failed to get reward cost; {} is not mapped in workerRarityToCost", EnumName(workerRarity)));
    return 0;
}

double RewardCostConfig::GetRewardCost(std::string_view resourceName) const {
    if (resourceName.empty()) {
        Log::Warning("Failed to get reward cost; resourceName is not set");
        return 0;
    }
    if (const double* cost = resourceToCost.Find(resourceName))
        return *cost;
    if (!resourceToCost.empty())
        Log::Warning(fmt::format("Failed to get reward cost; {} is not mapped in resourceToCost", resourceName));
    return 0;
}

double RewardCostConfig::ConvertCost(double amountToConvert, double conversionRate) {
    if (amountToConvert > 0 && conversionRate > 0)
        return std::floor(amountToConvert * conversionRate);
    Log::Warning(amountToConvert > 0 ? "Failed to convert amountToConvert ; conversionRate must be grater than 0"
                                     : "Failed to convert amount; amountToConvert cannot be less or equal than 0");
    return amountToConvert;
}

double RewardCostConfig::RevertCost(double premiumAmount, double conversionRate) {
    if (premiumAmount > 0 && conversionRate > 0)
        return std::floor(premiumAmount / conversionRate);
    Log::Warning(premiumAmount > 0 ? "Failed to convert premiumAmount ; conversionRate must be grater than 0"
                                   : "Failed to convert amount; premiumAmount cannot be less or equal than 0");
    return premiumAmount;
}

double RewardCostConfig::ConvertRewardCost(std::string_view resourceName, double amountToConvert) const {
    if (!resourceName.empty())
        return ConvertCost(amountToConvert, GetRewardCost(resourceName));
    Log::Warning("Failed to convert amountToConvert; resourceName is not set");
    return 0;
}

double RewardCostConfig::ConvertRewardCost(WorkerRarity workerRarity, double amountToConvert) const {
    if (workerRarity != WorkerRarity::None)
        return ConvertCost(amountToConvert, GetRewardCost(workerRarity));
    Log::Warning("Failed to convert amountToConvert; cannot convert WorkerRarity.None");
    return 0;
}

double RewardCostConfig::RevertRewardCost(std::string_view resourceName, double premiumAmount) const {
    if (!resourceName.empty())
        return RevertCost(premiumAmount, GetRewardCost(resourceName));
    Log::Warning("Failed to convert premiumAmount; resourceName is not set");
    return 0;
}

// --- Sales in the store ---

namespace {

// To two digits, so that the player reads a round number.
double RoundToTwoDigits(double amount, double factor) {
    const double magnitude = std::pow(10, std::floor(std::log10(std::abs(amount)) + 1));
    return magnitude * std::nearbyint(amount / magnitude * factor * 100) / 100;
}

}  // namespace

std::shared_ptr<IAPConverterShopItemConfig> IAPShopItemConverterConfig::ConvertToIAP(
    const std::shared_ptr<IShopItemConfig>& item, int offerValue) const {
    auto* convertible = dynamic_cast<IIAPShopItemConverterConfig*>(item.get());
    const auto* base = dynamic_cast<const BaseShopItemConfig*>(item.get());
    if (!convertible || !base)
        return nullptr;
    const ShopManager& shop = ShopManager::instance();
    auto result = std::make_shared<IAPConverterShopItemConfig>();
    result->TakeSetFields(*base, Type::Of<BaseShopItemConfig>(), false);
    result->SetInternalShopItem(item);

    const auto cost = convertible->GetResourceCost();
    const int worth = cost ? shop.ConvertCostToRealMoneyValue(cost.get()) : 0;
    const IAPBundleConfig* bundle =
        IAPManager::instance().GetDynamicIAPBundleForPrice(std::max(worth, minRealMoneyValue));
    if (!bundle)
        return result;
    result->overrideIAPBundleName = bundle->name;
    const int missing = 1 - worth + bundle->realMoneyValue;
    if (resourceRewardName.empty() || missing <= 0)
        return result;
    auto filler = shop.ConvertRealMoneyValueToReward(resourceRewardName, missing, minResourceRewardAmount);
    if (filler && filler->amount > 0) {
        if (offerValue > 1)
            filler->amount = RoundToTwoDigits(filler->amount, offerValue);
        result->AddIAPFillerReward(std::move(filler));
    }
    return result;
}

}  // namespace wendlow
