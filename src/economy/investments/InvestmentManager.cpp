#include "economy/investments/InvestmentManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "core/managers/SingletonInstance.h"
#include "economy/GameModeConfig.h"
#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentTemplateConfig.h"
#include "economy/investments/InvestmentTypeConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/app/StateValues.h"

namespace wendlow {

WENDLOW_SINGLETON(InvestmentManager)

namespace {

[[maybe_unused]] const bool s_values = StateValues::Add("level", [](std::string_view name) -> std::optional<double> {
    const InvestmentManager& manager = InvestmentManager::instance();
    return manager.GetInvestmentConfig(name) ? std::optional<double>(manager.GetInvestmentLevel(name)) : std::nullopt;
});

}  // namespace

void InvestmentManager::OnCreated() {
    connections += IdleManager::onAccelerateProductionByTimePeriod.Subscribe(
        [this](int seconds) { OnAccelerateProductionByTimePeriod(seconds); });
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe(
        [this](const std::string& resourceName, double delta) { OnResourceModified(resourceName, delta); });
}

Routine InvestmentManager::PreInitialize() {
    enabledInvestmentNames.clear();
    enabledInvestmentConfigs.clear();
    investmentConfigsByName.clear();
    investmentConfigsByType.clear();
    m_templateConfigsByName.clear();
    m_sceneriesByConfig.clear();
    ClearStates();
    config = GetGameModeConfig(&UserEventTemplateConfig::GetInvestmentsConfig<>);
    if (!config)
        co_return;
    co_await NextFrame();
    AddInvestmentConfigs(config->investments);
    co_await NextFrame();
}

Routine InvestmentManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    ClearStates();
    SetBuyAmountIndex(GetBuyAmountIndexCounter(), true);
    co_await NextFrame();
}

void InvestmentManager::ClearStates() {
    m_generatorStates.clear();
    m_collectorStates.clear();
    m_sellerStates.clear();
}

void InvestmentManager::AddInvestmentConfigs(std::vector<InvestmentConfig>& configs) {
    if (configs.empty())
        return;
    for (InvestmentConfig& investment : configs)
        RegisterInvestment(investment);
    FillBoard();
}

void InvestmentManager::RegisterInvestment(InvestmentConfig& investment) {
    const std::string& name = investment.name;
    if (name.empty())
        Log::Warning("AddInvestmentConfigs: investment config is has an empty name.");
    else if (!config->GetInvestmentTypeConfig(investment.type))
        Log::Warning(fmt::format("AddInvestmentConfigs: investment type config for {} is null.", name));
    else if (!investmentConfigsByName.try_emplace(name, &investment).second)
        Log::Warning(fmt::format("AddInvestmentConfigs: {} already exists.", name));
    else
        investmentConfigsByType[investment.type].push_back(&investment);
}

void InvestmentManager::FillBoard() {
    const PrestigeManager& prestige = PrestigeManager::instance();
    if (!prestige.activeLevelConfig) {
        Log::Error("Cannot set investment; activeLevelConfig is not set");
        return;
    }
    for (const auto& [name, investment] : investmentConfigsByName)
        investment->templateConfig = nullptr;
    // A generator's numbers follow its place among the level's generators.
    int generatorCount = 0;
    for (const auto& entry : prestige.GetActiveInvestmentConfigs()) {
        if (!entry || entry->name.empty()) {
            Log::Error(fmt::format("Cannot set investment; prestigeInvestmentConfig is not set for prestige : {}",
                                   prestige.activeLevelConfig->name));
            continue;
        }
        InvestmentConfig* investment = investmentConfigsByName.Get(entry->name);
        if (!investment) {
            Log::Error(fmt::format("Failed to get active investment; cannot find investment mapped to name : {}",
                                   entry->name));
            continue;
        }
        const int index = investment->type == InvestmentType::Generator ? generatorCount++ : 0;
        const std::string templateName = GetInvestmentTypeConfig(investment->type)->GetTemplateFileName(index);
        if (templateName.empty()) {
            Log::Warning("Cannot set invstment template; generatorTemplateName is not set");
            continue;
        }
        investment->templateConfig = LoadInvestmentTemplateConfig(templateName);
        enabledInvestmentNames.push_back(investment->name);
        enabledInvestmentConfigs.push_back(investment);
    }
}

