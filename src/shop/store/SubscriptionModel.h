#pragma once

#include <vector>

#include "core/state/BaseModel.h"

namespace wendlow {

// The saved state of one subscription. Times of the server.
class SubscriptionModel : public BaseModel {
public:
    bool isActive = false;
    bool isAutoRenewing = false;
    int64_t startTime = 0;
    std::vector<int64_t> collectionTimes;  // of each period's rewards; 0 while they wait
    int64_t expireDate = 0;                // 0: none
    int64_t cancelDate = 0;                // 0: not cancelled

    WENDLOW_DESCRIBE(SubscriptionModel, (BaseModel),
                     (isActive, isAutoRenewing, startTime, collectionTimes, expireDate, cancelDate))
};

}  // namespace wendlow
