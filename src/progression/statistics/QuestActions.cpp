#include "progression/statistics/QuestActions.h"

#include <fmt/format.h>

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(BaseQuestAction)
WENDLOW_REGISTER(BaseInvestmentQuestAction)
WENDLOW_REGISTER(InvestmentQuestBuyAction)
WENDLOW_REGISTER(InvestmentQuestRankAction)
WENDLOW_REGISTER(InvestmentQuestAutomateAction)
WENDLOW_REGISTER(InvestmentQuestCollectAction)
WENDLOW_REGISTER(BaseResourceQuestAction)
WENDLOW_REGISTER(ResourceQuestBuyAction)
WENDLOW_REGISTER(ResourceQuestEarnAction)
WENDLOW_REGISTER(ResourceQuestSpendAction)
WENDLOW_REGISTER(BaseWorkerQuestAction)
WENDLOW_REGISTER(WorkerQuestUpgradeAction)

std::string BaseQuestAction::GetStatisticName(std::string_view statisticSubject) const {
    return statisticSubject.empty() ? std::string() : fmt::format("{}{}{}", m_prefix, statisticSubject, m_suffix);
}

std::string BaseQuestAction::GetLocalizationKey() const {
    return fmt::format("QuestAction_{}_{}", ClassName(*this), m_actionName);
}

}  // namespace wendlow
