#pragma once

#include <string>
#include <string_view>

namespace wendlow {

class InvestmentSpeedTrait;
class ResourceGeneratorBonusTrait;

// Names of traits, and the traits of an investment or resource; null when there is none.
class TraitUtil {
public:
    static std::string GetInvestmentSpeedTraitName(std::string_view investmentName);
    static std::string GetInvestmentCapacityTraitName(std::string_view investmentName);
    static std::string GetInvestmentCostTraitName(std::string_view investmentName);
    static std::string GetInvestmentDroneCountTraitName(std::string_view investmentName);
    static std::string GetInvestmentDroneMoveTimeTraitName(std::string_view investmentName);
    static std::string GetResourceGeneratorBonusTraitName(std::string_view resourceName);
    static std::string GetResourceGeneratorIntervalTraitName(std::string_view resourceName);

    static InvestmentSpeedTrait* GetInvestmentSpeedTrait(std::string_view investmentName);
    static ResourceGeneratorBonusTrait* GetResourceGeneratorBonusTrait(std::string_view resourceName);

    // What crafting has added to a trait, kept among the player's counters; 0 for nothing.
    static std::string GetCraftingMultiplierKey(std::string_view traitName);
    static int GetCraftingMultiplier(std::string_view traitName);
    static void SetCraftingMultiplier(std::string_view traitName, int amount);
};

}  // namespace wendlow
