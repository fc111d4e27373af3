#pragma once

#include "backend/LeaderboardRecords.h"
#include "engine/base/Object.h"

namespace wendlow {

// How often leaderboards are asked for and told of new scores. Seconds of server time since the last success.
class LeaderboardConfig : public Object {
public:
    int getGlobalLeaderboardWaitPeriod = 0;
    int getAroundPlayerLeaderboardWaitPeriod = 0;
    int getPlayerLeaderboardTierWaitPeriod = 5;
    int getleaderboardByNameWaitPeriod = 5;
    int updatePlayerLeaderboardTierWaitPeriod = 5;
    int updateLeaderboardsWaitPeriod = 0;
    float getAfterUpdateWaitPeriod = 0;  // real seconds until the backend has counted a new score
    // Boards are read, and scores written, by functions of the server. Else by its plain calls, which know no leagues.
    bool useShortLeaderboard = false;
    LeaderboardAggregationMethod aggregationMethod = LeaderboardAggregationMethod::None;

    WENDLOW_DESCRIBE(LeaderboardConfig, (),
                     (getGlobalLeaderboardWaitPeriod, getAroundPlayerLeaderboardWaitPeriod,
                      getPlayerLeaderboardTierWaitPeriod, getleaderboardByNameWaitPeriod,
                      updatePlayerLeaderboardTierWaitPeriod, updateLeaderboardsWaitPeriod, getAfterUpdateWaitPeriod,
                      useShortLeaderboard, aggregationMethod))
};

}  // namespace wendlow
