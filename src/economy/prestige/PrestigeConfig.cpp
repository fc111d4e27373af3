#include "economy/prestige/PrestigeConfig.h"

#include <algorithm>

#include "content/names/SpriteManager.h"
#include "core/configuration/ConfigManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(PrestigeInvestmentAutomationConfig)
WENDLOW_REGISTER(PrestigeInvestmentConfig)
WENDLOW_REGISTER(PrestigePreviewInvestmentConfig)
WENDLOW_REGISTER(PrestigeCycleConfig)
WENDLOW_REGISTER(MapConfig)
WENDLOW_REGISTER(PrestigeLevelConfig)
WENDLOW_REGISTER(PrestigeConfig)

bool PrestigeInvestmentAutomationConfig::AreWorkerAutomationRequirementMet() const {
    return std::ranges::all_of(workerLevels, [](const auto& required) {
        return WorkerManager::instance().GetWorkerLevel(required.first) >= required.second;
    });
}

bool PrestigeInvestmentAutomationConfig::CanAutomate() const {
    return ResourceManager::instance().HasResourceAmount(ResourceName::POINTS, unlockCost) &&
           AreWorkerAutomationRequirementMet();
}

std::vector<std::string> PrestigeInvestmentAutomationConfig::GetAllAutomationWorkers() const {
    std::vector<std::string> names;
    for (const auto& [name, level] : workerLevels)
        if (!name.empty())
            names.push_back(name);
    return names;
}

std::vector<std::string> PrestigeInvestmentConfig::GetAllAutomationWorkers() const {
    return automation ? automation->GetAllAutomationWorkers() : std::vector<std::string>();
}

const Sprite* PrestigeCycleConfig::GetIcon() const {
    return icon.empty() ? nullptr : SpriteManager::instance().LoadSprite(icon);
}

float PrestigeLevelConfig::GetProductionMultiplier(float earnedBonus) const {
    return productionBonus > 0 && districtProductionMultiplier > 0
               ? (productionBonus + earnedBonus) * districtProductionMultiplier
               : 1;
}

const OrderedMap<std::string, std::shared_ptr<PrestigeInvestmentConfig>>&
PrestigeLevelConfig::GetInvestmentConfigsByName() const {
    if (!m_investmentsByName) {
        m_investmentsByName.emplace();
        for (const auto& investment : investments)
            if (investment)
                m_investmentsByName->try_emplace(investment->name, investment);
    }
    return *m_investmentsByName;
}

const PrestigeInvestmentConfig* PrestigeLevelConfig::GetInvestmentConfigByName(std::string_view investmentName) const {
    const auto* investment = GetInvestmentConfigsByName().Find(investmentName);
    return investment && !investmentName.empty() ? investment->get() : nullptr;
}

const PrestigeInvestmentConfigs& PrestigeLevelConfig::GetInvestmentConfigsByCycle(int cycle) const {
    static const PrestigeInvestmentConfigs NONE;
    if (!HasCycles())
        return investments;
    if (!m_investmentsByCycle) {
        m_investmentsByCycle.emplace();
        for (const PrestigeCycleConfig& config : prestigeCycleConfigs) {
            PrestigeInvestmentConfigs& active = m_investmentsByCycle->emplace_back();
            for (const std::string& investmentName : config.activeInvestments)
                if (const auto* investment = GetInvestmentConfigsByName().Find(investmentName))
                    active.push_back(*investment);
        }
    }
    return cycle >= 1 && cycle <= static_cast<int>(m_investmentsByCycle->size()) ? (*m_investmentsByCycle)[cycle - 1]
                                                                                 : NONE;
}

bool PrestigeLevelConfig::IsInvestmentActive(std::string_view investmentName, int cycle) const {
    return std::ranges::any_of(GetInvestmentConfigsByCycle(cycle), [=](const auto& investment) {
        return investment && investment->name == investmentName;
    });
}

const PrestigeCycleConfig* PrestigeLevelConfig::GetCycleConfig(int cycle) const {
    const size_t index = std::max(cycle - 1, 0);
    return index < prestigeCycleConfigs.size() ? &prestigeCycleConfigs[index] : nullptr;
}

int PrestigeLevelConfig::GetNextCycle(int cycle) const {
    return cycle < static_cast<int>(prestigeCycleConfigs.size()) ? cycle + 1 : 1;
}

int PrestigeLevelConfig::GetAutomationWorkerLevel(std::string_view workerName) const {
    if (workerName.empty())
        Log::Warning("Failed to get worker automation level; workerName is not set");
    else if (investments.empty())
        Log::Warning("Failed to get worker automation level; investments is not set");
    else
        for (const auto& investment : investments)
            if (investment && investment->automation && investment->automation->GetWorkerLevel(workerName) > 0)
                return investment->automation->GetWorkerLevel(workerName);
    return 0;
}

std::vector<std::string> PrestigeLevelConfig::GetAllAutomationWorkers() const {
    std::vector<std::string> names;
    for (const auto& investment : investments)
        if (investment)
            for (std::string& name : investment->GetAllAutomationWorkers())
                names.push_back(std::move(name));
    return names;
}

const Sprite* PrestigeLevelConfig::GetPlaqueSprite() const {
    const SpriteManager& sprites = SpriteManager::instance();
    const Sprite* sprite = plaque.empty() ? sprites.LoadPrefixedSprite("HUDSeason_Plaque_", std::to_string(prestige))
                                          : sprites.LoadSprite(plaque);
    return sprite && sprite != sprites.missingSprite ? sprite : sprites.LoadSprite("Plaque_Level1");
}

const std::vector<PrestigeLevelConfig>& PrestigeConfig::GetPrestigeLevelConfigs() const {
    static const std::vector<PrestigeLevelConfig> NONE;
    if (prestigeLevelConfigsFilename.empty())
        return NONE;
    const auto* levels = ConfigManager::instance().GetConfig<std::vector<PrestigeLevelConfig>>(
        LEVEL_CONFIGS_FILEPATH, prestigeLevelConfigsFilename);
    return levels ? *levels : NONE;
}

}  // namespace wendlow
