#pragma once

#include <memory>
#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class IPrerequisite;
class UserModel;

// When the game saves, and what a new player starts with. Times are real seconds.
class SessionConfig : public Object {
public:
    float autoSavePeriod = 60;        // 0 or less: never by itself
    float autoSavePeriodWeb = 0;      // the same in web builds
    float queueSavePeriod = 5;        // between a request and its save; 0 or less: queued saves never run
    float longestQueueSaveDelay = 9;  // between the first of many requests and their save
    float pollTitleDataPeriod = 300;  // 0 or less: only at the login
    std::vector<std::shared_ptr<IPrerequisite>> fullDLCGatePrereqs;
    bool sendDLCGateLogs = false;
    std::shared_ptr<UserModel> defaultUser;

    WENDLOW_DESCRIBE(SessionConfig, (),
                     (autoSavePeriod, autoSavePeriodWeb, queueSavePeriod, longestQueueSaveDelay, pollTitleDataPeriod,
                      fullDLCGatePrereqs, sendDLCGateLogs, defaultUser))
};

}  // namespace wendlow
