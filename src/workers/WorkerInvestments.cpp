// Where WorkerManager's workers work.

#include <fmt/format.h>

#include "core/configuration/ConfigManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentTemplateConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

void WorkerManager::MapWorkersToInvestments() {
    m_investmentNames.clear();
    for (const auto& [investmentName, investment] : InvestmentManager::instance().investmentConfigsByName)
        for (const std::string& worker : investment->workers) {
            if (worker.empty())
                continue;
            const auto [entry, added] = m_investmentNames.try_emplace(worker, investmentName);
            if (!added)
                Log::Error(fmt::format("Cannot map worker to investment {}; {} is already mapped to {}", investmentName,
                                       worker, entry->second));
        }
}

std::string WorkerManager::GetAssignedInvestmentName(std::string_view workerName) const {
    const auto* skin = workerName.empty() ? nullptr : GetWorkerSkinConfig(workerName, true);
    return m_investmentNames.Get(skin ? std::string_view(skin->baseWorkerName) : workerName);
}

std::string WorkerManager::GetAssignedInvestmentNameInSchedule(std::string_view workerName,
                                                               std::string_view scheduleName) {
    const UserEventManager& events = UserEventManager::instance();
    const UserEventScheduleConfig* schedule = scheduleName.empty() ? nullptr : events.GetScheduleConfig(scheduleName);
    const std::string templateName = schedule ? schedule->templateName : std::string();
    if (const InvestmentNames* known = m_investmentNamesByTemplate.Find(templateName))
        return known->Get(workerName);

    const UserEventTemplateConfig* event = templateName.empty() ? nullptr : events.GetTemplateConfig(templateName);
    const InvestmentsConfig* config = event ? event->GetInvestmentsConfig()
                                      : templateName.empty()
                                          ? ConfigManager::instance().GetConfig<InvestmentsConfig>("config")
                                          : nullptr;
    if (!config)
        return {};
    InvestmentNames& names = m_investmentNamesByTemplate[templateName];
    for (const InvestmentConfig& investment : config->investments)
        for (const std::string& worker : investment.workers)
            names.try_emplace(worker, investment.name);
    return names.Get(workerName);
}

int WorkerManager::GetWorkerAutomationLevel(std::string_view workerName) const {
    const std::string investment = GetAssignedInvestmentName(workerName);
    const PrestigeInvestmentAutomationConfig* automation =
        investment.empty() ? nullptr : PrestigeManager::instance().GetActiveInvestmentAutomationConfig(investment);
    return automation ? automation->GetWorkerLevel(workerName) : 0;
}

}  // namespace wendlow
