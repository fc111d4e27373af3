#pragma once

#include <string_view>

#include "core/GameMode.h"
#include "workers/quests/WorkerQuestStats.h"

namespace wendlow {

class UserManager;

// Keeps the quests of one game mode in the player's state.
class WorkerQuestPersistent {
public:
    static constexpr std::string_view FINISHED_TIMES_KEY = "WorkerQuestFinishedTimes";
    static constexpr std::string_view REJECTED_TIMES_KEY = "WorkerQuestRejectedTimes";
    static constexpr std::string_view CURRENT_QUEST_STARTED_TIMESTAMP_KEY = "WorkerQuestCurrentQuestStartedTimestamp";
    static constexpr std::string_view CURRENT_QUEST_END_TIME_KEY = "WorkerQuestCurrentQuestEndTime";
    static constexpr std::string_view CURRENT_QUEST_INVESTMENT_NAME_KEY = "WorkerQuestCurrentQuestInvestmentName";
    static constexpr std::string_view CURRENT_BOOST_STARTED_TIMESTAMP_KEY = "WorkerQuestCurrentBoostStartedTimestamp";
    static constexpr std::string_view CURRENT_BOOST_END_TIME_KEY = "WorkerQuestCurrentBoostEndTime";
    static constexpr std::string_view CURRENT_BOOST_INVESTMENT_NAME_KEY = "WorkerQuestCurrentBoostInvestmentName";

    WorkerQuestPersistent(UserManager& userManager, GameMode gameMode)
        : m_userManager(userManager), m_gameMode(gameMode) {}

    void Save(const WorkerQuestStats& stats);
    void SaveWorkerQuest(const WorkerQuestStats& stats);
    void SaveBoostQuest(const WorkerQuestStats& stats);
    WorkerQuestStats Load() const;
    std::optional<WorkerQuest> LoadWorkerQuest() const;
    std::optional<WorkerQuestProductionBoost> LoadBoostQuest() const;

private:
    UserManager& m_userManager;
    GameMode m_gameMode;
};

}  // namespace wendlow
