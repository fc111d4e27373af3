#include "workers/quests/WorkerQuestAnalytics.h"

#include "backend/analytics/AnalyticsEvent.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "core/startup/GameManager.h"
#include "core/time/TimeManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "workers/quests/WorkerQuestManager.h"

namespace wendlow {

void WorkerQuestAnalytics::Initialize() {
    Dispose();
    const auto track = [this](Event<const InvestmentConfig*>& event, std::string_view eventName) {
        m_connections +=
            event.Subscribe([this, eventName](const InvestmentConfig* config) { TrackEvent(eventName, config); });
    };
    track(WorkerQuestManager::onWorkerQuestActivated, "quest_spawned");
    track(WorkerQuestManager::onWorkerQuestStarted, "quest_started");
    track(WorkerQuestManager::onWorkerQuestFinished, "quest_finished");
    track(WorkerQuestManager::onWorkerQuestClaimed, "quest_claimed");
    track(WorkerQuestManager::onWorkerQuestRejected, "quest_rejected");
    track(WorkerQuestManager::onBoostStarted, "boost_started");
    track(WorkerQuestManager::onBoostEnded, "boost_end");
}

void WorkerQuestAnalytics::TrackEvent(std::string_view eventName, const InvestmentConfig* investment) const {
    AnalyticsValue investmentType;
    if (investment)
        investmentType = std::string(EnumName(investment->type));
    AnalyticsHelper::TrackEvent(TABLE_NAME, {{"event_name", std::string(eventName)},
                                             {"investment_type", investmentType},
                                             {"game_mode", std::string(EnumName(m_gameManager.gameMode))},
                                             {"session_time", TimeManager::instance().GetTimeSinceGameStart() / 1000}});
}

}  // namespace wendlow
