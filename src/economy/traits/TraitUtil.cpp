#include "economy/traits/TraitUtil.h"

#include "core/state/UserManager.h"
#include "economy/traits/InvestmentTraits.h"
#include "economy/traits/ResourceGeneratorTraits.h"
#include "economy/traits/TraitManager.h"
#include "economy/traits/TraitName.h"

namespace wendlow {

namespace {

std::string Join(std::string_view prefix, std::string_view name) {
    std::string joined;
    joined.reserve(prefix.size() + name.size());
    return joined.append(prefix).append(name);
}

template <class T>
T* Find(const std::string& traitName) {
    return TraitManager::instance().GetTrait<T>(traitName);
}

}  // namespace

std::string TraitUtil::GetInvestmentSpeedTraitName(std::string_view investmentName) {
    return Join(TraitName::INVESTMENT_SPEED_PREFIX, investmentName);
}
std::string TraitUtil::GetInvestmentCapacityTraitName(std::string_view investmentName) {
    return Join(TraitName::INVESTMENT_CAPACITY_PREFIX, investmentName);
}
std::string TraitUtil::GetInvestmentCostTraitName(std::string_view investmentName) {
    return Join(TraitName::INVESTMENT_COST_PREFIX, investmentName);
}
std::string TraitUtil::GetInvestmentDroneCountTraitName(std::string_view investmentName) {
    return Join(TraitName::INVESTMENT_DRONE_COUNT_PREFIX, investmentName);
}
std::string TraitUtil::GetInvestmentDroneMoveTimeTraitName(std::string_view investmentName) {
    return Join(TraitName::INVESTMENT_DRONE_MOVE_TIME_PREFIX, investmentName);
}
std::string TraitUtil::GetResourceGeneratorBonusTraitName(std::string_view resourceName) {
    return Join(TraitName::RESOURCE_GENERATOR_BONUS_PREFIX, resourceName);
}
std::string TraitUtil::GetResourceGeneratorIntervalTraitName(std::string_view resourceName) {
    return Join(TraitName::RESOURCE_GENERATOR_INTERVAL_PREFIX, resourceName);
}

InvestmentSpeedTrait* TraitUtil::GetInvestmentSpeedTrait(std::string_view investmentName) {
    return Find<InvestmentSpeedTrait>(GetInvestmentSpeedTraitName(investmentName));
}
ResourceGeneratorBonusTrait* TraitUtil::GetResourceGeneratorBonusTrait(std::string_view resourceName) {
    return Find<ResourceGeneratorBonusTrait>(GetResourceGeneratorBonusTraitName(resourceName));
}

std::string TraitUtil::GetCraftingMultiplierKey(std::string_view traitName) {
    return Join("CraftingTraitMultiplier_", traitName);
}
int TraitUtil::GetCraftingMultiplier(std::string_view traitName) {
    return UserManager::instance().GetCounter(GetCraftingMultiplierKey(traitName), GameMode::None, 0);
}
void TraitUtil::SetCraftingMultiplier(std::string_view traitName, int amount) {
    UserManager::instance().SetCounter(GetCraftingMultiplierKey(traitName), amount, GameMode::None);
}

}  // namespace wendlow
