#include "workers/quests/WorkerQuestPersistent.h"

#include "core/state/UserManager.h"

namespace wendlow {

void WorkerQuestPersistent::Save(const WorkerQuestStats& stats) {
    m_userManager.SetCounter(FINISHED_TIMES_KEY, stats.questFinishedTimes, m_gameMode);
    m_userManager.SetCounter(REJECTED_TIMES_KEY, stats.rejectedTimes, m_gameMode);
    SaveWorkerQuest(stats);
    SaveBoostQuest(stats);
}

void WorkerQuestPersistent::SaveWorkerQuest(const WorkerQuestStats& stats) {
    const WorkerQuest quest = stats.currentQuest.value_or(WorkerQuest());
    m_userManager.SetTimer(CURRENT_QUEST_STARTED_TIMESTAMP_KEY, quest.startQuestTimestamp, m_gameMode);
    m_userManager.SetTimer(CURRENT_QUEST_END_TIME_KEY, quest.endQuestTime, m_gameMode);
    m_userManager.SetTag(CURRENT_QUEST_INVESTMENT_NAME_KEY, quest.investmentName, m_gameMode);
}

void WorkerQuestPersistent::SaveBoostQuest(const WorkerQuestStats& stats) {
    const WorkerQuestProductionBoost boost = stats.currentBoost.value_or(WorkerQuestProductionBoost());
    m_userManager.SetTimer(CURRENT_BOOST_STARTED_TIMESTAMP_KEY, boost.startedTimestamp, m_gameMode);
    m_userManager.SetTimer(CURRENT_BOOST_END_TIME_KEY, boost.endTime, m_gameMode);
    m_userManager.SetTag(CURRENT_BOOST_INVESTMENT_NAME_KEY, boost.investmentName, m_gameMode);
}

WorkerQuestStats WorkerQuestPersistent::Load() const {
    return {m_userManager.GetCounter(REJECTED_TIMES_KEY, m_gameMode),
            m_userManager.GetCounter(FINISHED_TIMES_KEY, m_gameMode), LoadWorkerQuest(), LoadBoostQuest()};
}

std::optional<WorkerQuest> WorkerQuestPersistent::LoadWorkerQuest() const {
    const int64_t start = m_userManager.GetTimer(CURRENT_QUEST_STARTED_TIMESTAMP_KEY, m_gameMode);
    if (start == 0)
        return {};
    return WorkerQuest{start, m_userManager.GetTimer(CURRENT_QUEST_END_TIME_KEY, m_gameMode),
                       m_userManager.GetTag(CURRENT_QUEST_INVESTMENT_NAME_KEY, m_gameMode)};
}

std::optional<WorkerQuestProductionBoost> WorkerQuestPersistent::LoadBoostQuest() const {
    const int64_t start = m_userManager.GetTimer(CURRENT_BOOST_STARTED_TIMESTAMP_KEY, m_gameMode);
    if (start == 0)
        return {};
    return WorkerQuestProductionBoost{start, m_userManager.GetTimer(CURRENT_BOOST_END_TIME_KEY, m_gameMode),
                                      m_userManager.GetTag(CURRENT_BOOST_INVESTMENT_NAME_KEY, m_gameMode)};
}

}  // namespace wendlow