const InvestmentTemplateConfig* InvestmentManager::LoadInvestmentTemplateConfig(std::string_view templateName) {
    if (templateName.empty())
        return nullptr;
    const InvestmentTemplateConfig*& loaded = m_templateConfigsByName[templateName];
    if (!loaded) {
        loaded =
            ConfigManager::instance().GetConfig<InvestmentTemplateConfig>("config/investment_templates", templateName);
        if (!loaded)
            Log::Warning(fmt::format("Unable to load investment template config {}.", templateName));
    }
    return loaded;
}

InvestmentConfig* InvestmentManager::GetInvestmentConfig(std::string_view name) const {
    InvestmentConfig* investment = FindConfig(name);
    if (!investment && !name.empty())
        Log::Warning(fmt::format("GetInvestmentConfig: Cannot find investment config for {}.", name));
    return investment;
}

InvestmentConfig* InvestmentManager::FindConfig(std::string_view name) const {
    InvestmentConfig* const* investment = investmentConfigsByName.Find(name);
    return investment ? *investment : nullptr;
}

const InvestmentTypeConfig* InvestmentManager::GetInvestmentTypeConfig(InvestmentType type) const {
    if (!config) {
        Log::Warning("GetInvestmentTypeConfig: investment configs are null.");
        return nullptr;
    }
    return config->GetInvestmentTypeConfig(type);
}

const std::vector<InvestmentConfig*>& InvestmentManager::GetInvestmentsByType(InvestmentType type) const {
    static const std::vector<InvestmentConfig*> NONE;
    const auto found = investmentConfigsByType.find(type);
    return found == investmentConfigsByType.end() ? NONE : found->second;
}

std::vector<InvestmentConfig*> InvestmentManager::GetActiveInvestmentConfigsOfTypeByBoardPosition(
    InvestmentType type) const {
    std::vector<InvestmentConfig*> active;
    std::ranges::copy_if(enabledInvestmentConfigs, std::back_inserter(active),
                         [=](const InvestmentConfig* investment) { return investment->type == type; });
    return active;
}

std::vector<InvestmentConfig*> InvestmentManager::GetActiveGeneratorConfigsByBoardPosition() const {
    return GetActiveInvestmentConfigsOfTypeByBoardPosition(InvestmentType::Generator);
}

InvestmentConfig* InvestmentManager::GetFirstActiveInvestmentOfType(InvestmentType type) const {
    const auto found = std::ranges::find(enabledInvestmentConfigs, type, &InvestmentConfig::type);
    return found == enabledInvestmentConfigs.end() ? nullptr : *found;
}

InvestmentConfig* InvestmentManager::GetActiveCollectorConfig() const {
    return GetFirstActiveInvestmentOfType(InvestmentType::Collector);
}

InvestmentConfig* InvestmentManager::GetActiveSellerConfig() const {
    return GetFirstActiveInvestmentOfType(InvestmentType::Seller);
}

int InvestmentManager::GetBoardPositionForInvestment(std::string_view name) const {
    constexpr int NOWHERE = -1;
    const InvestmentConfig* investment = FindConfig(name);
    if (!investment)
        return NOWHERE;
    if (investment->type == InvestmentType::Seller)
        return investment == GetActiveSellerConfig() ? 0 : NOWHERE;
    if (investment->type == InvestmentType::Collector)
        return investment == GetActiveCollectorConfig() ? 1 : NOWHERE;
    int position = 2;
    for (const InvestmentConfig* generator : enabledInvestmentConfigs) {
        if (generator->type != InvestmentType::Generator)
            continue;
        if (generator == investment)
            return position;
        ++position;
    }
    return NOWHERE;
}

const PrestigePreviewInvestmentConfig* InvestmentManager::GetActivePrestigePreviewInvestmentConfig(
    std::string_view name) const {
    return dynamic_cast<const PrestigePreviewInvestmentConfig*>(
        PrestigeManager::instance().GetActiveInvestmentConfig(name));
}

int InvestmentManager::GetMaxInvestmentLevel(std::string_view name) const {
    const InvestmentConfig* investment = FindConfig(name);
    return investment && investment->templateConfig ? investment->templateConfig->GetMaxLevel() : 0;
}

std::string InvestmentManager::GetLocalizedName(std::string_view name) const {
    return LocalizationManager::instance().GetPrefixedText("InvestmentName_", name);
}

void InvestmentManager::SetInvestmentSceneryByConfig(const InvestmentConfig* investment, Component* scenery) {
    m_sceneriesByConfig[investment] = scenery;
}

Component* InvestmentManager::FindScenery(const InvestmentConfig* investment) const {
    const auto found = m_sceneriesByConfig.find(investment);
    return found == m_sceneriesByConfig.end() ? nullptr : found->second.Get();
}

}  // namespace wendlow
