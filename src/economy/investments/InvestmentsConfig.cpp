#include "economy/investments/InvestmentsConfig.h"

#include <fmt/format.h>

#include <algorithm>

#include "core/configuration/ConfigManager.h"
#include "core/utilities/ConvertUtil.h"
#include "economy/Amount.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentTemplateConfig.h"
#include "economy/investments/InvestmentTypeConfig.h"
#include "economy/resources/ResourceName.h"
#include "economy/traits/InvestmentTraits.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentType)
WENDLOW_REGISTER(InvestmentConfig)
WENDLOW_REGISTER(InvestmentsConfig)
WENDLOW_REGISTER(InvestmentRankConfig)
WENDLOW_REGISTER(InvestmentTemplateConfig)

namespace {

const InvestmentTemplateConfig& TemplateOf(const InvestmentConfig& config) {
    static const InvestmentTemplateConfig NONE;
    return config.templateConfig ? *config.templateConfig : NONE;
}

}  // namespace

double InvestmentConfig::GetCost() const {
    return TemplateOf(*this).cost;
}
double InvestmentConfig::GetSpeed() const {
    return TemplateOf(*this).speed;
}
float InvestmentConfig::GetSpeedCoefficient() const {
    return TemplateOf(*this).speedCoefficient;
}
double InvestmentConfig::GetCapacity() const {
    return TemplateOf(*this).capacity;
}
float InvestmentConfig::GetCapacityCoefficient() const {
    return TemplateOf(*this).capacityCoefficient;
}
int InvestmentConfig::GetDroneCount() const {
    return templateConfig ? templateConfig->droneCount : 0;
}
const std::string& InvestmentConfig::GetResource() const {
    return TemplateOf(*this).resource;
}
bool InvestmentConfig::IsFirstLevelFree() const {
    return TemplateOf(*this).firstLevelFree;
}
const std::vector<InvestmentRankConfig>& InvestmentConfig::GetRankConfigs() const {
    return TemplateOf(*this).ranks;
}

int InvestmentConfig::GetMaxRank() const {
    return static_cast<int>(GetRankConfigs().size());
}

double InvestmentConfig::GetCostCoefficient(int level) const {
    const InvestmentRankConfig* rank = GetRankConfig(GetRankForLevel(level));
    return rank && rank->costCoefficientOverride > 0 ? rank->costCoefficientOverride
                                                     : TemplateOf(*this).costCoefficient;
}

int InvestmentConfig::GetRankForLevel(int level) const {
    const auto& ranks = GetRankConfigs();
    const auto firstAbove =
        std::ranges::find_if(ranks, [=](const InvestmentRankConfig& rank) { return rank.requiredLevel > level; });
    return std::max(1, static_cast<int>(firstAbove - ranks.begin()));
}

const InvestmentRankConfig* InvestmentConfig::GetRankConfig(int rank) const {
    const auto& ranks = GetRankConfigs();
    return rank < 1 || ranks.empty() ? nullptr : &ranks[std::min<size_t>(rank, ranks.size()) - 1];
}

int InvestmentConfig::GetRequiredLevelsForRank(int rank) const {
    const InvestmentRankConfig* config = GetRankConfig(rank);
    return config ? config->requiredLevel : 0;
}

double InvestmentConfig::GetCurrentSpeed() const {
    return traits.speed ? traits.speed->GetTraitValue() : 0;
}

double InvestmentConfig::GetWorkersSpeedMultiplier() const {
    double product = 1;
    if (traits.speed)
        for (const auto& multiplier : static_cast<const BaseInvestmentTrait*>(traits.speed)->GetWorkerMultipliers())
            product = FiniteAmount(product * multiplier->GetModValue());
    return product;
}

int InvestmentConfig::GetCurrentDroneCount() const {
    return traits.droneCount ? ConvertUtil::ToInt32(traits.droneCount->GetTraitValue()) : 0;
}

const InvestmentTypeConfig* InvestmentsConfig::GetInvestmentTypeConfig(InvestmentType type) {
    const InvestmentTypeConfig*& config = m_investmentTypeConfigs[type];
    if (!config) {
        const auto fileName = investmentTypes.find(type);
        config = ConfigManager::instance().GetConfig<InvestmentTypeConfig>(
            CONFIG_PATH, fileName == investmentTypes.end() ? std::string() : fileName->second);
        if (!config)
            Log::Error(
                fmt::format("Failed to get InvestmentTypeConfig; missing data for InvestmentType {}", EnumName(type)));
    }
    return config;
}

}  // namespace wendlow
