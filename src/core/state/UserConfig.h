#pragma once

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// How much the player's logs and the record of purchases keep; 0 or less keeps all logs.
class UserConfig : public Object {
public:
    int premiumGameLogMinDelta = 0;  // smaller changes of "Premium" aren't logged
    int maxPremiumGameLogs = 0;
    int maxAdGameLogs = 0;
    int maxWorkerGameLogs = 0;
    int maxEventGameLogs = 0;
    int maxRealMoneyCacheData = 0;

    WENDLOW_DESCRIBE(UserConfig, (),
                     (premiumGameLogMinDelta, maxPremiumGameLogs, maxAdGameLogs, maxWorkerGameLogs, maxEventGameLogs,
                      maxRealMoneyCacheData))
};

}  // namespace wendlow
