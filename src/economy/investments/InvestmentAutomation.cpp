// How workers run investments by themselves.

#include <fmt/format.h>

#include <algorithm>

#include "backend/analytics/AnalyticsEvents.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "core/session/SessionManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "events/EventPassManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

std::vector<std::string> InvestmentManager::GetWorkersForAutomation(std::string_view name) const {
    const auto* automation = PrestigeManager::instance().GetActiveInvestmentAutomationConfig(name);
    return automation ? automation->GetAllAutomationWorkers() : std::vector<std::string>();
}

int InvestmentManager::GetWorkerLevelForAutomation(std::string_view workerName) const {
    const WorkerManager& workers = WorkerManager::instance();
    const auto* automation =
        PrestigeManager::instance().GetActiveInvestmentAutomationConfig(workers.GetAssignedInvestmentName(workerName));
    if (!automation)
        return 0;
    const WorkerConfig* baseWorker = workers.GetBaseWorkerConfigForSkin(workerName);
    return automation->GetWorkerLevel(baseWorker ? std::string_view(baseWorker->name) : workerName);
}

bool InvestmentManager::IsAutomationUnlocked(std::string_view name) const {
    const InvestmentModel* investment = GetInvestment(name);
    return investment && investment->automated;
}

bool InvestmentManager::IsAutomationUnlockedAndNotSuspended(std::string_view name) const {
    const InvestmentModel* investment = GetInvestment(name);
    return investment && investment->automated && !investment->automationSuspended;
}

bool InvestmentManager::AreWorkerAutomationRequirementMet(std::string_view name) const {
    const auto* automation = PrestigeManager::instance().GetActiveInvestmentAutomationConfig(name);
    return automation && automation->AreWorkerAutomationRequirementMet();
}

bool InvestmentManager::CanUnlockAutomation(std::string_view name) const {
    const auto* automation = PrestigeManager::instance().GetActiveInvestmentAutomationConfig(name);
    return !IsAutomationUnlocked(name) && automation && automation->CanAutomate();
}

double InvestmentManager::GetAutomationUnlockCost(std::string_view name) const {
    const auto* automation = PrestigeManager::instance().GetActiveInvestmentAutomationConfig(name);
    return automation ? automation->unlockCost : 0;
}

bool InvestmentManager::UnlockAutomation(std::string_view name) {
    if (!CanUnlockAutomation(name)) {
        Log::Warning(fmt::format("Cannot unlock automation for {}.", name));
        return false;
    }
    const InvestmentConfig* investment = FindConfig(name);
    if (!investment) {
        Log::Warning(fmt::format("investment config for {} is null.", name));
        return false;
    }
    InvestmentModel* model = GetInvestment(name, true);
    if (!model) {
        Log::Warning(fmt::format("investment model for {} is null.", name));
        return false;
    }
    EconomyAnalyticsEvent analyticsEvent;
    analyticsEvent.type = "Automate";
    analyticsEvent.context = investment->name;
    if (const double cost = GetAutomationUnlockCost(name); cost > 0)
        ResourceManager::instance().ModifyResourceAmount(ResourceName::POINTS, -cost);
    model->automated = true;
    CountStatistics("InvestmentAutomate_", *investment, 1);
    AnalyticsHelper::TrackEvent(analyticsEvent);
    investmentAutomationUnlockedEvent.Raise(investment->name);
    SessionManager::instance().SaveUser();
    return true;
}

void InvestmentManager::SetAutomationSuspended(std::string_view name, bool suspended) {
    InvestmentModel* investment = GetInvestment(name);
    if (!investment)
        return;
    investment->automationSuspended = suspended;
    investmentStateModifiedEvent.Raise(std::string(name));
}

bool InvestmentManager::SetAutomationUsingEventPass(std::string_view name, bool automated) {
    const InvestmentConfig* investment = FindConfig(name);
    InvestmentModel* model = GetInvestment(name);
    if (!investment || !model) {
        Log::Warning(fmt::format("investment {} for {} is null.", investment ? "model" : "config", name));
        return false;
    }
    if (automated && !EventPassManager::instance().AssignAutomation(investment->name))
        return false;
    model->automated = automated;
    CountStatistics("InvestmentAutomate_", *investment, 1);
    investmentAutomationUnlockedEvent.Raise(investment->name);
    if (!automated)
        investmentAutomationLockedEvent.Raise(investment->name);
    SessionManager::instance().SaveUser();
    return true;
}

int InvestmentManager::GetAutomatingInvestmentsCount(InvestmentType type) const {
    return static_cast<int>(std::ranges::count_if(GetInvestmentsByType(type), [this](const InvestmentConfig* config) {
        return IsAutomationUnlocked(config->name);
    }));
}

bool InvestmentManager::HasMinimumAutomation() const {
    return GetAutomatingInvestmentsCount(InvestmentType::Seller) > 0 &&
           GetAutomatingInvestmentsCount(InvestmentType::Collector) > 0 &&
           GetAutomatingInvestmentsCount(InvestmentType::Generator) > 0;
}

bool InvestmentManager::HasAutomation() const {
    return GetAutomatingInvestmentsCount(InvestmentType::Seller) > 0 ||
           GetAutomatingInvestmentsCount(InvestmentType::Collector) > 0 ||
           GetAutomatingInvestmentsCount(InvestmentType::Generator) > 0;
}

std::vector<InvestmentConfig*> InvestmentManager::GetAutomatizedInvestments() const {
    std::vector<InvestmentConfig*> automated;
    for (const auto& [name, investment] : investmentConfigsByName)
        if (IsAutomationUnlocked(name))
            automated.push_back(investment);
    return automated;
}

}  // namespace wendlow
