#include "progression/trophies/QuestHelper.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace wendlow {

namespace {

// The first and the last of the workshops, in board order, that a quest of the difficulty may be about.
std::pair<int, int> GetWindow(int difficulty, int last) {
    switch (difficulty) {
        case 1:
            return {0, std::min(1, last)};
        case 2:
            return {std::min(2, last), std::min(3, last)};
        case 3:
            return {std::min(4, last), last};
        default:
            return {0, last};
    }
}

}  // namespace

const InvestmentConfig* QuestHelper::GetRandomInvestmentConfigForQuest(int difficulty,
                                                                       std::string_view excludeResource) {
    const auto generators = InvestmentManager::instance().GetActiveGeneratorConfigsByBoardPosition();
    if (generators.empty()) {
        Log::Error("Failed to get InvestmentConfig for quest; investmentConfigs is not set");
        return nullptr;
    }
    const auto [first, last] = GetWindow(difficulty, static_cast<int>(generators.size()) - 1);
    std::vector<const InvestmentConfig*> valid(generators.begin() + first, generators.begin() + last + 1);
    if (!excludeResource.empty())
        std::erase_if(valid, [&](const InvestmentConfig* config) { return config->GetResource() == excludeResource; });
    if (valid.empty()) {
        Log::Error("Failed to get InvestmentConfig for quest; validInvestmentIndexes is empty");
        return nullptr;
    }
    return valid[static_cast<size_t>(Random::Range(0, static_cast<int>(valid.size())))];
}

std::string QuestHelper::GetRandomInvestmentNameForQuest(int difficulty) {
    const InvestmentConfig* investment = GetRandomInvestmentConfigForQuest(difficulty, "CraftingToken");
    return investment ? investment->name : std::string();
}

std::string QuestHelper::GetRandomWorkerNameForQuest(int difficulty) {
    const InvestmentConfig* investment = GetRandomInvestmentConfigForQuest(difficulty);
    if (!investment)
        return {};
    const PrestigeManager& prestige = PrestigeManager::instance();
    const auto workers = prestige.GetAutomationWorkers(prestige.GetTotalPrestigeLevel(), investment->name);
    return workers.empty() ? std::string()
                           : workers[static_cast<size_t>(Random::Range(0, static_cast<int>(workers.size())))];
}

}  // namespace wendlow
