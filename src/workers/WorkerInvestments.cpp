// Where WorkerManager's workers work, and what brings them there.

#include <fmt/format.h>

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "core/configuration/ConfigManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentTemplateConfig.h"
#include "economy/investments/InvestmentTypeConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/ContainerRewards.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/loot/LootManager.h"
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

int WorkerManager::GetLevelThatBrings(std::string_view workerName) const {
    const InvestmentManager& investments = InvestmentManager::instance();
    const std::string name = GetAssignedInvestmentName(workerName);
    const InvestmentConfig* investment = name.empty() ? nullptr : investments.GetInvestmentConfig(name);
    const InvestmentTypeConfig* type = investment ? investments.GetInvestmentTypeConfig(investment->type) : nullptr;
    if (!type)
        return 0;
    const auto reward = LootManager::instance().GetInvestmentPurchaseMilestoneReward(investment->type);
    const auto* bundle = dynamic_cast<const BundleReward*>(reward.get());
    const bool comesWithLevels =
        bundle && std::ranges::any_of(RewardHelper::GetRewards<WorkerCardReward>(bundle->rewards),
                                      [&](const auto& cards) { return cards->workerName == workerName; });
    const auto& milestones = type->purchaseLevelMilestones;
    const auto next = std::ranges::upper_bound(milestones, investments.GetInvestmentLevel(name));
    return comesWithLevels && next != milestones.end() ? *next : 0;
}

std::string WorkerManager::LocalizeWayTo(std::string_view workerName) const {
    const LocalizationManager& texts = LocalizationManager::instance();
    TextReplacements replacements{{"worker", texts.GetPrefixedText("WorkerName_", workerName)}};
    const int level = GetLevelThatBrings(workerName);
    if (level == 0)
        return texts.GetText("AutomationDialog_WorkerLocked_Info", replacements);
    replacements["investment"] = InvestmentManager::instance().GetLocalizedName(GetAssignedInvestmentName(workerName));
    replacements["level"] = std::to_string(level);
    return texts.GetText("WorkerComesWithLevel", replacements);
}

}  // namespace wendlow
