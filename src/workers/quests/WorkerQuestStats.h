#pragma once

#include <optional>
#include <string>

namespace wendlow {

// A worker who is away, or back and waiting to be thanked. Times are those of the server.
struct WorkerQuest {
    int64_t startQuestTimestamp = 0;
    int64_t endQuestTime = 0;
    std::string investmentName;
};

// The thanks afterwards.
struct WorkerQuestProductionBoost {
    int64_t startedTimestamp = 0;
    int64_t endTime = 0;
    std::string investmentName;
};

// All that outlives the session.
struct WorkerQuestStats {
    int rejectedTimes = 0;  // since the last prestige, like the finished ones
    int questFinishedTimes = 0;
    std::optional<WorkerQuest> currentQuest;
    std::optional<WorkerQuestProductionBoost> currentBoost;
};

}  // namespace wendlow
