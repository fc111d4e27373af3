#pragma once

#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// One row of a leaderboard, as the backend tells it.
struct CloudScriptLeaderboardEntry {
    std::string PlayFabId;
    std::string DisplayName;
    int LeaderboardIndex = 0;  // counted from 0, in the answer
    double StatValue = 0;
};
using CloudScriptLeaderboard = std::vector<CloudScriptLeaderboardEntry>;

struct CloudScriptPlayerLeaderboardTierData {
    int tier = 0;
    int rank = 0;  // counted from 0
    int size = 0;
};

// What the backend makes of a new value of a statistic.
enum class LeaderboardAggregationMethod { None, Last, Maximum };
WENDLOW_DESCRIBE_ENUM(LeaderboardAggregationMethod, None, Last, Maximum)

struct CloudScriptStatisticUpdate {
    std::string StatisticName;
    double Value = 0;
    LeaderboardAggregationMethod AggregationMethod = LeaderboardAggregationMethod::None;

    WENDLOW_DESCRIBE(CloudScriptStatisticUpdate, (), (StatisticName, Value, AggregationMethod))
};

}  // namespace wendlow
