#pragma once

#include <string>

#include "engine/base/Object.h"
#include "rewards/IReward.h"

namespace wendlow {

// How a live event ended for the player. All of it has been granted when it is shown. Kept in the player's state until
// then.
class UserEventResult : public Object {
public:
    std::string scheduleConfigName;
    int leaderboardPosition = 0;  // 0 when the player wasn't on the board
    int leaderboardTier = 0;      // of the prizes, from 1; below 1 for none
    Rewards leaderboardRewards;
    std::string convertedResourceName;
    double eventResourceAmount = 0;  // what was left at the end
    double convertedResourceAmount = 0;
    // Leagues, in events that have them: from 0, and the place among all who played.
    bool hasLeagues = false;
    int previousTier = 0;
    int currentTier = 0;
    int rank = 0;
    int size = 0;

    WENDLOW_DESCRIBE(UserEventResult, (),
                     (scheduleConfigName, leaderboardPosition, leaderboardTier, leaderboardRewards,
                      convertedResourceName, eventResourceAmount, convertedResourceAmount, hasLeagues, previousTier,
                      currentTier, rank, size))
};

}  // namespace wendlow
