#pragma once

#include <string_view>

namespace wendlow {

// A trait is named by a prefix and the investment, resource or ability that it belongs to.
struct TraitName {
    static constexpr std::string_view INVESTMENT_SPEED_PREFIX = "InvestmentSpeed_";
    static constexpr std::string_view INVESTMENT_CAPACITY_PREFIX = "InvestmentCapacity_";
    static constexpr std::string_view INVESTMENT_COST_PREFIX = "InvestmentCost_";
    static constexpr std::string_view INVESTMENT_DRONE_COUNT_PREFIX = "InvestmentDroneCount_";
    static constexpr std::string_view INVESTMENT_DRONE_MOVE_TIME_PREFIX = "InvestmentDroneMoveTime_";
    static constexpr std::string_view RESOURCE_GENERATOR_BONUS_PREFIX = "ResourceGeneratorBonus_";
    static constexpr std::string_view RESOURCE_GENERATOR_INTERVAL_PREFIX = "ResourceGeneratorInterval_";
    static constexpr std::string_view ABILITY_COOLDOWN_PREFIX = "AbilityCooldown_";
    static constexpr std::string_view ABILITY_DURATION_PREFIX = "AbilityDuration_";
    static constexpr std::string_view CRAFTING_PREFIX = "CraftingPrefix_";
};

}  // namespace wendlow
